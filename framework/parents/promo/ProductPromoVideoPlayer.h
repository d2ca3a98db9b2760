#pragma once
// Short films in the promotion's scene. A still picture stands there until a film plays.
#include "framework/parents/screens/widgets/Media.h"

namespace MirelProductPromo {

// Fills its container; what is too much of the film is cut off.
class ProductPromoVideoPlayer : public MirelStore::VideoComponent {
 public:
  enum class ResizeType { FitVertically, FitHorizontally };
  ProductPromoVideoPlayer() : VideoComponent(2448, 576) {}
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override {}
  void OnStart() override;

  // `ratio` is width by height, `scale` that of the canvas.
  static engine::Vector2 SizeFor(ResizeType type, engine::Vector2 container, float ratio, float scale);

 private:
  void Resize();
  engine::Ref<engine::RectTransform> m_VideoRectTransform, m_ReferenceContainer;
  ResizeType m_ResizeType = ResizeType::FitVertically;
};

// Only hides something once somebody else's player is ready.
class VideoPlayerPreparationPreview : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_VideoPlayer", m_VideoPlayer), f("m_Preview", m_Preview);
  }
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnVideoPlayerPrepareCompleted(engine::VideoPlayer* player);
  engine::Routine DeactivatePlaceholderDelayedImpl();
  engine::Ref<engine::VideoPlayer> m_VideoPlayer;
  engine::Ref<engine::SceneObject> m_Preview;
  engine::Listening heard_;
};

}  // namespace MirelProductPromo
