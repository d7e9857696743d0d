#include "game/campaign/battle_start/params_modifiers.h"
#include "framework/content/database/db_utils.h"
#include "framework/content/factory/json_table.h"
#include "framework/core/random/random_utils.h"
#include "framework/core/scene/scene_object_utils.h"
#include "game/battle/hud/battle_gui.h"
#include "game/battle/session/battle_session.h"

namespace Korvastel::KX::Battle {

using RandomModifier = RandomBattleStartParamsModifier::RandomModifier;

void CompositeBattleStartParamsModifier::Apply(BattleStartParams& battleStartParams) {
    for (auto& modifier : list)
        if (modifier) modifier->Apply(battleStartParams);
}
void RandomBattleStartParamsModifier::Apply(BattleStartParams& battleStartParams) {
    auto picked = Utils::RandomUtils::RandomItem(list, battleStartParams.seed, &RandomModifier::weight);
    if (picked && picked->modifier) picked->modifier->Apply(battleStartParams);
}
void DBItemBattleStartParamsModifier::Apply(BattleStartParams& battleStartParams) {
    if (auto* modifier = Cast<IBattleStartParamsModifier>(item)) modifier->Apply(battleStartParams);
}

namespace {
class CustomTemplateBattleInitializer final : public Object, public virtual IBattleInitializer {
public:
    explicit CustomTemplateBattleInitializer(SceneObject& source) : _template(source) {}
    void InitializeBattle(BattleSession& session) override { Utils::SceneObjectUtils::CloneTo(_template, session.sceneObject()); }
private:
    SceneObject& _template;
};
} // namespace
void DBItemTemplateBattleStartParamsModifier::Apply(BattleStartParams& battleStartParams) {
    auto* source = item ? DB::DBUtils::Load<SceneObject>(item, key) : nullptr;
    if (source) battleStartParams.AddComponent(Make<CustomTemplateBattleInitializer>(*source), 0);
}

class ScreenEffectBattleStartParamsModifier::BattleInitializer : public Object, public virtual IBattleInitializer {
public:
    explicit BattleInitializer(Forms::IGUIFormInfo& formInfo) : _formInfo(formInfo) {}
    void InitializeBattle(BattleSession&) override {
        if (auto* gui = AppComponentRegistry::Get<BattleGUI>()) gui->ShowScreenEffect(_formInfo, nullptr);
    }
private:
    Forms::IGUIFormInfo& _formInfo;
};
void ScreenEffectBattleStartParamsModifier::Apply(BattleStartParams& battleStartParams) {
    auto* form = Cast<Forms::IGUIFormInfo>(formInfo);
    if (!form) throw std::invalid_argument("A screen effect needs a form");
    battleStartParams.AddComponent(Make<BattleInitializer>(*form), 0);
}

void BattleParamsModifierInfo::Apply(BattleStartParams& battleStartParams) {
    auto* data = DB::DBUtils::Load<TextAsset>(this, "Data");
    auto json = data ? Json::Hash::FromString(data->text) : nullptr;
    auto modifier = json ? Factory::Json::SerializerOf<IBattleStartParamsModifier>().Deserialize(json) : nullptr;
    if (modifier) modifier->Apply(battleStartParams);
}

KORVASTEL_JSON(CompositeBattleStartParamsModifier) { json.Key("list", &CompositeBattleStartParamsModifier::list); }
KORVASTEL_JSON(RandomModifier) {
    json.Key("weight", &RandomModifier::weight);
    json.Key("modifier", &RandomModifier::modifier);
}
KORVASTEL_JSON(RandomBattleStartParamsModifier) { json.Key("list", &RandomBattleStartParamsModifier::list); }
KORVASTEL_JSON(DBItemBattleStartParamsModifier) { json.Item("item", &DBItemBattleStartParamsModifier::item); }
KORVASTEL_JSON(DBItemTemplateBattleStartParamsModifier) {
    json.Item("item", &DBItemTemplateBattleStartParamsModifier::item);
    json.Key("template", &DBItemTemplateBattleStartParamsModifier::key).Needed();
}
KORVASTEL_JSON(ScreenEffectBattleStartParamsModifier) { json.Key("formInfo", &ScreenEffectBattleStartParamsModifier::formInfo).Needed(); }
KORVASTEL_JSON(DisablePlayerExitModifier) {}

static const DB::TextCheck modifiers("Data", [](const Value& json, const DB::IDBItem* item, const DB::TellMistake& tell) {
    if (Cast<BattleParamsModifierInfo>(const_cast<DB::IDBItem*>(item)))
        Factory::Json::CheckText<std::shared_ptr<IBattleStartParamsModifier>>(json, item, tell);
});

KORVASTEL_TYPE(BattleParamsModifierInfo, "Korvastel.KX") { type.SubAsset<TextAsset>("Data"); }

} // namespace Korvastel::KX::Battle
