#include "modules/Simmerly/kitchen/FridgeController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/kitchen/GUIController.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/GameController.h"
#include "modules/Simmerly/kitchen/ShelfController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tools/DrinkingGlass.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr int kFoodOrder = 410, kHeldOrder = 650;
static constexpr float kShown = 1.2f;  // how large food is in its slot

// --- A piece in its slot

Ref<FridgeFood> FridgeFood::Create(const Ref<FoodBlueprint>& blueprint, FridgeFoodSpawner& slot) {
  Ref<FridgeFood> food = SceneObject::Create("FridgeFood", &slot.Owner())->Add<FridgeFood>();
  food->slot_ = &slot;
  food->food_ = FoodController::Instance()->CreateFoodInstance(blueprint);
  food->view_ = FoodView::Create(food->food_, &food->Owner());
  food->view_->SetOrder(kFoodOrder);
  food->Owner().SetLocalScale(0);
  return food;
}

void FridgeFood::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FridgeFood::OnTouch}, TouchPriority::SHELVES_FOOD);
}

void FridgeFood::Press(STTouch& touch) {
  touch.Used = true;
  touch_ = &touch;
  tapTime = Time::Now();
  orgTouchPos = finger_ = FoodController::FingerOf(touch);
  full_ = false;
  view_->Squash(3);
}

void FridgeFood::OnTouch(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) Release();
  for (STTouch* touch : touches) {
    Vector2 away = FoodController::FingerOf(*touch) - slot_->Owner().Position().XY();
    if (!touch_ && FridgeController::Instance()->IsWideOpen() && FoodController::IsFresh(*touch) &&
        std::abs(away.x) < 0.65f && std::abs(away.y) < 0.7f)
      Press(*touch);
    if (touch_.Target() != touch) continue;
    velocity_ = (FoodController::FingerOf(*touch) - finger_) / std::max(Time::DeltaTime(), 0.001f);
    finger_ = FoodController::FingerOf(*touch);
    if (touch->Ended()) {
      if (touch->State == STTouchState::Release && IsThrown()) return SpawnFood(nullptr, {});
      return Release();
    }
    full_ ? Lift() : Decide();
    if (!touch_) return;
  }
}

bool FridgeFood::IsThrown() const {
  Vector2 way = finger_ - orgTouchPos;
  return (Time::Now() - tapTime < 0.2 && way.Length() < 0.6f) ||
         (std::abs(way.x) > 0.5f && std::abs(way.y) < 1);
}

// Up and down scrolls; to the side, or after a while, it is lifted out.
void FridgeFood::Decide() {
  Vector2 way = finger_ - orgTouchPos;
  if (std::abs(way.y) > 0.12f && std::abs(way.x) * 2 < std::abs(way.y)) {
    STTouch& touch = *touch_;
    Release();
    return FridgeController::Instance()->TakeDrag(touch);
  }
  if (std::abs(way.x) < 0.25f && Time::Now() - tapTime < 0.2) return;
  full_ = true;
  Play(&GameAudioHub::PickupFoodFromTrayPlate);
}

void FridgeFood::Lift() {
  if (finger_.x > FridgeController::Instance()->Edge()) SpawnFood(touch_.Get(), {});
}

void FridgeFood::Release() {
  touch_ = nullptr;
  full_ = false;
}

// Onto the table, or into the finger.
void FridgeFood::SpawnFood(STTouch* touch, Vector2 velocity) {
  Ref<FoodController> foods = FoodController::Instance();
  Vector2 from = Owner().Position().XY();
  if (!touch) from.x = std::max(from.x, FridgeController::Instance()->Edge() - 0.6f);
  Ref<FoodGameObject> food = foods->CreateFood(food_, touch, from);
  if (!touch) {
    food->Push(Vector2(Random::Range(2.f, 4.f), Random::Range(3.f, 6.f)) + velocity);
    FridgeController::Instance()->IsClosed = true;
    Play(&GameAudioHub::PickupFoodFromTrayPlate);
  }
  foods->SelectFood(food_);
  slot_->activeFood = nullptr;
  if (CharacterController::Instance()) CharacterController::Instance()->ReactToSpawnFood(food);
  Destroy(&Owner());
}

