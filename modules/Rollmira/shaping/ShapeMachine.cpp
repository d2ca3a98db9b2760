/*
 * Holds one piece of food over a suction hole, uses it up by as much strength as it is fed, and
 * hands back the rest. Shape() takes a piece through FindFood() when none is held and adds to
 * foodExtrudedLength_; Tick() sinks the piece by that length's share of foodMaxLength_.
 * ReleaseFood() and ReleaseSuctionedFood() end the hold. Shape() also raises isShaping_ and
 * isExtruding_, which LateTick() turns into smoke and trembling and then clears, so it has to be
 * called anew in each frame of work.
 */
#include "modules/Rollmira/shaping/ShapeMachine.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/cutting/SlicingTool.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/shaping/ControlPanel.h"
#include "modules/Rollmira/shaping/Extruder.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayPlateType.h"

using namespace engine;
using Toolkit::STTouch;

namespace Rollmira {

void ShapeMachine::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("suctionCollider", suctionCollider), f("suctionPivot", suctionPivot), f("vibrationPivot", vibrationPivot);
  f("spawnFullFoodPivot", spawnFullFoodPivot), f("controlPanel", controlPanel);
}

// Vibrate() builds each pose from this resting one instead of adding to the last, so the trembling
// cannot drift. SinkFood() subtracts it to learn the present offset.
void ShapeMachine::Setup() {
  vibrationStartPosition_ = vibrationPivot->Position();
  vibrationStartRotation_ = vibrationPivot->Rotation();
}

// --- The bowl

const ShapeMachine::Foods& ShapeMachine::GetBoxFoods(bool limitCalls) const {
  constexpr float kOften = 0.5f;
  float now = static_cast<float>(Time::Now());
  // Runs even when the stored list is reused, since a piece may have been destroyed or lost its
  // physics since the last query and FindFood() dereferences each entry unchecked.
  std::erase_if(foodsInBox_, [](const Ref<Food>& food) { return !food || !food->HasPhysics(); });
  // A limited call repeats the overlap query at most every half second: after one at 10.0, a call
  // at 10.3 gets the stored list. The result is a reference to that shared list, so the next call
  // may change it under the caller.
  if (limitCalls && now - lastFoodListTime_ < kOften) return foodsInBox_;
  lastFoodListTime_ = now;
  Bounds box = suctionCollider->GetBounds();
  return foodsInBox_ = TheGame().foodManager->OverlapBoxToFood(box.center.XY(), box.Size().XY());
}

// As HasFood() found them: who asks first sees the machine wake up, and then be glad of them.
int ShapeMachine::GetFoodCount() const {
  return static_cast<int>(foodsInBox_.size()) + (foodInstance_ ? 1 : 0);
}

// The middle of the piece must lie between the sides of the box and above its floor. There is no
// upper limit, so pieces heaped over the rim count too.
bool ShapeMachine::CanBeTaken(const Food& food) const {
  if (!food.HasPhysics() || food.IsLerping() || food.IsLerpingGraphics()) return false;
  Bounds box = suctionCollider->GetBounds();
  Vector3 middle = food.polygonCollider->GetBounds().center;
  return middle.x > box.Min().x && middle.x < box.Max().x && middle.y > box.Min().y;
}

// Whole or squeezed before. Rolls need the same in them, in any order.
bool ShapeMachine::CanMixShape(const FoodInstance& food, const FoodInstance& baseFood) {
  // The four-iterator form compares lengths as well, so {a, b} matches {b, a} but not {a}. Of the
  // frying only yes or no counts, not how much.
  const auto &inside = food.rememberedFoodTypes, &baseInside = baseFood.rememberedFoodTypes;
  return food.blueprint == baseFood.blueprint &&
         std::is_permutation(inside.begin(), inside.end(), baseInside.begin(), baseInside.end()) &&
         (food.friedFactor > 0) == (baseFood.friedFactor > 0);
}

