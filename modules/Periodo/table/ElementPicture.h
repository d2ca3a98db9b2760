#pragma once
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Periodo {

// Shows the photograph of an element on its renderer.
class ElementPicture : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("symbol", symbol); }
  void OnCreate() override;

 private:
  std::string symbol = "H";
};

}  // namespace Periodo
