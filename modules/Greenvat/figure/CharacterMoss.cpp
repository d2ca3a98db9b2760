/*
 * Moves a legless body by bending its row of joints into a hump and flattening it again. Tick
 * eases the current height towards a target, Cycle switches between contracting and expanding
 * whenever that target is reached, and PlaceJoints lays the joints out for the new height. On the
 * ground, the change in width also becomes a step, which gathers in step_ until TakeStep fetches
 * it. Setup has to come first, as it sorts the joints from left to right and the other methods
 * rely on that order.
 */
#include "modules/Greenvat/figure/CharacterMoss.h"

#include <algorithm>

#include "engine/core/Log.h"

using namespace engine;

namespace Greenvat {

static constexpr float kThere = 0.01f, kSlow = 0.01f, kHigh = 0.7f;

CharacterMoss::CharacterMoss(std::vector<Ref<SceneObject>> found, std::vector<Ref<SceneObject>> eyes)
    : eyes_(std::move(eyes)) {
  // Runs parallel to eyes_, so both must keep the same order and size.
  for (const Ref<SceneObject>& eye : eyes_) eyesAtRest_.push_back(eye->LocalScale());
  for (Ref<SceneObject>& joint : found) joints.push_back({std::move(joint)});
}

void CharacterMoss::Setup() {
  // With fewer than three joints nothing is measured, and Tick stops at the same test.
  if (joints.size() < 3)
    return Log::Warning("missing joints, current count " + std::to_string(joints.size()));
  for (Joint& joint : joints) joint.originalLocalPosition = joint.transform->LocalPosition();
  std::ranges::sort(joints, {}, [](const Joint& joint) { return joint.originalLocalPosition.x; });
  const float left = joints.front().originalLocalPosition.x;
  length_ = joints.back().originalLocalPosition.x - left;
  restY_ = joints[joints.size() / 2].originalLocalPosition.y;
  // For joints from -1 to 1, one at 0.5 gets 0.75. The ends must lie apart in x, since their
  // distance is the divisor.
  for (Joint& joint : joints) joint.curveValue = (joint.originalLocalPosition.x - left) / length_;
}

// The height is chosen from the speed at this moment and, on the ground, holds until the hump is
// complete.
void CharacterMoss::Contract() {
  targetHeight_ = Curves().heightFromSpeedCurve(Clamp01(Motion().NormalizedSpeed()));
  contractionState_ = ContractionState::Contracting;
}

void CharacterMoss::Expand() {
  targetHeight_ = 0;
  contractionState_ = ContractionState::Expanding;
  // One stretch counts as one footstep for TakeFootsteps.
  ++stretched_;
}

bool CharacterMoss::Cycle() {
  const bool isFlying = Motion().state == CharacterMotion::State::Flying;
  if (std::abs(currentHeight_ - targetHeight_) > kThere) {
    if (contractionState_ == ContractionState::None) Contract();
    return true;
  }
  if (contractionState_ == ContractionState::Contracting) {
    // In flight it stays humped, and Tick keeps adjusting the height.
    if (!isFlying) Expand();
    return true;
  }
  const bool walks = Motion().state == CharacterMotion::State::Walking && Motion().Speed() > kSlow;
  // The request left by OnFlyStart is consumed only when it does not walk, and is then good for
  // one more hump.
  if (!walks && !std::exchange(pendingToContract_, false)) {
    contractionState_ = ContractionState::None;
    return false;
  }
  Contract();
  return true;
}

void CharacterMoss::Tick() {
  if (joints.size() < 3 || Motion().seconds <= 0) return;
  const CharacterMotion& motion = Motion();
  float speed = Curves().contractionSpeedFromSpeedCurve(Clamp01(motion.NormalizedSpeed()));
  if (motion.state == CharacterMotion::State::Flying) {
    const float fast = Clamp01(motion.Speed() / motion.flyingMaxSpeed);
    const float wanted = Curves().heightFromSpeedCurve(0.4f * fast + 0.1f);
    // The adjustment gets stronger over the first second in the air, so that the height does not
    // jump at the start.
    targetHeight_ +=
        (wanted - targetHeight_) * Clamp01(motion.seconds * Clamp01(motion.SinceAirStart()) * 50);
    speed *= 9 * fast + 1;
  }
  const float before = currentHeight_;
  currentHeight_ += (targetHeight_ - currentHeight_) * Clamp01(speed * motion.seconds);
  // Keeps the root in widthAt above zero: at 0.45 of the length, 0.19 of its square remains.
  currentHeight_ = std::min(currentHeight_, 0.45f * length_);
  if (!Cycle()) return;
  // Treats the body as two straight slopes of half its length each. With length 2 and height 0.6
  // the width is 1.6 / 2 = 0.8.
  auto widthAt = [this](float height) {
    return std::sqrt(length_ * length_ - 4 * height * height) / length_;
  };
  const float width = widthAt(currentHeight_);
  // In the space of the joints, which is turned towards the viewer.
  SceneObject& space = *joints.front().transform->Parent();
  const float way = space.InverseTransformVector(motion.velocity).x;
  if (!motion.IsInAir() && std::abs(way) > kSlow) {
    const float middle = joints[joints.size() / 2].originalLocalPosition.x,
                anchor = joints[Anchor(way)].originalLocalPosition.x;
    // PlaceJoints squeezes around the middle joint, which would make the anchored end slide; the
    // step cancels that. With the middle at 0, the anchor at 1 and the width going from 1 to 0.8,
    // the end slides by -0.2 and the step is +0.2.
    step_ += space.TransformVector({(width - widthAt(before)) * (middle - anchor), 0, 0});
  }
  PlaceJoints(width);
}

size_t CharacterMoss::Anchor(float way) const {
  const bool isBunching = contractionState_ == ContractionState::Contracting;
  // Moving right, the last joint holds while bunching and the first while stretching; moving left,
  // it is the other way round.
  return (way > 0) == isBunching ? joints.size() - 1 : 0;
}

void CharacterMoss::PlaceJoints(float width) {
  const float middle = joints[joints.size() / 2].originalLocalPosition.x;
  for (const Joint& joint : joints) {
    const Vector3 rest = joint.originalLocalPosition;
    const float rises = Curves().contractedCurve(joint.curveValue) * currentHeight_;
    // Computed from the rest position each time, so errors do not add up over the frames.
    joint.transform->SetLocalPosition({middle + width * (rest.x - middle), rest.y + rises, rest.z});
    joint.transform->SetLocalScale(Curves().heightScaleCurve(rises / kHigh));
  }
  for (size_t i = 0; i < eyes_.size(); ++i)
    eyes_[i]->SetLocalScale(eyesAtRest_[i] * Curves().contractionEyeScale(currentHeight_ / kHigh));
  // Needs the finished positions of both neighbours, hence a second loop, and leaves out the two
  // ends. Neighbours 0.2 apart in both x and y tilt the joint by 45 degrees.
  for (size_t i = 1; i + 1 < joints.size(); ++i) {
    if (i == joints.size() / 2) continue;  // the head stays upright
    const Vector3 along = joints[i + 1].transform->LocalPosition() - joints[i - 1].transform->LocalPosition();
    joints[i].transform->SetLocalRotation(Quaternion::Euler(0, 0, std::atan2(along.y, along.x) * kRadToDeg));
  }
}

}  // namespace Greenvat
