#include "game/battle/hud/widget_attachment.h"

namespace Korvastel::KX::Battle {

BattleWidgetAttachment::BattleWidgetAttachment(Forms::GUIForm& form, Transform& target, Vector3 offset) : _target(&target), _form(&form) {
    _follower = &form.sceneObject().GetOrAdd<GUIFollower>();
    _follower->setEnabled(false); // the attachment moves it
    _follower->fastBatching = true;
    _follower->target = &target;
    _follower->offset = offset;
    _follower->DoUpdate();
}
void BattleWidgetAttachment::Attach(Forms::GUIForm* form, Transform& target, Vector3 offset) {
    if (!form) return;
    if (auto* attachments = AppComponentRegistry::Get<BattleAttachments>())
        attachments->Attach(Make<BattleWidgetAttachment>(*form, target, offset));
}

void BattleWidgetAttachment::Update() {
    if (_target) _follower->DoUpdate();
}
void BattleWidgetAttachment::Destroy() {
    if (auto form = std::exchange(_form, nullptr)) form->Close();
}

} // namespace Korvastel::KX::Battle
