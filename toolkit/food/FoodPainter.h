#pragma once
#include <span>

#include "engine/render/Texture.h"
#include "toolkit/food/FoodModel.h"

namespace Toolkit {

enum class Cooking : uint8_t { kRaw, kFried, kBaked, kDeepFried };
inline std::span<const engine::EnumName> EnumNames(Cooking) {
  static constexpr engine::EnumName names[] = {{"Raw", 0}, {"Fried", 1}, {"Baked", 2}, {"DeepFried", 3}};
  return names;
}

// The texture of a food that is done this way. Its alpha says how late a place is done: raw ones have none.
engine::Ref<engine::Texture> PaintFood(const FoodColors& colors, Cooking cooking);

}  // namespace Toolkit
