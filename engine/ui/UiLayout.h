#pragma once
// Layout: elements say how large they want to be, controllers place and size. Both work axis by axis, first
// all widths, then all heights, so that a height may depend on the width. It runs once a frame, for what was
// marked.
#include "engine/ui/RectTransform.h"

namespace engine {

// Something that wants a size. Values below 0 say nothing; of several on one object the higher priority wins,
// and among equals the larger value.
class ILayoutElement {
 public:
  virtual ~ILayoutElement() = default;
  virtual void MeasureHorizontal() {}  // called before the widths are asked for, children first
  virtual void MeasureVertical() {}    // the same for the heights, once all widths are set
  virtual float MinWidth() const { return -1; }
  virtual float PreferredWidth() const { return -1; }
  virtual float FlexibleWidth() const { return -1; }
  virtual float MinHeight() const { return -1; }
  virtual float PreferredHeight() const { return -1; }
  virtual float FlexibleHeight() const { return -1; }
  virtual int LayoutPriority() const { return 0; }
};

// Something that sets rectangles, called from the top down.
class ILayoutController {
 public:
  virtual ~ILayoutController() = default;
  virtual void PlaceHorizontal() = 0;
  virtual void PlaceVertical() = 0;
};
// Sets those of its children.
class ILayoutGroup : public ILayoutController {};
// Sets its own; done before the groups of the same object.
class ILayoutSelfController : public ILayoutController {};

// An object that groups leave alone.
class ILayoutIgnorer {
 public:
  virtual ~ILayoutIgnorer() = default;
  virtual bool IgnoreLayout() const = 0;
};

struct LayoutSizes {
  float min = 0, preferred = 0, flexible = 0;
};

class UiLayout {
 public:
  // What the elements of a rectangle's object want, taken together.
  static LayoutSizes SizesOf(const RectTransform& rect, Axis axis);
  static float MinSize(const RectTransform& rect, Axis axis) { return SizesOf(rect, axis).min; }
  static float PreferredSize(const RectTransform& rect, Axis axis) { return SizesOf(rect, axis).preferred; }

  // The next pass places anew what depends on this rectangle.
  enum class Cause : uint8_t { kContent, kSize };
  static void MarkChanged(RectTransform& rect, Cause cause = Cause::kContent);
  static void MarkChildrenChanged(const SceneObject* parent);

  // Both axes of this rectangle and what it controls, now.
  static void RebuildNow(RectTransform& root);
  // For the frame loop: everything that was marked.
  static void Run();
};

}  // namespace engine
