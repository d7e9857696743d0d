#pragma once
#include <string>

namespace Korvastel {

// The game's window, or a picture that nobody sees. The graphics device is there while it is open.
class Window {
public:
    // False, with the reason in the log, when there is no screen or no device that can draw.
    static bool Open(int width, int height, bool visible);
    // The largest size of these proportions, up to this one, whose window has room on the screen.
    static void FitToScreen(int& width, int& height);
    static void Close();
    // Tells the player why the game doesn't begin. It returns when he has read it; without a screen it does nothing.
    static void ShowMessage(const std::string& text);

    // Passes on what the player and the system did since the last frame. While the application is paused it waits here.
    static void HandleEvents();
    // Shows the frame.
    static void Present();
    // Writes the frame as a PNG file. False with the reason in the log.
    static bool SaveFrame(const std::string& file);
};

} // namespace Korvastel
