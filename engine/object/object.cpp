#include "engine/object/object.h"
#include "engine/types/types.h"
#include <vector>

namespace Korvastel {

namespace {
struct Waiting {
    void* what;
    void (*free)(void*);
};
std::vector<Waiting> waiting;
} // namespace

void EngineCall::Wait(void* what, void (*free)(void*)) { waiting.push_back({what, free}); }

void EngineCall::FreeWaiting() {
    while (!waiting.empty()) { // freeing may release more
        Waiting last = waiting.back();
        waiting.pop_back();
        last.free(last.what);
    }
}

Object::~Object() {
    MarkDestroyed();
    if (!_life) return;
    _life->held = false;
    LifeRef::Drop(_life);
}

LifeRef Object::life() {
    if (!_life) {
        _life = new Life;
        _life->alive = !_destroyed;
    }
    return LifeRef(_life);
}

void Object::MarkDestroyed() {
    _destroyed = true;
    if (_life) _life->alive = false;
}

void ThrowMissing(const std::type_info& type, const std::string& where) {
    throw std::logic_error("There is no " + Types::SimpleNameOf(type) + " in " + where + ".");
}
void ThrowGone(const std::type_info& type, bool wasSet) {
    throw std::logic_error("There is no " + Types::SimpleNameOf(type) + (wasSet ? " any more: it was destroyed." : ": none was set."));
}

} // namespace Korvastel
