#pragma once

namespace Korvastel::CanvasUI {

// The axes on which a layout component acts.
class UILayoutDirection {
public:
    enum class Mode { None, Horizontal, Vertical, Both };
    static constexpr bool IsHorizontal(Mode mode) { return mode == Mode::Horizontal || mode == Mode::Both; }
    static constexpr bool IsVertical(Mode mode) { return mode == Mode::Vertical || mode == Mode::Both; }
    static constexpr bool Covers(Mode mode, int axis) { return axis == 0 ? IsHorizontal(mode) : IsVertical(mode); }
};

} // namespace Korvastel::CanvasUI
