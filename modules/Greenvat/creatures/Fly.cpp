/*
 * Runs a fly through three states: idle on a perch, flying round the plant's head, and eaten.
 * LateSetup decides whether it shows up at all, and Tick then calls the method of the current
 * state, followed by fright, wings and eyes. Idling ends when the plant comes close; only the
 * flytrap's fly can be eaten, and it returns to a perch once it is digested. In flight, followPos_
 * is drawn towards the mouth like a weight on a spring, and the fly circles round that point.
 */
#include "modules/Greenvat/creatures/Fly.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/creatures/Storm.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr int32_t kFlytrap = 58;
static constexpr int kVisitsBetween = 4;
static constexpr float kTaste = 0.15f, kChewed = 2.65f;  // after it was snapped up

void Fly::Fields(FieldVisitor& f) {
  f("body", body), f("trail", trail), f("damp", damp), f("maxSpeed", maxSpeed), f("idleSpeed", idleSpeed),
      f("orbitSpeed", orbitSpeed), f("orbitRadius", orbitRadius), f("mouthOffset", mouthOffset);
  f("idleUpAndDownCurve", idleUpAndDownCurve), f("sidewaysMovementCurve", sidewaysMovementCurve),
      f("orbitRadiusCurve", orbitRadiusCurve),
      f("orbitWeightBasedOnDistanceToFollowCurve", orbitWeightBasedOnDistanceToFollowCurve),
      f("normalizedSpeedToFlyPitchCurve", normalizedSpeedToFlyPitchCurve);
}

// Hours are UTC. Day 0 of Unix time was a Thursday, hence the 4: second 0 gives weekday 4 and hour
// 0, and it sleeps. At weekends it sleeps from 3 until 11; on Friday and Saturday it stays up past
// 23.
bool Fly::SleepsAt(int64_t utcSeconds) {
  const int64_t hour = utcSeconds / 3600 % 24, weekday = (utcSeconds / 86400 + 4) % 7;  // Sunday is 0
  const bool isLate = hour >= 23;
  if (weekday == 0 || weekday == 6) return (hour >= 3 && hour <= 10) || (weekday == 0 && isLate);
  return hour < 7 || (weekday != 5 && isLate);
}

// The flytrap always has company, the others at every fifth visit of the room.
void Fly::LateSetup() {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  isHunted_ = plant && plant->Species().type == kFlytrap;
  // Counts of 0 to 3 hide it, 4 lets it in and starts anew. Visits to the flytrap aren't counted,
  // as the test stops before the increment.
  if (!isHunted_ && appearCount_++ != kVisitsBetween) return Owner().SetActive(false);
  if (!isHunted_) appearCount_ = 0;
  eyes_.Setup(body);
  wings_ = {body->Owner().FindBelow("RightWing"), body->Owner().FindBelow("LeftWing")};
  pois_ = World::FindAll<FlyPOI>();
  // Shuffles from the back, each perch swapped with one at or before it; the remainder keeps the
  // index in range.
  for (size_t i = pois_.size(); i > 1; --i)
    std::swap(pois_[i - 1], pois_[static_cast<size_t>(Random::Range(0, static_cast<int>(i))) % i]);
  // Also for a fly that takes off at once, since this puts it on a perch to start from. It needs
  // at least one perch in the room.
  StartIdling();
  if (!isHunted_) StartFlying();
}

// Turns first, while position_ still holds the old place. A step of 0.05 leans it by 10 degrees,
// and from 0.12 on it is at the limit.
void Fly::Place(const Vector3& at) {
  Face((at - position_) * 200, 1);
  position_ = at;
  Owner().SetPosition(at);
}

// Never so far that the child doesn't see its eyes.
void Fly::Face(const Vector3& way, float share) {
  static constexpr float kMost = 24;
  turn_ = Lerp(turn_, {Clamp(way.y, -kMost, kMost), Clamp(-way.x, -kMost, kMost)}, share);
  Owner().SetLocalEulerAngles({turn_.x, turn_.y, 0});
}

