/*
 * Joins the ghost's movement, depth, touch, pose and sound parts in one class and keeps the flags
 * that decide between them. Flights to a place go through MoveTo to movement_, while poses go to
 * poses_ with a follow-up call, which often leads back to AnimateIdle. hidden_, isGaspoing_,
 * transitioning, eating_ and listening_ tell the methods what must not start now. Many handlers
 * return at once while movement_ is null, so they do nothing before that part exists. Going into
 * hiding, being spotted and eating lock the input, and a later step of the same sequence has to
 * unlock it.
 */
#pragma once
// The player's ghost: the child drags it through the rooms. It hides, peeks out, eats, listens at doors and
// shouts. It tells the others what it does over the bus, and hears from them there.
#include <map>
#include <memory>

#include "modules/Hushwick/game/PosePlayer.h"
#include "modules/Hushwick/ghost/FoodContainer.h"
#include "modules/Hushwick/movement/DepthHandler.h"
#include "modules/Hushwick/movement/MoveSmooth.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

namespace engine {
class AudioClip;
class AudioSource;
class ParticleSystem;
}  // namespace engine

namespace Hushwick {

class CRoom;
class GhostAnimations;
class ZoomOnGaspoCamera;

class GhostContainer : public Container {
 public:
  static inline engine::Ref<GhostContainer> instance;
  // GoToHotSpot and StartRoomTransition clear this for the way, and reaching the spot or the next
  // door sets it again.
  static inline PerVisit<bool> listenReady{true};  // somebody new may come: the ghost would hear him

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { instance = this; }
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;

  // Hiding spots and doors look where the finger is.
  engine::Event<VTouch*> MovementDelegator;
  // TellScareButton calls one of these three each time: the first in the dark or with no victim in
  // reach, else one of the others by IsVisible.
  engine::Action FarFromVictim, CloseToVictimAndVisible, CloseToVictimAndHidden;
  // Also the stem of a second name: GlideOutOfDoor looks for this name plus Finish as the end of
  // the glide.
  std::string moveToTransformName;  // where it comes out of the next door
  // Set by StartRoomTransition and cleared by ForceToDoor; in between the ghost neither peeks out,
  // nor is spotted, nor is ready to eat.
  bool transitioning = false;       // on its way through a door

  void CheckVisibleWhenSpotted();  // in every frame in which somebody's light is on it
  void AddScaredVictim(const std::string& name);
  float GetTouchOffset() const { return movement_ ? movement_->GetScreenAndHeightRelativeOffset() : 0; }
  // Not the opposite of IsHidden: behind furniture, but outside a hiding spot, both are false.
  bool IsVisible() const { return !hidden_ && depth_ && !depth_->IsOrigoBehindOther(); }
  bool IsHidden() const { return hidden_; }
  bool IsInTheDark() const { return isInTheDark_; }
  bool IsListening() const { return listening_; }
  bool IsAnimationBusy() const { return poses_.IsBusy(); }
  bool IsEatReady() const;
  DepthHandler* GetDepthHandler() const { return depth_.get(); }
  void ForceToFront() { depth_->ForceToAbsoluteFront(); }
  void MoveToGaspoPosition(bool lock);  // as for a shout
  void UpdateDoorName(const std::string& name) { moveToTransformName = name; }
  void StayAnimationBusy() { poses_.SetBusy(true); }
  // Ends the state of a shout beside a victim; OpenMouth and Eat call it too, when their pose
  // takes the place of the shout's own end.
  void AfterCloseGaspo();

 private:
  using Slot = std::unique_ptr<AnimateQueued>;
  using Systems = std::vector<engine::Ref<engine::ParticleSystem>>;
  using Sounds = std::vector<engine::Ref<engine::AudioClip>>;

  // --- Its parts (GhostContainer.cpp)
  void BuildParts();
  void BuildPoses(const GhostAnimations& animations);
  Slot MakeSlot(const Animations& animations) {
    return std::make_unique<AnimateQueued>(animations, &Owner());
  }
  // For the big shout and the success pose, which PreSwitchRoom drops and PostSwitchedRoom makes
  // anew for the room.
  Slot MakeRoomSlot(const Animations& animations, const std::vector<std::string>& names);
  void WireTouch();

