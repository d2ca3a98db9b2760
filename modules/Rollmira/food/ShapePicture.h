#pragma once
#include "engine/render/Sprite.h"

namespace Rollmira {

// The shape, filled with what the food looks like in its middle. As large as the area says.
engine::Ref<engine::Sprite> FillShape(const engine::Sprite& shape, const engine::Sprite& food, float area);
// A long piece of that food, as thick as `girth`; a twist from 0 to 1 winds it.
engine::Ref<engine::Sprite> PaintBar(const engine::Sprite& food, float length, float girth, float twist);

}  // namespace Rollmira
