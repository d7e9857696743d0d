#pragma once
#include "engine/app/profiler.h"
#include "engine/object/object.h"
#include <typeinfo>

namespace Korvastel::Debugging {

// One sampler for each class of components, named after it:
//     Profiler::Sample sample(ProfilerUtils::GetComponentSampler(component));
class ProfilerUtils {
public:
    // "NULL" for no component.
    static Profiler::Sampler& GetComponentSampler(Interface* component);
    static Profiler::Sampler& GetComponentSampler(const std::type_info& type);
};

class EngineDebugUtils {
public:
    // Since a stamp of Time::realNow().
    static float ElapsedSeconds(double from);
    static float ElapsedMilliseconds(double from);
};

} // namespace Korvastel::Debugging
