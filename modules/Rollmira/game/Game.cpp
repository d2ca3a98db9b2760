#include "modules/Rollmira/game/Game.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/stations/Station.h"

using namespace engine;
using Toolkit::STTouch;

namespace Rollmira {

void Game::Fields(FieldVisitor& f) {
  f("stationManager", stationManager), f("characterManager", characterManager), f("sounds", sounds),
      f("photoFrame", photoFrame), f("controls", controls);
  f.Operation("NavigateToProject", this, &Game::NavigateToProject);
  f.Operation("TakePhoto", this, &Game::TakePhoto);
}

void Game::Setup() {
  photoFrame->willTake.Add([this] { ShowControls(false); });
  photoFrame->didClose.Add([this] { ShowControls(true); });
}

void Game::ShowControls(bool show) {
  for (const Ref<Pictures::Popup>& control : controls) control->Show(show);
}

void Game::TakePhoto() {
  if (!photoFrame->IsBusy()) photoFrame->Take();
}

void Game::NavigateToProject() {
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance())
    navigator->TryNavigateToProject();
}

void Game::Play(Sound sound, float pitch) {
  Ref<Game> game = Instance();
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  size_t index = static_cast<size_t>(sound);
  if (!game || !audio || index >= game->sounds.size()) return;
  if (Ref<MirelAudio::AudioPlayer> player = audio->Play(game->sounds[index]))
    player->Source().SetPitch(pitch);
}

void Game::Tick() {
  active_.clear();
  touches_.Update(active_, true);
  for (STTouch* touch : active_) Route(*touch);
}

static Vector2 InWorld(Vector2 screen) {
  return Camera::Main()->ScreenToWorld({screen.x, screen.y, 10}).XY();
}

void Game::Route(STTouch& touch) {
  finger_ = InWorld(touch.Position);
  Ref<EventSystem> events = EventSystem::Current();
  bool forScreen = photoFrame->IsBusy() || (events && events->IsPointerOverObject(touch.Index));
  if (touch.State == Toolkit::STTouchState::Press && !forScreen) touch.UserData = FindTaker(finger_);
  Ref<Touchable> holder = touch.UserData.As<Touchable>();
  if (!holder) return;
  holder->MoveTouch(InWorld(touch.PrevPosition), finger_);
  if (touch.Ended()) holder->EndTouch(finger_);
}

bool Game::IsHeld(const Touchable& one) const {
  return std::any_of(active_.begin(), active_.end(),
                     [&](const STTouch* touch) { return touch->UserData.Target() == &one; });
}

Ref<Touchable> Game::FindTaker(Vector2 at) const {
  std::vector<Ref<Touchable>> all = World::FindAll<Touchable>();
  std::stable_sort(all.begin(), all.end(),
                   [](const auto& a, const auto& b) { return a->TouchOrder() > b->TouchOrder(); });
  for (const Ref<Touchable>& one : all) {
    if (IsHeld(*one)) continue;
    if (Ref<Touchable> taker = one->TakeTouch(at)) return taker;
  }
  return nullptr;
}

}  // namespace Rollmira
