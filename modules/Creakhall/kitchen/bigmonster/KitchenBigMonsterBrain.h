#pragma once
// Moves the big monster's body: every part lags behind the one that it sits on, and all of it leans toward
// who pokes it.
#include <vector>

#include "engine/animation/Curve.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterSubComponent.h"

namespace Creakhall {

class KitchenBigMonsterBrain : public KitchenBigMonsterSubComponent {
 public:
  using Vector3 = engine::Vector3;
  using Object = engine::Ref<engine::SceneObject>;
  struct Segment {
    Object pivot, parent;
    float lerpSpeed = 10, lerpRotationSpeed = 2;
    float maxDistanceFromParent = -1, maxAngleFromParent = -1;  // below 0: any
    void Fields(engine::FieldVisitor& f);
    Vector3 RestPosition() const { return parent->TransformPoint(originalLocalPosition); }
    void Setup(const engine::SceneObject& moves);
    void Follow(float seconds);
    void Place() const;

    Vector3 originalPosition, position, prevPosition, extraOffset;

   private:
    engine::Quaternion originalLocalRotation_, rotation_;
    Vector3 originalLocalPosition, lookPoint_, originalScale_;
    Object twin_;  // of the same name in the clips' skeleton; may be none
    Vector3 twinPosition_;
  };

  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  Segment* GetSegment(const Object& pivot);  // none: it moves nothing by that pivot

 private:
  void PlayPoke(const STTouch& touch);
  std::vector<Segment> segments;
  // Over a distance: how far the body goes along with what is held; how far it leans toward a finger.
  engine::Curve offsetDampingCurve{"0:0 3:1.2"}, touchOffsetDampingCurve{"0:0 2:0.25 4:0.4"};
  Object mainPivot_;
  Vector3 originalPosition_, originalOffset_, touchOffset_, touchOffsetTarget_;
  float timer_ = 0;  // since the last sound of a poke
  bool bodyPokeHasPlayed_ = false, eyesPokehasplayed_ = false, multiplEyesWerePoked_ = false;
};

}  // namespace Creakhall
