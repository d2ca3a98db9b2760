/*
 * Plays the title's looping music and leaves the title when the start button is touched. A touch
 * passes from the observer on the button to the controller, which turns the touch areas off,
 * bounces the button and starts a volume fade. The fade's callback then navigates, so the scene
 * change waits until the music is quiet. The music player, made at the first start and kept, is
 * what the start, stop and fade steps share.
 */
#include "framework/app/start/TitleSceneController.h"

#include "engine/core/Fields.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/base/scenes/ScaleBehaviours.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;
using MirelAudio::AudioManager;

namespace VornaletApp {

void TitleSceneController::Fields(FieldVisitor& f) {
  SimpleFlowSceneController::Fields(f);
  f("m_Music", m_Music);
  f("m_ContentInfo", m_ContentInfo);
  f("m_StartButton", m_StartButton);
}

// --- Music

void TitleSceneController::OnSceneWillTransitionIn(Controller* controller, Transition* transition) {
  SimpleFlowSceneController::OnSceneWillTransitionIn(controller, transition);
  StartRoutine(StartMusicNextFrame());
}

// Runs as a routine beside the transition, so the music starts a frame after the transition in was
// announced.
Routine TitleSceneController::StartMusicNextFrame() {
  co_await NextFrame();
  StartMusic();
}

void TitleSceneController::StartMusic() {
  if (!m_Music) return;
  Ref<AudioManager> audio = AudioManager::Instance();
  // The player is made once and kept; a later call plays the same one instead of adding a second
  // object.
  if (!m_MusicPlayer && audio) {
    m_MusicPlayer = audio->Play(m_Music, SceneObject::Create("TitleMusic", &Owner()).Get());
    m_MusicPlayer->DontPool = true;
    m_MusicPlayer->Source().SetLoop(true);
  }
  if (m_MusicPlayer) m_MusicPlayer->Play();
  FadeMasterVolumeIn(1);
}

void TitleSceneController::StopMusic() {
  Ref<AudioManager> audio = AudioManager::Instance();
  if (!audio || !m_MusicPlayer) return;
  m_MusicPlayer->Stop(false);
  // StartMusic fades the volume in again later, and the rewind lets the music begin from its
  // start.
  audio->SetVolume(0);
  m_MusicPlayer->Source().SetTime(0);
}

void TitleSceneController::StopMusicAndNavigateToNextScene() {
  if (Ref<AudioManager> audio = AudioManager::Instance())
    audio->FadeVolume(-1, 0, 0.5f, {this, &TitleSceneController::MusicFadedOut});
}

void TitleSceneController::MusicFadedOut(MirelAudio::AudioPlayer*) {
  if (m_MusicPlayer) m_MusicPlayer->Stop(false);
  // Comes after the stop: at full volume the music would be heard again for a moment.
  AudioManager::Instance()->SetVolume(1);
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  // The module comes first; without one, or when the navigator refuses it, the ordinary next scene
  // is taken.
  if (navigator && m_ContentInfo && navigator->TryNavigateToContent(m_ContentInfo, false)) return;
  NavigateToNextScene();
}

// --- The start button

Ref<TitleSceneTouchAreaObserver> TitleSceneController::StartButton() {
  if (m_StartButton) return m_StartButton;
  for (const Ref<TitleSceneTouchAreaObserver>& button :
       GetAllBelow<TitleSceneTouchAreaObserver>(Inactive::kInclude)) {
    // The first match is kept. When none is found the reference stays empty and the next call
    // searches again.
    if (button->ButtonType() != ButtonTypes::Start) continue;
    m_StartButton = button;
    break;
  }
  return m_StartButton;
}

void TitleSceneController::OnTouchStartButton(MirelTouch::TouchArea& touchArea, MirelTouch::Touch&) {
  Ref<MirelNavigation::SceneNavigator> navigator = MirelNavigation::SceneNavigator::Instance();
  // Tested before anything changes: a touch that comes too early is dropped while the button still
  // works.
  if (!navigator || !navigator->IsReady()) return;
  DisableAllTouchAreas();
  BounceStartButton(touchArea.Owner());
  StopMusicAndNavigateToNextScene();
}

void TitleSceneController::BounceStartButton(SceneObject& startButton) {
  if (Ref<MirelUtils::PulseScaleBehaviour> pulse = startButton.Get<MirelUtils::PulseScaleBehaviour>())
    pulse->SetEnabled(false);
  if (Ref<MirelUtils::BounceScaleBehaviour> bounce = startButton.Get<MirelUtils::BounceScaleBehaviour>())
    bounce->Trigger();
}

Ref<VornaletApp::TitleSceneController> TitleSceneTouchAreaObserver::TitleSceneController() {
  if (!m_TitleSceneController)
    m_TitleSceneController = GetAbove<VornaletApp::TitleSceneController>(Inactive::kInclude);
  return m_TitleSceneController;
}

void TitleSceneTouchAreaObserver::OnCreate() {
  if (TitleSceneController() && m_ButtonType == ButtonTypes::Start)
    TouchUpDelegate.Add(this, &TitleSceneTouchAreaObserver::OnTouchStartButton);
}

void TitleSceneTouchAreaObserver::OnTouchStartButton(MirelTouch::TouchArea& touchArea,
                                                     MirelTouch::Touch& touch) {
  if (!TitleSceneController()) return;
  PlayAudio();
  m_TitleSceneController->OnTouchStartButton(touchArea, touch);
}

void TitleSceneTouchAreaObserver::PlayAudio() {
  if (Ref<AudioManager> audio = AudioManager::Instance(); audio && m_Audio) audio->Play(m_Audio);
}

}  // namespace VornaletApp
