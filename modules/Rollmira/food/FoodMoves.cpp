// How food gets from the station to the tray, back, and onto the plate.
#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingFoodDragger.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/rolling/RollingArea.h"
#include "modules/Rollmira/room/Radio.h"
#include "modules/Rollmira/shaping/ShapeMachineHose.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

// --- To the tray

Ref<TrayFood> FoodManager::PassFoodToTray(Food& food, TrayPlateType type) { return PassToTray(food, type); }
Ref<TrayFood> FoodManager::PassFoodToTray(PlatingFood& food, TrayPlateType type) {
  return PassToTray(food, type);
}

void FoodManager::Remove(SceneFood& food) {
  // The address tells which of the instance's bodies this is. The instance itself stays, but
  // `food` is not to be used after this.
  if (food.foodInstance->platingFood.Get() == &food)
    DestroyPlatingFood(food.foodInstance->platingFood);
  else
    DestroyFood(food.foodInstance->foodGameObject);
}

// It looks the same from the tray's camera as it did from the main one, and then gets as large as food is
// there.
void FoodManager::LieDown(TrayFood& trayFood, SceneFood& food, float sizeInTray) const {
  TrayManager& tray = *TheGame().trayManager;
  SceneObject& place = trayFood.Owner();
  place.SetPosition(tray.ScenePosToTrayPos(food.Owner().Position(), -1));
  // Takes the main camera's turn out of the food's and puts the tray camera's in. If both cameras
  // look the same way, the food keeps its rotation.
  place.SetRotation(tray.GetTrayCamera(-1).Owner().Rotation() *
                    TheGame().cameraManager->mainCamera->Owner().Rotation().Inverse() *
                    food.Owner().Rotation());
  trayFood.originalScale = trayFood.trayFoodCountTargetScale = Vector3(1, 1, 1) * sizeInTray;
  trayFood.originalRotation = food.dragger ? food.Owner().Rotation() : Quaternion();
  trayFood.rescaleFactor = food.foodInstance->scaleFactor;
  // As large as it was at the station.
  constexpr float kStep = 0.1f;
  // Measures how large one scene unit is on the tray by carrying over two points 0.1 apart. If
  // they end up 0.05 apart, the unit is 0.5, and graphics with a scale of 2 start at 1.
  Vector3 middle = food.RendererBounds().center, aside = middle + Vector3(kStep, 0, 0);
  float unit = Distance(tray.ScenePosToTrayPos(aside, -1), tray.ScenePosToTrayPos(middle, -1)) / kStep;
  float scale = unit * food.Graphics().LossyScale().x;
  // If the projection gives no finite number, the food starts at its final tray size.
  place.SetLocalScale(std::isfinite(scale) ? scale : sizeInTray);
  trayFood.SetTransitionScaleToTrayScale();
}

Ref<TrayFood> FoodManager::PassToTray(SceneFood& food, TrayPlateType type) {
  Instance instance = food.foodInstance;
  TrayManager& tray = *TheGame().trayManager;
  Ref<TrayFood> trayFood = instance->trayFood;
  // A tray body is still there when the food was on its way into the scene. That one turns back,
  // so no second one is made.
  if (trayFood) {
    trayFood->StopLerpIntoSceneAndTransitionToTray();
  } else {
    trayFood = CreateTrayFood(instance);
    // Called once the new body is in the list, so that it counts; it is handed over so that it
    // isn't the one to go.
    LimitTrayFood(*trayFood);
    Vector3 size = instance->GetCombinedLocalBounds().Size();
    float length = (*Curves().tray)["foodScaleRemappingCurve"].x(std::max(size.x, size.y));
    // The longer side, remapped by the curve, is brought to a length of 1: a result of 2 gives a
    // scale of 0.5. A result of 0.1 would give 10, which is held at 5, and the lower bound of 0.01
    // keeps the division from blowing up.
    LieDown(*trayFood, food, std::min(1 / std::max(length, 0.01f), 5.f));
  }
  if (food.dragger) {
    // If the finger can keep hold of it on the tray, the food isn't dropped on any plate.
    // Otherwise it counts as thrown and goes on to the drop below. `Remove` waits until the
    // dragger has been offered to the tray, because destroying a body releases the dragger it has.
    if (TheGame().foodDraggerController->ConvertIntoTrayFoodDragger(*food.dragger)) {
      Remove(food);
      tray.OpenPlatesTray();
      return trayFood;
    }
    TheGame().foodAudioController->PlayFoodThrown(*instance);
  }
  bool isTrash = tray.DropFoodOnNearestPlate(*trayFood, true, true, static_cast<int>(Utils::MaskOf(type)));
  Remove(food);
  // If the tray body was there before, `transform` pointed at the body just removed and was
  // cleared with it, so it is set here.
  instance->transform = &trayFood->Owner();
  if (!isTrash) tray.OpenPlatesTray();
  return trayFood;
}

