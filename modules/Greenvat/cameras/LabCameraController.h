/*
 * Declares the states that decide who moves the room camera, and the record of a temporary follow.
 * Outside code names the fixed place, queues follows or asks for a pause, and Tick acts on these
 * requests in later frames. All waiting times are compared with now_, which Tick alone advances.
 */
#pragma once
// Who the view of the lab follows: the plant at hand, for a while something else, or a finger.
#include <deque>

#include "modules/Greenvat/cameras/LabCamera.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class LabCameraController : public UpdateManagedBehaviour,
                            public ISetuppable,
                            public ITickable,
                            public ITouchReceiver {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Place = engine::Ref<engine::SceneObject>;
  enum class State { TemporaryFollowing, Following, Panning, PanFollowing, Waiting };
  struct TemporaryFollow {
    Place transform;
    float duration = 0;  // there, once it was reached
    Vector2 offset;
    float zOffset = 0;
    engine::Delegate<void(bool)> onComplete;  // with false when a finger has ended it
    engine::Action onReachedTarget;
    // Set from the controller's clock on arrival; it means nothing while hasReachedTarget is
    // false.
    float startTime = 0;
    bool hasReachedTarget = false;
  };
  void Fields(engine::FieldVisitor& f) override { f("labCamera", labCamera), f("offset", offset); }
  void Setup() override;
  int GetPriortyLevel() const override { return -1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 1; }

  void SetFixedCameraFollow(const Place& place);
  const Place& GetFixedCameraFollow() const { return fixedFollow_; }
  // Only queues. The follow begins when Tick next runs in Following, so a pause or a finger holds
  // it back, and leaving a running temporary follow discards it with onComplete(false).
  void QueueTemporaryCameraFollow(TemporaryFollow follow) { followQueue_.push_back(std::move(follow)); }
  void ForceFollow(float delay = 0);
  // The camera waits at least duration, but no longer than maxDuration unless that is negative.
  void StallCamera(float duration, float maxDuration = -1);
  void SetPanFollowing(const Place& place);
  bool IsTemporaryFollowing() const { return state_ == State::TemporaryFollowing; }
  State GetState() const { return state_; }
  bool locksPan = false;

 private:
  void TransitionToState(State state);
  void Follow();
  void FollowForAWhile();
  void StartNextFollow();
  void EndCurrentFollow(bool didComplete);
  void Wait();

  engine::Ref<LabCamera> labCamera;
  Vector2 offset{0, 4};  // above the feet of whom it follows
  State state_ = State::Following;
  Place fixedFollow_, panTargetFollow_;
  std::deque<TemporaryFollow> followQueue_;
  // Filled while state_ is TemporaryFollowing; FollowForAWhile reads it without a check.
  std::optional<TemporaryFollow> currentTemporaryFollow_;
  HeldTouch panState_;
  // The -100 puts the last release far in the past, so that the first wait doesn't take itself for
  // a glide.
  float now_ = 0, lastTouchReleasedTime_ = -100, delayDuration_ = 0, maxDelayDuration_ = -1,
        delayStartTime_ = 0;
};

}  // namespace Greenvat
