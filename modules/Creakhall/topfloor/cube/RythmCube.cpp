#include "modules/Creakhall/topfloor/cube/RythmCube.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

static void Shake(float duration, float angle, float radius) {
  if (const Ref<CameraController>& camera = TopFloor::Here().cameraController)
    camera->ScreenShake(duration, angle, radius);
}

// --- One of the row

void TopFloorRythmCubeBeat::Set(TopFloorRythmCube& cube, TopFloorRythmCubeBeat& next, int index) {
  rythmCube = &cube;
  nextBeat = &next;
  beatIndex = index;
  _originalPosition = graphicsPivot->Position();
  _originalScale = graphicsPivot->LocalScale();
  _insideBallTrail = insideBallPivot->Get<TrailRenderer>();
  graphicsPivot->GetBelow<Renderer>()->SetSharedMaterial(cube.MaterialOf(index).material);
}

bool TopFloorRythmCubeBeat::IsLast() const { return nextBeat->IsFirst(); }

static void Play(const AudioManager::Effect& effect, const Vector3& place, float semitones = 0) {
  AudioManager::PlayEffect(effect, place, AudioManager::kOwnVolume, Utils::ComputeNotePitch(semitones));
}

void TopFloorRythmCubeBeat::OnReset() {
  ResetAllVars();
  _appear = _disappear = _closing = _hang = _nextHangToneTimer = -1;
  _hasAppearAnimation = _hasBall = true;
  _finishedCubeAnimation = _isCompleted = _hasCancelledTone = false;
  _pendingHangTones = 0;
  graphicsPivot->SetPosition(_originalPosition);
  graphicsPivot->SetLocalScale(_originalScale);
  graphicsPivot->SetActive(false);
  insideBallPivot->SetActive(false);
  _insideBallShadow.Drop();
  _shadow.Drop();
}

void TopFloorRythmCubeBeat::OnActivated() {
  OnReset();
  if (IsFirst()) Appear(false);
}

// A call that comes back to a cube that is still there closes the row.
bool TopFloorRythmCubeBeat::Appear(bool animate) {
  if (_state == State::None) {
    _hasAppearAnimation = animate;
    _appear = animate ? 0 : rythmCube->appearScaleCurve.Duration();
    if (!animate) return false;
    ++rythmCube->maxBeatCount;
    Play(CubeSound(&Fx::rythmCube_cubeAppearEffect), _originalPosition, 2.0f * static_cast<float>(beatIndex));
    return false;
  }
  _hasBall = false;
  if (!std::exchange(_isCompleted, true)) {
    if (beatIndex == 1) rythmCube->shakeAnimationTime = 0;
    if (IsLast()) rythmCube->endTransitionAnimationTime = 0;
    if (IsFirst()) Play(CubeSound(&Fx::rythmCube_prepareEndingEffect), _originalPosition);
  }
  if (_closing < 0) _closing = 0;
  return true;
}

void TopFloorRythmCubeBeat::Take(STTouch& touch) {
  touch.Used = true;
  _touch = &touch;
}

void TopFloorRythmCubeBeat::LetGo(const STTouch& touch) {
  if (_touch == &touch) _touch = nullptr;
}

void TopFloorRythmCubeBeat::Tick(float seconds) {
  Launch(seconds);
  Close(seconds);
  PlaceBall(seconds);
  Show(seconds);
  CheckStateChange();
  ToneTick(seconds);
}

