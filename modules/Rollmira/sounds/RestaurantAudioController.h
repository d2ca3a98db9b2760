#pragma once
// The street and the kitchen, and the bell of the door: louder the nearer the view is.
#include "engine/animation/Curve.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

class RestaurantAudioController final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void LateTick() override;
  void OpenDoor() const;
  void CloseDoor() const;

 private:
  // How something is heard from where the view is.
  struct Heard {
    float volume = 0, pan = 0;
  };
  engine::Ref<engine::AudioMixer> audioMixer;  // with OutdoorAmbienceLowpassCutoffFreq
  engine::Curve outdoorAmbienceVolumeCurve, outdoorAmbiencePanCurve, doorVolumeCurve, doorPanCurve;
  Heard outdoor_, door_;
  engine::Ref<Toolkit::SASource> indoorSource_, outdoorSource_;
};

}  // namespace Rollmira
