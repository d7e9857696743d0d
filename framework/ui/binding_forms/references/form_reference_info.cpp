#include "framework/ui/binding_forms/references/form_reference_info.h"

namespace Korvastel::Forms::Binding::Reference {

KORVASTEL_TYPE(GUIFormReferenceInfo, "Korvastel.Forms") {
    type.Field("formReference", &GUIFormReferenceInfo::formReference).NotNull();
    type.Property("formInfo", &GUIFormReferenceInfo::formInfo);
}

} // namespace Korvastel::Forms::Binding::Reference
