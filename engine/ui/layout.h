#pragma once
#include "engine/ui/rect_transform.h"

// Layout runs once a frame, over what was marked: first all widths are asked for and set, then all heights. Children say what they
// want before their parents do; parents place before their children do.
namespace Korvastel {

// A component that wants room: texts, images, groups.
class ILayoutElement : public virtual Interface {
public:
    // Before its size is read. Those of the children are known, and for the height also the own width.
    virtual void CalculateHorizontalInput() {}
    virtual void CalculateVerticalInput() {}
    virtual LayoutSize layoutSize(int axis) const = 0;
    // Of several on one object the highest decides, among equal ones the larger size.
    virtual int layoutPriority() const { return 0; }
};

// A component that sizes or places its own rectangle.
class ILayoutSelfController : public virtual Interface {
public:
    virtual void SetHorizontalLayout() = 0;
    virtual void SetVerticalLayout() = 0;
};

// A component that can keep its object out of its parent's layout.
class ILayoutIgnorer : public virtual Interface {
public:
    virtual bool ignoreLayout() const = 0;
};

class LayoutRebuilder {
public:
    // What the rectangle wants or holds has changed: the next pass lays it out, with the groups around it.
    static void MarkForRebuild(RectTransform& rect);
    // Lays out the rectangle and what is below it inside the call.
    static void RebuildNow(RectTransform& rect);
    // What the components of the object want together. When they say anything, no part is negative, and the preferred size is at
    // least the smallest.
    static LayoutSize SizeOf(const RectTransform& rect, int axis) { return rect._wanted[axis]; }
    static bool IsIgnored(const SceneObject& object);
    // Its children are others now, or in another order, or take part in the layout as they didn't before.
    static void ChildrenChanged(RectTransform& rect);
    // The frame's layout pass.
    static void RebuildMarked() { Run(nullptr); }
private:
    friend class RectTransform;
    static void Resized(RectTransform& rect, bool width, bool height);
    static void Run(RectTransform* within);
    static void Measure(RectTransform& rect, int axis);
    static void Arrange(RectTransform& rect, int axis);
    static void SizedItself(RectTransform& rect, int axis, Vector2 size);
    static RectTransform* GroupAbove(const RectTransform& rect);
};

} // namespace Korvastel
