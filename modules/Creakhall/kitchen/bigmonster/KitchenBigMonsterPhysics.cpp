/*
 * Moves the blobs in the belly by its own records of position, velocity and depth. For each one
 * Tick lets Steer gather the pushes of fingers, neighbours, wall and flow into the velocity; Move
 * then applies it, and Dive writes the result to the scene object. The flow hangs on two timers
 * that a running vacuum or CreateInsideFlow fills and Tick drains after the moving, so its
 * strength is that of the frame before.
 */
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterPhysics.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

static constexpr float kPushSpeed = 4, kMinSpeed = 0.1f, kBoidCareDistance = 0.85f, kTouchCareDistance = 1.2f,
                       kBoidAcceleration = 4, kGravityAcceleration = -0.05f, kCirculationDistance = 8,
                       kCirculationForce = 0.5f, kSuctionForce = 0.8f, kCirculationAftertime = 5;

static Vector2 Perpendicular(Vector2 v) { return Vector2(v.y, -v.x).Normalized(); }
// 1 when the second lies to the right of the first.
static float RightLeft(Vector2 a, Vector2 b) { return Cross(a, b) <= 0 ? 1 : -1; }
// Rounding can carry the quotient just past 1, where acos gives NaN, hence the clamp. A vector
// without length counts as 0 degrees.
static float DegreesBetween(Vector2 a, Vector2 b) {
  const float lengths = a.Length() * b.Length();
  return lengths > 0 ? std::acos(Clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) / kDegToRad : 0;
}

void KitchenBigMonsterPhysics::Fields(FieldVisitor& f) {
  f("softHardEdges", softHardEdges), f("frontEdges", frontEdges);
  f("touhcDistanceOffsetCurve", touhcDistanceOffsetCurve);
  f("useGravity", useGravity), f("nodeSize", nodeSize), f("belly", belly);
  f("SuctionOuttake", SuctionOuttake), f("BlowIntake", BlowIntake);
}

// Both openings are read once and taken as fixed, while Middle() is read anew at each use.
void KitchenBigMonsterPhysics::Setup() {
  suctionOuttakePosition_ = SuctionOuttake->Position().XY();
  blowIntakePosition_ = BlowIntake->Position().XY();
}

KitchenBigMonsterPhysics::Vector2 KitchenBigMonsterPhysics::Middle() const { return belly->Position().XY(); }

void KitchenBigMonsterPhysics::OnNodeAdd(KitchenNodeMonster& node) {
  // The scale has to be recorded before it is overwritten below; OnNodeRemove gives it back.
  nodesPhsyics_.push_back({&node,
                           node.Owner().Position().XY(),
                           {},
                           Random::Range(0.0f, 0.9f),
                           trans->Position().z + frontEdges.x,
                           node.Owner().LocalScale()});
  node.Owner().SetLocalScale(nodeSize);
  node.Owner().SetRotation({});
  // With a whole second the blend in Dive reaches 1, so the blob is at its depth at once instead
  // of drifting there.
  Dive(nodesPhsyics_.back(), 1);
}

void KitchenBigMonsterPhysics::OnNodeRemove(KitchenNodeMonster& node) {
  for (const NodePhysics& one : nodesPhsyics_)
    if (one.node == &node) node.Owner().SetLocalScale(one.scale);
  std::erase_if(nodesPhsyics_, [&](const NodePhysics& one) { return one.node == &node; });
}

// Lapses unless called again within 0.2 seconds. A change of direction leaves the first timer
// running, so for up to 5 seconds both flows add up.
void KitchenBigMonsterPhysics::CreateInsideFlow(bool clockWise) {
  suctionActiveOverride_ = clockWise;
  blowActiveOverride_ = !clockWise;
  lastRotationOverrideTime_ = Time::Now();
}

// Both flows share the fuller timer: 2.5 seconds after the last stirring the speed is 2.5 / 5 =
// 0.5. Timers run on below zero, which the clamp turns into standstill.
float KitchenBigMonsterPhysics::GetCirculationSpeed() const {
  return Clamp01(std::max(blowTime_, suctionTime_) / kCirculationAftertime);
}

