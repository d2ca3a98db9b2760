/*
 * Runs a cabinet that slides in from the side, scrolls up and down and has a piece of food in each
 * slot. The cabinet and its food can follow the same finger: the food decides from the finger's
 * way whether it scrolls, comes along or is thrown, and hands scrolling over to the cabinet or
 * takes it back. Food that leaves becomes food of the kitchen, and its slot is filled again when
 * the fridge has closed. Each frame the cabinet may open by itself, then moves, and then swings
 * its door by how far it has slid out.
 */
#include "modules/Simmerly/kitchen/FridgeController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/device/Screen.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/game/GameController.h"
#include "modules/Simmerly/guests/CharacterController.h"
#include "modules/Simmerly/gui/GUIController.h"
#include "modules/Simmerly/kitchen/ShelfController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tools/DrinkingGlass.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr int kFoodOrder = 410, kHeldOrder = 650;
static constexpr float kShown = 1.2f;      // how large food is in its slot
static constexpr float kLongPress = 0.2f;  // seconds

// --- A piece in its slot

Ref<FridgeFood> FridgeFood::Create(const Ref<FoodBlueprint>& blueprint, FridgeFoodSpawner& slot) {
  Ref<FridgeFood> food = SceneObject::Create("FridgeFood", &slot.Owner())->Add<FridgeFood>();
  food->slot_ = &slot;
  food->food_ = FoodController::Instance()->CreateFoodInstance(blueprint);
  food->view_ = FoodView::Create(food->food_, &food->Owner());
  food->view_->SetOrder(kFoodOrder);
  // Starts at nothing and grows to its size in OnFrame.
  food->Owner().SetLocalScale(0);
  food->Owner().SetLocalEulerAngles({0, 0, blueprint->FridgeAngle});
  return food;
}

void FridgeFood::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FridgeFood::OnTouch}, TouchPriority::SHELVES_FOOD);
}

void FridgeFood::Press(STTouch& touch) {
  // Marks the touch as taken for those who look at it after this.
  touch.Used = true;
  touch_ = &touch;
  tapTime_ = Time::Now();
  orgTouchPos_ = finger_ = FoodController::FingerOf(touch);
  // It may still become a long press; moving up or down ends that in Hold.
  longPressing_ = true;
  view_->Squash(3);
}

void FridgeFood::OnTouch(const TouchList& touches) {
  // True without a touch as well, when Release only clears what is clear already.
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) Release();
  for (STTouch* touch : touches) {
    // The finger must be in a box of 1.3 by 1.4 around the slot, wherever the food itself is just
    // now.
    Vector2 away = FoodController::FingerOf(*touch) - slot_->Owner().Position().XY();
    if (!touch_ && FridgeController::Instance()->IsWideOpen() && FoodController::IsFresh(*touch) &&
        std::abs(away.x) < 0.65f && std::abs(away.y) < 0.7f)
      return Press(*touch);
    if (touch_.Target() != touch) continue;
    finger_ = FoodController::FingerOf(*touch);
    // Asked before Ended, since a throw is a release too and would otherwise just send the food
    // home.
    if (touch->State == STTouchState::Release && IsThrown()) return Throw();
    return touch->Ended() ? Release() : Hold();
  }
}

// Off to the side it comes along, and once it has left the fridge.
void FridgeFood::Hold() {
  constexpr float kUp = 0.125f, kAside = 0.25f;
  Vector2 way = finger_ - orgTouchPos_;
  // While it may be a long press, a way of more than 0.25 to the side is enough to pull the food
  // out. Once the finger has gone up or down, it has to pass the fridge's edge first.
  if (longPressing_) {
    if (std::abs(way.y) > kUp) longPressing_ = false;
    if (std::abs(way.x) > kAside) SetFullDrag();
  } else if (finger_.x > FridgeController::Instance()->Edge()) {
    SetFullDrag();
    FridgeController::Instance()->LoseScrollTouch();
  }
}

