/*
 * Declares four parts that share one tea machine: one carries the whole of it to a target, one
 * makes legs and body follow, one raises and aims the head, and one is the ball that fingers pull.
 * Other code steers them through small setters, which store a target, a flag or a clock, and reads
 * them back through getters. Each part has its own Tick, and legs and head have a LateTick as
 * well. Much of the motion is a float clock read through a curve of time:value keys, so the value
 * a clock starts with matters.
 */
#pragma once
// What the tea machine moves by itself: it walks on four legs whose feet stay where they stand, turns its
// head to the glasses, and has a soft ball on top that can be pulled.
#include "engine/particles/ParticleSystem.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Creakhall/topfloor/MagicObject.h"

namespace Creakhall {

// Named without its definition, so that this header doesn't need the machine's own; the parts
// reach it through their base class.
class TopFloorTeaMachine;
using TeaMachinePart = TopFloorMagicObjectSubComponent<TopFloorTeaMachine>;
using TeaObject = engine::Ref<engine::SceneObject>;

// Draws the whole machine to where it is to go.
class TopFloorTeaMachineLocomotion : public TeaMachinePart {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnResetMagicObject() override;
  // Raises the flag and no more: where to walk is given apart, by SetTarget or GoHome.
  void StartWalking() { canWalk_ = true; }
  bool CanWalk() const { return canWalk_; }
  void SetTarget(const Vector3& target) { target_ = target; }
  // Changes the target alone, so the machine isn't put back at once but has to travel there.
  void GoHome() { target_ = originalPosition_; }
  // Replaces what is left of an earlier pause and doesn't add to it: 1 after 3 leaves a pause of
  // 1.
  void StopWalkingFor(float seconds) { stopWalkingTimer_ = seconds; }
  const Vector3& Home() const { return originalPosition_; }
  float speed = 0;

 private:
  void Face(const Vector3& way, float seconds) const;
  float toTargetFactor = 200, speedDamp = 10, maxSpeed = 50;
  Vector3 target_, velocity_, originalPosition_;
  bool canWalk_ = false;
  float stopWalkingTimer_ = 0;
};

// Each leg keeps a place for its foot apart from the machine's transform, so the body can move on
// while the foot stands, and a step brings the two together again. Speed shortens both the step
// and the wait between steps: from 0.3 and 0.4 when standing to 0.16 and 0.12 at a speed of 1.6.
class TopFloorTeaMachineLegs : public TeaMachinePart {
 public:
  using Curve = engine::Curve;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnResetMagicObject() override;
  void Unfold(bool unfolded) { areLegsUnfolded_ = unfolded; }
  bool AreUnfolded() const { return areLegsUnfolded_; }
  const engine::SceneObject& FloorPivot() const { return *floorPivot; }
  // The low flag alone isn't enough: with folded legs, or a moving weight of 0, the answer is
  // false whatever the bobbing says.
  bool IsAtLowPoint() const { return isBodyLowPoint_ && areLegsUnfolded_ && movingWeight_ > 0; }

