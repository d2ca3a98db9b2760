#pragma once
// Where a food can take on another one: the nearest of its free points.
#include "modules/Simmerly/food/FoodInstance.h"

namespace Simmerly {

// Of this piece alone; null when it has none.
FoodAttachmentPoint* GetClosestAttachmentPoint(const FoodInstance& piece, engine::Vector2 pos);
// Of all that it is joined with.
FoodAttachmentPoint* RootGetSnap(const FoodInstance& food, engine::Vector2 pos);

}  // namespace Simmerly
