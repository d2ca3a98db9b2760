// The tray has its own cameras: where things are on it, on the screen and at the station. And which plate
// food goes to.
#include <algorithm>
#include <cmath>

#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/shaping/ControlPanel.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;
using Toolkit::STTouch;

namespace Rollmira {

// Before any weighting, a limit of 0.3 on a squared distance reaches about 0.55 units, and the 4 *
// 0.3 = 1.2 of ScreenPosToTrayFood about 1.1 units.
static constexpr float kPlateRadius = 0.3f;  // squared distances are compared with it

// --- Places

const Camera& TrayManager::GetTrayCamera(int layer) const {
  // A negative layer stands for the camera that matters for plates right now, so the same screen
  // point can give another tray place once the plates' tray shows or hides.
  if (layer < 0) return platesTray.IsShowing() ? *platesTray.camera : *trayCamera;
  // The first camera whose mask holds the layer wins. The plates' camera is the fallback and its
  // mask is not checked.
  for (const Ref<Camera>& camera : {trayCamera, condimentsTray.camera})
    if (camera->cullingMask & Layer::Mask(layer)) return *camera;
  return *platesTray.camera;
}

// Only x and y come from the camera. The depth is that of the plates' group, so results can be
// compared with plates directly.
Vector3 TrayManager::ScreenPosToTrayPos(Vector2 screen, int layer) const {
  const Camera& camera = GetTrayCamera(layer);
  Vector3 place = camera.ScreenToWorld({screen.x, screen.y, 1});
  return {place.x, place.y, trayPlatesGroup->Position().z};
}

Vector3 TrayManager::ScenePosToTrayPos(const Vector3& world, int layer) const {
  return ScreenPosToTrayPos(TheGame().cameraManager->mainCamera->WorldToScreen(world).XY(), layer);
}

// Goes through the screen: the tray camera gives the pixel, and the main camera's ray through that
// pixel is cut with the station's plane for food.
Vector3 TrayManager::TrayPosToScenePos(const Vector3& trayPos, int layer, float offset) const {
  Vector2 screen = GetTrayCamera(layer).WorldToScreen(trayPos).XY();
  return Toolkit::WhereRayMeets(TheGame().cameraManager->mainCamera->ScreenRay(screen),
                                TheGame().stationManager->station->GetFoodSpawnPlane(offset));
}

// Takes the rotation relative to the tray camera and repeats it relative to the main camera, so
// the thing keeps the side it shows to the viewer.
Quaternion TrayManager::TrayRotToSceneRot(const Quaternion& trayRot, int layer) const {
  return TheGame().cameraManager->mainCamera->Owner().Rotation() *
         (GetTrayCamera(layer).Owner().Rotation().Inverse() * trayRot);
}

// Only the height counts, not x. A negative minDist picks the default: 0 for an open tray, half of
// minDistFactor for a closed one. With a collider from y = -1 to 1, a point at 1.3 is 0.3 away,
// which passes a limit of 0.5 but not one of 0.1.
bool TrayManager::IsScreenPositionOverTray(Vector2 screen, float minDistFactor, float minDist) const {
  if (minDist < 0) minDist = isOpen_ ? 0 : minDistFactor * 0.5f;
  float y = trayCamera->ScreenToWorld({screen.x, screen.y, 1}).y;
  Bounds area = touchCollider->GetBounds();
  return std::max({area.Min().y - y, y - area.Max().y, 0.f}) <= minDist;
}

// Held food is judged by the finger, not by where the food itself has got to. The factor is 0, so
// a negative minDist means 0 here even when the tray is closed.
bool TrayManager::IsTrayFoodOverTray(const TrayFood& food, float minDist) const {
  if (food.dragger && food.dragger->GetTouch())
    return IsScreenPositionOverTray(food.dragger->GetTouch()->Position, 0, minDist);
  return IsScreenPositionOverTray(trayCamera->WorldToScreen(food.Owner().Position()).XY(), 0, minDist);
}

// --- Which plate

Ref<TrayPlate> TrayManager::GetTrayPlate(int index) const {
  // An index outside the row gives null, so callers can ask for a neighbour without checking the
  // ends.
  return index >= 0 && index < static_cast<int>(plates_.size()) ? plates_[static_cast<size_t>(index)]
                                                                : Ref<TrayPlate>();
}

// As far as squared distances go; a plate with the same food, or an empty one, counts as much nearer.
Ref<TrayPlate> TrayManager::GetClosestPlate(const Vector3& position, float minDist,
                                            const FoodBlueprint* blueprint,
                                            bool prioritizeEmptyPlateOverCloseness,
                                            int plateTypeFilter) const {
  Ref<TrayPlate> closest;
  // An empty temporal plate is normally hidden. A filter for that type alone therefore skips the
  // test for visibility, or such a plate could not be found for its first food.
  const uint32_t temporalOnly = Utils::MaskOf(TrayPlateType::Temporal);
  for (const Ref<TrayPlate>& plate : plates_) {
    if (!(static_cast<uint32_t>(plateTypeFilter) & Utils::MaskOf(plate->plateType))) continue;
    if (static_cast<uint32_t>(plateTypeFilter) != temporalOnly && !plate->IsVisible()) continue;
    bool isTrash = plate->plateType == TrayPlateType::TrashCan;
    // The can stands before trayCamera, but the position is in the space of the camera that now
    // shows the plates, so the can has to be brought over first.
    Vector3 trash = Utils::Reproject(*trayCamera, GetTrayCamera(-1), trayTrashCan->Owner().Position());
    float distance = (isTrash ? (trash - position).XY() : plate->WayTo(position)).SqrLength();
    if (!isTrash) {
      // A plate behind the can loses to it more easily: a squared distance of 0.04 counts as 0.4.
      if (trayTrashCan->IsOverPlate(*plate)) distance *= 10;
      // The factors work on squares, so 0.01 means ten times nearer and 0.0001 a hundred times.
      // With the same food on it, a plate 3 units away gets 9 * 0.0001 = 0.0009, as if it were
      // 0.03 away. Without the wish for empty plates an empty one keeps its true distance.
      if (plate->IsEmpty())
        distance *= prioritizeEmptyPlateOverCloseness ? 0.01f : 1;
      else if (blueprint && plate->HasFoodWithBlueprint(*blueprint))
        distance *= 0.0001f;
    }
    // minDist is the caller's limit first and the best result afterwards. It is compared with the
    // weighted distance, so a favoured plate can win from beyond the limit. On a tie the earlier
    // plate stays.
    if (distance >= minDist) continue;
    minDist = distance;
    closest = plate;
  }
  return closest;
}

// A pile must be larger than the best so far, starting at 0: empty plates never win, equal piles
// leave the first one, and null means that no plate of the type holds food.
Ref<TrayPlate> TrayManager::GetFullestPlate(TrayPlateType type) const {
  Ref<TrayPlate> fullest;
  for (const Ref<TrayPlate>& plate : plates_)
    if (plate->plateType == type && plate->trayFoods.size() > (fullest ? fullest->trayFoods.size() : 0))
      fullest = plate;
  return fullest;
}

Ref<TrayFood> TrayManager::ScreenPosToTrayFood(Vector2 screen) const {
  Vector3 place = ScreenPosToTrayPos(screen, -1);
  Ref<TrayPlate> plate = GetClosestPlate(place, 4 * kPlateRadius);
  // The second test is on a plain distance, not a square: more than 0.6 to the side is a miss even
  // if the plate was the closest.
  if (!plate || plate->trayFoods.empty() || std::abs(plate->WayTo(place).x) > 2 * kPlateRadius)
    return nullptr;
  // The top food stays on its plate; whoever wants to drag it has to remove it, as JudgeTouch
  // does.
  return plate->trayFoods.back();
}

Ref<FoodInstance> TrayManager::TouchToFoodInstance(STTouch& touch) {
  if (!isOpen_ || !platesTray.IsShowing() || !IsScreenPositionOverTray(touch.Position, 0, 0)) return nullptr;
  Ref<TrayPlate> plate = GetClosestPlate(ScreenPosToTrayPos(touch.Position, -1), kPlateRadius);
  // From here on the touch belongs to the tray, whether or not it finds food.
  touch.Used = true;
  if (plate)
    if (Ref<FoodInstance> food = plate->RemoveTopFood()) {
      lastTouchTime_ = Game::time;
      return food;
    }
  // Without food under it the finger may still scroll the row or pull something out. JudgeTouch
  // decides that in later frames.
  draggingTouch_ = &touch;
  isWaitingToDecide_ = true;
  audioController->TrayScrollStart(touch);
  return nullptr;
}

// --- Food comes and goes

bool TrayManager::DropFoodOnNearestPlate(TrayFood& food, bool prioritizeSameBlueprint,
                                         bool prioritizeEmptyPlate, int filter) {
  return DropFoodOnNearestPlate(food, food.Owner().Position(), prioritizeSameBlueprint, prioritizeEmptyPlate,
                                filter);
}
bool TrayManager::DropFoodOnNearestPlate(TrayFood& food, const STTouch& touch, bool prioritizeSameBlueprint,
                                         bool prioritizeEmptyPlate, int filter) {
  return DropFoodOnNearestPlate(food, ScreenPosToTrayPos(touch.Position, -1), prioritizeSameBlueprint,
                                prioritizeEmptyPlate, filter);
}
bool TrayManager::DropFoodOnNearestPlate(TrayFood& food, const Vector3& position,
                                         bool prioritizeSameBlueprint, bool prioritizeEmptyPlate,
                                         int filter) {
  // A null blueprint switches off the preference for plates with the same food. The limit below is
  // close to the largest float, so no distance is too far.
  const FoodBlueprint* blueprint = prioritizeSameBlueprint ? food.foodInstance->blueprint.Get() : nullptr;
  return DropFoodOnTrayPlate(food,
                             GetClosestPlate(position, 3.4e38f, blueprint, prioritizeEmptyPlate, filter));
}

// True means that the food went into the trash can. False covers both a normal drop and a missing
// plate, so it does not tell whether the food was placed.
bool TrayManager::DropFoodOnTrayPlate(TrayFood& food, Ref<TrayPlate> plate) {
  // Trash mode overrules the chosen plate, even a null one.
  if (trashModeActive_) plate = trayTrashCan;
  if (!plate) return false;
  // Read before the plate takes the food. A piece without a last plate is new to the tray, and
  // ScrollFreely then brings its plate into view.
  bool isFresh = !food.lastTrayPlate;
  food.ResetJump();
  plate->AddTrayFood(food);
  if (!isOpen_) Open(true, false);
  if (plate == trayTrashCan) {
    MoveToOverlayLayer(food, true);
    return true;
  }
  lastDropPlate_ = plate;
  if (isFresh) isFocusingLastFoodPiece_ = true;
  MoveToPlatesLayer(food);
  OpenPlatesTray();
  return false;
}

// Food that never lay on a plate looks among the normal ones, first for its own kind and then for
// an empty one. The dragger is let go in either case.
void TrayManager::DropFoodOnOriginalPlate(TrayFood& food) {
  if (food.lastTrayPlate)
    DropFoodOnTrayPlate(food, food.lastTrayPlate);
  else
    DropFoodOnNearestPlate(food, true, true, static_cast<int>(Utils::MaskOf(TrayPlateType::Normal)));
  food.dragger = nullptr;
}

void TrayManager::TapFood(TrayFood& food, STTouch* touch) {
  if (trashModeActive_) {
    DropFoodOnTrayPlate(food, trayTrashCan);
    food.dragger = nullptr;
    return;
  }
  // The scene is asked first. Only if it refuses, and a touch is known, does the fridge get its
  // chance.
  if (!TheGame().foodManager->PassTrayFoodToScene(food, true, false, true) && touch)
    TryToPassTrayFoodToScene(food, *touch);
}

bool TrayManager::TryToPassTrayFoodToScene(TrayFood& food, STTouch& touch) {
  return TheGame().fridge->WantsToReceiveReleasedTrayFood(food, touch);
}

void TrayManager::MoveTo(TrayFood& food, int layer) {
  int from = food.Owner().Layer();
  if (from == layer) return;
  // The cameras of two layers see different places, so the food is moved to where the new camera
  // shows it at the same screen point. Its own depth is kept.
  Vector3 place = Utils::Reproject(GetTrayCamera(from), GetTrayCamera(layer), food.Owner().Position());
  food.Owner().SetLayerBelow(layer);
  food.TeleportTo({place.x, place.y, food.Owner().Position().z});
}

void TrayManager::MoveToOverlayLayer(TrayFood& food, bool opensPlatesTray) {
  MoveTo(food, Layer::kTray);
  if (opensPlatesTray) OpenPlatesTray();
}

void TrayManager::MoveToPlatesLayer(TrayFood& food) { MoveTo(food, Layer::kPlatesTray); }

}  // namespace Rollmira
