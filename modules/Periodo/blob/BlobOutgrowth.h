#pragma once
// What grows out of a blob: it rides on the outline of a soft one or on a solid, turns with it, sways, and
// follows the motion.
#include "engine/render/Renderer.h"
#include "modules/Periodo/elements/BlobDescription.h"

namespace Periodo {

class BlobOutgrowth : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void ApplyBlobDescription(const BlobDescription& element);
  void PreparePath(const std::vector<Vector2>& shapePath);  // the element's outline at rest
  virtual void UpdateOnPath(const std::vector<Vector2>& shapePath);
  void UpdateRotation(float seconds);
  void UpdateBlend(const Color& color, float share);
  void ResetBlend() { UpdateBlend(Instance.color, 0); }
  void UpdateTint(const Color& tint);

  BlobOutgrowthInstance Instance;
  float Scale = 1, LocalScale = 1;

 private:
  void UpdateColor();
  float Target() const;
  bool FollowRotation = true, Sway = true, VelocityRotation = false, VelocitySoftLimit = true;
  float RotationRate = 1, Damping = 10, MeshRotation = 0, VelocityLimit = 0.5f;

  // The two nearest points of the outline hold it, and the middle does.
  size_t i1_ = 0, i2_ = 0;
  float p1_ = 0, p2_ = 0;
  float orgRot_ = 0, rot_ = 0;  // degrees
  Vector3 lastPos_;
  bool hard_ = false;
  Color blendColor_, tintColor_{0, 0, 0, 0};
  std::vector<Ref<engine::Renderer>> renderers_;
};

// Sits on the face instead.
class BlobOutgrowthFixed : public BlobOutgrowth {
 public:
  void UpdateOnPath(const std::vector<Vector2>& shapePath) override;
};

}  // namespace Periodo
