/*
 * Turns a pose into places by setting each bone's own matrix, from its rest offset, move, turn and
 * scale, on its parent's, so a bone must be placed after its parent and again when either changes.
 */
#include "toolkit/bodies/motion/BodyPose.h"

namespace Toolkit {

using namespace engine;

PosedBody::PosedBody(const BodyPlan& plan) : plan_(plan) {
  size_t bones = plan.skeleton.Bones().size();
  Rest();
  places_.resize(bones);
  facings_.resize(bones);
}

void PosedBody::Rest() {
  size_t bones = plan_.skeleton.Bones().size();
  pose.turn.assign(bones, {});
  pose.move.assign(bones, {});
  pose.scale.assign(bones, {1, 1, 1});
}

void PosedBody::Place(int bone) {
  Matrix4 own = Matrix4::Compose(plan_.Offset(bone) + pose.move[bone], pose.turn[bone], pose.scale[bone]);
  int parent = plan_.Parent(bone);
  places_[bone] = parent < 0 ? own : places_[parent] * own;
  facings_[bone] = FacingOf(parent) * pose.turn[bone];
}

void PosedBody::Place() {
  // This counts on parents having lower numbers than their children.
  for (int bone = 0; bone < static_cast<int>(places_.size()); ++bone) Place(bone);
}

void PosedBody::PlaceLimb(const Limb& limb) {
  for (int bone : limb.bones) Place(bone);
  if (limb.end >= 0) Place(limb.end);
}

Vector3 PosedBody::Carried(int bone, const Vector3& rest) const {
  // Rest places are in the figure's space, so the bone's own rest place comes off first.
  return bone < 0 ? rest : places_[bone].Point(rest - plan_.At(bone));
}

Vector3 PosedBody::AtRest(int bone, const Vector3& place) const {
  return bone < 0 ? place : places_[bone].Inverse().Point(place) + plan_.At(bone);
}

}  // namespace Toolkit
