#include "framework/core/maths/math_utils.h"
#include "framework/ui/widgets/shapes/mesh_provider.h"

// Rectangles with round corners.
namespace Korvastel::CanvasUI::Polygon::Providers {

class RoundedMeshProvider : public GUICalculatedMeshProvider {
public:
    float roundRadius = 0; // at most half of the smaller side
    int32_t roundVerticles = 0; // of each corner, between its first and its last
    bool useCustomInnerUV = false;
    float customInnerUV = 0; // the height in the picture that lies inside

    float leftSlicedBound() const override { return roundRadius; }
    float rightSlicedBound() const override { return roundRadius; }
    float topSlicedBound() const override { return roundRadius; }
    float bottomSlicedBound() const override { return roundRadius; }

    void Calculate() override {
        roundRadius = Clamp(roundRadius, 0.0f, std::min(originalBounds().x, originalBounds().y) / 2);
        if (roundRadius == 0) {
            SetVertices(CornersOf(originalBounds()));
            return TriangulateSelf();
        }
        ClearVertices();
        ClearTriangles();
        CalculateRounded();
    }
protected:
    virtual void CalculateRounded() = 0;
    int32_t pointsPerCorner() const { return std::max(0, roundVerticles) + 2; }
    // Each in its quarter, counter-clockwise from this angle.
    void AddArc(Vector2 center, float startAngle) {
        for (int32_t i = 0; i < pointsPerCorner(); ++i)
            AddVertex(center + Korvastel::Utils::MathUtils::CalculateOffsetInCircle(
                                   startAngle + 90 * static_cast<float>(i) / static_cast<float>(pointsPerCorner() - 1)) *
                                   roundRadius);
    }
};
KORVASTEL_TYPE(RoundedMeshProvider, "Korvastel.CanvasUI") {
    type.Field("_roundRadius", &RoundedMeshProvider::roundRadius);
    type.Field("_roundVerticles", &RoundedMeshProvider::roundVerticles);
    type.Field("_useCustomInnerUV", &RoundedMeshProvider::useCustomInnerUV);
    type.Field("_customInnerUV", &RoundedMeshProvider::customInnerUV);
}

// Made of an inner rectangle, a band at each side and a fan in each corner.
class GUISquareMesh2DProvider : public RoundedMeshProvider {
public:
    Vector2 GetUV(int index) const override {
        if (index == 0) return {};
        float column = index % 2 == 0 ? 1.0f : 0.0f, height = originalBounds().y;
        if (index >= firstArcPoint) return {column, 1};
        return {column, useCustomInnerUV ? customInnerUV : height == 0 ? 0 : (height - roundRadius) / height};
    }
protected:
    void CalculateRounded() override {
        Vector2 inner = originalBounds() / 2 - Vector2(roundRadius, roundRadius);
        const Vector2 centers[] = {{-inner.x, inner.y}, {inner.x, inner.y}, {inner.x, -inner.y}, {-inner.x, -inner.y}};
        const float angles[] = {90, 0, 270, 180};
        AddVertex({});
        AddVertices(centers);
        for (int corner = 0; corner < 4; ++corner) AddArc(centers[corner], angles[corner]);

        for (int32_t corner = 0; corner < 4; ++corner) {
            int32_t next = (corner + 1) % 4, center = corner + 1, nextCenter = next + 1;
            int32_t first = firstArcPoint + corner * pointsPerCorner(), last = first + pointsPerCorner() - 1;
            int32_t lastOfNext = firstArcPoint + (next + 1) * pointsPerCorner() - 1;
            AddTriangles({{0, center, nextCenter}, {first, lastOfNext, nextCenter}, {first, nextCenter, center}});
            for (int32_t i = last; i > first; --i) AddTriangle({center, i, i - 1});
            for (int32_t i = last; i >= first; --i) _outline.push_back(vertices()[static_cast<size_t>(i)]);
        }
    }
private:
    static constexpr int32_t firstArcPoint = 5; // behind the middle and the centres of the corners
};
KORVASTEL_TYPE(GUISquareMesh2DProvider, "Korvastel.CanvasUI") {}

// One fan around the middle.
class GUICenterSquareMesh2DProvider : public RoundedMeshProvider {
public:
    Vector2 GetUV(int index) const override {
        if (index == 0) return {0.5f, useCustomInnerUV ? customInnerUV : 0};
        return {index % 2 == 0 ? 1.0f : 0.0f, 1};
    }
protected:
    void CalculateRounded() override {
        Vector2 inner = originalBounds() / 2 - Vector2(roundRadius, roundRadius);
        const Vector2 centers[] = {{-inner.x, -inner.y}, {inner.x, -inner.y}, {inner.x, inner.y}, {-inner.x, inner.y}};
        const float angles[] = {180, 270, 0, 90};
        constexpr Vector2 sides[] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}}; // between the corners
        AddVertex({});
        for (int corner = 0; corner < 4; ++corner) {
            AddVertex(Scale(sides[corner], originalBounds() / 2));
            AddArc(centers[corner], angles[corner]);
        }
        AddFan();
    }
};
KORVASTEL_TYPE(GUICenterSquareMesh2DProvider, "Korvastel.CanvasUI") {}

} // namespace Korvastel::CanvasUI::Polygon::Providers
