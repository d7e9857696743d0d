#pragma once
#include "framework/content/database/db_utils.h"
#include "framework/core/jobs/async_job.h"

namespace Korvastel::DB {

// Loads an item's sub-asset as a job; inside Start when immediate.
template<class T> class LoadAssetRequest : public AsyncJob<T*> {
public:
    LoadAssetRequest(const IDBItem* item, std::string key, bool immediate) : _item(item), _key(std::move(key)), _immediate(immediate) {}
    T* result() const override { return _asset; }
protected:
    bool StartJob() override {
        DBUtils::LoadLater(_item, _key, _immediate, [this](const std::vector<ObjectPtr>& assets) { // a running job lives until it is done
            _asset = DBUtils::First<T>(assets);
            this->OnCompleted();
        });
        return true;
    }
private:
    const IDBItem* _item;
    std::string _key;
    bool _immediate;
    T* _asset = nullptr;
};

namespace DBUtils {
template<class T> std::shared_ptr<LoadAssetRequest<T>> LoadRequest(const IDBItem* item, const std::string& key, bool immediate) {
    return Make<LoadAssetRequest<T>>(item, key, immediate);
}
template<class T = SceneObject> std::shared_ptr<LoadAssetRequest<T>> LoadTemplateRequest(const IDBItem* item, bool immediate) {
    return LoadRequest<T>(item, "Template", immediate);
}
} // namespace DBUtils

} // namespace Korvastel::DB
