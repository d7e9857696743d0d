#pragma once
#include "framework/content/components/base_app_component.h"
#include "game/shots/statuses/status.h"

namespace Korvastel::KX::Battle {

// What a character is under now.
class CharacterStatusManagerComponent : public ActorComponent, public virtual IChangeable, public virtual IUpdatable {
public:
    const std::vector<std::shared_ptr<ICharacterStatus>>& statuses() const { return _statuses; }
    bool HasActiveStatus(const StatusInfo* statusInfo) const;

    void AddStatus(CustomStatusInfo& statusInfo, const ObjectPtr& statusData);
    // One that somebody else drives. It leaves the list when it is no longer active.
    void AddStatus(std::shared_ptr<ICharacterStatus> status);
    void Remove(const ICharacterStatus& status);

    void Update() override;
private:
    class InternalStatus;
    std::shared_ptr<InternalStatus> GetOrCreate(CustomStatusInfo& statusInfo);
    std::vector<std::shared_ptr<InternalStatus>> _components; // each kind that he ever had
    std::vector<std::shared_ptr<ICharacterStatus>> _statuses;
};

class StatusManager : public BaseAppComponent {
public:
    // Not everybody can be under something: nothing happens to the others.
    void Add(IBattleActor& actor, CustomStatusInfo& statusInfo, const ObjectPtr& statusData);
};

} // namespace Korvastel::KX::Battle
