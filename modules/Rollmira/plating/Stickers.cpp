/*
 * Runs the life of stickers, from a box to a finger to food, or away into the air. The manager
 * receives the touches and hands each new one to a held sticker, a box or a placed sticker, in
 * that order. A box keeps one sticker ready and gives it up when the finger pulls far enough; the
 * sticker then follows its own touch in OnFrame. On release it either joins the food and the
 * manager's list, or flies off and destroys itself, and it tells its box whether to offer the next
 * one.
 */
#include "modules/Rollmira/plating/Stickers.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stations/CameraManager.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/TouchPriority.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

static const PresentationSounds& Sounds() { return TheGame().restaurantAudioHub->presentation; }
// The curves hold vectors; the callers here read x alone.
static const Toolkit::Vector3AnimationCurve& StickerCurve(const char* name) {
  return (*Curves().accessories)[name];
}
static PlatingFoodAccessoryManager& Manager() {
  return *TheGame()
              .stationManager->GetStation<PlatingStation>(StationType::PlatePresentation)
              ->accessoryManager;
}

// --- A sticker

void PlatingFoodAccessory::Fields(FieldVisitor& f) {
  f("colliderRef", colliderRef), f("graphicTransform", graphicTransform);
}

float PlatingFoodAccessory::GameTime() { return static_cast<float>(Time::Now()); }

void PlatingFoodAccessory::InitSticker(PlatingFoodAccessoryBox& box) {
  box_ = &box;
  // Both scales must be recorded before Appear shrinks the graphic, since later steps multiply by
  // them.
  initScale_ = Owner().LossyScale();
  graphicScale_ = graphicTransform->LocalScale();
  Owner().SetLayerBelow(Layer::kNotInPhotos);
}

void PlatingFoodAccessory::Appear(float waitTime) {
  lifeState_ = LifeState::Appearing;
  // The wait is negative time. TickAppearing runs time_ at two per second, so a waitTime of 0.25
  // lasts 0.125 seconds.
  time_ = -waitTime;
  graphicTransform->SetLocalScale(0.001f);
  // With the collider off, a finger ray reaches the box and not the sticker in it. StopDragging
  // turns it on once the sticker lies on food.
  colliderRef->SetEnabled(false);
}

void PlatingFoodAccessory::OnFrame() {
  switch (lifeState_) {
    case LifeState::Appearing:
      return TickAppearing();
    case LifeState::Dragged:
      return TickDragged();
    case LifeState::Placed:
      return TickPlaced();
    case LifeState::Disappearing:
      return TickDisappearing();
    // A sticker that idles in its box needs no work; it waits until the box gives it to a finger.
    default:
      return;
  }
}

// Out of the box, and then it looks at the child.
void PlatingFoodAccessory::TickAppearing() {
  constexpr float kSeconds = 0.5f;
  time_ = std::min(time_ + Time::DeltaTime() / kSeconds, 1.f);
  if (time_ <= 0) return;
  Vector3 rest = box_->StickerRoot().Position();
  graphicTransform->SetLocalScale(graphicScale_ * StickerCurve("appearScaleCurve").x(time_));
  // Rises from 0.2 below its place in the box: at a curve value of 0.5 it is still 0.1 too low.
  Owner().SetPosition(rest + Vector3(0, -0.2f + 0.2f * StickerCurve("appearCurve").x(time_), 0));
  Owner().SetRotation(TheGame().cameraManager->mainCamera->Owner().Rotation());
  if (time_ >= 1) lifeState_ = LifeState::IdlingInBox;
}

void PlatingFoodAccessory::StartDragging(STTouch& touch) {
  // Serves stickers from a box as well as placed ones. A placed one has to leave its food and the
  // manager's list first, while attachedToFood still names the food.
  if (attachedToFood) attachedToFood->RemoveAccessory(*this);
  Manager().RemoveAccessoryFromScene(*this);
  attachedToFood = below_ = nullptr;
  Owner().SetParent(nullptr);
  touch_ = &touch;
  touch.Used = true;
  dragStart_ = GameTime();
  lifeState_ = LifeState::Dragged;
  graphicTransform->SetLocalScale(graphicScale_);
  // While it is held, the sticker cannot be picked by another finger's ray.
  colliderRef->SetEnabled(false);
  Owner().SetLayerBelow(Layer::kStickers);
  AudioManager::PlayEffect(Sounds().stickerTouchDown, &touch);
}

