#pragma once
// What the speed sounds and looks like: a puff at each turn of the wheels, the rails, the brakes and their
// sparks, the plume, the wind.
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
class ParticleSystem;
}  // namespace engine

namespace Tracklet {

class TrainSoundController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void update(float trainSpeed);
  void doPoof();  // called by the wheels' clip

 private:
  using Source = engine::Ref<engine::AudioSource>;
  using Particles = engine::Ref<engine::ParticleSystem>;
  void trainStopped(float speed);
  void updateConstantSmoke(float speed);
  void updateWindVolume(float speed);
  void FeedBrake(float amount);

  Source railSS_, breakSS_, windSS_;
  Particles sparksRight_, sparksLeft_, stopSmokeLeft_, stopSmokeRight_, constantSmoke_, smokeBurst_;
  float trainSpeed_ = 0, updatedLastTrainSpeed_ = 0;
  double breakSoundStartTime_ = 0;
  bool havePlayedStopSmoke_ = true;  // nothing hisses before the train has moved
};

}  // namespace Tracklet
