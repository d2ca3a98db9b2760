/*
 * Animates the pieces that lie in a compartment of the fridge and swaps them for real food and
 * back. A taken piece is hidden rather than destroyed: the box makes food at its pose and hands
 * that to the finger and the tray, and a later drop or refill shows the piece again. Each piece
 * remembers a home pose from its first Show and goes back to it after flights and reactions. Their
 * timers are off when negative, and OnFrame runs just while something moves, so whatever starts a
 * timer must also enable the piece.
 */
#include "modules/Rollmira/fridge/FoodBox.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/stations/Station.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

static const Toolkit::Vector3AnimationCurve& FridgeCurve(const char* name) {
  return (*Curves().fridgeStation)[name];
}

// --- One piece

void FoodLoader::Fields(FieldVisitor& f) {
  f("foodBlueprint", foodBlueprint), f("startingScaleFactor", startingScaleFactor);
  f("pickUpScaleFactor", pickUpScaleFactor);
}

// Runs once, since a later call could take a pose in mid-animation for home. The speed of 0.9 to
// 1.1 puts equal pieces slightly out of step when they react together.
void FoodLoader::FetchStartConfiguration() {
  if (std::exchange(isPlaced_, true)) return;
  homePosition_ = Owner().LocalPosition();
  homeRotation_ = Owner().LocalRotation();
  homeScale_ = Owner().LocalScale();
  speed_ = Random::Range(0.9f, 1.1f);
}

static void ShowMesh(SceneObject& object, const FoodBlueprint& kind, const FoodBlueprint::Body& body) {
  Ref<MeshRenderer> renderer = object.GetOrAdd<MeshRenderer>();
  renderer->SetSharedMesh(body.mesh);
  renderer->SetSharedMaterial(kind.DisplayMesh->MakeMaterial());
}

void FoodLoader::Show(const Ref<FoodBlueprint>& blueprint) {
  FetchStartConfiguration();
  ShowMesh(Owner(), *blueprint, blueprint->GetBody());
  // The parts become children of the piece, so they follow its animations and are hidden along
  // with it.
  for (const Ref<FoodBlueprint>& kind : blueprint->TrashBlueprints) {
    if (kind->InnerTrash) continue;
    Ref<SceneObject> part = SceneObject::Create(kind->Name(), &Owner());
    part->SetLayer(Owner().Layer());
    part->SetLocalPosition(blueprint->PlaceOf(*kind).Point({}));
    part->SetLocalEulerAngles(kind->TrashOriginRotation);
    ShowMesh(*part, *kind, kind->GetBody(blueprint->displaySize, blueprint->displayTurn));
  }
  // Nothing moves yet. The methods that start an animation switch OnFrame on again.
  SetEnabled(false);
}

// Brings back a piece that was taken as well as one that shrank away, which is why place, turn and
// size are all written anew.
void FoodLoader::Reset() {
  Owner().SetActive(true);
  Owner().SetLocalPosition(homePosition_);
  Owner().SetLocalRotation(homeRotation_);
  Owner().SetLocalScale(homeScale_);
  disappearTime_ = grabTime_ = -1;
}

// The start is wherever the piece stands now, so a caller has to pose it first.
void FoodLoader::LerpToOriginalConfiguration() {
  startPosition_ = Owner().Position();
  startRotation_ = Owner().Rotation();
  startScale_ = Owner().LocalScale();
  lerpTime_ = 0;
  SetEnabled(true);
}

// Borrows the flight's start: the call records the pose and enables the piece, then its timer is
// turned off again in favour of this one. The order matters, because the call sets lerpTime_ to 0.
void FoodLoader::AnimateDisappear() {
  LerpToOriginalConfiguration();
  lerpTime_ = -1;
  disappearTime_ = 0;
}

// A sway that is still running is not restarted, so quick steps of the drum don't make the piece
// jump. The random sign lets neighbours lean different ways.
void FoodLoader::ReactToRowMovement(float direction) {
  if (rowTime_ >= 0) return;
  rowTime_ = 0;
  rowSign_ = speed_ * direction * Utils::RandomSign();
  SetEnabled(true);
}

