#pragma once
// Handles that a finger moves along a track.
#include "engine/ui/AuthoredEvent.h"
#include "engine/ui/Selectable.h"

namespace engine {

class RectTransform;

// From the end with the lowest value to the other.
enum class SlideDirection : uint8_t { kLeftToRight, kRightToLeft, kBottomToTop, kTopToBottom };

// What sliders and scroll bars share: the handle fills a share of the rectangle that it lies in.
class SlidingControl : public Selectable, public IInitializePotentialDragHandler, public IDragHandler {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnLoaded() override;

  SlideDirection Direction() const { return m_Direction; }
  void SetDirection(SlideDirection direction);
  void SetHandleRect(Ref<RectTransform> rect);

  void OnPointerDown(PointerEvent& event) override;
  void OnInitializePotentialDrag(PointerEvent& event) override { event.useDragThreshold = false; }
  void OnDrag(PointerEvent& event) override;

 protected:
  virtual float Share() const = 0;                 // where the handle is, 0..1
  virtual void SetShare(float share) = 0;          // a finger moved it there
  virtual float HandleShare() const { return 0; }  // how much of the track it covers
  virtual RectTransform* Track() const;
  virtual void ShowShare();

  bool IsVertical() const { return m_Direction >= SlideDirection::kBottomToTop; }
  bool IsReversed() const {
    return m_Direction == SlideDirection::kRightToLeft || m_Direction == SlideDirection::kTopToBottom;
  }
  // Fills a part of the track, seen from its low end, and all of its breadth.
  void Stretch(RectTransform& rect, float from, float to) const;

 private:
  void Follow(const PointerEvent& event);
  SlideDirection m_Direction = SlideDirection::kLeftToRight;
  Ref<RectTransform> m_HandleRect;
  Vector2 grip_;  // from the handle's middle to the finger that took it
};

class Slider : public SlidingControl {
 public:
  void Fields(FieldVisitor& f) override;
  float Value() const;
  void SetValue(float value) { Set(value, true); }
  void SetValueSilently(float value) { Set(value, false); }
  float NormalizedValue() const { return InverseLerp(m_MinValue, m_MaxValue, Value()); }
  void SetNormalizedValue(float share) { SetValue(Lerp(m_MinValue, m_MaxValue, share)); }
  float MinValue() const { return m_MinValue; }
  void SetMaxValue(float value);
  void SetWholeNumbers(bool whole);
  // Filled from the low end up to the handle.
  void SetFillRect(Ref<RectTransform> rect);
  AuthoredEvent<float> OnValueChanged;

 protected:
  float Share() const override { return NormalizedValue(); }
  void SetShare(float share) override { SetNormalizedValue(share); }
  RectTransform* Track() const override;
  void ShowShare() override;

 private:
  void Set(float value, bool tell);
  float m_MinValue = 0, m_MaxValue = 1, m_Value = 0;
  bool m_WholeNumbers = false;
  Ref<RectTransform> m_FillRect;
};

class Scrollbar : public SlidingControl {
 public:
  void Fields(FieldVisitor& f) override;
  float Value() const { return Clamp01(m_Value); }
  void SetValue(float value) { Set(value, true); }
  void SetValueSilently(float value) { Set(value, false); }
  float Size() const { return m_Size; }  // how much of the track the handle covers
  void SetSize(float size);
  AuthoredEvent<float> OnValueChanged;

 protected:
  float Share() const override { return Value(); }
  void SetShare(float share) override { SetValue(share); }
  float HandleShare() const override { return m_Size; }

 private:
  void Set(float value, bool tell);
  float m_Value = 0, m_Size = 0.2f;
};

}  // namespace engine
