/*
 * Carries the tea machine through its steps in turn: pulling the lid open past the sleepers,
 * pumping, pouring tea and serving it. A spring pulls the lid towards a target set by the finger
 * or, without one, by the current step, and the resulting height becomes normalizedCompression,
 * which pumping and pouring read back. The steps steer the lid by handing it new settings rather
 * than moving it themselves. The sleepers' pivots are placed by the lid code until pumping has
 * begun, and from then on by the pumping step, using each sleeper's relativePosition.
 */
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

using namespace engine;
using Fx = Creakhall::TopFloorTeaMachineSoundFx;

namespace Creakhall {

// --- The machine

void TopFloorTeaMachine::Fields(FieldVisitor& f) {
  TopFloorMagicObject::Fields(f);
  f("insides", insides), f("open", open), f("pouringTeaSequence", pouringTeaSequence);
  f("endingSequence", endingSequence), f("bouncyBall", bouncyBall), f("legs", legs);
  f("locomotion", locomotion), f("head", head);
}

void TopFloorTeaMachine::Init() {
  InitSubComponent(insides);
  InitSubComponent(open);
  InitSubComponent(unlockByDragSequence);
  InitSubComponent(pumpingSequence);
  InitSubComponent(pouringTeaSequence);
  InitSubComponent(puttingGlassesOnPlatesSequence);
  InitSubComponent(endingSequence);
  InitSubComponent(bouncyBall);
  InitSubComponent(legs);
  InitSubComponent(locomotion);
  InitSubComponent(head);
}

void TopFloorTeaMachine::OnShowMagicObject() {
  TopFloorMagicObject::OnShowMagicObject();
  bouncyBall.OnShowMagicObject();
  AudioManager::PlayEffect(TeaMachineSound(&Fx::opening_appearEffect));
}

// The glasses belong to the shared glass manager and not to the machine, so they need hiding
// separately.
void TopFloorTeaMachine::OnHideMagicObject() {
  TopFloorMagicObject::OnHideMagicObject();
  TopFloor::Here().glassManager->HideGlasses();
}

void TopFloorTeaMachine::OnFinishAllSequences() {
  TopFloorMagicObject::OnFinishAllSequences();
  head.Reset();
}

// --- Open it

void TopFloorTeaMachineOpen::Fields(FieldVisitor& f) {
  f("topSemisphereTransform", topSemisphereTransform);
  f("bottomSemisphereTransform", bottomSemisphereTransform);
}

// Keeps the resting height of the lower shell. PlaceShells measures its dip from here and eases
// back to it, so this has to run before the shell is first moved.
void TopFloorTeaMachineOpen::Setup() { bottomPlace_ = bottomSemisphereTransform->LocalPosition().y; }

void TopFloorTeaMachineOpen::OnResetMagicObject() {
  Set({});
  distance_.RestAt(0);
  stuckTime_ = touchOffsetTimer_ = 0;
  currentSection_ = 0;
  // Set directly, since SetEnablePoping would also tell the sleepers to show or hide.
  isSectionPopingEnabled_ = true;
  isCompletelyClosed_ = stuck_ = aboveTop_ = false;
  touches_.clear();
  topSemisphereTransform->SetLocalPosition({});
}

// Popping and showing are opposites: while popping is on, the next sleeper limits how far the lid
// rises, and once it is off the sleepers are shown and only the outermost limit is left.
void TopFloorTeaMachineOpen::SetEnablePoping(bool enabled) {
  isSectionPopingEnabled_ = enabled;
  magicObject->insides.Show(!enabled);
}

// Popping has to be on again so that PopSections hides the sleepers one by one as the lid sinks
// past them. The flag turns away new touches and makes Target ignore any finger still held.
void TopFloorTeaMachineOpen::CloseTeaMachineCompletely() {
  SetEnablePoping(true);
  isCompletelyClosed_ = true;
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_hideMachineEffect));
}

bool TopFloorTeaMachineOpen::IsInterestedInTouch(const STTouch& touch) const {
  static constexpr float GRAB_DISTANCE = 1.75f;
  // The finger is projected onto the plane at the lid's depth, so the grab distance is measured in
  // world units and not on the screen.
  const Vector3 top = topSemisphereTransform->Position();
  return Distance(TouchAtZ(touch, top.z), top) < GRAB_DISTANCE;
}

