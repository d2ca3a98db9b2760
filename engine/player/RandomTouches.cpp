/*
 * Plays a set of made-up fingers and hands what they do to InputEvents::Touch. Each Frame moves
 * every finger one step through a touch or the pause after it; both are counted by the same two
 * frame numbers, and isDown tells which one is running.
 */
#include "engine/player/RandomTouches.h"

#include "engine/device/Screen.h"
#include "engine/input/Input.h"

namespace engine {

static void Send(int id, TouchPhase phase, Vector2 share) {
  const Vector2 size(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
  InputEvents::Touch(id, phase, share * size);
}

RandomTouches::RandomTouches(int seed, int fingers)
    : random_(static_cast<uint64_t>(seed)), fingers_(static_cast<size_t>(fingers)) {}

void RandomTouches::Frame() {
  for (int id = 0; id < static_cast<int>(fingers_.size()); ++id) {
    Finger& finger = fingers_[static_cast<size_t>(id)];
    // A new finger has 0 frames, so its first touch begins in the first call. At frame 10 of 10
    // the share is 1, and the next call lifts the finger there.
    if (++finger.frame <= finger.frames) {
      const float share = static_cast<float>(finger.frame) / static_cast<float>(finger.frames);
      if (finger.isDown) Send(id, TouchPhase::kMoved, Lerp(finger.from, finger.to, share));
    } else if (finger.isDown) {
      Send(id, TouchPhase::kEnded, finger.to);
      finger = {.frames = random_.Range(5, 60)};
    } else {
      Begin(id, finger);
    }
  }
}

// Half of them are taps or long presses.
void RandomTouches::Begin(int id, Finger& finger) {
  const Vector2 from(random_.Value(), random_.Value()), to(random_.Value(), random_.Value());
  const bool stays = random_.Range(0, 2) == 0;
  finger = {
      .isDown = true, .frames = random_.Range(3, stays ? 40 : 90), .from = from, .to = stays ? from : to};
  Send(id, TouchPhase::kBegan, from);
}

void RandomTouches::Lift() {
  for (int id = 0; id < static_cast<int>(fingers_.size()); ++id) {
    // The slot is reset, so a later Frame begins a new touch at once.
    const Finger finger = std::exchange(fingers_[static_cast<size_t>(id)], {});
    if (finger.isDown) Send(id, TouchPhase::kEnded, finger.to);
  }
}

}  // namespace engine