void FridgeFood::SetFullDrag() {
  longPressing_ = false;
  // Already in the finger: the sound and the starting values below belong to the first time only.
  if (std::exchange(full_, true)) return;
  Play(&GameAudioHub::PickupFoodFromTrayPlate);
  // Lets GoHome play its sound once when the food is put back.
  wasAway_ = true;
  lastP_ = Owner().Position().XY();
  // The finger's place now, so that the first speed isn't measured from an old one.
  prevPos_ = finger_ + Vector2(0, FoodController::Instance()->liftOffset);
}

bool FridgeFood::IsThrown() const {
  // Two ways to throw: a tap under 0.2 seconds that stays within 0.625, or a swipe at any speed.
  // Let go 0.6 aside and 0.4 up, it flies even after two seconds.
  Vector2 way = finger_ - orgTouchPos_;
  return (Time::Now() - tapTime_ < kLongPress && way.Length() < 0.625f) ||
         (std::abs(way.x) > 0.5f && std::abs(way.y) < 1);
}

void FridgeFood::Throw() {
  constexpr float kSpeed = 2.5f;
  // Both parts are positive, so it flies up and to the right, out of the fridge. Normalized, the
  // speed is the same for each direction.
  Vector2 way(Random::Range(0.2f, 1.f), Random::Range(0.5f, 1.f));
  SpawnFood(nullptr, way.Normalized() * kSpeed);
  FridgeController::Instance()->IsClosed = true;
}

void FridgeFood::Release() {
  // Without full_ the next frame leads it back to its slot.
  touch_ = nullptr;
  full_ = longPressing_ = false;
}

// Onto the table, or into the finger.
void FridgeFood::SpawnFood(STTouch* touch, Vector2 velocity) {
  Ref<FoodController> foods = FoodController::Instance();
  // The same food instance goes on in the kitchen, from the place and angle it has here. With a
  // touch it stays in the finger.
  Ref<FoodGameObject> food =
      foods->CreateFood(food_, touch, Owner().Position().XY(), Owner().EulerAngles().z);
  foods->SelectFood(food_);
  food->Push(velocity);
  // The slot is free now, but is filled only when the fridge has closed.
  slot_->activeFood = nullptr;
  if (CharacterController::Instance()) CharacterController::Instance()->ReactToSpawnFood(food);
  Destroy(&Owner());
}

void FridgeFood::OnFrame() {
  float dt = Time::DeltaTime();
  Rect whole = food_->RootAABB();
  // In the slot the longer side is brought to kShown, so a food of 2 by 1 is scaled to 0.6. In the
  // finger it has its full size.
  scale_ = Lerp(scale_, full_ ? 1 : kShown / std::max(whole.width, whole.height), Clamp01(8 * dt));
  Owner().SetLocalScale(scale_);
  // From the owner's origin to the middle of the food as it is turned and scaled. It is taken off
  // the targets, so that the middle and not the origin arrives there.
  Vector2 middle = (Owner().LocalRotation() * Vector3(whole.Center() * scale_)).XY();
  view_->SetOrder(full_ ? kHeldOrder : kFoodOrder);
  // Before the move, so it measures what the last frame's move did.
  Stretch();
  full_ ? FollowFinger(middle) : GoHome(middle);
}

// Up and down scrolls. Held for a while without moving, it comes along.
void FridgeFood::GoHome(Vector2 middle) {
  constexpr float kNear = 0.05f;
  Vector2 way = finger_ - orgTouchPos_, home = slot_->Owner().Position().XY() - middle;
  // More than twice as far up or down as aside, the touch scrolls: 0.3 up and 0.1 aside does. The
  // food keeps the touch too and can still be pulled out.
  if (touch_ && std::abs(way.x) * 2 < std::abs(way.y)) FridgeController::Instance()->TakeDrag(*touch_);
  if (longPressing_ && Time::Now() - tapTime_ > kLongPress) {
    // The cabinet must let go first, or it would scroll along with the food.
    FridgeController::Instance()->LoseScrollTouch();
    SetFullDrag();
  }
  Owner().SetPosition(Lerp(Owner().Position(), Vector3(home), Clamp01(20 * Time::DeltaTime())));
  // Only food that was taken out makes the sound, and only once.
  if (wasAway_ && Distance(Owner().Position().XY(), home) < kNear) {
    wasAway_ = false;
    Play(&GameAudioHub::FridgePutBackFood);
  }
}

