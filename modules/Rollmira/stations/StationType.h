#pragma once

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

enum class StationSetupType { None, SubStation, MainStation };

// What an arrow at the side of the screen looks like.
enum class StationNavigationButtonType { None, Arrow, Fridge, ArrowUp };

}  // namespace Rollmira
