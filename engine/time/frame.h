#pragma once

namespace Korvastel {

// Where other parts of the engine do their share of a frame. Each stage is one function; the order of the stages is the frame's.
enum class FrameStage {
    Content,     // what was asked for later is loaded
    Answers,     // finished background work answers on the main thread
    Input,       // input is read, pointer events go out
    PhysicsStep, // the world step of one fixed step, after every component's OnPhysicsStep; then its callbacks
    Animation,   // animators pose, after OnFrame and the routines
    Cameras,     // cameras follow their targets, before OnLateFrame
    Overlay,     // after OnLateFrame, developers' windows are described
    Use,         // the screen notes when the player last touched it
    Layout,      // the UI gets its places and meshes
    Drawing,
    Voices,      // sounds follow their sources
    Mix,         // without a sound device, they play as long as the frame took
    Textures,    // temporary ones that nobody used of late are dropped
    Preferences, // changed ones are written
    End,         // input that held for this frame only ends
    Count
};

// static const FrameHook hook(FrameStage::Layout, &LayOutCanvases);
struct FrameHook {
    FrameHook(FrameStage stage, void (*run)());
};

// One turn of the loop, the same with a window, without one and in tests.
class Frame {
public:
    static constexpr int MostSteps = 5; // a frame; when more are due, the frame's game time is cut with them

    // `elapsed` seconds have passed since the last frame. With `simulated`, the real clock follows it instead of the device's.
    static void Run(double elapsed, bool simulated = false);

    static void AppPause(bool paused);
    static void AppFocus(bool focused);
    static void AppQuit(); // once
    static bool isRunning(); // false once the application has begun to quit
    static void Quit();    // asks the host to end after this frame
    static bool quitAsked();
    static void Reset(); // the clocks start anew; part of ResetProcessState
private:
    static void RunStage(FrameStage stage);
    static void RunSteps(double gameTime);
};

} // namespace Korvastel
