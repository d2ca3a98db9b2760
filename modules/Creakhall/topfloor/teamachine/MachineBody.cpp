/*
 * Moves the parts of the tea machine: its walk, its legs, the head that pours, and the ball that
 * the child pulls. Locomotion sets a speed, which sets the pace of the steps and of the body's
 * bobbing; each low point of that bobbing makes the ball hop. Tick methods advance clocks and set
 * base poses, and LateTick methods build on these, planting the feet and aiming the head once the
 * body has moved. The head then works out where the stream lands, and the ball's arrow points
 * there. Weights between 0 and 1 blend most states, so that changes don't jump.
 */
#include "modules/Creakhall/topfloor/teamachine/MachineBody.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"

using namespace engine;
using Fx = Creakhall::TopFloorTeaMachineSoundFx;

namespace Creakhall {

static Vector3 Flat(const Vector3& way) { return {way.x, 0, way.z}; }

// --- Walking

void TopFloorTeaMachineLocomotion::Fields(FieldVisitor& f) {
  f("toTargetFactor", toTargetFactor), f("speedDamp", speedDamp), f("maxSpeed", maxSpeed);
}

// The place at setup is both the goal to begin with and the centre of the leash that Tick keeps.
void TopFloorTeaMachineLocomotion::Setup() { originalPosition_ = target_ = trans->Position(); }

void TopFloorTeaMachineLocomotion::OnResetMagicObject() {
  canWalk_ = false;
  speed = 0;
  velocity_ = {};
  target_ = originalPosition_;
  trans->SetPosition(originalPosition_);
  trans->SetRotation({});
}

// Its face is on the side of -z. At home it looks at the child.
void TopFloorTeaMachineLocomotion::Face(const Vector3& way, float seconds) const {
  // Looking along the opposite way turns the -z side forwards: when it walks towards +x, its z
  // axis points to -x. At a speed of 0.1 or less it turns back to the front, wherever it stands.
  const Quaternion wanted = way.Length() > 0.1f ? Quaternion::LookRotation(-way) : Quaternion();
  trans->SetRotation(Slerp(trans->Rotation(), wanted, Clamp01(3 * seconds)));
}

void TopFloorTeaMachineLocomotion::Tick() {
  static constexpr float kLeash = 3, kLongestStep = 1 / 15.0f;
  if (!canWalk_) return;
  if (stopWalkingTimer_ > 0) {
    stopWalkingTimer_ -= Time::DeltaTime();
    return;
  }
  // A frame of half a second counts as 1/15, so the pull towards the target can't fling the
  // machine away after a stall.
  const float seconds = std::min(Time::DeltaTime(), kLongestStep);
  // Damping first, then a pull that grows with the distance to the target. The damping is cut at
  // 1, so by itself it can stop the machine but not reverse it.
  velocity_ = Flat(velocity_ * (1 - std::min(seconds * speedDamp, 1.0f)) +
                   (target_ - trans->Position()) * (seconds * toTargetFactor));
  if (velocity_.Length() > maxSpeed) velocity_ = velocity_.Normalized() * maxSpeed;
  speed = velocity_.Length();
  // The leash is measured from home and not from the target: whatever the target is, the machine
  // stays within 3 units of where it was set up.
  Vector3 away = trans->Position() + velocity_ * seconds - originalPosition_;
  if (away.Length() > kLeash) away = away.Normalized() * kLeash;
  trans->SetPosition(originalPosition_ + away);
  Face(velocity_, seconds);
}

// --- Legs

void TopFloorTeaMachineLegs::Fields(FieldVisitor& f) {
  f("floorPivot", floorPivot), f("legs", legs), f("unfoldScaleCurve", unfoldScaleCurve);
  f("unfoldRaiseOffsetCurve", unfoldRaiseOffsetCurve), f("legStepRaiseCurve", legStepRaiseCurve);
  f("legStepCurve", legStepCurve);
  f("legStepDurationBasedOnSpeedCurve", legStepDurationBasedOnSpeedCurve);
  f("legStepCooldownBasedOnSpeedCurve", legStepCooldownBasedOnSpeedCurve);
  f("bodyBobbingCurve", bodyBobbingCurve), f("bodyBobbingRotationCurve", bodyBobbingRotationCurve);
  f("bodyBobbingDurationBasedOnSpeedCurve", bodyBobbingDurationBasedOnSpeedCurve);
}

// Measures the leg in its pose at setup. The first child of the leg's transform is its foot, so
// there must be one. The distance between the two is the rest length by which IsOverstretched
// judges.
void TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::Setup(const SceneObject& machine) {
  legEnd_ = legTransform->Children().front();
  legPosition_ = legEnd_->Position();
  legDistance_ = Distance(legPosition_, legTransform->Position());
  legOriginalLocalPosition_ = machine.InverseTransformPoint(legPosition_);
}

bool TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::IsOverstretched() const {
  return Distance(legPosition_, legTransform->Position()) > 1.8f * legDistance_;
}

// Step reads the start again in every frame, so it has to be stored before the foot moves.
void TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::StartStep() {
  stepLeg_ = true;
  stepTime_ = 0;
  stepStartPosition_ = legPosition_;
}

// Carries the foot from where the step began to a little past its home, and returns true in the
// one call that ends the step. The goal is worked out anew each time because the machine walks on
// meanwhile.
bool TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::Step(const TopFloorTeaMachineLegs& legs, float seconds) {
  static constexpr float kNearest = 0.6f, kAhead = 0.25f;
  const auto& machine = *legs.magicObject;
  // The foot lands a quarter of the step beyond home, so the walking body takes longer to leave it
  // behind: from 0 with home at 1 it goes to 1.25.
  const Vector3 home = Home(machine.Owner()), ahead = home + (home - stepStartPosition_) * kAhead,
                middle = machine.Owner().Position();
  legPosition_ = Lerp(stepStartPosition_, ahead, legs.legStepCurve(std::min(stepTime_, 1.0f)));
  const Vector3 off = Flat(legPosition_ - middle);
  // A foot that would cross beneath the body is pushed out to 0.6 from its middle. Exactly at the
  // middle there is no direction to push in, so it is left there for that frame.
  if (off.Length() < kNearest && off.Length() > 0.00001f) legPosition_ = middle + off.Normalized() * kNearest;
  legPosition_.y = home.y + legs.legStepRaiseCurve(stepTime_);
  // Tested before the clock advances, so there is a last call with a time above 1, in which the
  // cut in the step curve puts the foot exactly at its goal.
  stepLeg_ = stepTime_ <= 1;
  stepTime_ += seconds / legs.legStepDurationBasedOnSpeedCurve(machine.locomotion.speed);
  return !stepLeg_;
}

void TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::CastShadow(bool unfolded) {
  // The pointer is forgotten once the shadow belongs to something else, so that another owner's
  // shadow isn't removed below.
  if (shadow_ && !shadow_->IsOf(*legEnd_)) shadow_ = nullptr;
  if (unfolded && !shadow_) {
    shadow_ = Toolkit::ShadowManager::DoShadowFor(*legEnd_, {0.7f, 0.01f, 0.7f});
    if (shadow_) shadow_->LockShadowPlane(TopFloor::ShadowPlane());
  } else if (!unfolded && shadow_) {
    shadow_->DestroyWithAnimation();
    shadow_ = nullptr;
  }
}

void TopFloorTeaMachineLegs::Setup() {
  floorPivotOriginalLocalPosition_ = floorPivot->LocalPosition();
  for (TopFloorTeaMachineLeg& leg : legs) leg.Setup(*trans);
}

void TopFloorTeaMachineLegs::OnResetMagicObject() {
  areLegsUnfolded_ = false;
  unfoldLegsAnimationTime_ = 0;
  for (TopFloorTeaMachineLeg& leg : legs) {
    leg.PutDown(*trans);
    leg.CastShadow(false);
  }
}

// Raises the body as the legs unfold and lets it bob as it walks. The bobbing clock runs on at
// rest, too, but its weight is then 0, so nothing shows.
void TopFloorTeaMachineLegs::MoveBody(float seconds) {
  const float speed = magicObject->locomotion.speed, before = std::fmod(bobbingTime_, 1.0f);
  // Full bobbing from a speed of 0.1 on, half at 0.05.
  movingWeight_ = std::min(speed / 0.1f, 1.0f);
  bobbingTime_ += seconds / bodyBobbingDurationBasedOnSpeedCurve(speed);
  // The fraction gets smaller just when a cycle ends: going from 0.95 to 1.02 gives 0.02, which is
  // less, so the flag holds for that one frame.
  isBodyLowPoint_ = std::fmod(bobbingTime_, 1.0f) < before;
  const float weight = unfoldedLegsWeight_ * movingWeight_;
  floorPivot->SetLocalPosition(
      floorPivotOriginalLocalPosition_ +
      Vector3(0, unfoldRaiseOffsetCurve(unfoldLegsAnimationTime_) + bodyBobbingCurve(bobbingTime_) * weight,
              0));
  floorPivot->SetLocalRotation(
      Quaternion::AngleAxis(bodyBobbingRotationCurve(bobbingTime_) * weight, {0, 0, 1}));
}

// In turn; who is left behind doesn't wait for it.
void TopFloorTeaMachineLegs::TakeSteps(float seconds) {
  sinceFootstep_ += seconds;
  for (size_t i = 0; i < legs.size(); ++i) {
    TopFloorTeaMachineLeg& leg = legs[i];
    if (leg.stepLeg_) {
      // A step that has begun is finished even when walking is no longer allowed; it makes a sound
      // just with the legs unfolded.
      if (leg.Step(*this, seconds) && areLegsUnfolded_)
        AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_footstepEffect), leg.legPosition_);
      continue;
    }
    const float speed = magicObject->locomotion.speed;
    // Despite its name, lastFootstepLeg_ is the leg whose turn comes next. The weight test asks
    // for a speed above 0.05.
    const bool isItsTurn = i == lastFootstepLeg_ && movingWeight_ > 0.5f &&
                           sinceFootstep_ > legStepCooldownBasedOnSpeedCurve(speed);
    if (!magicObject->locomotion.CanWalk() || (!isItsTurn && !leg.IsOverstretched())) continue;
    leg.StartStep();
    // Starting the pause anew keeps the next leg from stepping in this same pass, unless it is
    // overstretched.
    sinceFootstep_ = 0;
    // A step out of turn moves the turn on as well. With four legs, 3 is followed by 0.
    lastFootstepLeg_ = (lastFootstepLeg_ + 1) % legs.size();
  }
}

