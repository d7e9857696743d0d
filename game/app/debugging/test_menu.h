#pragma once
#include "engine/object/object.h"

namespace Korvastel::KX::Debugging {

// A part of the hidden menu of developers: it stands beside the menu's controller.
class TestMenu : public virtual Interface {
public:
    virtual void ShowMenu(float buttonHeight) = 0; // inside OnDrawOverlay; pixels
};

} // namespace Korvastel::KX::Debugging
