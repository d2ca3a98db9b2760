#pragma once
// How a species grows in a pot: the pieces of its stem and their order, how wide they get with their height,
// how they sway, and what they bear.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/scene/Asset.h"
#include "engine/scene/SceneObject.h"

namespace Greenvat {

class PottedPlantSegment;

enum class PottedPlantSegmentEnum { Top = 1, Middle = 2, Bottom = 4 };

struct SwayConfig {
  int affectedSegments = -1;  // the sum of the kinds that sway; -1: all
  float strength = 0, offset = 0, speed = 0;
  bool AppliesTo(PottedPlantSegmentEnum segment) const {
    return (affectedSegments & static_cast<int>(segment)) != 0;
  }
  void Fields(engine::FieldVisitor& f) {
    f("affectedSegments", affectedSegments), f("strength", strength), f("offset", offset), f("speed", speed);
  }
};

struct PottedPlantSwayModifier {
  float swayStartOffset = 0;  // what is lower stands still
  SwayConfig horizontalSwaying, verticalSwaying;
  void Fields(engine::FieldVisitor& f) {
    f("swayStartOffset", swayStartOffset), f("horizontalSwaying", horizontalSwaying),
        f("verticalSwaying", verticalSwaying);
  }
};

struct SilhouetteCurve {
  engine::Curve bottomToTopSilhouette;
  float tilling = 1, offset = 0;
  bool HasValidCurve() const { return !bottomToTopSilhouette.Empty(); }
  void Fields(engine::FieldVisitor& f) {
    f("bottomToTopSilhouette", bottomToTopSilhouette), f("tilling", tilling), f("offset", offset);
  }
};

// Leaves and branches are as large as their height wants it; on the right as on the left, unless it differs.
struct PottedPlantSilhouetteModifier {
  engine::Curve basedOnSegmentCountScaleMultiplier;
  bool applyCurveOncePerSegment = false;  // whole pieces instead
  bool applyCurveInWorldSpace = false;    // again in each length, from the top down
  float curveUnitLengthInWorldSpace = 1;
  SilhouetteCurve leftSilhouette, rightSilhouette;
  void Fields(engine::FieldVisitor& f);

  using Segments = std::vector<std::unique_ptr<PottedPlantSegment>>;  // the bottom first
  void Apply(const Segments& segments, int maxSegments) const;
  float GetApproxScaleFactor() const;

 private:
  float HeightOf(float belowTop, float all) const;
};

// What a piece does for a moment: how wide and high it is, and how far it tilts, over time.
struct SegmentClip {
  engine::Curve wide, high, tilt;
  float Seconds() const { return std::max({wide.Duration(), high.Duration(), tilt.Duration()}); }
  bool IsEmpty() const { return wide.Empty() && high.Empty() && tilt.Empty(); }
  void Fields(engine::FieldVisitor& f) { f("wide", wide), f("high", high), f("tilt", tilt); }
};

struct PottedPlantSegmentAnimationOverride {
  SegmentClip growAnimation, growReactionAnimation, prepareGrowLoopAnimation, prepareGrowStartAnimation,
      pokeAnimation;
  void Set(const PottedPlantSegmentAnimationOverride& animations);  // those that it has
  void Fields(engine::FieldVisitor& f);
};

// Those of all species.
class PottedPlantSegmentAnimations : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    animations.Fields(f);
    f("sillhoueteChangeScaleCurve", sillhoueteChangeScaleCurve);
  }
  PottedPlantSegmentAnimationOverride animations;
  engine::Curve sillhoueteChangeScaleCurve;  // from the old sizes to the new ones
};

struct PottedPlantSegmentBlueprint {
  std::vector<engine::Ref<engine::SceneObject>> templates;
  engine::Vector3 startRotation;  // at most, degrees to each side
  float size = 2.2f;
  void Fields(engine::FieldVisitor& f) {
    f("templates", templates), f("startRotation", startRotation), f("size", size);
  }
};

class PottedPlantBlueprint : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // The ground first, then the top; all others come in between.
  PottedPlantSegmentEnum KindOf(size_t segmentCount) const;
  const PottedPlantSegmentBlueprint& GetSegmentBlueprint(size_t segmentCount) const;
  // Which template the pattern wants for a middle one; below 0: any.
  int TemplateByPattern(size_t segmentCount) const;

  PottedPlantSegmentBlueprint topSegmentBlueprint, middleSegmentBlueprint, bottomSegmentBlueprint;
  PottedPlantSilhouetteModifier silhouetteModifier;
  PottedPlantSwayModifier swayModifier;
  std::string pattern;  // numbers of middle templates, again and again
  float eyePrefilledProbability = 0.5f, eyeScaleMultiplier = 1, mouthScaleMultiplier = 1;
  float probabilityOfAccessoryInMiddleSegment = 0.9f;
  int maxAccessorySpawnInMiddleSegment = 5;
  PottedPlantSegmentAnimationOverride overrideAnimation;
  float maxLookAtRotation = 20, lookAtRotationSpeed = 10, lookAtOffsetSpeed = 5;
  engine::Vector3 maxLookAtOffset;
};

}  // namespace Greenvat
