#pragma once
// Carries out what a plant is asked to show, one thing after the other: first it looks there, then its head
// comes back, then it plays its reaction. One request can wait.
#include "modules/Greenvat/character/CharacterAnimator.h"
#include "modules/Greenvat/character/CharacterLookAt.h"
#include "modules/Greenvat/character/CharacterVoice.h"

namespace Greenvat {

class CharacterReactor {
 public:
  enum class State {
    None,
    GoingToLookAt,
    LookAtToIdle,
    Reacting,
    StoppingReaction,
    StoppingLookAt,
    FinishedStopping
  };
  static constexpr float kNever = -1;

  CharacterReactor(CharacterAnimator& animator, CharacterLookAt& lookAt, CharacterVoice& voice)
      : animator_(animator), lookAt_(lookAt), voice_(voice) {}
  void React(ReactionEnum reaction, float initialDelay = 0, float autoStopAfterXSeconds = kNever,
             bool lockMovement = false);
  void LookAtThenReact(engine::Vector3 lookAt, ReactionEnum reaction, float initialDelay = 0,
                       float totalTimeToLookAtTarget = 0.5f, float totalLookAtWeight = 1,
                       float autoStopAfterXSeconds = kNever, bool lockMovement = false);
  // Only while there is nothing that it reacts to.
  void LookAt(engine::Vector3 lookAt, float initialDelay, float totalLookAtWeight,
              float autoStopAfterXSeconds, bool lockMovement = false);
  void StopReaction();
  // After its latest request.
  void StopReaction(float delay) { currentReaction_.autoStopAfterXSeconds = delay; }

  bool IsReacting() const { return currentReaction_.active; }
  bool IsLockingMovement() const { return currentReaction_.active && currentReaction_.lockMovement; }
  bool CanIdle() const;
  bool IsPlaying() const {
    return currentReaction_.active && currentReaction_.reaction != ReactionEnum::None;
  }
  State GetState() const { return state_; }
  void Tick(float seconds);

  ReactionEnum CurrentReaction() const { return currentReaction_.reaction; }

  bool isEvolving = false;  // it listens to nobody

 private:
  struct ReactionParams {
    ReactionEnum reaction = ReactionEnum::None;
    engine::Vector3 lookAt;
    float initialDelay = 0, totalTimeToLookAtTarget = 0, totalLookAtWeight = 0,
          autoStopAfterXSeconds = kNever;
    float callTime = 0, startCallTime = 0;
    bool lockMovement = false, active = false;
    void Set(const ReactionParams& wanted, float now);
    void CopyParamsTo(ReactionParams& target, float now);
  };
  void Request(const ReactionParams& wanted);
  void GoToLookAt(float seconds);
  void ComeBackToRest(float seconds);
  void FinishStopping();

  CharacterAnimator& animator_;
  CharacterLookAt& lookAt_;
  CharacterVoice& voice_;
  ReactionParams currentReaction_, pendingReaction_;
  State state_ = State::None;
  CharacterMaskType savedMaskType_ = CharacterMaskType::None;  // from before a clip for which it stands still
  engine::Vector3 lookAtPos_;
  float lookAtTargetTime_ = 0, lookAtWeight_ = 0, now_ = 0;
};

}  // namespace Greenvat
