#pragma once
// A solid: as its element's shape is.
#include "modules/Periodo/blob/AB2DBlob.h"

namespace Periodo {

class B2DMeshBlob : public RigidBlob {
 public:
  void BuildMeshBlob(const BlobDescription& element, const Vector3& at, float angle);
  void OnStep() override;
  void StopDrag() override;

 private:
  // In the hand all weigh the same.
  void OnDragged(Vector2) override { B2D::SetGravityScale(centerBody_, 1); }
  float rotationFriction_ = 0, SuperHeavyness = 0;
};

}  // namespace Periodo
