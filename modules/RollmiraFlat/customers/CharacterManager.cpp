/*
 * Keeps one customer active and brings in the next when it is asked to. The peeker borrows the
 * active customer's face to look over the table's edge at its own station.
 */
#include "modules/RollmiraFlat/customers/CharacterManager.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/stations/StationManager.h"

using namespace engine;

namespace RollmiraFlat {

void CharacterManager::LateSetup() {
  // All are hidden first; EnterRestaurant() shows the chosen one again.
  for (const Ref<Character>& character : characters) character->Owner().SetActive(false);
  characterIndex_ = static_cast<size_t>(Random::Range(0, static_cast<int>(characters.size())));
  GetActiveCharacter()->EnterRestaurant();
}

bool CharacterManager::IsAtServing() const {
  // Stricter than the customer's own answer: one who was asked to leave no longer counts, though
  // still seated.
  return GetActiveCharacter()->IsAtServing() && !GetActiveCharacter()->IsLeavingRestaurant();
}

void CharacterManager::ActivateNewCharacter() {
  // The index wraps round after the last; the list must not be empty.
  characterIndex_ = (characterIndex_ + 1) % characters.size();
  GetActiveCharacter()->EnterRestaurant();
}

// --- Over the table's edge

Ref<Touchable> Peeker::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (up_ < 0.3f || std::abs(away.x) > 1.3f || away.y < 0 || away.y > 4) return nullptr;
  peeks_ = false;  // it hides, and comes back
  untilChange_ = 1.5f;
  Game::Play(Sound::Poke, face->voicePitch);
  return this;
}

void Peeker::Tick() {
  // Away from its station it starts over, so it first shows up 1.5 seconds after the player
  // arrives.
  if (Game::Instance()->stationManager->Selected() != station) {
    up_ = 0;
    untilChange_ = 1.5f;
    peeks_ = false;
  }
  untilChange_ -= Time::DeltaTime();
  if (untilChange_ < 0) {
    peeks_ = !peeks_;
    untilChange_ = peeks_ ? Random::Range(7.f, 14.f) : Random::Range(2.f, 4.f);
    face->LookLike(*Game::Instance()->characterManager->GetActiveCharacter()->face);
    if (peeks_) jelly_.Push(4);
  }
  // It comes up slowly and ducks quickly.
  up_ = Lerp(up_, peeks_ ? 1 : 0, Share(peeks_ ? 4 : 14));
  face->Owner().SetLocalPosition(
      {0, -3.6f * (1 - up_) - 1.55f + 0.05f * static_cast<float>(std::sin(Time::Now() * 2))});
  Squash(face->Owner(), 0.95f, jelly_.Step(200, 6) * 0.4f);
}

}  // namespace RollmiraFlat
