#include "modules/Simmerly/food/FoodController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/ui/EventSystem.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static bool IsTable() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  return tool && tool->Type == ToolType::CharacterView;
}
static bool Has(const FoodController::Foods& foods, const FoodController::Food& food) {
  return std::find(foods.begin(), foods.end(), food) != foods.end();
}

void FoodController::Fields(FieldVisitor& f) {
  f("FoodFrontMaterial", FoodFrontMaterial), f("ShadowPicture", ShadowPicture), f("fingerSize", fingerSize),
      f("MaxTableFood", MaxTableFood), f("MaxSlicesPerFood", MaxSlicesPerFood),
      f("LiftingDelayCuttingBoard", LiftingDelayCuttingBoard);
}

void FoodController::OnStart() {
  if (Ref<ToolLoader> loader = ToolLoader::Instance()) {
    loader->OnToolWillBeDestroyed.Add(this, &FoodController::OnToolWillBeDestroyed);
    loader->OnToolDestroyed.Add(this, &FoodController::OnToolDestroyed);
  }
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FoodController::OnTouch}, TouchPriority::FOOD);
}

// --- Making food

FoodController::Food FoodController::CreateFoodInstance(const Ref<FoodBlueprint>& blueprint) {
  return FoodInstance::Create(blueprint, ++nextInstanceID);
}

float FoodController::ToolScale() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  return tool ? tool->FoodScale : 1;
}

// Between the walls and above the ground.
Vector2 FoodController::SolveSpawnPoint(const FoodInstance& food, Vector2 at, float scale) const {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  if (tool && tool->Room.width > 0) {
    float radius = std::max(food.Size().x, food.Size().y) * scale / 2;
    at.x = std::min(std::max(at.x, tool->Room.x + radius), tool->Room.XMax() - radius);
    at.y = std::max(at.y, tool->Room.y + radius);
  }
  return OnComputeFoodSpawnPosition ? OnComputeFoodSpawnPosition(food, at) : at;
}

Ref<FoodGameObject> FoodController::InstanceFoodObject(const Food& food, Vector2 position, float degrees) {
  float scale = ToolScale();
  if (OnComputeFoodSpawnScale) scale *= OnComputeFoodSpawnScale(*food, degrees);
  Ref<FoodGameObject> object =
      FoodGameObject::Create(food, SolveSpawnPoint(*food, position, scale), degrees, scale);
  activeFood.push_back(food);
  OnFoodGameObjectSpawned(object.Get());
  return object;
}

Ref<FoodGameObject> FoodController::CreateFood(const Food& food, STTouch* touch, Vector2 position,
                                               float degrees) {
  (IsTable() ? tableFood : toolFood).push_back(food);
  Ref<FoodGameObject> object = InstanceFoodObject(food, position, degrees);
  if (touch) GiveTouch(*touch, *object);
  CheckMaxFood();
  return object;
}

void FoodController::AddPiece(const Ref<FoodGameObject>& piece, const FoodGameObject& of) {
  Foods& home = Has(tableFood, of.Instance) ? tableFood : toolFood;
  home.push_back(piece->Instance);
  activeFood.push_back(piece->Instance);
  CheckMaxSlices(piece->Instance);
}

// --- Taking it along

void FoodController::SelectFood(const Food& food) {
  selectedFood.clear();
  AddSelectFood(food);
}

void FoodController::AddSelectFood(const Food& food) {
  for (const Food& other : activeFood)
    if (other->OriginInstanceID == food->OriginInstanceID && !Has(selectedFood, other))
      selectedFood.push_back(other);
}

void FoodController::AddSelectAllTouchedFood() {
  for (const Food& food : Foods(activeFood))
    if (food->Object && food->Object->Dragging()) AddSelectFood(food);
}

void FoodController::ForceSelectFood() {
  if (selectedFood.empty() && !activeFood.empty()) SelectFood(activeFood[0]);
}

void FoodController::RemoveSelectedFoodFromTable() {
  for (const Food& food : selectedFood) std::erase(tableFood, food);
}