void FridgeFood::OnFrame() {
  float dt = Time::DeltaTime();
  Rect whole = food_->RootAABB();
  float size = std::max(whole.width, whole.height);
  scale_ = Lerp(scale_, full_ ? 1 : kShown / size, 8 * dt);
  Owner().SetLocalScale(scale_);
  Vector2 middle = whole.Center() * scale_, home = slot_->Owner().Position().XY();
  Vector2 target = (full_ ? finger_ + Vector2(0, 0.25f) : home) - middle;
  Owner().SetPosition(Lerp(Owner().Position(), Vector3(target), (full_ ? 22.f : 20.f) * dt));
  view_->SetOrder(full_ ? kHeldOrder : kFoodOrder);
  bool isAway = Distance(Owner().Position().XY() + middle, home) > 0.15f;
  if (wasAway_ && !isAway && !full_) Play(&GameAudioHub::FridgePutBackFood);
  wasAway_ = isAway && (wasAway_ || full_);
}

// --- A slot

void FridgeFoodSpawner::OnStart() {
  SpawnFood();
  FridgeController::Instance()->OnFrigdeClosed.Add(this, &FridgeFoodSpawner::SpawnFood);
}

void FridgeFoodSpawner::SpawnFood() {
  if (!activeFood) activeFood = FridgeFood::Create(blueprint, *this);
}

// --- The cabinet

void FridgeController::Fields(FieldVisitor& f) {
  f("DoorTransform", DoorTransform), f("FoodSpawnerRoot", FoodSpawnerRoot),
      f("VegFoodSpawnerRoot", VegFoodSpawnerRoot), f("SlideOutDist", SlideOutDist),
      f("MaxScrollY", MaxScrollY), f("CameraScroll", CameraScroll), f("AutoOpenDelay", AutoOpenDelay),
      f("FirstAutoOpenDelay", FirstAutoOpenDelay);
}

void FridgeController::OnCreate() {
  bool isVegetarian = Preferences::GetInt("simmerly_vegetarian_mode", 0) != 0;
  FoodSpawnerRoot->SetActive(!isVegetarian);
  VegFoodSpawnerRoot->SetActive(isVegetarian);
}

void FridgeController::OnStart() {
  constexpr float kHandle = 0.85f;  // is always seen
  closedX = GameCamera::Instance()->View().x + kHandle;
  minY = Owner().Position().y;
  float stored = GameController::Instance()->StoredYOffset;
  fridgeTargetY = minY + (stored == -1 ? 0 : stored);
  Owner().SetPosition({closedX, fridgeTargetY});
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FridgeController::OnTouch}, TouchPriority::SHELVES);
  TrayController::Instance()->OnTrayOpen.Add(this, &FridgeController::QuickClose);
  ShelfController::Instance()->OnShelfOpen.Add(this, &FridgeController::OnShelfOpen);
}

void FridgeController::OnDestroy() {
  if (GameController::Instance()) GameController::Instance()->StoredYOffset = fridgeTargetY - minY;
}

void FridgeController::QuickClose() {
  touch_ = nullptr;
  IsClosed = true;
  for (const Ref<FridgeFood>& food : GetAllBelow<FridgeFood>()) food->Release();
}

bool FridgeController::Hits(const STTouch& touch) const { return FoodController::FingerOf(touch).x < Edge(); }

void FridgeController::Take(STTouch& touch, Drag drag) {
  touch.Used = true;
  touch_ = &touch;
  touchOrgPos = finger_ = FoodController::FingerOf(touch);
  orgPos = Owner().Position().XY();
  tapTimer = 0;
  drag_ = drag;
}

void FridgeController::TakeDrag(STTouch& touch) {
  if (!touch_) Take(touch, Drag::Scroll);
}

