#include "game/campaign/map/campaign_layout.h"
#include "game/campaign/stages/campaign_controller.h"

namespace Korvastel::KX::Campaign::GUI {

static float HeightOf(const Vector2& point) { return point.y; }

float CampaignLayout::LowestPoint() const { return points.empty() ? 0 : std::ranges::min(points, {}, HeightOf).y; }
Vector2 CampaignLayout::GetPoint(size_t index) const {
    Vector2 point = index < points.size() ? Scale(points[index], elementSpace) : Vector2();
    return point +
           Vector2(static_cast<float>(padding().left - padding().right), elementSize.y * 0.5f + static_cast<float>(padding().bottom));
}

void CampaignLayout::CalculateHorizontalInput() { SetLayoutInput(0, 0, 0, 1); }
void CampaignLayout::CalculateVerticalInput() {
    float height = 0;
    if (!points.empty())
        height = elementSize.y + (std::ranges::max(points, {}, HeightOf).y - LowestPoint()) * elementSpace.y + PaddingOf(1);
    SetLayoutInput(1, height, height, 0);
}

void CampaignLayout::ResetLayout() {
    Vector2 offset = Scale(rectTransform().size(), rectTransform().pivot() - Vector2(0.5f, 0.5f));
    offset.y -= LowestPoint() * elementSpace.y;
    for (size_t i = 0; i < rectChildren().size(); ++i) {
        auto& child = *rectChildren()[i];
        child.setAnchorMin({0.5f, 0.5f});
        child.setAnchorMax({0.5f, 0.5f});
        child.setAnchoredPosition(GetPoint(i) + offset);
        child.setSizeDelta(elementSize);
    }
}

// Gives the layout beside it the points of the balance.
class CampaignLayoutUpdater : public Component {
public:
    Event<> layoutChanged;
    void OnSwitchOn() override {
        WhileOn(AppComponentChanges::Of<ICampaignBalanceContainer>(), &CampaignLayoutUpdater::OnBalanceChanged);
        OnBalanceChanged();
    }
private:
    void OnBalanceChanged() {
        auto* campaign = AppComponentRegistry::Get<CampaignController>();
        auto* balance = AppComponentRegistry::Get<ICampaignBalanceContainer>();
        if (!campaign || !balance) return;
        auto& layout = sceneObject().Need<CampaignLayout>();
        layout.points.clear();
        for (auto& stage : campaign->visibleStages()) {
            auto* row = balance->FindStageBalance(stage->id());
            layout.points.push_back(row ? row->mapPoint.xy() : Vector2());
        }
        layout.MarkAsChanged();
        layoutChanged();
    }
};

KORVASTEL_TYPE(CampaignLayout, "Korvastel.KX") {
    type.Field("elementSize", &CampaignLayout::elementSize);
    type.Field("elementSpace", &CampaignLayout::elementSpace);
    type.Field("points", &CampaignLayout::points);
}
KORVASTEL_TYPE(CampaignLayoutUpdater, "Korvastel.KX") { type.Event("layoutChanged", &CampaignLayoutUpdater::layoutChanged); }

} // namespace Korvastel::KX::Campaign::GUI
