/*
 * Binds a finger to a food from press to lift. The controller finds the food under a fresh press,
 * takes an idle dragger from its pool and gives it both through SetFood, which calls GrabFood of
 * the dragger's kind. From then on OnFrame watches the screen border and the tray and passes the
 * touch on, OnStep does so for physics, and OnTouch ends the drag once the touches have ended.
 * ReleaseFood empties the dragger and makes it free for the next food. When food changes between
 * station and tray, a second dragger takes over food and touches before the first is released.
 */
#include "modules/Rollmira/food/FoodDragger.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/plating/PlatingFoodDragger.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

// --- What all have in common

void FoodDragger::SetFood(const Instance& food, STTouch& touch, bool startTouch, FoodDragger* dragger) {
  food_ = food;
  isAvailable_ = false;
  // A drag that goes on takes over the touches of the dragger before it, so that the same fingers
  // still hold the food and lifting them still ends it.
  if (dragger)
    touches_ = dragger->touches_;
  else
    touches_ = {Ref<STTouch>(&touch)};
  Owner().SetActive(true);
  GrabFood(food, touch, dragger);
  // A drag that is handed on stops here: the player has not grabbed anew, so there is no sound and
  // no OnTouchStart.
  if (!startTouch) return;
  overTrayTime_ = 0;
  // Drops time gathered at the border but keeps a pause that is still running: 0.2 becomes 0,
  // while -0.3 stays -0.3.
  overBorderTime_ = std::min(overBorderTime_, 0.f);
  TheGame().foodAudioController->PlayFoodGrab(*food);
  OnTouchStart(touch);
}

bool FoodDragger::HasTouch(const STTouch& touch) const {
  return std::any_of(touches_.begin(), touches_.end(), [&](const auto& one) { return one == &touch; });
}

// Drops the touches that have ended. While one is left the food stays held; with the last one
// gone, OnTouchEnd decides where the food goes and ReleaseFood frees the dragger.
void FoodDragger::OnTouch() {
  if (touches_.empty()) return;
  Ref<STTouch> last = touches_.front();
  std::erase_if(touches_, [](const Ref<STTouch>& touch) { return touch->Ended(); });
  if (!touches_.empty()) return;
  touches_.push_back(last);  // still known while it lets go
  OnTouchEnd(*last, false);
  // OnTouchEnd may already have led to a release; then this call finds the dragger available and
  // does nothing.
  ReleaseFood(true);
}

// Ends the drag though the finger may still be down. OnTouchEnd hears that it was canceled, and
// the release follows even when no touch is known.
void FoodDragger::CancelTouch() {
  if (Ref<STTouch> touch = GetTouch()) OnTouchEnd(*touch, true);
  ReleaseFood(true);
}

void FoodDragger::ReleaseFood(bool isIntentionalReleaseByPlayer) {
  if (isAvailable_) return;
  // The fields are emptied before LetGoOf runs, so a call that comes back here from there returns
  // at once. The local copy keeps the instance for LetGoOf.
  Instance food = food_;
  food_ = nullptr;
  touches_.clear();
  isAvailable_ = true;
  LetGoOf(food, isIntentionalReleaseByPlayer);
  Owner().SetActive(false);
  TheGame().foodDraggerController->Free(*this);
}

Vector3 FoodDragger::TouchToPos(const STTouch& touch) const {
  const StationManager& stations = *TheGame().stationManager;
  // The ray through the finger is cut with the station's spawn plane, and the lift above it grows
  // with the touch's age: at 0.25 a quarter of grabbingVerticalOffset, from 1 on the whole.
  Vector3 place = Toolkit::WhereRayMeets(touch.ToRay(), stations.station->GetFoodSpawnPlane());
  return place +
         stations.GetInteractionOffset() * (FoodManager::grabbingVerticalOffset * Clamp01(touch.Age()));
}

// At the edge of the screen it goes on to the next station.
void FoodDragger::HoverOverBorder(const STTouch& touch) {
  overTrayTime_ = 0;
  overBorderTime_ += Time::DeltaTime();
  if (overBorderTime_ <= 0.3f) return;
  // Below zero it is a pause: OnFrame first counts it up to 0 before the border counts again. A
  // finger that stays at the edge thus changes station again after about 0.5 + 0.3 = 0.8 seconds.
  overBorderTime_ = -0.5f;
  TheGame().stationManager->SelectStationFromHoveringTouch(touch);
  TheGame().trayManager->Close(true, false);
}

