/*
 * Carries a thing to a mouth, shrinks it by bites and makes it vanish. StartConsumptionRitual
 * starts the raising clock, LateTick then moves the clocks, changes state and sets position, pose
 * and mesh from them, StopConsumptionRitual begins the vanishing and Reset restores the resting
 * pose and mesh. A negative clock is one that is not running. Travellers' eating follows time,
 * while for the child BiteByHand sets the eating clock from touches, and the later steps read it
 * in much the same way.
 */
#include "modules/Creakhall/topfloor/ConsumableEndSequence.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Creakhall {

void TopFloorConsumableEndSequence::Fields(FieldVisitor& f) {
  f("graphicsPivot", graphicsPivot), f("eyesPivot", eyesPivot);
  f("travellersStartGoingUpDelay", travellersStartGoingUpDelay);
  f("travellersStartEatingDelay", travellersStartEatingDelay);
  f("raiseUpCurve", raiseUpCurve), f("raiseRotationLerpCurve", raiseRotationLerpCurve);
  f("idlingOffsetCurve", idlingOffsetCurve), f("idlingRotationCurve", idlingRotationCurve);
  eating_.Fields(f);
  f("overrideEatingCurvesForTravellers", overrideEatingCurvesForTravellers);
  f("eatingOverallScaleCurve", eatingOverallScaleCurve), f("magicObjectType", magicObjectType);
  f("eatingParticlesOffset", eatingParticlesOffset), f("eatingMeshFilter", eatingMeshFilter);
  f("eatingMeshChangeInfos", eatingMeshChangeInfos), f("playerDrivenEatingCurve", playerDrivenEatingCurve);
  f("eatingSteps", eatingSteps), f("disappearScaleCurve", disappearScaleCurve);
  f("eatingPlayerSoundFx", eatingPlayerSoundFx), f("eatingTravellerSoundFx", eatingTravellerSoundFx);
  f("disappearSoundFx", disappearSoundFx), f("triggerEatingParticlesTime", triggerEatingParticlesTime);
  f("triggerSoundAtStart", triggerSoundAtStart);
}

void TopFloorConsumableEndSequence::Setup() {
  collider_ = trans->Get<Collider3D>();
  // Reset returns to this pose and PoseGraphics adds to it, so it has to be read before anything
  // moves the pivot.
  restPosition_ = graphicsPivot->LocalPosition();
  restRotation_ = graphicsPivot->LocalRotation();
  restScale_ = graphicsPivot->LocalScale();
  eyesPivotOriginalPosition_ = eyesPivot->LocalPosition();
  eatingRandomDelay_ = Random::Range(0.0f, 0.1f);
  eatingSpeed_ = Random::Range(0.85f, 1.15f);
  if (eatingMeshFilter) originalEatingMesh_ = eatingMeshFilter->SharedMesh();
  eatingParticles_ = TopFloor::Here().particlesHub->GetEatingParticles(magicObjectType);
}

// The eating, idling and vanishing clocks are not touched here, so a Reset must come between two
// rituals. It is also what takes the touch delegate off again after an interactive one.
void TopFloorConsumableEndSequence::StartConsumptionRitual(SceneObject& eatingPivot, bool autoConsume) {
  eatingPivot_ = &eatingPivot;
  state_ = State::GoingUp;
  raiseAnimationTime_ = 0;
  meshChangeIndex_ = 0;
  isInteractiveEating_ = !autoConsume;
  startPosition_ = trans->Position();
  startRotation_ = trans->Rotation();
  currentEatingStep_ = -1;
  hasEaten_ = false;
  eyesPivot->SetLocalPosition(eyesPivotOriginalPosition_);
  if (isInteractiveEating_)
    RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorConsumableEndSequence::OnTouch},
                                              STTouchPriority::PLAYER + 10);
}

void TopFloorConsumableEndSequence::StopConsumptionRitual() {
  state_ = State::Disappearing;
  startDisappearDelay_ = Random::Range(0.0f, 0.2f);
  disappearSpeed_ = Random::Range(0.9f, 1.1f);
  if (eatingParticles_) eatingParticles_->Stop();
}