void Fly::BeatWings(float seconds) {
  // At time 0 the sine is 0, so resting wings lie at angle 0. The sign mirrors the two.
  wingTime_ = beats_ ? wingTime_ + seconds * 70 : 0;
  for (size_t i = 0; i < wings_.size(); ++i)
    if (wings_[i]) wings_[i]->SetLocalEulerAngles({0, 0, (i ? -1.0f : 1.0f) * 38 * std::sin(wingTime_)});
}

// --- At rest

bool Fly::IsSeen(const Vector3& place) const {
  const Vector3 view = SceneController::Instance()->GetCamera().WorldToViewport(place);
  return view.x >= 0 && view.x <= 1 && view.y >= 0 && view.y <= 1 && view.z > 0;
}

// The first perch is one that the child sees; later it comes back unnoticed.
void Fly::StartIdling() {
  state_ = State::Idle;
  const bool wantsToBeSeen = !std::exchange(hasPerched_, true);
  // Begins with the perch after the last one. If none fits, the round ends where it began, which
  // is still a valid index.
  for (size_t i = 0; i < pois_.size(); ++i) {
    currentIdlePOIIt_ = (currentIdlePOIIt_ + 1) % pois_.size();
    if (IsSeen(pois_[currentIdlePOIIt_]->Owner().Position()) == wantsToBeSeen) break;
  }
  const FlyPOI& perch = *pois_[currentIdlePOIIt_];
  Place(perch.Owner().Position());
  // Cleared after the move, or a streak could stay behind from the old place to the perch.
  trail->Clear();
  trail->SetEmitting(false);
  beats_ = perch.type == FlyPOItype::Orbit;
  const bool isTired = SleepsAt(engine::Clock::UtcMilliseconds() / 1000) || Random::Value() < 0.25f;
  if (!beats_ && isTired) eyes_.Sleep();
}

void Fly::Idle(float seconds) {
  const Bounds plant = SceneController::CurrentPlantOfScene()->GetBounds();
  // The nearest point of the plant's box, at the fly's own depth, so that only the distance across
  // the picture counts.
  const Vector3 near(Clamp(position_.x, plant.Min().x, plant.Max().x),
                     Clamp(position_.y, plant.Min().y, plant.Max().y), position_.z);
  const float away = Distance(near, position_);
  if (away < 1) return StartFlying();
  const FlyPOI& perch = *pois_[currentIdlePOIIt_];
  if (perch.type == FlyPOItype::Orbit) return Place(perch.Owner().Position() + Orbit(1, seconds));
  Sit(seconds, away, plant);
}

// The nearer the plant, the more it stirs: below 15 it watches, below 2 it wakes and beats its
// wings, and below 1 Idle has already let it take off.
void Fly::Sit(float seconds, float away, const Bounds& plant) {
  if (away < 2 && eyes_.IsSleeping()) eyes_.Surprise();
  if (away < 15) {
    eyes_.LookAt(plant.center);
    Face((plant.center - position_) * 4, Clamp01(40 * seconds));
  }
  if (away < 2) beats_ = true;
  if ((wingsFlyChangeSpeedTime_ -= seconds) > 0) return;
  // Bursts last 0.05 to 0.2 seconds, half that asleep; the pause between them gets 2 to 5 seconds
  // more.
  wingsFlyChangeSpeedTime_ = Random::Range(0.05f, 0.2f) * (eyes_.IsSleeping() ? 0.5f : 1);
  beats_ = !beats_;
  if (beats_)
    Sounds().PlayEffect("flyBuzz", position_);
  else
    wingsFlyChangeSpeedTime_ += Random::Range(2.0f, 5.0f);
}

// --- In the air

