/*
 * Plants, grows and cuts trees around the finger. For planting, Begin() and Continue() both run
 * Plant(), which tends the trees nearby and, once placeTimer_ has run out, picks a random spot and
 * goes on to PlantInWater() or PlantOnLand(). Selected() or SelectBrush() must have set a brush
 * before that. Cutting carries no progress from call to call and tries the trees in reach each
 * time.
 */
#include "modules/Wildmere/tools/TreeTools.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/effects/CutTrail.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/habitat/BioGrid.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/land/TextureController.h"
#include "modules/Wildmere/light/LightController.h"
#include "modules/Wildmere/tools/ToolController.h"
#include "toolkit/values/Vec.h"

using namespace engine;

namespace Wildmere {

void TreeTool::Fields(FieldVisitor& f) {
  f("DefaultBrush", DefaultBrush), f("SmallScreenFilter", SmallScreenFilter);
  f("SmallScreenGrowRadiusMultiplyer", SmallScreenGrowRadiusMultiplyer),
      f("SmallScreenDelayMultiplyer", SmallScreenDelayMultiplyer);
}

void TreeTool::OnStart() {
  NatureTool::OnStart();
  treeController_ = TreeController::Instance();
}

void TreeTool::Selected(bool selectedByUser) {
  // The default applies only while no brush is set, so one picked earlier survives selecting the
  // tool again.
  if (!currentTreeBrush_)
    currentTreeBrush_ = TreeController::Instance()->treeBrushes.at(static_cast<size_t>(DefaultBrush));
  if (selectedByUser) AudioHub::Play("SelectTreeTool");
}
void TreeTool::Unselected() { GuiController::Instance()->HideTreeBar(); }

void TreeTool::SelectBrush(TreeCategory tree) {
  const int index = static_cast<int>(tree);
  // An index out of range keeps the old brush. The check comes before the cast, because -1 would
  // turn into a huge size_t.
  if (index >= 0 && index < static_cast<int>(treeController_->treeBrushes.size()))
    currentTreeBrush_ = treeController_->treeBrushes[static_cast<size_t>(index)];
  AudioHub::Play("SelectTreeType");
}

void TreeTool::Begin(STTouch& touch) {
  placeTimer_ = 0;
  Plant(touch);
  GuiController::Instance()->HideTreeBar();
}

void TreeTool::Plant(const STTouch& touch) {
  const Vector3 at = toolController->ScreenToMapPosSafe(touch.Position, 0);
  if (at == Vector3()) return;
  // Runs before the timer check, so trees grow on each call and not only when one is planted.
  Tend(at);
  if (placeTimer_ > 0) {
    // The call that uses up the timer still returns: at 0.05 and frames of 0.02, three calls count
    // down and the fourth plants.
    placeTimer_ -= Time::DeltaTime();
    return;
  }
  const NatureController& nature = *NatureController::Instance();
  const Ref<NatureObject>& kind = currentTreeBrush_->GetRandomTree();
  // A ring around the finger: a BrushRadius of 5 and a tree radius of 1 give a distance of 4,
  // which keeps the tree inside the brush.
  const Vector2 way = Heading(Random::Range(0.0f, 360.0f)) * (currentTreeBrush_->BrushRadius - kind->Radius);
  const Vector2 spot = nature.PosSafe2D(OnMap(at) + way, kind->Radius);
  if (WildmereLib::GetDepth(spot) < nature.WaterLevel)
    PlantInWater(touch);
  else
    PlantOnLand(at, spot, kind);
}

// Each of its own kind around the finger grows; those that are full grown call animals.
void TreeTool::Tend(const Vector3& at) const {
  // Widens only the growing: on a small screen a BrushRadius of 4 reaches 14 at the default factor
  // of 3.5, while new trees keep to the normal ring.
  const float radius =
      currentTreeBrush_->BrushRadius * (Passes(SmallScreenFilter) ? SmallScreenGrowRadiusMultiplyer : 1);
  for (TreeObjectInstance* tree :
       CollisionRefObject::GetAll<TreeObjectInstance>(OnMap(at), radius, CollisionMask::Tree))
    if (tree->MasterObject->Category == NatureObjectCategory::Tree &&
        tree->OriginTreeBrush == currentTreeBrush_ && tree->Grow())
      BioGrid::Instance()->SpawnAnimals(at, currentTreeBrush_->animalPopulation);
}

void TreeTool::PlantInWater(const STTouch& touch) const {
  // placeTimer_ is not set over water, so the frame count does the pacing: frame 10 shows the
  // effect alone, frame 20 adds the sound.
  if (Time::FrameCount() % 10 != 0) return;
  const Vector3 water = toolController->ScreenToMapWaterPos(touch.Position),
                at = water + Toolkit::Vec3::RandomRangeDonut(5, 0);
  Effects::MarkAtPos("WaterSurcfaceEffect", at);
  if (Time::FrameCount() % 20 == 0) AudioHub::Play("PlantTreeInWater", at);
}

void TreeTool::PlantOnLand(const Vector3& at, Vector2 spot, const Ref<NatureObject>& kind) {
  Effects::MarkAtPos("GrowMarker", at);
  const bool isDay = LightController::Instance()->GetTimeOfCurrentLightSet() == DayTime::Day;
  AudioHub::PlayLoop(isDay ? "TreeGrowLoopDay" : "TreeGrowLoop", growLoop_, at);
  const TreeObjectInstance* tree = treeController_->PlaceTree(spot, currentTreeBrush_, kind, false);
  // No tree, no delay: the next call tries a new kind and spot.
  if (!tree) return;
  placeTimer_ = currentTreeBrush_->BrushDelay * (Passes(SmallScreenFilter) ? SmallScreenDelayMultiplyer : 1);
  AudioHub::Play("TreePlanted", tree->Positions);
}

// --- Cutting

void RemoveTreeTool::Selected(bool selectedByUser) {
  if (selectedByUser) AudioHub::Play("SelectAxe");
}

void RemoveTreeTool::Cut(const STTouch& touch) {
  const Vector3 at = toolController->ScreenToMapPosSafe(touch.Position, 0);
  if (at == Vector3()) return;
  CutTrail::Instance()->GoTo(at);
  AudioHub::PlayLoop("CutSwish", cutLoop, at);
  for (TreeObjectInstance* tree :
       CollisionRefObject::GetAll<TreeObjectInstance>(OnMap(at), RadianSize, CollisionMask::Tree)) {
    // The height is dropped, so CutDown() gets a level direction pointing away from the finger.
    const Vector3 away = (tree->Positions - at).Normalized(), dir(away.x, 0, away.z);
    if (tree->MasterObject->Category == NatureObjectCategory::Tree && tree->CutDown(dir))
      Effects::Fire("CutEffect", tree->Positions + Vector3(0, 1, 0), {.up = dir});
  }
}

}  // namespace Wildmere
