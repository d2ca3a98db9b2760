#pragma once
// The hands of a clock that shows the device's time, and its tick.
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
}

namespace Hushwick {

class ClockBehaviour : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Ref<engine::SceneObject> hours, minutes, seconds;
  engine::Ref<engine::AudioSource> MyAudio;
  int curSecond_ = -1;
};

}  // namespace Hushwick
