/*
 * Runs the station as a chain of states: Tick adds to one timer and does what the current state
 * needs, and Enter sets that timer back to zero. A change of partner goes from Idle through
 * SwitchingTargetOut and SwitchingTargetIn back to Idle. A pulled lever only leaves a flag; Idle
 * picks it up, PerformCrossBreed settles the outcome, and CameraPan leads to Revealing, the last
 * state. The outcome is either a new plant that walks out or a seed, for which the machine calls
 * CheckEvolution.
 */
#include "modules/Greenvat/stations/crossbreed/CrossBreedController.h"

#include <algorithm>
#include <utility>

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/character/CutSceneLocomotion.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/game/Tracking.h"
#include "modules/Greenvat/stations/crossbreed/CharacterCrossBreedController.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace Greenvat {

static constexpr int kGrumpy = 0, kMischievous = 1;
static constexpr int32_t kCoconut = 26;

void CrossBreedController::Fields(FieldVisitor& f) {
  WorkStationController::Fields(f);
  f("machineHandler", machineHandler), f("crossBreedCharacterAttachPoint", crossBreedCharacterAttachPoint),
      f("cameraWalkingTarget", cameraWalkingTarget), f("revealWalkingSpline", revealWalkingSpline);
  f("cameraPanTime", cameraPanTime), f("characterRevealDelay", characterRevealDelay),
      f("revealDelay", revealDelay), f("revealWalkTime", revealWalkTime),
      f("cameraZoomOutTime", cameraZoomOutTime), f("bottledSize", bottledSize), f("song", song);
  f("currentBottle", currentBottle), f("crossBreedBottle", crossBreedBottle), f("bottleFits", bottleFits);
}

CrossBreedController& CrossBreedController::Station() {
  // Only for use while this station is the running scene: the cast throws when the controller is
  // of another kind.
  return dynamic_cast<CrossBreedController&>(*SceneController::Instance());
}

void CrossBreedController::Enter(State state) {
  curState_ = state;
  stateTimer_ = 0;
}

// --- The two in their bottles

Ref<CharacterPlant> CrossBreedController::Bottled(const PlantSaveData& plant, const SceneObject& place,
                                                  const CrossBreedContainer& bottle) const {
  Ref<CharacterPlant> made = CharacterPlant::Make(plant, place.Position());
  made->size = bottledSize;
  // Comes before the fits, since one of them may switch the mask off; a species without a fit
  // keeps it on.
  bottle.SetTopMaskEnabled(true);
  for (const BottleFit& fit : bottleFits)
    if (std::ranges::count(fit.types, plant.baseType)) made->Owner().Add<BottleFitter>()->Fit(fit, bottle);
  // SwitchIn and SinkPlant write the position themselves.
  made->Movement().ignoreMovementAndCollision = true;
  made->SetCharacterSceneController(std::make_unique<CharacterCrossBreedController>());
  return made;
}

// Once the machine has run, it is the one who comes out of the garden's earth.
void CrossBreedController::SetCurrentPlant(const PlantSaveData& plant) {
  // Until the machine starts, the plant goes into the bottle. Later it is put at the end of the
  // walk and gets its touch locomotion at once.
  if (IsSelectingPlant()) return ReplacePlant(Bottled(plant, *currentCharacterAttachPoint, *currentBottle));
  ReplacePlant(CharacterPlant::Make(plant, revealWalkingSpline->GetPoint(0.9999f)));
  OnRevealWalkComplete();
}

void CrossBreedController::SetCrossBreedPlant(int32_t type) {
  if (crossBreedPlant) Destroy(&crossBreedPlant->Owner());
  const int32_t id = Game().Data().GetOrCreatePlantIDForType(type);
  crossBreedPlant =
      Bottled(*Game().Data().GetDataForPlantId(id), *crossBreedCharacterAttachPoint, *crossBreedBottle);
  if (type == kCoconut) crossBreedPlant->Movement().position.y += 0.3f;
  // Both are told, the new partner too; OnPlantSwitchIn compares addresses, so only the current
  // plant cheers.
  for (CharacterPlant* plant : {crossBreedPlant.Get(), currentPlant.Get()})
    if (const auto* its = plant->GetCharacterSceneController<CharacterCrossBreedController>())
      its->OnPlantSwitchIn(*crossBreedPlant);
  currentPlant->Reactor().React(ReactionEnum::LookRight, 0.3f, 2);
  nextPlantReaction_ = Random::Range(2.0f, 10.0f);
}

