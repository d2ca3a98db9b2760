#include "modules/Creakhall/topfloor/teamachine/Sections.h"

#include <numeric>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Fx = Creakhall::TopFloorTeaMachineSoundFx;
using Scales = Toolkit::Vector2AnimationCurve;

namespace Creakhall {

static void Play(const AudioManager::Effect& effect, float note) {
  AudioManager::PlayEffect(effect, 0.0f, AudioManager::kOwnVolume, Utils::ComputeNotePitch(note));
}

// How all of them move. Scales are across and up, and are added.
struct SectionMoves {
  // It likes to stop with its face to the child, or away from it.
  Curve rotation{
      "0:0 25:6 60:64 90:90 120:116 155:174 180:180 205:186 240:244 270:270 300:296 335:354 360:360"};
  Scales touch{Curve("0:0 0.08:0.06 0.2:0.03"), Curve("0:0 0.08:-0.12 0.2:-0.06")},
      speed{Curve("0:0 1:-0.07"), Curve("0:0 1:0.07")},
      idle{Curve("0:0 1.3:0.02 2.6:0 loop"), Curve("0:0 1.3:-0.035 2.6:0 loop")},
      aligned{Curve("0:0 0.1:0.08 0.25:-0.05 0.4:0.02 0.5:0"),
              Curve("0:0 0.1:-0.1 0.25:0.12 0.4:0.04 0.5:0.05")};
  Curve released{"0:1 0.1:-0.5 0.24:0.25 0.4:0"}, pulse{"0:0 0.09:0.045 0.18:0 loop"};
  Curve popUp{"0:0 0.12:1.25 0.22:0.92 0.32:1"}, hide{"0:0 0.22:1"};
  Curve showThroughHole{"0:0 0.25:1"}, blink{"0:0 0.07:1 0.16:0"};
};
static const SectionMoves& Moves() {
  static const SectionMoves moves;
  return moves;
}

// --- One sleeper

void TopFloorTeaMachineSection::Fields(FieldVisitor& f) {
  f("mainPivot", mainPivot), f("head", head), f("body", body), f("skin", skin), f("eyes", eyes);
}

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
  _rotation = _prevRotation = 120 * place;
  _triggerSoundTimer = 120 * place;
  _rotationSpeed = _previousRotationSpeed = _lerpedRotationSpeed = _eyeOpenWeight = alignedTime = 0;
  relativePosition = 1 - Depth() / (TopFloorTeaMachineOpen::kMost + TopFloorTeaMachineOpen::kRim);
  _state = State::InHiding;
  _touch = nullptr;
  isPupilOpen = _eyesOpen = false;
  _tapCount = 0;
}

void TopFloorTeaMachineSection::Hide() {
  if (_state == State::InHiding) return;
  _state = _state == State::Stuck ? State::HidingFromStuck : State::HidingFromShowing;
  _hideTime = 0;
}

void TopFloorTeaMachineSection::Stuck() {
  _state = State::Stuck;
  _stuckAnimation = 0;
}

void TopFloorTeaMachineSection::PopUp() {
  _state = State::PopUp;
  _popUpTime = 0;
  Play(TeaMachineSound(&Fx::segment_plopEffect), static_cast<float>(index));
}

// --- Fingers

// While they are to be turned it is easier to hit them.
bool TopFloorTeaMachineSection::IsInterestedInTouch(const STTouch& touch) const {
  if (_touch || touch.Used || _state == State::InHiding) return false;
  const Vector3 size = mainPivot->LossyScale(), place = mainPivot->Position(), at = TouchAtZ(touch, place.z);
  const float wide = size.x * (machine_->unlockByDragSequence.IsActive() ? 2 : 1);
  return std::abs(at.x - place.x) < wide && std::abs(at.y - place.y - 0.47f * size.y) < 0.5f * size.y;
}

