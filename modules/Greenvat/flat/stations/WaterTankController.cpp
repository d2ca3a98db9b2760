/*
 * Simulates a tank of water with a hose that pours, a plug that lets the water out, and a plant
 * standing in it. Touches only set held_, finger_ and isOpen_ or nudge the hose; Work then moves
 * hose, water and stream once a frame. The hose appends points to stream_, and the points that
 * land raise level_, which the drain lowers again. SurfaceAt turns level_ and waves_ into a
 * height, and both the landing test and the painting ask it, so drops vanish where the water is
 * drawn.
 */
#include "modules/Greenvat/flat/stations/WaterTankController.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat::Flat {

// Heights follow from level_ by kBottom + (kFull - kBottom) * level_: the starting 0.3 stands at
// -3.95 + 5.3 * 0.3 = -2.36. The rim stays above the highest wave, 1.35 + 0.21 = 1.56.
static constexpr float kLeft = -6.1f, kRight = 6.1f, kBottom = -3.95f, kFull = 1.35f, kRim = 1.9f,
                       kStartingLevel = 0.3f;
static constexpr float kFill = 0.15f, kSeep = 0.006f, kDrain = 0.3f, kGravity = 9.8f;
static constexpr Vector2 kHoseRest{2.6f, 3.2f}, kHoseRoot{3.4f, 7}, kPlug{4.3f, -3.85f};
static constexpr Color kWater{0.36f, 0.72f, 0.96f, 0.4f}, kDeep{0.16f, 0.48f, 0.82f, 0.5f},
    kDrop{0.56f, 0.82f, 1, 0.9f}, kFoam{1, 1, 1, 0.75f};
static constexpr Color kRed{0.89f, 0.28f, 0.24f, 1}, kYellow{1, 0.78f, 0.27f, 1},
    kTube{0.55f, 0.56f, 0.69f, 1}, kGlass{1, 1, 1, 0.85f};

void WaterTankController::OnStart() {
  // The base goes first: it makes the plant and sets wider bounds, which the lines below narrow to
  // the glass.
  WorkStationController::OnStart();
  CollisionManager& room = Room();
  room.left = kLeft + 0.1f;
  room.right = kRight - 0.1f;
  room.floorNear = kBottom + 0.1f;
  room.floorFar = kBottom + 0.2f;
  Plant().position.y = room.floorNear;
  level_ = kStartingLevel;
  // The base start makes its plant without calling this hook, so it is called by hand here.
  OnPlantChanged();
}

void WaterTankController::OnPlantChanged() {
  // ChangePlant calls this once the new plant exists, so Plant() is already the new one and
  // nothing of the old plant's state in character_ carries over.
  character_ = {};
  character_.Setup(Plant(), *this);
}

// --- The hose and the plug

bool WaterTankController::TakeTouch(Vector2 at) {
  finger_ = at;
  // The comma chain takes hold of the hose, plays the sound and returns true. Returning false
  // leaves the finger to the plant.
  if (Distance(at, hose_) < 1.25f) return held_ = Held::Hose, Sounds().Play("Press"), true;
  if (Distance(at, kPlug + Vector2(0, 0.4f)) < 0.95f) return held_ = Held::Plug, true;
  return false;
}

void WaterTankController::EndTouch(Vector2, bool tapped) {
  // Only a tap turns the plug; a drag or a cancelled touch just lets go. CheckForEvolution relies
  // on this when it ends a touch with tapped false.
  if (held_ == Held::Plug && tapped) ToggleSink();
  held_ = Held::Nothing;
}

void WaterTankController::ToggleSink() {
  isOpen_ = !isOpen_;
  Sounds().Play("Plug", isOpen_ ? 1 : 0.8f);
  if (isOpen_ && level_ < 0.05f) hoseSpeed_.y += 5;  // there is nothing to let out: the hose asks to be used
}

