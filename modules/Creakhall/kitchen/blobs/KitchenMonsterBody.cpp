#include "modules/Creakhall/kitchen/blobs/KitchenMonsterBody.h"

#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

static Vector3 Shortened(const Vector3& way, float most) {
  const float length = way.Length();
  return length > most ? way * (most / length) : way;
}

static Vector4 With(const Vector3& v, float w) { return {v.x, v.y, v.z, w}; }

void KitchenMonsterBody::Fields(FieldVisitor& f) {
  f("targetRenderer", targetRenderer), f("highlightRenderer", highlightRenderer);
  f("forceCurve", forceCurve), f("suctionCurve", suctionCurve), f("suctionSizeCurve", suctionSizeCurve);
  f("_springFactor", _springFactor), f("_damp", _damp);
}

void KitchenMonsterBody::Setup() {
  _originalLocalPos = Pivot().LocalPosition();
  _originalLocalScale = Pivot().LocalScale();
  _pos = _prevPos = trans->Position();
  OnShapeChange();
}

void KitchenMonsterBody::OnShapeChange() {
  targetRenderer->OwnMaterial().SetFloat("_Heavy", monster->nodeShape == NodeShapeEnum::Heavy ? 1 : 0);
}

// --- What acts on it

void KitchenMonsterBody::ApplyForce(const Vector3& force) {
  _forceTarget = force;
  if (_forceFactor == 0) _force = force;
  _forceAnimationTime = 0;
}

void KitchenMonsterBody::OnSuctionUpdate(const SuctionInfo& info) {
  _suctionOrigin = info.position - info.direction * 2.5f;
  _isSuctioning = true;
  _suctionTime = info.suctionTime;
}

void KitchenMonsterBody::OnSuctionEnd(const SuctionInfo&) {
  _isSuctioning = false;
  _suctionTime = 0;
}

void KitchenMonsterBody::Reset(bool atBigMonster) {
  _pos = _prevPos = trans->Position();
  _velocity = _springVelocity = _force = _forceTarget = {};
  _forceAnimationTime = 10;
  _suctionLerp = 0;
  _floorDirectionTarget = {0, -0.1f, 0};
  _atBigMonster = atBigMonster;
}

// --- Every frame

void KitchenMonsterBody::LateTick() {
  const float seconds = Time::DeltaTime();
  if (seconds <= 0) return;
  SceneObject& pivot = Pivot();
  const Vector3 rest = pivot.Parent()->TransformPoint(_originalLocalPos);
  const float slowness = 1 - std::min(monster->Body().Velocity().SqrLength() / 10, 1.0f);
  Follow(rest, slowness);
  Vector3 soft = _pos + Squash();
  soft.z = Lerp(soft.z, rest.z, 0.75f);
  pivot.SetPosition(monster->nodeShape == NodeShapeEnum::Heavy ? rest : soft);
  _floorDirection = Lerp(_floorDirection, _floorDirectionTarget, Clamp01(seconds * 30));
  _floorDirection.z = 0;
  _squishFactor = Lerp(_squishFactor, _floorDirection.Length() > 0 ? 1 : 0, Clamp01(seconds * 10));
  Stretch(soft, pivot.InverseTransformVector(_floorDirection * (0.05f * slowness)));
  ShowSpeed(soft);
  if (highlightRenderer) ShowHighlight();
  ChangeSize();
}

// A damped spring that never trails far behind.
void KitchenMonsterBody::Follow(const Vector3& rest, float slowness) {
  const float seconds = Time::DeltaTime(), step = std::min(seconds, 1 / 30.0f);
  const Vector3 target = rest - _floorDirection * (slowness * 0.25f);
  _pos = Lerp(_pos, target, Clamp01(seconds * 10)) + _springVelocity * step;
  const Vector3 way = target - _pos;
  const float stiffness = Lerp(1, _springFactor, std::min(way.Length() / 1.5f, 1.0f));
  _springVelocity =
      Shortened(_springVelocity * (1 - Clamp01(_damp * seconds)) + way * (stiffness * step), 30);
  _pos = target - Shortened(way, 0.3f);
}