void CrossBreedController::ChangeCrossBreedPlant(int32_t type) {
  // A request during a switch or after the machine has started is dropped, not kept for later.
  if (curState_ != State::Idle) return;
  targetType_ = type;
  if (crossBreedPlant)
    crossBreedPlant->GetCharacterSceneController<CharacterCrossBreedController>()->OnPlantSwitchOut(
        *crossBreedPlant);
  Enter(State::SwitchingTargetOut);
}

void CrossBreedController::ToggleCrossBreedPlant() {
  if (crossBreedPlant)
    ChangeCrossBreedPlant(Game().Plants().GetNextPlantType(crossBreedPlant->Species().type));
}

// --- Each frame

void CrossBreedController::Tick() {
  const float seconds = Time::DeltaTime();
  stateTimer_ += seconds;
  switch (curState_) {
    case State::Idle:
      currentPlant->Voice().Disable();  // only the partner speaks while they wait
      Chat();
      // A pull during a change of partner is not lost: the flag stays up until Idle comes round
      // again with the new one in place.
      if (pendingCrossBreed_ && crossBreedPlant) PerformCrossBreed();
      break;
    case State::SwitchingTargetOut:
      return SwitchOut();
    case State::SwitchingTargetIn:
      return SwitchIn();
    case State::CameraPan:
      return Pan(seconds);
    case State::Revealing:
      return Reveal();
  }
}

// One looks over to the other, or greets.
void CrossBreedController::Chat() {
  if (!crossBreedPlant || (nextPlantReaction_ -= Time::DeltaTime()) > 0) return;
  nextPlantReaction_ = Random::Range(3.0f, 10.0f);
  // The partner takes about six turns in ten, and about three in ten are greetings; the rest are
  // looks across.
  const bool isPartner = Random::Value() > 0.4f, greets = Random::Value() <= 0.3f;
  CharacterPlant &plant = isPartner ? *crossBreedPlant : *currentPlant,
                 &other = isPartner ? *currentPlant : *crossBreedPlant;
  if (plant.Owner().Get<BottleFitter>()) return;  // it has no room for that
  const ReactionEnum looks = isPartner ? ReactionEnum::LookLeft : ReactionEnum::LookRight;
  plant.Reactor().LookAtThenReact(other.GetCenterPosition() + Vector3(0, 0.5f, -3),
                                  greets ? ReactionEnum::Hello : looks, 0, 0.5f, 0.8f, 2);
}

void CrossBreedController::SwitchOut() {
  const float share = stateTimer_ / SWITCH_CHAR_TIME;
  // Sinking comes before the swap, because SetCrossBreedPlant destroys the partner that is sunk
  // here.
  SinkPlant(*crossBreedPlant, *crossBreedCharacterAttachPoint, stateTimer_, 0);
  if (share <= 1) return;
  Enter(State::SwitchingTargetIn);
  SetCrossBreedPlant(targetType_);
  // Tiny at first, so that the new partner does not show at another size before SwitchIn takes
  // over its growth.
  crossBreedPlant->growth = 0.01f;
  crossBreedPlant->Place(crossBreedPlant->Movement().position);
  Sounds().PlayEffect("breedSeedToPlant", crossBreedCharacterAttachPoint->Position());
}

