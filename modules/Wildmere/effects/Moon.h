#pragma once
// Goes round the land once a day; at midnight it is highest.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class Moon final : public Toolkit::SingleBehaviour<Moon> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Holder", Holder), f("RotSpeed", RotSpeed); }
  void OnStart() override { rend_ = Get<engine::MeshRenderer>(); }
  void UpdateHolder(const engine::Vector3& p);  // the middle of the sky

 private:
  static constexpr float mid = -115;  // it is hidden below
  engine::Ref<engine::SceneObject> Holder;
  engine::Ref<engine::MeshRenderer> rend_;
  float RotSpeed = 0.1f;  // degrees each time
};

}  // namespace Wildmere