// Flat on what is under the finger.
void PlatingFoodAccessory::TickDragged() {
  if (!touch_) return;
  // With two fingers down the sticker stays where it is and below_ keeps its last value, so
  // letting go then still places it on that food.
  if (secondTouch_) return TickTurning();
  constexpr float kWidth = 0.06f;
  Ray ray = touch_->ToRay();
  // A thick cast still finds food when the finger is slightly beside it.
  RaycastHit3D hit = Physics3D::SphereCast(ray, kWidth, 100, {.layers = Layer::Mask(Layer::kPlatingFood)});
  below_ = hit ? hit.collider->GetAbove<PlatingFood>() : Ref<PlatingFood>();
  if (below_) {
    below_->HighlightStacking();
    return LieOn(hit.point, hit.normal);
  }
  // Over no food, it floats after the finger and turns to the camera. The lag is a share per
  // frame: at 0.02 s it covers 24% of the way that is left.
  Owner().SetPosition(Lerp(Owner().Position(), Manager().TouchToPos(*touch_), 12 * Time::DeltaTime()));
  Quaternion rest =
      TheGame().cameraManager->mainCamera->Owner().Rotation() * Quaternion::AngleAxis(turn_, {0, 0, 1});
  Owner().SetRotation(Slerp(Owner().Rotation(), rest, 30 * Time::DeltaTime()));
}

void PlatingFoodAccessory::LieOn(const Vector3& point, const Vector3& normal) {
  // Held 0.015 off the surface along the normal, so that sticker and food do not share one plane.
  Owner().SetPosition(Lerp(Owner().Position(), point + normal * 0.015f, 12 * Time::DeltaTime()));
  Quaternion flat = Quaternion::LookRotation(-normal, {0, 0, 1}) * Quaternion::AngleAxis(turn_, {0, 0, 1});
  Owner().SetRotation(Slerp(Owner().Rotation(), flat, 20 * Time::DeltaTime()));
}

void PlatingFoodAccessory::SetSecondTouch(STTouch* touch) {
  secondTouch_ = touch;
  // Minus one says that nothing has been measured yet. The first TickTurning then just records
  // angle and distance, and the sticker does not jump when the finger lands.
  previousDistance_ = -1;
}

void PlatingFoodAccessory::TickTurning() {
  Vector2 way = secondTouch_->Position - touch_->Position;
  float angle = std::atan2(way.y, way.x) * kRadToDeg,
        distance = way.Length() / static_cast<float>(Screen::Height());
  if (previousDistance_ >= 0) {
    // No wrapping is needed at the seam of atan2: turning by -359 degrees looks the same as
    // turning by 1.
    turn_ += angle - previousAngle_;
    Owner().SetRotation(Owner().Rotation() * Quaternion::AngleAxis(angle - previousAngle_, {0, 0, 1}));
    // Distance is a share of the screen's height. Spreading the fingers from 0.2 to 0.3 adds 0.2,
    // so size 1 becomes 1.2.
    size_ = Clamp(size_ + 2 * (distance - previousDistance_), 0.5f, 1.5f);
  }
  previousAngle_ = angle;
  previousDistance_ = distance;
  KeepSize();
}

void PlatingFoodAccessory::KeepSize() {
  Vector3 parent = Owner().Parent() ? Owner().Parent()->LossyScale() : Vector3(1, 1, 1);
  // Divides the parent's scale out, so the sticker looks as large on any food. Under a parent of
  // scale 2, a sticker of scale 1 and size 1.2 gets a local scale of 0.6.
  Owner().SetLocalScale(Vector3(initScale_.x / parent.x, initScale_.y / parent.y, initScale_.z / parent.z) *
                        size_);
}

