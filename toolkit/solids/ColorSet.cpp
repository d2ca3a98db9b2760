/*
 * Looks up named colours, where the first match wins, and caches painted meshes under the address
 * of their model.
 */
#include "toolkit/solids/ColorSet.h"

#include "toolkit/solids/Solid.h"

using namespace engine;

namespace Toolkit {

void ColorSet::NamedColor::ReadText(std::string_view text) {
  Words words(text);
  name = words.Next();
  color = words.Color();
}

Color32 ColorSet::Of(const std::string& name) const {
  for (const NamedColor& one : colors)
    if (one.name == name) return one.color;
  return {255, 255, 255, 255};
}

Ref<Mesh> ColorSet::Paint(const Ref<Solid>& solid) {
  auto& [kept, mesh] = painted_[solid.Get()];
  if (!mesh) {
    // Holding the model keeps its address from being reused by another while the entry exists.
    kept = solid;
    mesh = solid->Painted(*this);
  }
  return mesh;
}

}  // namespace Toolkit
