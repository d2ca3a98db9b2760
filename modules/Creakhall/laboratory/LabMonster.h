#pragma once
// The laboratory's monster. Every potion that hits it makes something else of it, and the same one always the
// same: its parts grow, its head gets another shape, its skin other colours, and fur may sprout from it.
#include "engine/animation/Animation.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Creakhall/laboratory/LabSkin.h"
#include "modules/Creakhall/monsters/Monster.h"
#include "toolkit/effects/ShadowManager.h"

namespace Creakhall {

class LabMonster;
using LabMonsterPart = MonsterSubComponent<LabMonster>;

class LabMonsterRenderer : public MonsterRenderer<LabMonster> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("targetRenderer", targetRenderer); }
  void Setup() override;
  void Tick() override;
  void SetBlendShape(LabHeadShape shape);
  void SetArmBlendShapes(const std::vector<LabArm>& bigArms);
  LabSkin skin;

 private:
  // One of the body's blend shapes, on its way to a weight of 0 to 100.
  struct Shape {
    int index;
    float weight = 0, wished = 0;
  };
  void Wish(const std::vector<std::string>& among, const std::vector<size_t>& chosen);
  engine::Ref<engine::SkinnedMeshRenderer> targetRenderer;
  std::map<std::string, Shape> shapes_;
  Toolkit::OwnShadow shadow_;
};

// Moves, turns and scales parts, and remembers how they were.
class LabMonsterTransformer : public LabMonsterPart {
 public:
  void Fields(engine::FieldVisitor& f) override { f("transformationCurve", transformationCurve); }
  void Tick() override;
  void UndoModifications();
  void ApplyModification(const LabMixTransformModification& modification, bool animate);

 private:
  struct AffectedTransform {
    engine::Ref<engine::SceneObject> transform;
    engine::Vector3 originalTranslation, originalScale, translationModifier, scaleModifier{1, 1, 1};
    engine::Quaternion originalRotation, rotationModifier;
    void Animate(float share) const;
  };
  AffectedTransform& GetAffectedTransform(const engine::Ref<engine::SceneObject>& transform);
  engine::Curve transformationCurve{"0:0 0.12:-0.25 0.4:1.3 0.6:0.85 0.8:1.08 1:1"};
  std::vector<AffectedTransform> _affectedTransforms;
  float time_ = -1;
};

// Small meshes that stand on the vertices of a larger one.
class MonsterFurCovering : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Furify(float accessoryScale, int currentAccessory, const engine::Ref<engine::Material>& material);

 private:
  struct NoFurAreaInfo {
    engine::Vector3 place;
    float radius = 1;
    void Fields(engine::FieldVisitor& f) { f("place", place), f("radius", radius); }
  };
  std::vector<size_t> Roots() const;  // vertices that aren't too near to each other
  std::vector<engine::Ref<engine::Mesh>> accessories;
  std::vector<NoFurAreaInfo> noFurAreas;
  float spacing = 0.26f, size = 1, randomScale = 0.3f;
  engine::Ref<engine::SkinnedMeshRenderer> _furRenderer;
};

class LabMonsterAttachments : public LabMonsterPart {
 public:
  void Setup() override { _furs = trans->GetAllBelow<MonsterFurCovering>(engine::Inactive::kInclude); }
  void SetFurModification(const LabMixAttachmentsModification& modification, engine::RandomSource& random);

 private:
  std::vector<engine::Ref<MonsterFurCovering>> _furs;
};

// Plays a clip for each thing that can happen, and idles in between.
class LabMonsterAnimator : public LabMonsterPart {
 public:
  void Setup() override;
  void Tick() override;
  void SetAnimationModification(const LabMixAnimationModification& modification,
                                engine::RandomSource& random);
  void DoTableReaction(float chanceOfTriggering);
  void Wave();
  void Hit();  // by a balloon
  bool IsIdling() const { return !isDoingReaction_ && !IsBusy(); }
  bool IsDoingReaction() const { return isDoingReaction_ || expects_ > 0; }

 private:
  engine::Routine Transform();
  void Play(const std::string& clip);
  bool IsBusy() const;
  void CountPokes();
  void BreakIdle(float seconds);
  const char* Idle() const;
  engine::Ref<engine::Animation> animation_;
  std::string hitAnimation_ = "HitA", reactionAnimation_ = "Happy";
  bool isDoingReaction_ = false;
  enum class State { Normal, Happy, Angry } _currentState = State::Normal;  // its mood, until the next potion
  float expects_ = 0, waveTimer_ = 8, _standingIdleWithBalloonBreakerTimer = 3;
  int pokeCount_ = 0;
  double lastPokeTime_ = 0;
};

// Keeps it where the camera looks: it peeps out from behind the table, or stands opposite the balloons.
class LabMonsterMover : public LabMonsterPart {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("appearLocations", appearLocations), f("appearCurve", appearCurve);
  }
  void Tick() override;

 private:
  struct AppearLocation {
    int cameraTarget = 0;
    engine::Ref<engine::SceneObject> transform;
    engine::Vector3 movementAxis;  // where it comes from
    void Fields(engine::FieldVisitor& f) {
      f("cameraTarget", cameraTarget), f("transform", transform), f("movementAxis", movementAxis);
    }
  };
  const AppearLocation* GetAppearLocation(int cameraTarget) const;  // one of those
  std::vector<AppearLocation> appearLocations;
  engine::Curve appearCurve{"0:0 0.6:1.08 0.8:0.97 1:1"};
  const AppearLocation* location_ = nullptr;
  float shown_ = 0;
};

class LabMonsterLookAt : public LabMonsterPart, public HeadTurner {
 public:
  using HeadTurner::Fields;
  void Setup() override { SetupTurner(); }
  void LateTick() override;
  void ItemAdded();

 private:
  engine::Vector3 Target() const;
  engine::Vector3 lookAt_;
  float weight_ = 0, itemTime_ = 0;
};

class LabMonster : public Monster {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  const std::vector<engine::Ref<engine::SceneObject>>& GetTargets() const { return targets; }

  LabMonsterRenderer monsterRenderer;
  LabMonsterTransformer monsterTransformer;
  LabMonsterAnimator monsterAnimator;
  LabMonsterAttachments monsterAttachments;
  LabMonsterMover monsterMover;
  LabMonsterLookAt monsterLookAt;
  MonsterToucher<LabMonster> monsterToucher;

 private:
  std::vector<engine::Ref<engine::SceneObject>> targets;  // where balloons hit it
};

}  // namespace Creakhall
