/*
 * Lets chains of bones lag behind what clips do. Add makes a spring for each link; Tick reads the
 * clip's rotation, moves the spring's point in Follow and turns the bone towards that point. Links
 * are handled in the order they were added, so a bone has to come after the bones that carry it.
 */
#include "toolkit/bodies/living/SoftLinks.h"

#include <algorithm>
#include <cmath>

namespace Toolkit {

using namespace engine;

void SoftLinks::Add(const Limb& limb, const std::vector<Ref<SceneObject>>& bones, const Feel& feel) {
  for (size_t i = 0; i < limb.bones.size(); ++i) {
    Vector3 tip(0, 0.2f, 0);
    if (i + 1 < limb.joints.size()) tip = limb.joints[i + 1] - limb.joints[i];
    float speed = 2 * kPi * feel.swings * (1 - 0.12f * static_cast<float>(i));
    Link& link = links_.emplace_back();
    link.bone = TurnOverClips(bones[limb.bones[i]]);
    link.tip = tip;
    // A damped spring: 2.6 swings a second give a speed of 16.3, a pull of 267 and, at a damping
    // of 0.28, a drag of 9.1.
    link.pull = speed * speed;
    link.drag = 2 * feel.damping * speed;
    link.most = feel.most;
  }
}

void SoftLinks::Follow(Link& link, const Vector3& goal, float seconds) {
  constexpr float kFar = 2;
  if (!link.ready || (goal - link.at).SqrLength() > kFar * kFar) {  // it was put elsewhere
    link.at = link.goal = goal;
    link.speed = {};
    link.ready = true;
  }
  Vector3 drift = (goal - link.goal) / seconds;
  int steps = seconds > 0.02f ? 2 : 1;
  float step = seconds / static_cast<float>(steps);
  for (int i = 1; i <= steps; ++i) {
    // With two steps the first aims halfway between the old goal and the new one.
    Vector3 now = goal - drift * (step * static_cast<float>(steps - i));
    link.speed += ((now - link.at) * link.pull + (drift - link.speed) * link.drag) * step;
    link.at += link.speed * step;
  }
  link.goal = goal;
}

void SoftLinks::Tick(float seconds, float floor) {
  if (seconds <= 0) return;
  for (Link& link : links_) {
    SceneObject& bone = link.bone.Bone();
    Quaternion below = link.bone.Below();
    // The clip's rotation goes back first, or the goal would include last frame's bend.
    link.bone.Set(below);
    Vector3 root = bone.Position(), goal = bone.TransformPoint(link.tip);
    Follow(link, goal, seconds);
    link.at.y = std::max(link.at.y, floor);
    Vector3 from = goal - root, to = link.at - root;
    float angle = Angle(from, to);
    if (angle < 0.05f) continue;
    // Nears the limit softly: with 38 as the most, 38 degrees become 24.
    float turn = link.most * (1 - std::exp(-angle / link.most));
    Quaternion parent = bone.Parent()->Rotation();
    Quaternion inWorld = Quaternion::AngleAxis(turn, Cross(from, to).Normalized());
    link.bone.Set((parent.Inverse() * inWorld * parent * below).Normalized());
  }
}

}  // namespace Toolkit
