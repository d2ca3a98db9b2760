/*
 * Moves a chain of body parts behind a main pivot that gives way to what is held and leans toward
 * a finger, and plays the sounds of pokes. Setup notes the rest pose that all later motion is
 * measured from. Tick moves the main pivot first, then lets the parts follow in list order, with
 * the motion of their twins from the clips laid on top. Touches set the goal of the lean and the
 * flags that pair a poke sound with a release sound.
 */
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterBrain.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonster.h"
#include "modules/Creakhall/saves/Achievements.h"

using namespace engine;

namespace Creakhall {

// Caps the step after a hitch: at a speed of 10 a part closes at most 10 / 15, or two thirds, of
// its gap and does not jump home.
static constexpr float kLongestFrame = 1 / 15.0f;

// --- A part of the body

void KitchenBigMonsterBrain::Segment::Fields(FieldVisitor& f) {
  f("pivot", pivot), f("parent", parent), f("lerpSpeed", lerpSpeed);
  f("lerpRotationSpeed", lerpRotationSpeed), f("maxDistanceFromParent", maxDistanceFromParent);
  f("maxAngleFromParent", maxAngleFromParent);
}

// Must run while the body stands in its rest pose: what is noted here, the twin's place too, is
// the zero that Follow and Place measure from.
void KitchenBigMonsterBrain::Segment::Setup(const SceneObject& moves) {
  originalPosition = position = prevPosition = pivot->Position();
  rotation_ = pivot->Rotation();
  originalLocalPosition = parent->InverseTransformPoint(position);
  originalLocalRotation_ = parent->Rotation().Inverse() * rotation_;
  lookPoint_ = position + pivot->Forward();
  originalScale_ = pivot->LocalScale();
  twin_ = moves.FindBelow(pivot->Name());
  if (twin_) twinPosition_ = twin_->Position();
}

void KitchenBigMonsterBrain::Segment::Follow(float seconds) {
  const Vector3 rest = RestPosition();
  const Quaternion restRotation = parent->Rotation() * originalLocalRotation_;
  // The look point trails behind the rest pose, so a part swings after its parent has turned. At a
  // speed of 2 and a frame of 1/60 s it closes a thirtieth of the way.
  lookPoint_ = Lerp(lookPoint_, rest + restRotation * Vector3(0, 0, 1), Clamp01(seconds * lerpRotationSpeed));
  rotation_ = Slerp(rotation_, Quaternion::LookRotation(lookPoint_ - position), Clamp01(seconds * 10));
  // Kept before the move, because an eye that is let go takes part of its speed from position -
  // prevPosition.
  prevPosition = position;
  position = Lerp(position, rest, Clamp01(seconds * lerpSpeed));
  const Vector3 away = position - rest;
  if (maxDistanceFromParent > 0 && away.Length() > maxDistanceFromParent)
    position = rest + away.Normalized() * maxDistanceFromParent;
  // With a limit of 10 degrees and an angle of 40 the share is 0.25, which leaves the part 10
  // degrees off its rest rotation.
  if (const float angle = Angle(restRotation, rotation_);
      maxAngleFromParent > 0 && angle > maxAngleFromParent)
    rotation_ = Slerp(restRotation, rotation_, maxAngleFromParent / angle);
}

void KitchenBigMonsterBrain::Segment::Place() const {
  // What counts is how far the twin has moved since Setup, not where it stands, so its skeleton
  // may be somewhere else.
  const Vector3 moved = twin_ ? twin_->Position() - twinPosition_ : Vector3();
  // extraOffset is added here and not to position, so the pull on an eye does not feed back into
  // its own Follow.
  pivot->SetPosition(position + extraOffset + Vector3(moved.x, moved.y, 0));
  pivot->SetRotation(twin_ ? twin_->LocalRotation() * rotation_ : rotation_);
  if (twin_) pivot->SetLocalScale(Scale(originalScale_, twin_->LocalScale()));
}

// --- The whole

void KitchenBigMonsterBrain::Fields(FieldVisitor& f) {
  f("segments", segments), f("offsetDampingCurve", offsetDampingCurve);
  f("touchOffsetDampingCurve", touchOffsetDampingCurve);
}

// The result points into the vector, so it holds only while segments neither grows nor shrinks.
KitchenBigMonsterBrain::Segment* KitchenBigMonsterBrain::GetSegment(const Object& pivot) {
  auto found = std::ranges::find(segments, pivot, &Segment::pivot);
  return found == segments.end() ? nullptr : &*found;
}

void KitchenBigMonsterBrain::Setup() {
  for (Segment& segment : segments) segment.Setup(monster->animator.mainAnimation->Owner());
  // The parent of the first part carries the body. The list needs at least one part, or at()
  // throws.
  mainPivot_ = segments.at(0).parent;
  originalPosition_ = mainPivot_->Position();
  originalOffset_ = monster->holdPoints.GetMiddlePoint();
}

void KitchenBigMonsterBrain::Tick() {
  const float seconds = std::min(Time::DeltaTime(), kLongestFrame);
  // The wait between sounds runs on the full frame time; the cap is for the motion.
  timer_ += Time::DeltaTime();
  const Vector3 held = monster->holdPoints.GetMiddlePoint() - originalOffset_;
  const Vector3 soft(Utils::SoftClampPositional(held.x, Vector2(-1, 1), 0.5f),
                     Utils::SoftClampPositional(held.y, Vector2(-5, 0.25f), 0.5f), held.z);
  // The curve changes the length and keeps the direction: by default a pull of 3 moves the body by
  // 1.2.
  const Vector3 way = soft.Normalized() * offsetDampingCurve(soft.Length());
  mainPivot_->SetPosition(originalPosition_ + Vector3(touchOffset_.x + way.x, touchOffset_.y + way.y, 0));
  touchOffset_ = Lerp(touchOffset_, touchOffsetTarget_, Clamp01(seconds * 10));
  // Follow reads the parent's transform and Place writes the pivot's, so both run for one part
  // before the next. A part listed after its parent then follows where that stands in this frame.
  for (Segment& segment : segments) {
    segment.Follow(seconds);
    segment.Place();
  }
}

// --- Pokes

void KitchenBigMonsterBrain::PlayPoke(const STTouch& touch) {
  const KitchenBigMonsterEyes& eyes = monster->eyes;
  // Keeps an eye poke from sounding like a body poke in either order of calls: an eye that has
  // taken the touch is poked, and one that has not yet is still interested in it.
  if (timer_ > 0.3f && !eyes.IsAnyEyePoked() && !eyes.IsInterestedInTouch(touch)) {
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::bigMonsterPoke));
    bodyPokeHasPlayed_ = true;
    timer_ = 0;
  } else if (multiplEyesWerePoked_ || timer_ > 0.3f) {
    // Once an eye has sounded, further pokes skip the wait of 0.3 s, so a second finger is heard
    // at once.
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::bigMonsterEyesPoke));
    eyesPokehasplayed_ = multiplEyesWerePoked_ = true;
    timer_ = 0;
  }
}

