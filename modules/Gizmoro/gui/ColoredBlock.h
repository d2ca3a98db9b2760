#pragma once
// A solid block on the screen. It can be turned a little, so that its sides are seen.
#include "engine/ui/Graphic.h"

namespace Gizmoro {

class ColoredBlock : public engine::Graphic {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::Texture> MainTexture() const override { return face; }
  const engine::Quaternion& Rotation() const { return rotation_; }
  void SetRotation(const engine::Quaternion& rotation);

 protected:
  void FillMesh(engine::UiMesh& mesh) override;

 private:
  void AddSide(engine::UiMesh& mesh, const engine::Quaternion& side, float size) const;
  engine::Ref<engine::Texture> face;
  engine::Quaternion rotation_;
};

}  // namespace Gizmoro
