// Arms, paws, tails and ears.
#include <algorithm>
#include <cmath>

#include "toolkit/bodies/motion/BodyMover.h"

namespace Toolkit {

using namespace engine;

// OwnLift() comes off only where lift is written, by keys on this side's channel or by a manner
// whose kLift is not 0. An unwritten lift is passed on as it stands.
float BodyMover::Raised(const ChannelValues& x, int side) const {
  bool written = !motion_.Keys(kLift + side).empty() || manner_.Of(kLift) != 0;
  return written ? x[kLift + side] - OwnLift() : x[kLift + side];
}

// A lift counts from 25 and is full at 75; a swing ahead adds to it, one backwards takes nothing
// away. Raised 40 with swing 10 gives (40 - 25 + 10) / 50 = 0.5. A touch can claim the paw by
// itself.
float BodyMover::PawServes(const ChannelValues& x, int side) const {
  float raised = (Raised(x, side) - 25 + std::max(x[kSwing + side], 0.0f)) / 50;
  return std::max(Clamp01(raised), Clamp01(x[kTouch + side]));
}

// A paw leaves the floor only when it is asked to.
void BodyMover::ReachWithPaw(const Limb& paw, const Stance& s) {
  int side = paw.right ? 0 : 1;
  float share = PawServes(s.x, side), lift = Raised(s.x, side) * (paw.row ? 0.5f : 1.0f);
  // With a gait the front legs are left to their steps.
  if (share <= 0 || gait_) return;
  // Lift 50 and swing 20 give 40 + 16 = 56 degrees; a full touch alone gives 80. The lower limit
  // keeps the paw from going backwards.
  float ahead = Clamp(lift * 0.8f + s.x[kSwing + side] * 0.8f + s.x[kTouch + side] * 80, 0.0f, 105.0f);
  Quaternion& upper = body_.pose.turn[paw.bones[0]];
  upper = Slerp(upper, Quaternion::Euler(-ahead, 0, paw.Side() * lift * 0.1f), share);
  if (paw.joints.size() < 3) return;
  Quaternion& lower = body_.pose.turn[paw.bones[1]];
  lower =
      Slerp(lower, Quaternion::Euler(8 - s.x[kBend + side] * 0.5f, 0, paw.Side() * s.x[kCurl + side] * 0.8f),
            share);
}

void BodyMover::Reach(const Limb& arm, const Stance& s) {
  if (plan_.Stands(arm)) return ReachWithPaw(arm, s);
  // Each row, chosen by the number of links, adds up to 1. Longer chains share the lift evenly.
  static constexpr float kShares[3][3] = {{1, 0, 0}, {0.65f, 0.35f, 0}, {0.56f, 0.26f, 0.18f}};
  int side = arm.right ? 0 : 1;
  float lift = Raised(s.x, side) * (arm.row ? 0.5f : 1.0f);
  // Raised() may have taken OwnLift() off, so the limit comes down by as much. With OwnLift() at
  // 0, a lift of 150 becomes 130 + 20 * (1 - 1/e), about 142.6.
  float softFrom = 130 - OwnLift();  // 20 degrees more would tear at the cheeks
  if (lift > softFrom) lift = softFrom + 20 * (1 - std::exp((softFrom - lift) / 20));
  size_t links = std::max<size_t>(arm.joints.size() - 1, 1);
  for (size_t i = 0; i < links; ++i) {
    float share = links > 3 ? 1.0f / static_cast<float>(links) : kShares[links - 1][i];
    Quaternion turn = Quaternion::Euler(0, 0, arm.Side() * lift * share);
    if (i == 0) {
      turn = Quaternion::Euler(-s.x[kSwing + side], 0, 0) * turn;
    } else {
      float fold = 1.0f / static_cast<float>(links - 1);
      turn = turn * Quaternion::Euler(-s.x[kBend + side] * fold, 0, arm.Side() * s.x[kCurl + side] * fold);
    }
    body_.pose.turn[arm.bones[i]] = turn;
  }
  float touch = Clamp01(s.x[kTouch + side]);
  // Grasp() blends from the turns just written and reads the places of the arm's parent and the
  // head, so those must be placed by now.
  if (touch > 0.001f && arm.joints.size() > 2 && arm.length > 0.2f * plan_.size.height) Grasp(arm, touch);
  for (int bone : arm.bones) body_.Place(bone);
}

// In the figure's space, as it stands now.
Vector3 BodyMover::TouchedPlace(const Limb& arm) const {
  int head = std::max(plan_.head, 0);
  float side = arm.Side(), height = plan_.size.height;
  auto onFace = [&](float x, float y, float z) {
    return body_.Carried(head, plan_.size.mouth + Vector3(side * x, y, z) * height);
  };
  switch (motion_.Touches()) {
    case TouchPlace::kMouth:
      return onFace(0.07f, -0.03f, 0.03f);
    case TouchPlace::kEyes:
      return onFace(0.13f, 0.13f, 0.02f);
    case TouchPlace::kSight:
      return onFace(0.02f, 0.02f, 0.2f);
    case TouchPlace::kBelly:
      return body_.Carried(0, {side * 0.08f * height, plan_.At(0).y + 0.05f * height, 0.26f * height});
    case TouchPlace::kAhead:
      return {side * 0.1f * height, plan_.At(head).y, 0.75f * height};
    case TouchPlace::kAbove:
      return {side * 0.22f * height, height * 1.05f, 0.15f * height};
  }
  return {};
}

// Turns an arm towards a place; on the way the hand goes in an arc.
void BodyMover::Grasp(const Limb& arm, float share) {
  size_t joints = arm.joints.size();
  const Vector3& shoulder = arm.joints[0];
  // The joints are kept as at rest, so the goal is taken back through the parent's turn into the
  // same space.
  Vector3 goal = body_.AtRest(arm.parent, TouchedPlace(arm));
  // An arm of length 1 with its goal at 1.1 is stretched by 1.1 / 0.97, about 1.13, which leaves a
  // slight bend. Past 1.15 the goal is pulled in.
  float distance = (goal - shoulder).Length(), stretch = Clamp(distance / (arm.length * 0.97f), 1.0f, 1.15f);
  if (distance > arm.length * stretch)
    goal = shoulder + (goal - shoulder) * (arm.length * stretch / distance);
  // Joints on a bow to the place, then pulled to their lengths from both ends in turn.
  std::vector<Vector3> places{shoulder};
  std::vector<float> lengths;
  // u * (1 - u) is at most 1/4, so the bow goes up to 0.15 of the arm outwards and 0.2 down.
  // Joints on a straight line would stay on it and never fold.
  Vector3 elbow = Vector3(arm.Side() * 0.6f, -0.8f, 0) * arm.length;
  for (size_t i = 1; i < joints; ++i) {
    float u = static_cast<float>(i) / static_cast<float>(joints - 1);
    lengths.push_back((arm.joints[i] - arm.joints[i - 1]).Length() * stretch);
    places.push_back(Lerp(shoulder, goal, u) + elbow * (u * (1 - u)));
  }
  // The backward pass leaves the shoulder alone and the forward pass comes last, so the links keep
  // their lengths and what error remains is at the hand.
  for (int round = 0; round < 12; ++round) {
    places.back() = goal;
    for (size_t i = joints - 2; i > 0; --i)
      places[i] = places[i + 1] + (places[i] - places[i + 1]).Normalized() * lengths[i];
    for (size_t i = 0; i + 1 < joints; ++i)
      places[i + 1] = places[i] + (places[i + 1] - places[i]).Normalized() * lengths[i];
  }
  BodyPose& pose = body_.pose;
  Quaternion before;
  for (size_t i = 0; i + 1 < joints; ++i) {
    Vector3 link = arm.joints[i + 1] - arm.joints[i];
    Quaternion turn = Quaternion::FromTo(before * link, places[i + 1] - places[i]) * before;
    pose.turn[arm.bones[i]] = Slerp(pose.turn[arm.bones[i]], before.Inverse() * turn, share);
    before = turn;
    // A stretched arm grows by moving its bones apart, not by scale: stretch 1.1 at full share
    // adds a tenth of the link above.
    if (i > 0) pose.move[arm.bones[i]] = (arm.joints[i] - arm.joints[i - 1]) * ((stretch - 1) * share);
  }
  if (arm.end >= 0)
    pose.move[arm.end] = (arm.joints[joints - 1] - arm.joints[joints - 2]) * ((stretch - 1) * share);
}

void BodyMover::Trail(const Limb& tail, float lift, float wag) {
  float links = static_cast<float>(tail.bones.size());
  float up = lift / links, swing = links < 2 ? wag : wag / links * 1.4f;
  Vector3 way = tail.Way();
  bool aside = std::abs(way.x) > std::abs(way.z) && links > 1;  // it lies beside the body
  for (int bone : tail.bones)
    body_.pose.turn[bone] =
        aside ? Quaternion::Euler(swing * 0.4f, 0, (way.x > 0 ? 1.0f : -1.0f) * (up + swing * 0.5f))
              : Quaternion::Euler(up, swing, 0);
}

void BodyMover::Fold(const Limb& ear, float back) {
  float turn = -back / static_cast<float>(ear.bones.size());
  float outward = ear.joints[0].x != 0 ? ear.Side() * 0.35f * turn : 0;
  for (int bone : ear.bones) body_.pose.turn[bone] = Quaternion::Euler(turn, 0, outward);
}

// Who has no arm shows it with what it has.
void BodyMover::ShowWithTail(const Stance& s) {
  if (plan_.tails.empty() || plan_.tails[0].bones.size() < 2) return;
  const Limb& tail = plan_.tails[0];
  float links = static_cast<float>(tail.bones.size());
  // The higher arm sets the lift, while the curls of both are added. A lift of 180 is 100 degrees
  // over the whole tail.
  float lift = std::max(s.x[kLift], s.x[kLeftLift]) / 180, curl = s.x[kCurl] + s.x[kLeftCurl];
  Vector3 way = tail.Way();
  for (size_t i = 0; i < tail.bones.size(); ++i) {
    float turn = (lift * 100 + curl * static_cast<float>(i) * 1.1f) / links;
    Quaternion more = std::abs(way.x) > std::abs(way.z) ? Quaternion::Euler(0, 0, way.x > 0 ? turn : -turn)
                                                        : Quaternion::Euler(turn, 0, 0);
    // Multiplied onto the turn already there; Trail() writes its turns outright and would wipe
    // this if called later.
    body_.pose.turn[tail.bones[i]] = body_.pose.turn[tail.bones[i]] * more;
  }
}

}  // namespace Toolkit
