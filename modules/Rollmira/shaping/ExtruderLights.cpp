/*
 * Colours the lamps, switches the buttons and changes the sound with the state. In each station
 * update the lamps write the colours left by the last step, with the food flash and then the
 * warning laid over the main one, and afterwards step waking or sleep for the next frame. Flash
 * and Warn return their mix without storing it, so currentColor_ stays clean for the next blend.
 * Waking also leads the other parts: at set points of its curve it opens the eyes and turns on the
 * buttons.
 */
#include "modules/Rollmira/shaping/ExtruderLights.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/shaping/Extruder.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Rollmira::MachineParts {

// --- The lamps

void Lights::Fields(FieldVisitor& f) {
  f("lightsGroup", lightsGroup), f("sleepingGradient", sleepingGradient);
  f("sleepingBlackGradient", sleepingBlackGradient), f("sleepingTimeCurve", sleepingTimeCurve);
  f("sleepingUVTimeCurve", sleepingUVTimeCurve), f("beforeWakeUpColor", beforeWakeUpColor);
  f("beforeWakeUpBlackColor", beforeWakeUpBlackColor), f("wakeUpTimeCurve", wakeUpTimeCurve);
  f("wakeUpUVTimeCurve", wakeUpUVTimeCurve), f("wakeUpGradient", wakeUpGradient);
  f("wakeUpBlackGradient", wakeUpBlackGradient), f("foodAddedGradient", foodAddedGradient);
  f("foodAddedTimeCurve", foodAddedTimeCurve), f("noFoodIndicationGradient", noFoodIndicationGradient);
  f("noFoodTimeCurve", noFoodTimeCurve);
}

void Lights::Setup() {
  for (const Ref<Renderer>& lamp : lightsGroup->GetAllBelow<Renderer>(Inactive::kInclude))
    materials_.Use(*lamp);
}

void Lights::SetState(State before, State state) {
  // This has to come before noFood_ starts below, since StartSleep calls EndNoFood, which would
  // clear the flag of a new warning.
  if (state == State::Sleeping || (state == State::NoFood && isAwake_)) StartSleep();
  if (before == State::Sleeping && state != State::NoFood) {
    wakeUp_.Start();
    EndNoFood();
  } else if (before == State::NoFood && state != State::Sleeping) {
    wakeUp_.Start();
    EndNoFood();
  }
  if (state != State::NoFood) return;
  noFood_.Start();
  isDoingNoFood_ = true;
}

void Lights::StartSleep() {
  isAwake_ = false;
  wakeUp_.Stop();
  materials_.SetFloat("_UVTimeAsScrollFactor", 1);
  EndNoFood();
}

// It fades out from where it is.
void Lights::EndNoFood() {
  if (!std::exchange(isDoingNoFood_, false)) return;
  // During the warning the time runs on through many rounds. Wrapped into one, it leaves the rest
  // of that round for the fade: with a curve of 2 s, 5.5 becomes 1.5 and half a second remains.
  noFood_.time = std::fmod(noFood_.time, noFoodTimeCurve.Duration());
}

void Lights::OnFoodCountChanged(int, int) {
  // A flash that is running isn't started again, so food arriving quickly gives one whole flash
  // instead of a stuck first frame.
  if (isAwake_ && !foodAdded_.Runs()) foodAdded_.Start();
}

Color Lights::Flash(Color color) {
  if (!foodAdded_.Runs()) return color;
  bool ends = foodAdded_.Tick(Time::DeltaTime(), foodAddedTimeCurve.Duration());
  Color flash = foodAddedGradient.Evaluate(foodAddedTimeCurve(foodAdded_.time));
  if (ends) foodAdded_.Stop();
  // The gradient's alpha is the strength of the flash, not transparency: 0.5 mixes both colours
  // evenly.
  return Lerp(color, flash.WithAlpha(1), Clamp01(flash.a));
}

Color Lights::Warn(Color color) {
  constexpr float kFadeIn = 0.15f;
  if (!noFood_.Runs()) return color;
  float duration = noFoodTimeCurve.Duration();
  // Past its duration the warning goes on in rounds until EndNoFood clears the flag; after that
  // the same clock measures the fade.
  bool ends = noFood_.Tick(Game::deltaTime, duration) && !isDoingNoFood_;
  float share = Clamp01(isDoingNoFood_ ? noFood_.time / kFadeIn : 1 - noFood_.time / duration);
  Color warning = noFoodIndicationGradient.Evaluate(noFoodTimeCurve(std::fmod(noFood_.time, duration)));
  uvTime_ += share * Game::deltaTime;
  if (ends) noFood_.Stop();
  return Lerp(color, warning, share);
}

void Lights::StepSleep() {
  float time = Extruder().StateTime(), share = sleepingTimeCurve(time);
  currentColor_ = sleepingGradient.Evaluate(share);
  secondColor_ = sleepingBlackGradient.Evaluate(share);
  uvTime_ = sleepingUVTimeCurve(time);
}

