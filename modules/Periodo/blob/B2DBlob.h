#pragma once
// A soft body: a ring of small circles around a core. Springs draw each to its place beside the core and keep
// it near its neighbours.
#include "modules/Periodo/blob/AB2DBlob.h"

namespace Periodo {

class B2DBlob : public AB2DBlob {
 public:
  B2DBlob(Toolkit::WorldHandle world, const BlobDescription& description, Vector2 at, const Rect& room);
  ~B2DBlob() override { DestroyBones(); }
  void AddForce(Vector2 velocity) override;
  float Mass() const override;
  std::vector<Vector2> Outline() const override;  // the outer ends of the ring
  bool IsWhole() const override;

 private:
  struct B2BlobBone {
    Toolkit::BodyHandle Body;
    Toolkit::JointHandle centerJoint;
    float Radius = 0;
    Vector2 home;  // from the middle
  };
  void Build(Vector2 at) override;
  void Destroy() override;
  void Follow() override;
  void DestroyBones();
  Toolkit::BodyHandle CreateCircleBody(Vector2 at, float radius, float density) const;
  void Hang(B2BlobBone& bone) const;
  void Tie(const B2BlobBone& bone, const B2BlobBone& next) const;
  std::vector<B2BlobBone> bones_;
};

}  // namespace Periodo
