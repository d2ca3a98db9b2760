/*
 * Keeps food within a rectangle around FoodRoot and gives the station's settings names for
 * loading. Fit does the clamping in world space; ReceiveFood uses it for arriving food and
 * KeepInside for food that has already been given a target. Food belongs to a station by hanging
 * below FoodRoot, which a derived station may replace.
 */
#include "modules/RollmiraFlat/stations/Station.h"

#include "engine/core/Random.h"
#include "modules/RollmiraFlat/food/Food.h"

using namespace engine;

namespace RollmiraFlat {

std::span<const EnumName> EnumNames(StationType) {
  // These numbers have to equal the enumerators' values in the header, which are counted from
  // their order there. The parameter only picks the overload.
  static constexpr EnumName names[] = {{"None", 0},
                                       {"Door", 1},
                                       {"Cutting", 2},
                                       {"HotPlate", 3},
                                       {"RollMat", 4},
                                       {"PlatePresentation", 5},
                                       {"Fridge", 6},
                                       {"RiceShaping", 7},
                                       {"Serving", 8},
                                       {"FoodShaping", 9},
                                       {"FoodPreparation", 10}};
  return names;
}

std::span<const EnumName> EnumNames(StationSetupType) {
  static constexpr EnumName names[] = {{"None", 0}, {"SubStation", 1}, {"MainStation", 2}};
  return names;
}

std::span<const EnumName> EnumNames(StationNavigationButtonType) {
  static constexpr EnumName names[] = {{"None", 0}, {"Arrow", 1}, {"Fridge", 2}, {"ArrowUp", 3}};
  return names;
}

void Station::Fields(FieldVisitor& f) {
  f("type", type), f("setupType", setupType), f("leftNavigationButton", leftNavigationButton),
      f("rightNavigationButton", rightNavigationButton), f("size", size), f("view", view),
      f("foodCanBeSpawned", foodCanBeSpawned), f("showTrayButton", showTrayButton), f("color", color);
}

void Station::ReceiveFood(Food& food, Vector2 at) { food.LieOn(*this, FoodRoot(), Fit(at)); }

std::vector<Ref<Food>> Station::GetFoods() const { return Food::Below(FoodRoot()); }

Vector2 Station::Fit(Vector2 at) const {
  // With size 6 by 3 the middle of a food may be 3 to the side and 1.5 up or down, so an offset of
  // (4, -2) becomes (3, -1.5).
  Vector2 middle = FoodRoot().Position().XY(), most = size * 0.5f, away = at - middle;
  return middle + Vector2(Clamp(away.x, -most.x, most.x), Clamp(away.y, -most.y, most.y));
}

void Station::KeepInside(Food& food) const {
  Vector2 wanted = FoodRoot().TransformPoint(food.Target()).XY();
  // The correction is a difference, not a place, so it goes back to local space as a direction. It
  // is zero for a target already inside.
  food.Shift(FoodRoot().InverseTransformDirection(Fit(wanted) - wanted).XY());
}

Vector2 Station::SpawnPoint() const {
  return FoodRoot().Position().XY() + Random::InsideCircle() * size * 0.28f;
}

}  // namespace RollmiraFlat
