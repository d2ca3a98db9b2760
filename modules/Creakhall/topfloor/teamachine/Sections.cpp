/*
 * Runs the sleepers inside the tea machine: fingers turn them, they squash and swell, and they
 * wake when three are held in line. In Tick a finger sets a section's speed, Spin makes a turn of
 * it, and the puzzle passes that turn on to other sections. In LateTick the result is drawn, while
 * the puzzle compares the directions and sets isPupilOpen and alignedTime, from which each section
 * decides about its eyes. Hide, Stuck and PopUp just switch the state; Pose plays it out and moves
 * it on. Once the puzzle is completed its LateTick stops, so the eyes it opened stay open.
 */
#include "modules/Creakhall/topfloor/teamachine/Sections.h"

#include <numeric>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"

using namespace engine;
using Fx = Creakhall::TopFloorTeaMachineSoundFx;
using Scales = Toolkit::Vector2AnimationCurve;

namespace Creakhall {

// Callers pass a section's index, or a number made from it, as the note, so that the same effect
// sounds different for each sleeper.
static void Play(const AudioManager::Effect& effect, float note) {
  AudioManager::PlayEffect(effect, 0.0f, AudioManager::kOwnVolume, Utils::ComputeNotePitch(note));
}

// How all of them move. Scales are across and up, and are added.
struct SectionMoves {
  // It likes to stop with its face to the child, or away from it.
  Curve rotation{
      "0:0 25:6 60:64 90:90 120:116 155:174 180:180 205:186 240:244 270:270 300:296 335:354 360:360"};
  // A touch ends on 0.03 and -0.06 and not on 0, so a section stays pressed as long as the finger
  // holds it. The aligned pair likewise leaves 0.05 of extra height, which Aligned has to take
  // away again.
  Scales touch{Curve("0:0 0.08:0.06 0.2:0.03"), Curve("0:0 0.08:-0.12 0.2:-0.06")},
      speed{Curve("0:0 1:-0.07"), Curve("0:0 1:0.07")},
      idle{Curve("0:0 1.3:0.02 2.6:0 loop"), Curve("0:0 1.3:-0.035 2.6:0 loop")},
      aligned{Curve("0:0 0.1:0.08 0.25:-0.05 0.4:0.02 0.5:0"),
              Curve("0:0 0.1:-0.1 0.25:0.12 0.4:0.04 0.5:0.05")};
  // Starts at 1, so the release begins with exactly the squash the finger left, then swings
  // through to the other side and dies out at 0.4.
  Curve released{"0:1 0.1:-0.5 0.24:0.25 0.4:0"}, pulse{"0:0 0.09:0.045 0.18:0 loop"};
  // The lowest one, when the top is pulled beyond its full height.
  Curve stretchScaleAnimation{"0:1 1:1.35"}, stretchOffset{"0:0 1:-0.06"};
  Curve popUp{"0:0 0.12:1.25 0.22:0.92 0.32:1"}, hide{"0:0 0.22:1"};
  Curve showThroughHole{"0:0 0.25:1"}, blink{"0:0 0.07:1 0.16:0"};
};
// Built at the first call and then shared by all sections; being const, it can't hold anything
// that belongs to a single one.
static const SectionMoves& Moves() {
  static const SectionMoves moves;
  return moves;
}

// --- One sleeper

void TopFloorTeaMachineSection::Fields(FieldVisitor& f) {
  f("mainPivot", mainPivot), f("head", head), f("body", body), f("skin", skin), f("eyes", eyes),
      f("backEyes", backEyes);
}

// The places of head and body are read before Pose moves them and serve as the goal of every later
// pose. Reset comes last because it works from the index.
void TopFloorTeaMachineSection::Setup(TopFloorTeaMachine& machine, int place) {
  machine_ = &machine;
  index = place;
  headPlace_ = head->LocalPosition();
  bodyPlace_ = body->LocalPosition();
  Reset();
}

float TopFloorTeaMachineSection::Depth() const {
  return static_cast<float>(index + 1) * TopFloorTeaMachineOpen::kSection;
}

// A third of a turn apart.
void TopFloorTeaMachineSection::Reset() {
  const auto place = static_cast<float>(index);
  // The third section, index 2, starts at 240. The previous rotation gets the same value, or Crack
  // would take the start for a turn. The sound timer differs too, so that sections turned together
  // don't crack together.
  rotation_ = prevRotation_ = 120 * place;
  triggerSoundTimer_ = 120 * place;
  rotationSpeed_ = previousRotationSpeed_ = lerpedRotationSpeed_ = eyeOpenWeight_ = alignedTime = 0;
  relativePosition = 1 - Depth() / (TopFloorTeaMachineOpen::kMost + TopFloorTeaMachineOpen::kRim);
  state_ = State::InHiding;
  touch_ = nullptr;
  isPupilOpen = eyesOpen_ = false;
  tapCount_ = 0;
  mainPivot->SetLocalScale(1);  // the pump has squeezed it
}

// Starts the way back and leaves the end to Pose, which sets InHiding. One that was stuck has not
// come out, so it sinks from its peeking place instead of playing the full way down.
void TopFloorTeaMachineSection::Hide() {
  if (state_ == State::InHiding) return;
  state_ = state_ == State::Stuck ? State::HidingFromStuck : State::HidingFromShowing;
  hideTime_ = 0;
}

// Not a passing state: it stays at the peeking place until PopUp or Hide is called.
void TopFloorTeaMachineSection::Stuck() {
  state_ = State::Stuck;
  stuckAnimation_ = 0;
}

// Sets off from the place and the size, 0.6, at which a finished Stuck has stopped, so the change
// can't be seen.
void TopFloorTeaMachineSection::PopUp() {
  state_ = State::PopUp;
  popUpTime_ = 0;
  Play(TeaMachineSound(&Fx::segment_plopEffect), static_cast<float>(index));
}

// --- Fingers

// While they are to be turned it is easier to hit them.
bool TopFloorTeaMachineSection::IsInterestedInTouch(const STTouch& touch) const {
  if (touch_ || touch.Used || state_ == State::InHiding) return false;
  // The finger is measured at the section's own distance, and the lossy scale makes the area
  // shrink along with a squeezed section. At a height of 1 it reaches from 0.03 below the pivot to
  // 0.97 above.
  const Vector3 size = mainPivot->LossyScale(), place = mainPivot->Position(), at = TouchAtZ(touch, place.z);
  const float wide = size.x * (machine_->unlockByDragSequence.IsActive() ? 2 : 1);
  return std::abs(at.x - place.x) < wide && std::abs(at.y - place.y - 0.47f * size.y) < 0.5f * size.y;
}

void TopFloorTeaMachineSection::OnTouchStart(STTouch& touch) {
  if (!IsInterestedInTouch(touch)) return;
  touch_ = &touch;
  // The list is asked one by one, so marking the touch here keeps a second section from taking it
  // too. The pointer is kept until the end of this touch or a Reset.
  touch.Used = true;
  touchTime_ = 0;
  releaseSliceScale_ = {};
  // Taken now, so that the first Spin measures from here and not from where the last finger was.
  prevTouchX_ = TouchAtZ(touch, mainPivot->Position().z).x;
}

// A flick lets it go on; each tap pushes it harder to the side that was touched.
void TopFloorTeaMachineSection::OnTouchEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  touch_ = nullptr;
  // Keeps the squash of this very moment with its sign turned; Look turns it back.
  releaseSliceScale_ = -Moves().touch.EvaluateXYX(touchTime_);
  releaseTouchTime_ = 0;
  if (touch.HorizontallySlided() && rotationSpeed_ == 0) {
    rotationSpeed_ = 2 * previousRotationSpeed_;
  } else if (touch.Tapped()) {
    // The first tap pushes with 400, the seventh with 1200, and from the thirteenth on it is 2000.
    // Taps add to the speed that is left, so quick ones build up.
    const float push = 400 + 1600 * std::min(static_cast<float>(tapCount_++) / 12, 1.0f);
    rotationSpeed_ += TouchAtZ(touch, mainPivot->Position().z).x >= mainPivot->Position().x ? push : -push;
  } else {
    tapCount_ = 0;
  }
  previousRotationSpeed_ = rotationSpeed_;
}