// Above the machine's foot, less the half of how high the ball rests there.
float TopFloorTeaMachineOpen::GetTouchHeight(const STTouch& touch) const {
  Vector3 at = TouchAtZ(touch, topSemisphereTransform->Position().z);
  // The shift counts only while its timer runs. Tick counts the timer down, so the shift ends by
  // itself.
  if (touchOffsetTimer_ > 0) at.y += touchOffset_;
  return std::max(0.0f, magicObject->legs.FloorPivot().InverseTransformPoint(at).y -
                            0.5f * magicObject->bouncyBall.GetBaseHeightFromFloorPivot());
}

// The sleepers below the top have their own fingers.
void TopFloorTeaMachineOpen::OnTouchStart(STTouch& touch) {
  if (isCompletelyClosed_ || touch.Used) return;
  const bool ball = magicObject->bouncyBall.IsInterestedInTouch(touch);
  if (!ball && !IsInterestedInTouch(touch)) {
    // A touch that misses the closed lid makes the ball bounce, and is left unused for others.
    if (distance_.value <= 0) magicObject->bouncyBall.Bounce(0.6f);
    return;
  }
  touch.Used = true;
  // Tested before the touch is added, so only the first finger makes a sound; OnTouchEnd likewise
  // waits for the last one.
  if (touches_.empty())
    AudioManager::PlayEffect(magicObject->pumpingSequence.IsActive()
                                 ? TeaMachineSound(&Fx::pumping_touchPressEffect)
                                 : TeaMachineSound(&Fx::opening_touchPressEffect),
                             &touch);
  touches_.emplace_back(&touch);
  magicObject->bouncyBall.AddTouch(touch);
}

void TopFloorTeaMachineOpen::OnTouchEnd(STTouch& touch) {
  // Nothing erased means this finger never held the lid. Leaving here keeps the ball's AddTouch
  // and RemoveTouch in pairs.
  if (std::erase(touches_, Ref<STTouch>(&touch)) == 0) return;
  magicObject->bouncyBall.RemoveTouch(touch);
  if (touches_.empty())
    AudioManager::PlayEffect(magicObject->pumpingSequence.IsActive()
                                 ? TeaMachineSound(&Fx::pumping_touchReleaseEffect)
                                 : TeaMachineSound(&Fx::opening_touchReleaseEffect),
                             &touch);
}

// OnTouchEnd erases the element being released, so a copy of its Ref is held until the call is
// over. Each call shortens the list, which ends the loop.
void TopFloorTeaMachineOpen::ReleaseTouches() {
  while (!touches_.empty()) OnTouchEnd(*Ref<STTouch>(touches_.back()));
}

// --- Its top

// Where it presses against a sleeper who hasn't come out yet.
float TopFloorTeaMachineOpen::Threshold(int section) const {
  // The lid meets a sleeper slightly before its full depth: a depth of 1 gives a threshold of 0.8.
  // The section must be 0 to 2, as it isn't checked here.
  static constexpr float STUCK_OFFSET = 0.2f;
  return magicObject->insides.insideSections[static_cast<size_t>(section)].Depth() - STUCK_OFFSET;
}

// With sleepers still inside, the next one stops the lid. With all three out it stops at kMost,
// until PopSections has felt it pressed there long enough to set aboveTop_.
float TopFloorTeaMachineOpen::Ceiling() const {
  if (!isSectionPopingEnabled_) return kMost * kExtra;
  if (currentSection_ < 3) return Threshold(currentSection_);
  return aboveTop_ ? kMost * kExtra : kMost;
}

// Once it was open it stays so while the sleepers are turned: who has a mouse has no second finger to hold
// it.
float TopFloorTeaMachineOpen::Target() const {
  static constexpr float MIN_GAP = 0.05f;
  if (touches_.empty() || !magicObject->CanOpenTeaMachine() || isCompletelyClosed_)
    return magicObject->unlockByDragSequence.IsActive() ? kMost : settings_.openNonInteractedTarget;
  // Takes off the height of the fully compressed machine. With maxNormalizedCompression at 0.45, a
  // finger at 0.55 of kMost gives 0 and one at kMost gives 0.45 of it, which the curve then turns
  // into an opening of no less than 0.05 of kMost.
  const float above = GetTouchHeight(*touches_.front()) - (1 - settings_.maxNormalizedCompression) * kMost;
  return kMost * std::max(settings_.openCurve(std::max(above / kMost, 0.0f)), MIN_GAP);
}

