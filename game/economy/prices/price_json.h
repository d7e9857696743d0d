#pragma once
#include "framework/content/factory/base_serializer.h"
#include "game/economy/prices/price.h"

namespace Korvastel::KX::Economy {

class PriceCollectionSerializer : public Object, public virtual Json::IJsonSerializer<PriceCollection> {
public:
    void Serialize(const PriceCollection& collection, const HashPtr& data) override { _priceSerializer.SerializeList(collection.priceList, "list", data); }
    void Deserialize(PriceCollection& collection, const HashPtr& data) override { _priceSerializer.DeserializeList(collection.priceList, "list", data); }
private:
    Factory::Json::BaseSerializer<IPrice> _priceSerializer;
};

} // namespace Korvastel::KX::Economy
