#pragma once
// Another way to the island: a short intro, then a button that whistles.
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace engine {
class AudioSource;
class Image;
class RectTransform;
class Sprite;
}  // namespace engine

namespace Tracklet {

class IntroSceneController final : public engine::Component {
 public:
  void OnStart() override;
};

// Lives from scene to scene, as long as they are the ride's. Tells when the family has changed its mind.
class QVSystemSettings final : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;
  static inline engine::Ref<QVSystemSettings> currentSystemSettings;
  static inline engine::Event<> MusicSettingChangeCallback, SoundSettingChangeCallback;
};

class StartMenuController final : public engine::Component, public TouchHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnPause(bool paused) override;
  void OnPlayButtonPressed();
  void MusicChange();

 private:
  bool OnFingerDown(int finger, Vector2 position) override;
  bool OnFingerUp(int finger, Vector2 position, float held) override;
  engine::Routine Preload();
  void PlayMusic();
  void Cover(float from, float to, float seconds);
  void ScaleButton(float to, float seconds);

  engine::Ref<engine::RectTransform> m_PlayButton;
  engine::Ref<engine::Image> m_Loader, m_Fade;
  engine::Ref<engine::AudioSource> m_AudioSource, m_Forest;
  std::vector<engine::Ref<engine::Sprite>> frames_;
  engine::Listening heard_;
  bool playButtonHasTouch_ = false, playButtonAcceptsTouch_ = true, shouldPlayMusic_ = true;
};

// The device's back key: to another scene, or home when none is named.
class AndroidBackButton final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

 private:
  void Press();
  engine::Routine Leave();
  engine::Ref<engine::Image> m_Fade;
  std::string levelName;
  bool buttonPressed_ = false;
};

}  // namespace Tracklet
