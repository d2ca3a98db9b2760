#pragma once
// Where controls without a rectangle stand. A layout pass lists what is asked for; later passes of the same
// frame ask in the same order and get the places.
#include <memory>
#include <string>
#include <vector>

#include "engine/gui/GuiStyle.h"

namespace engine {

// What a control asks for beside what its style and content need. 0 leaves a length to them.
struct GuiSize {
  float width = 0, height = 0;
  float minWidth = 0, minHeight = 0, maxWidth = 0, maxHeight = 0;
  enum Stretch : uint8_t { kByStyle, kYes, kNo } expandWidth = kByStyle, expandHeight = kByStyle;
};

struct GuiBlock {
  static constexpr float kScrollbar = 14;  // how wide the bars of a scroll view are

  // Along x and along y.
  struct Axis {
    float need = 0, limit = 0;  // at least, at most (0: no limit)
    bool stretches = false;
    float before = 0, after = 0;  // margins
    float padBefore = 0, padAfter = 0;
    float held = 0;  // what a group's children need
    float place = 0, size = 0;
  } axes[2];
  bool filler = false;  // takes what nobody else needs
  // Texts that wrap learn their height from their width.
  std::string text;
  const GuiStyle* wraps = nullptr;

  // Groups.
  bool vertical = true;
  bool plain = false;    // its children's margins count as its own
  bool scrolls = false;  // may be smaller than what it holds; its children's places begin at (0, 0)
  std::vector<std::unique_ptr<GuiBlock>> children;
  size_t next = 0;  // the child that the next control gets

  // A control, or a group, in a style. For a control, `content` is the size that its content needs.
  void Set(const GuiStyle& style, const GuiSize& size, Vector2 content = {});
  Vector2 View() const;  // how much of its content a scroll view shows
  Rect Area() const { return {axes[0].place, axes[1].place, axes[0].size, axes[1].size}; }

  // Places everything in it, counted from its own corner. With `grows` it becomes as large as its content
  // needs.
  void Arrange(Vector2 size, bool grows);
  void Rewind();  // the next control gets the first place again

 private:
  void FindNeed(int axis);
  void Place(int axis, float place, float size);
  void PlaceInRow(int axis, float from, float size);
  float Inset(int axis, bool atEnd) const;
};

}  // namespace engine
