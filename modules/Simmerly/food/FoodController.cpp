/*
 * Keeps food instances in lists that outlive a scene and gives them game objects with bodies while
 * a tool is shown. activeFood_ holds what is spawned now, in drawing order with the frontmost
 * last, while tableFood_, toolFood_ and cachedFood_ remember where food belongs. When the table
 * goes, poses are saved first, then the objects are destroyed and activeFood_ is emptied, and the
 * Restore methods spawn the lists again. Touches are matched with food here and handed to its
 * FoodDrag. Hits are collected during physics steps and turned into sound, squash and events in
 * OnFrame.
 */
#include "modules/Simmerly/food/FoodController.h"

#include <algorithm>
#include <set>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/ui/EventSystem.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/food/FoodLimits.h"
#include "modules/Simmerly/guests/CharacterController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

// The table is the scene whose tool has the type CharacterView. With no tool the answer is false,
// so CreateFood files new food under toolFood_.
static bool IsTable() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  return tool && tool->Type == ToolType::CharacterView;
}
static bool Has(const FoodController::Foods& foods, const FoodController::Food& food) {
  return std::find(foods.begin(), foods.end(), food) != foods.end();
}

void FoodController::Fields(FieldVisitor& f) {
  f("FoodFrontMaterial", FoodFrontMaterial), f("ShadowPicture", ShadowPicture),
      f("FoodEatCurve", FoodEatCurve), f("FoodEatScaleCurve", FoodEatScaleCurve),
      f("FoodSelectPopScaleCurve", FoodSelectPopScaleCurve), f("FoodEatTime", FoodEatTime),
      f("Thresholds", Thresholds);
  // The two Base values are read straight into the live fields, which OnStart then enlarges in
  // place on small screens.
  f("BaseFingerSize", fingerSize), f("BaseLiftOffset", liftOffset), f("SmallScreenFilter", SmallScreenFilter),
      f("LiftingDelayCuttingBoard", LiftingDelayCuttingBoard);
}

void FoodController::OnStart() {
  if (Ref<ToolLoader> loader = ToolLoader::Instance()) {
    loader->OnToolWillBeDestroyed.Add(this, &FoodController::OnToolWillBeDestroyed);
    loader->OnToolDestroyed.Add(this, &FoodController::OnToolDestroyed);
  }
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FoodController::OnTouch}, TouchPriority::FOOD);
  // With no filter set the sizes stay as read. A finger size of 0.25 becomes 0.375 when the filter
  // passes.
  if (SmallScreenFilter && SmallScreenFilter->Passed()) {
    fingerSize *= 1.5f;
    liftOffset *= 1.5f;
  }
  B2DModule::Simmerly().OnContactFilter.Add(this, &FoodController::OnContactFilter);
  B2DModule::Simmerly().AddOnCollisionListener(FoodBody::kFood, this);
}

void FoodController::OnDestroy() { B2DModule::Simmerly().RemoveOnCollisionListener(FoodBody::kFood); }

// --- Making food

FoodController::Food FoodController::CreateFoodInstance(const Ref<FoodBlueprint>& blueprint) {
  // The number rises before it is used, so the first food gets 1 and 0 is never given out here.
  return FoodInstance::Create(blueprint, ++nextInstanceID_);
}

float FoodController::ToolScale() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  return tool ? tool->FoodScale : 1;
}

// Between the walls and above the ground.
Vector2 FoodController::SolveSpawnPoint(const FoodInstance& food, Vector2 at, float scale) {
  // Half of the longer side, scaled, serves as radius. Food of 2 by 1 at scale 0.5 gets 0.5, so
  // with the left wall at -3 its centre stays at -2.5 or further right. The right wall is applied
  // after the left and wins if the gap is too narrow for both.
  float radius = std::max(food.Size().x, food.Size().y) * scale / 2;
  if (Ref<LeftWallMarker> left = LeftWallMarker::Instance()) at.x = std::max(at.x, left->X() + radius);
  if (Ref<RightWallMarker> right = RightWallMarker::Instance()) at.x = std::min(at.x, right->X() - radius);
  if (Ref<GroundMarker> ground = GroundMarker::Instance()) at.y = std::max(at.y, ground->Y + radius);
  return at;
}

