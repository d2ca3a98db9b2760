/*
 * Slides the tray in and out by moving its camera, moves the main camera along with it, and keeps
 * the trash can and buttons at the screen's edges. Setup gathers the plates and notes where both
 * cameras rest; LateSetup and the slide build on that. Open and Close flip isOpen_ and start a
 * slide, which TickSlide, first in Tick, turns into cameraPosition_.y, openAmount_ and the main
 * camera's place. The rest of the frame reads these. Trash mode is a separate flag, dropped when
 * the tray closes or the station changes.
 */
#include "modules/Rollmira/tray/TrayManager.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"

using namespace engine;

namespace Rollmira {

static constexpr float kOpenHeight = 1.5f;  // that it rises on the screen, in units of its camera

void TrayManager::Fields(FieldVisitor& f) {
  f("trayCamera", trayCamera), f("trayBackgroundCamera", trayBackgroundCamera);
  f("fakeTransform", fakeTransform), f("trayPlatesGroup", trayPlatesGroup);
  f("audioController", audioController), f("trayTrashCan", trayTrashCan), f("touchCollider", touchCollider);
  f("trayButton", trayButton), f("traySwitcherButton", traySwitcherButton);
  f("throwIntoTrayButton", throwIntoTrayButton);
  f("platesTray", platesTray), f("condimentsTray", condimentsTray), f("trayFlap", trayFlap);
}

void TrayManager::Init() {
  InitSubComponent(platesTray);
  InitSubComponent(condimentsTray);
  InitSubComponent(trayFlap);
}

void TrayManager::Setup() {
  TheGame().stationManager->onStationTransition.Add([this] { SetTrashModeActive(false); });
  TheGame().stationManager->onStationSelect.Add(this, &TrayManager::OnStationSelect);
  closePosition_ = trayCamera->Owner().LocalPosition().y;
  SceneObject& view = TheGame().cameraManager->mainCamera->Owner();
  mainCameraHome_ = view.LocalPosition();
  mainCameraHomeRotation_ = view.LocalRotation();
  cameraPosition_ = trayCamera->Owner().LocalPosition();
  plates_ = trayPlatesGroup->GetAllBelow<TrayPlate>();
  // The trash can must be last, as GetLastMovingPlate takes the one before the end. The list has
  // to be complete before the loop, since SetupTrayPlate looks up its neighbour through this
  // manager.
  if (plates_.empty() || plates_.back() != trayTrashCan) plates_.push_back(trayTrashCan);
  for (size_t i = 0; i < plates_.size(); ++i) plates_[i]->SetupTrayPlate(static_cast<int>(i));
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TrayManager::OnTouch}, STTouchPriority::GUI);
}

// orthographicSize is half the height in view: 3 at an aspect of 1.5 gives 3 * 2 * 1.5 = 9 units.
float TrayManager::VisibleWidth() const { return trayCamera->orthographicSize * 2 * trayCamera->Aspect(); }

void TrayManager::LateSetup() {
  draggingBounds_.x = plates_.front()->Owner().Position().x - 0.21f * VisibleWidth();
  draggingBounds_.y = LeftEnd();
  cameraPosition_.x = draggingTarget_ = draggingBounds_.y;
  platesTray.Show(false);
  condimentsTray.Hide(false);
  throwIntoTrayButton->Hide(false);
}

// Where the view is when it shows the last plate beside the bin.
float TrayManager::LeftEnd() const {
  constexpr float kBin = 2.08f;  // from the edge of the screen to the middle of the plate beside it
  const TrayPlate& last = *GetLastMovingPlate();
  // With a width of 10 and a plate at -8, size 1 and halfBoard 0, this is -8 + 5 - 2.08 = -5.08.
  // The screen's left edge is then at -10.08, 2.08 from the plate.
  return last.Owner().Position().x - last.halfBoard * last.GetSize() + VisibleWidth() / 2 - kBin;
}

bool TrayManager::HasFood() const { return !TheGame().foodManager->trayFoods.empty(); }

// --- Open and closed

void TrayManager::Open(bool animateTransition, bool ignoreIfRecentlyChanged) {
  if (isOpen_ || (ignoreIfRecentlyChanged && Game::time - lastChangedTime_ < 0.1f)) return;
  isOpen_ = true;
  lastChangedTime_ = Game::time;
  AnimateButton("OpenTrayButtonAnimation", animateTransition);
  StartSlide("openCurve", closePosition_ - kOpenHeight, animateTransition);
  platesTray.OnOpenMainTray();
  condimentsTray.OnOpenMainTray();
  if (animateTransition) audioController->OpenTray();
}

