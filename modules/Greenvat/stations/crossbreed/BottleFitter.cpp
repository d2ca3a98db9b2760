/*
 * Bends a plant's joints, frame by frame, by how near they are to the rim of its bottle. Fit picks
 * the rules that suit the bottle and has Setup record each joint's pose; LateTick then reads the
 * rim and lets Resolve write the pose. Each write starts from the recorded pose, so corrections do
 * not pile up.
 */
#include "modules/Greenvat/stations/crossbreed/BottleFitter.h"

#include <algorithm>

#include "modules/Greenvat/figure/JointBreedLimiter.h"

using namespace engine;

namespace Greenvat {

void CrossBreedContainer::Fields(FieldVisitor& f) {
  f("topOfContainerPivot", topOfContainerPivot), f("topOfContainerMask", topOfContainerMask);
  f("bottleType", bottleType), f("affectLegs", affectLegs);
}

void CrossBreedContainer::SetTopMaskEnabled(bool enabled) const {
  if (topOfContainerMask) topOfContainerMask->SetActive(enabled);
}

void BottleFit::Fields(FieldVisitor& f) {
  f("types", types), f("useTopBottleMask", useTopBottleMask), f("fixedTransforms", fixedTransforms);
}

// --- Joints

void BottleFixedTransform::Fields(FieldVisitor& f) {
  f("jointInfo", jointInfo), f("toPivotOffset", toPivotOffset), f("maxDistanceLerp", maxDistanceLerp);
  f("useTransformSign", useTransformSign), f("bottleTarget", bottleTarget);
  f("maxTranslationCorrection", maxTranslationCorrection), f("maxScaleCorrection", maxScaleCorrection),
      f("maxRotationCorrection", maxRotationCorrection);
}

void BottleFixedTransform::Setup(SceneObject& plant) {
  // Records the pose the joints have at this moment, so it has to run before the first Resolve.
  // The sign is -1 for a joint whose x is smaller than the plant's own, otherwise 1.
  for (SceneObject* joint : JointsNamed(plant, jointInfo, false))
    trans_.push_back({joint, joint->Position().x < plant.Position().x ? -1.0f : 1.0f, joint->LocalPosition(),
                      joint->LocalScale(), joint->LocalEulerAngles()});
}

void BottleFixedTransform::SetUnaffectedTransforms(const std::vector<SceneObject*>& joints) {
  for (BottleFixTransInfo& info : trans_) info.applyCorrection = !std::ranges::count(joints, info.transform);
}

void BottleFixedTransform::Resolve(const Vector3& rim) const {
  for (const BottleFixTransInfo& info : trans_) {
    if (!info.applyCorrection) continue;
    SceneObject& joint = *info.transform;
    // The rest place is found through the parent, since the joint itself still carries the
    // correction of an earlier frame.
    const Vector3 rest = joint.Parent()->TransformPoint(info.originalLocalPosition);
    const float below = toPivotOffset + rim.y - rest.y, behind = rest.z - rim.z;
    // With a reach of 1.5, a joint 0.75 below the rim gets a share of 0.5, and one 1.5 or more
    // below gets none.
    float share = 1 - std::min(maxDistanceLerp, below) / maxDistanceLerp;
    // Low down the share also fades with depth: 3.5 behind the rim halves it, 6 ends it.
    if (rim.y < -10 && behind > 1) share *= 1 - std::min((behind - 1) / 5, 1.0f);
    joint.SetLocalPosition(info.originalLocalPosition + maxTranslationCorrection * share);
    joint.SetLocalScale(info.originalLocalScale + maxScaleCorrection * share);
    // What it is not bent by is left to its own swing.
    if (maxRotationCorrection.SqrLength() > 0)
      joint.SetLocalEulerAngles(info.originalLocalRotation +
                                maxRotationCorrection * (share * (useTransformSign ? info.sign : 1)));
  }
}

// --- The plant

void BottleFitter::Fit(const BottleFit& fit, const CrossBreedContainer& bottle) {
  bottle_ = &bottle;
  bottle.SetTopMaskEnabled(fit.useTopBottleMask);
  const std::vector<SceneObject*> legs = JointsNamed(Owner(), "knee_._jnt_phys|leg_._jnt_phys", false);
  // A copy, because each plant records its own joints in it.
  for (BottleFixedTransform fixed : fit.fixedTransforms) {
    if (!fixed.AppliesTo(bottle.bottleType)) continue;
    fixed.Setup(Owner());
    // Goes through the list that Setup fills, so it has to come after it.
    if (!bottle.affectLegs) fixed.SetUnaffectedTransforms(legs);
    fixedTransforms.push_back(std::move(fixed));
  }
}

void BottleFitter::LateTick() {
  if (!bottle_) return;
  const Vector3 rim = bottle_->topOfContainerPivot->Position();
  for (const BottleFixedTransform& fixed : fixedTransforms) fixed.Resolve(rim);
}

}  // namespace Greenvat