void TopFloorTeaMachineSection::OnTouchStart(STTouch& touch) {
  if (!IsInterestedInTouch(touch)) return;
  _touch = &touch;
  touch.Used = true;
  _touchTime = 0;
  _releaseSliceScale = {};
  _prevTouchX = TouchAtZ(touch, mainPivot->Position().z).x;
}

// A flick lets it go on; each tap pushes it harder to the side that was touched.
void TopFloorTeaMachineSection::OnTouchEnd(STTouch& touch) {
  if (_touch != &touch) return;
  _touch = nullptr;
  _releaseSliceScale = -Moves().touch.EvaluateXYX(_touchTime);
  _releaseTouchTime = 0;
  if (touch.HorizontallySlided() && _rotationSpeed == 0) {
    _rotationSpeed = 2 * _previousRotationSpeed;
  } else if (touch.Tapped()) {
    const float push = 400 + 1600 * std::min(static_cast<float>(_tapCount++) / 12, 1.0f);
    _rotationSpeed += TouchAtZ(touch, mainPivot->Position().z).x >= mainPivot->Position().x ? push : -push;
  } else {
    _tapCount = 0;
  }
  _previousRotationSpeed = _rotationSpeed;
}

void TopFloorTeaMachineSection::Spin(float seconds) {
  static constexpr float kDraggingSensibility = -23;  // its face follows the finger
  const float freedom = machine_->unlockByDragSequence.IsCompleted() ? 0.1f : 1;
  if (_touch) {
    const float x = TouchAtZ(*_touch, mainPivot->Position().z).x,
                wanted = (x - std::exchange(_prevTouchX, x)) * kDraggingSensibility / (0.5f * seconds);
    _rotationSpeed = Lerp(_rotationSpeed, wanted, 10 * seconds);
    _touchTime += seconds;
  } else {
    _rotationSpeed = Lerp(_rotationSpeed, 0, 2 * seconds);
    _releaseTouchTime += seconds;
  }
  const float turn = freedom * seconds * _rotationSpeed;
  if (turn == 0) return;
  _rotation += turn;
  machine_->unlockByDragSequence.ApplyRotation(freedom * turn, *this);
}

// Once for each full turn.
void TopFloorTeaMachineSection::Crack(float seconds) {
  static constexpr float kTurn = 360;
  const float turned = DeltaAngle(_prevRotation, _rotation);
  _prevRotation = _rotation;
  if (seconds > 0) _lerpedRotationSpeed = Lerp(_lerpedRotationSpeed, turned / seconds, 10 * seconds);
  _triggerSoundTimer -= turned;
  if (_triggerSoundTimer >= 0 && _triggerSoundTimer <= kTurn) return;
  _triggerSoundTimer += _triggerSoundTimer < 0 ? kTurn : -kTurn;
  AudioManager::PlayEffect(TeaMachineSound(&Fx::crackEffect), 0.0f, 1,
                           Utils::ComputeNotePitch(2 * static_cast<float>(index)));
}

// --- How it looks

// They swell in turn while they hold still in line.
Vector3 TopFloorTeaMachineSection::GetFullyAlignedScale(float timeOffset) const {
  const TopFloorTeaMachineUnlockByDrag& unlock = machine_->unlockByDragSequence;
  if (unlock.IsCompleted() && machine_->pumpingSequence.IsCompleted()) return {};
  const float solved = Clamp01(unlock.GetNormalizedSolvingTime()), quick = 0.15f * solved;
  const Curve& pulse = Moves().pulse;
  const float size = pulse((quick + 0.75f) * (pulse.Duration() / 6 * static_cast<float>(index) + timeOffset) +
                           (quick + 0.5f) * static_cast<float>(Time::Now())) *
                     (unlock.IsCompleted() ? 1 : std::min(solved / 0.1f, 1.0f));
  return {-0.5f * size, size, -0.5f * size};
}

