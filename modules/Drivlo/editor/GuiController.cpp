/*
 * Turns presses and finger movements into changes to the world. Every frame sets the buttons from
 * the editor's state; while editing, FingerDown decides what the finger holds, and holds_ keeps
 * that choice for FingerMoved, TwoFingers and FingerUp. A toy pulled from the shelf changes the
 * choice from shelf to object midway. Lifting the finger settles the object, deletes it or puts it
 * away, and then asks for a save. StopEditing and ToggleDelete call LetGo first, so that a drag
 * ends before the mode changes.
 */
#include "modules/Drivlo/editor/GuiController.h"

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "modules/Drivlo/camera/MainCamera.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Shelf.h"
#include "modules/Drivlo/music/MusicPlayer.h"
#include "modules/Drivlo/system/Entry.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVGUIController::Fields(FieldVisitor& f) {
  f("m_MainCam", m_MainCam), f("m_Shelf", m_Shelf);
  f("m_DriveButtons", m_DriveButtons), f("m_EditButtons", m_EditButtons),
      f("m_DeleteButtons", m_DeleteButtons);
  f.Operation("StartEditing", this, &QVGUIController::StartEditing);
  f.Operation("StopEditing", this, &QVGUIController::StopEditing);
  f.Operation("Restore", this, &QVGUIController::Restore);
  f.Operation("ToggleDelete", this, &QVGUIController::ToggleDelete);
  f.Operation("ToggleShelf", this, &QVGUIController::ToggleShelf);
  f.Operation("ToggleBomb", this, &QVGUIController::ToggleBomb);
  f.Operation("ToggleView", this, &QVGUIController::ToggleView);
}

// --- Buttons

void QVGUIController::StartEditing() {
  // The extra music layer stops only if the editor reports that it did go into editing mode.
  if (QVEditor::activeEditor->ActivateEditingMode() && MusicPlayer8bars::Instance)
    MusicPlayer8bars::Instance->stopExtraMusicLayer();
}
void QVGUIController::StopEditing() {
  // Clearing the flag is enough to call off a running CountDown, which looks at it before each
  // tick and again before deleting.
  bDeleteCountDown = false;
  LetGo();
  QVEditor::activeEditor->DeactivateEditingMode();
}
void QVGUIController::Restore() { QVEditor::activeEditor->StartRestore(); }
void QVGUIController::ToggleDelete() {
  if (QVEditor::buttonInputSystemBusy) return;
  bDeleteCountDown = false;
  // Must come before the mode flips: LetGo skips DragEnd and SetHome in delete mode, so a toy in
  // the hand would be left in the middle of its drag.
  LetGo();
  QVEditor::activeEditor->SetDeleteMode(!QVEditor::deleteMode);
}
void QVGUIController::ToggleShelf() {
  if (QVEditor::buttonInputSystemBusy || QVEditor::deleteMode) return;
  m_Shelf->SetShowing(!m_Shelf->IsShowing());
  QVGameSettings::Play("Sounds/shelf", 0.6f);
}
void QVGUIController::ToggleBomb() {
  // A countdown called off by ToggleDelete or StopEditing may still be waiting out its half
  // second. Unless it is stopped here, it would see the flag set again and run beside the new one.
  StopRoutine("CountDown");
  bDeleteCountDown = !bDeleteCountDown;
  if (bDeleteCountDown) StartRoutine(CountDown(), "CountDown");
}
void QVGUIController::ToggleView() { m_MainCam->SwitchToDrivingCamera(m_MainCam->chosenPOV == 1 ? 2 : 1); }
void QVGUIController::GoBack() {
  if (QVEditor::buttonInputSystemBusy) return;
  // The first press only leaves the editor; it takes another one, outside editing, to reach the
  // menu.
  if (QVEditor::isEditing) return StopEditing();
  if (MusicPlayer8bars::Instance) MusicPlayer8bars::Instance->stopExtraMusicLayer();
  Toolkit::FadeQuad::Instance()->FadeOutTo(SceneNames::Menu);
}
// Three seconds to think again.
Routine QVGUIController::CountDown() {
  // Six ticks half a second apart, with the last argument of Play rising from 1 to 1.5.
  for (int i = 0; i < 6 && bDeleteCountDown; ++i) {
    QVGameSettings::Play("Sounds/tick", 0.6f, 1 + 0.1f * static_cast<float>(i));
    co_await Seconds(0.5f);
  }
  // Reads and clears the flag in one step: nothing is deleted if it was called off during the last
  // wait, and the next ToggleBomb starts a fresh countdown.
  if (std::exchange(bDeleteCountDown, false)) QVEditor::activeEditor->DeleteAll();
}

