/*
 * Declares a component that works as a chain of callbacks: a step starts a pose through Play or a
 * wait through Later and hands over the method that comes next. The steps share state_, which
 * decides in the interactions whether he may dance, lie down or has to get up first, so it is set
 * before the pose that belongs to it. Many of those chains end in Resume. Play reports when a pose
 * can't start, and then it is up to the asking step to keep the chain going.
 */
#pragma once
// Somebody who lives in the house: strolls about, uses what is switched on, grows nervous, greets the ghost,
// is scared and runs. One at a time is in the ghost's room.
#include <memory>
#include <string>
#include <vector>

#include "modules/Hushwick/game/PosePlayer.h"
#include "modules/Hushwick/house/InteractiveObjectContainer.h"
#include "modules/Hushwick/movement/DepthHandler.h"
#include "modules/Hushwick/movement/Move.h"
#include "modules/Hushwick/people/VictimPoses.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

namespace engine {
// Names are enough here, since these types appear only inside Ref; a source file that calls into
// them includes the full headers.
class AudioClip;
class AudioSource;
class ParticleSystem;
class Renderer;
}  // namespace engine

namespace Hushwick {

class DoorContainer;
class LureContainer;
class VictimLightAnimatorContainer;

class VictimContainer : public Container {
 public:
  // DEFAULT covers standing and the short interactions too. Lying down goes from DEFAULT through
  // SITTING to SLEEPING, and getting up passes through the same states backwards. A dance has no
  // state of its own: he keeps DEFAULT or SITTING meanwhile.
  enum VictimState {
    DEFAULT,
    SITTING,
    SUPER_SCARED,
    OFF_SCREEN,
    GREETING,
    SLEEPING,
    WALKING_IN,
    WASHING_HANDS,
    PANTING
  };

  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;
  void OnFrame() override;

  engine::Action OnNervousDelegate, OnCalmDelegate;
  void WalkIn(const engine::Vector3& spawner);  // through the door, to the place where others appear
  // OFF_SCREEN counts as well, so the answer doesn't turn false just because he has passed out of
  // view.
  bool IsRunningOutFromRoom() const { return state_ == SUPER_SCARED || state_ == OFF_SCREEN; }
  bool IsNervous() const { return nervous_; }
  VictimState State() const { return state_; }
  bool AskForScare();  // as a touch on him does; false while he can't be touched or seen
  const std::string& VictimName() const { return victimName_; }

  // A door that people use: any but those to `ignoreThis`; when there is none, or when it is empty, the one
  // to `findThis`.
  static engine::Ref<DoorContainer> GetValidVictimDoor(const std::string& ignoreThis,
                                                       const std::string& findThis);

 private:
  using Spots = StoreTransforms::Spots;
  using Sounds = std::vector<engine::Ref<engine::AudioClip>>;

  // --- Set-up (VictimContainer.cpp)
  void BuildParts();
  void BuildMovers();
  void BuildWalks();
  void SetupBasics();
  void StoreTurnedOnInteractiveObjects();
  bool GoToTurnedOnInteractiveObjects();
  bool IsOnScreen() const;
  // Writes the field and nothing else: pose, area and light stay as they are, so whoever changes
  // the state has to bring those along.
  void SetState(VictimState state) { state_ = state; }
  void UseArea(const engine::Ref<CBArea>& area);
  void Later(float seconds, engine::Action then);  // one at a time
  engine::Routine Delay(float seconds);
  // On false the caller has to see to `then` itself, by calling it or by trying again through
  // Later; otherwise nothing follows and he stays stuck in his state.
  bool Play(const std::string& animation, engine::Action then, float seconds = -1);  // false when he can't
  float LengthOf(const std::string& animation);
  void StopAnimation() { poses_->Stop(); }

  // --- Where he goes
  void Walk(Move& mover, std::vector<engine::Vector2> places, float speed);
  void StopMoving();
  void StopMovingIfMoving();
  // Asks both walking movers but not run_, so running alone doesn't count as walking. Both movers
  // must have been built before the first call.
  bool IsWalking() const { return walk_->IsMoving() || backTrack_->IsMoving(); }
  void Stride(AnimateDependingOnDirection* gait, int direction, float speed);
  void StoreForBackTrack(engine::Vector2 place);
  void UnloadBackTrack(engine::Vector2 place);
  void WalkToDestination(engine::Vector2 place);
  void Resume();  // after anything that he did
  void CheckLureObjects();
  bool ShouldBackTrack() const;
  void MoveToTransform(const Spots& spots);
  void WalkToRandomX();
  void TryIdle();
  // The interactions pass true at switches and at the basin, false for sitting and for the rocking
  // horse.
  void ShiftLightDepth(bool behind);
  void InactivateLight(bool inactivate);
  void StoreTransformAndReact(InteractiveObjectContainer* object);
  void StoreTransformLowPrio(InteractiveObjectContainer* object);
  void RemoveTransform(Spots spots);
  engine::Routine ActivateThingsAfterPassingDoor(float doorX);

