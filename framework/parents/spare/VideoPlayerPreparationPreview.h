#pragma once
// For a video that takes a moment.
#include "framework/parents/promo/ProductPromoVideoPlayer.h"

namespace MirelProductPromo {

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
