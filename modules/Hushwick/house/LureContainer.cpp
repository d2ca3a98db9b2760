#include "modules/Hushwick/house/LureContainer.h"

#include <cmath>

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/animation/MirelEvents.h"
#include "modules/Hushwick/ghost/HotSpotContainer.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

void LureContainer::Fields(FieldVisitor& f) {
  InteractiveObjectContainer::Fields(f);
  f("interaction", interaction),
      f("leftSwipeToTurnOnRightSwipeToTurnOff", leftSwipeToTurnOnRightSwipeToTurnOff);
  f("bucketSplashAreaName", bucketSplashAreaName), f("advancedAnimationName", advancedAnimationName);
  f("interactTime", interactTime), f("timeAfterRiseLure", timeAfterRiseLure), f("depthObject", depthObject);
  f("invertStates", invertStates), f("affectLightLevel", affectLightLevel);
  f("switchStateOnAnimationFinished", switchStateOnAnimationFinished), f("transparent", transparent);
  f("switchedOnAnimations", switchedOnAnimations), f("startAnimations", startAnimations);
  f("stopAnimations", stopAnimations), f("switchedOffAnimations", switchedOffAnimations);
  f("depthAreaTestName", depthAreaTestName), f("collisionThickness", collisionThickness);
  f("groundedObject", groundedObject), f("forceDepth", forceDepth), f("forceDepthValue", forceDepthValue);
  f("interruptStartTime", interruptStartTime), f("interruptStopTime", interruptStopTime);
  f("interactionDelay", interactionDelay),
      f("inactivateVictimLightCollision", inactivateVictimLightCollision);
  f("externalTouchInputParser", externalTouchInputParser), f("nervousOnOff", nervousOnOff);
  f("switchOffNervousDelay", switchOffNervousDelay), f("luringObject", luringObject);
}

// --- Set-up

void LureContainer::OnEnable() {
  hotSpot_ = Get<HotSpotContainer>();
  if (hotSpot_) {
    hotSpot_->GhostInsideHotspotDelegate = {this, &LureContainer::OnGhostInHotSpot};
    hotSpot_->GhostLeftHotspotDelegate = {this, &LureContainer::OnGhostLeftHotspot};
  }
  myAudio_ = Get<AudioSource>();
  overrideTouchDisabled_ = false;
  if (interaction <= Interaction::SIT_PROFILE || interaction == Interaction::ADVANCED_ANIMATION)
    luringObject = true;
  if (luringObject && interactSpots.empty())
    Log::Error("Interactive lure object " + OwnerName() + " is missing interact spot");
  mirelEvents_ = GetBelow<MirelEvents>(Inactive::kInclude);
  ListenToAll();
  if (depth_) depth_->AddToList();
  FindTouch();
  BuildPoses();
  if (!started_) return;
  AnimateOffState();
  SetHotSpot(false);
  ResetLightSign();
}

void LureContainer::ListenToAll() {
  using L = LureContainer;
  Listen(Events::PreSwitchRoom, this, &L::AffectInitLight);
  if (IsSeat()) {
    Listen(Events::Reached, this, &L::Sit);
    Listen(Events::VisibleBigGaspo, this, &L::ResetSitting);
    Listen(Events::HiddenBigGaspo, this, &L::ResetSitting);
  } else if (luringObject) {
    Listen(Events::Reached, this, &L::Interact);
  }
  if (interaction == Interaction::DANCE) {
    Listen(Events::VisibleBigGaspo, this, &L::OnDancingGaspo);
    Listen(Events::HiddenBigGaspo, this, &L::OnDancingGaspo);
  } else {
    Listen(Events::Lure, this, &L::StopInteract);
  }
  Listen(Events::HiddenBigGaspo, this, &L::LetGhostOut);
  if (interaction == Interaction::LOOPING) Listen(Events::StartInteractLoop, this, &L::SwitchStateDelayed);
  Listen(Events::Scared, this, &L::StopSwitchStateDelayed);
  Listen(Events::EndAllThings, this, &L::DisableTouch);
  Listen(Events::DoTheDANCE, this, &L::ShowWhenDancing);
  if (interaction != Interaction::ADVANCED_ANIMATION) return;
  for (const Message<>& event : {Events::AdvancedInteractFinished, Events::WakeUp, Events::Scared})
    Listen(event, this, &L::ShowObject);
  Listen(Events::AdvancedInteractStart, this, &L::HideObject);
}

