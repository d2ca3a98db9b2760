/*
 * Grows undergrowth on the map and takes it away again. A spawn is tested for position, water
 * depth and collisions before the plant enters all_ and its ground segment. From then on the frame
 * update scales it up, lets it rest, or shrinks it, and erases it once it has shrunk to nothing. A
 * change of the ground makes the plants measure their depth again, which may start their dying.
 */
#include "modules/Wildmere/plants/SubFoilage.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/food/Food.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

static constexpr float kRoomForAnimals = 0.7f;  // around what they can't walk through

void SubFoilageObject::Fields(FieldVisitor& f) {
  f("SharedMesh", SharedMesh), f("VisibleInOverView", VisibleInOverView), f("TreeHugger", TreeHugger),
      f("DontAllowPlates", DontAllowPlates);
  f("RotateWithGround", RotateWithGround), f("Solid", Solid), f("WaterFoilage", WaterFoilage),
      f("WaterDepth", WaterDepth);
  f("BottomFoilage", BottomFoilage), f("Radius", Radius), f("ScaleRange", ScaleRange);
}

void SubFoilageHabitat::Fields(FieldVisitor& f) {
  HabitatSO::Fields(f);
  f("MaxSubFoilagePerBioSphere", MaxSubFoilagePerBioSphere), f("FoodMinSpawnDelay", FoodMinSpawnDelay),
      f("Foods", Foods);
  f("PlateChance", PlateChance), f("Plates", Plates), f("RareObjectChance", RareObjectChance),
      f("RereObjects", RereObjects);
  f("Objects", Common), f("TreeHugeDistance", TreeHugeDistance);
}

// Whether the ground there is as deep under water as the plant wants it, or dry.
static bool IsRightDepth(const SubFoilageObject& kind, float ground) {
  const float water = WildmereLib::Map().waterLevel;
  if (!kind.WaterFoilage) return ground >= water;
  // WaterDepth is measured downwards: with water at 10 and a WaterDepth of {1, 3}, the ground must
  // lie between 7 and 9, both included.
  return ground >= water - kind.WaterDepth.y && ground <= water - kind.WaterDepth.x;
}

SubFoilageInstance::SubFoilageInstance(const Ref<SubFoilageObject>& kind, const SubFoilageHabitat& habitat,
                                       const BioSphere& cell, Vector2 at, float scale, bool hasCircle)
    : kind_(kind),
      habitat_(habitat),
      cell_(cell),
      turn_(Quaternion::Euler(0, Random::Range(0.0f, 360.0f), 0)),
      fullScale_(scale) {
  if (hasCircle) {
    // A solid plant carries both bits, so a search for plain SubFoilage still finds it.
    const int mask = CollisionMask::SubFoilage | (kind->Solid ? CollisionMask::SolidSubFoilage : 0);
    circle_ = std::make_unique<CollisionCircle>(*this, mask, at, kind->Radius * scale);
  }
  // Starts at water level; UpdateDepth then lowers or lifts it to the ground unless it is a water
  // plant that floats.
  Positions = InWorld(at, WildmereLib::Map().waterLevel);
  Rotation = turn_;
  Scale = {0.01f, 0.01f, 0.01f};
  UpdateDepth();
}

void SubFoilageInstance::UpdateDepth() {
  const Vector2 at = OnMap(Positions);
  const float ground = WildmereLib::GetDepth(at);
  if (!kind_->WaterFoilage || kind_->BottomFoilage) Positions.y = ground;
  // Tilts from turn_ and not from the present Rotation, so repeated ground changes don't add up
  // and the plant keeps its random heading.
  if (kind_->RotateWithGround) Rotation = Quaternion::FromTo({0, 1, 0}, WildmereLib::GetNormal(at)) * turn_;
  if (!IsRightDepth(*kind_, ground)) Die(kind_->WaterFoilage);
}

void SubFoilageInstance::Die(bool fast) {
  // The first call decides the wait; a later one, even a fast one, changes nothing.
  if (dies_) return;
  dies_ = true;
  wait_ = fast ? 0 : Random::Range(0.0f, 2.0f);
}

bool SubFoilageInstance::Update(float seconds) {
  // During the wait the plant keeps its size, and a resting one goes on resting.
  if (dies_ && (wait_ -= seconds) > 0) return true;
  IsResting = !dies_ && grown_ == 1;
  if (IsResting) return true;
  // Growing takes 0.5 seconds and shrinking 0.2: a frame of 0.1 seconds adds 0.2 or takes away
  // 0.5. The clamp lets grown_ land on exactly 1, which the resting test above compares with.
  grown_ = Clamp01(grown_ + seconds / (dies_ ? -0.2f : 0.5f));
  float scale = fullScale_ * (dies_ ? grown_ : EaseOut(Easing::kBack, grown_));
  Scale = {scale, scale, scale};
  return !dies_ || grown_ > 0;
}

void SubFoilageController::OnStart() {
  NatureController::Instance()->OnGroundChanged.Add(this, &SubFoilageController::OnGroundChanged);
}
void SubFoilageController::OnGroundChanged() {
  // UpdateDepth merely marks a plant as dying, so all_ keeps its size during this walk; OnFrame
  // does the erasing.
  for (const auto& plant : all_) plant->UpdateDepth();
}
void SubFoilageController::OnFrame() {
  std::erase_if(all_, [](const auto& plant) { return !plant->Update(Time::DeltaTime()); });
}

bool SubFoilageController::SpawnSubFoilage(const SubFoilageHabitat& habitat,
                                           const Ref<SubFoilageObject>& kind, const BioSphere& cell,
                                           Vector2 at, float scale, bool hasCircle) {
  using Mask = CollisionMask;
  const NatureController& nature = *NatureController::Instance();
  // The extra room counts for the tests alone. A solid plant of radius 0.5 at scale 2 needs 1.7
  // free, but its own circle has radius 1.
  const float room = kind->Radius * scale + (kind->Solid ? kRoomForAnimals : 0);
  if (!nature.IsSafePos(at, room) || !IsRightDepth(*kind, WildmereLib::GetDepth(at))) return false;
  if (CollisionCircle::Any(at, room, Mask::TreeStem | Mask::SubFoilage | Mask::Food)) return false;
  all_.push_back(std::make_unique<SubFoilageInstance>(kind, habitat, cell, at, scale, hasCircle));
  nature.GetSegement(at).SubFoilages.Add(*all_.back());
  return true;
}

// Dying plants no longer belong to their cell, so the count drops as soon as they start to wither,
// before they are erased.
int SubFoilageController::CountOf(const BioSphere& cell) const {
  return static_cast<int>(
      std::count_if(all_.begin(), all_.end(), [&](const auto& plant) { return plant->IsOf(cell); }));
}
void SubFoilageController::Wither(const BioSphere& cell, const SubFoilageHabitat& habitat) {
  for (const auto& plant : all_)
    if (plant->IsOf(cell) && plant->IsOf(habitat)) plant->Die(false);
}

}  // namespace Wildmere
