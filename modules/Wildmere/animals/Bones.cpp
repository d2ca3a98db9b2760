#include "modules/Wildmere/animals/Bones.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "toolkit/bodies/LivingBody.h"

using namespace engine;

namespace Wildmere {

static constexpr float kSteepest = 40;

void Bones::Fields(FieldVisitor& f) {
  f("HeadBoneClamping", HeadBoneClamping), f("MaxVerticalHeadRotation", MaxVerticalHeadRotation),
      f("MaxHorizontalHeadRotation", MaxHorizontalHeadRotation);
}

void Bones::OnStart() {
  animal_ = GetAbove<AnimalGameObject>();
  body_ = Get<Toolkit::LivingBody>();
  head_ = Owner().FindBelow("Head");
  if (Ref<SceneObject> neck = Owner().FindBelow("Neck")) neck_ = Toolkit::TurnOverClips(neck);
  for (const char* name : {"RightFront", "LeftFront", "RightBack", "LeftBack"})
    if (Ref<SceneObject> leg = Owner().FindBelow(name)) {
      extremities.emplace_back(leg);
      drippleBonesList.push_back(leg);
    }
  for (const char* name : {"Head", "Tail", "Mouth"})
    if (Ref<SceneObject> bone = Owner().FindBelow(name)) drippleBonesList.push_back(bone);
}

Vector3 Bones::GetRandomDripplePosition() const {
  if (drippleBonesList.empty()) return Owner().Position();
  return drippleBonesList[static_cast<size_t>(Random::Range(0, static_cast<int>(drippleBonesList.size())))]
      ->Position();
}

void Bones::OnLateFrame() {
  if (!animal_ || !animal_->AnimateFx()) return;
  const float seconds = Time::DeltaTime();
  FollowSlope(seconds);
  LookAtInterest(seconds);
}

void Bones::FollowSlope(float seconds) {
  const AnimalBehaviour& behaviour = animal_->Behaviour();
  const Movement& movement = animal_->Mover();
  const bool swims = movement.SwimingBlend() > 0;
  swimingMultiplier =
      MoveTowards(swimingMultiplier, swims || behaviour.State() == AnimationState::SLEEP ? 0 : 1, seconds);
  runningMultiplier =
      MoveTowards(runningMultiplier, movement.Speed() > 1.3f * movement.WalkSpeed() ? 0 : 1, seconds);
  rotationBlend = MoveTowards(rotationBlend, swims || behaviour.IsBusy() ? 0 : 1, seconds);
  const float slope = swimingMultiplier * movement.SurfacePitch(),
              legs = runningMultiplier * 0.85f * Clamp01(std::abs(slope) / kSteepest);
  for (Toolkit::TurnOverClips& leg : extremities)
    leg.Set(Quaternion::Euler(-slope * legs, 0, 0) * leg.Below());
  if (!neck_) return;
  const float steep = (Clamp(slope, -kSteepest, kSteepest) + kSteepest) / (2 * kSteepest);
  const float nod =
      Lerp(HeadBoneClamping.x, HeadBoneClamping.y, steep) - (HeadBoneClamping.x + HeadBoneClamping.y) / 2;
  neck_.Set(Quaternion::Euler(rotationBlend * nod, 0, 0) * neck_.Below());
}

// The nearer it is, the more it looks there; never further round than its neck allows.
void Bones::LookAtInterest(float seconds) {
  const AnimalBehaviour& behaviour = animal_->Behaviour();
  const Vector3 forward = animal_->Owner().Forward(), from = head_->Position();
  Vector3 way = forward;
  float wanted = 0;
  if (const Interest interest = behaviour.GetPointOfInterest(); interest.reach > 0) {
    const Vector3 to = interest.at - from;
    if (Dot(to, forward) > 0) {
      way = to;
      wanted = Clamp01(2 * (1 - to.Length() / interest.reach));
    }
  }
  distanceBlend = MoveTowards(distanceBlend, behaviour.IsBusy() ? 0 : wanted, 2 * seconds);
  const Vector3 local = animal_->Owner().InverseTransformDirection(way);
  const float side = std::atan2(local.x, local.z) * kRadToDeg,
              down = -std::atan2(local.y, std::hypot(local.x, local.z)) * kRadToDeg;
  const Quaternion turn =
      Quaternion::Euler(distanceBlend * Clamp(down, -MaxHorizontalHeadRotation, MaxHorizontalHeadRotation),
                        distanceBlend * Clamp(side, -MaxVerticalHeadRotation, MaxVerticalHeadRotation), 0);
  toTarget = Lerp(toTarget, turn * Vector3(0, 0, 1), Clamp01(10 * seconds));
  body_->LookAt(from + animal_->Owner().TransformDirection(toTarget) * 2);
}

}  // namespace Wildmere
