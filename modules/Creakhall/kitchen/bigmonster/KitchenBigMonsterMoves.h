#pragma once
// How the big monster is held, and what it does by itself: arms that lean, pupils that follow, reactions to
// taps, and a burp after many.
#include "engine/animation/Animator.h"
#include "engine/physics2d/Joints2D.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Creakhall/kitchen/KitchenMonsterEye.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterSubComponent.h"

namespace Creakhall {

// Places on the body that fingers drag; all of it goes along.
class KithchenBigMonsterHoldPoints : public KitchenBigMonsterSubComponent {
 public:
  using Vector3 = engine::Vector3;
  struct HoldPoint {
    engine::Ref<engine::SceneObject> transform;
    engine::Ref<engine::TargetJoint2D> targetJoint2D;  // only while it is held
    Vector3 origPosition, position, prevOffset, deltaOffset;
    engine::Ref<STTouch> touch;
    double lastAcivationTime = 0;
  };
  void Fields(engine::FieldVisitor& f) override { f("holdPointsTransforms", holdPointsTransforms); }
  void Init() override;
  void Tick() override;
  void FixedTick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  const std::vector<HoldPoint>& GetHoldPoints() const { return _holdPoints; }
  Vector3 CurrentOffset() const;  // of all on average
  Vector3 GetMiddlePoint() const { return trans->Position() + CurrentOffset(); }
  const HoldPoint* GetLatestUsedHoldPoint() const;  // or the one that moves most; none while none is held

 private:
  std::vector<engine::Ref<engine::SceneObject>> holdPointsTransforms;
  std::vector<HoldPoint> _holdPoints;
};

class KitchenBigMonsterTentacles : public KitchenBigMonsterSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override { f("dampeningCurve", dampeningCurve); }
  void LateSetup() override;
  void LateTick() override;

 private:
  struct KitchenBigMonsterTentacle {
    engine::Ref<engine::SceneObject> tenticleMiddle;
    engine::Vector3 origMiddlePos;
  };
  engine::Curve dampeningCurve{"0:0 1:1"};
  std::vector<KitchenBigMonsterTentacle> _tenticles;
};

// The dent where fingers press: it chases them on a spring, and fades once they are gone.
class KitchenBigMonsterRenderer : public KitchenBigMonsterSubComponent {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void SetDeformPosition(const Vector3& point);  // every frame
  bool IsVisible() const;                        // while the view is upstairs, or on its way

 private:
  engine::Ref<engine::Renderer> targetRenderer;
  engine::Curve clampDeformPositionCurve{"0:0 2:2 4:2.6"}, strengthStartCurve{"0:0 0.12:1 0.3:0.8"},
      strengthEndCurve{"0:1 0.1:-0.35 0.25:0.15 0.4:0"};
  Vector3 _deformPosition, _deformTargetPosition, _velocity;
  bool _isSettingDeformPosition = false;
  float _defomAnimationTime = -1, _deformEndAnimationTime = 10, _deformStrengthAtRelease = 0;
};

class KitchenBigMonsterLookAt : public KitchenBigMonsterSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override { f("eyesLookAtOffset", eyesLookAtOffset); }
  void Setup() override;
  void LateTick() override;

 private:
  bool LookAtHoldPoint(engine::Vector3& target);
  bool LookInside(engine::Vector3& target);
  float eyesLookAtOffset = 0.3f;
  std::vector<KitchenMonsterEye> _eyes;
  engine::Ref<engine::SceneObject> _holdPoint;
  double _holdPointStartTimestamp = 0, _holdPointStopTimestamp = -10;
  engine::Ref<KitchenNodeMonster> _insideMonsterLookAt;
  double _insideMonsterLookAtStartTimeStamp = 0, _insideMonsterLookAtNodeStartTime = 0,
         _insideMonsterLookAtTimeStamp = -10;
};

class KitchenBigMonsterAnimator : public KitchenBigMonsterSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("mainAnimation", mainAnimation), f("face", face), f("faceWeights", faceWeights);
  }
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnTouchEnd(STTouch& touch) override;
  int GetNextReactionNumber();
  engine::Ref<engine::Animator> mainAnimation;

 private:
  engine::Ref<engine::SkinnedMeshRenderer> face;
  engine::Ref<engine::SceneObject> faceWeights;  // its place: how strong the first three shapes are, 0 to 1
  double _eyePokeTimestamp = -10, _multiEyesPokeTimestamp = -10, _pokeTimeStamp = -10,
         _idleBreakerTimestamp = 0;
  std::vector<int> _reactionsPool{0, 1};
  int _latestReaction = -1, _numberOfpokes = 0;
  float _idleBreakerTime = 0;
};

// Keeps a stalk between the head and an eye that goes its own way.
class KitchenBigMonsterStemBrainToEye : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("StemEnd", StemEnd), f("Target", Target); }
  void OnStart() override { offset_ = StemEnd->Position() - Target->Position(); }
  void OnLateFrame() override;

 private:
  engine::Ref<engine::SceneObject> StemEnd, Target;  // the target may hang on the stalk's end
  engine::Vector3 offset_;
};

}  // namespace Creakhall
