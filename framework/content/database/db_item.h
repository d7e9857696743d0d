#pragma once
#include "engine/content/asset.h"

namespace Korvastel::DB {

class IDBItem : public virtual Interface {
public:
    // The key under which balance data, saved data and texts know the item.
    virtual const std::string& name() const = 0;
};

// Everything that designers author: characters, weapons, forms, languages, settings. Read-only in the running game.
class DBItem : public Asset, public virtual IDBItem {
public:
    const std::string& name() const override { return Asset::name(); }
};

} // namespace Korvastel::DB
