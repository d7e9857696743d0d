#include "engine/graphics/line_renderer.h"
#include "game/basics/tools/over_time.h"
#include "game/combat/shot_parts/template_visuals.h"
#include "game/combat/shot_parts/visuals/laser_renderer.h"

namespace Korvastel::KX::Battle {

// A beam drawn as a band, which disappears by getting thinner.
class LaserLineRenderer : public Component, public virtual ILaserRenderer, public virtual IHideAnimation {
public:
    Ref<LineRenderer> lineRenderer;

    void Clear() override {
        if (!lineRenderer) return;
        lineRenderer->positions.clear();
        UpdateWidth(1);
    }
    void AddLine(Vector3 from, Vector3 to) override {
        if (!lineRenderer) return;
        if (lineRenderer->positions.empty()) lineRenderer->positions.push_back(from);
        lineRenderer->positions.push_back(to);
        UpdateWidth(0);
    }
    void SetScale(float scale) override { _scale = scale; }
    void Hide(float time) override {
        StopAllRoutines();
        StartRoutine(OverTime(time, [this](float part) { UpdateWidth(part); }));
    }

    void OnCreate() override {
        if (!lineRenderer) return;
        _startWidth = lineRenderer->startWidth;
        _endWidth = lineRenderer->endWidth;
        Clear();
    }
    void OnSwitchOff() override { Clear(); }
private:
    void UpdateWidth(float progress) {
        lineRenderer->startWidth = Lerp(_startWidth * _scale, 0, progress);
        lineRenderer->endWidth = Lerp(_endWidth * _scale, 0, progress);
    }
    float _startWidth = 0, _endWidth = 0, _scale = 1;
};

KORVASTEL_TYPE(LaserLineRenderer, "Korvastel.KX") { type.Field("lineRenderer", &LaserLineRenderer::lineRenderer).NotNull(); }

} // namespace Korvastel::KX::Battle