void Fly::StartFlying() {
  state_ = State::Flying;
  // The point to follow starts at the fly itself, with a push upwards.
  followPos_ = position_;
  velocity_ = {0, 5, 0};
  orbitTime_ = idleAnimationTime_ = 0;
  beats_ = true;
  trail->SetEmitting(true);
  if (eyes_.IsSleeping()) eyes_.Surprise();
}

// A circle in x and z plus a bob in y. It moves both clocks on, so it may be called just once a
// frame. An empty curve counts as 0.
Fly::Vector3 Fly::Orbit(float radius, float seconds) {
  auto looped = [](const Curve& curve, float time) {
    return curve.Empty() ? 0.0f : curve(Repeat(time, std::max(0.01f, curve.Duration())));
  };
  idleAnimationTime_ += seconds * idleSpeed * movementFactor_;
  orbitTime_ += seconds * orbitSpeed * movementFactor_;
  radius *= looped(orbitRadiusCurve, orbitTime_);
  return {std::sin(orbitTime_) * radius, looped(idleUpAndDownCurve, idleAnimationTime_),
          std::cos(orbitTime_) * radius + looped(sidewaysMovementCurve, orbitTime_) * (1 - orbitWeight_)};
}

void Fly::FlyAbout(float seconds) {
  CharacterPlant& plant = *SceneController::CurrentPlantOfScene();
  const Vector3 mouth = plant.MouthPosition();
  // After 3 seconds near the target it grows bolder, fully so after 5. The target then sinks to 70
  // percent of the offset, from 2 to 1.4 with the default, which is below the 1.8 where
  // FollowPlant lets the plant reach it.
  const float lingers = Clamp01((closeToTargetTime_ - 3) * 0.5f);
  const Vector3 target = mouth + Vector3(0, mouthOffset * (1 - 0.3f * lingers), -0.6f);
  // The damping is capped at 1, so that a long frame can stop the motion but not reverse it.
  velocity_ = velocity_ * (1 - std::min(1.0f, damp * seconds)) + (target - followPos_) * (6 * seconds);
  if (velocity_.Length() > maxSpeed) velocity_ = velocity_.Normalized() * maxSpeed;
  const Vector3 before = followPos_;
  followPos_ += velocity_ * seconds;
  const Bounds& room = CollisionManager::Instance()->sceneBounds;
  followPos_.x = Clamp(followPos_.x, room.Min().x - 0.5f, room.Max().x + 0.5f);
  followPos_.y = Clamp(followPos_.y, room.Min().y - 0.5f, room.Max().y + 0.5f);
  // Taken from the way really covered, so that speed into a wall is lost and doesn't pile up. A
  // frame of no length would divide by zero.
  if (seconds > 0) velocity_ = (followPos_ - before) * (1 / seconds);
  const float away = Distance(followPos_, target);
  closeToTargetTime_ = away < 2 ? closeToTargetTime_ + seconds : 0;
  // Up to a distance of 3.2 the curve gets 1, at 8 it gets 0.4, and from 11.2 on 0. For the hunted
  // fly lingering shrinks the circle too, which brings it over the mouth.
  const float near = orbitWeightBasedOnDistanceToFollowCurve(Clamp01(1.4f - away / 8));
  orbitWeight_ = Lerp(orbitWeight_, (isHunted_ ? 1 - lingers : 1) * near, Clamp01(10 * seconds));
  Place(followPos_ + Orbit(orbitWeight_ * orbitRadius, seconds));
  if (away < 10) eyes_.LookAt(mouth);
  // The faster its velocity changes, the further along the pitch curve the buzz is read.
  const float turns =
      seconds > 0 ? (velocity_ - std::exchange(prevVelocity_, velocity_)).SqrLength() / seconds : 0;
  Sounds().PlayLoop("flyLoop", flyingLoop_, position_, 0.2f + 0.8f * Clamp01(velocity_.Length() / maxSpeed),
                    normalizedSpeedToFlyPitchCurve(Clamp01(turns / maxSpeed)));
  // Comes last because it may have the fly eaten: a Place after it would fetch the fly back from
  // where BeEaten puts it.
  FollowPlant(plant, mouth, away);
}

