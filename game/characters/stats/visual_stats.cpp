#include "game/characters/stats/visual_stats.h"
#include "engine/value/format.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Stats {

std::string DefaultStatFormatInfo::GetValue(const IBaseStat& stat) const {
    return Format(customFormat, StatUtils::GetFormattedValue(*stat.info(), stat.value()));
}
KORVASTEL_TYPE(DefaultStatFormatInfo, "Korvastel.KX") { type.Field("customFormat", &DefaultStatFormatInfo::customFormat); }

static std::string Formatted(IBaseStat& stat) {
    return stat.info() ? StatUtils::GetFormattedValue(*stat.info(), stat.value()) : std::string();
}

class ItemModelIBaseStat : public Forms::Binding::ItemModelIChangeable {};
KORVASTEL_TYPE(ItemModelIBaseStat, "Korvastel.KX") {
    type.OfItem<IBaseStat>("stat");
    type.OfItem("statInfo", &IBaseStat::info);
    type.OfItem("value", &IBaseStat::value);
    type.OfItem("formmatedValue", &Formatted); // screens know it by this spelling
}

class ItemModelVisualStat : public Binding::ItemModel {};
KORVASTEL_TYPE(ItemModelVisualStat, "Korvastel.KX") {
    type.OfItem<IVisualStat>("stat");
    type.OfItem("statInfo", &IVisualStat::info);
    type.OfItem("formmatedValue", &IVisualStat::formattedValue);
}

class MenuStatModel : public Binding::ItemModel {};
KORVASTEL_TYPE(MenuStatModel, "Korvastel.KX") {
    type.OfItem<MenuStat>("stat");
    type.OfItem("statInfo", &MenuStat::statInfo);
    type.OfItem("currentValue", &MenuStat::currentValue);
    type.OfItem("currentValueFormatted", &MenuStat::currentValueFormatted);
    type.OfItem("nextValue", &MenuStat::nextValue);
    type.OfItem("nextValueFormatted", &MenuStat::nextValueFormatted);
    type.OfItem("deltaValue", &MenuStat::deltaValue);
    type.OfItem("deltaValueFormatted", &MenuStat::deltaValueFormatted);
    type.OfItem("hasDeltaValue", &MenuStat::hasDeltaValue);
}

} // namespace Korvastel::KX::Stats
