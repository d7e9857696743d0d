#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include "engine/content/resources.h"
#include "framework/content/checking/content_check.h"
#include <cstdio>
#include <filesystem>
#include <fstream>

// korvastel-content FOLDER DONE [--go-on]
// Checks all content, tells what is wrong, and writes the index of its items. Only without mistakes it writes the file DONE, so that the
// build asks again until they are gone. With --go-on they don't make it fail.
int main(int count, char** arguments) {
    using namespace Korvastel;
    if (count < 3) return std::fprintf(stderr, "korvastel-content FOLDER DONE [--go-on]\n"), 1;
    std::string folder = arguments[1], done = arguments[2];
    bool goOn = count > 3 && std::string_view(arguments[3]) == "--go-on";
    std::filesystem::remove(done);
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
    for (auto& note : result.notes) std::fprintf(stderr, "%s\n", note.c_str());
    for (auto& mistake : result.mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
    std::fprintf(stderr, "%d content items, %zu mistakes\n", result.items, result.mistakes.size());
    ResetProcessState();
    if (result.mistakes.empty()) std::ofstream(done) << result.items << '\n';
    return result.mistakes.empty() || goOn ? 0 : 1;
}