bool FoodDragger::IsHoveringTray(const STTouch& touch) const {
  const TrayManager& tray = *TheGame().trayManager;
  // A finger that goes down the screen or nearly rests means the tray; one that goes up over it is
  // on its way out and does not count.
  Vector2 way = touch.Position - touch.PrevPosition;
  bool rests = STTouch::ComputeDIPos(way).SqrLength() < 0.5f;
  return (way.y < 0 || rests) && tray.IsScreenPositionOverTray(touch.Position, 0, tray.IsOpen() ? 0 : 0.4f);
}

void FoodDragger::OnFrame() {
  if (isAvailable_ || touches_.empty() || !food_) return;
  Ref<STTouch> touch = touches_.front();
  TrayManager& tray = *TheGame().trayManager;
  const StationManager& stations = *TheGame().stationManager;
  bool mayLeave = !tray.IsOpen() && stations.station->foodCanChangeStation;
  if (mayLeave && overBorderTime_ >= 0 && StationManager::IsScreenPositionOverBorder(touch->Position)) {
    HoverOverBorder(*touch);
  } else {
    // A pause runs on towards 0, but time gathered at the border is lost as soon as the finger
    // leaves it, so short visits do not add up.
    overBorderTime_ = overBorderTime_ < 0 ? overBorderTime_ + Time::DeltaTime() : 0;
    overTrayTime_ = IsHoveringTray(*touch) ? overTrayTime_ + Time::DeltaTime() : 0;
    // A closed tray opens after more than 0.1 seconds of hovering, so that passing over it does
    // not open it. An open one takes the food as soon as any time has been counted.
    if (overTrayTime_ > (tray.IsOpen() ? 0 : 0.1f) && !IsForTray()) {
      tray.Open(true, false);
      PassToTray(food_);
      // Passing the food on may have released this dragger, and then there is nothing left to
      // update.
      if (isAvailable_) return;
    }
  }
  OnTouchUpdate(*touch);
}

// Moves food that stands at a station. For an instance without foodGameObject nothing happens, so
// a kind that holds other food has to override this.
void FoodDragger::PassToTray(const Instance& food) {
  if (food->foodGameObject) TheGame().foodManager->PassFoodToTray(*food->foodGameObject);
}

void FoodDragger::OnStep() {
  if (!isAvailable_ && !touches_.empty() && food_) OnTouchFixedUpdate(*touches_.front());
}

// --- At a station

void Physics2DFoodDragger::GrabFood(const Instance& food, STTouch& touch, FoodDragger* dragger) {
  draggedFood_ = food->foodGameObject;
  draggedFood_->dragger = this;
  targetJoint_ = draggedFood_->Get<TargetJoint2D>();
  // The joint stays on the food after the first grab; LetGoOf merely disables it, and the next
  // grab finds it again.
  if (!targetJoint_) {
    targetJoint_ = draggedFood_->Owner().Add<TargetJoint2D>();
    targetJoint_->SetAutoConfigureTarget(false);
    targetJoint_->SetMaxForce(500);
    targetJoint_->SetDampingRatio(10.5f);
    targetJoint_->SetFrequency(2);
  }
  Vector3 place = TouchToPos(touch);
  // Food that comes from another dragger was not gripped at this point, so its middle is drawn to
  // the finger. Freshly pressed food keeps the grip where it was touched.
  isLerping_ = dragger != nullptr;
  // Anchor, in the food, and target, in the world, are the same point at first. The joint starts
  // without tension and the food does not jump.
  targetJoint_->SetAnchor(draggedFood_->Owner().InverseTransformPoint(place).XY());
  targetJoint_->SetTarget(place.XY());
  targetJoint_->SetEnabled(true);
}

// Needs a joint, so call it while a food is held. OnTouchFixedUpdate then shrinks the anchor to
// zero, which brings the food's middle to the target.
void Physics2DFoodDragger::HoldAt(const Vector3& place) {
  targetJoint_->SetAnchor(place.XY());
  isLerping_ = true;
}

void Physics2DFoodDragger::LetGoOf(const Instance&, bool) {
  if (targetJoint_) targetJoint_->SetEnabled(false);
  targetJoint_ = nullptr;
  // Another dragger may have taken this food already, as a handover grabs before the old one lets
  // go. Its claim must stay.
  if (draggedFood_ && draggedFood_->dragger == this) draggedFood_->dragger = nullptr;
  draggedFood_ = nullptr;
}