// As long as a finger is down, the ball stays in.
void TopFloorRythmCubeBeat::Launch(float seconds) {
  _launched = std::max(0.0f, _open);
  if (_open < 0 || _falls) return;
  const TopFloorRythmCube& cube = *rythmCube;
  const float before = _open, limit = cube.touchDownLimit;
  _open += seconds;
  if (_state == State::Tapped && _touch) _open = std::min(_open, limit);
  auto passes = [&](float moment) { return before < moment && _open >= moment; };
  if (passes(limit + 0.01f))
    cube.PlayBurst(_originalPosition, nextBeat->_originalPosition, cube.MaterialOf(beatIndex).cubeColor);
  if (passes(limit + 0.1f)) {
    Play(CubeSound(&Fx::rythmCube_touchPressReleaseEffect), _originalPosition);
    Play(CubeSound(&Fx::rythmCube_beepEffect), _originalPosition, 2.0f * static_cast<float>(beatIndex));
  }
  const float event = IsLast() ? cube.endNextBeatAppearTimeEvent : cube.nextBeatAppearTimeEvent;
  if (_state == State::BallGoingUp && passes(event) && nextBeat->Appear(true)) _hasBall = false;
  _open = _state == State::Tapped ? _open : std::min(_open, event);
  _launched = _open;
}

// Each flies into the next one, the first after a pause.
void TopFloorRythmCubeBeat::Close(float seconds) {
  if (_closing < 0) return;
  const TopFloorRythmCube& cube = *rythmCube;
  const float wait = (IsFirst() ? cube.pauseBeforeEnd : 0) + cube.closingLength, before = _closing;
  _closing += seconds;
  const float flown = cube.endJumpOffCurve(std::max(0.0f, before - wait));
  _launched = cube.endJumpOffCurve(std::max(0.0f, _closing - wait));
  if (IsLast() || _finishedCubeAnimation) return;
  if (before < wait && _closing >= wait)
    Play(CubeSound(&Fx::rythmCube_endingMoveEffect), _originalPosition, 2.0f * static_cast<float>(beatIndex));
  if (flown >= cube.endNextBeatAppearTimeEvent || _launched < cube.endNextBeatAppearTimeEvent) return;
  nextBeat->Appear(true);
  _finishedCubeAnimation = true;
  graphicsPivot->SetActive(false);
  _shadow.Drop();
}

// In an arc from this cube to the next.
void TopFloorRythmCubeBeat::PlaceBall(float seconds) {
  if (_goingDown >= 0) _goingDown += seconds * _goingDownSpeedFactor;
  const float back = _goingDown >= 0 ? rythmCube->jumpDownCurve(_goingDown) : 0;
  const float share = rythmCube->jumpOffCurve(_launched) * (1 - back);
  const bool isOut = _closing < 0 && (_state == State::BallGoingUp || _state == State::BallGoingDown ||
                                      _state == State::WaitingForNextCube);
  const Vector3 middle(0, 0.8f, 0);
  insideBallPivot->SetPosition(Lerp(_originalPosition, nextBeat->_originalPosition, share) + middle +
                               Vector3(0, 4.4f * share * (1 - share), 0));
  const bool wasSeen = insideBallPivot->ActiveSelf(), isSeen = isOut && _hasBall;
  if (wasSeen != isSeen) insideBallPivot->SetActive(isSeen);
  if (isSeen && !wasSeen && _insideBallTrail) _insideBallTrail->Clear();
  if (isSeen)
    _insideBallShadow.Tick(*insideBallPivot, {0.7f, 0.01f, 0.7f}, TopFloor::ShadowPlane());
  else
    _insideBallShadow.Drop();
}

void TopFloorRythmCubeBeat::Show(float seconds) {
  if (_finishedCubeAnimation) return;
  const TopFloorRythmCube& cube = *rythmCube;
  for (float* time : {&_appear, &_disappear, &_close, &_hang})
    if (*time >= 0) *time += seconds;
  const float there =
      _appear < 0 ? 0 : cube.appearScaleCurve(_appear) * cube.disappearScaleCurve(std::max(0.0f, _disappear));
  Vector3 size = _originalScale;
  if (_open >= 0 && !_falls) size += cube.openScaleCurve.EvaluateXYX(_open);
  if (_close >= 0) size += cube.closeScaleCurve.EvaluateXYX(_close);
  if (_hang >= 0) size += cube.hangScaleCurve.EvaluateXYX(_hang);
  if (_closing >= 0) size = ShakenSize();
  graphicsPivot->SetActive(there > 0);
  graphicsPivot->SetLocalScale(size * std::max(there, 0.001f));
  if (_closing >= 0) Travel();
  if (there > 0) _shadow.Tick(*graphicsPivot, {1, 0.01f, 1}, TopFloor::ShadowPlane());
}

