/*
 * Keeps the food on the plate in piles and leads touches to the food, the plate or the plate
 * stack. Placing goes through LieOn or LieInCell, which set cell, parent and target, and then
 * through Settle, which brings along what was lifted with the piece. Heights are taken from rest
 * poses, since pieces may still be moving when the next one lands. Lifting undoes a placement and
 * remembers the pieces above in draggedChildStack_ until the next Settle. Once per late tick at
 * most one piece that is too much goes to the tray.
 */
#include "modules/Rollmira/plating/PlatingTool.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/gui/SelectionGUI.h"
#include "modules/Rollmira/plating/PlateSwitching.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/SpinningPlate.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/stickers/StickerManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Rollmira {

// Dragged food has a layer of its own, so casts with this mask pass over it.
static constexpr uint32_t kOnPlate = Layer::Mask(Layer::kPlatingFood);
static float DensityOf(const PlatingFood& food) {
  return FoodManager::BehaviourOf(*food.foodInstance).density;
}

void PlatingTool::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("RotationStyle", RotationStyle);
}

void PlatingTool::LateSetup() {
  // The other methods use station_ unchecked, so this has to run before any of them.
  station_ = TheGame().stationManager->GetStation<PlatingStation>(StationType::PlatePresentation);
}

SceneObject& PlatingTool::FoodParent() const { return *station_->spinningPlate->foodParent; }

void PlatingTool::Select() {
  Tool::Select();
  // Cells and resting heights refer to a plate, so one is brought in if there is none.
  if (!station_->plateSwitching->HasCurrentPlate()) station_->plateSwitching->SwitchPlate();
  if (!platingFoodsOnPlate.empty()) station_->accessoryManager->OpenBoxes();
}

void PlatingTool::Deselect() {
  Tool::Deselect();
  // Ends touches on the plate and the plate stack, which would otherwise go on after the tool is
  // put away.
  station_->spinningPlate->ForceTouchRelease();
  station_->plateSwitching->ForceTouchRelease();
}

// --- Where food comes to rest

void PlatingTool::Added(const Plated& food) {
  // Erasing first avoids duplicates and moves a piece that is laid down again to the end. The
  // front is thus the one that has lain longest.
  std::erase(platingFoodsOnPlate, food);
  platingFoodsOnPlate.push_back(food);
  // Holds off CanAddFoodToPlate for the next few frames.
  changedAtFrame_ = Time::FrameCount();
  TheGame().foodManager->SetLastPlateSpawnTimeToNow();
  station_->accessoryManager->OpenBoxes();
}

void PlatingTool::LieOn(const Plated& food, const Plated& support, const Vector3& target) {
  // The support must already have a cell, as the new piece joins the same stack.
  FoodGridCell& cell = *support->GetGridCell();
  food->StackOnto(support);
  station_->mainFoodGrid->AddToCellStack(food, cell);
  // The parent comes first, because the target is given in the support's space.
  food->SetRealParent(*support->parentingTransform);
  food->SetTargetPosition(target);
}

// Long food in an outer cell is drawn in, until it doesn't stick out over the plate.
static Vector3 WithinRim(const PlatingFood& food, const FoodGridCell& cell) {
  constexpr float kRim = 0.52f;  // in grids
  const SceneObject& plate = *cell.grid->gridTransform;
  Vector3 size = food.foodInstance->GetCombinedLocalBounds().Size();
  // Half the longer of the local x and y sizes, scaled. If the rim is 1.04 from the middle and
  // this is 0.3, 0.74 remain, and a cell 0.9 out is drawn in to 0.74. Food larger than the plate
  // gets a room of 0 and goes to the middle.
  float reach = std::max(size.x, size.y) / 2 * food.foodInstance->scaleFactor;
  float room = std::max(kRim * cell.grid->gridSize.x * plate.LossyScale().x - reach, 0.f);
  Vector3 place = cell.Position(), way = place - plate.Position();
  return way.Length() <= room ? place : plate.Position() + way.Normalized() * room;
}

