// What the ghost does: idles, giggles, shouts, eats, listens.
#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/cameras/ZoomOnGaspoCamera.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

// --- Idle

void GhostContainer::AnimateIdle() {
  // An idle must not cut off a pose or a giggle; callers that want it at once stop or release
  // poses_ first, as CloseMouth does.
  if (!flight_ || poses_.IsBusy() || giggleAnimator_->IsPlaying()) return;
  AnimateQueued* pose = idleAnimator_.get();
  // Giggles only behind something, and then not again before giggleAgainAfterTime has passed. With
  // 6 there, a giggle at second 10 allows the next from about 16.
  if (!RoomsHandler::isLowMemoryDevice && depth_->IsOrigoBehindOther() &&
      timeSinceGiggle_ >= giggleAgainAfterTime) {
    pose = giggleAnimator_.get();
    timeSinceGiggle_ = 0;
    StopRoutine("Giggle");
    StartRoutine(Giggle(), "Giggle");
  }
  float seconds = flight_->AnimateIfNotMoving(*pose);
  if (seconds > 0) poses_.WaitFor(idleAnimator_.get(), seconds, {this, &GhostContainer::AnimateIdle});
}
Routine GhostContainer::Giggle() {
  for (; timeSinceGiggle_ < giggleAgainAfterTime; timeSinceGiggle_ += Time::DeltaTime()) co_await NextFrame();
}

// Once in each fast flight with a plum.
void GhostContainer::Fart(int frame) {
  if (frame > 20 && foodstate_ == FoodContainer::PLUM && !recentlyFarted_) {
    TurnOnFloatParticles();
    recentlyFarted_ = true;
  } else if (frame <= 20) {
    recentlyFarted_ = false;
  }
}

// --- Shouts

void GhostContainer::Shout(AnimateQueued* pose, Action then) {
  float seconds = poses_.Play(pose, std::move(then));
  Bus::Broadcast(Events::AnimatingGhost, seconds);
  // A hide still under way would switch the pictures off in mid-shout.
  StopRoutine("HideRendererDelayed");
}

void GhostContainer::OnGaspoButtonPressed(bool victimTapped) {
  // A tap on a victim counts only while one is in the scare area; a press without a victim needs
  // none.
  if (!movement_ || (victimTapped && (!scareArea_ || !scareArea_->Contains()))) return;
  if (isFed_) PostEat();  // a shout ends the meal
  if (!victimTapped) {
    DoMoveToGaspoPosition();
    return AnimateDistantGaspo();
  }
  if (RoomsHandler::IsNormalRoom()) depth_->ForceToAbsoluteFront();
  // Seen and without food, or in a hallway, the shout is the medium one. Otherwise it is the big
  // one: visible but with a chili eaten, the ghost gives the chili shout in a room.
  if ((IsVisible() && foodstate_ == FoodContainer::NONE) || RoomsHandler::IsHallway()) {
    Bus::Broadcast(Events::VisibleBigGaspo);
    DoMoveToGaspoPosition();
    ShowGhost();
    return Shout(gaspoMediumAnimator_.get(), [this] { AfterGaspo(afterMediumGaspoAnimator_.get()); });
  }
  Bus::Broadcast(Events::HiddenBigGaspo);
  DoMoveToGaspoPosition();
  // AfterGaspo doesn't unlock these; AfterBigScare does.
  LockInputs();
  ShowGhost();
  AnimateBigGaspo();
}

void GhostContainer::DoMoveToGaspoPosition() {
  isGaspoing_ = true;
  auto away = [this](const Ref<SceneObject>& place) {
    return (place->Position() - Owner().Position()).SqrLength();
  };
  auto places = World::FindAllWithTag("GaspoPosition");
  // Beside somebody who stands at a wall there is room on one side only.
  auto isOutside = [](const Ref<SceneObject>& place) {
    return place->Position().x < screenBounds.x || place->Position().x > rightCameraEdge;
  };
  // Places off the screen are dropped unless all are off. With edges at -8 and 8, places at -9 and
  // 5 leave 5, even if -9 is nearer; with -9 and 9 both stay, and the clamp below brings the
  // nearer one in.
  if (!std::all_of(places.begin(), places.end(), isOutside)) std::erase_if(places, isOutside);
  auto nearest =
      std::min_element(places.begin(), places.end(), [&](auto& a, auto& b) { return away(a) < away(b); });
  Vector2 place = nearest == places.end() ? Owner().Position().XY() : (*nearest)->Position().XY();
  // Its delayed MoveTo would pull the ghost away from the victim.
  StopRoutine("GlideOutOfDoor");
  MoveTo(ClampPositionInScreen(place), 10);
}

