#include "game/battle/hud/battle_gui.h"
#include "engine/math/random.h"

#include "game/actors/components/health.h"
#include "game/battle/hud/gui_follower.h"
#include "game/battle/session/battle_session.h"
#include "game/economy/currencies/currency_info.h"

namespace Korvastel::KX::Battle {

using Forms::GUIFormArgArray;

void BattleGUI::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    for (auto& child : sceneObject().children()) child->GetAllBelow(_layers);
    _guiLayer = sceneObject().GetBelow<Forms::GUISimpleLayer>();
    for (auto* layer : _layers)
        if (auto* info = layer->layerInfo()) Forms::GUIFormManager::AddLayer(*info, *layer);
}
void BattleGUI::OnSwitchOff() {
    BaseAppComponent::OnSwitchOff();
    for (auto* layer : std::exchange(_layers, {}))
        if (auto* info = layer->layerInfo()) Forms::GUIFormManager::RemoveLayer(*info);
}

void BattleGUI::Open(const DB::DBItemReference& form, const Forms::GUIFormArgs& arguments) {
    auto* info = DBItemReferenceUtils::Get<Forms::IGUIFormInfo>(form);
    if (!info) return Log::Error("The battle has no such screen: \"{0}\"", form.itemName);
    Forms::GUIFormManagerUtils::SimpleOpenParams params;
    params.formInfo = info;
    params.argArray = arguments;
    params.restartAppearanceOnRefresh = true;
    Forms::GUIFormManagerUtils::SimpleOpen(params);
}
Forms::GUIForm* BattleGUI::CreateSimpleForm(const DB::DBItemReference& form, const Ref<SceneObject>& parent,
                                            const Forms::GUIFormArgs& arguments) {
    return CreateSimpleForm(DBItemReferenceUtils::Get<Forms::IGUIFormInfo>(form), parent, arguments);
}
Forms::GUIForm* BattleGUI::CreateSimpleForm(Forms::IGUIFormInfo* info, const Ref<SceneObject>& parent, const Forms::GUIFormArgs& arguments) {
    if (!info || !_guiLayer) return nullptr;
    Forms::OpenGUIFormParams params;
    params.formInfo = info;
    params.customFormRoot = parent;
    params.argArray = arguments;
    Forms::GUIForm* opened = nullptr; // such a layer opens within the call
    _guiLayer->OpenForm(params, [&opened](const Forms::OpenGUIFormResult& result) { opened = result.form; });
    return opened;
}

static void Follow(Forms::GUIForm* form, Transform* target, Vector3 offset) {
    if (!form) return;
    auto& follower = form->sceneObject().GetOrAdd<GUIFollower>();
    follower.target = target;
    follower.offset = offset;
    follower.DoUpdate();
}

static Forms::GUIFormArgs HealthArguments(HealthRuntimeComponent& healthComponent) {
    auto arguments = GUIFormArgArray::Create();
    arguments->Add("healthComponent", Korvastel::Share(healthComponent));
    return arguments;
}
Forms::GUIForm* BattleGUI::SetupPlayerHealthBar(Transform& root, HealthRuntimeComponent& healthComponent) {
    auto* form = CreateSimpleForm(playerHealthBarFormReference, playerHealthRoot, HealthArguments(healthComponent));
    Follow(form, &root, {});
    return form;
}
Forms::GUIForm* BattleGUI::SetupHealthBar(Transform& root, HealthRuntimeComponent& healthComponent) {
    auto* form = CreateSimpleForm(healthBarFormReference, healthRoot, HealthArguments(healthComponent));
    Follow(form, &root, {});
    return form;
}
void BattleGUI::ShowDamage(Vector3 point, int32_t damage, bool isCritical) {
    auto arguments = GUIFormArgArray::Create();
    arguments->Add("damage", damage);
    arguments->Add("isCritical", isCritical);
    Follow(CreateSimpleForm(damageFormReference, hintRoot, arguments), nullptr,
           point + Vector3(Random::Range(-randomRadius, randomRadius), 0));
}

void BattleGUI::ShowCurrencyChange(Vector3 point, Economy::CurrencyInfo* currencyInfo, int32_t value) {
    auto arguments = GUIFormArgArray::Create();
    arguments->Add("currency", ToValue(currencyInfo));
    arguments->Add("value", value);
    Follow(CreateSimpleForm(currencyEarnedFormReference, hintRoot, arguments), nullptr, point + Vector3(0, 3 * randomRadius));
}