Ref<FoodGameObject> FoodController::InstanceFoodObject(const Food& food, Vector2 position, float degrees,
                                                       bool quickInit) {
  // Adds to activeFood_ only. The callers must file the food under tableFood_ or toolFood_
  // themselves, or it is lost with the scene.
  float scale = ToolScale();
  // The delegate takes degrees by reference and may turn the food, so it has to run before Create
  // reads the angle.
  if (OnComputeFoodSpawnScale) scale *= OnComputeFoodSpawnScale(*food, degrees);
  Ref<FoodGameObject> object =
      FoodGameObject::Create(food, SolveSpawnPoint(*food, position, scale), degrees, scale, quickInit);
  // This needs the finished object, so it comes after Create, and its answer replaces the place
  // that SolveSpawnPoint kept between the walls.
  if (OnComputeFoodSpawnPosition) object->PutAt(OnComputeFoodSpawnPosition(*object));
  // Listed before the event goes out, so listeners already find the food among the active ones.
  activeFood_.push_back(food);
  OnFoodGameObjectSpawned(object.Get());
  return object;
}

Ref<FoodGameObject> FoodController::CreateFood(const Food& food, STTouch* touch, Vector2 position,
                                               float degrees) {
  (IsTable() ? tableFood_ : toolFood_).push_back(food);
  Ref<FoodGameObject> object = InstanceFoodObject(food, position, degrees, false);
  object->TakeRoom();
  if (touch) object->Drag().TakeTouch(*touch, true);
  if (!object->CheckValidObject()) CheckMaxFood();
  return object;
}

// The piece joins the list of the food it was cut from. That food must still be in tableFood_ at
// this moment if the piece is to belong to the table; otherwise the piece goes to toolFood_.
void FoodController::AddPiece(const Ref<FoodGameObject>& piece, const FoodGameObject& of) {
  Foods& home = Has(tableFood_, of.Instance) ? tableFood_ : toolFood_;
  home.push_back(piece->Instance);
  activeFood_.push_back(piece->Instance);
  if (!piece->CheckValidObject()) CheckMaxSlices(piece->Instance);
}

// --- Taking it along

void FoodController::SelectFood(const Food& food) {
  selectedFood_.clear();
  AddSelectFood(food);
}

// Searches activeFood_ only, so food that isn't spawned adds nothing. If a food was cut in four,
// naming one piece chooses all four, since they share an OriginInstanceID. Pieces chosen before
// aren't added twice.
void FoodController::AddSelectFood(const Food& food) {
  for (const Food& other : activeFood_)
    if (other->OriginInstanceID == food->OriginInstanceID && !Has(selectedFood_, other))
      selectedFood_.push_back(other);
}

void FoodController::AddSelectAllTouchedFood() {
  for (const Food& food : Foods(activeFood_))
    if (food->Object && food->Object->Dragging()) AddSelectFood(food);
}

void FoodController::ForceSelectFood() {
  if (selectedFood_.empty() && !activeFood_.empty()) SelectFood(activeFood_[0]);
}

// The selection itself stays, for RestoreSelected to bring into the tool. Were the food left in
// tableFood_ as well, RestoreToolFoodToTable would spawn it twice.
void FoodController::RemoveSelectedFoodFromTable() {
  for (const Food& food : selectedFood_) std::erase(tableFood_, food);
}

void FoodController::RestoreSelected(Delegate<Vector2(int, int)> place, bool randomPush) {
  // The selection is emptied before anything spawns, so listeners that select food during the loop
  // don't disturb it, and a second call brings nothing twice.
  Foods chosen = std::exchange(selectedFood_, {});
  for (size_t i = 0; i < chosen.size(); ++i) {
    toolFood_.push_back(chosen[i]);
    Ref<FoodGameObject> food = InstanceFoodObject(
        chosen[i], place(static_cast<int>(i), static_cast<int>(chosen.size())), Random::Range(-30.f, 30.f));
    food->FindRoom();
    if (randomPush) food->Push(Random::InsideCircle().Normalized() * Random::Range(0.4f, 0.8f));
  }
  // Checked once at the end, when the whole lot is there to be counted.
  CheckMaxFood();
}

