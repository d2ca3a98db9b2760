#pragma once
// What flies off when food is cut, shredded or eaten: a small piece of it, with its skin and its inside.
#include "engine/render/Mesh.h"
#include "toolkit/food/FoodMesh.h"

namespace Rollmira {

// One wide, around its own middle.
engine::Ref<engine::Mesh> CutBit(const Toolkit::FoodMesh& food);

}  // namespace Rollmira