void TopFloorTeaMachineOpen::Tick() {
  const float seconds = Time::DeltaTime();
  if (!HasBegun()) return distance_.RestAt(0);
  // The speed below is divided by this time, so a frame without any has to be skipped.
  if (seconds <= 0) return;
  touchOffsetTimer_ -= seconds;
  // Must come before Ceiling, which reads the flag: once the lid drops below kMost it has to press
  // through again.
  if (distance_.value < kMost) aboveTop_ = false;
  const float before = distance_.value, ceiling = Ceiling();
  distance_.Tick(Target(), seconds, {.stiffness = settings_.openToTarget, .damping = settings_.openDamping});
  distance_.value = Clamp(distance_.value, 0.0f, std::min(ceiling, kMost * kExtra));
  // Speed is taken from the way really travelled. A lid held at its ceiling thus has speed 0,
  // instead of gathering speed in the spring and shooting up when the ceiling lifts.
  distance_.speed = (distance_.value - before) / seconds;
  // Gets the same ceiling the lid was clamped to, so a lid that reached it counts as pressing.
  if (isSectionPopingEnabled_) PopSections(ceiling, seconds);
  PlaceShells(seconds);
  if (GetOpenAmmount() > 0.7f) Complete();
}

// Pressed for a moment one pops up; let down again, it goes back.
void TopFloorTeaMachineOpen::PopSections(float ceiling, float seconds) {
  static constexpr float kGivesWay = 0.3f;
  auto& sections = magicObject->insides.insideSections;
  // Looked up anew at each use because currentSection_ changes below; it is null once all three
  // are out.
  auto current = [&]() -> TopFloorTeaMachineSection* {
    return currentSection_ < 3 ? &sections[static_cast<size_t>(currentSection_)] : nullptr;
  };
  if (distance_.value < ceiling) {
    stuckTime_ = 0;
    // The exchange makes Hide run once, on the tick the lid lets go, and not on each tick it stays
    // lower.
    if (std::exchange(stuck_, false) && current()) current()->Hide();
  } else {
    stuckTime_ += seconds;
    if (!std::exchange(stuck_, true) && current()) current()->Stuck();
    if (current() && stuckTime_ > kStuckTime) {
      // The next sleeper becomes current either way, which raises the ceiling on the next tick,
      // but none pops up while the machine closes for good.
      if (!isCompletelyClosed_) current()->PopUp();
      ++currentSection_;
      stuck_ = false;
      stuckTime_ = 0;
    } else if (!current() && stuckTime_ > kGivesWay) {
      aboveTop_ = true;
    }
  }
  // Going down, the last sleeper to come out is hidden when the lid passes its threshold, one per
  // tick. The index is lowered first, so current() can't be null here.
  if (currentSection_ > 0 && distance_.value < Threshold(currentSection_ - 1)) {
    --currentSection_;
    current()->Hide();
  }
  // Catches a lid that drops past several sleepers in one tick. Each is forced into hiding at the
  // threshold of the one above, the first at 0: with thresholds 1 and 2, a lid at 0.9 forces the
  // second and third but not the first.
  for (int i = 0; i < 3; ++i)
    if (distance_.value <= (i == 0 ? 0 : Threshold(i - 1))) sections[static_cast<size_t>(i)].ForceInHiding();
}

