#include "engine/types/cast.h"
#include "engine/app/log.h"
#include "engine/types/pointer_table.h"
#include "engine/types/types.h"

namespace Korvastel {

namespace {

constexpr int32_t Unknown = INT32_MIN, None = Unknown + 1;

// For each class where in its objects the targets lie: by the target's index, seen from the Object. Classes are told apart by their
// tables of virtual functions, because a base class that is just being constructed or destroyed has tables of its own.
// That an object begins with the address of its table, and that a pointer to a field is the field's offset (Member::As<std::ptrdiff_t>),
// is so in the Itanium C++ ABI: g++ and clang, but not with Windows' own libraries. Where it isn't, Cast.ReachesClassesAndInterfacesFromAnyPointer
// and Types.MembersAreReachedByName fail.
using Places = std::vector<int32_t>;

Places& PlacesIn(const Object& object) {
    static auto& classes = *new PointerTable<Places>; // never freed: the last objects ask while the process ends
    const void* table;
    std::memcpy(&table, static_cast<const void*>(&object), sizeof table);
    return classes[table];
}

} // namespace

static uint32_t NewIndex() {
    static uint32_t count = 0;
    return ++count;
}

void* CastTo(CastTarget& target, Object& object) {
    auto& places = PlacesIn(object);
    auto* from = reinterpret_cast<char*>(&object);
    if (target.index < places.size() && places[target.index] != Unknown)
        return places[target.index] == None ? nullptr : from + places[target.index];

    if (!target.index) target.index = NewIndex();
    if (places.size() <= target.index) places.resize(target.index + 1, Unknown);
    auto* found = static_cast<char*>(target.convert(object));
    places[target.index] = found ? static_cast<int32_t>(found - from) : None;
    if (!found && Types::CanConvert(typeid(object), target.type))
        Log::Error("{0} inherits {1} in two ways, so it counts as none. Interfaces must be inherited virtually.", Types::NameOf(typeid(object)),
                   Types::NameOf(target.type));
    return found;
}

} // namespace Korvastel
