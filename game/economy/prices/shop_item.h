#pragma once
#include "framework/core/components/changeable.h"
#include "game/economy/prices/price.h"

namespace Korvastel::KX::Shop {

// Something for sale.
class IShopItem : public virtual IChangeable {
public:
    virtual std::string id() const = 0;
    virtual std::shared_ptr<Economy::IPrice> price() const = 0; // to pay now
};

// Every feature that sells something is one, as an app component.
class IShopItemSource : public virtual Interface {
public:
    virtual std::vector<std::shared_ptr<IShopItem>> GetShopItems() = 0;
};

} // namespace Korvastel::KX::Shop