// The order matters: MoveBody needs the unfolded weight from here, and TakeSteps needs the moving
// weight from MoveBody.
void TopFloorTeaMachineLegs::Tick() {
  const float seconds = Time::DeltaTime(), duration = unfoldScaleCurve.Duration();
  unfoldLegsAnimationTime_ = MoveTowards(unfoldLegsAnimationTime_, areLegsUnfolded_ ? duration : 0, seconds);
  unfoldedLegsWeight_ = unfoldLegsAnimationTime_ / duration;
  MoveBody(seconds);
  TakeSteps(seconds);
  for (TopFloorTeaMachineLeg& leg : legs) leg.CastShadow(areLegsUnfolded_);
}

// The feet stay where they stand, while the body moves.
void TopFloorTeaMachineLegs::LateTick() {
  const float size = std::max(0.01f, unfoldScaleCurve(unfoldLegsAnimationTime_));
  for (const TopFloorTeaMachineLeg& leg : legs) {
    // Scaling a leg moves the foot that hangs from it, so the foot is placed afterwards. At half
    // unfolded it lies midway between the leg's root and its spot on the floor.
    leg.legTransform->SetLocalScale(size);
    leg.legEnd_->SetPosition(Lerp(leg.legTransform->Position(), leg.legPosition_, unfoldedLegsWeight_));
  }
}

