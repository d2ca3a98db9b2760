#pragma once
// A cable that hangs beside the lamp. Each of its points follows the one above it.
#include <vector>

#include "modules/Greenvat/game/UpdateManager.h"
#include "toolkit/ropes/TubeRenderer.h"

namespace Greenvat {

class LampCable : public UpdateManagedBehaviour, public ISetuppable, public ITickable {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  Vector3 GetRootPosition() const;
  void SetRootPosition(const Vector3& position);

 private:
  struct CableData {
    engine::Ref<engine::SceneObject> transform;
    float speed = 5;
    Vector3 offset;  // from the one above, at rest
    void Fields(engine::FieldVisitor& f) { f("transform", transform), f("speed", speed); }
  };
  std::vector<CableData> cableDataCollection;  // from its root
  engine::Ref<Toolkit::TubeRenderer> tube;
};

}  // namespace Greenvat