  // --- The finger, hints and the attic
  void OnRelease(VTouch* touch, bool inside);
  void EnableTouch() { SetTouchBusy(false); }
  void DisableTouch() { SetTouchBusy(true); }
  void SetTouchBusy(bool busy);
  void StartHelpTimers();
  engine::Routine GiveHelp(bool second);
  void GoToTutorialPoint();
  engine::Routine ActivateTouchAfterPassingTutorialThreshold();
  void OnFadeToBlack(float seconds);
  void OnStartRoomTransition(engine::Vector3, float) { InactivateLight(true); }

  // --- Lures (VictimInteractions.cpp)
  void QueueInteractAnimations(const InteractiveObjectContainer& object);
  void AnimateSimpleInteract(bool inactivateLight, bool low);
  void StartLoopingInteract(bool inactivateLight, float seconds);
  void AnimateWashingHandsLoop();
  void AnimateWashingHandsStop();
  void StartAdvancedInteract(bool inactivateLight, std::string animation);
  void AfterAdvancedInteract();
  // Drops the result of TryDance, to fit a callback that returns nothing.
  void CallbackDance(LureContainer* lure) { TryDance(lure); }
  bool TryDance(LureContainer* lure);
  void StopDancing();
  void AnimateSit(bool fromSide);
  // `then` follows once he sits. AnimateSit passes the idle loop, TrySleep passes itself to go on
  // to the bed.
  void SitDown(bool fromSide, engine::Action then);
  // These two take no argument, so that each can be handed over as an Action; SitIdle does the
  // work for both.
  void AnimateSittingIdle();
  void AnimateSittingSideIdle();
  void SitIdle(bool fromSide);
  void TrySleep();
  void AnimateSleepingIdle();
  void SitUpDelayed();
  // True makes him stand up after leaving the bed, false leaves him sitting on its side.
  void AnimateSleepToSit(bool riseWhenDone);
  void DelayRise(bool fromSide);
  void Rise(bool fromSide);
  // `more` is the wait in seconds before the animation begins, added to its length.
  void TellSwitching(const std::string& animation, float more = 0);
  engine::Routine PlaySitAudioDelayed(engine::Ref<engine::AudioClip> clip, float delay);
  void AnimateNormalRoomPanting();

  // --- Scares (VictimScares.cpp)
  void GetNervous(engine::Ref<engine::SceneObject> source, InteractiveObjectContainer::ScareLevel level);
  void ResetNervousity();
  void AnimateGreetGhost();
  void BroadcastSpotPosition(engine::Ref<engine::SceneObject> spot, float seconds);
  void OnCloseVisibleGaspo();
  engine::Routine MediumScareDelayed();
  void AfterScare();
  engine::Routine BroadcastDelayed(Message<> event, float seconds);
  void OnHiddenGaspo();
  engine::Routine BigScareDelayed();
  void RunOut();
  void VictimWentOffScreen();
  engine::Routine AutoSetVictims(float seconds);
  void LeaveTheHouse(const std::string& notThisRoom, const std::string& whoComesThere = {});
  void OnPreSwitchRoom(CRoom* room);
  void ChaseOut();
  void OnSwitchedRoom();
  void StartRunningInCorridor();
  void ResetVictim();
  void AnimateHallwayPanting();
  void OnLeaveRoom();
  void StepAside();
  void StopCompletely();
  void ResumeAfterStop();
  void DoneFading(bool black);
  void UpdateRun();

