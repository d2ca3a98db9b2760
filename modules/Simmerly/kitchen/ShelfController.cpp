/*
 * Slides the tools' shelf in and out and starts the change to another tool. ShelfController turns
 * touches into an open or closed state, and OnFrame moves the shelf after it; its buttons take
 * touches once it is nearly in. Food held over the shelf is kept in food_ until a button takes it
 * or the shelf closes. A chosen button locks the shelf, zooms the camera in while the screen
 * fades, and loads its tool when all is black.
 */
#include "modules/Simmerly/kitchen/ShelfController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/gui/GUIController.h"
#include "modules/Simmerly/kitchen/FridgeController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kZoomTime = 0.6f;  // until the tool is there
// Static, so it outlives the controller: a shelf made later in the same run doesn't open by itself
// again.
static bool HasBeenOpened = false;        // in this run of the app

// --- A tool

void ToolButton::Fields(FieldVisitor& f) {
  f("ToolScene", ToolScene), f("ToolSelectedSound", ToolSelectedSound), f("IconAnimation", IconAnimation);
}

void ToolButton::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &ToolButton::OnTouch}, TouchPriority::SHELVES_FOOD);
  ShelfController::Instance()->OnShelfClose.Add(this, &ToolButton::HandleOnShelfClose);
}

// A box 1.9 wide, from 0.3 below the button's origin to 1.9 above it.
bool ToolButton::Hits(const STTouch& touch) const {
  Vector2 away = FoodController::FingerOf(touch) - Owner().Position().XY();
  return std::abs(away.x) < 0.95f && away.y > -0.3f && away.y < 1.9f;
}

void ToolButton::Activate(bool active) {
  // OnTouch calls this again and again; without this check the animation would start over each
  // time.
  if (active == animationActive_) return;
  animationActive_ = active;
  if (!IconAnimation) return;
  IconAnimation->CrossFade(active ? "Activate" : "Deactivate", 0.12f);
  if (active) IconAnimation->CrossFadeQueued("ActiveIdle", 0.12f);
}

void ToolButton::HandleOnShelfClose() {
  Activate(false);
  touch_ = nullptr;
}

void ToolButton::OnTouch(const TouchList& touches) {
  Ref<ShelfController> shelf = ShelfController::Instance();
  if (!shelf->IsIn() || zoom_ >= 0) return;
  // A touch that is no longer in the list is forgotten, or the button would stay pressed.
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    bool carriesFood = FoodController::FoodOf(*touch), hits = Hits(*touch);
    // A touch that carries food may come from elsewhere; others must begin on the button.
    if (!touch_ && hits && (FoodController::IsFresh(*touch) || carriesFood)) {
      touch_ = touch;
      touch->Used = true;
    }
    if (touch_.Target() != touch) continue;
    if (carriesFood && !hits) touch_ = nullptr;  // it moves on to the next one
    // Stays lit on the button and also beyond the shelf, where letting go picks food; over the
    // rest of the shelf it goes dark, as letting go there does nothing.
    Activate(touch_ && (hits || !shelf->Hits(*touch)));
    if (touch_ && touch->Ended()) Release(*touch);
  }
}

// From a tool onto food takes that food there.
void ToolButton::Release(const STTouch& touch) {
  Ref<ShelfController> shelf = ShelfController::Instance();
  Ref<FoodController> foods = FoodController::Instance();
  touch_ = nullptr;
  bool hits = Hits(touch);
  if ((!hits && shelf->Hits(touch)) || GUIController::Instance()->IsFadeing() ||
      !RoradeVoriz::Instance()->IsRunning())
    return Activate(false);
  // Let go on the button, it takes the food that hovers at the shelf; let go beyond the shelf, the
  // food under the finger. Without either the tool still loads.
  Ref<FoodGameObject> food = hits ? shelf->TakeFood() : foods->HitTestPoint(FoodController::FingerOf(touch));
  if (food) foods->SelectFood(food->Instance);
  // TakeFood handed this food over, so the shelf won't end its floating; it is frozen here and
  // shrinks into the icon.
  if (food && hits) {
    food->Freeze();
    food->Shrink(Owner().Position().XY() + Vector2(0, 0.7f));
  }
  foods->AddSelectAllTouchedFood();
  StartLoadTool();
}