void PlatingFoodAccessory::StopDragging() {
  constexpr float kShort = 0.3f;
  // A sticker that was placed, or let go within 0.3 seconds, makes the box move on to the next
  // kind. One that was carried longer and dropped beside the food comes back as the same kind.
  bool another = below_ || GameTime() - dragStart_ < kShort;
  // Only the first release asks the box for more; taking a placed sticker off again must not
  // refill it.
  if (!wasPlaced_) box_->ShowNext(another);
  // The finger is copied because the sound at the end still needs it after touch_ is cleared.
  Ref<STTouch> touch = touch_;
  touch_ = secondTouch_ = nullptr;
  if (!below_) return Disappear(true);
  wasPlaced_ = true;
  lifeState_ = LifeState::Placed;
  attachedToFood = below_;
  below_->AddAccessory(*this);
  // Comes after AddAccessory because it reads whatever parent the sticker has by then. The local
  // position is taken under that parent too.
  KeepSize();
  target_ = Owner().LocalPosition();
  time_ = 0;
  colliderRef->SetEnabled(true);
  Manager().AddAccessoryToScene(*this);
  AudioManager::PlayEffect(Sounds().stickerPlacedOnFood, touch.Get());
}

// It is pressed on.
void PlatingFoodAccessory::TickPlaced() {
  // The bounce lasts half a second, and for that time the sticker is pinned to target_. After that
  // nothing here moves it.
  if (time_ >= 1) return;
  time_ = std::min(time_ + 2 * Time::DeltaTime(), 1.f);
  graphicTransform->SetLocalScale(graphicScale_ * (1 + StickerCurve("bounceHintCurve").x(time_)));
  Owner().SetLocalPosition(target_);
}

void PlatingFoodAccessory::Disappear(bool playSound) {
  // A second call would restart the flight and the clock, and so delay the Destroy.
  if (lifeState_ == LifeState::Disappearing) return;
  if (attachedToFood) attachedToFood->RemoveAccessory(*this);
  Manager().RemoveAccessoryFromScene(*this);
  attachedToFood = nullptr;
  lifeState_ = LifeState::Disappearing;
  time_ = 0;
  // Sideways at random and upward at 2.5. With gravity 10 it climbs for a quarter of a second and
  // is near its starting height again when it is destroyed after half a second.
  velocity_ = {Random::Range(-1.f, 1.f), 2.5f, -0.5f};
  Owner().SetParent(nullptr);
  if (playSound) AudioManager::PlayEffect(Sounds().stickerFlyingAway, Owner().Position());
}

void PlatingFoodAccessory::TickDisappearing() {
  constexpr float kSeconds = 0.5f, kGravity = 10;
  time_ += Time::DeltaTime() / kSeconds;
  // The scale is kept just above zero.
  graphicTransform->SetLocalScale(graphicScale_ *
                                  std::max(1 - StickerCurve("disappearScaleCurve").x(time_), 0.001f));
  velocity_.y -= kGravity * Time::DeltaTime();
  Owner().SetPosition(Owner().Position() + velocity_ * Time::DeltaTime());
  if (time_ >= 1) Destroy(&Owner());
}

// --- A box

void PlatingFoodAccessoryBox::Fields(FieldVisitor& f) {
  f("boxCollider", boxCollider), f("stickerRootTransform", stickerRootTransform), f("lid", lid);
  f("accessoryPrefabs", accessoryPrefabs), f("openDelayTime", openDelayTime);
}

void PlatingFoodAccessoryBox::OnStart() {
  // Opening steps forward before it makes a sticker, so with five prefabs a draw of 4 shows prefab
  // 0 first.
  index_ = static_cast<size_t>(Random::Range(0, static_cast<int>(accessoryPrefabs.size())));
}

// A negative openTime_ means that no opening is due; OnFrame counts down from here and fires once
// when it passes below zero.
void PlatingFoodAccessoryBox::OpenBoxWithDelay() { openTime_ = openDelayTime; }

