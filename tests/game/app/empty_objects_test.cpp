#include "engine/types/types.h"
#include "tests/support/scene_test.h"

namespace Korvastel {

// Content may place any component on any object, and screens and the log may read anything before it was filled.
TEST(EmptyObjects, OfAllClassesCanBeRead) {
    Korvastel::Test::OpenContent();
    Log::Capture log;
    for (auto* type : Types::All()) {
        if (!type->construct || type->IsA<SceneObject>()) continue;
        bool isComponent = type->IsA<Component>();
        auto* place = isComponent ? &SceneObject::Create(type->name) : nullptr;
        ObjectPtr object = isComponent ? place->Add(*type).Share() : type->Create();
        static_cast<void>(object->ToString());
        for (auto* known = type; known; known = known->base())
            for (auto& property : known->properties) {
                try {
                    property.Get(object.get());
                } catch (const std::exception&) {} // says what is missing
            }
        if (!place) continue;
        Korvastel::Test::Frames();
        place->DestroyNow();
    }
}

} // namespace Korvastel
