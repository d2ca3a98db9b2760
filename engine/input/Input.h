#pragma once
// What the user does: fingers, keys, typed text, motion. It is taken once a frame, before anything else runs,
// and reads the same until the next frame.
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

enum class TouchPhase : int32_t { kBegan = 0, kMoved = 1, kStationary = 2, kEnded = 3, kCancelled = 4 };

struct Touch {
  int finger = 0;  // the left mouse button is a finger, too
  TouchPhase phase = TouchPhase::kBegan;
  Vector2 position;      // pixels of the screen from the bottom left; may lie outside
  Vector2 delta;         // since the frame before
  float deltaTime = 0;   // the unscaled seconds that the delta took
  double timestamp = 0;  // unscaled time at which it came down
};

// Keys that type a character have its number (letters the small one's).
enum class Key : uint16_t {
  kNone = 0,
  kBackspace = 8,
  kTab = 9,
  kReturn = 13,
  kEscape = 27,  // also the device's back key
  kSpace = ' ',
  kComma = ',',
  kPeriod = '.',
  k0 = '0',
  k1,
  k2,
  k3,
  k4,
  k5,
  k6,
  k7,
  k8,
  k9,
  kA = 'a',
  kB,
  kC,
  kD,
  kE,
  kF,
  kG,
  kH,
  kI,
  kJ,
  kK,
  kL,
  kM,
  kN,
  kO,
  kP,
  kQ,
  kR,
  kS,
  kT,
  kU,
  kV,
  kW,
  kX,
  kY,
  kZ,
  kDelete = 127,
  kUp = 256,
  kDown,
  kLeft,
  kRight,
  kHome,
  kEnd,
  kPageUp,
  kPageDown,
  kKeypadEnter,
  kShift,
  kControl,
  kAlt,
  kMenu,
  kF1,
  kF2,
  kF3,
  kF4,
  kF5,
  kF6,
  kF7,
  kF8,
  kF9,
  kF10,
  kF11,
  kF12,
  kCount
};

// One press of a key, or one more while it is held: what text fields edit by.
struct KeyStroke {
  Key key = Key::kNone;
  bool repeated = false;
  bool shift = false;
  bool control = false;
};

class Input {
 public:
  // Fingers in the order in which they came down. One that lifts is in the list for one more frame.
  static const std::vector<Touch>& Touches();
  static int TouchCount() { return static_cast<int>(Touches().size()); }

  // Button 0 is the finger that came down first; 1 is the right button, 2 the middle one.
  static bool MouseHeld(int button);
  static bool MouseWentDown(int button);  // in this frame
  static bool MouseWentUp(int button);
  static Vector2 MousePosition();
  static Vector2 MouseDelta();
  static Vector2 ScrollDelta();  // wheel steps; y grows away from the user

  static bool KeyHeld(Key key);
  static bool KeyWentDown(Key key);  // once a press
  static bool KeyWentUp(Key key);
  static const std::vector<KeyStroke>& KeyStrokes();
  static const std::string& TypedText();  // UTF-8, of this frame

  // In g along the device's axes: at rest, held upright, (0, -1, 0).
  static Vector3 Acceleration();
  static void SetGyroscopeEnabled(bool enabled);
  static Vector3 RotationRate();  // radians a second
};

// How input arrives: from the window, from play scripts and from tests. Everything counts from the next frame
// on. Each phase of a finger and each press lasts at least one frame, however quickly the events follow.
class InputEvents {
 public:
  // kBegan, kMoved, kEnded or kCancelled; what doesn't fit the finger's state is ignored.
  static void Touch(int finger, TouchPhase phase, Vector2 position);
  static void CancelTouches();
  static void MouseMoved(Vector2 position);        // without a finger down
  static void MouseButton(int button, bool down);  // 1 and 2; the left one is a finger
  static void Scroll(Vector2 steps);
  static void KeyDown(Key key, bool repeated = false);
  static void KeyUp(Key key);
  static bool TextWasRead();  // whether anybody asked for this frame's text
  static void Text(const std::string& utf8);
  static void Motion(const Vector3& acceleration, const Vector3& rotationRate = {});
  static void Reset();  // nothing is held and nothing waits, for tests
};

}  // namespace engine