void TrayManager::Close(bool animateTransition, bool ignoreIfRecentlyChanged) {
  if (!isOpen_ || (ignoreIfRecentlyChanged && Game::time - lastChangedTime_ < 0.1f)) return;
  isOpen_ = false;
  lastChangedTime_ = Game::time;
  AnimateButton("CloseTrayButtonAnimation", animateTransition);
  StartSlide("closeCurve", closePosition_, animateTransition);
  // After isOpen_ has become false, so leaving trash mode here does not play its own sound.
  SetTrashModeActive(false);
  platesTray.OnCloseMainTray();
  condimentsTray.OnCloseMainTray();
  if (animateTransition) audioController->CloseTray();
}

void TrayManager::Toggle() {
  if (isOpen_)
    Close(true, false);
  else
    Open(true, false);
}

void TrayManager::AnimateButton(const char* clip, bool animate) const {
  Animation& animation = *trayButton->Get<Animation>();
  animation.CrossFade(clip, animate ? 0.1f : 0);
  if (!animate) animation.State(clip)->SetNormalizedTime(0.99f);
}

// It begins where the camera is now, so turning back halfway makes no leap. Without animation the
// clock starts at the curve's end, and the next TickSlide that moves it on finishes the slide;
// until then IsAnimating stays true.
void TrayManager::StartSlide(const char* curve, float target, bool animate) {
  animationCurve_ = &(*Curves().tray)[curve];
  animationStart_ = cameraPosition_.y;
  animationEnd_ = target;
  animationTime_ = animate ? 0 : animationCurve_->Duration();
}

// A station of the other kind is seen differently while the tray is open.
void TrayManager::OnStationSelect() {
  const StationManager& stations = *TheGame().stationManager;
  if (!isOpen_ || !stations.prevStation || stations.prevStation->setupType == stations.station->setupType)
    return;
  // The second flag must be false, or the 0.1 s guard would stop the Open. cameraPosition_.y does
  // not change in between, so a fully open tray stays put while TickSlide places the main camera
  // by the new station's offsets.
  Close(false, false);
  Open(false, false);
}

void TrayManager::TickSlide() {
  if (animationTime_ < 0) return;
  float duration = animationCurve_->Duration();
  animationTime_ += Time::DeltaTime();
  // Nothing clamps share, so a curve that passes 1 carries the camera beyond its target; done is
  // linear and clamped, for openAmount_. Opening from 0 to -1.5 with a share of 0.4 gives y = -0.6
  // and closed = 0.6.
  float share = animationCurve_->x(animationTime_), done = Clamp01(animationTime_ / duration);
  cameraPosition_.y = animationStart_ + share * (animationEnd_ - animationStart_);
  openAmount_ = isOpen_ ? done : 1 - done;
  float closed = isOpen_ ? 1 - share : share;
  const Ref<Station>& station = TheGame().stationManager->station;
  SceneObject& view = TheGame().cameraManager->mainCamera->Owner();
  Vector3 openPlace = mainCameraHome_ + Vector3(0, -0.2f, 0) + station->openTrayOffset;
  Quaternion openTurn = mainCameraHomeRotation_ * Quaternion::Euler(station->openTrayRotation);
  view.SetLocalPosition(openPlace + (mainCameraHome_ - openPlace) * closed);
  view.SetLocalRotation(Utils::SlerpUnclamped(openTurn, mainCameraHomeRotation_, closed));
  if (animationTime_ <= duration) return;
  animationTime_ = -1;
  openAmount_ = isOpen_ ? 1 : 0;
}

void TrayManager::ShowTrayButton(bool show) {
  if (show == isTrayButtonVisible_) return;
  isTrayButtonVisible_ = show;
  if (!show) Close(true, false);
}

// --- What it shows

void TrayManager::OpenPlatesTray() {
  if (!platesTray.IsShowing()) ToggleTrayType();
}

// Both trays turn over together from the opposite states LateSetup gave them; toggling one alone
// would break that pairing.
void TrayManager::ToggleTrayType() {
  platesTray.Toggle();
  condimentsTray.Toggle();
  trayFlap.Toggle();
  Tracking::RegisterCondimentsView();
  audioController->SwitchBetweenFoodCondiments();
}