// It hangs from its tube, and follows a finger.
void WaterTankController::MoveHose(float seconds) {
  const bool isHeld = held_ == Held::Hose;
  const Vector2 wanted =
      isHeld ? Vector2(Clamp(finger_.x, kLeft + 0.9f, kRight - 0.9f), Clamp(finger_.y, 1.3f, 4.0f))
             : kHoseRest;
  // A spring with damping, stiff and quick in the hand, loose and swinging at rest. It is stepped
  // by at most 0.01 s because the held damping of 24 would overshoot and grow in one step of 0.1
  // s.
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    hoseSpeed_ +=
        ((wanted - hose_) * (isHeld ? 190.0f : 20.0f) - hoseSpeed_ * (isHeld ? 24.0f : 2.2f)) * step;
    hose_ += hoseSpeed_ * step;
  }
  if (!isHeld) return;
  Hum(0.55f, 1);
  // nextPoint_ is the time until the next point, so the flow doesn't depend on the frame rate.
  // From 0, a frame of 0.06 s gives points at -0.06, -0.035 and -0.01 and leaves 0.015 s to wait.
  for (nextPoint_ -= seconds; nextPoint_ < 0; nextPoint_ += 0.025f)
    stream_.push_back(
        {hose_ - Vector2(0, 0.55f), hoseSpeed_ * 0.35f + Vector2(Random::Range(-0.15f, 0.15f), -3)});
}

void WaterTankController::MoveStream(float seconds) {
  hitsPlant_ = false;
  // Each point is moved, then tested, and leaves the list when it lands. The others keep their
  // order, which PaintInFront needs to join neighbours.
  std::erase_if(stream_, [&](StreamPoint& point) {
    point.speed.y -= kGravity * seconds;
    point.at += point.speed * seconds;
    // The plant is asked before the water: a drop that meets it above the surface is used up and
    // adds nothing to the tank.
    if (Plant().view.Contains(point.at + Vector2(0, 0.25f)) && point.at.y > SurfaceAt(point.at.x)) {
      hitsPlant_ = true;
      if (Random::Value() < 0.4f) Effects().Splash(point.at, 2, 2.2f, kDrop);
      return true;
    }
    // Still in flight. The floor counts too, since in an empty tank a wave trough lies a little
    // below kBottom.
    if (point.at.y > std::max(SurfaceAt(point.at.x), kBottom)) return false;
    // The 0.025 is the interval between points in MoveHose and must change with it: 40 points a
    // second, each worth 0.00375, fill 0.15 of the tank per second.
    level_ = std::min(1.0f, level_ + kFill * 0.025f);
    waves_ = std::min(1.0f, waves_ + 0.03f);
    if (Random::Value() < 0.35f) Effects().Splash(point.at, 1, 1.9f, kFoam);
    return true;
  });
}

// --- The water

void WaterTankController::MoveWater(float seconds) {
  // An evolution empties the tank whatever the plug does, a full one in 1.25 s. An open plug takes
  // about 3.3 s. It also outruns the hose, 0.3 against 0.15 per second.
  const float drain = IsEvolving() ? 0.8f : isOpen_ ? kDrain : kSeep;
  level_ = std::max(0.0f, level_ - drain * seconds);
  // The waves calm down but keep a remainder of 0.12, so the surface never lies quite flat.
  waves_ = std::max(0.12f, waves_ - waves_ * Clamp01(seconds * 0.9f));
  plug_ = Lerp(plug_, isOpen_ ? 1 : 0, seconds * 9);
  // The room gets the level without waves. A nearly empty tank reports -100, far below the floor,
  // so that nothing in the room is under water.
  Room().waterLevel = level_ > 0.01f ? kBottom + (kFull - kBottom) * level_ : -100;
  if (isOpen_ && level_ > 0.02f) {
    Hum(0.5f, 0.7f);
    // The chance grows with the frame's length, which makes about 30 specks a second at common
    // frame rates. Frames longer than 1/30 s give one each.
    if (Random::Value() < seconds * 30)
      Effects().Add({kPlug + Vector2(Random::Range(-0.7f, 0.7f), Random::Range(0.1f, 0.6f)),
                     {0, -1.5f},
                     kFoam,
                     0.07f,
                     0.5f});
  }
  // The countdown goes on while the water is too low, so the first bubble comes as soon as level_
  // reaches 0.1.
  if ((nextBubble_ -= seconds) > 0 || level_ < 0.1f) return;
  nextBubble_ = Random::Range(0.15f, 0.6f);
  const Vector2 mouth = Plant().view.Mouth();
  const bool isUnder = mouth.y < SurfaceAt(mouth.x) - 0.2f;
  const Vector2 from = isUnder ? mouth : Vector2(Random::Range(kLeft, kRight), kBottom + 0.1f);
  // The time to the surface at the starting speed. Particles::Tick slows things without gravity,
  // so a bubble shrinks away before it gets there. The test below keeps out lives near or below
  // zero, as Particles::Paint divides by life.
  const float life = (SurfaceAt(from.x) - from.y) / 1.4f;
  if (life > 0.1f) Effects().Add({from, {0, 1.4f}, {1, 1, 1, 0.5f}, Random::Range(0.06f, 0.13f), life});
}

