/*
 * Moves one piece through its life: free, falling, then eaten or lying on the floor, and free
 * again. The active flag of its object is what marks it as taken, so a piece that hides itself can
 * be enabled again without being built anew. Both endings share one countdown, during which it no
 * longer moves.
 */
#include "modules/Greenvat/stations/nutrition/NutrientPiece.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Curve.h"

using namespace engine;

namespace Greenvat {

static constexpr float kGravity = 20, decayTime = 4, kEatenTime = 1, kFadeTime = 0.4f;

NutrientPiece::NutrientPiece(Ref<SceneObject> look, NutrientType type, Colors particleColors)
    : type(type),
      particleColors(std::move(particleColors)),
      object_(std::move(look)),
      fallingGraphics_(object_->FindChild("Falling")),
      destroyedGraphics_(object_->FindChild("Eaten")),
      decayGraphics_(object_->FindChild("Decay")) {
  object_->SetActive(false);
}

void NutrientPiece::Show(const Ref<SceneObject>& graphics) const {
  // At most one of the three looks is visible at a time.
  for (const Ref<SceneObject>& look : {fallingGraphics_, destroyedGraphics_, decayGraphics_})
    look->SetActive(look == graphics);
}

void NutrientPiece::Enable(const Vector3& at, const Vector3& speed) {
  position_ = at;
  speed_ = speed;
  // A reused piece still carries the flags of its last life; with them it would not fall.
  waitingForDestroy_ = isEaten_ = false;
  object_->SetPosition(at);
  object_->SetLocalScale(1);
  object_->SetActive(true);
  Show(fallingGraphics_);
}

void NutrientPiece::Wait(float seconds) {
  waitingForDestroy_ = true;
  destroyTimer_ = seconds;
}

void NutrientPiece::Decay() {
  Show(decayGraphics_);
  Wait(decayTime);
}

void NutrientPiece::WasEaten() {
  isEaten_ = true;
  object_->SetLocalRotation({});
  Show(destroyedGraphics_);
  Wait(kEatenTime);
}

void NutrientPiece::Tick(float seconds, float floor) {
  if (IsFree()) return;
  if (waitingForDestroy_) {
    destroyTimer_ -= seconds;
    // Crumbs burst apart; what lies there shrinks at last.
    static const Curve kBurst("0:0.5 0.15:1.3 0.6:1 1:0");
    // An eaten piece follows the curve over its one second. One on the floor keeps its full size
    // for 3.6 s and shrinks in the last 0.4: with 0.2 s left it is at half. The scale stops at
    // 0.01 and never gets to zero.
    object_->SetLocalScale(
        std::max(0.01f, isEaten_ ? kBurst(kEatenTime - destroyTimer_) : Clamp01(destroyTimer_ / kFadeTime)));
    // Hiding it is also what frees it for the next shake.
    if (destroyTimer_ < 0) object_->SetActive(false);
    return;
  }
  speed_.y -= kGravity * seconds;
  position_ += speed_ * seconds;
  object_->Rotate({200 * seconds, 0, 260 * seconds});
  if (position_.y < floor) {
    // Put back onto the floor, as a fast piece may have fallen below it within the frame.
    position_.y = floor;
    object_->SetLocalRotation({});
    Decay();
  }
  object_->SetPosition(position_);
}

}  // namespace Greenvat
