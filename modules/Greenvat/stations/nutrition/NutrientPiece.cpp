#include "modules/Greenvat/stations/nutrition/NutrientPiece.h"

#include "engine/scene/World.h"

using namespace engine;

namespace Greenvat {

static constexpr float kGravity = 20, kDecayTime = 4, kFadeTime = 0.4f;

NutrientPiece::NutrientPiece(SceneObject& look, NutrientType type, const Vector3& at, const Vector3& speed)
    : type(type), position(at), object_(&look), speed_(speed) {
  object_->SetPosition(at);
}

void NutrientPiece::WasEaten() {
  Destroy(object_);
  object_ = nullptr;
}

bool NutrientPiece::Tick(float seconds, float floor) {
  if (!object_) return false;
  if (IsFalling()) {
    speed_.y -= kGravity * seconds;
    position += speed_ * seconds;
    object_->Rotate({200 * seconds, 0, 260 * seconds});
    if (position.y < floor) {
      position.y = floor;
      Decay(kDecayTime);
    }
    object_->SetPosition(position);
    return true;
  }
  _destroyTimer -= seconds;
  object_->SetLocalScale(std::max(0.01f, Clamp01(_destroyTimer / kFadeTime)));
  if (_destroyTimer > 0) return true;
  WasEaten();
  return false;
}

}  // namespace Greenvat