void GhostContainer::MoveToGaspoPosition(bool lock) {
  DoMoveToGaspoPosition();
  if (lock) LockInputs();
}
void GhostContainer::AfterCloseGaspo() {
  isGaspoing_ = false;
  StopForcingDepth();
}

// Only a snake is impressed.
void GhostContainer::AnimateDistantGaspo() {
  LockInputs();
  Bus::Broadcast(Events::SmallGaspo, Ref<SceneObject>(&Owner()));
  StartRoutine(BroadcastDelayed(Events::SmallGaspoFinished, smallGaspoInactivateButtonTime));
  // No depth was forced for this shout, so its end clears only the flag, not the depth.
  Shout(gaspoSmallAnimator_.get(), [this] {
    isGaspoing_ = false;
    AnimateIdle();
  });
}
// The event is taken by value because the routine outlives the call that started it.
Routine GhostContainer::BroadcastDelayed(Message<> event, float seconds) {
  co_await Seconds(seconds);
  Bus::Broadcast(event);
}

void GhostContainer::AnimateBigGaspo() {
  // Outside the attic a big shout ends the queued hint, so UpdateHint falls silent.
  if (RoomsHandler::CurrentRoomName() != RoomsHandler::ATTIC) hintDisplayQueued_ = false;
  // Has to come before foodstate_ is reset below, as that picks the particles to stop.
  TurnOffFloatParticles();
  if (foodstate_ == FoodContainer::SODA && bubbleBurstParticles) bubbleBurstParticles->Play();
  Bus::Broadcast(Events::KillMusic);
  // Indexed by foodstate_, so the order must follow FoodType, with the plain big shout standing
  // for NONE.
  AnimateQueued* shouts[] = {chiliGaspoAnimator_.get(), plumGaspoAnimator_.get(), soapGaspoAnimator_.get(),
                             gaspoBigAnimator_.get()};
  Shout(shouts[foodstate_], [this] { AfterGaspo(afterBigGaspoAnimator_.get()); });
  // The food is spent: the next big shout is plain unless the ghost eats again.
  foodstate_ = FoodContainer::NONE;
}

void GhostContainer::AfterGaspo(AnimateQueued* pose) {
  AfterCloseGaspo();
  if (!RoomsHandler::isLowMemoryDevice) poses_.Play(pose, {this, &GhostContainer::AnimateIdle});
}

void GhostContainer::AfterBigScare() {
  UnlockInputs();
  AnimateIdle();
}

void GhostContainer::UpdateScareArea(Ref<SceneObject>) {
  if (!scareArea_)
    scareArea_ = std::make_unique<ContainsCBArea>(&Owner(), GetCBArea("GaspoArea"), "Victim", "ScareArea");
  scareArea_->UpdateAreas();
}

void GhostContainer::TellScareButton() {
  if (isInTheDark_ || !scareArea_ || !scareArea_->Contains())
    FarFromVictim();
  else if (IsVisible())
    CloseToVictimAndVisible();
  else
    CloseToVictimAndHidden();
}

void GhostContainer::AddScaredVictim(const std::string& name) {
  if (RoomsHandler::CurrentRoomName() == RoomsHandler::ATTIC) return;
  if (std::find(scaredVictims_.begin(), scaredVictims_.end(), name) == scaredVictims_.end())
    scaredVictims_.push_back(name);
}

// In the attic he still has to climb down outside.
void GhostContainer::AnimateSuccessOf(std::string) {
  if (RoomsHandler::CurrentRoomName() != RoomsHandler::ATTIC) AnimateSuccess();
}
void GhostContainer::AnimateSuccess() {
  if (movement_ && !poses_.IsBusy())
    poses_.Play(successAnimator_.get(), {this, &GhostContainer::AnimateIdle});
}

