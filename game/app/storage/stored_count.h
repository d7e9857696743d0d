#pragma once
#include "engine/math/rounding.h"
#include "framework/core/json/json_values_utils.h"

namespace Korvastel::KX::Storage {

// How many or how far, from a player's file. Whatever stands there, it is not below nothing, and so far from its end that nobody who counts
// on needs to look.
inline int32_t ReadCount(const HashPtr& data, std::string_view key) {
    constexpr int32_t most = 1'000'000'000;
    return Clamp(Json::JsonValuesUtils::GetInt32(data, key), 0, most);
}

} // namespace Korvastel::KX::Storage
