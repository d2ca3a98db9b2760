/*
 * Sets up the ghost and turns touches and house events into its movement, poses, scale and sound.
 * OnStart loads the poses, then builds the parts, then the pose slots; until that has worked
 * movement_ is empty, and the frame, step and touch methods use this as their sign to do little or
 * nothing. A drag goes from the touch parser through TryMove to movement_, whose callbacks pass
 * each step on to depth, tilt, flight sound and flying poses. The flying poses ask poses_ whether
 * another pose is being shown.
 */
#include "modules/Hushwick/ghost/GhostContainer.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/cameras/ZoomOnGaspoCamera.h"
#include "modules/Hushwick/game/ModuleAssets.h"
#include "modules/Hushwick/ghost/AnimationLists.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

void GhostContainer::Fields(FieldVisitor& f) {
  f("depthAreaTestName", depthAreaTestName), f("neverBehindTags", neverBehindTags), f("moveSpeed", moveSpeed);
  f("destinationReachedOffset", destinationReachedOffset), f("onHoldOffsetMax", onHoldOffsetMax);
  f("onHoldOffsetMin", onHoldOffsetMin), f("scaleOnTouchSpeed", scaleOnTouchSpeed),
      f("touchScale", touchScale);
  f("holdScale", holdScale), f("scaleBounceTime", scaleBounceTime), f("tiltSpeed", tiltSpeed);
  f("tiltMultiplier", tiltMultiplier), f("tiltMax", tiltMax),
      f("swooshSoundChangeSpeed", swooshSoundChangeSpeed);
  f("swooshVolumeMultiplier", swooshVolumeMultiplier), f("swooshMoveMultiplier", swooshMoveMultiplier);
  f("swooshVolumeRange", swooshVolumeRange), f("swooshPitchRange", swooshPitchRange),
      f("swooshAudioSource", swooshAudioSource);
  f("openMouthAudioSource", openMouthAudioSource), f("powerUpAudioSource", powerUpAudioSource);
  f("sodaFlySounds", sodaFlySounds), f("creakingDoorClips", creakingDoorClips);
  f("chiliFloatParticles", chiliFloatParticles), f("plumFloatParticles", plumFloatParticles);
  f("soapFloatParticles", soapFloatParticles), f("bubbleBurstParticles", bubbleBurstParticles);
  f("touchInputParser", touchInputParser), f("moveToTransformName", moveToTransformName);
  f("doorTransitionSpeed", doorTransitionSpeed), f("afterFadeDelay", afterFadeDelay),
      f("peekOffSet", peekOffSet);
  f("giggleAgainAfterTime", giggleAgainAfterTime),
      f("smallGaspoInactivateButtonTime", smallGaspoInactivateButtonTime);
  f("afterSpotDisableButtonDelay", afterSpotDisableButtonDelay),
      f("moveOutOfGreetSpeed", moveOutOfGreetSpeed);
  f("scaredBySnakeSpeed", scaredBySnakeSpeed), f("returnAfterSnakeScareTime", returnAfterSnakeScareTime);
  f("sessionEndTemplate", sessionEndTemplate);
}

void GhostContainer::OnEnable() {
  using G = GhostContainer;
  Listen(Events::SpotPosition, this, &G::GetSpotted);
  Listen(Events::PostSpotPosition, this, &G::MoveToPostSpotPosition);
  Listen(Events::GaspoButtonPressed, this, &G::OnGaspoButtonPressed);
  Listen(Events::FadeToClear, this, &G::ForceToDoor);
  Listen(Events::GoToHotSpot, this, &G::GoToHotSpot);
  Listen(Events::StartRoomTransition, this, &G::StartRoomTransition);
  Listen(Events::Spawn, this, &G::UpdateScareArea);
  Listen(Events::GhostLockedIn, this, &G::GetLockedIn);
  Listen(Events::GhostInTutorialHotspot, this, &G::LockInputs);
  Listen(Events::SnakeScare, this, &G::GetRektBySnake);
  Listen(Events::ClimbingVictimLeftScreen, this, &G::AnimateSuccess);
  Listen(Events::VictimLeftScreen, this, &G::AnimateSuccessOf);
  Listen(Events::FinishedPan, this, &G::GoIntoView);
  Listen(Events::GiveHelp, this, &G::QueueHintDisplay);
  Listen(Events::AtticLampTurnedOn, this, &G::EnableGhost);
  Listen(Events::EatIt, this, &G::Eat);
  Listen(Events::OpenMouth, this, &G::OpenMouth);
  Listen(Events::CloseMouth, this, &G::CloseMouth);
  Listen(Events::SwitchedRoom, this, &G::PostSwitchedRoom);
  Listen(Events::StartRunningOut, this, &G::AfterBigScare);
  Listen(Events::NormalSnakeReaction, this, &G::UnlockInputs);
  Listen(Events::PreSwitchRoom, this, &G::PreSwitchRoom);
  Listen(Events::DoneFading, this, &G::TurnOnFloatParticlesAfterFade);
  Listen(Events::StartEatingProcess, this, &G::OnEatingStart);
  Listen(Events::Listen, this, &G::ListenAtDoor);
  Listen(Events::VictimCompletelySpawned, this, &G::ResetListen);
  // OnStart makes depth_, so there is nothing to add when this runs before it. Later calls undo
  // the RemoveFromList in OnDisable.
  if (depth_) depth_->AddToList();
  WireTouch();
}

