/*
 * Keeps the progress on disk while scenes come and go. Each scene loads its own copy at the start,
 * and saves it at intervals, on pause and before it leaves; the statics carry over what the next
 * scene has to know but the file doesn't hold. Once a transition is accepted, the scene's own
 * frame work stops and further transitions are ignored.
 */
#include "modules/Greenvat/shell/SceneController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Scenes.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/visit/BackKey.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Greenvat {

static constexpr float kSaveInterval = 120;
static constexpr const char* kDeleteProgress = "greenvat_delete_plants_progress";

void SceneController::Fields(FieldVisitor& f) {
  PaintedToy::Fields(f);
  f("m_PlantHub", m_PlantHub), f("m_AudioHub", m_AudioHub), f("m_Music", m_Music);
  f.Operation("TransitionBack", this, &SceneController::TransitionBack);
}

void SceneController::ClearStatics() {
  previousLoadedSceneName.clear();
  savedNurtureEffect = NurtureEffectType::None;
  numberOfSeedlings = seedlingParent = 0;
  openWithEvolvedPlant = false;
}

void SceneController::OnStart() {
  Toolkit::Visit::AtEnd(&SceneController::ClearStatics);
  Toolkit::BackKey::For(*this, &SceneController::OnBackKey);
  data_ = std::make_unique<ApplicationDataManager>(
      *m_PlantHub, Application::Where().data + "/Greenvat/application/application.data");
  // Needs data_, so it comes after the loading.
  CheckResetData();
  FollowMusicSwitch();
}

// The music switch may have changed while the toy was away, so it is read again on return.
void SceneController::OnPause(bool paused) { paused ? void(SaveData()) : FollowMusicSwitch(); }

void SceneController::FollowMusicSwitch() {
  if (!m_Music) return;
  if (!Toolkit::IsMusicOn())
    m_Music->Stop();
  else if (!m_Music->IsPlaying())
    m_Music->Play();
}

// Parents have asked to start over. The wish is kept until the fresh start is on disk.
void SceneController::CheckResetData() {
  if (!Preferences::GetInt(kDeleteProgress)) return;
  data_->SetDefaults();
  ClearStatics();
  // If the save fails, the wish stays set and the next scene to start tries again.
  if (SaveData()) Preferences::SetInt(kDeleteProgress, 0);
}

void SceneController::OnFrame() {
  if (!isPreparingSceneLoad_) PaintedToy::OnFrame();
  if ((sinceSave_ += Time::DeltaTime()) > kSaveInterval) SaveData();
}

bool SceneController::SaveData() {
  // Set back before the attempt, so a failed save is tried again after the full interval and not
  // in every frame.
  sinceSave_ = 0;
  try {
    if (data_) data_->SaveData();
    return true;
  } catch (const std::exception& problem) {
    Log::Error(std::string("[Greenvat] The plants can't be saved now: ") + problem.what());
    return false;
  }
}

void SceneController::TransitionTo(const std::string& scene) {
  if (isPreparingSceneLoad_) return;
  SaveData();  // the next scene reads it
  // When the visit refuses, nothing has changed but the save, and this scene goes on as before.
  if (!Toolkit::Visit::TryGoTo(scene)) return;
  isPreparingSceneLoad_ = true;
  previousLoadedSceneName = Owner().GetScene()->name;
}

const PlantSaveData& SceneController::CurrentPlant() const {
  // Without data for the current id, the first species of the hub stands in, and its entry is made
  // if need be. The hub must therefore list at least one plant.
  if (const PlantSaveData* plant = data_->GetDataForPlantId(data_->GetCurrentPlantId())) return *plant;
  return *data_->GetDataForPlantId(data_->GetOrCreatePlantIDForType(m_PlantHub->Plants().at(0).type));
}

void SceneController::ShowNewSpecies() {
  openWithEvolvedPlant = true;
  TransitionTo("ChartScene");
}

void SceneController::ChangeCurrentPlant(int32_t id) {
  data_->SetCurrentPlantId(id);
  numberOfSeedlings = 0;
}

}  // namespace Greenvat