// What the fight needs is made before it begins.
void BattleGUI::PrepareCache() const {
    auto prepare = [](const DB::DBItemReference& form, int32_t count) {
        auto* info = DBItemReferenceUtils::Get<Forms::IGUIFormInfo>(form);
        auto* layer = info ? Cast<Forms::GUIBaseLayer>(Forms::GUIFormManager::GetLayer(info->layer())) : nullptr;
        if (layer) layer->AddToPool(*info, true, count);
    };
    prepare(pauseFormReference, 1);
    prepare(roomResultFormReference, 1);
    prepare(damageFormReference, 10);
}
void BattleGUI::InitializeBattle(BattleSession&) {
    PrepareCache();
    Open(battleMenuReference, nullptr);
}

void BattleGUI::ShowSessionResult(const std::shared_ptr<Result::BattleResultTransfer>& transfer) {
    auto arguments = GUIFormArgArray::Create();
    arguments->Add("transfer", transfer);
    Open(sessionResultFormReference, arguments);
}

void BattleGUI::ShowPause(const std::shared_ptr<BattleSessionResult>& result, const Callback<>& exit, bool canExit) {
    auto* session = AppComponentRegistry::Get<BattleSession>();
    auto* form = DBItemReferenceUtils::Get<Forms::IGUIFormInfo>(pauseFormReference);
    if (!session || !form || Forms::GUIFormManagerUtils::IsActiveForm(*form)) return;
    session->Pause();
    // Either callback lets go, and only once.
    auto release = [session = Ref(session), isHeld = std::make_shared<bool>(true)] {
        if (std::exchange(*isHeld, false) && session) session->Unpause();
    };
    auto arguments = GUIFormArgArray::Create();
    arguments->Add("result", result);
    arguments->AddCallback("callback", Callback<>(release));
    arguments->Add("canExit", canExit);
    arguments->AddCallback("exit", Callback<>([release, exit] {
                               release();
                               exit();
                           }));
    Open(pauseFormReference, arguments);
}

void BattleSessionUtils::ShowPauseScreen() {
    auto* session = AppComponentRegistry::Get<BattleSession>();
    auto* gui = AppComponentRegistry::Get<BattleGUI>();
    if (session && gui) gui->ShowPause(session->result, [] { BattleSessionUtils::Exit(); }, session->startParams().playerCanExit);
}
void BattleSessionUtils::Exit() {
    auto* session = AppComponentRegistry::Get<BattleSession>();
    if (!session) return;
    session->result->GiveUp();
    session->FinishSession();
}

KORVASTEL_TYPE(BattleGUI, "Korvastel.KX") {
    type.Field("battleMenuReference", &BattleGUI::battleMenuReference).NotNull().ItemType<Forms::IGUIFormInfo>();
    type.Field("sessionResultFormReference", &BattleGUI::sessionResultFormReference).NotNull().ItemType<Forms::IGUIFormInfo>();
    type.Field("pauseFormReference", &BattleGUI::pauseFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("perkChoiceFormReference", &BattleGUI::perkChoiceFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("reviveFormReference", &BattleGUI::reviveFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("sessionBonusChoiceFormReference", &BattleGUI::sessionBonusChoiceFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("currencyEarnedFormReference", &BattleGUI::currencyEarnedFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("playerHealthBarFormReference", &BattleGUI::playerHealthBarFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("healthBarFormReference", &BattleGUI::healthBarFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("damageFormReference", &BattleGUI::damageFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("roomResultFormReference", &BattleGUI::roomResultFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("arenaProgressFormReference", &BattleGUI::arenaProgressFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("arenaWaveFormReference", &BattleGUI::arenaWaveFormReference).ItemType<Forms::IGUIFormInfo>();
    type.Field("customFormRoot", &BattleGUI::customFormRoot);
    type.Field("screenEffectRoot", &BattleGUI::screenEffectRoot);
    type.Field("playerHealthRoot", &BattleGUI::playerHealthRoot);
    type.Field("healthRoot", &BattleGUI::healthRoot);
    type.Field("hintRoot", &BattleGUI::hintRoot);
    type.Field("randomRadius", &BattleGUI::randomRadius);
}

} // namespace Korvastel::KX::Battle