void CrossBreedController::SwitchIn() {
  // The first 0.08 seconds pass unused; at 0.28 the share is 0.5, and past 0.48 the change is
  // over.
  const float share = (stateTimer_ - 0.08f) / SWITCH_CHAR_TIME;
  if (share <= 0) return;
  crossBreedPlant->growth = std::max(0.01f, plantScaleUpCurve_(share));
  crossBreedPlant->Movement().position =
      crossBreedCharacterAttachPoint->Position() +
      Vector3(0, SWITCH_OUT_Y_POSITION * (1 - Clamp01(plantMoveIn_(share))), 0);
  if (share <= 1) return;
  machineHandler->Lever().DoInteractionHint();
  Enter(State::Idle);
}

// Spins, stretches and lowers a plant over 0.4 seconds, counted by since. A negative since gives
// share 0, so the plant stays in place but can already spin; 0.2 gives 0.5, halfway along the
// curves. Past 0.4 it is hidden, past 0.8 it is left alone.
void CrossBreedController::SinkPlant(CharacterPlant& plant, const SceneObject& place, float since,
                                     float spin) const {
  const float share = std::max(0.0f, since / SWITCH_CHAR_TIME);
  if (share > 2) return;  // it is gone, and the current one may be new by now
  plant.Movement().turn += spin;
  plant.Stretch({plantScaleDownCurveX_(share), plantScaleDownCurveY_(share)});
  plant.isHidden = share > 1;
  plant.Movement().position =
      place.Position() + Vector3(0, SWITCH_OUT_Y_POSITION * Clamp01(plantMoveOut_(share)), 0);
}

// --- The way down

void CrossBreedController::PerformCrossBreed() {
  pendingCrossBreed_ = false;
  const int32_t own = currentPlant->Species().type, other = crossBreedPlant->Species().type;
  // Settled before the camera moves, since it decides whether a plant is created now or a seed
  // comes out later.
  shouldEvolveByCrossBreed_ = Game().Plants().EvolutionOf(own, other) != nullptr;
  if (!shouldEvolveByCrossBreed_) {
    // Created and saved before the pan; RevealResult then needs only the id.
    resultId_ = Game().Data().CreateNewCrossBreed(currentPlant->Data().id, crossBreedPlant->Data().id);
    Game().SaveData();
  }
  currentPlant->Voice().Disable();  // the machine lets both call out
  crossBreedPlant->Voice().Disable();
  Enter(State::CameraPan);
  // Pan measures from this fixed point, so no frame builds on the one before.
  cameraFrom_ = cameraController->RestPosition();
  // A weight of 2 is passed as 0.5; from 4 on the bulge grows no more, as StartAnimation clamps.
  machineHandler->StartAnimation(currentPlant->Species().weight * 0.25f,
                                 crossBreedPlant->Species().weight * 0.25f);
}

void CrossBreedController::Pan(float seconds) {
  // The current plant starts down at 1.5 seconds, the partner at 1.2, and they turn opposite ways.
  SinkPlant(*currentPlant, *currentCharacterAttachPoint, stateTimer_ - 1.5f,
            spinSpeedCurve_(stateTimer_) * seconds);
  SinkPlant(*crossBreedPlant, *crossBreedCharacterAttachPoint, stateTimer_ - 1.2f,
            -spinSpeedCurve_(stateTimer_ / 1.1f) * seconds);
  // With a pan time of 10, second 5.6 gives 0.97, which puts the camera 27.16 below its start.
  const float share = Clamp01(CameraPanCurve(stateTimer_ / cameraPanTime));
  GetCamera().Owner().SetPosition(cameraFrom_ + Vector3(0, CAMERA_PAN_TARGET_Y_REVEAL * share, 0));
  if (stateTimer_ > cameraPanTime + characterRevealDelay) RevealResult();
}