void FoodManager::LimitTrayFood(const TrayFood& newest) {
  if (static_cast<int>(trayFoods.size()) <= TheGame().limitsHub->maxTrayFoodCount) return;
  TrayManager& tray = *TheGame().trayManager;
  // Temporal plates give way before normal ones, and the first food of the fullest plate goes.
  // Without such a plate it is the first of all tray food. If that turns out to be the newest,
  // nothing goes.
  Ref<TrayPlate> fullest = tray.GetFullestPlate(TrayPlateType::Temporal);
  if (!fullest) fullest = tray.GetFullestPlate(TrayPlateType::Normal);
  Ref<TrayFood> oldest = fullest ? fullest->trayFoods.front() : trayFoods.front();
  if (oldest != &newest) ScaleDownTrayFood(*oldest);
}

void FoodManager::MoveFoodToTray() {
  // The station hears of it while its food is still there.
  if (const Ref<Station>& station = TheGame().stationManager->station) station->OnMoveSceneFoodToTray();
  // A copy, newest first, because each pass shortens `sceneFoods`. One pass may also end another
  // food, so each is checked again when its turn comes.
  std::vector<Ref<Food>> all(sceneFoods.rbegin(), sceneFoods.rend());
  for (const Ref<Food>& food : all)
    if (food && !food->Destroyed()) PassFoodToTray(*food, TrayPlateType::Temporal);
}

// --- From the tray

Ref<SceneFood> FoodManager::PassTrayFoodToScene(TrayFood& trayFood, bool animateTransition, bool forceSpawn,
                                                bool wasTapInTray, bool skipSpawnCheck) {
  TrayManager& tray = *TheGame().trayManager;
  const Station& station = *TheGame().stationManager->station;
  bool isPlating = station.type == StationType::PlatePresentation;
  // At the presentation two pieces need at least 0.2 between them, and the plate must have room.
  // `skipSpawnCheck` passes over both tests and leaves the time of the last spawn as it was.
  if (isPlating && !skipSpawnCheck) {
    if (Game::time - lastPlateSpawnTime_ < 0.2f ||
        !static_cast<const PlatingStation&>(station).CanAddFoodToPlate()) {
      tray.DropFoodOnOriginalPlate(trayFood);
      return nullptr;
    }
    lastPlateSpawnTime_ = Game::time;
  }
  // `forceSpawn` overrides the station's refusal, but not the plate's checks above.
  if (!forceSpawn && !station.foodCanBeSpawned) {
    tray.DropFoodOnOriginalPlate(trayFood);
    return nullptr;
  }
  Instance instance = trayFood.foodInstance;
  Tracking::RegisterFoodTypeUsage(instance->blueprint->type);
  // Holds the tray body to the end of this method, whatever the plate and the tray let go of
  // below.
  Ref<TrayFood> alive(&trayFood);
  int layer = trayFood.Owner().Layer();
  Vector3 place = trayFood.Owner().Position();
  // A held piece starts from under the finger; just its depth comes from the tray body.
  if (trayFood.dragger && trayFood.dragger->GetTouch())
    place = Vector3(tray.ScreenPosToTrayPos(trayFood.dragger->GetTouch()->Position, layer).XY(), place.z);
  Vector3 from = tray.TrayPosToScenePos(place, layer);
  Ref<SceneFood> food;
  if (isPlating)
    food = CreatePlatingFood(instance, wasTapInTray);
  else
    food = CreateFood(instance);
  food->Owner().SetPosition(from);
  Ref<FoodDragger> dragger = trayFood.dragger;
  // A forced spawn takes the food out of the hand. Otherwise the dragger is turned into one for
  // the scene, and if that yields none, the food is treated as not held.
  if (dragger && forceSpawn)
    dragger->ReleaseFood(true);
  else if (dragger)
    dragger = TheGame().foodDraggerController->ConvertIntoSceneFoodDragger(*dragger);
  bool isDragged = dragger && !forceSpawn;
  if (isDragged || animateTransition) {
    Vector3 target = forceSpawn ? from : GetSpawnPosition(*food, from, true, nullptr, isDragged);
    if (station.type == StationType::FoodShaping) target = BesideTheMachine(*food, target);
    // The body is at its target at once, and just the graphics travel there from the tray. Physics
    // and later spawns thus see it where it will lie.
    food->Owner().SetPosition(target);
    food->LerpGraphicsIntoScene(&(*Curves().food)[isDragged ? "lerpGraphicsToSceneFromTrayWithTouchTRSCurve"
                                                            : "lerpGraphicsToSceneFromTrayTRSCurve"],
                                from, tray.TrayRotToSceneRot(trayFood.Owner().Rotation(), layer),
                                Vector3(1, 1, 1) * 0.1f);
    if (forceSpawn) food->UpdateLerpGraphicsScale();
  }
  // The tray body leaves its plate but isn't destroyed here. It goes on in `LerpIntoScene`, which
  // is why `PassToTray` can still find one if the food turns back.
  if (trayFood.trayPlate) trayFood.trayPlate->RemoveFood(*instance);
  if (station.spawningFoodFromTrayClosesTray) tray.Close(true, false);
  alive->LerpIntoScene(food, forceSpawn ? 0.2f : isDragged ? 0.5f : 1.f, !isDragged);
  instance->transform = &food->Owner();
  return food;
}

