/*
 * Carries a single plant through its life by means of tweens. Spawn scales it up and hands it to
 * its segment as frozen; UpdateDepth keeps it on the ground and starts Die where the depth no
 * longer suits it. Die leads, directly or through Wait, to Wither, which unfreezes the plant,
 * shrinks it and has the controller remove it. A running tween can't be stopped, so dieing_ makes
 * the growth callbacks do nothing once death has begun.
 */
#include "modules/Wildmere/plants/SubFoilageInstance.h"

#include "engine/core/Random.h"
#include "modules/Wildmere/food/FoodGameObject.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/motion/DovideTween.h"
#include "modules/Wildmere/plants/SubFoilageController.h"

using namespace engine;

namespace Wildmere {

void SubFoilageObject::Fields(FieldVisitor& f) {
  f("SharedMesh", SharedMesh), f("SharedLODMesh", SharedLODMesh), f("VisibleInOverView", VisibleInOverView),
      f("TreeHugger", TreeHugger), f("DontAllowPlates", DontAllowPlates);
  f("RotateWithGround", RotateWithGround), f("Solid", Solid), f("WaterFoilage", WaterFoilage),
      f("WaterDepth", WaterDepth);
  f("BottomFoilage", BottomFoilage), f("Radius", Radius), f("ScaleRange", ScaleRange);
}
void SubFoilageObject::OnLoaded() {
  MapPlant(SharedMesh);
  MapPlant(SharedLODMesh);
}

void SubFoilageHabitat::Fields(FieldVisitor& f) {
  HabitatSO::Fields(f);
  f("MaxSubFoilagePerBioSphere", MaxSubFoilagePerBioSphere), f("FoodMinSpawnDelay", FoodMinSpawnDelay),
      f("Foods", Foods);
  f("PlateChance", PlateChance), f("Plates", Plates), f("RareObjectChance", RareObjectChance),
      f("RereObjects", RereObjects);
  f("Objects", Objects), f("TreeHugeDistance", TreeHugeDistance);
}

SubFoilageInstance::SubFoilageInstance(const Ref<SubFoilageObject>& masterObject,
                                       const SubFoilageHabitat& originHabitat, CollisionRef ref, Vector2 at,
                                       float scale, const Quaternion& rotation)
    : NatureObjectInstance(InWorld(at, NatureController::Instance()->WaterLevel), {scale, scale, scale},
                           rotation, ref, masterObject->Radius * scale),
      MasterObject(masterObject),
      OriginHabitat(originHabitat),
      orgRot_(rotation),
      orgScale_(scale) {
  UpdateDepth();
}

void SubFoilageInstance::UpdateDepthOnGround() {
  if (MasterObject->RotateWithGround) {
    Positions.y = WildmereLib::GetDepthAndNormal(OnMap(Positions), normal_);
    // Tilts the original rotation, not the current one, so that repeated ground changes don't pile
    // up.
    Rotation = Quaternion::FromTo({0, 1, 0}, normal_) * orgRot_;
  } else {
    Positions.y = WildmereLib::GetDepth(OnMap(Positions));
  }
  UpdateTransform();
}

void SubFoilageInstance::UpdateDepth() {
  const float water = NatureController::Instance()->WaterLevel;
  if (MasterObject->WaterFoilage) {
    if (MasterObject->BottomFoilage) UpdateDepthOnGround();
    const float ground = WildmereLib::GetDepth(OnMap(Positions));
    // With water at 10 and a WaterDepth of {1, 4}, ground from 6 to 9 is fine; anything else
    // withers the plant without a wait.
    if (ground > water - MasterObject->WaterDepth.x || ground < water - MasterObject->WaterDepth.y) Die(true);
  } else {
    UpdateDepthOnGround();
    // Positions.y is the ground height here, as the line above has just set it.
    if (Positions.y < water) Die(false);
  }
  UpdateCullingBounds(*MasterObject->SharedMesh);
}

// --- Coming and going. While it changes its segment draws it by itself.

void SubFoilageInstance::ShowScale(float scale) {
  Scale = {scale, scale, scale};
  UpdateTransform();
  if (Segment) Segment->RenderSubFoilage(*this);
}

void SubFoilageInstance::Spawn() {
  ShowScale(0.1f);
  DovideTween::Start({this, &SubFoilageInstance::GrowIn}, 0.2f);
}
bool SubFoilageInstance::GrowIn(float progress) {
  if (dieing_) return true;
  ShowScale(orgScale_ * progress);
  // The plant freezes on the tween's closing call, which passes exactly 1 and so has drawn it at
  // full scale.
  if (progress == 1 && Segment) Segment->FrezzSubFoilage(*this);
  return false;
}

void SubFoilageInstance::Die(bool fast) {
  // exchange returns the old value, so only the first call starts a tween; UpdateDepth may call
  // again at each ground change.
  if (std::exchange(dieing_, true)) return;
  if (fast)
    DovideTween::Start({this, &SubFoilageInstance::Wither}, 0.2f);
  else
    DovideTween::Start({this, &SubFoilageInstance::Wait}, Random::Range(0.0f, 2.0f));
}
bool SubFoilageInstance::Wait(float progress) {
  // The tween serves as a mere timer: earlier calls do nothing. The random length spreads the
  // withering of plants that lose their ground together over up to two seconds.
  if (progress == 1) DovideTween::Start({this, &SubFoilageInstance::Wither}, 0.2f);
  return false;
}
bool SubFoilageInstance::Wither(float progress) {
  // Unfreezes once, on the first call past 0, and ahead of ShowScale, which draws the plant by
  // itself.
  if (progress > 0 && !std::exchange(unfrezzFlag_, true) && Segment) Segment->UnfrezzSubFoilage(*this);
  // At progress 0.4 a plant of scale 1.5 is down to 0.9.
  ShowScale((1 - progress) * orgScale_);
  // Remove may free this plant, so no member may be used after it.
  if (progress == 1) SubFoilageController::Instance()->Remove(*this);
  return false;
}

void SubFoilageInstance::Destroy() {
  // Leaves the segment while the plant is still whole; the base class tears down the rest.
  if (Segment) Segment->RemoveSubFoilage(*this);
  NatureObjectInstance::Destroy();
}

}  // namespace Wildmere
