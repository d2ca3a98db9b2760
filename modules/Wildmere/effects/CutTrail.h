#pragma once
// The path of the blade that cuts trees.
#include "engine/render/TrailRenderer.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class CutTrail final : public Toolkit::SingleBehaviour<CutTrail> {
 public:
  void OnStart() override { trail_ = Get<engine::TrailRenderer>(); }
  void OnFrame() override;
  void GoTo(const engine::Vector3& mapPos);

 private:
  engine::Ref<engine::TrailRenderer> trail_;
  double lastGoto_ = 0;
  engine::Vector3 lastPos_;
};

}  // namespace Wildmere
