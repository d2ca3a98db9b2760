/*
 * Two round controls that read the finger as an angle about their own centre, and a mesh for the
 * second. The joystick keeps angle and distance, and its OnFrame passes them to the machine as
 * wheel angle and ball speed. The colour wheel turns with the finger, spins on when let go, and
 * its OnFrame makes the colour on top the world's current one. ColorWheelMesh lays its slices in
 * the same order in which ColorAt counts them.
 */
#include "modules/Gizmoro/spare/HUDRounds.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Time.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

constexpr float kDegrees = 180 / std::numbers::pi_v<float>;

// --- Joystick

constexpr float kFarthest = 0.5f;

void HUDJoystick::FingerDown(Vector2 position) {
  // Measured from the knob where it is now, which may still be on its way back, and not from the
  // centre.
  isDragging_ = (FromCenter(position) - stick->LocalPosition().XY()).Length() <= radius;
}
void HUDJoystick::FingerMove(Vector2 position, Vector2) {
  if (!isDragging_) return;
  const Vector2 from = FromCenter(position);
  angle_ = std::atan2(from.y, from.x);
  // Runs from 0 to kFarthest, however far the finger goes: 40 from the centre at radius 80 gives
  // 0.25.
  distance_ = std::min(from.Length() / radius, 1.f) * kFarthest;
  PlaceStick();
}
void HUDJoystick::LetGo() {
  isDragging_ = false;
  targetCharacter->wheelAngle = 0;
  targetCharacter->ballRotationSpeed = {};
}
void HUDJoystick::PlaceStick() {
  const float far = distance_ / kFarthest * radius;
  stick->SetLocalPosition({far * std::cos(angle_), far * std::sin(angle_), 0});
}

void HUDJoystick::OnFrame() {
  constexpr float kDeadZone = 0.2f;
  if (!targetCharacter || isDisabled_) return;
  // Full pull gives 0.5 - 0.2 = 0.3. Inside the dead zone the speed is zero and wheelAngle keeps
  // its last value, so a knob near the middle doesn't jerk the wheels about.
  const float drive = std::max(0.f, distance_ - kDeadZone);
  if (drive > 0) targetCharacter->wheelAngle = angle_;
  targetCharacter->ballRotationSpeed = Vector2(std::cos(angle_), std::sin(angle_)) * drive;
  if (isDragging_) return;
  // With the finger gone the distance shrinks by a third a frame at 60 frames a second, and the
  // speed worked out above dies down with it.
  distance_ = Lerp(distance_, 0, Clamp01(20 * Time::DeltaTime()));
  PlaceStick();
}

// --- Colours

int HUDColorWheel::ColorAt(float angle, int colors) {
  // Colour 0 begins at 90 degrees, the top. The second % is for negative angles, as C++ keeps
  // their sign: with 8 colours, 45 becomes -45, then 315, which is colour 7.
  const int whole = (static_cast<int>(std::floor(angle)) - 90) % 360, around = (whole + 360) % 360;
  return around * colors / 360;
}

void HUDColorWheel::OnStart() {
  World& world = *World::Instance();
  color_ = world.CurrentColor();
  const float sector = 360.f / static_cast<float>(world.numberOfColors());
  // The middle of the colour's sector: colour 2 of 8 lies at 2.5 * 45 + 90 = 202.5, which ColorAt
  // turns back into 2.
  TurnTo((static_cast<float>(color_) + 0.5f) * sector + 90);
}
void HUDColorWheel::TurnTo(float angle) {
  angle_ = std::fmod(angle + 360, 360.f);
  Owner().SetLocalEulerAngles({0, 0, angle_});
}
float HUDColorWheel::AngleAt(Vector2 position) const {
  const Vector2 from = FromCenter(position);
  return std::atan2(from.y, from.x) * kDegrees;
}

