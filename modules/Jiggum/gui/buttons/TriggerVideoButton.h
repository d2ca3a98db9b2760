#pragma once
// Plays a film once its own sound has ended. The music is silent meanwhile.
#include "engine/audio/AudioSource.h"
#include "engine/video/VideoPlayer.h"
#include "modules/Jiggum/gui/buttons/BaseButton.h"

namespace Jiggum {

class TriggerVideoButton : public BaseButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void PerformAction() override { triggered_ = true; }
  void StopTheVideo();

 private:
  void StopTheVideo(engine::VideoPlayer*) { StopTheVideo(); }
  void MuteMainTheme(bool mute);
  void ShowPicture();
  engine::Ref<engine::VideoPlayer> m_VideoPlayer;  // its object shows the pictures
  engine::Ref<engine::SceneObject> m_MainTheme;    // holds what plays the music
  float height = 1;                                // of the picture
  bool triggered_ = false, isVideoVisible_ = false;
};

}  // namespace Jiggum
