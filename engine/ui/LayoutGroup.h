#pragma once
// The base of what places the children of an object.
#include <vector>

#include "engine/ui/Alignment.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiLayout.h"

namespace engine {

// Room between the edges of a group and its children.
struct Padding {
  int left = 0, right = 0, top = 0, bottom = 0;
  int Along(Axis axis) const { return axis == kHorizontal ? left + right : top + bottom; }
  int Before(Axis axis) const { return axis == kHorizontal ? left : top; }
  void Fields(FieldVisitor& f) { f("left", left), f("right", right), f("top", top), f("bottom", bottom); }
  bool operator==(const Padding&) const = default;
};

// A subclass may replace the measuring as well as the two placing passes.
class LayoutGroup : public UiComponent, public ILayoutElement, public ILayoutGroup {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLoaded() override;

  const Padding& GetPadding() const { return m_Padding; }
  void SetPadding(const Padding& padding) { Set(m_Padding, padding); }
  Alignment ChildAlignment() const { return m_ChildAlignment; }
  void SetChildAlignment(Alignment alignment) { Set(m_ChildAlignment, alignment); }

  void MeasureHorizontal() override { CollectChildren(); }
  float MinWidth() const override { return wanted_[kHorizontal].min; }
  float PreferredWidth() const override { return wanted_[kHorizontal].preferred; }
  float FlexibleWidth() const override { return wanted_[kHorizontal].flexible; }
  float MinHeight() const override { return wanted_[kVertical].min; }
  float PreferredHeight() const override { return wanted_[kVertical].preferred; }
  float FlexibleHeight() const override { return wanted_[kVertical].flexible; }

 protected:
  template <class T>
  void Set(T& field, const T& value) {
    if (field == value) return;
    field = value;
    MarkChanged();
  }
  void MarkChanged();
  // The active children that take part, in order. Renewed by MeasureHorizontal.
  const std::vector<RectTransform*>& LayoutChildren() const { return children_; }
  void CollectChildren();
  void SetWanted(Axis axis, const LayoutSizes& sizes) { wanted_[axis] = sizes; }
  const LayoutSizes& Wanted(Axis axis) const { return wanted_[axis]; }
  float SizeAlong(Axis axis) const;
  float AlignmentShare(Axis axis) const { return ShareOf(m_ChildAlignment)[axis]; }
  // Where a block of this size (without padding) begins, from the left or top edge.
  float StartOffset(Axis axis, float blockSize) const;

  Padding m_Padding;
  Alignment m_ChildAlignment = Alignment::kUpperLeft;

 private:
  std::vector<RectTransform*> children_;
  LayoutSizes wanted_[2];
};

// A row or a column.
class HorizontalOrVerticalLayoutGroup : public LayoutGroup {
 public:
  void Fields(FieldVisitor& f) override;

  float Spacing() const { return m_Spacing; }
  void SetSpacing(float spacing) { Set(m_Spacing, spacing); }
  // Whether the group sets the children's sizes, or leaves them as they are.
  bool ChildControlWidth() const { return m_ChildControlWidth; }
  void SetChildControlWidth(bool control) { Set(m_ChildControlWidth, control); }
  bool ChildControlHeight() const { return m_ChildControlHeight; }
  void SetChildControlHeight(bool control) { Set(m_ChildControlHeight, control); }
  // Whether the children share the room that is left, also those that don't ask for it.
  bool ChildForceExpandWidth() const { return m_ChildForceExpandWidth; }
  void SetChildForceExpandWidth(bool expand) { Set(m_ChildForceExpandWidth, expand); }
  bool ChildForceExpandHeight() const { return m_ChildForceExpandHeight; }
  void SetChildForceExpandHeight(bool expand) { Set(m_ChildForceExpandHeight, expand); }
  // Whether a scaled child takes its scaled room.
  bool ChildScaleWidth() const { return m_ChildScaleWidth; }
  void SetChildScaleWidth(bool scale) { Set(m_ChildScaleWidth, scale); }
  bool ChildScaleHeight() const { return m_ChildScaleHeight; }
  void SetChildScaleHeight(bool scale) { Set(m_ChildScaleHeight, scale); }

  void MeasureHorizontal() override;
  void MeasureVertical() override { Measure(kVertical); }
  void PlaceHorizontal() override { Place(kHorizontal); }
  void PlaceVertical() override { Place(kVertical); }

 protected:
  virtual Axis MainAxis() const = 0;

 private:
  struct Child {
    LayoutSizes sizes;
    float scale;
  };
  Child Look(const RectTransform& child, Axis axis) const;
  bool Controls(Axis axis) const { return axis == kHorizontal ? m_ChildControlWidth : m_ChildControlHeight; }
  void Measure(Axis axis);
  void Place(Axis axis);
  void PlaceInLine(Axis axis);
  void PlaceAcross(Axis axis);
  void PlaceChild(RectTransform& child, Axis axis, float position, float room, float scale) const;

  float m_Spacing = 0;
  bool m_ChildControlWidth = true, m_ChildControlHeight = true;
  bool m_ChildForceExpandWidth = true, m_ChildForceExpandHeight = true;
  bool m_ChildScaleWidth = false, m_ChildScaleHeight = false;
};

class HorizontalLayoutGroup : public HorizontalOrVerticalLayoutGroup {
 protected:
  Axis MainAxis() const override { return kHorizontal; }
};

class VerticalLayoutGroup : public HorizontalOrVerticalLayoutGroup {
 protected:
  Axis MainAxis() const override { return kVertical; }
};

}  // namespace engine
