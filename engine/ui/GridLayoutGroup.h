#pragma once
// Children in cells of one size, line by line.
#include "engine/ui/LayoutGroup.h"

namespace engine {

enum class GridCorner : uint8_t { kUpperLeft, kUpperRight, kLowerLeft, kLowerRight };
enum class GridAxis : uint8_t { kHorizontal, kVertical };
enum class GridConstraint : uint8_t { kFlexible, kFixedColumnCount, kFixedRowCount };

class GridLayoutGroup : public LayoutGroup {
 public:
  void Fields(FieldVisitor& f) override;

  void SetCellSize(Vector2 size) { Set(m_CellSize, size); }
  Vector2 Spacing() const { return m_Spacing; }
  void SetSpacing(Vector2 spacing) { Set(m_Spacing, spacing); }
  void SetStartCorner(GridCorner corner) { Set(m_StartCorner, corner); }  // where the first cell lies
  GridAxis StartAxis() const { return m_StartAxis; }                      // along which the first line runs
  void SetStartAxis(GridAxis axis) { Set(m_StartAxis, axis); }
  void SetConstraint(GridConstraint constraint) { Set(m_Constraint, constraint); }
  void SetConstraintCount(int count) { Set(m_ConstraintCount, count < 1 ? 1 : count); }

  void MeasureHorizontal() override;
  void MeasureVertical() override;
  void PlaceHorizontal() override;  // sizes the children
  void PlaceVertical() override;    // puts them into their cells

 protected:
  // The cells that fit or are wanted, and how many of them are in use.
  struct Cells {
    int columns, rows, usedColumns, usedRows, perLine;
  };
  Cells CountCells() const;
  float BlockSize(Axis axis, int cells) const;
  // Puts child `index` into its cell; the block of cells begins at the offset from the upper left corner.
  void PlaceInCell(int index, const Cells& cells, Vector2 blockOffset);

 private:
  int FitsAlong(Axis axis) const;

  Vector2 m_CellSize{100, 100}, m_Spacing;
  GridCorner m_StartCorner = GridCorner::kUpperLeft;
  GridAxis m_StartAxis = GridAxis::kHorizontal;
  GridConstraint m_Constraint = GridConstraint::kFlexible;
  int m_ConstraintCount = 2;
};

}  // namespace engine
