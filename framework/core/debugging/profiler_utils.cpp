#include "framework/core/debugging/profiler_utils.h"
#include "engine/time/clock.h"
#include "engine/types/types.h"

namespace Korvastel::Debugging {

Profiler::Sampler& ProfilerUtils::GetComponentSampler(Interface* component) {
    static Profiler::Sampler none("NULL");
    return component ? GetComponentSampler(typeid(component->object())) : none;
}

Profiler::Sampler& ProfilerUtils::GetComponentSampler(const std::type_info& type) {
    static std::unordered_map<const std::type_info*, std::unique_ptr<Profiler::Sampler>> samplers;
    auto& sampler = samplers[&type];
    if (!sampler) sampler = std::make_unique<Profiler::Sampler>(Types::SimpleNameOf(type));
    return *sampler;
}

float EngineDebugUtils::ElapsedSeconds(double from) { return static_cast<float>(Time::realNow() - from); }
float EngineDebugUtils::ElapsedMilliseconds(double from) { return static_cast<float>((Time::realNow() - from) * 1000); }

} // namespace Korvastel::Debugging
