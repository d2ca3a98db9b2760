/*
 * Works out from a species' settings which kind of piece comes next, which template it takes and
 * how large its parts get. The choice of a piece rests on the count of pieces alone, so the same
 * count gives the same answer. Apply instead measures the standing plant, finds each part's height
 * with HeightOf, reads the curves there and leaves the old and new scale in the part for
 * SidewaysTransform::Animate.
 */
#include "modules/Greenvat/pots/PottedPlantBlueprint.h"

#include <charconv>
#include <cmath>

#include "engine/core/Text.h"
#include "modules/Greenvat/pots/PottedPlantSegment.h"

using namespace engine;

namespace Greenvat {

void PottedPlantSilhouetteModifier::Fields(FieldVisitor& f) {
  f("basedOnSegmentCountScaleMultiplier", basedOnSegmentCountScaleMultiplier),
      f("applyCurveOncePerSegment", applyCurveOncePerSegment),
      f("applyCurveInWorldSpace", applyCurveInWorldSpace);
  f("curveUnitLengthInWorldSpace", curveUnitLengthInWorldSpace), f("leftSilhouette", leftSilhouette),
      f("rightSilhouette", rightSilhouette);
}

void PottedPlantSegmentAnimationOverride::Fields(FieldVisitor& f) {
  f("growAnimation", growAnimation), f("growReactionAnimation", growReactionAnimation),
      f("prepareGrowLoopAnimation", prepareGrowLoopAnimation);
  f("prepareGrowStartAnimation", prepareGrowStartAnimation), f("pokeAnimation", pokeAnimation);
}

void PottedPlantBlueprint::Fields(FieldVisitor& f) {
  f("topSegmentBlueprint", topSegmentBlueprint), f("middleSegmentBlueprint", middleSegmentBlueprint),
      f("bottomSegmentBlueprint", bottomSegmentBlueprint);
  f("silhouetteModifier", silhouetteModifier), f("swayModifier", swayModifier), f("pattern", pattern);
  f("eyePrefilledProbability", eyePrefilledProbability), f("eyeScaleMultiplier", eyeScaleMultiplier),
      f("mouthScaleMultiplier", mouthScaleMultiplier);
  f("probabilityOfAccessoryInMiddleSegment", probabilityOfAccessoryInMiddleSegment),
      f("maxAccessorySpawnInMiddleSegment", maxAccessorySpawnInMiddleSegment);
  f("overrideAnimation", overrideAnimation), f("maxLookAtRotation", maxLookAtRotation),
      f("lookAtRotationSpeed", lookAtRotationSpeed);
  f("maxLookAtOffset", maxLookAtOffset), f("lookAtOffsetSpeed", lookAtOffsetSpeed);
}

// A clip without curves leaves the one already here, so the common set has to go in before the
// species' own. A clip that is not listed in kClips is never taken over.
void PottedPlantSegmentAnimationOverride::Set(const PottedPlantSegmentAnimationOverride& animations) {
  static constexpr std::array kClips{&PottedPlantSegmentAnimationOverride::growAnimation,
                                     &PottedPlantSegmentAnimationOverride::growReactionAnimation,
                                     &PottedPlantSegmentAnimationOverride::prepareGrowLoopAnimation,
                                     &PottedPlantSegmentAnimationOverride::prepareGrowStartAnimation,
                                     &PottedPlantSegmentAnimationOverride::pokeAnimation};
  for (const auto clip : kClips)
    if (!(animations.*clip).IsEmpty()) this->*clip = animations.*clip;
}

// --- Which piece comes next

PottedPlantSegmentEnum PottedPlantBlueprint::KindOf(size_t segmentCount) const {
  if (segmentCount == 0) return PottedPlantSegmentEnum::Bottom;
  return segmentCount == 1 ? PottedPlantSegmentEnum::Top : PottedPlantSegmentEnum::Middle;
}

const PottedPlantSegmentBlueprint& PottedPlantBlueprint::GetSegmentBlueprint(size_t segmentCount) const {
  // These cases must match KindOf, or a piece gets the templates and size of another kind.
  if (segmentCount == 0) return bottomSegmentBlueprint;
  return segmentCount == 1 ? topSegmentBlueprint : middleSegmentBlueprint;
}

int PottedPlantBlueprint::TemplateByPattern(size_t segmentCount) const {
  const std::vector<std::string> parts = Split(pattern, ',');
  // Below 2 the unsigned subtraction in the next step would wrap round to a huge number.
  if (segmentCount < 2 || pattern.empty()) return -1;
  // With the pattern "0,2,1" the counts 2, 3 and 4 take 0, 2 and 1, and count 5 takes 0 again.
  const std::string& part = parts[(segmentCount - 2) % parts.size()];
  int number = -1;
  // A part that does not start with a number leaves the -1, and so means any template. Spaces are
  // not skipped: " 2" is such a part.
  std::from_chars(part.data(), part.data() + part.size(), number);
  return number;
}

// --- The silhouette

// From 0 at the bottom to 1 at the top.
float PottedPlantSilhouetteModifier::HeightOf(float belowTop, float all) const {
  // With a unit length of 2, a part 5 below the top gives 2.5, of which 0.5 remains, so its height
  // is 0.5. The other way takes the share of the whole plant, held to at least 0.01 against
  // division by zero.
  const float share = applyCurveInWorldSpace ? std::fmod(belowTop / curveUnitLengthInWorldSpace, 1.0f)
                                             : belowTop / std::max(0.01f, all);
  return 1 - Clamp01(share);
}

void PottedPlantSilhouetteModifier::Apply(const Segments& segments, int maxSegments) const {
  if (!leftSilhouette.HasValidCurve() || segments.empty()) return;
  // Measured before any scale is set, since scaling whole pieces moves the top.
  const float base = segments.front()->GetBasePosition().y, top = segments.back()->GetTopPosition().y;
  const Curve& counts = basedOnSegmentCountScaleMultiplier;
  const float many = static_cast<float>(segments.size()) / static_cast<float>(maxSegments),
              multiplier = counts.Duration() > 0 ? counts(many) : 1;
  const auto scale = [&](SidewaysTransform& part) {
    const bool isOther = !part.leftSide && rightSilhouette.HasValidCurve();
    const SilhouetteCurve& side = part.leftSide ? leftSilhouette : rightSilhouette;
    const Curve& curve = (isOther ? rightSilhouette : leftSilhouette).bottomToTopSilhouette;
    const float height = HeightOf(top - part.transform->Position().y, top - base);
    // The scale of this moment is where the animation starts. The target comes from originalScale,
    // so that repeated calls do not pile up.
    part.onAnimationStartScale = part.transform->LocalScale();
    // Tilling 2 and offset 0.25 at height 0.5 give 1.25, so the curve is read at 0.25.
    part.targetScale =
        part.originalScale * (multiplier * curve(std::fmod(side.tilling * height + side.offset, 1.0f)));
    part.transform->SetLocalScale(part.targetScale);
    part.hasScaleChange = true;
  };
  for (const auto& segment : segments)
    if (applyCurveOncePerSegment)
      scale(segment->originalTransformInfo);
    else
      std::ranges::for_each(segment->SidewaysTransforms(), scale);
}

// Leaves and branches do not change the size of a piece, hence the 1. For whole pieces it is the
// mean of ten samples of the curve times the multiplier at full count: a mean of 0.8 and a
// multiplier of 1.5 give 1.2.
float PottedPlantSilhouetteModifier::GetApproxScaleFactor() const {
  if (!applyCurveOncePerSegment) return 1;
  const Curve& counts = basedOnSegmentCountScaleMultiplier;
  const float all = counts.Empty() ? 1 : counts(1);
  const SilhouetteCurve& side = leftSilhouette.HasValidCurve() ? leftSilhouette : rightSilhouette;
  if (!side.HasValidCurve()) return all;
  float sum = 0;
  for (int i = 0; i < 10; ++i) sum += side.bottomToTopSilhouette(static_cast<float>(i) / 9);
  return all * sum / 10;
}

}  // namespace Greenvat