void TopFloorConsumableEndSequence::Reset() {
  state_ = State::None;
  disappearAnimationTime_ = eatingAnimationTime_ = idlingAnimationTime_ = raiseAnimationTime_ =
      startDisappearDelay_ = kIdle;
  isReactingToTap_ = false;
  graphicsPivot->SetLocalPosition(restPosition_);
  graphicsPivot->SetLocalRotation(restRotation_);
  graphicsPivot->SetLocalScale(restScale_);
  graphicsPivot->SetActive(true);
  if (eatingMeshFilter) eatingMeshFilter->SetSharedMesh(originalEatingMesh_);
  touch_ = nullptr;
  // The flag also records that a delegate was added, so clearing it keeps a second Reset from
  // removing it twice.
  if (std::exchange(isInteractiveEating_, false) && RoradeVoriz::Instance())
    RoradeVoriz::Instance()->RemoveTouchDelegate({this, &TopFloorConsumableEndSequence::OnTouch});
}

// --- Fingers

bool TopFloorConsumableEndSequence::IsInterestedInTouch(const STTouch& touch) const {
  const Bounds bounds = collider_->GetBounds();
  // The distance is squared: a finger 0.8 away gives 0.64 and counts, one 1.2 away gives 1.44 and
  // does not.
  return bounds.SqrDistance(TouchAtZ(touch, bounds.center.z)) < 1;
}

void TopFloorConsumableEndSequence::OnTouch(const Toolkit::TouchList& touches) {
  if (touch_) {
    if (!touch_->Ended()) return;
    if (touch_->Tapped()) StartReaction();
    touch_ = nullptr;
    return;
  }
  STTouch* touch = RoradeVoriz::FilterTouch(touches, Toolkit::STTouchState::Press,
                                            [this](const STTouch& t) { return IsInterestedInTouch(t); });
  if (!touch) return;
  touch->Used = true;
  touch_ = touch;
  PlayEatingSound();
  StartReaction();
}

// A tap during a reaction is dropped. hasEaten_ is set at once, so IsEating reports the tap before
// the bite is finished; tapTimer_ ends the reaction when there are no eating steps.
void TopFloorConsumableEndSequence::StartReaction() {
  if (std::exchange(isReactingToTap_, true)) return;
  hasEaten_ = true;
  tapTimer_ = 1;
}

// --- Every frame

void TopFloorConsumableEndSequence::LateTick() {
  if (state_ == State::None) return;
  const float seconds = Time::DeltaTime();
  AdvanceClocks(seconds);
  // Travellers' rising time is negative during their delay: 0.1 seconds in, with a delay of 0.3,
  // it is -0.2.
  const float raised = raiseAnimationTime_ - (isInteractiveEating_ ? 0 : travellersStartGoingUpDelay);
  ChangeState(raised);
  bool bites = false;
  // Until half the rise is over a tap waits: with a rise of 1.4 seconds, one made at 0.3 starts
  // its bite after 0.7.
  if (isInteractiveEating_ && raiseAnimationTime_ > 0.5f * raiseUpCurve.Duration())
    bites = BiteByHand(seconds);
  RiseToMouth(raised);
  const float eaten = isInteractiveEating_ ? eatingAnimationTime_ : TravellersEatingTime();
  PoseGraphics(eaten);
  // Not joined with ||, which would skip the mesh change in the frame a bite is done.
  bites |= ChangeMesh(eaten);
  if (!bites) return;
  hasEaten_ = true;
  PlayEatingSound();
}

void TopFloorConsumableEndSequence::AdvanceClocks(float seconds) {
  for (float* clock : {&raiseAnimationTime_, &idlingAnimationTime_})
    if (*clock >= 0) *clock += seconds;
  if (eatingAnimationTime_ >= 0 && !isInteractiveEating_) eatingAnimationTime_ += seconds * eatingSpeed_;
  if (disappearAnimationTime_ >= 0) disappearAnimationTime_ += seconds * disappearSpeed_;
  // The frame that takes the delay below 0 gets past this once and starts the vanishing clock.
  // With 0.01 left and a frame of 0.016 the delay ends at -0.006, and the first test returns from
  // then on.
  if (startDisappearDelay_ < 0 || (startDisappearDelay_ -= seconds) >= 0) return;
  disappearAnimationTime_ = 0;
  if (isInteractiveEating_ && !IsLastMeshShown())
    AudioManager::PlayEffect(
        disappearSoundFx ? disappearSoundFx : Sound(&TopFloorAudioHub::eating_lastBiteEffect),
        trans->Position(), 1);
}

