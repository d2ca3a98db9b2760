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

}  // namespace MirelProductPromo