void TopFloorTeaMachineSection::Spin(float seconds) {
  static constexpr float kDraggingSensibility = -23;  // its face follows the finger
  const float freedom = machine_->unlockByDragSequence.IsCompleted() ? 0.1f : 1;
  if (touch_) {
    // The exchange hands out the old x and stores the new one in a single step. A finger that
    // moves 0.1 in 0.02 seconds asks for -230 degrees a second, and the Lerp below takes a fifth
    // of the way there in that frame. The division needs seconds above zero, which Tick sees to.
    const float x = TouchAtZ(*touch_, mainPivot->Position().z).x,
                wanted = (x - std::exchange(prevTouchX_, x)) * kDraggingSensibility / (0.5f * seconds);
    rotationSpeed_ = Lerp(rotationSpeed_, wanted, 10 * seconds);
    touchTime_ += seconds;
  } else {
    rotationSpeed_ = Lerp(rotationSpeed_, 0, 2 * seconds);
    releaseTouchTime_ += seconds;
  }
  const float turn = freedom * seconds * rotationSpeed_;
  if (turn == 0) return;
  rotation_ += turn;
  // Happens in Tick, so the sections that are dragged along have their new angle before LateTick
  // draws them.
  machine_->unlockByDragSequence.ApplyRotation(freedom * turn, *this);
}

