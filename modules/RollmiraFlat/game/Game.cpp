/*
 * Turns touches into calls on Touchable objects, and plays sounds and handles the back key for the
 * whole restaurant. A finger that comes down gets a holder, stored in its UserData, and Follow
 * then sends that holder every move until the finger lifts. The first finger on a holder moves it
 * and later ones turn it. touches_ must be set before any of this, because the searches for
 * holders go through it.
 */
#include "modules/RollmiraFlat/game/Game.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "framework/mirelaudio/AudioManager.h"
#include "modules/RollmiraFlat/customers/CharacterManager.h"
#include "modules/RollmiraFlat/food/FoodManager.h"
#include "modules/RollmiraFlat/game/CameraManager.h"
#include "modules/RollmiraFlat/game/GUIManager.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"
#include "modules/RollmiraFlat/stations/StationManager.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"
#include "toolkit/visit/BackKey.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace RollmiraFlat {

// The numbers have to match the Sound enum in the header, since both stand for a place in the
// scene's list of sounds.
std::span<const EnumName> EnumNames(Sound) {
  static constexpr EnumName names[] = {
      {"Take", 0},  {"Place", 1},   {"Cut", 2},     {"Pour", 3},   {"Serve", 4}, {"Munch", 5},  {"Like", 6},
      {"Love", 7},  {"Dislike", 8}, {"Hate", 9},    {"Hot", 10},   {"Fire", 11}, {"Hello", 12}, {"Bye", 13},
      {"Poke", 14}, {"Roll", 15},   {"Rolled", 16}, {"Slide", 17}, {"Zoom", 18}, {"Tray", 19},  {"Trash", 20},
      {"Plop", 21}, {"Bell", 22},   {"Snore", 23},  {"Plate", 24}, {"Noise", 25}};
  return names;
}

void Game::Fields(FieldVisitor& f) {
  f("cameraManager", cameraManager), f("stationManager", stationManager), f("foodManager", foodManager),
      f("guiManager", guiManager), f("particleEffectsManager", particleEffectsManager),
      f("characterManager", characterManager), f("trayManager", trayManager), f("sounds", sounds);
}

void Game::Setup() { Toolkit::BackKey::For(*this, &Game::OnBackKey); }
void Game::LateSetup() { RoradeVoriz::Instance()->AddTouchDelegate({this, &Game::OnTouch}, 0); }

void Game::Play(Sound sound, float pitch, float volume) {
  Ref<Game> game = Instance();
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  size_t index = static_cast<size_t>(sound);
  // Without a game or an audio manager, or with a list too short for this sound, it stays silent,
  // so callers needn't check.
  if (!game || !audio || index >= game->sounds.size()) return;
  if (Ref<MirelAudio::AudioPlayer> player = audio->Play(game->sounds[index])) {
    player->Source().SetPitch(pitch);
    player->SetVolume(volume);
  }
}

void Game::OnBackKey() {
  // While the view changes stations the key is ignored. Otherwise a substation goes back to the
  // one before it, the door leaves for home, and any other station moves one to the left in the
  // order.
  if (stationManager->IsTransitioning()) return;
  if (guiManager->DismissPhoto()) return;
  const Station& station = *stationManager->Selected();
  if (station.setupType == StationSetupType::SubStation) return guiManager->PressBackButton();
  if (station.type == StationType::Door) return guiManager->ExitFromContent();
  stationManager->SelectStationWithDeltaIndex(-1);
}

// --- Fingers

static Vector2 InWorld(Vector2 screen) {
  // The camera stands at z = -10, so a depth of 10 lands on the plane z = 0.
  return Camera::Main()->ScreenToWorld({screen.x, screen.y, 10}).XY();
}