void KitchenBigMonsterPhysics::Tick() {
  const float seconds = Time::DeltaTime();
  for (NodePhysics& one : nodesPhsyics_) {
    // Out of sight they stay where they are, but the timers below still run down.
    if (!monster->monsterRenderer.IsVisible()) break;
    Steer(one, seconds);
    Move(one, seconds);
  }
  const Kitchen& kitchen = *Kitchen::Instance();
  suctionTime_ = kitchen.suctioningVacuum->IsVacuumOn() || suctionActiveOverride_ ? kCirculationAftertime
                                                                                  : suctionTime_ - seconds;
  blowTime_ = kitchen.blowingVacuum->IsVacuumOn() || blowActiveOverride_ ? kCirculationAftertime
                                                                         : blowTime_ - seconds;
  if (Time::Now() > lastRotationOverrideTime_ + 0.2) suctionActiveOverride_ = blowActiveOverride_ = false;
}

// --- Who goes where

bool KitchenBigMonsterPhysics::FleeFingers(NodePhysics& one) const {
  Vector2 push;
  bool isNear = false;
  const KitchenBigMonsterTouchController& fingers = monster->touchController;
  for (size_t i = 0; i < std::min(fingers.touches.size(), fingers.touchPositions.size()); ++i) {
    const Vector2 way = one.position - fingers.touchPositions[i].XY();
    if (way.Length() >= kTouchCareDistance) continue;
    push += way.Normalized() * (touhcDistanceOffsetCurve(way.Length()) * kPushSpeed);
    isNear = true;
  }
  // Replaces the velocity, so near a finger the earlier course is lost; with no finger near it is
  // left alone.
  if (isNear) one.velocity = push;
  return isNear;
}

// Away from near neighbours, and from the wall.
KitchenBigMonsterPhysics::Vector2 KitchenBigMonsterPhysics::Flock(const NodePhysics& one) const {
  // Sums directions towards what is to be avoided; the minus in the result turns them round.
  Vector2 sum;
  int count = 0;
  const Vector2 out = one.position - Middle();
  // Between the two radii the wall's weight grows from 1 to 2: with the default 2.8 and 3.2, a
  // blob at 3.0 gets 1 + 0.2 / 0.4 = 1.5.
  if (const float beyond = out.Length() - softHardEdges.x; beyond > 0) {
    sum += out.Normalized() * (1 + std::min(beyond / (softHardEdges.y - softHardEdges.x), 1.0f));
    count = 1;
  }
  for (const NodePhysics& other : nodesPhsyics_) {
    const Vector2 way = other.position - one.position;
    const float distance = std::max(way.Length(), 0.001f);
    if (&other == &one || distance >= kBoidCareDistance) continue;
    // Near ones weigh more: about 1.44 at a distance of 0.85, 2.47 at half of it. The floor of
    // 0.001 keeps the logarithm above zero.
    sum += way.Normalized() / std::log(1 + distance / kBoidCareDistance);
    ++count;
  }
  return sum * (-1.0f / static_cast<float>(std::max(count, 1)));
}