void FoodController::RestoreSelected(Delegate<Vector2(int, int)> place) {
  Foods chosen = std::exchange(selectedFood, {});
  for (size_t i = 0; i < chosen.size(); ++i) {
    toolFood.push_back(chosen[i]);
    InstanceFoodObject(chosen[i], place(static_cast<int>(i), static_cast<int>(chosen.size())),
                       Random::Range(-30.f, 30.f))
        ->Drop(1.2f + 0.2f * static_cast<float>(i));
  }
  CheckMaxFood();
}

void FoodController::RestoreSelectedFoodToToolCircular(Vector2 centre, float radius) {
  RestoreSelected([=](int, int) {
    return centre + Vector2(Random::Range(-radius, radius), Random::Range(-radius, radius));
  });
}

static Vector2 OnLine(Vector2 centre, Vector2 line, int i, int count) {
  float spread = Clamp01(static_cast<float>(count) / 10);
  return centre + line * (spread * ((static_cast<float>(i) + 0.5f) / static_cast<float>(count) - 0.5f));
}

void FoodController::RestoreSelectedFoodToToolLinear(Vector2 centre, Vector2 line) {
  RestoreSelected([=](int i, int count) { return OnLine(centre, line, i, count); });
}

void FoodController::RestoreToolFoodToTable(Vector2 centre, Vector2 line) {
  for (const Food& food : tableFood) InstanceFoodObject(food, food->ObjectPosition, food->ObjectRotation);
  Foods back = std::exchange(toolFood, {});
  size_t cooked = back.size();
  for (const Food& food : std::exchange(cachedFood, {})) back.push_back(food);
  for (size_t i = 0; i < back.size(); ++i) {
    tableFood.push_back(back[i]);
    Ref<FoodGameObject> object =
        InstanceFoodObject(back[i], OnLine(centre, line, static_cast<int>(i), static_cast<int>(back.size())),
                           Random::Range(-35.f, 35.f));
    SelectFood(back[i]);
    if (i < cooked && CharacterController::Instance())
      CharacterController::Instance()->ReactToSpawnFoodDelayed(object);
  }
  CheckMaxFood();
}

void FoodController::OnToolWillBeDestroyed() {
  if (!IsTable()) return;
  for (const Food& food : tableFood) {
    if (!food->Object) continue;
    food->ObjectPosition = food->Object->Owner().Position().XY();
    food->ObjectRotation = food->Object->Owner().EulerAngles().z;
  }
}

void FoodController::OnToolDestroyed() {
  for (FoodGameObject* food : std::vector<FoodGameObject*>(FoodGameObject::Instances()))
    Destroy(&food->Owner());
  activeFood.clear();
}

// --- Taking it away

void FoodController::Forget(const Food& food) {
  for (Foods* list : {&activeFood, &tableFood, &toolFood, &selectedFood, &cachedFood})
    std::erase(*list, food);
}

void FoodController::DestroyFoodGameObject(FoodGameObject& food) {
  Food instance = food.Instance;
  Forget(instance);
  instance->Object = nullptr;
  Destroy(&food.Owner());
  OnFoodGameObjectDestroyed(instance.Get());
}

void FoodController::SendAllFoodToTray(const FoodGameObject* keep) {
  for (const Food& food : Foods(activeFood))
    if (food->Object && food->Object.Get() != keep) TrayController::Instance()->AbsorbFood(*food->Object);
}

void FoodController::ReleaseAllActiveFood() {
  for (const Food& food : activeFood)
    if (food->Object) food->Object->ReleaseTouch();
}

// The oldest goes first.
void FoodController::CheckMaxFood() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Ref<TrayController> tray = TrayController::Instance();
  while (activeFood.size() > MaxTableFood) {
    Food oldest = activeFood[0];
    std::erase(activeFood, oldest);
    if (tool && tool->AbsorbExtraFoodPieces && tray && !IsTable())
      tray->AbsorbFood(*oldest->Object);
    else {
      Forget(oldest);
      oldest->Object->FallDown();
    }
  }
}

void FoodController::CheckMaxSlices(const Food& piece) {
  Foods slices;
  for (const Food& food : activeFood)
    if (food->OriginInstanceID == piece->OriginInstanceID) slices.push_back(food);
  for (size_t i = 0; i + MaxSlicesPerFood < slices.size(); ++i) {
    Forget(slices[i]);
    slices[i]->Object->FallDown();
  }
}

