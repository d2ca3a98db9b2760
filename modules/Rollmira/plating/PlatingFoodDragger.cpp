/*
 * Moves a held piece of food after the finger and shows where it would land. GrabFood takes the
 * piece and tells the plating tool about it; the fixed update then follows the touch, and
 * StepGuide works out the landing point from which line, dot and sounds are fed. LandingPoint also
 * leaves in grounding_ how high the food must hover, and the next update adds that to its target.
 * On release LetGoOf hands the piece to the tool, which lays it down, while a tap sends it to the
 * open tray.
 */
#include "modules/Rollmira/plating/PlatingFoodDragger.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/plating/SpinningPlate.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/sounds/PlayAgain.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;
using Toolkit::STTouch;

namespace Rollmira {

// Looked up on each call and dereferenced unchecked, so the station must be registered before any
// dragging starts.
static PlatingStation& PlateStation() {
  return *TheGame().stationManager->GetStation<PlatingStation>(StationType::PlatePresentation);
}
static PlatingTool& Plating() { return *TheGame().toolManager->Get<PlatingTool>(ToolType::Plating); }

void PlatingFoodDragger::GrabFood(const Instance& food, STTouch& touch, FoodDragger* dragger) {
  draggedFood_ = food->platingFood;
  Plating().LetGoOfOther(*draggedFood_);
  draggedFood_->dragger = this;
  touchToFood_ = {};
  // Without an earlier dragger the food was lying on the plate. The offset in pixels from finger
  // to food keeps it from jumping under the finger.
  if (!dragger) {
    const Camera& camera = *TheGame().cameraManager->mainCamera;
    touchToFood_ = camera.WorldToScreen(draggedFood_->Owner().Position()).XY() - touch.Position;
    // Must come before the lift, which clears the grid cell that is asked for here.
    Plating().BounceCellStack(0.5f, draggedFood_->GetGridCell(), false);
    Plating().LiftPlatingFood(draggedFood_);
  }
  Plating().StartDragging(draggedFood_, touch);
  lastCell_ = -1;
  lastHinted_ = nullptr;
  // The guide starts at the food itself and glides from there to the landing point.
  landing_ = draggedFood_->Owner().Position();
  ShowGuide(true);
}

void PlatingFoodDragger::LetGoOf(const Instance&, bool isIntentionalReleaseByPlayer) {
  ShowGuide(false);
  // The food is kept in a local, as the members are cleared before the tool is called.
  Ref<PlatingFood> food = draggedFood_;
  draggedFood_ = lastHinted_ = nullptr;
  if (!food || food->Destroyed()) return;
  Plating().StopDragging(food);
  // Another dragger, or none, means that the food has been handed on and must not be laid on the
  // plate from here.
  if (food->dragger != this) return;
  food->dragger = nullptr;
  if (isIntentionalReleaseByPlayer && !food->IsLerpingGraphics()) Plating().AddFoodToPlate(food);
}

// What a second finger turns stays.
void PlatingFoodDragger::PassToTray(const Instance& food) {
  if (food->platingFood && !food->platingFood->IsRotating())
    TheGame().foodManager->PassFoodToTray(*food->platingFood);
}

// Level over the plate.
Vector3 PlatingFoodDragger::TouchToPos(const STTouch& touch) const {
  // The ray through finger plus offset is met with a level plane at plate height. The food then
  // rises with the age of the touch: at age 0.4 by 0.2 of grabbingVerticalOffset, from age 1 on by
  // half of it.
  const SceneObject& plate = *PlateStation().spinningPlate->foodParent;
  Vector3 place = Toolkit::WhereRayMeets(touch.ToRay(touchToFood_), Plane({0, 1, 0}, plate.Position()));
  return place + Vector3(0, FoodManager::grabbingVerticalOffset * 0.5f * Clamp01(touch.Age()), 0);
}

void PlatingFoodDragger::OnTouchFixedUpdate(STTouch& touch) {
  if (draggedFood_) ShowRing(touch);
  if (!draggedFood_ || (touch.Tapped() && !draggedFood_->IsLerpingGraphics())) return;
  // While a second finger turns the food, the offset takes back what the first one moves. If that
  // goes from x 100 to 110, the offset loses 10 and the sum, so the food, stays put.
  if (draggedFood_->IsRotating()) touchToFood_ += touch.PrevPosition - touch.Position;
  // grounding_ still comes from the previous StepGuide, which runs after this line.
  Vector3 target = PlateStation().ClampPos(TouchToPos(touch) + Vector3(0, grounding_, 0));
  StepGuide();
  SceneObject& food = draggedFood_->Owner();
  // Covers a share of the gap, not a fixed distance: with a step of 0.02 it is a fifth each time.
  food.SetPosition(Lerp(food.Position(), target, 10 * Time::DeltaTime()));
}

// --- The guide

void PlatingFoodDragger::ShowGuide(bool show) {
  // The scale must be remembered before the dot is shrunk below. Later calls find it set and leave
  // it, else the dot would stay tiny.
  if (dotScale_ == Vector3()) dotScale_ = platingDotGui->LocalScale();
  platingDotGui->SetActive(show);
  platingDotGui->SetLocalScale(0.001f);
  if (!line_) line_ = std::make_unique<LineGUI>(PlateStation().lineGuiMaterial);
  line_->EnableRenderer(show, true);
  if (show)
    selectionGui_ = Plating().GetSelectionGui();
  else if (selectionGui_)
    selectionGui_->Disappear();
}

// Not under a tap, nor while it is turned.
void PlatingFoodDragger::ShowRing(const STTouch& touch) {
  if (draggedFood_->IsRotating() || touch.Tapped())
    selectionGui_->Disappear();
  else
    selectionGui_->Appear();
  selectionGui_->SetPosition(draggedFood_->Owner().Position());
}

void PlatingFoodDragger::TickCell(const FoodGridCell& cell) {
  // Sounds once per change of cell. The first cell after a grab is noted silently, since lastCell_
  // is -1. Going from z 0.1 to 0.3 gives a way of 0.2 and the Desc sound, the way back the Asc
  // one, and less than 0.05 the flat one.
  if (cell.index == lastCell_) return;
  const PresentationSounds& sounds = TheGame().restaurantAudioHub->presentation;
  float depth = cell.Position().z, way = depth - lastCellDepth_;
  const SoundEffect& tick = std::abs(way) < 0.05f ? sounds.gridCellIndicationFlat
                            : way > 0             ? sounds.gridCellIndicationDesc
                                                  : sounds.gridCellIndicationAsc;
  if (lastCell_ >= 0) PlayAgain(tickId_, tick, cell.Position());
  lastCell_ = cell.index;
  lastCellDepth_ = depth;
}

// Those which would have to go glow, too.
void PlatingFoodDragger::HintAt(const Ref<PlatingFood>& food) {
  food->HighlightStacking();
  const PresentationSounds& sounds = TheGame().restaurantAudioHub->presentation;
  size_t overflow = 0;
  if (const FoodGridCell* cell = food->GetGridCell()) {
    // Counts at least one piece as carried, even if no child stack was lifted. Three carried onto
    // a stack of four make 7, which is 2 above the limit of 5, so the first two entries of the
    // stack glow. The min in the loop keeps the index within the stack when more is carried than
    // lies there.
    size_t count = std::max<size_t>(Plating().GetDraggedChildStackCount(), 1) + cell->platingFoodStack.size();
    if (count > PlatingTool::MaxFoodInStack) overflow = count - PlatingTool::MaxFoodInStack;
    for (size_t i = 0; i < std::min(overflow, cell->platingFoodStack.size()); ++i)
      cell->platingFoodStack[i]->HighlightRemoval();
  }
  // The highlights above are renewed on every step, but bounce and sound come once per piece that
  // is newly hovered.
  if (food == lastHinted_) return;
  lastHinted_ = food;
  food->BounceHint();
  Vector3 place = food->Owner().Position();
  PlatingTool::PlayStackIndicationSound(food->stackIndex, place);
  if (overflow > 0) Toolkit::AudioManager::PlayEffect(sounds.stackingRemovalStart, place);
}

Vector3 PlatingFoodDragger::LandingPoint(Quaternion& turn) {
  constexpr float kOver = 0.15f;
  Vector3 place = draggedFood_->Owner().Position();
  float plate = PlateStation().spinningPlate->foodParent->Position().y;
  // The cast starts 1 above the food and serves just for the slope of the surface. The height
  // comes from FoodBelowAtRest, which reckons with where food will lie.
  RaycastHit3D hit =
      Physics3D::SphereCast({place + Vector3(0, 1, 0), {0, -1, 0}}, PlatingTool::SphereCastWidth, 10,
                            {.layers = Layer::Mask(Layer::kPlatingFood)});
  grounding_ = kOver + draggedFood_->PivotHeight();
  Vector3 point(place.x, plate, place.z);
  if (Ref<PlatingFood> below = Plating().FoodBelowAtRest(point)) {
    HintAt(below);
    // FoodBelowAtRest has raised the point. With a pile 0.2 high and a pivot height of 0.1 the
    // food hovers 0.15 + 0.1 + 0.2 = 0.45 up.
    grounding_ += point.y - plate;
    if (hit) turn = Quaternion::FromTo({0, 1, 0}, hit.normal);
    return point;
  }
  // Forgotten over bare plate, so that coming back to the same piece hints again.
  lastHinted_ = nullptr;
  const FoodGridCell& cell =
      PlateStation().mainFoodGrid->FindClosestGridCellFromPosition({place.x, plate, place.z});
  TickCell(cell);
  return cell.Position();
}

// Behind food it is only guessed.
void PlatingFoodDragger::DimDot() {
  Vector3 eye = TheGame().cameraManager->mainCamera->Owner().Position(), way = landing_ - eye;
  RaycastHit3D hit = Physics3D::Raycast(
      {eye, way.Normalized()}, 10, {.layers = Layer::Mask(Layer::kPlatingFood, Layer::kDraggedPlatingFood)});
  // The margin keeps the surface on which the dot lies from counting as cover. With the dot 3
  // away, a hit at 2.5 hides it and one at 2.99 doesn't.
  bool isHidden = hit && hit.distance < way.Length() - 0.02f;
  dotAlpha_ = Lerp(dotAlpha_, isHidden ? 0.25f : 0.6f, 10 * Time::DeltaTime());
  platingDotGui->GetBelow<SpriteRenderer>()->SetColor(Color::White().WithAlpha(dotAlpha_));
}

void PlatingFoodDragger::StepGuide() {
  if (draggedFood_->IsLerpingGraphics()) return;
  Quaternion turn;
  landing_ = Lerp(landing_, LandingPoint(turn), 14 * Time::DeltaTime());
  constexpr float kWide = 0.02f;
  // Wrapped to below 1, so the offset doesn't lose precision over a long drag.
  lineUvOffset_ = std::fmod(lineUvOffset_ + Time::DeltaTime() * PlateStation().lineUvSpeed, 1.f);
  line_->UpdateLine(draggedFood_->Owner().Position(), landing_, kWide, kWide, 1 - lineUvOffset_);
  platingDotGui->SetPosition(landing_ + Vector3(0, 0.005f, 0));
  DimDot();
  platingDotGui->SetRotation(Slerp(platingDotGui->Rotation(), turn, 20 * Time::DeltaTime()));
  // Swings between 0.8 and 1.2 of the remembered scale. The lerp below also lets the dot grow from
  // the tiny size that ShowGuide gave it.
  float pulse = 1 + 0.2f * static_cast<float>(std::sin(4 * Time::Now()));
  platingDotGui->SetLocalScale(Lerp(platingDotGui->LocalScale(), dotScale_ * pulse, 14 * Time::DeltaTime()));
}

// A tap sends it to the open tray.
void PlatingFoodDragger::OnTouchEnd(STTouch& touch, bool canceled) {
  if (canceled || !draggedFood_ || draggedFood_->IsRotating() || !touch.Tapped() ||
      !TheGame().trayManager->IsOpen())
    return;
  Ref<PlatingFood> food = draggedFood_;
  // Cleared before the food is passed on: a LetGoOf for it then stops at its dragger check and
  // doesn't lay it on the plate as well.
  food->dragger = nullptr;
  TheGame().foodAudioController->PlayFoodThrown(*food->foodInstance);
  TheGame().foodManager->PassFoodToTray(*food, TrayPlateType::Temporal);
}

}  // namespace Rollmira
