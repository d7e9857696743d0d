#include "engine/graphics/mesh.h"

namespace Korvastel {

const Bounds& Mesh::bounds() const {
    if (std::exchange(_boundsVersion, version) == version) return _bounds;
    if (vertices.empty()) return _bounds = {};
    Vector3 low = vertices[0].position, high = low;
    for (auto& vertex : vertices) {
        Vector3 p = vertex.position;
        low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
    }
    return _bounds = Bounds::FromCorners(low, high);
}

Mesh::Skin Mesh::SkinOf(size_t vertex) const {
    Skin own{{}, {0}};
    float sum = 0;
    for (size_t i = 0; i < 4 && vertex < skin.size(); ++i) {
        float weight = skin[vertex].weights[i];
        if (!(weight > 0)) continue;
        size_t bone = skin[vertex].bones[i];
        own.bones[i] = static_cast<uint8_t>(bone < std::min(bindPoses.size(), MostBones) ? bone + 1 : 0);
        own.weights[i] = weight;
        sum += weight;
    }
    if (sum == 0) return {};
    for (float& weight : own.weights) weight /= sum;
    return own;
}
const std::vector<std::optional<Bounds>>& Mesh::skinBounds() const {
    if (std::exchange(_skinBoundsVersion, version) == version) return _skinBounds;
    _skinBounds.assign(std::min(bindPoses.size(), MostBones) + 1, {});
    for (size_t i = 0; i < vertices.size(); ++i) {
        Skin own = SkinOf(i);
        for (size_t k = 0; k < 4; ++k) {
            if (own.weights[k] == 0) continue;
            auto& box = _skinBounds[own.bones[k]];
            if (box) box->Encapsulate(vertices[i].position);
            else box = {vertices[i].position, {}};
        }
    }
    return _skinBounds;
}

namespace {

// Authored meshes are long: their records are written as bare lists of numbers.
template<size_t N> size_t ReadNumbers(const Value& value, FieldReader& reader, const char* expected, std::array<float, N>& numbers, std::initializer_list<size_t> lengths) {
    auto* list = value.list();
    if (!list || std::find(lengths.begin(), lengths.end(), list->size()) == lengths.end()) {
        reader.ReportKind(expected, value);
        return 0;
    }
    for (size_t i = 0; i < list->size(); ++i) KindOf<float>::kind.read(&numbers[i], (*list)[i], reader);
    return list->size();
}
template<class T> void CopyPart(const void* from, void* to, const CopyMap&) { *static_cast<T*>(to) = *static_cast<const T*>(from); }
Value NoValue(const void*) { return {}; }

} // namespace

template<> struct KindOf<Vertex> {
    static void Read(void* field, const Value& value, FieldReader& reader) {
        std::array<float, 9> n{0, 0, 0, 0, 0, 1, 1, 1, 1};
        if (!ReadNumbers(value, reader, kind.name, n, {3, 5, 8, 9})) return;
        *static_cast<Vertex*>(field) = {{n[0], n[1], n[2]}, {n[3], n[4]}, Color(n[5], n[6], n[7], n[8])};
    }
    static constexpr FieldKind kind{"x, y, z, then u, v, then r, g, b, a", &Read, &CopyPart<Vertex>, &NoValue};
};
template<> struct KindOf<Mesh::Skin> {
    static void Read(void* field, const Value& value, FieldReader& reader) {
        std::array<float, 8> n{};
        size_t count = ReadNumbers(value, reader, kind.name, n, {1, 2, 4, 6, 8});
        if (!count) return;
        auto& skin = *static_cast<Mesh::Skin*>(field);
        if (count == 1) n[1] = 1;
        for (size_t i = 0; i < 4; ++i) {
            skin.bones[i] = static_cast<uint8_t>(Clamp(Truncate(n[i * 2]), 0, 255));
            skin.weights[i] = n[i * 2 + 1];
        }
    }
    static constexpr FieldKind kind{"one to four times a bone and its weight", &Read, &CopyPart<Mesh::Skin>, &NoValue};
};
template<> struct KindOf<Matrix4> {
    static void Read(void* field, const Value& value, FieldReader& reader) {
        std::array<float, 6> n{};
        if (!ReadNumbers(value, reader, kind.name, n, {3, 6})) return;
        *static_cast<Matrix4*>(field) = Matrix4::Placement({n[0], n[1], n[2]}, Quaternion::Euler(n[3], n[4], n[5]), {1, 1, 1}).inverse();
    }
    static constexpr FieldKind kind{"a bone's position in the mesh, then its angles", &Read, &CopyPart<Matrix4>, &NoValue};
};

KORVASTEL_TYPE(Mesh, "Korvastel.Engine") {
    type.Field("vertices", &Mesh::vertices);
    type.Field("normals", &Mesh::normals);
    type.Field("parts", &Mesh::parts);
    type.Field("skin", &Mesh::skin);
    type.Field("bindPoses", &Mesh::bindPoses);
}

} // namespace Korvastel