// Pushes this piece along the line from the other one, weaker or stronger by a curve over their
// distance. With a strength of 0.25, a curve value of 0.8 and a speed of 1.1, the push is 0.25 *
// 0.8 * 1.1 = 0.22 of that line. A negative delay starts it on the next step.
void FoodLoader::ReactToFoodGrab(const FoodLoader& food, float strength, float delay) {
  Vector3 way = Owner().Position() - food.Owner().Position();
  float near = FridgeCurve("foodReactionsDistanceToStrengthCurve").x(way.Length());
  grabTime_ = 0;
  grabDelay_ = delay;
  strength_ = near * strength;
  reactionOffset_ = way * (strength_ * speed_);
  SetEnabled(true);
}

// True means the flight has set the pose this frame, which keeps StepReactions from overwriting it
// with home.
bool FoodLoader::StepFlight() {
  if (disappearTime_ >= 0) {
    const Toolkit::Vector3AnimationCurve& curve = FridgeCurve("foodDisappearCurve");
    disappearTime_ += Game::deltaTime;
    Vector3 now = curve.Evaluate(disappearTime_);
    // The curve packs three motions: x moves, y tilts in degrees and z scales. At x = 1 the piece
    // is 0.15 higher and 0.3 further along negative z.
    Owner().SetPosition(startPosition_ + Vector3(0, 0.5f * now.x, -now.x) * 0.3f);
    Owner().SetRotation(Quaternion::AngleAxis(now.y, {1, 0, 0}) * startRotation_);
    Owner().SetLocalScale(startScale_ * now.z);
    if (disappearTime_ > curve.Duration()) disappearTime_ = -1;
    return true;
  }
  if (lerpTime_ < 0) return false;
  const Toolkit::Vector3AnimationCurve& curve = (*Curves().food)["lerpToBoxFromTrayTRSCurve"];
  lerpTime_ += Game::deltaTime;
  // Home is worked out through the parent every frame, because the drum may turn while the piece
  // is in the air. Here x, y and z are the shares for place, turn and size.
  Vector3 share = curve.Evaluate(lerpTime_), home = Owner().Parent()->TransformPoint(homePosition_);
  float height = (*Curves().food)["lerpToBoxFromTrayVerticalCurve"].x(lerpTime_ / curve.Duration());
  Owner().SetPosition(startPosition_ + (home - startPosition_) * share.x + Vector3(0, height, 0));
  Owner().SetRotation(
      Utils::SlerpUnclamped(startRotation_, Owner().Parent()->Rotation() * homeRotation_, share.y));
  Owner().SetLocalScale(startScale_ + (homeScale_ - startScale_) * share.z);
  if (lerpTime_ <= curve.Duration()) return true;
  lerpTime_ = -1;
  // A spare piece hides on landing and the real one appears at its home in the same frame. The
  // link holds for one flight and is cleared below.
  if (disableOnTransitionEnd) Owner().SetActive(false);
  if (resetOnTransitionEnd) resetOnTransitionEnd->Reset();
  resetOnTransitionEnd = nullptr;
  return true;
}

// Starts from home each frame and adds the grab and the sway on top, so errors can't pile up.
// Stepping may stop on the frame that writes the last pose, so the curves need to end at zero or
// the piece stays off its home.
bool FoodLoader::StepReactions() {
  Vector3 place = homePosition_, scale = homeScale_;
  Quaternion turn = homeRotation_;
  // The delay counts down inside the condition. Until it has run out grabTime_ stays 0, which
  // keeps the piece enabled.
  if (grabTime_ >= 0 && (grabDelay_ -= Game::deltaTime) < 0) {
    const Toolkit::Vector3AnimationCurve& offset = FridgeCurve("foodReactToGrabFoodOnBoxOffsetCurve");
    grabTime_ += Game::deltaTime * speed_;
    float done = grabTime_ / offset.Duration();
    place += Scale(offset.Evaluate(grabTime_), reactionOffset_);
    turn = turn *
           Quaternion::Euler(FridgeCurve("foodReactToGrabFoodOnBoxRotationCurve").Evaluate(done) * strength_);
    scale += Scale(homeScale_, FridgeCurve("foodReactToGrabFoodOnBoxScaleCurve").Evaluate(done) * strength_);
    if (done > 1) grabTime_ = -1;
  }
  if (rowTime_ >= 0) {
    const Toolkit::Vector3AnimationCurve& sway = FridgeCurve("foodReactToRowMovementRotationCurve");
    rowTime_ += Game::deltaTime * speed_;
    turn = turn * Quaternion::Euler(sway.Evaluate(rowTime_) * rowSign_);
    if (rowTime_ > sway.Duration()) rowTime_ = -1;
  }
  Owner().SetLocalPosition(place);
  Owner().SetLocalRotation(turn);
  Owner().SetLocalScale(scale);
  return grabTime_ >= 0 || rowTime_ >= 0;
}

