#include "tests/support/drawn_test.h"
#include <dlfcn.h>
#include <link.h>

// The graphics driver keeps some memory until the program ends.
extern "C" const char* __lsan_default_suppressions() { return "leak:swrast_dri.so\nleak:libgallium\n"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

namespace Korvastel::Test {

static int KeepLibrary(dl_phdr_info* library, size_t, void*) {
    if (*library->dlpi_name) dlopen(library->dlpi_name, RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
    return 0;
}

Drawn::Drawn(int width, int height) {
    EXPECT_TRUE(Window::Open(width, height, false));
    // The leak check knows the driver by its libraries, so they must stay when the window is closed.
    [[maybe_unused]] static const int kept = dl_iterate_phdr(&KeepLibrary, nullptr);
}

} // namespace Korvastel::Test