void Lights::StepWakeUp() {
  constexpr float kBefore = 0.1f, kEyes = 0.85f, kButtons = 0.98f;
  // The clock runs 0.1 s longer than the curve. In that lead-in the time is negative, and the
  // colours move from where sleep left them to the waiting colours.
  float duration = wakeUpTimeCurve.Duration(), before = wakeUp_.time - kBefore;
  bool ends = wakeUp_.Tick(Game::deltaTime, duration + kBefore);
  float time = wakeUp_.time - kBefore;
  if (time <= 0) {
    currentColor_ = Lerp(currentColor_, beforeWakeUpColor, wakeUp_.time / kBefore);
    secondColor_ = Lerp(secondColor_, beforeWakeUpBlackColor, wakeUp_.time / kBefore);
    return;
  }
  // True just in the first frame after the lead-in, so the factor is set once.
  if (before <= 0) materials_.SetFloat("_UVTimeAsScrollFactor", 0);
  float share = wakeUpTimeCurve(time);
  currentColor_ = wakeUpGradient.Evaluate(share);
  secondColor_ = wakeUpBlackGradient.Evaluate(share);
  uvTime_ = wakeUpUVTimeCurve(time);
  // True in the one frame that steps over the point. With a curve of 2 s the eyes' point is 1.7,
  // so a frame from 1.69 to 1.71 fires it. A long frame may pass both points; the eyes still come
  // first.
  auto passes = [&](float part) { return before < part * duration && time >= part * duration; };
  if (passes(kEyes)) {
    Extruder().eyes.OpenEyes();
    Extruder().buttons.Light(1, true);
  }
  if (passes(kButtons)) Extruder().buttons.TurnOn();
  if (!ends) return;
  wakeUp_.Stop();
  // Until here food doesn't flash, and running out of food doesn't send the lamps back to sleep.
  isAwake_ = true;
}

void Lights::OnStationUpdate() {
  Color color = Warn(Flash(currentColor_));
  materials_.SetColor("_Color", color);
  materials_.SetColor("_SecondColor", secondColor_);
  materials_.SetFloat("_UVTime", uvTime_);
  if (wakeUp_.Runs())
    StepWakeUp();
  else if (Extruder().GetState() == State::Sleeping)
    StepSleep();
}

// --- The buttons

void Buttons::Light(size_t button, bool on) const {
  if (button >= buttons.size()) return;
  if (buttons[button].onRenderer) buttons[button].onRenderer->SetActive(on);
  if (buttons[button].offRenderer) buttons[button].offRenderer->SetActive(!on);
}

void Buttons::TurnOn() {
  buttonsOn_ = true;
  for (size_t i = 0; i < buttons.size(); ++i) Light(i, true);
}

void Buttons::TurnOff() {
  buttonsOn_ = false;
  alternateTimer_ = -1;
  for (size_t i = 0; i < buttons.size(); ++i) Light(i, false);
}

void Buttons::SetState(State, State state) {
  if (state == State::Sleeping) TurnOff();
}

// While nothing happens they take turns.
void Buttons::OnStationUpdate() {
  if (!buttonsOn_) return;
  float seconds = Time::DeltaTime();
  if (startAlternateDelay_ >= 0) {
    startAlternateDelay_ -= seconds;
    // Alternate sets the timer to 0, so the first swap follows further down in the same update.
    if (startAlternateDelay_ < 0) Alternate();
  }
  if (Extruder().GetState() != State::Idle) {
    startAlternateDelay_ = ALTERNATE_START_DELAY;
    // One of the two may be dark in the middle of a turn, so both are lit again.
    if (alternateTimer_ >= 0) TurnOn();
    alternateTimer_ = -1;
  }
  if (alternateTimer_ < 0) return;
  alternateTimer_ -= seconds;
  if (alternateTimer_ >= 0) return;
  Light(alternateIndex_, false);
  alternateIndex_ = 1 - alternateIndex_;
  Light(alternateIndex_, true);
  alternateTimer_ = ALTERNATE_INTERVAL;
}

bool Buttons::IntersectsRay(const Ray& ray) const {
  return std::any_of(buttons.begin(), buttons.end(), [&](const Button& button) {
    float distance;
    return button.touchCollider && button.touchCollider->GetBounds().Raycast(ray, distance);
  });
}

// --- The sounds

void Sounds::SetState(State, State state) {
  auto sound =
      std::find_if(sounds.begin(), sounds.end(), [=](const Sound& one) { return one.state == state; });
  // A state without a sound of its own leaves the last one playing.
  if (!playSounds || sound == sounds.end()) return;
  if (playing_) playing_->FadeOut(0.1f);
  playing_ = Toolkit::AudioManager::PlayEffect(sound->effect, machinePan);
}

}  // namespace Rollmira::MachineParts
