#pragma once
// A module's name in white letters with a thick rim, so that it can be read on any picture.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Menu::MenuHighlights {

class Wordmark : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("text", text), f("size", size), f("rim", rim), f("rimWidth", rimWidth);
  }
  void OnCreate() override;

 private:
  void Write(const engine::Vector3& at, const engine::Color& color) const;
  std::string text;
  float size = 1.35f, rimWidth = 0.075f;
  engine::Color rim;
};

}  // namespace Menu::MenuHighlights