  // --- The finger
  void SetMaxScale(VTouch* touch, bool inside);
  void TryMove(VTouch* touch, bool inside);
  void MoveWithSound(VTouch* touch, bool inside);
  void ReleaseGhost(VTouch* touch, bool inside);
  void ForceReleaseGhost(VTouch* touch, bool inside);
  engine::Routine SetHoldScaleDelayed();
  engine::Routine PlaySodaSound();
  void LockInputs();
  void UnlockInputs();
  void GetLockedIn();
  void CancelTouch();

  // --- Where it goes (GhostWays.cpp)
  void MoveTo(engine::Vector2 place, float speed);
  engine::Vector2 ClampPositionInScreen(engine::Vector2 place) const;
  void OnChangeHorizontalDirection(MoveSmooth::HorizontalDirection direction);
  void PeekOut();
  bool ComeOutOfCorner();
  void ShowGhost();
  engine::Routine SetHiddenFalseDelayed();
  void SetRenderers(bool shown);
  void GoToHotSpot(engine::Ref<engine::SceneObject> spot, bool tutorial);
  engine::Routine HideRendererDelayed();
  void StartRoomTransition(engine::Vector3 target, float speed);
  void PreSwitchRoom(CRoom* room);
  void PostSwitchedRoom();
  void SetMovementBounds();
  void ForceToDoor(float seconds);
  engine::Routine GlideOutOfDoor(float delay);
  void EnableGhost();
  void FallAsleep();
  void GoIntoView();
  void GetRektBySnake(engine::Vector3 position, float delay);
  engine::Routine GetRektDelayed(engine::Vector3 position, float delay);
  void StopForcingDepth();

  // --- What it does (GhostPoses.cpp)
  void AnimateIdle();
  engine::Routine Giggle();
  void Shout(AnimateQueued* pose, engine::Action then);
  void Fart(int frame);
  void OnGaspoButtonPressed(bool victimTapped);
  void DoMoveToGaspoPosition();
  void AnimateDistantGaspo();
  void AnimateBigGaspo();
  void AfterGaspo(AnimateQueued* pose);
  void AfterBigScare();
  void GetSpotted(engine::Ref<engine::SceneObject> spot, float delay);
  void MoveToPostSpotPosition(engine::Ref<engine::SceneObject> point, float delay);
  engine::Routine MoveOutOfGreetPos(engine::Ref<engine::SceneObject> point, float delay);
  void AnimateSuccess();
  void AnimateSuccessOf(std::string victim);
  void UpdateScareArea(engine::Ref<engine::SceneObject> spawned);
  void QueueHintDisplay(bool displayedBefore);
  void UpdateHint();
  void TellScareButton();
  void OpenMouth();
  void KeepMouthOpen();
  void CloseMouth();
  bool HasOpenMouth() const {
    return poses_.IsActive(openMouthAnimatorStart_) || poses_.IsActive(openMouthAnimatorLoop_);
  }
  void OnEatingStart();
  void Eat(FoodContainer::FoodType food);
  void PostEat();
  const Systems* PowerUpParticles() const;
  void TurnOnFloatParticles();
  void TurnOffFloatParticles();
  void TurnOnFloatParticlesAfterFade(bool black);
  void ListenAtDoor();
  void BroadcastSpawn();
  void ResetListen();
  engine::Routine ResetListenDelayed();
  engine::Routine BroadcastDelayed(Message<> event, float seconds);

