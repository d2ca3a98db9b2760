#pragma once
#include <span>

#include "engine/core/Fields.h"

namespace Rollmira {

enum class StationType {
  None,
  Door,
  Cutting,
  HotPlate,
  RollMat,
  PlatePresentation,
  Fridge,
  RiceShaping,
  Serving,
  FoodShaping,
  FoodPreparation
};
std::span<const engine::EnumName> EnumNames(StationType);

enum class StationSetupType { None, SubStation, MainStation };
std::span<const engine::EnumName> EnumNames(StationSetupType);

// What an arrow at the side of the screen looks like.
enum class StationNavigationButtonType { None, Arrow, Fridge, ArrowUp };
std::span<const engine::EnumName> EnumNames(StationNavigationButtonType);

}  // namespace Rollmira