// --- The head

void TopFloorTeaMachineHead::Fields(FieldVisitor& f) {
  f("headBasePivot", headBasePivot), f("eyeGroupPivot", eyeGroupPivot), f("peakTransform", peakTransform);
  f("hatTransform", hatTransform), f("emitStreamTransform", emitStreamTransform);
  f("onTableWaterTrail", onTableWaterTrail), f("headAppearOffsetCurve", headAppearOffsetCurve);
  f("headAppearPeakScaleCurve", headAppearPeakScaleCurve);
  f("headLookAtTargetCurve", headLookAtTargetCurve), f("pouringTeaRotationCurve", pouringTeaRotationCurve);
  f("headCelebrationOffsetCurve", headCelebrationOffsetCurve);
  f("headCelebrationEyeGroupRotationCurve", headCelebrationEyeGroupRotationCurve);
  f("headVibrationLoopCurve", headVibrationLoopCurve);
  f("headOffsetDueToPressureCurve", headOffsetDueToPressureCurve);
}

// Remembers the eyes' rotation twice, within their parent and in the world; Rise blends between
// the two. Reset stops the stream, so the particles hub has to exist by now.
void TopFloorTeaMachineHead::Setup() {
  headBasePivotOriginalLocalPosition_ = headBasePivot->LocalPosition();
  eyeGroupOriginalLocalRotation_ = eyeGroupPivot->LocalRotation();
  eyeGroupOriginalWorldRotation_ = eyeGroupPivot->Rotation();
  Reset();
}

