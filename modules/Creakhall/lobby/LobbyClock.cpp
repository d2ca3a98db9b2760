/*
 * Turns the time of day into a clock with moving hands, ticking and bells. Hands, pendulum and
 * cogs move every frame, but sound waits until the transition between levels is over. A new hour
 * loads pendingBells_, and Strike then works it off by a timer, closes the works and ends at -1.
 * The audio controller sets how loud all this is from the player's place on his path.
 */
#include "modules/Creakhall/lobby/LobbyClock.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "toolkit/values/TimeOfDay.h"

using namespace engine;

namespace Creakhall {

static int MinutesOfDay() { return Toolkit::SecondOfDay() / 60; }

void LobbyClock::Fields(FieldVisitor& f) {
  f("pendant", pendant), f("pendantSwingAmount", pendantSwingAmount), f("pendantSpeed", pendantSpeed);
  f("swingCurve", swingCurve), f("interactible", interactible);
  f("hoursPointers", hoursPointers), f("minutesPointers", minutesPointers), f("cogs", cogs);
  f("openAnimation", openAnimation), f("bellAnimation", bellAnimation);
}

void LobbyClock::OnStart() {
  // Begins with the current hour, so that coming in during its first minute doesn't set off the
  // bells.
  previousFrameHour_ = MinutesOfDay() / 60;
  SetInteractableEnabled(false);
}

void LobbyClock::SetInteractableEnabled(bool enabled) {
  isOpen_ = enabled;
  if (interactible) interactible->SetEnabled(enabled);
}

// Clockwise.
void LobbyClock::TurnHands(int minutesOfDay) {
  // Half a degree a minute for the hours and 6 for the minutes: 15:30 is minute 930, so 465
  // degrees, a full turn and 105, and 15 and a half turns.
  for (const Ref<SceneObject>& hand : hoursPointers)
    hand->SetLocalEulerAngles({0, 0, -0.5f * static_cast<float>(minutesOfDay)});
  for (const Ref<SceneObject>& hand : minutesPointers)
    hand->SetLocalEulerAngles({0, 0, -6 * static_cast<float>(minutesOfDay)});
}

void LobbyClock::OnFrame() {
  const int minutes = MinutesOfDay(), hour = minutes / 60;
  TurnHands(minutes);
  pendant->SetLocalEulerAngles(
      {0, 0, swingCurve(std::sin(static_cast<float>(Time::Now()) * pendantSpeed)) * pendantSwingAmount});
  for (const ClockWorkCog& cog : cogs) cog.transform->Rotate({0, 0, cog.velocity * Time::DeltaTime()});
  // The hour isn't noted down either, so one that begins during a transition is struck afterwards,
  // if its first minute isn't over yet.
  if (LevelManager::Instance()->IsTransitioning()) return;
  TickTock();
  if (minutes % 60 == 0 && hour != previousFrameHour_) BeginToStrike(hour % 12 == 0 ? 12 : hour % 12);
  previousFrameHour_ = hour;
  if (pendingBells_ >= 0) Strike();
}

void LobbyClock::TickTock() {
  const float swing = std::sin(static_cast<float>(Time::Now()) * pendantSpeed);
  // Tick sounds near one end of the swing and tock near the other; as they take turns, neither
  // repeats while the pendulum lingers there.
  if (isTick_ ? swing >= -0.95f : swing <= 0.95f) return;
  AudioManager::PlayEffect(Sound(isTick_ ? &LobbyAudioHub::clockTick : &LobbyAudioHub::clockTock),
                           pendant->Position(), tickTockVolume_ * (pendingBells_ > 0 ? 0.5f : 1), 1);
  isTick_ = !isTick_;
}

void LobbyClock::BeginToStrike(int bells) {
  pendingBells_ = totalBells_ = bells;
  pendingBellsTimer_ = 0.5f;
  AudioManager::PlayEffect(Sound(&LobbyAudioHub::clockBellWindUp), pendant->Position(), BellVolume());
  openAnimation->Play("LobbyClockwork-OpenAnimation");
  bellAnimation->Play("LobbyClockworkMachinery-WindUpAnimation");
  SetInteractableEnabled(true);
}

void LobbyClock::CloseWorks() {
  AudioManager::PlayEffect(Sound(&LobbyAudioHub::clockClose), pendant->Position(), BellVolume());
  SetInteractableEnabled(false);
}

// The more it strikes, the higher it sings. After the last one the works go in again, unless somebody has
// shut them before: then the bells are muffled.
void LobbyClock::Strike() {
  // Shut early, it goes on striking, only more softly, since isOpen_ is now false.
  if (isOpen_ && openAnimation->IsPlaying("LobbyClockwork-CloseAnimation")) CloseWorks();
  if ((pendingBellsTimer_ -= Time::DeltaTime()) > 0) return;
  if (pendingBells_ > 0) {
    // All bells of an hour share one pitch: at 3 o'clock it lies a quarter of the way to the
    // higher note, at 12 all the way.
    const float pitch = Lerp(1, Utils::ComputeNotePitch(1), static_cast<float>(totalBells_) / 12);
    AudioManager::PlayEffect(Sound(&LobbyAudioHub::clockOneBell), pendant->Position(),
                             (isOpen_ ? 1 : 0.42f) * BellVolume(), pitch);
    pendingBellsTimer_ = totalBells_ == 1 ? 3 : 1;
    // The first bell leaves the wind-up animation alone; later ones rewind the ring, so that it
    // starts anew each time.
    if (pendingBells_ < totalBells_) {
      bellAnimation->Rewind("LobbyClockworkMachinery-RingAnimation");
      bellAnimation->Play("LobbyClockworkMachinery-RingAnimation");
    }
  } else if (isOpen_) {
    openAnimation->CrossFade("LobbyClockwork-CloseAnimation", 0.1f);
    CloseWorks();
  }
  // For two bells it goes 2, 1, 0, -1: they sound after about 0.5 and 1.5 s, the works close after
  // 2.5 s, and -1 stops the calls from OnFrame.
  --pendingBells_;
}

void LobbyAudioController::Fields(FieldVisitor& f) {
  CorridorAudioController::Fields(f);
  f("clockVolumeCurve", clockVolumeCurve), f("lobbyClock", lobbyClock);
}

void LobbyAudioController::Tick() {
  CorridorAudioController::Tick();
  const Ref<MovementControllerRail> walk = Walk();
  if (!walk || LevelManager::Instance()->IsTransitioning()) return;
  const float wanted = clockVolumeCurve->Evaluate(walk->GetPlayerSplineTime());
  // A frame of 0.02 s covers 16 percent of the gap; the clamp keeps frames longer than 0.125 s
  // from overshooting.
  clockVolumeSmooth_ = Lerp(clockVolumeSmooth_, wanted, Clamp01(8 * Time::DeltaTime()));
  lobbyClock->SetTickTockVolume(clockVolumeSmooth_);
}

}  // namespace Creakhall
