#pragma once
// What the window system tells: mouse, fingers, keys, and how the window fares.

namespace engine {

class WindowEvents {
 public:
  static void Start();
  // Passes on what has happened. With `wait`, sleeps until something does.
  static void Take(bool wait = false);
};

}  // namespace engine