Vector3 TopFloorTeaMachineSection::Aligned(float seconds) {
  const bool awake = _eyesOpen && !machine_->pumpingSequence.IsCompleted();
  _alignedScaleTime =
      awake ? std::max(0.0f, _alignedScaleTime) + seconds : std::min(0.0f, _alignedScaleTime) - seconds;
  if (awake) return Moves().aligned.EvaluateXYX(_alignedScaleTime) + GetFullyAlignedScale(0);
  return Moves().aligned.EvaluateXYX(Moves().aligned.Duration()) * Clamp01(1 + 5 * _alignedScaleTime);
}

// Narrow, as long as it is in there.
void TopFloorTeaMachineSection::GoThroughHole(Vector3& bodyScale, float seconds) {
  const TopFloorTeaMachineOpen& open = machine_->open;
  const bool inside = open.IsPopingEnabled() && open.Height() - Depth() < -0.02f;
  if (inside != std::exchange(_isGoingThroughHole, inside) &&
      !machine_->unlockByDragSequence.IsTransitioningIntoPumping() && open.normalizedCompression < 0.99f)
    Play(TeaMachineSound(&Fx::segment_bodyShowEffect), static_cast<float>(inside ? 2 * index : -index));
  _throughHole = MoveTowards(_throughHole, inside ? 1 : 0, seconds / Moves().showThroughHole.Duration());
  const float narrow = Moves().showThroughHole(_throughHole * Moves().showThroughHole.Duration());
  bodyScale.x = Lerp(bodyScale.x, 0.72f, narrow);
  bodyScale.z = Lerp(bodyScale.z, 0.72f, narrow);
}

void TopFloorTeaMachineSection::Look(float seconds) {
  Crack(seconds);
  mainPivot->SetLocalEulerAngles({0, Moves().rotation(Repeat(_rotation, 360)), 0});
  const float sleepy = 1 - _eyeOpenWeight, fast = std::min(std::abs(_lerpedRotationSpeed) / 1000, 1.0f),
              time = 0.5f * (static_cast<float>(Time::Now()) +
                             static_cast<float>(index) / 6 * Moves().idle.Duration());
  const Vector3 speed = Moves().speed.EvaluateXYX(fast), idle = Moves().idle.EvaluateXYX(time) * sleepy,
                push = (_touch ? Moves().touch.EvaluateXYX(_touchTime)
                               : -_releaseSliceScale * Moves().released(_releaseTouchTime)) *
                       (1 - fast);
  Vector3 bodyScale = Vector3(1, 1, 1) + speed + push + idle * 0.5f + Aligned(seconds);
  GoThroughHole(bodyScale, seconds);
  const Vector3 pulse = GetFullyAlignedScale(0.5f);
  const Vector3 headScale =
      Vector3(1, 1, 1) + speed * 2 + push * 0.5f + idle + Vector3(pulse.x, 2 * pulse.y, pulse.z);
  Pose(seconds, headScale, bodyScale, 0.3f * (bodyScale.y - 1));
  AnimatePupil(seconds);
}

// It comes out of the hole under the top, and goes back into it.
void TopFloorTeaMachineSection::Pose(float seconds, Vector3 headScale, Vector3 bodyScale, float headRise) {
  static constexpr float kStuckTime = TopFloorTeaMachineOpen::kStuckTime;
  const float hole = Depth() - machine_->open.Height();
  const Vector3 hiding(0, hole - 0.75f, 0), peeking(0, hole - 0.45f, 0);
  float out = 1, size = 1;
  Vector3 from = hiding;
  switch (_state) {
    case State::HidingFromShowing:
      out = 1 - Moves().hide(_hideTime += seconds);
      size = 0.3f + 0.7f * out;
      if (_hideTime >= Moves().hide.Duration()) _state = State::InHiding;
      break;
    case State::HidingFromStuck:
    case State::Stuck:
      _stuckAnimation += (_state == State::Stuck ? 1 : -1) * seconds / kStuckTime;
      if (_stuckAnimation < 0) _state = State::InHiding;
      _stuckAnimation = Clamp01(_stuckAnimation);
      out = 0;
      from = Lerp(hiding, peeking, _stuckAnimation);
      size = 0.6f;
      break;
    case State::PopUp:
      from = peeking;
      out = Moves().popUp(_popUpTime += seconds);
      size = 0.6f + 0.4f * out;
      if (_popUpTime >= Moves().popUp.Duration()) _state = State::Showing;
      break;
    default:
      break;
  }
  mainPivot->SetActive(_state != State::InHiding);
  head->SetLocalPosition(from + (headPlace_ + Vector3(0, headRise, 0) - from) * out);
  body->SetLocalPosition(from + (bodyPlace_ - from) * out);
  head->SetLocalScale(headScale * size);
  body->SetLocalScale(bodyScale * size);
}