// The child's stays as it is: its bites say how far it is eaten.
void TopFloorConsumableEndSequence::ChangeState(float raised) {
  // The idle sway starts while the thing still rises, 0.28 seconds into a rise of 1.4.
  if (state_ == State::GoingUp && raised > 0.2f * raiseUpCurve.Duration()) {
    state_ = State::Idling;
    idlingAnimationTime_ = 0;
    if (isInteractiveEating_) eatingAnimationTime_ = 0;
  }
  if (!isInteractiveEating_ && state_ == State::Idling && raised > raiseUpCurve.Duration()) {
    state_ = State::Eating;
    eatingAnimationTime_ = 0;
    prevEatingTime_ = -1;
  }
}

// True when a step is done.
bool TopFloorConsumableEndSequence::BiteByHand(float seconds) {
  // A bite starts from the last step done. With steps at 0.2 and 0.4 and a curve that rises to
  // 0.22, the first bite passes 0.2 and the second, from 0.2 to 0.42, passes 0.4; a gap wider than
  // the curve's rise could never be bitten through.
  const float base = eatingSteps.empty() ? 0 : StepTime(currentEatingStep_);
  if (eatingSteps.empty() && tapTimer_ > 0 && (tapTimer_ -= seconds) <= 0) isReactingToTap_ = false;
  if (!touch_ && !isReactingToTap_) {
    playerDrivenEatingTime_ = 0;
    // Let go, it slides back to the last step: a sixth of the way in a frame of 1/60 second, and
    // the whole way once a frame lasts 0.1.
    eatingAnimationTime_ = Lerp(eatingAnimationTime_, base, Clamp01(10 * seconds));
    return false;
  }
  playerDrivenEatingTime_ = MoveTowards(playerDrivenEatingTime_, playerDrivenEatingCurve.Duration(), seconds);
  eatingAnimationTime_ = base + playerDrivenEatingCurve(playerDrivenEatingTime_);
  const int next = currentEatingStep_ + 1;
  if (next >= static_cast<int>(eatingSteps.size()) || eatingAnimationTime_ <= StepTime(next)) return false;
  currentEatingStep_ = next;
  // From 0 again, so a finger still held goes on to the next bite, and PlayEatingSound, which is
  // silent above 0, sounds for this one.
  playerDrivenEatingTime_ = 0;
  isReactingToTap_ = false;
  return true;
}

void TopFloorConsumableEndSequence::RiseToMouth(float raised) {
  // The mouth is read afresh each frame, so it may move. A share above 1 overshoots: at 1.05 a way
  // of 2 up becomes 2.1.
  const Vector3 share = raiseUpCurve.EvaluateXYX(raised), way = eatingPivot_->Position() - startPosition_;
  trans->SetPosition(startPosition_ + Vector3(way.x * share.x, way.y * share.y, way.z * share.z));
  trans->SetRotation(Slerp(startRotation_, eatingPivot_->Rotation(), raiseRotationLerpCurve(raised)));
}

// They also bite by the clock.
float TopFloorConsumableEndSequence::TravellersEatingTime() {
  const float eaten = eatingAnimationTime_ - (travellersStartEatingDelay + eatingRandomDelay_),
              before = std::exchange(prevEatingTime_, eaten);
  if (state_ != State::Eating) return eaten;
  if (before < 0 && eaten >= 0 && triggerSoundAtStart) PlayEatingSound();
  // A bite falls due when a whole multiple of the interval is passed: with 2, going from 1.9 to
  // 2.1 turns 0 into 1. The cast cuts towards 0, so going from -0.1 to 0.1 does not count. The
  // interval must not be 0.
  if (static_cast<int>(eaten / triggerEatingParticlesTime) !=
      static_cast<int>(before / triggerEatingParticlesTime)) {
    TriggerParticles();
    hasEaten_ = true;
  }
  return eaten;
}

