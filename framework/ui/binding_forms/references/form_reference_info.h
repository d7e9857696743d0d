#pragma once
#include "framework/content/database/item_reference.h"
#include "framework/ui/binding_forms/forms/form_info.h"

namespace Korvastel::Forms::Binding::Reference {

// Lies beside a content item and names the form that shows it.
class GUIFormReferenceInfo : public Asset {
public:
    DB::DBItemReference formReference;
    IGUIFormInfo* formInfo() const { return DBItemReferenceUtils::Get<IGUIFormInfo>(formReference); }
};

} // namespace Korvastel::Forms::Binding::Reference
