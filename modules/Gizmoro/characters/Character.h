#pragma once
// A machine: what its controls write into it, and how it moves over the blocks.
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "modules/Gizmoro/map/VoxelChunks.h"

namespace engine {
class AudioSource;
}

namespace Gizmoro {

class Character : public engine::Component {
 public:
  enum CharacterDirection { forward, right, back, left };
  static std::vector<engine::Ref<Character>>& All();

  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  // --- Written by the controls
  engine::Vector2 ballRotationSpeed;  // the drive: to the right and away from the viewer
  int wheelDirection = 0;             // the lever: 1 left, 2 right
  float wheelAngle = 0;               // degrees
  float height = 0;                   // the height wheel
  int maxHeight = 4;
  bool draggingScrollWheel = false, isIdling = false;

  int toolSet = 0, musicTrack = 0;
  engine::Vector3 bounds{0.975f, 0.975f, 0.975f};  // half of its size
  bool IsActiveCharacter() const { return active_; }

  // --- In this order when another machine is chosen
  virtual void willDeactivateCharacter();
  virtual void willBecomeActive();
  virtual void didDeactivacteCharacter() {}

  virtual engine::SceneObject& followObject() { return Owner(); }  // for the camera
  virtual void ButtonPressed(bool /*pressed*/) {}
  virtual void SecondButtonPressed(bool /*pressed*/, bool /*buttonIsDisabled*/) {}
  virtual void ToggleSwitch(bool /*active*/) {}
  virtual bool SwitchValue() { return false; }
  virtual void Turn(bool /*toRight*/) {}
  virtual bool canTurn() { return true; }
  void TryTurn(bool toRight) {
    if (canTurn()) Turn(toRight);
  }
  virtual void Action() {}
  virtual float HeadHeight() { return headHeight_; }

 protected:
  static float Snap(float value);  // halves go to the even neighbour
  static float AngleForDirection(CharacterDirection d);
  engine::Vector3 DirectionVector(CharacterDirection d) const;
  engine::Vector3 CellInFront() const;
  engine::Vector3 Place() const { return Owner().Position(); }
  void PutAt(const engine::Vector3& place) { Owner().SetPosition(place); }
  engine::Vector3 CameraRelative(engine::Vector2 drive) const;
  void EaseDrive(bool always = false);  // what was left in it when its control went
  // On the ground, sliding along blocks, other machines and the world's edge. Gives how far it came.
  engine::Vector3 Roll(engine::Vector3 step);
  // Louder and higher with the speed; silent below a lowest one.
  static void RollingSound(engine::AudioSource& source, float speed, float lowest, float loudness);
  bool IsFree(const engine::Vector3& center, bool othersOnGround) const;
  Character* AnyAbove(const engine::Vector3& point) const;  // whose box a ray from there meets
  bool IsOccupied(const engine::Vector3& point) const;      // by another machine
  static VoxelChunks& Blocks();
  bool IsNearBlocks(const engine::Vector3& place) const;       // in its column or beside it
  int TopUpTo(const engine::Vector3& place, int level) const;  // of the column's blocks; 0: none that low
  void SnapToCell();
  void TurnQuarter(bool toRight);
  // Cell to cell, with a footstep at each of two distances before the end.
  engine::Routine WalkTo(engine::Vector3 target, float speed, float firstStep, float secondStep);
  // For machines whose model has an animator.
  int currentAnimationIndex() const;  // of its state
  engine::Routine SetBooleanWhenReachedState(int animationStateIndex, std::string name, bool value);
  bool Play(const std::string& clip, float speed = 1);
  void GoOnPlaying(const std::string& clip, float speed = 1);  // doesn't begin it again
  bool IsPlaying(const std::string& clip) const { return clips_ && clips_->IsPlaying(clip); }
  engine::Routine PlayOut(std::string clip, float speed = 1);  // until it has ended
  int CurrentType() const;                                     // of a block in the chosen colour

  float headHeight_ = 3, radius_ = 0.45f;
  engine::Ref<engine::SceneObject> characterModel, characterIndicator;
  engine::Ref<engine::Animation> clips_;

 private:
  // How much of its ground the cell's blocks take.
  float Buried(const engine::Vector3& place, const engine::Vector3& cell) const;
  bool Digs(const engine::Vector3& from, const engine::Vector3& to) const;  // into any block
  bool IsBeyondEdge(const engine::Vector3& place) const;
  bool Pushes(const engine::Vector3& from, const engine::Vector3& to) const;  // into another machine
  bool active_ = false;
};

}  // namespace Gizmoro