// Wide food stands on its end beside the machine.
Vector3 FoodManager::BesideTheMachine(SceneFood& food, Vector3 target) const {
  Vector3 half = food.foodInstance->GetCombinedBounds().extents;
  float machine = TheGame().stationManager->station->GetFoodSpawnTransform().Position().x;
  // A piece wider than it is high and closer than 0.6 to the machine gets a quarter turn, which
  // swaps its width and height. Its target stays as it was.
  if (half.x > half.y && std::abs(target.x - machine) < 0.6f)
    food.Owner().SetRotation(food.Owner().Rotation() * Quaternion::AngleAxis(90, {0, 0, 1}));
  else
    target.x -= std::max(machine - 0.6f - (target.x + half.x), 0.f);
  return target;
}

// --- When the child goes to another station

void FoodManager::PrepareFoodForStationTransition(Food& food) {
  // Pieces cut from the same food go together, so the whole group gets ready, `food` included.
  for (const Ref<Food>& one : sceneFoods)
    if (one->foodInstance->cutPiecesGroupID == food.foodInstance->cutPiecesGroupID)
      one->PrepareForStationTransition();
}

void FoodManager::OnStationTransition() {
  isTransitioning_ = true;
  // Just notes the time and whether the next station's group wants the food parked. The food
  // itself moves in `OnStationSelect`.
  transitionTime_ = static_cast<float>(Time::Now());
  StationGroup* group = TheGame().stationManager->GroupOfNextStation();
  movesFoodToTray_ = group && group->moveFoodToTemporalTrayPlates;
}

void FoodManager::OnStationSelect() {
  if (isTransitioning_) {
    // Parking comes first, so the steps after it deal with the food that travels along. Parked
    // food is fetched back just when this move parks none.
    if (movesFoodToTray_) MoveFoodToTrayTemporalPlates();
    for (const Ref<Food>& food : sceneFoods) food->OnStationChange();
    MoveFoodFromToStation();
    if (!movesFoodToTray_) RestoreFoodFromTrayTemporalPlates();
    isTransitioning_ = false;
  } else if (lastChangeFrame_ != Time::FrameCount()) {
    lastChangeFrame_ = Time::FrameCount();
    if (TheGame().stationManager->station->moveFoodBetweenStations) MoveFoodToTrayTemporalPlates();
    RestoreFoodFromTrayTemporalPlates();
  }
}

