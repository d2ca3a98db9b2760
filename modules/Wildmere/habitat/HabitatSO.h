#pragma once
// What a place must offer: the least shares that it has, from 0 to 1.
#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "modules/Wildmere/land/Chance.h"

namespace Wildmere {

class HabitatSO : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float WaterPercent = 0, MidPercent = 0, MountainPercent = 0;
  float BirchPercent = 0, PinePercent = 0, SprucePercent = 0, AlderPercent = 0,
        OakPercent = 0;  // under their crowns
  float TreePercent = 0,
        EmptyPercent = 0;  // under birches, pines and spruces together, and under none of them
  engine::Vector2 GeneralTreeDensity{0, 100};  // neighbours of one tree at least, where there must be trees
};

}  // namespace Wildmere