void TopFloorTeaMachineOpen::PlaceShells(float seconds) {
  // The lid's travel, as a share of kMost: 0.45 lets it sink to 0.55 of kMost, 0.78 to 0.22. The
  // share must stay above 0, because the compression is divided by this.
  const float room = kMost * settings_.maxNormalizedCompression, lowest = kMost - room;
  const float place = Utils::SoftClampPositional(
      distance_.value + magicObject->insides.insideSections.front().GetFullyAlignedScale(0).y,
      {lowest, kMost + 1}, settings_.openDampingDistance);
  // Is 1 at the lowest place and 0 at kMost, and falls below 0 when the lid is pulled higher.
  normalizedCompression = 1 - (place - lowest) / room;
  // Only the last fifth of the way squashes the lid further: at compression 0.9 and full pumping
  // weight this is 0.5, lowering it by 0.15. It comes after the compression is worked out, so the
  // extra dip doesn't feed back into it.
  const float pressed =
      Clamp01((normalizedCompression - 0.8f) / 0.2f * magicObject->pumpingSequence.pumpingWeight);
  topSemisphereTransform->SetLocalPosition({0, place - 0.3f * pressed, 0});
  Vector3 bottom = bottomSemisphereTransform->LocalPosition();
  // On unfolded legs the lower shell gives way over the last tenth: compression 0.95 lowers it by
  // 0.1. Otherwise it eases back to its resting height.
  bottom.y = magicObject->legs.AreUnfolded()
                 ? bottomPlace_ - 0.2f * Clamp01((normalizedCompression - 0.9f) / 0.1f)
                 : Lerp(bottom.y, bottomPlace_, 5 * seconds);
  bottomSemisphereTransform->SetLocalPosition(bottom);
  // From here on the pumping step places the sleepers itself, and the two would overwrite each
  // other.
  if (magicObject->pumpingSequence.HasBegun()) return;
  for (const TopFloorTeaMachineSection& section : magicObject->insides.insideSections)
    section.mainPivot->SetLocalPosition({0, place - section.Depth(), 0});
}

// --- Pump

void TopFloorTeaMachinePumping::OnActivated() {
  magicObject->legs.Unfold(true);
  magicObject->bouncyBall.SetBallStifness(true);
  magicObject->bouncyBall.SetShapeType(TopFloorTeaMachineBouncryBall::ShapeType::Handle);
  // Settings not named here get the struct's defaults and not the values of the step before; the
  // same goes for the later calls to Set.
  magicObject->open.Set({.openCurve = Curve("linear 0.3:0 0.68:1.04"),
                         .openToTarget = 200,
                         .openDamping = 20,
                         .openNonInteractedTarget = 3.2f,
                         .openDampingDistance = 0.5f,
                         .maxNormalizedCompression = 0.45f});
  magicObject->open.SetEnablePoping(false);
  magicObject->open.AddTouchOffset(-5, 0.1f);
  magicObject->insides.insideSections.front().relativePosition = 0.8f;
  strokes_ = 0;
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pumping_appearEffect));
}

// From now on the sleepers are spread between the shells, and squeezed one after the other.
void TopFloorTeaMachinePumping::Tick() {
  // Comes before the check below so that the weight also fades out after pumping; PlaceShells uses
  // it to soften the lid's extra dip.
  pumpingWeight = Lerp(pumpingWeight, IsActive() ? 1 : 0, 10 * Time::DeltaTime());
  if (!HasBegun()) return;
  // Lid height as a share of the whole span: 0 at -kRim, 1 at kMost.
  const float top = magicObject->open.Top().LocalPosition().y,
              share = Clamp01((top + TopFloorTeaMachineOpen::kRim) /
                              (TopFloorTeaMachineOpen::kMost + TopFloorTeaMachineOpen::kRim));
  for (const TopFloorTeaMachineSection& section : magicObject->insides.insideSections) {
    const float place = Lerp(-TopFloorTeaMachineOpen::kRim, top, section.relativePosition);
    section.mainPivot->SetLocalPosition({0, place, 0});
    // Index 0, 1 and 2 become 0, 0.5 and 1, so one curve gives each sleeper its own exponent.
    const float order = static_cast<float>(section.index) / 2, pressed = 1 - share;
    // The exponent decides how early a sleeper flattens: a share of 0.5 gives 0.5 with exponent 1,
    // but 0.25 with 2. The share is kept at 0.02 or more before the power is taken. Between 0.6
    // and 0.7 pressed, a movement driven by time fades in on top.
    const float high =
        std::pow(std::max(share, 0.02f), perSectionOffsetCompactnessSectionHeadScaleCurve(order)) +
        Clamp01((pressed - 0.6f) / 0.1f) *
            compactnessSectionHeadScaleAtMaxCompactnessCurve(static_cast<float>(Time::Now()));
    const float wide = 1 + 0.1f * pressed +
                       (magicObject->pouringTeaSequence.IsActive()
                            ? headExtraScaleDueToCompressionCurve(magicObject->open.normalizedCompression)
                            : 0);
    // The height never drops below 0.05, so a squeezed sleeper isn't flattened to nothing or
    // turned inside out.
    section.mainPivot->SetLocalScale({wide, std::max(0.05f, high), wide});
  }
}