// Once for each full turn.
void TopFloorTeaMachineSection::Crack(float seconds) {
  static constexpr float kTurn = 360;
  // Takes the short way round, so that passing from 359 to 1 counts as 2 degrees.
  const float turned = DeltaAngle(prevRotation_, rotation_);
  prevRotation_ = rotation_;
  // LateTick doesn't check the time as Tick does, so a frame of no length has to be kept from
  // dividing here.
  if (seconds > 0) lerpedRotationSpeed_ = Lerp(lerpedRotationSpeed_, turned / seconds, 10 * seconds);
  triggerSoundTimer_ -= turned;
  // The timer lives between 0 and 360 and cracks when it leaves at either end. From 10 a turn of
  // 15 gives -5, a crack and 355; from 350 a turn back by 15 gives 365, a crack and 5.
  if (triggerSoundTimer_ >= 0 && triggerSoundTimer_ <= kTurn) return;
  triggerSoundTimer_ += triggerSoundTimer_ < 0 ? kTurn : -kTurn;
  AudioManager::PlayEffect(TeaMachineSound(&Fx::crackEffect), 0.0f, 1,
                           Utils::ComputeNotePitch(2 * static_cast<float>(index)));
}

// --- How it looks

// They swell in turn while they hold still in line.
Vector3 TopFloorTeaMachineSection::GetFullyAlignedScale(float timeOffset) const {
  const TopFloorTeaMachineUnlockByDrag& unlock = machine_->unlockByDragSequence;
  if (unlock.IsCompleted() && machine_->pumpingSequence.IsCompleted()) return {};
  // The pulse quickens as the solution nears: its clock runs at 0.5 of real time at first and at
  // 0.65 in the end.
  const float solved = Clamp01(unlock.GetNormalizedSolvingTime()), quick = 0.15f * solved;
  const Curve& pulse = Moves().pulse;
  // Each section is a sixth of a pulse, scaled by the same factor, ahead of the one before, which
  // makes the swelling travel. Its strength grows from nothing to full over the first tenth of the
  // solving, so it doesn't set in with a jerk.
  const float size = pulse((quick + 0.75f) * (pulse.Duration() / 6 * static_cast<float>(index) + timeOffset) +
                           (quick + 0.5f) * static_cast<float>(Time::Now())) *
                     (unlock.IsCompleted() ? 1 : std::min(solved / 0.1f, 1.0f));
  // Half as much is taken off across as is added in height, which looks like a soft body being
  // stretched.
  return {-0.5f * size, size, -0.5f * size};
}