void TopFloorTeaMachineHead::Reset() {
  isHeadOut_ = isCelebrating_ = false;
  headAppearAnimationTime_ = celebrationAnimationTime_ = pressureWeight = pouringWeight_ = 0;
  // Below 0 means that these clocks aren't running; Aim tests for that.
  headRotationAnimationTime_ = lookAtGlassAnimationTime_ = -1;
  lookAtGlassWeight_ = 1;
  StopPouring();
  // Has to follow StopPouring, which sets this timer; otherwise the head would begin by holding
  // still.
  stopRotationTimer_ = 0;
}

void TopFloorTeaMachineHead::SetOut(bool out) {
  isHeadOut_ = out;
  if (!out) StopPouring();
}

void TopFloorTeaMachineHead::StartPouring() {
  // A second call while it pours changes nothing, so the turn isn't started over.
  if (std::exchange(isPouring_, true)) return;
  TopFloor::Here().particlesHub->teaMachineParticles.waterStreamParticles->Play();
  startPouringFadeIn_ = headRotationAnimationTime_ = 0;
}

// It holds still for a moment.
void TopFloorTeaMachineHead::StopPouring() {
  isPouring_ = false;
  TopFloor::Here().particlesHub->teaMachineParticles.waterStreamParticles->Stop();
  // While this runs, AdvanceClocks leaves the pouring and looking weights alone and Aim stops the
  // turn, so the head keeps its pose until the last tea has left it.
  stopRotationTimer_ = 0.25f;
}

void TopFloorTeaMachineHead::StartCelebration() {
  if (std::exchange(isCelebrating_, true)) return;
  celebrationAnimationTime_ = 0;
  // Celebrating and pouring exclude each other from here on, since the nod would shake the stream.
  StopPouring();
}

// Only now, as the head is aimed anew in every frame.
void TopFloorTeaMachineHead::FindStreamPlace() {
  static constexpr float kToTable = 2.6f, kToRim = 2.2f;
  const Vector3 way = Flat(eyeGroupPivot->Rotation() * Vector3(0, 0, 1)).Normalized();
  Vector3 from = emitStreamTransform->Position();
  from.y = TopFloor::Table().Position().y;
  // Two places along the same line: the stream falls farther before it meets the table than before
  // it meets a rim, so it gets 2.6 units out against 2.2.
  streamPlace_ = from + way * kToTable;
  streamPlaceInGlass_ = from + way * kToRim;
}

void TopFloorTeaMachineHead::AdvanceClocks(float seconds) {
  headAppearAnimationTime_ =
      MoveTowards(headAppearAnimationTime_, isHeadOut_ ? headAppearOffsetCurve.Duration() : 0, seconds);
  // This clock runs four times as fast as real time. The limit of 1000 is 250 seconds away, so the
  // celebration curves keep going for that long.
  celebrationAnimationTime_ = MoveTowards(celebrationAnimationTime_, isCelebrating_ ? 1000 : 0, 4 * seconds);
  if (stopRotationTimer_ > 0) return;
  const bool isOver = magicObject->pouringTeaSequence.IsCompleted();
  // Fades in half a second, which brings the head back from its turn when the pouring sequence is
  // complete. The pouring weight below takes a tenth of a second.
  lookAtGlassWeight_ = MoveTowards(lookAtGlassWeight_, isOver ? 0 : 1, 2 * seconds);
  pouringWeight_ = MoveTowards(pouringWeight_, isPouring_ ? 1 : 0, 10 * seconds);
}

