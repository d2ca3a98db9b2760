/*
 * Moves the chart by finger or by itself, and swings the ring on its rope. A touch decides who
 * holds the chart and, when it ends, whether it was a tap. Each frame then picks a target height,
 * from the finger, the automatic roll or the rest position, and the chart follows it. During an
 * automatic roll the finger has no say; at the bottom of a roll down the next scene opens. The
 * ring is a pendulum of its own, drawn to the finger in frames with a drag and free in the others.
 */
#include "modules/Periodo/lab/PulldownChart.h"

#include "engine/core/Time.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/game/SceneSwitch.h"
#include "modules/Periodo/sounds/AudioManager.h"
#include "modules/Periodo/sounds/Music.h"
#include "toolkit/motion/Follow.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Periodo {

// --- The handle

void ScreenHandle::Fields(FieldVisitor& f) {
  f("HandleStartTransform", HandleStartTransform), f("HandleEnd", HandleEnd);
  f("waitForBumpAfterPeriodicTableSceneDuration", waitForBumpAfterPeriodicTableSceneDuration);
  f("waitForRecurringBumpDuration", waitForRecurringBumpDuration);
  f("waitInSceneBeforeRecurringBumpStarts", waitInSceneBeforeRecurringBumpStarts);
}

void ScreenHandle::OnCreate() {
  place_ = (HandleEnd->Position() - HandleStartTransform->Position()).XY();
  // The extra 0.1 is how far a drag can stretch the rope. An end 3 below the top gives 3.1 here,
  // and the free swing takes the 0.1 off again.
  handleLength_ = -place_.y + 0.1f;
}

// It weighs so much that a push of 2000 in one frame swings it well.
void ScreenHandle::Push(Vector2 force) { speed_ += force * (Time::FixedDeltaTime() / 6); }

// Has to be called in each frame of a drag, since OnFrame uses up isHeld_. The end stays within
// the rope's length and at least 0.5 below the top, and its speed is cleared so that no old swing
// returns on release.
void ScreenHandle::Drag(const Vector3& to) {
  const Vector3 top = HandleStartTransform->Position();
  Vector2 way = (to - top).XY();
  if (way.Length() > handleLength_) way = way.Normalized() * handleLength_;
  way.y = std::min(way.y, -0.5f);
  place_ = Lerp(place_, way, 20 * Time::DeltaTime());
  speed_ = {};
  isHeld_ = true;
}

void ScreenHandle::OnFrame() {
  // A long frame counts as 1/30 s at most, so that the swing doesn't leap after a pause.
  const float seconds = std::min(Time::DeltaTime(), 1 / 30.0f);
  if (!std::exchange(isHeld_, false)) {
    speed_.y -= 40 * seconds;
    // Leaves 35% of the speed after a second, whatever the frame rate.
    speed_ *= std::pow(0.35f, seconds);
    place_ += speed_ * seconds;
    const float length = place_.Length(), rope = handleLength_ - 0.1f;
    if (length > rope) {  // the rope holds it
      const Vector2 way = place_ / length;
      place_ = way * rope;
      // Only the outward part of the speed goes; the part along the circle stays and makes the
      // swing. Speed towards the top is kept too, so the rope can go slack.
      speed_ -= way * std::max(0.0f, Dot(speed_, way));
    }
  }
  HandleEnd->SetPosition(HandleStartTransform->Position() + Vector3(place_));
  // Straight down is 0 degrees; an end at (1, -1) gives 45.
  HandleEnd->SetEulerAngles({0, 0, std::atan2(place_.x, -place_.y) * kRadToDeg});
  const double now = Time::Now();
  if (now < LeftPeriodicTableTime + waitForBumpAfterPeriodicTableSceneDuration || now <= nextBumpTime_ ||
      Time::SinceSceneLoad() < waitInSceneBeforeRecurringBumpStarts)
    return;
  // The first time through only sets the clock, as nextBumpTime_ is still -1. With the default
  // waits and a table left at 300 s, that happens at 420 s and the first push follows just after
  // 430 s, if the scene has been open for 20 s.
  if (nextBumpTime_ >= 0) Push({2000, 0});
  nextBumpTime_ = now + waitForRecurringBumpDuration;
}

