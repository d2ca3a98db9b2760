/*
 * Turns a finger's stroke over the sheets into a finished roll. OnTouchStart begins Rolling, and
 * SelectedTick then drives rollStatus_ frame by frame: FollowFinger while the finger leads, then
 * either Completing, which ends in Bake, or Rollback, which ends in Reset. Completed lasts until
 * the baked roll has leapt into place. The finger's place passes through targetRollPos_ and
 * targetSpringPos_ to the spring rollPos_, which is what the roll shape gets. rollingData_ is
 * shared with the shapes; LateSetup must fill it before the first touch, and Reset flattens its
 * sheets again.
 */
#include "modules/Rollmira/rolling/RollingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/rolling/RollBody.h"
#include "modules/Rollmira/rolling/RollingStation.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

using namespace RollingUtils;

// Completion rates: from the first on, a released roll closes by itself; the finger must aim for
// at least the second to make it click shut.
static constexpr float kRollClick = 0.8f, kRollClickRelease = 0.99f;
static constexpr float kHintCountDown = 5;
static bool IsHere() { return TheGame().stationManager->IsAt(StationType::RollMat); }
static float Now() { return static_cast<float>(Time::Now()); }

void RollingTool::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("rollingArea", rollingArea), f("parts", parts), f("rollSpeed", rollSpeed), f("rollSpring", rollSpring);
  f("insideShapesInfoHub", insideShapesInfoHub), f("doIdleHints", doIdleHints), f("doStartHint", doStartHint);
  f("debugShape", debugShape);
}

// Needs the roll root that RollingArea::Setup creates, still in its resting pose, since touches
// and released food are later measured against origPosRot.
void RollingTool::LateSetup() {
  rollingData_.rollingRoot = rollingArea->rollRoot;
  rollingData_.origPosRot = TransformState::Of(*rollingArea->rollRoot);
  rollingData_.rollBounds = rollingArea->GetSheetBounds();
  rollingData_.rollerCorners = GetRollerCorners(rollingData_.rollBounds, *rollingArea->rollRoot);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &RollingTool::OnTouch},
                                                     STTouchPriority::SUPER_STATION);
}

void RollingTool::RollingToolStationStart() {
  constexpr float kUntilStartHint = 1;
  if (firstTimeOpen_ && doStartHint) startHintTime_ = kUntilStartHint;
  firstTimeOpen_ = false;
  hintCountDown_ = 2 * kHintCountDown;
}

// --- Fingers

// On food it isn't clear at once: a stroke rolls, a held finger takes the food.
void RollingTool::OnTouch(const Toolkit::TouchList& touches) {
  if (!IsHere()) return;
  if (!holdOutTouch_ && !touch_ && rollingArea->HaveLayers())
    for (STTouch* touch : touches) {
      if (touch->Used || touch->State != STTouchState::Press) continue;
      touchedFood_ = TheGame().foodManager->TouchToFood(*touch);
      if (!touchedFood_) continue;
      holdOutTouch_ = touch;
      touch->Used = true;
      break;
    }
  if (!holdOutTouch_) return;
  Ref<STTouch> touch = holdOutTouch_;
  // A slide passes the touch on. Outlasting the tap time or ending without a slide hands the food
  // to the dragger instead, unless it has been destroyed meanwhile.
  if (touch->Slided()) {
    holdOutTouch_ = nullptr;
    OnTouchPassedFromElsewhere(*touch, Game::smoothDeltaTime);
  } else if (!touch->IsInTapTime() || touch->Ended()) {
    holdOutTouch_ = nullptr;
    if (touchedFood_ && !touchedFood_->Destroyed())
      TheGame().foodDraggerController->StartFoodDragging(touchedFood_->foodInstance, *touch);
  }
}

RollingTool::Part RollingTool::PartOf(const STTouch& touch, bool holdsIt) const {
  auto found = std::find_if(parts.begin(), parts.end(), [&](const Part& part) {
    return holdsIt ? part->touch == &touch : !part->touch && part->IsInterestedInTouch(touch);
  });
  return found == parts.end() ? Part() : *found;
}