void QVGUIController::ShowButtons() {
  // While the editor is busy all three groups are hidden, whatever the mode.
  bool busy = QVEditor::buttonInputSystemBusy, editing = QVEditor::isEditing;
  for (const Ref<SceneObject>& button : m_DriveButtons) button->SetActive(!editing && !busy);
  for (const Ref<SceneObject>& button : m_EditButtons) button->SetActive(editing && !busy);
  for (const Ref<SceneObject>& button : m_DeleteButtons)
    button->SetActive(editing && !busy && QVEditor::deleteMode);
}

// --- Fingers

void QVGUIController::OnFrame() {
  ShowButtons();
  if (Input::KeyWentDown(Key::kEscape)) GoBack();
  // Comes after ShowButtons and the back key, which work outside editing too, and sees at once if
  // GoBack has just ended it.
  if (!QVEditor::isEditing || QVEditor::buttonInputSystemBusy) return;
  Vector2 finger = Input::MousePosition();
  if (Input::MouseWentDown(0))
    FingerDown(finger);
  else if (Input::MouseHeld(0))
    FingerMoved(finger, finger - lastFinger_);
  // Not part of the chain above, so a press and release within one frame still pass through both
  // FingerDown and FingerUp.
  if (Input::MouseWentUp(0)) FingerUp(finger);
  lastFinger_ = finger;
  TwoFingers();
}

// Meets the level plane through the origin, not the objects on it. A ray that misses the plane
// gives the origin.
Vector3 QVGUIController::OnGround(Vector2 finger) const {
  Ray ray = m_MainCam->Get<Camera>()->ScreenRay(finger);
  float distance = 0;
  return Plane({0, 1, 0}, {}).Raycast(ray, distance) ? ray.At(distance) : Vector3();
}

// Where a thing only feels the car it isn't.
static bool IsThere(const RaycastHit3D& hit, const QVDraggable& object, const Vector3& ground) {
  // A solid collider counts wherever it is hit. A trigger counts only if the ground point lies
  // within the visible bounds: with centre x 4 and width 2, from 3 to 5, and likewise in z.
  if (!hit.collider->IsTrigger()) return true;
  Bounds seen = object.Seen();
  return std::abs(ground.x - seen.center.x) <= seen.Size().x / 2 &&
         std::abs(ground.z - seen.center.z) <= seen.Size().z / 2;
}

// Small things are found from a little beside them, too.
Ref<QVDraggable> QVGUIController::Pick(Vector2 finger) const {
  Ray ray = m_MainCam->Get<Camera>()->ScreenRay(finger);
  // The thin ray goes first, so a thing right under the finger wins over a neighbour that only the
  // wide one touches. At most 16 hits are looked at for each radius.
  for (float radius : {0.1f, 2.5f}) {
    RaycastHit3D hits[16];
    int count = Physics3D::SphereCast(ray, radius, 1000, hits);
    for (int i = 0; i < count; ++i)
      if (Ref<QVDraggable> found = hits[i].collider->Owner().GetAbove<QVDraggable>();
          found && IsThere(hits[i], *found, OnGround(finger)))
        return found;
  }
  return {};
}

void QVGUIController::FingerDown(Vector2 finger) {
  // Reset first, so that a press on a button leaves nothing held and the moves that follow do
  // nothing.
  holds_ = Holds::kNothing;
  if (Ref<EventSystem> buttons = EventSystem::Current(); buttons && buttons->IsPointerOverObject()) return;
  if (m_Shelf->Contains(finger)) {
    holds_ = Holds::kShelf;
    curShelfItem = m_Shelf->ItemAt(finger);
    itemPickStartPos = finger;
    itemPickStartTime = Time::Now();
    return;
  }
  currentQVD = Pick(finger);
  holds_ = currentQVD ? Holds::kObject : Holds::kGround;
  // In delete mode the object is only remembered; FingerUp decides about it.
  if (currentQVD && !QVEditor::deleteMode) currentQVD->DragBegin(OnGround(finger));
}

