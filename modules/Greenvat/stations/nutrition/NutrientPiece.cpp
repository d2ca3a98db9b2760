#include "modules/Greenvat/stations/nutrition/NutrientPiece.h"

using namespace engine;

namespace Greenvat {

static constexpr float kGravity = 20, decayTime = 4, kEatenTime = 1, kFadeTime = 0.4f;

NutrientPiece::NutrientPiece(Ref<SceneObject> look, NutrientType type)
    : type(type), object_(std::move(look)) {
  object_->SetActive(false);
}

void NutrientPiece::Enable(const Vector3& at, const Vector3& speed) {
  position_ = at;
  speed_ = speed;
  waitingForDestroy_ = isEaten_ = false;
  object_->SetPosition(at);
  object_->SetLocalScale(1);
  object_->SetActive(true);
}

void NutrientPiece::Wait(float seconds) {
  waitingForDestroy_ = true;
  destroyTimer_ = seconds;
}

void NutrientPiece::Decay() { Wait(decayTime); }

void NutrientPiece::WasEaten() {
  isEaten_ = true;
  Wait(kEatenTime);
}

void NutrientPiece::Tick(float seconds, float floor) {
  if (IsFree()) return;
  if (waitingForDestroy_) {
    destroyTimer_ -= seconds;
    const float left =
        isEaten_ ? Clamp01(1 - (kEatenTime - destroyTimer_) * 10) : Clamp01(destroyTimer_ / kFadeTime);
    object_->SetLocalScale(Vector3(isEaten_ ? 1 : 1.5f, isEaten_ ? 1 : 0.4f, isEaten_ ? 1 : 1.5f) *
                           std::max(0.01f, left));
    if (destroyTimer_ < 0) object_->SetActive(false);
    return;
  }
  speed_.y -= kGravity * seconds;
  position_ += speed_ * seconds;
  object_->Rotate({200 * seconds, 0, 260 * seconds});
  if (position_.y < floor) {
    position_.y = floor;
    object_->SetLocalRotation({});
    Decay();
  }
  object_->SetPosition(position_);
}

}  // namespace Greenvat
