#include "framework/core/common/engine_object_utils.h"
#include "framework/core/scene/camera_utils.h"
#include "framework/core/scene/hierarchy_utils.h"
#include "framework/core/scene/scene_object_utils.h"
#include "framework/core/scene/transform_utils.h"
#include "tests/support/scene_test.h"

namespace Korvastel::SceneUtilsTest {

using namespace Utils;

class Counter : public Component, public virtual IHierarchyChangeHandler {
public:
    void OnCreate() override { ++created; }
    void OnHierarchyChanged() override {
        ++changes;
        if (victim) victim->DestroyNow();
    }
    static inline int created, changes;
    Ref<SceneObject> victim;
};
KORVASTEL_TYPE(Counter, "Test") {}

class SceneUtils : public testing::Test {
protected:
    SceneUtils() {
        Counter::created = Counter::changes = 0;
        root = &MakeObject(R"({"name":"A","children":[{"name":"B","children":[{"name":"C"},{"name":"D"},{"name":"E"}]}]})");
        b = root->children()[0].get();
        c = b->children()[0].get();
    }
    SceneObject *root, *b, *c;
};

TEST_F(SceneUtils, NamesPathsFromTheTopOrFromARoot) {
    EXPECT_EQ(TransformUtils::GetPath(*c), "/A/B/C");
    EXPECT_EQ(TransformUtils::GetPath(*c, root), "/B/C");
    EXPECT_EQ(TransformUtils::GetPath(*c, b), "/C");
    EXPECT_EQ(TransformUtils::GetPath(*c, c), "/C");
    EXPECT_EQ(TransformUtils::GetPath(*b, c), "/A/B"); // no ancestor
    EXPECT_EQ(TransformUtils::GetPath(*root), "/A");
}

TEST_F(SceneUtils, WalksChildrenAndParents) {
    auto name = [](SceneObject& object) { return object.name; };
    EXPECT_EQ(LinqReplacement::ToArray(LinqReplacement::Select(TransformUtils::GetParents(*c), name)), (std::vector<std::string>{"B", "A"}));
    EXPECT_FALSE(LinqReplacement::Any(TransformUtils::GetParents(*root)));
    std::string seen;
    for (SceneObject& child : TransformUtils::GetChildren(*b)) {
        seen += child.name;
        child.SetParent(nullptr);
    }
    EXPECT_EQ(seen, "CE");
    std::vector<SceneObject*> found{root};
    TransformUtils::GetChildren(*root, found, [](SceneObject& child) { return child.name == "B"; });
    EXPECT_EQ(found, std::vector{b});
}

TEST_F(SceneUtils, PlacesObjects) {
    c->transform().setLocalPosition({1, 2, 3});
    c->transform().setLocalScale({2, 2, 2});
    root->transform().setPosition({10, 0, 0});
    EXPECT_EQ(TransformUtils::ResetPR(*c, root).transform().position(), Vector3(10, 0, 0));
    EXPECT_EQ(c->transform().localScale(), Vector3(2, 2, 2));
    EXPECT_EQ(TransformUtils::ResetPRS(*c, nullptr).transform().position(), Vector3());
    EXPECT_EQ(c->transform().localScale(), Vector3(1, 1, 1));
    EXPECT_FALSE(TransformUtils::ChangePosition(*c, {0.0005f, 0, 0}));
    EXPECT_TRUE(TransformUtils::ChangePosition(*c, {0, 0, 1}));
    EXPECT_TRUE(TransformUtils::ChangeAngles(*c, {0, 0, 90}));
    EXPECT_FALSE(TransformUtils::ChangeAngles(*c, {0, 0, 90}));
}

TEST_F(SceneUtils, DestroysChildrenWithoutWakingThem) {
    c->Add<Counter>();
    SceneObjectUtils::ChangeActive(*root, false);
    auto& sleeping = MakeObject(R"({"name":"s","active":false,"children":[{"name":"never","components":[{"class":"Counter"}]}]})");
    EXPECT_EQ(Counter::created, 1);
    TransformUtils::DestroyChildren(sleeping);
    EXPECT_TRUE(sleeping.children().empty());
    Korvastel::Test::Frames();
    EXPECT_EQ(Counter::created, 1);
    EXPECT_FALSE(Scenes::FindObject("never", Search::All));
}

TEST_F(SceneUtils, TellsAWholeSubtreeOfItsNewPlace) {
    b->Add<Counter>().victim = c;
    c->Add<Counter>();
    b->children()[1]->Add<Counter>();
    b->children()[1]->SetActive(false);
    HierarchyUtils::SendHierarchyChange(*root);
    EXPECT_EQ(Counter::changes, 2); // one was destroyed by the first
}

TEST_F(SceneUtils, TellsDestroyedFromMissing) {
    Ref<SceneObject> reference = c, none;
    auto shared = Share(*c);
    Value value(shared);
    EXPECT_FALSE(EngineObjectUtils::IsNull(reference) || EngineObjectUtils::IsNull(shared) || EngineObjectUtils::IsNull(value) || EngineObjectUtils::IsNull(c));
    EngineObjectUtils::DestroySelf(*c);
    EXPECT_TRUE(EngineObjectUtils::IsAlive(reference)); // until the frame ends
    Korvastel::Test::Frames();
    EXPECT_TRUE(EngineObjectUtils::IsNull(reference) && EngineObjectUtils::IsNull(shared) && EngineObjectUtils::IsNull(value));
    EXPECT_TRUE(EngineObjectUtils::IsAssigned(reference) && EngineObjectUtils::IsAssigned(shared));
    EXPECT_TRUE(EngineObjectUtils::IsDestroyed(reference));
    EXPECT_TRUE(EngineObjectUtils::IsNull(none) && !EngineObjectUtils::IsDestroyed(none));
}

TEST_F(SceneUtils, KeepsTheMainCameraWhileItExists) {
    EXPECT_EQ(CameraUtils::GetMainCamera(), nullptr);
    auto& camera = b->Add<Camera>();
    camera.isMain = true;
    EXPECT_EQ(CameraUtils::GetMainCamera(), &camera);
    camera.setEnabled(false);
    root->Add<Camera>().isMain = true;
    EXPECT_EQ(CameraUtils::GetMainCamera(), &camera);
    b->DestroyNow();
    EXPECT_EQ(CameraUtils::GetMainCamera(), root->Get<Camera>());
}

TEST_F(SceneUtils, ClonesObjectsAndComponents) {
    auto& counter = c->Add<Counter>();
    counter.victim = b;
    auto& twin = EngineObjectUtils::Clone(counter, {1, 0, 0}, {});
    EXPECT_NE(&twin, &counter);
    EXPECT_EQ(twin.transform().position(), Vector3(1, 0, 0));
    EXPECT_EQ(twin.sceneObject().parent(), nullptr);
    b->transform().setLocalPosition({0, 5, 0});
    auto& copy = SceneObjectUtils::CloneTo(*b, *root);
    EXPECT_EQ(copy.parent(), root);
    EXPECT_EQ(copy.transform().localPosition(), Vector3(0, 5, 0));
    SceneObjectUtils::SetLayerInHierarchy(copy, 3);
    EXPECT_TRUE(SceneObjectUtils::InLayer(*copy.children()[0], 1 << 3));
    EXPECT_FALSE(SceneObjectUtils::InLayer(copy, ~(1u << 3)));
}

} // namespace Korvastel::SceneUtilsTest
