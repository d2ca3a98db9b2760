/*
 * Keeps a handful of eyes alive in the jelly, each a small state machine with its own timers. Tick
 * lets each eye live on, drops those asleep or out of view, and now and then opens a new one on a
 * random jelly cell. Wake and FollowCharacter go through EyeAt, which holds to one eye per cell.
 * Painting reads only the smoothed look and open values, so a change of state shows gradually.
 */
#include "modules/Jiggum/view/JellyEyes.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "modules/Jiggum/world/CollisionSystem.h"

using namespace engine;

namespace Jiggum {

static constexpr float kSleepyAfter = 5;

void JellyEyes::Enter(Eye& eye, State state) const {
  eye.state = state;
  switch (state) {
    case State::FollowingFinger:
      eye.timer = Random::Range(2.0f, 6.0f);
      break;
    case State::Idle:
      eye.timer = Random::Range(3.0f, 10.0f);
      break;
    case State::Nervous:
      eye.timer = 1.6f;
      break;
    case State::Suspicious:
      eye.timer = Random::Range(1.0f, 3.0f);
      break;
    case State::FollowCharacter:
      eye.timer = Random::Range(4.0f, 10.0f);
      break;
    case State::Sleepy:
      eye.timer = Random::Range(1.0f, 5.0f);
      break;
    default:
      // Falling asleep gets this half second too, enough for the lid to close before the eye is
      // removed.
      eye.timer = 0.5f;
  }
}

// The longer nobody touched it, the sleepier.
JellyEyes::State JellyEyes::Next(const Eye& eye) const {
  // Only Idle draws at random: falling asleep leads on to Asleep, and the other states go back to
  // Idle.
  if (eye.state == State::FallingAsleep) return State::Asleep;
  if (eye.state != State::Idle) return State::Idle;
  static constexpr struct {
    State state;
    float stoked, sleepy;
  } choices[] = {{State::Idle, 0.1f, 0.1f},          {State::FollowingFinger, 0.25f, 0.1f},
                 {State::Nervous, 0.3f, 0.05f},      {State::Suspicious, 0.1f, 0.05f},
                 {State::FallingAsleep, 0.2f, 0.5f}, {State::Sleepy, 0.05f, 0.2f}};
  // Both columns of weights add up to 1 and are blended by sleepiness. A draw of 0.4 right after a
  // touch passes 0.1 and 0.25 and ends in Nervous; after five quiet seconds the same draw ends in
  // FallingAsleep.
  float sleepiness = Clamp01(eye.sinceTouch / kSleepyAfter), draw = Random::Value();
  for (const auto& choice : choices)
    if ((draw -= choice.stoked + (choice.sleepy - choice.stoked) * sleepiness) < 0) return choice.state;
  return State::Idle;
}

void JellyEyes::Live(Eye& eye, float seconds, const Sight& sight) const {
  eye.age += seconds;
  eye.sinceTouch += seconds;
  eye.blinkTimer -= seconds;
  if ((eye.timer -= seconds) <= 0) Enter(eye, Next(eye));
  // This is read for eyes that follow nobody too, so the id must always be a valid index into the
  // three characters.
  const std::optional<Vector2>& character = sight.characters[eye.followCharacterId];
  // When its target is gone the eye only has its timer cleared; the change of state follows in the
  // next call.
  if ((eye.state == State::FollowingFinger && !sight.touched) ||
      (eye.state == State::FollowCharacter && !character))
    eye.timer = 0;
  const auto toward = [&](Vector2 point) {
    Vector2 way = point - MiddleOf(eye.cell);
    // Targets nearer than one cell give a shorter vector, so the pupil does not jump as a finger
    // crosses the middle.
    return way / std::max(1.0f, way.Length());
  };
  Vector2 look;
  if (eye.state == State::FollowCharacter && character)
    look = toward(*character);
  else if (sight.touched && eye.state != State::FallingAsleep)
    look = toward(sight.finger);
  else if (eye.state == State::Nervous)
    look = {std::sin(eye.age * 9), 0};
  else if (eye.state == State::Suspicious)
    look = {std::sin(eye.age * 1.7f) < 0 ? -0.9f : 0.9f, -0.2f};
  float open = eye.state == State::FallingAsleep ? 0
               : eye.state == State::Sleepy      ? 0.4f
               : eye.state == State::Suspicious  ? 0.55f
                                                 : 1;
  // The lid closes for the last 0.12 seconds of the blink timer, whatever the state asked for.
  if (eye.blinkTimer < 0.12f) open = 0;
  if (eye.blinkTimer <= 0)
    eye.blinkTimer = Random::Range(0.8f, 2.5f) + Clamp01(eye.sinceTouch / kSleepyAfter);
  // The clamp keeps a long frame from overshooting the target.
  eye.look += (look - eye.look) * Clamp01(seconds * 8);
  eye.open += (open - eye.open) * Clamp01(seconds * 16);
}

void JellyEyes::Tick(float seconds, const Sight& sight, const JellyManager& jellies) {
  for (Eye& eye : eyes_) Live(eye, seconds, sight);
  std::erase_if(eyes_, [&](const Eye& eye) {
    return eye.state == State::Asleep || !sight.view.Contains(MiddleOf(eye.cell));
  });
  if ((appearTimer_ -= seconds) > 0) return;
  appearTimer_ = 3;
  // The chance falls with each eye: 0.9 with none, 0.675 with one, 0.225 with three.
  if (Random::Value() > (1 - 0.25f * static_cast<float>(eyes_.size())) * 0.9f) return;
  Cell cell{static_cast<int>(std::floor(Random::Range(sight.view.x, sight.view.XMax()))),
            static_cast<int>(std::floor(Random::Range(sight.view.y, sight.view.YMax())))};
  if (jellies.JellyAt(cell))
    Wake(cell);
  else
    appearTimer_ = 0;
}

JellyEyes::Eye& JellyEyes::EyeAt(Cell cell) {
  auto found = std::find_if(eyes_.begin(), eyes_.end(), [&](const Eye& eye) { return eye.cell == cell; });
  if (found != eyes_.end()) return *found;
  // New eyes are appended, so the front one is the oldest. The returned reference holds only until
  // eyes_ changes again.
  if (eyes_.size() >= kMost) eyes_.erase(eyes_.begin());
  eyes_.emplace_back().cell = cell;
  return eyes_.back();
}

void JellyEyes::Wake(Cell cell) {
  Eye& eye = EyeAt(cell);
  eye.sinceTouch = 0;
  if (eye.state != State::Idle && eye.state != State::WakingUp) Enter(eye, State::Idle);
}

void JellyEyes::FollowCharacter(Cell cell, int id) {
  Eye& eye = EyeAt(cell);
  eye.followCharacterId = static_cast<size_t>(id);
  Enter(eye, State::FollowCharacter);
}

void JellyEyes::Remove(Cell cell) {
  std::erase_if(eyes_, [&](const Eye& eye) { return eye.cell == cell; });
}

void JellyEyes::PaintEye(JellyPainter& painter, Vector2 middle, Vector2 look, float open) {
  static constexpr float kRadius = 0.27f;
  if (open < 0.05f) return painter.Disc(middle, {kRadius * 0.8f, 0.025f}, {0.17f, 0.14f, 0.25f, 1}, 10);
  painter.Disc(middle, {kRadius, kRadius * open}, {1, 1, 1, 1}, 20);
  Vector2 pupil = middle + look * Vector2(0.1f, 0.1f * open);
  painter.Disc(pupil, {kRadius * 0.58f, kRadius * 0.58f * open}, {0.17f, 0.14f, 0.25f, 1}, 16);
  painter.Disc(pupil + Vector2(0.05f, 0.06f * open), {0.045f, 0.045f * open}, {1, 1, 1, 1}, 8);
}

void JellyEyes::Paint(JellyPainter& painter) const {
  for (const Eye& eye : eyes_) PaintEye(painter, MiddleOf(eye.cell), eye.look, eye.open);
}

}  // namespace Jiggum