// Sets the head's height and the eyes' base rotation from the clocks. It writes them from scratch
// in each frame, and Aim relies on that, since it multiplies its turn onto what it finds here.
void TopFloorTeaMachineHead::Rise() {
  // Celebrating fades in over the first 0.1 of its clock and is scaled by how far the head is out,
  // so a head that is still inside doesn't hop. Even without compression the vibration keeps half
  // its strength.
  const float out = AppearWeight(), celebrates = std::min(celebrationAnimationTime_ / 0.1f, 1.0f) * out,
              pressed = headOffsetDueToCompressionCurve_(magicObject->open.normalizedCompression),
              pressure = pressed * headOffsetDueToPressureCurve(pressureWeight) +
                         (0.5f + 0.5f * Clamp01(pressed)) * headVibrationLoopCurve(pressureLoopTime_);
  const float rise = headAppearOffsetCurve(headAppearAnimationTime_) +
                     pressure * magicObject->pumpingSequence.pumpingWeight +
                     headCelebrationOffsetCurve(celebrationAnimationTime_) * celebrates;
  headBasePivot->SetLocalPosition(headBasePivotOriginalLocalPosition_ + Vector3(0, rise, 0));
  // Unless it pours, it looks where it always did, however the machine turns under it.
  const Quaternion still = eyeGroupPivot->Parent()->Rotation().Inverse() * eyeGroupOriginalWorldRotation_,
                   turned = eyeGroupOriginalLocalRotation_ *
                            Quaternion::AngleAxis(headAppearEyeGroupRotationCurve_(headAppearAnimationTime_),
                                                  {1, 0, 0});
  const float nod = headCelebrationEyeGroupRotationCurve(celebrationAnimationTime_) * celebrates;
  // The first pose undoes the parent's rotation and so keeps the eyes' rotation in the world; the
  // second goes along with the machine. A head that is out and fully pouring uses the second
  // alone, and the nod comes on top.
  eyeGroupPivot->SetLocalRotation(Slerp(still, turned, pouringWeight_ * out) *
                                  Quaternion::AngleAxis(nod, {1, 0, 0}));
  peakTransform->SetLocalScale(
      Vector3(1, 1, std::max(0.01f, headAppearPeakScaleCurve(headAppearAnimationTime_))));
}

void TopFloorTeaMachineHead::Tick() {
  AdvanceClocks(Time::DeltaTime());
  Rise();
}

// First at a glass, and then slowly all around.
void TopFloorTeaMachineHead::Aim(float seconds) {
  if (headRotationAnimationTime_ >= 0) {
    startPouringFadeIn_ += seconds;
    // The turn advances just while the head isn't held still, and slowly at first, by the pouring
    // weight and the fade-in curve.
    if (stopRotationTimer_ <= 0)
      headRotationAnimationTime_ +=
          seconds * pouringWeight_ * startPouringTeaFactorCurve_(startPouringFadeIn_);
  }
  // It may run far below 0, as the tests just ask whether it is above.
  stopRotationTimer_ -= seconds;
  const float turning = headRotationAnimationTime_ - startRotationFromPouringTeaDelay_;
  const float around = pouringTeaRotationCurve(std::max(0.0f, turning));
  // The remainder lies between -180 and 180, so 450 degrees count as 90 and 270 as -90. When the
  // weight fades, the head thus returns by the shorter way, not by unwinding whole turns.
  Quaternion pose = eyeGroupPivot->Rotation() *
                    Slerp(Quaternion(), Quaternion::AngleAxis(std::remainder(around, 360.0f), {0, 1, 0}),
                          lookAtGlassWeight_);
  if (lookAtGlassAnimationTime_ >= 0) {
    lookAtGlassAnimationTime_ += seconds;
    if (turning < 0) {
      // The way is taken to the first glass, and half its height difference makes the look less
      // steep. Undoing the pose turns it into the head's own frame, so the kept rotation goes
      // along once the head begins to turn.
      Vector3 way = TopFloor::Here().glassManager->GetGlassPosition() - eyeGroupPivot->Position();
      way.y *= 0.5f;
      lookAtRot_ = Slerp(Quaternion(), Quaternion::LookRotation(pose.Inverse() * way),
                         headLookAtTargetCurve(lookAtGlassAnimationTime_));
    }
    // The same direction without the tilt. From here the curve decides how much of the downward
    // look is left while the head goes round.
    const Quaternion flat = Quaternion::LookRotation(Flat(lookAtRot_ * Vector3(0, 0, 1)));
    const Quaternion look =
        turning < 0 ? lookAtRot_ : Slerp(flat, lookAtRot_, headStopLookAtTargetCurve_(turning));
    pose = pose * Slerp(Quaternion(), look, lookAtGlassWeight_);
  }
  eyeGroupPivot->SetRotation(pose);
}

