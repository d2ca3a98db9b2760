/*
 * Finds sizes and places for a tree of blocks, one axis at a time. Needs are gathered from the
 * children up to the group, then the room that there really is goes from the group down to the
 * children. Widths are finished before heights are begun, because a wrapping text knows its height
 * only once its width is placed. The results stay in the axes of each block, where later passes
 * read them.
 */
#include "engine/gui/GuiLayout.h"

#include <algorithm>

namespace engine {

// Later wishes win over earlier ones. With need 50, least 80 and most 60 the need becomes 80 and
// then 60. A fixed length replaces both bounds, and an explicit stretch may still be set after it,
// but the limit then keeps the block at that length.
static void Wish(GuiBlock::Axis& axis, float fixed, float least, float most, GuiSize::Stretch expand) {
  axis.need = std::max(axis.need, least);
  if (most > 0) {
    axis.limit = most;
    axis.need = std::min(axis.need, most);
  }
  if (fixed > 0) {
    axis.need = axis.limit = fixed;
    axis.stretches = false;
  }
  if (expand != GuiSize::kByStyle) axis.stretches = expand == GuiSize::kYes;
}

// Writes both axes afresh, which also clears held, place and size. The content's size has to
// include the padding already, as nothing is added here. A fixed length in the style switches off
// its stretching.
void GuiBlock::Set(const GuiStyle& style, const GuiSize& size, Vector2 content) {
  const GuiEdges &m = style.margin, &p = style.padding;
  axes[0] = {content.x, 0, style.stretchWidth && style.fixedWidth <= 0, m.left, m.right, p.left, p.right};
  axes[1] = {content.y, 0, style.stretchHeight && style.fixedHeight <= 0, m.top, m.bottom, p.top, p.bottom};
  Wish(axes[0], size.width, size.minWidth, size.maxWidth, size.expandWidth);
  Wish(axes[1], size.height, size.minHeight, size.maxHeight, size.expandHeight);
}

void GuiBlock::Arrange(Vector2 size, bool grows) {
  FindNeed(0);
  Place(0, 0, grows ? std::max(size.x, axes[0].need) : size.x);
  FindNeed(1);
  Place(1, 0, grows ? std::max(size.y, axes[1].need) : size.y);
  Rewind();
}

void GuiBlock::Rewind() {
  next = 0;
  for (auto& child : children) child->Rewind();
}

// There is always room for the bar on the right; the one below comes only with what is too wide.
Vector2 GuiBlock::View() const {
  // With a width of 200 there are 186 for the content; children that need 190 bring up the lower
  // bar, which takes 14 from the height. The half point keeps rounding from doing that.
  float width = axes[0].size - kScrollbar;
  return {width, axes[1].size - (axes[0].held > width + 0.5f ? kScrollbar : 0)};
}

// Between the edge and the outermost child.
float GuiBlock::Inset(int axis, bool atEnd) const {
  // A plain group hands its children's margins to its parent, so counting them here would count
  // them twice.
  if (plain || children.empty()) return plain ? 0 : atEnd ? axes[axis].padAfter : axes[axis].padBefore;
  float margin = 0;
  // Along the row only the child at that end touches the edge; across it all of them do, and the
  // largest margin counts.
  if (vertical == (axis == 1)) {
    margin = atEnd ? children.back()->axes[axis].after : children.front()->axes[axis].before;
  } else {
    for (const auto& child : children)
      margin = std::max(margin, atEnd ? child->axes[axis].after : child->axes[axis].before);
  }
  return std::max(margin, atEnd ? axes[axis].padAfter : axes[axis].padBefore);
}

// Children come first, since the group's need is built from theirs. Two children of 50 and 30 with
// margins of 4 need 84 along the row, because neighbours share the larger margin; padding of 6 at
// both ends makes held 96.
void GuiBlock::FindNeed(int axis) {
  Axis& own = axes[axis];
  if (wraps && axis == 1) own.need = std::max(own.need, wraps->HeightOf(text, axes[0].size));
  if (children.empty()) return;
  bool inRow = vertical == (axis == 1);
  float sum = 0, before = 0, after = 0;
  for (auto& child : children) {
    child->FindNeed(axis);
    const Axis& c = child->axes[axis];
    bool first = child == children.front();
    if (inRow)
      sum += c.need + (first ? 0 : std::max(after, c.before));
    else
      sum = std::max(sum, c.need);
    before = first ? c.before : inRow ? before : std::max(before, c.before);
    after = inRow ? c.after : std::max(after, c.after);
    own.stretches |= own.limit <= 0 && (c.stretches || (child->filler && inRow));
  }
  if (plain) {
    own.before = before;
    own.after = after;
  }
  own.held = sum + Inset(axis, false) + Inset(axis, true);
  // A scroll view doesn't ask for what it holds; held alone remembers that, for View and Place.
  if (!scrolls) own.need = std::max(own.need, own.held);
  if (own.limit > 0) own.need = std::min(own.need, own.limit);
}

void GuiBlock::Place(int axis, float place, float size) {
  axes[axis].place = place;
  axes[axis].size = size;
  if (children.empty()) return;
  // Children are placed in the content's own coordinates, and get at least the visible part to
  // fill.
  if (scrolls) {
    place = 0;
    size = std::max(axis == 0 ? View().x : View().y, axes[axis].held);
  }
  float from = place + Inset(axis, false), inner = size - Inset(axis, false) - Inset(axis, true);
  if (vertical == (axis == 1)) return PlaceInRow(axis, from, inner);
  for (auto& child : children) {
    const Axis& c = child->axes[axis];
    float most = c.limit > 0 ? std::min(inner, c.limit) : inner;
    float own = c.stretches ? std::max(c.need, most) : c.need;
    child->Place(axis, vertical ? from : from + std::max(0.0f, inner - own) / 2, own);  // rows are centred
  }
}

// Fillers share what is left over; without any, the children that stretch do.
void GuiBlock::PlaceInRow(int axis, float from, float size) {
  float left = size, after = 0;
  int fillers = 0;
  std::vector<GuiBlock*> growing;
  for (auto& child : children) {
    Axis& c = child->axes[axis];
    left -= c.need + (child == children.front() ? 0 : std::max(after, c.before));
    after = c.after;
    c.size = c.need;
    fillers += child->filler;
    if (c.stretches) growing.push_back(child.get());
  }
  left = std::max(0.0f, left);
  // A child that reaches its limit drops out and the rest share what it left. With 90 to share,
  // three children of 10 and a limit of 20 on the first, one round gives 20, 40, 40 and the next
  // 20, 50, 50.
  while (fillers == 0 && left > 0.01f && !growing.empty()) {
    float share = left / static_cast<float>(growing.size());
    std::erase_if(growing, [&](GuiBlock* child) {
      Axis& c = child->axes[axis];
      float grown = c.limit > 0 ? std::min(c.size + share, c.limit) : c.size + share;
      left -= grown - c.size;
      c.size = grown;
      return c.limit > 0 && grown >= c.limit;
    });
  }
  for (auto& child : children) {
    Axis& c = child->axes[axis];
    if (child != children.front()) from += std::max(after, c.before);
    after = c.after;
    float own = child->filler ? left / static_cast<float>(fillers) : c.size;
    child->Place(axis, from, own);
    from += own;
  }
}

}  // namespace engine
