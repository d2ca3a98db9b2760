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

  bool IsSpinning() const { return _isSpinning; }
  float GetCurrentSpinTime() const { return _currentSpinTime; }  // 0..1
  int GetSpinDirection() const { return _spinDir; }              // 1: the next song, -1: the one before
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
    float GetNormalizedRotationValue() const { return _angle / maxRotation; }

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
    float _angle = 0, _angleTarget = 0;
  };
  void Spin(int direction);
  float Swipe(TouchAxis axis) const;  // of the last frame, as a share of the screen
  Quaternion SpinRotation(float seconds);

  std::vector<RotationBehaviour> rotationBehaviours;
  Curve spinCurve = Curve::Ease(0, 1080);  // degrees, over the time of a spin
  float spinSwipeThreshold = 0.2f, spinRotationThreshold = 0.8f, spinTimeLength = 1;
  TouchAxis touchSwipeAxis = TouchAxis::Horizontal;
  Vector3 swipeAxis{0, 1, 0}, _spinAxis, _prevTouchPosition;
  Quaternion _initLocalRotation;
  float _currentSpinTime = 0;
  int _spinDir = 0;
  bool _isSpinning = false, _returnOnTapOrSpin = false, _didSwipe = false;
};
inline std::span<const engine::EnumName> EnumNames(InteractionInstrumentSpin::TouchAxis) {
  static constexpr engine::EnumName names[] = {{"Horizontal", 0}, {"Vertical", 1}};
  return names;
}

// A stitch or a string of goo: fixed at one end, pinned at the other. Released, it slides back to its root.
class StitchJoints {
 public:
  void Fields(engine::FieldVisitor& f);
  void Initialize(const BasementMonsterBoneHookup& bones, engine::SceneObject& stitchTargetParent,
                  float releaseSpeed, float extraReleaseTime, engine::Ref<engine::ParticleSystem> particles);
  void StitchLateUpdate(float seconds);
  void SetRendererEnabled(bool enabled) const { _root->SetLocalScale(enabled ? 1 : 0.001f); }
  void StitchRelease(bool unparent);
  void StitchBack() { _stitchReleased = false; }
  void SetExtraReleaseTime(float seconds) { _extraReleaseTime = seconds; }

 private:
  std::string stitchRootName, stitchEndName;
  bool isAlwaysSeen = true;
  engine::Ref<engine::SceneObject> _root, _end, _target;
  engine::Ref<engine::ParticleSystem> _releaseParticles;
  bool _stitchReleased = false, _unparent = false, _hangsLoose = false;
  float _stitchReleaseTime = 0, _extraReleaseTime = 0, _releaseSpeed = 1;
};

class InteractionInstrumentTopHead : public InteractionInstrument {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Initialize(BasementMonster& monster) override;
  void OnTouchStart() override;
  void OnTouchEnd() override;
  void FrameLateUpdate(float seconds) override;
  bool IsDislocated() const { return _dislocated; }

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

  Vector3 _previousTouchWorldPos, _touchRepositioningWorld;
  bool _dislocated = false, _brainStringsAreReleased = false;
  float openFor_ = 0;
};

}  // namespace Creakhall