// It gets smaller as it flies into the next one.
Vector3 TopFloorRythmCubeBeat::ShakenSize() const {
  const TopFloorRythmCube& cube = *rythmCube;
  Vector3 size = _originalScale;
  if (!IsLast()) size = size * (1 - 0.5f * std::min(2 * _launched, 1.0f));
  if (IsFirst())
    size += cube.preEndingShakeScaleCurve.EvaluateXYX(cube.preEndShakeTimeSpeedCurve(_closing)) *
            cube.preEndShakeScaleWeightCurve(_closing);
  if (const float shaken = cube.shakeAnimationTime; shaken >= 0)
    size += cube.endShakeScaleCurve.EvaluateXYX(cube.endShakeTimeSpeedCurve(shaken)) *
            cube.endShakeTimeScaleCurve(shaken);
  return Scale(size, cube.preEndingStartScaleCurve.EvaluateXYX(_closing));
}

// The last one carries all of them to the middle, and sinks.
void TopFloorRythmCubeBeat::Travel() {
  const TopFloorRythmCube& cube = *rythmCube;
  const Vector3 shiver =
      cube.shakeAnimationTime >= 0 || IsFirst() ? cube.endShakeOffsetCurve.Evaluate(_closing) : Vector3();
  if (!IsLast()) {
    const float share = cube.jumpOffCurve(_launched);
    graphicsPivot->SetPosition(Lerp(_originalPosition, nextBeat->_originalPosition, share) +
                               Vector3(0, 3 * share * (1 - share), 0) + shiver);
    return;
  }
  const float time = cube.endTransitionAnimationTime,
              there = cube.endTransitionGoToCenterOffsetCurve.Duration();
  const Vector3 center = cube.centerPositionPivot->Position();
  Vector3 place =
      _originalPosition + (center - _originalPosition) * cube.endTransitionGoToCenterOffsetCurve(time);
  if (time > there) {
    const float end = cube.endPositionPivot->Position().y;
    place.y = end + (place.y - end) * cube.endTransitionGoDownOffsetCurve(time - there);
  }
  graphicsPivot->SetPosition(place + shiver);
}

void TopFloorRythmCubeBeat::Press() {
  _state = State::Tapped;
  _open = 0;
  _falls = false;
  _goingDownSpeedFactor = 1;
  Play(IsFirst() ? CubeSound(&Fx::rythmCube_pickUpPhoneToneEffect)
                 : CubeSound(&Fx::rythmCube_touchPressEffect),
       _originalPosition);
}

void TopFloorRythmCubeBeat::CheckStateChange() {
  const TopFloorRythmCube& cube = *rythmCube;
  switch (_state) {
    case State::None:
      if (_appear >= 0) _state = State::Appearing;
      break;
    case State::Appearing:
      if (_touch) return Press();
      if (_appear >= cube.appearScaleCurve.Duration()) _state = State::Idle;
      break;
    case State::Idle:
      if (_touch) return Press();
      if (_hasAppearAnimation) _state = State::Disappearing;
      break;
    case State::Tapped:
      if (!_touch) _state = State::BallGoingUp;
      break;
    case State::BallGoingUp:
      if (nextBeat->IsVisible()) {
        _state = State::WaitingForNextCube;
      } else if (_touch) {  // a tap while the ball flies breaks the call off
        _goingDownSpeedFactor = 2;
        GoDown();
      }
      break;
    case State::WaitingForNextCube:
      if (nextBeat->IsVisible() || _isCompleted) break;
      _goingDownSpeedFactor *= nextBeat->GoingDownSpeedFactor();
      GoDown();
      break;
    case State::BallGoingDown:
      if (cube.jumpDownCurve(_goingDown) > 0.95f) Land();
      break;
    case State::Closing:
      if (_close <= cube.closeScaleCurve.Duration()) break;
      if (_hasAppearAnimation)
        _state = State::Disappearing;
      else
        ResetAllVars();
      break;
    case State::Disappearing:
      if (_disappear < 0) {
        _disappear = 0;
        Play(CubeSound(&Fx::rythmCube_cubeAppearEffect), _originalPosition,
             -2.0f * static_cast<float>(beatIndex));
      } else if (_disappear > cube.disappearScaleCurve.Duration()) {
        ResetAllVars();
      }
      break;
  }
}

