/*
 * Turns touches into everything a player does on the driving and editing screen. After the world
 * has faded in, OnFrame offers the first finger to the buttons, then the shelf, then the objects
 * in the world and last the ground; whoever takes it keeps the later ones out through curTapIndex,
 * isScrolling_ and currentQVD. Two-finger gestures are read separately at the end. When the last
 * finger has gone, LetGoOfAll clears this shared state. Changes to the world are saved by the
 * editor shortly after the finger lifts.
 */
#include "modules/Drivlo/gui/GuiController.h"

#include <algorithm>
#include <numeric>

#include "engine/animation/Animation.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/cameras/MainCamera.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/shelf/Shelf.h"
#include "modules/Drivlo/sounds/MusicPlayer.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;

namespace Drivlo {

float QVGUIController::ScreenSizeMultiplier() {
  // An unknown density counts as 160. At 320 dpi and a height of 1280 pixels the result is 0.25.
  return (Screen::Dpi() > 0 ? Screen::Dpi() : 160) / static_cast<float>(Screen::Height());
}

void QVGUIController::Fields(FieldVisitor& f) {
  f("m_CarOne", carOne), f("m_CarTwo", carTwo), f("m_TrashCanClosed", trashCanClosed),
      f("m_TrashCanOpen", trashCanOpen), f("m_BombParticle", BombParticle);
  f("m_ShelfBackgroundAnim", ShelfBackgroundAnim), f("m_ShelfItemsAnim", ShelfItemsAnim),
      f("m_ShelfToggleButtonAnim", ShelfToggleButtonAnim), f("m_ShelfArrowAnim", ShelfArrowAnim);
  f("m_ViewToggleButton", viewToggleButton), f("m_PanMultiplier", panMultiplier),
      f("m_TwistMultiplier", twistMultiplier), f("m_LongPressDelay", longPressDelay),
      f("m_LongDragThreshold", longDragThreshold), f("m_DragSphereSize", dragSphereSize);
}

// --- Begin

// Everybody else asks for the car as soon as they start.
void QVGUIController::OnCreate() {
  curTapIndex = -1;
  // The camera must be found before ChooseCar, which makes it follow the car.
  mainCam_ = World::FindFirst<QVMainCamera>();
  longDragThresholdSqr_ = longDragThreshold * longDragThreshold;
  screenSizeMultiplier_ = ScreenSizeMultiplier();
  RefScale = static_cast<float>(Screen::Height()) / RefScreenHeight;
  ChooseCar();
}

void QVGUIController::ChooseCar() {
  // Any other name, even an empty one, chooses the first car.
  const bool isSecond = *QVGameSettings::chosenPlayerObjectName == "CarWithCharacter2";
  (isSecond ? carOne : carTwo)->SetActive(false);
  const Object& car = isSecond ? carTwo : carOne;
  if (Ref<QVGameSettings> settings = World::FindFirst<QVGameSettings>()) settings->setCar(car);
  mainCam_->follow = car;
}

void QVGUIController::OnStart() {
  for (const auto& [mover, clip] : {std::pair(ShelfBackgroundAnim, "ShelfBackground"),
                                    {ShelfItemsAnim, "ShelfItems"},
                                    {ShelfToggleButtonAnim, "ShelfToggleAwayFull"},
                                    {ShelfArrowAnim, "ShelfArrow"}}) {
    if (!mover) continue;
    Ref<AnimationState> state = mover->State(clip);
    // Each animation is put straight into its final pose. The state is enabled with full weight
    // just for the one Sample and switched off again, so that nothing plays.
    state->enabled = true;
    state->weight = 1;
    state->SetNormalizedTime(1);
    mover->Sample();
    state->enabled = false;
  }
  StartRoutine(ShelfSettle(0));
  FindControls();
  // This needs the strip that FindControls has just found. A strip 300 pixels high gives a limit
  // of about 400.
  if (shelfScrollable_) shelfDragLimitOffset = 1.333f * shelfScrollable_->onScreenSize.y;
  Show(deleteButton_, false);
  // The particles move next to the button, not below it, so hiding the button doesn't hide them.
  if (BombParticle && bombButton_) BombParticle->SetParent(bombButton_->Owner().Parent());
  Show(bombButton_, false);
  Show(goBackButton_, false);
  StartRoutine(ResetBomb());
  Toolkit::FadeQuad::Instance()->Faded.Add(this, &QVGUIController::OnFaded);
}

void QVGUIController::FindControls() {
  const auto find = [this](const char* name) {
    Object child = Owner().FindChild(name);
    // A child that is missing leaves an empty reference, which the loops over Buttons skip.
    return child ? child->Get<QVGUITappable>() : Button();
  };
  driveEditToggleButton_ = find("DriveEditToggleButton");
  goBackButton_ = find("GoBackButton");
  goHomeButton_ = find("GoHomeButton");
  restoreButton_ = find("RestoreButton");
  shelfToggleButton_ = find("ShelfToggleButton");
  deleteButton_ = find("DeleteButton");
  bombButton_ = find("BombButton");
  Object strip = Owner().FindChild("ShelfRoot");
  shelfScrollable_ = strip ? strip->Get<QVGUIScrollable>() : Ref<QVGUIScrollable>();
}

// The world appears once it runs evenly.
void QVGUIController::SettleFrameRate() {
  const float frame = Time::UnscaledDeltaTime();
  // The last five frame times go round in a ring; until it is full, the mean covers just those
  // that were filled.
  frames_[framesIndex_] = frame;
  framesAmount_ = std::min(framesAmount_ + 1, 5);
  framesIndex_ = (framesIndex_ + 1) % 5;
  const float mean =
      std::accumulate(frames_, frames_ + framesAmount_, 0.0f) / static_cast<float>(framesAmount_);
  const bool isEven = frame < 0.1f && std::abs(mean - prevAvgFramerate_) < 0.01f;
  prevAvgFramerate_ = mean;
  // Five frames are needed in any case. After three seconds the world appears even if frames are
  // still uneven; before that a frame must stay below 0.1 s and move the mean by less than 0.01 s.
  if (framesAmount_ < 5 || (Time::RealtimeSinceStartup() <= 3 && !isEven)) return;
  displayState_ = DisplayState::Entering;
  Toolkit::FadeQuad::Instance()->FadeInWhite();
}

// --- Every frame

void QVGUIController::OnFrame() {
  if (displayState_ == DisplayState::Loading) SettleFrameRate();
  if (QVEditor::activeEditor->DeletingAllItems) return;
  zoomScaleLevel = mainCam_->pinchLevel;
  if (Input::KeyWentDown(Key::kEscape) && !QVEditor::buttonInputSystemBusy) GoBack();
  // The old count is read before ReadPointer overwrites it, so letting go happens once, in the
  // first frame without a finger.
  const bool wasTouched = touchCount_ > 0;
  if (!ReadPointer()) {
    if (wasTouched) LetGoOfAll();
    return;
  }
  // PickFromShelf may set this later in the same frame, and LongPress then leaves the finger to
  // the toy just taken.
  tookFromShelf_ = false;
  if (!QVEditor::buttonInputSystemBusy) {
    TapButtons();
    ScrollShelf();
  }
  // The order matters: buttons and shelf have had their chance by now and have claimed the finger
  // if they wanted it.
  if (!isScrolling_ && curTapIndex == -1 && QVEditor::isEditing) HandleObjects();
  Gestures();
}

bool QVGUIController::ReadPointer() {
  const std::vector<Touch>& touches = Input::Touches();
  touchCount_ = static_cast<int>(touches.size());
  if (touches.empty()) return false;
  // Only the first finger counts as the pointer; Gestures reads both for itself.
  curTouch_ = VirtualTouch(touches[0]);
  return true;
}

// Nobody may have listened when the last finger was lifted.
void QVGUIController::LetGoOfAll() {
  curTapIndex = -1;
  isScrolling_ = isPanning_ = false;
  curShelfItem_ = nullptr;
  currentQVD = nullptr;
  if (shelfScrollable_) shelfScrollable_->StopScrolling();
  for (const Button& button : Buttons())
    if (button) button->LetGo();
}

void QVGUIController::GoBack() {
  LetGoOfAll();  // later it would stop the shelf's arrow on its way out
  // While editing, going back just ends the editing; a second time leaves for the menu.
  if (QVEditor::isEditing) {
    Show(goBackButton_, false);
    return LeaveEditMode();
  }
  for (const Button& button : {restoreButton_, driveEditToggleButton_, goHomeButton_}) Show(button, false);
  if (Ref<MusicPlayer8bars> music = QVGameSettings::musicPlayer) {
    music->ExitEditMode();
    music->stopExtraMusicLayer();
  }
  LeaveForMenu();
}

std::vector<QVGUIController::Button> QVGUIController::Buttons() const {
  return {driveEditToggleButton_, viewToggleButton, shelfToggleButton_, deleteButton_, bombButton_,
          goBackButton_,          restoreButton_,   goHomeButton_};
}
void QVGUIController::TapButtons() {
  const bool begins = touchCount_ == 1 && !isScrolling_ && curTouch_.phase == TouchPhase::kBegan;
  // Buttons hear of a single finger's beginning and of the end, not of the movement between.
  if (!begins && !curTouch_.IsOver()) return;
  for (const Button& button : Buttons())
    if (button && button->Owner().IsActive()) button->TapButton(curTouch_, *curTapIndex);
}

// --- The shelf

void QVGUIController::ScrollShelf() {
  if (curTapIndex != -1 || currentQVD || !QVEditor::isEditing || !shelfScrollable_) return;
  isScrolling_ = shelfScrollable_->OnScroll(curTouch_);
  if (isScrolling_) return PickFromShelf();
  // A finger that doesn't scroll the strip loses its chosen slot, so a hold has to start over.
  itemPickStartTime_ = 0;
  curShelfItem_ = nullptr;
}

// A toy comes off the shelf when it is pulled up, or held for a moment; otherwise the row follows the finger.
void QVGUIController::PickFromShelf() {
  const Vector3 finger = curTouch_.position;
  // The first frame over a slot just notes the slot, time and place. Pulling and holding are
  // judged from the next frame on.
  if (!curShelfItem_) {
    for (const Ref<QVShelfItem>& item : shelfScrollable_->items) {
      const Vector3 place = Get<Camera>()->WorldToScreen(item->Owner().Position());
      if ((finger.XY() - place.XY()).SqrLength() > item->onScreenRadiusSqr) continue;
      curShelfItem_ = item;
      itemPickStartTime_ = Time::Now();
      itemPickStartPos_ = finger;
      bMovedFingerTooMuch_ = false;
      return;
    }
    return;
  }
  // The limit is in squared pixels, so about 12 pixels of movement rule out holding until a slot
  // is chosen anew. Pulling still works.
  if ((finger - itemPickStartPos_).SqrLength() > 150) bMovedFingerTooMuch_ = true;
  // The pull grows with the screen: at twice RefScreenHeight it takes 200 pixels.
  const bool isPulled = finger.y - itemPickStartPos_.y > RefScale * 100,
             isHeld = !bMovedFingerTooMuch_ && Time::Now() - itemPickStartTime_ > 0.33;
  // When no toy comes back, the slot stays chosen and the next frame tries again.
  if ((!isPulled && !isHeld) || !curShelfItem_->GrabObjectFromShelf(finger.XY())) return;
  curShelfItem_ = nullptr;
  // Clearing this lets HandleObjects run in this very frame.
  isScrolling_ = false;
  shelfScrollable_->StopScrolling();
  tookFromShelf_ = true;
}

// --- What stands in the world

void QVGUIController::HandleObjects() {
  // This goes first, so that an object picked now gets its first OnDrag in the same frame.
  LongPress();
  if (currentQVD && !QVEditor::deleteMode) {
    // An object that returns false has finished with the finger and is let go.
    if (!currentQVD->OnDrag(curTouch_)) currentQVD = nullptr;
    if (curTouch_.IsOver()) SaveSoon();
  }
  if (QVEditor::deleteMode && touchCount_ <= 1 && currentQVD && !bDeleteCountDown_ && curTouch_.IsOver())
    DeleteUnderFinger();
  // The ground moves just when no object is held.
  if (!currentQVD) OnDrag(curTouch_);
}

void QVGUIController::LongPress() {
  if (currentQVD || tookFromShelf_ || QVEditor::draggingObject || touchCount_ > 1 || bDeleteCountDown_)
    return;
  if (curTouch_.phase == TouchPhase::kBegan) {
    bMovedFingerTooMuch_ = false;
    // In delete mode a touch picks at once. Otherwise the wait grows with the zoom: a delay of 0.3
    // at level 2 takes 0.6 s.
    touchTime_ = Time::Now() + (QVEditor::deleteMode ? 0 : longPressDelay * zoomScaleLevel);
  }
  if (Time::Now() >= touchTime_ && !bMovedFingerTooMuch_ && !curTouch_.IsOver()) currentQVD = Pick();
}

// A tap that begins and ends on the same thing.
void QVGUIController::DeleteUnderFinger() {
  // The reference is emptied first because Pick finds nothing while an object is held. If the
  // finger now lies on something else, nothing is deleted.
  Ref<QVDraggable> pressed = std::exchange(currentQVD, nullptr);
  if (Pick() != pressed) return;
  pressed->DestroyClean(true, true);
  SaveSoon();
}
void QVGUIController::SaveSoon() {
  CallAfter(0.1f, Action(&*QVEditor::activeEditor, &QVEditor::Save), "Save");
}

static Ref<QVDraggable> DraggableOf(const RaycastHit3D& hit) {
  // The collider may sit on a child, so the search goes upwards from it.
  return hit ? hit.collider->Owner().GetAbove<QVDraggable>() : Ref<QVDraggable>();
}

Ref<QVDraggable> QVGUIController::Pick() {
  constexpr float kFar = 1000;
  if (waitingForShelfDecision_ || isPanning_ || currentQVD) return {};
  const Ray ray = mainCam_->Get<Camera>()->ScreenRay(curTouch_.position.XY());
  const uint32_t layers = ~QVConstants::Mask(QVConstants::Layers::GUIObject);
  const RaycastHit3D hit = Physics3D::Raycast(ray, kFar, {layers, true});
  Ref<QVDraggable> found = DraggableOf(hit);
  // The wider search needs a point to measure from, so it is left out when the ray hit nothing at
  // all.
  if (!found && hit) found = PickSmall(ray, hit.point);
  if (!found) return {};
  Ref<Rigidbody3D> body = found->Get<Rigidbody3D>();
  // From here on the touch holds a place in the world and no longer a pixel, until ReadPointer
  // replaces it in the next frame.
  curTouch_.position = hit.point;
  if (body && found->ShouldSnapToFinger()) {
    curTouch_.position = body->WorldCenterOfMass();
    // The object is held by the middle of its mass, but at the height of its lowest edge.
    curTouch_.position.y = found->RendererBounds().Min().y;
  }
  return found;
}

// Small things are found from beside them, too.
Ref<QVDraggable> QVGUIController::PickSmall(const Ray& ray, const Vector3& near) const {
  RaycastHit3D hits[64];
  // The sphere widens with the zoom, and at most 64 hits fit into the array.
  const int count = Physics3D::SphereCast(ray, dragSphereSize * zoomScaleLevel, 1000, hits);
  Ref<QVDraggable> nearest;
  float least = 0;
  for (int i = 0; i < count; ++i) {
    Ref<QVDraggable> object = DraggableOf(hits[i]);
    Ref<Rigidbody3D> body = object ? object->Get<Rigidbody3D>() : Ref<Rigidbody3D>();
    if (!body || !object->ShouldSnapToFinger()) continue;
    const float distance = (body->WorldCenterOfMass() - near).SqrLength();
    // The first candidate is taken whatever its distance, since least means nothing before that.
    if (nearest && distance >= least) continue;
    nearest = object;
    least = distance;
  }
  return nearest;
}

// --- The ground

void QVGUIController::OnDrag(const VirtualTouch& touch) {
  if (!QVEditor::isEditing || Gui::IsControlActive() || QVEditor::draggingObject || waitingForShelfDecision_)
    return;
  if (touch.phase == TouchPhase::kBegan) previousPanPosition_ = startPanPosition_ = touch.position;
  if (touch.IsOver()) {
    resetPanPos_ = true;
    isPanning_ = false;
  }
  if (touch.phase != TouchPhase::kMoved) return;
  const float way = (touch.position - startPanPosition_).SqrLength();
  // The threshold is squared before it is scaled: a threshold of 20 at a multiplier of 0.25 gives
  // 400 * 0.25 = 100, so panning begins at 10 pixels.
  if (!isPanning_ && way < longDragThresholdSqr_ * screenSizeMultiplier_) return;
  // The old position is replaced before the check below. The first step after a lifted finger is
  // dropped, so the view doesn't jump by the distance covered up to the threshold.
  const Vector3 step = touch.position - std::exchange(previousPanPosition_, touch.position);
  if (std::exchange(resetPanPos_, false)) return;
  bMovedFingerTooMuch_ = isPanning_ = true;
  const float units =
      mainCam_->pinchLevel * panMultiplier / static_cast<float>(mainCam_->Get<Camera>()->PixelHeight());
  // The offset runs against the finger, so the ground seems to stick to it. At a pinch level of
  // 10, a multiplier of 1 and 1000 pixels, one pixel moves 0.01 units.
  mainCam_->AddToPanOffset({-step.x * units, 0, -step.y * units});
}

// --- Two fingers

void QVGUIController::Gestures() {
  const std::vector<Touch>& touches = Input::Touches();
  // Any other number of fingers stores a zero span, so the first frame with two after that sets
  // the start and gives no gesture.
  const Vector2 span = touches.size() == 2 ? touches[1].position - touches[0].position : Vector2(),
                before = std::exchange(lastSpan_, span);
  if (span.SqrLength() == 0 || before.SqrLength() == 0) return;
  OnPinch(span.Length() - before.Length());
  // The difference is taken the short way round: from 179 to -179 degrees is a turn of 2, not of
  // -358.
  OnTwist(DeltaAngle(std::atan2(before.y, before.x) * kRadToDeg, std::atan2(span.y, span.x) * kRadToDeg));
}
void QVGUIController::OnPinch(float delta) {
  if (isScrolling_ || curTapIndex != -1 || QVEditor::draggingObject) return;
  mainCam_->pinchDelta = delta;
  // Zooming counts as movement, so it can't end in a long press.
  bMovedFingerTooMuch_ = true;
}
void QVGUIController::OnTwist(float rotation) {
  // Twisting turns an object while it is dragged, just when OnPinch holds still.
  if (QVEditor::draggingObject && QVEditor::draggingObject->IsDragging())
    QVEditor::draggingObject->Turn(rotation * twistMultiplier);
}

// --- Within the screen

Vector3 QVGUIController::ClampMousePositionWithinScreenBoundaries(Vector3 position,
                                                                  float borderFraction) const {
  Ref<Camera> camera = mainCam_->Get<Camera>();
  const auto width = static_cast<float>(camera->PixelWidth()),
             height = static_cast<float>(camera->PixelHeight());
  // Both directions use a border taken from the height. For 1280 by 800 pixels and 0.1 it is 80,
  // so x stays within 80 to 1200 and y within 80 to 720.
  const float border = height * borderFraction;
  return {Clamp(position.x, border, width - border), Clamp(position.y, border, height - border), position.z};
}
Vector3 QVGUIController::ClampMousePositionWithinUsableScreenBoundaries(Vector3 position,
                                                                        float borderFraction) const {
  Vector3 inside = ClampMousePositionWithinScreenBoundaries(position, borderFraction);
  if (menuShowing) {
    auto height = static_cast<float>(mainCam_->Get<Camera>()->PixelHeight());
    // With the shelf open, the lower limit is the line above the strip instead of the border. The
    // original y is clamped again, while x keeps its border.
    inside.y = Clamp(position.y, shelfDragLimitOffset, height * (1 - borderFraction));
  }
  return inside;
}

}  // namespace Drivlo
