#include "engine/app/log.h"
#include "engine/scene/scene_object.h"
#include "engine/value/json.h"
#include "framework/core/debugging/print_utils.h"
#include "framework/core/debugging/profiler_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::DebuggingTest {

using namespace Debugging;

class Node : public Object {
public:
    std::string name;
    Node* next = nullptr;
    std::vector<Vector2> points;
};
KORVASTEL_TYPE(Node, "Test") {
    type.Field("name", &Node::name);
    type.Field("next", &Node::next);
    type.Field("points", &Node::points);
}

TEST(PrintUtils, PrintsListsWhenTheTextIsAskedFor) {
    auto name = [](auto& node) -> const char* { return node->name.empty() ? nullptr : node->name.c_str(); };
    std::vector<std::shared_ptr<Node>> nodes;
    auto text = PrintUtils::PrintAll(nodes, name, ", ");
    nodes = {Make<Node>(), nullptr, Make<Node>()};
    nodes[0]->name = "a";
    EXPECT_EQ(text->ToString(), "[a,  element is null ,  print is null ]");
    nodes.clear();
    EXPECT_EQ(text->ToString(), "[a,  element is null ,  print is null ]"); // made once
    EXPECT_EQ(PrintUtils::PrintAll(std::vector<int>{1, 2}, std::identity(), "\n")->ToString(), "[1\n2]");
    EXPECT_EQ(PrintUtils::PrintAll(static_cast<std::vector<int>*>(nullptr), std::identity(), ", ")->ToString(), "[list is null]");
}

TEST(PrintUtils, PrintsNothingForLinesThatAreDropped) {
    int printed = 0;
    auto text = PrintUtils::PrintAll(std::vector<int>{1}, [&](int) { return ++printed; }, "");
    Log::SetLowestLevel(Log::Level::Warning);
    Log::Info("{0}", text);
    EXPECT_EQ(printed, 0);
    Log::Capture log;
    Log::Warning("{0}", text);
    EXPECT_EQ(log.text(), "[1]\n");
}

TEST(PrintUtils, DumpsObjectsWithTheirReferences) {
    auto a = Make<Node>(), b = Make<Node>();
    a->name = "a";
    a->next = b.get();
    b->next = a.get();
    b->points = {{1, 2}};
    EXPECT_EQ(PrintUtils::PrettyPrint(a)->ToString(),
              R"({"&RefIndex":"&0","&Type":"Node","name":"a","next":{"&RefIndex":"&1","&Type":"Node","name":"","next":{"&RefIndex":"&0"},)"
              R"("points":{"&RefIndex":"&2","&Type":"List","list":[{"&RefIndex":"&3","&Type":"Vector2","x":1,"y":2,}]},},)"
              R"("points":{"&RefIndex":"&4","&Type":"List","list":[]},})");
    Value json;
    Json::Read(R"({"on":true,"at":0.5,"none":null})", json);
    EXPECT_EQ(PrintUtils::PrettyPrint(json)->ToString(), R"({"&RefIndex":"&0","&Type":"Hash","on":true,"at":0.5,"none":null,})");
    EXPECT_EQ(PrintUtils::PrettyPrint(SceneObject::Create("lamp").Share())->ToString(), "\"lamp\"");
    EXPECT_EQ(PrintUtils::PrettyPrint(nullptr)->ToString(), "null");
    Value deep(5);
    for (int i = 0; i < 200; ++i) deep = List{deep};
    EXPECT_TRUE(PrintUtils::PrettyPrint(deep)->ToString().find("\"list\":[]") != std::string::npos); // cut at the hundredth level
}

TEST(ProfilerUtils, HasOneSamplerAClass) {
    auto& a = SceneObject::Create("a").transform();
    auto& b = SceneObject::Create("b").transform();
    EXPECT_EQ(&ProfilerUtils::GetComponentSampler(&a), &ProfilerUtils::GetComponentSampler(&b));
    EXPECT_EQ(ProfilerUtils::GetComponentSampler(&a).name, "Transform");
    EXPECT_EQ(ProfilerUtils::GetComponentSampler(nullptr).name, "NULL");
}

} // namespace Korvastel::DebuggingTest