void TopFloorRythmCubeBeat::GoDown() {
  _state = State::BallGoingDown;
  _falls = true;
  _goingDown = 0;
  if (_goingDownSpeedFactor != 1)
    Play(CubeSound(&Fx::rythmCube_insideBallJumpEffect), _originalPosition,
         2.0f * static_cast<float>(rythmCube->maxBeatCount - beatIndex));
}

// Nobody answered: the first one rings once for each cube that came up, and once more.
void TopFloorRythmCubeBeat::Land() {
  _state = State::Closing;
  _close = 0;
  if (!IsFirst())
    return Play(CubeSound(&Fx::rythmCube_beepEffect), _originalPosition,
                -2.0f * static_cast<float>(beatIndex));
  _pendingHangTones = std::exchange(rythmCube->maxBeatCount, 0) + 1;
  _nextHangToneTimer = 0;
  _hasCancelledTone = _goingDownSpeedFactor != 1;
}

void TopFloorRythmCubeBeat::ToneTick(float seconds) {
  if (_nextHangToneTimer < 0 || (_nextHangToneTimer -= seconds) >= 0) return;
  _hang = 0;
  Play(_hasCancelledTone ? CubeSound(&Fx::rythmCube_cancelledCallBeepEffect)
                         : CubeSound(&Fx::rythmCube_callNotAnsweredBeepEffect),
       _originalPosition);
  if (--_pendingHangTones > 0) _nextHangToneTimer = 0.5f;
}

// The first one is there again at once.
void TopFloorRythmCubeBeat::ResetAllVars() {
  _open = _close = _goingDown = -1;
  _falls = false;
  _state = State::None;
  _goingDownSpeedFactor = 1;
  _touch = nullptr;
  if (_hasAppearAnimation) _appear = _disappear = -1;
}

// --- All of them

void TopFloorRythmCube::Fields(FieldVisitor& f) {
  TopFloorCubePuzzleBase::Fields(f);
  f("sequences", sequences), f("centerPositionPivot", centerPositionPivot),
      f("endPositionPivot", endPositionPivot);
  f("cubeMaterial", cubeMaterial), f("materialInfos", materialInfos);
  f("rythmCubeParticles", rythmCubeParticles), f("jumpOffCurve", jumpOffCurve),
      f("jumpDownCurve", jumpDownCurve);
  f("endJumpOffCurve", endJumpOffCurve), f("openScaleCurve", openScaleCurve),
      f("closeScaleCurve", closeScaleCurve);
  f("hangScaleCurve", hangScaleCurve), f("appearScaleCurve", appearScaleCurve);
  f("disappearScaleCurve", disappearScaleCurve), f("endShakeOffsetCurve", endShakeOffsetCurve);
  f("endTransitionGoToCenterOffsetCurve", endTransitionGoToCenterOffsetCurve);
  f("endTransitionGoDownOffsetCurve", endTransitionGoDownOffsetCurve), f("touchDownLimit", touchDownLimit);
  f("nextBeatAppearTimeEvent", nextBeatAppearTimeEvent);
  f("endNextBeatAppearTimeEvent", endNextBeatAppearTimeEvent);
}

