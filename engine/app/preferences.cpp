#include "engine/app/preferences.h"
#include "engine/app/data_folder.h"
#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include "engine/types/convert.h"
#include "engine/value/hash.h"

namespace Korvastel {

namespace {

constexpr const char* File = "Preferences";
HashPtr values;
bool changed = false;
const ProcessReset reset([] {
    values = nullptr;
    changed = false;
});

Json::Hash& Values() {
    if (values) return *values;
    std::string text;
    if (DataFolder::Exists(File) && DataFolder::Read(File, text)) {
        values = Json::Hash::FromString(text);
        if (!values) {
            Log::Warning("The preferences are unreadable; they start anew, the old file is kept as {0}.broken.", File);
            DataFolder::Rename(File, std::string(File) + ".broken");
        }
    }
    if (!values) values = std::make_shared<Json::Hash>();
    return *values;
}

void Set(const std::string& key, Value value) {
    Value& held = Values()[key];
    if (held.kind() == value.kind() && held == value) return;
    held = std::move(value);
    changed = true;
}

} // namespace

std::string Preferences::GetText(const std::string& key, const std::string& otherwise) {
    auto* value = Values().Find(key);
    return value && value->If<std::string>() ? *value->If<std::string>() : otherwise;
}
void Preferences::SetText(const std::string& key, const std::string& value) { Set(key, value); }
int32_t Preferences::GetInt(const std::string& key, int32_t otherwise) {
    auto* value = Values().Find(key);
    if (!value || value->kind() > Value::Kind::Int64 || !value->isNumber()) return otherwise;
    return value->If<int32_t>() ? *value->If<int32_t>() : static_cast<int32_t>(*value->If<int64_t>());
}
void Preferences::SetInt(const std::string& key, int32_t value) { Set(key, value); }
bool Preferences::Contains(const std::string& key) { return Values().Contains(key); }
void Preferences::Remove(const std::string& key) { changed |= Values().Remove(key); }
bool Preferences::Flush() {
    if (changed && DataFolder::Write(File, Values().ToString())) changed = false;
    return !changed;
}

} // namespace Korvastel
