#include "modules/Greenvat/stations/watertank/WaterTankHose.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/stations/watertank/WaterTankController.h"
#include "modules/Greenvat/utils/Utils.h"

using namespace engine;

namespace Greenvat {

static constexpr float kReach = 2.2f, kHop = 5;

void WaterTankHose::Fields(FieldVisitor& f) {
  f("waterPeriod", waterPeriod), f("gravity", gravity), f("maxStreamStrength", maxStreamStrength),
      f("waterStreamStartEndWidth", waterStreamStartEndWidth);
  f("waterStreamWidthBasedOnStrength", waterStreamWidthBasedOnStrength),
      f("waterStreamEndWidthAnimation", waterStreamEndWidthAnimation),
      f("hoseVelocityInheritanceFactor", hoseVelocityInheritanceFactor);
  f("waterStream", waterStream), f("rope", rope), f("length", length), f("followSpeed", followSpeed);
  f("hosePullDampStart", hosePullDampStart), f("hosePullDampLength", hosePullDampLength),
      f("hosePullDampCurve", hosePullDampCurve), f("waterTankFillFactor", waterTankFillFactor);
  f("hoseOffsetDueToStreamStrength", hoseOffsetDueToStreamStrength),
      f("waterStreamStrengthBasedOnTime", waterStreamStrengthBasedOnTime), f("introX", introX),
      f("introY", introY);
}

WaterTank& WaterTankHose::Tank() const { return WaterTankController::Station().Tank(); }
CharacterPlant& WaterTankHose::Plant() const { return *WaterTankController::Station().currentPlant; }

void WaterTankHose::Setup() {
  rope.Setup();
  hoseAnimator = Owner().Get<Animation>();
  hoseAnimator->State("activate")->speed = 2;
  hoseAnimator->State("deactivate")->speed = 1.5f;
  for (WaterTankHoseWaterStream& stream : _streams)
    stream.Setup(*this, &stream == &_streams.front()
                            ? waterStream
                            : Instantiate(waterStream, &SceneController::Instance()->Root()));
  _currentWaterStream = GetAvailableStream();
  _hoseOriginalPosition = _prevPos = rope.End();
}

WaterTankHoseWaterStream* WaterTankHose::GetAvailableStream() {
  const auto free = std::ranges::find_if(_streams, [](const auto& stream) { return !stream.used; });
  if (free == _streams.end()) return nullptr;
  free->Enable(true);
  return &*free;
}

void WaterTankHose::OnStreamCutDueToImpactOnPlant(const WaterTankHoseWaterStream& stream,
                                                  size_t waterPointImpactStart) {
  WaterTankHoseWaterStream* rest = GetAvailableStream();
  if (rest)
    rest->CopyStreamFromPoint(stream, std::min(waterPointImpactStart, stream.GetStreamPointCount() - 1));
}

// --- The finger

bool WaterTankHose::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return !panState &&
         Toolkit::DistanceToRay(Owner().TransformPoint({0, -0.6f * length, 0}), touch.ToRay()) < kReach;
}

void WaterTankHose::ReceiveTouch(Toolkit::STTouch& touch) {
  panState.Take(
      touch, [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(0); },
      [this](const Vector3& at) { return Owner().Position() - at; });
  Sounds().PlayEffect("waterHoseOnClick", Owner().Position());
  hoseAnimator->Rewind("activate");
  hoseAnimator->CrossFade("activate", 0.2f);
  hoseAnimator->CrossFadeQueued("activeLoop");
}

void WaterTankHose::AnimateInteractionClue() {
  if (!panState && !_doingIntro) _ropeEndVelocity = {0, kHop, 0};
}

void WaterTankHose::LetGo() {
  Sounds().PlayEffect("waterHoseOffClick", Owner().Position());
  Sounds().PlayEffect("waterHoseOff", Owner().Position());
  hoseAnimator->Rewind("deactivate");
  hoseAnimator->Play("deactivate", PlayMode::kStopAll);
  panState.Release();
  if (_currentWaterStream) _currentWaterStream->Stream(true);
  _currentWaterStream = GetAvailableStream();
}

Vector3 WaterTankHose::FollowFinger(float seconds) {
  Vector3 target = panState->CurrentTransformedPosition + panState->StartOffset;
  if (target.y < hosePullDampStart)
    target.y = hosePullDampStart -
               hosePullDampLength * hosePullDampCurve((hosePullDampStart - target.y) / hosePullDampLength);
  if (!_currentWaterStream) _currentWaterStream = GetAvailableStream();
  Sounds().PlayLoop("waterHoseOnLoop", _waterOnLoopSource, Owner().Position());
  if (!_currentWaterStream) return target;
  WaterTankHoseWaterStream& stream = *_currentWaterStream;
  stream.Stream(false);
  const float strength = stream.streamStrength / maxStreamStrength;
  if (stream.hasImpactedOnWater && !stream.isImpactingOnPlant) {
    Tank().Simulator().MoveWaveRotationPivotTo(Owner().Position());
    Tank().AddWater(strength * waterTankFillFactor * seconds, target);
  }
  WaterTankController::Particles().hoseDropletsParticles.Emit(Nozzle(), {}, strength);
  return target;
}

