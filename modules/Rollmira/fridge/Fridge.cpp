/*
 * Runs the drum of rows, its glass door and the fingers on them. Each frame Tick follows the
 * station, then the held touch, then moves drum, rows, door and body. A touch takes food from the
 * selected row, goes on to the station view or turns the drum; letting go may pick another row
 * through IncreaseRow, which keeps the selected index and the target angle in step. Most motions
 * are timers read against curves, negative when idle. At least one row must remain after Setup,
 * since rows are indexed modulo their count.
 */
#include "modules/Rollmira/fridge/Fridge.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/sounds/PlayAgain.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;
using Toolkit::AudioManager;
using Toolkit::STTouch;

namespace Rollmira {

static constexpr float kRowAngle = 60;  // between two rows
static constexpr int kShownRows = 2;    // above and below the one that faces the child
static constexpr float kOpenAngle = -75, kShutTurn = -37.5f;

static const Toolkit::Vector3AnimationCurve& FridgeCurve(const char* name) {
  return (*Curves().fridgeStation)[name];
}
static const FridgeSounds& Sounds() { return TheGame().restaurantAudioHub->fridge; }

// --- A row

const std::vector<Ref<FoodBox>>& FridgeRow::Boxes() const {
  // Looked up on first use and then kept, so boxes added to the row later are not seen.
  if (boxes_.empty()) boxes_ = GetAllBelow<FoodBox>(Inactive::kInclude);
  return boxes_;
}

// This is what limits touches to the row in front: boxes of other rows report no interest.
void FridgeRow::OnRowSelect(bool selected) {
  for (const Ref<FoodBox>& box : Boxes()) box->isInteractable = selected;
}

void FridgeRow::Refill() {
  for (const Ref<FoodBox>& box : Boxes()) box->Refill();
}

void FridgeRow::HighlightFood() {
  // Spreads the delays over half a second: three boxes get 0, 0.25 and 0.5. The lower bound of 1
  // avoids dividing by zero for a single box.
  float last = std::max(static_cast<float>(Boxes().size()) - 1, 1.f);
  for (size_t i = 0; i < Boxes().size(); ++i) Boxes()[i]->HighlightFood(static_cast<float>(i) / last * 0.5f);
}

void FridgeRow::ReactToRotation(float rotation) {
  for (const Ref<FoodBox>& box : Boxes()) box->ReactToRotation(rotation);
}

Ref<FoodBox> FridgeRow::FoodTypeToFoodBox(const FoodBlueprint& type) const {
  for (const Ref<FoodBox>& box : Boxes())
    if (box->HasFood(type)) return box;
  return nullptr;
}

Ref<FoodBox> FridgeRow::RayToFoodBox(const Ray& ray) const {
  for (const Ref<FoodBox>& box : Boxes())
    if (box->IntersectsRay(ray)) return box;
  return nullptr;
}

bool FridgeRow::WantsToReceiveTrayFood(TrayFood& trayFood) {
  for (const Ref<FoodBox>& box : Boxes())
    if (box->IsOriginalTrayFood(*trayFood.foodInstance)) {
      // The box destroys the food's instance in here, so after true a caller should not use the
      // tray food again.
      box->DropTrayFood(trayFood);
      return true;
    }
  return false;
}

// --- The fridge

void Fridge::Fields(FieldVisitor& f) {
  ToolGUI::Fields(f);
  f("rotationPivot", rotationPivot), f("rowsPivot", rowsPivot), f("doorGlassPivot", doorGlassPivot),
      f("body", body);
  f("touchTopArea", touchTopArea), f("touchBottomArea", touchBottomArea);
  f("touchLeftWheelArea", touchLeftWheelArea), f("touchRightWheelArea", touchRightWheelArea);
}

void Fridge::Setup() {
  ToolGUI::Setup();
  doorHome_ = doorGlassPivot->LocalEulerAngles();
  // Matches isDoorOpen_, which starts as true, so the first closing swings from the open angle.
  doorAngle_ = kOpenAngle;
  bodyHome_ = body->LocalPosition();
  rows_ = rowsPivot->GetAllBelow<FridgeRow>(Inactive::kInclude);
  // Other rows are hidden as well as dropped, because PlaceRows no longer reaches them to switch
  // them off.
  if (Game::IsVeganModeEnabled())
    std::erase_if(rows_, [](const Ref<FridgeRow>& row) {
      row->Owner().SetActive(row->isVegan);
      return !row->isVegan;
    });
}

// A step of 0 selects the first row without a turn or a sway. The fridge starts out marked as
// selected, so deselecting it here counts as a change: it shuts the door and asks for a refill.
void Fridge::LateSetup() {
  for (const Ref<FridgeRow>& row : rows_) row->OnRowSelect(false);
  IncreaseRow(0);
  SetFridgeSelected(false);
}

// The % of C++ keeps the sign, so the count is added once more: -1 of 6 rows gives -1, then 5. The
// count must not be 0.
static int Modulo(int value, int count) { return (value % count + count) % count; }

// A positive step goes to a lower row index and a higher angle: from row 0, a step of -1 selects
// row 1 and aims at -60, which brings that row's 60 to the front.
void Fridge::IncreaseRow(int delta) {
  SelectedRow().OnRowSelect(false);
  selectedRow_ = Modulo(selectedRow_ - delta, RowCount());
  SelectedRow().OnRowSelect(true);
  // The angle is not wrapped. From row 5 of 6 to row 0 it goes from -300 to -360, one step onward
  // instead of five back.
  targetRot_ += kRowAngle * static_cast<float>(delta);
  settleTime_ = -1;
  if (delta == 0) return;
  float way = static_cast<float>(delta);
  SelectedRow().ReactToRotation(way);
  for (int beside : {-1, 1})
    rows_[static_cast<size_t>(Modulo(selectedRow_ + beside, RowCount()))]->ReactToRotation(way * 0.5f);
}

void Fridge::SelectRowWithFoodType(const FoodBlueprint& type) {
  // Searches outwards from the selected row, so the nearest match wins, and half the count reaches
  // all rows. With 6 rows, row 0 selected and the food in row 5, it is found at away 1 and side
  // -1, and the drum makes one step of +1. With no match the drum stays.
  for (int away = 0; away <= RowCount() / 2; ++away)
    for (int side : {1, -1}) {
      if (!rows_[static_cast<size_t>(Modulo(selectedRow_ + side * away, RowCount()))]->FoodTypeToFoodBox(
              type))
        continue;
      for (int i = 0; i < away; ++i) IncreaseRow(-side);
      return;
    }
}

void Fridge::HighlightFoods() { SelectedRow().HighlightFood(); }

bool Fridge::WantsToReceiveReleasedTrayFood(TrayFood& trayFood, STTouch& touch) {
  if (!TheGame().stationManager->IsAt(StationType::Fridge) || !isDoorOpen_) return false;
  // Food that was tapped or drawn down has to be over the tray as well.
  bool isGrab = touch.Tapped() || (touch.VerticallySlided() && touch.Position.y < touch.StartPosition.y);
  if (isGrab && !TheGame().trayManager->IsScreenPositionOverTray(touch.Position, 0, 0)) return false;
  // Turns the drum first, since the next line asks just the selected row.
  SelectRowWithFoodType(*trayFood.foodInstance->blueprint);
  return SelectedRow().WantsToReceiveTrayFood(trayFood);
}

// --- Its door

void Fridge::SetFridgeSelected(bool selected) {
  // Called every frame, so it acts on a change alone.
  if (selected == isSelected_) return;
  isSelected_ = selected;
  if (selected) {
    OpenDoor();
    TheGame().trayManager->Open(true, false);
  } else {
    isRefillPending_ = true;
    CloseDoor(1);
  }
}

// Starts from the present angle, so a door that is still closing turns round without a jump.
// Repeated calls while it is open do nothing.
void Fridge::OpenDoor() {
  if (std::exchange(isDoorOpen_, true)) return;
  doorCurve_ = &FridgeCurve("fridgeOpenDoor");
  doorTime_ = 0;
  doorSpeed_ = 1;
  doorStart_ = doorAngle_;
  doorEnd_ = kOpenAngle;
  tumbleCurve_ = &FridgeCurve("fridgeOpenDoorTumbleRotation");
  tumbleStart_ = tumble_;
  tumbleEnd_ = 0;
  PlayAgain(openId_, Sounds().fridgeOpen);
}

void Fridge::CloseDoor(float speed) {
  if (!std::exchange(isDoorOpen_, false)) return;
  doorCurve_ = &FridgeCurve("fridgeCloseDoor");
  doorTime_ = 0;
  doorSpeed_ = speed;
  doorStart_ = doorAngle_;
  doorEnd_ = 0;
  // The quick closing has no curve here, which leaves the drum's tumble where it is; at normal
  // speed the drum swings along with the door.
  tumbleCurve_ = speed == 1 ? &FridgeCurve("fridgeCloseDoorTumbleRotation") : nullptr;
  tumbleStart_ = tumble_;
  tumbleEnd_ = kShutTurn;
  PlayAgain(openId_, Sounds().fridgeClose, 0, AudioManager::kOwnVolume, speed > 1 ? 2.f : 1.f);
}

// The door's curve runs over time, sped up by doorSpeed_, while the tumble's curve runs over the
// share of it from 0 to 1. Going from -75 to 0, a curve value of 0.4 puts the door at -45.
void Fridge::TickDoor() {
  if (doorTime_ < 0) return;
  doorTime_ += Time::DeltaTime() * doorSpeed_;
  doorAngle_ = doorStart_ + (doorEnd_ - doorStart_) * doorCurve_->x(doorTime_);
  doorGlassPivot->SetLocalEulerAngles(doorHome_ + Vector3(doorAngle_, 0, 0));
  if (tumbleCurve_)
    tumble_ =
        tumbleStart_ + (tumbleEnd_ - tumbleStart_) * tumbleCurve_->x(doorTime_ / doorCurve_->Duration());
  if (doorTime_ > doorCurve_->Duration()) doorTime_ = -1;
}

// Looks at food being dragged that is no longer fresh from the box and is outside the tray.
bool Fridge::IsNonRawFoodOverScene() const {
  const TrayManager& tray = *TheGame().trayManager;
  for (const Ref<TrayFoodDragger>& dragger : TheGame().foodDraggerController->trayDraggers) {
    const Ref<FoodInstance>& food = dragger->GetFoodInstance();
    if (food && !food->IsFreshFromBox() && food->trayFood && !tray.IsTrayFoodOverTray(*food->trayFood, 0))
      return true;
  }
  return false;
}

void Fridge::OnStationUpdate() {
  ToolGUI::OnStationUpdate();
  if (!isSelected_) return;
  TrayManager& tray = *TheGame().trayManager;
  if (!tray.IsOpen()) return TheGame().stationManager->Select(StationType::Door, true);
  hum_ = AudioManager::PlayLoop(Sounds().fridgeStaticLoop, hum_, Owner().Position());
  // Checked every frame: the door shuts quickly while such things are held over the scene and
  // opens again once they are gone.
  bool isKeptShut = tray.condimentsTray.IsCondimentGrabbedOverScene(0) || IsNonRawFoodOverScene();
  if (isKeptShut)
    CloseDoor(5);
  else
    OpenDoor();
}

void Fridge::OnStationEnd() {
  ToolGUI::OnStationEnd();
  // Cancelled, so that leaving the station neither takes food nor picks a row.
  if (touch_) OnTouchEnd(*touch_, true);
}

// --- Fingers

void Fridge::PressOnToolGUI(STTouch* touch) {
  ToolGUI::PressOnToolGUI(touch);
  if (!touch) return;
  if (!TheGame().stationManager->IsAt(StationType::Fridge)) return;
  if (isDoorOpen_) OnTouchStart(*touch);
}

static bool IsOn(const Ref<Collider3D>& area, const Ray& ray) {
  float distance;
  return area && area->GetBounds().Raycast(ray, distance);
}

void Fridge::OnTouchStart(STTouch& touch) {
  touch_ = &touch;
  touchDeltaAngle_ = 0;
  activeRowRot_ = targetRot_;
  Ray ray = touch.ToRay();
  bool isOnWheel = IsOn(touchLeftWheelArea, ray) || IsOn(touchRightWheelArea, ray);
  Ref<FoodBox> box = SelectedRow().RayToFoodBox(ray);
  // A finger on a box with food, away from the wheels and with the drum within 5 degrees of rest,
  // may mean food or turning, so the choice is put off. Other touches press the fridge at once.
  isWaitingToDecide_ =
      std::abs(targetRot_ - currentRot_) < 5 && !isOnWheel && box && box->IsInterestedInTouch();
  if (isWaitingToDecide_) return;
  pressTime_ = 0;
  // A press turn that is still playing is left to finish.
  if (pressTurnTime_ < 0) {
    pressTurnTime_ = 0;
    float over = Utils::OnPlane(ray, {0, 0, 1}, rowsPivot->Position()).y - rowsPivot->Position().y - 0.2f;
    pressTurn_ = Utils::SignedLerp(1, 2.5f, -2 * over);
  }
  PlayAgain(touchStartId_, Sounds().fridgeTumblerTouchStart);
}

bool Fridge::TakeFood(STTouch& touch) {
  Vector2 now = touch.Position;
  // Aims from where the finger went down, as it may have slid off the box by now. The present
  // position is put back before others read the touch.
  touch.Position = touch.StartPosition;
  Ref<FoodBox> box = SelectedRow().RayToFoodBox(touch.ToRay());
  touch.Position = now;
  if (!box || !box->IsInterestedInTouch()) return false;
  // The fridge lets go before the box gets the touch. Cancelling also keeps OnTouchEnd from coming
  // back into TakeFood.
  OnTouchEnd(touch, true);
  box->OnTouchStart(touch);
  return true;
}

void Fridge::PassToStation(STTouch& touch) {
  OnTouchEnd(touch, true);
  TheGame().stationManager->PassTouchFromStation(touch);
}

// Held or drawn down, it is for the food; else it turns the drum or slides the view.
void Fridge::DecideTouch(STTouch& touch) {
  bool isDown = touch.VerticallySlided() && touch.Position.y < touch.StartPosition.y;
  if (touch.HorizontallySlided()) {
    isWaitingToDecide_ = false;
    if (!TakeFood(touch)) PassToStation(touch);
  } else if (isDown || (!touch.VerticallySlided() && touch.Age() > STTouch::timeForTap / 2)) {
    isWaitingToDecide_ = false;
    // If there is nothing to take, the touch is no longer waiting and turns the drum from the next
    // update on.
    TakeFood(touch);
  } else if (touch.VerticallySlided()) {
    isWaitingToDecide_ = false;
  }
}

void Fridge::OnTouchUpdate(STTouch& touch) {
  if (isWaitingToDecide_) {
    TheGame().stationManager->DisableStationDragging();
    return DecideTouch(touch);
  }
  if (touch.IsInTapTime() && touch.HorizontallySlided()) return PassToStation(touch);
  float height = static_cast<float>(Screen::Height());
  // A tenth of the screen's height makes a share of 1. A finger moving up gives a positive angle,
  // which is subtracted below, the same direction as IncreaseRow(-1).
  touchDeltaAngle_ = Utils::SignedLerp(0, 30, (touch.Position.y - touch.StartPosition.y) / (height * 0.1f));
  // The drum ignores the first tenth of the tap time and then follows more closely over 0.05
  // seconds, so a short tap hardly moves it. With a tap time of 0.3 it would begin at 0.03 and
  // follow fully at 0.08.
  float share = Clamp01((touch.Age() - STTouch::timeForTap * 0.1f) / 0.05f);
  touchRot_ = Lerp(touchRot_, activeRowRot_ - touchDeltaAngle_, share);
}

void Fridge::OnTouchEnd(STTouch& touch, bool canceled) {
  if (touch_ != &touch) return;
  bool isDown = touch.VerticallySlided() && touch.Position.y < touch.StartPosition.y;
  // TakeFood has already ended the touch when it succeeds, hence the return.
  if (!canceled && isWaitingToDecide_ && (touch.Tapped() || isDown) && TakeFood(touch)) return;
  touch_ = nullptr;
  if (pressTime_ >= 0) {
    pressTime_ = -1;
    releaseTime_ = 0;
  }
  // Lets the drum settle from where the finger left it, even if no other row is picked below.
  settleTime_ = -1;
  if (canceled) return;
  float flick = (touch.Position.y - touch.PrevPosition.y) / static_cast<float>(Screen::Height());
  if (touch.VerticallySlided())
    IncreaseRow(touch.Position.y > touch.StartPosition.y ? -1 : 1);
  else if (touch.Tapped()) {
    if (std::abs(targetRot_ - currentRot_) < 1 && IsOn(touchTopArea, touch.ToRay()))
      IncreaseRow(1);
    else if (std::abs(targetRot_ - currentRot_) < 1 && IsOn(touchBottomArea, touch.ToRay()))
      IncreaseRow(-1);
  } else if (std::abs(flick) > Time::DeltaTime() * 0.5f)
    IncreaseRow(flick > 0 ? -1 : 1);
  else if (std::abs(touchDeltaAngle_) > 0.25f * kRowAngle)
    IncreaseRow(touchDeltaAngle_ > 0 ? -1 : 1);
  PlayAgain(touchEndId_, Sounds().fridgeTumblerTouchEnd);
}

// --- Every frame

void Fridge::Tick() {
  ToolGUI::Tick();
  const StationManager& stations = *TheGame().stationManager;
  if (!stations.station) return;
  SetFridgeSelected(stations.IsAt(StationType::Fridge));
  if (!touch_) {
    // Keeps the finger's angle at the target, so the next touch starts without a jump.
    touchRot_ = targetRot_;
  } else if (touch_->Ended()) {
    // Holds on to the touch, because OnTouchEnd clears touch_ while still using it.
    Ref<STTouch> ended = touch_;
    OnTouchEnd(*ended, false);
  } else {
    OnTouchUpdate(*touch_);
  }
  // The refill waits until the view has stopped moving and rests at a station other than the
  // fridge or the door.
  if (!isSelected_ && isRefillPending_ && !stations.stationDragging.IsMovingTowardsTargetStation() &&
      !stations.IsAt(StationType::Door)) {
    isRefillPending_ = false;
    for (const Ref<FridgeRow>& row : rows_) row->Refill();
  }
  // The rows need the drum's new angle, so it goes first. The tumble and shake worked out after
  // PlaceRows reach the drum on the next frame.
  TickDrum();
  PlaceRows();
  TickDoor();
  TickBody();
}

void Fridge::TickDrum() {
  float aim = touch_ ? touchRot_ : targetRot_;
  const Curve& settle = FridgeCurve("goToTargetCurve");
  if (touch_) {
    // Closes a part of the gap each frame, so the drum trails the finger a little.
    currentRot_ = Lerp(currentRot_, aim, Time::DeltaTime() * 10);
    settleTime_ = -1;
  } else if (settleTime_ > -2) {
    // A timer of -1 means a settling is due: it starts here from the present angle, whatever that
    // is.
    if (settleTime_ < 0) {
      settleTime_ = 0;
      settleStart_ = currentRot_;
    }
    settleTime_ += Game::deltaTime;
    currentRot_ = settleStart_ + (targetRot_ - settleStart_) * settle.x(settleTime_);
    if (settleTime_ > settle.Duration()) {
      // Lands on the exact target and goes to -2, which stops this branch until a touch or
      // IncreaseRow sets -1 again.
      currentRot_ = targetRot_;
      settleTime_ = -2;
      if (isSelected_) Toolkit::AudioManager::PlayEffect(Sounds().fridgeTumblerRollEnd, Owner().Position());
    }
  }
  float left = std::abs(aim - currentRot_);
  if (left > 0.02f && isSelected_)
    rolling_ = AudioManager::PlayLoop(Sounds().fridgeTumblerLoop, rolling_, Owner().Position(),
                                      FridgeCurve("fridgeTumblerLoopVolume").x(left),
                                      FridgeCurve("fridgeTumblerLoopPitch").x(left));
}

// Also advances the press timer, so it must be called once a frame.
float Fridge::ExtraTurn() {
  float turn = tumble_ + impactTurn_;
  if (pressTurnTime_ < 0) return turn;
  const Curve& press = FridgeCurve("fridgeTouchDownRotation");
  pressTurnTime_ += Game::deltaTime;
  turn += press.x(pressTurnTime_) * pressTurn_;
  if (pressTurnTime_ > press.Duration()) pressTurnTime_ = -1;
  return turn;
}

// There may be more rows than fit on the drum: those at the back aren't there.
void Fridge::PlaceRows() {
  float extra = ExtraTurn();
  rowsPivot->SetLocalRotation(Quaternion::AngleAxis(-extra, {1, 0, 0}));
  rotationPivot->SetLocalRotation(Quaternion::AngleAxis(-currentRot_ - extra, {1, 0, 0}));
  float round = kRowAngle * static_cast<float>(RowCount());
  for (int i = 0; i < RowCount(); ++i) {
    // Wraps each row to the nearer side of the front. With 8 rows the round is 480 and row 7 at
    // rest gives 420 + 240 = 660, wrapped 180, minus 240 = -60, just beside row 0. Row 3 comes to
    // 180 and is hidden, as the limit is 2.5 * 60 = 150. From six rows on, the jump between the
    // two ends happens among the hidden ones.
    float angle = Repeat(static_cast<float>(i) * kRowAngle + currentRot_ + round / 2, round) - round / 2;
    SceneObject& row = rows_[static_cast<size_t>(i)]->Owner();
    row.SetActive(std::abs(angle) < (kShownRows + 0.5f) * kRowAngle);
    row.SetLocalRotation(Quaternion::AngleAxis(-angle, {1, 0, 0}));
  }
}

void Fridge::ReactToImpact(float delay, float strength) {
  // A shake that is running or still waiting out its delay is not replaced.
  if (impactTime_ >= 0) return;
  impactTime_ = 0;
  impactDelay_ = delay;
  impactStrength_ = strength;
}

void Fridge::TickBody() {
  Vector3 offset;
  if (pressTime_ >= 0) {
    const Curve& press = FridgeCurve("fridgeTouchDownOffsetAnimationCurve");
    // The time stops at the curve's end, so the body stays pressed for as long as the finger does.
    // The release then fades out whatever offset was reached.
    pressTime_ = std::min(pressTime_ + Game::deltaTime, press.Duration());
    offset = pressOffset_ = press.Evaluate(pressTime_);
  } else if (releaseTime_ >= 0) {
    const Curve& release = FridgeCurve("fridgeTouchReleaseAnimationCurve");
    releaseTime_ += Game::deltaTime;
    offset = pressOffset_ * release.x(releaseTime_);
    if (releaseTime_ > release.Duration()) releaseTime_ = -1;
  }
  if (impactTime_ >= 0 && (impactDelay_ -= Game::deltaTime) < 0) {
    const Curve& impact = FridgeCurve("fridgeReactToImpactOffsetAnimationCurve");
    impactTime_ += Game::deltaTime;
    offset += impact.Evaluate(impactTime_) * impactStrength_;
    impactTurn_ =
        FridgeCurve("fridgeReactToImpactRotationAnimationCurve").x(impactTime_ / impact.Duration()) *
        impactStrength_;
    if (impactTime_ > impact.Duration()) {
      impactTime_ = -1;
      // ExtraTurn adds this every frame, so without the reset the drum would stay turned after the
      // shake.
      impactTurn_ = 0;
    }
  }
  body->SetLocalPosition(bodyHome_ + offset);
}

}  // namespace Rollmira
