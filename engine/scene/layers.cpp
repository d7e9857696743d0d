#include "engine/scene/layers.h"
#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include "engine/content/resources.h"
#include "engine/value/json.h"

namespace Korvastel {

namespace {

struct Table {
    std::vector<std::string> names{"Default"};
    uint32_t apart[Layers::Most] = {}; // a bit for each layer that this one never touches
    int IndexOf(std::string_view name) const {
        auto at = std::find(names.begin(), names.end(), name);
        return at == names.end() ? -1 : static_cast<int>(at - names.begin());
    }
};

Table ReadTable() {
    Table table;
    auto* text = Resources::Load<TextAsset>("Layers");
    if (!text) return table;
    auto json = Json::Hash::FromString(text->text);
    auto list = [&](const char* member) -> List {
        auto* value = json ? json->Find(member) : nullptr;
        return value && value->list() ? *value->list() : List();
    };
    List names = list("names");
    if (names.empty() || names.size() > Layers::Most) {
        Log::Error("Layers.json: expected a list \"names\" of 1 to {0} layers; there is only \"Default\" now.", Layers::Most);
        return table;
    }
    table.names.clear();
    for (auto& name : names) table.names.push_back(ToText(name));
    for (auto& pair : list("apart")) {
        auto* both = pair.list();
        int a = both && both->size() == 2 ? table.IndexOf(ToText((*both)[0])) : -1;
        int b = a >= 0 ? table.IndexOf(ToText((*both)[1])) : -1;
        if (b < 0) {
            Log::Error("Layers.json: {0} is no pair of layer names; it is left out.", pair);
            continue;
        }
        table.apart[a] |= 1u << b;
        table.apart[b] |= 1u << a;
    }
    return table;
}

std::optional<Table> table;
const ProcessReset resetLayers([] { table.reset(); });

const Table& Get() {
    if (!table) table = ReadTable();
    return *table;
}

} // namespace

int Layers::IndexOf(std::string_view name) { return Get().IndexOf(name); }
std::string Layers::NameOf(int layer) {
    auto& names = Get().names;
    return layer >= 0 && layer < static_cast<int>(names.size()) ? names[static_cast<size_t>(layer)] : std::string();
}
uint32_t Layers::Mask(std::initializer_list<std::string_view> names) {
    uint32_t mask = 0;
    for (auto name : names)
        if (int layer = IndexOf(name); layer >= 0) mask |= 1u << layer;
        else Log::Error("Layers.json names no layer \"{0}\"; it is left out of a mask.", name);
    return mask;
}
bool Layers::Touch(int a, int b) { return !(Get().apart[a & (Most - 1)] & (1u << (b & (Most - 1)))); }

static void ReadMask(void* field, const Value& value, FieldReader& reader) {
    if (!value.list()) return reader.ReportKind("a list of layer names", value);
    uint32_t bits = 0;
    for (auto& name : *value.list()) {
        int layer = Layers::IndexOf(ToText(name));
        if (layer < 0) reader.Report("there is no layer \"" + ToText(name) + "\"");
        else bits |= 1u << layer;
    }
    static_cast<LayerMask*>(field)->bits = bits;
}
static Value GetMask(const void* field) {
    List names;
    for (int layer = 0; layer < Layers::Most; ++layer)
        if (static_cast<const LayerMask*>(field)->Contains(layer) && !Layers::NameOf(layer).empty()) names.push_back(Layers::NameOf(layer));
    return names;
}
const FieldKind KindOf<LayerMask>::kind{"a list of layer names", &ReadMask,
                                        [](const void* from, void* to, const CopyMap&) { *static_cast<LayerMask*>(to) = *static_cast<const LayerMask*>(from); }, &GetMask};

} // namespace Korvastel