void TrayManager::SwitchDepth() {
  platesTray.SwitchDepth();
  condimentsTray.SwitchDepth();
}

void TrayManager::SetTrashModeActive(bool active) {
  if (active != trashModeActive_)
    active ? throwIntoTrayButton->SetTrashCan() : throwIntoTrayButton->SetTray();
  if (active)
    audioController->TrashCanModeOn();
  else if (isOpen_ && trashModeActive_)
    audioController->TrashCanModeOff();
  // Written last, as the tests above need the mode before.
  trashModeActive_ = active;
}

// --- Every frame

void TrayManager::Tick() {
  TickSlide();
  bool visible = isOpen_ || IsAnimating();
  if (visible != isVisible_) {
    isVisible_ = visible;
    if (trayBackgroundCamera) trayBackgroundCamera->SetEnabled(visible);
  }
  // Plates change in size and place, so the left bound is found anew; the min keeps it from
  // passing the right one when the row is short.
  draggingBounds_.y = std::min(LeftEnd(), draggingBounds_.x);
  TickScrolling();
  SceneObject& view = trayCamera->Owner();
  // x is left alone: scrolling reaches platesTray as a distance from this camera.
  view.SetLocalPosition({view.LocalPosition().x, cameraPosition_.y, cameraPosition_.z});
  platesTray.SetHorizontalPosition(cameraPosition_.x - view.Position().x);
  TickHovering();
  TickSideDrag();
  // In order of index, because a plate may place itself by the one before, which must have moved
  // already.
  for (const Ref<TrayPlate>& plate : plates_) plate->UpdateTrayPlate();
  if (trashModeActive_) audioController->TrashCanModeLoop();
}

void TrayManager::LateTick() {
  PlaceSides();
  TickMagicButton();
}

// The trash can stands at the left edge of the screen, the buttons at the right one.
void TrayManager::PlaceSides() {
  const Vector3 middle = trayCamera->Owner().Position();
  // At 1/60 s this covers a sixth of the way left; from a tenth of a second on, all of it.
  float half = VisibleWidth() / 2, share = Clamp01(10 * Time::DeltaTime());
  if (std::exchange(placedWidth_, half) != half)
    condimentsTray.Spread(middle.x - half + 1.5f, middle.x + half - 2.45f);
  trashOffset_ = Lerp(trashOffset_, trashModeActive_ ? 0.25f : 0, share);
  SceneObject& can = trayTrashCan->Owner();
  can.SetPosition({middle.x - half + 0.72f + trashOffset_, can.Position().y, can.Position().z});
  // It rides up a little with the open tray, and sinks out of the screen when there is none.
  buttonOffset_ = Lerp(buttonOffset_, !isTrayButtonVisible_ ? -2 : isOpen_ ? 0.2f : 0, share);
  SceneObject& button = trayButton->Owner();
  float low = middle.y - trayCamera->orthographicSize;
  button.SetPosition({middle.x + half - 0.6f, low + 0.5f + buttonOffset_, button.Position().z});
  SceneObject& switcher = traySwitcherButton->Owner();
  switcher.SetPosition({middle.x + half - 1.75f, switcher.Position().y, switcher.Position().z});
  SceneObject& magic = throwIntoTrayButton->Owner();
  magic.SetPosition({middle.x + half - 0.6f, low + 1.4f + 0.6f * openAmount_, magic.Position().z});
}

// It sweeps up what lies at the station.
void TrayManager::TickMagicButton() {
  const StationManager& stations = *TheGame().stationManager;
  // The button waits for a second without touches and for the station change to end before it
  // appears, but goes as soon as the food or the tray button is gone.
  bool hasFood = isTrayButtonVisible_ && !TheGame().foodManager->sceneFoods.empty();
  if (isMagicButtonShown_ && !hasFood) {
    if (isOpen_ && !stations.IsTransitioning()) audioController->MagicButtonDisappear();
    throwIntoTrayButton->Remove();
    isMagicButtonShown_ = false;
  } else if (!isMagicButtonShown_ && hasFood && !stations.IsTransitioning() &&
             Game::time - lastTouchTime_ > 1) {
    throwIntoTrayButton->Appear();
    audioController->MagicButtonAppear();
    isMagicButtonShown_ = true;
  }
}

}  // namespace Rollmira
