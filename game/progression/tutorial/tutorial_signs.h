#pragma once
#include <string>

namespace Korvastel::KX::Tutorial::Menu {

// Whether the signs of a group of lessons are there. Who has never seen the camp, as his first battles come before it, finds it dark and
// quiet.
bool HasCome(const std::string& groupId);

} // namespace Korvastel::KX::Tutorial::Menu
