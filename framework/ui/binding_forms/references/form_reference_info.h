#pragma once
#include "framework/content/database/item_reference.h"
#include "framework/ui/binding_forms/forms/form_info.h"

namespace Korvastel::Forms::Binding::Reference {

// Lies beside a content item and names the form that shows it.
class GUIFormReferenceInfo : public Asset {
public:
    DB::ItemReference<IGUIFormInfo> formReference;
    IGUIFormInfo* formInfo() const { return formReference.get(); }
};

} // namespace Korvastel::Forms::Binding::Reference
