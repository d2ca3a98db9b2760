/*
 * Keeps the pile of sheets on the mat and the loose food that lies on it. Sheets enter through
 * AddRollLayer, are counted in currentHeight_, and leave from the bottom once the pile is above
 * maxHeight. Two updates drive it: Tick lets sheets sink and runs the jump wave, while
 * OnStationUpdate, called by the station, raises the physics plane and then sends back, pushes or
 * thins out the food. LayersChanged tells the roll tool that it must gather the sheets anew.
 */
#include "modules/Rollmira/rolling/RollingArea.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/rolling/RollingStation.h"
#include "modules/Rollmira/rolling/RollingTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

using RollingUtils::ClosestPoint;

static RollingTool& Roller() { return *TheGame().toolManager->Get<RollingTool>(ToolType::RollTool); }

void RollingArea::Fields(FieldVisitor& f) {
  f("rollBounds", rollBounds), f("maxHeight", maxHeight), f("ingredientsAreaLimit", ingredientsAreaLimit);
}

void RollingArea::Setup() {
  rollRoot = SceneObject::Create("RollRoot", &Owner());
  rollRoot->SetLocalEulerAngles({-90, 0, 0});  // its y is up from the mat
}

// --- The layers

void RollingArea::ActivateRollLayer(const Blueprint& blueprint, bool animate) {
  // The new sheet starts on top of where the pile is seen now, which can be above currentHeight_
  // while sheets are still sinking.
  float height = GetCurrentTopHeight();
  activeRollLayers_.emplace_back().Activate(blueprint, *rollRoot, height, animate);
  layersChanged_ = true;
  currentHeight_ += blueprint->layerHeight;
}

// A sheet of the same blueprint as the top one only thickens that entry. A different one first
// unrolls what is being rolled, then clears away the finished roll.
void RollingArea::AddRollLayer(const Blueprint& blueprint, bool animate) {
  if (HaveLayers() && activeRollLayers_.back().rollLayerBlueprint == blueprint) {
    activeRollLayers_.back().AddAnotherLayer(animate);
    currentHeight_ += blueprint->layerHeight;
  } else {
    Roller().TriggerRollback(false);
    ActivateRollLayer(blueprint, animate);
    Roller().TriggerFinnishedRollJumpDown();
  }
  // The tolerance absorbs rounding in the running sum. With maxHeight 0.05 and sheets of 0.01,
  // five stay and a sixth brings 0.06, so the lowest goes.
  constexpr float kTolerance = 0.0001f;
  while (currentHeight_ > maxHeight + kTolerance && HaveLayers()) RemoveLowestLayer();
}

void RollingArea::GoingToAddLayer(const Blueprint& blueprint) {
  constexpr float kTolerance = 0.0001f;
  while (maxHeight + kTolerance < currentHeight_ + blueprint->layerHeight && HaveLayers())
    RemoveLowestLayer();
}

void RollingArea::RemoveLowestLayer() {
  RollLayerObject& lowest = activeRollLayers_.front();
  // The height is taken off before the entry is moved away below, and by one sheet even if the
  // entry holds several.
  currentHeight_ -= lowest.rollLayerBlueprint->layerHeight;
  layersChanged_ = true;
  if (lowest.numberOfLayers > 1) return lowest.RemoveLayer(true);
  lowest.DeSpawn();
  deSpawningRollLayers_.push_back(std::move(lowest));
  activeRollLayers_.erase(activeRollLayers_.begin());
}

void RollingArea::ClearLayers() {
  for (RollLayerObject& layer : activeRollLayers_) layer.Deactivate();
  activeRollLayers_.clear();
  newHeight_ = currentHeight_ = 0;
  layersChanged_ = true;
}

const RollingArea::Layers& RollingArea::GetRollLayers() {
  layersChanged_ = false;
  return activeRollLayers_;
}

// Sets just the goal; OnStationUpdate moves the plane there bit by bit. Without a blueprint the
// goal is the pile as it is.
void RollingArea::TriggerPhysicsPlaneShift(const Blueprint& blueprint) {
  newHeight_ = currentHeight_ + (blueprint ? blueprint->layerHeight : 0);
}

float RollingArea::GetCurrentTopHeight() const {
  return HaveLayers()
             ? activeRollLayers_.back().GetHeightInStack() + activeRollLayers_.back().GetLayerHeight()
             : 0;
}

RollingArea::Vector3 RollingArea::GetLayersTopPos() const {
  return Owner().Position() - Vector3(0, 0, currentHeight_);
}