Vector3 TopFloorTeaMachineSection::Aligned(float seconds) {
  const bool awake = eyesOpen_ && !machine_->pumpingSequence.IsCompleted();
  // One clock for both: above zero it counts the time awake, below zero the time since. The max
  // and min bring it to 0 first when the side changes, so neither starts with time left from the
  // other.
  alignedScaleTime_ =
      awake ? std::max(0.0f, alignedScaleTime_) + seconds : std::min(0.0f, alignedScaleTime_) - seconds;
  if (awake) return Moves().aligned.EvaluateXYX(alignedScaleTime_) + GetFullyAlignedScale(0);
  // The height left at the end of the curve fades within 0.2 seconds: at -0.1 half of it remains.
  return Moves().aligned.EvaluateXYX(Moves().aligned.Duration()) * Clamp01(1 + 5 * alignedScaleTime_);
}

// Narrow, as long as it is in there.
void TopFloorTeaMachineSection::GoThroughHole(Vector3& bodyScale, float seconds) {
  const TopFloorTeaMachineOpen& open = machine_->open;
  // Still inside while the machine is open less far than this section lies deep: a height of 0.5
  // against a depth of 0.6 gives -0.1. The 0.02 keeps one that is just level from counting.
  const bool inside = open.IsPopingEnabled() && open.Height() - Depth() < -0.02f;
  // The exchange stands first on purpose: it must store the new value even when the other
  // conditions keep the sound silent, or the sound would come late, when they change.
  if (inside != std::exchange(isGoingThroughHole_, inside) &&
      !machine_->unlockByDragSequence.IsTransitioningIntoPumping() && open.normalizedCompression < 0.99f)
    Play(TeaMachineSound(&Fx::segment_bodyShowEffect), static_cast<float>(inside ? 2 * index : -index));
  // Moves evenly as a share from 0 to 1, so a section that turns back halfway widens again from
  // where it is. The curve is applied to this share afterwards.
  throughHole_ = MoveTowards(throughHole_, inside ? 1 : 0, seconds / Moves().showThroughHole.Duration());
  const float narrow = Moves().showThroughHole(throughHole_ * Moves().showThroughHole.Duration());
  bodyScale.x = Lerp(bodyScale.x, 0.52f, narrow);
  bodyScale.z = Lerp(bodyScale.z, 0.52f, narrow);
}

void TopFloorTeaMachineSection::Look(float seconds) {
  // Must come first, since it works out the smoothed speed that the stretching below uses.
  Crack(seconds);
  // Just the picture is bent: at 25 it shows 6 and at 155 it shows 174, so the face lingers near
  // front and back. The rotation itself stays even for the drag and the sound.
  mainPivot->SetLocalEulerAngles({0, Moves().rotation(Repeat(rotation_, 360)), 0});
  // Full stretch is reached at 1000 degrees a second. The idle breathing fades as the eyes open,
  // and each section is a sixth of a breath apart from the next.
  const float sleepy = 1 - eyeOpenWeight_, fast = std::min(std::abs(lerpedRotationSpeed_) / 1000, 1.0f),
              time = 0.5f * (static_cast<float>(Time::Now()) +
                             static_cast<float>(index) / 6 * Moves().idle.Duration());
  const Vector3 speed = Moves().speed.EvaluateXYX(fast), idle = Moves().idle.EvaluateXYX(time) * sleepy,
                push = (touch_ ? Moves().touch.EvaluateXYX(touchTime_)
                               : -releaseSliceScale_ * Moves().released(releaseTouchTime_)) *
                       (1 - fast);
  Vector3 bodyScale = Vector3(1, 1, 1) + speed + push + idle * 0.5f + Aligned(seconds);
  GoThroughHole(bodyScale, seconds);
  const Vector3 pulse = GetFullyAlignedScale(0.5f);
  const Vector3 headScale =
      Vector3(1, 1, 1) + speed * 2 + push * 0.5f + idle + Vector3(pulse.x, 2 * pulse.y, pulse.z);
  const float stretch = machine_->open.GetStretchAmmount();
  const bool isStretched =
      stretch > 0 && index + 1 == static_cast<int>(machine_->insides.insideSections.size());
  // Has to precede Pose, because the head's rise is taken from the body's height: at 1.35 the head
  // goes up by 0.105 and stays on the body.
  if (isStretched) bodyScale.y *= Moves().stretchScaleAnimation(stretch);
  Pose(seconds, headScale, bodyScale, 0.3f * (bodyScale.y - 1));
  // Has to follow Pose, which sets the position anew each frame; before it the shift would be
  // lost.
  if (isStretched) body->Translate({0, Moves().stretchOffset(stretch), 0});
  AnimatePupil(seconds);
}

