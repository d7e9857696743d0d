#include "framework/ui/widgets/shapes/mesh_provider.h"
#include "engine/math/triangulate.h"
#include "framework/core/pooling/list_pool.h"

namespace Korvastel::CanvasUI::Polygon::Providers {

void BaseUIPolygonMeshProvider::RefreshRenderer() {
    if (auto* renderer = sceneObject().Get<IUIPolygon>()) renderer->RefreshRenderer();
}

void DefaultUIPolygonMeshProvider::TriangulateVertices(const Points& points, Triangles& result) {
    auto corners = Pooling::ListPoolUtils::Get<Vector2>();
    auto indices = Pooling::ListPoolUtils::Get<int>();
    for (auto& point : points) corners->push_back(point.xy());
    Triangulate(*corners, *indices);
    result.clear();
    for (size_t i = 0; i + 2 < indices->size(); i += 3) result.push_back({(*indices)[i], (*indices)[i + 1], (*indices)[i + 2]});
}

void GUICalculatedMeshProvider::AddFan() {
    auto last = static_cast<int32_t>(_vertices.size()) - 1;
    for (int32_t i = 1; i < last; ++i) AddTriangle({0, i, i + 1});
    AddTriangle({0, last, 1});
    _outline.assign(_vertices.begin() + 1, _vertices.end());
}

KORVASTEL_TYPE(BaseUIPolygonMeshProvider, "Korvastel.CanvasUI") {
    type.Method("RefreshRenderer", &BaseUIPolygonMeshProvider::RefreshRenderer);
}
KORVASTEL_TYPE(DefaultUIPolygonMeshProvider, "Korvastel.CanvasUI") {
    type.Field("_originBounds", &DefaultUIPolygonMeshProvider::_originBounds);
}

} // namespace Korvastel::CanvasUI::Polygon::Providers

namespace Korvastel::CanvasUI::Polygon::Utils {
KORVASTEL_TYPE(Triangle, "Korvastel.CanvasUI") {
    type.Field("p1", &Triangle::p1);
    type.Field("p2", &Triangle::p2);
    type.Field("p3", &Triangle::p3);
}
} // namespace Korvastel::CanvasUI::Polygon::Utils