void TopFloorTeaMachineHead::Steam(float seconds) {
  // The pressure drives the speed of the vibration, and Rise reads the phase. Adding it up here
  // avoids a jump when the speed changes.
  pressureLoopTime_ += seconds * headVibrationDueToPressureCurve_(pressureWeight);
  const TopFloorParticlesHub::Particles& steam =
      TopFloor::Here().particlesHub->teaMachineParticles.pumpingPressureParticles;
  steam->Owner().SetPosition(hatTransform->Position());
  steam->emission.rateOverTime = pressureParticlesMaxFactor_ * pressureParticlesCurve_(pressureWeight) *
                                 (0.5f + 0.5f * Clamp01(magicObject->open.normalizedCompression));
  // Steam comes just between the two ends: none without pressure, and none at a weight of exactly
  // 1.
  if (pressureWeight > 0 && pressureWeight < 1)
    steam->Play();
  else if (steam->IsEmitting())
    steam->Stop();
}

// The stream follows the spout in every frame, pouring or not, so it starts in the right place.
// The trail lies 0.14 above the table where the stream lands.
void TopFloorTeaMachineHead::Pour() const {
  const TopFloorParticlesHub::Particles& stream =
      TopFloor::Here().particlesHub->teaMachineParticles.waterStreamParticles;
  stream->Owner().SetPosition(emitStreamTransform->Position());
  stream->Owner().SetRotation(eyeGroupPivot->Rotation());
  if (isPouring_)
    TopFloorParticlesHub::PlayAt(onTableWaterTrail, streamPlace_ + Vector3(0, 0.14f, 0));
  else if (onTableWaterTrail->IsEmitting())
    onTableWaterTrail->Stop();
}

// The aim comes first, because the landing place follows from the head's rotation, and the stream
// and trail need both.
void TopFloorTeaMachineHead::LateTick() {
  Aim(Time::DeltaTime());
  FindStreamPlace();
  Steam(Time::DeltaTime());
  Pour();
}

// --- The ball

void TopFloorTeaMachineBouncryBall::Fields(FieldVisitor& f) {
  f("bouncyBallPivot", bouncyBallPivot), f("bouncyBallOriginPivot", bouncyBallOriginPivot);
  f("shapeSkinnedMesh", shapeSkinnedMesh), f("shapes", shapes), f("MoveCurve", MoveCurve);
  f("spinningRotationSpeed", spinningRotationSpeed), f("spinningHeight", spinningHeight);
  f("UpwardsDrop", UpwardsDrop), f("bounceAnimation", bounceAnimation);
  f("hideAnimationCurve", hideAnimationCurve), f("grabScaleAnimation", grabScaleAnimation);
  f("shapeTransitionCurve", shapeTransitionCurve), f("grabScaleTime", grabScaleTime);
  f("movementRadius", movementRadius);
}

// Takes the top of the ball's range in the floor pivot's own frame, so the raising and bobbing of
// that pivot don't alter the number.
void TopFloorTeaMachineBouncryBall::Setup() {
  baseHeightFromFloorPivot_ =
      magicObject->legs.FloorPivot()
          .InverseTransformPoint(bouncyBallOriginPivot->TransformPoint({0, movementRadius, 0}))
          .y;
  OnResetMagicObject();
}

void TopFloorTeaMachineBouncryBall::OnResetMagicObject() {
  touches_.clear();
  currentLocalPos_ = {};
  isStiff_ = false;
  stiffWeight_ = 0;
}

// A hide time of -1 means that the ball is there. From HideBall until this call it refuses
// touches.
void TopFloorTeaMachineBouncryBall::OnShowMagicObject() {
  hideAnimationTime_ = -1;
  SetShapeType(ShapeType::Sphere);
}

void TopFloorTeaMachineBouncryBall::HideBall() {
  hideAnimationTime_ = 0;
  touches_.clear();
  SetShapeType(ShapeType::Sphere);
}

void TopFloorTeaMachineBouncryBall::SetShapeType(ShapeType shape) {
  currentShape_ = shape;
  shapeTransitionAnimationTime_ = 0;
}

