#pragma once
#include "framework/content/components/base_app_component.h"
#include "framework/ui/binding_forms/binding/item_model.h"

namespace Korvastel::KX::GUI {

// Begins a mail to the support, which names this installation.
class ContactUsHelper : public BaseAppComponent {
public:
    std::string email = "support@korvastel.example";
    void ContactUs();
};

class ItemModelContactUsHelper : public Binding::ItemModel {
public:
    ContactUsHelper* helper() const { return GetItem<ContactUsHelper>(); }
    void ContactUs();
};

} // namespace Korvastel::KX::GUI