 private:
  // Its foot stands, until its turn comes or it is left too far behind.
  struct TopFloorTeaMachineLeg {
    void Fields(engine::FieldVisitor& f) { f("legTransform", legTransform); }
    void Setup(const engine::SceneObject& machine);
    // Sets the foot under the machine at once, without a step, for when there is no old place
    // worth standing on.
    void PutDown(const engine::SceneObject& machine) { legPosition_ = Home(machine); }
    // Where the foot would be if it were fixed to the body. It moves with the machine while
    // legPosition_ doesn't, and the gap between the two is what a step has to close.
    Vector3 Home(const engine::SceneObject& machine) const {
      return machine.TransformPoint(legOriginalLocalPosition_);
    }
    bool IsOverstretched() const;
    void StartStep();
    bool Step(const TopFloorTeaMachineLegs& legs, float seconds);  // true when it is over
    void CastShadow(bool unfolded);
    TeaObject legTransform, legEnd_;
    Vector3 legOriginalLocalPosition_, legPosition_, stepStartPosition_, foldedPosition_;
    float legDistance_ = 1, stepTime_ = 0;
    bool stepLeg_ = false;
    Toolkit::Shadow* shadow_ = nullptr;
  };
  void MoveBody(float seconds);
  void TakeSteps(float seconds);
  TeaObject floorPivot;
  std::vector<TopFloorTeaMachineLeg> legs;
  // Unfolding overshoots before it settles: the scale is 1.2 at 0.35 and 1 at 0.6. A step is
  // highest, 0.28, halfway through. The bobbing height repeats after 1 but the tilt after 2, so
  // one bob leans to one side and the next bob to the other; a change to one of the two lengths
  // needs the same change in the other.
  Curve unfoldScaleCurve{"0:0.01 0.35:1.2 0.6:1"}, unfoldRaiseOffsetCurve{"0:-0.3 0.3:0.14 0.5:-0.05 0.7:0"},
      legStepRaiseCurve{"0:0 0.5:0.28 1:0"},
      legStepCurve = Curve::Ease(0, 1), legStepDurationBasedOnSpeedCurve{"0:0.3 1.6:0.16"},
      legStepCooldownBasedOnSpeedCurve{"0:0.4 1.6:0.12"}, bodyBobbingCurve{"0:0 0.5:0.07 1:0 loop"},
      bodyBobbingRotationCurve{"0:0 0.5:4 1:0 1.5:-4 2:0 loop"},
      bodyBobbingDurationBasedOnSpeedCurve{"0:0.6 1.6:0.32"};
  bool areLegsUnfolded_ = false, isBodyLowPoint_ = false;
  float unfoldLegsAnimationTime_ = 0, unfoldedLegsWeight_ = 0, movingWeight_ = 0, sinceFootstep_ = 0,
        bobbingTime_ = 0;
  size_t lastFootstepLeg_ = 0;
  Vector3 floorPivotOriginalLocalPosition_;
};

class TopFloorTeaMachineHead : public TeaMachinePart {
 public:
  using Curve = engine::Curve;
  using Quaternion = engine::Quaternion;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnResetMagicObject() override { Reset(); }
  void Reset();
  void SetOut(bool out);
  void StartPouring();
  void StopPouring();
  // Below zero the clock means that no look has begun. Raising it to at least 0 starts one from -1
  // and leaves one at 0.4 where it is, so repeated calls don't start it again.
  void LookAtGlass() { lookAtGlassAnimationTime_ = std::max(0.0f, lookAtGlassAnimationTime_); }
  void StartCelebration();
  // Done when the clock has reached the last key, 7.2. The offset and the eye group's rotation
  // both end there, at 0; keep them equally long, or one would be cut off.
  bool HasCelebrated() const { return celebrationAnimationTime_ >= headCelebrationOffsetCurve.Duration(); }
  const engine::SceneObject& EyeGroup() const { return *eyeGroupPivot; }
  const Vector3& StreamPlace() const { return streamPlace_; }  // on the table
  // A glass is met earlier on the way down.
  const Vector3& StreamPlaceInGlass() const { return streamPlaceInGlass_; }
  float pressureWeight = 0;  // of the pump

 private:
  void AdvanceClocks(float seconds);
  void Rise();
  void Aim(float seconds);
  void FindStreamPlace();
  void Steam(float seconds);
  void Pour() const;
  // A share of the time, not of the height: at 0.4 the offset is already 1.7, above the 1.45 it
  // settles at. Nothing is clamped here, so the clock has to stay between 0 and the curve's
  // length.
  float AppearWeight() const { return headAppearAnimationTime_ / headAppearOffsetCurve.Duration(); }
  TeaObject headBasePivot, eyeGroupPivot, peakTransform, hatTransform, emitStreamTransform;
  engine::Ref<engine::ParticleSystem> onTableWaterTrail;  // stays where tea fell
  // The peak stays at 0.3 of its size until 0.6, when the head has made its first leap, and then
  // grows past 1 and back.
  Curve headAppearOffsetCurve{"0:0 0.4:1.7 0.6:1.36 0.8:1.48 1:1.45"},
      headAppearEyeGroupRotationCurve_{"0:0 0.4:-20 0.7:8 1:0"},
      headAppearPeakScaleCurve{"0:0.3 0.6:0.3 0.85:1.3 1:1"}, headLookAtTargetCurve{"0:0 0.45:1.12 0.7:1"},
      headStopLookAtTargetCurve_{"0:1 1:0"};
  // Degrees over the seconds that tea runs.
  Curve pouringTeaRotationCurve{"linear 0:0 14:360 loop"}, startPouringTeaFactorCurve_{"0:0 1.2:1"};
  // The celebration's clock runs four times as fast.
  Curve headCelebrationOffsetCurve{"0:0 1.2:0.45 2.4:0 3.6:0.45 4.8:0 6:0.3 7.2:0"},
      headCelebrationEyeGroupRotationCurve{"0:0 0.9:-24 2.1:16 3.3:-24 4.5:16 5.7:-16 7.2:0"};
  Curve headVibrationDueToPressureCurve_{"0:0 1:14"}, headVibrationLoopCurve{"0:0 0.5:0.05 1:0 loop"},
      headOffsetDueToPressureCurve{"0:0 1:0.24"}, headOffsetDueToCompressionCurve_{"0:0.4 1:1"},
      pressureParticlesCurve_{"0:0 0.1:0.2 1:1"};
  float startRotationFromPouringTeaDelay_ = 1.5f;

