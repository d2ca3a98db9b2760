#pragma once
// Glows behind a pot while seedlings wait. Where they are planted it bursts; all others fade.
#include "engine/core/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Greenvat {

class PottedPlantHalo {
 public:
  void Fields(engine::FieldVisitor& f) { f("halo", halo); }
  void Show();
  void Hide() { Change(State::Ends); }
  void Fade() { Change(State::Fades); }
  void Tick(float seconds);
  bool IsOn() const { return state_ == State::Idle; }

 private:
  enum class State { Off, Idle, Ends, Fades };
  void Change(State state);
  engine::Ref<engine::SceneObject> halo;
  State state_ = State::Off;
  float time_ = 0;
};

}  // namespace Greenvat
