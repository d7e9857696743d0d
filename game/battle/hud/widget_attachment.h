#pragma once
#include "framework/ui/binding_forms/forms/gui_form.h"
#include "game/actors/attachments/battle_attachments.h"
#include "game/battle/hud/gui_follower.h"

namespace Korvastel::KX::Battle {

// Keeps a widget on a character. It stays among the other widgets, and closes when he goes.
class BattleWidgetAttachment : public Object, public virtual IBattleAttachment {
public:
    BattleWidgetAttachment(Forms::GUIForm& form, Transform& target, Vector3 offset);
    static void Attach(Forms::GUIForm* form, Transform& target, Vector3 offset = {}); // no form: nothing

    void SetParent(Transform&) override {}
    bool IsOwner(const Transform& candidate) const override { return _target.last() == &candidate; }
    bool isHeld() const override { return static_cast<bool>(_form); }
    void Update() override;
    void Destroy() override;
private:
    Ref<Transform> _target;
    Ref<Forms::GUIForm> _form;
    Ref<GUIFollower> _follower;
};

} // namespace Korvastel::KX::Battle