// Only these two lead to that species: a seed comes out of the machine.
void CrossBreedController::CheckEvolution() {
  if (!shouldEvolveByCrossBreed_) return;
  // RevealResult does not replace the current plant in this case, so both species can still be
  // read here, even if the door opens late.
  const PlantBlueprint* result =
      Game().Plants().EvolutionOf(currentPlant->Species().type, crossBreedPlant->Species().type);
  if (!result) return;
  EvolutionManager& evolution = *EvolutionManager::Instance();
  EvolutionInfo info;
  info.evolvesTo = result->type;
  info.seed = result->seedType;
  evolution.Evolve(nullptr, info);
  evolution.OnSeedShouldSpawn(nullptr, machineHandler->SeedSpawnPosition(), EvoSeedSpawnType::Fart);
  evolution.SetOriginalCameraPositionOnZoomOut(cameraWalkingTarget->Position());
}

// --- The new one

void CrossBreedController::RevealResult() {
  Enter(State::Revealing);
  machineHandler->Reset();
  const std::string& name = currentPlant->Species().name;
  Tracking::SendEvent("[In-App]-Plant Crossbreeding Success",
                      {"Source A", name, "Source B", crossBreedPlant->Species().name, "Plant Name", name});
  cameraFrom_ = GetCamera().Owner().Position();
  if (shouldEvolveByCrossBreed_) return;
  // Comes first, because WalkOut is given the plant that the game then holds as current.
  Game().ChangeSavedCurrentPlant(resultId_);
  WalkOut(Game().CurrentPlant());
}

void CrossBreedController::WalkOut(const PlantSaveData& plant) {
  // Has to come first: the personality, the locomotion and the voice below belong to the new
  // plant, not to the parent.
  ReplacePlant(CharacterPlant::Make(plant, revealWalkingSpline->GetPoint(0)));
  CutsceneSubSet walk, greet;
  walk.spline = revealWalkingSpline;
  walk.delay = revealDelay;
  walk.walkingTime = revealWalkTime;
  walk.reachEndBeforeNext = true;
  walk.lookAt = &GetCamera().Owner();
  walk.lookAtWeight = 0.8f;
  const int personality = currentPlant->GetPersonality();
  greet.reaction = personality == kGrumpy        ? ReactionEnum::Puke
                   : personality == kMischievous ? ReactionEnum::Surprised
                                                 : ReactionEnum::StationLike;
  greet.reactionTime = 2;
  currentPlant->Movement().SetLocomotion(
      std::make_unique<CutSceneLocomotion>(std::make_unique<TouchLocomotion>(), std::vector{walk, greet}));
  // Silent on its way; Reveal gives the voice back after one second.
  currentPlant->Voice().Disable();
}

void CrossBreedController::Reveal() {
  if (IsPreparingSceneLoad()) return;
  static constexpr float kSilence = 1;  // before the new one is heard, and the way back is shown
  if (stateTimer_ > kSilence && !EvolutionManager::Instance()->IsEvolving()) HintAtWayBack(Time::DeltaTime());
  // What follows is for a new plant that walks out: its voice, its song and the camera's way to
  // it.
  if (shouldEvolveByCrossBreed_) return;
  if (stateTimer_ > kSilence) currentPlant->Voice().Enable();
  PlaySong();
  // The extra 0.1 second lets a frame shortly after the end still run, so that the share reaches 1
  // and the camera arrives.
  if (stateTimer_ > cameraZoomOutTime + 0.1f) return;
  GetCamera().Owner().SetPosition(
      Lerp(cameraFrom_, cameraWalkingTarget->Position(), SmoothStep(0, 1, stateTimer_ / cameraZoomOutTime)));
}

void CrossBreedController::PlaySong() {
  static constexpr float kPause = 5;
  // Asked each frame, so a song that has ended is started again as long as music is switched on.
  if (stateTimer_ < kPause || song->IsPlaying() || !Toolkit::IsMusicOn()) return;
  StopMusic();
  song->Play();
}

// At once, and once more when somebody stays for long.
void CrossBreedController::HintAtWayBack(float seconds) {
  if (hints_ > 1 || (nextHintTime_ -= seconds) > 0) return;
  ++hints_;
  nextHintTime_ = Random::Range(10.0f, 15.0f);
  // The qualifier is needed, for the overload with seconds hides the base's by name.
  SceneController::HintAtWayBack();
}

}  // namespace Greenvat