void FoodController::RestoreSelectedFoodToToolCircular(Vector2 centre, float radius, bool randomPush) {
  RestoreSelected(
      [=](int, int) {
        // The two axes are drawn apart, so the places fill a square with sides of twice the
        // radius, and a corner is about 1.41 radii away.
        return centre + Vector2(Random::Range(-radius, radius), Random::Range(-radius, radius));
      },
      randomPush);
}

// Few foods lie close together, and from ten on the whole line is used. Four foods give a spread
// of 0.4 and lie at -0.2, -0.1, 0 and 0.1 of the line from the centre. The count must be at least
// one, as it is a divisor.
static Vector2 OnLine(Vector2 centre, Vector2 line, int i, int count) {
  float spread = Clamp01(static_cast<float>(count) / 10);
  return centre + line * (spread * (static_cast<float>(i) / static_cast<float>(count) - 0.5f));
}

void FoodController::RestoreSelectedFoodToToolLinear(Vector2 centre, Vector2 line, bool randomPush) {
  RestoreSelected([=](int i, int count) { return OnLine(centre, line, i, count); }, randomPush);
}

void FoodController::RestoreToolFoodToTable(Vector2 centre, Vector2 line) {
  // Old table food returns to its saved pose. This runs before the loop below adds to tableFood_,
  // or the newcomers would be spawned twice.
  for (const Food& food : tableFood_) InstanceFoodObject(food, food->ObjectPosition, food->ObjectRotation);
  Foods back = std::exchange(toolFood_, {});
  // Remembers where the food from the tool ends and the cached food begins, because the guest
  // reacts to the former only.
  size_t cooked = back.size();
  for (const Food& food : std::exchange(cachedFood_, {})) back.push_back(food);
  for (size_t i = 0; i < back.size(); ++i) {
    tableFood_.push_back(back[i]);
    Ref<FoodGameObject> object =
        InstanceFoodObject(back[i], OnLine(centre, line, static_cast<int>(i), static_cast<int>(back.size())),
                           Random::Range(-35.f, 35.f));
    object->FindRoom();
    // Each call replaces the selection, so after the loop the last food restored is the chosen
    // one, with its pieces.
    SelectFood(back[i]);
    if (i < cooked && CharacterController::Instance())
      CharacterController::Instance()->ReactToSpawnFoodDelayed(object);
  }
  CheckMaxFood();
}

// Has to run while the objects still exist. The poses are kept in the instances and read by
// RestoreToolFoodToTable after a visit to another tool.
void FoodController::OnToolWillBeDestroyed() {
  if (!IsTable()) return;
  for (const Food& food : tableFood_) {
    if (!food->Object) continue;
    food->ObjectPosition = food->Object->Owner().Position().XY();
    food->ObjectRotation = food->Object->Owner().EulerAngles().z;
  }
}

void FoodController::OnToolDestroyed() {
  // Goes over the existing objects instead of activeFood_, since food that is falling down was
  // forgotten there but still has an object. The copy keeps the loop steady while objects go away.
  for (FoodGameObject* food : std::vector<FoodGameObject*>(FoodGameObject::Instances()))
    Destroy(&food->Owner());
  // Only the list of spawned food is emptied. Instances that are also in the other lists live on
  // for the next scene.
  activeFood_.clear();
}

// --- Taking it away

void FoodController::Forget(const Food& food) {
  // liquidFood is not among these lists; it is emptied by ClearLiquidFood alone.
  for (Foods* list : {&activeFood_, &tableFood_, &toolFood_, &selectedFood_, &cachedFood_})
    std::erase(*list, food);
}

void FoodController::DestroyFoodGameObject(FoodGameObject& food) {
  // This reference keeps the instance alive after the lists have let go of it, as the event at the
  // end still needs it.
  Food instance = food.Instance;
  Forget(instance);
  instance->Object = nullptr;
  Destroy(&food.Owner());
  OnFoodGameObjectDestroyed(instance.Get());
}

void FoodController::MakeFoodFallDown(FoodGameObject& food) {
  // From here on hit tests and limits no longer see the food, though its object stays to fall.
  Forget(food.Instance);
  food.FallDown();
}

void FoodController::SendAllFoodToTray(const FoodGameObject* keep) {
  // Counting down keeps the index valid when absorbed food leaves activeFood_. A null keep spares
  // nothing.
  for (size_t i = activeFood_.size(); i-- > 0;)
    if (Ref<FoodGameObject> food = activeFood_[i]->Object; food && food.Get() != keep)
      TrayController::Instance()->AbsorbFood(*food);
}

