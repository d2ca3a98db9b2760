#pragma once
// What the parts of the shape machine's face have in common.
#include "engine/physics2d/Contact2D.h"
#include "toolkit/loop/SubComponent.h"
#include "toolkit/motion/Curves.h"

namespace Rollmira {

class ShapeMachineExtruder;
class ShaperTool;

// To blink is only a state of its eyes.
enum class ShapeMachineState { None, Idle, Sleeping, Happy, Extruding, Extruded, NoFood, Blink, Wink };

class ShapeMachineSubComponent : public Toolkit::SubComponent {
 public:
  using State = ShapeMachineState;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using Place = engine::Ref<engine::SceneObject>;
  virtual void OnShapeChanged() {}  // another hole was chosen
  virtual void OnFoodCountChanged(int /*before*/, int /*count*/) {}
  virtual void OnCollision(const engine::Contact2D&) {}
  virtual void SetState(State /*before*/, State /*state*/) {}
  virtual void OnStationStart() {}
  virtual void OnStationUpdate() {}  // every frame while the child is there
  virtual void OnStationEnd() {}

 protected:
  ShapeMachineExtruder& Extruder() const;
  static ShaperTool& Shaper();
  static float Setting(bool girth);  // 0 to 1; otherwise the twist
  static const Toolkit::Vector3AnimationCurve& Curve(const char* name);
};

// A movement that runs once: below 0 it doesn't.
struct Reaction {
  float time = -1;
  void Start() { time = 0; }
  void Stop() { time = -1; }
  bool Runs() const { return time >= 0; }
  // True when it is over.
  bool Tick(float seconds, float duration) {
    time += seconds;
    return time > duration;
  }
};

}  // namespace Rollmira