// On the frame after a flight StepReactions runs once more and sets the exact home pose before the
// piece stops.
void FoodLoader::OnFrame() {
  if (!StepFlight() && !StepReactions()) SetEnabled(false);
}

// --- The box

void FoodBox::Fields(FieldVisitor& f) { f("foodBlueprint", foodBlueprint), f("boxCollider", boxCollider); }

// Without a blueprint the list is emptied, so the count is 0 and the box takes no touches. The
// spare piece is made later and is not in this list.
void FoodBox::Setup() {
  foods_ = GetAllBelow<FoodLoader>(Inactive::kInclude);
  if (!foodBlueprint) foods_.clear();
  for (const Ref<FoodLoader>& food : foods_) food->Show(foodBlueprint);
  ingredientCount_ = static_cast<int>(foods_.size());
  Owner().SetName("Box" + (foodBlueprint ? NameOf(foodBlueprint->type) : std::string()));
}

bool FoodBox::IntersectsRay(const Ray& ray) const {
  float distance;
  return boxCollider && boxCollider->GetBounds().Raycast(ray, distance);
}

// Needs at least one piece in the list; the first is the answer when none is active.
Ref<FoodLoader> FoodBox::Nearest(const Vector3& place) const {
  Ref<FoodLoader> nearest = foods_.front();
  float least = 3.4e38f;
  for (const Ref<FoodLoader>& food : foods_) {
    if (!food->Owner().ActiveSelf()) continue;
    Vector3 at = food->Owner().Position();
    // A tenth of the depth is added to the squared distance, so lower z wins between close rivals:
    // 0.04 at z 0.3 scores 0.07 and loses to 0.05 at z 0.
    float away = (at - place).XY().SqrLength() + 0.1f * at.z;
    if (away >= least) continue;
    least = away;
    nearest = food;
  }
  return nearest;
}

// The caller has checked IsInterestedInTouch, so the count is above 0 here. The hidden piece still
// supplies the pose for the new food.
void FoodBox::OnTouchStart(STTouch& touch) {
  --ingredientCount_;
  Ref<FoodLoader> piece = Nearest(Utils::OnPlane(touch.ToRay(), {0, 0, 1}, Owner().Position()));
  piece->Owner().SetActive(false);
  ReactTo(*piece, Reaction::Grab);
  FoodManager& foods = *TheGame().foodManager;
  Ref<FoodInstance> instance = foods.CreateFoodInstance(foodBlueprint, true);
  instance->scaleFactor = piece->startingScaleFactor;
  Ref<Food> food = foods.CreateFood(instance);
  food->Owner().SetPosition(piece->Owner().Position());
  food->Owner().SetRotation(piece->Owner().Rotation());
  food->Owner().SetLocalScale(piece->Owner().LocalScale() * piece->pickUpScaleFactor);
  TheGame().foodDraggerController->StartFoodDragging(instance, touch);
  TrayManager& tray = *TheGame().trayManager;
  if (!tray.IsOpen()) tray.Open(true, false);
  Ref<TrayFood> trayFood = foods.PassFoodToTray(*food, TrayPlateType::Temporal);
  // The slight tilt is for food still under the finger.
  if (trayFood && !touch.Ended())
    trayFood->originalRotation = Quaternion::AngleAxis(Random::Range(-10.f, 10.f), {0, 0, 1});
}

bool FoodBox::IsOriginalTrayFood(const FoodInstance& food) const {
  return food.IsFreshFromBox() && food.IsWhole() && food.blueprint == foodBlueprint;
}

