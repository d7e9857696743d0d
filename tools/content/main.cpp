#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include "engine/content/resources.h"
#include "framework/content/checking/content_check.h"
#include <cstdio>
#include <fstream>

// korvastel-content FOLDER [--go-on]
// Checks all content, tells what is wrong, and writes the index of its items. With --go-on mistakes don't make it fail.
int main(int count, char** arguments) {
    using namespace Korvastel;
    std::string folder = count > 1 ? arguments[1] : "content";
    bool goOn = count > 2 && std::string_view(arguments[2]) == "--go-on";
    if (!Resources::Open(folder)) return 1;
    auto result = DB::ContentCheck::Run();
    std::string old;
    if (!Resources::ReadFile(DB::ContentCheck::IndexFile, old) || old != result.index) {
        std::ofstream file(folder + '/' + DB::ContentCheck::IndexFile, std::ios::binary);
        if (!(file << result.index).flush()) {
            std::fprintf(stderr, "%s/%s can't be written.\n", folder.c_str(), DB::ContentCheck::IndexFile);
            return 1;
        }
    }
    for (auto& mistake : result.mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
    std::fprintf(stderr, "%d content items, %zu mistakes\n", result.items, result.mistakes.size());
    ResetProcessState();
    return result.mistakes.empty() || goOn ? 0 : 1;
}
