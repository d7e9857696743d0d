#include "game/actors/components/character_utils.h"
#include "tests/support/scene_test.h"

namespace Korvastel::KX::Characters {

TEST(CharacterParts, SomeAreForOneCharacterOnly) {
    CharacterInfo frog, heron;
    SpecificCharacterPartInfo beak;
    beak.characterInfo = &heron;
    CharacterCommonPartInfo hat;
    EXPECT_TRUE(CharacterUtils::IsAvailableForCharacter(&beak, &heron));
    EXPECT_FALSE(CharacterUtils::IsAvailableForCharacter(&beak, &frog));
    EXPECT_TRUE(CharacterUtils::IsAvailableForCharacter(&hat, &frog));
    EXPECT_TRUE(CharacterUtils::IsAvailableForCharacter(nullptr, &frog));
}

} // namespace Korvastel::KX::Characters