bool RollingTool::IsMatInUse() const {
  return std::any_of(parts.begin(), parts.end(), [](const Part& part) { return part->IsUsing(); });
}

// A finger may begin a little beside the sheets.
bool RollingTool::IsOnMat(const STTouch& touch) const {
  constexpr float kBeside = 0.2f;
  Vector3 at = OnMat(touch);
  // extents.x serves both axes: with sheets reaching 0.5, a finger counts while it is less than
  // 0.7 from the middle either way.
  return std::max(std::abs(at.x), std::abs(at.z)) < rollingData_.rollBounds.extents.x + kBeside;
}

// Measured against the resting pose, not the live root: the root moves during rolling, and a still
// finger would otherwise seem to move.
RollingTool::Vector3 RollingTool::OnMat(const STTouch& touch) const {
  const TransformState& mat = rollingData_.origPosRot;
  return mat.InverseTransformPoint(
      Toolkit::WhereRayMeets(touch.ToRay(), Plane(mat.rotation * kUp, mat.position)));
}

void RollingTool::OnTouchStart(STTouch& touch) {
  hintCountDown_ = kHintCountDown;
  startHintTime_ = -1;
  if (Part part = PartOf(touch, false)) {
    part->touch = &touch;
    return part->OnTouchStart(touch);
  }
  if (!IsOnMat(touch)) return;
  // The first free finger leads the roll; further ones just press. One that lands while a roll is
  // completing or going back becomes touch_ but starts nothing.
  if (!touch_ && !IsMatInUse()) {
    touch_ = &touch;
    rollClickTime_ = 0;
    if (rollStatus_ == RollStatus::None && rollingArea->HaveLayers()) {
      StartRolling(OnMat(touch));
      audio.RollingTouchStart(touch);
      havePlayerTouchStart_ = true;
    }
  }
  AddRollingPressure(touch);
}

// Keeps the stroke's direction but reshapes its length: one curve maps the distance, another
// scales it by how complete the roll is.
RollingTool::Vector3 RollingTool::GetTouchDelta() const {
  Vector3 way = OnMat(*touch_) - touchStartPos_;
  float eased = RollCurve("rollingProgressionCompletionCurve")(Shape().GetCompletionRate(rollingData_));
  return way.Normalized() * (eased * RollCurve("rollingProgressCurve")(way.Length()));
}

void RollingTool::OnTouchUpdate(STTouch& touch) {
  if (Part part = PartOf(touch, true)) return part->OnTouchUpdate(touch);
  if (touch_ == &touch && rollStatus_ == RollStatus::Rolling)
    targetRollPos_ = anchoredRollPos_ + GetTouchDelta();
}

void RollingTool::OnTouchEnd(STTouch& touch) {
  if (Part part = PartOf(touch, true)) {
    part->OnTouchEnd(touch);
    part->touch = nullptr;
    return;
  }
  if (touch_ == &touch) {
    if (rollStatus_ == RollStatus::Rolling) {
      // Judged by where the sprung roll is, not by the finger. Without a pull, 0.85 completes, 0.5
      // goes back with a sound and 0.1 goes back silently. isPulling_ also completes, because
      // FollowFinger can hold a resisting roll just short of 0.8, where the rate alone wouldn't
      // do.
      float rate = Shape().GetCompletionRate(rollingData_, rollPos_.value);
      if (rate > 0 || havePlayerTouchStart_) audio.RollingTouchEnd(touch);
      havePlayerTouchStart_ = false;
      if (rate >= kRollClick || rollClickTime_ > 0 || isPulling_) {
        rollStatus_ = RollStatus::Completing;
      } else {
        rollStatus_ = RollStatus::Rollback;
        if (rate > 0.2f) audio.Unroll();
      }
    }
    touch_ = nullptr;
  }
  RemoveRollingPressure(touch, false);
}

// --- Where fingers press on the mat

void RollingTool::AddRollingPressure(STTouch& touch) {
  RollingPressurePoint& point = rollingData_.pressurePoints.emplace_back();
  point.touch = &touch;
  point.startTime = Now();
  point.localPressurePoint = OnMat(touch);
}

