/*
 * Switches between stations and moves the camera, tray and fade along with them. Sliding sums up
 * the finger's way and picks a neighbour, while Zoom runs as a routine over many frames and covers
 * the switch with a colour. Both end in Select, which is where station_ changes after Setup.
 * transitioning_ shuts out further switches while Zoom runs, and Fade reads fadeColor_ and toward_
 * every frame, so they must be set before it starts.
 */
#include "modules/RollmiraFlat/stations/StationManager.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/game/CameraManager.h"
#include "modules/RollmiraFlat/game/GUIManager.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace RollmiraFlat {

// The starting station must be in the list: GetStation gives null otherwise, and LateSetup uses
// the result unchecked.
void StationManager::Setup() { station_ = GetStation(startingStation); }

void StationManager::LateSetup() {
  Game::Instance()->cameraManager->LookAt(station_->Owner().Position().XY() + station_->view, false);
  station_->OnStationStart();
  fadeColor_ = titleColor;
  toward_ = station_->Owner().Position().XY();
  StartRoutine(Fade(1, 0, 0.8f, 1));
}

Ref<Station> StationManager::GetStation(StationType type) const {
  auto found =
      std::find_if(stations.begin(), stations.end(), [&](const auto& one) { return one->type == type; });
  return found == stations.end() ? nullptr : *found;
}

void StationManager::Select(StationType type, bool animateTransition) {
  Ref<Station> next = GetStation(type);
  if (transitioning_ || !next) return;
  // This comes before the test for the same station, so selecting the current one still brings the
  // camera back to it.
  Game::Instance()->cameraManager->LookAt(next->Owner().Position().XY() + next->view, animateTransition);
  if (next == station_) return;
  if (station_) station_->OnStationEnd();
  previous_ = std::exchange(station_, next);
  if (animateTransition) Game::Play(Sound::Slide);
  Game::Instance()->trayManager->OnStationSelect(*station_);
  station_->OnStationStart();
}

// The fridge is entered from the door only when somebody asks for it.
void StationManager::SelectStationWithDeltaIndex(int delta) {
  if (!station_ || station_->setupType != StationSetupType::MainStation) return;
  if (IsAt(StationType::Door) && delta == 1) delta = 2;
  auto last = std::find_if(stations.begin(), stations.end(),
                           [](const auto& one) { return one->setupType == StationSetupType::SubStation; });
  // Only the stations before the first SubStation count, so the main ones must come first in the
  // list. At either end the clamp yields the current station again: with 4 main ones, 3 + 1
  // becomes 3.
  int index = static_cast<int>(std::find(stations.begin(), last, station_) - stations.begin()) + delta;
  Select(stations[static_cast<size_t>(Clamp(index, 0, static_cast<int>(last - stations.begin()) - 1))]->type);
}

// --- Zooming

void StationManager::TransitionTo(StationType type, Vector2 toward, Ref<Food> food) {
  if (transitioning_) return;
  toward_ = toward;
  StartRoutine(Zoom(type, toward, true, food));
}

void StationManager::TransitionToPreviousStation() {
  if (transitioning_) return;
  StationType type = previous_ ? previous_->type : StationType::FoodPreparation;
  Ref<TrayManager> tray = Game::Instance()->trayManager;
  // The food goes to the tray before the zoom starts, while station_ is still the one being left.
  for (const Ref<Food>& food : Food::Below(station_->Owner())) tray->ThrowFood(*food);
  StartRoutine(Zoom(type, toward_, false, nullptr));
}

Routine StationManager::Fade(float from, float to, float zoomFrom, float zoomTo) {
  constexpr float kSeconds = 0.28f;
  for (float time = 0; time < kSeconds; co_await NextFrame()) {
    // Cutting the time off at kSeconds makes the last pass use a share of exactly 1, so fade and
    // zoom end on their final values whatever the frame rate.
    time = std::min(time + Time::DeltaTime(), kSeconds);
    float share = SmoothStep(0, 1, time / kSeconds);
    Game::Instance()->guiManager->SetFade(fadeColor_, Lerp(from, to, share));
    Game::Instance()->cameraManager->Zoom(Lerp(zoomFrom, zoomTo, share), toward_);
  }
}

Routine StationManager::Zoom(StationType type, Vector2 toward, bool zoomIn, Ref<Food> food) {
  transitioning_ = true;
  fadeColor_ = GetStation(type)->color;
  RoradeVoriz::Instance()->Deactivate();
  Game::Play(Sound::Zoom, zoomIn ? 1 : 0.8f);
  co_await Fade(0, 1, 1, zoomIn ? 2.2f : 0.7f);
  // Select refuses to work while transitioning_ is set. Nothing waits between these lines, so no
  // frame sees the flag lowered.
  transitioning_ = false;
  Select(type, false);
  transitioning_ = true;
  toward_ = zoomIn ? station_->Owner().Position().XY() : toward;
  // Has to follow Select, as station_ is the new station only from then on.
  if (food) station_->ReceiveFood(*food, station_->SpawnPoint());
  co_await Fade(1, 0, zoomIn ? 0.75f : 1.8f, 1);
  // Kept for the way back, when TransitionToPreviousStation zooms around the same point.
  toward_ = toward;
  RoradeVoriz::Instance()->Reactivate();
  transitioning_ = false;
}

// --- Sliding

Ref<Touchable> StationManager::TakeTouch(Vector2) {
  slid_ = 0;
  return station_ && station_->setupType == StationSetupType::MainStation ? this : nullptr;
}

void StationManager::MoveTouch(Vector2 from, Vector2 to) {
  slid_ -= to.x - from.x;
  // Below 0.3 the view stays still, so a tap does not jog it. Beyond that tanh makes the pull ever
  // stiffer: 1.5 moves the view about 1.2, and it cannot pass 4.
  if (std::abs(slid_) > 0.3f) Game::Instance()->cameraManager->SlideTo(4 * std::tanh(slid_ / 5));
}

void StationManager::EndTouch(Vector2) {
  Game::Instance()->cameraManager->SlideTo(0);
  // slid_ grows as the finger goes left, so drawing the view leftwards leads to the station on the
  // right.
  if (std::abs(slid_) > 1.5f) SelectStationWithDeltaIndex(slid_ > 0 ? 1 : -1);
}

}  // namespace RollmiraFlat
