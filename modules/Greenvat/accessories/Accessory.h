#pragma once
// Something that a plant has grown or wears.
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Greenvat/accessories/AccessoryHub.h"

namespace Greenvat {

struct ColorSet;

class Accessory {
 public:
  Accessory(const AccessoryBlueprint& blueprint, engine::SceneObject& place);
  virtual ~Accessory() = default;
  const AccessoryBlueprint& blueprint;
  const engine::Ref<engine::SceneObject>& Object() const { return object_; }
  // What a species grows by itself takes the colours of the plant that it is on.
  void SwapColors(const ColorSet& own, const ColorSet& wanted) const;

 protected:
  int ShapeNamed(std::string_view name) const;  // -1: it has none
  void SetShape(int shape, float weight) const;
  engine::Ref<engine::SceneObject> object_;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
};

int ShapeNamed(const engine::SkinnedMeshRenderer* skin, std::string_view name);

}  // namespace Greenvat
