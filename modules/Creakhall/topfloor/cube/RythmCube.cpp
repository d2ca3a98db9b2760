#include "modules/Creakhall/topfloor/cube/RythmCube.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

static void Play(const AudioManager::Effect& effect, size_t note = 0) {
  AudioManager::PlayEffect(effect, 0.0f, AudioManager::kOwnVolume,
                           Utils::ComputeNotePitch(2 * static_cast<float>(note)));
}

void TopFloorRythmCube::ResetPuzzle() {
  if (beats_.empty())
    for (const Ref<SceneObject>& cube : cubeBeats) beats_.push_back({cube, cube->LocalPosition()});
  for (Beat& beat : beats_) {
    beat.cube->SetLocalPosition(beat.home);
    beat.shown = beat.wanted = 0;
    beat.bounce = 10;
  }
  current_ = tones_ = 0;
  ending_ = -1;
  Go(State::Waiting);
}

void TopFloorRythmCube::OnActivated() {
  ResetPuzzle();
  beats_[0].wanted = 1;
  ball->SetActive(true);
  ShowBeats(0);
}

// --- A call

void TopFloorRythmCube::OnTouchStart(STTouch& touch) {
  if (touch.Used) return;
  const size_t wanted = state_ == State::NextIsUp ? Next() : 0;
  if (!IsNear(touch, beats_[wanted].cube->Position() + Vector3(0, 0.5f, 0), 1.1f)) return;
  if (state_ == State::Waiting) {
    Play(CubeSound(&Fx::rythmCube_pickUpPhoneToneEffect));
    Launch(0);
  } else if (state_ == State::NextIsUp) {
    Play(CubeSound(&Fx::rythmCube_touchPressEffect), wanted);
    Launch(wanted);
  } else
    return;
  touch.Used = true;
}

void TopFloorRythmCube::Launch(size_t from) {
  current_ = from;
  beats_[from].bounce = 0;
  Play(CubeSound(&Fx::rythmCube_beepEffect), from);
  Go(State::BallFlies);
}

// Nobody answered: it rings once for each cube that came.
void TopFloorRythmCube::Fail() {
  tones_ = current_ + 2;
  for (size_t i = 1; i < beats_.size(); ++i) beats_[i].wanted = 0;
  Play(CubeSound(&Fx::rythmCube_cubeAppearEffect));
  Go(State::BallFallsBack);
}

void TopFloorRythmCube::Fly(size_t from, size_t to, float share) {
  const Vector3 a = beats_[from].home, b = beats_[to].home;
  ball->SetLocalPosition(Lerp(a, b, share) + Vector3(0, 0.6f + 5 * share * (1 - share), 0));
}

void TopFloorRythmCube::ActiveTick() {
  static constexpr float kFlight = 0.65f, kPatience = 1.5f, kTone = 0.45f;  // seconds
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  ShowBeats(seconds);
  switch (state_) {
    case State::Waiting:
      return Fly(0, 0, 0);
    case State::BallFlies:
      Fly(current_, Next(), time_ / kFlight);
      if (time_ > 0.25f && beats_[Next()].wanted == 0) {
        beats_[Next()].wanted = 1;
        Play(CubeSound(&Fx::rythmCube_cubeAppearEffect), Next());
      }
      if (time_ < kFlight) return;
      beats_[Next()].bounce = 0;
      if (Next() != 0) return Go(State::NextIsUp);
      Play(CubeSound(&Fx::rythmCube_prepareEndingEffect));
      ending_ = 0;
      return Go(State::Ending);
    case State::NextIsUp:
      Fly(Next(), Next(), 0);
      if (time_ > kPatience) Fail();
      return;
    case State::BallFallsBack:
      Fly(Next(), 0, time_ / kFlight);
      if (time_ > kFlight) Go(State::Ringing);
      return;
    case State::Ringing:
      Fly(0, 0, 0);
      if (time_ < kTone) return;
      Play(CubeSound(&Fx::rythmCube_callNotAnsweredBeepEffect));
      beats_[0].bounce = 0;
      return Go(--tones_ > 0 ? State::Ringing : State::Waiting);
    case State::Ending:
      return End(seconds);
  }
}

void TopFloorRythmCube::ShowBeats(float seconds) {
  for (size_t i = 0; i < beats_.size(); ++i) {
    Beat& beat = beats_[i];
    beat.bounce += seconds;
    beat.shown = MoveTowards(beat.shown, beat.wanted, 5 * seconds);
    const bool calls = state_ == State::NextIsUp && i == Next();
    const float size = beat.shown + 0.25f * std::sin(beat.shown * kPi),
                squash = press_(beat.bounce) + (calls ? 0.07f * std::sin(time_ * 18) : 0);
    beat.cube->SetActive(size > 0.01f);
    beat.cube->SetLocalScale({size * (1 - 0.6f * squash), size * (1 + squash), size * (1 - 0.6f * squash)});
  }
}

// They have so much to tell each other that they fly together.
void TopFloorRythmCube::End(float seconds) {
  const float before = std::exchange(ending_, ending_ + seconds), together = SmoothStep(0.6f, 1.6f, ending_);
  modemSource_ = AudioManager::PlayLoop(CubeSound(&Fx::rythmCube_modemLoop), modemSource_);
  ball->SetActive(ending_ < 0.5f);
  for (size_t i = 0; i < beats_.size(); ++i) {
    const float shiver = 0.05f * std::sin(ending_ * 55 + static_cast<float>(i));
    beats_[i].cube->SetLocalPosition(Lerp(beats_[i].home, Vector3(0, 0.6f, 0), together) +
                                     Vector3(shiver, std::abs(shiver), 0));
    if (ending_ > 1.6f) beats_[i].wanted = 0;
  }
  if (before < 0.6f && ending_ >= 0.6f) Play(CubeSound(&Fx::rythmCube_endingMoveEffect));
  if (before < 1.6f && ending_ >= 1.6f) PlayConfettiAt(Owner().Position() + Vector3(0, 1, 0));
}

}  // namespace Creakhall
