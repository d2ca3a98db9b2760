#pragma once
// A sound that can be asked for, and a video that fits its frame.
#include "framework/parents/screens/widgets/Media.h"

namespace MirelStore {

// For the events of buttons.
class TriggerableAudioComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnPlayAudioClip();

 private:
  engine::Ref<engine::AudioClip> m_AudioClip;
  float m_Volume = 1;
};

// Makes it as wide as the screen or its box, undistorted.
class VideoResizerComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override { OnEnable(); }
  // `distance`: from the anchor; without a box the video is at least as high.
  static engine::Vector2 SizeFor(float ratio, float screenWidth, float scale, float distance,
                                 const engine::RectTransform* box);

 private:
  void OnViewRepaint();
  engine::Ref<engine::RectTransform> m_VideoRectTransform, m_VideoBoundingBox;
  engine::Ref<VideoComponent> m_VideoComponent;
  bool m_DidCallOnViewRepaint = false;
};

}  // namespace MirelStore
