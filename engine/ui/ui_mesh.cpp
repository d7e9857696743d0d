#include "engine/ui/ui_mesh.h"
#include "engine/ui/graphic.h"

namespace Korvastel {

void UIMesh::Clear() {
    _vertices.clear();
    _triangles.clear();
}
void UIMesh::AddQuad(std::span<const Vertex, 4> corners) {
    auto first = static_cast<uint32_t>(_vertices.size());
    _vertices.insert(_vertices.end(), corners.begin(), corners.end());
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first, first + 2, first + 3);
}
void UIMesh::AddQuad(const Rect& place, const Rect& uv, Color32 color) {
    const Vertex corners[] = {{{place.x, place.y}, {uv.x, uv.y}, color},
                              {{place.x, place.yMax()}, {uv.x, uv.yMax()}, color},
                              {{place.xMax(), place.yMax()}, {uv.xMax(), uv.yMax()}, color},
                              {{place.xMax(), place.y}, {uv.xMax(), uv.y}, color}};
    AddQuad(corners);
}
Rect UIMesh::box() const {
    if (_vertices.empty()) return {};
    Vector2 low = _vertices[0].position.xy(), high = low;
    for (auto& vertex : _vertices) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    }
    return Rect::FromCorners(low, high);
}
void UIMesh::GetTriangleStream(std::vector<Vertex>& stream) const {
    stream.clear();
    stream.reserve(_triangles.size());
    for (size_t i = 0; i < _triangles.size(); i += 3) {
        uint32_t a = _triangles[i], b = _triangles[i + 1], c = _triangles[i + 2];
        if (std::max({a, b, c}) < _vertices.size()) stream.insert(stream.end(), {_vertices[a], _vertices[b], _vertices[c]});
    }
}
void UIMesh::AddTriangleStream(std::span<const Vertex> stream) {
    for (size_t i = 0; i + 2 < stream.size(); i += 3) {
        auto first = static_cast<uint32_t>(_vertices.size());
        _vertices.insert(_vertices.end(), {stream[i], stream[i + 1], stream[i + 2]});
        AddTriangle(first, first + 1, first + 2);
    }
}

Graphic* MeshEffect::graphic() const { return sceneObject().Get<Graphic>(); }
void MeshEffect::MarkVerticesDirty() const {
    if (auto* target = graphic()) target->MarkVerticesDirty();
}

} // namespace Korvastel