void GhostContainer::OnDisable() {
  Container::OnDisable();
  if (depth_) depth_->RemoveFromList();
  // Only the two drag callbacks are cleared; the pick and release ones stay. WireTouch sets all
  // five again in OnEnable.
  if (touchInputParser) touchInputParser->OnMove = touchInputParser->OnHold = {};
}

void GhostContainer::WireTouch() {
  // A parser that came in through Fields is kept; otherwise the one on this object is looked up.
  if (!touchInputParser) touchInputParser = Get<TouchInputParser>();
  if (!touchInputParser) return;
  touchInputParser->OnPick = {this, &GhostContainer::SetMaxScale};
  touchInputParser->OnHold = {this, &GhostContainer::TryMove};
  touchInputParser->OnMove = {this, &GhostContainer::MoveWithSound};
  touchInputParser->OnRelease = {this, &GhostContainer::ReleaseGhost};
  touchInputParser->OnForceRelease = {this, &GhostContainer::ForceReleaseGhost};
}

void GhostContainer::OnStart() {
  UpdateScreenBounds();
  bool small = RoomsHandler::isLowMemoryDevice;
  // The choice is only between two assets of one type, so the rest of the set-up doesn't differ.
  animations_ =
      ModuleAssets::Load<GhostAnimations>(small ? "GhostAnimations_LowMem.asset" : "GhostAnimations.asset");
  // On small devices the chili and soap particles are removed altogether. The loop runs over a
  // copy of the children, so destroying one can't upset it.
  if (small)
    for (SceneObject* child : std::vector<SceneObject*>(Owner().Children()))
      if (child->Name().find("ChiliFloatParticles") != std::string::npos ||
          child->Name().find("Soap") != std::string::npos)
        Destroy(child);
  if (!animations_) {
    Log::Error("GhostAnimations resource couldn't be loaded");
    // Leaves before BuildParts, so movement_ and scaling_ stay empty. That is why the other
    // methods test them first.
    return;
  }
  // Has to follow the load, because the flying poses are taken from animations_. AnimateIdle below
  // needs both builds done.
  BuildParts();
  BuildPoses(*animations_);
  // The ghost starts unseen and with its inputs locked; the AtticLampTurnedOn event calls
  // EnableGhost.
  if (*RoomsHandler::StartRoom == RoomsHandler::ATTIC) {  // dark, until the lamp is on
    SetRenderers(false);
    StopRoutine("SetHiddenFalseDelayed");
    hidden_ = isInTheDark_ = true;
    LockInputs();
  }
  // All three sets start switched off. Entries without a system are skipped.
  for (const Systems* systems : {&chiliFloatParticles, &plumFloatParticles, &soapFloatParticles})
    for (const Ref<ParticleSystem>& system : *systems)
      if (system) system->Owner().SetActive(false);
  AnimateIdle();
  StartRoutine(tilt_->DoTheTilting());
  // ForceToDoor normally hears FadeToClear with the length of the fade. Here it is called directly
  // with 0 seconds, and the door's name must be set before it.
  if (*RoomsHandler::StartRoom == RoomsHandler::HALLWAY_NORTH) {
    moveToTransformName = "HallwayNorth.Right";
    ForceToDoor(0);
  }
  // These two also listen to PreSwitchRoom and SwitchedRoom. Calling them by hand, in the order of
  // a real switch, gives the first room the same treatment; no room is passed, so PreSwitchRoom
  // has to cope with null.
  PreSwitchRoom(nullptr);
  PostSwitchedRoom();
  Bus::Broadcast(Events::ShowUIButton);
}

