/*
 * Runs the kitchen as a room with physics of its own and a layout that is remembered. Setup
 * replaces the global 2D physics and the fixed time step, and Unsetup puts the former values back.
 * LateSetup starts a routine that fills the play area from the saved layout or, failing that, from
 * a starting one. OnRoomExit saves the layout in a static value, so it outlasts this object.
 */
#include "modules/Creakhall/kitchen/Kitchen.h"

#include <optional>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/lobby/Lobby.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

using namespace engine;

namespace Creakhall {

// As it was left. Who comes by the lobby finds it tidied up.
static Toolkit::PerVisit<std::optional<Kitchen::Layout>> playerSavedNodeStructure;

void Kitchen::Fields(FieldVisitor& f) {
  Room::Fields(f);
  f("toysManager", toysManager), f("tentaclesManager", tentaclesManager), f("nodesManager", nodesManager);
  f("bigMonster", bigMonster), f("suctioningVacuum", suctioningVacuum), f("blowingVacuum", blowingVacuum);
  f("toyDispenser", toyDispenser), f("roomColliders", roomColliders), f("stickyParticles", stickyParticles);
  f("slimeSplatParticles", slimeSplatParticles), f("blowAreaEffectors", blowAreaEffectors);
  f("kitchenMusicAudioMarkerData", kitchenMusicAudioMarkerData);
  f("startingNodeStructures", startingNodeStructures);
}

void Kitchen::Setup() {
  Room::Setup();
  PhysicsSettings2D& physics = PhysicsSettings2D::Current();
  // A copy, taken before the lines below change the shared settings.
  otherPhysics_ = physics;
  otherStep_ = Time::FixedDeltaTime();
  // Five times 9.81, paired with a step of 1/120 below.
  physics.gravity = {0, -49.05f};
  physics.velocityThreshold = 2;
  physics.maxRotationSpeed = 15;
  Time::SetFixedDeltaTime(1 / 120.0f);
  if (const Ref<MusicPlayer> music = MusicPlayer::Instance())
    music->SetAudioMarkerData(kitchenMusicAudioMarkerData);
}

void Kitchen::Unsetup() {
  // A step still at 0 means that Setup stored nothing, and restoring would write empty defaults.
  if (otherStep_ == 0) return;
  PhysicsSettings2D::Current() = otherPhysics_;
  Time::SetFixedDeltaTime(otherStep_);
}

void Kitchen::LateSetup() { StartRoutine(LayOut()); }

// Everybody has to be ready.
Routine Kitchen::LayOut() {
  co_await NextFrame();
  co_await NextFrame();
  // The exchange uses up the lobby visit, so the next layout saved is not thrown away as well.
  if (std::exchange(*Lobby::hasVisitedLobby, false)) playerSavedNodeStructure->reset();
  LoadNodeStructure();
}

// One is drawn for each run of the app.
const Kitchen::Layout* Kitchen::GetStartingLayout() const {
  static int drawn = -1;
  const int count = static_cast<int>(startingNodeStructures.size());
  if (count == 0) return nullptr;
  if (drawn < 0) drawn = Random::Range(0, count);
  // The remainder keeps the drawn number within the list if its length differs: 4 drawn and 3
  // structures give number 1.
  return &startingNodeStructures[static_cast<size_t>(drawn % count)]->nodeStructure;
}

void Kitchen::LoadNodeStructure() {
  const Layout* layout = *playerSavedNodeStructure ? &**playerSavedNodeStructure : GetStartingLayout();
  if (!layout) return;
  // Cleared only when there is a layout to load, and before it is loaded, so that nothing stands
  // there twice.
  nodesManager->CleanPlayArea();
  toyDispenser->CleanPlayArea();
  SerializedKitchenNodeStructure::Load(*this, *layout);
}

void Kitchen::OnRoomExit() {
  Room::OnRoomExit();
  playerSavedNodeStructure = SerializedKitchenNodeStructure::Save(*this);
}

}  // namespace Creakhall
