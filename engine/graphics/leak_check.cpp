#include "engine/graphics/leak_check.h"
#ifdef KORVASTEL_SANITIZE
#include <dlfcn.h>
#include <link.h>

// The driver keeps some memory until the program ends.
extern "C" const char* __lsan_default_suppressions() { return "leak:swrast_dri.so\nleak:libgallium\n"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

static int KeepLoaded(dl_phdr_info* library, size_t, void*) {
    if (*library->dlpi_name) dlopen(library->dlpi_name, RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
    return 0;
}
void Korvastel::KeepDriverForLeakCheck() {
    [[maybe_unused]] static const int kept = dl_iterate_phdr(&KeepLoaded, nullptr);
}
#else
void Korvastel::KeepDriverForLeakCheck() {}
#endif
