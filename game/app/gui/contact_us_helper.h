#pragma once
#include "framework/content/components/base_app_component.h"

namespace Korvastel::KX::GUI {

// Begins a mail to the support, which names this installation.
class ContactUsHelper : public BaseAppComponent {
public:
    std::string email = "support@korvastel.example";
    void ContactUs();
};

} // namespace Korvastel::KX::GUI