// A handle is larger than a ball.
bool TopFloorTeaMachineBouncryBall::IsInterestedInTouch(const STTouch& touch) const {
  static constexpr float kBallRadius = 0.6f;
  if (hideAnimationTime_ >= 0) return false;
  const Vector3 ball = bouncyBallPivot->Position();
  Vector3 way = TouchAtZ(touch, ball.z) - ball;
  // Dividing the distance makes the area four times as wide and twice as high: 2.4 to each side
  // and 1.2 up and down, instead of 0.6 all round.
  if (isStiff_) way = {way.x / 4, way.y / 2, 0};
  return way.Length() < kBallRadius;
}

void TopFloorTeaMachineBouncryBall::AddTouch(STTouch& touch) {
  if (hideAnimationTime_ >= 0) return;
  // Remembers where on the ball the first finger took hold. Target subtracts this, so the pull
  // begins at the ball's present place and not at the finger's.
  if (touches_.empty())
    grabbedAt_ = TouchAtZ(touch, bouncyBallOriginPivot->Position().z) - bouncyBallOriginPivot->Position() -
                 currentLocalPos_;
  touches_.push_back(&touch);
}

void TopFloorTeaMachineBouncryBall::RemoveTouch(STTouch& touch) {
  if (std::erase(touches_, Ref<STTouch>(&touch)) == 0) return;
  releasePos_ = currentLocalPos_;
  sinceRelease_ = 0;
  // Above 0 once the ball was pulled past 0.6 of its radius, and then it swings on release. With a
  // radius of 1, a pull of 0.75 gives 4 * (0.75 / 0.6 - 1) = 1.
  stretchedAmmount_ = std::max(0.0f, 4 * (releasePos_.XY().Length() / (0.6f * movementRadius) - 1));
  radians_ = std::atan2(releasePos_.z, releasePos_.x);
  spinningDir_ = Random::Value() < 0.5f ? -1.0f : 1.0f;
}

void TopFloorTeaMachineBouncryBall::Bounce(float magnitude) {
  // A bounce that is still running isn't cut short by the next one.
  if (bounceTime_ < bounceAnimation.Duration()) return;
  bounceTime_ = 0;
  bounceMagniture_ = magnitude;
}

// Harder to pull, the farther it is; downwards it hardly gives way.
Vector3 TopFloorTeaMachineBouncryBall::LimitPosition(const Vector3& pull) const {
  // A stiff ball keeps a tenth of its range, and one on a fully open machine four tenths.
  const float radius = movementRadius * (1 - 0.9f * stiffWeight_) *
                       (1 - 0.6f * Clamp01(magicObject->open.GetOpenAmmount())),
              length = pull.Length();
  if (length < 0.00001f) return {};
  // Past the radius the extra way levels off: twice the radius adds 0.25 * 1/2 = 0.125 of it, and
  // however far the finger goes, it stays below a quarter.
  const float beyond = std::max(0.0f, length / radius - 1);
  Vector3 limited =
      pull * (radius / length * (MoveCurve(Clamp01(length / radius)) + 0.25f * beyond / (1 + beyond)));
  if (limited.y < 0) limited.y *= 0.25f;
  limited += limited.Normalized() * extraStretchLenght(std::max(0.0f, magicObject->open.GetStretchAmmount()));
  return LimitOnFrontSphere(limited.x, limited.y);
}

// Near the middle it comes towards the child, by a quarter circle.
Vector3 TopFloorTeaMachineBouncryBall::LimitOnFrontSphere(float x, float y) const {
  const float radius =
      movementRadius * (1 - 0.9f * stiffWeight_) * (1 - 0.6f * Clamp01(magicObject->open.GetOpenAmmount()));
  // In the middle the ball is a full radius in front, halfway out about 0.71 of it, and at the
  // edge or beyond 0.
  return {x, y, -radius * std::cos(Clamp01(std::hypot(x, y) / radius) * kPi / 2)};
}

bool TopFloorTeaMachineBouncryBall::IsPouring() const { return magicObject->pouringTeaSequence.HasBegun(); }