void FridgeFood::FollowFinger(Vector2 middle) {
  constexpr float kThrown = 800;
  float dt = Time::DeltaTime();
  Vector2 to = finger_ + Vector2(0, FoodController::Instance()->liftOffset);
  Owner().SetPosition(Lerp(Owner().Position(), Vector3(to - middle), Clamp01(10 * dt)));
  Vector2 velocity = (to - std::exchange(prevPos_, to)) * (dt * kThrown);
  // Past the edge it becomes kitchen food. The touch is taken out of touch_ and passed on, so the
  // finger keeps holding it.
  if (Owner().Position().x + middle.x > FridgeController::Instance()->Edge())
    SpawnFood(std::exchange(touch_, nullptr).Get(), velocity);
}

// It becomes long along the way on which it speeds up.
void FridgeFood::Stretch() {
  constexpr float kStrength = 4;
  float dt = Time::DeltaTime(), most = food_->OriginBlueprint->PhysicalSquishiness;
  // All per frame: the way since the last frame, and how much that has grown.
  Vector2 place = Owner().Position().XY(), velocity = place - lastP_, faster = velocity - lastVel_;
  lastP_ = place;
  lastVel_ = velocity;
  // Tiny changes, and all those outside the finger, count as none, so the shape settles back.
  if (!full_ || faster.Length() < 0.00025f) faster = {};
  squishyDir_ = Lerp(squishyDir_, faster.Normalized(), Clamp01(10 * dt));
  // PhysicalSquishiness is the most that it gives way.
  squishyStr_ = Lerp(squishyStr_, std::min(kStrength * faster.Length(), most), Clamp01(10 * dt));
  float sum = std::abs(squishyDir_.x) + std::abs(squishyDir_.y);
  // From 1 for a way along x to -1 for one along y; a diagonal gives 0 and no stretching. Without
  // a direction the sum is 0 and must not divide.
  float longer = sum > 0 ? (2 * std::abs(squishyDir_.x) / sum - 1) * squishyStr_ : 0;
  // What one axis gains the other loses.
  squishyScale_ = Lerp(squishyScale_, Vector2(longer, -longer), Clamp01(20 * dt));
  view_->Stretch(squishyScale_);
}

// --- A slot

void FridgeFoodSpawner::OnStart() {
  SpawnFood();
  // Filled while closed, so nobody sees the new food appear.
  FridgeController::Instance()->OnFrigdeClosed.Add(this, &FridgeFoodSpawner::SpawnFood);
}

void FridgeFoodSpawner::SpawnFood() {
  // Food that is still there, or was put back, stays.
  if (!activeFood) activeFood = FridgeFood::Create(blueprint, *this);
}

// --- The cabinet

void FridgeController::Fields(FieldVisitor& f) {
  f("DoorTransform", DoorTransform), f("FoodSpawnerRoot", FoodSpawnerRoot),
      f("VegFoodSpawnerRoot", VegFoodSpawnerRoot), f("SlideOutDist", SlideOutDist),
      f("MaxScrollY", MaxScrollY), f("CameraScroll", CameraScroll), f("AutoOpenDelay", AutoOpenDelay),
      f("FirstAutoOpenDelay", FirstAutoOpenDelay), f("RubberCurve", RubberCurve),
      f("StartYOffset", StartYOffset);
}

void FridgeController::OnCreate() {
  bool isVegetarian = Preferences::GetInt("simmerly_vegetarian_mode", 0) != 0;
  // Just one of the two sets of slots is active. This comes in OnCreate, ahead of the slots' own
  // OnStart.
  FoodSpawnerRoot->SetActive(!isVegetarian);
  VegFoodSpawnerRoot->SetActive(isVegetarian);
}