void RollingTool::RemoveRollingPressure(const STTouch& touch, bool skippEnding) {
  for (RollingPressurePoint& point : rollingData_.pressurePoints) {
    if (point.touch != &touch) continue;
    point.touch = nullptr;
    point.endTime = Now();
    point.tapped = touch.Tapped();
    point.skippEnding = skippEnding;
  }
}

// False when nothing is left of it.
bool RollingTool::UpdatePressure(RollingPressurePoint& point, float now) {
  constexpr float kFade = 0.4f;
  const Curve &start = RollCurve("pressureStart"), &release = RollCurve("pressureRelease");
  float time = (now - point.startTime) * (point.tapped ? 2 : 1);
  point.pressure = 1;
  if (time <= start.Duration()) {
    point.pressure = start(time);
    return true;
  }
  // The press plays to its end even if the finger has gone. endTime is then moved to now, so the
  // release starts from its beginning instead of partly over.
  if (!point.startDone) {
    point.startDone = true;
    point.endTime = now;
  }
  if (point.touch) return true;
  float since = now - point.endTime;
  // Cut short, the pressure falls in a straight line over 0.4 seconds: 0.1 seconds after the end
  // it is 0.75.
  point.pressure = point.skippEnding ? std::min(1 - since / kFade, 1.f) : release(since);
  return since < release.Duration() && (!point.skippEnding || point.pressure > 0);
}

void RollingTool::UpdatePressurePoints() {
  std::erase_if(rollingData_.pressurePoints, [this](RollingPressurePoint& point) {
    if (point.touch) point.localPressurePoint = OnMat(*point.touch);
    return !UpdatePressure(point, Now());
  });
}

// --- Rolling

IRollShape& RollingTool::Shape() const {
  // None also gets the cylinder, so there is a shape to ask even after Reset.
  if (currentRollShape_ == RollShape::Cone) return coneRollShape_;
  return cylinderRollShape_;
}

void RollingTool::GatherLayers() {
  rollingData_.layers.clear();
  // GetRollLayers clears the changed mark, so the callers gather again only after the pile has
  // changed. The flat mesh is kept for Reset to copy back.
  for (const RollLayerObject& layer : rollingArea->GetRollLayers())
    rollingData_.layers.push_back(
        {layer.layerRenderer, layer.layerRenderer->SharedMesh(), layer.rollLayerBlueprint->GetMesh()});
}

void RollingTool::GatherIngredients() {
  rollingData_.ingredients.clear();
  const Bounds& sheets = rollingData_.rollBounds;
  for (const Ref<Food>& food :
       TheGame().foodManager->OverlapBoxToFood(sheets.center.XY(), sheets.Size().XY())) {
    if (food->dragger || finishedRoll_.IsLeaping()) continue;
    food->Owner().SetParent(&*rollingArea->rollRoot);
    food->DisablePhysics();
    // Read after SetParent, so it is the pose below the root, from which ResetRollIngredients
    // restores the food.
    rollingData_.ingredients.push_back({food, TransformState::Local(food->Owner())});
  }
}

void RollingTool::StartRolling(const Vector3& at) {
  rollStatus_ = RollStatus::Rolling;
  if (rollingArea->LayersChanged()) GatherLayers();
  GatherIngredients();
  touchStartPos_ = anchoredRollPos_ = targetRollPos_ = at;
  Vector3 half = rollingData_.rollBounds.extents;
  // half.y bounds z, because the bounds are in world axes and the root's z runs along world y.
  // Clamping lets a finger beside the sheet still find a corner: (0.65, 0, 0.65) is 0.21 from
  // (0.5, 0, 0.5) and would miss, but clamps onto it and gives a cone.
  Vector3 onSheet(Clamp(at.x, -half.x, half.x), 0, Clamp(at.z, -half.y, half.y));
  currentRollShape_ = IsCorner(onSheet, rollingData_.rollerCorners) ? RollShape::Cone : RollShape::Cylinder;
  Shape().RollStart(rollingData_, at);
  // Wherever the finger came down, the sheet is rolled up to there from its rim.
  targetSpringPos_ = Shape().GetStartPos(at);
  rollPos_.RestAt(targetSpringPos_);
}