Vector3 KitchenMonsterBody::Squash() {
  _force = Lerp(_force, _forceTarget, Clamp01(Time::DeltaTime() * 20));
  _forceFactor = forceCurve(_forceAnimationTime);
  _forceAnimationTime += Time::DeltaTime();
  return _force * _forceFactor;
}

// Toward the nozzle that has it.
void KitchenMonsterBody::Stretch(const Vector3& soft, const Vector3& softLocal) {
  _suctionLerp = MoveTowards(_suctionLerp, _isSuctioning ? 1 : 0, Time::DeltaTime() * 8);
  const Vector3 way = Shortened(_suctionOrigin - soft, suctionSizeCurve(_suctionTime));
  const Vector3 pulled = Pivot().InverseTransformVector(way) * -1;
  const float pulse = 0.8f + 0.2f * Clamp01(suctionCurve(static_cast<float>(Time::Now())) * 0.5f + 0.5f);
  const float strength =
      monster->nodeShape == NodeShapeEnum::Heavy ? 0.1f : Lerp(_squishFactor, pulse, _suctionLerp);
  targetRenderer->OwnMaterial().SetVector("_LocalPosition",
                                          With(Lerp(softLocal, pulled, _suctionLerp), strength));
}

void KitchenMonsterBody::ShowSpeed(const Vector3& soft) {
  const float seconds = Time::DeltaTime();
  _velocity = Lerp(_velocity, (soft - _prevPos) / seconds, Clamp01(seconds * 20));
  _prevPos = soft;
  const float speed = _velocity.XY().Length();
  const Vector3 way = Pivot().InverseTransformDirection(Vector3(_velocity.XY().Normalized(), 0));
  Material& material = targetRenderer->OwnMaterial();
  material.SetVector("_LocalVelocity", {way.x, way.y, speed, 0});
  const Vector3 impact = trans->InverseTransformDirection(IsOnWall() ? Vector3(1, 0, 0) : Vector3(0, 1, 0));
  const float share = std::min(speed / 10, 1.0f);
  material.SetVector("_ImpactDirection",
                     With(impact, (1 - share * share * (3 - 2 * share)) * monster->beadedFactor));
}

// One of each group wears it.
void KitchenMonsterBody::ShowHighlight() {
  const bool isWanted = !_atBigMonster && monster->group && monster->group->ShouldHaveHighlight(*monster);
  _highlightLerp = Lerp(_highlightLerp, isWanted ? 1 : 0, Clamp01(Time::DeltaTime() * 15));
  highlightRenderer->SetEnabled(_highlightLerp > 0.01f);
  highlightRenderer->Owner().SetLocalScale(_highlightLerp);
}

// --- Shape changes

void KitchenMonsterBody::StartShapeChange() {
  if (_shapeChangeLoopAnimationTime < 0) _shapeChangeLoopAnimationTime = 0;
}

void KitchenMonsterBody::StopShapeChange() {
  _shapeChangeLoopAnimationTime = -1;
  _shapeChangeAnimationTime = 0;
}

void KitchenMonsterBody::ChangeSize() {
  const KitchenNodeMonsterManager& feel = monster->Manager();
  if (_shapeChangeLoopAnimationTime >= 0) {
    _shapeChangeLoopAnimationTime += Time::DeltaTime();
    const float phase = feel.shapeChangeLoopSizeTimeSpeedCurve(_shapeChangeLoopAnimationTime);
    _shapeChangeScale = feel.shapeChangeLoopSizeCurve(phase);
    Pivot().SetLocalScale(_originalLocalScale + Vector3(_shapeChangeScale, _shapeChangeScale, 0));
  }
  if (_shapeChangeAnimationTime < 0) return;
  _shapeChangeAnimationTime += Time::DeltaTime();
  const float duration = feel.onShapeChangeSizeCurve.Duration();
  const float size = feel.onShapeChangeSizeCurve(_shapeChangeAnimationTime);
  const float left = _shapeChangeScale * (1 - Clamp01(_shapeChangeAnimationTime / (duration * 0.25f)));
  const float wide = monster->nodeShape == NodeShapeEnum::Heavy ? size / 2 : size;
  Pivot().SetLocalScale(_originalLocalScale + Vector3(left + wide, left + size, 0));
  if (_shapeChangeAnimationTime < duration) return;
  _shapeChangeAnimationTime = -1;
  _shapeChangeScale = 0;
}