void TopFloorTeaMachinePumping::CountStroke(bool down) {
  const auto& particles = TopFloor::Here().particlesHub->teaMachineParticles;
  ++strokes_;
  // A press is followed by waiting for a release and the other way round, so two presses can't
  // count in a row.
  waitsForPress_ = !down;
  AudioManager::PlayEffect(down ? TeaMachineSound(&Fx::pumping_pumpingDownEffect)
                                : TeaMachineSound(&Fx::pumping_pumpingUpEffect));
  // The note rises with the pressure in whole steps: 0 gives 1, 0.5 gives 3 and 1 gives 5.
  if (down)
    AudioManager::PlayEffect(TeaMachineSound(&Fx::pumping_pumpPositiveFeedbackEffect), 0.0f,
                             AudioManager::kOwnVolume,
                             Utils::ComputeNotePitch(std::floor(1 + 4 * Clamp01(Pressure()))));
  TopFloorParticlesHub::PlayAt(down ? particles.pumpingBottomParticles : particles.pumpingTopParticles,
                               (down ? magicObject->open.Bottom() : magicObject->open.Top()).Position());
}

void TopFloorTeaMachinePumping::ActiveTick() {
  static constexpr float kDown = 0.99f, kUp = 0.01f;
  if (magicObject->open.IsPulling()) {
    const float now = magicObject->open.normalizedCompression, before = std::exchange(prevCompression_, now);
    // Counts the crossing, not the position: 0.95 to 0.995 is a press, but staying there adds
    // nothing. The next stroke needs the lid up at 0.01 or less, so trembling near the bottom
    // counts once. Presses and releases both add to strokes_.
    if (waitsForPress_ ? before < kDown && now >= kDown : before > kUp && now <= kUp)
      CountStroke(waitsForPress_);
  }
  if (strokes_ >= kStrokes) Complete();
  magicObject->head.pressureWeight = Pressure();
  if (Pressure() > 0.1f)
    teaTopSpillingOutLoopSource_ = AudioManager::PlayLoop(TeaMachineSound(&Fx::pumping_teaSpillingLoop),
                                                          teaTopSpillingOutLoopSource_, 0.0f, Pressure());
}

void TopFloorTeaMachinePumping::OnCompleted() {
  TopFloorTeaMachineSection& top = magicObject->insides.insideSections.front();
  // Turns the sleeper's depth into the share that Tick expects. With the lid at kMost, Tick's Lerp
  // then gives kMost minus the depth, the same distance below the lid as in PlaceShells.
  top.relativePosition = 1 - top.Depth() / (TopFloorTeaMachineOpen::kMost + TopFloorTeaMachineOpen::kRim);
  // Without a finger the lid follows the target of its settings again, so it has to be grabbed
  // anew.
  magicObject->open.ReleaseTouches();
}

// --- Pour

void TopFloorTeaMachinePouringTea::Fields(FieldVisitor& f) {
  f("throwGlassesTime", throwGlassesTime), f("compactMachineTime", compactMachineTime);
  f("toggleHeadTime", toggleHeadTime), f("lookAtGlasstime", lookAtGlasstime);
  f("startWalkingTime", startWalkingTime), f("startPouringTime", startPouringTime);
  f("walkStartCurve", walkStartCurve), f("openIdleCurve", openIdleCurve);
  f("openDefaultLevel", openDefaultLevel), f("angleStart", angleStart);
}

void TopFloorTeaMachinePouringTea::OnActivated() {
  ResetStateBools();
  // FollowCompression overwrites relativePosition each tick, so it needs these fixed starting
  // values to blend from. Clearing first keeps a second run from appending to the old ones.
  originalRelativePositions_.clear();
  for (const TopFloorTeaMachineSection& section : magicObject->insides.insideSections)
    originalRelativePositions_.push_back(section.relativePosition);
}