  // --- Settings
  std::string depthAreaTestName = "DepthArea";
  std::vector<std::string> neverBehindTags;
  float moveSpeed = 5, destinationReachedOffset = 0.5f, onHoldOffsetMax = 1, onHoldOffsetMin = 0.4f,
        scaleOnTouchSpeed = 12;
  engine::Vector3 touchScale{1.25f, 0.85f, 1}, holdScale{1.1f, 1.1f, 1}, defaultScale_{1, 1, 1};
  float scaleBounceTime = 0.2f, tiltSpeed = 5, tiltMultiplier = 150, tiltMax = 50;
  float swooshSoundChangeSpeed = 7, swooshVolumeMultiplier = 6, swooshMoveMultiplier = 0.41f;
  engine::Vector2 swooshVolumeRange{0, 0.6f}, swooshPitchRange{0.8f, 1.5f};
  engine::Ref<engine::AudioSource> swooshAudioSource, openMouthAudioSource, powerUpAudioSource;
  Sounds sodaFlySounds, creakingDoorClips;
  Systems chiliFloatParticles, plumFloatParticles, soapFloatParticles;
  engine::Ref<engine::ParticleSystem> bubbleBurstParticles;
  engine::Ref<TouchInputParser> touchInputParser;
  engine::Ref<engine::SceneObject> sessionEndTemplate;
  // afterFadeDelay and giggleAgainAfterTime are waits in seconds; peekOffSet is how far inside the
  // edge of its cover the ghost's position stays.
  float doorTransitionSpeed = 2, afterFadeDelay = 1, peekOffSet = 0.25f, giggleAgainAfterTime = 6;
  float smallGaspoInactivateButtonTime = 1, afterSpotDisableButtonDelay = 2, moveOutOfGreetSpeed = 6,
        scaredBySnakeSpeed = 2, returnAfterSnakeScareTime = 5;

  // --- Parts
  std::unique_ptr<MoveSmooth> movement_;
  std::unique_ptr<MoveToTransform> doors_;
  std::unique_ptr<DepthHandler> depth_;
  std::unique_ptr<ScaleOnTouch> scaling_;
  std::unique_ptr<TiltFromMove> tilt_;
  std::unique_ptr<MovementSound> flightSound_;
  std::unique_ptr<AnimateMoveSmooth> flight_;
  // Null until the first UpdateScareArea; until then a tap on a victim is ignored and
  // TellScareButton reports nobody near.
  std::unique_ptr<ContainsCBArea> scareArea_;
  engine::Ref<CBArea> visibilityArea_;
  engine::Ref<ZoomOnGaspoCamera> zoom_;
  engine::Ref<GhostAnimations> animations_;
  PosePlayer poses_{*this};
  // The slots own the poses; poses_ and flight_ work with pointers or references to them.
  Slot idleAnimator_, giggleAnimator_, gaspoSmallAnimator_, gaspoMediumAnimator_, gaspoBigAnimator_,
      afterMediumGaspoAnimator_, afterBigGaspoAnimator_, spottedAnimator_, successAnimator_,
      openMouthAnimatorStart_, openMouthAnimatorLoop_, eatPlumAnimator_, eatChiliAnimator_, eatSodaAnimator_,
      plumGaspoAnimator_, chiliGaspoAnimator_, soapGaspoAnimator_, listenAnimator_, listenEndAnimator_;

  // --- State
  bool isInTheDark_ = false;  // until the lamp of the attic is lit
  bool isFed_ = false;        // food flies to its mouth, or is being eaten
  // hidden_ runs 0.3 seconds ahead of the pictures on the way in and 0.1 seconds behind them on
  // the way out. eating_ is set later than isFed_, in Eat, and PostEat clears both.
  bool hidden_ = false, isGaspoing_ = false, eating_ = false, listening_ = false, recentlyFarted_ = false;
  bool hintDisplayQueued_ = false, displayedHelp_ = false, wasVisibleLastFrame_ = false,
       tutorialHotSpot_ = false;
  // Stays after the meal until a big shout spends it or another food replaces it, and serves as
  // index into the tables of meals, shouts and particles.
  FoodContainer::FoodType foodstate_ = FoodContainer::NONE;
  // Kept for HideRendererDelayed, which puts the ghost exactly on it after the wait.
  engine::Ref<engine::SceneObject> hotSpot_;
  // Starts far above giggleAgainAfterTime, so the first idle behind furniture may giggle at once.
  float timeSinceGiggle_ = 1000;
  // Each name stands here once, and FallAsleep empties the list.
  std::vector<std::string> scaredVictims_;
};

}  // namespace Hushwick