static std::optional<float> SupportAtRest(const PlatingFood& food, const Vector3& place);

// The top of a pile may still be in the air.
void PlatingTool::LieInCell(const Plated& food, FoodGridCell& cell) {
  Vector3 height(0, food->PivotHeight(), 0);
  if (Plated top = cell.GetStackTop()) {
    Vector3 place = top->RestPose().Point({});
    // Takes the top's surface as it will lie. If no support is found below its origin, the height
    // of the origin itself is used.
    place.y = SupportAtRest(*top, place).value_or(place.y);
    return LieOn(food, top, top->RestPose().Inverse().Point(place + height));
  }
  // An empty cell means lying on the plate itself, so any earlier support is left and the target
  // is converted to the plate's space.
  food->LeaveSupport();
  station_->mainFoodGrid->AddToCellStack(food, cell);
  food->SetRealParent(FoodParent());
  food->SetTargetPosition(FoodParent().InverseTransformPoint(WithinRim(*food, cell) + height));
}

void PlatingTool::AddFoodToPlate(const Plated& food) { AddFoodToPlate(food, food->Owner().Position()); }

void PlatingTool::AddFoodToPlate(const Plated& food, const Vector3& place) {
  constexpr float kJustThrown = 0.3f;
  // Food younger than 0.3 seconds hasn't been placed by hand, so a cell is chosen for it. If none
  // is found, it is laid down like any other.
  bool isThrown = static_cast<float>(Time::Now()) - food->timeCreated < kJustThrown;
  if (isThrown && SetThrownInPosition(food)) return;
  // Starts at plate height, since FoodBelowAtRest counts only what is higher than the given point.
  Vector3 point(place.x, FoodParent().Position().y, place.z);
  Plated support = FoodBelowAtRest(point);
  // The pile may carry more while its top is less than MaxStackHeight above the plate. Otherwise
  // the food goes to the closest free cell, not the closest one.
  if (support && support->GetGridCell() && point.y < FoodParent().Position().y + MaxStackHeight) {
    point.y += food->PivotHeight();
    LieOn(food, support, support->RestPose().Inverse().Point(point));
  } else {
    FoodGridCell* cell = &station_->mainFoodGrid->FindClosestGridCellFromPosition(place);
    if (support) cell = &station_->mainFoodGrid->EvaluateClosestFreeCell(*food);
    // A stack of exactly five still takes a sixth piece; SelectedLateTick then sends the bottom
    // one to the tray. Only a stack already above the limit is avoided.
    if (static_cast<int>(cell->platingFoodStack.size()) > MaxFoodInStack)
      cell = station_->mainFoodGrid->EvaluatePlacementCell(*food, PlacementOrderType::PlacementArrayReverse);
    LieInCell(food, *cell);
  }
  // The cell is set by now in either branch, and the side from which the food comes decides the
  // direction of the bounce.
  BounceCellStack(DensityOf(*food), food->GetGridCell(),
                  food->Owner().Position().x < food->GetGridCell()->Position().x);
  food->BounceImpact(DensityOf(*food), 1, food->Owner().Position().x < food->Owner().Parent()->Position().x);
  Settle(food);
  food->JumpUp(0.4f, 1);
  TheGame().foodAudioController->PlayCollisionEffect(*food->foodInstance, 1, 0.2f);
}

// What lay on it comes along.
void PlatingTool::Settle(const Plated& food) {
  // The food must have its cell before this runs, because the pieces that came along are added to
  // that cell after it.
  food->meshCollider->SetEnabled(true);
  Added(food);
  for (const Plated& above : draggedChildStack_) {
    // The lifted stack may name the food itself, or pieces that are gone by now.
    if (above == food || !above || above->Destroyed()) continue;
    station_->mainFoodGrid->AddToCellStack(above, *food->GetGridCell());
    above->meshCollider->SetEnabled(true);
    Added(above);
  }
  // Emptied, or the next piece laid down would pull these into its own cell.
  draggedChildStack_.clear();
  JumpUpCellStack(food->GetGridCell());
}

