#pragma once
// A solid body with corners: it tumbles, and falls hard when it is heavy.
#include "modules/Periodo/blob/AB2DBlob.h"

namespace Periodo {

class B2DMeshBlob : public AB2DBlob {
 public:
  B2DMeshBlob(Toolkit::WorldHandle world, const BlobDescription& description, Vector2 at, const Rect& room);
  void StartDrag(Vector2 at) override;
  void StopDrag() override;
  std::vector<Vector2> Outline() const override;

 private:
  void Build(Vector2 at) override;
  void Follow() override;
};

// The corners of a solid element around its middle, from the top on.
std::vector<Vector2> CornersOf(const BlobDescription& description);

}  // namespace Periodo
