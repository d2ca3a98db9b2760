/*
 * Collects input events as they arrive and turns them into a picture of input that stays fixed for
 * a frame. InputEvents writes to queues and to the next... fields of the shared state; Update,
 * registered for the input phase, moves them into the fields that Input reads. Fingers and
 * switches share one rule: an event that would hide an earlier one of the same finger, key or
 * button stays queued for a later frame. Motion is the exception, as it is stored directly.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <bitset>
#include <deque>
#include <utility>

#include "engine/core/Time.h"
#include "engine/scene/Frame.h"

namespace engine {

namespace {

constexpr size_t kKeys = static_cast<size_t>(Key::kCount);
constexpr int kMouseButtons = 3;

struct FingerEvent {
  int finger;
  TouchPhase phase;
  Vector2 position;
};

// What can be held: it is down, and it went down or up in this frame.
template <size_t N>
struct Switches {
  std::bitset<N> held, wentDown, wentUp;
  // Index and new position, in order of arrival; what couldn't be shown yet stays here.
  std::deque<std::pair<size_t, bool>> waiting;

  // A press that is lifted and pressed again between two frames waits, so that each press is seen.
  void NextFrame() {
    wentDown.reset();
    wentUp.reset();
    std::deque<std::pair<size_t, bool>> later;
    // Down, up, down of one key between two frames takes three frames: the first shows the press
    // and keeps the other two, the second shows the release, the third the new press.
    for (auto [index, down] : waiting) {
      bool changed = wentDown[index] || wentUp[index];
      // Once an event of a switch is put off, its later ones must follow it, or they would
      // overtake it.
      bool isWaiting =
          std::any_of(later.begin(), later.end(), [&](auto& event) { return event.first == index; });
      if (changed || isWaiting) {
        later.emplace_back(index, down);
      } else if (held[index] != down) {
        held[index] = down;
        (down ? wentDown : wentUp)[index] = true;
      }
    }
    waiting = std::move(later);
  }
};

struct State {
  std::vector<Touch> touches;
  std::deque<FingerEvent> fingerEvents;
  Switches<kKeys> keys;
  Switches<kMouseButtons> buttons;
  std::vector<KeyStroke> strokes, nextStrokes;
  std::string text, nextText;
  bool textWasRead = false;
  Vector2 mouse, nextMouse, mouseDelta, scroll, nextScroll;
  Vector3 acceleration{0, -1, 0}, rotationRate;
  bool gyroscope = false, shift = false, control = false;
};
State state;

bool IsOver(const Touch& touch) {
  return touch.phase == TouchPhase::kEnded || touch.phase == TouchPhase::kCancelled;
}

int FindFinger(int finger) {
  for (size_t i = 0; i < state.touches.size(); ++i)
    if (state.touches[i].finger == finger) return static_cast<int>(i);
  return -1;
}

// False when the finger's state in this frame leaves no room for the event: it waits for the next one.
bool Apply(const FingerEvent& event) {
  int index = FindFinger(event.finger);
  if (event.phase == TouchPhase::kBegan) {
    // If the finger's last touch has just ended, the new one waits until UpdateTouches has removed
    // the old entry; otherwise the list would hold the finger twice.
    if (index >= 0) return !IsOver(state.touches[index]);  // it is down already: nothing to do
    state.touches.push_back({event.finger, TouchPhase::kBegan, event.position, {}, 0, Time::UnscaledNow()});
    return true;
  }
  if (index < 0) return true;  // moved or lifted without having come down
  Touch& touch = state.touches[index];
  // The frame in which a finger came down shows kBegan, so a move or a lift waits. A quick tap is
  // thus kBegan in one frame and kEnded in the next.
  if (touch.phase == TouchPhase::kBegan) return false;
  if (IsOver(touch)) return true;
  touch.phase = event.phase;
  // Several moves may fall into one frame, so their steps add up: from x 10 to 12 to 15 gives 5.
  touch.delta += event.position - touch.position;
  touch.position = event.position;
  return true;
}

void UpdateTouches() {
  // Ended touches go before new events are applied, so they were readable for one frame and their
  // finger can come down again now.
  std::erase_if(state.touches, IsOver);
  for (Touch& touch : state.touches) {
    touch.phase = TouchPhase::kStationary;
    touch.delta = {};
    touch.deltaTime = Time::UnscaledDeltaTime();
  }
  // The queue is emptied first because events that must wait are pushed back into it during the
  // loop.
  std::deque<FingerEvent> events = std::exchange(state.fingerEvents, {});
  std::vector<int> waiting;
  for (const FingerEvent& event : events) {
    // After one event of a finger has to wait, its later ones wait too, which keeps their order.
    // Other fingers go on.
    bool waits = std::count(waiting.begin(), waiting.end(), event.finger) > 0;
    if (!waits && Apply(event)) continue;
    if (!waits) waiting.push_back(event.finger);
    state.fingerEvents.push_back(event);
  }
}

void UpdateMouse() {
  Vector2 before = state.mouse;
  if (state.touches.empty()) {
    state.mouse = state.nextMouse;
  } else {
    // The first finger moves the mouse. Setting nextMouse as well keeps the mouse where the finger
    // left it, until MouseMoved says otherwise.
    state.mouse = state.nextMouse = state.touches[0].position;
  }
  state.mouseDelta = state.mouse - before;
  state.scroll = std::exchange(state.nextScroll, {});
}

void Update() {
  // Touches come first, since UpdateMouse takes its position from them.
  UpdateTouches();
  UpdateMouse();
  state.keys.NextFrame();
  state.buttons.NextFrame();
  state.strokes = std::exchange(state.nextStrokes, {});
  state.text = std::exchange(state.nextText, {});
  state.textWasRead = false;
}

// Whoever asks for input links this file, and with it the step of the frame that takes it.
[[maybe_unused]] const bool registered = (Frame::Add(Phase::kInput, &Update), true);

bool FirstFingerIs(TouchPhase phase) { return !state.touches.empty() && state.touches[0].phase == phase; }
// Button 0 is excluded because it is read from the first touch, not from the switches.
bool IsButton(int button) { return button > 0 && button < kMouseButtons; }

}  // namespace

const std::vector<Touch>& Input::Touches() { return state.touches; }

bool Input::MouseHeld(int button) {
  if (button == 0) return !state.touches.empty() && !IsOver(state.touches[0]);
  return IsButton(button) && state.buttons.held[button];
}
bool Input::MouseWentDown(int button) {
  if (button == 0) return FirstFingerIs(TouchPhase::kBegan);
  return IsButton(button) && state.buttons.wentDown[button];
}
bool Input::MouseWentUp(int button) {
  if (button == 0) return FirstFingerIs(TouchPhase::kEnded) || FirstFingerIs(TouchPhase::kCancelled);
  return IsButton(button) && state.buttons.wentUp[button];
}
Vector2 Input::MousePosition() { return state.mouse; }
Vector2 Input::MouseDelta() { return state.mouseDelta; }
Vector2 Input::ScrollDelta() { return state.scroll; }

// The comparison keeps the index inside the bitset, whose operator[] doesn't check it.
bool Input::KeyHeld(Key key) { return key < Key::kCount && state.keys.held[static_cast<size_t>(key)]; }
bool Input::KeyWentDown(Key key) {
  return key < Key::kCount && state.keys.wentDown[static_cast<size_t>(key)];
}
bool Input::KeyWentUp(Key key) { return key < Key::kCount && state.keys.wentUp[static_cast<size_t>(key)]; }
const std::vector<KeyStroke>& Input::KeyStrokes() { return state.strokes; }
// Asking is noted even if the text is empty; the next Update clears the note.
const std::string& Input::TypedText() {
  state.textWasRead = true;
  return state.text;
}

Vector3 Input::Acceleration() { return state.acceleration; }
void Input::SetGyroscopeEnabled(bool enabled) { state.gyroscope = enabled; }
// Motion stores the rate even while the gyroscope is off, so the latest one is there once it is
// switched on.
Vector3 Input::RotationRate() { return state.gyroscope ? state.rotationRate : Vector3(); }

void InputEvents::Touch(int finger, TouchPhase phase, Vector2 position) {
  state.fingerEvents.push_back({finger, phase, position});
}

void InputEvents::CancelTouches() {
  // What still waits is dropped, so a finger whose kBegan wasn't applied yet doesn't appear at
  // all.
  state.fingerEvents.clear();
  for (const auto& touch : state.touches) Touch(touch.finger, TouchPhase::kCancelled, touch.position);
}

void InputEvents::MouseMoved(Vector2 position) { state.nextMouse = position; }
void InputEvents::MouseButton(int button, bool down) {
  if (IsButton(button)) state.buttons.waiting.emplace_back(button, down);
}
void InputEvents::Scroll(Vector2 steps) { state.nextScroll += steps; }

void InputEvents::KeyDown(Key key, bool repeated) {
  if (key == Key::kNone || key >= Key::kCount) return;
  if (key == Key::kShift) state.shift = true;
  if (key == Key::kControl) state.control = true;
  // Shift and control are noted when the key arrives, so the stroke keeps them even if they are
  // lifted before the frame takes it.
  state.nextStrokes.push_back({key, repeated, state.shift, state.control});
  // Repeats count as strokes for editing but not as new presses.
  if (!repeated) state.keys.waiting.emplace_back(static_cast<size_t>(key), true);
}
void InputEvents::KeyUp(Key key) {
  if (key == Key::kNone || key >= Key::kCount) return;
  if (key == Key::kShift) state.shift = false;
  if (key == Key::kControl) state.control = false;
  state.keys.waiting.emplace_back(static_cast<size_t>(key), false);
}

void InputEvents::Text(const std::string& utf8) { state.nextText += utf8; }
bool InputEvents::TextWasRead() { return state.textWasRead; }

void InputEvents::Motion(const Vector3& acceleration, const Vector3& rotationRate) {
  state.acceleration = acceleration;
  state.rotationRate = rotationRate;
}

// This also turns the gyroscope off and sets the acceleration back to rest, (0, -1, 0).
void InputEvents::Reset() { state = {}; }

}  // namespace engine
