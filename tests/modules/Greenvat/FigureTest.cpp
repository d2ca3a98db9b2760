// What a bred plant's joints do.
#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "modules/Greenvat/figure/CrossBreedManager.h"

using namespace engine;
using namespace Greenvat;

// The root carries the head and the head carries the leaf, so whatever changes the head also
// reaches the leaf. The species has one modification, bound to HeadSize, and the plant has that
// attribute in full (1).
struct Joints : testing::Test {
  Joints() {
    head = SceneObject::Create("head_jnt_anim", &*root);
    leaf = SceneObject::Create("leaf", &*head);
    head->SetLocalPosition({0, 1, 0});
    leaf->SetLocalPosition({0, 0.5f, 0});
    AttributeModificationInfo info;
    info.influence = InfluenceType::HeadSize;
    species.breedConstraints.attributeModificables.push_back(info);
    species.breedConstraintLimiter = MakeAsset<BreedConstraintsLimiterBlueprint>();
    data.id = 5;
    data.isCrossBred = true;
    data.breedAttributes.headSize = 1;
  }
  ~Joints() override { DestroyNow(&*root); }
  JointModicationInfo& change() { return change_; }
  // Takes over what the test wrote into change() and puts the head back to its starting pose
  // before loading. Without that, a second call would start from an already changed head and two
  // results could not be compared. The leaf is not put back.
  void Breed() {
    change_.jointName = "^head";
    species.breedConstraints.attributeModificables[0].constraints = {change_};
    head->SetLocalPosition({0, 1, 0});
    head->SetLocalRotation({});
    head->SetLocalScale(1);
    CrossBreedManager::LoadBreedJoints(*root, species, data);
  }
  Ref<SceneObject> root = SceneObject::Create("Plant"), head, leaf;
  PlantBlueprint species;
  PlantSaveData data;

 private:
  JointModicationInfo change_;
};

TEST_F(Joints, LookTheSameEachTimeAndLikeNobodyElse) {
  change().constraint.offsetConstraints = {1, 1, 1};
  change().constraint.maxScaleModifier = 2;
  Breed();
  const Vector3 place = head->LocalPosition(), scale = head->LocalScale();
  EXPECT_GT(place.x, 0.2f);
  EXPECT_GT(scale.x, 1.2f);
  Breed();
  EXPECT_EQ(head->LocalPosition(), place);
  EXPECT_EQ(head->LocalScale(), scale);
  // The id alone is different now, so the new place shows that the id has a part in the result.
  data.id = 6;
  Breed();
  EXPECT_NE(head->LocalPosition(), place);
  data.breedAttributes.headSize = 0;
  Breed();
  EXPECT_EQ(head->LocalPosition(), Vector3(0, 1, 0)) << "without the attribute nothing moves";
}

TEST_F(Joints, StayWithinTheirLimits) {
  JointConstraintLimiter limit;
  limit.jointName = "^head";
  limit.offsetLimits = {0.1f, 0.1f, 0.1f};
  limit.rotationLimits = {30, 30, 30};
  limit.scaleLimits = {0.5f, 1.1f};
  species.breedConstraintLimiter->jointLimiters = {limit};
  // Each wish goes far beyond its limit: an offset of 5 ends at 0.1, a rotation of 160 at 30
  // degrees, and a scale of up to 9 at 1.1.
  change().constraint.offsetConstraints = {5, 0, 0};
  change().constraint.rotationConstraints = {160, 0, 0};
  change().constraint.maxScaleModifier = 9;
  Breed();
  EXPECT_NEAR(head->LocalPosition().x, 0.1f, 1e-4f);
  EXPECT_NEAR(head->LocalEulerAngles().x, 30, 0.1f);
  EXPECT_NEAR(head->LocalScale().y, 1.1f, 1e-4f);
}

TEST_F(Joints, WhatHangsOnThemMayKeepItsSize) {
  change().counterModification = true;
  change().constraint.maxScaleModifier = 2;
  // The leaf hangs below the head and would grow with it. Its size in the world stays the same
  // only if its own scale is made smaller by as much as the head's grows.
  const float before = leaf->LossyScale().y;
  Breed();
  EXPECT_GT(head->LocalScale().y, 1.2f);
  EXPECT_NEAR(leaf->LossyScale().y, before, 1e-4f);
}
