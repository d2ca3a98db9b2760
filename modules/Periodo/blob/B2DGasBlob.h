#pragma once
// A gas: it weighs nothing, and drifts until it rests. Small circles behind its middle carry the cloud.
#include "modules/Periodo/blob/AB2DBlob.h"

namespace Periodo {

class B2DGasBlob : public AB2DBlob {
 public:
  void BuildBlob(const BlobDescription& element, const Vector3& at);
  void OnStep() override;
  Vector3 DestroyBlob() override;
  const std::vector<Vector2>& Points() const { return points_; }

 private:
  BodyHandle Core() const override { return centerBody_; }
  Toolkit::MouseJointDef MouseJoint() const override;
  void CreateJoint(BodyHandle center, BodyHandle bone, Vector2 anchor) const;
  void PutBack(size_t bone, Vector2 middle);
  float radius_ = 1;
  BodyHandle centerBody_, tempBody_;
  std::vector<BodyHandle> boneBodys_;
  std::vector<Vector2> points_;  // half way from the middle to each of them
};

}  // namespace Periodo