void FridgeController::OnTouch(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    if (!IsClosed && touch->State == STTouchState::Press && !Hits(*touch) &&
        !FoodController::IsOnButton(*touch))
      QuickClose();
    if (!touch_ && FoodController::IsFresh(*touch) && Hits(*touch)) {
      Take(*touch, IsClosed ? Drag::Slide : Drag::Undecided);
      OnFrigdeOpen();
    }
    if (touch_.Target() != touch) continue;
    finger_ = FoodController::FingerOf(*touch);
    if (touch->Ended()) Release(*touch);
  }
}

void FridgeController::Release(const STTouch& touch) {
  touch_ = nullptr;
  if (tapTimer < 0.2f && touch.State == STTouchState::Release)
    IsClosed = !IsClosed;
  else if (drag_ == Drag::Slide)
    IsClosed = finger_.x < touchOrgPos.x;
  IsClosed ? QuickClose() : OnFrigdeOpen();
}

bool FridgeController::MayOpenByItself() const {
  Ref<CharacterController> guest = CharacterController::Instance();
  Ref<DrinkingGlass> glass = DrinkingGlass::Instance();
  return IsClosed && ShelfController::Instance()->IsClosed && TrayController::Instance()->IsClosed &&
         !GUIController::Instance()->IsFadeing() && !(glass && glass->GotDrinkOnly()) && guest &&
         guest->IsIdle();
}

// When there is nothing to eat.
void FridgeController::OpenByItself() {
  if (!MayOpenByItself()) {
    autoOpenTimer = 0;
    return;
  }
  if (FoodController::Instance()->GetActiveFood().empty() && !TrayController::Instance()->GotFood())
    autoOpenTimer += Time::DeltaTime();
  bool& hasOpened = GameController::Instance()->FridgeHasAutoOpen;
  if (autoOpenTimer < (hasOpened ? AutoOpenDelay : FirstAutoOpenDelay)) return;
  IsClosed = false;
  hasOpened = true;
  OnFrigdeOpen();
}

void FridgeController::OnFrame() {
  OpenByItself();
  Move();
  SwingDoor();
}

void FridgeController::Move() {
  float dt = Time::DeltaTime(), maxY = minY + MaxScrollY;
  Vector2 place = Owner().Position().XY(), way = finger_ - touchOrgPos;
  tapTimer += dt;
  if (touch_ && drag_ == Drag::Undecided && way.Length() > 0.06f)
    drag_ = std::abs(way.x) > std::abs(way.y) ? Drag::Slide : Drag::Scroll;
  if (touch_ && drag_ == Drag::Slide) {
    place.x = Lerp(place.x, Clamp(orgPos.x + way.x, closedX, closedX + SlideOutDist), 20 * dt);
  } else if (touch_ && drag_ == Drag::Scroll) {
    tapTimer = 1;
    fridgeTargetY = orgPos.y + way.y;
    place.y = fridgeTargetY - (fridgeTargetY - Clamp(fridgeTargetY, minY, maxY)) * 0.7f;
  } else {
    fridgeTargetY = Clamp(fridgeTargetY, minY, maxY);
    place = Lerp(place, Vector2(IsClosed ? closedX : closedX + SlideOutDist, fridgeTargetY), 10 * dt);
  }
  Owner().SetPosition(place);
}

void FridgeController::SwingDoor() {
  float slid = (Owner().Position().x - closedX) / SlideOutDist, progress = Clamp01((slid - 0.4f) / 0.55f);
  if (progress > 0.1f && lastProg <= 0.1f) Play(&GameAudioHub::FridgeOpen);
  if (progress <= 0.1f && lastProg > 0.1f) Play(&GameAudioHub::FridgeClose);
  if (progress > 0.1f) hum_.Play(&GameAudioHub::FridgeAmbiace);
  lastProg = progress;
  float width = std::cos(progress * 1.62f);
  DoorTransform->SetLocalScale({width, 1, 1});
  if (wasOpen && slid < 0.1f) OnFrigdeClosed();
  wasOpen = slid >= 0.1f;
  if (ShelfController::Instance()->IsClosed && slid > 0.01f)
    GameCamera::Instance()->MoveX(-CameraScroll * slid);
}

}  // namespace Simmerly
