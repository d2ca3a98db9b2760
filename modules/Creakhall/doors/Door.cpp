/*
 * Moves what opens and shuts: hinged and sliding doors, lift halves and doors that load a level,
 * with their squeak and sign. OpenCloseInteractible turns touches into currentOpenT_, from 0 shut
 * to 1 open, and its Tick smooths that into smoothedOpenT_. Derived classes run that Tick first,
 * then place their parts and set visualOpenAmount_. Hinged and lift doors also compare
 * currentOpenT_ with the last frame to choose sounds. Door reports its speed to the shared
 * DoorSqueaking, which sets the volumes late in the frame.
 */
#include "modules/Creakhall/doors/Door.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

bool IsTouched(const Collider3D& collider, const STTouch& touch) {
  RaycastHit3D hit;
  return collider.IsActiveAndEnabled() && collider.Raycast(touch.ToRay(), 100, hit);
}

// Null entries are skipped, and an empty list counts as not touched.
bool IsTouched(const std::vector<Ref<Collider3D>>& colliders, const STTouch& touch) {
  return std::ranges::any_of(colliders,
                             [&](const Ref<Collider3D>& one) { return one && IsTouched(*one, touch); });
}

// --- What all have in common

void OpenCloseInteractible::Fields(FieldVisitor& f) {
  f("interactionColliders", interactionColliders), f("openingTime", openingTime);
  f("openingCurve", openingCurve);
  f("canBeDragged", canBeDragged), f("dragMinMax", dragMinMax), f("invertDrag", invertDrag);
}

void OpenCloseInteractible::Setup() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &OpenCloseInteractible::OnTouch},
                                            STTouchPriority::CORRIDOR_DOOR);
}

// Pushes the ends a little outside 0 to 1: 0.9995 comes back as 1.001, and 0 as -0.001. The result
// is stored as well, so calling this changes the state.
float OpenCloseInteractible::GetOpenAmount() {
  if (visualOpenAmount_ < 0.001f) visualOpenAmount_ = -0.001f;
  if (visualOpenAmount_ > 0.999f) visualOpenAmount_ = 1.001f;
  return visualOpenAmount_;
}

// The gap between the smoothed amount and currentOpenT_, per second, not a difference between two
// frames. Gives 0 while time stands still, where the division would fail.
float OpenCloseInteractible::GetSpeed() const {
  return Time::DeltaTime() > 0 ? (std::abs(smoothedOpenT_) - std::abs(currentOpenT_)) / Time::DeltaTime() : 0;
}

void OpenCloseInteractible::LetGo() {
  touch_ = nullptr;
  playerTouchCollider_ = playerDragging_ = false;
}

// playerDidDrag_ must be cleared, or Tick would stay in its after-drag branch and not follow the
// new wish.
void OpenCloseInteractible::Want(bool open) {
  playerWantsOpen_ = open;
  playerDidDrag_ = false;
}

void OpenCloseInteractible::OnTouch(const Toolkit::TouchList& touches) {
  if (LevelManager::Instance()->IsTransitioning()) return;
  if (touch_) return touch_->Ended() ? OnTouchEnd(*touch_) : OnTouchUpdate(*touch_);
  for (STTouch* touch : touches)
    if (!touch->Used && touch->State == STTouchState::Press && IsInterestedInTouch(*touch))
      OnTouchStart(*touch);
}

void OpenCloseInteractible::OnTouchStart(STTouch& touch) {
  if (LevelManager::Instance()->IsLoadingScene()) return;
  touch.Used = true;
  touch_ = &touch;
  slamSlideValue_ = 0;
  initTouchPosition_ = touch.Position;
  // The drag starts where the door stands, within its limits, so the door does not jump to the
  // finger.
  dragOpenT_ = smoothedDragOpenT_ = Clamp(currentOpenT_, dragMinMax.x, dragMinMax.y);
}

// Of the last frame, in shares of the screen; above 0 it opens.
float OpenCloseInteractible::DragStep(const STTouch& touch) const {
  return Utils::ScreenShare(touch.Position - touch.PrevPosition).y * (invertDrag ? -1 : 1);
}

// True when the finger wants to do something else.
bool OpenCloseInteractible::Drag(const STTouch& touch, Vector2 way) {
  dragOpenT_ = Clamp(dragOpenT_ + 1.2f * DragStep(touch), dragMinMax.x, dragMinMax.y);
  const bool atEnd = currentOpenT_ <= dragMinMax.x || currentOpenT_ >= dragMinMax.y;
  // More than 0.12 sideways ends the drag. Up or down, it takes a door at its limit and a finger
  // more than 0.1 from where it started.
  if (way.x <= 0.12f && !(atEnd && way.y > 0.1f)) return false;
  if (atEnd) playerWantsOpen_ = currentOpenT_ >= dragMinMax.y;
  return true;
}

