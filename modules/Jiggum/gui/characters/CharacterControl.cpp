/*
 * Turns a held touch on a screen button into actions of the led character. The base class owns the
 * touch, the place and the look, and its Tick calls OnButtonDown, OnButtonHeld and OnButtonUp of
 * the derived class. Arrows repeat one fixed action while held. The ability button asks the
 * character what is possible, and remembers the answer for as long as the press lasts.
 */
#include "modules/Jiggum/gui/characters/CharacterControl.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;
using Action = CharacterActionType;

void CharacterControl::Fields(FieldVisitor& f) {
  f("ActiveOffset", ActiveOffset), f("InactiveOffset", InactiveOffset);
  f("PressedButton", PressedButton), f("NormalButton", NormalButton), f("sizeCurve", sizeCurve);
}
void CharacterDirectionControl::Fields(FieldVisitor& f) {
  CharacterControl::Fields(f);
  f("ActionType", ActionType), f("Align", Align), f("YOffset", YOffset);
}
void CharacterAbilityControl::Fields(FieldVisitor& f) {
  CharacterControl::Fields(f);
  f("MinX", MinX), f("MaxX", MaxX);
}

// --- All of them

Vector2 CharacterControl::PointOf(const TiTouch& touch) { return GUICamera::PointOf(touch); }

bool CharacterControl::IsTouchedBy(const TiTouch& touch) {
  // An inactive control refuses new touches even while it is still gliding off the screen.
  return active_ && RectOf(TotalBounds(Owner())).Contains(GUICamera::PointOf(touch));
}

void CharacterControl::Setup() {
  touchReceiver_ = std::make_shared<TouchReceiver>(
      GUI, TouchReceiver::TouchCondition(this, &CharacterControl::IsTouchedBy));
  pan_ = std::make_shared<PanGesture>(touchReceiver_, PanGesture::PositionFunc(&CharacterControl::PointOf),
                                      PanGesture::OffsetFunc(this, &CharacterControl::Target));
  // Needs pan_, so it comes last. It puts the control at its inactive place without a glide.
  SetActiveImmediate(false, true);
}

void CharacterControl::SetActiveImmediate(bool active, bool immediate) {
  // The aspect ratio may change before Setup has made the gesture.
  if (!pan_) return;
  active_ = active;
  const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  // The scale comes before PlaceFor, which measures the bounds of this object. An empty curve
  // leaves the size at 1.
  Owner().SetLocalScale(sizeCurve.Empty() ? 1 : sizeCurve(aspect));
  targetPosition_ = PlaceFor(active);
  // A control that goes away lets go of the finger that holds it.
  if (!active) pan_->Release();
  if (immediate) Owner().SetPosition(Vector3(targetPosition_, Owner().Position().z));
}

void CharacterControl::Tick() {
  const float seconds = Time::DeltaTime();
  // Only x and y are eased; the target takes over the current z.
  Owner().SetPosition(
      Lerp(Owner().Position(), Vector3(targetPosition_, Owner().Position().z), Clamp01(seconds * 8)));
  // The press is handled before the holding, because the ability button picks its action in
  // OnButtonDown and reads it in OnButtonHeld, perhaps in the same tick.
  if (pan_->PullPressed()) OnButtonDown();
  if (pan_->HasTouch() && character_) Jellies::Tutorial()->SetInteractedWithCharacter();
  if (pan_->HasTouch())
    OnButtonHeld(pan_->PullPanPositions(), pan_->TouchTime());
  else if (pan_->HasEnded())
    OnButtonUp();
  Owner().SetLocalEulerAngles({0, 0, wiggle_});
  PressedButton->SetActive(pan_->HasTouch());
  NormalButton->SetActive(!pan_->HasTouch());
}

// --- To the side

Vector2 CharacterDirectionControl::PlaceFor(bool active) const {
  const Camera& camera = GUICamera::Instance()->ItsCamera();
  const Bounds bounds = TotalBounds(Owner());
  const bool left = Align == HorizontalAlignment::Left;
  return {ScreenAlign::XPositionWithAlignmentOffset(camera, Align, active ? ActiveOffset : -InactiveOffset,
                                                    bounds) +
              (left ? GuiNotchPositioner::Instance()->GetOffsetLeft()
                    : GuiNotchPositioner::Instance()->GetOffsetRight()),
          ScreenAlign::YPositionWithAlignmentOffset(camera, VerticalAlignment::Down, YOffset, bounds)};
}

void CharacterDirectionControl::OnButtonHeld(Vector2, double touchTime) {
  // Sent on every tick of the touch together with its duration, so the character can tell a tap
  // from a long hold.
  if (character_) character_->PerformAction({ActionType, touchTime});
  clickTimer_ += Time::DeltaTime();
  // Swings up to 5 degrees either way. The timer starts from 0 on every press, so the swing begins
  // upright.
  wiggle_ = 5 * std::sin(10 * clickTimer_);
}
void CharacterDirectionControl::OnButtonUp() {
  Hub::Play(&Hub::MoveButtonUp);
  clickTimer_ = wiggle_ = 0;
}

// --- What it can do

Vector2 CharacterAbilityControl::PlaceFor(bool active) const {
  return {0, ScreenAlign::YPositionWithAlignmentOffset(
                 GUICamera::Instance()->ItsCamera(), VerticalAlignment::Down,
                 active ? ActiveOffset : InactiveOffset, TotalBounds(Owner())) +
                 GuiNotchPositioner::Instance()->GetOffsetBottom()};
}

void CharacterAbilityControl::OnButtonDown() {
  Hub::Play(&Hub::JumpButtonDown);
  // Without a character this stays None, and OnButtonHeld then does nothing but follow the finger.
  if (character_) selectedContextualAction_ = character_->AvailableContextualActionType();
}

// Something that is less, or letting go of a wall, needs another press.
void CharacterAbilityControl::OnButtonHeld(Vector2 position, double touchTime) {
  // Moves the target and not the object, so Tick glides after the finger. With the default limits,
  // a finger at 5 leads the button to 3.
  targetPosition_.x = Clamp(position.x, MinX, MaxX);
  if (!character_ || selectedContextualAction_ == Action::None) return;
  const Action available = character_->AvailableContextualActionType();
  // Relies on the order of the values in CharacterActionType: a press may pass on to a greater
  // one, but not to a lesser one or to Drop. The selected action is kept on return, so it resumes
  // if it becomes available again during the same press.
  if (available != selectedContextualAction_ &&
      (available < selectedContextualAction_ || available == Action::Drop))
    return;
  selectedContextualAction_ = available;
  character_->PerformAction({available, touchTime});
}

void CharacterAbilityControl::OnButtonUp() {
  Hub::Play(&Hub::JumpButtonUp);
  // Forgets the choice so that nothing carries over into the next press.
  selectedContextualAction_ = Action::None;
  if (character_) character_->OnContextActionStopped();
}

}  // namespace Jiggum
