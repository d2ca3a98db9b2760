#include "modules/Creakhall/laboratory/LabMonsterMover.h"

#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

AppearLocations::AppearLocation* LabMonsterMover::Choose(int cameraTarget) {
  const Laboratory& lab = Laboratory::Here();
  return lab.appearLocations->GetAppearLocation(IndexToLabEnum(cameraTarget),
                                                lab.labIntroductionController.IsDoingTableIntroduction());
}

void LabMonsterMover::Tick() {
  if (!moverEnabled) return;
  const int cameraTarget = Laboratory::Here().cameraController->GetCameraTargetID();
  if (cameraTarget != _cameraTarget) FollowCamera(cameraTarget);
  if (_animationTime >= 0) Move();
}

// It finishes what it does before it follows.
void LabMonsterMover::FollowCamera(int cameraTarget) {
  using State = AppearAnimationState;
  using Where = AppearLocations::AppearLocationEnum;
  const bool goesToBalloons = IndexToLabEnum(cameraTarget) == LaboratoryLocation::BalloonThrowing;
  if (goesToBalloons && _appearAnimationState == State::Appearing && IsInLocation(Where::Middle))
    return CancelAppearing(cameraTarget);
  if (monster->monsterAnimator.IsDoingTransformationProcess()) return;
  if (goesToBalloons && _appearAnimationState == State::Disappearing && !IsInLocation(Where::Throwing))
    return ComeBack(cameraTarget);
  if (_appearAnimationState != State::None) return;
  _previousLocation = _targetLocation;
  _cameraTarget = cameraTarget;
  _targetLocation = Choose(cameraTarget);
  ComputePosition();
  StartMoving();
}

// The camera leaves while it is still coming up: it goes down again from where it is, or is gone at once when
// it can hardly be seen any more.
void LabMonsterMover::CancelAppearing(int cameraTarget) {
  static constexpr float kEdge = 0.15f, kOver = 20;
  const Bounds bounds = monster->monsterRenderer.GetBounds();
  const float x = Game::Instance()->mainCamera->WorldToViewport(bounds.Min()).x;
  const bool isAtEdge = x < kEdge || x > 1 - kEdge;
  _previousLocation = _targetLocation;
  _appearAnimationState = AppearAnimationState::Disappearing;
  _animationTime = isAtEdge ? kOver : NearestTime(*_previousLocation, _previousLocation->disappearCurve);
  if (isAtEdge) monster->monsterAnimator.CancelAppearing();
  _cameraTarget = cameraTarget;
  _targetLocation = Choose(cameraTarget);
  ComputePosition();
}

// The camera is there again before it has left.
void LabMonsterMover::ComeBack(int cameraTarget) {
  std::swap(_previousLocation, _targetLocation);
  _cameraTarget = cameraTarget;
  _appearAnimationState = AppearAnimationState::Appearing;
  _animationTime = NearestTime(*_targetLocation, _targetLocation->appearCurve);
}

// When the curve would have it where it is now.
float LabMonsterMover::NearestTime(const AppearLocation& location, const Curve& curve) const {
  static constexpr int kSteps = 100;
  float found = 0, nearest = std::numeric_limits<float>::max();
  for (int i = 0; i < kSteps; ++i) {
    const float time = curve.Duration() * static_cast<float>(i) / kSteps;
    const float away = Distance(location.At(curve(time)), trans->Position());
    if (away >= nearest) continue;
    found = time;
    nearest = away;
  }
  return found;
}

// The part of it that counts comes to the place, however large it is. A head stays behind the table.
void LabMonsterMover::ComputePosition() {
  AppearLocation& target = *_targetLocation;
  const Bounds bounds = monster->monsterRenderer.GetBounds();
  const float size = target.scale.y / std::max(trans->LocalScale().y, 0.01f);  // it still has that of before
  const bool isHead = target.referencePart == MonsterPartEnum::Head;
  Vector3 offset =
      trans->Position() - monster->monsterReferences.MonsterPartToTransform(target.referencePart).Position();
  if (isHead) offset.z += 0.7f * 2 * bounds.extents.z;
  target.computedPosition = target.transform->Position() + offset * size;
  if (!target.doNotSelectIfMonsterCoversMixpanel) return;
  const Laboratory& lab = Laboratory::Here();
  const Camera& camera = *Game::Instance()->mainCamera;
  const Vector3 top = target.computedPosition + Vector3(0, isHead ? 2 * bounds.extents.y * size : 0, 0);
  if (camera.WorldToScreen(top).y <= camera.WorldToScreen(lab.mixPanel->Owner().Position()).y) return;
  _targetLocation = lab.appearLocations->GetAppearLocation(IndexToLabEnum(_cameraTarget), true);
  _targetLocation->computedPosition = _targetLocation->transform->Position();
}

void LabMonsterMover::StartMoving() {
  if (_previousLocation && !_previousLocation->disappearCurve.Empty()) {
    _appearAnimationState = AppearAnimationState::Disappearing;
    _animationTime = 0;
    return;
  }
  trans->SetLocalScale(_targetLocation->scale);
  if (_previousLocation && !_targetLocation->appearCurve.Empty()) {
    _appearAnimationState = AppearAnimationState::Appearing;
    _animationTime = 0;
    return;
  }
  trans->SetPosition(_targetLocation->computedPosition);
}

void LabMonsterMover::Move() {
  const bool leaves = _appearAnimationState == AppearAnimationState::Disappearing;
  const AppearLocation& active = leaves ? *_previousLocation : *_targetLocation;
  const Curve& curve = leaves ? active.disappearCurve : active.appearCurve;
  if (_animationTime <= curve.Duration()) {
    _animationTime += Time::DeltaTime();
    return trans->SetPosition(active.At(curve(_animationTime)));
  }
  _animationTime = leaves ? 0 : -1;
  _appearAnimationState = leaves ? AppearAnimationState::Appearing : AppearAnimationState::None;
  if (leaves) trans->SetLocalScale(_targetLocation->scale);
}

}  // namespace Creakhall