// --- Seen

void GhostContainer::CheckVisibleWhenSpotted() {
  if (!IsVisible() || isGaspoing_ || transitioning || eating_) return;
  if (listening_) return;  // the room would stay dark after the close-up
  // He who sees it says so in each frame, until the greeting has begun.
  if (!movement_->movementAllowed) return;
  poses_.Play(spottedAnimator_.get(), {this, &GhostContainer::AnimateIdle});
  Bus::Broadcast(Events::GhostSpotted);
  CancelTouch();
  LockInputs();
  VirtualTouch::inputBusy = true;
  // Doubles as the mark that the greeting has begun: until MoveOutOfGreetPos sets it back, the
  // test above ends each further call.
  movement_->movementAllowed = false;
}

void GhostContainer::GetSpotted(Ref<SceneObject> spot, float) {
  if (!movement_ || !spot) return;
  depth_->ForceToAbsoluteFront();
  MoveTo(spot->Position().XY(), 10);
}
void GhostContainer::MoveToPostSpotPosition(Ref<SceneObject> point, float delay) {
  if (movement_) StartRoutine(MoveOutOfGreetPos(point, delay));
}
Routine GhostContainer::MoveOutOfGreetPos(Ref<SceneObject> point, float delay) {
  // With a delay of 4 the ghost leaves after 3 seconds and obeys the finger again at once;
  // AfterSpotted follows afterSpotDisableButtonDelay later, 2 seconds by default.
  co_await Seconds(0.75f * delay);
  // Without a point the ghost stays where it is, but the input comes back all the same.
  if (point) MoveTo(ClampPositionInScreen(point->Position().XY()), moveOutOfGreetSpeed);
  movement_->movementAllowed = true;
  UnlockInputs();
  VirtualTouch::inputBusy = false;
  co_await Seconds(afterSpotDisableButtonDelay);
  Bus::Broadcast(Events::AfterSpotted);
  StopForcingDepth();
}

// --- Hints

void GhostContainer::QueueHintDisplay(bool displayedBefore) {
  hintDisplayQueued_ = true;
  displayedHelp_ |= displayedBefore;
  if (displayedBefore && IsVisible()) return;  // later, when it disappears
  Bus::Broadcast(Events::DisplayHint);
}

void GhostContainer::UpdateHint() {
  bool visible = IsVisible();
  // Sends only on a change: going from seen to unseen shows the hint once, and the next unseen
  // frames send nothing.
  if (hintDisplayQueued_ && displayedHelp_ && visible != wasVisibleLastFrame_)
    Bus::Broadcast(visible ? Events::HideHint : Events::DisplayHint);
  // Kept up to date without a hint too, so that one queued later doesn't act on an old value.
  wasVisibleLastFrame_ = visible;
}

// --- Food

bool GhostContainer::IsEatReady() const {
  return movement_ && !poses_.IsShowing(gaspoMediumAnimator_) && !hidden_ && !transitioning && !listening_;
}

void GhostContainer::OpenMouth() {
  if (hidden_ || !movement_) return;
  // The medium shout runs to its end first; the mouth opens in place of what would have followed.
  if (poses_.IsShowing(gaspoMediumAnimator_)) return poses_.SetNext({this, &GhostContainer::OpenMouth});
  if (isGaspoing_) AfterCloseGaspo();  // this comes in place of the shout's end
  poses_.Play(openMouthAnimatorStart_.get(), {this, &GhostContainer::KeepMouthOpen});
}
void GhostContainer::KeepMouthOpen() {
  if (hidden_) return;
  if (openMouthAudioSource && !openMouthAudioSource->IsPlaying()) openMouthAudioSource->Play();
  // Books itself again at the end of each loop, until CloseMouth stops poses_ or the ghost hides.
  poses_.Play(openMouthAnimatorLoop_.get(), {this, &GhostContainer::KeepMouthOpen});
}
void GhostContainer::CloseMouth() {
  if (!HasOpenMouth()) return;
  // AnimateIdle returns while poses_ is busy, so the mouth pose must stop first.
  poses_.Stop();
  AnimateIdle();
}

