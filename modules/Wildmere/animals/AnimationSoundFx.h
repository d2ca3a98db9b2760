#pragma once
// What an animal's steps sound like. Its clips say when it steps.
#include "modules/Wildmere/animals/AnimalGameObject.h"

namespace Wildmere {

class AnimationSoundFx final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { animal_ = GetAbove<AnimalGameObject>(); }

 private:
  void LightFootStep();
  void HeavyFootStep();
  void WaterFootStep();
  void BreathIn();
  void BreathOut();
  void Step(const char* sound) const;
  engine::Ref<AnimalGameObject> animal_;  // none where only the model is shown
  std::vector<std::string> SwimPawOrder{"LeftFront2", "RightFront2"};
  size_t currentPaw = 0;
};

}  // namespace Wildmere
