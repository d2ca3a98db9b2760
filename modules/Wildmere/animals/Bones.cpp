/*
 * Adjusts a figure's bones after its clips have posed them. OnCreate finds the bones by name, and
 * each late frame FollowSlope bends legs, neck and tail to the ground before LookAtInterest turns
 * the head. That order matters, as the slope step also refreshes rotationBlend_, which weighs the
 * gaze. The blend values are members that creep towards their goals, so a change of state doesn't
 * make a bone jump.
 */
#include "modules/Wildmere/animals/Bones.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "toolkit/bodies/LivingBody.h"

using namespace engine;

namespace Wildmere {

void Bones::Fields(FieldVisitor& f) {
  f("HeadBoneClamping", HeadBoneClamping), f("TailBoneClamping", TailBoneClamping),
      f("MaxVerticalHeadRotation", MaxVerticalHeadRotation),
      f("MaxHorizontalHeadRotation", MaxHorizontalHeadRotation);
}

void Bones::OnCreate() {
  animal_ = GetAbove<AnimalGameObject>(Inactive::kInclude);
  terrestrial_ = GetAbove<TerrestrialBehaviour>(Inactive::kInclude);
  body_ = Get<Toolkit::LivingBody>();
  auto find = [this](const char* name) { return Owner().FindBelow(name); };
  HeadBone = find("Head");
  TopHeadBone = find("TopHead");
  TailBone = find("Tail");
  MouthBone = find("Mouth");
  NoseBone = find("Nose");
  ThinkBubbleBone = find("ThinkBubble");
  // A missing paw is kept as a null entry, because others reach the paws by index. The legs below
  // are only walked through, so there the missing ones are left out.
  for (const char* name : {"LeftFront2", "RightFront2", "LeftBack2", "RightBack2"})
    Paws.push_back(find(name));
  if (const Bone neck = find("Neck")) neck_ = Toolkit::TurnOverClips(neck);
  if (TailBone) tail_ = Toolkit::TurnOverClips(TailBone);
  for (const Bone& bone : {HeadBone, TailBone, MouthBone})
    if (bone) drippleBonesList_.push_back(bone);
  for (const char* name : {"RightFront", "LeftFront", "RightBack", "LeftBack"})
    if (const Bone leg = find(name)) {
      extremities_.emplace_back(leg);
      drippleBonesList_.push_back(leg);
    }
}

Ref<SceneObject> Bones::GetRandomDrippleTransform() const {
  return drippleBonesList_.empty() ? nullptr : Any(drippleBonesList_);
}

void Bones::OnLateFrame() {
  if (!animal_ || !animal_->AnimateFx) return;
  FollowSlope(Time::DeltaTime());
  LookAtInterest(Time::DeltaTime());
}

// Gives the goal for how far head and tail may leave their clips. Swimming rules it out. With a
// food target or asleep it is allowed only in the EAT state while eating() is false.
float Bones::WantedRotationBlend(bool swims) const {
  const AnimalBehaviour& behaviour = animal_->Behaviour();
  if (swims) return 0;
  if (!behaviour.foodTarget && !behaviour.IsSleeping()) return 1;
  return terrestrial_ && terrestrial_->Inner() == TerrestrialState::EAT && !terrestrial_->eating() ? 1 : 0;
}

void Bones::FollowSlope(float seconds) {
  const Movement& movement = animal_->Mover();
  const bool swims = movement.IsSwiming(), sleeps = animal_->Behaviour().State() == AnimationState::SLEEP;
  // These change by at most 1 a second, so a full fade takes one second.
  swimingMultiplier_ = MoveTowards(swimingMultiplier_, swims || sleeps ? 0 : 1, seconds);
  runningMultiplier_ = MoveTowards(runningMultiplier_, movement.IsRunning() ? 0 : 1, seconds);
  rotationBlend_ = MoveTowards(rotationBlend_, WantedRotationBlend(swims), seconds);
  // On a slope of 20 degrees, at full blend, legs is 0.85 * 20 / 40 = 0.425, so each leg turns
  // back by 8.5 degrees. On 40 degrees it is 34. Running fades this out.
  const float slope = swimingMultiplier_ * movement.surfaceRotation,
              legs = runningMultiplier_ * 0.85f * Clamp01(std::abs(slope) / MAX_SURFACE_ROTATION);
  for (Toolkit::TurnOverClips& leg : extremities_)
    leg.Set(Quaternion::Euler(-slope * legs, 0, 0) * leg.Below());
  // Maps slopes from -40 to 40 degrees onto 0 to 1, with even ground at 0.5.
  const float steep = (Clamp(slope, -MAX_SURFACE_ROTATION, MAX_SURFACE_ROTATION) + MAX_SURFACE_ROTATION) /
                      (2 * MAX_SURFACE_ROTATION);
  // On even ground they are as their clips have them.
  auto bend = [&](Toolkit::TurnOverClips& bone, Vector2 clamping) {
    if (!bone) return;
    // Subtracting the middle makes even ground give 0. For the neck's 14 and -22 the middle is -4:
    // a slope of 20 has steep 0.75, the Lerp gives -13, and the neck bends by -9 degrees.
    const float degrees = Lerp(clamping.x, clamping.y, steep) - (clamping.x + clamping.y) / 2;
    bone.Set(Quaternion::Euler(rotationBlend_ * degrees, 0, 0) * bone.Below());
  };
  bend(neck_, HeadBoneClamping);
  bend(tail_, TailBoneClamping);
}

// Its food, the child that looks at it, or those that it lives with.
std::optional<Bones::Interest> Bones::FindInterest() const {
  constexpr float kReach = 7;
  const Movement& movement = animal_->Mover();
  // Food comes before all else and draws the eye from 20 units; the rest count within 7.
  if (const Ref<FoodGameObject>& food = animal_->Behaviour().foodTarget)
    return Interest{food->Owner().Position(), 20};
  const SceneObject& eye = CameraController::Instance()->MainCamera().Owner();
  // A negative product means that camera and animal face roughly towards each other.
  if (Distance(eye.Position(), movement.position) < kReach && Dot(eye.Forward(), movement.forward) < 0)
    return Interest{eye.Position(), kReach};
  // Only an animal that hardly moves looks at its flock. A flockPosition of zero counts as having
  // none.
  if (movement.RealVelocityMagnitude < 0.5f && !(movement.flockPosition == Vector3()))
    return Interest{movement.flockPosition + Vector3(0, animal_->Radius, 0), kReach};
  return std::nullopt;
}

// The nearer it is, the more it looks there; never further round than its neck allows.
void Bones::LookAtInterest(float seconds) {
  const AnimalBehaviour& behaviour = animal_->Behaviour();
  const SceneObject& trunk = animal_->Owner();
  const Vector3 from = (TopHeadBone ? *TopHeadBone : trunk).Position();
  std::optional<Interest> interest = FindInterest();
  // Food 5 units away, with a reach of 20, gives 0.75.
  const float nearness =
      interest ? Clamp01(1 - Distance(interest->at, trunk.Position()) / interest->reach) : 1;
  distanceBlend_ = MoveTowards(distanceBlend_, nearness, seconds);
  // What lies behind the trunk is dropped only after nearness was taken from it, so the head turns
  // forward while the blend still follows the distance.
  if (interest && Dot(interest->at - trunk.Position(), trunk.Forward()) < 0) interest.reset();
  const bool looksForFood = terrestrial_ && terrestrial_->Inner() == TerrestrialState::EAT &&
                            behaviour.HasActiveAnimation() && !terrestrial_->eating() && interest;
  // A playing clip normally takes the gaze over. While the animal looks for food the clip gets
  // only half its say, so the head can still turn to the food.
  currentAnimationPriorityBlend_ =
      MoveTowards(currentAnimationPriorityBlend_, looksForFood ? 0.5f : 1, 10 * seconds);
  // With distance 0.75, full rotation and a full clip at half priority, the weight is 0.75 * (1 -
  // 0.5) = 0.375.
  const float weight = distanceBlend_ * rotationBlend_ *
                       (1 - behaviour.currentAnimationBlend * currentAnimationPriorityBlend_);
  const Vector3 way = interest ? trunk.InverseTransformDirection(interest->at - from) : Vector3(0, 0, 1);
  const float side = std::atan2(way.x, way.z) * kRadToDeg,
              down = -std::atan2(way.y, std::hypot(way.x, way.z)) * kRadToDeg;
  // The limits apply before the weight: food 80 degrees to the side is cut to 45, and a weight of
  // 0.375 leaves about 17. MaxHorizontalHeadRotation bounds up and down, MaxVerticalHeadRotation
  // the sides.
  const Vector3 wanted =
      Quaternion::Euler(weight * Clamp(down, -MaxHorizontalHeadRotation, MaxHorizontalHeadRotation),
                        weight * Clamp(side, -MaxVerticalHeadRotation, MaxVerticalHeadRotation), 0) *
      Vector3(0, 0, 1);
  // The direction is smoothed in the trunk's space, so the gaze turns along with the body and
  // doesn't lag behind it.
  toTarget_ = Lerp(toTarget_, wanted, 10 * seconds);
  body_->LookAt(from + trunk.TransformDirection(toTarget_) * 2);
}

}  // namespace Wildmere
