/*
 * Measures the controls of a world once, then works with them in screen pixels. OnCreate takes the
 * camera from the controller's object, reads size and middle from the collider and places the
 * control; from then on IsHit decides with these stored numbers, which UpdateScreenPosFromWorld
 * must renew after a control has moved. A button turns touches into a press and a release and
 * reports to the controller, while the strip turns them into a movement that runs on by itself.
 * Pop-up boxes take no touches but listen to the event bus.
 */
#include "modules/Drivlo/gui/GuiElement.h"

#include <algorithm>
#include <numeric>

#include "engine/animation/Animation.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/gui/GuiController.h"
#include "modules/Drivlo/shelf/Shelf.h"

using namespace engine;

namespace Drivlo {

// --- Where it is

void QVGUIElement::Fields(FieldVisitor& f) {
  f("m_ScreenEdge", ScreenEdge), f("m_ElementPosition", elementPosition),
      f("m_OverrideInitialPosition", overrideInitialPosition),
      f("m_ExtraRadiusTouchScale", extraRadiusTouchScale);
}

// Measuring moves the object to pixel (0, 0), so its place is kept first and given back if there
// is no camera or usable collider, or if overrideInitialPosition is set. In that last case
// onScreenPos still holds the corner position until UpdateScreenPosFromWorld is called.
void QVGUIElement::OnCreate() {
  MyAnimationComponent = GetBelow<Animation>();
  RefScale = static_cast<float>(Screen::Height()) / QVGUIController::RefScreenHeight;
  elementPosition.x *= RefScale;
  elementPosition.y *= RefScale;
  controller = World::FindFirst<QVGUIController>();
  guiCamera = controller ? controller->Get<Camera>() : Ref<Camera>();
  const Vector3 place = Owner().Position();
  if (!guiCamera || !SetInitialScreenSizeAndPosition()) return Owner().SetPosition(place);
  const Vector3 shown = guiCamera->WorldToScreen(Owner().Position() + inWorldOffset_);
  // shown is where the shape's middle appears while the object stands at pixel (0, 0). Taking it
  // off puts the middle, not the object's origin, on onScreenPos: with shown.x 10 and a target of
  // 100 the object goes to 90.
  if (overrideInitialPosition)
    Owner().SetPosition(place);
  else
    Owner().SetPosition(guiCamera->ScreenToWorld(onScreenPos - shown + Vector3(0, 0, elementPosition.z)));
}

bool QVGUIElement::SetInitialScreenSizeAndPosition() {
  Ref<Collider3D> collider = Get<Collider3D>();
  if (!collider) return Log::Error(Owner().Path() + " GUI element has no collider", this), false;
  const float dpi = Screen::Dpi() > 0 ? Screen::Dpi() : 160;
  Owner().SetPosition(guiCamera->ScreenToWorld({}));
  const Vector3 scale = Owner().LossyScale(), corner = Owner().Position();
  if (Ref<BoxCollider3D> box = Get<BoxCollider3D>()) {
    sizeXWorld = box->Size().x * scale.x;
    onScreenSize = guiCamera->WorldToScreen(corner + Scale(box->Size() / 2, scale));
    inWorldOffset_ = Scale(box->Center(), scale);
  } else if (Ref<SphereCollider3D> ball = Get<SphereCollider3D>()) {
    const float largest = std::max({scale.x, scale.y, scale.z});
    sizeXWorld = largest * ball->Radius();
    onScreenSize = guiCamera->WorldToScreen(corner + Vector3(1, 1, 1) * sizeXWorld);
    onScreenRadiusSqr = onScreenSize.x * onScreenSize.x;
    // This enlarges a squared radius: 320 dpi on a screen 1280 pixels high gives a factor of 1.25,
    // thus about 12 percent more radius.
    if (extraRadiusTouchScale) onScreenRadiusSqr *= dpi / static_cast<float>(Screen::Height()) + 1;
    inWorldOffset_ = ball->Center() * largest;
  } else {
    return Log::Error(Owner().Path() + " GUI element has unsupported collider", this), false;
  }
  PutIntoCorner();
  DestroyNow(collider);
  return true;
}

// elementPosition is the gap between the edges of screen and shape, so half the size is added to
// reach the middle: gap 20, half size 30 and width 1024 give x = 50 on the left and 974 on the
// right. The 2 is the depth before the camera, as in WorldX.
void QVGUIElement::PutIntoCorner() {
  const bool isRight = ScreenEdge == ScreenAlignment::TopRight || ScreenEdge == ScreenAlignment::BottomRight,
             isTop = ScreenEdge == ScreenAlignment::TopLeft || ScreenEdge == ScreenAlignment::TopRight;
  const float x = elementPosition.x + onScreenSize.x, y = elementPosition.y + onScreenSize.y;
  onScreenPos = {isRight ? static_cast<float>(Screen::Width()) - x : x,
                 isTop ? static_cast<float>(Screen::Height()) - y : y, 2};
}

// Clips move the object with the Animation, which may lie below this one, so the position is read
// there.
void QVGUIElement::UpdateScreenPosFromWorld() {
  const SceneObject& moved = MyAnimationComponent ? MyAnimationComponent->Owner() : Owner();
  onScreenPos = guiCamera->WorldToScreen(moved.Position() + inWorldOffset_);
}

void QVGUIElement::RestoreAnim() {
  if (MyAnimationComponent) MyAnimationComponent->Rewind();
}

// A finger exactly 40 pixels from the middle of a control with half size 40 gives x = 0 and hits
// only with the border. TapButton presses without the border and releases with it. Round controls
// count their edge either way.
bool QVGUIElement::IsHit(const Vector3& touch, bool withBorder) const {
  const Vector2 way = touch.XY() - onScreenPos.XY();
  if (onScreenRadiusSqr != 0) return way.SqrLength() <= onScreenRadiusSqr;
  const float x = std::abs(way.x) - onScreenSize.x, y = std::abs(way.y) - onScreenSize.y;
  return withBorder ? x <= 0 && y <= 0 : x < 0 && y < 0;
}

// --- Buttons

void QVGUITappable::Fields(FieldVisitor& f) {
  QVGUIElement::Fields(f);
  f("m_PressAnimationName", pressAnimationName), f("m_ReleaseAnimationName", releaseAnimationName),
      f("m_CancelAnimationName", cancelAnimationName), f("m_AppearAnimationName", appearAnimationName),
      f("m_DontPlaySound", dontPlaySound);
}

// OnDisable may have cut off DeferredControllerNotify before it cleared buttonIsBusy_; without
// this reset the button would go on refusing touches.
void QVGUITappable::OnEnable() {
  buttonIsBusy_ = waitingForRelease = false;
  MyTouchIndex = -1;
  if (!MyAnimationComponent) return;
  if (appearAnimationName.empty())
    RestoreButtonAnimState();
  else
    Play(appearAnimationName);
}
void QVGUITappable::OnDisable() { StopRoutine("DeferredControllerNotify"); }

void QVGUITappable::Play(const std::string& clip) {
  if (!MyAnimationComponent || clip.empty()) return;
  MyAnimationComponent->Rewind(clip);
  MyAnimationComponent->Play(clip);
}
void QVGUITappable::RestoreButtonAnimState() {
  if (!MyAnimationComponent || cancelAnimationName.empty()) return;
  MyAnimationComponent->Play(cancelAnimationName);
  MyAnimationComponent->State(cancelAnimationName)->SetNormalizedTime(1);
}

// A free button takes only a touch that begins on it, and writes the finger into curTouchIndex.
// Sliding off and back does no harm, since only the place where the touch ends is tested.
void QVGUITappable::TapButton(const VirtualTouch& inputTouch, int& curTouchIndex) {
  if (buttonIsBusy_) return;
  if (MyTouchIndex == -1) {
    if (inputTouch.phase != TouchPhase::kBegan || !IsHit(inputTouch.position, false)) return;
    waitingForRelease = true;
    Play(pressAnimationName);
    MyTouchIndex = curTouchIndex = inputTouch.touchIndex;
    return;
  }
  if (!waitingForRelease || MyTouchIndex != curTouchIndex || !inputTouch.IsOver()) return;
  // Both indices are freed before Release, because without a release clip that calls the
  // controller at once.
  curTouchIndex = -1;
  if (!IsHit(inputTouch.position, true)) return LetGo();
  waitingForRelease = false;
  MyTouchIndex = -1;
  Release();
}

void QVGUITappable::LetGo() {
  if (!std::exchange(waitingForRelease, false)) return;
  MyTouchIndex = -1;
  if (MyAnimationComponent && !pressAnimationName.empty()) MyAnimationComponent->Rewind(pressAnimationName);
  Play(cancelAnimationName);
}

void QVGUITappable::Release() {
  if (!dontPlaySound && QVEditor::activeEditor) QVEditor::activeEditor->PlayButtonReleaseSound();
  if (MyAnimationComponent && !releaseAnimationName.empty()) {
    Play(releaseAnimationName);
    StartRoutine(DeferredControllerNotify(MyAnimationComponent->State(releaseAnimationName)->Length()),
                 "DeferredControllerNotify");
  } else {
    controller->PreTappableTap(*this);
    controller->OnTappableTap(*this);
  }
}

// The flag falls before OnTappableTap, because that may switch this button off, and OnDisable then
// stops this very routine. Nothing that must happen can stand after that call.
Routine QVGUITappable::DeferredControllerNotify(float waitTime) {
  buttonIsBusy_ = true;
  controller->PreTappableTap(*this);
  co_await Seconds(waitTime);
  co_await EndOfFrame();
  buttonIsBusy_ = false;
  controller->OnTappableTap(*this);
}

// --- The strip

void QVGUIScrollable::Fields(FieldVisitor& f) {
  QVGUIElement::Fields(f);
  f("m_ScrollableItemsBase", ScrollableItemsBase), f("m_MyFriction", myFriction),
      f("m_MagicNumber", magicNumber);
}

float QVGUIScrollable::WorldX(float pixels) const { return guiCamera->ScreenToWorld({pixels, 0, 2}).x; }

// The row travels from its starting x down to a lowest one. Eleven items 2 apart are 20 long; with
// start 0, a view 12 wide, radius 1 and magicNumber 2.35 that is 0 - 20 + 12 - 2.35 = -10.35. For
// a short row the result would lie above the start, so min makes both limits equal and it can't
// move.
void QVGUIScrollable::OnStart() {
  Ref<QVShelfSetup> setup = GetBelow<QVShelfSetup>();
  items = setup->CreateShelfItems(*ScrollableItemsBase);
  const float width = WorldX(static_cast<float>(Screen::Width())) - WorldX(0),
              start = ScrollableItemsBase->Position().x,
              length = setup->xInterval * static_cast<float>(setup->itemConfigs.size() - 1);
  ScrollLimits = {start, std::min(start, start - length + width - setup->itemRadius * magicNumber)};
  MyAudio = Get<AudioSource>();
}

void QVGUIScrollable::MoveTo(float x) {
  const Vector3 place = ScrollableItemsBase->Position();
  ScrollableItemsBase->SetPosition({Clamp(x, ScrollLimits.y, ScrollLimits.x), place.y, place.z});
}

// A ring of five moves, filled from slot 0, so the first movesAmount_ slots are the valid ones.
// The old velocity goes into the sum too: steady moves of 1 settle at 1.25, since (1.25 + 5) / 5 =
// 1.25.
void QVGUIScrollable::Remember(float move) {
  moves_[static_cast<size_t>(movesIndex_)] = move;
  movesAmount_ = std::min(movesAmount_ + 1, 5);
  movesIndex_ = (movesIndex_ + 1) % 5;
  const float sum = std::accumulate(moves_.begin(), moves_.begin() + movesAmount_, 0.0f);
  myVelocity_ = (myVelocity_ + sum) / static_cast<float>(movesAmount_);
}

bool QVGUIScrollable::OnScroll(const VirtualTouch& inputTouch) {
  const float finger = WorldX(inputTouch.position.x);
  if (MyTouchIndex == -1 && inputTouch.phase == TouchPhase::kBegan && IsHit(inputTouch.position, false)) {
    startPosXFinger_ = prevXPos_ = finger;
    startPosXSelf_ = ScrollableItemsBase->Position().x;
    myVelocity_ = 0;
    movesAmount_ = movesIndex_ = 0;
    MyTouchIndex = inputTouch.touchIndex;
    return isScrolling = true;
  }
  if (!isScrolling) return false;
  const bool isHolding = inputTouch.touchIndex == MyTouchIndex;
  // The place comes from where finger and row began, not from summed steps, so pushing past an end
  // builds up no error. A row at -1 with the finger going from 3 to 5 is sent to 1.
  if (isHolding && inputTouch.phase == TouchPhase::kMoved)
    MoveTo(startPosXSelf_ - (startPosXFinger_ - finger));
  Remember(finger - std::exchange(prevXPos_, finger));
  if (isHolding && inputTouch.IsOver()) StopScrolling();
  return isScrolling;
}
void QVGUIScrollable::StopScrolling() {
  isScrolling = false;
  MyTouchIndex = -1;
}

// It stops dead at its ends.
void QVGUIScrollable::OnFrame() {
  if (!isScrolling && myVelocity_ != 0) {
    // Friction is per second, but the velocity is a distance per frame: 0.4 with friction 4 and
    // frames of 0.02 s loses 0.08 each time and is gone in about five frames.
    myVelocity_ = MoveTowards(myVelocity_, 0, Time::DeltaTime() * myFriction);
    const float wanted = ScrollableItemsBase->Position().x + myVelocity_;
    MoveTo(wanted);
    if (wanted <= ScrollLimits.y || wanted >= ScrollLimits.x) myVelocity_ = 0;
  }
  if (!MyAudio) return;
  // The sound follows a dragged row as well: a velocity of 0.2 gives pitch and volume 0.4, while
  // 0.5 gives pitch 1 and volume 0.7.
  const float speed = std::abs(myVelocity_) * 2;
  MyAudio->SetPitch(speed);
  MyAudio->SetVolume(std::min(speed, 0.7f));
}

// --- Smaller ones

using Announcement = EventBus::Listener<SceneObject*>;
void QVPopUp::OnEnable() {
  EventBus::AddListener(QVMessageStrings::ACTIVATED_PROXIMITY_OBJECT,
                        Announcement(this, &QVPopUp::OnActivated));
  EventBus::AddListener(QVMessageStrings::DEACTIVATED_PROXIMITY_OBJECT,
                        Announcement(this, &QVPopUp::OnDeactivated));
}
void QVPopUp::OnDisable() {
  EventBus::RemoveListener(QVMessageStrings::ACTIVATED_PROXIMITY_OBJECT,
                           Announcement(this, &QVPopUp::OnActivated));
  EventBus::RemoveListener(QVMessageStrings::DEACTIVATED_PROXIMITY_OBJECT,
                           Announcement(this, &QVPopUp::OnDeactivated));
}
// An announcement reaches the enabled boxes whichever object it names, so each one picks out its
// own here.
void QVPopUp::Pop(const SceneObject* object, bool up) {
  if (object == &Owner()) Get<Animation>()->Play(up ? "BoxPopUp" : "BoxPopDown");
}

}  // namespace Drivlo
