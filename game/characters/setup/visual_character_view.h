#pragma once
#include "game/characters/setup/character_setup.h"

namespace Korvastel {
class SkinnedMeshRenderer;
}

namespace Korvastel::KX::Characters {

// On each piece of a part's template: where on a character it hangs.
class CharacterPartComponent : public Component {
public:
    std::string rootName; // of the bone
};

// On the root of a character's model: puts what he holds onto the model's bones.
class VisualCharacterView : public Component {
public:
    Ref<SceneObject> rootBone; // the top of the bones; none is the model itself

    // Shows his weapon in place of what was shown before. With the fallback a character that has none shows the one of his kind.
    void SetupParts(const IVisualCharacter& visualCharacter, bool useFallback);
    void ClearParts();
    void CreatePart(const CharacterPartInfo* partInfo);
    Transform* FindBone(std::string_view name) const; // none when the model lacks it
private:
    void Initialize();
    void SetupPartComponent(CharacterPartComponent& partComponent);
    void SetupSkinnedMeshRenderer(SkinnedMeshRenderer& renderer, const CharacterPartComponent& partComponent);
    void SetupRoot(const CharacterPartComponent& partComponent);
    std::vector<Ref<Transform>> _bones; // of the model alone, without those of parts
    std::vector<Ref<SceneObject>> _currentPartComponents;
    bool _isInitialized = false;
};

} // namespace Korvastel::KX::Characters