// Food that is thrown pushes the plate.
void PlatingTool::PushTurntable(const Vector3& place) {
  // The direction has length 1. Toward (0.6, 0, -0.8) the force is the full 100, toward (0.6, 0,
  // 0.8) it is 50 * 0.6 = 30. An empty plate isn't pushed.
  if (platingFoodsOnPlate.empty()) return;
  Vector3 way = (place - FoodParent().Position()).Normalized();
  float force = way.z < -0.1f ? (way.x > 0 ? 100.f : -100.f) : 50 * way.x;
  station_->spinningPlate->TryAddForce(force);
}

// How high that reaches below a place, where it can carry food: below the very middle, or on two opposite
// sides, as some is a ring.
static std::optional<float> SupportAtRest(const PlatingFood& food, const Vector3& place) {
  // Tries the middle, then a pair along x and a pair along z, and a pair counts only if both sides
  // are hit. Over the hole of a ring the middle fails, but sides at 0.20 and 0.24 give 0.24. Past
  // an edge, where just one side is hit, nothing is returned and the food isn't carried.
  constexpr float kAbove = 3, kAside = 0.1f;
  std::optional<float> highest;
  for (const Vector3& aside : {Vector3(), Vector3(kAside, 0, 0), Vector3(0, 0, kAside)}) {
    Vector3 one, other;
    const Vector3 above = place + Vector3(0, kAbove, 0), down(0, -1, 0);
    if (food.RaycastAtRest({above + aside, down}, one) && food.RaycastAtRest({above - aside, down}, other))
      highest = std::max({highest.value_or(one.y), one.y, other.y});
  }
  return highest;
}

// As all will lie: some may still be in the air.
PlatingTool::Plated PlatingTool::FoodBelowAtRest(Vector3& place) const {
  // The place is both input and result. From plate height 0, pieces reaching 0.1, 0.3 and 0.2
  // raise it to 0.3 and the second is returned. If none is higher, it stays as it was and the
  // result is null.
  Plated highest;
  for (const Plated& other : platingFoodsOnPlate) {
    std::optional<float> height = SupportAtRest(*other, place);
    if (!height || *height <= place.y) continue;
    place.y = *height;
    highest = other;
  }
  return highest;
}

bool PlatingTool::SetThrownInPosition(const Plated& food) {
  // Food that already has a cell counts as placed, so the caller does nothing more.
  if (food->GetGridCell()) return true;
  FoodGridCell* cell = station_->mainFoodGrid->EvaluatePlacementCell(*food, PlacementOrderType::None);
  if (!cell) return false;
  PushTurntable(cell->Position());
  // Drawing long food in may bring it over a neighbour, so what lies below is looked up at the new
  // place, and it joins that pile instead of the chosen cell.
  Vector3 place = WithinRim(*food, *cell);
  if (Plated support = FoodBelowAtRest(place))
    LieOn(food, support, support->RestPose().Inverse().Point(place + Vector3(0, food->PivotHeight(), 0)));
  else
    LieInCell(food, *cell);
  food->BounceImpact(DensityOf(*food), 1, false);
  Settle(food);
  return true;
}

void PlatingTool::LiftPlatingFood(const Plated& food) {
  if (FoodGridCell* cell = food->GetGridCell()) {
    // Read before the food leaves its cell, since the stack in the cell tells what lies above it.
    draggedChildStack_ = cell->GetChildStack(*food);
    for (const Plated& one : draggedChildStack_) {
      // Forget needs this place to put the piece back if its support vanishes during the drag. The
      // pieces keep their parents here and so move along with the lifted one.
      one->positionOnStartDrag = one->Owner().Position();
      one->meshCollider->SetEnabled(false);
      station_->mainFoodGrid->RemoveFromCellStack(*one);
      std::erase(platingFoodsOnPlate, one);
    }
    station_->mainFoodGrid->RemoveFromCellStack(*food);
  }
  food->LeaveSupport();
  food->SetGridCell(nullptr);
  food->RemoveParent();
  std::erase(platingFoodsOnPlate, food);
  // Lifting counts as a change as well, so CanAddFoodToPlate refuses for the next frames.
  changedAtFrame_ = Time::FrameCount();
  TheGame().foodManager->SetLastPlateSpawnTimeToNow();
}

