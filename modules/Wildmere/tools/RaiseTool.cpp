/*
 * Turns finger movement into raised or lowered ground. Begin() stores the starting point, and
 * Raise() compares each new point with it, scares the animals there and calls RaiseAhead() if the
 * step was long enough. RaiseAhead() shapes the land, marks the place, plays the matching loop and
 * spawns animals.
 */
#include "modules/Wildmere/tools/RaiseTool.h"

#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/habitat/BioGrid.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

void RaiseTool::Fields(FieldVisitor& f) {
  f("Radiance", Radiance), f("Strength", Strength), f("SmoothStrength", SmoothStrength),
      f("Resistance", Resistance);
  f("FingerOffset", FingerOffset), f("DistanceThreshold", DistanceThreshold),
      f("AnimalPopulation", Population);
}

void RaiseTool::Selected(bool selectedByUser) {
  if (selectedByUser) AudioHub::Play("SelectMountain");
}
void DigTool::Selected(bool selectedByUser) {
  if (selectedByUser) AudioHub::Play("SelectDig");
}

void RaiseTool::Begin(STTouch& touch) {
  // Start and first point are the same, so this first Raise() scares animals but moves no ground.
  touchLastTouch_ = toolController->ScreenToMapPosSafe(touch.Position, 0);
  Raise(touch);
}

void RaiseTool::Raise(const STTouch& touch) {
  const Vector3 at = toolController->ScreenToMapPosSafe(touch.Position, 0);
  if (at == Vector3()) return;
  InteractWithAnimals(at);
  const Vector3 way = at - touchLastTouch_;
  if (way.Length() > DistanceThreshold) RaiseAhead(touch, at, way);
  // Stored after short steps too, so they never add up: ten steps of 0.05 raise nothing at a
  // threshold of 0.1.
  touchLastTouch_ = at;
}

void RaiseTool::RaiseAhead(const STTouch& touch, const Vector3& at, const Vector3& way) {
  const NatureController& nature = *NatureController::Instance();
  const bool isUnderWater = at.y <= nature.WaterLevel;
  const Vector3 water = toolController->ScreenToMapWaterPos(touch.Position);
  if (isUnderWater)
    Effects::MarkAtPos("WaterMarker", water);
  else
    Effects::MarkAtPos("DirtMarker", at);
  // A step of 1 gives a share of 0.5: with FingerOffset 8 the spot lies 4 ahead, at half strength.
  // From a step of 2 on, both are full.
  const float share = std::min(way.Length() * 0.5f, 1.0f);
  const Vector3 ahead = nature.PosSafe(at + way.Normalized() * (share * FingerOffset), 0);
  WildmereLib::ToolRaise(OnMap(ahead), Radiance, share * Strength, SmoothStrength, Resistance);
  if (isUnderWater)
    AudioHub::PlayLoop("WaterLoop", loopWaterSrc, water);
  else
    AudioHub::PlayLoop(Strength < 0 ? "DigLoop" : "RaiseLoop", loopSrc_, at);
  BioGrid::Instance()->SpawnAnimals(at, Population);
}

}  // namespace Wildmere
