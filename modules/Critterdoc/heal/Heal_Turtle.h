#pragma once
// A turtle that lies wrong. It is swung by its feet until it lies right, low on the screen.
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/sounds/Sounds.h"

namespace Critterdoc {

class Heal_Turtle : public engine::Component, public engine::IContact3DHandler {
 public:
  engine::Event<> CorrectCallback;
  float myCurAngDot = 0;  // 1: its up axis points up, 0: down
  void AddGrabbed();
  void SubGrabbed();
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;
  void OnContactBegin(const engine::Contact3D& contact) override;

 private:
  engine::Vector2 Viewport() const;
  void SayWhoosh(float sqrSpeed, float sqrTurn);
  void ShowMood();
  engine::Routine Idle();
  engine::Routine FinishScene();
  float grabbedRotDrag = 0.05f, notGrabbedMaxRotDrag = 10;
  Sounds SpeedClips, ThumpClips, FailClip;
  engine::Ref<engine::AudioClip> DoneClip, JumpClip;
  engine::Ref<engine::AudioSource> OtherAudio, audioSource_;
  float angSpeedThreshold = 0, linearSpeedThreshold = 0, speedTForFailSound = 0;  // squared
  engine::Ref<engine::Animation> MyAnim;
  engine::Ref<engine::AnimationState> shellTurn_;
  engine::Ref<SpriteAnimsHelper> MySpriteAnim;
  engine::Ref<engine::Rigidbody3D> rigidBody_;
  int grabbed_ = 0;
  bool isHappy_ = false, isBusy_ = false, mayFailSound_ = false;
};

}  // namespace Critterdoc
