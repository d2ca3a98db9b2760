/*
 * Gives names to the kinds, effects and feels of food, and turns a blueprint's fields into things
 * that can be drawn. GetMaterial makes a flat material from the picture and keeps it, while
 * MakeBody builds a new FoodBody at each call, so that pieces can be cut and leaned on their own.
 */
#include "modules/RollmiraFlat/food/FoodBlueprint.h"

using namespace engine;

namespace RollmiraFlat {

// The numbers repeat the order of the enum by hand, so an entry added in the middle of FoodType
// must shift those behind it here as well. IsLayer also needs NORI_SHEET to TOFU_SHEETS, 4 to 7,
// to stay side by side.
std::span<const EnumName> EnumNames(FoodType) {
  // Static, because the returned span only points at the array.
  static constexpr EnumName names[] = {
      {"None", 0},        {"TRASH", 1},       {"TUNA", 2},        {"TUNA_FILET", 3},    {"NORI_SHEET", 4},
      {"BREAD_SHEET", 5}, {"LEAF_SHEET", 6},  {"TOFU_SHEETS", 7}, {"RED_CHILI", 8},     {"YELLOW_CHILI", 9},
      {"OCTOPUS", 10},    {"CUCUMBER", 11},   {"WATERMELON", 12}, {"SPRING_ONION", 13}, {"PLUM", 14},
      {"RICE", 15},       {"STRAWBERRY", 16}, {"POTATO", 17},     {"SWEET_POTATO", 18}, {"TOMATO", 19},
      {"SALMON", 20},     {"AVOCADO", 21},    {"TOFU", 22},       {"SALAMI", 23},       {"SHRIMP", 24},
      {"MUSHROOM", 25},   {"LETTUCE", 26},    {"BEEF", 27},       {"CARROT", 28},       {"URCHIN", 29},
      {"ASPARAGUS", 30},  {"RADDISH", 31},    {"CANDY_CANE", 32}, {"GINGER", 33},       {"URCHIN_SHELL", 34},
      {"SQUID", 35}};
  return names;
}

std::span<const EnumName> EnumNames(FoodEffect) {
  static constexpr EnumName names[] = {{"None", 0}, {"Spicy", 1}, {"Sour", 2},
                                       {"Salt", 3}, {"Warm", 4},  {"Burnt", 5}};
  return names;
}

std::span<const EnumName> EnumNames(FoodFeel) {
  static constexpr EnumName names[] = {{"Normal", 0}, {"Bouncy", 1}, {"Hard", 2}};
  return names;
}

void FoodBlueprint::Fields(FieldVisitor& f) {
  f("type", type), f("picture", picture), f("particleColor", particleColor), f("foodFeel", foodFeel),
      f("foodAffectances", foodAffectances);
  f("displayMesh", displayMesh), f("displaySize", displaySize), f("displayTurn", displayTurn);
  f("trashBlueprints", trashBlueprints), f("trashOriginOffset", trashOriginOffset),
      f("innerTrash", innerTrash);
}

// Made at the first call, when picture must be set; a picture changed later does not reach the
// kept material.
const Ref<Material>& FoodBlueprint::GetMaterial() {
  if (!material_) {
    material_ = MakeAsset<Material>("Flat");
    material_->SetMainTexture(picture->texture);
  }
  return material_;
}

FoodBody FoodBlueprint::MakeBody() const {
  FoodBody body(displayMesh, displaySize);
  body.Lay(Quaternion::Euler(displayTurn));
  // Lean only sets a target, so a roll eases into the 24 degrees in Follow, and its Hull stays
  // that of the body without the lean.
  if (isRoll) body.Lean(Quaternion::Euler(0, 24, 0));  // one end shows what is inside
  return body;
}

}  // namespace RollmiraFlat
