#include "engine/graphics/draw_list.h"
#include "engine/scene/guard.h"

namespace Korvastel {

bool DrawList::IsTriangle(std::span<const Vertex> vertices, std::span<const uint32_t> corners) {
    return std::all_of(corners.begin(), corners.end(), [&](uint32_t i) { return i < vertices.size() && IsFinite(vertices[i].position); });
}

void DrawList::Add(const Look& look, const Matrix4& placement, std::span<const Vertex> vertices, std::span<const uint32_t> triangles,
                   std::span<const Vector3> normals) {
    if (look.clip && (look.clip->width <= 0 || look.clip->height <= 0)) return;
    auto first = static_cast<uint32_t>(_vertices.size());
    auto firstIndex = static_cast<uint32_t>(_indices.size());
    uint32_t low = ~0u, high = 0; // of the vertices that are used: a mesh of many parts comes once for each part
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        auto triangle = triangles.subspan(i, 3);
        if (!IsTriangle(vertices, triangle)) continue;
        auto [least, most] = std::minmax({triangle[0], triangle[1], triangle[2]});
        low = std::min(low, least);
        high = std::max(high, most);
        _indices.insert(_indices.end(), triangle.begin(), triangle.end());
    }
    if (low > high) return;
    for (size_t i = firstIndex; i < _indices.size(); ++i) _indices[i] = _indices[i] - low + first;
    bool tinted = look.tint != Color::White();
    for (uint32_t i = low; i <= high; ++i) {
        auto& vertex = vertices[i];
        _vertices.push_back({placement.Point(vertex.position), vertex.uv, tinted ? Color32(Color(vertex.color) * look.tint) : vertex.color});
    }
    if (normals.size() == vertices.size()) {
        _normals.resize(first);
        Matrix4 back = placement.inverse(); // its transpose keeps normals upright where the scale is uneven
        auto& m = back.m;
        for (Vector3 n : normals.subspan(low, high - low + 1))
            _normals.push_back(Vector3(Dot(n, {m[0], m[1], m[2]}), Dot(n, {m[4], m[5], m[6]}), Dot(n, {m[8], m[9], m[10]})).normalized());
    } else if (!_normals.empty()) {
        _normals.resize(_vertices.size());
    }
    auto indexCount = static_cast<uint32_t>(_indices.size()) - firstIndex;

    Look plain = look;
    plain.tint = Color::White();
    if (!_calls.empty() && !_calls.back().mesh && _calls.back().look == plain) _calls.back().indexCount += indexCount;
    else _calls.push_back({.look = plain, .firstIndex = firstIndex, .indexCount = indexCount});
}

void DrawList::Add(const Look& look, const Matrix4& placement, Mesh& mesh, size_t part) {
    if (look.clip && (look.clip->width <= 0 || look.clip->height <= 0)) return;
    auto& m = placement.m;
    _copies.push_back({{m[0], m[4], m[8], m[12], m[1], m[5], m[9], m[13], m[2], m[6], m[10], m[14]}, look.tint, look.cover});
    Look plain = look;
    plain.tint = Color::White();
    plain.cover = Color(0, 0, 0, 0);
    Call* last = _calls.empty() ? nullptr : &_calls.back();
    if (last && last->mesh == &mesh && last->part == part && last->look == plain) ++last->copyCount;
    else _calls.push_back({.look = plain, .mesh = &mesh, .part = part, .firstCopy = static_cast<uint32_t>(_copies.size()) - 1, .copyCount = 1});
}

void DrawList::Clear() {
    _copies.clear();
    _calls.clear();
    _vertices.clear();
    _indices.clear();
    _normals.clear();
    _hidesAll = false;
}
void DrawList::HideAll() {
    Clear();
    _hidesAll = true;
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