bool ShapeMachine::FindFood(const Instance& foodPreference) {
  constexpr float kPause = 0.01f, kAlike = 0.001f;
  // For a moment after a forced release nothing is taken, or the piece just let go beside the hole
  // could be sucked in again at once.
  if (Game::time - releaseFoodTime_ < kPause) return false;
  Instance winner;
  float lowest = 1e9f;
  for (const Ref<Food>& food : GetBoxFoods(true)) {
    if (!CanBeTaken(*food) || food->foodInstance == foodPreference) continue;
    Bounds box = food->polygonCollider->GetBounds();
    Vector3 hole = suctionPivot->Position(), low = box.Min(), high = box.Max();
    // Distance is measured from the hole to the closest point of the bounds, so a long piece that
    // reaches the hole scores 0 though its middle is far away.
    Vector2 nearest(Clamp(hole.x, low.x, high.x), Clamp(hole.y, low.y, high.y));
    float score = Distance(nearest, hole.XY());
    // The same blueprint as the preferred one almost always wins: 2 units away it scores 0.002 and
    // beats a stranger at 0.01. Whether the two really mix is judged for the winner alone, after
    // the loop.
    if (foodPreference && food->foodInstance->blueprint == foodPreference->blueprint) score *= kAlike;
    if (score >= lowest) continue;
    lowest = score;
    winner = food->foodInstance;
  }
  if (!winner || (foodPreference && !CanMixShape(*winner, *foodPreference))) return false;
  // The piece held so far is destroyed with whatever is left of it. This has to come before
  // OnFoodShape(), which overwrites foodInstance_ and the lengths.
  Instance used;
  ReleaseFood(used, true);
  if (used) TheGame().foodManager->DestroyFoodInstance(used);
  if (winner->foodGameObject->dragger) winner->foodGameObject->dragger->ReleaseFood(false);
  OnFoodShape(winner);
  return true;
}

void ShapeMachine::OnFoodShape(const Instance& food) {
  foodInstance_ = food;
  Food& body = *food->foodGameObject;
  body.DisablePhysics();
  body.DisableInteractions();
  // Zero starts the short setting-out in SinkFood(); a negative value means it is off.
  extrudeStartAnimationTime_ = 0;
  foodExtrudedLength_ = foodExtrudedExtra_ = 0;
  foodStartPosition_ = body.Owner().Position();
  foodStartRotation_ = body.Owner().Rotation();
  // It stands up on its longest side, pointing the way it did.
  Vector3 size = food->displayMesh->GetBounds().Size();
  // The axis is in the mesh's own space. A size of (0.4, 0.9, 0.3) gives y; when x and y tie for
  // longest, x is taken.
  upAxis_ = size.z > std::max(size.x, size.y) ? Vector3(0, 0, 1)
            : size.y > size.x                 ? Vector3(0, 1, 0)
                                              : Vector3(1, 0, 0);
  // Mesh length turned into scene length by the x scale alone, which relies on the piece being
  // scaled evenly: 0.9 at scale 2 gives 1.8.
  foodMaxLength_ = std::max({size.x, size.y, size.z}) * body.Owner().LocalScale().x;
  Vector3 along = foodStartRotation_ * upAxis_;
  // The axis goes to straight up or straight down, whichever is nearer, so the piece never tips by
  // more than 90 degrees.
  foodTargetRotation_ = Quaternion::FromTo(along, {0, along.y < 0 ? -1.f : 1.f, 0}) * foodStartRotation_;
  // GetFoodCount() adds one for the held piece to the size of this list, so leaving it in would
  // count it twice.
  std::erase(foodsInBox_, food->foodGameObject);
}

// --- Working

void ShapeMachine::Shred(const FoodInstance& food, int bits) const {
  static const Quaternion kUpwards = Quaternion::AngleAxis(-90, {1, 0, 0});
  TheGame().foodManager->SpawnFoodParticlesAt(food, EffectType::ShapeMachineShredFood,
                                              suctionPivot->Position(), kUpwards, bits);
}

