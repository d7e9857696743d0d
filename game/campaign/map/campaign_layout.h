#pragma once
#include "engine/ui/layout_group.h"

namespace Korvastel::KX::Campaign::GUI {

// Places the stages where the map has them, from the bottom up. Its pivot is the map's point 0, 0; x grows from the middle.
class CampaignLayout : public LayoutGroup {
public:
    Vector2 elementSize, elementSpace; // the latter in units of the canvas for one of the map
    std::vector<Vector2> points;       // of the map, one for each child
    Vector2 GetPoint(size_t index) const;
    void MarkAsChanged() { MarkForRebuild(); }

    void CalculateHorizontalInput() override;
    void CalculateVerticalInput() override;
    void SetHorizontalLayout() override { ResetLayout(); }
    void SetVerticalLayout() override { ResetLayout(); }
private:
    float LowestPoint() const;
    void ResetLayout();
};

} // namespace Korvastel::KX::Campaign::GUI
