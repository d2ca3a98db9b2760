#pragma once
// What the land sounds like, by day and by night, from above and from the ground.
#include "modules/Wildmere/light/LightController.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace Wildmere {

class Ambience final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;

 private:
  void ReadSetting();
  void OnLightChanged(DayTime next);
  void OnViewModeChanged();
  void ChangeAmbience();
  void ScatterSounds();
  bool IsNearWater() const;
  engine::Ref<engine::AudioClip> m_DayOverview, m_NightOverview, m_DayZoomview, m_NightZoomview;
  float m_Volume = 0.5f;
  engine::Ref<engine::AudioSource> m_Music;
  engine::Ref<engine::AudioSource> current_, other_;
  bool isNight_ = false, playsMusic_ = false;
  float effectTimer_ = 4, waterTimer_ = 0;
};

}  // namespace Wildmere
