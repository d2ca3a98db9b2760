#pragma once
// The promotion's list: it scrolls while a finger is on it, and once it has slowed down, the entry in the
// middle of the screen moves to the very middle.
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "framework/play/touch/TouchArea.h"

namespace MirelProductPromo {

// On each entry that can be in the middle.
class ProductPromoFocusComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_FocusAreaSizePercent", m_FocusAreaSizePercent); }
  float HalfHeight() const;
  float LocalYPosition() const { return Owner().LocalPosition().y; }

 private:
  float m_FocusAreaSizePercent = 1;  // the share of its height that counts
};

class ProductPromoScrollViewTouchAreaObserver : public engine::Component,
                                                public MirelTouch::ITouchAreaObserver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { m_ScrollRect->SetVertical(false); }
  void OnTouchDown(MirelTouch::TouchArea& area, MirelTouch::Touch& touch) override;
  void OnTouchUp(MirelTouch::TouchArea& area, MirelTouch::Touch& touch) override;
  engine::Event<> OnScrollRectStopped;  // some time after the finger was lifted
  bool IsTouching() const { return m_IsTouching; }

 private:
  engine::Routine RunWaitingToStop();
  engine::Ref<engine::ScrollRect> m_ScrollRect;
  float m_ScrollStopMagnitude = 50;  // units a second
  bool m_IsTouching = false;
  engine::Routine m_WaitingToStopCoroutine;
};

class ProductPromoFocusTouchAreaObserver : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnScrollRectStopped();

 private:
  void RecenterToFocusPoint(engine::Vector2 anchoredPosition);
  engine::Routine RunRecenterToFocusPoint(engine::Vector2 anchoredPosition);
  engine::Ref<engine::ScrollRect> m_ScrollRect;
  engine::Ref<engine::RectTransform> m_ContentTransform;  // its pivot at its top, the entries below it
  engine::Ref<engine::RectTransform> m_CanvasTransform;
  std::vector<engine::Ref<ProductPromoFocusComponent>> m_FocusComponents;
  float m_FocusAnimationLength = 0.5f;
  engine::Curve m_FocusAnimationCurve;
  engine::Ref<ProductPromoScrollViewTouchAreaObserver> m_ProductPromoScrollViewTouchAreaObserver;
  engine::Routine m_RecenterToFocusPointCoroutine;
};

}  // namespace MirelProductPromo