void FridgeController::OnStart() {
  constexpr float kHandle = 0.85f;  // is always seen
  closedX_ = GameCamera::Instance()->View().x + kHandle;
  minY_ = Owner().Position().y;
  float stored = GameController::Instance()->StoredYOffset;
  // A stored -1 means that there is no place from before. Other values are offsets from the lowest
  // place, as OnDestroy stores them.
  fridgeTargetY_ = minY_ + (stored == -1 ? StartYOffset : stored);
  Owner().SetPosition({closedX_, fridgeTargetY_});
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FridgeController::OnTouch}, TouchPriority::SHELVES);
  TrayController::Instance()->OnTrayOpen.Add(this, &FridgeController::QuickClose);
  ShelfController::Instance()->OnShelfOpen.Add(this, &FridgeController::OnShelfOpen);
}

void FridgeController::OnDestroy() {
  // The controller may be gone first when a scene ends.
  if (GameController::Instance()) GameController::Instance()->StoredYOffset = fridgeTargetY_ - minY_;
}

void FridgeController::QuickClose() {
  touch_ = nullptr;
  IsClosed = true;
  // The food lets go too, so that no finger pulls at a fridge that is closing.
  for (const Ref<FridgeFood>& food : GetAllBelow<FridgeFood>()) food->Release();
}

bool FridgeController::Hits(const STTouch& touch) const { return FoodController::FingerOf(touch).x < Edge(); }

void FridgeController::Take(STTouch& touch, Drag drag) {
  touch.Used = true;
  touch_ = &touch;
  touchOrgPos_ = finger_ = FoodController::FingerOf(touch);
  orgPos_ = Owner().Position().XY();
  tapTimer_ = 0;
  drag_ = drag;
}

void FridgeController::TakeDrag(STTouch& touch) {
  // A finger that already moves the cabinet isn't replaced, so its starting point stays.
  if (!touch_) Take(touch, Drag::Scroll);
}

void FridgeController::OnTouch(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    // A press beside the open fridge closes it, except on a button.
    if (!IsClosed && touch->State == STTouchState::Press && !Hits(*touch) &&
        !FoodController::IsOnButton(*touch))
      QuickClose();
    if (!touch_ && FoodController::IsFresh(*touch) && Hits(*touch)) {
      // Closed, it can only be slid out. Open, Move waits to see which way the finger goes.
      Take(*touch, IsClosed ? Drag::Slide : Drag::Undecided);
      OnFrigdeOpen();
    }
    if (touch_.Target() != touch) continue;
    finger_ = FoodController::FingerOf(*touch);
    if (touch->Ended()) Release(*touch);
  }
  // Food held in the last tenth of the screen's width, beyond 900 of 1000 pixels, closes the
  // fridge to make room.
  for (STTouch* touch : touches)
    if (!IsClosed && touch->State == STTouchState::Hold && FoodController::FoodOf(*touch) &&
        touch->Position.x > 0.9f * static_cast<float>(Screen::Width()))
      return QuickClose();
}

void FridgeController::Release(const STTouch& touch) {
  touch_ = nullptr;
  // A tap turns it over. After a slide the direction decides, so a finger that ends left of its
  // start closes it; after scrolling it stays as it is.
  if (tapTimer_ < 0.2f && touch.State == STTouchState::Release)
    IsClosed = !IsClosed;
  else if (drag_ == Drag::Slide)
    IsClosed = finger_.x < touchOrgPos_.x;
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
    // Anything that forbids opening starts the wait again from nothing. Food on the table or tray
    // only halts it below.
    autoOpenTimer_ = 0;
    return;
  }
  if (FoodController::Instance()->GetActiveFood().empty() && !TrayController::Instance()->GotFood())
    autoOpenTimer_ += Time::DeltaTime();
  // A reference into the GameController, so that setting it below is remembered there, and the
  // first delay is used just once.
  bool& hasOpened = GameController::Instance()->FridgeHasAutoOpen;
  if (autoOpenTimer_ < (hasOpened ? AutoOpenDelay : FirstAutoOpenDelay)) return;
  IsClosed = false;
  hasOpened = true;
  OnFrigdeOpen();
}

