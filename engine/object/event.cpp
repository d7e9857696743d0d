#include "engine/object/event.h"

namespace Korvastel {

template class Callback<>;
template class Callback<bool>;
template class Event<>;

} // namespace Korvastel
