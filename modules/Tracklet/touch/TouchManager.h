#pragma once
// Offers what fingers do to everything that feels it, the highest priority first, until one has taken it.
// Each decides by itself whether a touch concerns it.
#include <cstdint>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tracklet {

enum class TouchPriority : int32_t {
  Default = 1,
  ScreenWideEvents,
  TrainControls,
  GUIControls,
  HighestPriority
};

// What fingers do, in pixels from the bottom left. True: it is taken and goes no further. The ones without a
// finger are gestures of the whole hand: one drag on the screen is told as both.
class TouchHandler {
 public:
  using Vector2 = engine::Vector2;
  virtual ~TouchHandler() = default;
  virtual bool OnFingerDown(int /*finger*/, Vector2 /*position*/) { return false; }
  virtual bool OnFingerUp(int /*finger*/, Vector2 /*position*/, float /*secondsHeld*/) { return false; }
  virtual bool OnFingerMoveBegin(int /*finger*/, Vector2 /*position*/) { return false; }
  virtual bool OnFingerMove(int /*finger*/, Vector2 /*position*/) { return false; }
  virtual bool OnFingerMoveEnd(int /*finger*/, Vector2 /*position*/) { return false; }
  virtual bool OnFingerDragBegin(int /*finger*/, Vector2 /*position*/, Vector2 /*start*/) { return false; }
  virtual bool OnFingerDragMove(int /*finger*/, Vector2 /*position*/, Vector2 /*delta*/) { return false; }
  virtual bool OnFingerDragEnd(int /*finger*/, Vector2 /*position*/) { return false; }
  virtual bool OnTap(Vector2 /*position*/) { return false; }
  virtual bool OnDragStart(Vector2 /*start*/) { return false; }
  virtual bool OnDragMove(Vector2 /*position*/, Vector2 /*delta*/) { return false; }
  virtual bool OnDragEnd(Vector2 /*position*/) { return false; }
  virtual bool OnPinchMove(Vector2 /*first*/, Vector2 /*second*/, float /*delta*/) { return false; }
};

// Tells taps, drags and pinches apart. Fingers that came down on a button of the canvas belong to that
// button.
class FingerGestures {
 public:
  void Update(TouchHandler& to);

 private:
  struct Finger {
    int index;
    engine::Vector2 start, position;
    double since;
    bool moving = false, dragging = false;
  };
  void Down(TouchHandler& to, int index, engine::Vector2 position);
  void Move(TouchHandler& to, Finger& finger, engine::Vector2 position);
  void Up(TouchHandler& to, const Finger& finger);
  void Pinch(TouchHandler& to);
  std::vector<Finger> fingers_;
  int dragger_ = -1;  // the finger whose drag is the hand's
  float gap_ = 0;
};

class TouchManager final : public engine::Component, private TouchHandler {
 public:
  static engine::Ref<TouchManager> Instance();  // none outside the game
  static void AddListener(TouchPriority priority, TouchHandler* listener);
  static void RemoveListener(const TouchHandler* listener);
  void OnFrame() override { gestures_.Update(*this); }

 private:
  struct TouchListener {
    engine::Ref<TouchHandler> go;
    TouchPriority priority;
  };
  // Handlers may add and remove listeners, so the list is read afresh at each step.
  template <class... P, class... A>
  bool Offer(bool (TouchHandler::*handler)(P...), A... arguments) {
    for (size_t i = 0; i < listeners_.size(); ++i)
      if (TouchHandler* listener = listeners_[i].go.Get(); listener && (listener->*handler)(arguments...))
        return true;
    return false;
  }
  bool OnFingerDown(int f, Vector2 p) override { return Offer(&TouchHandler::OnFingerDown, f, p); }
  bool OnFingerUp(int f, Vector2 p, float held) override {
    return Offer(&TouchHandler::OnFingerUp, f, p, held);
  }
  bool OnFingerMoveBegin(int f, Vector2 p) override { return Offer(&TouchHandler::OnFingerMoveBegin, f, p); }
  bool OnFingerMove(int f, Vector2 p) override { return Offer(&TouchHandler::OnFingerMove, f, p); }
  bool OnFingerMoveEnd(int f, Vector2 p) override { return Offer(&TouchHandler::OnFingerMoveEnd, f, p); }
  bool OnFingerDragBegin(int f, Vector2 p, Vector2 start) override {
    return Offer(&TouchHandler::OnFingerDragBegin, f, p, start);
  }
  bool OnFingerDragMove(int f, Vector2 p, Vector2 delta) override {
    return Offer(&TouchHandler::OnFingerDragMove, f, p, delta);
  }
  bool OnFingerDragEnd(int f, Vector2 p) override { return Offer(&TouchHandler::OnFingerDragEnd, f, p); }
  bool OnTap(Vector2 p) override { return Offer(&TouchHandler::OnTap, p); }
  bool OnDragStart(Vector2 start) override { return Offer(&TouchHandler::OnDragStart, start); }
  bool OnDragMove(Vector2 p, Vector2 delta) override { return Offer(&TouchHandler::OnDragMove, p, delta); }
  bool OnDragEnd(Vector2 p) override { return Offer(&TouchHandler::OnDragEnd, p); }
  bool OnPinchMove(Vector2 a, Vector2 b, float delta) override {
    return Offer(&TouchHandler::OnPinchMove, a, b, delta);
  }

  std::vector<TouchListener> listeners_;
  FingerGestures gestures_;
  static inline engine::Ref<TouchManager> instance_;
};

}  // namespace Tracklet