// It comes out of the hole under the top, and goes back into it.
void TopFloorTeaMachineSection::Pose(float seconds, Vector3 headScale, Vector3 bodyScale, float headRise) {
  static constexpr float kStuckTime = TopFloorTeaMachineOpen::kStuckTime;
  // The hole's height as seen from this section. The further the machine opens, the lower it gets,
  // and the hiding and peeking places under it sink along.
  const float hole = Depth() - machine_->open.Height();
  const Vector3 hiding(0, hole - 0.75f, 0), peeking(0, hole - 0.45f, 0);
  // At 0 it is at the place it comes from, at 1 at its own, and above 1 it shoots past.
  float out = 1, size = 1;
  Vector3 from = hiding;
  switch (state_) {
    case State::HidingFromShowing:
      out = 1 - Moves().hide(hideTime_ += seconds);
      size = 0.3f + 0.7f * out;
      if (hideTime_ >= Moves().hide.Duration()) state_ = State::InHiding;
      break;
    case State::HidingFromStuck:
    case State::Stuck:
      stuckAnimation_ += (state_ == State::Stuck ? 1 : -1) * seconds / kStuckTime;
      // Looked at before the clamp, which would hide that the way back has gone below 0.
      if (stuckAnimation_ < 0) state_ = State::InHiding;
      stuckAnimation_ = Clamp01(stuckAnimation_);
      out = 0;
      from = Lerp(hiding, peeking, stuckAnimation_);
      size = Lerp(0.25f, 0.6f, stuckAnimation_);  // the bowl is narrow down there
      break;
    case State::PopUp:
      from = peeking;
      out = Moves().popUp(popUpTime_ += seconds);
      // Grows with the way: at the peak of 1.25 it is 1.1 times its size, then settles at 1.
      size = 0.6f + 0.4f * out;
      if (popUpTime_ >= Moves().popUp.Duration()) state_ = State::Showing;
      break;
    default:
      break;
  }
  // After the switch, so that one whose hiding has just ended vanishes in the same frame.
  mainPivot->SetActive(state_ != State::InHiding);
  head->SetLocalPosition(from + (headPlace_ + Vector3(0, headRise, 0) - from) * out);
  body->SetLocalPosition(from + (bodyPlace_ - from) * out);
  head->SetLocalScale(headScale * size);
  body->SetLocalScale(bodyScale * size);
}

// --- Its eyes

void TopFloorTeaMachineSection::ToggleEyes(bool open) {
  eyesOpen_ = open;
  // Wander counts its first still moment from here.
  animationTime_ = 0;
  const auto note = static_cast<float>(index);
  if (machine_->open.normalizedCompression < 0.99f)
    Play(open ? TeaMachineSound(&Fx::segment_openEyeDueToAlignmentEffect)
              : TeaMachineSound(&Fx::segment_openEyeFromSleepingEffect),
         open ? note : -note - 1);
  if (!open) return;
  const TopFloorParticlesHub::Particles& sparks =
      TopFloor::Here().particlesHub->teaMachineParticles.teaMachineLockedEyeIntoPlaceParticles;
  TopFloorParticlesHub::PlayAt(sparks, head->Position() - Vector3(0, 0, 1.2f));
  Blink(true);
  // The partner blinks as well; if no other section is awake, this one gets the call again.
  machine_->unlockByDragSequence.GetAlignedSection(*this).Blink(true);
}