// With room left, the first hidden piece flies home from where the food was. In a full box the
// last piece shrinks away while a spare copy flies in for it. If that spare is still in the air
// there is no target: the food goes without an animation, but it is still destroyed and counted.
void FoodBox::DropTrayFood(TrayFood& trayFood) {
  const TrayManager& tray = *TheGame().trayManager;
  Ref<FoodLoader> target;
  int count = static_cast<int>(foods_.size());
  if (ingredientCount_ < count) {
    for (const Ref<FoodLoader>& food : foods_)
      if (!food->Owner().ActiveSelf() && !target) target = food;
  } else {
    const Ref<FoodLoader>& replaced = foods_.back();
    if (!lerpingFood_) {
      lerpingFood_ =
          Instantiate(replaced, Owner().FindChild("Pieces") ? Owner().FindChild("Pieces").Get() : &Owner());
      lerpingFood_->Show(foodBlueprint);
      lerpingFood_->disableOnTransitionEnd = true;
      lerpingFood_->Owner().SetActive(false);
    }
    if (!lerpingFood_->Owner().ActiveSelf()) {
      target = lerpingFood_;
      target->resetOnTransitionEnd = replaced;
      replaced->AnimateDisappear();
    }
  }
  Ref<FoodInstance> instance = trayFood.foodInstance;
  if (target) {
    int layer = trayFood.Owner().Layer();
    target->Owner().SetActive(true);
    target->Owner().SetPosition(tray.TrayPosToScenePos(trayFood.Owner().Position(), layer));
    target->Owner().SetRotation(tray.TrayRotToSceneRot(trayFood.Owner().Rotation(), layer));
    // As large as it was on the tray.
    Vector3 place = target->Owner().Position(), side(target->Owner().LossyScale().x, 0, 0);
    // Measures how wide the piece would look on the tray. If it comes out at 0.4 and the food
    // there is 0.6 wide, the piece is scaled by 1.5. A width of 0 leaves the scale alone, avoiding
    // a division by zero.
    float there = Distance(tray.ScenePosToTrayPos(place + side, layer), tray.ScenePosToTrayPos(place, layer));
    if (there > 0)
      target->Owner().SetLocalScale(target->Owner().LocalScale() * (trayFood.Owner().LossyScale().x / there));
    ReactTo(*target, Reaction::Drop);
    TheGame().foodAudioController->PlayFoodPutBackInFridge(*instance, target->Owner().Position());
    // Has to follow the posing above, which it records as the start of the flight.
    target->LerpToOriginalConfiguration();
  }
  // Counts the piece before it lands. A box of four goes from 2 to 3, and from 4 stays at 4.
  ingredientCount_ = std::min(ingredientCount_ + 1, count);
  // Comes last, because the pose, the layer and the sound above still read the food.
  TheGame().foodManager->DestroyFoodInstance(instance);
}

// A box with even one piece left stays as it is.
void FoodBox::Refill() {
  if (ingredientCount_ > 0) return;
  for (const Ref<FoodLoader>& food : foods_) food->Reset();
  ingredientCount_ = static_cast<int>(foods_.size());
}

// A drop shakes the others twice as hard as a grab, but 0.3 later, when the food is on its way in.
// The fridge itself is pushed in opposite directions for the two.
void FoodBox::ReactTo(const FoodLoader& food, Reaction reaction) {
  bool drops = reaction == Reaction::Drop;
  for (const Ref<FoodLoader>& other : foods_)
    if (other != &food && other->Owner().ActiveSelf())
      other->ReactToFoodGrab(food, drops ? 0.5f : 0.25f, drops ? 0.3f : -1);
  TheGame().fridge->ReactToImpact(drops ? 0.3f : -1, drops ? 1 : -1);
}

void FoodBox::ReactToRotation(float rotation) {
  for (const Ref<FoodLoader>& food : foods_)
    if (food->Owner().ActiveSelf()) food->ReactToRowMovement(rotation);
}

// Sways the pieces once when the delay passes below zero; the negative rest then keeps it off
// until HighlightFood sets a new one.
void FoodBox::Tick() {
  if (highlightDelay_ < 0) return;
  highlightDelay_ -= Game::deltaTime;
  if (highlightDelay_ < 0) ReactToRotation(1);
}

}  // namespace Rollmira
