// What the people do with the things of the house.
#include <map>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Hushwick/house/LureContainer.h"
#include "modules/Hushwick/people/VictimContainer.h"
#include "modules/Hushwick/people/VictimLightAnimatorContainer.h"

using namespace engine;

namespace Hushwick {

// Listeners get the whole time until the new posture is reached. A BedEnd of 2 s with 1 s of
// waiting before it is announced as 3.
void VictimContainer::TellSwitching(const std::string& animation, float more) {
  Bus::Broadcast(Events::VictimSwitchingState, LengthOf(animation) + more);
}

// What he will do there is ready when he arrives.
void VictimContainer::QueueInteractAnimations(const InteractiveObjectContainer& object) {
  using I = LureContainer::Interaction;
  // Shared by the SIT_PROFILE lures and by the bed. It has to stand before the map, which copies
  // it when it is built on the first call.
  static const std::vector<std::string> sitsSideways = {"SitProfileLeft", "SittingIdleProfileLeft",
                                                        "SittingIdleProfileNervousLeft", "StandProfileLeft"};
  static const std::map<I, std::vector<std::string>> needed = {
      {I::SIMPLE_LURE, {"LightSwitch"}},
      {I::LOOPING, {"WashingHandsStart", "WashingHandsLoop", "WashingHandsEnd"}},
      {I::DANCE, {"Dancing"}},
      {I::LOW, {"LightSwitchLow"}},
      {I::SIT, {"Sit", "SittingIdle", "SittingIdleNervous", "Stand"}},
      {I::SIT_PROFILE, sitsSideways},
      {I::ADVANCED_ANIMATION, {"RockingHorse"}},
  };
  // Whatever isn't a lure is taken for something to lie on, so it gets the sideways sitting and
  // the bed poses. A lure whose interaction is not in the map loads nothing.
  if (const auto* lure = dynamic_cast<const LureContainer*>(&object)) {
    if (auto found = needed.find(lure->interaction); found != needed.end())
      can_->InjectAnimationToLoadAsync(found->second);
  } else {
    can_->InjectAnimationToLoadAsync(sitsSideways);
    can_->InjectAnimationToLoadAsync({"BedStart", "BedLoop", "BedEnd"});
  }
}

// --- Switches

void VictimContainer::AnimateSimpleInteract(bool inactivateLight, bool low) {
  // Without the pose he still stands there for half a second before Resume, so that the
  // interaction takes some time.
  InactivateLight(inactivateLight);
  StopMoving();
  Action then{this, &VictimContainer::Resume};
  if (!Play(low ? "LightSwitchLow" : "LightSwitch", then)) Later(0.5f, then);
  ShiftLightDepth(true);
}

void VictimContainer::StartLoopingInteract(bool inactivateLight, float seconds) {
  // The state keeps TryDance from breaking in while he washes. interactTime_ must be set before
  // Play, because without the start pose the loop is entered at once and reads it.
  StopMoving();
  state_ = WASHING_HANDS;
  interactTime_ = seconds;
  InactivateLight(inactivateLight);
  ShiftLightDepth(true);
  if (!Play("WashingHandsStart", {this, &VictimContainer::AnimateWashingHandsLoop}))
    AnimateWashingHandsLoop();
}
void VictimContainer::AnimateWashingHandsLoop() {
  // Sent here and not at the start, so the time told is that of the loop alone: with 5 seconds the
  // loop lasts 5, and the start and end poses come on top.
  Bus::Broadcast(Events::StartInteractLoop, interactTime_);
  AnimateQueued* wash = can_->Get("WashingHandsLoop", true);
  poses_->PlayFor(wash, interactTime_, {this, &VictimContainer::AnimateWashingHandsStop});
}
void VictimContainer::AnimateWashingHandsStop() {
  // DEFAULT already holds during the end pose, so from here on a dance can take over again.
  state_ = DEFAULT;
  if (!Play("WashingHandsEnd", {this, &VictimContainer::Resume})) Resume();
}

// --- The rocking horse

void VictimContainer::StartAdvancedInteract(bool inactivateLight, std::string animation) {
  // Only the rocking horse is handled below. Anything else, or a horse without its pose, becomes a
  // low switch: no lift and no AdvancedInteract events.
  if (animation != "RockingHorse" || !can_->Has(animation))
    return AnimateSimpleInteract(inactivateLight, true);
  StopMoving();
  InactivateLight(inactivateLight);
  if (sweatParticles) sweatParticles->Stop();
  ShiftLightDepth(false);
  Bus::Broadcast(Events::AdvancedInteractStart);
  UseArea(sitNormalArea_);
  // The lift lasts until AfterAdvancedInteract takes the same amount off again; the two must stay
  // a pair.
  Owner().Translate({0, rockingHorseOffset, 0}, true);
  Play(animation, {this, &VictimContainer::AfterAdvancedInteract});
}
void VictimContainer::AfterAdvancedInteract() {
  // Comes before Resume, so that whatever he does next starts from his former height.
  Owner().Translate({0, -rockingHorseOffset, 0}, true);
  Bus::Broadcast(Events::AdvancedInteractFinished);
  Resume();
}

// --- Dancing

bool VictimContainer::TryDance(LureContainer* lure) {
  // Refused before the set-up has run and while he washes, sleeps, greets or flees.
  if (!poses_ || (state_ != DEFAULT && state_ != SITTING)) return false;
  AnimateQueued* dance = can_->Get("Dancing", true);
  // No dance to show: the lure is passed on to StoreTransformAndReact, and false tells the caller
  // that he isn't dancing.
  if (!dance) {
    StoreTransformAndReact(lure);
    return false;
  }
  // Who sat sits down again.
  Action then = state_ == SITTING ? poses_->Next() : Action(this, &VictimContainer::Resume);
  if (sweatParticles) sweatParticles->Stop();
  StopMovingIfMoving();
  InactivateLight(lure->inactivateVictimLightCollision);
  // Gives the player a new continuation, so the old one had to be fetched with Next before this.
  poses_->PlayFor(dance, lure->interactTime, then);
  return true;
}
void VictimContainer::StopDancing() {
  // Cuts the dance short only for somebody standing; who sat dances on until interactTime is over
  // and then returns to his idle.
  if (state_ == DEFAULT && poses_ && can_->Has("Dancing")) Resume();
}

// --- Sitting

void VictimContainer::AnimateSit(bool fromSide) {
  Action idle = fromSide ? Action(this, &VictimContainer::AnimateSittingSideIdle)
                         : Action(this, &VictimContainer::AnimateSittingIdle);
  // He sits already, so only what follows the current pose is exchanged; sitting down isn't played
  // twice.
  if (state_ == SITTING) return poses_->SetNext(idle);
  SitDown(fromSide, idle);
}

void VictimContainer::SitDown(bool fromSide, Action then) {
  StopMoving();
  // Must come before `then` can run. With TrySleep as `then` and no sitting pose, it is called
  // right below, and finding DEFAULT it would come back here without end.
  state_ = SITTING;
  if (sweatParticles) sweatParticles->Stop();
  ShiftLightDepth(false);
  std::string room = RoomsHandler::CurrentRoomName();
  if (fromSide && room == "BedRoom") StartRoutine(PlaySitAudioDelayed(sitBedClip, sitSideAudioDelay));
  if (!fromSide && room == "LivingRoom") StartRoutine(PlaySitAudioDelayed(sitSofaClip, sitAudioDelay));
  const char* animation = fromSide ? "SitProfileLeft" : "Sit";
  if (fromSide) TellSwitching(animation);
  if (!Play(animation, then)) then();
  UseArea(fromSide ? sitSideArea_ : sitNormalArea_);
}

// The clip is taken by value because the routine outlives the call that started it. Source and
// clip are tested after the wait, when they are needed.
Routine VictimContainer::PlaySitAudioDelayed(Ref<AudioClip> clip, float delay) {
  co_await Seconds(delay);
  if (!sitAudio_ || !clip) co_return;
  sitAudio_->SetClip(clip);
  sitAudio_->Play();
}

void VictimContainer::AnimateSittingIdle() { SitIdle(false); }
void VictimContainer::AnimateSittingSideIdle() { SitIdle(true); }
void VictimContainer::SitIdle(bool fromSide) {
  // Each round names itself as the next, so he sits until another step replaces the pose or its
  // continuation. The nervous pose is left out on devices low in memory; if it can't play the calm
  // one does, and failing that a new try follows in a second.
  state_ = SITTING;
  UseArea(fromSide ? sitSideArea_ : sitNormalArea_);
  Action again = fromSide ? Action(this, &VictimContainer::AnimateSittingSideIdle)
                          : Action(this, &VictimContainer::AnimateSittingIdle);
  const std::string calm = fromSide ? "SittingIdleProfileLeft" : "SittingIdle";
  const std::string nervous = fromSide ? "SittingIdleProfileNervousLeft" : "SittingIdleNervous";
  if (nervous_ && !RoomsHandler::isLowMemoryDevice && Play(nervous, again)) return;
  if (!Play(calm, again)) Later(1, again);
}

// --- Sleeping

void VictimContainer::TrySleep() {
  if (sweatParticles) sweatParticles->Stop();
  if (!can_->Has("BedStart")) return AnimateSit(true);
  // Takes two passes: standing, he sits down first and comes back here as SITTING, which leads on
  // to the bed. Any other state ends the attempt.
  if (state_ == DEFAULT) return SitDown(true, {this, &VictimContainer::TrySleep});
  if (state_ != SITTING) return;
  StopMoving();
  state_ = SLEEPING;
  Play("BedStart", {this, &VictimContainer::AnimateSleepingIdle});
  UseArea(sleepArea_);
  TellSwitching("BedStart");
}

void VictimContainer::AnimateSleepingIdle() {
  state_ = SLEEPING;
  depth_->ForceToValue(-0.04f);
  UseArea(sleepArea_);
  Action again{this, &VictimContainer::AnimateSleepingIdle};
  if (!Play("BedLoop", again)) Later(1, again);
  // Lasts for one round and is renewed by the next, so the light stays off while he sleeps without
  // a lasting switch that somebody must undo.
  if (light_) light_->InactivateForSeconds(LengthOf("BedLoop"));
}

void VictimContainer::SitUpDelayed() {
  if (!can_->Has("BedEnd")) return;
  // Announced twice: now with the wait included, and by AnimateSleepToSit when the pose begins.
  // With a wait of 1 s and a pose of 2 s that is 3 and then 2, both pointing to the same end.
  TellSwitching("BedEnd", beforeRiseDelay);
  Later(beforeRiseDelay, [this] { AnimateSleepToSit(false); });
}
void VictimContainer::AnimateSleepToSit(bool riseWhenDone) {
  // Ends what is left of the pause that the last sleeping round gave the light.
  if (light_) light_->Activate();
  state_ = SITTING;
  TellSwitching("BedEnd");
  Action then =
      riseWhenDone ? Action([this] { Rise(true); }) : Action(this, &VictimContainer::AnimateSittingSideIdle);
  if (!Play("BedEnd", then)) then();
  UseArea(sitSideArea_);
}

// --- Up again

void VictimContainer::DelayRise(bool fromSide) {
  if (!poses_) return;
  // From the bed he must sit up before he can rise. fromSide plays no part here, since he always
  // sits on the side of the bed afterwards.
  if (state_ == SLEEPING) {
    TellSwitching("BedEnd", beforeRiseDelay);
    return Later(beforeRiseDelay, [this] { AnimateSleepToSit(true); });
  }
  // Nothing to rise from: the waiting action is set again, with a fresh delay.
  if (state_ != SITTING) return Later(beforeRiseDelay, delayed_);
  TellSwitching(fromSide ? "StandProfileLeft" : "Stand", beforeRiseDelay);
  Later(beforeRiseDelay, [this, fromSide] { Rise(fromSide); });
}

void VictimContainer::Rise(bool fromSide) {
  const char* animation = fromSide ? "StandProfileLeft" : "Stand";
  if (fromSide) TellSwitching(animation);
  // Set before Play, since Resume may follow at once when there is no pose for standing up.
  state_ = DEFAULT;
  if (!Play(animation, {this, &VictimContainer::Resume})) Resume();
  UseArea(standArea_);
}

void VictimContainer::AnimateNormalRoomPanting() {
  state_ = DEFAULT;
  // Goes on to TryIdle and not to Resume, whether or not the pose could be played.
  if (!Play("Breathing", {this, &VictimContainer::TryIdle})) TryIdle();
}

}  // namespace Hushwick