// Once they are free: back and forth, with a blink each time.
void TopFloorTeaMachineSection::Wander(float seconds) {
  pupilDuration_ -= seconds;
  // The pupils stay in the middle for 0.3 seconds after waking and are let go over the next 0.05.
  const float begun = (animationTime_ - 0.3f) / 0.05f;
  pupil_ = Lerp(pupil_, pupilTarget_ * Clamp01(begun), Clamp01(seconds * pupilSpeed_));
  if (!machine_->unlockByDragSequence.IsCompleted()) {
    const float solving = machine_->unlockByDragSequence.GetNormalizedSolvingTime();
    // An eighth of the solving is split into three equal slots of 1/24, and the index shifts a
    // section into one of them. So they blink one after another: index 0, then 2, then 1.
    if (solving > 0 && std::fmod(solving + static_cast<float>(index) / 24, 0.125f) < 1 / 24.0f) Blink();
    return;
  }
  if (pupilDuration_ > 0 || begun < 1) return;
  // Between 120 and 240 degrees on, so the next glance goes roughly to the other side.
  pupilAngle_ += (180 + Random::Range(-60.0f, 60.0f)) * kDegToRad;
  pupilTarget_ = Vector3(std::cos(pupilAngle_), std::sin(pupilAngle_), 0) * Random::Range(0.16f, 0.36f);
  pupilSpeed_ = Random::Range(15.0f, 30.0f);
  pupilDuration_ = Random::Range(1.0f, 2.0f);
  Blink();
}

void TopFloorTeaMachineSection::AnimatePupil(float seconds) {
  // Being in line for a tenth of a second is needed to wake, so a section that just spins past
  // stays asleep. Falling out of line shuts the eyes without a wait.
  if (const bool wanted = isPupilOpen && alignedTime > 0.1f; wanted != eyesOpen_) ToggleEyes(wanted);
  eyeOpenWeight_ = Lerp(eyeOpenWeight_, eyesOpen_ ? 1 : 0, 10 * seconds);
  animationTime_ += seconds;
  // -1 stands for no blink under way.
  if (blinkTime_ >= 0 && (blinkTime_ += seconds) > Moves().blink.Duration()) blinkTime_ = -1;
  if (eyesOpen_)
    Wander(seconds);
  else
    pupil_ = Lerp(pupil_, Vector3(), seconds);
  ShowEyes();
}

void TopFloorTeaMachineSection::ShowEyes() const {
  static constexpr int kSleep = 0, kSnore = 1, kSmile = 2;
  // Closed by sleep or by a blink, whichever is stronger. Snoring comes in the upper half of a
  // sine, about every 2.6 seconds, shifted by the index. The two weights below share the same
  // amount and together never exceed 100.
  const float blink = blinkTime_ < 0 ? 0 : Moves().blink(blinkTime_), sleepy = 1 - eyeOpenWeight_,
              shut = std::max(sleepy, blink),
              snore = sleepy * std::max(0.0f, std::sin(static_cast<float>(Time::Now()) * 2.4f +
                                                       static_cast<float>(index)));
  skin->SetBlendShapeWeight(kSleep, 100 * shut * (1 - snore));
  skin->SetBlendShapeWeight(kSnore, 100 * shut * snore);
  skin->SetBlendShapeWeight(kSmile, 100 * eyeOpenWeight_);
  for (const Object& eye : eyes)
    eye->SetLocalRotation(Quaternion::LookRotation(Vector3(pupil_.x, pupil_.y, 1)));
  HideFarEyes();
}