void Game::OnTouch(const Toolkit::TouchList& touches) {
  // Kept beyond this call, since PassTouch looks fingers up in it too.
  touches_ = touches;
  for (STTouch* touch : touches) {
    if (touch->State == STTouchState::Press) Press(*touch);
    // A finger that just came down is followed in the same frame, so its holder gets a first
    // MoveTouch right after TakeTouch.
    Follow(*touch);
  }
}

void Game::Press(STTouch& touch) {
  finger_ = InWorld(touch.Position);
  Ref<EventSystem> events = EventSystem::Current();
  // Fingers on the interface get no holder, and Follow skips them from then on.
  if (events && events->IsPointerOverObject(touch.Index)) return;
  // Comes before the search: while something held can turn, a new finger anywhere joins it and
  // takes nothing of its own.
  Ref<Touchable> turned = WhoTurns();
  touch.UserData = turned ? turned : FindTaker(finger_);
}

static float AngleOf(Vector2 way) { return std::atan2(way.y, way.x) * kRadToDeg; }

// The first finger moves it; others turn it.
void Game::Follow(STTouch& touch) {
  Ref<Touchable> holder = touch.UserData.As<Touchable>();
  if (!holder) return;
  Vector2 from = InWorld(touch.PrevPosition), to = finger_ = InWorld(touch.Position);
  // Turning goes around the holder's own position, not the point between the fingers. From (1, 0)
  // to (0, 2) beside it makes a quarter turn and a growth of 2. Nearer than 0.1 the ratio would
  // leap, so the size stays.
  if (FirstFingerOf(*holder) != &touch) {
    Vector2 middle = holder->Owner().Position().XY();
    float length = (from - middle).Length();
    holder->Turn(DeltaAngle(AngleOf(from - middle), AngleOf(to - middle)),
                 length > 0.1f ? (to - middle).Length() / length : 1);
  } else {
    holder->MoveTouch(from, to);
    // MoveTouch may have passed the finger on, so the holder is read again and EndTouch reaches
    // the new one. If nobody took it, there is nothing to end.
    if (!touch.Ended() || !(holder = touch.UserData.As<Touchable>())) return;
    // The other fingers let go too; otherwise the next one would count as the first and go on
    // moving a thing that was already put down.
    for (STTouch* other : touches_)
      if (other->UserData == touch.UserData && other != &touch) other->UserData = nullptr;
    holder->EndTouch(to);
  }
  if (touch.Ended()) touch.UserData = nullptr;
}

STTouch* Game::FirstFingerOf(const Touchable& one) const {
  // First means earliest in the touch list. A null result also tells FindTaker that nobody holds
  // this one.
  auto found = std::find_if(touches_.begin(), touches_.end(),
                            [&](const STTouch* touch) { return touch->UserData.Target() == &one; });
  return found == touches_.end() ? nullptr : *found;
}

Ref<Touchable> Game::WhoTurns() const {
  for (const STTouch* touch : touches_)
    if (Ref<Touchable> holder = touch->UserData.As<Touchable>(); holder && holder->CanTurn()) return holder;
  return nullptr;
}

Ref<Touchable> Game::FindTaker(Vector2 at) const {
  std::vector<Ref<Touchable>> all = World::FindAll<Touchable>();
  // Highest order first; equals keep the order in which the world lists them.
  std::stable_sort(all.begin(), all.end(),
                   [](const auto& a, const auto& b) { return a->TouchOrder() > b->TouchOrder(); });
  for (const Ref<Touchable>& one : all) {
    // What a finger already holds can't be taken by a second one.
    if (FirstFingerOf(*one)) continue;
    // TakeTouch may already push and play a sound, so the search stops at the first that accepts.
    if (Ref<Touchable> taker = one->TakeTouch(at)) return taker;
  }
  return nullptr;
}

void Game::PassTouch(const Touchable& from, Touchable& to, Vector2 at) {
  STTouch* touch = FirstFingerOf(from);
  // If the receiver refuses, the finger is left holding nothing.
  if (touch) touch->UserData = to.TakeTouch(at);
}

}  // namespace RollmiraFlat
