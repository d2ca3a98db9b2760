/*
 * Turns the drag of a finger into spin, and spin into pressure that the needle of a meter shows.
 * Grab and Turn note where the finger is; Tick reads that and updates speed, angle, pressure and
 * needle in this order, and Paint draws what Tick left. Angles are in degrees, anticlockwise from
 * the right, and speeds in degrees per second.
 */
#include "modules/Greenvat/flat/stations/CloningMachineWheel.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kMaxSpeed = 720, kDeceleration = 0.28f, kBrakes = 9, kBuildUp = 0.4f, kLoss = 0.16f;
static constexpr Color kRed{0.89f, 0.28f, 0.24f, 1}, kYellow{1, 0.78f, 0.27f, 1},
    kSteel{0.35f, 0.46f, 0.78f, 1}, kPaper{1, 0.98f, 0.93f, 1}, kInk{0.17f, 0.14f, 0.25f, 1};

float CloningMachineWheel::AngleOf(Vector2 point) const {
  return std::atan2(point.y - middle_.y, point.x - middle_.x) * kRadToDeg;
}
float CloningMachineWheel::NormalizedSpeed() const { return std::abs(speed_) / kMaxSpeed; }

void CloningMachineWheel::Grab(Vector2 finger) {
  isHeld_ = true;
  finger_ = finger;
  still_ = 0;
  angleBefore_ = AngleOf(finger);
}

void CloningMachineWheel::Tick(float seconds) {
  // The finger's way is divided by seconds below, so a frame without time must not get there.
  if (seconds <= 0) return;
  if (isHeld_) {
    const float angle = AngleOf(finger_), way = DeltaAngle(angleBefore_, angle);
    angleBefore_ = angle;
    // A finger that rests leaves the speed alone for the first 0.1 seconds, so a frame or two
    // without movement doesn't brake the wheel.
    still_ = std::abs(way) > 0.05f ? 0 : still_ + seconds;
    if (still_ == 0)
      speed_ = Lerp(speed_, Clamp(way / seconds, -kMaxSpeed, kMaxSpeed), seconds * 12);
    else if (still_ > 0.1f)
      speed_ -= speed_ * Clamp01(seconds * kBrakes);
  } else {
    speed_ -= speed_ * Clamp01(seconds * kDeceleration);
  }
  turn_ += speed_ * seconds;
  // Full pressure needs 1 / 1.6 of the top speed, that is 450 degrees per second. It takes 2.5
  // seconds to build up from 0, and 6.25 to be lost once the wheel stands.
  const float wanted = Clamp01(NormalizedSpeed() * 1.6f);
  pressure_ = MoveTowards(pressure_, wanted, seconds * (wanted > pressure_ ? kBuildUp : kLoss));
  // Near its end the needle trembles.
  const float shown = 62 - 124 * pressure_ + (pressure_ > 0.8f ? 5 * std::sin(turn_ * 0.3f) : 0);
  // A damped spring pulls the needle to its mark. Steps of at most 0.01 seconds keep it from
  // swinging ever wider in a long frame.
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    needleSpeed_ += ((shown - needle_) * 130 - needleSpeed_ * 7) * step;
    needle_ = Clamp(needle_ + needleSpeed_ * step, -75.0f, 75.0f);
  }
}

void CloningMachineWheel::Paint(PlantPainter& painter) const {
  painter.SetPlace({});
  painter.Box(middle_ - Vector2(0, 1.6f), {0.42f, 1.5f}, 0.15f, Darker(kSteel));
  painter.Box(middle_ - Vector2(0.1f, 1.6f), {0.3f, 1.5f}, 0.15f, kSteel);
  const Vector2 meter = Meter();
  painter.Ball(meter, {0.78f, 0.78f}, kSteel);
  painter.Spot(meter, {0.62f, 0.62f}, kPaper);
  for (int i = 0; i < 7; ++i) {
    const float at = (152 - 20.7f * static_cast<float>(i)) * kDegToRad;
    painter.Spot(meter + Vector2(std::cos(at), std::sin(at)) * 0.48f, {0.05f, 0.05f},
                 i > 4   ? kRed
                 : i > 2 ? kYellow
                         : kSteel);
  }
  // At 0 the needle points straight up. No pressure gives 62 + 90 = 152 degrees, where the first
  // dot sits, and full pressure about 28, at the last one.
  const float needle = (needle_ + 90) * kDegToRad;
  painter.Limb(meter, meter, meter + Vector2(std::cos(needle), std::sin(needle)) * 0.5f, 0.13f, 0.04f, kRed);
  painter.Spot(meter, {0.09f, 0.09f}, kInk);

  auto on = [&](float degrees, float share) {
    return middle_ +
           Vector2(std::cos(degrees * kDegToRad), std::sin(degrees * kDegToRad)) * (kRadius * share);
  };
  for (int i = 0; i < 3; ++i) {
    const float degrees = turn_ + 60 * static_cast<float>(i);
    painter.Limb(on(degrees, 0.95f), middle_, on(degrees + 180, 0.95f), 0.2f, 0.2f, Darker(kRed, 0.1f));
  }
  static constexpr int kPieces = 48;
  for (int i = 0; i < kPieces; ++i) {
    const float from = 360.0f * static_cast<float>(i) / kPieces,
                to = 360.0f * static_cast<float>(i + 1) / kPieces;
    // The shade goes by the fixed angle and not by turn_, so the light stays in place while spokes
    // and knob go round.
    const Color tone = std::cos((from + 20) * kDegToRad) > 0.1f ? Darker(kRed) : kRed;
    painter.Triangle(on(from, 0.84f), on(from, 1.1f), on(to, 1.1f), tone);
    painter.Triangle(on(from, 0.84f), on(to, 1.1f), on(to, 0.84f), tone);
  }
  painter.Ball(on(turn_ + 30, 0.97f), {0.27f, 0.27f}, kYellow);
  painter.Ball(middle_, {0.42f, 0.42f}, kYellow);
}

}  // namespace Greenvat::Flat
