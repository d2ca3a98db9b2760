#pragma once
// A blob's soft body: it lags behind, is squashed where it hits, and is drawn out toward a nozzle. And what
// is seen of its mood: how large it is.
#include "engine/animation/Curve.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterSubComponent.h"

namespace Creakhall {

class KitchenMonsterBody : public KitchenMonsterSubComponent {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void OnSuctionStart(const SuctionInfo&) override { _isSuctioning = true; }
  void OnSuctionUpdate(const SuctionInfo& info) override;
  void OnSuctionEnd(const SuctionInfo&) override;
  void Reset(bool atBigMonster) override;

  void ApplyForce(const Vector3& force);
  void SetFloorDirection(const Vector3& direction) { _floorDirectionTarget = direction; }
  bool IsOnWall() const { return std::abs(_floorDirection.x) > std::abs(_floorDirection.y); }
  void StartShapeChange();  // wobbles until it has changed
  void StopShapeChange();
  void OnShapeChange();

  engine::Ref<engine::Renderer> targetRenderer, highlightRenderer;
  engine::Curve suctionSizeCurve{"0:0.3 0.8:1.4 1:2"};  // as long as it takes to be swallowed

 private:
  void Follow(const Vector3& rest, float slowness);
  Vector3 Squash();
  void Stretch(const Vector3& soft, const Vector3& softLocal);
  void ShowSpeed(const Vector3& soft);
  void ShowHighlight();
  void ChangeSize();
  engine::SceneObject& Pivot() const { return *targetRenderer->Owner().Parent(); }

  engine::Curve forceCurve{"0:1 0.08:-0.6 0.18:0.35 0.3:0"}, suctionCurve{"0:-1 0.06:1 0.12:-1 loop"};
  float _springFactor = 1500, _damp = 0.95f;

  Vector3 _pos, _springVelocity, _prevPos, _velocity, _originalLocalPos, _originalLocalScale;
  Vector3 _force, _forceTarget, _floorDirection{0, -1, 0}, _floorDirectionTarget{0, -1, 0}, _suctionOrigin;
  float _forceFactor = 0, _forceAnimationTime = 10, _suctionLerp = 0, _suctionTime = 0, _squishFactor = 0,
        _highlightLerp = 0;
  bool _isSuctioning = false, _atBigMonster = false;
  float _shapeChangeLoopAnimationTime = -1, _shapeChangeAnimationTime = -1, _shapeChangeScale = 0;
};

// How large it looks: it swells under a finger, pulses when it hits something, and shrinks in a nozzle.
class KitchenMonsterRenderer : public KitchenMonsterSubComponent {
 public:
  void Setup() override;
  void Tick() override;
  void OnSuctionUpdate(const SuctionInfo& info) override;
  void OnSuctionEnd(const SuctionInfo&) override { _blobSuctionSizeTarget = 1; }
  void Reset(bool atBigMonster) override;

  bool IsVisible() const;
  void Hit(float strength);
  void SetCollisionDirection(const engine::Vector3& direction) const;
  float GetNormalizedBlobSize() const { return _blobSize + _blobCollisionSize - 0.5f; }
  float GetBlobSizeFactor() const { return _blobSuctionSize; }
  engine::Vector2 GetBlobNormalizedDeform();
  void OnShapeChange() { _originalScale = {}; }

 private:
  bool _hasTouch = false;
  float _touchBlobSizeAnimationTime = -1, _blobSize = 0.5f, _collisionBlobSizeAnimationTime = 10,
        _collisionStrength = 0, _blobCollisionSize = 0, _blobSuctionSize = 1, _blobSuctionSizeTarget = 1;
  const engine::Curve* _blobSizeCurve = nullptr;
  engine::Vector2 _lerpedDeform{1, 1};
  engine::Vector3 _originalScale;
};

}  // namespace Creakhall
