/*
 * Animates two kinds of stretching rig. For the hose, LateSetup flattens the bone chain into
 * siblings and records each link at rest; Tick then pulls the links along, and with doMagic also
 * turns and thickens them. For the arm, OnCreate measures the rest pose, and OnLateFrame aims and
 * stretches the arm towards a point fixed to objectToFollow. Both work from these first
 * measurements, so the rig must stand in its rest pose when they are taken.
 */
#include "modules/Creakhall/laboratory/TubeRigs.h"

#include <algorithm>

#include "engine/core/Time.h"

using namespace engine;

namespace Creakhall {

void StretchableTube::Fields(FieldVisitor& f) {
  f("parentBoneTransform", parentBoneTransform), f("startTransform", startTransform);
  f("minYPlane", minYPlane), f("translationWeightLerp", translationWeightLerp);
  f("rotationWeightLerp", rotationWeightLerp), f("translationSpeedLerp", translationSpeedLerp);
  f("rotationSpeedLerp", rotationSpeedLerp), f("doMagic", doMagic), f("followParent", followParent);
}

// Follows the first child at each step, so other children stay on their bone. As siblings, bones
// no longer drag the next ones along when they move, which leaves Follow in charge of each place.
void StretchableTube::Unparent(Place transform, SceneObject& parent) {
  while (transform) {
    const Place next = transform->Children().empty() ? nullptr : transform->Children().front();
    transform->SetParent(&parent);
    transform = next;
  }
}

bool StretchableTube::IsFollowParent(const Place& transform) const {
  return std::ranges::find(followParent, transform) != followParent.end();
}

void StretchableTube::LateSetup() {
  Unparent(parentBoneTransform->Children().front(), *parentBoneTransform);
  if (minYPlane) minY_ = minYPlane->Position().y;
  Place start = startTransform;
  for (SceneObject* end : parentBoneTransform->Children()) {
    chain_.push_back({.start = start,
                      .end = end,
                      .localToParentPosition = start->InverseTransformPoint(end->Position()),
                      .originalPos = end->Position(),
                      .originalScale = end->LocalScale(),
                      .originalRotation = end->Rotation(),
                      .relativeRotation = start->Rotation().Inverse() * end->Rotation(),
                      .originalDistance = std::max(0.001f, Distance(start->Position(), end->Position())),
                      .followParentPosition = IsFollowParent(start)});
    chain_.back().relativeToTube = startTransform->Rotation().Inverse() * end->Rotation();
    chain_.back().relativeToWay = Along(chain_.back()).Inverse() * end->Rotation();
    start = end;
  }
}

void StretchableTube::Tick() {
  // Runs from the start on, so each later link measures from a bone that has already moved in this
  // frame.
  for (size_t i = 0; i < chain_.size(); ++i) Follow(chain_[i], At(i));
  if (!doMagic) return;
  // Turns the bones after all have moved, since Along needs their final places. The test comes
  // before the decrement, which keeps the unsigned index from wrapping below 0.
  for (size_t i = chain_.size(); i-- > 0;) Bend(chain_[i], At(i));
}

void StretchableTube::Follow(const StretchableTransform& link, float t) const {
  const float seconds = Time::DeltaTime();
  const Vector3 stiff = link.start->TransformPoint(link.localToParentPosition);
  Vector3 goal =
      link.followParentPosition ? stiff : Slerp(link.originalPos, stiff, Clamp01(translationWeightLerp(t)));
  goal.y = std::max(goal.y, minY_);
  // At 60 frames a second the plain hose jumps right to its goal (100 / 60 is over 1), while a
  // lively one covers a third of the way times the speed curve.
  const float share = !doMagic                    ? Clamp01(100 * seconds)
                      : link.followParentPosition ? 1
                                                  : Clamp01(20 * seconds * translationSpeedLerp(t));
  link.end->SetPosition(Lerp(link.end->Position(), goal, share));
  if (doMagic) return;
  const Quaternion turned = Slerp(link.originalRotation, link.start->Rotation() * link.relativeRotation,
                                  Clamp01(rotationWeightLerp(t)));
  link.end->SetRotation(Slerp(link.end->Rotation(), turned, Clamp01(20 * seconds)));
}

Quaternion StretchableTube::Along(const StretchableTransform& link) {
  return Quaternion::LookRotation({0, 0, -1}, link.start->Position() - link.end->Position());
}

// A slack link is thicker than one that is pulled.
void StretchableTube::Bend(const StretchableTransform& link, float t) const {
  const float length = Distance(link.start->Position(), link.end->Position());
  const Quaternion goal = Slerp(startTransform->Rotation() * link.relativeToTube,
                                Along(link) * link.relativeToWay, Clamp01(rotationWeightLerp(t)));
  link.end->SetRotation(
      Slerp(link.end->Rotation(), goal, Clamp01(10 * Time::DeltaTime() * rotationSpeedLerp(t))));
  // At rest length this gives 1.2 - 0.3 / 1.5 = 1, a link of no length gives 1.2, and from 1.5
  // times the rest length on it stays at 0.9.
  const float wide = 1.2f - 0.3f * Clamp01(length / (1.5f * link.originalDistance));
  link.end->SetLocalScale(Scale(link.originalScale, {wide, 1, wide}));
}

// --- Arms

void TubeSupport::Fields(FieldVisitor& f) {
  f("endPivot", endPivot), f("objectToFollow", objectToFollow), f("scalableTransform", scalableTransform);
}

void TubeSupport::OnCreate() {
  originalScale_ = scalableTransform->LocalScale();
  originalDistance_ = Distance(Owner().Position(), endPivot->Position());
  originalLocalPosition_ = objectToFollow->InverseTransformPoint(endPivot->Position());
  originalLocalPositionRelativeToScalableTransform_ =
      scalableTransform->InverseTransformPoint(endPivot->Position());
}

void TubeSupport::OnLateFrame() {
  if (!objectToFollow) return;
  const Vector3 way = objectToFollow->TransformPoint(originalLocalPosition_) - Owner().Position();
  const float length = way.Length();
  if (length < 0.001f) return;
  Owner().SetRotation(Quaternion::FromTo({0, 1, 0}, way));
  // An arm of 2 at rest that has to reach 3 gets 1.5 times its length. The end is placed last,
  // because TransformPoint must see the new turn and scale.
  scalableTransform->SetLocalScale(Scale(originalScale_, {1, length / originalDistance_, 1}));
  endPivot->SetPosition(scalableTransform->TransformPoint(originalLocalPositionRelativeToScalableTransform_));
}

}  // namespace Creakhall