// --- Its eyes

void TopFloorTeaMachineSection::ToggleEyes(bool open) {
  _eyesOpen = open;
  _animationTime = 0;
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
  machine_->unlockByDragSequence.GetAlignedSection(*this).Blink(true);
}

// Once they are free: back and forth, with a blink each time.
void TopFloorTeaMachineSection::Wander(float seconds) {
  _pupilDuration -= seconds;
  const float begun = (_animationTime - 0.3f) / 0.05f;
  _pupil = Lerp(_pupil, _pupilTarget * Clamp01(begun), Clamp01(seconds * _pupilSpeed));
  if (!machine_->unlockByDragSequence.IsCompleted()) {
    const float solving = machine_->unlockByDragSequence.GetNormalizedSolvingTime();
    if (solving > 0 && std::fmod(solving + static_cast<float>(index) / 24, 0.125f) < 1 / 24.0f) Blink();
    return;
  }
  if (_pupilDuration > 0 || begun < 1) return;
  _pupilAngle += (180 + Random::Range(-60.0f, 60.0f)) * kDegToRad;
  _pupilTarget = Vector3(std::cos(_pupilAngle), std::sin(_pupilAngle), 0) * Random::Range(0.16f, 0.36f);
  _pupilSpeed = Random::Range(15.0f, 30.0f);
  _pupilDuration = Random::Range(1.0f, 2.0f);
  Blink();
}

void TopFloorTeaMachineSection::AnimatePupil(float seconds) {
  if (const bool wanted = isPupilOpen && alignedTime > 0.1f; wanted != _eyesOpen) ToggleEyes(wanted);
  _eyeOpenWeight = Lerp(_eyeOpenWeight, _eyesOpen ? 1 : 0, 10 * seconds);
  _animationTime += seconds;
  if (_blinkTime >= 0 && (_blinkTime += seconds) > Moves().blink.Duration()) _blinkTime = -1;
  if (_eyesOpen)
    Wander(seconds);
  else
    _pupil = Lerp(_pupil, Vector3(), seconds);
  ShowEyes();
}

void TopFloorTeaMachineSection::ShowEyes() const {
  static constexpr int kSleep = 0, kSnore = 1, kSmile = 2;
  const float blink = _blinkTime < 0 ? 0 : Moves().blink(_blinkTime), sleepy = 1 - _eyeOpenWeight,
              shut = std::max(sleepy, blink),
              snore = sleepy * std::max(0.0f, std::sin(static_cast<float>(Time::Now()) * 2.4f +
                                                       static_cast<float>(index)));
  skin->SetBlendShapeWeight(kSleep, 100 * shut * (1 - snore));
  skin->SetBlendShapeWeight(kSnore, 100 * shut * snore);
  skin->SetBlendShapeWeight(kSmile, 100 * _eyeOpenWeight);
  for (const Object& eye : eyes)
    eye->SetLocalRotation(Quaternion::LookRotation(Vector3(_pupil.x, _pupil.y, 1)));
}

// --- All of them

void TopFloorTeaMachineInsideSections::Setup() {
  int place = 0;
  for (TopFloorTeaMachineSection& section : insideSections) section.Setup(*magicObject, place++);
  OnResetMagicObject();
}

void TopFloorTeaMachineInsideSections::Show(bool show) {
  for (TopFloorTeaMachineSection& section : insideSections) show ? section.Show() : section.Hide();
}