void FoodController::ReleaseAllActiveFood(bool forget) {
  for (const Food& food : activeFood_)
    if (food->Object && food->Object->Dragging()) food->Object->Drag().ReleaseTouch(forget);
}

void FoodController::PutAway(const Food& food, bool intoTray) {
  if (intoTray) return TrayController::Instance()->AbsorbFood(*food->Object);
  MakeFoodFallDown(*food->Object);
}

// Of the newest foods so many stay whole. The very first one is left alone.
void FoodController::LimitOrigins(int most) {
  const ToolRootController& tool = *ToolRootController::Instance();
  Foods old;
  // Here each active entry counts by itself: with five entries and a limit of three, the two at
  // the front of the list go.
  if (tool.CountFoodOriginsPerSeparate()) {
    int count = static_cast<int>(activeFood_.size()) - most;
    if (count > 0) old.assign(activeFood_.begin(), activeFood_.begin() + count);
  } else {
    std::set<int> origins;
    // Runs from the newest down to index 1, so index 0 is never looked at. With origins 1, 2, 2,
    // 3, 4 and a limit of two, 4 and 3 are kept, both pieces of 2 go, and 1 stays untouched. More
    // pieces of a kept origin stay too.
    for (size_t i = activeFood_.size(); i-- > 1;) {
      int origin = activeFood_[i]->OriginInstanceID;
      if (static_cast<int>(origins.size()) < most || origins.contains(origin))
        origins.insert(origin);
      else
        old.push_back(activeFood_[i]);
    }
  }
  // Collected first and put away afterwards, because putting away changes activeFood_.
  for (const Food& food : old)
    if (food->Object) PutAway(food, tool.AbsorbExtraFoodPieces);
}

// Joined pieces count half.
int FoodController::ComputeTotalFood() const {
  int total = 0;
  // The half is rounded up, so one piece counts 1, two count 1 and three count 2. Entries without
  // an object count nothing.
  for (const Food& food : activeFood_)
    if (food->Object) total += (food->RootCountInstances() + 1) / 2;
  return total;
}

// The oldest goes first; where it falls, with all its pieces.
void FoodController::CheckMaxFood() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  if (!tool) return;
  int most = VeziraZizizur::Current().MaxFoodAmount;
  // The tool's own limit on origins matters only where it is tighter than the general one.
  if (tool->MaxFoodOriginsOnTool() < most) LimitOrigins(tool->MaxFoodOriginsOnTool());
  // Each round must lower the total, so whatever PutAway does has to take the food out of
  // activeFood_. The tray takes one entry per round, while falling takes the whole origin.
  while (ComputeTotalFood() > most) {
    if (tool->AbsorbExtraFoodPieces) {
      PutAway(activeFood_[0], true);
      continue;
    }
    int origin = activeFood_[0]->OriginInstanceID;
    // A copy, since falling food erases itself from activeFood_ during the loop.
    for (const Food& food : Foods(activeFood_))
      if (food->OriginInstanceID == origin) PutAway(food, false);
  }
}

void FoodController::CheckMaxSlices(const Food& piece) {
  // Starts at one for the new piece, which the loop skips. With MaxSlices at 4 and six pieces, the
  // new one and the three frontmost others stay and two fall, unless one of them is at index 0,
  // which is not examined.
  int count = 1;
  Foods old;
  for (size_t i = activeFood_.size(); i-- > 1;) {
    const Food& food = activeFood_[i];
    if (food == piece || food->OriginInstanceID != piece->OriginInstanceID || !food->Object) continue;
    if (++count > VeziraZizizur::Current().MaxSlices) old.push_back(food);
  }
  for (const Food& food : old) PutAway(food, false);
}

void FoodController::MoveToLiquidFood(const Food& food) {
  std::erase(toolFood_, food);
  // Food that is liquid already was turned once and isn't turned again, but it has left toolFood_
  // in either case, so it won't return to the table.
  if (Has(liquidFood, food)) return;
  food->MakeLiquid();
  liquidFood.push_back(food);
}

// --- Questions

