#include "engine/types/type_builder.h"
#include "framework/core/reflection/reflection_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::ReflectionTest {

using Reflection::ReflectionUtils;

class CoreThing : public Object {};
class CoreChild : public CoreThing {};
class GameThing : public Object {};
KORVASTEL_TYPE(CoreThing, "Korvastel.Utils") {}
KORVASTEL_TYPE(CoreChild, "Korvastel.Utils") {}
KORVASTEL_TYPE(GameThing, "Test") {}

TEST(ReflectionUtils, FindsStoredTypes) {
    auto *core = Types::Of<CoreThing>(), *game = Types::Of<GameThing>();
    EXPECT_EQ(ReflectionUtils::SerializeTypeName(game), "Korvastel.ReflectionTest.GameThing,Test");
    EXPECT_EQ(ReflectionUtils::SerializeTypeName(nullptr), "");
    for (auto [name, type] : {std::pair{"Korvastel.ReflectionTest.GameThing,Test", game}, {"Korvastel.ReflectionTest.GameThing, Test", game},
                              {"Korvastel.ReflectionTest.CoreThing", core}, {"CoreThing", core}, {"GameThing", game}, {"Korvastel.ReflectionTest.GameThing", game}})
        EXPECT_EQ(ReflectionUtils::DeserializeType(name), type) << name;
    for (const char* name : {"", "GameThing,Korvastel.Utils", "coreThing"})
        EXPECT_EQ(ReflectionUtils::DeserializeType(name), nullptr) << name;
}

TEST(ReflectionUtils, ListsTheClassesAbove) {
    auto *thing = Types::Of<CoreThing>(), *child = Types::Of<CoreChild>();
    EXPECT_EQ(ReflectionUtils::GetTypesHierarchy(*child), (std::vector{child, thing}));
    EXPECT_EQ(ReflectionUtils::GetTypesHierarchy(*child, thing), std::vector{child});
    EXPECT_EQ(ReflectionUtils::GetTypesHierarchy(*child, child), std::vector{child});
}

} // namespace Korvastel::ReflectionTest
