#pragma once
// Doors, lids and windows. A tap opens or shuts them, a finger that moves up or down swings them, and one
// that moves sideways walks on.
#include "engine/animation/Curve.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics3d/Collider3D.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class LevelLoaderCollider;

bool IsTouched(const engine::Collider3D& collider, const Toolkit::STTouch& touch);
bool IsTouched(const std::vector<engine::Ref<engine::Collider3D>>& colliders, const Toolkit::STTouch& touch);

class OpenCloseInteractible : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  virtual void OnTouch(const Toolkit::TouchList& touches);
  virtual void OnTouchStart(STTouch& touch);
  virtual void OnTouchUpdate(STTouch& touch);
  virtual void OnTouchEnd(STTouch& touch);
  virtual bool IsInterestedInTouch(const STTouch& touch) { return IsTouched(interactionColliders, touch); }
  virtual float GetOpenAmount();   // a little beyond 0 and 1 when it is quite shut and quite open
  virtual float GetSpeed() const;  // below 0 while it opens

 protected:
  void Want(bool open);
  void LetGo();
  float CurvedOpenAmount() const { return openingCurve(smoothedOpenT_); }
  std::vector<engine::Ref<engine::Collider3D>> interactionColliders;
  float openingTime = 1.5f;
  engine::Curve openingCurve = engine::Curve::Ease(0, 1);
  bool canBeDragged = true;
  engine::Vector2 dragMinMax{0, 1};
  bool invertDrag = false;

  engine::Ref<STTouch> touch_;
  engine::Vector2 initTouchPosition_;
  bool playerTouchCollider_ = false, playerWantsOpen_ = false, playerDragging_ = false,
       playerDidDrag_ = false;
  float currentOpenT_ = 0, smoothedOpenT_ = 0, dragOpenT_ = 0, smoothedDragOpenT_ = 0;
  float slamSlideValue_ = 0;  // goes on after the finger has left
  float visualOpenAmount_ = 0, waitBeforeClose_ = 0;

 private:
  float DragStep(const STTouch& touch) const;
  bool Drag(const STTouch& touch, engine::Vector2 way);
  void GiveWay();
};

enum class FirstStepMoveDirection { None, Left, Right, Random };

// What a room needs of a door.
class DoorBase : public OpenCloseInteractible {
 public:
  enum class DoorType { LEVELDOOR, FRIDGEDOOR, ENTRANCEDOOR };
  void Fields(engine::FieldVisitor& f) override;
  virtual bool IsOpen() { return CurvedOpenAmount() > 0; }
  virtual bool IsClosed() { return engine::Approximately(CurvedOpenAmount(), 0); }
  virtual void Open() {
    LetGo();
    Want(true);
  }
  virtual void Close() {
    LetGo();
    Want(false);
  }
  virtual void SetAsOpenAndClose(float openAmount,
                                 float waitBeforeClose) = 0;  // so far at once, and then it shuts

  engine::Ref<LevelLoaderCollider> connectedLevelLoader;  // what lies behind it
  DoorType doorType = DoorType::LEVELDOOR;
  FirstStepMoveDirection firstStepMoveDirection =
      FirstStepMoveDirection::None;  // of the player who comes out of it
};

// Turns on a hinge, and squeaks.
class Door : public DoorBase {
 public:
  Door() {
    dragMinMax = {0.15f, 0.85f};
    invertDrag = true;
  }
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Tick() override;
  bool IsOpen() override { return currentOpenAngle_ / maxOpenAngle > 0.2f; }
  bool IsClosed() override { return engine::Approximately(currentOpenT_, 0); }
  void SetAsOpenAndClose(float openAmount, float waitBeforeClose) override;
  float GetVelocity() const { return velocity_; }  // how much it opened in this frame

 protected:
  virtual void TurnHinge();
  engine::Ref<engine::SceneObject> hingeTransform;
  float maxOpenAngle = 160;
  engine::Vector3 hingeAxis{0, 1, 0};

 private:
  void MakeSounds();
  engine::Quaternion hingeInitRot_;
  float currentOpenAngle_ = 0, lastDoorPosition_ = 0, velocity_ = 0;
  bool hasPlayedOpen_ = false;
};

class SlidingDoor : public OpenCloseInteractible {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Tick() override;
  bool IsOpen() const { return visualOpenAmount_ > 0.2f; }

 private:
  engine::Ref<engine::SceneObject> slidingTransform;
  float slideMax = 1;
  engine::Vector3 slideDirection{0, 1, 0}, initLocalPosition_;
};

// Two halves that slide apart.
class ElevatorDoor : public DoorBase {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Tick() override;
  bool IsInterestedInTouch(const STTouch& touch) override {
    return touch_ == &touch || DoorBase::IsInterestedInTouch(touch);
  }
  bool IsOpen() override { return visualOpenAmount_ > 0.2f; }
  bool IsClosed() override { return engine::Approximately(visualOpenAmount_, 0); }
  void SetAsOpenAndClose(float openAmount, float waitBeforeClose) override;

 protected:
  void SetHalves(const engine::Vector3& left,
                 const engine::Vector3& right);  // from where they are when it is shut

 private:
  void MakeSounds();
  engine::Ref<engine::SceneObject> leftDoorTransform, rightDoorTransform, doorPivot;
  float slideMax = 1, slideDistance = 2, lastDoorPosition_ = 0;
  engine::Vector3 initLocalPositionLeft_, initLocalPositionRight_;
  bool hasPlayedOpen_ = false;
};

// Leads on as soon as it is open far enough.
class LevelLoadDoorOnOpen : public Door {
 public:
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void LoadLevel();

 private:
  bool isOpening_ = false;
};

// The one squeak that all doors of a room share: as loud as they are fast.
class DoorSqueaking : public Toolkit::SingleBehaviour<DoorSqueaking, Toolkit::SinglePolicy::kHolderClears> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  void SqueakUpdate(float velocity, float doorOpenAmount);
  void SqueakReset();

 private:
  void Squeak();
  void Start(engine::AudioSource& source, float from);
  float maxVolume = 0.35f, velocityVolume = 10;
  engine::Curve volumeMultiplierOverOpenT{"0:0.3 0.3:1 0.8:0.8 1:0"};
  engine::Vector2 doorOpenAmountRemap{0.15f, 0.85f}, randomPitch{0.96f, 1.04f};
  engine::Ref<engine::AudioSource> opening_, closing_;
  float currentVelocity_ = 0, smoothVelocity_ = 0, doorOpenAmount_ = 0;
};

// Hangs on a door, and swings when it moves.
class DoorSign : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  void Kick(float velocity);
  engine::Ref<Door> doorRef;
  engine::Ref<engine::SceneObject> shadowRef;  // may be none
  engine::Vector3 rotationAxis{0, 0, 1};
  float pendulumSpeed = 10, directionMultiplier = 1, dampening = 1, maxVelocity = 4;
  engine::Quaternion initLocalRot_, initShadowLocalRot_;
  double timeOnDoorOpenDiff_ = 0;
  float vel_ = 0, currentRotationAngle_ = 0, prevDoorVelocity_ = 0;
  bool doorIsClosed_ = true;
};

// Tells the material beside it how far something is open: light that falls in, for example.
class MaskValueConnection : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

 private:
  engine::Ref<OpenCloseInteractible> openCloseInteractible;
  std::string maskName = "_mask";
  float openAmountMultiplier = 1;
};

}  // namespace Creakhall