// --- Each frame

void WaterTankHose::Tick() {
  const float seconds = Time::DeltaTime();
  if (!WaterTankController::Station().currentPlant || seconds <= 0) return;
  time_ += seconds;
  if (_doingIntro) PlayIntro(seconds);
  if (panState && panState->IsEnded()) LetGo();
  const bool isHeld = static_cast<bool>(panState);
  if (isHeld)
    Hold(FollowFinger(seconds), seconds);
  else
    Hang(seconds);
  _pressedTime = MoveTowards(_pressedTime, isHeld ? waterStreamStrengthBasedOnTime.Duration() : 0,
                             (isHeld ? 1 : 5) * seconds);
  if (_currentWaterStream)
    _currentWaterStream->streamStrength = maxStreamStrength * waterStreamStrengthBasedOnTime(_pressedTime);
  for (WaterTankHoseWaterStream& stream : _streams)
    if (stream.used) stream.Tick(seconds);
  if (_currentWaterStream && !_currentWaterStream->used) _currentWaterStream = GetAvailableStream();
  _velocity = (Owner().Position() - _prevPos) / seconds;
  _prevPos = Owner().Position();
}

// It swings in.
void WaterTankHose::PlayIntro(float seconds) {
  const float duration = std::max(introX.Duration(), introY.Duration()), sounds = 0.2f * duration;
  if (_introTime < sounds && _introTime + seconds >= sounds) {
    Sounds().PlayEffect("waterHoseOff", 0.75f);
    Sounds().PlayEffect("waterHoseOffClick", 0.75f);
  }
  _introTime += seconds;
  _doingIntro = _introTime < duration && !panState;
  rope.PinEndTo(_hoseOriginalPosition + Vector3(introX(_introTime), introY(_introTime), 0));
  if (!_doingIntro) rope.StopPinning();
}

// Near the walls it leans to the middle.
float WaterTankHose::Lean(float x) const {
  const Bounds& tank = Tank().TankBounds();
  const float half = tank.extents.x, aside = tank.center.x - x, over = std::abs(aside) - 0.8f * half;
  float lean = 0.3f * velocity.x / followSpeed;
  if (over <= 0) return lean;
  const float high = Clamp01(std::abs(tank.Max().y - Owner().Position().y) / (4 * tank.extents.y));
  return lean + Clamp01(over / (0.2f * half)) * Sign(aside) * (0.4f - 0.25f * high);
}

Vector3 WaterTankHose::Recoil() const {
  if (!_currentWaterStream) return {};
  const float strength = _currentWaterStream->streamStrength / maxStreamStrength,
              most = hoseOffsetDueToStreamStrength(strength);
  if (most <= 0) return {};
  const float swings = Repeat(2 * Clamp01(strength) * time_, 2 * most);
  return Ahead() * (Random::Range(-most, most) * (most - std::abs(swings - most)));
}

void WaterTankHose::Hold(const Vector3& target, float seconds) {
  const float follows = Clamp01(followSpeed * seconds);
  const Bounds& tank = Tank().TankBounds();
  const Vector3 from = _prevPos;
  float x = from.x + (target.x - from.x) * follows;
  const float depth = -2 * (1 - std::abs(1 - 2 * Clamp01((x + 2) / 4)));
  const float wide = 1.1f * tank.extents.x;
  x = Utils::SoftClamp(from.x, x, {tank.center.x - wide, tank.center.x + wide}, 0.2f * tank.extents.x);
  const Vector3 next(x, from.y + (target.y - from.y) * follows, from.z + (depth - from.z) * follows);
  velocity = (next - from) / seconds;
  lean_ += (std::atan(Lean(x)) * kRadToDeg - lean_) * follows;
  Owner().SetRotation(Quaternion::Euler(0, 0, lean_));
  Owner().SetPosition(next + Recoil());
  rope.PinEndTo(next);
  rope.Tick(seconds);
}

// The plant can bump into what hangs there.
void WaterTankHose::Hang(float seconds) {
  velocity = {};
  const CharacterPlant& plant = Plant();
  if (plant.GetBounds().Contains(Nozzle()))
    _ropeEndVelocity = plant.Movement().velocity.Normalized() * (0.5f * plant.Movement().speed);
  if (_ropeEndVelocity.SqrLength() > 0) {
    rope.PushEnd(_ropeEndVelocity * seconds);
    _ropeEndVelocity = MoveTowards(_ropeEndVelocity, {}, 10 * seconds);
  }
  if (!_doingIntro) rope.StopPinning();
  rope.Tick(seconds);
  lean_ += (rope.EndLean() - lean_) * Clamp01(10 * seconds);
  Owner().SetPosition(rope.End());
  Owner().SetRotation(Quaternion::Euler(0, 0, lean_));
}

}  // namespace Greenvat
