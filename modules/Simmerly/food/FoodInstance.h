#pragma once
// What a piece of food is, and what was done to it.
#include <array>
#include <span>

#include "engine/core/Fields.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"

namespace Simmerly {

enum class FoodType {
  BROCCOLI = 2,
  CARROT = 3,
  FISH = 4,
  MUSHROOM = 7,
  POTATO = 9,
  SAUSAGE = 11,
  TOMATO = 12,
  CORN = 13,
  STRAWBERRY = 20
};
inline std::span<const engine::EnumName> EnumNames(FoodType) {
  static constexpr engine::EnumName names[] = {{"BROCCOLI", 2}, {"CARROT", 3}, {"FISH", 4},
                                               {"MUSHROOM", 7}, {"POTATO", 9}, {"SAUSAGE", 11},
                                               {"TOMATO", 12},  {"CORN", 13},  {"STRAWBERRY", 20}};
  return names;
}

enum class ToolEffect { FRYING = 0, BOILING = 1, BAKEING = 2, DEEP_FRYING = 3 };
inline std::span<const engine::EnumName> EnumNames(ToolEffect) {
  static constexpr engine::EnumName names[] = {
      {"FRYING", 0}, {"BOILING", 1}, {"BAKEING", 2}, {"DEEP_FRYING", 3}};
  return names;
}

enum class SpiceTaste { SALT, PEPPER, HOT_SAUCE, LEMON };
inline std::span<const engine::EnumName> EnumNames(SpiceTaste) {
  static constexpr engine::EnumName names[] = {{"SALT", 0}, {"PEPPER", 1}, {"HOT_SAUCE", 2}, {"LEMON", 3}};
  return names;
}

class FoodBlueprint : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("Type", Type), f("Texture", Texture), f("FryedColor", FryedColor), f("SliceColor", SliceColor),
        f("LiquidColor", LiquidColor);
  }
  const engine::Ref<engine::Material>& GetMaterial();  // for pieces of any shape

  FoodType Type = FoodType::CARROT;
  engine::Ref<engine::Sprite> Texture;
  engine::Color FryedColor{0.78f, 0.55f, 0.3f, 1}, SliceColor = engine::Color::White(),
                                                   LiquidColor = engine::Color::White();

 private:
  engine::Ref<engine::Material> material_;
};

struct FoodInstance {
  static constexpr float kCookedThreshold =
      0.5f;  // from here on it counts as fried, boiled, baked or deep-fried

  void ApplyToolEffect(float amount, ToolEffect effect);
  void AddSpiceTaste(SpiceTaste taste, float amount);
  void CoolDown(float amount) { Heat = engine::Clamp01(Heat - amount); }
  bool IsRaw() const { return Fryed <= 0 && Boiled <= 0 && Baked <= 0 && DeepFryed <= 0; }
  engine::Color Tint() const;

  engine::Ref<FoodBlueprint> OriginBlueprint;
  float Fryed = 0, Boiled = 0, Baked = 0, DeepFryed = 0, Heat = 0;  // 0..1
  std::array<float, 4> Spices{};                                    // 0..1, by SpiceTaste
  bool Sliced = false;
};

}  // namespace Simmerly
