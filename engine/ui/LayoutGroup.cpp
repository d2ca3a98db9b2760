/*
 * Measures the children of an object and places them in a row or a column, one axis at a time. The
 * horizontal measuring has to come first, because it gathers the children that the later passes go
 * through. Each measuring stores its totals, and placing in line on the same axis reads them back
 * to share out the real size. Changes only report themselves to UiLayout; sizes and positions
 * change when the passes are called.
 */
#include "engine/ui/LayoutGroup.h"

#include <algorithm>

namespace engine {

void LayoutGroup::Fields(FieldVisitor& f) {
  f("m_Padding", m_Padding);
  f("m_ChildAlignment", m_ChildAlignment);
}

void LayoutGroup::OnEnable() { MarkChanged(); }
// Goes past the group's own MarkChanged, whose check for being enabled could swallow the report of
// a group that is just being switched off.
void LayoutGroup::OnDisable() { UiLayout::MarkChanged(GetRectTransform()); }
void LayoutGroup::OnLoaded() { MarkChanged(); }

void LayoutGroup::MarkChanged() {
  if (IsActiveAndEnabled()) UiLayout::MarkChanged(GetRectTransform());
}

void LayoutGroup::CollectChildren() {
  children_.clear();
  for (SceneObject* child : Owner().Children()) {
    RectTransform* rect = RectTransform::Of(child);
    if (!rect || !child->IsActive()) continue;
    // One enabled component that wants to be ignored is enough; disabled ones have no say.
    bool ignored = false;
    for (Component* component : child->Components())
      if (auto ignorer = dynamic_cast<ILayoutIgnorer*>(component); ignorer && component->Enabled())
        ignored |= ignorer->IgnoreLayout();
    if (!ignored) children_.push_back(rect);
  }
}

float LayoutGroup::SizeAlong(Axis axis) const {
  const Rect& rect = GetRectTransform().GetRect();
  return axis == kHorizontal ? rect.width : rect.height;
}

float LayoutGroup::StartOffset(Axis axis, float blockSize) const {
  // In a group 200 wide with a padding of 10 on both sides, a block of 100 leaves 80 spare; at a
  // share of 0.5 it begins at 10 + 40 = 50. For a block that is too large the spare is negative,
  // and it sticks out by the same shares.
  float spare = SizeAlong(axis) - static_cast<float>(m_Padding.Along(axis)) - blockSize;
  return static_cast<float>(m_Padding.Before(axis)) + spare * AlignmentShare(axis);
}

// --- Rows and columns

void HorizontalOrVerticalLayoutGroup::Fields(FieldVisitor& f) {
  LayoutGroup::Fields(f);
  f("m_Spacing", m_Spacing);
  f("m_ChildControlWidth", m_ChildControlWidth);
  f("m_ChildControlHeight", m_ChildControlHeight);
  f("m_ChildForceExpandWidth", m_ChildForceExpandWidth);
  f("m_ChildForceExpandHeight", m_ChildForceExpandHeight);
  f("m_ChildScaleWidth", m_ChildScaleWidth);
  f("m_ChildScaleHeight", m_ChildScaleHeight);
}

HorizontalOrVerticalLayoutGroup::Child HorizontalOrVerticalLayoutGroup::Look(const RectTransform& child,
                                                                             Axis axis) const {
  Child result;
  if (Controls(axis)) {
    result.sizes = UiLayout::SizesOf(child, axis);
  } else {
    // The size delta is the real size only while the anchors coincide on this axis, which
    // PlaceFromTopLeft brings about. With least and preferred equal, the child's room never
    // shrinks below it.
    result.sizes.min = result.sizes.preferred = child.SizeDelta()[axis];
  }
  bool expand = axis == kHorizontal ? m_ChildForceExpandWidth : m_ChildForceExpandHeight;
  if (expand) result.sizes.flexible = std::max(result.sizes.flexible, 1.0f);
  bool scaled = axis == kHorizontal ? m_ChildScaleWidth : m_ChildScaleHeight;
  Vector3 scale = child.Owner().LocalScale();
  result.scale = scaled ? scale[axis] : 1;
  return result;
}

void HorizontalOrVerticalLayoutGroup::MeasureHorizontal() {
  CollectChildren();
  Measure(kHorizontal);
}

void HorizontalOrVerticalLayoutGroup::Measure(Axis axis) {
  float padding = static_cast<float>(GetPadding().Along(axis));
  bool inLine = axis == MainAxis();
  LayoutSizes total;
  for (const RectTransform* child : LayoutChildren()) {
    auto [sizes, scale] = Look(*child, axis);
    if (inLine) {
      total.min += sizes.min * scale + m_Spacing;
      total.preferred += sizes.preferred * scale + m_Spacing;
      total.flexible += sizes.flexible * scale;
    } else {
      total.min = std::max(total.min, sizes.min * scale);
      total.preferred = std::max(total.preferred, sizes.preferred * scale);
      total.flexible = std::max(total.flexible, sizes.flexible * scale);
    }
  }
  // Each child in line added a spacing, one more than there are gaps. Children of 50 and 70 with a
  // spacing of 10 come to 140; with a padding of 20 the extra is 10, which makes 150. An empty
  // group wants just its padding.
  float extra = padding - (inLine && !LayoutChildren().empty() ? m_Spacing : 0);
  total.min += extra;
  total.preferred = std::max(total.min, total.preferred + extra);
  SetWanted(axis, total);
}

void HorizontalOrVerticalLayoutGroup::Place(Axis axis) {
  if (axis == MainAxis())
    PlaceInLine(axis);
  else
    PlaceAcross(axis);
}

void HorizontalOrVerticalLayoutGroup::PlaceChild(RectTransform& child, Axis axis, float position, float room,
                                                 float scale) const {
  if (Controls(axis)) {
    child.PlaceFromTopLeft(axis, position, room, scale);
  } else {
    // The child keeps its size and is only aligned: 60 in a room of 100 moves by 20 at a share of
    // 0.5.
    float spare = room - child.SizeDelta()[axis];
    child.PlaceFromTopLeft(axis, position + spare * AlignmentShare(axis), scale);
  }
}

// One after the other: everybody gets between the least and what he prefers, and what is left over goes to
// those who are flexible.
void HorizontalOrVerticalLayoutGroup::PlaceInLine(Axis axis) {
  const LayoutSizes& total = Wanted(axis);
  float size = SizeAlong(axis), surplus = size - total.preferred;
  float position = static_cast<float>(GetPadding().Before(axis)), perFlexible = 0;
  // A surplus of 60 with flexible shares of 1 and 2 gives 20 per share, so 20 and 40 on top. If
  // nobody is flexible, the whole block is aligned instead; its padding is taken off because
  // StartOffset adds that itself.
  if (surplus > 0) {
    if (total.flexible > 0)
      perFlexible = surplus / total.flexible;
    else
      position = StartOffset(axis, total.preferred - static_cast<float>(GetPadding().Along(axis)));
  }
  // With a least total of 100, a preferred one of 200 and a size of 150 this is 0.5, so a child
  // between 40 and 80 gets 60.
  float generosity = InverseLerp(total.min, total.preferred, size);
  for (RectTransform* child : LayoutChildren()) {
    auto [sizes, scale] = Look(*child, axis);
    float room = Lerp(sizes.min, sizes.preferred, generosity) + sizes.flexible * perFlexible;
    PlaceChild(*child, axis, position, room, scale);
    position += room * scale + m_Spacing;
  }
}

// Beside each other: each for itself in the whole height of a row or width of a column.
void HorizontalOrVerticalLayoutGroup::PlaceAcross(Axis axis) {
  float inner = SizeAlong(axis) - static_cast<float>(GetPadding().Along(axis));
  for (RectTransform* child : LayoutChildren()) {
    auto [sizes, scale] = Look(*child, axis);
    float most = sizes.flexible > 0 ? SizeAlong(axis) : sizes.preferred;
    // The least size wins over the room there is: a child that needs 100 gets it even where only
    // 80 are left inside.
    float room = std::max(sizes.min, std::min(inner, most));
    PlaceChild(*child, axis, StartOffset(axis, room * scale), room, scale);
  }
}

}  // namespace engine
