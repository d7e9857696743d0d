#pragma once
#include "framework/content/database/item_reference.h"

// Content that differs by platform: filters that say where an item exists, and items that replace another one on some platforms.
namespace Korvastel::DB::App {

// A set of platforms that the game may run on.
class BaseAppPlatformInfo : public DBItem {
public:
    virtual bool IsEnabled(bool editor, bool runtime) const = 0;
};

class AppPlatformInfo : public BaseAppPlatformInfo {
public:
    bool enabled = true;
    int32_t priority = 0;
    std::vector<std::string> runtimePlatforms; // as Device::platform() names them; none means all of them
    bool Supported() const;
    bool IsEnabled(bool /*editor*/, bool runtime) const override { return runtime && Supported(); }
};

struct ImplementationPlatformSettings {
    ItemReference<BaseAppPlatformInfo> platformInfo;
    bool runtime = true;
    bool editor = true; // for authoring tools
};

struct ImplementationAppPlatforms {
    std::vector<ImplementationPlatformSettings> platformSettings;
    bool Supported() const; // here; everywhere without settings
};

class IAppPlatformable : public virtual Interface {
public:
    virtual const ImplementationAppPlatforms& platforms() const = 0;
};
namespace IAppPlatformableUtils {
inline bool Supported(const IAppPlatformable& item) { return item.platforms().Supported(); }
}

// Replaces its target on the platforms of its filter; among several, the one with the lowest priority is used.
class ImplementationInfo : public DBItem, public virtual IAppPlatformable {
public:
    DBItemReference target;
    int32_t priority = 0;
    ImplementationAppPlatforms appPlatforms;
    const ImplementationAppPlatforms& platforms() const override { return appPlatforms; }
};

class ImplementationUtils {
public:
    // Ascending by priority.
    static const std::vector<ImplementationInfo*>& GetImplementations(const IDBItem& item);
    static const std::vector<ImplementationInfo*>& GetSupportedImplementations(const IDBItem& item);
    static bool HasImplementations(const IDBItem& item) { return !GetImplementations(item).empty(); }
    static ImplementationInfo* GetSupportedImplementation(const IDBItem& item);
    static bool HasSupportedImplementation(const IDBItem& item) { return GetSupportedImplementation(item); }
    // Whether the item exists here: it has no implementations, or one of them is supported.
    static bool Implemented(const IDBItem& item) { return !HasImplementations(item) || HasSupportedImplementation(item); }
    static const IDBItem& GetSupportedImplementationOrSelf(const IDBItem& item);
};

} // namespace Korvastel::DB::App
