#pragma once
// Colours by name, so that one room can be there in many colours.
#include <map>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

namespace Toolkit {

class Solid;

class ColorSet final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("colors", colors); }
  engine::Color32 Of(const std::string& name) const;  // white when there is none
  // The model in these colours: made once, and shared.
  engine::Ref<engine::Mesh> Paint(const engine::Ref<Solid>& solid);

  // "wall FFE1D0"
  struct NamedColor {
    std::string name;
    engine::Color32 color;
    void Fields(engine::FieldVisitor& f) { f("name", name), f("color", color); }
    void ReadText(std::string_view text);
  };
  std::vector<NamedColor> colors;

 private:
  std::map<Solid*, std::pair<engine::Ref<Solid>, engine::Ref<engine::Mesh>>> painted_;
};

// Whatever hangs below it has these colours.
class Painted final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("colors", colors); }
  engine::Ref<ColorSet> colors;
};

}  // namespace Toolkit