// Near its end the roll resists. Only a finger that pulls on for a moment makes it click shut.
void RollingTool::FollowFinger() {
  constexpr float kNear = 0.05f, kHold = 0.2f, kMostPull = 0.1f;
  float seconds = Game::clampedDeltaTime, step = rollSpeed * seconds;
  IRollShape& shape = Shape();
  Toolkit::SpringFeel feel = rollSpring;
  Vector3 before = targetSpringPos_, next = MoveTowards(before, targetRollPos_, step);
  float rate = shape.GetCompletionRate(rollingData_, next),
        wanted = shape.GetCompletionRate(rollingData_, targetRollPos_);
  // Pulling means that the next step passes 0.8 and the finger isn't heading back.
  // targetSpringPos_ then stays put: with the finger at 0.9 the roll waits just under 0.8, and
  // only from 0.99 on does the hold time count.
  isPulling_ = rate > kRollClick && rate <= wanted;
  if (!isPulling_) {
    rollClickTime_ = 0;
    if (rollClickFinnishReset_) rollClickFinnishTime_ = -1;
    rollClickFinnishReset_ = false;
    targetSpringPos_ = next;
  } else if (wanted < kRollClickRelease) {
    rollClickTime_ = 0;
  } else {
    // Time counts once the roll has caught up with its goal. After 0.2 seconds the goal moves five
    // times as fast, under a spring setting of its own, which is the click.
    if (Distance(rollPos_.value, targetSpringPos_) < kNear) rollClickTime_ += seconds;
    if (rollClickTime_ > kHold) {
      targetSpringPos_ = MoveTowards(before, targetRollPos_, 5 * step);
      if (rollClickFinnishTime_ < 0 && !rollClickFinnishReset_) rollClickFinnishTime_ = 0;
      feel = {.stiffness = 200, .damping = 15};
    }
  }
  float reached = shape.GetCompletionRate(rollingData_, targetSpringPos_);
  // A goal before the start is refused. One past the end is pinned to the end position plus at
  // most 0.1 towards the finger, so the closed roll can still be tugged a little.
  if (reached < 0) {
    targetSpringPos_ = before;
  } else if (reached >= 1) {
    Vector3 way = targetRollPos_ - before;
    float pull = Clamp01(RollCurve("rollPullDistanceCurve")(Distance(targetSpringPos_, targetRollPos_)));
    targetSpringPos_ =
        shape.GetEndPos(rollingData_, targetSpringPos_) + way.Normalized() * (kMostPull * pull);
  }
  rollPos_.Tick(targetSpringPos_, seconds, feel);
  shape.RollTouchUpdate(rollingData_, rollPos_.value);
  if (reached > 0) audio.RollingTouchUpdate(rollPos_.speed.Length());
}

// From somewhere at the rim of the mat.
void RollingTool::DoRollAnimation() {
  constexpr float kBeside = 1.5f;
  if (rollStatus_ != RollStatus::None) return;
  if (rollingArea->LayersChanged()) GatherLayers();
  const RollingDataContainer::Corners& corners = rollingData_.rollerCorners;
  size_t corner = static_cast<size_t>(Random::Range(0, static_cast<int>(corners.size())));
  // Works because neighbouring corners share an edge. Halfway between (-0.5, 0, -0.5) and (-0.5,
  // 0, 0.5) lies (-0.5, 0, 0), which becomes (-0.75, 0, 0).
  Vector3 start = Lerp(corners[corner], corners[(corner + 1) % corners.size()], Random::Value()) * kBeside;
  touchStartPos_ = anchoredRollPos_ = targetSpringPos_ = rollAnimationStart_ = start;
  rollPos_.RestAt(start);
  currentRollShape_ = RollShape::Cylinder;
  Shape().RollStart(rollingData_, start);
  rollAnimationEnd_ = Shape().GetEndPos(rollingData_, start);
  rollAnimationTime_ = 0;
  rollStatus_ = RollStatus::Animating;
}

