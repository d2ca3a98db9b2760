#pragma once
// Animals that are helped with bare hands.
#include "modules/Critterdoc/before/Puppet.h"
#include "modules/Critterdoc/before/Tools.h"

namespace Before {

// An animal that lies on its back is rolled over. Let go too early, it rocks back.
class TurnOver : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch&) override { isPicked_ = false; }
  void FinishThis() override {}

 private:
  engine::Ref<Puppet> animal;
  float angle_ = 180;
};

// Each push of an end toward the middle loosens the knot a little.
class Knot : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch&) override { isPicked_ = false; }
  void FinishThis() override {}

 private:
  std::vector<engine::Ref<engine::SceneObject>> knots;  // ever looser
  engine::Ref<Puppet> animal;
  size_t currentStep_ = 0;
};

}  // namespace Before
