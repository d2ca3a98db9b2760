#pragma once
// What kinds of food there are, and what they do to whoever eats them.
#include <span>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"

namespace Rollmira {

enum class FoodType {
  None,
  TRASH,
  TUNA,
  NORI_SHEET = 4,
  BREAD_SHEET,
  LEAF_SHEET,
  TOFU_SHEETS,
  RED_CHILI = 8,
  CUCUMBER = 11,
  RICE = 15,
  STRAWBERRY = 16,
  SALMON = 20,
  AVOCADO = 21,
  SHRIMP = 24,
  MUSHROOM = 25
};
inline std::span<const engine::EnumName> EnumNames(FoodType) {
  static constexpr engine::EnumName names[] = {
      {"None", 0},        {"TRASH", 1},       {"TUNA", 2},      {"NORI_SHEET", 4}, {"BREAD_SHEET", 5},
      {"LEAF_SHEET", 6},  {"TOFU_SHEETS", 7}, {"RED_CHILI", 8}, {"CUCUMBER", 11},  {"RICE", 15},
      {"STRAWBERRY", 16}, {"SALMON", 20},     {"AVOCADO", 21},  {"SHRIMP", 24},    {"MUSHROOM", 25}};
  return names;
}

enum class FoodEffect { None, Spicy, Sour, Salt, Warm, Burnt };
inline std::span<const engine::EnumName> EnumNames(FoodEffect) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Spicy", 1}, {"Sour", 2},
                                               {"Salt", 3}, {"Warm", 4},  {"Burnt", 5}};
  return names;
}

struct FoodAffectance {
  FoodEffect foodEffect = FoodEffect::None;
  float amount = 0;
  void Fields(engine::FieldVisitor& f) { f("foodEffect", foodEffect), f("amount", amount); }
};

class FoodBlueprint : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("type", type), f("picture", picture), f("end", end), f("foodAffectances", foodAffectances);
  }
  // Its picture, for pieces of any shape.
  const engine::Ref<engine::Material>& GetMaterial() {
    if (!material_) {
      material_ = engine::MakeAsset<engine::Material>("Flat");
      material_->SetMainTexture(picture->texture);
    }
    return material_;
  }
  bool IsRoll() const { return static_cast<bool>(end); }
  FoodType type = FoodType::None;
  engine::Ref<engine::Sprite> picture;
  engine::Ref<engine::Sprite> end;  // of a roll: it shows what is inside
  std::vector<FoodAffectance> foodAffectances;

 private:
  engine::Ref<engine::Material> material_;
};

}  // namespace Rollmira
