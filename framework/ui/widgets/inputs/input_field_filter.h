#pragma once
#include "engine/object/object.h"
#include <string>

namespace Korvastel::Extended::UI::Input {

// Has a say in what is typed.
class IInputFieldFilter : public virtual Interface {
public:
    // Gives the character that comes in place of the added one.
    virtual char32_t ValidateInput(const std::string& text, int charIndex, char32_t addedChar) = 0;
    // Gives the text to keep. `isEditing` while the player still types.
    virtual std::string ValidateText(const std::string& text, bool isEditing) = 0;
};

} // namespace Korvastel::Extended::UI::Input
