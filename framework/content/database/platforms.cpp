#include "framework/content/database/platforms.h"
#include "engine/device/device.h"
#include "engine/value/nearest_name.h"
#include "framework/content/database/own_checks.h"

namespace Korvastel::DB::App {

static void CheckPlatforms(AppPlatformInfo& info, const TellMistake& tell) {
    for (size_t i = 0; i < info.runtimePlatforms.size(); ++i) {
        auto& known = Device::Platforms;
        if (std::find(std::begin(known), std::end(known), info.runtimePlatforms[i]) != std::end(known)) continue;
        NearestName nearest(info.runtimePlatforms[i]);
        for (auto name : known) nearest.Add(name);
        tell("runtimePlatforms[" + std::to_string(i) + ']', "there is no platform \"" + info.runtimePlatforms[i] + '"' + nearest.hint());
    }
}
static const ObjectCheck platforms(&CheckPlatforms);

bool AppPlatformInfo::Supported() const {
    return enabled && (runtimePlatforms.empty() ||
                       std::find(runtimePlatforms.begin(), runtimePlatforms.end(), Device::platform()) != runtimePlatforms.end());
}

bool ImplementationAppPlatforms::Supported() const {
    if (platformSettings.empty()) return true;
    for (auto& setting : platformSettings) {
        auto* platform = setting.platformInfo.get();
        if (platform && platform->IsEnabled(setting.editor, setting.runtime)) return true;
    }
    return false;
}

namespace {

struct Found {
    std::vector<ImplementationInfo*> all, supported;
};

const Found& Find(const IDBItem& item) {
    static std::unordered_map<const Object*, Found> cache;
    static uint32_t generation = 0;
    auto items = DBList::GetItems<ImplementationInfo>();
    if (std::exchange(generation, DBList::generation()) != DBList::generation()) cache.clear();
    auto [known, isNew] = cache.try_emplace(&const_cast<IDBItem&>(item).object());
    Found& found = known->second;
    if (!isNew) return found;
    for (auto* implementation : items)
        if (DBItemReferenceUtils::Is(implementation->target, &item)) found.all.push_back(implementation);
    std::stable_sort(found.all.begin(), found.all.end(), [](auto* a, auto* b) { return a->priority < b->priority; });
    for (auto* implementation : found.all)
        if (IAppPlatformableUtils::Supported(*implementation)) found.supported.push_back(implementation);
    return found;
}

} // namespace

const std::vector<ImplementationInfo*>& ImplementationUtils::GetImplementations(const IDBItem& item) { return Find(item).all; }
const std::vector<ImplementationInfo*>& ImplementationUtils::GetSupportedImplementations(const IDBItem& item) {
    return Find(item).supported;
}
ImplementationInfo* ImplementationUtils::GetSupportedImplementation(const IDBItem& item) {
    auto& supported = Find(item).supported;
    return supported.empty() ? nullptr : supported.front();
}
const IDBItem& ImplementationUtils::GetSupportedImplementationOrSelf(const IDBItem& item) {
    auto* implementation = GetSupportedImplementation(item);
    return implementation ? *implementation : item;
}

KORVASTEL_TYPE(BaseAppPlatformInfo, "Korvastel.DB") {}
KORVASTEL_TYPE(AppPlatformInfo, "Korvastel.DB") {
    type.Field("enabled", &AppPlatformInfo::enabled);
    type.Field("priority", &AppPlatformInfo::priority);
    type.Field("runtimePlatforms", &AppPlatformInfo::runtimePlatforms);
}
KORVASTEL_TYPE(ImplementationPlatformSettings, "Korvastel.DB") {
    type.Field("platformInfo", &ImplementationPlatformSettings::platformInfo).NotNull();
    type.Field("runtime", &ImplementationPlatformSettings::runtime);
    type.Field("editor", &ImplementationPlatformSettings::editor);
}
KORVASTEL_TYPE(ImplementationAppPlatforms, "Korvastel.DB") {
    type.Field("platformSettings", &ImplementationAppPlatforms::platformSettings);
}
KORVASTEL_TYPE(ImplementationInfo, "Korvastel.DB") {
    type.Field("target", &ImplementationInfo::target).NotNull();
    type.Field("priority", &ImplementationInfo::priority);
    type.Field("appPlatforms", &ImplementationInfo::appPlatforms);
}

} // namespace Korvastel::DB::App
