#pragma once
// What runs once when the app starts, in this order. There is no order inside a stage.
#include <cstdint>

namespace engine {

enum class Stage : uint8_t {
  kRegistration,  // the first of all: forget what an earlier run left
  kBeforeSplash,  // there is a window now
  kCodeLoaded,
  kBeforeFirstScene,  // objects may be made here: those that are kept forever stay
  kAfterFirstScene,   // the first scene's creation hooks have run, its start hooks not yet
  kCount
};

class Startup {
 public:
  using Function = void (*)();
  // Adding one twice does nothing.
  static void Add(Stage stage, Function function);
  // For the player, and for tests of what was added. What a function throws is logged; the next one runs.
  static void Run(Stage stage);
};

}  // namespace engine