Ref<FoodGameObject> FoodController::GetRandomActiveFood() const {
  // The answer can be null even when food is active, if the entry drawn has no object.
  if (activeFood_.empty()) return nullptr;
  return activeFood_[static_cast<size_t>(Random::Range(0, static_cast<int>(activeFood_.size()) - 1))]->Object;
}

Ref<FoodGameObject> FoodController::HitTestLine(Vector2 from, Vector2 to) const {
  for (size_t i = activeFood_.size(); i-- > 0;) {
    Ref<FoodGameObject> food = activeFood_[i]->Object;
    if (food && !food->IsFloating() && food->IsMet(from, to)) return food;
  }
  return nullptr;
}

// The first match from the top wins, even when food further down is nearer to the point.
Ref<FoodGameObject> FoodController::HitTestPoint(Vector2 at) const {
  for (size_t i = activeFood_.size(); i-- > 0;) {
    Ref<FoodGameObject> food = activeFood_[i]->Object;
    if (food && food->Eatable() && food->DistanceTo(at) <= fingerSize) return food;
  }
  return nullptr;
}

bool FoodController::CanCombine(const FoodGameObject& a, const FoodGameObject& b) {
  return a.Instance->RootCountInstances() + b.Instance->RootCountInstances() <=
         VeziraZizizur::Current().MaxCombinedFood;
}

void FoodController::AttachFoodToFood(FoodInstance& receiverFood, FoodInstance& attachedFood,
                                      Vector2 position, float angle) {
  receiverFood.AttachFood(attachedFood, Vector3(position), angle);
}

bool FoodController::CheckFoodOverlap(const FoodGameObject& a, const FoodGameObject& b) {
  return B2D::TestOverLap(a.Body().Handle(), b.Body().Handle());
}

// The topmost comes first, and FoodDrag relies on this order when it picks a partner.
std::vector<Ref<FoodGameObject>> FoodController::Overlapping(const FoodGameObject& food) const {
  std::vector<Ref<FoodGameObject>> found;
  for (size_t i = activeFood_.size(); i-- > 0;) {
    Ref<FoodGameObject> other = activeFood_[i]->Object;
    if (other && other.Get() != &food && other->Eatable() && CheckFoodOverlap(*other, food))
      found.push_back(other);
  }
  return found;
}

void FoodController::MoveToFront(const Food& food) {
  // Food that isn't active is not added. The new place shows once OnLateFrame hands out the
  // orders.
  if (std::erase(activeFood_, food)) activeFood_.push_back(food);
}

void FoodController::OnLateFrame() {
  constexpr int kFirst = 100;
  constexpr double kWindow = 0.3;  // seconds
  // Both records are dropped together once the window is over, so the limits in OnCollisionBegin
  // start afresh for all bodies.
  if (Time::Now() - playSoundsTime_ > kWindow) {
    playSoundsTime_ = Time::Now();
    playedSounds_.clear();
    indexSoundTypes_.clear();
  }
  // Each food gets a block of kOrders, so the layers of two foods don't mix. The third one starts
  // at 100 plus twice kOrders.
  for (size_t i = 0; i < activeFood_.size(); ++i)
    if (activeFood_[i]->Object)
      activeFood_[i]->Object->SetOrder(kFirst + static_cast<int>(i) * FoodView::kOrders);
}

// --- Fingers

bool FoodController::IsOnButton(const STTouch& touch) {
  Ref<EventSystem> events = EventSystem::Current();
  return events && events->IsPointerOverObject(touch.Index);
}

bool FoodController::IsFresh(const STTouch& touch) {
  return touch.State == STTouchState::Press && !touch.Used && !IsOnButton(touch);
}

FoodGameObject* FoodController::FoodOf(const STTouch& touch) {
  // A touch can still point at food that has let go of it, so the food is asked whether it is
  // being dragged.
  Ref<FoodGameObject> food = touch.UserData.As<FoodGameObject>();
  return food && food->Dragging() ? food.Get() : nullptr;
}

