/*
 * Runs a pile of sheets on three clocks, where -1 means at rest. Fingers leave start points and
 * wishes; Tick picks flight, switch or pull, in that order, and collects one SheetBend that is
 * applied to the top mesh at the end. A flight announces its kind to the rolling area when it
 * starts and adds it as a layer when it ends. A switch moves the index on to the next kind.
 */
#include "modules/Rollmira/rolling/SheetDispenser.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/rolling/RollingTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

using RollingUtils::RollCurve;

static RollingTool& Roller() { return *TheGame().toolManager->Get<RollingTool>(ToolType::RollTool); }
static Vector3 OnTable(const Toolkit::STTouch& touch) {
  return Toolkit::WhereRayMeets(touch.ToRay(), TheGame().stationManager->station->GetFoodSpawnPlane());
}

// --- Bending

void SheetBend::Apply(Mesh& mesh, const Mesh& flat) const {
  // Starts from the flat mesh each time, so bends do not add up from frame to frame.
  mesh.positions = flat.positions;
  for (Vector3& place : mesh.positions) {
    // For a sheet from -0.5 to 0.5: at the left rim left is 1 and middle 1, in the centre 0.5 and
    // 0, at the right rim 0 and -1. Squaring middle makes both rims hang alike.
    float right = Clamp01(place.x + 0.5f), left = 1 - right, middle = 2 * left - 1;
    float fromCorner = Vector2(place.x + 0.5f, place.z + 0.5f).Length();
    // near is 1 at the corner and 0 from 0.8 away. ahead is the part still in the air: with laid
    // 0.4 all up to right = 0.5 lies flat, and from laid 0.8 on the whole sheet does.
    float near = Clamp01(1 - fromCorner / 0.8f), ahead = std::max(right - 1.25f * laid, 0.f);
    place.y += 0.5f * pull * left * left + 0.45f * corner * near * near - 0.3f * hang * middle * middle +
               0.7f * ahead * ahead;
    place.x += 0.2f * pull * left * left * left + 0.25f * corner * near * near;
    place.z += 0.25f * corner * near * near;
  }
  mesh.RecalculateNormals();
  mesh.Changed();
}

// --- The pile

void RollingToolSheetDispenser::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("rollingArea", rollingArea), f("rollLayerBlueprints", rollLayerBlueprints), f("topPivot", topPivot);
  f("stacks", stacks), f("shadowPivot", shadowPivot);
}

static Ref<MeshRenderer> MakeSheet(SceneObject& parent) {
  Ref<MeshRenderer> sheet = SceneObject::Create("Sheet", &parent)->Add<MeshRenderer>();
  sheet->SetSharedMaterial(MakeAsset<Material>("Room"));
  return sheet;
}

void RollingToolSheetDispenser::Setup() {
  topSheet_ = MakeSheet(*topPivot);
  bottomSheet_ = MakeSheet(*topPivot->Parent());
  // Taken before anything moves; pull, switch and landing all reckon from this pose.
  home_ = topPivot->Position();
  homeSize_ = topPivot->LocalScale().x;
  // Up is towards negative z here, so this sheet lies a little below the top one. It hangs on the
  // pivot's parent and stays put when the pivot moves.
  bottomSheet_->Owner().SetPosition(home_ + Vector3(0.01f, 0.01f, 0.012f));
  bottomSheet_->Owner().SetRotation(topPivot->Rotation());
  bottomSheet_->Owner().SetLocalScale(homeSize_);
  if (shadowPivot) shadowOrigScale_ = shadowPivot->LocalScale();
  SetStack();
}

// Wraps round, so the list must not be empty. With three kinds and index 2, Kind(1) is the first.
const Ref<RollLayerBlueprint>& RollingToolSheetDispenser::Kind(size_t next) const {
  return rollLayerBlueprints[(topLayerBlueprintIndex_ + next) % rollLayerBlueprints.size()];
}

void RollingToolSheetDispenser::SetStack() {
  // The top sheet gets a copy because its vertices are rewritten every tick; the blueprint's mesh
  // must stay flat, as it is the source of each bend.
  topSheet_->SetSharedMesh(Kind()->GetMesh()->Copy());
  bottomSheet_->SetSharedMesh(Kind()->GetMesh());
  for (size_t i = 0; i < stacks.size(); ++i) stacks[i]->SetSharedMesh(Kind(i + 1)->GetMesh());
}

void RollingToolSheetDispenser::TriggerCornerPromt() {
  if (IsIdle() && !touch && TheGame().stationManager->IsAt(StationType::RollMat)) promptTime_ = 0;
}

// --- Fingers

void RollingToolSheetDispenser::OnTouchStart(STTouch& finger) {
  startTouchPos_ = OnTable(finger);
  touchUsedToAddingToWorkArea_ = false;
  promptTime_ = -1;
  Roller().audio.SheetDispenserTouchStart(finger, TopType());
}

// Leaves just a wish, which Tick fulfils once the pile is idle. A tap during a flight thus waits
// for the landing, and several taps meanwhile count as one.
void RollingToolSheetDispenser::OnTouchEnd(STTouch& finger) {
  if (finger.Tapped() && !touchUsedToAddingToWorkArea_) shouldSwitchStack_ = true;
}

// Only towards the mat; far enough, it goes there by itself.
void RollingToolSheetDispenser::Pull() {
  // The curve runs over distance, not time: its duration is how far the finger must draw to the
  // left before the sheet sets off.
  const Curve& curve = RollCurve("distanceToPullCurve");
  float distance = startTouchPos_.x - OnTable(*touch).x;
  pulled_ = curve(distance);
  Roller().audio.SheetDispenserTouchUpdate(*touch, pulled_, TopType());
  if (distance > curve.Duration()) TriggerAddToWorkArea();
}

