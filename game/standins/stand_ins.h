#pragma once
#include <string>
#include <string_view>

// What a phone offers beside the device itself, played by a developer: the overlay asks him what happens, and a file shows what services
// are told. Builds for players are made without this folder.
namespace Korvastel::KX::StandIns {

void Provide(); // for the services of this run
// Asks him also what the "server" answers, or how "saves" end. False for anything else. Before the first scene.
bool Simulate(std::string_view what);

// As the store of this name gives it out. Content holds the public half of its key.
inline constexpr const char* StoreName = "stand-in";
std::string MakeReceipt(const std::string& productId, const std::string& transactionId);

} // namespace Korvastel::KX::StandIns
