#pragma once
#include "framework/content/database/db_item.h"

namespace Korvastel::KX::Battle {
class BattleRoom;
class BattleSession;
class IBattleActor;
} // namespace Korvastel::KX::Battle

namespace Korvastel::KX::Battle::Perks {

class IPerk;

// The content item of a perk: what players choose.
class IPerkInfo : public virtual DB::IDBItem {
public:
    virtual bool uniq() const = 0; // nobody holds it twice
    virtual std::shared_ptr<IPerk> CreatePerk() = 0;
};

// One that somebody holds.
class IPerk : public virtual Interface {
public:
    virtual IPerkInfo& perkInfo() const = 0;
};

struct PerkApplyParams {
    IBattleActor& targetActor;
    BattleSession& battleSession;
    BattleRoom* battleRoom; // none between rooms
};
// One that does something in the moment in which it is taken.
class IApplicablePerk : public virtual IPerk {
public:
    virtual void Apply(const PerkApplyParams& params) = 0;
};

// Parts of an actor: hear of each perk that he gets.
class IPerkHandler : public virtual Interface {
public:
    virtual void ApplyPerk(IPerk& perk) = 0;
};

} // namespace Korvastel::KX::Battle::Perks
