#pragma once
#include "engine/object/callback.h"
#include "engine/scene/scene_object.h"

namespace Korvastel {

// The open scene, and everything that survives it.
class Scenes {
public:
    // At the start of the next frame: the open scene is torn down, the new one made, its OnFirstFrame run, then the answer given:
    // false when the scene could not be read, which leaves the open one in place. One load at a time; while one waits, another
    // is refused, returns false and never answers.
    static bool Load(const std::string& name, Callback<bool> answer = {});
    static bool isLoading();
    static const std::string& current(); // the name of the scene loaded last

    static const std::vector<std::shared_ptr<SceneObject>>& roots();
    // Over all running objects, in hierarchy order.
    template<class T> static T* Find(Search search = Search::Active) {
        for (auto& root : roots())
            if (T* match = root->GetBelow<T>(search)) return match;
        return nullptr;
    }
    template<class T> static std::vector<T*> FindAll(Search search = Search::Active) {
        std::vector<T*> found;
        for (auto& root : roots()) root->GetAllBelow(found, search);
        return found;
    }
    static SceneObject* FindObject(std::string_view name, Search search = Search::Active);

    // The survivors too.
    static void DestroyAll();
private:
    friend class Frame;
    static void LoadWaiting();
};

} // namespace Korvastel