void FoodController::MoveToLiquidFood(const Food& food) {
  std::erase(toolFood, food);
  if (Has(liquidFood, food)) return;
  food->MakeLiquid();
  liquidFood.push_back(food);
}

bool FoodController::TakeKnock() {
  constexpr double kWindow = 0.3;
  constexpr int maxTypeSounds = 3;
  if (Time::Now() - soundWindow_ > kWindow) {
    soundWindow_ = Time::Now();
    knocks_ = 0;
  }
  return ++knocks_ <= maxTypeSounds;
}

// --- Questions

Ref<FoodGameObject> FoodController::GetRandomActiveFood() const {
  if (activeFood.empty()) return nullptr;
  return activeFood[static_cast<size_t>(Random::Range(0, static_cast<int>(activeFood.size())))]->Object;
}

Ref<FoodGameObject> FoodController::HitTestLine(Vector2 from, Vector2 to) const {
  constexpr int kSteps = 30;
  for (size_t i = activeFood.size(); i-- > 0;) {
    Ref<FoodGameObject> food = activeFood[i]->Object;
    if (!food || food->IsFloating()) continue;
    for (int step = 0; step <= kSteps; ++step)
      if (food->Covers(Lerp(from, to, static_cast<float>(step) / kSteps), true)) return food;
  }
  return nullptr;
}

Ref<FoodGameObject> FoodController::HitTestPoint(Vector2 at) const {
  Ref<FoodGameObject> nearest;
  float distance = fingerSize;
  for (size_t i = activeFood.size(); i-- > 0;) {
    Ref<FoodGameObject> food = activeFood[i]->Object;
    if (!food || !food->Eatable()) continue;
    if (food->Covers(at)) return food;
    float away = Distance(food->GetCenterInWorld(), at);
    if (away < distance) {
      distance = away;
      nearest = food;
    }
  }
  return nearest;
}

void FoodController::MoveToFront(const Food& food) {
  if (std::erase(activeFood, food)) activeFood.push_back(food);
}

void FoodController::OnLateFrame() {
  constexpr int kFirst = 100;
  for (size_t i = 0; i < activeFood.size(); ++i)
    if (activeFood[i]->Object)
      activeFood[i]->Object->SetOrder(kFirst + static_cast<int>(i) * FoodView::kOrders);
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
  Ref<FoodGameObject> food = touch.UserData.As<FoodGameObject>();
  return food && food->Dragging() ? food.Get() : nullptr;
}

void FoodController::GiveTouch(STTouch& touch, FoodGameObject& food) {
  touch.Used = true;
  touch.UserData = &food;
  food.TakeTouch(touch);
  SelectFood(food.Instance);
  MoveToFront(food.Instance);
  Play(&GameAudioHub::FoodSelectPop);
}

void FoodController::OnTouch(const TouchList& touches) {
  ReleaseForgottenFood(touches);
  Ref<ToolRootController> tool = ToolRootController::Instance();
  for (STTouch* touch : touches) {
    if (IsFresh(*touch) && (!tool || tool->AllowFoodDrag))
      if (Ref<FoodGameObject> food = HitTestPoint(FingerOf(*touch)); food && !food->Dragging())
        GiveTouch(*touch, *food);
    FoodGameObject* held = FoodOf(*touch);
    if (!held) continue;
    if (!held->Lifted() && Time::Now() - touch->StartTime >= LiftingDelay) held->Lift(FingerOf(*touch));
    held->MoveTouch(FingerOf(*touch));
    FeedPatiently(*held);
    if (!touch->Ended()) continue;
    held->ReleaseTouch();
    if (Ref<CharacterController> guest = CharacterController::Instance()) guest->Eat(*held);
  }
}

// Who holds food at an open mouth for long needn't let it go.
void FoodController::FeedPatiently(FoodGameObject& food) {
  constexpr double kPatience = 3;  // seconds
  Ref<CharacterController> guest = CharacterController::Instance();
  if (!guest || !guest->AnticipateEating(food)) {
    firstAnticipateTime = 0;
  } else if (firstAnticipateTime == 0) {
    firstAnticipateTime = Time::Now();
  } else if (Time::Now() - firstAnticipateTime > kPatience) {
    guest->Eat(food);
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

}  // namespace Simmerly
