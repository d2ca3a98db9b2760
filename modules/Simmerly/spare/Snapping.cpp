/*
 * Finds the free attachment point nearest to a position, depth ignored, in one piece or in all
 * that ForEachPiece visits. Both searches use a Nearest, which carries its best find from piece to
 * piece.
 */
#include "modules/Simmerly/spare/Snapping.h"

using namespace engine;

namespace Simmerly {

namespace {

struct Nearest {
  Vector2 pos;
  FoodAttachmentPoint* found = nullptr;
  float distance = 9999;

  void LookAt(const FoodInstance& piece) {
    for (const auto& point : piece.AttachmentPoints) {
      if (!point->IsFree()) continue;
      const float away = Distance(point->position().XY(), pos);
      // Of two points equally far away the first one stays. The starting distance is also a limit:
      // with nothing free nearer than 9999, the result is null.
      if (away >= distance) continue;
      distance = away;
      found = point.get();
    }
  }
};

}  // namespace

FoodAttachmentPoint* GetClosestAttachmentPoint(const FoodInstance& piece, Vector2 pos) {
  Nearest nearest{pos};
  nearest.LookAt(piece);
  return nearest.found;
}

FoodAttachmentPoint* RootGetSnap(const FoodInstance& food, Vector2 pos) {
  Nearest nearest{pos};
  food.ForEachPiece([&](const FoodInstance& piece) { nearest.LookAt(piece); });
  return nearest.found;
}

}  // namespace Simmerly