void LureContainer::FindTouch() {
  if (externalTouchInputParser) {
    touchInputParser = externalTouchInputParser->Get<TouchInputParser>();
  } else {
    auto parsers = Owner().GetAll<TouchInputParser>();
    for (const Ref<TouchInputParser>& parser : parsers)
      (parsers.size() == 1 || parser->TouchParseType == ParseType::Move ? touchInputParser : tap_) = parser;
  }
  if (!touchInputParser) return;
  if (!leftSwipeToTurnOnRightSwipeToTurnOff) {
    touchInputParser->OnRelease = {this, &LureContainer::OnRelease};
    return;
  }
  touchInputParser->OnSwipeLeft = {this, &LureContainer::TurnOnFromSwipe};
  touchInputParser->OnSwipeRight = {this, &LureContainer::TurnOffFromSwipe};
  if (!tap_) return;
  touchInputParser->OnHold = touchInputParser->OnMove = {this, &LureContainer::LockTap};
  touchInputParser->OnRelease = {this, &LureContainer::UnlockTap};
  tap_->OnRelease = {this, &LureContainer::OnRelease};
}

void LureContainer::BuildPoses() {
  auto make = [&](const Animations& usual, const Animations& inverted, bool loop) {
    return std::make_unique<AnimateQueued>(invertStates ? inverted : usual, &Owner(), loop);
  };
  onAnimator = make(switchedOnAnimations, switchedOffAnimations, interaction != Interaction::NERVOSITY);
  startAnimator = make(startAnimations, stopAnimations, false);
  stopAnimator = make(stopAnimations, startAnimations, false);
  offAnimator = make(switchedOffAnimations, switchedOnAnimations, true);
}

void LureContainer::OnStart() {
  started_ = true;
  if (interaction == Interaction::SIT_PROFILE) sitFromSide = true;
  if (depthObject) {
    DepthHandler::Options depth{groundedObject, collisionThickness, {}, false, transparent};
    CBArea* area = GetCBArea(depthAreaTestName);
    depth_ = forceDepth ? std::make_unique<DepthHandler>(&Owner(), area, depth, forceDepthValue)
                        : std::make_unique<DepthHandler>(&Owner(), area, depth);
  }
  if (!IsTurnedOn()) {
    AnimateOffState();
    SetHotSpot(false);
  }
  UpdateInteractSpots();
}

void LureContainer::OnDisable() {
  Container::OnDisable();
  if (depth_) depth_->RemoveFromList();
  poses_.Stop();
  state_.SetTurnedOn(false);
}

// --- Fingers

void LureContainer::OnRelease(VTouch*, bool inside) {
  if (inside && tappingEnabled_ && !overrideTouchDisabled_) SwitchStateFromInput();
}
void LureContainer::Swipe(bool on) {
  if (IsTurnedOn() != on && !overrideTouchDisabled_) SwitchStateFromInput();
}
void LureContainer::SwitchStateFromInput() {
  poses_.SetNext({});
  StopSwitchStateDelayed();
  SwitchState();
  CombinedLureDelegate();
}

void LureContainer::SetTouchBusy(bool busy) {
  if (touchInputParser) touchInputParser->touchBusy = busy;
  if (tap_) tap_->touchBusy = busy;
}
void LureContainer::EnableTouch() {
  Ref<Renderer> renderer = GetBelow<Renderer>(Inactive::kInclude);
  if (renderer && renderer->Enabled()) SetTouchBusy(false);  // not while somebody rides it
}
void LureContainer::DisableTouchEntirelyForAwhile(float delay) {
  StopRoutine("OverrideDisableTouch");
  StartRoutine(OverrideDisableTouch(delay), "OverrideDisableTouch");
}
Routine LureContainer::OverrideDisableTouch(float delay) {
  overrideTouchDisabled_ = true;
  co_await Seconds(delay);
  overrideTouchDisabled_ = false;
}
Routine LureContainer::EnableTouchLater(float delay) {
  co_await Seconds(delay);
  EnableTouch();
}

// --- On and off