void TopFloorTeaMachinePouringTea::ThrowGlasses() const {
  TopFloor::Here().glassManager->SpawnGlasses(magicObject->head.EyeGroup().Position());
  TopFloor::Here().glassManager->SetGlassesMoveble(true);
  TopFloor::Here().travellersManager->ReactionObject();
}

void TopFloorTeaMachinePouringTea::CompactShape() const {
  // Allows a far deeper squeeze than pumping did, 0.78 instead of 0.45, and rests at
  // openDefaultLevel.
  magicObject->open.Set({.openToTarget = 200,
                         .openDamping = 20,
                         .openNonInteractedTarget = openDefaultLevel,
                         .openDampingDistance = 0.5f,
                         .maxNormalizedCompression = 0.78f});
  magicObject->bouncyBall.SetBallStifness(false);
  magicObject->bouncyBall.SetShapeType(TopFloorTeaMachineBouncryBall::ShapeType::Arrow);
}

void TopFloorTeaMachinePouringTea::ToggleHead() const {
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_appearEffect));
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_appearTurnEffect));
  magicObject->head.SetOut(true);
}

void TopFloorTeaMachinePouringTea::Walk() {
  walkAnimationTime_ = walkTargetTime_ = 0;
  // A first target beside its home; MoveTarget leads it from there onto the circle.
  walkTarget_ = magicObject->locomotion.Home() + Vector3(1, 0, 0.5f);
  magicObject->locomotion.StartWalking();
}

void TopFloorTeaMachinePouringTea::PourTea(bool triggerAudio) const {
  if (triggerAudio) AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_teaPouringStartEffect));
  magicObject->head.StartPouring();
}

void TopFloorTeaMachinePouringTea::CheckStates(float time, bool triggerAudio) {
  const float moments[] = {throwGlassesTime, compactMachineTime, toggleHeadTime,
                           lookAtGlasstime,  startWalkingTime,   startPouringTime};
  // Runs each step once, and several in one tick if time has jumped. They go strictly in list
  // order: with moments 1, 3 and 2, the third step waits until 3 as well.
  for (; done_ < 6 && time >= moments[done_]; ++done_) switch (done_) {
      case 0:
        ThrowGlasses();
        break;
      case 1:
        CompactShape();
        break;
      case 2:
        ToggleHead();
        break;
      case 3:
        magicObject->head.LookAtGlass();
        break;
      case 4:
        Walk();
        break;
      default:
        PourTea(triggerAudio);
    }
}

void TopFloorTeaMachinePouringTea::FollowCompression() {
  // Where each sleeper ends up under full compression, top one first. At compression 0.5 a top
  // sleeper that started at 1 sits at 0.935. There is one entry per sleeper, so the list must not
  // grow past three.
  static constexpr float kPressed[] = {0.87f, 0.55f, 0.1f};
  auto& sections = magicObject->insides.insideSections;
  for (size_t i = 0; i < sections.size(); ++i)
    sections[i].relativePosition =
        Lerp(originalRelativePositions_[i], kPressed[i], magicObject->open.normalizedCompression);
}

// A slow circle around its place, now nearer, now farther.
void TopFloorTeaMachinePouringTea::MoveTarget(float seconds) {
  walkAnimationTime_ += seconds;
  const float eagerness = walkStartCurve(walkAnimationTime_);
  // The circle has its own clock, slowed by the curve: at 0 the angle stands still, at 1 it turns
  // one radian a second.
  walkTargetTime_ += seconds * eagerness;
  // The distance swings between 1 and 1.5 around home, twice a second.
  const float angle = angleStart * kDegToRad + walkTargetTime_,
              far = 1.5f - std::abs(Repeat(2 * static_cast<float>(Time::Now()), 1) - 0.5f);
  walkTarget_ = MoveTowards(
      walkTarget_, magicObject->locomotion.Home() + Vector3(std::cos(angle), 0, std::sin(angle)) * far,
      eagerness);
  magicObject->locomotion.SetTarget(walkTarget_);
}