void TopFloorConsumableEndSequence::PoseGraphics(float eaten) {
  const EatingCurves& curves =
      !isInteractiveEating_ && overrideEatingCurvesForTravellers.overrideTravellerEatingCurves
          ? overrideEatingCurvesForTravellers
          : eating_;
  const float bitten = std::max(0.0f, eaten);
  graphicsPivot->SetLocalPosition(restPosition_ + idlingOffsetCurve.Evaluate(idlingAnimationTime_) +
                                  curves.eatingOffsetCurve.Evaluate(bitten));
  graphicsPivot->SetLocalRotation(restRotation_ *
                                  Quaternion::Euler(idlingRotationCurve.Evaluate(idlingAnimationTime_)) *
                                  Quaternion::Euler(curves.eatingRotationCurve.Evaluate(bitten)));
  Vector3 scale = restScale_ + curves.eatingScaleCurve.Evaluate(bitten);
  if (disappearAnimationTime_ >= 0) scale += disappearScaleCurve.EvaluateXYX(disappearAnimationTime_);
  scale = scale * eatingOverallScaleCurve(bitten);
  // The vanishing curve is added, not multiplied: a height of 1 with -1 gives 0 and is hidden, but
  // 1.5 would stop at 0.5, so the curve has to suit the resting scale.
  if (scale.y < 0.01f) return graphicsPivot->SetActive(false);
  graphicsPivot->SetLocalScale(scale);
}

// True when there is less of it.
bool TopFloorConsumableEndSequence::ChangeMesh(float eaten) {
  if (!eatingMeshFilter || meshChangeIndex_ >= eatingMeshChangeInfos.size()) return false;
  const MeshChangeInfo& info = eatingMeshChangeInfos[meshChangeIndex_];
  // After the child's first bite currentEatingStep_ is 0 and meshChangeIndex_ still 0, which is
  // not 0 + 1, so the mesh changes at once and the two are level again.
  const bool byHand = isInteractiveEating_ && static_cast<int>(meshChangeIndex_) != currentEatingStep_ + 1;
  if (!byHand && eaten * 0.25f <= info.normalizedEatingTime) return false;
  const size_t last = eatingMeshChangeInfos.size() - 1;
  // The last entry hides the thing and its mesh is not used. Testing for it first also keeps a
  // list of one from dividing by 0 below.
  if (meshChangeIndex_ == last) {
    graphicsPivot->SetActive(false);
  } else {
    eatingMeshFilter->SetSharedMesh(info.mesh);
    const float sunk = Clamp01(static_cast<float>(meshChangeIndex_) / static_cast<float>(last));
    eyesPivot->SetLocalPosition(eyesPivotOriginalPosition_ - Vector3(0, sunk, 0));
  }
  ++meshChangeIndex_;
  return true;
}

// --- What a bite does

void TopFloorConsumableEndSequence::PlayEatingSound() {
  // Silent from StopConsumptionRitual on: the delay covers the time until the vanishing clock
  // runs.
  if (state_ == State::None || disappearAnimationTime_ >= 0 || startDisappearDelay_ >= 0) return;
  if (isInteractiveEating_ && playerDrivenEatingTime_ > 0) return;
  const AudioManager::Effect& own = isInteractiveEating_ ? eatingPlayerSoundFx : eatingTravellerSoundFx;
  AudioManager::PlayEffect(own ? own
                               : Sound(isInteractiveEating_ ? &TopFloorAudioHub::eating_playerEffect
                                                            : &TopFloorAudioHub::eating_travellerEffect),
                           trans->Position(), isInteractiveEating_ ? 1 : 0.5f);
  TriggerParticles();
}

void TopFloorConsumableEndSequence::TriggerParticles() {
  TopFloorParticlesHub::PlayAt(eatingParticles_,
                               eatingPivot_->Position() + eatingPivot_->Up() * eatingParticlesOffset);
}

}  // namespace Creakhall