// --- How large it looks

void KitchenMonsterRenderer::Setup() { Reset(false); }

void KitchenMonsterRenderer::Reset(bool) {
  _blobSuctionSize = 0.5f;
  _blobSuctionSizeTarget = 1;
}

bool KitchenMonsterRenderer::IsVisible() const { return monster->body.targetRenderer->IsVisible(); }

void KitchenMonsterRenderer::Hit(float strength) {
  _collisionStrength = strength;
  _collisionBlobSizeAnimationTime = 0;
}

void KitchenMonsterRenderer::SetCollisionDirection(const Vector3& direction) const {
  monster->body.SetFloorDirection(direction);
}

void KitchenMonsterRenderer::OnSuctionUpdate(const SuctionInfo& info) {
  _blobSuctionSize = _blobSuctionSizeTarget = monster->Manager().onSuctionBlobSizeCurve(info.suctionTime);
}

void KitchenMonsterRenderer::Tick() {
  const KitchenNodeMonsterManager& feel = monster->Manager();
  const float seconds = Time::DeltaTime();
  if (const bool hasTouch = monster->dragger.HasTouch(); hasTouch != _hasTouch) {
    _hasTouch = hasTouch;
    _touchBlobSizeAnimationTime = 0;
    _blobSizeCurve = hasTouch ? &feel.onTouchStartBlobSizeCurve : &feel.onTouchEndBlobSizeCurve;
  }
  if (_touchBlobSizeAnimationTime >= 0) {
    _touchBlobSizeAnimationTime += seconds;
    _blobSize = (*_blobSizeCurve)(_touchBlobSizeAnimationTime);
    if (_touchBlobSizeAnimationTime > _blobSizeCurve->Duration()) _touchBlobSizeAnimationTime = -1;
  }
  _collisionBlobSizeAnimationTime += seconds;
  _blobCollisionSize = feel.onCollisionBlobSizeCurve(_collisionBlobSizeAnimationTime) * _collisionStrength;
  _blobSuctionSize = Lerp(_blobSuctionSize, _blobSuctionSizeTarget, Clamp01(seconds * 20));
  SceneObject& body = monster->body.targetRenderer->Owner();
  if (_originalScale.x == 0) _originalScale = body.LocalScale();
  const Vector2 deform = GetBlobNormalizedDeform();
  const float size = _blobSuctionSize * (1 + 0.2f * GetNormalizedBlobSize());
  body.SetLocalScale(
      {_originalScale.x * size * deform.x, _originalScale.y * size * deform.y, _originalScale.z * size});
}

// Drawn out while it is sucked in; heavy ones spread where they have landed.
Vector2 KitchenMonsterRenderer::GetBlobNormalizedDeform() {
  const float half = Clamp01(_blobSuctionSize * 2) * 0.5f;
  Vector2 deform(1.5f - half, 0.5f + half);
  if (monster->nodeShape != NodeShapeEnum::Heavy) return deform;
  float& side = monster->body.IsOnWall() ? deform.x : deform.y;
  side = Lerp(side, 1.1f, Clamp01(monster->beadedFactor));
  return _lerpedDeform = Lerp(_lerpedDeform, deform, Clamp01(Time::DeltaTime() * 20));
}

}  // namespace Creakhall