  // --- Settings
  bool forbidWalkAnimations = false;
  float noWalkAnimSpeedMultiplier = 0.6f;
  std::string depthAreaTestName = "DepthArea", edgeLeftTag = "EdgeLeft", edgeRightTag = "EdgeRight",
              spawnPointTag = "Spawner";
  std::vector<std::string> neverBehindTags;
  engine::Ref<engine::SceneObject> greetPositionLeft, greetPositionRight, instructionAnimatorTransform,
      runOutTemplate;
  float defaultY = -1.2f;
  Sounds intentSounds;
  float walkSpeedX = 1, walkSpeedY = 1, walkSpeedXMultiplier = 1, walkSpeedYMultiplier = 1;
  float runSpeedX = 4, runSpeedY = 1, runSpeedXMultiplier = 1, runSpeedYMultiplier = 1;
  // rockingHorseOffset is added to his height when the ride begins and taken off when it ends, so
  // changing it during a ride would leave him too high or too low.
  float pantingChance = 1, enterRoomOffset = 2, lureSpeedMultiplier = 1, rockingHorseOffset = 0.3f,
        beforeRiseDelay = 1;
  // The bed clip belongs to sitting sideways in the BedRoom, with sitSideAudioDelay; the sofa clip
  // to sitting frontally in the LivingRoom, with sitAudioDelay.
  engine::Ref<engine::AudioClip> sitBedClip, sitSofaClip;
  float sitSideAudioDelay = 0.4f, sitAudioDelay = 0.4f, bigScareDelay = 0.5f, mediumScareDelay = 0.2f;
  int nervosityPoints = 2, maxNumberOfChases = 3, helperTimer = 10;
  float overrideSpeedMultiplier = 1.5f, addSpeedMultiply = 0.5f;
  std::vector<std::string> messagesForEnableTouch{"SmallGaspoFinished", "AfterScare", "AfterSpotted",
                                                  "Switched Room"};
  // Optional: the interactions test sweatParticles before stopping it.
  engine::Ref<engine::ParticleSystem> sweatParticles, reactParticles;
  std::string standAreaName = "StandArea", sitNormalAreaName = "SitNormalArea",
              sitSideAreaName = "SitSideArea", sleepAreaName = "SleepArea";

  // --- Parts
  std::unique_ptr<VictimPoses> can_;
  // Empty until the set-up has run, which is why TryDance, StopDancing and DelayRise test it; a
  // lure may call before that.
  std::unique_ptr<PosePlayer> poses_;
  std::unique_ptr<Move> walk_, backTrack_, run_;
  std::unique_ptr<AnimateDependingOnDirection> walkAnimator_, nervousWalkAnimator_, runAnimator_;
  std::unique_ptr<AnimateRelativeToTransform> ghostSpottedAnimator_;
  std::unique_ptr<DepthHandler> depth_;
  engine::Ref<VictimLightAnimatorContainer> light_;
  engine::Ref<engine::SceneObject> lightLayer_, edgeLeft_, edgeRight_;
  engine::Ref<TouchInputParser> touch_;
  // One area for each posture, handed to UseArea whenever the posture changes. The rocking horse
  // borrows the one for normal sitting.
  engine::Ref<CBArea> standArea_, sitNormalArea_, sitSideArea_, sleepArea_, scareArea_;
  engine::Ref<engine::Renderer> body_;
  engine::Ref<engine::AudioSource> sitAudio_;

  // --- State
  VictimState state_ = DEFAULT, testState_ = DEFAULT;
  std::string victimName_, spawnRoomName_, fromRoomName_, goingToRoomName_;
  std::vector<engine::Vector2> backTrackPositions_;  // the newest last
  StoreTransforms storeLureObjects_;
  std::vector<engine::Ref<engine::SceneObject>> nervousObjects_;
  engine::Routine moving_, delay_;
  // DelayRise hands this to Later again when he neither sits nor sleeps.
  engine::Action delayed_;
  // interactTime_ carries the washing time from StartLoopingInteract to the loop, because the
  // callback between them takes no argument.
  float interactTime_ = 0, curSpeedMultiply_ = 1.5f, distanceToGhost_ = 100;
  int chasedToNewRoomCount_ = 0;
  // nervous_ is read anew on each round of the sitting idle, so a change shows when the next round
  // begins.
  bool nervous_ = false, leftRoomFirst_ = false, stoppedByZoom_ = false;
  bool corridor_ = false;  // the room has path points
  std::vector<engine::Ref<engine::Renderer>> hiddenByZoom_;
  // Whoever comes back knows already.
  static inline bool displayedHelp_ = false, displayedSecondHelp_ = false, gaspoedOnce_ = false;
};

}  // namespace Hushwick
