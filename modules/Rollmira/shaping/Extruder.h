#pragma once
// The shape machine's face: its mood follows what goes on. Its mouth is the nose that food comes out of; the
// body wobbles with it.
#include "engine/physics2d/Contact2D.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Rollmira/shaping/ControlPanel.h"
#include "toolkit/bodies/LivingBody.h"
#include "toolkit/motion/Spring.h"

namespace Rollmira {

class ShapeMachine;

enum class ShapeMachineState { None, Idle, Sleeping, Happy, Extruding, Extruded, NoFood, Blink, Wink };

class ShapeMachineExtruder final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnShapeChanged();                             // another hole
  void OnCollision(float fromSide, float strength);  // food fell on it
  ShapeMachineState GetState() const { return state_; }

 private:
  void TickState();
  void SetState(ShapeMachineState state);
  void TickFlag();
  void TickEyes();
  void TickMouth();
  void TickBody();
  float Reaction(const char* curve, float& time) const;  // -1: it's over
  engine::Ref<ShapeMachine> shapeMachine;
  engine::Ref<Toolkit::LivingBody> body;
  engine::Ref<engine::SceneObject> nozzleTransform;
  engine::Ref<ShapePanelFlagButton> noFoodIndication;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  std::vector<float> weights_;  // of its shapes
  ShapeMachineState state_ = ShapeMachineState::None;
  engine::Vector3 nozzleScale_, bodyHome_;
  engine::Quaternion nozzleHome_, bodyTurn_;
  Toolkit::Spring girth_, twist_, sway_;
  int foodPieces_ = 0;
  float stateTime_ = 0, openEyesTime_ = -1, shapeTime_ = -1, impactTime_ = -1, impactSide_ = 0,
        loadTime_ = -1, releaseTime_ = -1;
};

// On what food falls on.
class ShapeMachineCollisionDetector final : public engine::Component, public engine::IContact2DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override { f("shapeMachine", shapeMachine); }
  void OnContactBegin(const engine::Contact2D& contact) override;

 private:
  engine::Ref<ShapeMachineExtruder> shapeMachine;
};

}  // namespace Rollmira
