/*
 * Shows on a button how strong a scare would be and passes a press on to the victim. The ghost's
 * three delegates choose the state, and each state has a start, a loop and a press animation that
 * share one PosePlayer. Bus messages lock and unlock the touch, while the victim's own delegates
 * start and stop the heartbeat sound. Ghost and victim may both appear later than the button, so
 * they are looked for until found.
 */
#include "modules/Hushwick/gui/GaspoButtonContainer.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/people/VictimContainer.h"

using namespace engine;

namespace Hushwick {

void GaspoButtonContainer::Fields(FieldVisitor& f) {
  // The rows follow the order of ButtonState, because looks_ is indexed by the state elsewhere.
  static constexpr const char* names[3][3] = {
      {"defaultStateStartAnimations", "defaultStateLoopAnimations", "defaultStatePressAnimations"},
      {"mediumScareStateStartAnimations", "mediumScareStateLoopAnimations",
       "mediumScareStatePressAnimations"},
      {"largeScareStateStartAnimations", "largeScareStateLoopAnimations", "largeScareStatePressAnimations"}};
  for (size_t i = 0; i < 3; ++i)
    f(names[i][0], looks_[i].start), f(names[i][1], looks_[i].loop), f(names[i][2], looks_[i].press);
  f("messagesForEnableTouch", messagesForEnableTouch);
}

void GaspoButtonContainer::OnEnable() {
  for (const std::string& message : messagesForEnableTouch)
    Listen(message, this, &GaspoButtonContainer::EnableTouch);
  Listen(Events::GhostSpotted, this, &GaspoButtonContainer::DisableTouch);
  Listen(Events::GhostLockedIn, this, &GaspoButtonContainer::DisableTouch);
  Listen(Events::ReachedHotSpot, this, &GaspoButtonContainer::OnGhostHidden);  // it was opened again
  Listen(Events::FadeToBlack, this, &GaspoButtonContainer::StopWhenBlack);
  Listen(Events::Spawn, this, &GaspoButtonContainer::UpdateVictim);
  StartRoutine(FindGhost());
}

Routine GaspoButtonContainer::FindGhost() {
  while (!GhostContainer::instance) co_await Seconds(0.1f);
  GhostContainer& ghost = *GhostContainer::instance;
  // Plain assignments: they replace whatever was bound to these delegates before, so only one
  // button at a time gets the ghost's reports.
  ghost.FarFromVictim = {this, &GaspoButtonContainer::OnFarState};
  ghost.CloseToVictimAndVisible = {this, &GaspoButtonContainer::OnCloseVisibleState};
  ghost.CloseToVictimAndHidden = {this, &GaspoButtonContainer::OnCloseHiddenState};
}

void GaspoButtonContainer::OnStart() {
  for (Look& look : looks_) {
    look.startAnimator = std::make_unique<AnimateQueued>(look.start, &Owner());
    look.loopAnimator = std::make_unique<AnimateQueued>(look.loop, &Owner(), true);
    look.pressAnimator = std::make_unique<AnimateQueued>(look.press, &Owner());
  }
  if (Ref<TouchInputParser> touch = Get<TouchInputParser>())
    touch->OnPick = {this, &GaspoButtonContainer::OnPress};
}

// Spawn is sent for other objects, too; whatever has no VictimContainer is ignored and the known
// victim kept.
void GaspoButtonContainer::UpdateVictim(Ref<SceneObject> spawned) {
  Ref<VictimContainer> victim = spawned ? spawned->Get<VictimContainer>() : nullptr;
  if (!victim) return;
  victimContainer_ = victim;
  victim->OnNervousDelegate = {this, &GaspoButtonContainer::PlayHeartBeat};
  victim->OnCalmDelegate = {this, &GaspoButtonContainer::StopHeartBeat};
}

// Catches a victim who was already there before this button began to listen for Spawn.
void GaspoButtonContainer::FindVictim() {
  if (!victimContainer_) UpdateVictim(World::FindWithTag("Victim"));
}
bool GaspoButtonContainer::IsNervous() {
  FindVictim();
  return victimContainer_ && victimContainer_->IsNervous();
}

void GaspoButtonContainer::SetState(ButtonState next) {
  // Only a change starts an animation. A state reported again and again would otherwise throw the
  // picture back to its start each time.
  if (std::exchange(state, next) != next)
    poses_.Play(looks_[next].startAnimator.get(), {this, &GaspoButtonContainer::AnimateLoop});
}
// Reads the state when it is called, so a start or press animation ends in the loop of whatever
// state holds by then.
void GaspoButtonContainer::AnimateLoop() { poses_.Play(looks_[state].loopAnimator.get()); }

// The same as a touch on him whom the ghost haunts. When nobody is there, or the ghost still waits for the
// attic's lamp, the button only squeaks.
void GaspoButtonContainer::OnPress(VTouch*, bool) {
  if (!touchEnabled_) return;
  FindVictim();
  const bool waits = GhostContainer::instance && GhostContainer::instance->IsInTheDark();
  // A scare that is granted locks the button until one of the enabling messages comes. The flag is
  // written directly, since SetTouch would start the loop as well. A refused request leaves the
  // button ready for another try.
  if (!waits && victimContainer_ && victimContainer_->AskForScare()) touchEnabled_ = false;
  poses_.Play(looks_[state].pressAnimator.get(), {this, &GaspoButtonContainer::AnimateLoop});
}
void GaspoButtonContainer::SetTouch(bool enabled) {
  // Messages can arrive before OnStart has made the animators; then only the flag is kept. All
  // looks are filled together, so checking the first will do.
  if (std::exchange(touchEnabled_, enabled) != enabled && looks_[0].loopAnimator) AnimateLoop();
}

void GaspoButtonContainer::PlayHeartBeat() {
  if (Ref<AudioSource> sound = Get<AudioSource>()) sound->Play();
}
void GaspoButtonContainer::StopHeartBeat() {
  if (Ref<AudioSource> sound = Get<AudioSource>()) sound->Stop();
}

}  // namespace Hushwick