void LureContainer::SwitchState() {
  affectLightLevel = -affectLightLevel;
  if (RoomsHandler::activeRoom) RoomsHandler::activeRoom->UpdateLightLevel(affectLightLevel);
  if (state_.SwitchState())
    SwitchOn();
  else
    SwitchOff();
}

void LureContainer::SwitchOn() {
  TurnOffAudio();
  AnimateTurnOn();
  if (luringObject || interaction == Interaction::DANCE)
    StartRoutine(BroadcastLure(nervousDelay));
  else if (interaction == Interaction::BUCKET)
    Splash();
  else if (interaction == Interaction::NERVOSITY)
    MakeNervous(nervousDelay);
  if (interaction == Interaction::DANCE) SwitchStateDelayed(interactTime);
}

void LureContainer::SwitchOff() {
  SetHotSpot(false);
  TurnOffAudio();
  AnimateTurnOff();
  if (luringObject) Bus::Broadcast(Events::StopLure, currentInteractSpots);
  if (IsSeat() && victimInteractingOnMe != InteractType::NONE) {
    victimInteractingOnMe = InteractType::NONE;
    Bus::Broadcast(Events::Rise, sitFromSide);
  }
  if (interaction == Interaction::DANCE) Bus::Broadcast(Events::StopDance);
  if (interaction == Interaction::NERVOSITY && nervousOnOff) MakeNervous(switchOffNervousDelay);
}

void LureContainer::SwitchStateDelayed(float delay) {
  StopSwitchStateDelayed();
  StartRoutine(SwitchLater(delay), "SwitchStateDelayed");
}
Routine LureContainer::SwitchLater(float delay) {
  co_await Seconds(delay);
  SwitchState();
}

Routine LureContainer::BroadcastLure(float delay) {
  if (delay > 0) co_await Seconds(delay);
  UpdateInteractSpots();
  if (interaction == Interaction::DANCE)
    Bus::Broadcast(Events::DoTheDANCE, this);
  else
    Bus::Broadcast(Events::Lure, this);
}

void LureContainer::MakeNervous(float delay) {
  StopRoutine("BroadcastNervous");
  StartRoutine(BroadcastNervous(delay), "BroadcastNervous");
}
Routine LureContainer::BroadcastNervous(float delay) {
  if (delay > 0) co_await Seconds(delay);
  Bus::Broadcast(Events::GetNervous, Ref<SceneObject>(&Owner()), scareLevel);
}

void LureContainer::Splash() {
  Ref<SceneObject> victim = World::FindWithTag("Victim");
  CBArea* his = victim ? FindArea("ScareArea", *victim) : nullptr;
  CBArea* mine = GetCBArea(bucketSplashAreaName);
  if (his && mine && mine->Overlaps(*his))
    Bus::Broadcast(Events::SplashVictim);
  else
    MakeNervous(nervousDelay);
}

void LureContainer::AnimateTurnOn() {
  DisableTouch();
  if (interruptStartTime > 0) StartRoutine(EnableTouchLater(interruptStartTime));
  if (startAnimator->HasAnimations())
    poses_.Play(startAnimator.get(), {this, &LureContainer::AnimateOnState});
  else
    AnimateOnState();
}

void LureContainer::AnimateOnState() {
  if (myAudio_) myAudio_->Play();
  EnableTouch();
  Action then;
  if (switchStateOnAnimationFinished) then = {this, &LureContainer::SwitchState};
  SetHotSpot(true);
  if (hotSpot_ && hotSpot_->ContainsGhost())
    hotSpot_->OnGhostInside();
  else
    poses_.Play(onAnimator.get(), then);
}

void LureContainer::AnimateTurnOff() {
  DisableTouch();
  if (!stopAnimator->HasAnimations()) return AnimateOffState();
  if (interruptStopTime > 0) StartRoutine(EnableTouchLater(interruptStopTime));
  if (hotSpot_ && hotSpot_->ContainsGhost()) Bus::Broadcast(Events::GhostLockedIn);
  poses_.Play(stopAnimator.get(), {this, &LureContainer::AnimateOffState});
}

void LureContainer::AnimateOffState() {
  EnableTouch();
  poses_.Play(offAnimator.get());
}

void LureContainer::TurnOffAudio() {
  if (myAudio_)
    myAudio_->Stop();
  else if (mirelEvents_)
    mirelEvents_->TurnOffAudio();
}

