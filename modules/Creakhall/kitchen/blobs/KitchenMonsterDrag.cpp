#include "modules/Creakhall/kitchen/blobs/KitchenMonsterDrag.h"

#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;
using Toolkit::STTouch;

namespace Creakhall {

bool KitchenMonsterDrag::IsInterestedInTouch(const STTouch& touch) const {
  const Vector3 point = TouchToPosition(touch);
  return monster->GetToy().Collider().GetBounds().SqrDistance(point) < pickUpDistance * pickUpDistance;
}

Vector3 KitchenMonsterDrag::TouchToPosition(const STTouch& touch) const {
  return touch.ScreenPositionAtDepthOnPlane(trans->Position().z);
}

bool KitchenMonsterDrag::IsDragging() const { return HasTouch() && !_touches.front()->IsInTapTime(); }

Vector3 KitchenMonsterDrag::TouchCombinedPos() const {
  Vector3 place;
  for (size_t i = 0; i < _touches.size(); ++i)
    place = i == 0 ? TouchToPosition(*_touches[0]) : Lerp(place, TouchToPosition(*_touches[i]), 0.5f);
  return place;
}

// One finger that goes doesn't end what the others do.
void KitchenMonsterDrag::FixedTick() {
  if (!HasTouch()) return;
  _targetDragPos = TouchCombinedPos();
  monster->DragJoint().SetEnabled(true);
}

void KitchenMonsterDrag::Tick() {
  _multiTouchWeight = MoveTowards(_multiTouchWeight, _touches.size() > 1 ? 1 : 0, Time::DeltaTime() * 10);
}

Vector3 KitchenMonsterDrag::LimitDraggerPosition(const Vector3& dragPosition) const {
  return Lerp(dragPosition, _targetDragPos, _multiTouchWeight);
}

void KitchenMonsterDrag::OnDragEnd(ObjectDragger& dragger) {
  const Ref<STTouch> touch = dragger.GetTouch();
  const bool isQuick = _touches.size() <= 1 && Time::Now() - _lastTapTime < 1.5 * STTouch::timeForTap;
  _tapCount = isQuick ? _tapCount + 1 : 1;
  _lastTapTime = Time::Now();
  if (_tapCount > 1) monster->DoubleTap();
  if (_touches.size() > 1) {
    const Vector2 way = (TouchCombinedPos() - TouchToPosition(*touch)).XY();
    if (way.Length() <= 0.1f) {
      std::erase(_touches, touch);
      return;
    }
    _touches.clear();
    monster->Body().AddForce(way * releaseForce, ForceMode2D::kImpulse);
  }
  std::erase(_touches, touch);
  monster->DragJoint().SetEnabled(false);
}

// --- Walls

void KitchenMonsterSticker::Fields(FieldVisitor& f) {
  f("stickyMask", stickyMask), f("initialStickForceToVelocity", initialStickForceToVelocity);
  f("stickyForceToDistance", stickyForceToDistance), f("minStickyForce", minStickyForce);
  f("breakDistance", breakDistance), f("releaseForce", releaseForce);
}

void KitchenMonsterSticker::Setup() {
  joint_ = trans->Get<FrictionJoint2D>();
  joint_->SetEnableCollision(true);
  joint_->SetAutoConfigureConnectedAnchor(false);
  joint_->SetMaxForce(1000);
  joint_->SetMaxTorque(1000);
}

void KitchenMonsterSticker::Hit(const Contact2D& collision) {
  if (!(stickyMask >> collision.other->Owner().Layer() & 1) || collision.count == 0) return;
  _isSticking = true;
  point_ = collision.points[0].point;
  _stickDir = (trans->Position().XY() - point_).Normalized();
  monster->Body().SetVelocity({});
  _startStickyness = initialStickForceToVelocity(collision.relativeVelocity.Length());
  joint_->SetConnectedAnchor(point_);
  joint_->SetMaxForce(_startStickyness);
  joint_->SetEnabled(true);
  monster->monsterRenderer.SetCollisionDirection(_stickDir);
}

void KitchenMonsterSticker::LetGo() {
  joint_->SetEnabled(false);
  _isSticking = false;
}

void KitchenMonsterSticker::Tick() {
  if (!_isSticking) return;
  const float distance = Distance(trans->Position().XY(), point_);
  if (distance < breakDistance + monster->GetToy().Collider().GetBounds().extents.x) {
    joint_->SetMaxForce(Lerp(minStickyForce, _startStickyness, Clamp01(stickyForceToDistance(distance))));
    return;
  }
  LetGo();
  monster->monsterRenderer.SetCollisionDirection({0, 1, 0});
  monster->Body().AddForce(_stickDir * releaseForce, ForceMode2D::kImpulse);
}

}  // namespace Creakhall