void PlatingTool::Forget(PlatingFood& food) {
  // A reference of its own, with which the lists are searched and the drag is ended below.
  Plated gone(&food);
  std::erase(platingFoodsInStation, gone);
  std::erase(platingFoodsOnPlate, gone);
  std::erase(draggedChildStack_, gone);
  station_->mainFoodGrid->RemoveFromCellStack(food);
  food.LeaveSupport();
  food.meshCollider->SetEnabled(false);  // nothing finds its place on it
  // What lies on it slides into a free cell; what was lifted with it goes back to where it lay.
  std::vector<Plated> lifted = std::exchange(draggedChildStack_, {}), above = food.connectedFoods;
  // The loop runs over a copy, because lifting and placing change these links. The lifted stack
  // was moved out too, as LiftPlatingFood may overwrite it.
  food.connectedFoods.clear();
  for (const Plated& one : above) {
    if (!one || one->Destroyed() || one->isDeliveredToServing) continue;
    one->stackedOntoFood = nullptr;
    bool wasLifted = std::find(lifted.begin(), lifted.end(), one) != lifted.end();
    FoodGridCell& free = station_->mainFoodGrid->EvaluateClosestFreeCell(*one);
    LiftPlatingFood(one);
    // Each piece gets back those lifted ones that hang below it in the scene, so that Settle lays
    // them down together with it.
    for (const Plated& other : lifted)
      if (other != one && other->Owner().IsBelow(one->Owner())) draggedChildStack_.push_back(other);
    if (wasLifted) {
      AddFoodToPlate(one, one->positionOnStartDrag);
      continue;
    }
    LieInCell(one, free);
    one->BounceImpact(DensityOf(*one), 1, false);
    Settle(one);
  }
  // Comes last, when the pieces above have found their places.
  if (dragged_ == &food) StopDragging(gone);
  changedAtFrame_ = Time::FrameCount();
}

// After a change in frame 100 this is true again from frame 104.
bool PlatingTool::CanAddFoodToPlate() const { return Time::FrameCount() - changedAtFrame_ > 3; }

// --- What is too much

void PlatingTool::SelectedLateTick() {
  if (platingFoodsOnPlate.empty()) return;
  if (platingFoodsOnPlate.size() > MaxFoodOnPlate) {
    // Takes the bottom of the stack in which the longest lying piece is, so that no pile is left
    // without its base's order. One piece goes per tick, and the count is checked again in the
    // next.
    if (FoodGridCell* cell = platingFoodsOnPlate.front()->GetGridCell())
      TryPassBottomInStackToTray(*cell, true);
    return;
  }
  for (FoodGridCell& cell : station_->mainFoodGrid->gridCells)
    if (TryPassBottomInStackToTray(cell, false)) return;
}

bool PlatingTool::TryPassBottomInStackToTray(FoodGridCell& cell, bool forceRemoval) {
  if (!forceRemoval && static_cast<int>(cell.platingFoodStack.size()) <= MaxFoodInStack) return false;
  Plated bottom = cell.GetStackBottom();
  // A piece still lerping is left for a later tick; false lets the caller go on to the next cell.
  if (!bottom || bottom->IsLerpingGraphics()) return false;
  TheGame().foodManager->PassFoodToTray(*bottom, TrayPlateType::Temporal);
  return true;
}

void PlatingTool::SetStackGridPositions() {
  for (const FoodGridCell& cell : station_->mainFoodGrid->gridCells)
    if (Plated bottom = cell.GetStackBottom()) {
      // Only the bottoms are moved, as the pieces above hang from them. The height is kept, while
      // x and z are worked out anew for the cell and rim.
      Vector3 place = FoodParent().InverseTransformPoint(WithinRim(*bottom, cell));
      bottom->StartAnimateTargetPosition({place.x, bottom->GetTargetPosition().y, place.z});
    }
}

