#pragma once
// Draws a Solid in the light of its room. It needs no materials; others can be given.
#include "engine/render/Renderer.h"
#include "toolkit/solids/Solid.h"

namespace Toolkit {

class SolidRenderer final : public engine::MeshRenderer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  void OnEnable() override;
  void Submit(engine::DrawList& list, const engine::Camera& camera) override;

 private:
  engine::Ref<engine::Material> DefaultMaterial() const override;
  engine::Ref<Solid> m_Solid;
};

}  // namespace Toolkit
