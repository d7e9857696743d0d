#pragma once
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/graphics/window.h"
#include "engine/scene/scenes.h"
#include "engine/time/frame.h"
#include <chrono>
#include <thread>

namespace Korvastel {

// Plays from this scene on until the game is asked to quit, at the pace of the screen. Where nobody sees it, frames follow one another as
// fast as possible, and each counts as 1/60 s. False when there is no such scene.
inline bool RunGame(const std::string& scene, const std::function<void()>& beforeFrame = [] {}) {
    bool isFound = true;
    Scenes::Load(scene, [&](bool loaded) {
        isFound = loaded;
        if (!loaded) Frame::Quit();
    });
    using Clock = std::chrono::steady_clock;
    bool isSeen = Device::hasScreen();
    for (auto last = Clock::now(), due = last; !Frame::quitAsked();) {
        Window::HandleEvents(); // waits here while the game is in the background
        if (Frame::quitAsked()) break; // on a phone there may be nothing to draw on any more
        beforeFrame();
        auto now = Clock::now();
        Frame::Run(isSeen ? std::chrono::duration<double>(now - std::exchange(last, now)).count() : 1 / 60.0, !isSeen);
        Window::Present();
        // Slightly faster than requested: a screen with that rate then sets the pace, and no refresh is missed.
        due = std::max(due + std::chrono::microseconds(995'000 / Screen::frameRate()), Clock::now());
        if (isSeen) std::this_thread::sleep_until(due);
    }
    Frame::AppQuit();
    return isFound;
}

} // namespace Korvastel
