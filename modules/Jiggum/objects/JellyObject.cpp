#include "modules/Jiggum/objects/JellyObject.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Jiggum {

static constexpr int32_t kVersion = 4;
static constexpr float kRocketHeight = 5, kFullTurn = 360, kBounce = 0.1f;

Rect JellyObject::GetGridBounds() const {
  return {static_cast<float>(GridPosition.x), static_cast<float>(GridPosition.y), Blueprint->Size.x,
          Blueprint->Size.y};
}

Rect JellyObject::ColliderBounds() const {
  const Vector2 size = Blueprint->Collider, foot = Foot();
  return {foot.x - size.x / 2, foot.y, size.x, size.y};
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

// The first two versions had their places as floats, and the first one no switch.
std::unique_ptr<JellyObject> JellyObject::Read(Toolkit::SavedData& saved) {
  const int32_t version = saved.Raw<int32_t>();
  if (version < 1 || version > kVersion) throw ContentError("a thing of an unknown version");
  const JObjectType type = static_cast<JObjectType>(saved.Raw<int32_t>());
  const auto number = [&] {
    return version < 3 ? static_cast<int>(saved.Raw<float>()) : static_cast<int>(saved.Raw<int32_t>());
  };
  Cell at;
  at.x = number();
  at.y = number();
  const bool on = version > 1 && saved.Raw<uint8_t>() != 0;
  uint8_t platform[2] = {0, MovingPlatform::DefaultMovementGridPosition};
  if (version > 3 && type == JObjectType::MovingObject)
    for (uint8_t& byte : platform) byte = saved.Raw<uint8_t>();
  const JObjectBlueprint* blueprint = BlueprintForType(type);
  if (!blueprint) return nullptr;
  auto object = std::make_unique<JellyObject>(*blueprint, at);
  object->ToggleOn = on;
  object->on = on;
  object->Platform.Timeslot = platform[0];
  object->Platform.MovementGridPosition = platform[1];
  return object;
}

// --- How it moves

void JellyObject::Swing(float seconds) {
  age += seconds;
  sinceUse += seconds;
  sinceBounce_ += seconds;
  scaling_.time += seconds;
  on += ((ToggleOn ? 1.0f : 0.0f) - on) * Clamp01(seconds * 10);
  turnSpeed += ((ToggleOn ? kFullTurn * 3 : 0) - turnSpeed) * Clamp01(seconds);
  turned = std::fmod(turned + turnSpeed * seconds, kFullTurn);
}

void JellyObject::PrepareDeleteAnimation(float duration) {
  const JObjectHub& hub = JObjectHub::Get();
  scaling_ = {&hub.PrepareDeleteCurve, duration > 0 ? duration : hub.PrepareDeleteLenght, 1, 0.8f, 0};
}
void JellyObject::AnimateTapCreate() {
  const JObjectHub& hub = JObjectHub::Get();
  scaling_ = {&hub.TapCreateCurve, hub.TapCreateLength, 0.2f, 1, 0};
}

Vector2 JellyObject::Scale() const {
  Vector2 scale{1, 1};
  if (scaling_.curve && scaling_.time < scaling_.duration) {
    const float size =
        LerpUnclamped(scaling_.start, scaling_.target, (*scaling_.curve)(scaling_.time / scaling_.duration));
    scale = {size, size};
  }
  if (sinceBounce_ < kBounce) scale.y *= 1 - 0.5f * std::sin(kPi * sinceBounce_ / kBounce);
  return scale;
}

// Slow at first. On its return it grows in its place again.
Vector2 JellyObject::RocketPosition() const {
  const float share = act == Act::Flight ? Clamp01(actTime / actLength) : 0;
  return {0, kRocketHeight * share * share * share};
}

}  // namespace Jiggum
