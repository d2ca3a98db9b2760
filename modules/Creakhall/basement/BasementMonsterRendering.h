#pragma once
// The monster lies in the dark until it wakes, and throws shadows in the cave's colours.
#include "engine/render/Renderer.h"
#include "modules/Creakhall/monsters/Monster.h"

namespace Creakhall {

class BasementMonster;

class BasementMonsterRendering : public MonsterSubComponent<BasementMonster> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void Unsetup() override;
  void SetSkinTintTarget(float targetAmount, float targetTime);  // 1: asleep; seconds
  void SetMonsterShadowMaterial(float hueOffset, float lightValue);

 private:
  using Object = engine::Ref<engine::SceneObject>;
  using Vector3 = engine::Vector3;
  // On the floor, under a bone.
  struct Shadow {
    void Fields(engine::FieldVisitor& f);
    void LateFrameUpdate() const;
    Object shadowTransform, followJoint;
    Vector3 positionOffset{0, -4.15f, 0};
  };
  // Smaller, the higher the head is.
  struct HeadShadow : Shadow {
    void Fields(engine::FieldVisitor& f);
    void Initialize() { initScaleJointPos_ = scaleJoint->Position(); }
    void LateFrameUpdate() const;
    Object scaleJoint;
    float scaleMultiplier = 0.3f;
    Vector3 initScaleJointPos_;
  };
  // Wider, the farther the ear is pulled outwards.
  struct EarShadow : Shadow {
    void Fields(engine::FieldVisitor& f);
    void Initialize();
    void LateFrameUpdate() const;
    std::vector<Object> joints;
    bool inverseScaleDirection = false;
    std::vector<Vector3> initJoints_;
  };

  std::vector<engine::Ref<engine::Material>> skinMaterials;
  engine::Ref<engine::Material> shadowMaterial;
  HeadShadow headShadow;
  EarShadow leftEarShadow, rightEarShadow;
  float shadowDarknessWeight = 0.5f;
  float shadowColorLerpT_ = 0, shadowHueOffset_ = 0, shadowLightValue_ = 0, currentSkinTintAmount_ = 1,
        skinTintAmountTarget_ = 1, skinTintTargetTime_ = 1;
};

}  // namespace Creakhall
