#pragma once
// How plants move: curves for their body, legs and flight. A species names only those that are its own; the
// others are everybody's.
#include "engine/scene/Asset.h"
#include "toolkit/motion/Curves.h"

namespace Greenvat {

class CharacterAnimationCurvesBlueprint : public engine::Asset {
 public:
  using Curve = engine::Curve;
  using Rotation = Toolkit::QuaternionAnimationCurve;
  using Translation = Toolkit::Vector3AnimationCurve;
  void Fields(engine::FieldVisitor& f) override;
  static engine::Ref<CharacterAnimationCurvesBlueprint> MergedBaseCharacterAnimationCurveBlueprint(
      const CharacterAnimationCurvesBlueprint& base, const CharacterAnimationCurvesBlueprint& own);
  void CacheCurveLengths();

  // --- The body, when it is touched, lands, rests and moves
  Curve onTouchStartVerticalOffset;
  Rotation onTouchStartRotationOffset, landingBodyRotation;
  Translation landingBodyTranslation;
  Curve bodyOffsetToRotation, movingVerticalOffset, idleVerticalOffset;
  Rotation bodyMovingRotationOffset;
  Curve jumpStartAnticipationOffset, jumpPrepareOffset;
  Rotation flyingBodyRotationStart, flyingBodyRotationLoop, swimmingBodyRotationLoop;
  Translation flyingBodyTranslationStart, flyingBodyTranslationLoop, swimmingBodyTranslationLoop;

  // --- Its way: shares over seconds, or over how far the target is
  Curve decelerationCurve, velocityDampeningAtTargetPosition, flyingStartSpeedFactor, characterCollisionCurve;

  // --- Legs
  Curve footRaiseCurve, footForwardOffsetCurve, hipForwardOffsetCurve, kneeBendingBasedOnFootRaiseCurve,
      kneeBendingHorizontalAndVerticalOffset, speedFootRaiseDurationModifierCurve,
      footStepCooldownBasedOnSpeed, distanceToTriggerFootStep, speedToFootHorizontalDisplacement,
      speedToMaxFootstepStartPerFrame, jumpRaisingRaiseLeg, jumpFallingLowerLeg, jumpFootStartPosToJumpPos,
      dominantLegVelocityFactor, nonDominantLegVelocityFactor, flyingNormalizedSpeedToRotationDeltaFactor,
      flyingFootStartPosToFlyingPos;
  Rotation flyingRotation, swimmingLegRotationCurve;

  // --- Moss: its hump along its body, how high that is and how fast, and what it does to its joints
  Curve contractedCurve, heightFromSpeedCurve, contractionSpeedFromSpeedCurve, contractionEyeScale,
      heightScaleCurve;

  float movingVerticalOffsetDuration = 0, footRaiseCurveDuration = 0;
};

}  // namespace Greenvat
