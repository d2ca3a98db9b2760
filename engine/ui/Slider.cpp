/*
 * Turns a finger's place on a track into a share from 0 to 1, and a share back into anchors for
 * the handle. A press or drag goes through Follow to SetShare, which a slider maps onto its range
 * and a scroll bar takes as its value. Set then stores the value, has ShowShare move the
 * rectangles, and tells listeners last.
 */
#include "engine/ui/Slider.h"

#include <cmath>

#include "engine/ui/RectTransform.h"

namespace engine {

void SlidingControl::Fields(FieldVisitor& f) {
  Selectable::Fields(f);
  f("m_HandleRect", m_HandleRect);
  f("m_Direction", m_Direction);
}

void SlidingControl::OnEnable() {
  Selectable::OnEnable();
  ShowShare();
}

void SlidingControl::OnLoaded() {
  Selectable::OnLoaded();
  ShowShare();
}

void SlidingControl::SetDirection(SlideDirection direction) {
  m_Direction = direction;
  ShowShare();
}

void SlidingControl::SetHandleRect(Ref<RectTransform> rect) {
  m_HandleRect = std::move(rect);
  ShowShare();
}

RectTransform* SlidingControl::Track() const {
  return m_HandleRect ? RectTransform::Of(m_HandleRect->Owner().Parent()) : nullptr;
}

// A reversed direction mirrors the part: 0..0.3 becomes 0.7..1.
void SlidingControl::Stretch(RectTransform& rect, float from, float to) const {
  if (IsReversed()) {
    float low = 1 - to;
    to = 1 - from;
    from = low;
  }
  Vector2 min(0, 0), max(1, 1);
  int axis = IsVertical() ? kVertical : kHorizontal;
  min[axis] = from;
  max[axis] = to;
  rect.SetAnchors(min, max);
}

void SlidingControl::ShowShare() {
  if (!m_HandleRect) return;
  // The handle's low end travels only over what the handle leaves free: share 0.5 with a handle of
  // 0.2 covers 0.4..0.6, and share 1 covers 0.8..1.
  float from = Share() * (1 - HandleShare());
  Stretch(*m_HandleRect, from, from + HandleShare());
}

// A finger beside the handle brings it along; one on the handle keeps its grip.
void SlidingControl::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  if (!IsInteractable()) return;
  // Cleared first, so that a press beside the handle brings its middle to the finger instead of
  // using the last grip.
  grip_ = {};
  const Camera* camera = event.PressCamera();
  Vector2 local;
  if (m_HandleRect && m_HandleRect->ContainsScreenPoint(event.position, camera)) {
    if (m_HandleRect->ScreenToLocal(event.position, camera, local))
      grip_ = local - m_HandleRect->GetRect().Center();
  } else {
    Follow(event);
  }
}

void SlidingControl::OnDrag(PointerEvent& event) {
  if (IsActiveAndEnabled() && IsInteractable()) Follow(event);
}

void SlidingControl::Follow(const PointerEvent& event) {
  RectTransform* track = Track();
  Vector2 local;
  if (!track || !track->ScreenToLocal(event.position, event.PressCamera(), local)) return;
  int axis = IsVertical() ? kVertical : kHorizontal;
  Rect rect = track->GetRect();
  Vector2 size = rect.Size(), at = local - grip_ - Vector2(rect.x, rect.y);
  // On a track 200 long a handle of 0.2 leaves 160 free, and a finger at 100 without grip gives
  // (100 - 20) / 160 = 0.5. A handle that fills the track leaves nothing to divide by.
  float free = size[axis] * (1 - HandleShare());
  if (free <= 0) return;
  float share = Clamp01((at[axis] - size[axis] * HandleShare() / 2) / free);
  SetShare(IsReversed() ? 1 - share : share);
}

// --- Slider

void Slider::Fields(FieldVisitor& f) {
  SlidingControl::Fields(f);
  f("m_FillRect", m_FillRect);
  f("m_MinValue", m_MinValue);
  f("m_MaxValue", m_MaxValue);
  f("m_WholeNumbers", m_WholeNumbers);
  f("m_Value", m_Value);
  f("m_OnValueChanged", OnValueChanged);
  f.Operation("SetValue", this, &Slider::SetValue);
}

// Rounds here too, since Fields hands the visitor m_Value itself, past the rounding in Set.
float Slider::Value() const { return m_WholeNumbers ? std::round(m_Value) : m_Value; }

void Slider::SetMaxValue(float value) {
  m_MaxValue = value;
  Set(m_Value, true);
  // Set returns early when the value stays the same, yet its share has changed: 5 in 0..10 is 0.5,
  // in 0..20 only 0.25.
  ShowShare();
}
void Slider::SetWholeNumbers(bool whole) {
  m_WholeNumbers = whole;
  Set(m_Value, true);
  ShowShare();
}
void Slider::SetFillRect(Ref<RectTransform> rect) {
  m_FillRect = std::move(rect);
  ShowShare();
}

void Slider::Set(float value, bool tell) {
  value = Clamp(value, m_MinValue, m_MaxValue);
  if (m_WholeNumbers) value = std::round(value);
  if (value == m_Value) return;
  m_Value = value;
  ShowShare();
  if (tell) OnValueChanged(m_Value);
}

// Without a handle the fill's parent serves, so a slider with just a fill can still be dragged.
RectTransform* Slider::Track() const {
  if (RectTransform* track = SlidingControl::Track()) return track;
  return m_FillRect ? RectTransform::Of(m_FillRect->Owner().Parent()) : nullptr;
}

void Slider::ShowShare() {
  SlidingControl::ShowShare();
  if (m_FillRect) Stretch(*m_FillRect, 0, Share());
}

// --- Scroll bar

void Scrollbar::Fields(FieldVisitor& f) {
  SlidingControl::Fields(f);
  f("m_Value", m_Value);
  f("m_Size", m_Size);
  f("m_OnValueChanged", OnValueChanged);
}

void Scrollbar::SetSize(float size) {
  m_Size = Clamp01(size);
  ShowShare();
}

void Scrollbar::Set(float value, bool tell) {
  if (value == m_Value) return;
  // Kept as given, while Value() clamps it: content pulled past its end can hand in 1.1, which is
  // shown and read as 1.
  m_Value = value;
  ShowShare();
  if (tell) OnValueChanged(Value());
}

}  // namespace engine
