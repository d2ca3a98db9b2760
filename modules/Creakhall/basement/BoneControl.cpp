/*
 * Carries what the instruments ask for to the model's bones and to the shapes of its face. Init
 * records where each bone rests, and later changes are worked out from those records, so they
 * don't add up from frame to frame. InitBones therefore has to run before LateTick can move
 * anything; LateTick then hands the shared scale and jiggle to each controller. Apart from this,
 * an offset that moves with time shifts the points asked of a spline.
 */
#include "modules/Creakhall/basement/BoneControl.h"

#include "modules/Creakhall/basement/Basement.h"

using namespace engine;

namespace Creakhall {

void BoneControllerObject::Fields(FieldVisitor& f) {
  f("mainBoneName", mainBoneName), f("boneType", boneType), f("blendShapeType", blendShapeType);
  f("setPositionFromTouch", setPositionFromTouch), f("jiggle", jiggle);
  f("jiggleMultiplier", jiggleMultiplier), f("setRotationFromTouch", setRotationFromTouch);
  f("rotateTowardsTargetHorizontal", rotateTowardsTargetHorizontal);
  f("rotateTowardsTargetVertical", rotateTowardsTargetVertical), f("rotationTarget", rotationTarget);
  f("horizontalRotationAxis", horizontalRotationAxis), f("verticalRotationAxis", verticalRotationAxis);
  f("rotationMultiplier", rotationMultiplier), f("scaleOnSelection", scaleOnSelection);
  f("selectionScaleCurve", selectionScaleCurve), f("unselectionScaleCurve", unselectionScaleCurve);
  f("scaleMultiplier", scaleMultiplier), f("scaleTime", scaleTime), f("overallScale", overallScale);
  f("followBones", followBones);
}

void BoneControllerObject::Init(const SceneObject& model) {
  mainBone = model.FindBelow(mainBoneName);
  if (!mainBone) return;
  initialPosition = targetPosition = mainBone->LocalPosition();
  initialRotation_ = mainBone->LocalRotation();
  initialScale_ = mainBone->LocalScale();
  localLookRotation = mainBone->Parent()->Rotation().Inverse();
  // Kept index for index with followBones, which must not grow afterwards. Without a main bone the
  // list stays empty, and Apply returns before it would read it.
  for (const Ref<SceneObject>& bone : followBones) followers_.push_back(bone->LocalPosition());
}

void BoneControllerObject::Turn() const {
  Quaternion turn = Quaternion::Euler(touchRotationAngles);
  // Following a target replaces the touch angles, and needs rotationTarget to be set. With the
  // default multiplier, a target pulled 0.5 sideways gives -0.5 * 20 = -10 degrees about the
  // horizontal axis.
  if (rotateTowardsTargetHorizontal || rotateTowardsTargetVertical) {
    const Vector3 moved = rotationTarget->Moved() * -1;
    turn = {};
    if (rotateTowardsTargetHorizontal)
      turn = turn * Quaternion::AngleAxis(moved.x * rotationMultiplier.x, horizontalRotationAxis);
    if (rotateTowardsTargetVertical)
      turn = turn * Quaternion::AngleAxis(moved.y * rotationMultiplier.y, verticalRotationAxis);
  } else if (!setRotationFromTouch)
    return;
  mainBone->SetLocalRotation(initialRotation_ * turn);
}

void BoneControllerObject::Apply(float mainScale, float mainJiggleAmount) {
  if (!mainBone) return;
  Vector3 moved = Moved();
  if (jiggle) moved += ToBone(jiggleAmount * (jiggleMultiplier * mainJiggleAmount));
  // overallScale counts only with this flag on. From a size of 1, a scaleTarget of 0.12 with a
  // multiplier of 1 gives 1.12 before it is applied.
  if (scaleOnSelection)
    mainBone->SetLocalScale((initialScale_ + Vector3(1, 1, 1) * (scaleTarget * scaleMultiplier)) *
                            overallScale);
  // The model is enlarged by mainScale, so the way is divided by it first: 0.5 at a scale of 2 is
  // written as 0.25. It must not be zero.
  if (setPositionFromTouch) mainBone->SetLocalPosition(initialPosition + moved / mainScale);
  for (size_t i = 0; i < followBones.size(); ++i)
    followBones[i]->SetLocalPosition(followers_[i] + moved / mainScale);
  if (boneType == BoneType::BonePositioning) Turn();
}

void BoneControlManager::Fields(FieldVisitor& f) {
  f("mainTransform", mainTransform), f("mainScale", mainScale), f("mainJiggleAmount", mainJiggleAmount);
  f("faceRenderers", faceRenderers), f("boneControllers", boneControllers);
}

void BoneControlManager::InitBones() {
  mainTransform->SetLocalScale(mainScale);
  for (const Ref<BoneControllerObject>& controller : boneControllers) controller->Init(*mainTransform);
}

void BoneControlManager::LateTick() {
  for (const Ref<BoneControllerObject>& controller : boneControllers) {
    controller->Apply(mainScale, mainJiggleAmount);
    const auto shape = static_cast<int>(controller->blendShapeType);
    if (controller->boneType != BoneControllerObject::BoneType::BlendShape || shape < 0) continue;
    // A mesh may have fewer shapes than the enum, whose value is the index.
    for (const Ref<SkinnedMeshRenderer>& face : faceRenderers)
      if (shape < static_cast<int>(face->SharedMesh()->blendShapes.size()))
        face->SetBlendShapeWeight(shape, 100 * controller->amountRepositioned);
  }
}

void AutoIncrementSplineTime::Tick() {
  const float seconds = Time::DeltaTime();
  // The clamp stops a frame longer than a quarter of a second from overshooting.
  smoothOffsetSpeed_ += (offsetSpeed - smoothOffsetSpeed_) * Clamp01(4 * seconds);
  splineTimeOffset_ = std::fmod(splineTimeOffset_ + seconds * smoothOffsetSpeed_, 1.0f);
}

Vector3 AutoIncrementSplineTime::GetPoint(float time) const {
  // The 1 keeps the sum positive when the path runs backwards: 0.2 - 0.5 + 1 gives 0.7.
  return spline->GetPoint(std::fmod(time + splineTimeOffset_ + 1, 1.0f));
}

}  // namespace Creakhall