// --- The chart

bool ScreenHandle::Holds(const Vector3& point) const {
  const Vector3 way = point - HandleEnd->Position();
  return std::hypot(way.x, way.y) < 1.2f;
}

void PulldownChart::Fields(FieldVisitor& f) {
  f("InteractionEnabled", InteractionEnabled), f("ScreenHandle", Handle);
  f("OrthographicCamera", OrthographicCamera), f("Collider", Collider), f("StageBottom", StageBottom);
  f("dragSpeed", dragSpeed);
}

// It has a camera of its own, which what covers a new scene has to cover, too.
void PulldownChart::OnEnable() {
  if (Ref<SceneSwitch> sceneSwitch = SceneSwitch::Instance()) sceneSwitch->OnLateFrame();
}

void PulldownChart::OnStart() {
  Owner().SetLayerBelow(Owner().Layer());  // its own camera sees all of it
  RoradeVoriz::Instance()->AddTouchDelegate({this, &PulldownChart::OnTouch}, TouchPriority::PulldownChart);
  const float size = OrthographicCamera->orthographicSize;
  // These heights are measured from where the chart hangs in the scene, so they have to be taken
  // before it is moved to the bottom further down.
  yStart_ = yTarget_ = Height();
  yPosStartAutoDragDown_ = 0.9f * size;
  yPosForceAutoDragDown_ = -0.5f * size;
  // yStart_ cancels out: what remains is the chart's height above StageBottom. With a camera size
  // of 10 and a rope of 3, the limits are 9 and -5, and the bottom is -13.
  ropeLength_ = yStart_ - (StageBottom->Position().y - Owner().Position().y + yStart_);
  yPosBottom_ = -size - ropeLength_;
  AudioManager::PreLoad("curtainDown");
  // The exchange uses up the wish, so the chart after this one starts at the top again.
  if (!std::exchange(*StartPulledDown, false)) return;
  Owner().SetLocalPosition({Owner().LocalPosition().x, yPosBottom_, Owner().LocalPosition().z});
  DragUp();
  AudioManager::Play("curtainUp");
}

void PulldownChart::DragUp() {
  isAutoDragging_ = true;
  yTarget_ = yStart_;
  Handle->GiveBumb();
}
void PulldownChart::DragDown() {
  if (!isAutoDragging_) {
    AudioManager::Play("curtainDown");
    RoomAmbience::SetPlaying(false);
  }
  isAutoDragging_ = true;
  // The target lies 0.1 past the bottom, because OnFrame opens the table only while the target is
  // still below the chart.
  yTarget_ = yPosBottom_ - 0.1f;
  Handle->GiveBumb();
}

Vector3 PulldownChart::PointOf(const STTouch& touch) const {
  return touch.ScreenPositionAtDepthOnPlane(Owner().Position().z, OrthographicCamera.Get());
}

void PulldownChart::OnTouch(const Toolkit::TouchList& touches) {
  if (!InteractionEnabled || !Owner().IsActive()) return;
  // One finger at a time: while it is held, other touches are not looked at.
  if (touch_) {
    if (touch_->Ended()) return Release();
    touch_->Used = true;
    return;
  }
  Bounds area = Collider->GetBounds();
  // The large depth makes the test one of x and y only; 0.75 is a margin for the finger.
  area.extents += {0.75f, 0.75f, 1000};
  for (STTouch* touch : touches) {
    const Vector3 at = PointOf(*touch);
    if (touch->State != STTouchState::Press || touch->Used) continue;
    if (!area.Contains(at) && !Handle->Holds(at)) continue;
    // A press on the chart is used up even while the chart rolls by itself, but then it doesn't
    // take hold.
    touch->Used = true;
    if (isAutoDragging_) return;
    touch_ = touch;
    prevTouchPosition_ = at;
    return;
  }
}

