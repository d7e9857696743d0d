#include "engine/app/profiler.h"
#include <algorithm>
#include <chrono>

namespace Korvastel {

static std::vector<Profiler::Sampler*>& All() {
    static auto& samplers = *new std::vector<Profiler::Sampler*>; // outlives every static sampler
    return samplers;
}

Profiler::Sampler::Sampler(std::string name_) : name(std::move(name_)) { All().push_back(this); }
Profiler::Sampler::~Sampler() { std::erase(All(), this); }
const std::vector<Profiler::Sampler*>& Profiler::samplers() { return All(); }
void Profiler::Clear() {
    for (auto* sampler : All()) {
        sampler->nanoseconds = 0;
        sampler->count = 0;
    }
}
uint64_t Profiler::Now() { return static_cast<uint64_t>(std::chrono::steady_clock::now().time_since_epoch().count()); }

} // namespace Korvastel
