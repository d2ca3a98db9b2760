#pragma once
// A plate that a finger carries. It always rights itself.
#include "toolkit/physics2d/B2DBody.h"
#include "toolkit/physics2d/B2DModule.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

class PlateDrag : public engine::Component, private Toolkit::B2DCollisionListener {
 public:
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;
  void OnStep() override;
  void Disable();

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool Hits(const Toolkit::STTouch& touch) const;
  void OnCollisionBegin(int thisIndex, int otherIndex, const Toolkit::B2DCollisionData& data) override;
  void ReleaseTouch();
  engine::Ref<Toolkit::B2DBody> body;
  engine::Ref<Toolkit::STTouch> touch;
  Toolkit::JointHandle jointPtr_;
  float hit_ = 0;  // how fast it met a wall since the last frame
};

}  // namespace Simmerly
