/*
 * Keeps the row of rooms in place for touch, glide and timed pan alike. With dontLoop set, a
 * movement changes the shared WaitingRoomCameraSpot through SetSpot, which clamps it, and
 * PlaceRooms then lays the rooms out from there; otherwise SortEndlessRooms shifts the rooms
 * themselves. Finger moves also feed a small ring from which the speed for SlowDown is taken.
 * OnStart has to run first, as it measures the limits, the rooms' depth and their width. For a new
 * game it also hides the buttons and starts the opening pan.
 */
#include "modules/Critterdoc/cameras/CharacterSelect_Camera.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/animation/Easing.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/touch/ViewPlane.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Critterdoc {

void CharacterSelect_Camera::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("RoomPieces", RoomPieces), f("dontLoop", dontLoop), f("backgroundSize", backgroundSize),
      f("slideFriction", slideFriction), f("RadioPanObj", RadioPanObj), f("BackgroundLeft", BackgroundLeft),
      f("BackgroundRight", BackgroundRight), f("canvasGroup", canvasGroup),
      f("WaitingRoomLimits", WaitingRoomLimits);
}

// Large screens have finer ones: "CharSelBackLeft_HD.mat" beside "CharSelBackLeft.mat".
static Ref<Material> LoadForScreen(std::string name) {
  constexpr int kLargeScreen = 1024;
  // A height of exactly 1024 still takes the plain material.
  if (Screen::Height() > kLargeScreen) name += "_HD";
  return Toolkit::Visit::Load<Material>(name + ".mat");
}

void CharacterSelect_Camera::OnStart() {
  Touchable_Abstract::OnStart();
  if (GUI_Controller::GUIController) GUI_Controller::GUIController->SetDay();
  Log::Info("IsStartedForTheFirstTime = " + FormatValue(*Game_Controller::newGameStarted).ToText());
  if (BackgroundLeft) BackgroundLeft->SetSharedMaterial(LoadForScreen("CharSelBackLeft"));
  if (BackgroundRight) BackgroundRight->SetSharedMaterial(LoadForScreen("CharSelBackRight"));
  if (!Get<Camera>()) return Log::Error("NO CAMERA WTFM8");
  CamTransform = &Owner();
  if (RoomPieces.empty()) return Log::Error("NO ROOMS WTFM8");
  // A width of 0 or less in the content means that the first room's scale is taken; this must come
  // before MeasureLimits, which needs it.
  if (backgroundSize <= 0) backgroundSize = RoomPieces[0]->LocalScale().x;
  roomTestPosX_ = RoomPieces[0]->Position().x;
  TestDepth = RoomPieces[0]->Position().z;
  TouchPosTest = TouchDepthTest = TouchTest::kNone;
  if (dontLoop) MeasureLimits();
  if (Game_Controller::newGameStarted) {
    SetButtonsAlpha(0);
    StartRoutine(NewGameStartedPan());
  } else {
    SetButtonsAlpha(1);
  }
}

// At its ends the strip's edge meets that of the screen.
void CharacterSelect_Camera::MeasureLimits() {
  float half = (RightEdge(TestDepth) - LeftEdge(TestDepth)) / 2;
  float rooms = static_cast<float>(RoomPieces.size()) * backgroundSize;
  // The spot is the middle of the first room. At the highest its left edge is at -half, at the
  // lowest the last room's right edge is at half. Five rooms of 10 with a half of 8 give -37 and
  // -3.
  WaitingRoomLimits = {half + backgroundSize / 2 - rooms, backgroundSize / 2 - half};
  // The spot is kept from an earlier visit, so it is brought within the limits just measured.
  SetSpot(Game_Controller::WaitingRoomCameraSpot);
  PlaceRooms();
  roomTestPosX_ = RoomPieces[0]->Position().x;
}

