#pragma once
// Leads through the treatment of one animal: the tools of a step come when those of the step before have
// left.
#include "modules/Critterdoc/before/Puppet.h"
#include "modules/Critterdoc/before/Tools.h"

namespace Before {

struct HealStep {
  std::vector<engine::Ref<Tool>> tools;
  void Fields(engine::FieldVisitor& f) { f("tools", tools); }
};

// Where the animal is ticklish.
class Tummy : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchBegin(const VTouch&) override;

 private:
  engine::Ref<Puppet> animal;
  engine::Ref<engine::AudioClip> giggle;
};

class Heal_Game : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void Begin(size_t step);
  void Correct();
  engine::Routine FinishStep();
  std::vector<HealStep> steps;
  engine::Ref<Puppet> animal;
  engine::Ref<engine::AudioClip> happySound, finishSound;
  engine::Ref<engine::SceneObject> star;
  size_t step_ = 0, open_ = 0;
};

}  // namespace Before
