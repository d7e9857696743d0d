#pragma once
#include "engine/graphics/renderer.h"

namespace Korvastel {

// A band through points in the world that always turns its flat side to the camera. The texture runs along it once.
class BandRenderer : public Renderer {
public:
    float startWidth = 1, endWidth = 1;
    Color startColor = Color::White(), endColor = Color::White();

    Bounds bounds() const override;
    void Draw(DrawList& list, const DrawList::Look& look, size_t layer, const Camera& camera) override;
protected:
    virtual std::span<const Vector3> points() const = 0;
};

class LineRenderer : public BandRenderer {
public:
    std::vector<Vector3> positions;
protected:
    std::span<const Vector3> points() const override { return positions; }
};

// Follows where its object was. It takes its points only when a frame is drawn, so nothing shows of moves within a frame.
class TrailRenderer : public BandRenderer {
public:
    float time = 1;           // seconds that a point stays
    float minDistance = 0.1f; // between points

    void Clear();
    void BeforeDrawing() override;
    void OnSwitchOff() override;
protected:
    std::span<const Vector3> points() const override { return _points; }
private:
    std::vector<Vector3> _points; // the newest first; that one moves with the object
    std::vector<double> _times;
};

} // namespace Korvastel
