#pragma once
#include "engine/scene/component.h"
#include <algorithm>

namespace Korvastel {

// The components of one kind that are on, in creation order. They come and go in their OnSwitchOn and OnSwitchOff.
template<class T> class SwitchedOn {
public:
    void Add(T& component) { _all.insert(Place(component), &component); }
    void Remove(T& component) {
        auto at = Place(component);
        if (at != _all.end() && *at == &component) _all.erase(at);
    }
    auto begin() const { return _all.begin(); }
    auto end() const { return _all.end(); }
    size_t size() const { return _all.size(); }
private:
    auto Place(T& component) {
        return std::lower_bound(_all.begin(), _all.end(), &component,
                                [](const T* a, const T* b) { return a->creationOrder() < b->creationOrder(); });
    }
    std::vector<T*> _all;
};

} // namespace Korvastel
