/*
 * Describes a character's animation curves by tables that pair a field name with a member pointer,
 * and merges a character's own curves over a base set. Fields and the merge walk the same tables,
 * so one entry makes a curve both visible to the visitor and part of the merge; a curve left out
 * of them gets neither. The merge ends with CacheCurveLengths, which derives durations from the
 * finished curves.
 */
#include "modules/Greenvat/figure/CharacterAnimationCurvesBlueprint.h"

using namespace engine;

namespace Greenvat {

using Curves = CharacterAnimationCurvesBlueprint;

// Single curves, which the merge takes whole from one side or the other. The text is the name
// under which the visitor gets the field, so changing it changes the key in the data.
static constexpr std::pair<const char*, Curve Curves::*> kCurves[] = {
    {"onTouchStartVerticalOffset", &Curves::onTouchStartVerticalOffset},
    {"bodyOffsetToRotation", &Curves::bodyOffsetToRotation},
    {"movingVerticalOffset", &Curves::movingVerticalOffset},
    {"idleVerticalOffset", &Curves::idleVerticalOffset},
    {"jumpStartAnticipationOffset", &Curves::jumpStartAnticipationOffset},
    {"jumpPrepareOffset", &Curves::jumpPrepareOffset},
    {"decelerationCurve", &Curves::decelerationCurve},
    {"velocityDampeningAtTargetPosition", &Curves::velocityDampeningAtTargetPosition},
    {"flyingStartSpeedFactor", &Curves::flyingStartSpeedFactor},
    {"characterCollisionCurve", &Curves::characterCollisionCurve},
    {"footRaiseCurve", &Curves::footRaiseCurve},
    {"footForwardOffsetCurve", &Curves::footForwardOffsetCurve},
    {"hipForwardOffsetCurve", &Curves::hipForwardOffsetCurve},
    {"kneeBendingBasedOnFootRaiseCurve", &Curves::kneeBendingBasedOnFootRaiseCurve},
    {"kneeBendingHorizontalAndVerticalOffset", &Curves::kneeBendingHorizontalAndVerticalOffset},
    {"speedFootRaiseDurationModifierCurve", &Curves::speedFootRaiseDurationModifierCurve},
    {"footStepCooldownBasedOnSpeed", &Curves::footStepCooldownBasedOnSpeed},
    {"distanceToTriggerFootStep", &Curves::distanceToTriggerFootStep},
    {"speedToFootHorizontalDisplacement", &Curves::speedToFootHorizontalDisplacement},
    {"speedToMaxFootstepStartPerFrame", &Curves::speedToMaxFootstepStartPerFrame},
    {"jumpRaisingRaiseLeg", &Curves::jumpRaisingRaiseLeg},
    {"jumpFallingLowerLeg", &Curves::jumpFallingLowerLeg},
    {"jumpFootStartPosToJumpPos", &Curves::jumpFootStartPosToJumpPos},
    {"dominantLegVelocityFactor", &Curves::dominantLegVelocityFactor},
    {"nonDominantLegVelocityFactor", &Curves::nonDominantLegVelocityFactor},
    {"flyingNormalizedSpeedToRotationDeltaFactor", &Curves::flyingNormalizedSpeedToRotationDeltaFactor},
    {"contractedCurve", &Curves::contractedCurve},
    {"heightFromSpeedCurve", &Curves::heightFromSpeedCurve},
    {"contractionSpeedFromSpeedCurve", &Curves::contractionSpeedFromSpeedCurve},
    {"contractionEyeScale", &Curves::contractionEyeScale},
    {"heightScaleCurve", &Curves::heightScaleCurve},
    {"flyingFootStartPosToFlyingPos", &Curves::flyingFootStartPosToFlyingPos}};
// Kept apart from the single curves because these have three axes, which TakeOwn merges one by
// one.
static constexpr std::pair<const char*, Curves::Rotation Curves::*> kRotations[] = {
    {"onTouchStartRotationOffset", &Curves::onTouchStartRotationOffset},
    {"landingBodyRotation", &Curves::landingBodyRotation},
    {"bodyMovingRotationOffset", &Curves::bodyMovingRotationOffset},
    {"flyingBodyRotationStart", &Curves::flyingBodyRotationStart},
    {"flyingBodyRotationLoop", &Curves::flyingBodyRotationLoop},
    {"swimmingBodyRotationLoop", &Curves::swimmingBodyRotationLoop},
    {"flyingRotation", &Curves::flyingRotation},
    {"swimmingLegRotationCurve", &Curves::swimmingLegRotationCurve}};
static constexpr std::pair<const char*, Curves::Translation Curves::*> kTranslations[] = {
    {"landingBodyTranslation", &Curves::landingBodyTranslation},
    {"flyingBodyTranslationStart", &Curves::flyingBodyTranslationStart},
    {"flyingBodyTranslationLoop", &Curves::flyingBodyTranslationLoop},
    {"swimmingBodyTranslationLoop", &Curves::swimmingBodyTranslationLoop}};

void Curves::Fields(FieldVisitor& f) {
  for (const auto& [name, curve] : kCurves) f(name, this->*curve);
  for (const auto& [name, curve] : kRotations) f(name, this->*curve);
  for (const auto& [name, curve] : kTranslations) f(name, this->*curve);
}

// The durations are copies and do not follow the curves: after either curve changes, this has to
// run again.
void Curves::CacheCurveLengths() {
  movingVerticalOffsetDuration = movingVerticalOffset.Duration();
  footRaiseCurveDuration = footRaiseCurve.Duration();
}

// Each axis goes over together with its sign flag, since the flag belongs to that curve. If own
// has only a y curve, y and alternateSignY come from it, while x and z keep what merged had. A
// flag set beside an empty curve is ignored.
static void TakeOwn(Toolkit::Vector3AnimationCurve& merged, const Toolkit::Vector3AnimationCurve& own) {
  if (!own.x.Empty()) merged.x = own.x, merged.alternateSignX = own.alternateSignX;
  if (!own.y.Empty()) merged.y = own.y, merged.alternateSignY = own.alternateSignY;
  if (!own.z.Empty()) merged.z = own.z, merged.alternateSignZ = own.alternateSignZ;
}

// Builds a new asset and leaves both sources as they are. An empty curve in own means "as in
// base", so own cannot switch a base curve off by leaving it empty.
Ref<Curves> Curves::MergedBaseCharacterAnimationCurveBlueprint(const Curves& base, const Curves& own) {
  Ref<Curves> merged = MakeAsset<Curves>();
  for (const auto& [name, curve] : kCurves) {
    const Curve& its = own.*curve;
    (*merged).*curve = its.Empty() ? base.*curve : its;
  }
  for (const auto& [name, curve] : kRotations) {
    (*merged).*curve = base.*curve;
    // The base was copied whole just before, so the axes that own leaves empty already hold their
    // fallback.
    TakeOwn((*merged).*curve, own.*curve);
  }
  for (const auto& [name, curve] : kTranslations) {
    (*merged).*curve = base.*curve;
    TakeOwn((*merged).*curve, own.*curve);
  }
  // Has to come last, as it reads movingVerticalOffset and footRaiseCurve, which the first loop
  // fills. The durations are not in the tables, so nothing else here sets them.
  merged->CacheCurveLengths();
  return merged;
}

}  // namespace Greenvat