void TopFloorRythmCube::Setup() {
  for (MaterialInfo& info : materialInfos) {
    info.material = cubeMaterial->Copy();
    info.material->SetColor("_CubeColor", info.cubeColor);
    info.material->SetColor("_PatternColor", info.patternColor);
    info.material->SetFloat("_TimeSignX", info.scrollSign.x);
    info.material->SetFloat("_TimeSignY", info.scrollSign.y);
  }
  for (CubeBeatSequence& row : sequences)
    for (size_t i = 0; i < row.cubeBeats.size(); ++i)
      row.cubeBeats[i].Set(*this, row.cubeBeats[(i + 1) % row.cubeBeats.size()], static_cast<int>(i));
}

Vector3 TopFloorRythmCube::GetStartingPositionFarthestTo(const Vector3& position) {
  float farthest = -1;
  for (size_t i = 0; i < sequences.size(); ++i) {
    const float away = Utils::XZDistance(sequences[i].cubeBeats.front().Place(), position);
    if (away > farthest) {
      farthest = away;
      row_ = i;
    }
  }
  return Beats().front().Place();
}

void TopFloorRythmCube::ResetPuzzle() {
  for (CubeBeatSequence& row : sequences)
    for (TopFloorRythmCubeBeat& beat : row.cubeBeats) beat.OnReset();
  shakeAnimationTime = endTransitionAnimationTime = -1;
  maxBeatCount = 0;
}

void TopFloorRythmCube::OnActivated() {
  ResetPuzzle();
  _isCompleted = false;
  for (TopFloorRythmCubeBeat& beat : Beats()) beat.OnActivated();
  Shake(0.2f, 2, 0.05f);
}

// A finger anywhere is for the first cube that doesn't wait for another one.
void TopFloorRythmCube::OnTouchStart(STTouch& touch) {
  if (touch.Used) return;
  for (TopFloorRythmCubeBeat& beat : Beats()) {
    if (beat.HasTouch()) return;
    if (!beat.IsWaiting()) return beat.Take(touch);
  }
}

void TopFloorRythmCube::OnTouchEnd(STTouch& touch) {
  for (TopFloorRythmCubeBeat& beat : Beats()) beat.LetGo(touch);
}

void TopFloorRythmCube::PlayBurst(const Vector3& from, const Vector3& to, const Color& color) const {
  const Vector3 way = (to - from).Normalized();
  rythmCubeParticles->main.startColor = color;
  rythmCubeParticles->Owner().SetPosition(from + way + Vector3(0, 0.8f, 0));
  rythmCubeParticles->Owner().SetRotation(Quaternion::LookRotation(way));
  rythmCubeParticles->Play();
}

// The first one's goes the other way.
void TopFloorRythmCube::ScrollPatterns() {
  const auto moved = static_cast<float>(std::fmod(Time::Now() * 0.02, 1.0));
  for (size_t i = 0; i < materialInfos.size(); ++i)
    materialInfos[i].material->SetFloat("_TimePanner", i == 0 ? -moved : moved);
}

void TopFloorRythmCube::ActiveTick() {
  const float seconds = Time::DeltaTime();
  ScrollPatterns();
  if (shakeAnimationTime >= 0) {
    shakeAnimationTime += seconds;
    _completedLoopSource = AudioManager::PlayLoop(CubeSound(&Fx::rythmCube_modemLoop), _completedLoopSource);
  }
  for (TopFloorRythmCubeBeat& beat : Beats()) beat.Tick(seconds);
  if (endTransitionAnimationTime < 0 || _isCompleted) return;
  endTransitionAnimationTime += seconds;
  if (endTransitionAnimationTime <=
      endTransitionGoToCenterOffsetCurve.Duration() + endTransitionGoDownOffsetCurve.Duration())
    return;
  PlayConfettiAt(centerPositionPivot->Position() + Vector3(0, 0.5f, 0));
  Shake(0.15f, 25, 0.25f);
  _isCompleted = true;
}

}  // namespace Creakhall
