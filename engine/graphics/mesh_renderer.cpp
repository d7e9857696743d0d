#include "engine/graphics/mesh_renderer.h"

namespace Korvastel {

static Bounds InWorld(const Bounds& local, const Matrix4& world) {
    auto& m = world.m;
    Vector3 e = local.extents;
    auto reach = [&](size_t row) { return std::abs(m[row]) * e.x + std::abs(m[4 + row]) * e.y + std::abs(m[8 + row]) * e.z; };
    return {world.Point(local.center), {reach(0), reach(1), reach(2)}};
}

Bounds MeshRenderer::bounds() const { return InWorld(mesh ? mesh->bounds() : Bounds(), transform().localToWorld()); }

// Parts without a material of their own take the last one; materials without a part draw the whole mesh.
size_t MeshRenderer::layers() const { return mesh ? std::max(mesh->parts.size(), materials().size()) : 0; }

DrawList::Look MeshRenderer::Tinted(DrawList::Look look) const {
    look.tint = look.tint * color;
    return look;
}
void MeshRenderer::Draw(DrawList& list, const DrawList::Look& look, size_t layer, const Camera&) {
    list.Add(Tinted(look), transform().localToWorld(), *mesh, layer < mesh->parts.size() ? layer : DrawList::WholeMesh);
}

const Mesh& SkinnedMeshRenderer::Posed() const {
    auto& world = transform().localToWorld();
    std::vector<Matrix4> pose{world};
    for (size_t i = 0; i < mesh->bindPoses.size(); ++i) {
        auto* bone = i < bones.size() ? bones[i].get() : nullptr;
        pose.push_back(bone ? bone->localToWorld() * mesh->bindPoses[i] : world);
    }
    if (_posed && _posedFrom == mesh && pose == _pose) return *_posed;

    if (!_posed) _posed = Make<Mesh>();
    _posedFrom = mesh;
    _pose = std::move(pose);
    _posed->vertices = mesh->vertices;
    _posed->normals = mesh->normals;
    bool hasNormals = mesh->normals.size() == mesh->vertices.size();
    for (size_t i = 0; i < mesh->vertices.size(); ++i) {
        Vector3 position, normal;
        float weights = 0;
        for (size_t k = 0; k < 4 && i < mesh->skin.size(); ++k) {
            float weight = mesh->skin[i].weights[k];
            if (!(weight > 0)) continue;
            size_t bone = mesh->skin[i].bones[k] + 1u;
            auto& placement = _pose[bone < _pose.size() ? bone : 0];
            position += placement.Point(mesh->vertices[i].position) * weight;
            if (hasNormals) normal += placement.Direction(mesh->normals[i]) * weight;
            weights += weight;
        }
        if (weights == 0) {
            position = world.Point(mesh->vertices[i].position);
            if (hasNormals) normal = world.Direction(mesh->normals[i]);
            weights = 1;
        }
        _posed->vertices[i].position = position / weights;
        if (hasNormals) _posed->normals[i] = normal.normalized();
    }
    _posed->MarkChanged();
    return *_posed;
}

Bounds SkinnedMeshRenderer::bounds() const {
    return mesh && !mesh->vertices.empty() ? Posed().bounds() : Bounds{transform().position(), {}};
}

void SkinnedMeshRenderer::Draw(DrawList& list, const DrawList::Look& look, size_t layer, const Camera&) {
    auto& posed = Posed();
    for (size_t i = 0; i < mesh->parts.size(); ++i)
        if (i == layer || layer >= mesh->parts.size()) list.Add(Tinted(look), Matrix4(), posed.vertices, mesh->parts[i], posed.normals);
}

KORVASTEL_TYPE(MeshRenderer, "Korvastel.Engine") {
    type.Field("mesh", &MeshRenderer::mesh);
    type.Field("color", &MeshRenderer::color);
    type.Property("color", &MeshRenderer::color);
}
KORVASTEL_TYPE(SkinnedMeshRenderer, "Korvastel.Engine") {
    type.Field("bones", &SkinnedMeshRenderer::bones);
    type.Field("rootBone", &SkinnedMeshRenderer::rootBone);
}

} // namespace Korvastel
