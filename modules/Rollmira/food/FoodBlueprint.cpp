#include "modules/Rollmira/food/FoodBlueprint.h"

#include "modules/Rollmira/food/ColliderOutline.h"

using namespace engine;

namespace Rollmira {

std::span<const EnumName> EnumNames(FoodType) {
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
std::span<const EnumName> EnumNames(FoodConsistency) {
  static constexpr EnumName names[] = {{"Normal", 0}, {"Squishy", 1}, {"SuperSquishy", 2},
                                       {"Hard", 3},   {"Soft", 4},    {"Sheet", 5}};
  return names;
}
std::span<const EnumName> EnumNames(FoodFeel) {
  static constexpr EnumName names[] = {{"Normal", 0}, {"Bouncy", 1}, {"Hard", 2}};
  return names;
}
std::span<const EnumName> EnumNames(FoodExtrusionFoodShapeType) {
  static constexpr EnumName names[] = {{"None", 0},  {"Cross", 1},  {"Heart", 2},    {"Long", 3},
                                       {"Round", 4}, {"Square", 5}, {"Triangle", 6}, {"HalfRing", 7},
                                       {"Star", 8},  {"Default", 9}};
  return names;
}

void FoodBlueprint::Fields(FieldVisitor& f) {
  f("type", type), f("DisplayMesh", DisplayMesh), f("displaySize", displaySize),
      f("displayTurn", displayTurn);
  f("foodFeel", foodFeel), f("feelFactor", feelFactor), f("upSideSign", upSideSign),
      f("isLayered", isLayered);
  f("particleColors", particleColors), f("TrashBlueprints", TrashBlueprints), f("TrashObject", TrashObject);
  f("InnerTrash", InnerTrash), f("ColliderTrash", ColliderTrash), f("TrashOriginOffset", TrashOriginOffset);
  f("TrashOriginRotation", TrashOriginRotation), f("foodAffectanceWhole", foodAffectanceWhole);
  f("foodAffectancePiece", foodAffectancePiece), f("foodBehaviourSettings", foodBehaviourSettings);
}

std::string FoodBlueprint::GetDisplayName() const {
  static const std::string suffix = "_blueprint";
  std::string name = Name();
  for (size_t at; (at = name.find(suffix)) != std::string::npos;) name.erase(at, suffix.size());
  return name;
}

FoodBlueprint::Body FoodBlueprint::MakeBody(const Toolkit::FoodMesh& look, float size, const Vector3& turn) {
  Body body;
  Quaternion lie = Quaternion::Euler(turn);
  body.mesh = MakeAsset<Mesh>();
  static_cast<MeshLists&>(*body.mesh) = look;
  for (Vector3& place : body.mesh->positions) place = lie * place * (size * kScale);
  for (Vector3& normal : body.mesh->normals) normal = lie * normal;
  body.mesh->RecalculateBounds();
  body.mesh->Changed();
  body.whole = look.Whole().Transformed(Matrix4::Compose({}, lie, Vector3(1, 1, 1) * (size * kScale)));
  body.hull = GenerateColliderHullPaths(*body.mesh);
  return body;
}

const FoodBlueprint::Body& FoodBlueprint::GetBody(float size, const Vector3& turn) const {
  if (!body_.mesh && DisplayMesh) body_ = MakeBody(*DisplayMesh, size, turn);
  return body_;
}

Bounds FoodBlueprint::GetDisplayMeshBounds() const {
  const Body& body = GetBody();
  return body.mesh ? body.mesh->GetBounds() : Bounds();
}

}  // namespace Rollmira
