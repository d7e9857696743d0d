#pragma once
#include "engine/scene/scene_object.h"

namespace Korvastel::Utils {

// For every way to hold an object: a Ref, a shared or a plain pointer, a Value.
class EngineObjectUtils {
public:
    // Whether it is set, even if the object no longer lives.
    template<class R> static bool IsAssigned(const R& reference) {
        if constexpr (requires { reference.isAssigned(); }) return reference.isAssigned();
        else return reference != nullptr;
    }
    template<class R> static bool IsAlive(const R& reference) {
        if constexpr (requires { reference->object(); }) return reference && !reference->object().isDestroyed();
        else return reference != nullptr;
    }
    static bool IsAlive(const Value& value) { return value.object() ? !value.object()->isDestroyed() : !value.isNone(); }
    template<class R> static bool IsDestroyed(const R& reference) { return IsAssigned(reference) && !IsAlive(reference); }
    template<class R> static bool IsNull(const R& reference) { return !IsAlive(reference); }

    // At top level, with everything below it.
    static SceneObject& Clone(const SceneObject& source) { return SceneObject::Copy(source); }
    static SceneObject& Clone(const SceneObject& source, Vector3 position, const Quaternion& rotation) { return SceneObject::Copy(source, nullptr, position, rotation); }
    // Copies the whole object and returns the copy of the component.
    template<std::derived_from<Component> T> static T& Clone(const T& source) { return static_cast<T&>(Twin(source, Clone(source.sceneObject()))); }
    template<std::derived_from<Component> T> static T& Clone(const T& source, Vector3 position, const Quaternion& rotation) {
        return static_cast<T&>(Twin(source, Clone(source.sceneObject(), position, rotation)));
    }
    // Assets that can be copied, such as materials.
    template<class T> requires requires(const T& asset) { asset.Copy(); }
    static std::shared_ptr<T> Clone(const T& source) { return source.Copy(); }

    // A scene object or a component, at the end of the frame or at once.
    template<class T> static void DestroySelf(T& object, bool forceImmediate = false) {
        if (forceImmediate) object.DestroyNow();
        else object.Destroy();
    }
private:
    static Component& Twin(const Component& source, const SceneObject& copy);
};

} // namespace Korvastel::Utils
