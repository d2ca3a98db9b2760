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
  void OnSuctionStart(const SuctionInfo&) override { isSuctioning_ = true; }
  void OnSuctionUpdate(const SuctionInfo& info) override;
  void OnSuctionEnd(const SuctionInfo&) override;
  void Reset(bool atBigMonster) override;

  void ApplyForce(const Vector3& force);
  void SetFloorDirection(const Vector3& direction) { floorDirectionTarget_ = direction; }
  bool IsOnWall() const { return std::abs(floorDirection_.x) > std::abs(floorDirection_.y); }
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

  Vector3 pos_, springVelocity_, prevPos_, velocity_, originalLocalPos_, originalLocalScale_;
  Vector3 force_, forceTarget_, floorDirection_{0, -1, 0}, floorDirectionTarget_{0, -1, 0}, suctionOrigin_;
  float forceFactor_ = 0, forceAnimationTime_ = 10, suctionLerp_ = 0, suctionTime_ = 0, squishFactor_ = 0,
        highlightLerp_ = 0;
  bool isSuctioning_ = false, atBigMonster_ = false;
  float shapeChangeLoopAnimationTime_ = -1, shapeChangeAnimationTime_ = -1, shapeChangeScale_ = 0;
};

// How large it looks: it swells under a finger, pulses when it hits something, and shrinks in a nozzle.
class KitchenMonsterRenderer : public KitchenMonsterSubComponent {
 public:
  void Setup() override;
  void Tick() override;
  void OnSuctionUpdate(const SuctionInfo& info) override;
  void OnSuctionEnd(const SuctionInfo&) override { blobSuctionSizeTarget_ = 1; }
  void Reset(bool atBigMonster) override;

  bool IsVisible() const;
  void Hit(float strength);
  void SetCollisionDirection(const engine::Vector3& direction) const;
  float GetNormalizedBlobSize() const { return blobSize_ + blobCollisionSize_ - 0.5f; }
  float GetBlobSizeFactor() const { return blobSuctionSize_; }
  engine::Vector2 GetBlobNormalizedDeform();
  void TakeRestScale();  // of the kind that it is now

 private:
  bool hasTouch_ = false;
  float touchBlobSizeAnimationTime_ = -1, blobSize_ = 0.5f, collisionBlobSizeAnimationTime_ = 10,
        collisionStrength_ = 0, blobCollisionSize_ = 0, blobSuctionSize_ = 1, blobSuctionSizeTarget_ = 1;
  const engine::Curve* blobSizeCurve_ = nullptr;
  engine::Vector2 lerpedDeform_{1, 1};
  engine::Vector3 originalScale_;
};

}  // namespace Creakhall