void OpenCloseInteractible::OnTouchUpdate(STTouch& touch) {
  if (LevelManager::Instance()->IsLoadingScene()) {
    playerDidDrag_ = false;
    return LetGo();
  }
  playerTouchCollider_ = true;
  Vector2 way = Utils::ScreenShare(initTouchPosition_ - touch.Position);
  way = {std::abs(way.x), std::abs(way.y)};
  // Up and down is tested first. A move of 0.06 both ways is a drag, if the door allows one, and
  // then needs over 0.12 sideways to become a walk; 0.02 down and 0.06 sideways is a walk at once.
  if (canBeDragged && way.y > 0.05f) playerDragging_ = true;
  // GiveWay shifts the door under a resting finger, so the drag's start is kept level with it.
  if (!playerDragging_) dragOpenT_ = smoothedDragOpenT_ = currentOpenT_;
  if (!(playerDragging_ ? Drag(touch, way) : way.x > 0.05f)) return;
  WalkWith(touch);
  LetGo();
  playerDidDrag_ = false;
}

void OpenCloseInteractible::OnTouchEnd(STTouch& touch) {
  playerDidDrag_ = playerDragging_;
  slamSlideValue_ = playerDragging_ ? DragStep(touch) : 0;
  if (playerDragging_) currentOpenT_ = dragOpenT_;
  // A finger lifted off the door leaves the wish alone. A tap flips it. After a drag the last step
  // counts too: 0.45 and a step of 0.08 make 0.53, so open.
  if (IsInterestedInTouch(touch))
    playerWantsOpen_ = playerDragging_ ? currentOpenT_ + slamSlideValue_ > 0.5f : !playerWantsOpen_;
  dragOpenT_ = smoothedDragOpenT_ = 0;
  LetGo();
}

// Under a finger that rests on it, an open one comes a little back, and a shut one opens by a gap: at once,
// since what is seen follows smoothly.
void OpenCloseInteractible::GiveWay() {
  currentOpenT_ = playerWantsOpen_ ? std::min(currentOpenT_, 0.85f) : std::max(currentOpenT_, 0.15f);
}

// One thing moves the door per frame, in this order: the wait, a drag, a resting finger, the slide
// after a drag, and last the free run to the wished end. During the wait even the smoothing rests.
// openingTime must be above 0.
void OpenCloseInteractible::Tick() {
  const float seconds = Time::DeltaTime(), step = seconds / openingTime;
  if (waitBeforeClose_ > 0) {
    waitBeforeClose_ -= seconds;
    return;
  }
  if (playerDragging_) {
    smoothedDragOpenT_ = MoveTowards(smoothedDragOpenT_, dragOpenT_, 2 * seconds);
    currentOpenT_ = smoothedDragOpenT_;
  } else if (playerTouchCollider_) {
    GiveWay();
  } else if (playerDidDrag_) {
    // A dragged door is not pulled to an end: it slides on by slamSlideValue_ once a frame and
    // stays where that runs out. A value of 0.02 takes 0.2 seconds to fade.
    currentOpenT_ = Clamp(currentOpenT_ + slamSlideValue_, dragMinMax.x, dragMinMax.y);
    slamSlideValue_ = MoveTowards(slamSlideValue_, 0, 0.1f * seconds);
  } else {
    currentOpenT_ = Clamp01(currentOpenT_ + (playerWantsOpen_ ? step : -step));
  }
  // At 0.02 seconds this closes 0.32 of the gap. Clamp01 keeps a frame longer than 1/16 second
  // from overshooting.
  smoothedOpenT_ += (currentOpenT_ - smoothedOpenT_) * Clamp01(16 * seconds);
  if (std::abs(currentOpenT_ - smoothedOpenT_) < 1e-4f) smoothedOpenT_ = currentOpenT_;
}

void DoorBase::Fields(FieldVisitor& f) {
  OpenCloseInteractible::Fields(f);
  f("connectedLevelLoader", connectedLevelLoader), f("doorType", doorType);
  f("firstStepMoveDirection", firstStepMoveDirection);
}

// --- On a hinge

