#include "game/characters/stats/visual_stats.h"
#include "engine/value/format.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Stats {

std::string DefaultStatFormatInfo::GetValue(const IBaseStat& stat) const {
    return Format(customFormat, StatUtils::GetFormattedValue(*stat.info(), stat.value()));
}
KORVASTEL_TYPE(DefaultStatFormatInfo, "Korvastel.KX") { type.Field("customFormat", &DefaultStatFormatInfo::customFormat); }

class ItemModelIBaseStat : public Forms::Binding::ItemModelIChangeable {
public:
    IBaseStat* stat() const { return GetItem<IBaseStat>(); }
    StatInfo* statInfo() const { return stat() ? stat()->info() : nullptr; }
    float value() const { return stat() ? stat()->value() : 0; }
    std::string formattedValue() const { return statInfo() ? StatUtils::GetFormattedValue(*statInfo(), value()) : std::string(); }
};
KORVASTEL_TYPE(ItemModelIBaseStat, "Korvastel.KX") {
    type.Property("stat", &ItemModelIBaseStat::stat);
    type.Property("statInfo", &ItemModelIBaseStat::statInfo);
    type.Property("value", &ItemModelIBaseStat::value);
    type.Property("formmatedValue", &ItemModelIBaseStat::formattedValue); // screens know it by this spelling
}

class ItemModelVisualStat : public Binding::ItemModel {
public:
    IVisualStat* stat() const { return GetItem<IVisualStat>(); }
    StatInfo* statInfo() const { return stat() ? stat()->info() : nullptr; }
    std::string formattedValue() const { return stat() ? stat()->formattedValue() : std::string(); }
};
KORVASTEL_TYPE(ItemModelVisualStat, "Korvastel.KX") {
    type.Property("stat", &ItemModelVisualStat::stat);
    type.Property("statInfo", &ItemModelVisualStat::statInfo);
    type.Property("formmatedValue", &ItemModelVisualStat::formattedValue);
}

class MenuStatModel : public Binding::ItemModel {
public:
    MenuStat* stat() const { return GetItem<MenuStat>(); }
    StatInfo* statInfo() const { return stat() ? stat()->statInfo : nullptr; }
    bool hasDeltaValue() const { return stat() && stat()->hasDeltaValue(); }
    template<auto field> auto Of() const {
        return stat() ? stat()->*field : std::remove_cvref_t<decltype(std::declval<MenuStat>().*field)>();
    }
};
KORVASTEL_TYPE(MenuStatModel, "Korvastel.KX") {
    type.Property("stat", &MenuStatModel::stat);
    type.Property("statInfo", &MenuStatModel::statInfo);
    type.Property("currentValue", &MenuStatModel::Of<&MenuStat::currentValue>);
    type.Property("currentValueFormatted", &MenuStatModel::Of<&MenuStat::currentValueFormatted>);
    type.Property("nextValue", &MenuStatModel::Of<&MenuStat::nextValue>);
    type.Property("nextValueFormatted", &MenuStatModel::Of<&MenuStat::nextValueFormatted>);
    type.Property("deltaValue", &MenuStatModel::Of<&MenuStat::deltaValue>);
    type.Property("deltaValueFormatted", &MenuStatModel::Of<&MenuStat::deltaValueFormatted>);
    type.Property("hasDeltaValue", &MenuStatModel::hasDeltaValue);
}

} // namespace Korvastel::KX::Stats
