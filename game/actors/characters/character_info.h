#pragma once
#include "engine/scene/scene_object.h"
#include "game/actors/stats/stat.h"

namespace Korvastel::KX::Characters {

// What several characters share: their sounds.
class CharacterGroupInfo : public DB::DBItem {};

struct CharacterBaseStat {
    Stats::StatInfo* statInfo = nullptr;
    float value = 0;
};

// A kind of character. Beside the item lie its template for battles ("Battle") and its looks there and in menus.
class CharacterInfo : public DB::DBItem {
public:
    CharacterGroupInfo* characterGroupInfo = nullptr;
    std::vector<CharacterBaseStat> baseStats;
};

// A place where a character wears something.
class CharacterPartSlotInfo : public DB::DBItem {
public:
    bool mustHave = false;
    int32_t order = 0;
};

// What can be worn there.
class CharacterPartInfo : public DB::DBItem {
public:
    CharacterPartSlotInfo* slotInfo = nullptr;
    virtual bool hasTemplate() const { return true; }
};
class CharacterCommonPartInfo : public CharacterPartInfo {};
class SpecificCharacterPartInfo : public CharacterPartInfo {
public:
    CharacterInfo* characterInfo = nullptr; // who alone may wear it
};
class CharacterPartPetInfo : public CharacterPartInfo {
public:
    CharacterInfo* petCharacterInfo = nullptr;
    bool hasTemplate() const override { return false; }
};

// Whose weapon is shown when he has none.
class CombinedCharacterInfo : public CharacterInfo {
public:
    std::vector<CharacterPartInfo*> visualFallback;
};

} // namespace Korvastel::KX::Characters
