#pragma once
// Videos and sounds of screens.
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/video/VideoPlayer.h"
#include "framework/play/sounds/AudioPlayer.h"

namespace MirelStore {

class View;

// A video under a still picture, which goes when the first frame is there.
class VideoComponent : public engine::Component {
 public:
  VideoComponent() = default;
  VideoComponent(int width, int height)
      : m_VideoWidth(width), m_VideoHeight(height) {}  // until content says so
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override { Repaint(); }
  void OnFocus(bool focused) override;
  void Repaint();
  engine::Ref<engine::VideoPlayer> VideoPlayer();
  const engine::Ref<engine::RawImage>& VideoImage() const { return m_VideoImage; }
  float VideoSizeRatio() const;  // width by height

 private:
  void OnVideoPlayerPrepared(engine::VideoPlayer* player);
  engine::Routine PlayThenHidePreview();
  engine::Routine Resume(int64_t frame);
  engine::Ref<engine::RawImage> m_VideoImage;
  engine::Ref<engine::Image> m_PreviewImage;
  int m_VideoWidth = 0, m_VideoHeight = 0, m_StartingFrame = 0;
  engine::Ref<engine::VideoPlayer> m_VideoPlayer;
  engine::Ref<engine::RenderTexture> m_VideoRenderTexture;
  int64_t m_ResumeFrame = -1;  // below 0: it didn't play when the app lost the focus
  engine::Listening heard_;
};

// Sounds while its screen is there.
class ViewAudioComponent : public engine::Component {
 public:
  enum class StartType { WillViewAppear, DidViewAppear };
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnDestroy() override;
  void PlayAudio();
  const engine::Ref<MirelAudio::AudioPlayer>& AudioPlayer() const { return m_AudioPlayer; }

 protected:
  void FadeOut();

 private:
  engine::Ref<engine::AudioClip> m_AudioClip;
  bool m_Loop = true, m_FadeIn = true;
  float m_FadeDuration = 1, m_Volume = 1;
  StartType m_AudioStartType = StartType::DidViewAppear;
  engine::Ref<MirelAudio::AudioPlayer> m_AudioPlayer;
};

}  // namespace MirelStore
