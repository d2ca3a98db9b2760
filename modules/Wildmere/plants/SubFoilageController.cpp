/*
 * Places undergrowth and food on the map and keeps the lists that own or track them. Plants and
 * growing food pass similar tests of position, water depth and collisions, and a failed test
 * returns null before anything is created. Plants leave through Remove, which their withering
 * calls at its end, and food through RemoveFood. Food made during the overview starts hidden, and
 * ShowFood switches the whole list.
 */
#include "modules/Wildmere/plants/SubFoilageController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/food/FoodGameObject.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;
using Mask = Wildmere::CollisionMask;

namespace Wildmere {

void SubFoilageController::Fields(FieldVisitor& f) {
  f("FeedFoods", FeedFoods), f("MaxFeedableFood", MaxFeedableFood), f("EateCurve", EateCurve);
}
void SubFoilageController::OnDestroy() {
  // Callers may still hold a plant that SpawnSubFoilage returned. Without a Segment its tween
  // callbacks skip their calls to the segment.
  for (const auto& plant : plants_) plant->Segment = nullptr;
  plants_.clear();
}

static bool IsRightDepth(const SubFoilageObject& obj, float ground, float water) {
  // Ground exactly at water level counts as dry, which agrees with the test in
  // SubFoilageInstance::UpdateDepth.
  if (!obj.WaterFoilage) return ground >= water;
  return ground >= water - obj.WaterDepth.y && ground <= water - obj.WaterDepth.x;
}

SubFoilageController::Plant SubFoilageController::SpawnSubFoilage(const SubFoilageHabitat& habitat,
                                                                  const Ref<SubFoilageObject>& obj,
                                                                  Vector2 pos, float scale,
                                                                  bool useCollsion) {
  NatureController& nc = *NatureController::Instance();
  // room is for the tests; the circle placed further down has the plain radius, so the space kept
  // for animals isn't itself blocked.
  const float radius = obj->Radius * scale,
              room = radius + (obj->Solid ? AnimalController::ANIMAL_SPAWN_RADIUS + 0.1f : 0);
  if (!nc.IsSafePos(pos, room) || !IsRightDepth(*obj, WildmereLib::GetDepth(pos), nc.WaterLevel))
    return nullptr;
  if (WildmereLib::TestCollisionMasked(
          pos, room, Mask::TreeStem | Mask::Nest | Mask::SubFoilage | Mask::SolidSubFoilage | Mask::Food))
    return nullptr;
  CollisionRef ref = nullptr;
  // Without a collision circle ref stays null and the segment comes from the position; otherwise
  // PlaceCollision names the segment.
  int segmentId = nc.GetSegementID(pos);
  if (useCollsion)
    segmentId = WildmereLib::PlaceCollision(pos, radius,
                                            Mask::SubFoilage | (obj->Solid ? Mask::SolidSubFoilage : 0), ref);
  plants_.push_back(std::make_shared<SubFoilageInstance>(
      obj, habitat, ref, pos, scale, Quaternion::Euler(0, Random::Range(0.0f, 360.0f), 0)));
  // A copy of the pointer, not a reference into plants_, which could dangle if the vector grew or
  // shrank during the calls below.
  const Plant plant = plants_.back();
  // Joins the segment before Spawn, because Spawn already draws the plant through its Segment.
  nc.AddSubFoilageToSegment(segmentId, *plant);
  plant->Spawn();
  return plant;
}

void SubFoilageController::Remove(SubFoilageInstance& inst) {
  // Destroy needs a living plant, so it comes before the erase, which may drop the last owner. The
  // caller must not touch inst afterwards.
  inst.Destroy();
  std::erase_if(plants_, [&inst](const auto& owned) { return owned.get() == &inst; });
}

// --- Food

static bool IsOverView() { return NatureController::Instance()->ViewMode == NatureViewMode::OverView; }

// food is the template here: its owner is cloned, and the clone's component joins the list that
// ShowFood and CheckFoodAmount go through.
Ref<FoodGameObject> SubFoilageController::Make(const Food& food, Vector2 pos, SceneObject* parent) {
  const Food made = InstantiateAt(&food->Owner(), InWorld(pos), {}, parent)->Get<FoodGameObject>();
  foodGameObjects_.push_back(made);
  return made;
}

Ref<FoodGameObject> SubFoilageController::SpawnFood(const Food& food, Vector2 pos, BioSphere& bs,
                                                    const SubFoilageHabitat& originHabitat) {
  const NatureController& nc = *NatureController::Instance();
  const float ground = WildmereLib::GetDepth(pos);
  if (!nc.IsSafePos(pos, food->Radius)) return nullptr;
  // Water food needs at least MinWaterDepth above the ground: with water at 10 and a minimum of 2,
  // ground at 8 passes and 8.5 fails.
  if (food->WaterFood ? ground > nc.WaterLevel - food->MinWaterDepth : ground < nc.WaterLevel) return nullptr;
  if (WildmereLib::TestCollisionMasked(
          pos, food->Radius,
          Mask::TreeStem | Mask::Food | Mask::SubFoilage | Mask::SolidSubFoilage | Mask::Nest))
    return nullptr;
  const Food made = Make(food, pos, &Owner());
  made->InitGrow(bs);
  // Keeps the address, so the habitat has to outlive the food.
  made->OriginHabitat = &originHabitat;
  if (IsOverView()) made->Owner().SetActive(false);
  return made;
}

// Tests neither room nor depth, unlike SpawnFood, so it has no null result of its own.
Ref<FoodGameObject> SubFoilageController::SpawnFeedFood(const Food& food, Vector2 pos) {
  const Food made = Make(food, pos, &Owner());
  made->InitDrag();
  if (IsOverView()) made->Owner().SetActive(false);
  return made;
}

Ref<FoodGameObject> SubFoilageController::GetFeedFood(FoodCategory category) const {
  const auto found = std::ranges::find(FeedFoods, category, [](const Food& food) { return food->Category; });
  return found == FeedFoods.end() ? nullptr : *found;
}

std::vector<FoodGameObject*> SubFoilageController::GetFoodInRadius(Vector2 position, float radius) const {
  std::vector<FoodGameObject*> foods;
  // The search runs around the position that PosSafe2D gives back, which may differ from the one
  // asked for.
  const Vector2 at = NatureController::Instance()->PosSafe2D(position, radius);
  for (const FoodCollsionObject* circle :
       CollisionRefObject::GetAll<FoodCollsionObject>(at, radius, Mask::Food))
    foods.push_back(&circle->FoodGO);
  return foods;
}

void SubFoilageController::CheckFoodAmount() {
  std::vector<Food> fed;
  for (const Food& food : foodGameObjects_)
    if (((food->IsDroped() && food->Feedable()) || food->DropedFish) && !food->Dying()) fed.push_back(food);
  // Make appends, so the oldest come first: 18 pieces with a limit of 15 lose the first three.
  // Adding the limit to i, instead of subtracting it from the size, avoids an unsigned wrap when
  // there are fewer. Pieces already dying aren't counted.
  for (size_t i = 0; i + static_cast<size_t>(MaxFeedableFood) < fed.size(); ++i) fed[i]->KillMe();
}

void SubFoilageController::ShowFood(bool show) {
  for (const Food& food : foodGameObjects_) food->Owner().SetActive(show);
}
void SubFoilageController::RemoveFood(FoodGameObject& fgo) { std::erase(foodGameObjects_, Food(&fgo)); }

}  // namespace Wildmere
