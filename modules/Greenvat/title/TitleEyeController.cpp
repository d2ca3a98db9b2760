/*
 * Moves a title plant's gaze, blinks and hop. Watch() is called while a finger is down and stores
 * where it is; OnFrame then looks there as long as touchTimer_ runs, and otherwise at a wandering
 * point. A new finger may set off a blink first, and the plant follows it once that blink has
 * begun. Surprise() overrides this and holds the gaze for 1000 seconds.
 */
#include "modules/Greenvat/title/TitleEyeController.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Curve.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Greenvat {

static constexpr float kFollows = 1.2f, kFar = 10;

void TitleEyeController::OnStart() {
  body_ = Owner().GetBelow<Toolkit::LivingBody>();
  place_ = Owner().LocalPosition();
  const PlantBlueprint& kind = plantHub->BlueprintOf(species);
  attachmentPoints_.Setup(body_->Owner(), *plantHub, kind);
  attachmentPoints_.AttachPrefilled(kind);
  random_ = Random::Range(0.8f, 1.2f);
}

// Each frame, as long as the finger is there.
void TitleEyeController::Watch(const Vector3& place) {
  if (!std::exchange(hasTouch_, true)) {
    body_->Jiggle(0.15f);
    // A draw of -0.04 becomes 0 and blinks at the next Blink(), 0.03 waits that long; within half
    // a second of the last blink none is started.
    if (sinceBlink_ > 0.5f && !isSurprised_) untilBlink_ = std::max(0.0f, Random::Range(-0.1f, 0.05f));
    touchPos_ = place;
  }
  if (untilBlink_ >= 0) return;
  touchPos_ = Lerp(touchPos_, place, Clamp01(Time::DeltaTime() * 10));
  Follow();
}

void TitleEyeController::Follow() {
  // Must not shorten the 1000 seconds set by Surprise().
  if (!isSurprised_) touchTimer_ = random_ * kFollows;
}

// Afterwards it looks, even if the finger has gone by then.
void TitleEyeController::Blink(float seconds) {
  sinceBlink_ += seconds;
  blinks_ -= seconds;
  // Below 0 no blink is pending; one begins in the frame where the countdown crosses 0.
  if (untilBlink_ < 0 || (untilBlink_ -= seconds) >= 0) return;
  blinks_ = random_ * 0.12f;
  sinceBlink_ = 0;
  Follow();
}

void TitleEyeController::Surprise() {
  isSurprised_ = true;
  touchTimer_ = 1000;
  hop_ = 0;
  attachmentPoints_.AnimateEyeReaction("EyeReactSurprised");
}

void TitleEyeController::LookAt(const Vector3& place) {
  const float seconds = Time::DeltaTime();
  body_->LookAt(place);
  attachmentPoints_.LookAt(true, place, seconds);
  attachmentPoints_.ShowFace(blinks_ > 0 ? 1 : 0, isSurprised_ ? 1 : 0, seconds);
}

void TitleEyeController::OnFrame() {
  static const Curve kHop("0:0 0.06:-0.2 0.25:1.3 0.45:0 0.52:-0.15 0.6:0");
  const float seconds = Time::DeltaTime();
  hop_ += seconds;
  // Comes before the gaze below, since a blink that begins here sets touchTimer_ for this same
  // frame.
  Blink(seconds);
  if (Toolkit::RoradeVoriz::Instance()->GetLastActiveTouch().empty()) hasTouch_ = false;
  Owner().SetLocalPosition(place_ + Vector3(0, kHop(hop_), 0));
  const Vector3 eyes = Owner().Position() + Vector3(0, 3, 0);
  if ((touchTimer_ -= seconds) >= 0) {
    Vector3 watched = touchPos_;
    if (isSleepy && !isSurprised_) watched.y = std::min(watched.y, eyes.y);
    return LookAt(watched);
  }
  if ((eyeDirTimer_ -= seconds) <= 0) {
    eyeDirTimer_ = Random::Range(0.4f, 2.0f);
    const float angle = Random::Value() * 2 * kPi;
    // A point on an ellipse reaching 4 sideways and 3 up or down; sleepy plants get only its lower
    // half.
    eyeDir_ = {4 * std::sin(angle), isSleepy ? -std::abs(3 * std::cos(angle)) : 3 * std::cos(angle), 0};
  }
  LookAt(eyes + Vector3(0, 0, -kFar) + eyeDir_);
}

}  // namespace Greenvat