// Those that have lost what they lay on sink.
void RollingArea::SettleLayers() {
  constexpr float kLayerFallSpeed = 0.01f;
  float rest = 0, fall = kLayerFallSpeed * Time::DeltaTime();
  for (RollLayerObject& layer : activeRollLayers_) {
    layer.ActiveTick();
    // A layer sinks by 0.01 a second until it meets the summed heights beneath it, so one that
    // lost a 0.01 sheet below needs a second.
    layer.SetHeightInStack(std::max(rest, layer.GetHeightInStack() - fall));
    rest += layer.GetLayerHeight();
  }
  for (RollLayerObject& layer : deSpawningRollLayers_) {
    layer.DeSpawnTick();
    if (layer.IsReadyForDeactivation()) layer.Deactivate();
  }
  std::erase_if(deSpawningRollLayers_, [](const RollLayerObject& layer) { return !layer.layerRenderer; });
}

void RollingArea::Tick() {
  SettleLayers();
  jumpWave_.WaveTick(Time::DeltaTime(), TheGame().foodManager->sceneFoods);
}

// --- Places

Bounds RollingArea::GetSheetBounds() const { return {Owner().Position(), {0.5f, 0.5f, 0.5f}}; }

Bounds RollingArea::GetRollBounds() const { return {Owner().Position(), Vector3(rollBounds / 2, 0.5f)}; }

// Where its middle may be, for all of it to lie on the mat.
Bounds RollingArea::GetFoodMoveBounds(const Food& food) const {
  Bounds mat = GetRollBounds();
  // A food larger than the mat would give negative extents and so a box with its minimum above its
  // maximum; abs prevents that. Half sizes 0.75 and 0.9 give 0.15, not -0.15.
  Vector3 room = mat.extents - food.RendererBounds().extents;
  return {mat.center, {std::abs(room.x), std::abs(room.y), std::abs(room.z)}};
}

// --- The food on it

void RollingArea::OnStationUpdate() {
  constexpr float kPhysicsPlaneSpeed = 0.05f;
  currentFakePhysicsHeight_ =
      MoveTowards(currentFakePhysicsHeight_, newHeight_, kPhysicsPlaneSpeed * Time::DeltaTime());
  static_cast<RollingStation&>(*TheGame().stationManager->station)
      .UpdatePhysicsPlaneHeight(currentFakePhysicsHeight_);
  ReturnFoodBesideMat();
  PushFoodFromRim();
  LimitArea();
}

// What is laid beside the mat goes back to the tray.
void RollingArea::ReturnFoodBesideMat() const {
  FoodManager& foods = *TheGame().foodManager;
  std::vector<Ref<Food>> onMat = foods.OverlapBoxToFood(Owner().Position().XY(), rollBounds);
  // A copy, because passing food to the tray can shrink sceneFoods during the loop.
  std::vector<Ref<Food>> all = foods.sceneFoods;
  for (const Ref<Food>& food : all) {
    // Food in a finger's hold, in flight or without physics, as when it is being rolled in, isn't
    // judged by where it lies.
    if (food->dragger || !food->HasPhysics() || food->IsLerping() || food->IsLerpingGraphics()) continue;
    if (std::find(onMat.begin(), onMat.end(), food) == onMat.end())
      foods.PassFoodToTray(*food, TrayPlateType::Temporal);
  }
}

void RollingArea::PushFoodFromRim() const {
  const Curve& force = RollingUtils::RollCurve("ingredientLimitForce");
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods) {
    Vector3 place = food->RendererBounds().center;
    Vector2 way = (ClosestPoint(GetFoodMoveBounds(*food), place) - place).XY();
    // Inside the box the closest point is the food's own centre, so the way is zero and there is
    // nothing to normalise.
    if (way.Length() > 0 && food->HasPhysics())
      food->foodRigidbody->AddForce(way.Normalized() * force(way.Length()));
  }
}

// With too much food on the mat, what was touched longest ago goes.
void RollingArea::LimitArea() const {
  FoodManager& foods = *TheGame().foodManager;
  auto area = [&foods] {
    float sum = 0;
    for (const Ref<Food>& food : foods.sceneFoods) sum += food->polygonArea;
    return sum;
  };
  while (ingredientsAreaLimit > 0 && foods.sceneFoods.size() >= 2 && area() > ingredientsAreaLimit) {
    size_t before = foods.sceneFoods.size();
    foods.PassFoodToTray(*foods.GetOldestInteractedFood(), TrayPlateType::Temporal);
    // Stops if the tray didn't take the food out of the list, or the loop would not end.
    if (foods.sceneFoods.size() >= before) return;
  }
}

// --- What is seen

void RollingArea::PlaySmoke(const Vector3& place) const {
  ParticleEffectsManager::Emit(EffectType::FinishRollSmoke, place, 12);
}

void RollingArea::StartWave() {
  Vector3 half(rollBounds.x / 2, 0, 0);  // sheets come from the right
  jumpWave_.StartWave(Owner().Position() + half, Owner().Position() - half);
}

}  // namespace Rollmira
