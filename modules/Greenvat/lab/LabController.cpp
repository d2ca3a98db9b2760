/*
 * Runs the lab around the current plant and its seedlings. SetCurrentPlant builds what depends on
 * the plant: locomotion, camera target, seedlings, callbacks and touch proxy. Tick does nothing
 * until that proxy exists, and then drives proxy, seedlings and tutorial. Footsteps go from the
 * plants to the toys, and a smashed ceiling to the cistern and the camera.
 */
#include "modules/Greenvat/lab/LabController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/toys/ToyManager.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace Greenvat {

void LabController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("workStations", workStations), f("labCameraController", labCameraController), f("labCamera", labCamera),
      f("currentCharacterAttachPoint", currentCharacterAttachPoint), f("chartOpener", chartOpener),
      f("wateringCan", wateringCan), f("cistern", cistern);
}

// Gives null for a scene that belongs to no station, which SetCurrentPlant uses to tell whether
// the plant comes back from one.
LabWorkStation* LabController::WorkStationForScene(const std::string& scene) const {
  const auto found = std::ranges::find_if(
      workStations, [&](const Ref<LabWorkStation>& station) { return station->ToolScene() == scene; });
  return found == workStations.end() ? nullptr : found->Get();
}

void LabController::SetCurrentPlant(const PlantSaveData& plant) {
  // Comes first, since all that follows works on the new currentPlant.
  ReplacePlant(CharacterPlant::Make(plant, currentCharacterAttachPoint->Position()));
  auto locomotion = std::make_unique<LabLocomotion>();
  locomotion->isProxied = true;
  locomotion->shouldFollowCamera = Game().numberOfSeedlings == 0;
  currentPlant->Movement().SetLocomotion(std::move(locomotion));
  // Read but not cleared: LoadSceneInternal does that when the lab is left, so a plant exchanged
  // during the same stay gets the effect too.
  currentPlant->NurtureEffects().Add(Game().savedNurtureEffect);
  if (WorkStationForScene(Game().previousLoadedSceneName)) ZoomInOnCharacter();
  Eye().SetFixedCameraFollow(&currentPlant->Owner());
  Eye().ForceFollow();
  seedlingManager_ = std::make_unique<SeedlingManager>();
  seedlingManager_->Init(*currentPlant, Root());
  // Starts a new list, which drops the former plant and its seedlings. The current plant stands
  // first.
  allPlants_ = {currentPlant};
  allPlants_.insert(allPlants_.end(), seedlingManager_->GetSeedlings().begin(),
                    seedlingManager_->GetSeedlings().end());
  for (const Ref<CharacterPlant>& walker : allPlants_) {
    walker->KeepAboveFloor();
    walker->OnStep = {this, &LabController::OnCharacterFootstep};
  }
  // Only the current plant reports ceilings and wet places; footsteps come from the seedlings as
  // well.
  currentPlant->onCeilingSmashed = {this, &LabController::OnCeilingSmashed};
  currentPlant->onWetPlace = [](const Vector3& place) { ToyManager::Instance()->AddToyFromWetness(place); };
  plantsTouchProxy_ = std::make_unique<PlantsTouchProxy>(allPlants_);
  if (!Game().Data().HasSeenTutorial()) ShowTutorial();
}

void LabController::OnCharacterFootstep(const Vector3& foot, CharacterPlant& plant) {
  if (ToyManager::Instance()) ToyManager::Instance()->OnCharacterFootstep(foot, plant);
}

Vector3 LabController::ToyNear(const Vector3& place) const {
  // Without a toy to be found, the answer is the place asked about.
  return ToyManager::Instance()->GetClosestToy(place, 2).value_or(place);
}

void LabController::ShowTutorial() {
  std::vector<Ref<SceneObject>> sights;
  for (const Ref<LabWorkStation>& station : workStations) sights.emplace_back(&station->Owner());
  sights.emplace_back(&wateringCan->Owner());
  // Tick shows the handle again once no tutorial is playing.
  chartOpener->HideHandle();
  tutorialManager_.ShowTutorial(*this, sights);
}

// Who comes back from a station is seen from near by at first.
void LabController::ZoomInOnCharacter() const {
  const Vector3& plant = currentPlant->Movement().position;
  // Straight before the plant, 10 further along z than the camera's start: from -30 it would go to
  // -20.
  labCamera->SetPosition({plant.x, plant.y, labCamera->GetStartPosition().z + 10});
}

void LabController::Tick() {
  if (!plantsTouchProxy_) return;
  const float seconds = Time::DeltaTime();
  if ((nextMusicQueue_ -= seconds) < 0) {
    // The next wait is drawn even with the music off; the switch decides only whether this snippet
    // sounds.
    nextMusicQueue_ = Random::Range(MIN_TIME_BETWEEN_MUSIC_SNIPPETS, MAX_TIME_BETWEEN_MUSIC_SNIPPETS);
    if (Toolkit::IsMusicOn()) Sounds().PlayEffect("musicSnippet");
  }
  plantsTouchProxy_->Tick();
  vicinityGraph_.Tick();
  seedlingManager_->Tick(seconds);
  tutorialManager_.Tick(seconds);
  // Copied after the tutorial's tick, so the lock follows its state of this same frame, both on
  // and off.
  Eye().locksPan = tutorialManager_.IsLockingCameraPan();
  if (!tutorialManager_.IsPlayingTutorial()) chartOpener->ShowHandle();
}

void LabController::Forget(const CharacterPlant& plant) {
  // Compares addresses, and takes the plant off this list without destroying it.
  std::erase_if(allPlants_, [&](const Ref<CharacterPlant>& other) { return other.Get() == &plant; });
}

bool LabController::PlantHasTouch() const {
  return std::ranges::any_of(allPlants_, [](const auto& plant) { return plant->HasTouch(); });
}

void LabController::OnCeilingSmashed() {
  cistern->CeilingSmashed();
  labCamera->StartCameraShake(10, currentPlant->Movement().velocity.XY());
}

void LabController::ShakeCamera(float amount, const Vector3& direction) {
  // A shake that is under way is left to finish; the one for a smashed ceiling starts without
  // asking.
  if (!labCamera->IsShaking()) labCamera->StartCameraShake(amount, direction.XY());
}

void LabController::HandToCamera(Toolkit::STTouch& touch) const {
  // The camera is asked first and may decline; the touch is then left as it was handed in.
  if (Eye().ShouldReceiveTouch(touch)) Eye().ReceiveTouch(touch);
}

}  // namespace Greenvat