void FoodController::OnTouch(const TouchList& touches) {
  // Comes first: food whose finger vanished would otherwise take a new press for the second finger
  // of a pinch.
  ReleaseForgottenFood(touches);
  Ref<ToolRootController> tool = ToolRootController::Instance();
  for (STTouch* touch : touches) {
    if (IsFresh(*touch) && tool && tool->AllowFoodDrag)
      if (Ref<FoodGameObject> food = HitTestPoint(FingerOf(*touch))) food->Drag().OnTouchPress(*touch);
    // Asks neither for a tool nor for AllowFoodDrag, so food can still be let go after dragging
    // was switched off.
    if (FoodGameObject* held = FoodOf(*touch); held && touch->Ended()) held->Drag().OnTouchRelease();
  }
}

// Touches can be withdrawn without being lifted.
void FoodController::ReleaseForgottenFood(const TouchList& touches) {
  for (FoodGameObject* food : FoodGameObject::Instances())
    if (food->Dragging() && std::none_of(touches.begin(), touches.end(), [&](const STTouch* touch) {
          return touch->UserData.Target() == food;
        }))
      food->ReleaseTouch();
}

// --- What food hits

// Food meets all other kinds; whether it meets food is up to the tool.
void FoodController::OnContactFilter(FixtureHandle a, FixtureHandle b, bool& answer) {
  // Bodies with equal user data pass through each other. The answer is overwritten, whatever it
  // was before.
  answer = B2D::GetUserData(B2D::GetBody(a)) != B2D::GetUserData(B2D::GetBody(b));
}

// In the middle of a step: what follows from it waits for the frame.
void FoodController::OnCollisionBegin(int, int otherIndex, const B2DCollisionData& data) {
  constexpr int maxTypeSounds = 3;
  // Within a window a body is heard once per kind, and a kind three times over all bodies. If five
  // foods land on a plate together, three hits are kept. What is dropped here also causes no
  // squash and no OnFoodCollision.
  std::vector<int>& heard = playedSounds_[data.thisBody.slot];
  if (std::find(heard.begin(), heard.end(), otherIndex) != heard.end()) return;
  heard.push_back(otherIndex);
  if (++indexSoundTypes_[otherIndex] > maxTypeSounds) return;
  // The speed is taken now, because the body may move differently by the time OnFrame handles the
  // hit.
  hits_.push_back({data.thisBody, otherIndex, B2D::GetLinearVelocity(data.thisBody)});
}

void FoodController::OnFrame() {
  for (const Hit& hit : std::exchange(hits_, {})) Sound(hit);
}

void FoodController::Sound(const Hit& hit) {
  constexpr float kHeard = 1.25f, kLoudest = 5;
  // The food is looked up again by its body, as it may have left activeFood_ since the hit. Such
  // hits are dropped.
  auto found = std::find_if(activeFood_.begin(), activeFood_.end(), [&](const Food& food) {
    return food->Object && food->Object->Body().Handle() == hit.body;
  });
  if (found == activeFood_.end() || (*found)->Object->IsFloating()) return;
  Ref<FoodGameObject> food = (*found)->Object;
  // The volume grows evenly above kHeard: speed 1.25 gives 0, 3.75 gives 0.5, and 6.25 or more
  // gives 1.
  float speed = hit.speed.Length(), volume = Clamp01((speed - kHeard) / kLoudest),
        soft = food->Instance->OriginBlueprint->Squishiness;
  if (speed <= kHeard) return;
  food->Squash(std::min(7.f, speed));
  // A container makes no sound, but the squash above and the event below still happen.
  if (hit.other != FoodBody::kContainer) {
    if (hit.other == FoodBody::kWall) Play(&GameAudioHub::FoodHitWall, volume);
    if (hit.other == FoodBody::kPlate) Play(&GameAudioHub::FoodHitPlate, volume);
    if (hit.other == FoodBody::kMetal) Play(&GameAudioHub::FoodHitMetal, volume);
    // The softness sound is added to that of the surface. Squishiness 0.75 plays FoodCut at 0.15,
    // 0.25 plays FoodRoughness at 0.05, and 0 plays neither.
    if (soft > 0.5f)
      Play(&GameAudioHub::FoodCut, 0.1f + 0.1f * std::min((soft - 0.5f) * 2, 1.f));
    else if (soft > 0)
      Play(&GameAudioHub::FoodRoughness, 0.1f * std::min(2 * soft, 1.f));
  }
  OnFoodCollision(food.Get(), hit.other, hit.speed);
}

}  // namespace Simmerly
