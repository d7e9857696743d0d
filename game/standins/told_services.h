#pragma once

namespace Korvastel {
struct PlatformServices;
}

namespace Korvastel::KX::StandIns {

// The services that count, and the reminders. What they are told is written into this file of the data folder, line by line; of receipts
// only their length.
inline constexpr const char* ToldFile = "StandInServices";
void ProvideToldServices(PlatformServices& services);

} // namespace Korvastel::KX::StandIns
