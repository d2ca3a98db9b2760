/*
 * Rolls a ball over the ground from the drive that the controls write, and paints the cells it
 * crosses. OnFrame turns the drive into a step, lets Roll shorten it at obstacles, and derives the
 * ball's spin, the splatter and the sounds from the distance really covered. The rider's heading
 * comes from a point dragged behind the ball, which TurnRider updates even while the machine isn't
 * the active one.
 */
#include "modules/Gizmoro/characters/BallCharacter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

void BallCharacter::Fields(FieldVisitor& f) {
  Character::Fields(f);
  f("ball", ball), f("character", character), f("furBall", furBall), f("splatter", splatter),
      f("rolling", rolling);
}

void BallCharacter::OnStart() {
  Character::OnStart();
  bounds = {0.75f, 1.5f, 0.75f};
  // Starts one unit behind, so that the first direction isn't a zero vector and the rider looks
  // ahead.
  rubberBandPosition_ = Place() - Owner().Forward();
  rider_ = characterModel->Get<Animator>();
}

void BallCharacter::OnFrame() {
  float seconds = Time::DeltaTime();
  // The distance is divided by the seconds further down.
  if (seconds <= 0) return;
  if (!IsActiveCharacter()) {
    speed_ *= 1 - Clamp01(2 * seconds);
    return TurnRider();
  }
  EaseDrive();
  Vector3 drive =
      CameraRelative(ballRotationSpeed * (isPainting_ ? 0.9f * (1 - Clamp01(2 * seconds)) : 0.9f));
  Vector3 moved = Roll(drive * seconds);
  float soundSpeed = moved.Length() / seconds, wanted = drive.Length();
  // 60 degrees a unit: six units make one full turn.
  ball->RotateAround(ball->Position(), {1, 0, 0}, moved.z * 60);
  ball->RotateAround(ball->Position(), {0, 0, -1}, moved.x * 60);
  // Full speed counts from 5 units a second (0.2 * 5 = 1). Only 15 percent of the new value enters
  // each frame, which smooths the rider's lean.
  speed_ = std::min(0.2f * soundSpeed, 1.f) * 0.15f + 0.85f * speed_;
  splatter->emission.rateOverTime = isPainting_ ? 3 * soundSpeed : 0;
  if (isPainting_) Paint(soundSpeed);
  TurnRider();
  bumpTimer_ += seconds;
  // A bump is a strong drive that yields less than half its speed while the smoothed speed is
  // still high. The timer restarts between 0 and 0.5, so the next sound is at least half a second
  // away.
  if (wanted > 4 && soundSpeed < wanted / 2 && speed_ > 0.5f && bumpTimer_ > 1) {
    AudioManager::Play("ballCollided");
    bumpTimer_ = Random::Range(0.f, 0.5f);
  }
  if (rolling) RollingSound(*rolling, soundSpeed, 1, 0.1f);
}

void BallCharacter::Paint(float soundSpeed) {
  // Paints once on entering a cell, not each frame. The initial 1000 lies outside the world, so
  // the first cell counts as new.
  int x = static_cast<int>(Snap(Place().x)), z = static_cast<int>(Snap(Place().z));
  if (x == lastX_ && z == lastZ_) return;
  lastX_ = x;
  lastZ_ = z;
  Blocks().paintGroundAtPosition(Place(), CurrentType());
  if (soundSpeed < 3) AudioManager::Play("ballSplash", Random::Range(0.8f, 1.1f));
}

void BallCharacter::TurnRider() {
  constexpr float kDegrees = 180 / std::numbers::pi_v<float>;
  Vector3 behind = (rubberBandPosition_ - Place()).Normalized();
  rubberBandPosition_ = Lerp(rubberBandPosition_, Place() + behind * 0.9f, 30 * Time::DeltaTime());
  rider_->SetFloat("Speed", speed_);
  // With the point behind at (-1, 0, 0) this gives atan2(1, 0), a heading of 90 degrees.
  character->SetEulerAngles({20 * speed_, std::atan2(-behind.x, -behind.z) * kDegrees, 0});
}

void BallCharacter::willDeactivateCharacter() {
  Character::willDeactivateCharacter();
  // OnFrame leaves early for an inactive machine and would no longer turn off the splatter or the
  // sound.
  splatter->emission.rateOverTime = 0;
  if (rolling) rolling->Stop();
}

void BallCharacter::ToggleSwitch(bool active) {
  isPainting_ = active;
  furBall->Play(active ? "FurBallOn" : "FurBallOff");
}

}  // namespace Gizmoro
