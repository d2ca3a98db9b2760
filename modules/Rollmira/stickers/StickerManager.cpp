/*
 * Lets fingers carry and turn stickers, and limits how many stay on the plate. Unless a sticker is
 * held, a press goes to the boxes first and then to what lies under it; moves and lifts go to
 * boxes and draggers alike. A dragger ties a finger to a sticker, which points back to it;
 * AddDragger makes both links and TryEndDragTouch undoes them. A separate list, in order of
 * adding, tells LateTick whom to send away.
 */
#include "modules/Rollmira/stickers/StickerManager.h"

#include <algorithm>

#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/gui/SelectionGUI.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/stickers/StickerBox.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

PlatingStation& PlatingFoodAccessoryManager::ThePlate() {
  return *TheGame().stationManager->GetStation<PlatingStation>(StationType::PlatePresentation);
}
PlatingFoodAccessoryManager& PlatingFoodAccessoryManager::Get() { return *ThePlate().accessoryManager; }

void PlatingFoodAccessoryManager::Fields(FieldVisitor& f) {
  f("accessoryBoxes", accessoryBoxes), f("minDragHeight", minDragHeight), f("maxDragHeight", maxDragHeight);
}

void PlatingFoodAccessoryManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &PlatingFoodAccessoryManager::OnTouch},
                                                     STTouchPriority::ACCESSORY);
}

void PlatingFoodAccessoryManager::OpenBoxes() {
  // A second call would start the boxes' delay anew.
  if (std::exchange(hasOpenedBoxes_, true)) return;
  for (const Ref<PlatingFoodAccessoryBox>& box : accessoryBoxes) box->OpenBoxWithDelay();
}

// --- Those that stick, the oldest first

void PlatingFoodAccessoryManager::LateTick() {
  constexpr size_t kMostOnPlate = 50;
  // With 51 entries the first free one is sent off, at most one per tick; if all are held, none
  // is.
  if (accessoriesInScene_.size() <= kMostOnPlate) return;
  auto oldest = std::find_if(accessoriesInScene_.begin(), accessoriesInScene_.end(), [](const Sticker& one) {
    return one && !one->dragger;
  });  // nobody loses what he holds
  // Called through a Ref of its own, since the list entry may move or vanish if the sticker is
  // taken out meanwhile.
  if (oldest != accessoriesInScene_.end()) Sticker(*oldest)->Disappear(true);
}

void PlatingFoodAccessoryManager::AddAccessoryToScene(PlatingFoodAccessory& accessory) {
  // Taken out first, so a sticker is listed once and one added again counts as the newest: A, B, C
  // with A added gives B, C, A.
  RemoveAccessoryFromScene(accessory);
  accessoriesInScene_.emplace_back(&accessory);
}

void PlatingFoodAccessoryManager::RemoveAccessoryFromScene(const PlatingFoodAccessory& accessory) {
  std::erase_if(accessoriesInScene_, [&](const Sticker& one) { return !one || one == &accessory; });
}

// --- Fingers

AccessoryDragger* PlatingFoodAccessoryManager::AddDragger(STTouch& touch, const Sticker& accessory) {
  if (!accessory || accessory->dragger) return nullptr;
  AccessoryDragger& dragger = draggers_.emplace_back();
  dragger.touch = &touch;
  dragger.accessory = accessory;
  dragger.touchWorldPositionInDepth = accessory->Owner().Position();
  // The sticker keeps a plain pointer to this element, so draggers_ must be a container whose
  // elements stay put when others come and go.
  accessory->dragger = &dragger;
  accessory->PostitionTouchStart(touch);
  ThePlate().rotationGui->AppearRotationButton();
  return &dragger;
}

void PlatingFoodAccessoryManager::StartDragAccessoryFromBox(STTouch& touch, const Sticker& accessory) {
  AddDragger(touch, accessory);
}

PlatingFoodAccessoryManager::Sticker PlatingFoodAccessoryManager::TouchToAccessory(
    const STTouch& touch) const {
  RaycastHit3D hit = Physics3D::Raycast(touch.ToRay(), 100, {.layers = Layer::Mask(Layer::kStickers)});
  return hit ? hit.collider->GetAbove<PlatingFoodAccessory>() : Sticker();
}

// While a sticker is held, the next finger turns it, wherever that is.
bool PlatingFoodAccessoryManager::TryStartDragTouch(STTouch& touch) {
  if (!draggers_.empty()) {
    AccessoryDragger& dragger = draggers_.back();
    dragger.secondaryTouch = &touch;
    dragger.accessory->TouchRotateStart(touch);
    ThePlate().rotationGui->SetTouchPosition(touch);
    ThePlate().rotationGui->Appear();
    return true;
  }
  // Food anywhere along the ray goes first: the press is left unused and no sticker is taken.
  if (Physics3D::Raycast(touch.ToRay(), 100, {.layers = Layer::Mask(Layer::kPlatingFood)})) return false;
  Sticker sticker = TouchToAccessory(touch);
  AccessoryDragger* dragger = AddDragger(touch, sticker);
  if (!dragger) return false;
  Vector3 seen = TheGame().cameraManager->mainCamera->WorldToScreen(sticker->Owner().Position());
  // Keeps the sticker from jumping to the finger: seen at (310, 200) and touched at (300, 180), it
  // stays (10, 20) off the touch while carried.
  dragger->initTouchToStickerDelta = seen.XY() - touch.Position;
  return true;
}

