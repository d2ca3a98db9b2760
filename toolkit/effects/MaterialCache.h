#pragma once
// One thing's own copies of the materials that its parts share, so that it can change colour alone. Parts
// that shared a material go on sharing its copy.
//
//   for (const auto& renderer : GetAllBelow<Renderer>()) materials_.Use(*renderer);
//   materials_.ForEach([&](Material& material) { material.SetMainColor(color); });
#include <vector>

#include "engine/render/Renderer.h"

namespace Toolkit {

class MaterialCache {
 public:
  // The copy; made when it is first asked for. None for none.
  engine::Ref<engine::Material> Get(const engine::Ref<engine::Material>& sharedMaterial) {
    if (!sharedMaterial) return nullptr;
    for (const Entry& entry : materials_)
      if (entry.sharedMaterial == sharedMaterial) return entry.materialInstance;
    return materials_.emplace_back(Entry{sharedMaterial, sharedMaterial->Copy()}).materialInstance;
  }
  // What the copy was made from; none when it isn't from here.
  engine::Ref<engine::Material> GetShared(const engine::Ref<engine::Material>& materialInstance) const {
    for (const Entry& entry : materials_)
      if (entry.materialInstance == materialInstance) return entry.sharedMaterial;
    return nullptr;
  }
  // Draws it with copies from now on.
  void Use(engine::Renderer& renderer) {
    std::vector<engine::Ref<engine::Material>> materials = renderer.SharedMaterials();
    for (engine::Ref<engine::Material>& material : materials)
      if (!GetShared(material)) material = Get(material);
    renderer.SetSharedMaterials(materials);
  }
  template <class F>
  void ForEach(const F& change) const {
    for (const Entry& entry : materials_) change(*entry.materialInstance);
  }
  void SetFloat(std::string_view name, float value) const {
    ForEach([&](engine::Material& material) { material.SetFloat(name, value); });
  }
  void SetColor(std::string_view name, const engine::Color& value) const {
    ForEach([&](engine::Material& material) { material.SetColor(name, value); });
  }
  void Destroy() { materials_.clear(); }

 private:
  struct Entry {
    engine::Ref<engine::Material> sharedMaterial, materialInstance;
  };
  std::vector<Entry> materials_;
};

}  // namespace Toolkit
