#pragma once
// Cells over a plate, in which food lies and is piled up.

#include "engine/scene/Component.h"

namespace Rollmira {

class FoodGrid;
class PlatingFood;

enum class PlacementOrderType { None, PlacementArray, PlacementArrayReverse, Random };

struct FoodGridCell {
  using Food = engine::Ref<PlatingFood>;
  const FoodGrid* grid = nullptr;
  int index = 0;
  std::vector<Food> platingFoodStack;  // the lowest first

  engine::Vector3 Position() const;  // in the world
  engine::Vector3 LocalPosition() const;
  Food GetStackBottom() const { return platingFoodStack.empty() ? Food() : platingFoodStack.front(); }
  Food GetStackTop() const { return platingFoodStack.empty() ? Food() : platingFoodStack.back(); }
  float Top() const;  // of what lies there, in the world
  void CleanNull();
  // That food and those which lie on it.
  std::vector<Food> GetChildStack(const PlatingFood& origin) const;
};

class FoodGrid final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using Food = engine::Ref<PlatingFood>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { SetFieldCells(); }

  FoodGridCell& FindClosestGridCellFromPosition(const Vector3& position);
  // Where the next one goes; none for the order None.
  FoodGridCell* EvaluatePlacementCell(const PlatingFood& food, PlacementOrderType customOrderType);
  FoodGridCell& EvaluateClosestFreeCell(const PlatingFood& food);
  void AddToCellStack(const Food& food, FoodGridCell& cell);
  void RemoveFromCellStack(const PlatingFood& food);
  void CleanNullAll();
  void CloneSettingsFromGrid(const FoodGrid& other);
  void TransferFoodFromGrid(FoodGrid& other);
  int GridCellsWithFoodCount() const;
  std::vector<Food> GetClosestFoodsFromFirstAvailableStack(const Vector3& position, bool clearStack);

  engine::Ref<engine::SceneObject> gridTransform;
  int gridX = 5, gridZ = 5;
  Vector3 gridSize{1, 0, 1};
  PlacementOrderType placementOrderType = PlacementOrderType::PlacementArrayReverse;
  std::vector<int> placementOrder{4,  3,  2, 1, 0, 5, 10, 15, 20, 21, 22, 23, 24,
                                  19, 14, 9, 8, 7, 6, 11, 16, 17, 18, 13, 12};
  Vector3 turntableOffset, conveyorBeltOffset;
  std::vector<FoodGridCell> gridCells;

 private:
  void SetFieldCells();
  bool CanStack(const FoodGridCell& cell) const;
  FoodGridCell* TryGetRandomFreeGridCell();
};

}  // namespace Rollmira
