#pragma once
// Shows a video in a raw image. A still image covers it until the video is ready.
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/video/VideoPlayer.h"

namespace VornaletBundle {

class VideoPlayerController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override { Init(); }
  void OnFrame() override { UpdateVideo(); }
  void OnDestroy() override;

  void Init();
  void UpdateVideo();  // keeps the picture as large as the raw image
  void SetIsMuted(bool muted);
  void ShowStillImage(bool show);
  void FadeStillImage();

  bool IsVideoLoadingRequired() const;
  bool HasVideoToLoad() const { return !m_VideoResourceGuid.empty(); }
  float VideoAspectRatio() const {
    return static_cast<float>(m_VideoWidth) / static_cast<float>(m_VideoHeight);
  }

 private:
  engine::Routine LoadVideo();
  engine::Routine FadeOut();
  void OnPrepared(engine::VideoPlayer* player);
  void SetStillAlpha(float alpha);
  bool UpdateRenderTexture(int width, int height);

  engine::Ref<engine::RawImage> m_VideoImage;  // none: the first one on the object or below
  engine::Ref<engine::Image> m_StillImage;
  std::string m_VideoResourceGuid;
  int m_VideoWidth = 1950, m_VideoHeight = 720;  // until the clip's own size is known
  engine::Ref<engine::RenderTexture> m_VideoRenderTexture;
  engine::Ref<engine::VideoPlayer> m_VideoPlayer;
  engine::Routine m_Loading;
  engine::Listening heard_;
};

}  // namespace VornaletBundle