void RollingTool::TickRollAnimation() {
  const Curve& way = RollCurve("rollAnimationCurve");
  rollAnimationTime_ += Time::DeltaTime();
  rollPos_.RestAt(Lerp(rollAnimationStart_, rollAnimationEnd_, Clamp01(way(rollAnimationTime_))));
  Shape().RollTouchUpdate(rollingData_, rollPos_.value);
  // The show ends in Reset, not Bake, so the sheets lie flat again and no food is made.
  if (rollAnimationTime_ > way.Duration()) Reset();
}

// Once started, the clock runs until the longer of the two curves is over, then returns to -1. The
// reset mark keeps FollowFinger from starting it again within the same pull.
void RollingTool::TickClickFinnish() {
  if (rollClickFinnishTime_ >= 0) {
    rollClickFinnishTime_ += Time::DeltaTime();
    if (rollClickFinnishTime_ >= std::max(RollCurve("rollClickFinnishedScaleCurve").Duration(),
                                          RollCurve("rollClickFinnishedRotationCurve").Duration())) {
      rollClickFinnishTime_ = -1;
      rollClickFinnishReset_ = true;
    }
  }
  rollingData_.clickFinnishTime = rollClickFinnishTime_;
}

// The sheets and the rice button take turns.
void RollingTool::TickHints() {
  constexpr float kBetween = 1;
  auto showNext = [this] { parts[nextHint_++ % parts.size()]->ShowHint(); };
  if (!IsHere() || parts.empty()) return;
  // With two parts, hints come after 1 and 2 seconds; then nextHint_ reaches the count and
  // startHintTime_ stays negative. The idle countdown rests while a start hint is pending.
  if (startHintTime_ >= 0) {
    startHintTime_ -= Time::DeltaTime();
    if (startHintTime_ >= 0) return;
    showNext();
    if (nextHint_ < parts.size()) startHintTime_ = kBetween;
  }
  if (!doIdleHints) return;
  hintCountDown_ -= Time::DeltaTime();
  if (hintCountDown_ >= 0) return;
  hintCountDown_ = kHintCountDown;
  if (!rollingArea->HaveLayers()) showNext();
}

void RollingTool::SelectedTick() {
  UpdatePressurePoints();
  switch (rollStatus_) {
    case RollStatus::None:
      TickHints();
      break;
    case RollStatus::Rolling:
      FollowFinger();
      break;
    case RollStatus::Completing:
      if (Shape().RollCompletingUpdate(rollingData_, Game::clampedDeltaTime)) Bake();
      break;
    case RollStatus::Rollback:
      if (Shape().RollRollbackUpdate(rollingData_, Game::clampedDeltaTime)) Reset();
      break;
    case RollStatus::Animating:
      TickRollAnimation();
      break;
    case RollStatus::Completed:
      break;
  }
  finishedRoll_.Tick();
  if (rollStatus_ == RollStatus::Completed && !finishedRoll_.IsLeaping()) rollStatus_ = RollStatus::None;
  TickClickFinnish();
  // Ends a touch whose end didn't arrive through OnTouchEnd. The copy keeps it alive, as
  // OnTouchEnd clears touch_ and still uses the touch afterwards.
  if (touch_ && touch_->Ended()) OnTouchEnd(*Ref<STTouch>(touch_));
}

// Sets the unrolling going; SelectedTick carries it on until Reset. With releaseFoodPieces the
// food is freed at once, otherwise in that Reset. The None and Completed states ignore the call,
// so Bake can destroy and create food without undoing itself.
void RollingTool::TriggerRollback(bool releaseFoodPieces) {
  if (rollStatus_ == RollStatus::None || rollStatus_ == RollStatus::Completed) return;
  rollStatus_ = RollStatus::Rollback;
  if (touch_) RemoveRollingPressure(*touch_, true);
  touch_ = nullptr;
  audio.Unroll();
  if (releaseFoodPieces) ResetRollIngredients();
}

void RollingTool::FoodAddedToTheScene(const Food&) {
  if (rollStatus_ == RollStatus::Rolling) TriggerRollback(false);
}

void RollingTool::Deselect() {
  Tool::Deselect();
  touch_ = holdOutTouch_ = nullptr;
  finishedRoll_.End();
  Reset();
}

// --- Its end

