#pragma once
// One thing that can be switched: a lamp, a tap, a radio, a chair, a rocking horse, a bucket. Switched on, it
// draws the person in the room, who switches it off again; or it frightens him.
#include <memory>

#include "modules/Hushwick/game/PosePlayer.h"
#include "modules/Hushwick/house/InteractiveObjectContainer.h"
#include "modules/Hushwick/movement/DepthHandler.h"
#include "modules/Hushwick/movement/MoveSmooth.h"

namespace engine {
class AudioSource;
}

namespace Hushwick {

class CRoom;
class HotSpotContainer;
class MirelEvents;

class LureContainer : public InteractiveObjectContainer {
 public:
  enum class Interaction {
    SIMPLE_LURE,
    LOOPING,
    DANCE,
    LOW,
    SIT,
    SIT_PROFILE,
    NERVOSITY,
    ADVANCED_ANIMATION,
    COSMETIC,
    BUCKET
  };

  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;

  void StartOn() override;
  bool IsTurnedOn() const override { return state_.IsTurnedOn(); }
  bool IsCosmetic() const override { return interaction == Interaction::COSMETIC; }
  bool IsLuring() const override { return luringObject; }

  Interaction interaction = Interaction::SIMPLE_LURE;
  float interactTime = 5;
  bool inactivateVictimLightCollision = false;
  engine::Action CombinedLureDelegate;  // after each switch by a finger
  void DisableTouchEntirelyForAwhile(float delay);

 protected:
  void RiseAfterSeconds() override;

 private:
  using Slot = std::unique_ptr<AnimateQueued>;
  bool IsSeat() const { return interaction == Interaction::SIT || interaction == Interaction::SIT_PROFILE; }
  void ListenToAll();
  void FindTouch();
  void BuildPoses();

  // --- Fingers
  void OnRelease(VTouch* touch, bool inside);
  void TurnOnFromSwipe(VTouch*, bool) { Swipe(true); }
  void TurnOffFromSwipe(VTouch*, bool) { Swipe(false); }
  void Swipe(bool on);
  void LockTap(VTouch*, bool) { tappingEnabled_ = tappingEnabled_ && overrideTouchDisabled_; }
  void UnlockTap(VTouch*, bool) { tappingEnabled_ = true; }
  void SwitchStateFromInput();
  void SetTouchBusy(bool busy);
  void EnableTouch();
  void DisableTouch() { SetTouchBusy(true); }
  engine::Routine OverrideDisableTouch(float delay);
  engine::Routine EnableTouchLater(float delay);

  // --- On and off
  void SwitchState();
  void SwitchOn();
  void SwitchOff();
  void SwitchStateDelayed(float delay);
  void StopSwitchStateDelayed() { StopRoutine("SwitchStateDelayed"); }
  engine::Routine SwitchLater(float delay);
  engine::Routine BroadcastLure(float delay);
  engine::Routine BroadcastNervous(float delay);
  void MakeNervous(float delay);
  void Splash();
  void AnimateTurnOn();
  void AnimateOnState();
  void AnimateTurnOff();
  void AnimateOffState();
  void TurnOffAudio();

  // --- The others
  void Interact(engine::Vector2 place);
  engine::Routine Rise();
  void ResetSitting();
  void StopInteract(InteractiveObjectContainer* other);
  void OnDancingGaspo();
  void SetHotSpot(bool enabled);
  void LetGhostOut();
  void OnGhostInHotSpot();
  void OnGhostLeftHotspot();
  void HideObject();
  void ShowObject();
  void ShowWhenDancing(LureContainer*) { ShowObject(); }
  void AffectInitLight(CRoom* room);
  void ResetLightSign();

  bool leftSwipeToTurnOnRightSwipeToTurnOff = false, depthObject = true, invertStates = false;
  std::string bucketSplashAreaName = "SplashArea", advancedAnimationName, depthAreaTestName = "DepthArea";
  float timeAfterRiseLure = 5, affectLightLevel = 0, collisionThickness = 0.05f, forceDepthValue = -1;
  bool switchStateOnAnimationFinished = false, transparent = false, groundedObject = true, forceDepth = false;
  Animations switchedOnAnimations, startAnimations, stopAnimations, switchedOffAnimations;
  float interruptStartTime = 0, interruptStopTime = 0, interactionDelay = 1, switchOffNervousDelay = 0;
  bool nervousOnOff = false, luringObject = false;
  engine::Ref<engine::SceneObject> externalTouchInputParser;

  Slot onAnimator, startAnimator, stopAnimator, offAnimator;
  PosePlayer poses_{*this};
  std::unique_ptr<DepthHandler> depth_;
  engine::Ref<HotSpotContainer> hotSpot_;
  engine::Ref<engine::AudioSource> myAudio_;
  engine::Ref<MirelEvents> mirelEvents_;
  engine::Ref<TouchInputParser> tap_;  // beside the one for swipes
  OnOffState state_;
  bool started_ = false, overrideTouchDisabled_ = false, tappingEnabled_ = true;
};

}  // namespace Hushwick