void Door::Fields(FieldVisitor& f) {
  DoorBase::Fields(f);
  f("hingeTransform", hingeTransform), f("maxOpenAngle", maxOpenAngle), f("hingeAxis", hingeAxis);
}

// The rotation found in the scene counts as shut, and TurnHinge builds on it.
void Door::OnCreate() { hingeInitRot_ = hingeTransform->LocalRotation(); }

void Door::TurnHinge() {
  currentOpenAngle_ = CurvedOpenAmount() * maxOpenAngle;
  hingeTransform->SetLocalRotation(hingeInitRot_ * Quaternion::AngleAxis(currentOpenAngle_, hingeAxis));
}

void Door::Tick() {
  DoorBase::Tick();
  if (LevelManager::Instance()->IsLoadingScene()) return;
  TurnHinge();
  velocity_ = currentOpenT_ - lastDoorPosition_;
  if (velocity_ != 0) MakeSounds();
  lastDoorPosition_ = currentOpenT_;
  visualOpenAmount_ = currentOpenAngle_ / maxOpenAngle;
}

void Door::MakeSounds() {
  const bool isFridge = doorType == DoorType::FRIDGEDOOR;
  // The flag is exchanged last, so it is set just when the sound is due: once per opening, and in
  // the lower half.
  if (velocity_ > 0 && currentOpenT_ < 0.5f && !std::exchange(hasPlayedOpen_, true))
    AudioManager::PlayEffect(
        isFridge ? Sound(&KitchenCorridorAudioHub::fridgeOpen) : Sound(&AudioHub::doorOpenInit),
        touch_.Get());
  // Clamp01 in the base Tick lets the value reach exactly 0. A door whose opening was not sounded
  // shuts silently.
  if (currentOpenT_ == 0 && std::exchange(hasPlayedOpen_, false))
    AudioManager::PlayEffect(
        isFridge ? Sound(&KitchenCorridorAudioHub::fridgeClose) : Sound(&AudioHub::doorClose),
        Owner().Position());
  if (isFridge) return;
  if (const Ref<DoorSqueaking>& squeaking = DoorSqueaking::Instance())
    squeaking->SqueakUpdate(velocity_, currentOpenT_);
}

// Shows the door open and lets it fall shut after the wait. The amounts are set alike so that the
// next Tick sees no jump in velocity_, and hasPlayedOpen_ is set so that the closing is still
// heard.
void Door::SetAsOpenAndClose(float openAmount, float waitBeforeClose) {
  currentOpenT_ = smoothedOpenT_ = lastDoorPosition_ = openAmount;
  TurnHinge();
  Want(false);
  hasPlayedOpen_ = true;
  waitBeforeClose_ = waitBeforeClose;
  if (const Ref<DoorSqueaking>& squeaking = DoorSqueaking::Instance()) squeaking->SqueakReset();
}

// --- Sliding

void SlidingDoor::Fields(FieldVisitor& f) {
  OpenCloseInteractible::Fields(f);
  f("slidingTransform", slidingTransform), f("slideMax", slideMax), f("slideDirection", slideDirection);
}

void SlidingDoor::OnCreate() { initLocalPosition_ = slidingTransform->LocalPosition(); }

void SlidingDoor::Tick() {
  OpenCloseInteractible::Tick();
  visualOpenAmount_ = CurvedOpenAmount();
  slidingTransform->SetLocalPosition(initLocalPosition_ + slideDirection * (visualOpenAmount_ * slideMax));
}

void ElevatorDoor::Fields(FieldVisitor& f) {
  DoorBase::Fields(f);
  f("leftDoorTransform", leftDoorTransform), f("rightDoorTransform", rightDoorTransform);
  f("doorPivot", doorPivot), f("slideMax", slideMax);
  f("slideDistance", slideDistance);
}

void ElevatorDoor::OnCreate() {
  initLocalPositionLeft_ = leftDoorTransform->LocalPosition();
  initLocalPositionRight_ = rightDoorTransform->LocalPosition();
  if (!doorPivot) return;
  Owner().SetParent(doorPivot.Get());
  Owner().SetLocalPosition({});
}

void ElevatorDoor::SetHalves(const Vector3& left, const Vector3& right) {
  leftDoorTransform->SetLocalPosition(initLocalPositionLeft_ + left);
  rightDoorTransform->SetLocalPosition(initLocalPositionRight_ + right);
}

