#include "framework/core/scene/instance_pool.h"
#include "tests/support/scene_test.h"

namespace Korvastel::InstancePoolTest {

using namespace Pooling;
using Test::Frames;

class Shot : public Component {
public:
    void OnSwitchOff() override {
        if (recyclesItself) PoolUtils::Recycle(sceneObject());
    }
    bool recyclesItself = false;
};
KORVASTEL_TYPE(Shot, "Test") {}

class InstancePools : public testing::Test {
protected:
    InstancePools() {
        Resources::AddFile("Shot.template.json", R"({"name":"shot","position":[1,2,3],"scale":[2,2,2],"components":[{"class":"Shot"}]})");
        shot = Resources::Load<SceneObject>("Shot");
        root = &SceneObject::Create("root");
        parent = &SceneObject::Create("parent");
        manager.emplace(*root);
    }
    SceneObject *shot, *root, *parent;
    std::optional<InstancePoolManager> manager;
};

TEST_F(InstancePools, HandsOutAgainWhatWasGivenBack) {
    auto& a = manager->PoolClone(*shot, parent, true);
    auto& b = manager->PoolClone(*shot, parent, true);
    auto& pool = *manager->GetPool(*shot, false);
    EXPECT_EQ(pool.sceneObject().path(), "/root/@LocalPool#shot");
    EXPECT_FALSE(pool.sceneObject().activeSelf());
    EXPECT_EQ(a.transform().localPosition(), Vector3());
    EXPECT_EQ(a.transform().localScale(), Vector3(2, 2, 2));
    a.transform().setLocalPosition({7, 0, 0});
    for (auto* instance : {&b, &a, &a}) EXPECT_TRUE(PoolUtils::Recycle(*instance)); // the second time changes nothing
    EXPECT_FALSE(a.activeSelf());
    EXPECT_EQ(a.parent(), &pool.sceneObject());
    EXPECT_EQ(pool.Pop(root, false), &a);
    EXPECT_TRUE(a.isActive());
    EXPECT_EQ(a.parent(), root);
    EXPECT_EQ(a.transform().localPosition(), Vector3(7, 0, 0)); // as it was given back
    EXPECT_EQ(pool.Pop(root, false), &b);
    EXPECT_EQ(pool.Pop(root, false), nullptr);
    EXPECT_EQ(pool.totalCount(), 2);
}

TEST_F(InstancePools, FillsUpToWhatWasEverMade) {
    for (auto [amount, made] : {std::pair{5, 5}, {5, 5}, {8, 8}}) {
        manager->Cache(*shot, amount);
        EXPECT_EQ(manager->GetPool(*shot, false)->totalCount(), made);
        manager->PoolClone(*shot, parent, false);
    }
    auto& pool = *manager->GetPool(*shot, false);
    EXPECT_EQ(pool.sceneObject().children().size(), 5u);
    pool.ClearCache();
    EXPECT_TRUE(pool.sceneObject().children().empty());
    EXPECT_EQ(pool.Pop(parent, false), nullptr);
}

TEST_F(InstancePools, DestroysWhatBelongsToNone) {
    auto& plain = manager->PoolClone(*shot, parent, false);
    EXPECT_EQ(plain.transform().localPosition(), Vector3(1, 2, 3));
    EXPECT_FALSE(PoolUtils::Recycle(plain));
    Ref<SceneObject> pooled = &manager->PoolClone(*shot, parent, true);
    auto& copyOfPooled = SceneObject::Copy(*pooled);
    EXPECT_FALSE(PoolUtils::Recycle(copyOfPooled));
    Frames();
    EXPECT_EQ(parent->children().size(), 1u);
    manager->GetPool(*shot, false)->sceneObject().DestroyNow();
    EXPECT_EQ(manager->GetPool(*shot, false), nullptr);
    EXPECT_FALSE(PoolUtils::Recycle(*pooled));
    Frames();
    EXPECT_FALSE(pooled);
}

TEST_F(InstancePools, BearCopiesThatAreDestroyedOrRecycledByTheirOwnHandlers) {
    manager->Cache(*shot, 3);
    auto& pool = *manager->GetPool(*shot, false);
    pool.sceneObject().children()[2]->DestroyNow();
    auto* a = pool.Pop(parent, false);
    a->Get<Shot>()->recyclesItself = true;
    a->SetActive(false); // recycles itself, once
    EXPECT_NE(pool.Pop(parent, false), pool.Pop(parent, false));
    EXPECT_EQ(pool.Pop(parent, false), nullptr);
}

TEST_F(InstancePools, AreFoundAgainByANewManager) {
    auto& authored = MakeObject(R"({"name":"authored","children":[{"name":"other"},{"name":"pool","components":[{"class":"InstancePool","prototype":"Shot","startCount":2}]}]})");
    InstancePoolManager found(authored);
    auto* pool = found.GetPool(*shot, false);
    ASSERT_TRUE(pool);
    pool->Preload();
    pool->Preload();
    EXPECT_EQ(pool->sceneObject().children().size(), 2u);
    pool->FillElements(2, false);
    EXPECT_EQ(pool->sceneObject().children().size(), 3u);
    Frames();
    EXPECT_EQ(pool->sceneObject().children().size(), 4u);

    Log::Capture log;
    EXPECT_EQ(pool->Pop(nullptr, false)->parent(), &pool->sceneObject());
    EXPECT_EQ(log.text(), "No parent for shot (InstancePoolComponent)\n");
}

} // namespace Korvastel::InstancePoolTest
