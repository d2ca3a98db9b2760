/*
 * Keeps the monster's floor shadows under its bones and fades its skin and shadow colour. Setup
 * notes where the bones start, and LateTick scales the shadows by how far they have moved since.
 * The setters only store what is wanted; Tick and LateTick write it to the materials, the shadow
 * colour only once the monster is awake.
 */
#include "modules/Creakhall/basement/BasementMonsterRendering.h"

#include "modules/Creakhall/basement/BasementMonster.h"

using namespace engine;

namespace Creakhall {

void BasementMonsterRendering::Shadow::Fields(FieldVisitor& f) {
  f("shadowTransform", shadowTransform), f("followJoint", followJoint), f("positionOffset", positionOffset);
}

void BasementMonsterRendering::Shadow::LateFrameUpdate() const {
  const Vector3 joint = followJoint->Position();
  // Here y is the height of the floor itself, not an offset from the joint; only x and z follow
  // the bone.
  shadowTransform->SetPosition({joint.x + positionOffset.x, positionOffset.y, joint.z + positionOffset.z});
}

void BasementMonsterRendering::HeadShadow::Fields(FieldVisitor& f) {
  Shadow::Fields(f);
  f("scaleJoint", scaleJoint), f("scaleMultiplier", scaleMultiplier);
}

void BasementMonsterRendering::HeadShadow::LateFrameUpdate() const {
  Shadow::LateFrameUpdate();
  const Vector3 ahead = followJoint->Rotation() * Vector3(0, 0, 1);
  shadowTransform->SetLocalRotation(Quaternion::LookRotation({ahead.x, 0, ahead.z}));
  // With a multiplier of 0.3, a joint 1 above its start gives 0.7. The size never falls below 0.2.
  shadowTransform->SetLocalScale(
      std::max(0.2f, 1 + (initScaleJointPos_.y - scaleJoint->Position().y) * scaleMultiplier));
}

void BasementMonsterRendering::EarShadow::Fields(FieldVisitor& f) {
  Shadow::Fields(f);
  f("joints", joints), f("inverseScaleDirection", inverseScaleDirection);
}

void BasementMonsterRendering::EarShadow::Initialize() {
  for (const Object& joint : joints) initJoints_.push_back(joint->Position());
}

void BasementMonsterRendering::EarShadow::LateFrameUpdate() const {
  Shadow::LateFrameUpdate();
  // The joint that is farthest out decides. Starting from 0 keeps the shadow from getting narrower
  // than 1; a joint moved from x 2 to 1.5 makes it 1.5 wide, or leaves it at 1 if the direction is
  // inverted.
  float widest = 0;
  for (size_t i = 0; i < joints.size(); ++i)
    widest =
        std::max(widest, (initJoints_[i].x - joints[i]->Position().x) * (inverseScaleDirection ? -1 : 1));
  shadowTransform->SetLocalScale(Vector3(1 + widest, 1, 1));
}

void BasementMonsterRendering::Fields(FieldVisitor& f) {
  f("skinMaterials", skinMaterials), f("shadowMaterial", shadowMaterial), f("headShadow", headShadow);
  f("leftEarShadow", leftEarShadow), f("rightEarShadow", rightEarShadow);
  f("shadowDarknessWeight", shadowDarknessWeight);
}

void BasementMonsterRendering::Setup() {
  headShadow.Initialize();
  leftEarShadow.Initialize();
  rightEarShadow.Initialize();
}

// The time is for the whole way between 0 and 1: with 2 s, going from 1 to 0.5 takes one second.
void BasementMonsterRendering::SetSkinTintTarget(float targetAmount, float targetTime) {
  skinTintAmountTarget_ = targetAmount;
  skinTintTargetTime_ = targetTime;
}

void BasementMonsterRendering::SetMonsterShadowMaterial(float hueOffset, float lightValue) {
  shadowHueOffset_ = hueOffset;
  shadowLightValue_ = shadowDarknessWeight * lightValue;
}

void BasementMonsterRendering::Tick() {
  currentSkinTintAmount_ =
      MoveTowards(currentSkinTintAmount_, skinTintAmountTarget_, Time::DeltaTime() / skinTintTargetTime_);
  for (const Ref<Material>& skin : skinMaterials) skin->SetFloat("_Progress", currentSkinTintAmount_);
}

void BasementMonsterRendering::LateTick() {
  headShadow.LateFrameUpdate();
  leftEarShadow.LateFrameUpdate();
  rightEarShadow.LateFrameUpdate();
  if (!monster->monsterInteraction.instrumentsAreActive) return;
  // Fades the colour in over the first second awake; it doesn't go back.
  shadowColorLerpT_ = std::min(1.0f, shadowColorLerpT_ + Time::DeltaTime());
  shadowMaterial->SetFloat("_HueOffset", shadowHueOffset_);
  shadowMaterial->SetFloat("_Value", shadowLightValue_ * shadowColorLerpT_);
}

void BasementMonsterRendering::Unsetup() {
  for (const Ref<Material>& skin : skinMaterials) skin->SetFloat("_Progress", 0);
}

}  // namespace Creakhall
