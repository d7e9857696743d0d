#pragma once
#include "engine/graphics/renderer.h"

namespace Korvastel {

class MeshRenderer : public Renderer {
public:
    Ref<Mesh> mesh;
    Color color = Color::White(); // multiplies what the materials give

    Bounds bounds() const override;
    size_t layers() const override;
    uint32_t shapeRank() const override { return mesh ? mesh->rank : 0; }
    void Draw(DrawList& list, const DrawList::Look& look, size_t layer, const Camera& camera) override;
protected:
    DrawList::Look Tinted(DrawList::Look look) const;
};

// A mesh that follows bones, which are ordinary scene objects.
class SkinnedMeshRenderer : public MeshRenderer {
public:
    // In the order of the mesh's skin. What hangs on an empty entry follows the renderer's own object.
    std::vector<Ref<Transform>> bones;
    Ref<Transform> rootBone; // the bone that the others stand below; only for who replaces them

    Bounds bounds() const override;
    uint32_t shapeRank() const override { return 0; }
    void Draw(DrawList& list, const DrawList::Look& look, size_t layer, const Camera& camera) override;
private:
    // Where the mesh stands now, in the world. Worked out again when a bone has moved.
    const Mesh& Posed() const;
    mutable std::shared_ptr<Mesh> _posed;
    mutable std::vector<Matrix4> _pose; // that _posed was made for
    mutable Ref<Mesh> _posedFrom;
};

} // namespace Korvastel
