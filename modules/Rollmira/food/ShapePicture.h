#pragma once
#include "engine/render/Sprite.h"

namespace Rollmira {

// The shape, filled with what the food looks like in its middle. As large as the area says.
engine::Ref<engine::Sprite> FillShape(const engine::Sprite& shape, const engine::Sprite& food, float area);

}  // namespace Rollmira
