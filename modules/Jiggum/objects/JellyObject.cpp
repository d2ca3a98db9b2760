#include "modules/Jiggum/objects/JellyObject.h"

using namespace engine;

namespace Jiggum {

static constexpr int32_t kVersion = 4;

Rect JellyObject::GetGridBounds() const {
  return {static_cast<float>(GridPosition.x), static_cast<float>(GridPosition.y), Blueprint->Size.x,
          Blueprint->Size.y};
}

Rect JellyObject::ColliderBounds() const {
  const Vector2 size = Blueprint->Collider, foot = Foot();
  return {foot.x - size.x / 2, foot.y, size.x, size.y};
}

std::unique_ptr<JellyObject> JellyObject::Clone() const {
  auto twin = std::make_unique<JellyObject>(*Blueprint, GridPosition);
  twin->ToggleOn = ToggleOn;
  twin->Platform.Timeslot = Platform.Timeslot;
  twin->Platform.MovementGridPosition = Platform.MovementGridPosition;
  return twin;
}

JObjectView& JellyObject::View() {
  if (!view_) {
    view_ = Blueprint->MakeView();
    view_->SetRootObject(*this);
  }
  return *view_;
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
  object->Platform.Timeslot = platform[0];
  object->Platform.MovementGridPosition = platform[1];
  return object;
}

}  // namespace Jiggum
