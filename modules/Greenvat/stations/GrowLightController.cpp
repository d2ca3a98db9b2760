/*
 * Runs a lamp that the finger drags and a lever that picks one of three beam colours. Touches only
 * note the finger, what is held and the level; Work then moves the lamp, tells the plant's
 * character where it shines, and adds sparks by the warmth that comes back. The paint methods read
 * the same state: arm and beam go behind the plant, the lamp's head and the lever in front.
 * Brightness, colour and lever angle glide towards their goals, so they lag a little behind the
 * touch.
 */
#include "modules/Greenvat/stations/GrowLightController.h"

using namespace engine;

namespace Greenvat {

// Degrees between two places of the lever: level 0 leans 32 to the left, 1 stands upright, 2 leans
// 32 to the right.
static constexpr float kLeverStep = 32, kHighest = 3.9f;
static constexpr Vector2 kArmRoot{6.9f, 5.6f}, kRest{0.9f, 3.1f}, kLever{5.3f, -2.6f};
static constexpr std::array<Color, 3> kBeams{Color(1, 0.94f, 0.62f), Color(1, 0.74f, 0.36f),
                                             Color(1, 0.52f, 0.72f)};
static constexpr Color kShade{0.95f, 0.55f, 0.16f, 1}, kSteel{0.45f, 0.53f, 0.75f, 1},
    kYellow{1, 0.78f, 0.27f, 1};

void GrowLightController::OnStart() {
  WorkStationController::OnStart();
  colorBefore_ = kBeams[0];
  OnPlantChanged();
}

void GrowLightController::OnPlantChanged() {
  // Starts from a fresh character, so that nothing from the plant before is left in it.
  character_ = {};
  character_.Setup(Plant(), *this);
}

// --- The lamp and its lever

bool GrowLightController::TakeTouch(Vector2 at) {
  finger_ = at;
  // The lever is asked first, so it wins where its circle meets the lamp's.
  if (Distance(at, kLever + Vector2(0, 0.6f)) < 1.2f)
    return held_ = Held::Lever, Sounds().Play("Press"), true;
  if (Distance(at, head_) > 1.35f) return false;
  held_ = Held::Lamp;
  Sounds().Play("LightOn", 0.85f + 0.2f * static_cast<float>(level_));
  return true;
}

void GrowLightController::HoldTouch(Vector2 at) {
  finger_ = at;
  if (held_ != Held::Lever) return;
  // Measured from straight up, with left as positive. A finger 32 degrees to the right gives -32,
  // and 1 + 1 makes level 2.
  const float angle = -std::atan2(at.x - kLever.x, at.y - kLever.y) * kRadToDeg;
  const int nearest = Clamp(RoundToInt(1 - angle / kLeverStep), 0, 2);
  // Close to the pivot a tiny move swings the angle widely, and straight above it the middle level
  // would be chosen at once. Touches there change nothing, which leaves a tap to EndTouch.
  if (Distance(at, kLever) > 0.6f && nearest != level_ && std::abs(at.x - kLever.x) > 0.25f)
    SetLevel(nearest);
}

void GrowLightController::EndTouch(Vector2, bool tapped) {
  if (held_ == Held::Lamp) Sounds().Play("LightOff");
  // A tap goes round: 0, 1, 2 and back to 0.
  if (held_ == Held::Lever && tapped) SetLevel((level_ + 1) % 3);
  held_ = Held::Nothing;
}

void GrowLightController::SetLevel(int level) {
  // Must come first, as BeamColor reads the level and the mix that change below. Taken in the
  // middle of a blend, it gives the mixed colour, so the new blend starts without a jump. The
  // level has to be 0 to 2, since it picks from kBeams.
  colorBefore_ = BeamColor();
  level_ = level;
  levelMix_ = 0;
  Sounds().Play("Lever", 0.9f + 0.15f * static_cast<float>(level));
}

Color GrowLightController::BeamColor() const {
  return Lerp(colorBefore_, kBeams[static_cast<size_t>(level_)], levelMix_);
}

// It hangs on a spring, and never comes too near to the plant. Its beam points at what is below the finger.
void GrowLightController::MoveLamp(float seconds) {
  const float lowest = Plant().position.y + Plant().view.Height() + 0.8f;
  // In the first three seconds the lamp swings in to its resting place. After that an idle lamp
  // returns only to the resting height, and stays at the x where it is.
  Vector2 wanted = kRest + Vector2(0.25f * std::sin(Seconds() * 0.9f), 0.1f * std::sin(Seconds() * 1.7f));
  float aim = 5 * std::sin(Seconds() * 1.3f);
  if (held_ == Held::Lamp) {
    // The lower bound is held at 3.6 at most, so that it stays under kHighest above a tall plant:
    // a lowest of 4.2 would otherwise turn the range round.
    wanted = {Clamp(finger_.x, -5.8f, 5.8f), Clamp(finger_.y, std::min(lowest, kHighest - 0.3f), kHighest)};
    // The tilt follows how far the finger is ahead of the lamp, 22 degrees for each unit: 1.5 to
    // the right asks for 33.
    aim = Clamp((finger_.x - head_.x) * 22, -50.0f, 50.0f);
  } else if (Seconds() > 3) {
    wanted.x = head_.x;  // where it was left
  }
  // The springs are stiff, and one long step could throw them far past their goal. A frame of
  // 0.035 s is therefore cut into three steps of 0.01 and one of 0.005.
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    headSpeed_ += ((wanted - head_) * 46 - headSpeed_ * 8.5f) * step;
    head_ += headSpeed_ * step;
    turnSpeed_ += ((aim - turn_) * 70 - turnSpeed_ * 8) * step;
    turn_ += turnSpeed_ * step;
  }
  light_ = MoveTowards(light_, held_ == Held::Lamp ? 1 : 0, seconds * 7);
  levelMix_ = MoveTowards(levelMix_, 1, seconds / 0.3f);
  leverAngle_ = Lerp(leverAngle_, (1 - static_cast<float>(level_)) * kLeverStep, seconds * 16);
}

