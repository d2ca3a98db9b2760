/*
 * Works out where twenty colour arms stand about a button, and moves, spins and picks from them.
 * WheelTurn is plain arithmetic: from a single rotation it derives each arm's angle and whether it
 * is hidden. ColorSelectWheelMain asks it on each frame in which the arms open or spin; folding or
 * unfolding goes before spinning, so the two do not mix. A click goes the other way, from a
 * position to an angle to an arm, and its colour leaves through didSelect. Fill has to come first,
 * since it makes the arms.
 */
#include "modules/Facelet/gui/ColorSelectWheel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "modules/Facelet/game/Game.h"
#include "modules/Facelet/sounds/Sounds.h"

using namespace engine;

namespace Facelet {

// The arms lie on a loop of 20 * 30 = 600 degrees, and a circle shows 360 of them, which leaves
// 240 too many.
constexpr float kStep = 30, kCycle = kStep * WheelTurn::kArms, kTooMany = kCycle - 360;
constexpr size_t kButtons = 3;  // on an arm

// --- Where the arms are

bool WheelTurn::IsHidden(int arm) const {
  float place = kStep * static_cast<float>(arm);
  // With rotation 180, arms 6 to 14 (180 to 420 degrees) are hidden. The last test is the same gap
  // carried past the loop's end: with rotation 450 it hides arms 0 to 3, besides 15 to 19 from the
  // first test.
  return (rotation <= place && place <= rotation + kTooMany) || place <= rotation - 360;
}

// Arms beyond the gap are moved back by its 240 degrees. With rotation 180, arm 0 gives 90 - 180 =
// -90, so 270, and arm 15 gives 90 + 450 - 180 - 240 = 120. Places that would give exactly 90 are
// hidden ones, so Show can use 90 as the sign for folded.
float WheelTurn::AngleOf(int arm) const {
  if (IsHidden(arm)) return kFolded;
  float place = kStep * static_cast<float>(arm);
  float angle = kFolded + place - rotation - (place > rotation ? kTooMany : 0);
  return angle < 0 ? angle + 360 : angle >= 360 ? angle - 360 : angle;
}

// Starting from 0 makes the result independent of earlier turns. Arm 0 gives -420, which wraps to
// 180, and AngleOf(0) is then 270.
void WheelTurn::BringOut(int arm) {
  rotation = 0;
  Turn(kStep * static_cast<float>(arm) - 420);
}

void WheelTurn::Turn(float degrees) {
  // fmod keeps the sign of its first operand, so a negative rest needs one more loop to get back
  // into range.
  rotation = std::fmod(rotation + degrees, kCycle);
  if (rotation < 0) rotation += kCycle;
}

// --- What is seen of it

void ColorSelectWheelMain::Fields(FieldVisitor& f) {
  f("arm", arm), f("openClip", openClip), f("closeClip", closeClip), f("rotateClips", rotateClips),
      f("selectClip", selectClip);
}

void ColorSelectWheelMain::Fill(const std::vector<Color>& colors, int selectedArm) {
  colors_ = colors;
  selectedArm_ = selectedArm;
  for (int i = 0; i < WheelTurn::kArms; ++i) {
    Ref<SceneObject> object = Instantiate(arm, &Owner());
    object->SetName("Button_WheelArm_" + std::to_string(i));
    // at() throws if there are fewer than 20 * 3 = 60 colours.
    for (size_t button = 0; button < kButtons; ++button)
      object->FindChild("WheelButton_" + std::to_string(button + 1))
          ->Get<Graphic>()
          ->SetColor(colors_.at(static_cast<size_t>(i) * kButtons + button));
    arms_.push_back({object});
    Show(arms_.back(), WheelTurn::kFolded);
  }
}

void ColorSelectWheelMain::Show(Arm& arm, float angle) {
  arm.angle = angle;
  arm.object->SetLocalEulerAngles({0, 0, angle});
  arm.object->SetActive(angle != WheelTurn::kFolded);
}

void ColorSelectWheelMain::Open() {
  if (isMoving_ || isOpen_) return;
  turn_.BringOut(selectedArm_);
  Move(true, openClip);
}
void ColorSelectWheelMain::Close() {
  if (!isMoving_ && isOpen_) Move(false, closeClip);
}
void ColorSelectWheelMain::Move(bool open, const Ref<AudioClip>& sound) {
  isOpen_ = open;
  isMoving_ = true;
  rotateSpeed_ = 0;
  // The wheel's own graphic catches fingers only while open, so a closed wheel does not block what
  // lies beneath it.
  Get<Graphic>()->SetRaycastTarget(open);
  PlaySound(sound);
}

// Put away before it was folded.
void ColorSelectWheelMain::OnDisable() {
  isOpen_ = isMoving_ = false;
  rotateSpeed_ = 0;
  Get<Graphic>()->SetRaycastTarget(false);
  for (Arm& one : arms_) Show(one, WheelTurn::kFolded);
}

void ColorSelectWheelMain::OnFrame() {
  if (isMoving_)
    MoveArms(600 * Time::DeltaTime());
  else if (rotateSpeed_ != 0)
    Spin(60 * Time::DeltaTime());
}

// Each arm goes straight from number to number, not the shorter way round: from 90 to 270 is 180
// degrees, or 0.3 seconds at 600 a second. isMoving_ is worked out anew and stays true until the
// last arm has arrived.
void ColorSelectWheelMain::MoveArms(float degrees) {
  isMoving_ = false;
  for (int i = 0; i < static_cast<int>(arms_.size()); ++i) {
    Arm& one = arms_[static_cast<size_t>(i)];
    float target = isOpen_ ? turn_.AngleOf(i) : WheelTurn::kFolded;
    Show(one, MoveTowards(one.angle, target, degrees));
    isMoving_ = isMoving_ || one.angle != target;
  }
}

void ColorSelectWheelMain::Spin(float frames) {
  // One sound for about every 10 degrees turned. The division is sound because OnFrame calls this
  // only for a speed other than 0; at speed 10 the value is 0.9, and below 5 it stays at 0.8.
  untilSound_ -= std::abs(rotateSpeed_) * frames;
  if (untilSound_ <= 0) {
    untilSound_ = 10;
    PlayAny(rotateClips, 1, std::max(0.8f, 1 - 1 / std::abs(rotateSpeed_)));
  }
  turn_.Turn(-rotateSpeed_ * frames);
  for (int i = 0; i < static_cast<int>(arms_.size()); ++i)
    Show(arms_[static_cast<size_t>(i)], turn_.AngleOf(i));
  // The power makes the slowing independent of the frame rate. Without the cut-off below, the
  // speed would shrink for ever and OnFrame would keep turning.
  rotateSpeed_ *= std::pow(0.94f, frames);
  if (std::abs(rotateSpeed_) <= 0.3f) rotateSpeed_ = 0;
}

// --- Fingers

void ColorSelectWheelMain::OnDrag(PointerEvent& event) {
  // A drag sets the speed, not the position, so the wheel runs on after the finger lifts.
  if (!isMoving_) rotateSpeed_ = 0.19f * event.delta.y / Pixels(1);
}

void ColorSelectWheelMain::OnPointerClick(PointerEvent& event) {
  constexpr float kEnds[kButtons] = {76.5f, 112, 151};  // how far from the middle each colour reaches
  Vector2 at;
  if (isMoving_ || event.dragging ||
      !RectTransform::Of(&Owner())->ScreenToLocal(event.position, event.PressCamera(), at))
    return;
  size_t button = 0;
  while (button < kButtons && at.Length() > kEnds[button]) ++button;
  if (button == kButtons) return;
  // Negating x makes the angle run counter-clockwise from straight up, as AngleOf does: a tap to
  // the right gives -90.
  float direction = std::atan2(-at.x, at.y) * 180 / std::numbers::pi_v<float>;
  for (int i = 0; i < static_cast<int>(arms_.size()); ++i) {
    // remainder brings the difference into -180 to 180, so -90 matches an arm at 270. Hidden arms
    // are skipped first because AngleOf would report 90 for all of them.
    if (turn_.IsHidden(i) || std::abs(std::remainder(turn_.AngleOf(i) - direction, 360.f)) > kStep / 2)
      continue;
    selectedArm_ = i;
    PlaySound(selectClip);
    return didSelect(colors_[static_cast<size_t>(i) * kButtons + button]);
  }
}

}  // namespace Facelet