void GhostContainer::BuildParts() {
  SceneObject* me = &Owner();
  defaultScale_ = me->LocalScale();
  zoom_ = Get<ZoomOnGaspoCamera>();
  visibilityArea_ = GetCBArea("CheckVisibilityArea");
  // Comes before doors_, which gets the bare pointer to it. Replacing movement_ later would leave
  // doors_ with the old one.
  movement_ = std::make_unique<MoveSmooth>(me, moveSpeed, destinationReachedOffset, onHoldOffsetMax,
                                           onHoldOffsetMin, true);
  doors_ = std::make_unique<MoveToTransform>(me, movement_.get());
  DepthHandler::Options depth;
  depth.NeverBehindTags = neverBehindTags;
  depth_ = std::make_unique<DepthHandler>(me, GetCBArea(depthAreaTestName), depth);
  scaling_ = std::make_unique<ScaleOnTouch>(me, scaleOnTouchSpeed);
  tilt_ = std::make_unique<TiltFromMove>(me, tiltSpeed, tiltMultiplier, tiltMax);
  flightSound_ =
      std::make_unique<MovementSound>(me, swooshSoundChangeSpeed, swooshVolumeMultiplier, swooshVolumeRange,
                                      swooshPitchRange, swooshMoveMultiplier, swooshAudioSource.Get());
  flight_ = std::make_unique<AnimateMoveSmooth>(me, animations_->flyRight, animations_->flyLeft, 0.01f, 0.1f);
  // Read anew at each question, so a shout or a meal that poses_ is showing can hold back the
  // flying poses.
  flight_->IsBusy = [this] { return poses_.IsBusy(); };
  flight_->OnIdle = {this, &GhostContainer::AnimateIdle};
  flight_->JumpToFrameDelegate = {this, &GhostContainer::Fart};

  // Arriving somewhere and being let go both lead to PeekOut; see ReleaseGhost.
  movement_->OnDestinationKindOfReached = {this, &GhostContainer::PeekOut};
  movement_->ChangedHorizontalDirectionDelegate = {this, &GhostContainer::OnChangeHorizontalDirection};
  // Keeps a bare pointer to depth_, which therefore has to live as long as movement_ can still
  // move.
  movement_->OnMovedToPos.Add({depth_.get(), &DepthHandler::DepthCollide});
  // One step feeds tilt, sound and pose with the same way, so they can't disagree about the
  // direction. The parts it uses are all built above.
  movement_->OnMovedDelta.Add([this](Vector3 way) {
    tilt_->TiltSmooth(way);
    flightSound_->MoveSound(way);
    flight_->AnimateSmooth(way);
  });
}

// Makes one slot for each list that stays the same throughout the house. The big shout and success
// lists are left out here, as MakeRoomSlot is there for lists that can also be given by asset
// names.
void GhostContainer::BuildPoses(const GhostAnimations& a) {
  idleAnimator_ = MakeSlot(a.idleAnimations);
  giggleAnimator_ = MakeSlot(a.giggleAnimations);
  gaspoSmallAnimator_ = MakeSlot(a.gaspoSmallAnimations);
  gaspoMediumAnimator_ = MakeSlot(a.gaspoMediumAnimations);
  afterMediumGaspoAnimator_ = MakeSlot(a.afterMediumGaspoAnimations);
  afterBigGaspoAnimator_ = MakeSlot(a.afterBigGaspoAnimations);
  spottedAnimator_ = MakeSlot(a.spottedAnimations);
  openMouthAnimatorStart_ = MakeSlot(a.openMouthAnimationsStart);
  openMouthAnimatorLoop_ = MakeSlot(a.openMouthAnimationsLoop);
  eatPlumAnimator_ = MakeSlot(a.eatPlumAnimations);
  eatChiliAnimator_ = MakeSlot(a.eatChiliAnimations);
  eatSodaAnimator_ = MakeSlot(a.eatSodaAnimations);
  plumGaspoAnimator_ = MakeSlot(a.plumGaspoAnimations);
  chiliGaspoAnimator_ = MakeSlot(a.chiliGaspoAnimations);
  soapGaspoAnimator_ = MakeSlot(a.soapGaspoAnimations);
  listenAnimator_ = MakeSlot(a.listenAnimations);
  listenEndAnimator_ = MakeSlot(a.listenEndAnimations);
}

// Another shout and another triumph in each room.
GhostContainer::Slot GhostContainer::MakeRoomSlot(const Animations& animations,
                                                  const std::vector<std::string>& names) {
  // Poses held directly win over names, and with neither the slot is made from an empty list.
  if (!animations.empty() || names.empty()) return MakeSlot(animations);
  // With three names the index is drawn from Range(0, 3), and only the asset of the chosen name is
  // loaded.
  const std::string& name = names[static_cast<size_t>(Random::Range(0, static_cast<int>(names.size())))];
  Ref<AnimationReferenceObject> reference = ModuleAssets::Load<AnimationReferenceObject>(name + ".asset");
  // An asset that can't be found gives an empty list, not a null reference to follow.
  return MakeSlot(reference ? Animations{reference->animToLoad} : Animations());
}

