#pragma once
// Hands the fingers of each frame to all who registered, the most important first. Who takes a finger when it
// comes down keeps it until it lifts. Each scene's root has one system.
#include "engine/animation/Curve.h"
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/touch/TiTouch.h"

namespace Jiggum {

class TouchGesture;

enum TouchPriority : int32_t {
  ZERO = 0,
  WORLD = 1,
  CHARACTERS = 2,
  INVENTORY = 3,
  GUI = 4,
  GUI_OVERLAY = 5,
  GUI_OVERLAY_FRONT = 6,
};

// Something that reacts to fingers, through its gestures. The condition says which ones are its own; without
// one all are.
class TouchReceiver {
 public:
  using TouchCondition = engine::Delegate<bool(const TiTouch&)>;
  explicit TouchReceiver(int priority, TouchCondition condition = {}, bool autoStart = true);
  ~TouchReceiver();
  TouchReceiver(const TouchReceiver&) = delete;

  void Enable();
  void Disable();
  int Priority() const { return priority_; }
  bool Accepts(const TiTouch& touch) const { return !condition_ || condition_(touch); }
  void AddGesture(TouchGesture& gesture) { gestures_.push_back(&gesture); }
  void RemoveGesture(TouchGesture& gesture) { std::erase(gestures_, &gesture); }

  void OnInput(const TouchList& touches);
  void Tick();
  void ReleaseAll();

 private:
  int priority_;
  TouchCondition condition_;
  bool active_ = false;
  std::vector<TouchGesture*> gestures_;
};

// A finger that draws by itself, for the tutorial. The curves say how far it has come along x and y.
class FakeTouch {
 public:
  FakeTouch(engine::Vector2 startPosition, engine::Vector2 endPosition, engine::Curve xCurve,
            engine::Curve yCurve, double startTime, float duration)
      : startPosition_(startPosition),
        endPosition_(endPosition),
        xCurve_(std::move(xCurve)),
        yCurve_(std::move(yCurve)),
        startTime_(startTime),
        duration_(duration) {}
  void Update(double now);
  bool HasFinished() const { return hasStopped_ || IsCanceled(); }
  bool IsCanceled() const { return touch_ && (touch_->IsCanceled() || touch_->IsReleased()); }
  const TouchRef& GetTouch() const { return touch_; }

 private:
  engine::Vector2 PositionAt(double now) const;
  engine::Vector2 startPosition_, endPosition_;
  engine::Curve xCurve_, yCurve_;
  double startTime_, actualStartTime_ = 0;
  float duration_, actualDuration_ = 0;
  bool hasStarted_ = false, hasStopped_ = false;
  TouchRef touch_;
};

class TouchInputSystem : public SubComponent {
 public:
  static inline TouchInputSystem* system = nullptr;  // of the scene that is open
  ~TouchInputSystem() override;

  void Init() override;
  void Tick() override;

  void AddReceiver(TouchReceiver& receiver);
  void RemoveReceiver(TouchReceiver& receiver);
  const TiTouch* AnyTouch() const;  // one that is held

  bool IsRunning() const { return running_; }
  void Deactivate();  // lets go of all fingers; none come until Reactivate
  void Reactivate() { running_ = true; }
  void OnApplicationPause(bool pause);
  void ReleaseAll();
  void ReleaseTouch(const TouchRef& touch);

  // Only fingers that were added count until the mode ends.
  void EnterFakeTouchMode() { SetFakeTouchMode(true); }
  void ExitFakeTouchMode() { SetFakeTouchMode(false); }
  void AddFakeTouch(FakeTouch touch) { fakeTouches_.push_back(std::move(touch)); }

  // The first finger that is free for the receiver, in that state, and accepted by it.
  static TouchRef FilterTouch(const TouchList& touches, const TouchReceiver& receiver, TiTouchState state,
                              bool useUsedTouches = false, const TiTouch* ignoreTouch = nullptr);
  // Takes all others, so that nobody below gets them.
  static void EatAdditionalTouches(const TouchList& touches, const TouchReceiver& receiver,
                                   TiTouchState state);

 private:
  void SetFakeTouchMode(bool fake);
  bool ReadSources(bool allowNewTouches);
  bool ReadDevice(bool allowNewTouches);
  bool ReadFakeTouches();
  void CancelSources();

  std::vector<TouchReceiver*> receivers_;  // by falling priority
  TouchList activeTouches_, tracked_;      // of this frame; those of the device that are down
  std::vector<FakeTouch> fakeTouches_;
  bool running_ = true, fakeMode_ = false, releaseUpdate_ = false;
  int modeFrames_ = -1;  // until a change of the mode counts
};

}  // namespace Jiggum
