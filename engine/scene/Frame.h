#pragma once
// The one order of a frame. Each area of the engine says what it does in which phase; nobody keeps an order
// elsewhere.
#include <cstdint>

namespace engine {

enum class Phase : uint8_t {
  kInput,         // clocks have moved; touches, keys, the device
  kCanvasEvents,  // canvas pointer events: a canvas button wins over what lies under it
  kStarts,        // start hooks owed
  kSteps,  // physics, 0 to n times: step hooks, then each function of kWorldStep, then routines waiting for a
           // step
  kWorldStep,    // physics worlds, contacts delivered
  kFrameHooks,   // start hooks owed, then frame hooks
  kRoutines,     // routines that are due, and calls asked for later
  kAnimation,    // clips and animators write their poses, every animated value; clip events fire
  kLateHooks,    // corrects the poses
  kEffects,      // particles
  kLayout,       // canvas layout and rebuild
  kDraw,         // cameras by depth: before-cull, cull, draw, after-draw
  kGui,          // the immediate GUI
  kEndOfFrame,   // end-of-frame routines, pictures of the screen
  kDestruction,  // what was asked to be destroyed; unused assets
  kPresent,      // the picture goes to the screen; sound
  kCount
};

class Frame {
 public:
  using Function = void (*)();
  // Functions of one phase run in the order in which they were added. Adding one twice does nothing.
  static void Add(Phase phase, Function function);
  // One whole frame after so many real seconds.
  static void Run(float seconds);
  static void Run(float seconds, int frames);
  static Phase Current();
};

inline constexpr float kFixedFrame = 1.0f / 60.0f;

}  // namespace engine