// Gives the piece being worked on, or null when the bowl has none to offer. isShaping_ is set
// before the search because Smoke() needs to see work without food; isExtruding_ only once there
// is a piece.
ShapeMachine::Instance ShapeMachine::Shape(float strength) {
  lastInteractionTime_ = Game::time;
  isShaping_ = true;
  if (!foodInstance_) FindFood(nullptr);
  if (!foodInstance_) {
    controlPanel->riceButton.Prompt();
    return nullptr;
  }
  isExtruding_ = true;
  // A piece that is used up stays held at its full length until ReleaseFood() hands it out.
  foodExtrudedLength_ = std::min(foodExtrudedLength_ + strength, foodMaxLength_);
  // The chance grows with the frame's length, which makes about ten bursts a second at any frame
  // rate: 0.2 for a frame of 0.02 s.
  if (Random::Value() < 10 * Time::DeltaTime()) Shred(*foodInstance_, 2);
  return foodInstance_;
}

void ShapeMachine::Tick() {
  // The scene object can be destroyed elsewhere while it is held; SinkFood() dereferences it, so
  // the instance is dropped first.
  if (foodInstance_ && !foodInstance_->foodGameObject) foodInstance_ = nullptr;
  if (foodInstance_) SinkFood();
}

// Spinning, and with the machine's trembling.
void ShapeMachine::SinkFood() {
  constexpr float kSetsOut = 0.1f, kTurns = 1440;
  // The extra length owed by OnCreateSmallShape() is paid out at one unit per second, so 0.1 takes
  // a tenth of a second instead of making the piece jump.
  float more = std::min(foodExtrudedExtra_, Game::deltaTime);
  foodExtrudedExtra_ -= more;
  foodExtrudedLength_ = std::min(foodExtrudedLength_ + more, foodMaxLength_);
  float share = foodMaxLength_ > 0 ? foodExtrudedLength_ / foodMaxLength_ : 0;
  // During the first 0.1 s the share gains up to 0.1 and keeps it, so the piece sets out before
  // anything is used. The share can thus reach 1.1, which is why the target below clamps it.
  if (extrudeStartAnimationTime_ >= 0) {
    extrudeStartAnimationTime_ = std::min(extrudeStartAnimationTime_ + Game::deltaTime, kSetsOut);
    share += extrudeStartAnimationTime_;
  }
  float way = MachineCurve("suctionFoodVerticalDisplacementCurve").x(share);
  // The middle goes from half a length above the hole to half a length below it. With length 2 and
  // share 0.25 it stands 0.5 above, so the lower 0.5 of the piece has passed through, just what
  // was used.
  Vector3 target = suctionPivot->Position() - suctionPivot->Up() * ((Clamp01(share) - 0.5f) * foodMaxLength_);
  Vector3 trembling = vibrationPivot->Position() - vibrationStartPosition_;
  const Food& food = *foodInstance_->foodGameObject;
  food.Owner().SetPosition(foodStartPosition_ + (target - foodStartPosition_) * way + trembling);
  // The upright pose is reached at half the share, while the spin about the long axis makes four
  // turns over the whole of it.
  food.Graphics().SetRotation(Lerp(
      foodStartRotation_, foodTargetRotation_ * Quaternion::AngleAxis(share * kTurns, upAxis_), 2 * share));
}

// --- Giving food back

float ShapeMachine::ReleaseFood(Instance& releasedFood, bool forceRelease) {
  if (!foodInstance_) return 0;
  // Zero means released or nothing held, so the rest is reported as at least 0.01, and a refusal
  // cannot be taken for a release.
  if (!forceRelease && foodExtrudedLength_ < foodMaxLength_) return std::max(GetFoodMaxLength(), 0.01f);
  releasedFood = std::exchange(foodInstance_, nullptr);
  foodMaxLength_ = foodExtrudedLength_ = 0;
  return 0;
}

void ShapeMachine::OnCreateSmallShape(float length) {
  constexpr float kLeast = 0.1f;
  // A very short shape costs 0.1 on top of what it used, so one of 0.05 takes 0.15 in all. Nothing
  // is added once the piece is used up.
  if (length < kLeast && foodExtrudedLength_ < foodMaxLength_) foodExtrudedExtra_ += kLeast;
}