void CharacterSelect_Camera::SetSpot(float spot) {
  // The limits cross when the strip is narrower than the screen: one room of 10 with a half of 8
  // gives 3 and -3. std::clamp would be undefined there, this form is not.
  Game_Controller::WaitingRoomCameraSpot =
      spot < WaitingRoomLimits.x ? WaitingRoomLimits.x : std::min(spot, WaitingRoomLimits.y);
}

void CharacterSelect_Camera::PlaceRooms() {
  // A spot of -3 with rooms of 10 puts them at -3, 7, 17 and so on. Height and depth are set to 0.
  for (size_t i = 0; i < RoomPieces.size(); ++i)
    RoomPieces[i]->SetPosition(
        {Game_Controller::WaitingRoomCameraSpot + static_cast<float>(i) * backgroundSize, 0, 0});
}

void CharacterSelect_Camera::SortRooms(float way) {
  if (!dontLoop) return SortEndlessRooms(way);
  SetSpot(Game_Controller::WaitingRoomCameraSpot + way);
  PlaceRooms();
  if (!Game_Controller::characterWasSelected) SetRadioVolume();
}

void CharacterSelect_Camera::SetRadioVolume() const {
  if (!RadioPanObj || !GUI_Controller::GUIController) return;
  float away = std::abs(Owner().Position().x - RadioPanObj->Position().x);
  // The value falls from 1 beside the radio to 0 at about 3 units; 1.5 units give about 0.5.
  GUI_Controller::GUIController->Music().SetRadio(1 - std::min(away * 0.333f, 1.f));
}

// A room that has left at one end comes in again at the other.
void CharacterSelect_Camera::SortEndlessRooms(float way) {
  // Take rooms of 10 at 0, 10 and 20 that have moved to -6, 4 and 14. The drift of 6 is more than
  // half a room, so the first goes behind the last, to 24. The rest is -4, and 4 - 4 sets
  // roomTestPosX_ to 0 again. At most one room is moved per call, and there must be at least two,
  // since the moved one is placed beside a neighbour.
  for (const Ref<SceneObject>& room : RoomPieces) room->Translate({way, 0, 0}, true);
  float first = RoomPieces[0]->Position().x, drift = std::abs(first - roomTestPosX_);
  if (drift <= backgroundSize / 2) return;
  bool isLeft = first < roomTestPosX_;
  auto middle = isLeft ? RoomPieces.begin() + 1 : RoomPieces.end() - 1;
  std::rotate(RoomPieces.begin(), middle, RoomPieces.end());
  SceneObject& moved = isLeft ? *RoomPieces.back() : *RoomPieces.front();
  const SceneObject& next = isLeft ? *RoomPieces[RoomPieces.size() - 2] : *RoomPieces[1];
  moved.SetPosition(next.Position() + Vector3(isLeft ? backgroundSize : -backgroundSize, 0, 0));
  float rest = drift - backgroundSize;
  roomTestPosX_ = RoomPieces[0]->Position().x + (isLeft ? rest : -rest);
}

// --- The finger

float CharacterSelect_Camera::WorldX(const VTouch& touch) const {
  return WorldPoint(touch.position, TestDepth).x;
}

void CharacterSelect_Camera::OnTouchBegin(const VTouch& touch) {
  if (Game_Controller::gameIsDone) return;
  // The glide stops even when a character has been chosen, so this stands before that check.
  StopRoutine("SlowDown");
  if (Game_Controller::characterWasSelected) return;
  // Ends a running Pan at its next frame, so that it doesn't pull against the finger.
  isPanning_ = false;
  saveTouchPos_ = WorldX(touch);
  myVelocity_ = 0;
  movesAmount_ = movesIndex_ = 0;
}

