/*
 * Lays out a grid as one block but aligns its last line separately.
 */
#include "framework/parents/spare/CenteredGridLayoutGroup.h"

using namespace engine;

namespace MirelCrossAppNavigation {

void CenteredGridLayoutGroup::PlaceVertical() {
  int count = static_cast<int>(LayoutChildren().size());
  if (count == 0) return;
  Cells cells = CountCells();
  Vector2 block(StartOffset(kHorizontal, BlockSize(kHorizontal, cells.usedColumns)),
                StartOffset(kVertical, BlockSize(kVertical, cells.usedRows)));
  // With 7 children and 3 per line this is 6 % 3 + 1 = 1; with 6 children it is 3, a full line,
  // not 0.
  int inLastLine = (count - 1) % cells.perLine + 1;
  Vector2 last = block;
  if (StartAxis() == GridAxis::kHorizontal)
    last.x = StartOffset(kHorizontal, BlockSize(kHorizontal, inLastLine));
  else
    last.y = StartOffset(kVertical, BlockSize(kVertical, inLastLine));
  // Of those 7 the first 6 start from block, the seventh from last.
  for (int i = 0; i < count; ++i) PlaceInCell(i, cells, i < count - inLastLine ? block : last);
}

}  // namespace MirelCrossAppNavigation