void FridgeController::OnFrame() {
  // In this order an opening already moves the cabinet in this frame, and the door sees its new
  // place.
  OpenByItself();
  Move();
  SwingDoor();
}

void FridgeController::Move() {
  float dt = Time::DeltaTime();
  Vector2 place = Owner().Position().XY(), way = finger_ - touchOrgPos_;
  tapTimer_ += dt;
  // Until the finger has gone 0.025 nothing moves; then the longer axis decides for the rest of
  // the drag.
  if (touch_ && drag_ == Drag::Undecided && way.Length() > 0.025f)
    drag_ = std::abs(way.x) > std::abs(way.y) ? Drag::Slide : Drag::Scroll;
  if (lastProg_ == 0) touchDirectionX_ = 1;
  if (touch_ && drag_ == Drag::Slide) {
    touchDirectionX_ = Clamp(orgPos_.x + way.x, closedX_, closedX_ + SlideOutDist) - place.x;
    place.x += touchDirectionX_ * Clamp01(20 * dt);
  } else if (touch_ && drag_ == Drag::Scroll) {
    // Past the limit of a tap, so that letting go after a quick scroll doesn't close the fridge.
    tapTimer_ = 1;
    // Keeps the target at the finger's place, so nothing jumps when it lets go.
    fridgeTargetY_ = place.y = Scrolled(orgPos_.y + way.y);
  } else if (!touch_) {
    // Once let go, what was pulled beyond the ends comes back.
    fridgeTargetY_ = Clamp(fridgeTargetY_, minY_, minY_ + MaxScrollY);
    float x = IsClosed || touchDirectionX_ < 0 ? closedX_ : closedX_ + SlideOutDist;
    place = Lerp(place, Vector2(x, fridgeTargetY_), Clamp01(10 * dt));
  }
  Owner().SetPosition(place);
}

// Beyond its ends it follows ever less.
float FridgeController::Scrolled(float y) const {
  constexpr float kFarthest = 1.25f, kPull = 12.5f;
  float inside = Clamp(y, minY_, minY_ + MaxScrollY), beyond = y - inside;
  // The curve is read at the share of kPull that lies beyond, 0.5 for 6.25, and copysign puts the
  // result on the side where the finger pulled.
  return inside + std::copysign(kFarthest * RubberCurve(std::min(1.f, std::abs(beyond) / kPull)), beyond);
}

void FridgeController::SwingDoor() {
  // The door waits for the first half of the slide: at 0.75 of the way progress is 0.5, a door at
  // 45 degrees.
  float slid = (Owner().Position().x - closedX_) / SlideOutDist, progress = Clamp01((slid - 0.5f) * 2);
  // Compared with the last frame, each sound plays once as 0.1 is crossed. So lastProg_ may change
  // only further down.
  if (progress > 0.1f && lastProg_ <= 0.1f) Play(&GameAudioHub::FridgeOpen);
  if (progress <= 0.1f && lastProg_ > 0.1f) Play(&GameAudioHub::FridgeClose);
  if (progress > 0.1f) hum_.Play(&GameAudioHub::FridgeAmbiace);
  bool opensItself = !touch_ && progress - lastProg_ > 0.01f;
  doorRot_ = Lerp(doorRot_, 90 * progress, Clamp01((opensItself ? 5 : 20) * Time::DeltaTime()));
  lastProg_ = progress;
  // A flat picture of a turning door: its width is the cosine. At 90 degrees the factor makes it
  // 92.7, so the door ends as a thin strip on the other side of its hinge.
  DoorTransform->SetLocalScale({std::cos(1.03f * doorRot_ * kDegToRad), 1, 1});
  // Told once, when the cabinet falls below a tenth of its way; this is when the empty slots fill.
  if (wasOpen_ && slid < 0.1f) OnFrigdeClosed();
  wasOpen_ = slid >= 0.1f;
  // The camera goes the other way in proportion, half of CameraScroll at half the slide, but not
  // while the shelf is open.
  if (ShelfController::Instance()->IsClosed && slid > 0.01f)
    GameCamera::Instance()->MoveX(-CameraScroll * slid);
}

}  // namespace Simmerly