// Found lit by somebody who has just come.
void LureContainer::StartOn() {
  state_.SetTurnedOn(true);
  AnimateOnState();
  if (interaction == Interaction::DANCE) SwitchStateDelayed(interactTime);
  affectLightLevel = std::abs(affectLightLevel);
  if (!invertStates) return;
  affectLightLevel = -affectLightLevel;
  if (RoomsHandler::activeRoom) RoomsHandler::activeRoom->UpdateLightLevel(affectLightLevel);
}

// --- Light: what is kept is what the next switch adds, with the other sign

void LureContainer::ResetLightSign() {
  affectLightLevel = invertStates ? std::abs(affectLightLevel) : -std::abs(affectLightLevel);
}
void LureContainer::AffectInitLight(CRoom* room) {
  ResetLightSign();
  if (invertStates && affectLightLevel != 0) room->UpdateLightLevel(affectLightLevel);
}

// --- Somebody is here

void LureContainer::Interact(Vector2 place) {
  if (!IsFinalSpot(place)) return;
  bool switches = true;
  switch (interaction) {
    case Interaction::SIMPLE_LURE:
    case Interaction::DANCE:
      Bus::Broadcast(Events::StartSimpleInteract, inactivateVictimLightCollision, false);
      break;
    case Interaction::LOW:
      Bus::Broadcast(Events::StartSimpleInteract, inactivateVictimLightCollision, true);
      break;
    case Interaction::ADVANCED_ANIMATION:
      Bus::Broadcast(Events::StartAdvancedAnimation, inactivateVictimLightCollision, advancedAnimationName);
      break;
    case Interaction::LOOPING:
      Bus::Broadcast(Events::StartLoopingInteract, inactivateVictimLightCollision, interactTime);
      [[fallthrough]];
    default:
      switches = false;
  }
  if (switches) SwitchStateDelayed(interactionDelay);
  DisableTouch();
}

void LureContainer::RiseAfterSeconds() {
  if (riseAfterSeconds != 0) StartRoutine(Rise());
}
Routine LureContainer::Rise() {
  co_await Seconds(riseAfterSeconds);
  if (victimInteractingOnMe == InteractType::NONE) co_return;  // he has jumped up
  Bus::Broadcast(Events::Rise, sitFromSide);
  victimInteractingOnMe = InteractType::NONE;
  Bus::Broadcast(Events::StopLure, currentInteractSpots);
  EnableTouch();
  co_await Seconds(timeAfterRiseLure);
  if (IsTurnedOn()) Bus::Broadcast(Events::SlowLure, this);
}

void LureContainer::ResetSitting() {
  if (!IsTurnedOn() || victimInteractingOnMe == InteractType::NONE) return;
  victimInteractingOnMe = InteractType::NONE;
  SwitchState();
}

void LureContainer::StopInteract(InteractiveObjectContainer* other) {
  StopSwitchStateDelayed();
  if (!poses_.IsActive(startAnimator) && !poses_.IsActive(stopAnimator)) EnableTouch();
  if (other != this && IsSeat()) ResetSitting();
}

void LureContainer::OnDancingGaspo() {
  if (!IsTurnedOn()) return;
  StopSwitchStateDelayed();
  SwitchState();
}

// --- The ghost in it

void LureContainer::SetHotSpot(bool enabled) {
  if (hotSpot_) hotSpot_->SetEnabled(enabled);
}
void LureContainer::LetGhostOut() {
  if (!hotSpot_ || !hotSpot_->ContainsGhost()) return;
  hotSpot_->ReleaseGhost();
  SwitchState();
}
void LureContainer::OnGhostInHotSpot() {
  if (switchStateOnAnimationFinished) poses_.SetNext({});
}
void LureContainer::OnGhostLeftHotspot() {
  if (switchStateOnAnimationFinished && IsTurnedOn()) SwitchState();
}

// --- Shown by him who uses it

void LureContainer::HideObject() {
  DisableTouch();
  for (const Ref<Renderer>& renderer : GetAllBelow<Renderer>(Inactive::kInclude)) renderer->SetEnabled(false);
}
void LureContainer::ShowObject() {
  for (const Ref<Renderer>& renderer : GetAllBelow<Renderer>(Inactive::kInclude)) renderer->SetEnabled(true);
  EnableTouch();
}

}  // namespace Hushwick
