#pragma once
// How the big monster is held, and what it does by itself: arms that lean, pupils that follow, reactions to
// taps, and a burp after many.
#include <map>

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
  const std::vector<HoldPoint>& GetHoldPoints() const { return holdPoints_; }
  Vector3 CurrentOffset() const;  // of all on average
  Vector3 GetMiddlePoint() const { return trans->Position() + CurrentOffset(); }
  const HoldPoint* GetLatestUsedHoldPoint() const;  // or the one that moves most; none while none is held

 private:
  std::vector<engine::Ref<engine::SceneObject>> holdPointsTransforms;
  std::vector<HoldPoint> holdPoints_;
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
  std::vector<KitchenBigMonsterTentacle> tenticles_;
};

// The dent where fingers press: it chases them on a spring, and fades once they are gone. And what makes
// swallowed blobs seen only through the belly's window.
class KitchenBigMonsterRenderer : public KitchenBigMonsterSubComponent {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OnNodeAdd(KitchenNodeMonster& node) override;
  void OnNodeRemove(KitchenNodeMonster& node) override;
  void SetDeformPosition(const Vector3& point);  // every frame
  bool IsVisible() const;                        // while the view is upstairs, or on its way

 private:
  struct MonsterMaterialTranslator {
    engine::Ref<engine::Material> originalMaterial, translatedMaterial;  // none: not seen inside
    void Fields(engine::FieldVisitor& f);
  };
  struct TranslatedMaterialEntry {
    engine::Ref<engine::Renderer> renderer;
    const MonsterMaterialTranslator* translator;
  };
  using Entries = std::vector<TranslatedMaterialEntry>;
  const Entries& EntriesOf(KitchenNodeMonster& node);
  engine::Ref<engine::Renderer> targetRenderer;
  std::vector<MonsterMaterialTranslator> materialTranslators;
  std::map<const KitchenNodeMonster*, Entries> translatedEntries_;  // as long as the room
  engine::Curve clampDeformPositionCurve{"0:0 2:2 4:2.6"}, strengthStartCurve{"0:0 0.12:1 0.3:0.8"},
      strengthEndCurve{"0:1 0.1:-0.35 0.25:0.15 0.4:0"};
  Vector3 deformPosition_, deformTargetPosition_, velocity_;
  bool isSettingDeformPosition_ = false;
  float defomAnimationTime_ = -1, deformEndAnimationTime_ = 10, deformStrengthAtRelease_ = 0;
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
  std::vector<KitchenMonsterEye> eyes_;
  engine::Ref<engine::SceneObject> holdPoint_;
  double holdPointStartTimestamp_ = 0, holdPointStopTimestamp_ = -10;
  engine::Ref<KitchenNodeMonster> insideMonsterLookAt_;
  double insideMonsterLookAtStartTimeStamp_ = 0, insideMonsterLookAtNodeStartTime_ = 0,
         insideMonsterLookAtTimeStamp_ = -10;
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
  double eyePokeTimestamp_ = -10, multiEyesPokeTimestamp_ = -10, pokeTimeStamp_ = -10,
         idleBreakerTimestamp_ = 0;
  std::vector<int> reactionsPool_{0, 1};
  int latestReaction_ = -1, numberOfpokes_ = 0;
  float idleBreakerTime_ = 0;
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
