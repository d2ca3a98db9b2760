#pragma once

#include "engine/render/Texture.h"
#include "toolkit/food/FoodModel.h"

namespace Toolkit {

enum class Cooking : uint8_t { kRaw, kFried, kBaked, kDeepFried };

// The texture of a food that is done this way. Its alpha says how late a place is done: raw ones have none.
engine::Ref<engine::Texture> PaintFood(const FoodColors& colors, Cooking cooking);

}  // namespace Toolkit