void Physics2DFoodDragger::OnTouchFixedUpdate(STTouch& touch) {
  if (!targetJoint_) return;
  if (isLerping_) {
    Vector2 anchor = targetJoint_->Anchor();
    // With steps of 0.02 seconds the anchor keeps 0.6 of its length each time, so from length 1 it
    // falls below 0.1 after five steps and the shift ends. The clamp keeps a long step from
    // shooting past the middle.
    targetJoint_->SetAnchor(anchor * (1 - Clamp01(Time::DeltaTime() * 20)));
    isLerping_ = targetJoint_->Anchor().SqrLength() > 0.01f;
  }
  targetJoint_->SetTarget(TargetOf(touch).XY());
}

void Physics2DFoodDragger::OnTouchUpdate(STTouch& touch) {
  // Once the touch is too much for a tap, it must not count as the first half of a double tap.
  if (!touch.Tapped() && draggedFood_) draggedFood_->ResetTapCount();
}

// On the board, a stroke down over food is the knife's.
bool Physics2DFoodDragger::CheckIfIsCutDrag(STTouch& touch) {
  // The answer is true for any quick stroke on the board, also one upwards, which ends the touch
  // without a tap. Just the downward one goes to the tools.
  if (!TheGame().stationManager->IsAt(StationType::Cutting)) return false;
  if (touch.Position.y < touch.StartPosition.y) TheGame().toolManager->PassTouchFromStation(touch);
  return true;
}

void Physics2DFoodDragger::OnTouchEnd(STTouch& touch, bool canceled) {
  if (canceled || !draggedFood_) return;
  TrayManager& tray = *TheGame().trayManager;
  // Holds on to the food itself, since passing it to the tray may release this dragger and empty
  // draggedFood_.
  Ref<Food> food = draggedFood_;
  bool moved = touch.Way().Length() > 5;
  if (touch.Age() < 0.5f && moved && !tray.IsScreenPositionOverTray(touch.Position, 0, 0) &&
      CheckIfIsCutDrag(touch))
    return;
  if (!touch.Tapped()) return food->ResetTapCount();
  if (tray.IsOpen()) {
    // The food is cut loose first, so that the pass meets food that no dragger claims.
    food->dragger = nullptr;
    TheGame().foodAudioController->PlayFoodThrown(*food->foodInstance);
    TheGame().foodManager->PassFoodToTray(*food, TrayPlateType::Temporal);
  } else if (food->CheckDoubleTap()) {
    tray.Open(true, false);
  }
}

// --- On the tray

Vector3 TrayFoodDragger::TrayTouchToPos(const STTouch& touch) const {
  // Needs trayFood_, whose layer tells which camera sees it. The point lies 8 in front of that
  // camera's near plane.
  const Camera& camera = TheGame().trayManager->GetTrayCamera(trayFood_->Owner().Layer());
  return camera.ScreenToWorld({touch.Position.x, touch.Position.y, camera.nearPlane + 8});
}

void TrayFoodDragger::GrabFood(const Instance& food, STTouch& touch, FoodDragger*) {
  trayFood_ = food->trayFood;
  trayFood_->dragger = this;
  position_ = trayFood_->Owner().Position();
  rotation_ = trayFood_->Owner().Rotation();
  velocity_ = {};
  grabTime_ = 0;
  trayFood_->OnFoodGrab();
  // How far the food lay from the finger when it was grabbed. OnTouchUpdate lets this fade, so the
  // food glides to the finger instead of jumping.
  touchOffset_ = position_ - TrayTouchToPos(touch);
}

void TrayFoodDragger::LetGoOf(const Instance&, bool) {
  if (trayFood_ && trayFood_->dragger == this) trayFood_->dragger = nullptr;
  trayFood_ = nullptr;
}

void TrayFoodDragger::OnTouchUpdate(STTouch& touch) {
  if (!trayFood_) return ReleaseFood(false);
  grabTime_ += Time::DeltaTime();
  const TrayManager& tray = *TheGame().trayManager;
  if (!tray.IsScreenPositionOverTray(touch.Position, 0, 0) &&
      TheGame().stationManager->station->foodCanBeSpawned) {
    // The pass may release this dragger, so nothing of it is used afterwards.
    TheGame().foodManager->PassTrayFoodToScene(*trayFood_);
    return;
  }
  // Over 0.2 seconds the first offset gives way to the lift: at 0.1 half of touchOffset_ is left
  // and the food is 0.15 above the finger.
  float share = std::min(grabTime_ / 0.2f, 1.f);
  FollowFinger(TrayTouchToPos(touch) + touchOffset_ * (1 - share) + Vector3(0, 0.3f * share, 0));
}