// --- Under a finger

// While one is held, a further finger turns it, wherever it comes down.
Ref<FoodInstance> PlatingTool::TouchToFood(STTouch& touch) const {
  if (dragged_) return nullptr;
  RaycastHit3D hit = Physics3D::Raycast(touch.ToRay(), 100, {.layers = kOnPlate});
  Plated food = hit ? hit.collider->GetAbove<PlatingFood>() : Plated();
  return food && !food->isDeliveredToServing ? food->foodInstance : Ref<FoodInstance>();
}

bool PlatingTool::Raycast(const Ray& ray, Vector3& hit) const {
  RaycastHit3D found = Physics3D::Raycast(ray, 100, {.layers = kOnPlate});
  // On a miss the caller's point is left unchanged.
  if (found) hit = found.point;
  return static_cast<bool>(found);
}

Ref<FoodInstance> PlatingTool::FoodAt(const Vector3& place) const {
  constexpr float kNear = 0.05f;
  // Room for a single hit is enough to know that something touches; it needn't be the closest.
  std::array<Ref<Collider3D>, 1> found;
  if (Physics3D::OverlapSphere(place, kNear, found, {.layers = kOnPlate}) == 0) return nullptr;
  Plated food = found.front()->GetAbove<PlatingFood>();
  return food ? food->foodInstance : Ref<FoodInstance>();
}

Ref<SelectionGUI> PlatingTool::GetSelectionGui() {
  const std::vector<Ref<SelectionGUI>>& pool = station_->selectionGuiPool;
  // Rings that are off sort before those that are on, and within each group the one untouched
  // longest comes first. The pool must not be empty, since the result is dereferenced.
  auto found = std::min_element(pool.begin(), pool.end(), [](const auto& a, const auto& b) {
    if (a->IsEnabled() != b->IsEnabled()) return !a->IsEnabled();
    return a->GetLastTimeInteracted() < b->GetLastTimeInteracted();
  });
  return lastSelectionGuiUsed_ = *found;
}

void PlatingTool::SelectedTick() {
  // The dragger moves the ring along with the food, so following the last ring keeps the rotation
  // guide on the food.
  if (lastSelectionGuiUsed_)
    station_->rotationGui->SetFoodPosition(lastSelectionGuiUsed_->Owner().Position());
}

// Only one is held at a time: the other finds its place first.
void PlatingTool::LetGoOfOther(const PlatingFood& food) {
  if (dragged_ && dragged_ != &food && dragged_->dragger) dragged_->dragger->ReleaseFood(true);
}

void PlatingTool::StartDragging(const Plated& food, STTouch& touch) {
  dragged_ = food;
  firstTouch_ = &touch;
  station_->rotationGui->AppearRotationButton();
}

void PlatingTool::StopDragging(const Plated& food) {
  // A late call for food that is no longer held must not end the drag of another.
  if (dragged_ != food) return;
  // The turning finger is ended while dragged_ is still set, so that OnTouchEnd can finish the
  // rotation and the hovering.
  if (secondTouch_) OnTouchEnd(*secondTouch_);
  station_->rotationGui->Disappear(false);
  station_->rotationGui->DisappearRotationButton();
  dragged_ = nullptr;
  firstTouch_ = nullptr;
}

void PlatingTool::ReleaseDragging() {
  // Passes a copy, because StopDragging clears dragged_ itself.
  if (dragged_) StopDragging(Plated(dragged_));
}

bool PlatingTool::IsInterestedInReceivingTouchFromStation(const STTouch& touch) {
  // While food is held every touch is wanted, wherever it lands, as it may be the one that turns.
  return dragged_ || station_->plateSwitching->IsTouchingPlateStack(touch) ||
         station_->spinningPlate->IsTouchingPlate(touch);
}