// Pressed flat, it doesn't cover the face on its other side, and eyes at its edge stick out like splinters.
void TopFloorTeaMachineSection::HideFarEyes() const {
  // Nothing changes at full height, and from half height on the effect is complete.
  const float flat = Clamp01(2 * (1 - mainPivot->LocalScale().y)), reach = 0.22f * mainPivot->LossyScale().x;
  for (const std::vector<Object>* pair : {&eyes, &backEyes})
    for (const Object& eye : *pair) {
      // 0 for eyes at least 2.8 reaches in front of the pivot, 1 from 1.8 reaches on backwards.
      // Just those well to the front keep their size when it is flat, and 0.01 keeps the others
      // from a scale of zero.
      const float far = Clamp01((eye->Position().z - mainPivot->Position().z) / reach + 2.8f);
      eye->SetLocalScale(std::max(0.01f, 1 - flat * far));
    }
}

// --- All of them

void TopFloorTeaMachineInsideSections::Setup() {
  int place = 0;
  // The place in the list becomes the index, on which depth, start angle and note all rest, so the
  // order in the list matters.
  for (TopFloorTeaMachineSection& section : insideSections) section.Setup(*magicObject, place++);
  OnResetMagicObject();
}

void TopFloorTeaMachineInsideSections::Show(bool show) {
  for (TopFloorTeaMachineSection& section : insideSections) show ? section.Show() : section.Hide();
}

void TopFloorTeaMachineInsideSections::OnResetMagicObject() {
  sleepingVolume_ = 0;
  for (TopFloorTeaMachineSection& section : insideSections) {
    section.Reset();
    // Pose would switch it off, but it doesn't run before the opening has begun.
    section.mainPivot->SetActive(false);
  }
}

void TopFloorTeaMachineInsideSections::OnTouchStart(STTouch& touch) {
  for (TopFloorTeaMachineSection& section : insideSections) section.OnTouchStart(touch);
}

void TopFloorTeaMachineInsideSections::OnTouchEnd(STTouch& touch) {
  for (TopFloorTeaMachineSection& section : insideSections) section.OnTouchEnd(touch);
}

void TopFloorTeaMachineInsideSections::Tick() {
  const float seconds = Time::DeltaTime();
  // Spin divides by this.
  if (seconds <= 0) return;
  if (magicObject->open.HasBegun())
    for (TopFloorTeaMachineSection& section : insideSections) section.Spin(seconds);
  if (magicObject->unlockByDragSequence.IsCompleted()) return;
  float asleep = 0;
  // Hidden sleepers are still heard faintly: with three sections, one in sight and all asleep, it
  // is 1.2 / 3 = 0.4.
  for (const TopFloorTeaMachineSection& section : insideSections)
    asleep += section.isPupilOpen ? 0 : section.IsVisible() ? 1 : 0.1f;
  asleep /= static_cast<float>(insideSections.size());
  if (asleep <= 0) return;
  sleepingVolume_ = Lerp(sleepingVolume_, asleep, 10 * seconds);
  sleepingLoopSource_ = AudioManager::PlayLoop(TeaMachineSound(&Fx::segment_sleepingLoop),
                                               sleepingLoopSource_, 0.0f, sleepingVolume_);
}

void TopFloorTeaMachineInsideSections::LateTick() {
  if (!magicObject->open.HasBegun()) return;
  for (TopFloorTeaMachineSection& section : insideSections) section.Look(Time::DeltaTime());
}

// --- Wake them

std::vector<TopFloorTeaMachineSection>& TopFloorTeaMachineUnlockByDrag::Sections() {
  return magicObject->insides.insideSections;
}

// In a hidden order that is another one at each visit.
void TopFloorTeaMachineUnlockByDrag::Setup() {
  // Holds each index once, so a shuffle changes the order but can't lose a section.
  affectanceList_.resize(Sections().size());
  std::iota(affectanceList_.begin(), affectanceList_.end(), 0);
  Utils::ShuffleArray(affectanceList_);
}

