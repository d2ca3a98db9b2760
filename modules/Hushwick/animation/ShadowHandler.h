#pragma once
// The shadow of the figure that it hangs on: lies on the floor before its feet, and moves as it does.
#include "engine/scene/Component.h"

namespace engine {
class Material;
class MeshRenderer;
}  // namespace engine

namespace Hushwick {

class ShadowHandler : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  engine::Ref<engine::Material> ShadowMat;
  float HorizontalSkew = 0.5f;
  engine::Ref<engine::MeshRenderer> figure_, shadow_;
};

}  // namespace Hushwick