// A toy comes off the shelf when it is pulled up or held for a moment; otherwise the row follows the finger.
void QVGUIController::PullFromShelf(Vector2 finger, Vector2 way) {
  Vector2 pulled = finger - itemPickStartPos;
  // Distances are meant for a screen 768 pixels high. At 1536 the factor is 2: a toy comes off
  // after a pull of more than 200 pixels upwards, or after 0.33 seconds with less than 24 pixels
  // sideways.
  float reference = static_cast<float>(Screen::Height()) / 768;
  bool isHeld = std::abs(pulled.x) < 12 * reference && Time::Now() - itemPickStartTime > 0.33;
  bool takes = curShelfItem && (pulled.y > 100 * reference || isHeld);
  currentQVD = takes ? curShelfItem->GrabObjectFromShelf(OnGround(finger)) : Ref<QVDraggable>();
  // Also reached when the finger is between slots or the slot is empty, so the row still scrolls.
  if (!currentQVD) return m_Shelf->Scroll(way.x);
  m_Shelf->EndScroll();
  // From the next move on FingerMoved drags the toy and no longer comes here.
  holds_ = Holds::kObject;
  currentQVD->SetEditing(true);
  currentQVD->DragBegin(OnGround(finger));
}

void QVGUIController::FingerMoved(Vector2 finger, Vector2 way) {
  if (holds_ == Holds::kShelf) return PullFromShelf(finger, way);
  if (holds_ == Holds::kObject && currentQVD && !QVEditor::deleteMode)
    return currentQVD->DragTo(OnGround(finger));
  // Both points are taken with the camera as it stands now. If the finger goes from ground x 3 to
  // 5, the offset is -2, and the ground seems to stick to the finger. With two fingers down,
  // panning leaves the view to Pinch.
  if (holds_ == Holds::kGround && Input::TouchCount() < 2)
    m_MainCam->AddToPanOffset(OnGround(finger - way) - OnGround(finger));
}

void QVGUIController::FingerUp(Vector2 finger) {
  m_Shelf->EndScroll();
  // Empties the hand before anything else, so no later call can reach an object that is about to
  // be destroyed.
  Ref<QVDraggable> held = std::exchange(currentQVD, nullptr);
  if (std::exchange(holds_, Holds::kNothing) != Holds::kObject || !held) return;
  if (QVEditor::deleteMode) {
    // Sliding off the object before lifting the finger spares it.
    if (Pick(finger) != held) return;
    held->DestroyClean(true);
  } else if (m_Shelf->Contains(finger)) {
    held->DestroyClean(false);
  } else {
    held->DragEnd();
    held->SetHome();
  }
  CallAfter(0, Action(&*QVEditor::activeEditor, &QVEditor::Save));  // once what was destroyed is gone
}

// Ends a hold without a finger being lifted: the object settles where it is, even over the shelf,
// and no save is asked for. In delete mode its drag was never begun, so there is nothing to end.
void QVGUIController::LetGo() {
  m_Shelf->EndScroll();
  Ref<QVDraggable> held = std::exchange(currentQVD, nullptr);
  if (std::exchange(holds_, Holds::kNothing) != Holds::kObject || !held || QVEditor::deleteMode) return;
  held->DragEnd();
  held->SetHome();
}

void QVGUIController::TwoFingers() {
  const std::vector<Touch>& touches = Input::Touches();
  // The span is zero unless exactly two fingers are down, so the first frame with two only records
  // it and the next one has something to compare with.
  Vector2 span = touches.size() == 2 ? touches[1].position - touches[0].position : Vector2(),
          before = std::exchange(lastSpan_, span);
  if (span.SqrLength() == 0 || before.SqrLength() == 0) return;
  // DeltaAngle takes the short way round: from 179 to -179 degrees is a twist of 2, not -358, and
  // the object gets Turn(-4).
  float twist =
      DeltaAngle(std::atan2(before.y, before.x) * kRadToDeg, std::atan2(span.y, span.x) * kRadToDeg);
  if (holds_ == Holds::kObject && currentQVD)
    currentQVD->Turn(-2 * twist);
  else if (holds_ == Holds::kGround)
    m_MainCam->Pinch(span.Length() - before.Length());
}

}  // namespace Drivlo
