/*
 * Hands the saved mixes to the monster, the balloon rail and the flask when the room loads, and
 * collects them again for saving. LoadData may also start the table introduction, which then
 * advances through its states in Tick: it waits for the camera, then lets the containers in along
 * a curve. The two Explode methods spread one strength over the props of their area.
 */
#include "modules/Creakhall/laboratory/Laboratory.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"

using namespace engine;

namespace Creakhall {

// --- Its sub-components

void LaboratoryIntroductionController::Fields(FieldVisitor& f) {
  f("containers", containers), f("animationTriggerCurve", animationTriggerCurve);
  f("triggerWaveTimer", triggerWaveTimer);
}

void LaboratoryIntroductionController::Tick() {
  static constexpr float kLongestFrame = 1 / 15.0f;
  const Laboratory& lab = Laboratory::Here();
  // A long frame counts as 1/15 s at most for the wave; the table introduction below gets the full
  // frame time.
  const float seconds = std::min(Time::DeltaTime(), kLongestFrame);
  // The timer has to be above 0 before the subtraction, so the wave comes once, in the frame that
  // crosses 0. A triggerWaveTimer of 0 means no wave.
  if (triggerWaveTimer_ > 0 && (triggerWaveTimer_ -= seconds) <= 0) lab.labMonster->monsterAnimator.Wave();
  if (state_ == State::WaitingForPanToEnd && lab.cameraController->CameraTimeIsOne()) {
    state_ = State::IntroducingTable;
    introductionAnimationTime_ = 0;
  } else if (state_ == State::IntroducingTable) {
    IntroduceTable(Time::DeltaTime());
  }
}

// One a frame at most.
void LaboratoryIntroductionController::IntroduceTable(float seconds) {
  introductionAnimationTime_ += seconds;
  // Container i waits for the share i / last. With four containers these are 0, 1/3, 2/3 and 1,
  // and the default curve passes 1/3 after about 0.52 s. The comparison is strict, so the curve
  // must rise above 1 for the last one, hence its end at 1.1. The lower limit of 1 avoids dividing
  // by 0 for a single container.
  const float last = std::max(1.0f, static_cast<float>(containers.size()) - 1);
  if (containerTriggerIndex_ < containers.size() &&
      animationTriggerCurve(introductionAnimationTime_) > static_cast<float>(containerTriggerIndex_) / last)
    containers[containerTriggerIndex_++]->PlayIntro();
  if (containerTriggerIndex_ == containers.size()) state_ = State::None;
}

void LabThrowingAreaController::Explode(float strength) const {
  static constexpr float kDegrees = 500;  // a second
  for (const Ref<SimpleTransformation>& one : simpleTransformations) one->Play();
  for (const Ref<SimpleRotateInteractible>& one : simpleRotations) one->ApplyVelocity(strength * kDegrees);
}

void LabTableAreaController::Explode(float strength) const {
  const float last = std::max(1.0f, static_cast<float>(vialSpawners.size()) - 1);
  // Strength falls evenly to a fifth along the row: five spawners at strength 1 get 1, 0.8, 0.6,
  // 0.4 and 0.2.
  for (size_t i = 0; i < vialSpawners.size(); ++i)
    vialSpawners[i]->Explode(strength * (1 - 0.8f * static_cast<float>(i) / last));
  Laboratory::Here().liquidTube->Explode(Clamp01(strength));
}

// --- The room

void Laboratory::Init() {
  InitSubComponent(labIntroductionController);
  InitSubComponent(throwingAreaController);
  InitSubComponent(tableAreaController);
}

void Laboratory::Fields(FieldVisitor& f) {
  Room::Fields(f);
  f("mixingController", mixingController), f("flaskReactionController", flaskReactionController);
  f("labLightingController", labLightingController), f("colorSets", colorSets), f("flash", flash);
  f("labMonster", labMonster), f("mainFlask", mainFlask), f("mixPanel", mixPanel);
  f("shootablePool", shootablePool), f("liquidTube", liquidTube), f("suctionTube", suctionTube);
  f("mixLiquidButton", mixLiquidButton), f("deleteLiquidButton", deleteLiquidButton);
  f("tableTransform", tableTransform), f("floorTransform", floorTransform), f("vialManager", vialManager);
  f("labIntroductionController", labIntroductionController);
  f("throwingAreaController", throwingAreaController), f("tableAreaController", tableAreaController);
  f("appearLocations", appearLocations), f("particleEffects", particleEffects);
  f("vialHolderCillider", vialHolderCillider), f("particlesHub", particlesHub);
}

void Laboratory::Setup() {
  Room::Setup();
  touchController->interactionPlanePosition = mainFlask->Owner().Position() + Vector3(0, 0, 0.2f);
}

void Laboratory::LoadData() {
  const LabSaveData& saved = ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>();
  mixingController->LoadMixOnMonster(saved.GetLastAppliedMix());
  shootablePool->SetBalloonsOnRail(saved.GetSavedMixes());
  mainFlask->LoadLabMix(saved.GetFlaskMix());
  // This only sets the state; no container moves until Tick finds the camera at the end of its
  // pan.
  if (saved.IsDoingTableTutorial) labIntroductionController.DoIntroduction();
  Log::Info("[Laboratory] The monster looks like " + saved.GetLastAppliedMix().ToString());
}

void Laboratory::UpdateSaveData() {
  ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>().UpdateMixesInfo(
      mixingController->GetLastAppliedMix(), mainFlask->GetLabMix(), shootablePool->GetOnRailBalloonMixes());
}

void Laboratory::Save() {
  // Comes first, so that the room's save data holds the present mixes when SaveData is called.
  UpdateSaveData();
  Game::Instance()->SaveData();
}

}  // namespace Creakhall
