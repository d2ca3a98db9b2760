/*
 * Takes a button from the touch to its effect: OnPick asks PreAnimationDelegate, Press plays the
 * picture and waits, and PostAnimation does what the subclass wants. The start and reset buttons
 * both fade to black and then load a scene. RestartHolderContainer is no button itself and just
 * plays its animation.
 */
#include "modules/Hushwick/gui/ButtonContainer.h"

#include "engine/animation/Animation.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Scenes.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "modules/Hushwick/people/VictimMetaData.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

void ButtonContainer::OnStart() {
  if (Ref<TouchInputParser> touch = Get<TouchInputParser>()) touch->OnPick = {this, &ButtonContainer::OnPick};
}

void ButtonContainer::OnPick(VTouch*, bool inside) {
  // The delegate is asked only for a touch inside, because asking can already have an effect: the
  // start button broadcasts StartButtonPressed from it.
  if (!inside || (PreAnimationDelegate && !PreAnimationDelegate())) return;
  if (Ref<AudioSource> sound = Get<AudioSource>(); sound && !sound->IsPlaying()) sound->Play();
  // Touch goes off before the picture starts, so a second tap can't restart it.
  if (Ref<TouchInputParser> touch = Get<TouchInputParser>()) touch->SetEnabled(false);
  StopRoutine("Press");
  StartRoutine(Press(), "Press");
}

Routine ButtonContainer::Press() {
  float seconds = 0;
  if (Ref<Animation> player = Get<Animation>()) {
    player->Play();
    if (player->Clip()) seconds = player->Clip()->Length();
  }
  if (testMA && testAnim) {
    testMA->Animation = testAnim;
    testMA->SetLoop(0);
    testMA->Stop(0);
    testMA->Play(1.0f);
    // Replaces the clip's length from above: a Duration of 2 gives a wait of 1.5 seconds, and
    // PostAnimation comes before the mesh animation has ended.
    seconds = 0.75f * testAnim->Duration;
  }
  if (seconds > 0)
    co_await Seconds(seconds);
  else
    co_await NextFrame();
  PostAnimation();
}

// --- The game begins

void StartButtonContainer::Fields(FieldVisitor& f) {
  ButtonContainer::Fields(f);
  f("LevelToLoad", LevelToLoad);
}
void StartButtonContainer::OnCreate() {
  PreAnimationDelegate = [] {
    Bus::Broadcast(Events::StartButtonPressed);
    return true;
  };
}
void StartButtonContainer::LoadLevel() {
  // loading_ isn't set back, so one object loads once, whether by press or by the title.
  if (!std::exchange(loading_, true)) StartRoutine(Load());  // the title goes on by itself, too
}
Routine StartButtonContainer::Load() {
  VictimMetaData::Get();
  co_await Seconds(0.75f);
  Bus::Broadcast(Events::FadeToBlack, 1.0f);
  Bus::Broadcast(Events::MusicStop, 1.0f);
  // A little longer than the fade of 1 second, so the scene changes when the screen is already
  // black.
  co_await Seconds(1.1f);
  if (VornaletApp::ProjectNavigator::Instance()->IsBusy()) co_return;  // the child has left meanwhile
  Scenes::Load("Hushwick/Scenes/" + LevelToLoad, LoadMode::kSingle);
}

// --- And again

void ResetButtonContainer::Fields(FieldVisitor& f) {
  ButtonContainer::Fields(f);
  f("levelToLoad", levelToLoad), f("startRoom", startRoom), f("resetButton", resetButton);
}
// The reset flag is or-ed in: a button without resetButton leaves an earlier true alone. It is set
// well before the scene loads, as Load waits 1.1 seconds first.
void ResetButtonContainer::PostAnimation() {
  RoomsHandler::Restart(startRoom);
  StartRoutine(Load());
  *RoomsHandler::wasReset |= resetButton;
}
Routine ResetButtonContainer::Load() {
  Bus::Broadcast(Events::FadeToBlack, 1.0f);
  co_await Seconds(1.1f);
  Scenes::Load("Hushwick/Scenes/" + levelToLoad, LoadMode::kSingle);
}

void RestartHolderContainer::Animate() {
  if (Ref<Animation> player = Get<Animation>()) player->Play();
}

}  // namespace Hushwick
