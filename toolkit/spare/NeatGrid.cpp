/*
 * Splits a box into gridX by gridY by gridZ cells and converts between places and cell indices.
 * Build derives the box, the cell size and the cell list from the fields. The conversions read
 * what it stored, so OnEnable has to run first.
 */
#include "toolkit/spare/NeatGrid.h"

#include "engine/scene/SceneObject.h"

using namespace engine;

namespace Toolkit {

void NeatGrid::Fields(FieldVisitor& f) {
  f("gridX", gridX), f("gridY", gridY), f("gridZ", gridZ), f("gridSize", gridSize);
}

void NeatGrid::OnEnable() {
  middle_ = Owner().Position();
  Build();
}

void NeatGrid::OnFrame() {
  Build();
  middle_ = Owner().Position();
}

void NeatGrid::Build() {
  // The counts are divisors below and in GetColumn, so 0 must not get through.
  for (int* count : {&gridX, &gridY, &gridZ}) *count = Clamp(*count, 1, 100);
  field_ = {middle_, gridSize * 0.5f};
  cellSize_ = {gridSize.x / gridX, gridSize.y / gridY, gridSize.z / gridZ};
  if (static_cast<int>(gridCells.size()) != GetTotalCells()) gridCells.assign(GetTotalCells(), {});
}

int NeatGrid::EvaluateCellIndexFromPosition(const V3& position) const {
  if (!ContainsWithinField(position)) return -1;
  const V3 way = position - field_.Min();
  auto cell = [](float along, float size, int count) {
    // On the upper edge the quotient can reach count: 10 / 2.5 with 4 cells is 4, clamped to 3. A
    // flat axis has size 0 and gives cell 0 without dividing.
    return size > 0 ? Clamp(static_cast<int>(along / size), 0, count - 1) : 0;
  };
  return cell(way.x, cellSize_.x, gridX) +
         gridX * (cell(way.y, cellSize_.y, gridY) + gridY * cell(way.z, cellSize_.z, gridZ));
}

Vector3 NeatGrid::EvaluateCellPositionFromIndex(int index) const {
  // An index out of range gives the nearest valid cell, so -1 gives the first one's middle.
  index = Clamp(index, 0, GetTotalCells() - 1);
  const Vector3 low = field_.Min();
  return {low.x + (GetColumn(index) + 0.5f) * cellSize_.x, low.y + (GetRow(index) + 0.5f) * cellSize_.y,
          low.z + (GetDepth(index) + 0.5f) * cellSize_.z};
}

Bounds NeatGrid::EvaluateCellBoundsFromIndex(int index) const {
  return {EvaluateCellPositionFromIndex(index), cellSize_ * 0.5f};
}

}  // namespace Toolkit
