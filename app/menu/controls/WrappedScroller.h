#pragma once
// The row of icons: can be dragged and flung, coasts to rest, and goes round and round when it is wider than
// the screen. Its owner steps it once a frame. It stands at the world's origin, unscaled.
//
// A looping row repeats its items in copies, and jumps by one width so that it never ends. The originals soon
// lie out of sight: what shall be seen of an icon happens on OnScreen(), the copy of it that is there.
#include <vector>

#include "app/menu/controls/ScrollerItem.h"

namespace VornaletBundle {

enum class WrappingState { Disabled, NonLooping, Looping };

class WrappedScroller : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;  // throws its items away

  engine::Event<engine::SceneObject*> WasTapped;  // the original's content

  // Owns the objects from now on.
  void SetItems(const std::vector<engine::Ref<engine::SceneObject>>& contents);
  void Clear();
  void Select(engine::SceneObject* content, bool animated);
  void UpdateWrappedScroller();

  // Scrolls an icon into view after a delay; the callback comes when the row is at rest.
  void PlayScrollingAnimation(engine::SceneObject* content, engine::Action onCompleted);
  void SetScrollAnimationDelayTime(float delay) { m_ScrollingAnimationDelayTime = delay; }
  void ResetScrollAnimationDelayTime() { m_ScrollingAnimationDelayTime = m_ScrollingAnimationDelay; }

  bool IsGrabbed() const { return !m_Touch.expired(); }
  WrappingState CurrentWrappingState() const { return m_CurrentWrappingState; }
  float ScrollPosition() const;
  float ScrollVelocity() const { return m_ScrollVelocity; }
  // The item that shows this content where it can be seen; the nearest one when none can.
  ScrollerItem* OnScreen(const engine::SceneObject* originalContent) const;
  bool IsOffScreen(const engine::SceneObject* originalContent) const;
  // Every item with its middle on the screen, from left to right.
  std::vector<ScrollerItem*> VisibleItems() const;

 private:
  using Item = engine::Ref<ScrollerItem>;
  ScrollerItem& Add(engine::SceneObject& content, engine::SceneObject* original);
  void GenerateWrapClones();
  void Layout();
  void SnapToTargets();
  void RecalcAllTargetScales();
  void SetScrollPosition(float position);
  float TotalCurrentWidth() const;
  float ScreenEdge(float viewportX) const;
  float Inset() const;
  float LowerLimit() const { return -(ScreenEdge(0) + Inset()); }
  float UpperLimit() const { return TotalCurrentWidth() - (ScreenEdge(1) - Inset()); }
  float DragResponse(float way) const;
  float RootX(const MirelTouch::Touch& touch) const;
  float WorldX(const ScrollerItem& item) const { return item.Owner().Position().x; }
  void ApplyDragging();
  void ApplyScrollingLimits();
  void CheckLoopingBounds();
  void TryFireAnimationCompleted();
  engine::Routine WaitForScrollingAnimation();
  void OnScrollerItemWasTapped(ScrollerItem* item);
  void OnDown(MirelTouch::TouchArea&, MirelTouch::Touch& touch);
  void OnUp(MirelTouch::TouchArea&, MirelTouch::Touch&) { m_Touch.reset(); }

  WrappingState m_PreferredWrappingState = WrappingState::Looping;
  engine::Ref<MirelCore::Layer> m_ScrollRootLayer;
  engine::Ref<engine::SceneObject> m_ItemPrefab;
  float m_ItemSpacing = 0.1f, m_SelectedItemScale = 1;
  bool m_IgnoreSelectedItemScale = false;
  engine::Ref<engine::Camera> m_Camera;
  float m_NoWrapAreaScreenEdgeInset = 0, m_NonLoopingScreenEdgeInset = 0, m_NonLoopingScrollBufferSize = 1;
  engine::Ref<MirelTouch::TouchAreaObserver> m_DragTouchAreaObserver;
  float m_DragResponse = 0.3f, m_DragDamping = 0.2f, m_NonDragDamping = 0.05f;
  float m_TetherStrength = 0, m_TetherDamping = 0;
  float m_ScrollingAnimationDelay = 1.4f, m_ScrollingAnimationSpeedMultiplier = 0.5f;

  std::vector<Item> m_ScrollerItems;  // the originals, then the copies, group by group
  size_t m_OriginalCount = 0;
  WrappingState m_CurrentWrappingState = WrappingState::Disabled;
  engine::Ref<engine::SceneObject> m_SelectedContent;  // an original's
  float m_ScrollVelocity = 0;
  std::weak_ptr<MirelTouch::Touch> m_Touch;  // the finger that holds the row
  float m_TouchScrollPosition = 0;           // the point of the row that it holds
  bool m_IsTethered = false;
  float m_TetheredPosition = 0;

  enum class Scrolling { No, Asked, Waiting, Playing } m_Scrolling = Scrolling::No;
  engine::Ref<engine::SceneObject> m_ScrollingTarget;
  engine::Action m_ScrollingAnimationCompletedAction;
  float m_ScrollingAnimationDelayTime = 0, m_ScrollingAnimationStartDelay = 0;
  engine::Listening heard_;
};

}  // namespace VornaletBundle
