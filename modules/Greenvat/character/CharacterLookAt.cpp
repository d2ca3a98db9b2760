/*
 * Keeps one target for the gaze and turns it into a weight between 0 and 1. The LookAt methods set
 * the target and pass on to Begin, which notes the time; Tick then ends a look whose time is up,
 * records the last place seen and moves the weight. Tick has to run each frame, as the clock
 * advances only there.
 */
#include "modules/Greenvat/character/CharacterLookAt.h"

#include <utility>

using namespace engine;

namespace Greenvat {

static constexpr float kTurns = 7, kRelaxes = 3.5f;  // a second

void CharacterLookAt::Begin(State next, float weight, float autoStop) {
  state_ = next;
  lookAtWeight_ = weight;
  autoStopLookingAfterXSeconds_ = autoStop;
  setLookAtTime_ = now_;
}

void CharacterLookAt::LookAtPosition(const Vector3& position, float weight, float autoStop) {
  positionToLookAt_ = position;
  Begin(State::Position, weight, autoStop);
}

void CharacterLookAt::LookAtTransform(Ref<SceneObject> transform, const Vector3& offset, float weight,
                                      float autoStop) {
  if (!transform) return Stop(0);
  watched_ = std::move(transform);
  offset_ = offset;
  Begin(State::Transform, weight, autoStop);
}

void CharacterLookAt::LookAtCollider(Ref<SceneObject> collider, float weight, float autoStop) {
  if (!collider) return Stop(0);
  watched_ = std::move(collider);
  offset_ = {};
  Begin(State::Collider, weight, autoStop);
}

void CharacterLookAt::Stop(float timeToContinueLookAtAfterStop) {
  state_ = State::None;
  watched_ = nullptr;
  timeToContinueLookAtAfterStop_ = timeToContinueLookAtAfterStop;
}

std::optional<Vector3> CharacterLookAt::GetLookAtPosition() const {
  if (state_ == State::Position) return positionToLookAt_;
  if (state_ == State::None || !watched_) return std::nullopt;
  return watched_->Position() + offset_;
}

void CharacterLookAt::Tick(float seconds) {
  now_ += seconds;
  if (autoStopLookingAfterXSeconds_ >= 0 && now_ - setLookAtTime_ > autoStopLookingAfterXSeconds_) {
    Stop(0);
    autoStopLookingAfterXSeconds_ = kNever;
  }
  if (const std::optional<Vector3> place = GetLookAtPosition()) {
    lastLookAtTime_ = now_;
    lastLookAtPosition_ = *place;
  }
  // After Stop the weight is held up until the last place seen is older than the time given to
  // Stop; with 0 that ends at once. Turning fully there takes 1/7 second, and turning back takes
  // twice as long.
  const bool looks = state_ != State::None || now_ - lastLookAtTime_ < timeToContinueLookAtAfterStop_;
  const float wanted = looks ? lookAtWeight_ : 0;
  weight_ = MoveTowards(weight_, wanted, seconds * (looks ? kTurns : kRelaxes));
  doingLookAt_ = weight_ != wanted;
}

}  // namespace Greenvat