void TopFloorTeaMachinePouringTea::ActiveTick() {
  const float seconds = Time::DeltaTime();
  CheckStates(activeTime_ += seconds);
  FollowCompression();
  // Waits for CompactShape, which sets the level this gentle movement plays around.
  if (done_ > 1)
    magicObject->open.SetNonInteractedTarget(openDefaultLevel +
                                             openIdleCurve(static_cast<float>(Time::Now())));
  if (TopFloor::Here().glassManager->AreAllGlassesFilled()) {
    AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_teaPouringEndEffect));
    // Leaves before the walking and pouring below, which would otherwise set a new target and
    // restart the stream right after OnCompleted has stopped them.
    return Complete();
  }
  // More than 4 means Walk has run and set the first target; the check for 6 below waits for
  // PourTea.
  if (done_ > 4) MoveTarget(seconds);
  if (done_ < 6) return;
  pouringTeaLoop_ = AudioManager::PlayLoop(TeaMachineSound(&Fx::pouring_teaPouringLoop), pouringTeaLoop_,
                                           magicObject->head.StreamPlace());
  TopFloor::Here()
      .particlesHub->teaMachineParticles.waterStreamParticles->Get<TopFloorWaterStreamParticles>()
      ->FillClosestGlass(magicObject->head.StreamPlaceInGlass());
}

void TopFloorTeaMachinePouringTea::OnCompleted() {
  // Catches up on steps not yet reached, as when the step is completed early: the glasses have to
  // be thrown before they can be filled, and walking and pouring started before they are stopped.
  // The moments must lie below 1000. The pouring start sound is left out.
  CheckStates(1000, false);
  magicObject->locomotion.GoHome();
  magicObject->locomotion.StopWalkingFor(0.5f);
  magicObject->head.StopPouring();
  magicObject->open.SetNonInteractedTarget(0);
  TopFloor::Here().glassManager->FillAllGlasses();
}

// --- Serve

void TopFloorTeaMachineTeaGlassesOnPlates::OnActivated() {
  TopFloor::Here().plateManager->SetWaitingForObjects(true);
  hasClosedMachine_ = arePlatesReady_ = false;
}

void TopFloorTeaMachineTeaGlassesOnPlates::ActiveTick() {
  // Remembered for OnCompleted, which must know whether the plates were ready or the step ended
  // some other way.
  arePlatesReady_ = TopFloor::Here().plateManager->ArePlatesReady();
  if (arePlatesReady_) Complete();
}

// At home again it is glad, and then it folds up, whether all is served or not.
void TopFloorTeaMachineTeaGlassesOnPlates::Tick() {
  // Done here and not in ActiveTick, so that folding up carries on after the step is completed.
  if (!HasBegun() || hasClosedMachine_) return;
  // Hardly moving is taken as having arrived home.
  if (magicObject->locomotion.speed < 0.1f) magicObject->head.StartCelebration();
  if (magicObject->head.HasCelebrated()) CloseTeaMachine();
}

void TopFloorTeaMachineTeaGlassesOnPlates::CloseTeaMachine() {
  // Stops Tick from closing the machine a second time.
  hasClosedMachine_ = true;
  // The strong damping makes the lid sink slowly. It comes before closing, which leaves the lid to
  // these settings.
  magicObject->open.Set({.openDamping = 100});
  magicObject->open.CloseTeaMachineCompletely();
  magicObject->head.SetOut(false);
  magicObject->legs.Unfold(false);
  magicObject->bouncyBall.HideBall();
}

void TopFloorTeaMachineTeaGlassesOnPlates::OnCompleted() {
  TopFloor::Here().glassManager->SetGlassesMoveble(false);
  // If the plates were ready the glasses stay where they are. Otherwise they are put there now, so
  // the step ends with them served either way.
  if (!std::exchange(arePlatesReady_, true)) TopFloor::Here().glassManager->PutGlassesOnPlates();
}

void TopFloorTeaMachineTeaGlassesOnPlates::OnResetMagicObject() {
  TopFloor::Here().plateManager->SetWaitingForObjects(false);
  hasClosedMachine_ = arePlatesReady_ = false;
}

}  // namespace Creakhall
