#pragma once
// The layers of the restaurant, by what is on them.
#include <cstdint>

namespace Rollmira::Layer {

constexpr int kFood = 8, kToolButtons = 9, kPlatesTray = 10, kFoodBoxes = 11, kPlatingFood = 12,
              kCondimentsTray = 13, kTray = 14, kDraggedPlatingFood = 16, kFloor = 17, kNotInPhotos = 20,
              kStickers = 22, kPlates = 27, kPlateShadows = 29, kBackdrop = 30;

constexpr uint32_t Mask(int layer) { return 1u << layer; }
template <class... More>
constexpr uint32_t Mask(int layer, More... more) {
  return Mask(layer) | Mask(more...);
}

}  // namespace Rollmira::Layer