KitchenBigMonsterPhysics::Vector2 KitchenBigMonsterPhysics::Circulation(Vector2 position) const {
  const Vector2 out = position - Middle(), around = Perpendicular(out);
  const float speed = GetCirculationSpeed();
  Vector2 flow;
  if (IsSuctionActive()) {
    const float angle = DegreesBetween(out, suctionOuttakePosition_ - Middle()) * kDegToRad;
    const float near = Clamp01(1 - Distance(position, suctionOuttakePosition_) / kCirculationDistance);
    // Strongest on the outtake's side, yet the 0.2 keeps the far side moving. Straight towards the
    // outtake and 4 away: 1 * 0.5 + 0.2 = 0.7.
    const float share = Clamp01(std::abs(std::cos(angle / 2)) * near + 0.2f);
    flow += (around * (share * kCirculationForce) - out.Normalized() * 0.1f) * speed;
  }
  if (IsBlowActive()) {
    const Vector2 from = (blowIntakePosition_ - Middle()).Normalized(),
                  way = (blowIntakePosition_ - position).Normalized();
    const float degrees = DegreesBetween(from, way);
    const float left = 1 - Distance(position, blowIntakePosition_) / kCirculationDistance;
    // Makes two loops: those within 15 degrees of the line through the middle stream towards the
    // intake, the others are sent back along either side, away from it.
    if (degrees < 15)
      flow += way * (std::cos(degrees * kDegToRad / 2) * speed * kSuctionForce * left * left);
    else
      flow += around * (-RightLeft(from, way) * speed * left * left);
  }
  return flow;
}

void KitchenBigMonsterPhysics::Steer(NodePhysics& one, float seconds) const {
  // Must come first, as it may overwrite the velocity that the later steps add to.
  FleeFingers(one);
  // Only the length changes, towards kMinSpeed: a speed of 2 over 0.05 seconds becomes 1.62. At
  // zero there is no direction to keep, and nothing to divide by.
  if (const float speed = one.velocity.Length(); speed > 0)
    one.velocity = one.velocity * (Lerp(speed, kMinSpeed, Clamp01(seconds * 4)) / speed);
  one.velocity += Flock(one) * (seconds * kBoidAcceleration);
  one.velocity += Circulation(one.position);
  for (const auto& point : monster->holdPoints.GetHoldPoints()) {
    // Full effect up to 5 away, none from 6 on; the blobs are pushed against the point's own
    // movement.
    const float near = Clamp01(6 - Distance(one.position, point.position.XY()));
    one.velocity -= point.deltaOffset.XY() * near;
  }
  if (useGravity) one.velocity.y += seconds * kGravityAcceleration;
}

// Along the wall it keeps its speed.
void KitchenBigMonsterPhysics::Move(NodePhysics& one, float seconds) const {
  one.position += one.velocity * seconds;
  const Vector2 out = one.position - Middle();
  if (out.Length() >= softHardEdges.y) {
    const Vector2 normal = out.Normalized();
    // Of the two directions along the wall, takes the one nearer to the old course: at normal (1,
    // 0), velocity (3, 4) becomes (0, 5).
    one.velocity = Vector2(normal.y, -normal.x) * (RightLeft(normal, one.velocity) * one.velocity.Length());
    one.position = Middle() + normal * softHardEdges.y;
    one.node->body.ApplyForce(Vector3(normal * 0.1f, 0));
    one.node->body.SetFloorDirection(normal * -0.3f);
  } else {
    one.node->body.SetFloorDirection({0, 0.1f, 0});
  }
  Dive(one, seconds);
}

// Slowly to and fro in its depth; where somebody presses, all come to the front.
void KitchenBigMonsterPhysics::Dive(NodePhysics& one, float seconds) const {
  const KitchenBigMonsterTouchController& fingers = monster->touchController;
  // Runs from 0 to 0.2 in 4 seconds. A nodeLerp of 0.5 thus swings between 0.5 and 0.6, and the
  // share between 0.55 and 0.64.
  const float phase = std::fmod(static_cast<float>(Time::Now()) * 0.05f + one.nodeLerp, 0.2f);
  const float share = Clamp01(one.nodeLerp + 0.1f - std::abs(phase - 0.1f)) * 0.9f + 0.1f;
  const float distance = Distance(fingers.averagedTouchPosition.XY(), one.position);
  const float pressed = Clamp01(1 - distance / 2.5f) * fingers.pressedWeight;
  const float goal = trans->Position().z + Lerp(frontEdges.x, frontEdges.y, Clamp01(share - pressed));
  one.depth = Lerp(one.depth, goal, Clamp01(seconds * 10));
  one.node->Owner().SetPosition({one.position.x, one.position.y, one.depth});
}

}  // namespace Creakhall