void ElevatorDoor::Tick() {
  DoorBase::Tick();
  visualOpenAmount_ = CurvedOpenAmount();
  // The halves part equally: an amount of 0.5, a slideMax of 1 and a slideDistance of 0.8 move
  // each by 0.4.
  const Vector3 way(visualOpenAmount_ * slideMax * slideDistance, 0, 0);
  SetHalves(way, -way);
  if (currentOpenT_ != lastDoorPosition_ && !touch_) MakeSounds();
  lastDoorPosition_ = currentOpenT_;
}

// Unlike at a hinged door, the closing is heard when it begins, not when the door is shut.
// hasPlayedOpen_ makes the two sounds take turns.
void ElevatorDoor::MakeSounds() {
  const bool inLobby = LevelManager::GetCurrentLevelType() == LevelType::Hub;
  if (currentOpenT_ < 0.5f && currentOpenT_ > lastDoorPosition_ && !hasPlayedOpen_) {
    hasPlayedOpen_ = true;
    AudioManager::PlayEffect(
        Sound(inLobby ? &AudioHub::elevatorDoorOpen : &AudioHub::elevatorDoorOpenInElevator),
        Owner().Position());
  } else if (currentOpenT_ < lastDoorPosition_ && hasPlayedOpen_) {
    hasPlayedOpen_ = false;
    AudioManager::PlayEffect(
        Sound(inLobby ? &AudioHub::elevatorDoorClose : &AudioHub::elevatorDoorCloseInElevator),
        Owner().Position());
  }
}

// The wait is ignored here, and the halves take their new place in the next Tick.
void ElevatorDoor::SetAsOpenAndClose(float openAmount, float) {
  currentOpenT_ = smoothedOpenT_ = openAmount;
  Want(false);
  hasPlayedOpen_ = true;
}

// --- Leading on

void LevelLoadDoorOnOpen::OnTouchStart(STTouch& touch) {
  if (!isOpening_) Door::OnTouchStart(touch);
}

void LevelLoadDoorOnOpen::OnTouchUpdate(STTouch& touch) {
  if (isOpening_) return;
  Door::OnTouchUpdate(touch);
  // visualOpenAmount_ comes from the last Tick. Once isOpening_ is set, further touches are
  // ignored, so the level is loaded one time.
  if (visualOpenAmount_ > 0.8f) {
    isOpening_ = true;
    LoadLevel();
  }
}

void LevelLoadDoorOnOpen::OnTouchEnd(STTouch& touch) {
  const bool tapped = touch.Tapped();
  Door::OnTouchEnd(touch);
  if (isOpening_) return;
  // This limit is lower than the base's 0.5: let go at 0.3 without a throw, the base wishes the
  // door shut, but here the level loads and Open is called.
  if (visualOpenAmount_ <= 0.2f && !tapped) return Close();
  isOpening_ = true;
  LoadLevel();
  Open();
}

void LevelLoadDoorOnOpen::LoadLevel() { connectedLevelLoader->LoadLevel(); }

// --- The squeak

void DoorSqueaking::Fields(FieldVisitor& f) {
  f("maxVolume", maxVolume), f("velocityVolume", velocityVolume);
  f("volumeMultiplierOverOpenT", volumeMultiplierOverOpenT);
  f("doorOpenAmountRemap", doorOpenAmountRemap), f("randomPitch", randomPitch);
}

void DoorSqueaking::OnStart() {
  Ref<AudioHub> hub = HubOf<AudioHub>();
  for (Ref<AudioSource>* source : {&opening_, &closing_}) {
    *source = Owner().Add<AudioSource>();
    (*source)->SetPlayOnStart(false);
    if (hub) (*source)->SetClip(source == &opening_ ? hub->doorSqueakOpenClip : hub->doorSqueakCloseClip);
  }
}

void DoorSqueaking::Start(AudioSource& source, float from) {
  if (source.IsPlaying() || !source.Clip()) return;
  source.SetPitch(Utils::Range(randomPitch));
  source.Play();
  // Starts inside the clip to match the door's place: from 0.5 at a pitch of 1.2 begins a clip of
  // 2 seconds at 1.2 seconds. The limit of 0.9 leaves some sound to play.
  source.SetTime(Clamp(from * source.Pitch(), 0.0f, 0.9f) * source.Clip()->Length());
}

// Two doors may move at once: the faster one is heard.
void DoorSqueaking::SqueakUpdate(float velocity, float doorOpenAmount) {
  constexpr float kClearlyFaster = 1.2f;
  // The first report in a frame passes, as the stored speed is 0 by then. After 0.010, a door with
  // 0.011 is left out and one with 0.013 takes over.
  if (std::abs(velocity) < kClearlyFaster * std::abs(currentVelocity_)) return;
  doorOpenAmount_ = Utils::RemapClamped(doorOpenAmount, doorOpenAmountRemap, {0, 1});
  currentVelocity_ = velocity;
}

