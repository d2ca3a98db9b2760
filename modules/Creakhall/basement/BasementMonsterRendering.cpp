#include "modules/Creakhall/basement/BasementMonsterRendering.h"

#include "modules/Creakhall/basement/BasementMonster.h"

using namespace engine;

namespace Creakhall {

void BasementMonsterRendering::Shadow::Fields(FieldVisitor& f) {
  f("shadowTransform", shadowTransform), f("followJoint", followJoint), f("positionOffset", positionOffset);
}

void BasementMonsterRendering::Shadow::LateFrameUpdate() const {
  const Vector3 joint = followJoint->Position();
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
  shadowTransform->SetLocalScale(
      std::max(0.2f, 1 + (_initScaleJointPos.y - scaleJoint->Position().y) * scaleMultiplier));
}

void BasementMonsterRendering::EarShadow::Fields(FieldVisitor& f) {
  Shadow::Fields(f);
  f("joints", joints), f("inverseScaleDirection", inverseScaleDirection);
}

void BasementMonsterRendering::EarShadow::Initialize() {
  for (const Object& joint : joints) _initJoints.push_back(joint->Position());
}

void BasementMonsterRendering::EarShadow::LateFrameUpdate() const {
  Shadow::LateFrameUpdate();
  float widest = 0;
  for (size_t i = 0; i < joints.size(); ++i)
    widest =
        std::max(widest, (_initJoints[i].x - joints[i]->Position().x) * (inverseScaleDirection ? -1 : 1));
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

void BasementMonsterRendering::SetSkinTintTarget(float targetAmount, float targetTime) {
  _skinTintAmountTarget = targetAmount;
  _skinTintTargetTime = targetTime;
}

void BasementMonsterRendering::SetMonsterShadowMaterial(float hueOffset, float lightValue) {
  _shadowHueOffset = hueOffset;
  _shadowLightValue = shadowDarknessWeight * lightValue;
}

void BasementMonsterRendering::Tick() {
  _currentSkinTintAmount =
      MoveTowards(_currentSkinTintAmount, _skinTintAmountTarget, Time::DeltaTime() / _skinTintTargetTime);
  for (const Ref<Material>& skin : skinMaterials) skin->SetFloat("_Progress", _currentSkinTintAmount);
}

void BasementMonsterRendering::LateTick() {
  headShadow.LateFrameUpdate();
  leftEarShadow.LateFrameUpdate();
  rightEarShadow.LateFrameUpdate();
  if (!monster->monsterInteraction.instrumentsAreActive) return;
  _shadowColorLerpT = std::min(1.0f, _shadowColorLerpT + Time::DeltaTime());
  shadowMaterial->SetFloat("_HueOffset", _shadowHueOffset);
  shadowMaterial->SetFloat("_Value", _shadowLightValue * _shadowColorLerpT);
}

void BasementMonsterRendering::Unsetup() {
  for (const Ref<Material>& skin : skinMaterials) skin->SetFloat("_Progress", 0);
}

}  // namespace Creakhall
