#pragma once
// An eye that sits on a jelly: it blinks, looks about, grows sleepy when nobody touches it, and wakes when it
// is moved.
#include "engine/animation/Animation.h"
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/jellies/ReusePool.h"
#include "modules/Jiggum/world/Grid.h"

namespace Jiggum {

class JCharacterController;

class JellyEye : public MasterBehaviour {
 public:
  enum class State {
    FollowingFinger,
    Idle,
    Nervous,
    SuspiciousStart,
    Suspicious,
    SuspiciousEnd,
    SleepyStart,
    Sleepy,
    SleepyEnd,
    FallingAsleep,
    Asleep,
    WakingUp,
    FollowCharacter,
  };
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

  State CurrentState() const { return currentState_; }
  void SetState(State state);
  void PrepareForReuse();
  void SetLidColor(const engine::Color& color);
  void Sleep() { SetState(State::FallingAsleep); }
  bool IsDisappearing() const {
    return currentState_ == State::FallingAsleep || currentState_ == State::Asleep;
  }
  void FollowCharacter(int id);        // as soon as it has done what it does
  void LookAt(engine::Vector2 point);  // it moves there
  // On what it sits, and where on it.
  void Place(const engine::Vector3& parent, engine::Vector2 deform = {1, 1});
  engine::Vector2 LocalPosition;
  Cell cell;  // of one that sits on the ground

 private:
  void Play(const char* clip);
  void ChooseNext();
  void ResetBlinkTimer();
  float SleepyProgress() const;
  void UpdateAnimations();
  void LerpDefaultValues();
  void TurnPupil(engine::Vector2 look);
  void FollowFingerPosition();

  engine::Ref<engine::SceneObject> m_EyeRoot, m_EyeLidUpper, m_EyeLidLower, m_Pupil;
  engine::Ref<engine::Animation> m_Animation;
  State currentState_ = State::Asleep, nextState_ = State::WakingUp;
  float transitionTimer_ = 0, blinkTimer_ = 0;
  double lastInteractionTime_ = 0;
  bool moving_ = false;
  int followCharacterId_ = 3;
  engine::Vector2 fingerPosition_;
};

// The eyes that open here and there on the ground that is seen.
class RandomEyes {
 public:
  explicit RandomEyes(const engine::Ref<engine::SceneObject>& eyeTemplate);
  void UpdateEyes();
  JellyEye& AddEyeAtPosition(Cell cell);
  void AddEyeAtPositionFollowingCharacter(Cell cell, int character) {
    AddEyeAtPosition(cell).FollowCharacter(character);
  }
  void RemoveEyeAtPosition(Cell cell);
  engine::Ref<JellyEye> PickUpEyeAtPosition(Cell cell);  // it goes along with its jelly
  void RemoveAllEyes();
  engine::Ref<JellyEye> NewEye(CompoundType jelly);  // for one in somebody's hand
  static void GiveBack(engine::Ref<JellyEye>& eye);  // which may be none

 private:
  ReusePool<JellyEye> eyePool_;
  std::vector<engine::Ref<JellyEye>> eyes_;
  float appearTimer_ = 0;
};

}  // namespace Jiggum