void DoorSqueaking::Squeak() {
  const bool opens = currentVelocity_ > 0;
  // When the direction changes, the smoothed speed takes the new sign at once, or the new sound
  // would stay silent until it had crossed 0.
  if (smoothVelocity_ * currentVelocity_ < 0) smoothVelocity_ = currentVelocity_;
  Start(opens ? *opening_ : *closing_, opens ? doorOpenAmount_ : 1 - doorOpenAmount_);
  (opens ? closing_ : opening_)->Stop();
}

void DoorSqueaking::SqueakReset() {
  // The sources are null until OnStart has run, hence the check.
  for (const Ref<AudioSource>& source : {opening_, closing_})
    if (source) source->Stop();
  currentVelocity_ = smoothVelocity_ = doorOpenAmount_ = 0;
}

// A speed that nobody told in this frame belongs to a door that stands still.
void DoorSqueaking::OnLateFrame() {
  if (currentVelocity_ != 0) Squeak();
  // Taking the speed out leaves 0 for the next frame, so without a new report the volume fades
  // instead of breaking off.
  smoothVelocity_ = Lerp(smoothVelocity_, std::exchange(currentVelocity_, 0), 12 * Time::DeltaTime());
  const float loudness = volumeMultiplierOverOpenT(doorOpenAmount_);
  // One signed speed feeds both sources: above 0 the opening one is heard, below 0 the closing
  // one.
  opening_->SetVolume(loudness * Clamp(smoothVelocity_ * velocityVolume, 0.0f, maxVolume));
  closing_->SetVolume(loudness * Clamp(-smoothVelocity_ * velocityVolume, 0.0f, maxVolume));
}

// --- The sign

void DoorSign::Fields(FieldVisitor& f) {
  f("doorRef", doorRef), f("shadowRef", shadowRef), f("rotationAxis", rotationAxis);
  f("pendulumSpeed", pendulumSpeed);
  f("directionMultiplier", directionMultiplier), f("dampening", dampening), f("maxVelocity", maxVelocity);
}

void DoorSign::Setup() {
  initLocalRot_ = Owner().LocalRotation();
  if (shadowRef) initShadowLocalRot_ = shadowRef->LocalRotation();
  doorIsClosed_ = doorRef->IsClosed();
}

// Adds the size of the speed, whatever its direction; maxVelocity keeps repeated pushes from
// piling up.
void DoorSign::Kick(float velocity) {
  vel_ += std::abs(velocity);
  if (std::exchange(doorIsClosed_, doorRef->IsClosed()) != doorIsClosed_) vel_ *= 2;
  vel_ = Clamp(vel_, -maxVelocity, maxVelocity);
}

void DoorSign::Tick() {
  const float velocity = doorRef->GetVelocity(), seconds = Time::DeltaTime();
  // When the door turns round, the sine starts from 0 again.
  if (velocity * prevDoorVelocity_ < 0) timeOnDoorOpenDiff_ = Time::Now();
  if (!Approximately(velocity, prevDoorVelocity_)) Kick(velocity);
  prevDoorVelocity_ = velocity;
  // vel_ is the width of the swing, not a speed: the sine gives the rhythm, and dampening lets
  // vel_ run down to 0.
  const float swing = directionMultiplier * vel_ *
                      std::sin(static_cast<float>(timeOnDoorOpenDiff_ - Time::Now()) * pendulumSpeed);
  currentRotationAngle_ = Lerp(currentRotationAngle_, swing, 10 * seconds);
  vel_ = Lerp(vel_, 0, dampening * seconds);
  Owner().SetLocalRotation(initLocalRot_ * Quaternion::AngleAxis(currentRotationAngle_, rotationAxis));
  if (shadowRef) shadowRef->SetLocalRotation(initShadowLocalRot_ * Owner().LocalRotation());
}

void MaskValueConnection::Fields(FieldVisitor& f) {
  f("openCloseInteractible", openCloseInteractible), f("maskName", maskName);
  f("openAmountMultiplier", openAmountMultiplier);
}

// The ends lie slightly outside the range: fully open with a multiplier of 2 writes 2.002.
void MaskValueConnection::Tick() {
  Get<MeshRenderer>()->OwnMaterial().SetFloat(maskName,
                                              openCloseInteractible->GetOpenAmount() * openAmountMultiplier);
}

}  // namespace Creakhall
