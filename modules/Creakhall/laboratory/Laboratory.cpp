#include "modules/Creakhall/laboratory/Laboratory.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"

using namespace engine;

namespace Creakhall {

void LaboratoryIntroductionController::Tick() {
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  if (next_ < containers.size() && time_ > secondsBetween * static_cast<float>(next_))
    containers[next_++]->PlayIntro();
  if (waveTimer_ > 0 && (waveTimer_ -= seconds) <= 0) Laboratory::Here().labMonster->monsterAnimator.Wave();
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
}

void Laboratory::Setup() {
  Room::Setup();
  touchController->interactionPlanePosition = mainFlask->Owner().Position() + Vector3(0, 0, 0.2f);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &Laboratory::OnTouch}, STTouchPriority::MAX);
}

void Laboratory::OnTouch(const Toolkit::TouchList& touches) {
  if (!touches.empty()) lastTouchTime_ = Time::Now();
}

void Laboratory::ExplodeTable(float strength) {
  for (const Ref<LabBaseIngredientContainer>& container : labIntroductionController.containers)
    container->Explode(strength);
  liquidTube->Explode(strength);
}

void Laboratory::LoadData() {
  const LabSaveData& saved = ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>();
  mixingController->LoadMixOnMonster(saved.GetLastAppliedMix());
  shootablePool->SetBalloonsOnRail(saved.GetSavedMixes());
  mainFlask->LoadLabMix(saved.GetFlaskMix());
  Log::Info("[Laboratory] The monster looks like " + saved.GetLastAppliedMix().ToString());
}

void Laboratory::UpdateSaveData() {
  ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>().UpdateMixesInfo(
      mixingController->GetLastAppliedMix(), mainFlask->GetLabMix(), shootablePool->GetOnRailBalloonMixes());
}

}  // namespace Creakhall