float WaterTankController::SurfaceAt(float x) const {
  const float time = Seconds();
  // Two waves run against each other, the long one to the left and the short one to the right.
  // Together they swing by at most 0.21 * waves_. Seconds() stands still within Work and painting,
  // so all callers in a frame see the same surface.
  return kBottom + (kFull - kBottom) * level_ +
         waves_ * (0.13f * std::sin(x * 1.3f + time * 3.1f) + 0.08f * std::sin(x * 2.9f - time * 4.3f));
}

// --- The plant

void WaterTankController::Work(float seconds) {
  // The hose goes first, so its new points already move in this frame, and MoveStream settles
  // hitsPlant_ before SetTank reads it. What the stream adds to level_ reaches Room().waterLevel
  // in the next frame.
  MoveHose(seconds);
  MoveWater(seconds);
  MoveStream(seconds);
  // During an evolution the water still runs out, but the tank no longer steers the plant.
  if (IsEvolving()) return;
  const bool isHeld = held_ == Held::Hose;
  character_.SetTank({level_, kStartingLevel, Room().waterLevel, isOpen_, kPlug, hose_, isHeld,
                      isHeld || hoseSpeed_.Length() > 0.4f, hitsPlant_});
  character_.Tick(seconds);
  if (hitsPlant_ && Plant().voice.Available(1.5f))
    Plant().voice.PlayVoice(Plant().view.Species().likesWater ? VoiceEffect::TickledLaugh
                                                              : VoiceEffect::Dislike);
}

// --- What is seen

void WaterTankController::PaintWater(PlantPainter& painter, const Color& top, const Color& bottom,
                                     float lifted) const {
  if (level_ < 0.01f) return;
  static constexpr int kColumns = 40;
  for (int i = 0; i < kColumns; ++i) {
    const float x = Lerp(kLeft, kRight, static_cast<float>(i) / kColumns),
                next = Lerp(kLeft, kRight, static_cast<float>(i + 1) / kColumns);
    // lifted raises the surface and shifts its waves sideways by five times as much, so the water
    // behind the plant shows above the water in front instead of hiding exactly behind it.
    const Vector2 a(x, SurfaceAt(x + lifted * 5) + lifted), b(next, SurfaceAt(next + lifted * 5) + lifted);
    painter.Triangle({a, top}, {b, top}, {{next, kBottom}, bottom});
    painter.Triangle({a, top}, {{next, kBottom}, bottom}, {{x, kBottom}, bottom});
    // Only the front surface, painted with 0, gets a line of foam.
    if (lifted == 0) {
      painter.Triangle(a, b, b - Vector2(0, 0.09f), kFoam);
      painter.Triangle(a, b - Vector2(0, 0.09f), a - Vector2(0, 0.09f), kFoam);
    }
  }
}

