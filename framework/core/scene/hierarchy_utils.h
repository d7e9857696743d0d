#pragma once
#include "engine/scene/scene_object.h"

namespace Korvastel::Utils {

// For components that read their surroundings and must do so anew when their object was placed elsewhere.
class IHierarchyChangeHandler : public virtual Interface {
public:
    virtual void OnHierarchyChanged() = 0;
};

class HierarchyUtils {
public:
    // Tells every handler on the object and below it, inactive ones too.
    static void SendHierarchyChange(SceneObject& object);
};

} // namespace Korvastel::Utils
