/*
 * Plays the first tour of the room and then lets the plant drop in. ShowTutorial hides the plant
 * and queues a chain of camera visits: the plant's start, each sight, and the start again. The end
 * of the last visit calls End, which brings the plant back and starts its growth. Tick carries
 * that growth on and counts the time for the camera lock. Touches are taken by this class from
 * ShowTutorial until End.
 */
#include "modules/Greenvat/lab/TutorialManager.h"

#include <array>

#include "engine/core/Random.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

// This has to match the last key of kGrow, or the growth would stop before reaching 1.
static constexpr float kGrowSeconds = 0.7f;

TutorialManager::~TutorialManager() {
  if (playingTutorial_) TouchSystem::RemoveTouchReceiver(*this);
}

// Seen as soon as it begins, so that it never comes again.
void TutorialManager::ShowTutorial(LabController& controller, const std::vector<Ref<SceneObject>>& sights) {
  controller_ = &controller;
  sinceStart_ = 0;
  playingTutorial_ = true;
  Game().Data().SetHasSeenTutorial(true);
  TouchSystem::AddTouchReceiver(*this);
  CharacterPlant& plant = *controller.currentPlant;
  plantStartingPivot_ = SceneObject::Create("PlantStart", &controller.Root());
  plantStartingPivot_->SetPosition(plant.Movement().position + Vector3(0, 4, 0));
  // Without movement and collision the hidden plant stays where it is until End places it at the
  // pivot, 4 above its old position.
  plant.isHidden = plant.Movement().ignoreMovementAndCollision = true;

  LabCameraController& eye = controller.Eye();
  eye.QueueTemporaryCameraFollow({.transform = plantStartingPivot_, .duration = 1.2f});
  // Each station has a note of its own.
  static constexpr std::array kNotes{1.0f, 1.125f, 1.25f, 1.5f, 1.667f};
  size_t shown = 0;
  for (const Ref<SceneObject>& sight : sights) {
    LabCameraController::TemporaryFollow visit{
        .transform = sight, .duration = 0.5f, .zOffset = Random::Range(7.0f, 15.0f)};
    const Ref<LabWorkStation> station = sight->Get<LabWorkStation>();
    if (station)
      visit.onReachedTarget = [station, note = kNotes.at(shown++ % kNotes.size())] {
        Sounds().PlayEffect("labStationPresented", 0, SceneAudioHub::kOwnVolume, note);
        station->Bounce();
      };
    eye.QueueTemporaryCameraFollow(visit);
  }
  eye.QueueTemporaryCameraFollow(
      {.transform = plantStartingPivot_, .duration = 0.5f, .onComplete = [this](bool) { End(); }});
}

void TutorialManager::End() {
  Sounds().PlayEffect("plantFootstepWet");
  playingTutorial_ = false;
  TouchSystem::RemoveTouchReceiver(*this);
  CharacterPlant& plant = *controller_->currentPlant;
  plant.Place(plantStartingPivot_->Position());
  plant.isHidden = plant.Movement().ignoreMovementAndCollision = false;
  plant.Movement().ForceJumpState();
  plant.Reactor().React(ReactionEnum::Hello, 2);
  ParticleSystemHub::Play(&ParticleSystemHub::pottedPlantSegmentRemovalParticles, plant.GetCenterPosition());
  growing_ = 0;
}

void TutorialManager::Tick(float seconds) {
  sinceStart_ += seconds;
  // A negative value means that nothing is growing; End sets it to 0 to begin.
  if (growing_ < 0) return;
  growing_ += seconds;
  static const Curve kGrow("0:0.01 0.4:1.2 0.55:0.92 0.7:1");
  // The plant overshoots to 1.2, dips to 0.92 and settles at 1. It is set before the check below,
  // so the last step still gets its final size.
  controller_->currentPlant->growth = kGrow(growing_);
  if (growing_ >= kGrowSeconds) growing_ = -1;
}

}  // namespace Greenvat
