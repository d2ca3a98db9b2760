#pragma once
// What kinds of food there are, and what they do to whoever eats them.
#include <span>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "modules/RollmiraFlat/food/FoodBody.h"

namespace RollmiraFlat {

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
std::span<const engine::EnumName> EnumNames(FoodType);

enum class FoodEffect { None, Spicy, Sour, Salt, Warm, Burnt };
std::span<const engine::EnumName> EnumNames(FoodEffect);

enum class FoodFeel { Normal, Bouncy, Hard };
std::span<const engine::EnumName> EnumNames(FoodFeel);

struct FoodAffectance {
  FoodEffect foodEffect = FoodEffect::None;
  float amount = 0;
  void Fields(engine::FieldVisitor& f) { f("foodEffect", foodEffect), f("amount", amount); }
};

class FoodBlueprint : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Its picture as a material, for sheets.
  const engine::Ref<engine::Material>& GetMaterial();
  FoodBody MakeBody() const;
  bool IsLayer() const {  // of a roll
    return type == FoodType::RICE || (type >= FoodType::NORI_SHEET && type <= FoodType::TOFU_SHEETS);
  }

  FoodType type = FoodType::None;
  engine::Ref<Toolkit::FoodMesh> displayMesh;
  float displaySize = 1;
  engine::Vector3 displayTurn;  // how it lies on the table, whose upper side is at -z
  // Leaves, stems and stones. They belong to their food until the knife meets them; inner ones stay at the
  // first cut.
  std::vector<engine::Ref<FoodBlueprint>> trashBlueprints;
  engine::Vector3 trashOriginOffset;  // of trash, in its food
  bool innerTrash = false;
  bool isRoll = false;
  engine::Ref<engine::Sprite> picture;  // of a sheet
  engine::Color particleColor{1, 0.95f, 0.82f, 1};
  FoodFeel foodFeel = FoodFeel::Normal;
  std::vector<FoodAffectance> foodAffectances;

 private:
  engine::Ref<engine::Material> material_;
};

}  // namespace RollmiraFlat
