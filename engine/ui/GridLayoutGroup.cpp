/*
 * Lays out children in a grid of equal cells, in four passes. MeasureHorizontal gathers the
 * children and reports the wanted widths, and MeasureVertical reports the height. PlaceHorizontal
 * sizes the children, then PlaceVertical counts the cells and puts each child into one. The later
 * passes reuse the list gathered in the first, so that one has to run before them.
 */
#include "engine/ui/GridLayoutGroup.h"

#include <algorithm>
#include <cmath>

namespace engine {

void GridLayoutGroup::Fields(FieldVisitor& f) {
  LayoutGroup::Fields(f);
  f("m_CellSize", m_CellSize);
  f("m_Spacing", m_Spacing);
  f("m_StartCorner", m_StartCorner);
  f("m_StartAxis", m_StartAxis);
  f("m_Constraint", m_Constraint);
  f("m_ConstraintCount", m_ConstraintCount);
}

// Rounds up: 7 children in lines of 3 need 3 lines. No children give 0, and `by` must not be zero.
static int DivideUp(int count, int by) { return (count + by - 1) / by; }

// There is one gap fewer than cells: 3 cells of 100 with a spacing of 10 take 320.
float GridLayoutGroup::BlockSize(Axis axis, int cells) const {
  Vector2 cell = m_CellSize, spacing = m_Spacing;
  return static_cast<float>(cells) * cell[axis] + static_cast<float>(cells - 1) * spacing[axis];
}

// At least one; any number when cells take no room.
int GridLayoutGroup::FitsAlong(Axis axis) const {
  Vector2 cell = m_CellSize, spacing = m_Spacing;
  float step = cell[axis] + spacing[axis];
  if (step <= 0) return 1 << 30;
  // One extra spacing makes up for the last cell having no gap after it: a room of 320 becomes
  // 330, and 330 / 110 gives 3. The small addition keeps rounding from losing a cell that fits
  // exactly.
  float room = SizeAlong(axis) - static_cast<float>(GetPadding().Along(axis)) + spacing[axis] + 0.001f;
  return std::max(1, static_cast<int>(std::floor(Clamp(room / step, 0.0f, 1e9f))));
}

void GridLayoutGroup::MeasureHorizontal() {
  CollectChildren();
  int count = static_cast<int>(LayoutChildren().size());
  // A flexible grid can shrink to one column but prefers a near square: 10 children ask for 4
  // columns.
  int least = 1, preferred = std::max(1, static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count)))));
  if (m_Constraint == GridConstraint::kFixedColumnCount) least = preferred = m_ConstraintCount;
  if (m_Constraint == GridConstraint::kFixedRowCount) least = preferred = DivideUp(count, m_ConstraintCount);
  float padding = static_cast<float>(GetPadding().Along(kHorizontal));
  SetWanted(kHorizontal,
            {padding + BlockSize(kHorizontal, least), padding + BlockSize(kHorizontal, preferred), -1});
}

void GridLayoutGroup::MeasureVertical() {
  int count = static_cast<int>(LayoutChildren().size());
  int rows = m_ConstraintCount;
  if (m_Constraint == GridConstraint::kFixedColumnCount) rows = DivideUp(count, m_ConstraintCount);
  // Reads the current width, so the width has to be settled before the height is measured.
  if (m_Constraint == GridConstraint::kFlexible) rows = DivideUp(count, FitsAlong(kHorizontal));
  float height = static_cast<float>(GetPadding().Along(kVertical)) + BlockSize(kVertical, rows);
  SetWanted(kVertical, {height, height, -1});
}

void GridLayoutGroup::PlaceHorizontal() {
  for (RectTransform* child : LayoutChildren()) {
    child->SetAnchors({0, 1}, {0, 1});
    child->SetSizeDelta(m_CellSize);
  }
}

GridLayoutGroup::Cells GridLayoutGroup::CountCells() const {
  int count = static_cast<int>(LayoutChildren().size());
  Cells cells{};
  if (m_Constraint == GridConstraint::kFixedColumnCount) {
    cells.columns = m_ConstraintCount;
    cells.rows = std::max(1, DivideUp(count, cells.columns));
  } else if (m_Constraint == GridConstraint::kFixedRowCount) {
    cells.rows = m_ConstraintCount;
    cells.columns = std::max(1, DivideUp(count, cells.rows));
  } else {
    cells.columns = FitsAlong(kHorizontal);
    cells.rows = FitsAlong(kVertical);
  }
  if (m_StartAxis == GridAxis::kHorizontal) {
    cells.perLine = cells.columns;
    // Unfilled cells are left out so that the block is aligned by what it shows: 2 children with
    // room for 5 columns use 2.
    cells.usedColumns = Clamp(cells.columns, 1, std::max(1, count));
    cells.usedRows = Clamp(cells.rows, 1, std::max(1, DivideUp(count, cells.perLine)));
  } else {
    cells.perLine = cells.rows;
    cells.usedRows = Clamp(cells.rows, 1, std::max(1, count));
    cells.usedColumns = Clamp(cells.columns, 1, std::max(1, DivideUp(count, cells.perLine)));
  }
  return cells;
}

void GridLayoutGroup::PlaceInCell(int index, const Cells& cells, Vector2 blockOffset) {
  // Counts along the first line, then swaps for vertical lines: with 3 cells a line, child 3 gets
  // column 0, row 1, and after the swap column 1, row 0.
  int column = index % cells.perLine, row = index / cells.perLine;
  if (m_StartAxis == GridAxis::kVertical) std::swap(column, row);
  int corner = static_cast<int>(m_StartCorner);
  // Relies on the order of GridCorner: odd values lie on the right, values from 2 up at the
  // bottom.
  if (corner % 2 == 1) column = cells.usedColumns - 1 - column;
  if (corner / 2 == 1) row = cells.usedRows - 1 - row;
  Vector2 step = m_CellSize + m_Spacing;
  RectTransform& child = *LayoutChildren()[index];
  child.PlaceFromTopLeft(kHorizontal, blockOffset.x + step.x * static_cast<float>(column), m_CellSize.x, 1);
  child.PlaceFromTopLeft(kVertical, blockOffset.y + step.y * static_cast<float>(row), m_CellSize.y, 1);
}

void GridLayoutGroup::PlaceVertical() {
  Cells cells = CountCells();
  Vector2 offset(StartOffset(kHorizontal, BlockSize(kHorizontal, cells.usedColumns)),
                 StartOffset(kVertical, BlockSize(kVertical, cells.usedRows)));
  for (int i = 0; i < static_cast<int>(LayoutChildren().size()); ++i) PlaceInCell(i, cells, offset);
}

}  // namespace engine