  Vector3 headBasePivotOriginalLocalPosition_, streamPlace_, streamPlaceInGlass_;
  Quaternion eyeGroupOriginalLocalRotation_, eyeGroupOriginalWorldRotation_, lookAtRot_;
  bool isHeadOut_ = false, isCelebrating_ = false, isPouring_ = false;
  // The two clocks that begin at -1 are not running yet; 0 would already be the first moment of
  // their motion.
  float headAppearAnimationTime_ = 0, celebrationAnimationTime_ = 0, headRotationAnimationTime_ = -1,
        startPouringFadeIn_ = 0, lookAtGlassAnimationTime_ = -1, stopRotationTimer_ = 0,
        pressureLoopTime_ = 0, lookAtGlassWeight_ = 1, pouringWeight_ = 0, pressureParticlesMaxFactor_ = 30;
};

// A sphere, a pump's handle, or an arrow that points to where the tea falls.
class TopFloorTeaMachineBouncryBall : public TeaMachinePart {
 public:
  using Curve = engine::Curve;
  enum class ShapeType { None, Sphere, Handle, Arrow };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnResetMagicObject() override;
  void OnShowMagicObject();
  void HideBall();
  void SetShapeType(ShapeType shape);
  void SetBallStifness(bool isStiff) { isStiff_ = isStiff; }
  bool IsInterestedInTouch(const STTouch& touch) const;
  void AddTouch(STTouch& touch);
  void RemoveTouch(STTouch& touch);
  void Bounce(float magnitude);
  // Of the ball on the closed machine.
  float GetBaseHeightFromFloorPivot() const { return baseHeightFromFloorPivot_; }

 private:
  struct ShapeInfo {
    // Ties a shape to the blend shape of the mesh that forms it.
    ShapeType shapeType = ShapeType::Sphere;
    int blendShapeIndex = -1;  // none
    void Fields(engine::FieldVisitor& f) { f("shapeType", shapeType), f("blendShapeIndex", blendShapeIndex); }
  };
  Vector3 LimitPosition(const Vector3& pull) const;
  Vector3 LimitOnFrontSphere(float x, float y) const;
  Vector3 Target(float seconds);
  bool IsPouring() const;
  void ShapeAnimationTick(float seconds);
  TeaObject bouncyBallPivot, bouncyBallOriginPivot;
  engine::Ref<engine::SkinnedMeshRenderer> shapeSkinnedMesh;
  std::vector<ShapeInfo> shapes;
  Curve MoveCurve{"linear 0:0 1:1"}, spinningRotationSpeed{"0:1 1.6:0"}, spinningHeight{"0:1 1.6:0"},
      UpwardsDrop{"0:1 0.15:-0.35 0.35:0.2 0.55:-0.08 0.75:0"},
      bounceAnimation{"0:0 0.1:1 0.25:-0.4 0.4:0.6 0.55:-0.15 0.7:0"},
      hideAnimationCurve = Curve::Ease(0, 1, 0.4f), extraStretchLenght{"0:0 1:0.35"},
      grabScaleAnimation{"0:1 0.5:1.2 1:1.1"}, shapeTransitionCurve{"0:0 0.2:1.25 0.35:0.9 0.5:1"};
  float grabScaleTime = 0.2f, movementRadius = 1.1f;

  std::vector<engine::Ref<STTouch>> touches_;
  Vector3 currentLocalPos_, releasePos_, grabbedAt_;
  // The two clocks at 10 start far beyond the last key of every ball curve, the longest of which
  // ends at 1.6. So a new ball is at rest, as if its last release and bounce were long over;
  // starting at 0 would make it jump.
  float sinceRelease_ = 10, radians_ = 0, spinningDir_ = 1, stretchedAmmount_ = 0, stiffWeight_ = 0,
        hideAnimationTime_ = -1, bounceTime_ = 10, bounceMagniture_ = 0.2f, grabTime_ = 0,
        shapeTransitionAnimationTime_ = 0, baseHeightFromFloorPivot_ = 0;
  ShapeType currentShape_ = ShapeType::Sphere;
  bool isStiff_ = false;
};

}  // namespace Creakhall
