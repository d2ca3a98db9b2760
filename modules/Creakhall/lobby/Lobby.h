#pragma once
// The hall from which doors lead to all floors, its entrance door and its trophies.
#include "engine/animation/Animation.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/game/Room.h"
#include "toolkit/values/Vec.h"
#include "toolkit/visit/Visit.h"

namespace Creakhall {

class MovementControllerRail;

class Lobby : public Corridor {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;
  static inline Toolkit::PerVisit<bool> hasVisitedLobby{false};  // until a room has seen it

 private:
  void StartIntroduction();
  void EndIntroduction();
  engine::Ref<engine::SceneObject> achievementWallPosition;  // where a visit begins
  engine::Ref<DoorBase> entranceDoor;
  float fromTitleScreenTransitionTime = 2;
  engine::Ref<engine::AnimationClip> shortCameraIntro;  // of the main camera
  double timeStartedIntro_ = 0;
  bool isIntroducing_ = false;
};

// Two leaves. Tapped when it is shut, it opens; tapped when it is open, it leads out of the house.
class EntranceDoorLobby : public Door {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Tick() override;
  bool IsOpen() override { return !fallsShut_ && Door::IsOpen(); }
  void SetAsOpenAndClose(float openAmount, float waitBeforeClose) override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

 private:
  bool LetsIn() const { return waitBeforeClose_ > 0; }
  void TurnHinge() override;
  engine::Ref<engine::SceneObject> secondaryHingeTransform;
  float secondaryMaxOpenAngle = 20;
  engine::Vector3 secondaryHingeAxis{0, 1, 0};
  engine::Quaternion secondaryHingeInitRot_;
  bool isInOpenStateOnTouchStart_ = false;
  bool fallsShut_ = false;  // behind somebody: nobody leaves who is just coming
};

class WaveBobMovement : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("moveDistance", moveDistance), f("moveSpeed", moveSpeed);
  }
  void OnStart() override { initPos_ = Owner().LocalPosition(); }
  void OnFrame() override;

 private:
  float moveDistance = 1, moveSpeed = 1;
  engine::Vector3 initPos_;
};

// A trophy that bobs, and blinks now and then.
class AchievementBlobBobAndBlink : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

 private:
  engine::Routine Blink();
  float bobStartOffset = 0, popSpeed = 1, bobAmount = 1, blinkTime = 0.2f, bobTime_ = 0;
  engine::Ref<engine::SceneObject> eye;
  engine::Curve blinkCurve{"0:1 0.5:0 1:1"};
  engine::Vector2 blinkDelay{1, 4};
  engine::Vector3 initPos_, initEyeSize_;
};

// Small things go round a trophy, and stay upright; a ring tumbles about it.
class AchievementFruitVisuals : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  engine::Ref<engine::SceneObject> orbitGroup;
  float orbitSpeed = 10;  // degrees a second
  std::vector<engine::Ref<engine::SceneObject>> orbitObjects;
  engine::Ref<engine::SceneObject> orbitRing;
  engine::Vector3 ringRotationVector;
  float ringRotationSpeed = 5;  // degrees a second, for each 1 of the vector
};

// Lets the colours of a trophy run on.
class AchievementGhostShaderAnimator : public engine::Component {
 public:
  void OnFrame() override;

 private:
  float shaderTime = 0;
};

}  // namespace Creakhall