void TrayFoodDragger::FollowFinger(const Vector3& target) {
  // A long frame counts as 1/30 second at most, since the stiff spring below would overshoot with
  // larger steps.
  float seconds = std::min(Time::DeltaTime(), 1 / 30.f);
  if (grabTime_ < 0.5f) {
    Vector3 next = Lerp(position_, target, Time::DeltaTime() * 20);
    // The speed is measured while the food just glides, so that the spring starts with it after
    // half a second without a jerk. A frame of no length would divide by zero.
    velocity_ = seconds > 0 ? (next - position_) / seconds : Vector3();
    position_ = next;
  } else {
    // Damping first, then the pull: at 1/60 second a quarter of the speed is lost and 2.5 times
    // the distance to the target is added.
    velocity_ = velocity_ - velocity_ * std::min(15 * seconds, 1.f) + (target - position_) * (150 * seconds);
    position_ += velocity_ * seconds;
  }
  Vector3 way = velocity_.Normalized();
  Quaternion tilt =
      Quaternion::Euler(Utils::SignedLerp(0, 45, -way.y), Utils::SignedLerp(0, 10, -0.8f * way.x),
                        Utils::SignedLerp(0, 15, 0.8f * way.x));
  // The tilt grows with speed: at 5 it is half there, from 10 on it is full, and food at rest
  // turns back to its own tray rotation.
  Quaternion aim = Slerp({}, tilt, Clamp01(velocity_.Length() / 10));
  rotation_ = Slerp(rotation_, aim * trayFood_->GetOriginalTrayRotation(), Clamp01(Time::DeltaTime() * 10));
  // Depth is not left to the spring; SetDepth rules it.
  position_.z = depth_;
  trayFood_->Owner().SetPosition(position_);
  trayFood_->Owner().SetRotation(rotation_);
}

void TrayFoodDragger::OnTouchEnd(STTouch& touch, bool canceled) {
  if (!trayFood_ || !trayFood_->foodInstance) return;
  Ref<TrayFood> food = trayFood_;
  TrayManager& tray = *TheGame().trayManager;
  TheGame().foodAudioController->PlayFoodThrown(*food->foodInstance);
  if (tray.IsScreenPositionOverTray(touch.Position, 0, 0)) {
    // A canceled drag puts the food back on the plate it came from, if it has had one.
    if (canceled && food->lastTrayPlate) {
      tray.DropFoodOnTrayPlate(*food, food->lastTrayPlate);
    } else if (touch.Tapped()) {
      food->dragger = nullptr;
      tray.TapFood(*food, &touch);
    } else {
      // Food that has not been on a plate and was let go quickly may go to Normal and Temporal
      // plates alone; otherwise -1, with all bits set, lets every type through.
      bool isNew = !food->lastTrayPlate && touch.Age() < STTouch::timeForTap;
      int filter = isNew ? Utils::MaskOf(TrayPlateType::Normal) | Utils::MaskOf(TrayPlateType::Temporal) : -1;
      tray.DropFoodOnNearestPlate(*food, touch, false, false, filter);
    }
  } else if (touch.Tapped() || !tray.TryToPassTrayFoodToScene(*food, touch)) {
    // The fridge comes first: food that the station refuses already has a plate again.
    if (!TheGame().foodManager->PassTrayFoodToScene(*food, true, false, false, false) && food &&
        !food->trayPlate)
      tray.DropFoodOnNearestPlate(*food, true, true,
                                  static_cast<int>(Utils::MaskOf(TrayPlateType::Temporal)));
  }
  if (food) food->dragger = nullptr;
}

// --- Who hands them out

void FoodDraggerController::Fields(FieldVisitor& f) {
  f("trayFoodDraggerPrefab", trayFoodDraggerPrefab);
  f("defaultSceneFoodDraggerPrefab", defaultSceneFoodDraggerPrefab);
}

void FoodDraggerController::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &FoodDraggerController::OnTouch},
                                                     STTouchPriority::FOOD);
}