// Each lies where it did.
void RollingTool::ResetRollIngredients() {
  // Foods destroyed since they were gathered are skipped. The list is emptied at the end, so a
  // later Reset doesn't move food that was already released.
  for (const RollIngredient& one : rollingData_.ingredients) {
    if (!one.food || one.food->Destroyed()) continue;
    SceneObject& food = one.food->Owner();
    food.SetLocalPosition(one.origTransform.position);
    food.SetLocalRotation(one.origTransform.rotation);
    food.SetLocalScale(one.origTransform.localScale);
    TransformState place = TransformState::Of(food);
    food.SetParent(nullptr);
    // As it lay there, even while the mat is still turned.
    const TransformState& rest = rollingData_.origPosRot;
    food.SetPosition(rest.TransformPoint(one.origTransform.position));
    food.SetRotation(rest.rotation * one.origTransform.rotation);
    food.SetLocalScale(place.localScale);
    one.food->SetRendererEnabled(true);
    one.food->EnablePhysics();
  }
  rollingData_.ingredients.clear();
}

void RollingTool::Reset() {
  rollStatus_ = RollStatus::None;
  currentRollShape_ = RollShape::None;
  cylinderRollShape_.ClearRolling();
  coneRollShape_.ClearRolling();
  ResetRollIngredients();
  rollClickTime_ = rollClickFinnishTime_ = -1;
  rollClickFinnishReset_ = isPulling_ = false;
  // The sheets' own meshes get the flat positions and normals back. The list itself is kept, since
  // StartRolling gathers again only if the pile has changed; entries whose renderer is gone are
  // skipped.
  for (const RolledLayer& layer : rollingData_.layers) {
    if (!layer.renderer || layer.renderer->Destroyed()) continue;
    layer.mesh->positions = layer.flat->positions;
    layer.mesh->normals = layer.flat->normals;
    layer.mesh->Changed();
  }
  rollingArea->rollRoot->SetPosition(rollingData_.origPosRot.position);
  rollingArea->rollRoot->SetRotation(rollingData_.origPosRot.rotation);
}

TransformState RollingTool::FinishedPose() const {
  const SceneObject& root = *rollingArea->rollRoot;
  Vector3 along = root.TransformDirection(Shape().Along());
  // Only the turn within the world's xy plane is kept: an axis along (0, 1, 0) gives 90 degrees,
  // and any tilt out of that plane is dropped.
  float angle = std::atan2(along.y, along.x) * kRadToDeg;
  return {root.TransformPoint(Shape().Middle()), Quaternion::AngleAxis(angle, {0, 0, 1}), {1, 1, 1}};
}

void RollingTool::DisableIngredients() {
  auto& station = static_cast<RollingStation&>(*TheGame().stationManager->station);
  station.DisableFoodRemovedFromScene();
  for (const RollIngredient& one : rollingData_.ingredients)
    if (one.food && !one.food->Destroyed())
      TheGame().foodManager->DestroyFoodInstance(one.food->foodInstance);
  rollingData_.ingredients.clear();
  station.EnableFoodRemovedFromScene();
}

// Needs at least one layer. The first, lowest on the mat, is the outer one and decides the kind of
// food; the others are remembered by type.
static Ref<FoodInstance> CreateRollOf(const RollingArea::Layers& layers, const RollBody& look,
                                      RollShape shape) {
  Ref<FoodInstance> roll =
      TheGame().foodManager->CreateFoodInstance(layers.front().rollLayerBlueprint->foodBlueprint);
  roll->TakeBody(look.Make(shape, *roll), 1 / FoodBlueprint::kScale, {});
  roll->whole = roll->displayMesh->GetBounds();
  roll->rollShape = shape;
  for (size_t i = 1; i < layers.size(); ++i)
    roll->rememberedFoodTypes.push_back(layers[i].rollLayerBlueprint->foodBlueprint->type);
  for (const Ref<FoodInstance>& filling : look.Fillings()) roll->AddFilling(*filling);
  return roll;
}

