#pragma once
// The shape machine's face. It keeps the machine's mood and tells its parts what goes on: the mouth, the
// body, the eyes, the lights, the buttons and the sounds.
#include "modules/Rollmira/shaping/ControlPanel.h"
#include "modules/Rollmira/shaping/ExtruderBody.h"
#include "modules/Rollmira/shaping/ExtruderEyes.h"
#include "modules/Rollmira/shaping/ExtruderLights.h"
#include "modules/Rollmira/shaping/ExtruderMouth.h"

namespace Rollmira {

class ShapeMachineExtruder final : public Toolkit::MasterBehaviour {
 public:
  using State = ShapeMachineState;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void _Tick() override;
  void LateTick() override;
  void OnCollision(const engine::Contact2D& contact);
  bool ButtonsIntersectsRay(const engine::Ray& ray) const { return buttons.IntersectsRay(ray); }
  State GetState() const { return state_; }
  float StateTime() const { return stateTime_; }

  MachineParts::Mouth mouth;
  MachineParts::Body body;
  MachineParts::Eyes eyes;
  MachineParts::Lights lights;
  MachineParts::Buttons buttons;
  MachineParts::Sounds sounds;
  engine::Ref<ShapePanelFlagButton> noFoodIndication;  // cuts off what hangs there

 private:
  void OnStationStart();
  void OnStationUpdate();
  void OnStationEnd();
  void CheckShape();
  void CountFood();
  void UpdateState();
  void SetState(State state);
  template <class F>
  void EachPart(const F& tell) {
    for (ShapeMachineSubComponent* part :
         std::initializer_list<ShapeMachineSubComponent*>{&mouth, &body, &eyes, &lights, &buttons, &sounds})
      tell(*part);
  }
  State state_ = State::None;
  int nozzleShape_ = 0, foodPieces_ = 0;
  float startStateTime_ = 0, stateTime_ = 0;
  bool atStation_ = false;
};

// On what food falls on.
class ShapeMachineCollisionDetector final : public engine::Component, public engine::IContact2DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override { f("shapeMachine", shapeMachine); }
  void OnContactBegin(const engine::Contact2D& contact) override { shapeMachine->OnCollision(contact); }

 private:
  engine::Ref<ShapeMachineExtruder> shapeMachine;
};

}  // namespace Rollmira
