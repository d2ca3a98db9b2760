#pragma once
// The laboratory's monster. Every potion that hits it makes something else of it, and the same one always the
// same: its parts grow, its head gets another shape, its skin other colours, and fur may sprout from it.
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Creakhall/laboratory/LabMonsterAnimator.h"
#include "modules/Creakhall/laboratory/LabMonsterMover.h"
#include "modules/Creakhall/laboratory/LabSkin.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

using LabMonsterPart = MonsterSubComponent<LabMonster>;

class LabMonsterRenderer : public MonsterRenderer<LabMonster> {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("targetRenderer", targetRenderer), f("reposisionableTransforms", reposisionableTransforms);
  }
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void SetBlendShape(LabHeadShape shape);
  void SetArmBlendShapes(const std::vector<LabArm>& bigArms);
  LabSkin skin;

 private:
  // One of the body's blend shapes, on its way to a weight of 0 to 100.
  struct Shape {
    int index;
    float weight = 0, wished = 0;
  };
  // Something that sits on the head, and where each shape of the head takes it.
  struct RepositionableTransform {
    engine::Ref<engine::SceneObject> target;
    engine::Vector3 localPosition;
    std::vector<std::pair<int, engine::Vector3>> ways;  // by the shape's index
  };
  void Wish(const std::vector<std::string>& among, const std::vector<size_t>& chosen);
  RepositionableTransform FindWays(const engine::Ref<engine::SceneObject>& target) const;
  engine::Ref<engine::SkinnedMeshRenderer> targetRenderer;
  std::vector<engine::Ref<engine::SceneObject>> reposisionableTransforms;
  std::vector<RepositionableTransform> onHead_;
  std::map<std::string, Shape> shapes_;
  Toolkit::OwnShadow shadow_;
};

// Moves, turns and scales parts, and remembers how they were.
class LabMonsterTransformer : public LabMonsterPart {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("transformationCurve", transformationCurve);
    f("scaleNormalizedAnimationCurve", scaleNormalizedAnimationCurve);
  }
  void Tick() override;
  void UndoModifications();
  void ApplyModification(const LabMixTransformModification& modification, bool animate);

 private:
  struct AffectedTransform {
    engine::Ref<engine::SceneObject> transform;
    engine::Vector3 originalTranslation, originalScale, translationModifier, scaleModifier{1, 1, 1};
    engine::Quaternion originalRotation, rotationModifier;
    void Animate(float share, engine::Vector2 scaleShare) const;  // of its width, and its height
  };
  AffectedTransform& GetAffectedTransform(const engine::Ref<engine::SceneObject>& transform);
  engine::Curve transformationCurve{"0:0 0.12:-0.25 0.4:1.3 0.6:0.85 0.8:1.08 1:1"};
  // Over the share of that: it is squashed as it gets taller.
  Toolkit::Vector2AnimationCurve scaleNormalizedAnimationCurve;
  std::vector<AffectedTransform> affectedTransforms_;
  float time_ = -1;
};

// Small meshes that stand on the vertices of a larger one.
class MonsterFurCovering : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLateFrame() override;  // it takes the shapes of what it grows on
  void Furify(float accessoryScale, int currentAccessory, const engine::Ref<engine::Material>& material);

 private:
  struct NoFurAreaInfo {
    engine::Vector3 place;
    float radius = 1;                // the square of how far it reaches
    bool useCustomDistance = false;  // twice as far to the sides, half as far up and down
    void Fields(engine::FieldVisitor& f) {
      f("place", place), f("radius", radius), f("useCustomDistance", useCustomDistance);
    }
    float Share(const engine::Vector3& vertex) const;  // below 1: within
  };
  float Density(size_t vertex) const;  // how large a tuft is there; 0: none
  std::vector<size_t> Roots() const;   // vertices that aren't too near to each other
  std::vector<engine::Ref<engine::Mesh>> accessories;
  std::vector<NoFurAreaInfo> noFurAreas;
  std::vector<engine::Ref<engine::SceneObject>> bareBones;  // what hangs on them, such as hands and feet
  float spacing = 0.26f, size = 1, randomScale = 0.3f;
  engine::Ref<engine::SkinnedMeshRenderer> furRenderer_;
};

class LabMonsterAttachments : public LabMonsterPart {
 public:
  void Setup() override { furs_ = trans->GetAllBelow<MonsterFurCovering>(engine::Inactive::kInclude); }
  void SetFurModification(const LabMixAttachmentsModification& modification, engine::RandomSource& random);

 private:
  std::vector<engine::Ref<MonsterFurCovering>> furs_;
};

// What it looks at: what is poured and sucked, then what fell into the flask, then what a finger holds.
class LabMonsterLookAt : public MonsterLookAt {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void ItemAdded();

 private:
  void CheckLookAtLocation();
  void LookAtFlask(float seconds);
  float mixDeleteLookUpTime = 0.5f, mixDeleteLookAtGlassTime = 5, beforeItemAddedToMixTime = 0.5f,
        itemAddedToMixLookTime = 5;
  bool emptiedMix_ = false, itemAdded_ = false;
  float delay_ = 0, itemAddedDelay_ = 0, beforeItemAddedToMixDelay_ = 0;
};

// Parts that others ask for.
class LabMonsterReferences : public LabMonsterPart {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("headReference", headReference), f("leftArmReference", leftArmReference);
    f("rightArmReference", rightArmReference);
  }
  engine::SceneObject& MonsterPartToTransform(MonsterPartEnum part) const {
    return part == MonsterPartEnum::Head ? *headReference : *trans;
  }
  engine::Ref<engine::SceneObject> headReference, leftArmReference, rightArmReference;
};

class LabMonster : public Monster {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Tick() override;

  LabMonsterReferences monsterReferences;
  LabMonsterRenderer monsterRenderer;
  LabMonsterTransformer monsterTransformer;
  LabMonsterAnimator monsterAnimator;
  LabMonsterAttachments monsterAttachments;
  LabMonsterMover monsterMover;
  LabMonsterLookAt monsterLookAt;
  MonsterToucher<LabMonster> monsterToucher;
};

}  // namespace Creakhall
