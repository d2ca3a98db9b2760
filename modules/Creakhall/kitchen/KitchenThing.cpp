#include "modules/Creakhall/kitchen/KitchenThing.h"

#include <algorithm>

using namespace engine;
using namespace Toolkit;

namespace Creakhall {

static constexpr float kFastest = 24, kImpact = 2.5f;

void KitchenThing::AddVelocity(Vector2 change) {
  B2D::SetAwake(body_, true);
  B2D::SetLinearVelocity(body_, Velocity() + change);
}

void KitchenThing::MoveTo(Vector2 at, float angle) { B2D::SetTransform(body_, at, angle); }

void KitchenThing::Appear(Vector2 at, Vector2 velocity) {
  isThere_ = true;
  B2D::SetActive(body_, true);
  B2D::SetAwake(body_, true);
  MoveTo(at);
  B2D::SetLinearVelocity(body_, velocity_ = velocity);
}
void KitchenThing::Vanish() {
  LetGo();
  isThere_ = false;
  B2D::SetActive(body_, false);
}

// --- Fingers

float KitchenThing::DistanceTo(Vector2 point) const {
  return isThere_ ? Distance(point, At()) - Radius() : kNowhere;
}

void KitchenThing::OnPress(int finger, Vector2 at) {
  const Vector2 way = at - At();
  const float distance = std::min(way.Length(), Radius() * 0.7f);
  MouseJointDef def(floor_.Anchor(), body_);
  def.collideConnected = true;
  def.target = At() + way.Normalized() * distance;
  def.maxForce = 600 * B2D::GetMass(body_);
  def.frequencyHz = 6, def.dampingRatio = 0.8f;
  B2D::SetAwake(body_, true);
  holds_.push_back({finger, at, std::max(distance, Radius() * 0.4f), B2D::CreateMouseJoint(def)});
}

void KitchenThing::OnMove(int finger, Vector2 at) {
  for (Hold& hold : holds_)
    if (hold.finger == finger) B2D::MouseJointSetTarget(hold.joint, hold.at = at);
}

void KitchenThing::OnLift(int finger, bool) {
  std::erase_if(holds_, [finger](const Hold& hold) {
    if (hold.finger == finger) B2D::DestroyJoint(hold.joint);
    return hold.finger == finger;
  });
}

void KitchenThing::LetGo() {
  for (const Hold& hold : holds_) B2D::DestroyJoint(hold.joint);
  holds_.clear();
}

// --- The solver

void KitchenThing::AfterStep(float seconds) {
  if (!isThere_) return;
  Vector2 now = Velocity();
  if (now.Length() > kFastest) B2D::SetLinearVelocity(body_, now = now.Normalized() * kFastest);
  // What a finger or gravity change takes longer than a step.
  const Vector2 change = now - velocity_;
  velocity_ = now;
  if (change.Length() > kImpact + 60 * seconds && !IsHeld()) OnImpact(change);
  if (!floor_.Room().Contains(At())) {
    const Rect& room = floor_.Room();
    MoveTo({Clamp(At().x, room.x + 1, room.XMax() - 1), Clamp(At().y, room.y + 1, room.YMax() - 1)});
  }
}

}  // namespace Creakhall
