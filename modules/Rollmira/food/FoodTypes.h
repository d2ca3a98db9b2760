/*
 * Gives the food code its shared vocabulary: plain enums for kind, effect, consistency, cooking,
 * shape and material, and a small struct that pairs an effect with its strength. No enumerator has
 * an explicit number, so inserting one in the middle shifts the value of those after it.
 */
#pragma once
// The words of the kitchen: what food there is, what it does to who eats it, and how it feels.

#include "engine/core/Fields.h"

namespace Rollmira {

enum class FoodType {
  None,
  TRASH,
  TUNA,
  TUNA_FILET,
  NORI_SHEET,
  BREAD_SHEET,
  LEAF_SHEET,
  TOFU_SHEETS,
  RED_CHILI,
  YELLOW_CHILI,
  OCTOPUS,
  CUCUMBER,
  WATERMELON,
  SPRING_ONION,
  PLUM,
  RICE,
  STRAWBERRY,
  POTATO,
  SWEET_POTATO,
  TOMATO,
  SALMON,
  AVOCADO,
  TOFU,
  SALAMI,
  SHRIMP,
  MUSHROOM,
  LETTUCE,
  BEEF,
  CARROT,
  URCHIN,
  ASPARAGUS,
  RADDISH,
  CANDY_CANE,
  GINGER,
  URCHIN_SHELL,
  SQUID
};
enum class FoodEffect { None, Spicy, Sour, Salt, Warm, Burnt };
// Counts None as well: None is 0 and Burnt is 5, which makes 6. Keep it in step when FoodEffect
// changes.
constexpr int kFoodEffects = 6;
enum class FoodConsistency { Normal, Squishy, SuperSquishy, Hard, Soft, Sheet };
enum class FoodFeel { Normal, Bouncy, Hard };
enum class FoodCookingState { None, Fried };
enum class FoodExtrusionFoodShapeType {
  None,
  Cross,
  Heart,
  Long,
  Round,
  Square,
  Triangle,
  HalfRing,
  Star,
  Default
};
enum class RollShape { None, Cylinder, Cone };
enum class MaterialType { Normal, PresentationView, ShapeMachine, RollBackSide, FryingPanView };

struct FoodAffectance {
  static constexpr float FOOD_AFFECTANCE_MAX = 20;
  FoodEffect foodEffect = FoodEffect::None;
  float amount = 0;
  void Fields(engine::FieldVisitor& f) { f("foodEffect", foodEffect), f("amount", amount); }
};

}  // namespace Rollmira