float GrowLightController::SpotOnFloor() const {
  // At a tilt of 45 degrees and 5 above the ground, the spot lies 5 to the right of the lamp.
  return head_.x + std::tan(turn_ * kDegToRad) * (head_.y - Plant().position.y);
}

// --- The plant

void GrowLightController::Work(float seconds) {
  // Comes before the character's tick, which so gets the lamp's place of this frame. The lamp and
  // the storm also go on while the plant evolves; the rest waits.
  MoveLamp(seconds);
  if (storm_.Tick(seconds)) {
    Sounds().Play("Thunder");
    Startle();
  }
  if (IsEvolving()) return;
  if (light_ > 0.5f) Hum(0.5f, 0.8f + 0.25f * static_cast<float>(level_));
  const float turn = turn_ * kDegToRad;
  // The lamp counts as lit from the middle of its fade, for the plant as for the hum. A turn of 0
  // points straight down, (0, -1).
  character_.SetLamp({head_, {std::sin(turn), -std::cos(turn)}, light_ > 0.5f});
  character_.Tick(seconds);
  const float warmth = character_.WarmStrength();
  // True in the frame in which the clock passes a multiple of 0.2 s, so about five sparks come
  // each second at usual frame rates.
  if (warmth > 0 && std::fmod(Seconds(), 0.2f) < seconds) {
    const Vector2 at = Plant().position + Vector2(Plant().view.HalfWidth() * std::sin(Seconds() * 31),
                                                  Plant().view.Height() * 0.7f);
    Effects().Add({at, {0, 1.3f}, {1, 0.8f, 0.4f, 0.5f * warmth}, 0.12f, 1});
  }
}

void GrowLightController::Startle() {
  // Thunder doesn't interrupt: only an idle plant with no reaction under way is startled.
  if (!IsEvolving() && Plant().GetState() == CharacterPlant::State::Idle && !Plant().reactor.IsPlaying())
    Plant().reactor.React(ReactionEnum::Surprised);
}

// --- What is seen

void GrowLightController::PaintBehind(PlantPainter& painter) {
  if (const float flash = storm_.Brightness(); flash > 0.01f)
    painter.Box({}, {20, 12}, 1, {0.85f, 0.92f, 1, 0.55f * flash});
  PaintArm(painter);
  PaintBeam(painter);
}

void GrowLightController::PaintInFront(PlantPainter& painter) {
  const float degrees = turn_;
  const Vector2 head = head_;
  // From here on, points are given in the lamp's own space, turned by its tilt and moved to its
  // head. This lasts until the place is reset below, and the lever has to wait for that, because
  // it stands in the room.
  painter.SetPlace([=](Vector2 own) {
    const float c = std::cos(degrees * kDegToRad), s = std::sin(degrees * kDegToRad);
    return head + Vector2(own.x * c - own.y * s, own.x * s + own.y * c);
  });
  if (light_ > 0) painter.Spot({0, -0.5f}, {1.1f, 0.5f}, BeamColor().WithAlpha(0.4f * light_));
  painter.Spot({0, -0.42f}, {0.4f, 0.3f}, Lerp(Color(0.9f, 0.92f, 1, 1), BeamColor(), light_));
  painter.Triangle({-0.42f, 0.5f}, {-0.95f, -0.42f}, {0.35f, 0.5f}, kShade);
  painter.Triangle({0.35f, 0.5f}, {-0.95f, -0.42f}, {0.5f, -0.42f}, kShade);
  painter.Triangle({0.35f, 0.5f}, {0.5f, -0.42f}, {0.95f, -0.42f}, Darker(kShade));
  painter.Triangle({0.35f, 0.5f}, {0.95f, -0.42f}, {0.42f, 0.5f}, Darker(kShade));
  painter.Ball({0, 0.5f}, {0.42f, 0.34f}, kShade);
  painter.Box({0, -0.42f}, {1.02f, 0.09f}, 0.08f, kYellow);
  painter.SetPlace({});
  PaintLever(painter);
}