void CharacterSelect_Camera::OnTouchMove(const VTouch& touch) {
  if (Game_Controller::gameIsDone || Game_Controller::characterWasSelected) return;
  float x = WorldX(touch), way = x - saveTouchPos_;
  SortRooms(way);
  movesAmount_ = std::min(movesAmount_ + 1, static_cast<int>(moves_.size()));
  moves_[movesIndex_] = way;
  movesIndex_ = (movesIndex_ + 1) % static_cast<int>(moves_.size());
  // Only slots filled since the touch began are added up. The sum starts with the previous speed,
  // so this is more than a plain mean: two moves of 1 give 1 and then 1.5.
  myVelocity_ = std::accumulate(moves_.begin(), moves_.begin() + movesAmount_, myVelocity_) /
                static_cast<float>(movesAmount_);
  // Saved even if SetSpot held the strip back at its end, so the strip follows at once when the
  // finger turns round.
  saveTouchPos_ = x;
}

void CharacterSelect_Camera::OnTouchFinish(const VTouch& touch) {
  if (Game_Controller::gameIsDone || Game_Controller::characterWasSelected) return;
  // The lift counts as a move, too; if the finger stood still, its 0 lowers the speed.
  OnTouchMove(touch);
  StartRoutine(SlowDown(), "SlowDown");
}

Routine CharacterSelect_Camera::SlowDown() {
  while (myVelocity_ != 0) {
    // The product has to stay below 1 for the strip to slow down. A slideFriction of 45 and steps
    // of 0.02 seconds keep 0.9, so a speed of 1 becomes 0.9 and then 0.81.
    myVelocity_ *= slideFriction * Time::FixedDeltaTime();
    SortRooms(myVelocity_);
    co_await NextStep();
  }
}

// --- By itself

Routine CharacterSelect_Camera::Pan(float startPosX, float moveToPos, float moveTime, float waitTime,
                                    bool useEaseIn) {
  isPanning_ = true;
  SetSpot(startPosX);
  // SetSpot may have clamped the start, so it is read back; the pan then begins where the strip
  // really is.
  startPosX = Game_Controller::WaitingRoomCameraSpot;
  PlaceRooms();
  roomTestPosX_ = RoomPieces[0]->Position().x;
  co_await Seconds(waitTime);
  // Taken after the wait, so that waitTime doesn't use up part of moveTime.
  double start = Time::Now();
  for (float t = 0; isPanning_ && t < 1; co_await NextFrame()) {
    float share = std::min(static_cast<float>(Time::Now() - start) / moveTime, 1.f);
    t = useEaseIn ? EaseInOut(Easing::kCubic, share) : EaseOut(Easing::kCubic, share);
    // A goal beyond the limits is allowed: the strip stops at the limit while the time runs on.
    SetSpot(LerpUnclamped(startPosX, moveToPos, t));
    PlaceRooms();
  }
  isPanning_ = false;
}

Routine CharacterSelect_Camera::NewGameStartedPan() {
  while (Game_Controller::isLoading) co_await NextFrame();
  // With rooms of 10 and an upper limit of -3 this runs from -23 toward 0.5, and the strip comes
  // to rest at -3 before the three seconds are over.
  StartOpeningPan(0.5f);
  // The pan takes 3 seconds, so the buttons begin to appear during its last one.
  co_await Seconds(2);
  StartRoutine(FadeInButtons(1));
  Game_Controller::newGameStarted = false;
}

void CharacterSelect_Camera::SetButtonsAlpha(float alpha) const {
  if (!canvasGroup) return;
  for (const Ref<SpriteRenderer>& part : canvasGroup->GetAllBelow<SpriteRenderer>())
    part->SetColor(part->GetColor().WithAlpha(alpha));
}

Routine CharacterSelect_Camera::FadeInButtons(float duration) {
  // The last step is cut to exactly 1. With a duration of 0 or less the loop never runs and the
  // alpha stays as it was.
  for (float elapsed = 0; elapsed < duration;) {
    co_await EndOfFrame();
    elapsed += Time::DeltaTime();
    SetButtonsAlpha(std::min(elapsed / duration, 1.f));
  }
}

}  // namespace Critterdoc
