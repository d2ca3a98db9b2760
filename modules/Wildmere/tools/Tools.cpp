/*
 * Implements the finger tools that raise ground, plant trees and cut them. Each Continue() first
 * finds the map point under the finger and stops when there is none, then acts around that point.
 * RaiseTool works from the step since last_, TreeTool from elapsed time and placeTimer_, and
 * RemoveTreeTool on the trees within its radius. Raised ground, and trees whose Grow() returns
 * true, bring animals through BioGrid.
 */
#include "modules/Wildmere/tools/Tools.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/habitat/BioGrid.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

// --- Ground

void RaiseTool::Fields(FieldVisitor& f) {
  f("m_Radiance", m_Radiance), f("m_Strength", m_Strength), f("m_SmoothStrength", m_SmoothStrength),
      f("m_Resistance", m_Resistance);
  f("m_FingerOffset", m_FingerOffset), f("m_DistanceThreshold", m_DistanceThreshold),
      f("m_AnimalPopulation", m_AnimalPopulation);
}

void RaiseTool::Selected(bool byUser) {
  if (byUser) AudioHub::Play(m_Strength < 0 ? "SelectDig" : "SelectMountain");
}

void RaiseTool::Begin(Touch& touch) { ToolController::ScreenToMapPos(touch.Position, last_); }

void RaiseTool::Continue(Touch& touch) {
  Vector3 at;
  if (!ToolController::ScreenToMapPos(touch.Position, at)) return;
  for (AnimalGameObject* animal : AnimalController::GetAnimalsInArea(OnMap(at), 6))
    animal->Behaviour().OnFleeFrom(at, 2);
  const Vector3 way = at - last_;
  // Moved on even when the step is too short, so tiny steps do not add up to one that counts.
  last_ = at;
  if (way.Length() <= m_DistanceThreshold) return;
  NatureController& nature = *NatureController::Instance();
  // With m_FingerOffset 3, a step of 0.5 gives a share of 0.25: a quarter of the strength, 0.75
  // ahead of the finger.
  const float share = std::min(way.Length() * 0.5f, 1.0f);
  const Vector3 ahead = nature.PosSafe(at + way.Normalized() * (share * m_FingerOffset), 0);
  nature.ToolRaise(OnMap(ahead), m_Radiance, share * m_Strength, m_SmoothStrength, m_Resistance);
  if (at.y > nature.WaterLevel()) {
    Effects::Mark("Dirt", at);
    AudioHub::Loop(m_Strength < 0 ? "DigLoop" : "RaiseLoop", land_);
  } else {
    Effects::Mark("Splash", {at.x, nature.WaterLevel(), at.z}, 6);
    AudioHub::Loop("WaterLoop", water_);
  }
  BioGrid::Instance()->SpawnAnimals(at, m_AnimalPopulation);
}

// --- Trees

void TreeTool::Fields(FieldVisitor& f) { f("m_DefaultBrush", m_DefaultBrush); }
void TreeTool::Selected(bool byUser) {
  if (byUser) AudioHub::Play("SelectTreeTool");
}
void TreeTool::SelectBrush(TreeCategory species) {
  m_DefaultBrush = species;
  AudioHub::Play("SelectTreeType");
}

void TreeTool::Begin(Touch& touch) {
  // An empty timer makes the first Continue() plant at once.
  placeTimer_ = 0;
  Continue(touch);
}

void TreeTool::Continue(Touch& touch) {
  Vector3 at;
  if (!ToolController::ScreenToMapPos(touch.Position, at)) return;
  last_ = at;
  Tend(at, Time::DeltaTime());
  if ((placeTimer_ -= Time::DeltaTime()) <= 0) Plant(at);
}

// A tap is enough for what it has planted.
void TreeTool::End() { Tend(last_, 0.2f); }

void TreeTool::Tend(const Vector3& at, float seconds) {
  const Ref<TreeBrush>& brush = TreeController::Instance()->Brush(m_DefaultBrush);
  // Trees of another brush are left alone, even inside the radius.
  for (TreeObjectInstance* tree :
       CollisionCircle::Owners<TreeObjectInstance>(OnMap(at), brush->BrushRadius, CollisionMask::Tree))
    if (&tree->OriginTreeBrush() == brush.Get() && tree->Grow(seconds))
      BioGrid::Instance()->SpawnAnimals(at, brush->animalPopulation);
}

void TreeTool::Plant(const Vector3& at) {
  const NatureController& nature = *NatureController::Instance();
  const Ref<TreeBrush>& brush = TreeController::Instance()->Brush(m_DefaultBrush);
  const Ref<NatureObject>& kind = brush->GetRandomTree();
  const float angle = Random::Range(0.0f, 2 * kPi);
  // The spot lies on a ring, not at the finger: with a BrushRadius of 5 and a tree radius of 1 it
  // is 4 away, so the tree still fits inside the brush.
  const Vector2 spot = nature.PosSafe2D(
      OnMap(at) + Vector2(std::sin(angle), std::cos(angle)) * (brush->BrushRadius - kind->Radius),
      kind->Radius);
  if (WildmereLib::GetDepth(spot) < nature.WaterLevel()) {
    // Limits ring and sound to about six a second while the finger stays over water.
    placeTimer_ = 0.17f;
    const Vector3 wet = InWorld(spot, nature.WaterLevel() + 0.05f);
    Effects::Fire("WaterRing", wet);
    return AudioHub::Play("PlantTreeInWater");
  }
  Effects::Mark("Grow", at);
  AudioHub::Loop("TreeGrowLoop", growing_);
  // On failure the timer stays at or below 0, so the next frame tries another kind and angle.
  if (!TreeController::Instance()->PlaceTree(spot, brush, kind)) return;
  placeTimer_ = brush->BrushDelay;
  AudioHub::Play("TreePlanted");
}

void RemoveTreeTool::Selected(bool byUser) {
  if (byUser) AudioHub::Play("SelectAxe");
}

void RemoveTreeTool::Begin(Touch& touch) {
  // Drops what is left of the last cut's trail, which would otherwise be joined to the new place.
  m_Trail->Clear();
  Continue(touch);
}

void RemoveTreeTool::Continue(Touch& touch) {
  Vector3 at;
  if (!ToolController::ScreenToMapPos(touch.Position, at)) return;
  m_Trail->Owner().SetPosition(at + Vector3(0, 2, 0));
  m_Trail->SetEmitting(true);
  AudioHub::Loop("CutSwish", swish_);
  for (TreeObjectInstance* tree :
       CollisionCircle::Owners<TreeObjectInstance>(OnMap(at), m_RadianSize, CollisionMask::Tree)) {
    // OnMap() drops the height, which gives a level direction from the finger to the tree. Where
    // CutDown() returns false there is no effect and no sound.
    if (!tree->CutDown((OnMap(tree->Positions) - OnMap(at)).Normalized())) continue;
    Effects::Fire("Cut", tree->Positions + Vector3(0, 1, 0));
    AudioHub::Play("CutTree");
  }
}

}  // namespace Wildmere