void TopFloorTeaMachineInsideSections::OnResetMagicObject() {
  _sleepingVolume = 0;
  for (TopFloorTeaMachineSection& section : insideSections) {
    section.Reset();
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
  if (seconds <= 0) return;
  if (magicObject->open.HasBegun())
    for (TopFloorTeaMachineSection& section : insideSections) section.Spin(seconds);
  if (magicObject->unlockByDragSequence.IsCompleted()) return;
  float asleep = 0;
  for (const TopFloorTeaMachineSection& section : insideSections)
    asleep += section.isPupilOpen ? 0 : section.IsVisible() ? 1 : 0.1f;
  asleep /= static_cast<float>(insideSections.size());
  if (asleep <= 0) return;
  _sleepingVolume = Lerp(_sleepingVolume, asleep, 10 * seconds);
  _sleepingLoopSource = AudioManager::PlayLoop(TeaMachineSound(&Fx::segment_sleepingLoop),
                                               _sleepingLoopSource, 0.0f, _sleepingVolume);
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
  _affectanceList.resize(Sections().size());
  std::iota(_affectanceList.begin(), _affectanceList.end(), 0);
  Utils::ShuffleArray(_affectanceList);
}

// It turns all that come before it, ever in the other direction.
void TopFloorTeaMachineUnlockByDrag::ApplyRotation(float rotation, const TopFloorTeaMachineSection& section) {
  static constexpr float kAngleMultipliers[] = {1.5f, 4.123f, 0.5f};
  for (size_t i = 0; i < _affectanceList.size() && _affectanceList[i] != section.index; ++i) {
    rotation *= -kAngleMultipliers[i % 3];
    Sections()[static_cast<size_t>(_affectanceList[i])].ApplyExtraRotation(rotation);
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
    section.isPupilOpen = true;
    section.alignedTime = 1;
  }
}

// Towards the child or away from it: both count, since they have a face on either side of sleep.
int TopFloorTeaMachineUnlockByDrag::CountAligned(float seconds) {
  for (TopFloorTeaMachineSection& section : Sections()) section.isPupilOpen = false;
  for (TopFloorTeaMachineSection& one : Sections())
    for (TopFloorTeaMachineSection& other : Sections()) {
      const Vector3 a = one.Forward(), b = other.Forward();
      if (&one != &other && std::abs(a.x) < 0.8f && std::abs(b.x) < 0.8f && std::abs(Dot(a, b)) > 0.7f)
        one.isPupilOpen = true;
    }
  int aligned = 0;
  for (TopFloorTeaMachineSection& section : Sections()) {
    section.alignedTime = section.isPupilOpen && section.IsVisible() ? section.alignedTime + seconds : 0;
    aligned += section.alignedTime > 0.5f ? 1 : 0;
  }
  return aligned;
}

void TopFloorTeaMachineUnlockByDrag::LateTick() {
  if (IsCompleted()) return;
  const float seconds = Time::DeltaTime();
  if (CountAligned(seconds) != 3) {
    if (std::exchange(_solvedTime, 0) > 0)
      AudioManager::PlayEffect(TeaMachineSound(&Fx::alignedSegments_indicationEndEffect));
    return;
  }
  if (_solvedTime == 0) AudioManager::PlayEffect(TeaMachineSound(&Fx::alignedSegments_indicationStartEffect));
  _solvedTime += seconds;
  if (_solvedTime > _solveTimeDuration) {
    Play(TeaMachineSound(&Fx::alignedIndicationEndEffect), -5);
    return Complete();
  }
  const float share = Clamp01(GetNormalizedSolvingTime());
  _alignedIndicationLoopSource = AudioManager::PlayLoop(
      TeaMachineSound(&Fx::alignedSegments_indicationLoopEffect), _alignedIndicationLoopSource, 0.0f,
      0.5f + 1.5f * share, Lerp(1, Utils::ComputeNotePitch(8), share));
}

}  // namespace Creakhall
