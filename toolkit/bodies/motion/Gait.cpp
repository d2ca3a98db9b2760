/*
 * Turns a lap of a gait into foot places and body channels, all added to what the caller passes
 * in. The constructor fits the written gait to the figure's legs and manner, and those lengths and
 * times drive the rest. Add finds each foot by its phase in the lap, then hands the same lap to
 * one way of moving the body. Legless figures creep and have no feet to place. Plan, gait and
 * manner are kept by reference and must outlive the object.
 */
#include "toolkit/bodies/motion/Gait.h"

#include <algorithm>
#include <cmath>

#include "toolkit/bodies/motion/Smooth.h"

namespace Toolkit {

using namespace engine;

static constexpr float kLap = 2 * kPi;

Gait::Gait(const BodyPlan& plan, const MotionGait& written, const Manner& manner, float seconds)
    : plan_(plan), gait_(written), manner_(manner), kind_(written.kind), ground_(written.ground) {
  if (manner.hops && kind_ != Kind::kGallop) kind_ = Kind::kHop;
  // Time grows with the root of the leg length, as for a pendulum: a leg of 0.45 keeps the written
  // seconds, one of 0.2 takes 0.67 of them.
  seconds_ = seconds * Clamp(std::sqrt(plan.leg / 0.45f), 0.6f, 1.25f);
  step_ = gait_.step * manner.size * (plan.legs.empty() ? 0.12f * plan.size.height : plan.leg);
  lift_ = gait_.lift * manner.size * plan.leg;
  if (plan.paws) {  // on four legs the shoulders are near
    // Runs() still goes by the written ground here, as a hop gets its own only below.
    step_ *= Runs() ? 0.66f : 0.9f;
    lift_ *= 0.65f;
  }
  if (kind_ == Kind::kHop) ground_ = 0.45f;
  // A standing foot goes back one step in ground_ * seconds_: a step of 0.4 in 0.5 of a 1 s lap
  // makes 0.8 units a second. Hence this comes after all changes to step_ and ground_.
  speed_ = plan.legs.empty() ? step_ / seconds_ * 2 : step_ / (ground_ * seconds_);
}

// The result may pass 1, as in the third row of many legs (2 * 0.56); Add wraps it. In a trot the
// right front leg and the left hind leg share 0.5, so diagonal legs land together.
float Gait::PhaseOf(const Limb& leg) const {
  float side = leg.right ? 0.0f : 0.5f, row = static_cast<float>(leg.row);
  if (kind_ == Kind::kHop) return (leg.right ? 0.0f : 0.04f) + (plan_.paws && leg.front ? 0.35f : 0.0f);
  if (plan_.legs.size() > 4) return side + row * 0.56f;
  if (!plan_.paws) return side;
  if (kind_ == Kind::kGallop) return (leg.front ? 0.42f : 0.0f) + (leg.right ? 0.0f : 0.09f);
  if (kind_ == Kind::kTrot || kind_ == Kind::kRun) return leg.front ? side + 0.5f : side;
  return leg.front ? side + 0.25f : side;  // one after the other
}

FootPlace Gait::FootAt(float phase, const Limb& leg) const {
  FootPlace foot;
  float& z = foot.offset.z;
  // Phase 0 is the landing. The standing foot slides evenly from half a step ahead to half a step
  // behind, and its pitch rises in the last fifth.
  if (phase < ground_) {
    float share = phase / ground_;
    z = step_ * (0.5f - share);
    foot.pitch = 24 * Smooth((share - 0.8f) / 0.2f) * gait_.roll;
  } else {
    // It leaves and lands with the floor's speed.
    float u = (phase - ground_) / (1 - ground_), speed = -(1 - ground_) / ground_, u2 = u * u, u3 = u2 * u;
    // A cubic curve from -0.5 to 0.5 of a step whose slope at both ends is that of the standing
    // foot, rescaled to u: -0.67 for a ground of 0.6. Other end slopes would make the foot jerk at
    // lift-off and landing.
    z = step_ * ((2 * u3 - 3 * u2 + 1) * -0.5f + (u3 - 2 * u2 + u) * speed + (3 * u2 - 2 * u3) * 0.5f +
                 (u3 - u2) * speed);
    // The power of 0.85 puts the highest point at u = 0.44, a little before the middle.
    foot.offset.y = lift_ * std::pow(std::sin(kPi * std::pow(u, 0.85f)), 1.2f);
    // Begins at the 24 where standing ended and is back at 0 for the landing, so the pitch has no
    // jump.
    foot.pitch = LerpUnclamped(24, -16, Smooth(u * 1.3f)) * gait_.roll * (1 - Smooth((u - 0.85f) / 0.15f));
  }
  if (plan_.paws && Runs()) z += (leg.front ? 0.2f : -0.24f) * step_;  // a galloping body is long
  return foot;
}

// The feet are matched to the plan's legs by index, so there must not be more feet than legs.
// Hoppers leave before the arm swing, and a gallop without paws gets the body of a walk.
void Gait::Add(float time, ChannelValues& x, std::vector<FootPlace>& feet, float& air) const {
  float lap = time / seconds_;
  if (plan_.legs.empty()) return Creep(lap, x);
  for (size_t i = 0; i < feet.size(); ++i) {
    FootPlace foot = FootAt(Repeat(lap - PhaseOf(plan_.legs[i]), 1), plan_.legs[i]);
    feet[i].offset += foot.offset;
    feet[i].pitch += foot.pitch;
  }
  if (kind_ == Kind::kHop) return Hop(lap, x, feet, air);
  if (kind_ == Kind::kGallop && plan_.paws)
    Gallop(lap, x);
  else
    Walk(lap, x);
  if (!plan_.paws) SwingArms(lap, x);
}

// Stretches, then catches up.
void Gait::Creep(float lap, ChannelValues& x) const {
  float size = manner_.size, turn = lap * kLap;
  x[kSquash] -= 0.1f * std::sin(turn) * size;
  x[kAhead] += 0.03f * std::cos(turn) * size;
  x[kLean] += 5 * std::sin(turn + 0.5f);
  x[kSway] += 7 * std::sin(turn) * size;
  x[kWag] += 16 * std::sin(turn - 0.8f);
  x[kNod] -= 5 * std::sin(turn - 0.4f);
}

void Gait::Hop(float lap, ChannelValues& x, std::vector<FootPlace>& feet, float& air) const {
  float leg = plan_.leg / plan_.size.height * manner_.size;
  // With a ground of 0.45 the flight lasts from lap 0.45 to 1. Above 1 the figure stands, and the
  // parabola is left out.
  float flight = Repeat(lap - ground_, 1) / (1 - ground_), stand = Repeat(lap, 1) / ground_;
  if (flight < 1) air += gait_.hop * 4 * flight * (1 - flight) * leg;
  // The channels count in body heights, the feet in units. They get all of `air`, with what the
  // caller had in it.
  for (FootPlace& foot : feet) foot.offset.y += air * plan_.size.height;
  if (stand < 1) x[kUp] -= 0.2f * leg * std::sin(kPi * stand);
  x[kLean] += 7 * std::sin(kLap * (lap - 0.2f));
  x[kNod] += 7 * std::sin(kLap * (lap - 0.05f));
  x[kLift] += 14 * std::sin(kLap * (lap - 0.5f));
  x[kLeftLift] += 14 * std::sin(kLap * (lap - 0.5f));
  x[kEars] += 14 * std::sin(kLap * (lap - 0.45f));
}

void Gait::Gallop(float lap, ChannelValues& x) const {
  float size = manner_.size;
  x[kLean] += gait_.rock * std::sin(kLap * (lap - 0.42f)) * size;
  x[kBow] += 10 * std::sin(kLap * (lap - 0.2f));
  x[kUp] += gait_.bounce * plan_.leg / plan_.size.height * size * std::sin(kLap * (lap - 0.6f)) * 1.4f;
  x[kNod] -= 9 * std::sin(kLap * (lap - 0.5f));
  x[kTail] += 18 * std::sin(kLap * (lap - 0.3f));
}

void Gait::Walk(float lap, ChannelValues& x) const {
  float size = manner_.size, leg = plan_.leg / plan_.size.height * size;
  float side = std::sin(kLap * (lap - ground_ / 2 + 0.25f));  // 1 over the right foot
  float twice = std::cos(kLap * 2 * (lap - ground_ / 2));     // 1 when a foot is below the body
  float twist = gait_.twist * std::sin(kLap * (lap + 0.25f)) * size;
  // A walking body is highest over the standing foot, a running one lowest.
  x[kUp] += gait_.bounce * leg * (Runs() ? -twice : twice) * manner_.weight;
  x[kSide] += gait_.sway * leg * side * (plan_.paws ? 0.4f : 1.0f);
  x[kTilt] += gait_.waddle * size * side * (plan_.paws ? 0.5f : 1.0f);
  x[kCock] -= gait_.waddle * 0.3f * size * std::sin(kLap * (lap - ground_ / 2 + 0.19f));
  x[kTurn] += twist * 0.5f;
  // More than undoes kTurn, so the two go opposite ways.
  x[kTwist] -= twist * 1.4f;
  x[kNod] += gait_.nod * std::cos(kLap * 2 * (lap - ground_ / 2 - 0.07f));
  x[kWag] += 9 * std::sin(kLap * (lap - 0.1f));
}

// With the right foot ahead the right arm is back.
void Gait::SwingArms(float lap, ChannelValues& x) const {
  float arms = gait_.arms * manner_.size;
  float now = std::cos(kLap * (lap - 0.02f)), late = std::cos(kLap * (lap - 0.1f));
  x[kSwing] -= arms * now;
  x[kLeftSwing] += arms * now;
  // 1 - late stays between 0 and 2, so arms of 25 bend by 0 to 20 and never backwards.
  x[kBend] += arms * 0.4f * (1 - late);
  x[kLeftBend] += arms * 0.4f * (1 + late);
}

}  // namespace Toolkit
