#pragma once
// A view on a larger content that fingers push around. It coasts when let go, and springs back from its ends.
#include "engine/ui/AuthoredEvent.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UiComponent.h"

namespace engine {

class Scrollbar;

enum class MovementType : uint8_t { kUnrestricted, kElastic, kClamped };

class ScrollRect : public UiComponent,
                   public IInitializePotentialDragHandler,
                   public IBeginDragHandler,
                   public IDragHandler,
                   public IEndDragHandler,
                   public IScrollHandler {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override;

  Ref<RectTransform> Content() const { return m_Content; }
  void SetContent(Ref<RectTransform> content) { m_Content = std::move(content); }
  Ref<RectTransform> Viewport() const { return m_Viewport; }  // none: the own rectangle
  bool Horizontal() const { return m_Horizontal; }
  void SetHorizontal(bool scrolls) { m_Horizontal = scrolls; }
  bool Vertical() const { return m_Vertical; }
  void SetVertical(bool scrolls) { m_Vertical = scrolls; }
  MovementType Movement() const { return m_MovementType; }
  void SetMovement(MovementType type) { m_MovementType = type; }
  void SetInertia(bool inertia) { m_Inertia = inertia; }

  // Units a second.
  Vector2 Velocity() const { return velocity_; }
  void SetVelocity(Vector2 velocity) { velocity_ = velocity; }
  void StopMovement() { velocity_ = {}; }
  bool IsDragging() const { return dragging_; }

  // (0, 0) shows the content's lower left corner, (1, 1) the upper right one. Content that fits whole is at
  // its left and at its top.
  Vector2 NormalizedPosition() const;
  void SetHorizontalNormalizedPosition(float position) { SetNormalized(kHorizontal, position); }
  float VerticalNormalizedPosition() const { return NormalizedPosition().y; }
  void SetVerticalNormalizedPosition(float position) { SetNormalized(kVertical, position); }

  // Whenever the content moved, also when code moved it. Tells the normalised position.
  AuthoredEvent<Vector2> OnValueChanged;

  void SetHorizontalScrollbar(Ref<Scrollbar> bar);
  void SetVerticalScrollbar(Ref<Scrollbar> bar);

  void OnInitializePotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnScroll(PointerEvent& event) override;

 private:
  RectTransform& View() const;
  // The content in the view's space, at least as large as the view.
  Rect ContentIn(const Rect& view) const;
  // The way back into the view if the content were moved by so much.
  Vector2 Overshoot(Vector2 moved) const;
  void MoveTo(Vector2 anchoredPosition);
  void SetNormalized(Axis axis, float position);
  void Coast(float seconds);
  void ShowInScrollbars();
  void OnHorizontalScrollbar(float value) { SetNormalized(kHorizontal, value); }
  void OnVerticalScrollbar(float value) { SetNormalized(kVertical, value); }

  Ref<RectTransform> m_Content, m_Viewport;
  bool m_Horizontal = true, m_Vertical = true, m_Inertia = true;
  MovementType m_MovementType = MovementType::kElastic;
  float m_Elasticity = 0.1f;          // seconds that springing back takes, about
  float m_DecelerationRate = 0.135f;  // the share of the speed left after a second
  float m_ScrollSensitivity = 60;     // units a step of the wheel
  Ref<Scrollbar> m_HorizontalScrollbar, m_VerticalScrollbar;

  Vector2 velocity_;
  Listening horizontalHeard_, verticalHeard_;
  bool dragging_ = false, wheeled_ = false;
  Vector2 dragStart_, contentStart_;  // the finger in the view, and the content's anchored position
  Vector2 lastPosition_;
  Rect lastView_, lastContent_;
};

}  // namespace engine