void ShapeMachine::LetGo(Food& food) const {
  SceneObject& place = food.Owner();
  // The seen pose is read before the owner is moved, because the graphics glide into the scene
  // from there.
  Vector3 from = food.Graphics().Position(), up = place.Up();
  Quaternion turn = food.Graphics().Rotation();
  place.SetPosition(
      Vector3(from.XY(), TheGame().stationManager->station->physicsPlaneTransform->Position().z));
  // Only the turn in the plane of the table is kept. An up vector of (1, 0) gives atan2(-1, 0),
  // which is -90 degrees.
  place.SetRotation(Quaternion::AngleAxis(std::atan2(-up.x, up.y) * kRadToDeg, {0, 0, 1}));
  food.EnablePhysics();
  food.EnableInteractions();
  food.LerpGraphicsIntoScene(nullptr, from, turn, food.Graphics().LocalScale());
  Shred(*food.foodInstance, 5);
}

ShapeMachine::Instance ShapeMachine::ReleaseSuctionedFood(bool forceRelease) {
  if (!foodInstance_ || !foodInstance_->foodGameObject) return nullptr;
  Ref<ShaperTool> shaper = GetShaperTool();
  // Force also starts the pause that FindFood() respects. Without force the piece stays as long as
  // a shape is still growing from it.
  if (forceRelease)
    releaseFoodTime_ = Game::time;
  else if (shaper->shapeMesh->IsShaping())
    return nullptr;
  Instance food;
  // Has to be read before ReleaseFood(), which sets the lengths to zero.
  float used = foodExtrudedLength_;
  ReleaseFood(food, true);
  shaper->UnpressShape();
  extrudeStartAnimationTime_ = -1;
  foodExtrudedExtra_ = 0;
  if (used > 0) {  // what went through the hole is gone
    SceneObject& graphics = food->foodGameObject->Graphics();
    // The axis is taken from the graphics while they still have their spin; they are then
    // straightened, and the owner takes the direction over, flattened into the table's plane for
    // the knife.
    Vector3 up = graphics.Rotation() * upAxis_, hole = suctionPivot->Position();
    graphics.SetLocalRotation({});
    food->foodGameObject->Owner().SetRotation(Quaternion::FromTo(upAxis_, Vector3(up.XY()).Normalized()));
    Ref<SlicingTool> knife = TheGame().toolManager->Get<SlicingTool>(ToolType::Slicer);
    // The cut runs level through the hole, five units to each side. The result replaces the piece
    // and is checked for null before it is let go.
    food = knife->ShortenFood(food, hole + Vector3(5, 0, 0), hole - Vector3(5, 0, 0));
  }
  if (food && food->foodGameObject) LetGo(*food->foodGameObject);
  return food;
}

bool ShapeMachine::RaycastFood(const STTouch& wanted) const {
  float distance;
  // The extruder's buttons go first: a touch that hits one does not count as touching the food.
  if (!foodInstance_ || GetShaperTool()->shapeMachineExtruder->ButtonsIntersectsRay(wanted.ToRay()))
    return false;
  return foodInstance_->GetCombinedBounds().Raycast(wanted.ToRay(), distance);
}

void ShapeMachine::CheckPiecesToReturnToTray() {
  // At least 26 pieces in all and 21 outside the bowl. With 30 in the scene, 10 in the bowl stop
  // it (30 < 31) and 9 do not.
  constexpr size_t kMany = 26, kOutside = 21;
  const Foods& foods = TheGame().foodManager->sceneFoods;
  if (foods.size() < kMany) return;
  // Asked without the limit, as a stale list could send a piece to the tray that has just fallen
  // into the bowl. The cheap count above spares this query on most tables.
  const Foods& inBox = GetBoxFoods(false);
  if (foods.size() < kOutside + inBox.size()) return;
  Ref<Food> oldest;
  for (const Ref<Food>& food : foods) {
    bool isFree =
        food->HasPhysics() && !food->dragger && std::find(inBox.begin(), inBox.end(), food) == inBox.end();
    // One piece goes per call at most. Those in the bowl, under a dragger or without physics are
    // passed over.
    if (isFree && (!oldest || food->GetActiveTime() > oldest->GetActiveTime())) oldest = food;
  }
  if (oldest) TheGame().foodManager->PassFoodToTray(*oldest, TrayPlateType::Temporal);
}

// --- A finger on the machine itself: its food is bent as the finger moves

