/*
 * Keeps one stamp in hand until another takes its place. Drag, Pinch and Twist change print_, and
 * Draw shows it on currentCollider_ or, without one, as the loose picture. GestureEnded moves the
 * part to previousCollider_, from where a later gesture can pick the stamp up again; Disable ends
 * that by fixing it to the part.
 */
#include "modules/Facelet/paint/StampPaint.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/render/Camera.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/game/UserInteraction.h"
#include "modules/Facelet/paint/Loose.h"

using namespace engine;

namespace Facelet {

// The map is sorted by its keys, so a state without an entry gets that of the lowest GameState
// listed.
const StampRange& StampRangeOf(GameState state) {
  static const std::map<GameState, StampRange> ranges = {
      {GameState::ZoomedInHead, {0.5f, 0.45f, 1.2f, -0.08f, 0.95f}},
      {GameState::ZoomedInBody, {0.5f, 0.4f, 1.1f, -0.015f, 0.99f}},
      {GameState::ZoomedInLegs, {0.24f, 0.7f, 1.3f, 0.09f, 0.94f}},
      {GameState::ZoomedInLeftArm, {0.24f, 0.7f, 1.3f, 0.12f, 0.85f}},
      {GameState::ZoomedInRightArm, {0.24f, 0.7f, 1.3f, 0.12f, 0.85f}}};
  auto found = ranges.find(state);
  return found == ranges.end() ? ranges.begin()->second : found->second;
}

void StampPaint::DragStarted(const std::string& stampName, const Ref<Texture>& picture, const Color& color,
                             bool flipX, Vector2 position) {
  if (isDragging_) return;
  // The stamp before is fixed first, since hand_ and print_ serve the new one from here on.
  Disable();
  currentStampName_ = stampName;
  StampShape shape = userInteraction_.ShapeOf(currentStampName_);
  print_ = {picture, {}, shape.size, shape.angle, color, flipX};
  currentCollider_ = nullptr;
  BeginGesture();
  isDragging_ = true;
  fingerPosition_ = position;
  Follow();
}

// Each caller runs this before it raises its own flag, so that IsBusy speaks of the time before
// the gesture.
void StampPaint::BeginGesture() {
  if (!IsBusy()) userInteraction_.Doll().FreezeAnimationInPose(PoseName(Game::gameState));
}

// The finger doesn't cover it.
Vector2 StampPaint::Place() const { return fingerPosition_ + Vector2(0, Pixels(120)); }

void StampPaint::Follow() {
  RaycastHit3D hit;
  Ref<BodyPart> part = userInteraction_.PartAt(Place(), true, hit);
  if (part && !CheckRange(*part, hit.uv)) part = nullptr;
  // Without this the print would stay behind on the part that the finger has left.
  if (currentCollider_ && currentCollider_ != part) currentCollider_->TakeOff(hand_);
  currentCollider_ = part;
  if (part) print_.at = hit.uv;
  Draw();
}

void StampPaint::Draw() {
  if (currentCollider_) {
    currentCollider_->Show(hand_, print_);
    userInteraction_.LoosePicture().Hide();
    return;
  }
  Camera& camera = *Camera::Main();
  // The size of the print, projected at the origin, gives the loose picture its height in pixels.
  Vector3 foot = camera.WorldToScreen({0, 0, 0}), head = camera.WorldToScreen({0, print_.size, 0});
  userInteraction_.LoosePicture().Show(Place(), print_.picture, print_.color, head.y - foot.y, print_.flipped,
                                       print_.angle);
}

bool StampPaint::CheckRange(const BodyPart& part, Vector2 at) const {
  const StampRange& range = StampRangeOf(Game::gameState);
  constexpr float kSeen = 0.35f;  // pictures end before their edges
  // A size of 0.5 on a part of length 1 gives 0.175, so limits of 0 and 1 would leave 0.175 to
  // 0.825 for the middle.
  float half = kSeen * print_.size / part.Length();
  return at.y - half >= range.low && at.y + half <= range.high;
}

bool StampPaint::LiesOn(const BodyPart* part, Vector2 at) const {
  if (!previousCollider_ || previousCollider_ != part) return false;
  Vector2 way = at - print_.at;
  // The skin closes on itself, so the shorter way round counts: from 0.95 to 0.05 is -0.9, which
  // becomes 0.1.
  way.x -= std::round(way.x);
  float around = part->Length() * 2;  // its skin is about twice as long as it is high
  return std::max(std::abs(way.x) * around, std::abs(way.y) * part->Length()) < 0.55f * print_.size;
}

void StampPaint::PickUpAgain() {
  userInteraction_.PlayTake2();
  // previousCollider_ stays set meanwhile; GestureEnded replaces or clears it.
  currentCollider_ = previousCollider_;
}

void StampPaint::Drag(const Gesture& gesture) {
  // Two fingers that scale or turn the stamp must not move it as well.
  if (isScaling_ || isRotating_) return;
  if (gesture.phase == GesturePhase::Started) {
    BeginGesture();
    isDragging_ = true;
    if (previousCollider_) PickUpAgain();
  }
  if (!isDragging_) return;
  fingerPosition_ = gesture.position;
  if (gesture.phase == GesturePhase::Ended)
    isDragging_ = false;
  else
    Follow();
}

void StampPaint::Pinch(const Gesture& gesture) {
  if (gesture.phase == GesturePhase::Started) {
    BeginGesture();
    if (!IsBusy() && previousCollider_) PickUpAgain();
  }
  isScaling_ = gesture.phase != GesturePhase::Ended;
  if (!isScaling_) return;
  const StampRange& range = StampRangeOf(Game::gameState);
  StampShape& shape = userInteraction_.ShapeOf(currentStampName_);
  float usual = userInteraction_.UsualSize(currentStampName_);
  // This is the same literal as in the table, so the comparison is exact; it picks out the legs
  // and arms, where the same pinch changes more.
  bool limb = range.smallest == 0.7f;
  float delta = gesture.distanceDelta / Pixels(limb ? 45 : 180);  // of its usual size
  // Steps and limits are shares of the usual size: a delta of 0.2 at a usual 0.5 turns 0.4 into
  // 0.5. The result goes through the reference, so DragStarted gives it to the next stamp of this
  // name.
  shape.size = std::clamp(print_.size + usual * delta, usual * range.smallest, usual * range.largest);
  print_.size = shape.size;
  Draw();
}

void StampPaint::Twist(const Gesture& gesture) {
  if (gesture.phase == GesturePhase::Started) {
    BeginGesture();
    if (!IsBusy() && previousCollider_) PickUpAgain();
  }
  isRotating_ = gesture.phase != GesturePhase::Ended;
  if (!isRotating_) return;
  // fmod keeps the sign, so a full turn is added below zero: 10 degrees with a rotationDelta of
  // -20 gives -7, stored as 353.
  float angle = std::fmod(print_.angle + 0.85f * gesture.rotationDelta, 360.f);
  print_.angle = userInteraction_.ShapeOf(currentStampName_).angle = angle < 0 ? angle + 360 : angle;
  Draw();
}

void StampPaint::GestureEnded() {
  isDragging_ = isScaling_ = isRotating_ = false;
  if (currentCollider_) {
    Game::editedBodyPart = currentCollider_->OwnerName();
    previousCollider_ = std::exchange(currentCollider_, nullptr);
    userInteraction_.DisablePreviousStamp();
    userInteraction_.PlayPlaced();
    return;
  }
  // The stamp fell off the doll, so no gesture may pick it up and Disable has nothing to fix.
  previousCollider_ = nullptr;
  userInteraction_.PlayAwayDelayed();
  userInteraction_.LoosePicture().FallAway();
}

void StampPaint::Disable() {
  // The member is emptied before the call, so a second Disable does nothing.
  if (previousCollider_) std::exchange(previousCollider_, nullptr)->Fix(hand_);
}

}  // namespace Facelet
