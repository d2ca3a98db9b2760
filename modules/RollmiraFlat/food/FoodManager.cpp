/*
 * Decides where food goes when a finger holds it, taps it or lets go, and cools and steams it in
 * Tick. Hover counts how long food is held at the border or over the tray, and then changes the
 * station or opens the tray. LetGo clears both counts and asks the station selected by then, so a
 * change made by Hover decides where the food lands.
 */
#include "modules/RollmiraFlat/food/FoodManager.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/RollmiraFlat/game/CameraManager.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"
#include "modules/RollmiraFlat/stations/StationManager.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"

using namespace engine;

namespace RollmiraFlat {

void FoodManager::LetGo(Food& food, Vector2 from, Vector2 at, float seconds) {
  Ref<TrayManager> tray = Game::Instance()->trayManager;
  Ref<Station> station = Game::Instance()->stationManager->Selected();
  overTray_ = overBorder_ = 0;
  // The first rule that fits wins, so a short touch over the tray is still a tap and not a drop.
  if (Distance(from, at) < 0.3f && seconds < 0.4f) return Tap(food);
  if (tray->IsOver(at)) return tray->DropFood(food, at);
  // Only food that already belongs to the selected station can be swiped there; if the station
  // declines, it is dropped like any other.
  if (seconds < 0.5f && food.Place() == station && station->OnQuickSwipe(food, from, at)) return;
  if (station->TakesFood()) return station->ReceiveFood(food, food.Owner().Position().XY());
  tray->DropFoodOnOriginalPlate(food);
}

// It changes between the tray and the station.
void FoodManager::Tap(Food& food) {
  Ref<TrayManager> tray = Game::Instance()->trayManager;
  Ref<Station> station = Game::Instance()->stationManager->Selected();
  bool fromTray = food.Place() && food.Place()->IsTray();
  food.Hop(0.9f);
  if (fromTray && tray->IsTrashModeActive()) return tray->DropFoodInTrash(food);
  if (fromTray && station->foodCanBeSpawned) return station->ReceiveFood(food, station->SpawnPoint());
  if (fromTray) return tray->DropFoodOnOriginalPlate(food);
  // From here on the food is not from the tray. An open tray gets it; if the tray is closed, a
  // station that takes food receives it where it is.
  if (tray->IsOpen() || !station->TakesFood()) return tray->ThrowFood(food);
  station->ReceiveFood(food, food.Owner().Position().XY());
}

void FoodManager::Hover(Food& food, Vector2 at) {
  const Game& game = *Game::Instance();
  const CameraManager& camera = *game.cameraManager;
  float step = Time::DeltaTime(), aside = at.x - camera.Place().x;
  bool border = std::abs(aside) > camera.HalfWidth() * 0.93f && !game.trayManager->IsOpen();
  // Away from the border a positive count falls to 0, but the rest below 0 still runs out. Held at
  // the border, the food changes station after 0.3 seconds and then again after 1.1, from -0.8 to
  // 0.3.
  overBorder_ = border ? overBorder_ + step : std::min(overBorder_ + step, 0.f);
  if (overBorder_ > 0.3f) {
    overBorder_ = -0.8f;  // and then it rests
    game.stationManager->SelectStationWithDeltaIndex(aside > 0 ? 1 : -1);
  }
  overTray_ = game.trayManager->IsOver(at) ? overTray_ + step : 0;
  if (overTray_ > 0.1f) game.trayManager->Open();
  // This can only clear the mark. Food carried to another station is no longer fresh when it comes
  // back, and Fridge::ReceiveFood then throws it to the tray.
  food.isFreshFromBox &= game.stationManager->IsAt(StationType::Fridge);
}

// It gets colder anywhere but in the pan.
void FoodManager::Tick() {
  constexpr float kCooling = 0.05f;
  bool frying = Game::Instance()->stationManager->IsAt(StationType::HotPlate);
  for (Food* food : Food::All()) {
    if (!frying) food->Cool(kCooling * Time::DeltaTime());
    // The chance grows with the length of the frame, so the rate does not hang on the frame rate:
    // warmth 0.5 gives about two puffs a second, 0.1 or less none.
    if (Random::Value() < (food->Warmth() - 0.1f) * 5 * Time::DeltaTime()) Steam(*food);
  }
}

void FoodManager::Steam(Food& food) const {
  Vector2 at = food.Owner().Position().XY() + Random::InsideCircle() * 0.4f;
  ParticleEffectsManager::Emit(EffectType::FoodHeat, at);
}

}  // namespace RollmiraFlat
