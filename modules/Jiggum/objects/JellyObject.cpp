/*
 * Works out where a thing stands from its cell and blueprint, and makes its view when first asked.
 * Saved and From turn it into a record and back. Clone takes the same way, so a copy holds just
 * what the record lists.
 */
#include "modules/Jiggum/objects/JellyObject.h"

using namespace engine;

namespace Jiggum {

Rect JellyObject::GetGridBounds() const {
  return {static_cast<float>(GridPosition.x), static_cast<float>(GridPosition.y), Blueprint->Size.x,
          Blueprint->Size.y};
}

Rect JellyObject::ColliderBounds() const {
  const Vector2 size = Blueprint->Collider, foot = Foot();
  // A collider 1 wide on a thing 2 wide at x 5 is centred on the foot at 6 and covers 5.5 to 6.5.
  return {foot.x - size.x / 2, foot.y, size.x, size.y};
}

std::unique_ptr<JellyObject> JellyObject::Clone() const { return From(Saved()); }

JObjectView& JellyObject::View() {
  if (!view_) {
    view_ = Blueprint->MakeView();
    view_->SetRootObject(*this);
  }
  return *view_;
}

JellyObject::Record JellyObject::Saved() const {
  return {.type = Blueprint->Type,
          .at = GridPosition,
          .on = ToggleOn,
          .timeslot = Platform.Timeslot,
          .movementGridPosition = Platform.MovementGridPosition};
}

std::unique_ptr<JellyObject> JellyObject::From(const Record& saved) {
  const JObjectBlueprint* blueprint = BlueprintForSaved(saved.type);
  // Clone passes this null on, so its callers have to check too.
  if (!blueprint) return nullptr;
  auto object = std::make_unique<JellyObject>(*blueprint, saved.at);
  object->ToggleOn = saved.on;
  object->Platform.Timeslot = saved.timeslot;
  object->Platform.MovementGridPosition = saved.movementGridPosition;
  return object;
}

}  // namespace Jiggum
