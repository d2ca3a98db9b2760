#pragma once
// A species of trees, and how it is planted.
#include <string>

#include "modules/Wildmere/land/NatureObject.h"

namespace Wildmere {

class AnimalPopulation;

enum class TreeCategory { None = -1, Pine, Birch, Spruce, Alder, Oak };

class TreeBrush final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const engine::Ref<NatureObject>& GetRandomTree() const;
  std::string Name;
  TreeCategory BrushId = TreeCategory::None;
  std::vector<engine::Ref<NatureObject>> Trees;
  engine::Ref<AnimalPopulation> animalPopulation;  // who likes it
  float BrushRadius = 4, BrushDelay = 0.1f;        // around the finger; seconds between two of them
  float TreesMinMaxGrowth = 0.9f, TreesMaxMaxGrowth = 1.1f;
};

}  // namespace Wildmere
