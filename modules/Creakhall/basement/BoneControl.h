#pragma once
// What stands between the monster's instruments and its bones. An instrument says how far its part is pulled,
// how large it is and how it turns; once a frame all of that goes to the bones and to the shapes of its face.
#include "engine/animation/Curve.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Creakhall/monsters/Monster.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Creakhall {

class BasementMonster;

// Finds the monster's bones by their names, whichever of its meshes has them.
class BasementMonsterBoneHookup : public MonsterSubComponent<BasementMonster> {
 public:
  using Bone = engine::Ref<engine::SceneObject>;
  Bone GetBone(const std::string& name) const { return trans->FindBelow(name); }  // none: no such bone
};

// One movable part. Places are in the space of its bone's parent, in units of the world.
class BoneControllerObject : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Curve = engine::Curve;
  enum class BoneType { BonePositioning, BlendShape, None };
  enum class BlendShapeType { None = -1, MouthPucker, RightCheekIn, LeftCheekIn, RightCheekUp, LeftCheekUp };
  void Fields(engine::FieldVisitor& f) override;
  void Init(const engine::SceneObject& model);
  void Apply(float mainScale, float mainJiggleAmount);
  Vector3 ToBone(const Vector3& way) const { return localLookRotation * way; }
  Vector3 Moved() const { return targetPosition - initialPosition; }

  std::string mainBoneName;
  BoneType boneType = BoneType::BonePositioning;
  BlendShapeType blendShapeType = BlendShapeType::None;
  bool setPositionFromTouch = true, jiggle = false;
  float jiggleMultiplier = 1;
  bool setRotationFromTouch = false, rotateTowardsTargetHorizontal = false,
       rotateTowardsTargetVertical = false;
  engine::Ref<BoneControllerObject> rotationTarget;
  Vector3 horizontalRotationAxis{0, -1, 0}, verticalRotationAxis{1, 0, 0};
  Vector2 rotationMultiplier{20, 20};  // degrees for each unit that the target is pulled
  bool scaleOnSelection = true;
  Curve selectionScaleCurve{"0:0 0.3:0.2 0.6:0.08 1:0.12"}, unselectionScaleCurve{"0:0 0.4:-0.08 1:0.12"};
  float scaleMultiplier = 1, scaleTime = 0.5f, overallScale = 1;

  std::vector<engine::Ref<engine::SceneObject>> followBones;  // of other meshes, pulled as far

  engine::Ref<engine::SceneObject> mainBone;  // none when the monster has no such bone
  engine::Quaternion localLookRotation;       // from the world into the space of the bone's parent
  Vector3 initialPosition, targetPosition, jiggleAmount, touchRotationAngles;
  float amountRepositioned = 0, scaleTarget = 0;
  bool hasTouch = false;

 private:
  void Turn() const;
  engine::Quaternion initialRotation_;
  Vector3 initialScale_;
  std::vector<Vector3> followers_;  // where they were
};

class BoneControlManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void InitBones();  // the monster calls it, before its instruments ask for their bones
  void LateTick() override;

  engine::Ref<engine::SceneObject> mainTransform;  // the monster's model

 private:
  float mainScale = 1, mainJiggleAmount = 1;
  std::vector<engine::Ref<engine::SkinnedMeshRenderer>> faceRenderers;  // all that have the face's shapes
  std::vector<engine::Ref<BoneControllerObject>> boneControllers;       // in the order in which they count
};

// Lets a path flow: whoever goes along it is carried on.
class AutoIncrementSplineTime : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("spline", spline), f("offsetSpeed", offsetSpeed); }
  void Setup() override { smoothOffsetSpeed_ = offsetSpeed; }
  void Tick() override;
  engine::Vector3 GetPoint(float time) const;  // 0..1: a share of the path

  engine::Ref<Toolkit::RudizazevaSpline> spline;
  float offsetSpeed = 0.1f;  // lengths of the path a second

 private:
  float splineTimeOffset_ = 0, smoothOffsetSpeed_ = 0;
};

}  // namespace Creakhall