// Lightning lets it whirl where it is.
void Fly::BeStartled(float seconds) {
  const Storm* storm = Storm::Instance().Get();
  if (storm && storm->IsAnimating() && storm->AnimationTime() > 0.2f) {
    eyes_.Surprise();
    movementFactor_ = Lerp(movementFactor_, 4.2f, Clamp01(20 * seconds));
    velocity_ = {};
    orbitWeight_ = 1;
  } else if (movementFactor_ > 1.1f) {
    orbitWeight_ += Clamp01(movementFactor_ / 3.2f) * (1 - orbitWeight_);
    movementFactor_ = Lerp(movementFactor_, 1, Clamp01(seconds));
  }
}

void Fly::FollowPlant(CharacterPlant& plant, const Vector3& mouth, float away) {
  if (away < 5)
    plant.LookAt().LookAtPosition(position_ - Vector3(0, isHunted_ ? 4.0f : 0.0f, 0),
                                  0.8f - 0.6f * Clamp01(1 - away / 5), 0.5f);
  if (!isHunted_) return;
  // Set anew each frame, so the mouth shuts again when the fly moves off.
  plant.gapes = away < 5;
  const Vector3 near = position_ - mouth;
  const bool isInReach = near.y > 0 && near.y < 0.9f * mouthOffset && std::abs(near.x) < 0.5f;
  closeToMouthTime_ = isInReach ? closeToMouthTime_ + Time::DeltaTime() : 0;
  // Caught after 0.7 seconds within reach, or at once when it is less than 0.1 from the mouth in x
  // and y.
  if (closeToMouthTime_ > 0.7f || (isInReach && near.XY().Length() < 0.1f)) BeEaten();
}

// --- Eaten

void Fly::BeEaten() {
  CharacterPlant& plant = *SceneController::CurrentPlantOfScene();
  state_ = State::Eaten;
  stateTime_ = 0;
  plant.gapes = false;
  plant.Animator().Play(ReactionEnum::Jump);
  plant.Figure().AttachmentPoints().AnimateChewing(true);
  Sounds().PlayEffect("flyEaten", position_);
  ParticleSystemHub::Play(&ParticleSystemHub::flyEatenParticles,
                          plant.MouthPosition() + Vector3(0, 0.5f * mouthOffset, -1));
  trail->SetEmitting(false);
  trail->Clear();
  // Parked far above and not switched off, because Tick skips an inactive fly and Digest would not
  // run.
  Place({0, 100, 0});
}

void Fly::Digest(float seconds) {
  CharacterPlant& plant = *SceneController::CurrentPlantOfScene();
  const float before = std::exchange(stateTime_, stateTime_ + seconds);
  // True just in the frame that crosses the mark, so the face is made once per meal.
  if (before < kTaste && stateTime_ >= kTaste) plant.Figure().AnimateMouthReaction("MouthReactTasty");
  if (stateTime_ < kChewed) return;
  plant.Figure().AttachmentPoints().AnimateChewing(false);
  plant.Events().RestFace();
  plant.Reactor().React(ReactionEnum::Surprised, 0, 2);
  StartIdling();
}

void Fly::Tick() {
  const float seconds = Time::DeltaTime();
  // The methods below use the plant without asking again.
  if (!SceneController::CurrentPlantOfScene() || !Owner().IsActive()) return;
  // Separate tests, not a chain: a fly that takes off or is eaten goes on with its new state in
  // the same frame.
  if (state_ == State::Idle) Idle(seconds);
  if (state_ == State::Flying) FlyAbout(seconds);
  if (state_ == State::Eaten) Digest(seconds);
  BeStartled(seconds);
  BeatWings(seconds);
  eyes_.Tick(seconds);
}

}  // namespace Greenvat