void GhostContainer::OnEatingStart() {
  if (!movement_) return;
  isFed_ = true;
  CancelTouch();
  LockInputs();
  // Also keeps CheckVisibleWhenSpotted from acting while the food flies in; PostEat allows
  // movement again.
  movement_->movementAllowed = false;
}

void GhostContainer::Eat(FoodContainer::FoodType food) {
  if (!movement_ || poses_.IsShowing(gaspoMediumAnimator_)) {
    // Swallowed in the middle of a shout: nothing comes of it, and the ghost is free again.
    if (movement_) PostEat();
    return;
  }
  eating_ = true;
  if (isGaspoing_) AfterCloseGaspo();
  Bus::Broadcast(Events::OmNomNom);
  if (zoom_) zoom_->ZoomOnEat();
  // Runs with the old foodstate_ still set: chili followed by soda stops the chili particles here
  // and starts the soap ones below.
  TurnOffFloatParticles();
  foodstate_ = food;
  AnimateQueued* meals[] = {eatChiliAnimator_.get(), eatPlumAnimator_.get(), eatSodaAnimator_.get(), nullptr};
  // A plum's puff waits for Fart.
  if (food != FoodContainer::PLUM) TurnOnFloatParticles();
  poses_.Play(meals[food], {this, &GhostContainer::PostEat});
}

void GhostContainer::PostEat() {
  isFed_ = eating_ = false;
  movement_->movementAllowed = true;
  UnlockInputs();
  if (zoom_) zoom_->Reset();
  AnimateIdle();
}

const GhostContainer::Systems* GhostContainer::PowerUpParticles() const {
  const Systems* systems[] = {&chiliFloatParticles, &plumFloatParticles, &soapFloatParticles, nullptr};
  return systems[foodstate_];
}

void GhostContainer::TurnOnFloatParticles() {
  if (!PowerUpParticles()) return;
  for (const Ref<ParticleSystem>& system : *PowerUpParticles()) {
    if (!system) continue;
    system->Owner().SetActive(true);
    for (const Ref<Renderer>& renderer : system->Owner().GetAllBelow<Renderer>()) renderer->SetEnabled(true);
    system->Stop();
    system->Play();
  }
}
void GhostContainer::TurnOffFloatParticles() {
  if (!PowerUpParticles()) return;
  for (const Ref<ParticleSystem>& system : *PowerUpParticles())
    if (system) {
      system->Stop();
      system->Clear();
      system->Owner().SetActive(false);
    }
}
void GhostContainer::TurnOnFloatParticlesAfterFade(bool black) {
  // PreSwitchRoom stopped the particles but left foodstate_ alone, so they can return once the
  // black lifts.
  if (!black) TurnOnFloatParticles();
}

// --- Somebody is at the door

void GhostContainer::ListenAtDoor() {
  if (!movement_) return;
  listening_ = true;
  CancelTouch();
  // The target is its own place, which ends a flight under way.
  MoveTo(Owner().Position().XY(), moveSpeed);
  // Shown for the close-up even in hiding; hidden_ stays true, so ResetListenDelayed knows to
  // switch the pictures off again.
  SetRenderers(true);
  if (zoom_) zoom_->ZoomOnListen();
  poses_.Play(listenAnimator_.get(), {this, &GhostContainer::BroadcastSpawn});
}

void GhostContainer::BroadcastSpawn() {
  if (powerUpAudioSource && !creakingDoorClips.empty())
    powerUpAudioSource->PlayOneShot(
        creakingDoorClips[static_cast<size_t>(Random::Range(0, static_cast<int>(creakingDoorClips.size())))]);
  // The listening pose is over, but the ghost has to hold still: busy keeps AnimateIdle out until
  // the end pose plays.
  poses_.SetBusy(true);
  Bus::Broadcast(Events::DoAutoSpawn);
}

void GhostContainer::ResetListen() {
  if (listening_) StartRoutine(ResetListenDelayed());
}
Routine GhostContainer::ResetListenDelayed() {
  co_await Seconds(1);
  listening_ = false;
  if (hidden_) SetRenderers(false);
  if (zoom_) zoom_->Reset();
  poses_.Play(listenEndAnimator_.get(), {this, &GhostContainer::AnimateIdle});
}

}  // namespace Hushwick
