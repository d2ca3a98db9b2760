#pragma once
// What an animal's steps sound like. Its clips say when it steps.
#include "modules/Wildmere/animals/AnimalGameObject.h"

namespace Wildmere {

enum class PawBones { FrontLeft, FrontRight, BackLeft, BackRight };

class AnimationSoundFx final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { animalGameObject_ = GetAbove<AnimalGameObject>(engine::Inactive::kInclude); }

 private:
  void HeavyFootStep();
  void LightFootStep();
  void WaterFootStep();
  void BreathIn();
  void BreathOut();
  void Step(const char* sound) const;
  void ShowWaterStep() const;
  engine::Ref<AnimalGameObject> animalGameObject_;  // none where only the figure is shown
  std::vector<PawBones> SwimPawOrder;
  size_t currentPaw_ = 0;
};

}  // namespace Wildmere
