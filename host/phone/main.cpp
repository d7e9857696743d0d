#include "engine/app/background.h"
#include "engine/app/data_folder.h"
#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include "engine/content/resources.h"
#include "engine/net/http.h"
#include "engine/sound/mixer.h"
#include "host/run_game.h"
#include <SDL2/SDL.h>
#include <sstream>

using namespace Korvastel;

// Out of the phone's package. Elsewhere "content" is a folder.
static bool ReadFile(const std::string& file, std::string& content) {
    size_t size = 0;
    std::unique_ptr<void, decltype(&SDL_free)> bytes(SDL_LoadFile(("content/" + file).c_str(), &size), &SDL_free);
    if (bytes) content.assign(static_cast<char*>(bytes.get()), size);
    return bytes != nullptr;
}

static bool OpenContent() {
    std::string text;
    if (!ReadFile("files.txt", text)) {
        Log::Error("The package has no content/files.txt, the list of what is in it.");
        return false;
    }
    std::istringstream lines(text);
    std::vector<std::string> files;
    for (std::string file; std::getline(lines, file);) files.push_back(file);
    Resources::Open(files, &ReadFile);
    if (ReadFile("certificates.pem", text)) HttpRequest::SetCertificates(text);
    else Log::Error("The package has no content/certificates.pem, so no server is believed.");
    return true;
}

static bool OpenData() {
    std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("korvastel", "korvastel"), &SDL_free);
    std::string reason;
    if (DataFolder::Open(folder ? folder.get() : "", &reason)) return true;
    Window::ShowMessage(reason);
    return false;
}

static bool OpenWindow() {
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait PortraitUpsideDown"); // otherwise it also turns when the player has locked that
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1"); // it then arrives as a key
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "openslES");       // goes on when headphones are pulled out; the usual one does not
    if (!Window::Open(Screen::width(), Screen::height(), true)) return false;
    if (Device::hasScreen()) // otherwise a thumb at its edge goes back
        SDL_SetWindowFullscreen(SDL_GL_GetCurrentWindow(), SDL_WINDOW_FULLSCREEN_DESKTOP);
    return true;
}

// The activity calls these on its own thread.
extern "C" {
void Java_com_korvastel_game_Game_setInsets(void*, void*, int32_t left, int32_t right, int32_t top, int32_t bottom) {
    Background::Post([=] { Screen::SetInsets(left, right, top, bottom); });
}
void Java_com_korvastel_game_Game_setMayBeHeard(void*, void*, uint8_t may) {
    Background::Post([=] {
        if (may) Mixer::OpenDevice();
        else Mixer::CloseDevice();
    });
}
}

int SDL_main(int, char**) { // called by the activity
    Log::written().Add([](const Log::Line& line) { SDL_Log("%s", line.text.c_str()); });
    bool plays = OpenContent() && OpenData() && OpenWindow();
    if (plays) {
        Mixer::OpenDevice();
        plays = RunGame("Start");
    }
    ResetProcessState(); // the system may call it again in the same process
    return plays ? 0 : 1;
}
