#pragma once
// Gives an object a region that can be touched, and tells the observers on the same object what happens in
// it.
#include <vector>

#include "engine/render/Camera.h"
#include "engine/scene/Component.h"
#include "framework/play/touch/Touch.h"

namespace MirelTouch {

class TouchArea;

class ITouchAreaObserver {
 public:
  virtual ~ITouchAreaObserver() = default;
  virtual void OnTouchCancelled(TouchArea&, Touch&) {}
  virtual void OnTouchDown(TouchArea&, Touch&) {}
  virtual void OnTouchEnter(TouchArea&, Touch&) {}  // came down elsewhere and slid in
  virtual void OnTouchExit(TouchArea&, Touch&) {}
  virtual void OnTouchUp(TouchArea&, Touch&) {}  // wherever it is lifted: ask HitTest and IsTap for a press
};

class TouchArea : public engine::Component, public IUnboundSingleTouchObserver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnReset() override { UseRendererBounds = true; }
  void OnEnable() override { Register(); }
  void OnDisable() override;

  engine::Ref<engine::Camera> Camera;  // none: only areas that are touched anywhere can be hit
  bool UseUnboundTouches = false;      // touches that began elsewhere may slide in
  bool DetectTouchExit = false;
  bool TouchAnywhere = false;
  bool UseRendererBounds = false;  // the region is what is drawn below RendererSearchRoot (or this object)
  engine::Ref<engine::SceneObject> RendererSearchRoot;
  engine::Vector2 Center, Extents;  // else this rectangle, in the object's own space

  int Priority() const { return m_Priority; }
  void SetPriority(int priority);
  bool PassTouchesThrough() const { return m_PassTouchesThrough; }
  void SetPassTouchesThrough(bool pass);

  engine::Bounds Bounds() const;  // in the world, flat
  void MatchRendererBounds();
  virtual bool HitTest(engine::Vector2 screenPoint) const;
  bool HitTest(const Touch& touch) const { return HitTest(touch.Position()); }

  bool OnTouchBegan(Touch& touch) override;
  void OnTouchMoved(Touch& touch) override;
  void OnTouchEnded(Touch& touch) override;
  void OnTouchCancelled(Touch& touch) override;
  bool OnUnboundTouchMoved(Touch& touch) override;

 private:
  void Register();
  void Tell(void (ITouchAreaObserver::*what)(TouchArea&, Touch&), Touch& touch);
  int m_Priority = 0;
  bool m_PassTouchesThrough = false;
};

// Hands the events on to whoever set the callbacks.
class TouchAreaObserver : public engine::Component, public ITouchAreaObserver {
 public:
  using Delegate = engine::Event<TouchArea&, Touch&>;
  Delegate TouchCancelledDelegate, TouchDownDelegate, TouchEnterDelegate, TouchExitDelegate, TouchUpDelegate;

  void OnTouchCancelled(TouchArea& a, Touch& t) override {
    if (Enabled()) TouchCancelledDelegate(a, t);
  }
  void OnTouchDown(TouchArea& a, Touch& t) override {
    if (Enabled()) TouchDownDelegate(a, t);
  }
  void OnTouchEnter(TouchArea& a, Touch& t) override {
    if (Enabled()) TouchEnterDelegate(a, t);
  }
  void OnTouchExit(TouchArea& a, Touch& t) override {
    if (Enabled()) TouchExitDelegate(a, t);
  }
  void OnTouchUp(TouchArea& a, Touch& t) override {
    if (Enabled()) TouchUpDelegate(a, t);
  }
};

}  // namespace MirelTouch
