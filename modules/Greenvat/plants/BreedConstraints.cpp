/*
 * Lists the fields of the joint constraints and limiters, merges two limiters into one, and finds
 * what an influence does to the joints.
 */
#include "modules/Greenvat/plants/BreedConstraints.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

void JointConstraintContainer::Fields(FieldVisitor& f) {
  f("offsetSignBasedOnInfluenceSign", offsetSignBasedOnInfluenceSign), f("mirrorInfluence", mirrorInfluence);
  f("offsetConstraints", offsetConstraints), f("rotationConstraints", rotationConstraints);
  f("minScaleModifier", minScaleModifier), f("maxScaleModifier", maxScaleModifier);
  f("minScaleAxisAffectance", minScaleAxisAffectance), f("maxScaleAxisAffectance", maxScaleAxisAffectance);
}

void JointConstraintLimiter::Fields(FieldVisitor& f) {
  f("jointName", jointName), f("offsetLimits", offsetLimits), f("rotationLimits", rotationLimits);
  f("scaleLimits", scaleLimits), f("atLeastAsHighAsJointName", atLeastAsHighAsJointName),
      f("atLeastAsLowAsJointName", atLeastAsLowAsJointName);
}

static Vector3 Least(const Vector3& a, const Vector3& b) {
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)};
}

// Takes the smaller number for each component, so offsets of (20, 5, 10) and (10, 8, 10) become
// (10, 5, 10). The joint names stay those of this limiter, and the other one isn't changed.
void JointConstraintLimiter::EncapsulateLimits(const JointConstraintLimiter& other) {
  offsetLimits = Least(offsetLimits, other.offsetLimits);
  rotationLimits = Least(rotationLimits, other.rotationLimits);
  scaleLimits = {std::min(scaleLimits.x, other.scaleLimits.x), std::min(scaleLimits.y, other.scaleLimits.y)};
}

const AttributeModificationInfo* BreedConstraintsContainer::GetAttributeModificationOfType(
    InfluenceType type) const {
  // The first entry wins if an influence is listed twice. The pointer leads into the vector, so it
  // holds only until that is changed; null means that the influence has no entry.
  const auto found = std::ranges::find(attributeModificables, type, &AttributeModificationInfo::influence);
  return found == attributeModificables.end() ? nullptr : &*found;
}

}  // namespace Greenvat
