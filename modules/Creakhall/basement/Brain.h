#pragma once
// The top of the monster's head is sewn on. Lifted far enough its stitches let go, and the brain under it can
// be reached: twisted, it bends the pitch of everything; spun round, it calls another song.
#include "engine/particles/ParticleSystem.h"
#include "modules/Creakhall/basement/Instruments.h"

namespace Creakhall {

class InteractionInstrumentSpin : public InteractionInstrument {
 public:
  enum class TouchAxis { Horizontal, Vertical };
  void Fields(engine::FieldVisitor& f) override;
  void Initialize(BasementMonster& monster) override;
  void OnTouchStart() override;
  void OnTouchEnd() override;
  void FrameLateUpdate(float seconds) override;

  bool IsSpinning() const { return isSpinning_; }
  float GetCurrentSpinTime() const { return currentSpinTime_; }  // 0..1
  int GetSpinDirection() const { return spinDir_; }              // 1: the next song, -1: the one before
  bool canSpin = true;  // not until the song that it called has begun

 protected:
  void OnTap() override;

 private:
  using Quaternion = engine::Quaternion;
  // One way in which it can be twisted.
  struct RotationBehaviour {
    void Fields(engine::FieldVisitor& f);
    Quaternion TouchRotation(Vector2 touchDelta, float seconds);
    Quaternion IdleRotation(bool forceReturnByTap, float seconds);
    float GetNormalizedRotationValue() const { return angle_ / maxRotation; }

    TouchAxis touchAxis = TouchAxis::Horizontal;
    Vector3 rotationAxis{0, 0, 1};
    float speed = 10, smoothing = 14;  // degrees for each unit of the finger's way
    bool clamp = false;
    Curve clampCurve{"linear -70:0 0:1 70:0"};  // over the angle: how easily it goes on
    float maxRotation = 45;
    bool alwaysReturnToInitialPosition = true, returnOnTap = false;
    float returnSpeed = 10;
    bool setsInstrumentValue = false;

   private:
    float angle_ = 0, angleTarget_ = 0;
  };
  void Spin(int direction);
  float Swipe(TouchAxis axis) const;  // of the last frame, as a share of the screen
  Quaternion SpinRotation(float seconds);

  std::vector<RotationBehaviour> rotationBehaviours;
  Curve spinCurve = Curve::Ease(0, 1080);  // degrees, over the time of a spin
  float spinSwipeThreshold = 0.2f, spinRotationThreshold = 0.8f, spinTimeLength = 1;
  TouchAxis touchSwipeAxis = TouchAxis::Horizontal;
  Vector3 swipeAxis{0, 1, 0}, spinAxis_, prevTouchPosition_;
  Quaternion initLocalRotation_;
  float currentSpinTime_ = 0;
  int spinDir_ = 0;
  bool isSpinning_ = false, returnOnTapOrSpin_ = false, didSwipe_ = false, hasPulled_ = false;
};

// A stitch or a string of goo: fixed at one end, pinned at the other. Released, it slides back to its root.
class StitchJoints {
 public:
  void Fields(engine::FieldVisitor& f);
  void Initialize(const BasementMonsterBoneHookup& bones, engine::SceneObject& stitchTargetParent,
                  float releaseSpeed, float extraReleaseTime, engine::Ref<engine::ParticleSystem> particles);
  void StitchLateUpdate(float seconds);
  void SetRendererEnabled(bool enabled) const { root_->SetLocalScale(enabled ? 1 : 0.001f); }
  void StitchRelease(bool unparent);
  void StitchBack() { stitchReleased_ = false; }
  void SetExtraReleaseTime(float seconds) { extraReleaseTime_ = seconds; }

 private:
  std::string stitchRootName, stitchEndName;
  bool isAlwaysSeen = true;
  engine::Ref<engine::SceneObject> root_, end_, target_;
  engine::Ref<engine::ParticleSystem> releaseParticles_;
  bool stitchReleased_ = false, unparent_ = false, hangsLoose_ = false;
  float stitchReleaseTime_ = 0, extraReleaseTime_ = 0, releaseSpeed_ = 1;
};

class InteractionInstrumentTopHead : public InteractionInstrument {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Initialize(BasementMonster& monster) override;
  void OnTouchStart() override;
  void OnTouchEnd() override;
  void FrameLateUpdate(float seconds) override;

 protected:
  void OnTap() override;

 private:
  // A bone that goes along with the lid in its own way, and wobbles when the lid comes off.
  struct MoveBone {
    void Fields(engine::FieldVisitor& f);
    void Wobble(float seconds);
    void Follow(const Vector3& way, float rate, float seconds) const;
    engine::Ref<BoneControllerObject> boneController;
    Curve repositionCurve{"0"}, dislocationWobble{"0"};
    float dislocationDuration = 1, dislocationT = 0, currentDislocationWobble = 0;
  };
  void Pull(float seconds);
  void FollowLid(float seconds);
  void LiftBones(float progress, float seconds);
  void StretchForehead(float lifted) const;
  void Fall(const Vector3& tapOffset, float seconds);
  void StartDislocation();
  void EndDislocation();
  void SetStrings(bool released);

  float repositionAmount = 1, horizontalMoveMultiplier = 0.5f, repositionClamp = 1,
        distanceToDislocate = 0.6f;
  Curve brainOverallScaleOnY{"1"};
  MoveBone knotBase, forehead, scalp, brain;
  engine::Ref<InteractionInstrumentSpin> brainInstrument;
  Curve foreheadStretchSquash{"0:0 1:0.2"};
  Vector3 tapMoveDirection{0, 1, 0};
  Curve tapCurve{"0:0 0.5:0.35 1:0"};
  float stitchesReleaseSpeed = 10, brainStringsReleaseSpeed = 6, staysOpen = 2;
  std::vector<StitchJoints> stitches, brainStrings;
  std::string snapBackAnimation;

  Vector3 previousTouchWorldPos_, touchRepositioningWorld_;
  bool dislocated_ = false, brainStringsAreReleased_ = false;
  float openFor_ = 0;
};

}  // namespace Creakhall
