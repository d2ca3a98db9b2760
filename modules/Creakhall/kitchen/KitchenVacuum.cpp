/*
 * Moves a hanging trunk after the finger that holds it, and carries things between the room and
 * the belly. Tick swings the nozzle first, then winds the air up or down, applies Suck or Blow to
 * the floor's things, and at last moves what is inside the hose. Both directions share points_:
 * Suck and Blow add to it, and MovePoints carries each entry along and hands it to Swallow or
 * SpitOut at its end. The painting reads the same nozzle, curve and points.
 */
#include "modules/Creakhall/kitchen/KitchenVacuum.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "modules/Creakhall/kitchen/KitchenNodeMonster.h"
#include "modules/Creakhall/saves/Achievements.h"

using namespace engine;

namespace Creakhall {

static constexpr float kSwallowed = 0.3f;  // the size of what is inside

// --- The trunk

static constexpr float kDistance = 5.5f, kSpeedUpTime = 0.45f, kSlideTime = 0.3f, kThroughTime = 0.55f;

// Rest() already reads floor_ and vacuumDirection_, so both must stay declared before nozzle_ in
// the class.
KitchenVacuum::KitchenVacuum(KitchenFloor& floor, KitchenBelly& belly, VacuumStates vacuumDirection)
    : floor_(floor), belly_(belly), vacuumDirection_(vacuumDirection), nozzle_{Rest()} {}

Color KitchenVacuum::Skin() const {
  return vacuumDirection_ == VacuumStates::Suck ? Color{0.95f, 0.4f, 0.61f, 1}
                                                : Color{0.98f, 0.56f, 0.66f, 1};
}
// On narrow screens it stays within reach.
Vector2 KitchenVacuum::Anchor() const {
  const float x = vacuumDirection_ == VacuumStates::Suck ? 1.75f : 7.05f;
  // With the room's right edge at 6, the blowing trunk hangs at 5 instead of 7.05.
  return {std::min(x, floor_.Room().XMax() - 1), 4.75f};
}
Vector2 KitchenVacuum::Rest() const {
  return Anchor() + Vector2(vacuumDirection_ == VacuumStates::Suck ? -0.5f : 0.3f, -2.2f);
}
// Downwards, and a little away from where it hangs.
Vector2 KitchenVacuum::Forward() const {
  // The downward part outweighs the 0.75, so this points below the horizon wherever the nozzle is
  // dragged. A nozzle straight to the right of its anchor gives (0.6, -0.8).
  return ((nozzle_.value - Anchor()).Normalized() * 0.75f + Vector2(0, -1)).Normalized();
}
// A cubic Bezier curve from the nozzle at 0 to the anchor at 1. The near control point lies
// straight behind the nozzle, so the hose leaves it in line, and moves further back as the hose
// stretches: 1.4 behind at a length of 2.
Vector2 KitchenVacuum::PointAt(float way) const {
  const Vector2 end = Anchor(),
                near = nozzle_.value - Forward() * (0.6f + 0.4f * Distance(nozzle_.value, end)),
                far = end + Vector2(vacuumDirection_ == VacuumStates::Suck ? -0.9f : 0, -0.7f);
  const float left = 1 - way;
  return nozzle_.value * (left * left * left) + near * (3 * left * left * way) +
         far * (3 * left * way * way) + end * (way * way * way);
}

float KitchenVacuum::DistanceTo(Vector2 point) const {
  return Distance(point, nozzle_.value - Forward() * 0.2f) - 0.6f;
}
void KitchenVacuum::OnPress(int finger, Vector2 at) {
  // The first finger keeps the trunk until it lifts; others are ignored, here and in OnMove and
  // OnLift.
  if (holder_ >= 0) return;
  holder_ = finger;
  finger_ = at;
  isVacuumOn_ = true;
  // Zero makes the hum, and the first thing blown out, come with the next Tick instead of after a
  // full wait.
  blowOutTimer_ = hum_ = 0;
  floor_.Play(KitchenSound::Take, -4);
}
void KitchenVacuum::OnMove(int finger, Vector2 at) {
  if (finger == holder_) finger_ = at;
}
void KitchenVacuum::OnLift(int finger, bool) {
  if (finger == holder_) {
    holder_ = -1;
    isVacuumOn_ = false;
  }
}

void KitchenVacuum::Swing(float seconds) {
  const Vector2 sway = Vector2(0.16f * std::sin(time_ * 1.1f), 0.1f * std::sin(time_ * 1.7f));
  // In the hand the nozzle aims a little beyond the finger, so that it is not hidden under it; let
  // go, it drifts back on a much softer spring.
  const Vector2 goal = isVacuumOn_ ? finger_ + Forward() * 0.25f : Rest() + sway;
  const float stiff = isVacuumOn_ ? 240 : 34, damp = isVacuumOn_ ? 24 : 4;
  nozzle_.Tick(goal, seconds, {stiff, damp});
}

void KitchenVacuum::Tick(float seconds) {
  time_ += seconds;
  cloggingTime_ -= seconds;
  Swing(seconds);
  // From still to full in 0.45 seconds, and as long back down. The air therefore still pulls or
  // pushes for a moment after the finger has gone.
  vacuumSpeed_ = Clamp01(vacuumSpeed_ + (isVacuumOn_ ? seconds : -seconds) / kSpeedUpTime);
  if (isVacuumOn_ && (hum_ -= seconds) < 0) {
    hum_ = 0.42f;
    floor_.Play(vacuumDirection_ == VacuumStates::Suck ? KitchenSound::Suck : KitchenSound::Blow,
                5 * vacuumSpeed_ - 5);
  }
  if (vacuumSpeed_ > 0) vacuumDirection_ == VacuumStates::Suck ? Suck(seconds) : Blow(seconds);
  // Runs even with the air off, so whoever is already in the hose gets to its end.
  MovePoints(seconds);
}

// The nearer and the straighter before it, the stronger.
void KitchenVacuum::Suck(float seconds) {
  for (KitchenThing* thing : floor_.Things()) {
    if (!thing->IsThere()) continue;
    const Vector2 way = nozzle_.value - thing->At();
    // 1 for a thing straight before the nozzle, 0 beside it, -1 behind it. The minus is there
    // because way points from the thing to the nozzle.
    const float distance = way.Length(), ahead = -Dot(way.Normalized(), Forward());
    // At most one thing in 0.22 seconds gets in, and only while a finger holds the trunk. A thing
    // of radius 0.4 is caught within 0.75.
    if (isVacuumOn_ && cloggingTime_ <= 0 && distance < 0.45f + thing->Radius() * 0.75f) {
      cloggingTime_ = 0.22f;
      points_.push_back({thing, thing->At(), -1});
      thing->OnSuction();
      continue;
    }
    // Full up to 0.55 away and nothing from 6.05 on. The angle counts fully up to 60 degrees off
    // the middle, by half at the side, and not at all from 120 degrees.
    const float strength = vacuumSpeed_ * Clamp01(1.1f - distance / kDistance) * Clamp01(ahead + 0.5f);
    // Steers towards a speed of 15 rather than adding to it without end; a thing that already
    // flies that way gets nothing more.
    thing->AddVelocity((way.Normalized() * 15 - thing->Velocity()) * Ease(11 * strength, seconds));
  }
}

void KitchenVacuum::Blow(float seconds) {
  for (KitchenThing* thing : floor_.Things()) {
    const Vector2 way = thing->At() - nozzle_.value;
    const float ahead = Dot(way.Normalized(), Forward());
    // Blowing reaches only about 66 degrees to either side, a narrower cone than sucking.
    if (!thing->IsThere() || ahead < 0.4f) continue;
    thing->AddVelocity((way.Normalized() + Vector2(0, 0.5f)) *
                       (95 * seconds * vacuumSpeed_ * Clamp01(1 - way.Length() / kDistance)));
  }
  // The timer counts down only while the trunk is held, because the first test cuts the second one
  // off.
  if (!isVacuumOn_ || (blowOutTimer_ -= seconds) > 0) return;
  blowOutTimer_ = Random::Range(0.35f, 0.6f);
  // An empty belly gives null and nothing starts; the next try comes after the new wait. A thing
  // starts at 1, the belly's end, and travels down to 0.
  if (KitchenThing* thing = belly_.Get()) points_.push_back({thing, Anchor(), 1});
}

void KitchenVacuum::MovePoints(float seconds) {
  const bool isSucking = vacuumDirection_ == VacuumStates::Suck;
  for (HosePoint& point : points_) {
    point.way += (isSucking ? seconds : -seconds) / (point.way < 0 ? kSlideTime : kThroughTime);
    if (point.way < 0 && isSucking) {
      // Runs from 0 to 1 while the thing slides from where it was caught into the nozzle. Halfway
      // its size is 1 - 0.7 * 0.5 = 0.65, and at the nozzle it meets the 0.3 used inside the hose,
      // without a jump.
      const float in = 1 + point.way;
      point.thing->BeCarried(Lerp(point.from, nozzle_.value, in), 6 * in, 1 - (1 - kSwallowed) * in);
    } else {
      point.thing->BeCarried(PointAt(Clamp01(point.way)), 0, kSwallowed);
    }
  }
  // The test also does the handing over. It runs once for each point, so nobody is swallowed or
  // spat out twice, but neither of the two calls may change points_ meanwhile.
  std::erase_if(points_, [&](const HosePoint& point) {
    if (isSucking ? point.way < 1 : point.way > 0) return false;
    isSucking ? Swallow(*point.thing) : SpitOut(*point.thing);
    return true;
  });
}

void KitchenVacuum::Swallow(KitchenThing& thing) {
  belly_.Add(thing);
  floor_.Play(KitchenSound::Gulp, -6);
  Log::Info("[Kitchen] The big monster has swallowed something");
}

void KitchenVacuum::SpitOut(KitchenThing& thing) {
  thing.Appear(nozzle_.value + Forward() * 0.5f,
               (Forward() + Vector2(Random::Range(-0.5f, 0.1f), 0.2f)) * 13);
  // Toys are no node monsters and skip the achievement. A shape that is neither Sphere nor Heavy,
  // None included, counts as R.
  if (const auto* node = dynamic_cast<KitchenNodeMonster*>(&thing)) {
    using Type = Achievements::BlobType;
    const NodeShapeEnum shape = node->Shape();
    Achievements::CheckBlobUsage(shape == NodeShapeEnum::Sphere  ? Type::M
                                 : shape == NodeShapeEnum::Heavy ? Type::L
                                                                 : Type::R,
                                 false, true);
  }
  thing.OnSpit();
  // The recoil: the nozzle is knocked back against the way it shoots, and its spring brings it
  // back.
  nozzle_.Push(Forward() * -9);
  floor_.Splash(nozzle_.value, thing.GetColor(), 12, 5);
  floor_.Play(KitchenSound::Shoot, -4);
  Log::Info("[Kitchen] The big monster spits something out");
}

// --- What is seen

void KitchenVacuum::PaintStream(Pictures::FlatPainter& painter) const {
  if (vacuumSpeed_ <= 0) return;
  const Vector2 forward = Forward(), side(-forward.y, forward.x);
  for (int i = 0; i < 14; ++i) {
    // Each streak runs its course in about 0.45 seconds, shifted by 0.37 from the one before.
    // Sucking turns the course round, and the sine in the alpha hides the jump from its end to its
    // start.
    const float number = static_cast<float>(i), t = std::fmod(time_ * 2.2f + 0.37f * number, 1.0f),
                out = vacuumDirection_ == VacuumStates::Suck ? 1 - t : t, wide = std::sin(number * 5.1f);
    auto at = [&](float far) {
      return nozzle_.value + forward * (0.2f + 2.8f * far) + side * (wide * (0.25f + 0.9f * far));
    };
    painter.Line(at(out), at(out + 0.12f), 0.05f, 0.05f, {1, 1, 1, 0.45f * vacuumSpeed_ * std::sin(t * kPi)});
  }
}

void KitchenVacuum::PaintNozzle(Pictures::FlatPainter& painter) const {
  const Vector2 forward = Forward(), side(-forward.y, forward.x);
  const Color skin = Skin(), dark = Lerp(skin, kInk, 0.25f);
  const float degrees = std::atan2(side.y, side.x) * 180 / kPi,
              flap = vacuumSpeed_ * 0.08f * std::sin(time_ * 45), wide = 0.5f + flap + 0.08f * vacuumSpeed_;
  painter.Line(nozzle_.value - forward * 0.75f, nozzle_.value - forward * 0.1f, 0.5f, 0.88f, skin);
  painter.Disc(nozzle_.value, {wide, 0.24f - flap}, dark, degrees);
  painter.Disc(nozzle_.value, {wide * 0.76f, 0.15f}, kInk, degrees);
  // The eyes close for 0.12 seconds in every 3.3; the nozzle's place shifts the moment, so two
  // trunks need not blink together.
  const float open =
      std::fmod(time_ + nozzle_.value.x * 0.1f, 3.3f) < 0.12f ? 0.1f : 1 + 0.15f * vacuumSpeed_;
  for (float eye : {-0.2f, 0.2f})
    PaintEye(painter, nozzle_.value - forward * 0.55f + side * eye, 0.19f, forward, open);
}

void KitchenVacuum::Paint(Pictures::FlatPainter& painter) const {
  static constexpr int kRings = 46;
  PaintStream(painter);
  const Color skin = Skin(), dark = Lerp(skin, kInk, 0.25f);
  // From the ceiling down, so that rings nearer the nozzle cover those behind them. Each thing in
  // the hose swells the rings within a seventh of the length on either side of it.
  for (int i = kRings; i >= 0; --i) {
    const float way = static_cast<float>(i) / kRings;
    float wide = i % 2 ? 0.25f : 0.21f;
    for (const HosePoint& point : points_)
      if (point.way >= 0) wide += 0.26f * std::max(0.0f, 1 - 7 * std::abs(way - point.way));
    painter.Disc(PointAt(way), {wide, wide}, i % 2 ? skin : dark, 0, 16);
  }
  PaintNozzle(painter);
}

}  // namespace Creakhall