// Pulled far, it swings round the crown before it comes to rest. Once the head is out, it keeps behind that.
Vector3 TopFloorTeaMachineBouncryBall::Target(float seconds) {
  if (!touches_.empty())
    return LimitPosition(TouchAtZ(*touches_[0], bouncyBallOriginPivot->Position().z) -
                         bouncyBallOriginPivot->Position() - grabbedAt_);
  sinceRelease_ += seconds;
  if (stretchedAmmount_ > 0 && sinceRelease_ < spinningRotationSpeed.Duration()) {
    // Barely stretched it swings at about 4 radians a second, with a stretch of 1 at 10, both
    // scaled by the curve as it slows down.
    radians_ += seconds * (4 + 6 * stretchedAmmount_) * spinningDir_ * spinningRotationSpeed(sinceRelease_);
    const float ring = Flat(releasePos_).Length() * spinningHeight(sinceRelease_);
    return {std::cos(radians_) * ring, releasePos_.y * spinningHeight(sinceRelease_),
            std::sin(radians_) * ring};
  }
  bounceTime_ += seconds;
  const Vector3 behind = Flat(magicObject->head.EyeGroup().Rotation() * Vector3(0, 0, -1)).Normalized() *
                         (IsPouring() ? 0.78f * movementRadius : 0);
  // After a swing the ball has come down already, so the drop from the release place is left out.
  const Vector3 drop =
      behind + (stretchedAmmount_ > 0 ? Vector3() : releasePos_ * UpwardsDrop(sinceRelease_));
  return drop + Vector3(0, bounceAnimation(bounceTime_) * bounceMagniture_, 0);
}

void TopFloorTeaMachineBouncryBall::ShapeAnimationTick(float seconds) {
  shapeTransitionAnimationTime_ += seconds;
  const float share = shapeTransitionCurve(shapeTransitionAnimationTime_);
  for (const ShapeInfo& shape : shapes) {
    // A shape with a negative index has no blend shape of its own, so there is no weight to set.
    if (shape.blendShapeIndex < 0) continue;
    const float now = shapeSkinnedMesh->BlendShapeWeight(shape.blendShapeIndex);
    // The new shape follows its curve while the others fade, so two quick changes blend instead of
    // snapping.
    shapeSkinnedMesh->SetBlendShapeWeight(shape.blendShapeIndex, shape.shapeType == currentShape_
                                                                     ? 100 * share
                                                                     : Lerp(now, 0, Clamp01(12 * seconds)));
  }
  const Vector3 stream = Flat(magicObject->head.StreamPlace() - bouncyBallPivot->Position());
  bouncyBallPivot->SetRotation(currentShape_ == ShapeType::Arrow && stream.Length() > 0.01f
                                   ? Quaternion::LookRotation(stream)
                                   : Quaternion());
}

void TopFloorTeaMachineBouncryBall::Tick() {
  const float seconds = Time::DeltaTime();
  // The ball takes its hops from the legs, once in a cycle of the body's bobbing.
  if (magicObject->legs.IsAtLowPoint()) Bounce(0.2f);
  stiffWeight_ = MoveTowards(stiffWeight_, isStiff_ ? 1 : 0, 10 * seconds);
  // While pouring it must keep up with the turning head, so it follows almost directly; a held
  // ball lags the most.
  const float speed = IsPouring() ? 100 : touches_.empty() ? 16 : 12;
  currentLocalPos_ = Lerp(currentLocalPos_, Target(seconds), speed * seconds);
  // Hiding changes this copy, so the ball's own place isn't disturbed by it.
  Vector3 offset = currentLocalPos_;
  float hidden = 0;
  if (hideAnimationTime_ >= 0) {
    hidden = Clamp01(hideAnimationCurve(hideAnimationTime_ += seconds));
    // It sinks to 0.6 below its origin and shrinks at the same time, though not to 0.
    offset = Lerp(offset, Vector3(0, -0.6f, 0), hidden);
  }
  bouncyBallPivot->SetPosition(bouncyBallOriginPivot->Position() + offset +
                               Vector3(0, 0.4f * stiffWeight_, 0));
  // One clock serves both ways: it grows while a finger holds the ball and runs back afterwards,
  // so a short tap returns from where it got to.
  grabTime_ = Clamp01(grabTime_ + (touches_.empty() ? -seconds : seconds) / grabScaleTime);
  bouncyBallPivot->SetLocalScale(grabScaleAnimation(grabTime_) * std::max(0.01f, 1 - hidden));
  // Comes last because the arrow's direction is measured from the ball's new position.
  ShapeAnimationTick(seconds);
}

}  // namespace Creakhall