void FoodManager::MoveFoodToTrayTemporalPlates() {
  const Ref<Station>& before = TheGame().stationManager->prevStation;
  std::vector<Ref<Food>> all = sceneFoods;
  for (const Ref<Food>& food : all) {
    // What was touched within the last half second before the move goes along with the child. With
    // a move at 10.0, food touched at 9.7 stays in the scene and food touched at 9.0 is parked.
    if (transitionTime_ - food->GetLastInteractionTime() <= 0.5f) continue;
    // Read now, because passing the food to the tray destroys this body.
    Vector3 place = food->Owner().Position(), scale = food->Owner().LocalScale();
    Quaternion turn = food->Owner().Rotation();
    Ref<TrayFood> parked = PassFoodToTray(*food, TrayPlateType::Temporal);
    // Without a station before this one there is nowhere to return to, so no place is noted.
    if (!parked || !before) continue;
    parked->originalStation = before->type;
    parked->originalStationPosition = place;
    parked->originalStationRotation = turn;
    parked->originalStationScale = scale;
  }
}

void FoodManager::MoveFoodFromToStation() {
  if (!TheGame().stationManager->prevStation) return;
  const SceneObject& place = TheGame().stationManager->station->GetFoodSpawnTransform();
  for (const Ref<Food>& food : sceneFoods) {
    // Held food stays with the finger; the rest is gathered at the new station's spawn place.
    if (!food->dragger) food->Owner().SetPosition(place.Position());
    food->MoveToNewStation();
  }
}

void FoodManager::RestoreFoodFromTrayTemporalPlates() {
  StationType here = TheGame().stationManager->Type();
  std::vector<Ref<TrayFood>> all = trayFoods;
  for (const Ref<TrayFood>& food : all) {
    // Just food that still lies on a dynamically positioned plate and came from this station goes
    // back. Once it is on another kind of plate, it stays on the tray.
    if (!food || !food->trayPlate || !food->trayPlate->isDinamicallyPositioned ||
        food->originalStation != here)
      continue;
    // Cleared before the attempt, so food that the station refuses stays on the tray and isn't
    // tried again at the next selection.
    food->originalStation = StationType::None;
    Vector3 position = food->originalStationPosition, scale = food->originalStationScale;
    Quaternion rotation = food->originalStationRotation;
    Ref<SceneFood> back = PassTrayFoodToScene(*food, false);
    if (!back) continue;
    // Brought in without animation and then put exactly as it lay, which overrides the place
    // worked out on the way.
    back->Owner().SetPosition(position);
    back->Owner().SetRotation(rotation);
    back->Owner().SetLocalScale(scale);
  }
}

// --- Where it may appear

static bool IsBody(const SceneFood& food) { return food.foodInstance->foodGameObject.Get() == &food; }

// Inwards from the rim, and beside what lies there already, which makes room.
Vector3 FoodManager::SpawnInPan(SceneFood& food, Vector3 position) const {
  Vector2 middle = TheGame().stationManager->station->GetFoodSpawnTransform().Position().XY();
  Vector2 way = position.XY() - middle;
  // Half the diagonal, so the food fits whatever its turn: half sides of 0.3 and 0.4 give 0.5.
  float radius = food.foodInstance->GetCombinedBounds().extents.XY().Length();
  RaycastHit2D hit = Physics2D::Raycast(middle, way, way.Length(), {.layers = Layer::Mask(Layer::kFloor)});
  // The rim lies between the middle and the wanted place, so the food is pulled back by its
  // radius. With the rim at 2 and a radius of 0.5, it lands at 1.5 from the middle.
  if (hit && way.Length() > 0) return Vector3(hit.point - way.Normalized() * radius, position.z);
  std::array<Ref<Collider2D>, 10> found;
  // Looks around the middle of the pan, not around the wanted place, and takes in ten neighbours
  // at most.
  int count = Physics2D::OverlapCircle(middle, radius, found, {.layers = Layer::Mask(Layer::kFood)});
  Vector2 place = position.XY();
  for (int i = 0; i < count; ++i) {
    const Collider2D& other = *found[static_cast<size_t>(i)];
    if (IsBody(food) && &other == food.foodInstance->foodGameObject->polygonCollider.Get()) continue;
    Bounds box = other.GetBounds();
    Vector2 away = (place - box.center.XY()).Normalized();
    // Each neighbour shifts the place away from its own centre by half its size, on top of the
    // shifts before. The sum is held to 1.2 from the wanted place, so a crowd can't drive the food
    // far off.
    Vector2 moved = place + Vector2(box.extents.x * away.x, box.extents.y * away.y) - position.XY();
    if (moved.Length() > 1.2f) moved = moved.Normalized() * 1.2f;
    place = position.XY() + moved;
    // Asking for a place has an effect here: the neighbours get a small push away from it, larger
    // for larger ones.
    if (Rigidbody2D* body = other.AttachedBody())
      body->AddForce((body->Position() - place).Normalized() * (box.Size().XY().Length() * 0.01f),
                     ForceMode2D::kImpulse);
  }
  return Vector3(place, position.z);
}

