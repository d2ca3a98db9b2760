#include "modules/Greenvat/stations/nutrition/ShakeableContainer.h"

#include <algorithm>
#include <array>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr std::array kGrab{"nutritionGrabCan_01", "nutritionGrabCan_02", "nutritionGrabCan_03"};
static constexpr std::array kPutDown{"nutritionPutDownCan_01", "nutritionPutDownCan_02",
                                     "nutritionPutDownCan_03"};
static constexpr std::array kSprinkle{"nutritionSprinkle_01", "nutritionSprinkle_02", "nutritionLiquidShake"};
static const Vector3 kShakeLookDirection(0.08f, -0.93f, 0);

void ShakeableContainer::Fields(FieldVisitor& f) {
  f("nutrientType", nutrientType), f("nutrientPrefab", nutrientPrefab), f("audioIndex", audioIndex),
      f("height", height), f("touchRadius", touchRadius);
  f("shakeThreshold", shakeThreshold), f("dragSpeed", dragSpeed), f("flipSpeed", flipSpeed),
      f("returnSpeed", returnSpeed);
  f("dragSize", dragSize), f("shelfShakeWhenReturn", shelfShakeWhenReturn), f("xReturnCurve", xReturnCurve),
      f("yReturnCurve", yReturnCurve);
  f("introWobbleDelay", introWobbleDelay), f("xIntroMove", xIntroMove), f("yIntroMove", yIntroMove);
}

void ShakeableContainer::Setup() {
  _originalPosition = Owner().Position();
  _introAnimTimer = -introWobbleDelay / introWobbleTime;
}

bool ShakeableContainer::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const Vector3 middle = Owner().TransformPoint({0, height / 2, 0});
  return !_panState && Toolkit::DistanceToRay(middle, touch.ToRay()) < touchRadius;
}

void ShakeableContainer::ReceiveTouch(Toolkit::STTouch& touch) {
  _shakeCooldown = 0.25f;
  _shakeValue = 0;
  _panState.Take(
      touch, [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(0); },
      [this](const Vector3& finger) { return Owner().Position() - finger; });
  Sounds().PlayEffect(kGrab.at(static_cast<size_t>(audioIndex - 1)), Owner().Position());
}

void ShakeableContainer::PointUp(const Vector3& up) {
  Owner().SetRotation(Quaternion::Euler(0, 0, std::atan2(-up.x, up.y) * kRadToDeg));
}

void ShakeableContainer::Tick() {
  const float seconds = Time::DeltaTime();
  if (seconds <= 0) return;
  _sinceShakeAudio += seconds;
  if (_panState && _panState->IsEnded()) LetGo();
  if (_panState)
    Drag(seconds);
  else if (_returnTimer <= 1)
    Return(seconds);
  else
    Rest(seconds);
}

void ShakeableContainer::LetGo() {
  _panState.Release();
  _shakeValue = _returnTimer = 0;
  _introAnimTimer = 1.1f;
  _releasePosition = Owner().Position();
  _returnTime = Clamp((_releasePosition - _originalPosition).XY().Length() / returnSpeed, 0.3f, 0.5f);
}

// It turns over about the finger, and gives something each time when it is shaken hard enough.
void ShakeableContainer::Drag(float seconds) {
  const Vector3 place = Owner().Position(), finger = _panState->CurrentTransformedPosition,
                wanted = finger - _panState->StartOffset;
  const float share = Clamp01(dragSpeed * seconds);
  const Vector3 next = Lerp(place, {wanted.x, wanted.y, DRAGGING_Z_POSITION}, share), way = next - place;
  Owner().SetPosition(next);
  const float lean = Clamp(0.01f * way.x / seconds, -0.07f, 0.07f);
  PointUp(Slerp(Owner().Up(), kShakeLookDirection + Vector3(lean, 0, 0), Clamp01(flipSpeed * seconds)));
  Owner().SetLocalScale(Lerp(Owner().LocalScale().x, dragSize, Clamp01(scaleUpWhenDraggingSpeed * seconds)));

  if (_shakeCooldown <= 0) _shakeValue += (std::abs(way.y) / seconds - _shakeValue) * Clamp01(2 * seconds);
  if (Dot(way.Normalized(), _prevFrameShakeVector.Normalized()) < -0.5f) _shakeValue *= 2;
  if (_shakeValue > shakeThreshold) SpawnPiece();
  _prevFrameShakeVector = way;
  _shakeCooldown -= seconds;
}

NutrientPiece& ShakeableContainer::FreePiece() {
  const auto free = std::ranges::find_if(_nutrientPool, [](const auto& piece) { return piece->IsFree(); });
  if (free != _nutrientPool.end()) return **free;
  _nutrientPool.push_back(std::make_unique<NutrientPiece>(
      Instantiate(&*nutrientPrefab, &SceneController::Instance()->Root()), nutrientType));
  return *_nutrientPool.back();
}

void ShakeableContainer::SpawnPiece() {
  if (_sinceShakeAudio > 0.06f) {
    _sinceShakeAudio = 0;
    Sounds().PlayEffect(kSprinkle.at(static_cast<size_t>(audioIndex - 1)), Opening());
  }
  const Vector3 speed = Owner().Up() * (2 * std::min(8.0f, std::max(_shakeValue, shakeThreshold)));
  FreePiece().Enable(Opening(), speed);
  _shakeValue = 0;
}

void ShakeableContainer::Return(float seconds) {
  _returnTimer += seconds / _returnTime;
  const float t = Clamp01(_returnTimer);
  const Curve& up = _releasePosition.y > _originalPosition.y ? yReturnCurveWhenAboveTarget : yReturnCurve;
  Owner().SetPosition({LerpUnclamped(_releasePosition.x, _originalPosition.x, xReturnCurve(t)),
                       LerpUnclamped(_releasePosition.y, _originalPosition.y, up(t)),
                       Lerp(_releasePosition.z, _originalPosition.z, t)});
  PointUp(Slerp(kShakeLookDirection, {0, 1, 0}, Clamp01(2 * t - 1)));
  Owner().SetLocalScale(Lerp(Owner().LocalScale().x, 1, Clamp01(2 * t)));
  if (_returnTimer < 1) return;
  _returnTimer = 1.1f;
  OnShake(shelfShakeWhenReturn);
  Sounds().PlayEffect(kPutDown.at(static_cast<size_t>(audioIndex - 1)), Owner().Position());
}

void ShakeableContainer::Rest(float seconds) {
  if (_introAnimTimer > 1) return;
  _introAnimTimer += seconds / introWobbleTime;
  const float t = Clamp01(_introAnimTimer);
  Owner().SetPosition(_originalPosition +
                      Vector3(positionOffsetForIntro * (1 - Clamp01(xIntroMove(t))), yIntroMove(t), 0));
}

}  // namespace Greenvat