void PlatingFoodAccessoryBox::OnFrame() {
  if (openTime_ >= 0) {
    openTime_ -= Time::DeltaTime();
    if (openTime_ < 0) {
      // The tiny value starts the lid below and also makes the box accept fingers, which it
      // refuses at 0.
      opened_ = 0.001f;
      AudioManager::PlayEffect(Sounds().stickerBoxLidOpen, Owner().Position());
      CycleToNextAccessory(0.25f);
    }
  }
  if (opened_ > 0 && opened_ < 1) {
    opened_ = std::min(opened_ + 2 * Time::DeltaTime(), 1.f);
    // The lid takes half a second to reach 110 degrees; halfway in time it stands at 55.
    lid->SetLocalEulerAngles({110 * SmoothStep(0, 1, opened_), 0, 0});
  }
  pressed_ = Lerp(pressed_, touch_ ? 1 : 0, 14 * Time::DeltaTime());
  // A pressed box grows 6% wider and 12% flatter, and eases back when the finger is gone.
  Owner().SetLocalScale({1 + 0.06f * pressed_, 1 - 0.12f * pressed_, 1 + 0.06f * pressed_});
}

Ref<PlatingFoodAccessory> PlatingFoodAccessoryBox::Make(size_t index) {
  Ref<PlatingFoodAccessory> sticker = Instantiate(accessoryPrefabs[index])->Get<PlatingFoodAccessory>();
  sticker->Owner().SetPosition(stickerRootTransform->Position());
  sticker->InitSticker(*this);
  return sticker;
}

void PlatingFoodAccessoryBox::CycleToNextAccessory(float waitTime) {
  // The box needs at least one prefab, since the index is taken modulo their number.
  index_ = (index_ + 1) % accessoryPrefabs.size();
  current_ = Make(index_);
  current_->Appear(waitTime);
}

void PlatingFoodAccessoryBox::ShowNext(bool another) {
  if (current_) return;
  // Steps back so that the step forward in CycleToNextAccessory lands on the same kind. Adding the
  // size first keeps the unsigned index from going below zero: with five prefabs, 0 becomes 4 and
  // then 0 again.
  if (!another) index_ = (index_ + accessoryPrefabs.size() - 1) % accessoryPrefabs.size();
  CycleToNextAccessory(0.2f);
}

bool PlatingFoodAccessoryBox::IsTouchingBox(const STTouch& touch) const {
  RaycastHit3D hit;
  return boxCollider->Raycast(touch.ToRay(), 100, hit);
}

void PlatingFoodAccessoryBox::OnTouchBoxStart(STTouch& touch) {
  // A closed box does not record the finger, so the update and end calls for it do nothing.
  if (opened_ <= 0) return;
  touch_ = &touch;
  touch.Used = true;
  AudioManager::PlayEffect(Sounds().stickerBoxTouchDown, &touch);
}

Ref<PlatingFoodAccessory> PlatingFoodAccessoryBox::OnTouchBoxUpdate(STTouch& touch) {
  constexpr float kPull = 0.05f;  // of the screen
  if (touch_ != &touch || !current_ || !current_->IsIdlingInBox()) return nullptr;
  Vector2 way = touch.Position - touch.StartPosition;
  // Each axis is measured against its own side of the screen. On 1000 by 2000 pixels, 60 sideways
  // is 0.06 and pulls the sticker out, but 60 upward is 0.03 and does not.
  way = {way.x / static_cast<float>(Screen::Width()), way.y / static_cast<float>(Screen::Height())};
  if (way.Length() < kPull) return nullptr;
  Ref<PlatingFoodAccessory> pulled = current_;
  // The box stays empty until StopDragging calls ShowNext.
  current_ = nullptr;
  touch_ = nullptr;
  AudioManager::PlayEffect(Sounds().stickerBoxTouchDownRelease, &touch);
  return pulled;
}

void PlatingFoodAccessoryBox::OnTouchBoxEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  touch_ = nullptr;
  AudioManager::PlayEffect(Sounds().stickerBoxTouchDownRelease, &touch);
  // Released over the box without a pull, it counts as a tap and swaps the sticker for the next
  // kind.
  if (!IsTouchingBox(touch)) return;
  if (current_) current_->Disappear(false);
  CycleToNextAccessory(0);
}

// --- All of them

void PlatingFoodAccessoryManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &PlatingFoodAccessoryManager::OnTouch},
                                                     STTouchPriority::ACCESSORY);
}

void PlatingFoodAccessoryManager::Tick() {
  constexpr size_t kMax = 50;
  // New stickers are added at the end, so the front one is the oldest. Disappear takes it out of
  // this list, and a surplus shrinks by one per frame.
  if (accessoriesInScene_.size() > kMax) accessoriesInScene_.front()->Disappear(true);
}