void FoodDraggerController::OnTouch(const Toolkit::TouchList& touches) {
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != STTouchState::Press) continue;
    if (Ref<FoodInstance> food = TheGame().foodManager->TouchToFoodInstance(*touch))
      StartFoodDragging(food, *touch);
  }
  // Works on a copy, because ending a drag can make further draggers and so grow foodDraggers_
  // during the loop.
  std::vector<Made> all = foodDraggers_;
  for (const Made& one : all)
    if (!one.dragger->IsAvailable()) one.dragger->OnTouch();
}

Ref<FoodDragger> FoodDraggerController::StartFoodDragging(const Ref<FoodInstance>& food, STTouch& touch) {
  if (!food) return nullptr;
  Ref<FoodInstance> taken = food;
  Ref<FoodDragger> dragger;
  // Food that must not be dragged itself may still yield something: the station can give another
  // instance in its place, or none, which ends the attempt.
  if (food->foodGameObject && !food->foodGameObject->IsDraggable())
    taken = TheGame().stationManager->station->TryGettingDraggedFood(*food);
  if (!taken) return nullptr;
  if (taken->foodGameObject || taken->platingFood)
    dragger = GetSceneDragger();
  else if (taken->trayFood)
    dragger = GetTrayDragger();
  if (!dragger) return nullptr;
  // Marked only once a dragger is found, so a press that got no food stays open to others.
  touch.Used = true;
  dragger->SetFood(taken, touch, true, nullptr);
  return dragger;
}

// Reuses an idle dragger of the same prefab before it makes one. A dragger stays idle until
// SetFood, so asking twice before that gives the same one.
Ref<FoodDragger> FoodDraggerController::Make(const Ref<SceneObject>& prefab) {
  for (const Made& one : foodDraggers_)
    if (one.prefab == prefab && one.dragger->IsAvailable()) return one.dragger;
  Ref<FoodDragger> dragger = Instantiate(prefab, &Owner())->Get<FoodDragger>();
  foodDraggers_.push_back({prefab, dragger});
  return dragger;
}

Ref<FoodDragger> FoodDraggerController::GetSceneDragger() {
  const Ref<SceneObject>& own = TheGame().stationManager->station->foodDraggerPrefab;
  return Make(own ? own : defaultSceneFoodDraggerPrefab);
}

Ref<TrayFoodDragger> FoodDraggerController::GetTrayDragger() {
  Ref<TrayFoodDragger> dragger = Make(trayFoodDraggerPrefab).As<TrayFoodDragger>();
  trayDraggers.push_back(dragger);
  return dragger;
}

// Called for draggers of both kinds; those of a station are not in trayDraggers, so nothing
// happens to them. The dragger itself stays in foodDraggers_ for reuse.
void FoodDraggerController::Free(FoodDragger& dragger) {
  std::erase_if(trayDraggers, [&](const Ref<TrayFoodDragger>& one) { return one.Get() == &dragger; });
}

Ref<FoodDragger> FoodDraggerController::ConvertIntoSceneFoodDragger(FoodDragger& dragger) {
  if (!dragger.IsForTray()) return &dragger;
  if (!dragger.HasValidTouch()) return nullptr;
  Ref<FoodDragger> next = GetSceneDragger();
  // The new dragger must take over before the old one is released, which empties its food and
  // touches. The food must already have its new place, as GrabFood looks for it there.
  next->PassDragger(dragger);
  dragger.ReleaseFood(true);
  return next;
}

Ref<TrayFoodDragger> FoodDraggerController::ConvertIntoTrayFoodDragger(FoodDragger& dragger) {
  if (dragger.IsForTray()) return Ref<FoodDragger>(&dragger).As<TrayFoodDragger>();
  // During OnTouchEnd the last touch is still known but has ended, so a lifted finger gets no new
  // dragger.
  if (!dragger.HasValidTouch()) return nullptr;
  Ref<TrayFoodDragger> next = GetTrayDragger();
  next->PassDragger(dragger);
  dragger.ReleaseFood(false);
  return next;
}

Ref<FoodDragger> FoodDraggerController::GetLastInteractedFoodDragger() const {
  for (size_t i = foodDraggers_.size(); i-- > 0;)
    if (foodDraggers_[i].dragger->GetLastInteractionTime() > 0) return foodDraggers_[i].dragger;
  return nullptr;
}

bool FoodDraggerController::TouchHasFoodDragger(const STTouch& touch) const {
  return std::any_of(foodDraggers_.begin(), foodDraggers_.end(), [&](const Made& one) {
    return !one.dragger->IsAvailable() && one.dragger->HasTouch(touch);
  });
}

}  // namespace Rollmira
