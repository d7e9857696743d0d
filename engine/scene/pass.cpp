#include "engine/scene/pass.h"

namespace Korvastel {

void Pass::Remove(Component& component) {
    if (std::erase_if(_arriving, [&](Turn& turn) { return turn.component == &component; })) return;
    auto at = std::lower_bound(_run.begin(), _run.end(), Turn{component.creationOrder(), nullptr});
    if (at == _run.end() || at->component != &component) return;
    at->component = nullptr;
    ++_gaps;
}

void Pass::Clear() {
    _run.clear();
    _gaps = 0;
}

void Pass::Prepare() {
    if (_gaps) {
        std::erase_if(_run, [](Turn& turn) { return !turn.component; });
        _gaps = 0;
    }
    if (_arriving.empty()) return;
    std::sort(_arriving.begin(), _arriving.end());
    auto middle = static_cast<std::ptrdiff_t>(_run.size());
    _run.insert(_run.end(), _arriving.begin(), _arriving.end());
    std::inplace_merge(_run.begin(), _run.begin() + middle, _run.end());
    _arriving.clear();
}

} // namespace Korvastel
