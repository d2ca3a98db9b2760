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

  Source railSS, breakSS, windSS;
  Particles sparksRight, sparksLeft, stopSmokeLeft, stopSmokeRight, constantSmoke, smokeBurst;
  float trainSpeed_ = 0, updatedLastTrainSpeed = 0;
  double breakSoundStartTime = 0;
  bool havePlayedStopSmoke = true;  // nothing hisses before the train has moved
};

}  // namespace Tracklet
