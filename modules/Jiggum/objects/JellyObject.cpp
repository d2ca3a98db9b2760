#include "modules/Jiggum/objects/JellyObject.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Jiggum {

static constexpr int32_t kVersion = 4;
static constexpr float kRocketHeight = 5, kFullTurn = 360;

Rect JellyObject::GetGridBounds() const {
  return {static_cast<float>(GridPosition.x), static_cast<float>(GridPosition.y),
          static_cast<float>(Blueprint->Width), static_cast<float>(Blueprint->Height)};
}

void JellyObject::Write(ByteWriter& w) const {
  w.Raw(kVersion);
  w.Raw(static_cast<int32_t>(Blueprint->Type));
  w.Raw(int32_t{GridPosition.x});
  w.Raw(int32_t{GridPosition.y});
  w.Byte(ToggleOn);
  if (Is(JObjectType::MovingObject)) {
    w.Byte(Platform.Timeslot);
    w.Byte(Platform.MovementGridPosition);
  }
}

std::unique_ptr<JellyObject> JellyObject::Read(Toolkit::SavedData& saved) {
  if (saved.Raw<int32_t>() != kVersion) throw ContentError("a thing of an unknown version");
  const JObjectType type = static_cast<JObjectType>(saved.Raw<int32_t>());
  Cell at;
  at.x = saved.Raw<int32_t>();
  at.y = saved.Raw<int32_t>();
  const bool on = saved.Raw<uint8_t>() != 0;
  const JObjectBlueprint* blueprint = BlueprintForType(type);
  if (!blueprint) return nullptr;
  auto object = std::make_unique<JellyObject>(*blueprint, at);
  object->ToggleOn = on;
  object->on = on;
  if (type == JObjectType::MovingObject) {
    object->Platform.Timeslot = saved.Raw<uint8_t>();
    object->Platform.MovementGridPosition = saved.Raw<uint8_t>();
  }
  return object;
}

void JellyObject::Swing(float seconds) {
  const float step = std::min(seconds, 1 / 30.0f);
  age += seconds;
  sinceUse += seconds;
  bumpSpeed += (-bump * 380 - bumpSpeed * 11) * step;
  bump = std::clamp(bump + bumpSpeed * step, -0.5f, 0.5f);
  on += ((ToggleOn ? 1.0f : 0.0f) - on) * Clamp01(seconds * 10);
  turnSpeed += ((ToggleOn ? kFullTurn * 3 : 0) - turnSpeed) * Clamp01(seconds);
  turned = std::fmod(turned + turnSpeed * seconds, kFullTurn);
}

// Slow at first. On its return it grows in its place again.
Vector2 JellyObject::RocketPosition() const {
  const float share = act == Act::Flight ? Clamp01(actTime / actLength) : 0;
  return {0, kRocketHeight * share * share * share};
}

}  // namespace Jiggum