void WaterTankController::PaintBehind(PlantPainter& painter) {
  painter.Box({0, (kRim + kBottom) / 2}, {kRight + 0.1f, (kRim - kBottom) / 2}, 0.4f, {1, 1, 1, 0.28f});
  painter.Box({0, kRim}, {kRight + 0.25f, 0.12f}, 0.11f, kGlass);
  PaintWater(painter, kDeep, kDeep, 0.16f);
}

void WaterTankController::PaintInFront(PlantPainter& painter) {
  painter.SetPlace({});
  // Written as i + 1 < size so that an empty stream doesn't wrap around. Points 0.7 or more apart
  // stay unjoined, which leaves a gap where the hose paused or drops were used up.
  for (size_t i = 0; i + 1 < stream_.size(); ++i)
    if (Distance(stream_[i].at, stream_[i + 1].at) < 0.7f)
      painter.Limb(stream_[i].at, (stream_[i].at + stream_[i + 1].at) * 0.5f, stream_[i + 1].at, 0.26f, 0.26f,
                   kDrop);
  PaintPlug(painter);
  // Painted after the stream and the plug, so the water tints what is below its surface.
  PaintWater(painter, kWater, kDeep, 0);
  // The glass, with a shine on it.
  for (float x : {kLeft, kRight})
    painter.Box({x, (kRim + kBottom) / 2}, {0.1f, (kRim - kBottom) / 2}, 0.09f, kGlass);
  painter.Box({0, kBottom - 0.08f}, {kRight + 0.1f, 0.13f}, 0.1f, kGlass);
  painter.Limb({-5.5f, 1.2f}, {-5.62f, 0.3f}, {-5.5f, -0.9f}, 0.16f, 0.1f, {1, 1, 1, 0.5f});
  PaintHose(painter);
}

void WaterTankController::PaintHose(PlantPainter& painter) const {
  const Vector2 neck = hose_ + Vector2(0, 0.5f);
  painter.Limb(kHoseRoot, {(kHoseRoot.x + neck.x) / 2 + 0.4f, neck.y + 1.6f}, neck, 0.34f, 0.28f, kTube);
  // The head tilts 2.5 degrees per unit of sideways speed and reaches its limit of 25 at speed 10.
  const float lean = Clamp(hoseSpeed_.x * 2.5f, -25.0f, 25.0f);
  painter.Box(neck, {0.24f, 0.24f}, 0.1f, kYellow, lean);
  painter.Ball(hose_ - Vector2(0, 0.02f), {0.62f, 0.46f}, kRed, lean);
  painter.Box(hose_ - Vector2(0, 0.36f), {0.8f, 0.15f}, 0.13f, Darker(kRed), lean);
  // The holes rise and sink with the tilt to stay on the leaning plate: at 25 degrees the
  // outermost one moves by 0.5 * 0.42 = 0.21.
  for (float x : {-0.5f, -0.17f, 0.17f, 0.5f})
    painter.Spot(hose_ + Vector2(x, -0.4f + x * std::sin(lean * kDegToRad)), {0.05f, 0.04f}, kFoam);
}

void WaterTankController::PaintPlug(PlantPainter& painter) const {
  // Sway and lift both scale with plug_, so a seated plug lies still on its hole, and the hole
  // itself, painted at kPlug, stays behind.
  const Vector2 at = kPlug + Vector2(0.15f * std::sin(Seconds() * 3) * plug_, 0.9f * plug_);
  painter.Spot(kPlug, {0.55f, 0.13f}, {0.17f, 0.14f, 0.25f, 0.8f});
  painter.Limb(at + Vector2(0, 0.3f), {5.2f, at.y + 0.2f}, {kRight - 0.15f, kRim - 0.2f}, 0.07f, 0.07f,
               kTube);
  painter.Box(at + Vector2(0, 0.06f), {0.5f, 0.13f}, 0.12f, kYellow);
  painter.Ball(at + Vector2(0, 0.3f), {0.22f, 0.2f}, kYellow);
}

}  // namespace Greenvat::Flat
