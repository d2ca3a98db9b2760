#pragma once
// Lightning outside the windows.
#include "modules/Hushwick/animation/MeshAnimator.h"
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class LightningContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("minInterval", minInterval), f("maxInterval", maxInterval);
  }
  void OnEnable() override { Listen(Events::SwitchedRoom, this, &LightningContainer::StartLitening); }
  void OnDisable() override;

 private:
  void StartLitening();
  engine::Routine Litening();
  float minInterval = 5, maxInterval = 30;
};

// Keeps a collider on the outline of what the flip-book shows.
class CUpdatePolyColliderFromAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("isTrigger", isTrigger); }
  void OnLateFrame() override;

 private:
  bool isTrigger = true;
  engine::Ref<MeshAnimator> myMeshAnimator_;
  int shown_ = -1;
  const void* of_ = nullptr;
};

}  // namespace Hushwick
