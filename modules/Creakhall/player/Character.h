#pragma once
// The player: a child that is never seen, and walks and looks as the finger wishes.
#include "engine/render/Camera.h"
#include "modules/Creakhall/doors/Door.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"

namespace Creakhall {

class MovementController : public Toolkit::MasterBehaviour {
 public:
  virtual void StartTouchFromElsewhere(Toolkit::STTouch& /*touch*/) {}
};

// Hands a finger that came down on something else to the walk. False where nobody walks.
bool WalkWith(Toolkit::STTouch& touch);

// Turns to something near, and back.
class CharacterCamera : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("cam", cam); }
  void OnStart() override { originalLocalRotation_ = cam->Owner().LocalRotation(); }
  void OnFrame() override;
  void LookAt(const engine::Vector3& position) {
    lookAtTarget_ = position;
    isRotatingCamera_ = hasLockedView_ = true;
  }
  void StopLookAt() { hasLockedView_ = false; }

 private:
  engine::Quaternion Goal() const;
  engine::Ref<engine::Camera> cam;
  engine::Vector3 lookAtTarget_;
  engine::Quaternion originalLocalRotation_;
  bool isRotatingCamera_ = false, hasLockedView_ = false;
};

class Character : public engine::Component {
 public:
  enum class State { ExploreWorld, SolvePuzzle };
  void Fields(engine::FieldVisitor& f) override {
    f("movement", movement), f("characterCamera", characterCamera);
  }
  void SetRailMovementInfo(float time, const engine::Vector3& position, const engine::Quaternion& rotation);
  void SetFirstStepMovement(FirstStepMoveDirection direction);
  void LookAt(const engine::Vector3& position);
  void StopLookAt() { characterCamera->StopLookAt(); }

  engine::Ref<MovementController> movement;
  engine::Ref<CharacterCamera> characterCamera;

 private:
  State state_ = State::ExploreWorld;
};

}  // namespace Creakhall