// Makes a roll without the mat: the layers carry just a blueprint and a count, and the foods are
// temporary, destroyed once the roll has been built from them. The configuration must name at
// least one sheet, and only its first section is read.
Ref<FoodInstance> RollingTool::CreateRoll(const RollConfiguration& configuration) const {
  RollingArea::Layers layers;
  for (const Ref<RollLayerBlueprint>& sheet : configuration.rollLayersBlueprint) {
    layers.emplace_back().rollLayerBlueprint = sheet;
    layers.back().numberOfLayers = 1;
  }
  const RollSection section =
      configuration.rollSections.empty() ? RollSection() : configuration.rollSections.front();
  FoodInstance::List foods;
  for (const Ref<FoodBlueprint>& kind : section.foods)
    foods.push_back(TheGame().foodManager->CreateFoodInstance(kind, true));
  RollBody look(layers, foods, *insideShapesInfoHub, section.shapeType);
  Ref<FoodInstance> roll = CreateRollOf(layers, look, configuration.rollShape);
  for (const Ref<FoodInstance>& food : foods) TheGame().foodManager->DestroyFoodInstance(food);
  return roll;
}

// The order matters. The status changes first, so food events below can't start a rollback. layers
// refers to the area's own list, and FinishedPose and Radius ask the shape, so ClearLayers and
// Reset must wait until both are done with.
void RollingTool::Bake() {
  touch_ = nullptr;
  rollStatus_ = RollStatus::Completed;
  FoodManager& foods = *TheGame().foodManager;
  const RollingArea::Layers& layers = rollingArea->GetRollLayers();
  for (const RollLayerObject& layer : layers)
    if (FoodType type = layer.rollLayerBlueprint->foodBlueprint->type; type != FoodType::RICE)
      Tracking::RegisterFoodTypeUsage(type);
  RollBody look(layers, rollingData_.ingredients, *insideShapesInfoHub, debugShape);
  Ref<FoodInstance> roll = CreateRollOf(layers, look, currentRollShape_);
  auto isFilling = [&](const Ref<FoodInstance>& food) {
    return std::find(look.Fillings().begin(), look.Fillings().end(), food) != look.Fillings().end();
  };
  for (const RollIngredient& one : rollingData_.ingredients)
    if (one.food && !one.food->Destroyed() && !isFilling(one.food->foodInstance))
      roll->RememberFood(*one.food->foodInstance);
  DisableIngredients();
  Ref<Food> body = foods.CreateFood(roll);

  TransformState start = FinishedPose(), target;
  float thick = roll->displayMesh->GetBounds().extents.z;
  target.position = rollingData_.origPosRot.TransformPoint(kUp * thick);
  target.localScale = body->Owner().LocalScale();
  // At first it is as large as what was rolled up.
  float wide = Shape().Radius(Shape().Middle()) / look.Radius(), along = 1 / RollBody::kLength;
  // With a rolled radius of 0.1 and a body radius of 0.2, wide is 0.5.
  start.localScale = Scale(target.localScale, {along, wide, wide});
  // It turns by less than a quarter.
  if ((start.rotation * Vector3(1, 0, 0)).x < 0) target.rotation = Quaternion::AngleAxis(180, {0, 0, 1});
  // A start at 150 degrees has got a target of 180 and turns by 30; one at 60 keeps the target 0
  // and turns by 60.
  finishedRoll_.Leap(body, start, target);
  rollingArea->PlaySmoke(start.position - Vector3(0, 0, 0.15f));
  audio.RollingFinished();
  rollingArea->ClearLayers();
  Reset();
  // Reset has set None; Completed is put back until SelectedTick sees the leap end, which keeps a
  // new roll from starting.
  rollStatus_ = RollStatus::Completed;
}

// A new kind of sheet needs the place: the leap is ended at once and the roll goes to the tray,
// unless it is gone or held by a finger.
void RollingTool::TriggerFinnishedRollJumpDown() {
  finishedRoll_.End();
  if (rollStatus_ == RollStatus::Completed) rollStatus_ = RollStatus::None;
  Ref<Food> roll = finishedRoll_.Lying();
  if (!roll || roll->dragger) return;
  TheGame().foodManager->PassFoodToTray(*roll, TrayPlateType::Temporal);
  TheGame().trayManager->Open(true, false);
}

}  // namespace Rollmira
