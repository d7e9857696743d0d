#include "game/economy/currencies/currency_info.h"
#include "engine/types/types.h"

namespace Korvastel::KX::Economy {

KORVASTEL_TYPE(CurrencyInfo, "Korvastel.KX") { type.Field("componentTypeName", &CurrencyInfo::componentTypeName).NotEmpty(); }

} // namespace Korvastel::KX::Economy
