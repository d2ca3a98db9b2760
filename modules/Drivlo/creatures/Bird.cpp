/*
 * Runs a bird that stands about, flies up when the car or a dog comes near, flees, and lands once
 * it has been left alone. BirdThink measures the threat and moves MyState on, while CheckGround
 * chooses the lift that HandleStuck puts into m_Force. BirdLiftOff and BirdLand are routines for
 * the timed changes, and OnFrame moves the landing bird by hand. They share distToTargetLerp_,
 * which is 0 out of reach and grows to 1 at the bird, and ignoreTimer_, which says until when it
 * stays wary.
 */
#include "modules/Drivlo/creatures/Bird.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/creatures/Dog.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVBird::Fields(FieldVisitor& f) {
  f("m_EdgeOffset", EdgeOffset), f("m_IgnoreDistance", ignoreDistance),
      f("m_IgnoreDistanceOthers", ignoreDistanceOthers), f("m_IgnoreCountdownTime", ignoreCountdownTime);
  f("m_MinFlightSpeed", MinFlightSpeed), f("m_MaxFlightSpeed", MaxFlightSpeed),
      f("m_TorqueMultiplier", TorqueMultiplier), f("m_RandomRotateAmount", RandomRotateAmount);
  f("m_HeightTest", HeightTest), f("m_LiftAdjust", LiftAdjust), f("m_DescentAdjust", DescentAdjust),
      f("m_LandingLiftAdjust", LLSLiftAdjust), f("m_LandingDescentAdjust", LLSDescentAdjust);
  f("m_StuckExtraRise", StuckExtraRise), f("m_StuckTurnMultiplier", StuckTurnMultiplier),
      f("m_LandRadius", LandRadius);
  f("m_TweetSounds", tweetSounds), f("m_ChasedSounds", chasedSounds), f("m_WingSounds", wingSounds),
      f("m_ScaredSound", scaredSound);
}

void QVBird::OnStart() {
  edges_.Find(EdgeOffset);
  WingsAudio = LoopOf();
  State("birdliftoffAnimEvents").speed = 2;
  // The random first delays keep birds that start together from all thinking at once.
  CallAfter(Random::Value(), {this, &QVBird::BirdThink}, "BirdThink", 0.05f);
  CallAfter(Random::Value(), {this, &QVBird::CheckGround}, "CheckGround", 0.5f);
  if (bActive && Owner().Position().y > 1) StartRoutine(BirdLiftOff(), "BirdLiftOff");
}

void QVBird::doActivate(bool editMode) {
  QVLivingObject::doActivate(editMode);
  // A standing bird is kinematic. BirdLiftOff and StartFlight free the body for the forces.
  m_Body->SetIsKinematic(true);
  if (Owner().Position().y > 1) StartRoutine(BirdLiftOff(), "BirdLiftOff");
}
void QVBird::doDeactivate(bool editMode) {
  // Stopped routines cannot reset their own flags, so both sound flags are cleared below.
  // Otherwise the bird would stay mute after its next activation.
  StopAllRoutines();
  m_Body->SetIsKinematic(false);
  MyState = BirdState::Idle;
  bChasedSound_ = bTweeting_ = false;
  CrossFade("birdIdle");
  QVLivingObject::doDeactivate(editMode);
}

void QVBirdAnimEvents::Fields(FieldVisitor& f) {
  f.Operation("WingsFlap", this, &QVBirdAnimEvents::WingsFlap);
}
void QVBirdAnimEvents::WingsFlap() { GetAbove<QVBird>()->WingsFlap(); }

// --- What frightens it

// The car, or the nearest dog that is nearer.
float QVBird::FindThreat() {
  // Returns the squared distance to the threat and leaves its place in curTarget_ and its squared
  // reach in reachSqr_. Without a car, a target far away stands in for it.
  Ref<SceneObject> car = Car();
  float nearest = car ? (car->Position() - Owner().Position()).SqrLength() : 1e9f;
  reachSqr_ = ignoreDistance * ignoreDistance;
  curTarget_ = car ? car->Position() : Vector3(0, 0, 1e6f);
  float others = ignoreDistanceOthers * ignoreDistanceOthers;
  for (const Ref<QVAnyDog>& dog : World::FindAll<QVAnyDog>()) {
    float distance = (dog->Owner().Position() - Owner().Position()).SqrLength();
    // A dog counts only within its own reach, and only if it is nearer than the car or the dogs
    // before it.
    if (distance > others || distance >= nearest) continue;
    curTarget_ = dog->Owner().Position();
    nearest = distance;
    reachSqr_ = others;
  }
  // Both are squares, so at half the reach this is already 0.75, not 0.5.
  distToTargetLerp_ = 1 - std::min(nearest / reachSqr_, 1.0f);
  return nearest;
}

void QVBird::OnContactBegin(const Contact3D& contact) {
  constexpr float kHard = 1500;  // squared
  if (!bActive) return;
  bool isCar = contact.otherBody && contact.otherBody == QVGameSettings::CarBody();
  if (MyState == BirdState::Idle) {
    if (!contact.otherBody) return;  // it only stands on the ground
    StartFlight(true);
    Voice(scaredSound);
  } else if (isCar && contact.relativeVelocity.SqrLength() > kHard) {
    Voice(scaredSound);
  }
}