void PlatingFoodAccessoryManager::OpenBoxes() {
  if (hasOpenedBoxes_) return;
  hasOpenedBoxes_ = true;
  for (const Ref<PlatingFoodAccessoryBox>& box : accessoryBoxes) box->OpenBoxWithDelay();
}

void PlatingFoodAccessoryManager::AddAccessoryToScene(PlatingFoodAccessory& accessory) {
  accessoriesInScene_.emplace_back(&accessory);
}

void PlatingFoodAccessoryManager::RemoveAccessoryFromScene(const PlatingFoodAccessory& accessory) {
  // Does nothing for a sticker that is not listed, as when one comes fresh from its box.
  std::erase_if(accessoriesInScene_, [&](const Sticker& one) { return one == &accessory; });
}

Vector3 PlatingFoodAccessoryManager::TouchToPos(const STTouch& touch) const {
  Ref<PlatingStation> station =
      TheGame().stationManager->GetStation<PlatingStation>(StationType::PlatePresentation);
  Vector3 place = Toolkit::WhereRayMeets(touch.ToRay(), station->GetFoodSpawnPlane());
  // Raised by 0.1 above the spawn plane, then kept within the station's limits.
  return station->ClampPos(place + Vector3(0, 0.1f, 0));
}

PlatingFoodAccessoryManager::Sticker PlatingFoodAccessoryManager::TouchToAccessory(
    const STTouch& touch) const {
  RaycastHit3D hit =
      Physics3D::Raycast(touch.ToRay(), 100, {.layers = Layer::Mask(Layer::kStickers, Layer::kPlatingFood)});
  return hit ? hit.collider->GetAbove<PlatingFoodAccessory>() : Sticker();
}

// A sticker that is held gets the next finger, wherever that is.
bool PlatingFoodAccessoryManager::TakeTouch(STTouch& touch) {
  if (!dragged_.empty()) {
    dragged_.back()->SetSecondTouch(&touch);
    return true;
  }
  for (const Ref<PlatingFoodAccessoryBox>& box : accessoryBoxes) {
    if (!box->IsTouchingBox(touch)) continue;
    // A closed box takes the finger as well, so the touch does not go through to a sticker behind
    // it.
    box->OnTouchBoxStart(touch);
    pressed_.push_back({box, Ref<STTouch>(&touch)});
    return true;
  }
  Sticker sticker = TouchToAccessory(touch);
  if (!sticker) return false;
  sticker->StartDragging(touch);
  dragged_.push_back(sticker);
  return true;
}

void PlatingFoodAccessoryManager::OnTouch(const Toolkit::TouchList& touches) {
  // Boxes go first, so that a sticker pulled out now is already in dragged_ for the pass below.
  // The callback adds to dragged_, not to the list that is being erased from.
  std::erase_if(pressed_, [this](const Pressed& one) {
    if (one.touch->Ended()) {
      one.box->OnTouchBoxEnd(*one.touch);
      return true;
    }
    Sticker pulled = one.box->OnTouchBoxUpdate(*one.touch);
    if (!pulled) return false;
    pulled->StartDragging(*one.touch);
    dragged_.push_back(pulled);
    return true;
  });
  std::erase_if(dragged_, [&touches](const Sticker& sticker) {
    // Clears out stickers that were destroyed or have lost their finger.
    if (!sticker || sticker->Destroyed() || !sticker->GetTouch()) return true;
    bool anyEnded =
        std::any_of(touches.begin(), touches.end(), [](const STTouch* touch) { return touch->Ended(); });
    // Whichever finger ended, the second one is dropped, so TickTurning does not read a touch that
    // is over.
    if (anyEnded) sticker->SetSecondTouch(nullptr);
    if (!sticker->GetTouch()->Ended()) return false;
    sticker->StopDragging();
    return true;
  });
  // Leaving the station stops new touches only; the passes above still finish what is already
  // held.
  if (!TheGame().stationManager->IsAt(StationType::PlatePresentation)) return;
  for (STTouch* touch : touches)
    if (!touch->Used && touch->State == STTouchState::Press && TakeTouch(*touch)) touch->Used = true;
}

}  // namespace Rollmira