void PulldownChart::Release() {
  touch_ = {};
  if (isAutoDragging_) return;
  // Set first, as DragDown replaces it after a tap. After a real drag, OnFrame decides by height
  // and direction whether the chart rolls on down.
  yTarget_ = yStart_;
  if (!std::exchange(hasDraggedFromStartPosition_, false)) DragDown();  // a tap
}

void PulldownChart::Follow() {
  const Vector3 at = PointOf(*touch_);
  const float moved = at.y - prevTouchPosition_.y;
  // Upward moves always count, downward ones only once the finger is below this line: at 7, with a
  // size of 10 and a rope of 3. Above it only the ring follows. prevTouchPosition_ moves on in
  // either case, so no distance is saved up for a later jump.
  if (moved >= 0 || at.y < OrthographicCamera->orthographicSize - ropeLength_) yTarget_ += moved;
  Handle->Drag(at);
  prevTouchPosition_ = at;
  lastDragWasDown_ = yTarget_ < Height();
  if (std::abs(Height() - yStart_) > 0.05f) hasDraggedFromStartPosition_ = true;
}

// On its last way down its colour spreads beside it: the next scene begins with that.
void PulldownChart::FillScreen() const {
  Ref<SceneSwitch> cover = SceneSwitch::Instance();
  if (!cover || !isAutoDragging_ || yTarget_ > Height()) return;
  // From 0 at the start to 1 at the bottom. The cover is clear for the first two thirds, half
  // there at 5/6 and full at the bottom.
  const float way = (Height() - yStart_) / (yPosBottom_ - yStart_);
  cover->color = BufferBackground::ChartColor();
  cover->blackAlpha = SmoothStep(0, 1, Clamp01(3 * way - 2));
  cover->draw = cover->blackAlpha > 0;
}

void PulldownChart::OnFrame() {
  if (touch_ && touch_->Ended()) Release();
  // Comes before the test for the bottom, so the cover is full in the frame that opens the next
  // scene.
  FillScreen();
  const float height = Height();
  if (isAutoDragging_ && yTarget_ < height && height <= yPosBottom_) {
    SceneSwitch::SkipNextFadeIn = true;
    OpenThrough("PeriodicTable", "BufferScene1.scene");
    return;
  }
  // The roll up ends a little before the target, and from then on the chart can be held again.
  if (isAutoDragging_ && yTarget_ > height && height > yPosStartAutoDragDown_) isAutoDragging_ = false;
  const bool isHeld = touch_ && !isAutoDragging_;
  if (isHeld) {
    Follow();
  } else if (!isAutoDragging_) {
    // With a size of 10, a chart let go at 8 rolls down if it was last pulled down and goes back
    // up if not. At -5 or lower it rolls down either way.
    if (height <= yPosForceAutoDragDown_ || (height <= yPosStartAutoDragDown_ && lastDragWasDown_)) {
      DragDown();
    } else {
      Ref<BlobController> blob = BlobController::Instance();
      // A blob higher than 11 lifts the resting chart by 0.7.
      yTarget_ = yStart_ + (blob && blob->Position().y > 11 ? 0.7f : 0);
    }
  }
  // Called before the chart moves, so the loudness comes from the whole gap to the target.
  Sound(isHeld);
  const Vector3 at = Owner().LocalPosition();
  Owner().SetLocalPosition({at.x, Toolkit::Follow(at.y, yTarget_, dragSpeed, Time::DeltaTime()), at.z});
}

// As loud as it moves.
void PulldownChart::Sound(bool isHeld) {
  Ref<AudioSource> sound = Get<AudioSource>();
  if (!sound) return;
  const float moving = std::abs(yTarget_ - Height());
  // The automatic roll has sounds of its own, so the sound of pulling fades out, by 1 a second.
  if (isAutoDragging_) {
    sound->SetVolume(std::max(0.0f, sound->Volume() - Time::DeltaTime()));
  } else if (moving > 0.05f && (isHeld || Height() < yStart_ - 0.1f)) {
    if (!sound->IsPlaying()) sound->Play();
    sound->SetVolume(Clamp01(moving - 0.05f));
  } else if (sound->IsPlaying()) {
    sound->Stop();
  }
}

}  // namespace Periodo