// On the board food makes a row, as long as there is room.
Vector3 FoodManager::FreePlaceNear(const SceneFood& food, const Vector3& position) const {
  constexpr Vector2 kSteps[] = {{0, 0},         {-0.62f, 0}, {0.62f, 0},     {0, -0.4f},   {-0.62f, -0.4f},
                                {0.62f, -0.4f}, {0, 0.4f},   {-0.62f, 0.4f}, {0.62f, 0.4f}};
  // Probes with 80 percent of the size, so pieces may touch or overlap a little at the edges: a
  // piece 1 wide needs 0.8 free. The wanted place is tried first, then left and right of it, then
  // the row below, then the one above. If all are taken, the wanted place is used anyway.
  Vector2 size = food.foodInstance->GetCombinedBounds().Size().XY() * 0.8f;
  for (Vector2 step : kSteps) {
    Vector3 place = position + Vector3(step);
    std::vector<Ref<Food>> there = OverlapBoxToFood(place.XY(), size);
    std::erase_if(there, [&](const Ref<Food>& other) { return other.Get() == &food; });
    if (there.empty()) return place;
  }
  return position;
}

Vector3 FoodManager::GetSpawnPosition(SceneFood& food, Vector3 position, bool clampPosition,
                                      SceneObject* spawnOnFoodTrans, bool isFoodDragged) const {
  const Station& station = *TheGame().stationManager->station;
  const SceneObject& plane = *station.physicsPlaneTransform;
  const SceneObject* spawn = spawnOnFoodTrans ? spawnOnFoodTrans : station.foodSpawnTransform.Get();
  bool isShaping = station.type == StationType::FoodShaping;
  position.z = plane.Position().z;
  // Held food keeps the place of the finger. Other food takes the height of the spawn place, and
  // its sideways position too if `clampPosition` is set.
  if (!isFoodDragged && spawn) {
    position.y = spawn->Position().y;
    if (clampPosition) position.x = spawn->Position().x;
    if (station.type == StationType::Cutting) position = FreePlaceNear(food, position);
  }
  // Held food can't come in to the right of the machine's spawn place.
  if (isShaping && isFoodDragged && spawn) position.x = std::min(position.x, spawn->Position().x);
  // Plated food gets 0, since its centre isn't lifted by its height.
  float halfHeight = IsBody(food) ? food.foodInstance->GetCombinedBounds().extents.y : 0;
  // With gravity a ray from 1.5 above finds what lies below, and the food is raised to rest on it:
  // a hit at 1 with a half height of 0.3 gives at least 1.3. Food that is higher already stays
  // there and falls. The mat and the hot plate have their turn just where there is no vertical
  // gravity.
  if (station.gravity.y != 0) {
    RaycastHit2D hit = Physics2D::Raycast({position.x, position.y + 1.5f}, {0, -1}, 100,
                                          {.layers = Layer::Mask(Layer::kFood, Layer::kFloor)});
    if (hit && !hit.collider->IsTrigger()) position.y = std::max(position.y, hit.point.y + halfHeight);
  } else if (station.type == StationType::RollMat && !isFoodDragged) {
    position = Vector3(plane.Position().XY(), position.z);
  } else if (station.type == StationType::HotPlate) {
    position = SpawnInPan(food, position);
  }
  // Always on the screen.
  const Camera& camera = *TheGame().cameraManager->mainCamera;
  float height = static_cast<float>(Screen::Height()) / 2, width = static_cast<float>(Screen::Width());
  // The edges are taken at half the screen's height, on the plane where the food lies. Just the
  // middle of the food is held between them, so wide food may still stick out. This comes last, to
  // bound whatever the steps above have chosen.
  float left = Utils::OnPlane(camera.ScreenRay({0, height}), {0, 0, 1}, plane.Position()).x;
  float right = Utils::OnPlane(camera.ScreenRay({width, height}), {0, 0, 1}, plane.Position()).x;
  position.x = Utils::Clamp(position.x, left, right);
  return position;
}

}  // namespace Rollmira
