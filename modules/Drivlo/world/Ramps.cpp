/*
 * Changes the motion of the player's car when it meets a pad or leaves a ramp. Both handlers pass
 * the same gate first: the delay since the last use must be over, and the collider must have an
 * ancestor tagged Player. Then they note the time and hand the collider's object to boostObject.
 * The pad adds speed and starts a routine for the sound; the ramp just damps the spin.
 */
#include "modules/Drivlo/world/Ramps.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/game/Utilities.h"
#include "modules/Drivlo/sounds/MusicPlayer.h"

using namespace engine;

namespace Drivlo {

// Gives null for a missing or kinematic body alike, so callers need a single test before they
// change velocities.
static Ref<Rigidbody3D> LooseBodyOf(SceneObject& object) {
  Ref<Rigidbody3D> body = object.GetAbove<Rigidbody3D>();
  return body && !body->IsKinematic() ? body : Ref<Rigidbody3D>();
}
static bool IsPlayer(const Collider3D& other) {
  return QVUtilities::HasAncestorWithTag(other.Owner(), "Player");
}

// Counts as a use, so the pad stays idle for its first second.
void QVSpeedBoost::OnStart() { lastBoostTime_ = Time::Now(); }
void QVSpeedBoost::OnTriggerEnter(Collider3D& other) {
  // A car with several colliders can enter several times in a row; the delay lets the first one
  // through and drops the rest.
  if (Time::Now() - lastBoostTime_ < boostDelay || !IsPlayer(other)) return;
  lastBoostTime_ = Time::Now();
  boostObject(other.Owner());
  StartRoutine(BoostSound());
}
void QVSpeedBoost::boostObject(SceneObject& object) const {
  Ref<Rigidbody3D> body = LooseBodyOf(object);
  if (!body) return;
  const Vector3 velocity = body->Velocity();
  // The gain doesn't depend on the speed: a car doing 10 with a strength of 20 goes on at 30.
  body->SetVelocity(velocity + velocity.Normalized() * boostStrength);
  body->SetAngularVelocity(body->AngularVelocity() * 0.01f);
}
Routine QVSpeedBoost::BoostSound() {
  QVGameSettings::Play("Sounds/boost", 0.6f);
  if (QVGameSettings::musicPlayer) QVGameSettings::musicPlayer->startLayerBoost();
  co_await Seconds(2);
  // Asked again, because the player may have gone during the two seconds.
  if (QVGameSettings::musicPlayer) QVGameSettings::musicPlayer->stopLayerBoost();
}

void QVRampHelper::OnStart() { lastBoostTime_ = Time::Now(); }
void QVRampHelper::OnTriggerExit(Collider3D& other) {
  if (Time::Now() - lastBoostTime_ < boostDelay || !IsPlayer(other)) return;
  lastBoostTime_ = Time::Now();
  boostObject(other.Owner());
}
void QVRampHelper::boostObject(SceneObject& object) {
  if (Ref<Rigidbody3D> body = LooseBodyOf(object)) body->SetAngularVelocity(body->AngularVelocity() * 0.001f);
}

}  // namespace Drivlo
