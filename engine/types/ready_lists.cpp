#include "engine/types/ready_lists.h"

namespace Korvastel {

uint32_t NewTypeIndex() {
    static uint32_t count = 0;
    return ++count;
}

static void Drop(ReadyList* list) {
    if (list && --list->users == 0) delete list;
}

ReadyLists::~ReadyLists() {
    for (auto* list : _lists) Drop(list);
}

void ReadyLists::Changed() {
    EngineCall open; // what loses its last owner here goes after the loop, and may then come back and ask
    for (auto*& list : _lists) {
        if (!list || !list->filled) continue;
        if (list->users > 1) {
            Drop(std::exchange(list, nullptr));
            continue;
        }
        list->filled = false;
        list->items.clear();
        list->owners.clear();
    }
}

ReadyList* ReadyLists::Empty(uint32_t index) {
    if (_lists.size() <= index) _lists.resize(index + 1);
    if (!_lists[index]) _lists[index] = new ReadyList;
    return _lists[index];
}

} // namespace Korvastel
