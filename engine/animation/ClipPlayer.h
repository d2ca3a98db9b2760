#pragma once
// The base of everything that plays clips on an object. All of them pose in one phase of the frame, in the
// order in which they were enabled; then things are switched on and off, then clip events and state hooks are
// called.
#include <memory>
#include <vector>

#include "engine/animation/ClipTime.h"
#include "engine/animation/PoseMixer.h"
#include "engine/scene/Component.h"

namespace engine {

class ClipPlayer : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

  static void RunAll();  // for the frame loop

 protected:
  // Moves on and writes every value that it animates, also when no time has passed.
  virtual void Advance() = 0;
  PoseMixer& Mixer();
  static std::vector<PendingSwitch>& Switches();
  // Called by name on every component of this object.
  void Call(const std::vector<const ClipEvent*>& events);
  static void Later(Action action);  // with the clip events

 private:
  std::unique_ptr<PoseMixer> mixer_;
};

}  // namespace engine