void ToolButton::StartLoadTool() {
  Ref<SASource> sound;
  if (ToolSelectedSound) sound = VezaraVeved::Instance()->PlayEffect(ToolSelectedSound);
  if (sound) sound->KeepPlaying = true;
  // Listens before the fade starts, so that its end isn't missed.
  heard_.To(GUIController::Instance()->FadedToBlackDelegate, this, &ToolButton::LoadTool);
  GUIController::Instance()->FadeToBlack(kZoomTime, true);
  // Locked, the shelf ignores touches and stays where it is, so the camera has a still target.
  ShelfController::Instance()->locked = true;
  zoom_ = 0;
  from_ = GameCamera::Instance()->View().Center();
}

void ToolButton::LoadTool() {
  // Ends listening first, or a later fade to black would load this tool again.
  heard_.End();
  FoodController::Instance()->ForceSelectFood();
  FoodController::Instance()->RemoveSelectedFoodFromTable();
  ToolLoader::Instance()->Load(ToolScene);
}

void ToolButton::OnFrame() {
  press_ = MoveTowards(press_, touch_ ? 1.f : 0.f, 10 * Time::DeltaTime());
  Owner().SetLocalScale(1 + 0.025f * press_);
  if (zoom_ < 0) return;
  zoom_ = std::min(1.f, zoom_ + Time::DeltaTime() / kZoomTime);
  // Squared, the zoom starts slowly: after 0.3 of the 0.6 seconds zoom_ is 0.5 and t is 0.25, so 5
  // has come down to 4.2.
  float t = zoom_ * zoom_;
  GameCamera::Instance()->SetAnimationPos(Lerp(from_, Owner().Position().XY() + Vector2(0, 0.7f), t),
                                          Lerp(5, 1.8f, t));
}

// --- The shelf

void ShelfController::OnStart() {
  constexpr float kHandle = 0.7f;  // is always seen
  // Measured once, from the view at the start. Open lies to the left of it, which is why MaxDist
  // is negative.
  closedX_ = GameCamera::Instance()->View().XMax() - kHandle;
  Owner().SetPosition({closedX_, Owner().Position().y});
  RoradeVoriz::Instance()->AddTouchDelegate({this, &ShelfController::OnTouch}, TouchPriority::SHELVES);
  TrayController::Instance()->OnTrayOpen.Add(this, &ShelfController::OnOthersOpen);
  FridgeController::Instance()->OnFrigdeOpen.Add(this, &ShelfController::OnOthersOpen);
}

// The open tray lies in front of it.
bool ShelfController::Hits(const STTouch& touch) const {
  constexpr float kNear = 0.35f;
  const Vector2 at = FoodController::FingerOf(touch);
  Ref<TrayController> tray = TrayController::Instance();
  // Has no limit in height: all to the right of the shelf's edge counts, and 0.35 before it.
  return at.x > Owner().Position().x - kNear && (tray->IsClosed || !tray->IsOver(at));
}

// Sets the state and tells the listeners; OnFrame does the moving. While locked it closes without
// the event, so the chosen button isn't reset.
void ShelfController::SetOpen(bool open) {
  IsClosed = !open;
  HasBeenOpened |= open;
  if (open)
    OnShelfOpen();
  else if (!locked)
    OnShelfClose();
}

void ShelfController::QuickClose() {
  touch_ = nullptr;
  ReleaseFoodTouch();
  if (!IsClosed) SetOpen(false);
}

void ShelfController::ReleaseFoodTouch() {
  if (Ref<FoodGameObject> food = TakeFood()) food->StopFloat();
}

