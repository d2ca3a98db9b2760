#pragma once
// What a plant becomes another one by: two halves that open. It can be tapped as soon as it is out.
#include <vector>

#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/plants/PlantHub.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class Seed : public UpdateManagedBehaviour, public ITickable, public ITouchReceiver {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("graphics", graphics), f("touchRadius", touchRadius), f("light", light);
  }
  void SetGraphics(SeedType type);
  // Before it opens: the harder, the nearer the moment, from 0 to 1.
  void Tremble(float share);
  void Open();
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch&) override { clicked(); }
  int GetTouchPriority() const override { return 5; }
  engine::Event<> clicked, opened;

 private:
  struct SeedGraphicsContainer {
    SeedType type = SeedType::A;
    engine::Ref<engine::SceneObject> left, right;  // templates, with the seam in the middle
    void Fields(engine::FieldVisitor& f) { f("type", type), f("left", left), f("right", right); }
  };
  std::vector<SeedGraphicsContainer> graphics;
  engine::Ref<engine::SceneObject> light;  // shines out of its seam
  engine::Ref<engine::SceneObject> left_, right_;
  float touchRadius = 1.7f, openTime_ = -1, hesitates_ = 0, trembles_ = 0;
};

}  // namespace Greenvat
