#pragma once
// The monster's body is an instrument. Each part answers a finger, and how far it has been moved says how its
// music sounds. All places are in the monster's own space, in which it stands still.
#include "toolkit/motion/Spring.h"
#include "toolkit/touch/STTouch.h"

namespace Creakhall {

class InteractionInstrument {
 public:
  using Vector2 = engine::Vector2;
  InteractionInstrument(Vector2 home, float radius) : home_(home), radius_(radius) {}
  virtual ~InteractionInstrument() = default;

  virtual void OnTouchStart(Vector2 finger);
  virtual void OnTouchUpdate(Vector2 finger) { finger_ = finger; }
  virtual void OnTouchEnd();
  virtual void FrameLateUpdate(float seconds);
  virtual void BrainReset() {}  // another song begins

  void OnBeat() { beat_ = std::exchange(strongBeat_, !strongBeat_) ? 1 : 0.5f; }
  bool IsHeld() const { return held_; }
  virtual Vector2 At() const { return home_; }
  Vector2 Home() const { return home_; }
  float Scale() const { return 1 + grab_.value + (held_ ? 0 : 0.08f * beat_); }
  float DistanceTo(Vector2 finger) const { return engine::Distance(finger, At()) - radius_; }

  bool isAvailableForTouches = true;
  engine::Ref<Toolkit::STTouch> touch;

 protected:
  virtual void OnTap() {}
  Vector2 finger_;

 private:
  Vector2 home_;
  float radius_, heldFor_ = 0, beat_ = 0;
  Toolkit::Spring grab_;
  bool held_ = false, strongBeat_ = true;
};

// Pulled away from the face. Where it is left, it stays and goes on playing, but not at its farthest; a tap
// sends it home.
class InteractionInstrumentDrag : public InteractionInstrument {
 public:
  struct Reach {
    float repositionClamp = 1, touchDragMaxClamp = 2;  // as far as it plays louder; as far as it goes
    bool alwaysReturnToInitialPosition = false;
    Vector2 axes{1, 1};         // the movements that count
    bool onlyOutwards = false;  // the way that a tap moves it
  };
  InteractionInstrumentDrag(Vector2 home, float radius, Vector2 tapMoveDirection, const Reach& reach)
      : InteractionInstrument(home, radius), reach_(reach), tapMoveDirection_(tapMoveDirection) {}

  void OnTouchStart(Vector2 finger) override;
  void OnTouchUpdate(Vector2 finger) override;
  void FrameLateUpdate(float seconds) override;
  void BrainReset() override {
    returns_ = true;
    pull_ = {};
  }
  void Mirror(const InteractionInstrumentDrag& partner);  // does what that one does, on the other side

  Vector2 At() const override { return Home() + Vector2(x_.value, y_.value); }
  Vector2 Offset() const { return offset_; }
  float GetRepositionOverMaxClamp() const { return offset_.Length() / reach_.touchDragMaxClamp; }
  float Value() const { return engine::Clamp01(offset_.Length() / reach_.repositionClamp); }

 protected:
  void OnTap() override;
  const Reach reach_;

 private:
  void GoHome(Vector2 bounce, float k);
  Vector2 tapMoveDirection_, pull_, pullOnTouchStart_, offset_;
  Toolkit::Spring x_, y_;  // what is seen: it jiggles
  float tap_ = 0, tapSide_ = 1;
  bool returns_ = false;
};

class InteractionInstrumentNose : public InteractionInstrumentDrag {
 public:
  using InteractionInstrumentDrag::InteractionInstrumentDrag;
  void OnTouchEnd() override;
  void FrameLateUpdate(float seconds) override;
  float Flange() const { return flange_; }

 private:
  float flange_ = 0;
};

// Pulled far enough, it pops out and hangs on a string.
class InteractionInstrumentEye : public InteractionInstrumentDrag {
 public:
  using InteractionInstrumentDrag::InteractionInstrumentDrag;
  void OnTouchEnd() override;
  void FrameLateUpdate(float seconds) override;
  bool HasPoppedOut() const { return poppedOut_; }

 private:
  bool poppedOut_ = false;
};

// The brain. Twisted, it bends the pitch of everything; a swipe, a tap or a strong twist spins it round, and
// another song begins.
class InteractionInstrumentSpin : public InteractionInstrument {
 public:
  static constexpr float kSpinTime = 1;  // seconds
  using InteractionInstrument::InteractionInstrument;
  void OnTouchStart(Vector2 finger) override;
  void OnTouchUpdate(Vector2 finger) override;
  void OnTouchEnd() override;
  void FrameLateUpdate(float seconds) override;

  bool IsSpinning() const { return spinDir_ != 0; }
  float GetCurrentSpinTime() const { return spinTime_; }  // 0..1
  int GetSpinDirection() const { return spinDir_; }       // 1: the next song, -1: the one before
  float Angle() const;                                    // degrees, as it is seen
  float MasterPitch() const;

  bool canSpin = true;  // not until the song that it called has begun

 protected:
  void OnTap() override;

 private:
  void Spin(int direction);
  float angle_ = 0, angleTarget_ = 0, swipe_ = 0, spinTime_ = 0;
  int spinDir_ = 0;
};

// The skull's lid is sewn on. Lifted far enough, its stitches give way and the brain rises.
class InteractionInstrumentTopHead : public InteractionInstrument {
 public:
  InteractionInstrumentTopHead(Vector2 home, float radius, InteractionInstrumentSpin& brain)
      : InteractionInstrument(home, radius), brain_(brain) {
    brain_.isAvailableForTouches = false;
  }
  void OnTouchUpdate(Vector2 finger) override;
  void OnTouchEnd() override;
  void FrameLateUpdate(float seconds) override;
  Vector2 At() const override { return Home() + Vector2(0, lift_.value); }
  bool IsDislocated() const { return dislocated_; }
  float Lift() const { return lift_.value; }
  float BrainLift() const { return brainLift_.value; }

 protected:
  void OnTap() override { tap_ = 1; }

 private:
  static constexpr float kDistanceToDislocate = 0.6f, kMostPull = 1, kOpenLift = 0.7f;
  // One hand must do: so long it stays open for the finger that let go of it.
  static constexpr float kStaysOpen = 2;
  void EndDislocation();
  InteractionInstrumentSpin& brain_;
  Toolkit::Spring lift_, brainLift_;
  float pull_ = 0, tap_ = 0, openFor_ = 0;
  bool dislocated_ = false;
};

}  // namespace Creakhall
