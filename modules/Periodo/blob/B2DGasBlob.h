#pragma once
// A cloud: it has no weight, drifts, and slows down by itself. Its puffs follow it late.
#include "modules/Periodo/blob/AB2DBlob.h"

namespace Periodo {

class B2DGasBlob : public AB2DBlob {
 public:
  B2DGasBlob(Toolkit::WorldHandle world, const BlobDescription& description, Vector2 at, const Rect& room);
  std::vector<Vector2> Outline() const override { return Points; }

 private:
  void Build(Vector2 at) override;
  void Follow() override;
  std::vector<Vector2> Points;  // the middles of the puffs
  float time_ = 0;
};

}  // namespace Periodo