void HUDColorWheel::FingerDown(Vector2 position) {
  isDragging_ = true;
  lastAngle_ = AngleAt(position);
  spinSpeed_ = 0;
}
void HUDColorWheel::FingerMove(Vector2 position, Vector2) {
  // The shorter way round, since atan2 jumps at the left: from 179 to -179 is 2 degrees, not -358.
  const float now = AngleAt(position), way = std::remainder(now - lastAngle_, 360.f);
  TurnTo(angle_ + way);
  // A running mean in degrees, of which the newest move is a tenth, so one jerk at the end hardly
  // changes the spin.
  spinSpeed_ = 0.1f * way + 0.9f * spinSpeed_;
  lastAngle_ = now;
}

void HUDColorWheel::OnFrame() {
  if (!targetCharacter) return;
  World& world = *World::Instance();
  if (const int color = ColorAt(angle_, world.numberOfColors()); color != color_) {
    color_ = color;
    world.SetCurrentColor(color);
    // The pitch climbs from 0.6 to 1.3 over eight colours, then begins again.
    AudioManager::Play("colorwheelSpin", 0.6f + 0.1f * static_cast<float>(color % 8));
  }
  Spin();
}

void HUDColorWheel::Spin() {
  constexpr float kAtRest = 0.05f, kSettles = 0.35f, kSlow = 1.5f, kLong = 1;
  spinTime_ += Time::DeltaTime();
  // Compares with the speed of the frame before, so it must come before lastSpinSpeed_ is renewed
  // and spinTime_ is set back.
  if (std::abs(lastSpinSpeed_) >= kAtRest && std::abs(spinSpeed_) < kAtRest && spinTime_ > kLong)
    AudioManager::Play("colorwheelWin");
  lastSpinSpeed_ = spinSpeed_;
  if (isDragging_ || std::abs(spinSpeed_) < kAtRest) spinTime_ = 0;
  if (isDragging_) return;
  // Slow wheels lose about 6 percent a frame instead of 1, so the end of a spin doesn't drag on.
  // Speeds here are degrees a frame.
  if (std::abs(spinSpeed_) < kSlow) spinSpeed_ *= 0.95f;
  if (std::abs(spinSpeed_) >= kSettles) {
    TurnTo(angle_ + spinSpeed_);
    spinSpeed_ *= 0.99f;
    return;
  }
  spinSpeed_ = 0;
  const float sector = 360.f / static_cast<float>(World::Instance()->numberOfColors()),
              middle = (static_cast<float>(color_) + 0.5f) * sector + 90;
  // Too slow to spin on, the wheel creeps at 50 degrees a second to the middle of its colour, away
  // from the border to the next.
  TurnTo(MoveTowardsAngle(angle_, middle, 50 * Time::DeltaTime()));
}

void ColorWheelMesh::OnStart() {
  Ref<ColorSettings> settings = engine::World::FindFirst<ColorSettings>();
  if (!settings) return;
  Mesh& mesh = Get<MeshRenderer>()->OwnMesh();
  mesh.Clear();
  const float span = 2 * std::numbers::pi_v<float> / static_cast<float>(settings->blockColors.size());
  float angle = 0;
  // Steps back before drawing, so the first of four colours fills -90 to 0 degrees and the rest
  // follow clockwise.
  for (const Color& color : settings->blockColors) AddSlice(mesh, angle -= span, span, color);
  mesh.RecalculateBounds();
  mesh.Changed();
}

void ColorWheelMesh::AddSlice(Mesh& mesh, float angle, float span, const Color& color) const {
  constexpr int kParts = 4;
  constexpr float kRadius = 1.4f;
  auto rim = [](float at) { return Vector3(kRadius * std::cos(at), kRadius * std::sin(at), 0); };
  for (int i = 0; i < kParts; ++i, angle += span / kParts) {
    const auto first = static_cast<uint32_t>(mesh.positions.size());
    // No corner is shared between triangles, so neighbouring colours keep a sharp edge.
    mesh.positions.insert(mesh.positions.end(), {Vector3(), rim(angle), rim(angle + span / kParts)});
    mesh.triangles[0].insert(mesh.triangles[0].end(), {first, first + 2, first + 1});
    mesh.colors.insert(mesh.colors.end(), 3, color);
  }
}

}  // namespace Gizmoro