void RollingToolSheetDispenser::TriggerAddToWorkArea() {
  touchUsedToAddingToWorkArea_ = true;
  waveStarted_ = false;
  // From here on IsIdle() is false: no more pulling, and no switch can change Kind() before the
  // sheet is added.
  addingTime_ = 0;
  // Where the pull has brought it, so that the flight begins without a jump.
  from_ = topPivot->Position();
  rollingArea->GoingToAddLayer(Kind());
  rollingArea->TriggerPhysicsPlaneShift(Kind());
  Roller().TriggerRollback(false);
  Roller().audio.SheetDispenserAddToWorkArea(TopType());
}

void RollingToolSheetDispenser::TriggerSwitchSheet() {
  shouldSwitchStack_ = false;
  switchTime_ = 0;
  Roller().audio.SheetDispenserSwitch();
}

// --- Its motions

void RollingToolSheetDispenser::Tick() {
  float seconds = Time::DeltaTime();
  // Before the pull, because a switch that starts now makes the pile busy and so keeps the finger
  // from pulling in the same tick.
  if (shouldSwitchStack_ && IsIdle()) TriggerSwitchSheet();
  if (touch && !touch->Ended() && !touchUsedToAddingToWorkArea_ && IsIdle())
    Pull();
  else if (addingTime_ < 0)
    pulled_ = MoveTowards(pulled_, 0, 6 * seconds);
  SheetBend bend;
  if (addingTime_ >= 0) {
    bend = FlyToMat();
  } else if (switchTime_ >= 0) {
    bend = Switch();
  } else {
    constexpr Vector3 kPulled(-0.16f, 0, -0.03f);
    topPivot->SetPosition(home_ + kPulled * pulled_);
    bend.pull = pulled_;
  }
  if (promptTime_ >= 0) {
    const Curve& prompt = RollCurve("cornerPromtCurve");
    promptTime_ += seconds;
    bend.corner = prompt(promptTime_);
    if (promptTime_ > prompt.Duration()) promptTime_ = -1;
  }
  // Kind() is asked after the motions, since a finished switch has just changed both it and the
  // top mesh; the two must belong together.
  bend.Apply(*topSheet_->SharedMesh(), *Kind()->GetMesh());
}

SheetBend RollingToolSheetDispenser::FlyToMat() {
  const Curve &place = RollCurve("addToWorkplacePlaceCurve"), &laid = RollCurve("addToWorkplaceLaidCurve");
  addingTime_ += Time::DeltaTime();
  float share = place(addingTime_), time = addingTime_;
  // Worked out anew each tick, so the sheet still meets the top of the layers if their height
  // changes on the way.
  Vector3 target = rollingArea->Owner().Position() - Vector3(0, 0, rollingArea->GetCurrentTopHeight());
  Vector3 up(0, 0, -RollCurve("addToWorkplaceHeightCurve")(time));
  topPivot->SetPosition(Lerp(from_, target, share) + up);
  topPivot->SetLocalScale(Lerp(homeSize_, 1, share));
  SheetBend bend{
      .pull = pulled_ * (1 - share), .hang = RollCurve("addToWorkplaceHangCurve")(time), .laid = laid(time)};
  // Once in a flight, when the sheet is nearly there but does not yet lie: share 0.96 with laid
  // 0.4 starts it, share 0.9 does not.
  if (!waveStarted_ && bend.laid < 1 && share > 0.95f) {
    waveStarted_ = true;
    rollingArea->StartWave();
    Roller().TriggerFinnishedRollJumpDown();
  }
  // The laid curve alone decides how long the flight takes; the other curves are just read at the
  // same time.
  if (time >= laid.Duration()) AddedToWorkStation();
  return bend;
}

// The index stays, so the pile does not run out: the same sheet object goes home and stands for
// the next one of its kind.
void RollingToolSheetDispenser::AddedToWorkStation() {
  rollingArea->AddRollLayer(Kind(), false);
  addingTime_ = -1;
  pulled_ = 0;
  topPivot->SetPosition(home_);
  topPivot->SetLocalScale(homeSize_);
}

// The upper one goes below the pile.
SheetBend RollingToolSheetDispenser::Switch() {
  const Curve& height = RollCurve("switchSheetHeightCurve");
  switchTime_ += Time::DeltaTime();
  topPivot->SetPosition(home_ +
                        Vector3(RollCurve("switchSheetAsideCurve")(switchTime_), 0, -height(switchTime_)));
  if (shadowPivot)
    shadowPivot->SetLocalScale(shadowOrigScale_ * RollCurve("switchStackShadowScaleCurve")(switchTime_));
  SheetBend bend{.hang = RollCurve("switchSheetHangCurve")(switchTime_)};
  // What comes next is seen as soon as it is uncovered.
  bottomSheet_->SetSharedMesh(Kind(1)->GetMesh());
  if (switchTime_ >= height.Duration()) {
    StackSwitched();
    return {};
  }
  return bend;
}

void RollingToolSheetDispenser::StackSwitched() {
  switchTime_ = -1;
  topPivot->SetPosition(home_);
  // Must come before SetStack, which reads Kind(). The new top is the kind the bottom sheet
  // already showed, so nothing seems to change.
  topLayerBlueprintIndex_ = (topLayerBlueprintIndex_ + 1) % rollLayerBlueprints.size();
  SetStack();
}

}  // namespace Rollmira
