#pragma once
// Food that was squeezed through a hole: as long, as thick and as twisted as the machine was set.
#include "engine/render/Sprite.h"
#include "modules/RollmiraFlat/food/RollText.h"
#include "toolkit/food/FoodMesh.h"

namespace RollmiraFlat {

// The hole, and what comes out of it: two long, about one thick, along x.
struct FoodExtrusionShapeInfo {
  engine::Ref<engine::Sprite> picture;
  engine::Ref<Toolkit::FoodMesh> body;
  void Fields(engine::FieldVisitor& f) { f("picture", picture), f("body", body); }
};

struct Extrusion {
  float length = 2, girth = 1, twist = 0;  // the last in degrees a unit
  engine::Ref<Toolkit::FoodMesh> Make(const Toolkit::FoodMesh& shape, const FoodLook& look) const;
};

}  // namespace RollmiraFlat
