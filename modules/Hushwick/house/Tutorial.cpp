/*
 * Runs the three parts of the tutorial: a hatch that ends it and starts the game, a lamp that
 * brightens the room once, and a hand that appears as a hint. They hold no pointers to one
 * another, but work through the event bus and the static state of RoomsHandler. The hand's showing
 * goes through one named routine, so that it can be delayed, replaced or called off.
 */
#include "modules/Hushwick/house/Tutorial.h"

#include "engine/core/Fields.h"
#include "engine/device/Preferences.h"
#include "engine/render/Renderer.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

// --- The hatch

void RoofHatchContainer::OnEnable() {
  closeAnimator_ = std::make_unique<AnimateQueued>(closeAnimations, &Owner());
  closedAnimator_ = std::make_unique<AnimateQueued>(closedAnimations, &Owner());
  Listen(Events::FadeToClear, this, &RoofHatchContainer::Animate);
}

void RoofHatchContainer::Animate(float) {
  // Once the tutorial counts as finished, a fade only shows the hatch already closed; the counting
  // and StartGame below are passed over.
  if (RoomsHandler::finishedTutorial) return closedAnimator_->Animate(0);
  RoomsHandler::finishedTutorial = true;
  // A missing entry reads as 0, so the first finished tutorial stores 1.
  int games = Preferences::GetInt(RoomsHandler::TIMES_FINISHED_TUTORIAL, 0);
  Preferences::SetInt(RoomsHandler::TIMES_FINISHED_TUTORIAL, games + 1);
  closeAnimator_->Animate(0);
  Bus::Broadcast(Events::StartGame);
}

// --- The lamp

void TutorialLampContainer::OnStart() {
  Ref<TouchInputParser> touch = Get<TouchInputParser>();
  if (!touch) return;
  // Keeps the handler that is installed at this moment, so the lamp's own one must already be
  // there. OnRelease calls it first and then adds the tutorial's part.
  lamps_ = touch->OnRelease;
  touch->OnRelease = {this, &TutorialLampContainer::OnRelease};
}

void TutorialLampContainer::OnRelease(VTouch* touch, bool inside) {
  if (lamps_) lamps_(touch, inside);
  // A release outside has still reached the lamp's own handler, but the tutorial goes on waiting
  // for one inside.
  if (!inside) return;
  if (RoomsHandler::activeRoom) {
    RoomsHandler::activeRoom->OverrideBaseLightLevel(2);
    RoomsHandler::activeRoom->SetToBaseLightLevel();
  }
  // Puts the lamp's own handler back, so the brightening and the event happen once.
  Get<TouchInputParser>()->OnRelease = lamps_;
  Bus::Broadcast(Events::AtticLampTurnedOn);
}

// --- The hand

void InstructionAnimatorContainer::Fields(FieldVisitor& f) {
  f("animateAfterSeconds", animateAfterSeconds), f("animations", animations), f("mainAnimator", mainAnimator);
}

void InstructionAnimatorContainer::OnEnable() {
  animator_ = std::make_unique<AnimateQueued>(animations, &Owner(), true);
  Listen(Events::DisplayHint, this, &InstructionAnimatorContainer::Animate);
  Listen(Events::GhostInTutorialHotspot, this, &InstructionAnimatorContainer::AnimateAfterTime);
  Listen(Events::HideHint, this, &InstructionAnimatorContainer::Hide);
  Listen(Events::HiddenBigGaspo, this, &InstructionAnimatorContainer::Disable);
  Listen(Events::VisibleBigGaspo, this, &InstructionAnimatorContainer::Disable);
  Listen(Events::Scared, this, &InstructionAnimatorContainer::HideDuringScare);
  Listen(Events::GhostSpotted, this, &InstructionAnimatorContainer::HideDuringScare);
  Listen(Events::AfterSpotted, this, &InstructionAnimatorContainer::AllowAgain);
  Listen(Events::AfterScare, this, &InstructionAnimatorContainer::AllowAgain);
  Show(false);
}

void InstructionAnimatorContainer::Show(bool shown) {
  for (const Ref<Renderer>& renderer : GetAllBelow<Renderer>(Inactive::kInclude)) renderer->SetEnabled(shown);
}

// Whatever asks for the hand meanwhile: it would cover him who screams or greets.
void InstructionAnimatorContainer::HideDuringScare() {
  duringScare_ = true;
  Disable();
}

void InstructionAnimatorContainer::Animate() {
  // A request that comes at such a time is dropped, not put off.
  if (duringScare_ || RoomsHandler::veteranPlayer || RoomsHandler::IsHallway()) return;
  StopRoutine("Reveal");
  StartRoutine(Reveal(0), "Reveal");
}
void InstructionAnimatorContainer::AnimateAfterTime() {
  // A new request replaces the one that waits, and its delay is counted from the start again.
  StopRoutine("Reveal");
  StartRoutine(Reveal(animateAfterSeconds), "Reveal");
}
void InstructionAnimatorContainer::Disable() {
  // Hide alone would leave a waiting Reveal to show the hand later, so the routine is stopped
  // first.
  StopRoutine("Reveal");
  Hide();
}

Routine InstructionAnimatorContainer::Reveal(float delay) {
  if (delay > 0) co_await Seconds(delay);
  // Without a mainAnimator, or a renderer below it, there is nothing to wait for and the hand
  // appears at once.
  Ref<Renderer> waited = mainAnimator ? mainAnimator->GetBelow<Renderer>(Inactive::kInclude) : nullptr;
  while (waited && !waited->Enabled()) co_await NextFrame();
  Show(true);
  animator_->Animate(0);
}

}  // namespace Hushwick
