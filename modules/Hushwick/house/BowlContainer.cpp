/*
 * Makes a copy of the treat under the finger and hands the running touch over to it, so one
 * gesture both takes and drags. Bus events block the bowl through its parser's touchBusy and free
 * it again. The idle loop plays until a pick and comes back after the pick's animation.
 */
#include "modules/Hushwick/house/BowlContainer.h"

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Hushwick {

void BowlContainer::Fields(FieldVisitor& f) {
  f("treat", treat), f("idleAnimations", idleAnimations), f("onAnimations", onAnimations);
}

void BowlContainer::OnEnable() {
  Listen(Events::EndAllThings, this, &BowlContainer::DisableTouch);
  Listen(Events::HiddenBigGaspo, this, &BowlContainer::DisableTouch);
  Listen(Events::StartRunningOut, this, &BowlContainer::EnableTouch);
}

void BowlContainer::OnStart() {
  idleAnimator_ = std::make_unique<AnimateQueued>(idleAnimations, &Owner(), true);
  onAnimator_ = std::make_unique<AnimateQueued>(onAnimations, &Owner());
  touchInputParser_ = Get<TouchInputParser>();
  if (touchInputParser_) touchInputParser_->OnPick = {this, &BowlContainer::OnPick};
  Idle();
}

void BowlContainer::SetTouchBusy(bool busy) {
  if (touchInputParser_) touchInputParser_->touchBusy = busy;
}

void BowlContainer::OnPick(VTouch* touch, bool) {
  Ref<Camera> camera = Camera::Main();
  if (!touch || !camera || !treat) return;
  Vector3 at = camera->ScreenToWorld(touch->position);
  auto tilt = Quaternion::Euler({0, 0, static_cast<float>(Random::Range(-70, 70))});
  Ref<SceneObject> taken = InstantiateAt(&*treat, Vector3(at.x, at.y, -2.2f), tilt);
  // The copy gets the touch in the next frame, and the bowl lets go of it below; otherwise both
  // would hold the same finger. The bowl's parser isn't checked there, since OnPick is bound only
  // when it exists.
  if (Ref<TouchInputParser> parser = taken->Get<TouchInputParser>()) parser->MyTouchFunctionNextFrame(*touch);
  touchInputParser_->ForceRelease();
  if (onAnimator_->HasAnimations()) poses_.Play(onAnimator_.get(), {this, &BowlContainer::Idle});
}

}  // namespace Hushwick
