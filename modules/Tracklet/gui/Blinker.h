#pragma once
// Calls a child's eye to something: it flashes and ticks, low and high by turns, until it is told to stop.
#include "engine/core/Event.h"

namespace engine {
class SceneObject;
}

namespace Tracklet {

class Blinker {
 public:
  using Show = engine::Delegate<void(bool)>;  // bright or not
  // The object's time counts: while it is inactive, nothing blinks.
  void Start(engine::SceneObject& object, const char* sound, Show show);
  void Stop();

 private:
  void Wait();
  void Blink();
  engine::Ref<engine::SceneObject> object_;
  const char* sound_ = "";
  Show show_;
  bool high_ = false;
};

// All pictures of it: in so much light, 1 as they are painted.
void Lighten(engine::SceneObject& object, float light);

}  // namespace Tracklet
