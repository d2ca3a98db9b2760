#pragma once
// The car's wings. Armed by a gate, they spread when the car leaves the ground soon after; then it sinks
// slowly, and turns to the finger's side. On the ground they fold.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class Animation;
class AudioClip;
class AudioSource;
class Rigidbody3D;
}  // namespace engine

namespace Drivlo {

class CarController;

class QVFlightControl final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;
  void activateWings();
  // Only the wind falls silent, and the wings stay out; or they are folded at once.
  void StopFlight(bool soundOnly, bool immediate);

 private:
  void Spread();
  void Flap();
  void Steer();
  void StartWind();
  void StopWind();
  engine::Routine FadeWindIn();
  engine::Routine FadeWindOut();

  float maxFallSpeed = -0.7f, windVolume = 0.9f;
  engine::Ref<engine::SceneObject> car_wings;
  std::string carWingsOut = "carwingsOut", carWingsIn = "carwingsIn", carWingsFly = "carwingsFly";
  engine::Ref<engine::AudioClip> wingsOut, wingsIn;
  engine::Ref<engine::AudioSource> windAudioSource;
  engine::Ref<engine::Animation> moves_;
  engine::Ref<engine::Rigidbody3D> rb_;
  engine::Ref<CarController> cc_;
  bool hasWings_ = false, wingsAreOut_ = false, fadingIn_ = false, fadingOut_ = false;
  double lastWingActivationTime_ = 0, shutDownTime_ = 0;
};

}  // namespace Drivlo
