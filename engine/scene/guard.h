#pragma once
#include "engine/app/log.h"

namespace Korvastel {

// The barrier at every door through which the engine calls the game: an error ends there, is logged with its object, and the
// engine goes on with the next. False after an error, for whoever must answer in its place.
void LogCurrentException(Object* context, const char* where);

template<class F> bool Guard(Object* context, const char* where, F&& call) {
    EngineCall open;
    try {
        call();
        return true;
    } catch (...) {
        LogCurrentException(context, where);
        return false;
    }
}

} // namespace Korvastel
