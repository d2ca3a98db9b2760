#pragma once
// A plate that a finger carries. It always rights itself.
#include "toolkit/physics2d/B2DBody.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

class PlateDrag : public engine::Component {
 public:
  void OnStart() override;
  void OnStep() override;
  void Disable();

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool Hits(const Toolkit::STTouch& touch) const;
  void CreateJoint();
  void ReleaseTouch();
  engine::Ref<Toolkit::B2DBody> body;
  engine::Ref<Toolkit::STTouch> touch;
  Toolkit::JointHandle jointPtr;
};

}  // namespace Simmerly