// Over the plate, within reach.
Vector3 PlatingFoodAccessoryManager::TouchToPos(const AccessoryDragger& dragger) const {
  PlatingStation& station = ThePlate();
  Vector3 up = TheGame().cameraManager->mainCamera->Owner().Up(),
          place = Toolkit::WhereRayMeets(dragger.touch->ToRay(dragger.initTouchToStickerDelta),
                                         station.GetFoodSpawnPlane()) +
                  up * 0.1f;
  Vector3 middle = station.mainFoodGrid->gridTransform->Position(), way = place - middle;
  // Sideways the place stays within 1 of the middle: 2.5 away gives a factor of 0.4, while 0.5
  // away would give 2 and is cut to 1, which changes nothing. The 0.01 avoids a division by zero
  // right above the middle.
  float reach = std::min(1.f, 1 / std::max(Vector2(way.x, way.z).Length(), 0.01f));
  return middle + Vector3(way.x * reach, Clamp(way.y, minDragHeight, maxDragHeight), way.z * reach);
}

void PlatingFoodAccessoryManager::TryUpdateDragTouch(STTouch& touch) {
  for (AccessoryDragger& dragger : draggers_) {
    if (dragger.secondaryTouch == &touch) {
      dragger.accessory->TouchRotateUpdate(touch);
      ThePlate().rotationGui->SetTouchPosition(touch);
    }
    if (dragger.touch != &touch) continue;
    // It doesn't follow while it is turned.
    if (dragger.accessory->IsRotating())
      dragger.initTouchToStickerDelta = dragger.initTouchToStickerDelta + touch.PrevPosition - touch.Position;
    // A turning sticker gets the same place again: a finger going from 300 to 320 has just taken
    // 20 off the delta, so the sum of both is unchanged.
    dragger.touchWorldPositionInDepth = TouchToPos(dragger);
    dragger.accessory->PositionTouchUpdate(touch);
  }
}

// Whoever is lifted ends the turning.
void PlatingFoodAccessoryManager::TryEndDragTouch(STTouch& touch) {
  if (draggers_.empty()) return;
  AccessoryDragger& current = draggers_.back();
  // Asked before TouchRotateEnd, which clears the answer.
  if (current.accessory->IsRotating()) ThePlate().rotationGui->Disappear(true);
  current.accessory->TouchRotateEnd();
  current.secondaryTouch = nullptr;
  auto held = std::find_if(draggers_.begin(), draggers_.end(),
                           [&](const AccessoryDragger& dragger) { return dragger.touch == &touch; });
  if (held == draggers_.end()) return;
  held->accessory->PositionTouchEnd(touch);
  // Cleared before the erase, or the sticker would point to an element that is gone.
  held->accessory->dragger = nullptr;
  draggers_.erase(held);
  ThePlate().rotationGui->DisappearRotationButton();
}

void PlatingFoodAccessoryManager::OnTouch(const Toolkit::TouchList& touches) {
  // While food is held, a further finger turns it.
  bool isFree = TheGame().stationManager->IsAt(StationType::PlatePresentation) &&
                !TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)->IsDraggingFood();
  // A sticker may have gone since the last call, and the steps below use dragger.accessory
  // unchecked.
  draggers_.remove_if([](const AccessoryDragger& dragger) { return !dragger.accessory; });
  for (STTouch* touch : touches) {
    if (touch->Ended()) {
      for (const Ref<PlatingFoodAccessoryBox>& box : accessoryBoxes) box->OnTouchBoxEnd(*touch, true);
      TryEndDragTouch(*touch);
    } else if (touch->State == STTouchState::Press && !touch->Used && isFree) {
      auto box = std::find_if(accessoryBoxes.begin(), accessoryBoxes.end(),
                              [&](const auto& one) { return one->IsTouchingBox(*touch); });
      // A held sticker outranks the boxes, so a second finger landing on a box turns the sticker
      // instead.
      if (draggers_.empty() && box != accessoryBoxes.end())
        (*box)->OnTouchBoxStart(*touch);
      else if (TryStartDragTouch(*touch))
        touch->Used = true;
    } else {
      for (const Ref<PlatingFoodAccessoryBox>& box : accessoryBoxes) box->OnTouchBoxUpdate(*touch);
      // A sticker just pulled out of a box already has its dragger here, so it follows the finger
      // in the same pass.
      TryUpdateDragTouch(*touch);
    }
  }
}

}  // namespace Rollmira
