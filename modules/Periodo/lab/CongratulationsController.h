#pragma once
// A new element is celebrated, and the chart shows where it belongs.
#include "engine/text/TextMesh.h"
#include "modules/Periodo/lab/PulldownChart.h"

namespace Periodo {

class CongratulationsController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<PulldownChart> Chart;
  Ref<engine::AudioSource> VoiceAudioSource;
  Ref<engine::TextMesh> Sign;  // of the element, on its stage
  float WaitForPulldownDuration = 4, WaitForAudioClipDuration = 1.5f, WaitForFanfare = 0.3f;
  std::vector<float> confettiSoundTimes;
  float confettiSoundTimer_ = 0;
  size_t confettiSoundIndex_ = 0;
};

}  // namespace Periodo
