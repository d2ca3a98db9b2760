/*
 * Keeps for one visit which world is to be opened and with which photo, and makes the shared
 * ApplicationData when it is first needed.
 */
#include "modules/Jiggum/game/GameState.h"

#include "engine/core/Fields.h"
#include "modules/Jiggum/saves/FilePaths.h"

using namespace engine;

namespace Jiggum {

void GameState::PrepareLoadWorld(int64_t id) {
  currentWorldId = id;
  openWorldState_ = OpenWorldState::LoadWorld;
}
void GameState::PrepareNewWorld(int64_t id) {
  currentWorldId = id;
  openWorldState_ = OpenWorldState::NewWorld;
}
void GameState::PrepareLatestWorldWithPhoto(const Ref<Texture>& photo) {
  // No world is chosen by id here; the state alone asks for the latest.
  currentWorldId = -1;
  openWorldState_ = OpenWorldState::LatestWorldWithPhoto;
  photoToPlace_ = photo;
}
bool GameState::ShouldLoadLatestWorld() {
  return openWorldState_ == OpenWorldState::LatestWorld ||
         openWorldState_ == OpenWorldState::LatestWorldWithPhoto;
}

ApplicationData& GameState::GetApplicationData() {
  if (!*applicationData_) {
    // Has to come before ApplicationData is made from its path.
    SavedWorlds::MoveFromOldPlaces();
    applicationData_ = std::make_shared<ApplicationData>(FilePaths::ApplicationDataPath());
  }
  return **applicationData_;
}

void ActivationCountLimiter::Fields(FieldVisitor& f) {
  f("m_CounterName", m_CounterName), f("m_ActivationLimit", m_ActivationLimit);
}
// With a limit of 5, the counter goes from 0 to 5 over five starts, and the sixth hides the
// object. Objects with the same counter name share these starts; an empty name means no limit.
void ActivationCountLimiter::OnStart() {
  if (m_CounterName.empty()) return;
  if (GameState::GetCounterValue(m_CounterName) < m_ActivationLimit)
    GameState::IncrementCounter(m_CounterName);
  else
    Owner().SetActive(false);
}

}  // namespace Jiggum
