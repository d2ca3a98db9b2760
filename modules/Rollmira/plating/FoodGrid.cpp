/*
 * Divides a plate into cells, keeps the pile of food in each, and picks the cell for the next
 * piece. EvaluatePlacementCell follows a fixed order or chance, EvaluateClosestFreeCell goes by
 * distance, and AddToCellStack then records the choice. Cells hold a pointer to their grid and
 * food holds one to its cell, so SetFieldCells, which rebuilds the cells, makes earlier cell
 * pointers useless. TransferFoodFromGrid shows what has to be set again when piles change grids.
 */
#include "modules/Rollmira/plating/FoodGrid.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingTool.h"

using namespace engine;

namespace Rollmira {

// --- A cell

Vector3 FoodGridCell::LocalPosition() const {
  // Centre of a cell along one axis, measured from the middle of the grid. With 5 cells over a
  // size of 1, cell 0 lies at -0.4, cell 2 at 0 and cell 4 at 0.4.
  auto middle = [](int at, int count, float size) {
    return size * ((static_cast<float>(at) + 0.5f) / static_cast<float>(count) - 0.5f);
  };
  // Cells are numbered along x first: with gridX 5, index 7 is column 2 in row 1.
  return {middle(index % grid->gridX, grid->gridX, grid->gridSize.x), 0,
          middle(index / grid->gridX, grid->gridZ, grid->gridSize.z)};
}

Vector3 FoodGridCell::Position() const { return grid->gridTransform->TransformPoint(LocalPosition()); }

float FoodGridCell::Top() const {
  // An empty cell is as high as the grid itself. Food whose graphics are still moving is left out,
  // as its bounds don't show yet where it will lie.
  float top = grid->gridTransform->Position().y;
  for (const Food& food : platingFoodStack)
    if (!food->IsLerpingGraphics()) top = std::max(top, food->RendererBounds().Max().y);
  return top;
}

void FoodGridCell::CleanNull() {
  std::erase_if(platingFoodStack, [](const Food& food) { return !food || food->Destroyed(); });
}

std::vector<FoodGridCell::Food> FoodGridCell::GetChildStack(const PlatingFood& origin) const {
  std::vector<Food> above;
  // Goes by the scene hierarchy, not by the place in the pile; the result keeps the order of the
  // pile, lowest first.
  for (const Food& food : platingFoodStack)
    if (food->Owner().IsBelow(origin.Owner())) above.push_back(food);
  return above;
}

// --- All of them

void FoodGrid::Fields(FieldVisitor& f) {
  f("gridTransform", gridTransform), f("gridX", gridX), f("gridZ", gridZ), f("gridSize", gridSize);
  f("placementOrderType", placementOrderType), f("placementOrder", placementOrder);
  f("turntableOffset", turntableOffset), f("conveyorBeltOffset", conveyorBeltOffset);
}

void FoodGrid::SetFieldCells() {
  if (!gridTransform) gridTransform = &Owner();
  // At least one cell each way, so the searches below that dereference a smallest element find
  // one.
  gridX = Clamp(gridX, 1, 100);
  gridZ = Clamp(gridZ, 1, 100);
  // Replaces all cells, and with them the piles they held.
  gridCells.assign(static_cast<size_t>(gridX * gridZ), {});
  for (size_t i = 0; i < gridCells.size(); ++i) {
    gridCells[i].grid = this;
    gridCells[i].index = static_cast<int>(i);
  }
}

FoodGridCell& FoodGrid::FindClosestGridCellFromPosition(const Vector3& position) {
  return *std::min_element(gridCells.begin(), gridCells.end(), [&](const auto& a, const auto& b) {
    return Distance(a.Position(), position) < Distance(b.Position(), position);
  });
}

// Nothing is piled higher than this over the plate, neither there nor by a neighbour that reaches there.
bool FoodGrid::CanStack(const FoodGridCell& cell) const {
  constexpr float kMaxHeight = 0.5f, kAbove = 3;
  float highest = gridTransform->Position().y + kMaxHeight;
  // The cheap test of the cell's own pile comes first; the ray below is tested against the food of
  // every cell.
  if (cell.Top() >= highest) return false;
  // Straight down through the middle of the cell, from 3 units above it. With the grid at height
  // 1, a hit at 1.5 or more rules the cell out, whichever cell that food belongs to.
  Ray down{cell.Position() + Vector3(0, kAbove, 0), {0, -1, 0}};
  return std::none_of(gridCells.begin(), gridCells.end(), [&](const FoodGridCell& other) {
    return std::any_of(other.platingFoodStack.begin(), other.platingFoodStack.end(), [&](const Food& food) {
      Vector3 point;
      return food->RaycastAtRest(down, point) && point.y >= highest;
    });
  });
}

// From any cell on, the first whose pile is low; else the first empty one.
FoodGridCell* FoodGrid::TryGetRandomFreeGridCell() {
  // Starting at 23 of 25 cells, the search visits 23, 24, 0, 1 and so on, each cell once. An empty
  // cell is accepted even if a neighbour's food reaches high over it.
  size_t count = gridCells.size(), start = static_cast<size_t>(Random::Range(0, static_cast<int>(count)));
  for (size_t i = 0; i < count; ++i)
    if (FoodGridCell& cell = gridCells[(start + i) % count]; CanStack(cell) || cell.platingFoodStack.empty())
      return &cell;
  return nullptr;
}

// Large pieces go anywhere.
FoodGridCell* FoodGrid::EvaluatePlacementCell(const PlatingFood& food, PlacementOrderType customOrderType) {
  constexpr float kLarge = 0.6f;
  // None from the caller means no wish of its own, and the grid's order applies.
  PlacementOrderType order =
      customOrderType == PlacementOrderType::None ? placementOrderType : customOrderType;
  Vector3 size = food.RendererBounds().Size();
  // Overrules the caller's order, too. For a piece with a scale of 1, large means a box diagonal
  // above 0.6.
  if (size.Length() > kLarge * food.Owner().LossyScale().x) order = PlacementOrderType::Random;
  if (order == PlacementOrderType::Random) {
    if (FoodGridCell* cell = TryGetRandomFreeGridCell()) return cell;
    // No cell is low or empty, so a random point around the middle picks one, full or not.
    Vector2 way = Random::InsideCircle();
    return &FindClosestGridCellFromPosition(gridTransform->Position() + Vector3(way.x, 0, way.y));
  }
  if (order == PlacementOrderType::None) return nullptr;
  // A copy, so that reversing it leaves the grid's own order as it was.
  std::vector<int> all = placementOrder;
  if (order == PlacementOrderType::PlacementArrayReverse) std::reverse(all.begin(), all.end());
  int count = static_cast<int>(gridCells.size());
  for (int index : all) {
    // A negative entry ends the list early: the caller gets no cell. An entry beyond the grid is
    // just passed over, which matters when the grid has fewer cells than the list expects.
    if (index < 0) return nullptr;
    if (index < count && CanStack(gridCells[static_cast<size_t>(index)]))
      return &gridCells[static_cast<size_t>(index)];
  }
  // Every listed cell is too high: the food still gets a cell, though perhaps a full one.
  return &gridCells[static_cast<size_t>(Random::Range(0, count))];
}

// A full cell counts as one unit farther away.
FoodGridCell& FoodGrid::EvaluateClosestFreeCell(const PlatingFood& food) {
  Vector3 place = food.Owner().Position();
  auto score = [&](const FoodGridCell& cell) {
    // With a pile at half the maximum, a cell 0.2 away scores 0.7 and loses to an empty one 0.6
    // away. Full cells aren't ruled out; they can win when the others are far.
    return static_cast<float>(cell.platingFoodStack.size()) / PlatingTool::MaxFoodInStack +
           Distance(cell.Position(), place);
  };
  return *std::min_element(gridCells.begin(), gridCells.end(),
                           [&](const auto& a, const auto& b) { return score(a) < score(b); });
}

void FoodGrid::AddToCellStack(const Food& food, FoodGridCell& cell) {
  // Taken out first, so a piece lies in one cell at most, and adding it again to the same cell
  // puts it on top instead of doubling it.
  RemoveFromCellStack(*food);
  cell.platingFoodStack.push_back(food);
  food->SetGridCell(&cell);
  food->stackIndex = static_cast<int>(cell.platingFoodStack.size()) - 1;
}

void FoodGrid::RemoveFromCellStack(const PlatingFood& food) {
  // Looks through all cells, so it works without knowing where the food lies. The cell pointer and
  // stackIndex in the food itself are left alone.
  for (FoodGridCell& cell : gridCells)
    std::erase_if(cell.platingFoodStack, [&](const Food& one) { return one == &food; });
}

void FoodGrid::CleanNullAll() {
  for (FoodGridCell& cell : gridCells) cell.CleanNull();
}

// --- From plate to plate

void FoodGrid::CloneSettingsFromGrid(const FoodGrid& other) {
  // The number of cells isn't copied, since that would need new cells and cost the piles;
  // TransferFoodFromGrid does so.
  gridSize = other.gridSize;
  placementOrderType = other.placementOrderType;
}

void FoodGrid::TransferFoodFromGrid(FoodGrid& other) {
  gridX = other.gridX;
  gridZ = other.gridZ;
  // The cells must match the other grid's one to one before the loop; food recorded here before is
  // dropped from the piles.
  SetFieldCells();
  for (size_t i = 0; i < gridCells.size(); ++i) {
    gridCells[i].platingFoodStack = std::move(other.gridCells[i].platingFoodStack);
    // A vector that was moved from has no promised content, so it is emptied explicitly.
    other.gridCells[i].platingFoodStack.clear();
    for (const Food& food : gridCells[i].platingFoodStack) {
      food->SetGridCell(&gridCells[i]);
      // Only food that lies directly on the plate gets a new parent; what is stacked on other food
      // keeps the parent it has.
      if (!food->stackedOntoFood) food->SetRealParent(Owner());
    }
  }
}

int FoodGrid::GridCellsWithFoodCount() const {
  return static_cast<int>(std::count_if(gridCells.begin(), gridCells.end(),
                                        [](const auto& cell) { return !cell.platingFoodStack.empty(); }));
}

std::vector<FoodGrid::Food> FoodGrid::GetClosestFoodsFromFirstAvailableStack(const Vector3& position,
                                                                             bool clearStack) {
  // Stays null when no cell has food, and the result is then empty.
  FoodGridCell* closest = nullptr;
  for (FoodGridCell& cell : gridCells)
    if (!cell.platingFoodStack.empty() &&
        (!closest || Distance(cell.Position(), position) < Distance(closest->Position(), position)))
      closest = &cell;
  if (!closest) return {};
  // Copied before the pile is cleared, so the caller gets the food in either case.
  std::vector<Food> foods = closest->platingFoodStack;
  if (clearStack) closest->platingFoodStack.clear();
  return foods;
}

}  // namespace Rollmira