void ShapeMachine::OnTouchStart(STTouch&) {
  // Girth and twist are bent only for as long as the finger is down; OnTouchEnd() puts these
  // values back.
  Ref<ShaperTool> shaper = GetShaperTool();
  startingGirth_ = shaper->GetShapePropertyInfo(ShapeProperty::Girth)->value;
  startingTwist_ = shaper->GetShapePropertyInfo(ShapeProperty::Twist)->value;
}

void ShapeMachine::OnTouchUpdate(STTouch& finger) {
  constexpr float kPace = 0.01f;
  Ref<ShaperTool> shaper = GetShaperTool();
  shaper->Shape(1);
  // Moving up adds girth and moving right adds twist, 0.01 for each unit: 30 units to the right
  // raise the twist by 0.3, within 0 to 1.
  Vector2 way = STTouch::ComputeDIPos(finger.Position - finger.PrevPosition) * kPace;
  for (auto [property, more] :
       {std::pair(ShapeProperty::Girth, way.y), std::pair(ShapeProperty::Twist, way.x)})
    shaper->SetShapeProperty(property, Clamp01(shaper->GetShapePropertyInfo(property)->value + more));
}

void ShapeMachine::OnTouchEnd(STTouch&) {
  Ref<ShaperTool> shaper = GetShaperTool();
  shaper->SetShapeProperty(ShapeProperty::Girth, startingGirth_);
  shaper->SetShapeProperty(ShapeProperty::Twist, startingTwist_);
}

// --- Smoke and trembling

// The faster it shall work with nothing, the more.
void ShapeMachine::Smoke() {
  constexpr float kPause = 0.16f;
  bool smokes = isShaping_ && !foodInstance_;
  Vector3 place = suctionPivot->Position();
  if (smokes) {
    untilSmoke_ -= Time::DeltaTime();
    if (untilSmoke_ < 0) {
      const ShapePropertyInfo* speed = GetShaperTool()->GetShapePropertyInfo(ShapeProperty::ExtrusionSpeed);
      // Between puffs lie 0.32 s at speed 0 and 0.08 s at speed 1.
      untilSmoke_ = kPause / (0.5f + 1.5f * Clamp01(speed->value));
      ParticleEffectsManager::Emit(EffectType::ShapeMachineNoFoodSmoke, place, 1);
    }
  } else if (smokes_) {
    // A last, bigger puff in the one frame in which the smoking stops.
    ParticleEffectsManager::Emit(EffectType::ShapeMachineNoFoodSmoke, place, Random::Range(2, 4));
  }
  smokes_ = smokes;
}

void ShapeMachine::Vibrate() {
  constexpr float kQuickly = 10;
  float seconds = Time::DeltaTime();
  // The clock runs slower while the weight is low and returns to zero at rest, so the next
  // trembling starts at the beginning of its curves.
  vibrationTime_ = vibrationWeight_ == 0 ? 0 : vibrationTime_ + seconds * vibrationWeight_;
  extrudingWeight_ = MoveTowards(extrudingWeight_, isExtruding_ ? 1 : 0, kQuickly * seconds);
  vibrationWeight_ = MoveTowards(vibrationWeight_, isShaping_ ? 1 : 0, kQuickly * seconds);
  // Working without food trembles at half strength, with food at full. Both weights need a tenth
  // of a second from 0 to 1, so nothing snaps.
  float strength = (0.5f + 0.5f * extrudingWeight_) * vibrationWeight_;
  vibrationPivot->SetPosition(vibrationStartPosition_ +
                              MachineCurve("vibrationTranslationCurve").Evaluate(vibrationTime_) * strength);
  vibrationPivot->SetRotation(
      vibrationStartRotation_ *
      Quaternion::Euler(MachineCurve("vibrationRotationCurve").Evaluate(vibrationTime_) * strength));
}

void ShapeMachine::LateTick() {
  if (!TheGame().stationManager->IsAt(StationType::FoodShaping)) return;
  Smoke();
  Vibrate();
  // Cleared last, after Smoke() and Vibrate() have read what this frame asked for.
  isShaping_ = isExtruding_ = false;
}

}  // namespace Rollmira
