/*
 * Keeps progress, music and changes of scene in order for the scenes built on it. OnFrame saves
 * every two minutes, and TransitionTo saves before it asks for the next scene. Once that is
 * granted, isPreparingSceneLoad_ blocks further changes and stops the base class's frames, while
 * the clock for saving runs on.
 */
#include "modules/Greenvat/flat/shell/SceneController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/visit/BackKey.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kSaveInterval = 120;

void SceneController::Fields(FieldVisitor& f) {
  PaintedToy::Fields(f);
  f("m_PlantHub", m_PlantHub), f("m_AudioHub", m_AudioHub), f("m_Music", m_Music);
  f.Operation("TransitionBack", this, &SceneController::TransitionBack);
}

void SceneController::OnStart() {
  Toolkit::BackKey::For(*this, &SceneController::OnBackKey);
  GameManager::Of(m_PlantHub);
  FollowMusicSwitch();
}

void SceneController::OnPause(bool paused) {
  // The switch may have changed during the pause, so it is asked again.
  if (!paused) FollowMusicSwitch();
}

void SceneController::FollowMusicSwitch() {
  if (!m_Music) return;
  if (!Toolkit::IsMusicOn())
    m_Music->Stop();
  else if (!m_Music->IsPlaying())
    m_Music->Play();
}

void SceneController::OnFrame() {
  if (!isPreparingSceneLoad_) PaintedToy::OnFrame();
  if ((sinceSave_ += Time::DeltaTime()) > kSaveInterval) SaveData();
}

void SceneController::TransitionTo(const std::string& scene) {
  if (isPreparingSceneLoad_) return;
  SaveData();
  // A refused visit leaves the flag unset, so a later call can try again.
  if (!Toolkit::Visit::TryGoTo(scene)) return;
  isPreparingSceneLoad_ = true;
  Game().previousLoadedSceneName = Owner().GetScene()->name;
}

void SceneController::ShowNewSpecies() {
  Game().openWithEvolvedPlant = true;
  TransitionTo("ChartScene");
}

}  // namespace Greenvat::Flat