// Food that is held over it opens it, and floats there.
void ShelfController::Hold(const TouchList& touches) {
  if (food_ && touches.empty()) QuickClose();  // they were withdrawn
  for (STTouch* touch : touches) {
    FoodGameObject* food = FoodController::FoodOf(*touch);
    if (!food) continue;
    // One food at a time: while food_ is set, other food that is held here is passed over.
    if (!food_ && Hits(*touch) && touch->State == STTouchState::Hold) {
      food_ = food;
      food->StartFloat();
      SetOpen(true);
    }
    if (food_ != food) continue;
    food->FloatTo(FoodController::FingerOf(*touch) + Vector2(0, 0.25f));
    // Closing also gives the food back, by StopFloat.
    if (touch->Ended() || !Hits(*touch)) QuickClose();
  }
}

void ShelfController::OnTouch(const TouchList& touches) {
  if (locked) return;
  Hold(touches);
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    // Letting go beside the open shelf closes it, but not while food hovers there.
    if (!IsClosed && !food_ && touch->State == STTouchState::Release && !Hits(*touch) &&
        !FoodController::IsOnButton(*touch))
      QuickClose();
    if (!touch_ && FoodController::IsFresh(*touch) && Hits(*touch)) {
      touch->Used = true;
      touch_ = touch;
      touchOrgPos_ = FoodController::FingerOf(*touch);
      orgX_ = Owner().Position().x;
      tapTimer_ = 0;
      // Tells of opening at the press, before Release decides whether it stays open.
      OnShelfOpen();
    }
    if (touch_.Target() != touch) continue;
    finger_ = FoodController::FingerOf(*touch);
    if (touch->Ended()) Release(*touch);
  }
}

void ShelfController::Release(const STTouch& touch) {
  touch_ = nullptr;
  bool isTap = tapTimer_ < 0.2f && touch.State == STTouchState::Release;
  // A tap under 0.2 seconds toggles. Otherwise the direction decides, however short the way: from
  // x 4 to 3 opens, from 3 to 4 or no move at all closes.
  SetOpen(isTap ? IsClosed : finger_.x < touchOrgPos_.x);
}

// Once, for those who have not found it.
void ShelfController::OpenByItself() {
  if (!IsClosed) {
    autoOpenTimer_ = 0;
    return;
  }
  // Time adds up just while food is out and isn't reset in between. After 5 seconds it still waits
  // for the tray to close.
  if (!HasBeenOpened && !FoodController::Instance()->GetActiveFood().empty())
    autoOpenTimer_ += Time::DeltaTime();
  if (autoOpenTimer_ >= 5 && TrayController::Instance()->IsClosed) SetOpen(true);
}

void ShelfController::OnFrame() {
  OpenByItself();
  if (locked) return;
  float dt = Time::DeltaTime(), x = Owner().Position().x, before = progress_;
  tapTimer_ += dt;
  if (touch_)
    x = Lerp(x, Clamp(orgX_ + finger_.x - touchOrgPos_.x, closedX_ + MaxDist, closedX_), 20 * dt);
  else
    x = Lerp(x, IsClosed ? closedX_ : closedX_ + MaxDist, 10 * dt);
  Owner().SetPosition({x, Owner().Position().y});
  // 0 is closed and 1 fully open: with closedX_ at 5 and MaxDist at -3.9, an x of 3.05 gives 0.5.
  // Lerp merely comes near its end, so IsIn is content with 0.95.
  progress_ = (x - closedX_) / MaxDist;
  if (FridgeController::Instance()->IsClosed && progress_ > 0.01f)
    GameCamera::Instance()->MoveX(CameraScroll * progress_);
  // Sounds come from crossing 0.1, so a drag makes them as well as a tap.
  if (progress_ > 0.1f && before <= 0.1f) Play(&GameAudioHub::ShelfOpen);
  if (progress_ <= 0.1f && before > 0.1f) Play(&GameAudioHub::ShelfClose);
}

}  // namespace Simmerly
