/*
 * Moves one physics body between lying about, being carried and being away, and lets fingers pull
 * it by one mouse joint each. Tick grows it back to full size and steers its flight; AfterStep
 * runs on the solver's result and finds impacts by comparing the velocity with velocity_, kept
 * from the step before. Code that sets a velocity and wants no impact from it has to set velocity_
 * too, as Appear does.
 */
#include "modules/Creakhall/kitchen/KitchenThing.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"

using namespace engine;
using namespace Toolkit;

namespace Creakhall {

static constexpr float kFastest = 24, kImpact = 2.5f;

// Leaves velocity_ alone, so the push is part of the change AfterStep sees next.
void KitchenThing::AddVelocity(Vector2 change) {
  B2D::SetAwake(body_, true);
  B2D::SetLinearVelocity(body_, Velocity() + change);
}

void KitchenThing::MoveTo(Vector2 at, float angle) { B2D::SetTransform(body_, at, angle); }

void KitchenThing::Appear(Vector2 at, Vector2 velocity) {
  place_ = Place::Here;
  B2D::SetActive(body_, true);
  B2D::SetAwake(body_, true);
  MoveTo(at);
  B2D::SetLinearVelocity(body_, velocity_ = velocity);
}

void KitchenThing::BeCarried(Vector2 at, float angle, float size) {
  // Only on the first call, and before the size is set, as Leave puts it back to 1.
  if (place_ != Place::Carried) Leave(Place::Carried);
  MoveTo(at, angle);
  size_ = size;
}

void KitchenThing::Leave(Place place) {
  // The joints go first, while the body is still active.
  LetGo();
  flight_ = 0;
  B2D::SetLinearVelocity(body_, {});
  B2D::SetActive(body_, false);
  place_ = place;
  size_ = 1;
}

// --- Fingers

float KitchenThing::DistanceTo(Vector2 point) const {
  return IsThere() ? Distance(point, At()) - Radius() : kNowhere;
}

void KitchenThing::OnPress(int finger, Vector2 at) {
  const Vector2 way = at - At();
  // Takes hold no farther out than 0.7 of the radius, even if the finger landed beside it. With
  // radius 1, a touch at 1.5 grips at 0.7; one at 0.1 grips there but is noted as 0.4.
  const float distance = std::min(way.Length(), Radius() * 0.7f);
  MouseJointDef def(floor_.Anchor(), body_);
  def.collideConnected = true;
  def.target = At() + way.Normalized() * distance;
  // By mass, so that heavy and light things follow a finger alike.
  def.maxForce = 600 * B2D::GetMass(body_);
  def.frequencyHz = 6;
  def.dampingRatio = 0.8f;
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

// --- Rockets

void KitchenThing::Fly(float seconds) {
  flight_ = seconds;
  course_ = WayAt(kPi / 2 + Random::Range(-0.7f, 0.7f));
  floor_.Play(KitchenSound::Fizz);
}

// It turns away from walls, and trails foam.
void KitchenThing::Tick(float seconds) {
  if (IsThere()) size_ += (1 - size_) * Ease(6, seconds);
  if (flight_ <= 0 || !IsThere()) return;
  flight_ -= seconds;
  const Rect& room = floor_.Room();
  const Vector2 at = At();
  // Sets the sign rather than flipping it, so several frames near a wall can't turn it back
  // outward.
  if (at.x < room.x + 1.2f) course_.x = std::abs(course_.x);
  if (at.x > room.XMax() - 1.2f) course_.x = -std::abs(course_.x);
  if (at.y < room.y + 1.2f) course_.y = std::abs(course_.y);
  if (at.y > room.YMax() - 1.2f) course_.y = -std::abs(course_.y);
  const float turn = 2.5f * std::sin(flight_ * 5) * seconds;
  course_ = (course_ + Vector2(-course_.y, course_.x) * turn).Normalized();
  B2D::SetAwake(body_, true);
  if (!IsHeld()) B2D::SetLinearVelocity(body_, velocity_ = course_ * 10);
  // The picture's top points up at angle 0, hence the quarter turn less.
  B2D::SetTransform(body_, at, std::atan2(course_.y, course_.x) - kPi / 2);
  floor_.Splash(at - course_ * Radius(), kFoam, 1, 2);
  // True about once in 0.4 seconds, higher each time: -1 with 4 seconds left, 5 with 1.
  if (std::fmod(flight_, 0.4f) < seconds) floor_.Play(KitchenSound::Fizz, 7 - 2 * flight_);
}

// --- The solver

void KitchenThing::AfterStep(float seconds) {
  if (!IsThere()) return;
  Vector2 now = Velocity();
  if (now.Length() > kFastest) B2D::SetLinearVelocity(body_, now = now.Normalized() * kFastest);
  // What a finger or gravity change takes longer than a step.
  const Vector2 change = now - velocity_;
  velocity_ = now;
  // In a step of 1/60 second a change has to exceed 3.5.
  if (change.Length() > kImpact + 60 * seconds && !IsHeld()) OnImpact(change);
  if (!floor_.Room().Contains(At())) {
    // Back to one unit inside the walls; MoveTo's default angle also turns it upright.
    const Rect& room = floor_.Room();
    MoveTo({Clamp(At().x, room.x + 1, room.XMax() - 1), Clamp(At().y, room.y + 1, room.YMax() - 1)});
  }
}

}  // namespace Creakhall
