#include "game/app/storage/app_serializer_provider.h"

namespace Korvastel::KX {

Factory::Json::PolymorphicSerializer& AppSerializerProvider::SerializerOf(const std::type_info& baseType, Create create) {
    for (auto& known : _serializers)
        if (known.type == baseType) return *known.serializer;
    auto& added = _serializers.emplace_back(Serializer{baseType, create()});
    added.serializer->HandleProvider(*this);
    return *added.serializer;
}

} // namespace Korvastel::KX
