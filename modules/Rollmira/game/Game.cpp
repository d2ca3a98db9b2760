/*
 * Runs the restaurant's clock, its slow motion and its back key. Each Tick first copies the
 * engine's times into the static fields, then moves a running slow motion on by real time and sets
 * the engine's time scale from its curve. A back press goes to whatever is on top at that moment;
 * one that comes between stations is kept by a routine, which hands it to OnBackKey again once a
 * station is there.
 */
#include "modules/Rollmira/game/Game.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/Preferences.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/debug/StartConfiguration.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/gui/GUIManager.h"
#include "modules/Rollmira/photo/PhotoCaptureController.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/sounds/RestaurantAudioController.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayManager.h"
#include "toolkit/visit/BackKey.h"

using namespace engine;

namespace Rollmira {

static const char* const kVeganMode = "rollmira_vegan_food_enabled";
static const char* const kTutorialCount = "rollmira_tutorial_count";

// Needs a living Game with its animationCurveHub set; neither is checked here.
const AnimationCurveHub& Curves() { return *TheGame().animationCurveHub; }

void Game::Fields(FieldVisitor& f) {
  f("cameraManager", cameraManager), f("stationManager", stationManager), f("toolManager", toolManager);
  f("foodManager", foodManager), f("guiManager", guiManager);
  f("particleEffectsManager", particleEffectsManager), f("characterManager", characterManager);
  f("fridge", fridge), f("trayManager", trayManager), f("foodDraggerController", foodDraggerController);
  f("pathManager", pathManager), f("magicBackgroundWall", magicBackgroundWall);
  f("photoCaptureController", photoCaptureController);
  f("restaurantAudioController", restaurantAudioController), f("foodAudioController", foodAudioController);
  f("animationCurveHub", animationCurveHub), f("restaurantAudioHub", restaurantAudioHub);
  f("foodAudioHub", foodAudioHub), f("limitsHub", limitsHub), f("transitionsHub", transitionsHub);
  f("sceneStartEditorConfigurationLoader", sceneStartEditorConfigurationLoader);
}

void Game::Setup() {
  Toolkit::BackKey::For(*this, &Game::OnBackKey);
  stationManager->SetStationSetup();
  // The times are static and would otherwise hold zeros, or what an earlier Game left, until the
  // first Tick.
  TickTime();
  AddDebugAids();
  Application::OnLowMemory().Add(this, &Game::OnLowMemory);
}

// What is in use stays.
void Game::OnLowMemory() {
  // The food manager goes first, so that what it lets go of can count as unused in the next call.
  foodManager->ReleaseMemory();
  Resources::ReleaseUnused();
}

void Game::TickTime() {
  time = static_cast<float>(Time::Now());
  deltaTime = Time::DeltaTime();
  // A frame of half a second counts as 1/15, about 0.067 seconds, here; the smoothed time is cut
  // at 1/30 already.
  clampedDeltaTime = std::min(deltaTime, 1 / 15.f);
  smoothDeltaTime = Time::SmoothDeltaTime();
  clampedSmoothDeltaTime = std::min(smoothDeltaTime, 1 / 30.f);
  unscaledTime = static_cast<float>(Time::UnscaledNow());
  unscaledDeltaTime = Time::UnscaledDeltaTime();
}

void Game::Tick() {
  TickTime();
  if (slowTimeAnimationTime_ < 0) return;
  // Real time is needed: the scaled delta would shrink with the very scale that is set below, and
  // at scale 0 the curve would never end.
  slowTimeAnimationTime_ += unscaledDeltaTime * slowTimeAnimationSpeed_;
  Time::SetTimeScale(slowTimeCurve_->x(slowTimeAnimationTime_));
  if (slowTimeAnimationTime_ <= slowTimeCurve_->Duration()) return;
  // Normal speed returns whatever value the curve ends on, and the negative time lets SlowTime
  // start again.
  Time::SetTimeScale(1);
  slowTimeAnimationTime_ = -1;
}

void Game::SlowTime(float duration, const Toolkit::Vector3AnimationCurve* curve) {
  if (slowTimeAnimationTime_ >= 0) return;
  // Only the pointer is kept, so a curve passed in must live until the slow motion is over.
  slowTimeCurve_ = curve ? curve : &(*Curves().general)["slowTimeCurve"];
  slowTimeAnimationTime_ = 0;
  // Stretches the curve to the wanted length: a curve of 2 seconds with a duration of 4 runs at
  // 0.5 and takes 4 real seconds. The duration must be above 0.
  slowTimeAnimationSpeed_ = slowTimeCurve_->Duration() / duration;
}

// Between two stations it waits for the next one.
Routine Game::GoBackSoon() {
  co_await While([this] { return stationManager->IsTransitioning() || !stationManager->station; });
  // Has to be cleared before the call, as OnBackKey returns at once while it is set and the press
  // would be lost.
  goesBackSoon_ = false;
  OnBackKey();
}

void Game::OnBackKey() {
  // One waiting press is enough: further ones are dropped until it has been carried out.
  if (stationManager->IsExitingRestaurant() || goesBackSoon_) return;
  if (stationManager->IsTransitioning() || !stationManager->station) {
    goesBackSoon_ = true;
    StartRoutine(GoBackSoon());
    return;
  }
  // The order decides who gets the press: an open photo comes before the station below it, and a
  // sub-station before the check for the door. Any other station acts as if its left button were
  // pressed.
  if (photoCaptureController->IsTakingPhoto) return photoCaptureController->DismissPhoto();
  if (stationManager->station->setupType == StationSetupType::SubStation)
    return guiManager->PressBackButton();
  if (stationManager->Type() == StationType::Door) return guiManager->ExitFromContent();
  stationManager->PressLeftButton();
}

bool Game::IsVeganModeEnabled() { return Preferences::GetInt(kVeganMode) != 0; }
void Game::SetVeganMode(bool enabled) { Preferences::SetInt(kVeganMode, enabled); }
int Game::GetTutorialCount() { return Preferences::GetInt(kTutorialCount); }
void Game::IncreaseTutorialCount() { Preferences::SetInt(kTutorialCount, GetTutorialCount() + 1); }
void Game::ResetTutorial() { Preferences::Delete(kTutorialCount); }

}  // namespace Rollmira