// --- What it thinks

void QVBird::BirdThink() {
  if (!bActive) return;
  float distanceSqr = FindThreat();
  bool isNear = distToTargetLerp_ > 0, isCalm = ignoreTimer_ <= Time::Now();
  switch (MyState) {
    case BirdState::Idle:
      if (isNear)
        StartRoutine(BirdLiftOff(), "BirdLiftOff");
      else
        StartTweet();
      break;
    case BirdState::Hovering:
      if (isNear)
        MyState = BirdState::Fleeing;
      else if (isCalm)
        MyState = BirdState::LookingForLandingSpot;
      break;
    case BirdState::Fleeing:
      if (isNear) {
        // Each thought with a threat in reach renews the countdown, so it flees on for
        // ignoreCountdownTime after the threat is gone.
        ignoreTimer_ = Time::Now() + ignoreCountdownTime;
        if (!bChasedSound_) StartRoutine(ChaseSound(Random::Value()));
      } else if (isCalm) {
        MyState = BirdState::LookingForLandingSpot;
        break;
      }
      Flee(distanceSqr);
      break;
    case BirdState::LookingForLandingSpot:
      if (isNear)
        MyState = BirdState::Fleeing;
      else
        LookForLandingSpot();
      break;
    // Lift-off and landing are not decided here: BirdLiftOff and OnFrame bring them to an end.
    default:
      break;
  }
}

// --- In the air

void QVBird::Steer(float angle, float turnMultiplier) {
  // Between -1 and 1 times RandomRotateAmount, and wilder while turnMultiplier is raised.
  float wobble = (0.5f - Random::Value()) * 2 * RandomRotateAmount * turnMultiplier;
  m_Force->relativeForce = {0, 0, currentFlySpeed_};
  m_Force->torque = {0, angle * TorqueMultiplier + wobble, 0};
}

void QVBird::Flee(float distanceSqr) {
  currentFlySpeed_ = Lerp(MinFlightSpeed, MaxFlightSpeed, distToTargetLerp_);
  State("birdflyAnimEvents").speed = distToTargetLerp_ + 1;
  float turnMultiplier = 1, inward = 0;
  // HandleStuck has to run even if the edges decide the turn, because it also applies the lift.
  bool isStuck = HandleStuck(turnMultiplier), isOutside = edges_.AvoidEdges(Owner(), inward);
  // Getting free and staying inside go before the threat, which is ignored for this thought.
  if (isStuck || isOutside) return Steer(inward, turnMultiplier);
  // It turns the opposite way: a threat at 30 gives -30, and one at -30 gives 30.
  float toThreat = TurnTo(curTarget_), away = toThreat > 0 ? -toThreat : std::abs(toThreat);
  // Out of reach distToTargetLerp_ is 0, and 0.4 keeps it turning away until the countdown ends.
  // Within reach the turn grows with nearness.
  Steer(away * (distToTargetLerp_ < 0.4f && distanceSqr > reachSqr_ ? 0.4f : distToTargetLerp_),
        turnMultiplier);
}

void QVBird::LookForLandingSpot() {
  float inward = 0, turnMultiplier = 1;
  bool isOutside = edges_.AvoidEdges(Owner(), inward);
  if (ignoreTimer_ > Time::Now()) {
    StartTweet();
  } else if (!isOutside) {
    // A free spot ends the flight. Over a taken one the countdown starts again, so it flies on for
    // a while before it tests the next.
    if (SpotIsFree()) {
      currentFlySpeed_ = 0;
      StartRoutine(BirdLand(0.25f), "BirdLand");
    } else {
      currentFlySpeed_ = MinFlightSpeed;
      ignoreTimer_ = Time::Now() + ignoreCountdownTime;
    }
  }
  HandleStuck(turnMultiplier);
  Steer(inward, turnMultiplier);
}

bool QVBird::SpotIsFree() {
  Vector3 here = Owner().Position();
  Ref<Collider3D> found[16];
  // The sphere lies at height 0 under the bird. The ground's layer is masked out, as it would make
  // every spot look taken, and the bird's own colliders are passed over below.
  int count = Physics3D::OverlapSphere(
      {here.x, 0, here.z}, LandRadius, found,
      {kDefaultQueryLayers & ~QVConstants::Mask(QVConstants::Layers::Ground), false});
  return std::none_of(found, found + count,
                      [&](const Ref<Collider3D>& collider) { return !collider->Owner().IsBelow(Owner()); });
}