void KitchenBigMonsterBrain::OnTouchStart(STTouch& touch) {
  const Vector3 way = monster->PointOf(touch) - originalPosition_;
  // By default a finger 2 away makes the body lean 0.25, and one 4 away 0.4. The lean is never
  // longer than the way to the finger.
  touchOffsetTarget_ = way.Normalized() * std::min(way.Length(), touchOffsetDampingCurve(way.Length()));
  PlayPoke(touch);
  using enum Achievements::BlobType;
  const auto count = [](const char* eye, Achievements::BlobType type) {
    Tracking::CatchTouches(eye);
    Achievements::CheckBlobUsage(type, true, false);
  };
  const KitchenBigMonsterEyes& eyes = monster->eyes;
  // Asks who is held by now, so an eye counts only if it has taken its touch before this runs.
  if (eyes.IsLeftEyePoked()) count("BlobLeftEye", L);
  if (eyes.IsRightEyePoked()) count("BlobRightEye", R);
  if (eyes.IsMiddleEyePoked()) count("BlobMiddleEye", M);
}

// The second of two fingers is heard, too.
void KitchenBigMonsterBrain::OnTouchEnd(STTouch&) {
  touchOffsetTarget_ = {};
  if (std::exchange(bodyPokeHasPlayed_, false)) {
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::bigMonsterRelease));
  } else if (eyesPokehasplayed_) {
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::bigMonsterEyesRelease));
    // After an eye poke both flags are on. The first release clears the second flag and leaves
    // this one on, the next release clears this one, and a third is silent.
    eyesPokehasplayed_ = std::exchange(multiplEyesWerePoked_, false);
  }
}

}  // namespace Creakhall
