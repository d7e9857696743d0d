#include "engine/graphics/draw_list.h"
#include "engine/scene/guard.h"

namespace Korvastel {

static bool IsFinite(Vector3 v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }

void DrawList::Add(const Look& look, const Matrix4& placement, std::span<const Vertex> vertices, std::span<const uint32_t> triangles,
                   std::span<const Vector3> normals) {
    if (vertices.empty() || (look.clip && (look.clip->width <= 0 || look.clip->height <= 0))) return;
    auto first = static_cast<uint32_t>(_vertices.size());
    auto firstIndex = static_cast<uint32_t>(_indices.size());
    bool tinted = look.tint != Color::White();
    _vertices.reserve(std::max(_vertices.capacity(), _vertices.size() + vertices.size()));
    for (auto& vertex : vertices) {
        Color32 color = tinted ? Color32(Color(vertex.color) * look.tint) : vertex.color;
        _vertices.push_back({placement.Point(vertex.position), vertex.uv, color});
    }

    // The device reads whatever an index names: triangles with a corner that isn't there, or is nowhere, are left out.
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
        if (std::max({a, b, c}) >= vertices.size()) continue;
        if (!IsFinite(_vertices[first + a].position) || !IsFinite(_vertices[first + b].position) || !IsFinite(_vertices[first + c].position)) continue;
        _indices.insert(_indices.end(), {first + a, first + b, first + c});
    }
    auto indexCount = static_cast<uint32_t>(_indices.size()) - firstIndex;
    if (!indexCount) return _vertices.resize(first);

    if (normals.size() == vertices.size()) {
        _normals.resize(first, TowardViewer);
        Matrix4 back = placement.inverse(); // its transpose keeps normals upright where the scale is uneven
        for (auto n : normals)
            _normals.push_back(Vector3(Dot(n, {back.m[0], back.m[1], back.m[2]}), Dot(n, {back.m[4], back.m[5], back.m[6]}), Dot(n, {back.m[8], back.m[9], back.m[10]})).normalized());
    } else if (!_normals.empty()) {
        _normals.resize(_vertices.size(), TowardViewer);
    }

    Look plain = look;
    plain.tint = Color::White();
    if (!_calls.empty() && _calls.back().look == plain) _calls.back().indexCount += indexCount;
    else _calls.push_back({plain, firstIndex, indexCount});
}

void DrawList::Clear() {
    _calls.clear();
    _vertices.clear();
    _indices.clear();
    _normals.clear();
}

static const DrawHook* firstHook = nullptr;

DrawHook::DrawHook(void (*draw)(DrawList&, const Camera*), int order) : _draw(draw), _order(order) {
    const DrawHook** at = &firstHook;
    while (*at && (*at)->_order <= order) at = &(*at)->_next;
    _next = std::exchange(*at, this);
}
void DrawHook::DrawAll(DrawList& list, const Camera* camera) {
    for (auto* hook = firstHook; hook; hook = hook->_next) Guard(nullptr, "drawing", [&] { hook->_draw(list, camera); });
}

} // namespace Korvastel