// It turns all that come before it, ever in the other direction.
void TopFloorTeaMachineUnlockByDrag::ApplyRotation(float rotation, const TopFloorTeaMachineSection& section) {
  static constexpr float kAngleMultipliers[] = {1.5f, 4.123f, 0.5f};
  // With the order 2, 0, 1, a turn of 10 on section 1 turns section 2 by -15 and section 0 by
  // about 62, since the factors build up along the way. The first in the order moves no other. So
  // the puzzle can be solved by setting the last one first and working back to the front.
  for (size_t i = 0; i < affectanceList_.size() && affectanceList_[i] != section.index; ++i) {
    rotation *= -kAngleMultipliers[i % 3];
    Sections()[static_cast<size_t>(affectanceList_[i])].ApplyExtraRotation(rotation);
  }
}

TopFloorTeaMachineSection& TopFloorTeaMachineUnlockByDrag::GetAlignedSection(
    TopFloorTeaMachineSection& section) {
  const auto other =
      std::ranges::find_if(Sections(), [&](const auto& one) { return &one != &section && one.isPupilOpen; });
  return other == Sections().end() ? section : *other;
}

void TopFloorTeaMachineUnlockByDrag::OnCompleted() {
  for (TopFloorTeaMachineSection& section : Sections()) {
    // Both are needed: the flag, and a time above the 0.1 that AnimatePupil waits for.
    section.isPupilOpen = true;
    section.alignedTime = 1;
  }
}

// Towards the child or away from it: both count, since they have a face on either side of sleep.
int TopFloorTeaMachineUnlockByDrag::CountAligned(float seconds) {
  // Cleared for all before the pairs are compared, so that what counts is this frame alone.
  for (TopFloorTeaMachineSection& section : Sections()) section.isPupilOpen = false;
  for (TopFloorTeaMachineSection& one : Sections())
    for (TopFloorTeaMachineSection& other : Sections()) {
      const Vector3 a = one.Forward(), b = other.Forward();
      // Each may look up to about 53 degrees away from straight to the front or back, and the two
      // must lie within about 45 degrees of one line. The absolute value lets one face forward and
      // the other backward.
      if (&one != &other && std::abs(a.x) < 0.8f && std::abs(b.x) < 0.8f && std::abs(Dot(a, b)) > 0.7f)
        one.isPupilOpen = true;
    }
  int aligned = 0;
  for (TopFloorTeaMachineSection& section : Sections()) {
    // Hidden sections may open a partner's eyes but gather no time themselves, and one frame out
    // of line starts the count again.
    section.alignedTime = section.isPupilOpen && section.IsVisible() ? section.alignedTime + seconds : 0;
    aligned += section.alignedTime > 0.5f ? 1 : 0;
  }
  return aligned;
}

void TopFloorTeaMachineUnlockByDrag::LateTick() {
  if (IsCompleted()) return;
  const float seconds = Time::DeltaTime();
  if (CountAligned(seconds) != 3) {
    // All progress is lost at once, and the end sound is played just when there was some.
    if (std::exchange(solvedTime_, 0) > 0)
      AudioManager::PlayEffect(TeaMachineSound(&Fx::alignedSegments_indicationEndEffect));
    return;
  }
  if (solvedTime_ == 0) AudioManager::PlayEffect(TeaMachineSound(&Fx::alignedSegments_indicationStartEffect));
  solvedTime_ += seconds;
  if (solvedTime_ > solveTimeDuration_) {
    Play(TeaMachineSound(&Fx::alignedIndicationEndEffect), -5);
    return Complete();
  }
  // The hum rises with the progress: from volume 0.5 to 2, and from its plain pitch to that of
  // note 8.
  const float share = Clamp01(GetNormalizedSolvingTime());
  alignedIndicationLoopSource_ = AudioManager::PlayLoop(
      TeaMachineSound(&Fx::alignedSegments_indicationLoopEffect), alignedIndicationLoopSource_, 0.0f,
      0.5f + 1.5f * share, Lerp(1, Utils::ComputeNotePitch(8), share));
}

}  // namespace Creakhall