void GhostContainer::OnFrame() {
  if (!movement_) return;
  UpdateHint();
  TellScareButton();
  // Nothing else here ends the open mouth's sound, so each frame checks whether its looping pose
  // is still the last one played. Any other pose silences it.
  if (openMouthAudioSource && openMouthAudioSource->IsPlaying() && !poses_.IsActive(openMouthAnimatorLoop_))
    openMouthAudioSource->Stop();
}

void GhostContainer::OnStep() {
  if (!movement_) return;
  // Movement and scale advance in the engine's step, whereas hints, button and sound are looked
  // after once a frame.
  movement_->MoveLoop();
  scaling_->ScaleLoop();
}

// --- The finger

void GhostContainer::SetMaxScale(VTouch*, bool) {
  // Stands for scaling_ as well, since BuildParts makes both.
  if (!movement_) return;
  scaling_->SetScale(touchScale);
  // Started under a name so that ReleaseGhost can stop it.
  StartRoutine(SetHoldScaleDelayed(), "SetHoldScaleDelayed");
  ShowGhost();
}
Routine GhostContainer::SetHoldScaleDelayed() {
  co_await Seconds(scaleBounceTime);
  // The second half of the bounce: touchScale has been the target for scaleBounceTime seconds, and
  // now the smaller change for holding takes over.
  scaling_->SetScale(holdScale);
}

void GhostContainer::TryMove(VTouch* touch, bool) {
  // Anything below happens only when the mover accepts the touch, so a refused drag leaves pose,
  // depth and tilt alone.
  if (!touch || !movement_ || !movement_->TryMove(*touch)) return;
  // A drag breaks out of the spotted pose. With busy cleared the flying poses may show again, as
  // they ask poses_ first; other poses keep their hold.
  if (poses_.IsActive(spottedAnimator_)) poses_.SetBusy(false);
  StopForcingDepth();
  tilt_->StopForceTilt();
  MovementDelegator(touch);
}

void GhostContainer::MoveWithSound(VTouch* touch, bool inside) {
  TryMove(touch, inside);
  // Only real moves get here. OnHold is wired to TryMove itself, so a resting finger makes no soda
  // sound.
  if (foodstate_ == FoodContainer::SODA) StartRoutine(PlaySodaSound());
}
Routine GhostContainer::PlaySodaSound() {
  // Gives up at once while a sound is playing or when there is nothing to play. Otherwise the clip
  // is drawn after a random pause of 0.6 to 0.9 seconds.
  if (!powerUpAudioSource || sodaFlySounds.empty() || powerUpAudioSource->IsPlaying()) co_return;
  co_await Seconds(Random::Range(0.6f, 0.9f));
  powerUpAudioSource->SetClip(
      sodaFlySounds[static_cast<size_t>(Random::Range(0, static_cast<int>(sodaFlySounds.size())))]);
  powerUpAudioSource->Play();
}

void GhostContainer::ReleaseGhost(VTouch* touch, bool) {
  Bus::Broadcast(Events::ReleaseGhost, touch);  // hiding spots and doors answer at once
  if (!movement_) return;
  PeekOut();
  // A quick tap can end before scaleBounceTime is over. The routine would then wake up after the
  // release and set holdScale over the default.
  StopRoutine("SetHoldScaleDelayed");
  scaling_->SetScale(defaultScale_);
}
void GhostContainer::ForceReleaseGhost(VTouch*, bool) {
  // Unlike a normal release this one carries no touch and doesn't call PeekOut, so listeners can
  // tell the two apart.
  Bus::Broadcast(Events::GhostForceReleased);
  if (scaling_) scaling_->SetScale(defaultScale_);
}

void GhostContainer::LockInputs() {
  // Only raises a flag on the parser, which stays enabled. UnlockInputs lowers the same flag.
  if (touchInputParser) touchInputParser->touchBusy = true;
}
void GhostContainer::UnlockInputs() {
  if (!touchInputParser) return;
  touchInputParser->touchBusy = false;
  // A finger that was lifted meanwhile went unheard.
  if (scaling_ && !touchInputParser->IsTouching()) scaling_->SetScale(defaultScale_);
}
// The finger goes to the doors before it, until they are open again.
void GhostContainer::GetLockedIn() {
  LockInputs();
  // Goes further than LockInputs: the parser itself is switched off. UnlockInputs clears only the
  // flag, so enabling the parser again is a separate step.
  if (touchInputParser) touchInputParser->SetEnabled(false);
}
void GhostContainer::CancelTouch() {
  if (touchInputParser) touchInputParser->ForceRelease();
}

}  // namespace Hushwick
