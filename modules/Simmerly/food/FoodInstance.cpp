#include "modules/Simmerly/food/FoodInstance.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/food/FoodController.h"

using namespace engine;

namespace Simmerly {

std::span<const EnumName> EnumNames(FoodType) {
  static constexpr EnumName names[] = {
      {"TRASH", 0},       {"BREAD", 1},         {"BROCCOLI", 2},    {"CARROT", 3},     {"FISH", 4},
      {"MEAT", 5},        {"MONSTER_FRUIT", 6}, {"MUSHROOM", 7},    {"PEAR", 8},       {"POTATO", 9},
      {"SALLAD", 10},     {"SAUSAGE", 11},      {"TOMATO", 12},     {"CORN", 13},      {"PINEAPPLE", 14},
      {"CHICKEN", 15},    {"SHRIMP", 16},       {"WATERMELON", 17}, {"PEACH", 18},     {"ORANGE", 19},
      {"STRAWBERRY", 20}, {"ONION", 21},        {"RICE", 22},       {"SPAGHETTI", 23}, {"SQUID", 24}};
  return names;
}

std::span<const EnumName> EnumNames(SpiceTaste) {
  static constexpr EnumName names[] = {{"SALT", 0}, {"PEPPER", 1},  {"HOT_SAUCE", 2}, {"LEMON", 3},
                                       {"SOY", 4},  {"KETCHUP", 5}, {"DRESSING", 6}};
  return names;
}

void FoodBlueprint::Fields(FieldVisitor& f) {
  f("Type", Type), f("Texture", Texture), f("Inside", Inside), f("SliceColor", SliceColor),
      f("LiquidColor", LiquidColor), f("BoilColor", BoilColor), f("BoilColorless", BoilColorless),
      f("Squishiness", Squishiness), f("TrashBlueprints", TrashBlueprints),
      f("TrashOriginOffset", TrashOriginOffset), f("InnerTrash", InnerTrash);
}

const Ref<Material>& FoodBlueprint::GetMaterial(bool inside) {
  Ref<Material>& material = inside ? inside_ : outside_;
  if (!material) {
    Ref<FoodController> foods = FoodController::Instance();
    material =
        foods && foods->FoodFrontMaterial ? foods->FoodFrontMaterial->Copy() : MakeAsset<Material>("Flat");
    material->SetMainTexture(Picture(inside)->texture);
  }
  return material;
}

// --- Cooking

// What is fried through isn't baked any more, and the reverse. Hot oil takes the water out again. Water warms
// slowly.
void FoodCooking::ApplyToolEffect(float amount, ToolEffect effect) {
  float* const levels[] = {&Fryed, &Boiled, &Baked, &DeepFryed};
  float& cooked = *levels[static_cast<size_t>(effect)];
  cooked = Clamp01(cooked + amount);
  if (effect == ToolEffect::FRYING && Fryed >= 1) Baked = 0;
  if (effect == ToolEffect::BAKEING && Baked >= 1) Fryed = 0;
  if (effect == ToolEffect::DEEP_FRYING) Boiled = Clamp01(Boiled - amount);
  Heat = effect == ToolEffect::BOILING ? Clamp01(Heat + Time::DeltaTime()) : 1;
}

bool FoodCooking::AddSpiceTaste(SpiceTaste taste, float multiplier) {
  float& level = Tastes[static_cast<size_t>(taste)];
  float before =
      std::exchange(level, Clamp01(level + multiplier * (taste == SpiceTaste::SALT ? 0.01f : 0.05f)));
  return before < 1 && level >= 1;
}

void FoodInstance::RootApplyToolEffect(float amount, ToolEffect effect) {
  ApplyToolEffect(amount, effect);
  for (const Ref<FoodInstance>& trash : Trash) trash->ApplyToolEffect(amount, effect);
}

void FoodInstance::RootAddSpiceTaste(SpiceTaste taste, float multiplier) {
  Ref<CharacterController> guest = CharacterController::Instance();
  if (AddSpiceTaste(taste, multiplier) && guest) guest->ReactToOverSpice(this);
}

Color FoodInstance::GetSliceColor() const {
  constexpr Color kBrown{0.72f, 0.45f, 0.2f, 1};
  return Lerp(OriginBlueprint->SliceColor, kBrown, 0.5f * std::max({Fryed, Baked, DeepFryed}));
}

// --- Shape

static float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

Ref<FoodInstance> FoodInstance::Create(const Ref<FoodBlueprint>& blueprint, int originInstanceID) {
  Ref<FoodInstance> food = MakeAsset<FoodInstance>();
  food->OriginBlueprint = blueprint;
  food->OriginInstanceID = originInstanceID;
  const Mesh& picture = *blueprint->Texture->GetMesh();
  Triangles triangles;
  for (uint32_t corner : picture.triangles[0]) triangles.push_back(picture.positions[corner].XY());
  food->SetHull(triangles);
  for (const Ref<FoodBlueprint>& trash : blueprint->TrashBlueprints)
    food->Trash.push_back(Create(trash, originInstanceID));
  return food;
}

void FoodInstance::SetHull(const Triangles& triangles) {
  HullTriangles = triangles;
  HullArea = 0;
  center_ = {};
  Vector2 low(1e6f, 1e6f), high(-1e6f, -1e6f);
  for (size_t i = 0; i < triangles.size(); i += 3) {
    float area = std::abs(Cross(triangles[i + 1] - triangles[i], triangles[i + 2] - triangles[i])) / 2;
    center_ += (triangles[i] + triangles[i + 1] + triangles[i + 2]) * (area / 3);
    HullArea += area;
  }
  for (Vector2 corner : triangles) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  if (HullArea > 0) center_ = center_ / HullArea;
  bounds_ = {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect FoodInstance::WithLeaves() const {
  Rect all = bounds_;
  for (const Ref<FoodInstance>& trash : Trash) {
    if (trash->OriginBlueprint->InnerTrash && !Sliced) continue;
    Rect one = trash->bounds_;
    Vector2 offset = trash->OriginBlueprint->TrashOriginOffset;
    float right = std::max(all.XMax(), one.XMax() + offset.x),
          top = std::max(all.YMax(), one.YMax() + offset.y);
    all.x = std::min(all.x, one.x + offset.x);
    all.y = std::min(all.y, one.y + offset.y);
    all.width = right - all.x;
    all.height = top - all.y;
  }
  return all;
}

bool FoodInstance::Covers(Vector2 at) const {
  for (size_t i = 0; i < HullTriangles.size(); i += 3) {
    const Vector2* corner = &HullTriangles[i];
    float a = Cross(corner[1] - corner[0], at - corner[0]), b = Cross(corner[2] - corner[1], at - corner[1]),
          c = Cross(corner[0] - corner[2], at - corner[2]);
    if ((a >= 0 && b >= 0 && c >= 0) || (a <= 0 && b <= 0 && c <= 0)) return true;
  }
  return false;
}

Ref<FoodInstance> FoodInstance::Split(const Triangles& mine, const Triangles& others) {
  Ref<FoodInstance> other = MakeAsset<FoodInstance>();
  Sliced = true;
  static_cast<FoodCooking&>(*other) = *this;
  other->OriginBlueprint = OriginBlueprint;
  other->OriginInstanceID = OriginInstanceID;
  SetHull(mine);
  other->SetHull(others);
  auto isOthers = [&](Vector2 at) { return Distance(at, other->Center()) < Distance(at, Center()); };
  for (const FoodSplat& splat : std::exchange(Splats, {}))
    (other->Covers(splat.at) ? other->Splats : Splats).push_back(splat);
  for (const Ref<FoodInstance>& trash : std::exchange(Trash, {}))
    (isOthers(trash->OriginBlueprint->TrashOriginOffset) ? other->Trash : Trash).push_back(trash);
  return other;
}

}  // namespace Simmerly
