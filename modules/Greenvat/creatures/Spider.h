#pragma once
// Hangs on its thread and watches. A shaken shelf frightens it up.
#include "engine/scene/Component.h"
#include "modules/Greenvat/creatures/BugEyes.h"

namespace Greenvat {

class Spider : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Surprise(float strength);

 private:
  engine::Ref<Toolkit::LivingBody> body;
  BugEyes eyes_;
  engine::Ref<engine::SceneObject> thread;  // from its feet up to the ceiling, one unit long
  float ceiling = 20;
  Vector3 home_, lookAtPos_;
  float surpriseTimer_ = 0, speed_ = 1, time_ = 0, pulledUp_ = 0;
};

}  // namespace Greenvat
