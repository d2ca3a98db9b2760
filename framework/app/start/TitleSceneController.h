/*
 * Pairs a scene controller with the touch observer that sits on its start button. Each finds the
 * other when first asked, the controller looking below itself and the observer above, and keeps
 * the result. The observer takes the touch and plays its sound, then the controller decides
 * whether to leave the title.
 */
#pragma once
// The title: looping music and a start button that leads on, or straight into one module.

#include "framework/app/start/SimpleFlowSceneController.h"
#include "framework/app/toys/ContentInfo.h"
#include "framework/play/touch/TouchArea.h"

namespace engine {
class AudioClip;
}
namespace MirelAudio {
class AudioPlayer;
}

namespace VornaletApp {

class TitleSceneTouchAreaObserver;

class TitleSceneController : public SimpleFlowSceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnSceneWillTransitionIn(Controller* controller, Transition* transition) override;

  // Empty until StartMusic has made the player.
  const engine::Ref<MirelAudio::AudioPlayer>& MusicPlayer() const { return m_MusicPlayer; }
  engine::Ref<TitleSceneTouchAreaObserver> StartButton();
  virtual engine::Routine StartMusicNextFrame();
  virtual void StartMusic();
  virtual void StopMusic();
  virtual void StopMusicAndNavigateToNextScene();

  void OnTouchStartButton(MirelTouch::TouchArea& touchArea, MirelTouch::Touch& touch);
  void BounceStartButton(engine::SceneObject& startButton);
  void DisableAllTouchAreas() { SetTouchAreasEnabled(false); }
  void EnableAllTouchAreas() { SetTouchAreasEnabled(true); }

 private:
  // Callback for the end of the volume fade; the navigation away from the title starts here.
  void MusicFadedOut(MirelAudio::AudioPlayer*);
  engine::Ref<engine::AudioClip> m_Music;
  engine::Ref<VornaletApp::ContentInfo> m_ContentInfo;
  // Set in content or found by StartButton().
  engine::Ref<TitleSceneTouchAreaObserver> m_StartButton;
  // Not among the Fields, since it is made while the scene runs.
  engine::Ref<MirelAudio::AudioPlayer> m_MusicPlayer;
};

enum class ButtonTypes { Start };

class TitleSceneTouchAreaObserver : public MirelTouch::TouchAreaObserver {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Audio", m_Audio), f("m_ButtonType", m_ButtonType); }
  void OnCreate() override;
  ButtonTypes ButtonType() const { return m_ButtonType; }
  engine::Ref<VornaletApp::TitleSceneController> TitleSceneController();
  void OnTouchStartButton(MirelTouch::TouchArea& touchArea, MirelTouch::Touch& touch);
  void PlayAudio();

 private:
  engine::Ref<engine::AudioClip> m_Audio;
  ButtonTypes m_ButtonType = ButtonTypes::Start;
  engine::Ref<VornaletApp::TitleSceneController> m_TitleSceneController;
};

}  // namespace VornaletApp