// It rises before what lies ahead, and sinks where there is nothing.
void QVBird::CheckGround() {
  bool isFleeing = MyState == BirdState::Fleeing;
  if (!isFleeing && MyState != BirdState::LookingForLandingSpot) return;
  // The ray starts 2.5 ahead and 8 above the bird. It hits whenever the bird is less than
  // HeightTest - 8 above what lies there, so the bird hovers about that height.
  Vector3 from = Owner().Position() + Owner().Forward() * 2.5f + Vector3(0, 8, 0);
  bool isLow = static_cast<bool>(Physics3D::Raycast({from, {0, -1, 0}}, HeightTest));
  float up = isLow ? std::abs(isFleeing ? LiftAdjust : LLSLiftAdjust)
                   : -std::abs(isFleeing ? DescentAdjust : LLSDescentAdjust);
  // Only stored here. It acts when HandleStuck next copies it into m_Force.
  HeightControlForce = {0, up, 0};
}

bool QVBird::HandleStuck(float& turnMultiplier) {
  Vector3 tilt = Owner().EulerAngles(), extra(0, StuckExtraRise, 0);
  // Angles run from 0 to 360, so a lean of -25 reads as 335: 30 and 300 lean, 350 does not.
  auto leans = [](float degrees) { return degrees > 25 && degrees < 335; };
  // Squared, 0.01 stands for a tenth of MinFlightSpeed.
  bool isStuck = m_Body->Velocity().SqrLength() < MinFlightSpeed * MinFlightSpeed * 0.01f;
  // Written only when stuck, so callers must set it to 1 beforehand. Leaning alone brings the
  // extra rise but no sharper turn.
  if (isStuck) turnMultiplier = StuckTurnMultiplier;
  m_Force->force =
      isStuck || leans(tilt.x) || leans(tilt.z) ? HeightControlForce + extra : HeightControlForce;
  return isStuck;
}

void QVBird::StartFlight(bool smooth) {
  m_Body->SetIsKinematic(false);
  ignoreTimer_ = Time::Now() + ignoreCountdownTime;
  if (smooth)
    CrossFade("birdflyAnimEvents");
  else
    Moves().Play("birdflyAnimEvents");
  MyState = BirdState::Hovering;
}

Routine QVBird::BirdLiftOff() {
  bTweeting_ = false;
  // Set before the wait, so that BirdThink does not start a second lift-off meanwhile.
  MyState = BirdState::LiftOff;
  m_Body->SetIsKinematic(false);
  m_Force->force = {0, std::abs(LiftAdjust), 0};
  float seconds = CrossFade("birdliftoffAnimEvents");
  Voice(scaredSound);
  co_await Seconds(seconds);
  StartFlight(false);
}

// --- Down again

Routine QVBird::BirdLand(float waitTime) {
  MyState = BirdState::Landing;
  landLerp_ = 0;
  // OnFrame blends from this pose, and it begins at once, during waitTime too.
  landFromPosition_ = Owner().Position();
  landFromRotation_ = Owner().Rotation();
  co_await Seconds(waitTime);
  float seconds = CrossFade("birdlandAnimEvents");
  // From here physics no longer pulls against the places OnFrame sets.
  m_Body->SetIsKinematic(true);
  m_Force->Stop();
  co_await Seconds(seconds);
  CrossFade("birdIdle");
}

void QVBird::OnFrame() {
  if (!bActive || MyState != BirdState::Landing) return;
  if (distToTargetLerp_ > 0) {
    // Left running, BirdLand would make the body kinematic again in the middle of the new flight.
    StopRoutine("BirdLand");
    return StartFlight(true);
  }
  landLerp_ = std::min(landLerp_ + Time::DeltaTime() / State("birdlandAnimEvents").Length(), 1.0f);
  Vector3 here = Owner().Position();
  // Height goes straight to 0: from 8, a quarter of the way leaves 6. Sideways it blends from the
  // start to where the bird is now, so drift is taken up softly.
  Owner().SetPosition({Lerp(landFromPosition_.x, here.x, landLerp_), landFromPosition_.y * (1 - landLerp_),
                       Lerp(landFromPosition_.z, here.z, landLerp_)});
  // Only the yaw is kept, so it ends upright.
  Owner().SetRotation(Slerp(landFromRotation_, Quaternion::Euler(0, Owner().EulerAngles().y, 0), landLerp_));
  if (landLerp_ >= 1) MyState = BirdState::Idle;
}

// --- What is heard

void QVBird::WingsFlap() {
  if (wingSounds.empty() || !WingsAudio) return;
  WingsAudio->SetClip(wingSounds[static_cast<size_t>(Random::Range(0, static_cast<int>(wingSounds.size())))]);
  WingsAudio->SetPitch(1 + 0.75f * distToTargetLerp_);
  WingsAudio->Play();
}

Routine QVBird::ChaseSound(float extraWaitTime) {
  // BirdThink asks again at every thought. The flag holds further cries back until this one and
  // its random pause are over, and bTweeting_ does the same for tweets.
  bChasedSound_ = true;
  co_await Seconds(Voice(chasedSounds) + extraWaitTime);
  bChasedSound_ = false;
}

void QVBird::StartTweet() {
  if (!bTweeting_) StartRoutine(Tweet(Random::Value() * 3), "Tweet");
}
Routine QVBird::Tweet(float extraWaitTime) {
  bTweeting_ = true;
  co_await Seconds(Voice(tweetSounds) + extraWaitTime);
  bTweeting_ = false;
}

}  // namespace Drivlo