// Two pieces of the same length, and its elbow above.
void GrowLightController::PaintArm(PlantPainter& painter) const {
  static constexpr float kLength = 6.8f;
  const float turn = turn_ * kDegToRad;
  const Vector2 neck = head_ + Vector2(-std::sin(turn), std::cos(turn)) * 0.7f;
  const Vector2 way = neck - kArmRoot, middle = kArmRoot + way * 0.5f;
  // The reach is capped just short of two full lengths, 13.46 of 13.6, which keeps the root's
  // argument above zero when the lamp is far away. The factor 0.32 flattens the bend: a reach of 6
  // gives 1.95.
  const float reach = std::min(way.Length(), kLength * 1.98f),
              rise = std::sqrt(kLength * kLength - reach * reach / 4) * 0.32f;
  const Vector2 elbow = middle + Vector2(way.y, -way.x).Normalized() * -rise;
  painter.Limb(kArmRoot, (kArmRoot + elbow) * 0.5f, elbow, 0.26f, 0.22f, Darker(kSteel));
  painter.Limb(elbow, (neck + elbow) * 0.5f, neck, 0.22f, 0.18f, kSteel);
  painter.Ball(elbow, {0.24f, 0.24f}, kYellow);
  painter.Ball(neck, {0.18f, 0.18f}, kYellow);
}

// In bands whose edges waver; the stronger the light, the faster.
void GrowLightController::PaintBeam(PlantPainter& painter) const {
  if (light_ <= 0) return;
  static constexpr int kBands = 12;
  // A tilted beam has a longer way to the floor: with the head at y 3.4 it is 7 straight down and
  // about 10.9 at 50 degrees. The bound of 0.5 stops it at twice the upright length if the spring
  // swings further.
  const float turn = turn_ * kDegToRad, length = (head_.y + 3.6f) / std::max(0.5f, std::cos(turn)),
              quick = 3 + 5 * static_cast<float>(level_);
  const Vector2 down(std::sin(turn), -std::cos(turn)), side(-down.y, down.x);
  // One point on the left (-1) or right (1) edge. Half the width grows from 0.85 at the lamp to
  // 1.8 at the end, and the wave grows with t, so the beam stays still where it leaves the lamp.
  auto edge = [&](int band, float sign) {
    const float t = static_cast<float>(band) / kBands;
    const float wave =
        0.07f * (1 + static_cast<float>(level_)) * t * std::sin(Seconds() * quick + t * 9 + sign);
    return head_ + down * (0.4f + (length - 0.4f) * t) + side * (sign * (0.85f + 0.95f * t + wave));
  };
  for (int i = 0; i < kBands; ++i) {
    const float t = static_cast<float>(i) / kBands, next = static_cast<float>(i + 1) / kBands;
    // Alpha falls from 0.5 to 0.2 along the beam. Each band ends with the alpha that the next
    // begins with, so no seams show.
    const Color near = BeamColor().WithAlpha((0.5f - 0.3f * t) * light_),
                far = BeamColor().WithAlpha((0.5f - 0.3f * next) * light_);
    painter.Triangle({edge(i, -1), near}, {edge(i, 1), near}, {edge(i + 1, 1), far});
    painter.Triangle({edge(i, -1), near}, {edge(i + 1, 1), far}, {edge(i + 1, -1), far});
  }
  painter.Spot({SpotOnFloor(), -3.62f}, {1.9f, 0.34f}, BeamColor().WithAlpha(0.5f * light_));
}

void GrowLightController::PaintLever(PlantPainter& painter) const {
  // The lever's angle counts from upright, while cosine and sine count from the right, hence the
  // 90. Level 0 comes out at 122 degrees.
  const float angle = (leverAngle_ + 90) * kDegToRad;
  const Vector2 knob = kLever + Vector2(std::cos(angle), std::sin(angle)) * 1.15f;
  for (int i = 0; i < 3; ++i) {
    const float at = (90 + (1 - static_cast<float>(i)) * kLeverStep) * kDegToRad,
                size = i == level_ ? 0.15f : 0.1f;
    painter.Spot(kLever + Vector2(std::cos(at), std::sin(at)) * 1.65f, {size, size},
                 kBeams[static_cast<size_t>(i)]);
  }
  painter.Limb(kLever, (kLever + knob) * 0.5f, knob, 0.2f, 0.16f, {0.62f, 0.63f, 0.75f, 1});
  painter.Ball(knob, {0.34f, 0.34f}, {0.89f, 0.28f, 0.24f, 1});
  // The base is painted after the stick, and so covers its foot.
  painter.Box(kLever - Vector2(0, 0.3f), {0.62f, 0.42f}, 0.2f, {0.25f, 0.35f, 0.66f, 1});
  painter.Box(kLever - Vector2(-0.38f, 0.3f), {0.24f, 0.42f}, 0.18f, {0.19f, 0.27f, 0.53f, 1});
}

}  // namespace Greenvat
