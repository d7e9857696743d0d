#include "framework/core/scene/instance_pool.h"
#include "engine/app/log.h"
#include "framework/core/scene/scene_object_utils.h"
#include "framework/core/scene/transform_utils.h"

namespace Korvastel::Pooling {

using namespace Utils;

namespace Private {

InstancePool& InstancePool::CreateLocalPool(SceneObject& prototype) {
    auto& pool = SceneObject::Create("@LocalPool#" + prototype.name).Add<InstancePool>();
    pool._prototype = &prototype;
    return pool;
}

SceneObject* InstancePool::Pop(SceneObject* root, bool create) {
    while (!_frees.empty()) {
        auto* marker = _frees.back().get();
        _frees.pop_back();
        if (!marker) continue; // it was destroyed
        marker->_free = false;
        auto& instance = marker->sceneObject();
        if (root) instance.SetParent(root, Keep::Local);
        else Log::Write(Log::Level::Error, Format("No parent for {0}", marker->ToString()), marker);
        SceneObjectUtils::ChangeActive(instance, true);
        return &instance;
    }
    return create ? &Create(false, root) : nullptr;
}

SceneObject& InstancePool::Create(bool free, SceneObject* root) {
    if (!_prototype) throw std::logic_error(sceneObject().path() + " can make no copies: its template is gone.");
    auto& copy = SceneObject::Copy(*_prototype, root);
    if (root) TransformUtils::ResetPR(copy);
    auto& marker = copy.GetOrAdd<InstancePoolComponent>();
    marker._pool = this;
    ++_totalCount;
    if (free) Put(marker);
    return copy;
}

bool InstancePool::Push(SceneObject& instance) {
    auto* marker = instance.Get<InstancePoolComponent>();
    if (!marker || !marker->_pool) {
        instance.Destroy();
        SceneObjectUtils::ChangeActive(instance, false); // so that it isn't drawn once more in this frame
        return false;
    }
    if (!marker->_free) marker->_pool->Put(*marker);
    return true;
}

void InstancePool::Put(InstancePoolComponent& marker) {
    EngineCall open; // the handlers of the copy may destroy this pool
    marker._free = true;
    auto& instance = marker.sceneObject();
    SceneObjectUtils::ChangeActive(instance, false);
    instance.SetParent(&sceneObject(), Keep::Local);
    _frees.push_back(&marker); // last, since the handlers that just ran may take copies themselves
}

void InstancePool::FillElements(int32_t count, bool immediate) {
    if (!immediate) {
        StartRoutine(FillSlowly(count));
        return;
    }
    for (int32_t i = 0; i < count; ++i) Create(true, &sceneObject());
}
Routine InstancePool::FillSlowly(int32_t count) {
    for (int32_t i = 0; i < count; ++i) {
        Create(true, &sceneObject());
        co_await NextFrame();
    }
}

void InstancePool::Preload() {
    TransformUtils::DestroyChildren(sceneObject());
    _frees.clear();
    FillElements(_startCount);
}

void InstancePool::ClearCache() {
    for (auto& marker : std::exchange(_frees, {}))
        if (marker) ComponentUtils::DestroySceneObject(*marker);
}

KORVASTEL_TYPE(InstancePoolComponent, "Korvastel.Utils") {}
KORVASTEL_TYPE(InstancePool, "Korvastel.Utils") {
    type.Field("_prototype", &InstancePool::_prototype);
    type.Field("_startCount", &InstancePool::_startCount);
}

} // namespace Private

using Private::InstancePool;

InstancePoolManager::InstancePoolManager(SceneObject& poolRoot) : _poolRoot(&poolRoot) { Reload(); }

void InstancePoolManager::Reload() {
    _pools.clear();
    for (SceneObject& child : TransformUtils::GetChildren(*_poolRoot))
        if (auto* pool = child.Get<InstancePool>()) Register(*pool);
}

void InstancePoolManager::Register(InstancePool& pool) {
    std::erase_if(_pools, [&](auto& other) { return !other || other->prototype() == pool.prototype(); });
    _pools.push_back(&pool);
}

InstancePool& InstancePoolManager::CreatePool(SceneObject& prototype) {
    auto& pool = InstancePool::CreateLocalPool(prototype);
    SceneObjectUtils::ChangeActive(pool.sceneObject(), false);
    TransformUtils::ResetPRS(pool.sceneObject(), _poolRoot.get());
    Register(pool);
    return pool;
}

InstancePool* InstancePoolManager::GetPool(SceneObject& prototype, bool createIfNotExists) {
    for (auto& pool : _pools)
        if (pool && pool->prototype() == &prototype) return pool.get();
    return createIfNotExists ? &CreatePool(prototype) : nullptr;
}

SceneObject& InstancePoolManager::PoolClone(SceneObject& prototype, SceneObject* root, bool createIfNotExists) {
    auto* pool = GetPool(prototype, createIfNotExists);
    return pool ? *pool->Pop(root, true) : SceneObject::Copy(prototype, root);
}

void InstancePoolManager::Cache(SceneObject& prototype, int32_t minAmount) {
    auto& pool = *GetPool(prototype, true);
    pool.FillElements(minAmount - pool.totalCount());
}

} // namespace Korvastel::Pooling
