#pragma once
// Divides a box around its object into cells, and follows the object. A cell's index is
// column + gridX * (row + gridY * depth).
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Toolkit {

struct GridCell {};

class NeatGrid : public engine::Component {
 public:
  using V3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnFrame() override;

  int GetTotalCells() const { return gridX * gridY * gridZ; }
  bool ContainsWithinField(const V3& position) const { return field_.Contains(position); }
  int GetColumn(int index) const { return index % gridX; }
  int GetRow(int index) const { return index / gridX % gridY; }
  int GetDepth(int index) const { return index / (gridX * gridY); }
  int EvaluateCellIndexFromPosition(const V3& position) const;  // -1: outside
  V3 EvaluateCellPositionFromIndex(int index) const;            // the cell's middle
  engine::Bounds EvaluateCellBoundsFromIndex(int index) const;

  std::vector<GridCell> gridCells;

 private:
  void Build();
  int gridX = 3, gridY = 3, gridZ = 3;
  V3 gridSize{10, 10, 10};
  engine::Bounds field_;
  V3 cellSize_, middle_;
};

}  // namespace Toolkit
