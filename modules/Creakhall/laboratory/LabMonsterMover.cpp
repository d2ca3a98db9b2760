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
  if (!moverEnabled || !hasItsLook_) return;
  const int cameraTarget = Laboratory::Here().cameraController->GetCameraTargetID();
  if (cameraTarget != cameraTarget_) FollowCamera(cameraTarget);
  if (animationTime_ >= 0) Move();
}

// It finishes what it does before it follows.
void LabMonsterMover::FollowCamera(int cameraTarget) {
  using State = AppearAnimationState;
  using Where = AppearLocations::AppearLocationEnum;
  const bool goesToBalloons = IndexToLabEnum(cameraTarget) == LaboratoryLocation::BalloonThrowing;
  if (goesToBalloons && appearAnimationState_ == State::Appearing && IsInLocation(Where::Middle))
    return CancelAppearing(cameraTarget);
  if (monster->monsterAnimator.IsDoingTransformationProcess()) return;
  if (goesToBalloons && appearAnimationState_ == State::Disappearing && !IsInLocation(Where::Throwing))
    return ComeBack(cameraTarget);
  if (appearAnimationState_ != State::None) return;
  previousLocation_ = targetLocation_;
  cameraTarget_ = cameraTarget;
  targetLocation_ = Choose(cameraTarget);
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
  previousLocation_ = targetLocation_;
  appearAnimationState_ = AppearAnimationState::Disappearing;
  animationTime_ = isAtEdge ? kOver : NearestTime(*previousLocation_, previousLocation_->disappearCurve);
  if (isAtEdge) monster->monsterAnimator.CancelAppearing();
  cameraTarget_ = cameraTarget;
  targetLocation_ = Choose(cameraTarget);
  ComputePosition();
}

// The camera is there again before it has left.
void LabMonsterMover::ComeBack(int cameraTarget) {
  std::swap(previousLocation_, targetLocation_);
  cameraTarget_ = cameraTarget;
  appearAnimationState_ = AppearAnimationState::Appearing;
  animationTime_ = NearestTime(*targetLocation_, targetLocation_->appearCurve);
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

// From there down the table hides it. The feet of a short one mustn't hang in the air above.
float LabMonsterMover::HeightOfTableAt(const Vector3& place) {
  const Vector3 edge = Laboratory::Here().tableTransform->Get<Collider3D>()->GetBounds().Max(),
                eye = Game::Instance()->mainCamera->Owner().Position();
  return edge.y + (edge.y - eye.y) * (place.z - edge.z) / (edge.z - eye.z);
}

// The part of it that counts comes to the place, however large it is. A head stays behind the table.
float LabMonsterMover::PlaceAtTarget() {
  AppearLocation& target = *targetLocation_;
  const Bounds bounds = monster->monsterRenderer.GetBounds();
  const float size = target.scale.y / std::max(trans->LocalScale().y, 0.01f);  // it still has that of before
  const bool isHead = target.referencePart == MonsterPartEnum::Head;
  Vector3 offset =
      trans->Position() - monster->monsterReferences.MonsterPartToTransform(target.referencePart).Position();
  if (isHead) offset.z += 0.7f * 2 * bounds.extents.z;
  target.computedPosition = target.transform->Position() + offset * size;
  if (isHead)
    target.computedPosition.y = std::min(target.computedPosition.y, HeightOfTableAt(target.computedPosition));
  return target.computedPosition.y + (isHead ? 2 * bounds.extents.y * size : 0);
}

// Who would cover the mix panel goes where nobody does.
void LabMonsterMover::ComputePosition() {
  const float top = PlaceAtTarget();
  if (!targetLocation_->doNotSelectIfMonsterCoversMixpanel) return;
  const Laboratory& lab = Laboratory::Here();
  const Camera& camera = *Game::Instance()->mainCamera;
  const Vector3& place = targetLocation_->computedPosition;
  if (camera.WorldToScreen({place.x, top, place.z}).y <=
      camera.WorldToScreen(lab.mixPanel->Owner().Position()).y)
    return;
  targetLocation_ = lab.appearLocations->GetAppearLocation(IndexToLabEnum(cameraTarget_), true);
  PlaceAtTarget();
}

void LabMonsterMover::StartMoving() {
  if (previousLocation_ && !previousLocation_->disappearCurve.Empty()) {
    appearAnimationState_ = AppearAnimationState::Disappearing;
    animationTime_ = 0;
    return;
  }
  trans->SetLocalScale(targetLocation_->scale);
  if (previousLocation_ && !targetLocation_->appearCurve.Empty()) {
    appearAnimationState_ = AppearAnimationState::Appearing;
    animationTime_ = 0;
    return;
  }
  trans->SetPosition(targetLocation_->computedPosition);
}

void LabMonsterMover::Move() {
  const bool leaves = appearAnimationState_ == AppearAnimationState::Disappearing;
  const AppearLocation& active = leaves ? *previousLocation_ : *targetLocation_;
  const Curve& curve = leaves ? active.disappearCurve : active.appearCurve;
  if (animationTime_ <= curve.Duration()) {
    animationTime_ += Time::DeltaTime();
    return trans->SetPosition(active.At(curve(animationTime_)));
  }
  animationTime_ = leaves ? 0 : -1;
  appearAnimationState_ = leaves ? AppearAnimationState::Appearing : AppearAnimationState::None;
  if (leaves) trans->SetLocalScale(targetLocation_->scale);
}

}  // namespace Creakhall