void PlatingTool::OnTouchStart(STTouch& touch) {
  // One further finger turns the held food. Any after that falls through to the plate stack or the
  // plate.
  if (dragged_ && !secondTouch_) {
    secondTouch_ = &touch;
    dragged_->TouchRotateStart(touch);
    station_->rotationGui->SetTouchPosition(touch);
    station_->rotationGui->Appear();
    for (const Plated& food : dragged_->connectedFoods) food->HoverStart(*dragged_);
  } else if (station_->plateSwitching->IsTouchingPlateStack(touch)) {
    station_->plateSwitching->OnTouchStart(touch);
  } else if (station_->spinningPlate->IsTouchingPlate(touch)) {
    station_->spinningPlate->OnTouchStart(touch);
  }
}

void PlatingTool::OnTouchUpdate(STTouch& touch) {
  if (secondTouch_ == &touch && dragged_) {
    dragged_->TouchRotateUpdate(touch);
    station_->rotationGui->SetTouchPosition(touch);
    for (const Plated& food : dragged_->connectedFoods) food->HoverUpdate(*dragged_);
  }
  station_->spinningPlate->OnTouchUpdate(touch);
  station_->plateSwitching->OnTouchUpdate(touch);
}

void PlatingTool::OnTouchEnd(STTouch& touch) {
  if (secondTouch_ == &touch) {
    // Cleared first, so the turn can't be ended twice for one touch.
    secondTouch_ = nullptr;
    station_->rotationGui->Disappear(true);
    if (dragged_) {
      dragged_->TouchRotateEnd();
      for (const Plated& food : dragged_->connectedFoods) food->HoverEnd(*dragged_);
    }
  }
  // Asked before the plate's own OnTouchEnd, after which the touch may no longer be known there.
  if (station_->spinningPlate->IsSameTouch(touch)) {
    station_->spinningPlate->OnTouchEnd(touch);
    BounceAll(0.5f, false);
  }
  station_->plateSwitching->OnTouchEnd(touch);
}

// --- All together

void PlatingTool::BounceCellStack(float density, const FoodGridCell* cell, bool inverse) {
  // Bouncing the bottom is enough, as the pile is parented to it. A null cell or an empty one does
  // nothing.
  if (Plated bottom = cell ? cell->GetStackBottom() : Plated()) bottom->BounceImpact(density, 1, inverse);
}

void PlatingTool::BounceAll(float density, bool inverse) {
  for (const FoodGridCell& cell : station_->mainFoodGrid->gridCells) BounceCellStack(density, &cell, inverse);
}

void PlatingTool::JumpUp(const std::vector<Plated>& stack) {
  float count = static_cast<float>(stack.size());
  for (size_t i = 0; i < stack.size(); ++i) {
    // With four pieces the shares are 0, 0.25, 0.5 and 0.75, so the second argument of JumpUp
    // grows from 1 to 1.6. An empty stack skips the loop and its division.
    float share = static_cast<float>(i) / count;
    stack[i]->JumpUp((*Curves().plating)["platingStackJumpAmountCurve"].x(share) * 0.2f, 1 + 0.8f * share);
  }
}

void PlatingTool::JumpUpCellStack(const FoodGridCell* cell) {
  if (cell) JumpUp(cell->platingFoodStack);
}

void PlatingTool::PlayStackIndicationSound(int stackIndex, const Vector3& place) {
  // Kept between 1 and 2, so a high pile can't raise the sound beyond twice its pitch.
  float pitch = Clamp(Utils::ComputeNotePitch(static_cast<float>(stackIndex)), 1.f, 2.f);
  Toolkit::AudioManager::PlayEffect(TheGame().restaurantAudioHub->presentation.stackingIndication, place,
                                    Toolkit::AudioManager::kOwnVolume, pitch);
}

void PlatingTool::JumpUpAll() {
  for (const FoodGridCell& cell : station_->mainFoodGrid->gridCells) JumpUpCellStack(&cell);
}

}  // namespace Rollmira
