#pragma once
// Lets all shaders read the table's shade, so that what lies on it can take it on.
#include "engine/core/Fields.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

namespace Rollmira {

class RenderingManager final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("tableMaterial", tableMaterial); }
  void OnStart() override { SetColorTweak(); }
  void SetColorTweak() const {
    engine::GlobalProperties().SetColor("_ColorTweak", tableMaterial->GetColor("_ColorTweak"));
  }

 private:
  engine::Ref<engine::Material> tableMaterial;
};

}  // namespace Rollmira
