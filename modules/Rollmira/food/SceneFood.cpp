/*
 * Ties a scene object to its food instance and draws it, with the visible graphics able to travel
 * separately from the object. SetFoodInstance comes first: it records the resting pose that the
 * travel ends in and the instance that the mesh, material and attachments are read from. Each
 * frame OnFrame moves the graphics while a travel runs, then OnLateFrame refreshes the look and
 * draws the attachments. The current station hears of arrival and removal.
 */
#include "modules/Rollmira/food/SceneFood.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/effects/FoodShadow.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;

namespace Rollmira {

void SceneFood::Fields(FieldVisitor& f) {
  f("meshRenderer", meshRenderer), f("defaultMaterialType", defaultMaterialType);
}

void SceneFood::SetFoodInstance(const Ref<FoodInstance>& food) {
  Owner().SetName(NameOf(food->blueprint->type));
  // Multiplies the present scale, so a second call on the same object would scale it again.
  Owner().SetLocalScale(Owner().LocalScale() * food->scaleFactor);
  foodInstance = food;
  materialType_ = defaultMaterialType;
  graphicsPosition_ = Graphics().LocalPosition();
  graphicsRotation_ = Graphics().LocalRotation();
  graphicsScale_ = Graphics().LocalScale();
}

void SceneFood::ShowMesh() {
  meshRenderer->SetSharedMesh(foodInstance->displayMesh);
  SetMaterialType(materialType_);
}

void SceneFood::SetMaterialType(MaterialType type) {
  materialType_ = type;
  meshRenderer->SetSharedMaterial(FoodManager::GetMaterial(*foodInstance, type));
}

void SceneFood::SetRendererEnabled(bool enabled) {
  meshRenderer->SetEnabled(enabled);
  if (enabled) isPendingToRender_ = true;
}

void SceneFood::OnRemoveFoodInstance() {
  if (Ref<FoodShadow> shadow = Get<FoodShadow>()) shadow->GoToTray();
  // If the instance's plating food is this very object, the station is not told of a removal.
  if (foodInstance->platingFood.Get() != this)
    if (const Ref<Station>& station = TheGame().stationManager->station)
      station->OnFoodRemovedFromScene(*this);
}

void SceneFood::OnDestroy() {
  // The flag lets a caller destroy the object and keep the instance. The game and its manager are
  // checked because they may already be gone at shutdown.
  if (callDestroyEvent && foodInstance && Game::Instance() && TheGame().foodManager)
    TheGame().foodManager->DestroyFoodInstance(foodInstance);
}

// --- On its way

void SceneFood::LerpGraphicsIntoScene(const Curve* curve, const Vector3& startPos, const Quaternion& startRot,
                                      const Vector3& startScale) {
  // Only the pointer is kept, so the curve must outlive the travel. Start position and rotation
  // are in world space, the scale is local.
  lerpCurve_ = curve ? curve : &(*Curves().food)["lerpGraphicsToSceneFromTrayTRSCurve"];
  lerpTime_ = 0;
  lerpStartPos_ = startPos;
  lerpStartRot_ = startRot;
  lerpStartScale_ = startScale;
  Graphics().SetPosition(startPos);
  Graphics().SetRotation(startRot);
  Graphics().SetLocalScale(startScale);
}

void SceneFood::StepLerp() {
  float before = lerpTime_, duration = lerpCurve_->Duration(), arrival = 0.85f * duration;
  lerpTime_ += Time::DeltaTime();
  // The curve gives a separate progress for each part: x for position, y for rotation, z for
  // scale.
  Vector3 share = lerpCurve_->Evaluate(lerpTime_);
  // The end is worked out anew each step, so the graphics still land correctly if the object moves
  // meanwhile.
  Vector3 end = Owner().TransformPoint(graphicsPosition_);
  Graphics().SetPosition(lerpStartPos_ + (end - lerpStartPos_) * share.x);
  Graphics().SetRotation(
      Utils::SlerpUnclamped(lerpStartRot_, Owner().Rotation() * graphicsRotation_, share.y));
  Graphics().SetLocalScale(lerpStartScale_ + (graphicsScale_ - lerpStartScale_) * share.z);
  // Fires in the one step that crosses 85% of the duration. With a duration of 1, a step from 0.84
  // to 0.86 calls the station, and the next step does not.
  if (before < arrival && lerpTime_ >= arrival)
    if (const Ref<Station>& station = TheGame().stationManager->station) station->OnFinnishFoodLerp(*this);
  if (lerpTime_ > duration) lerpTime_ = -1;
}

void SceneFood::OnFrame() {
  if (foodInstance && lerpTime_ >= 0) StepLerp();
}

void SceneFood::OnLateFrame() {
  if (!foodInstance) return;
  // The property block is handed over only when the look's version has changed, not every frame.
  if (seenLook_ != foodInstance->LookVersion()) {
    seenLook_ = foodInstance->LookVersion();
    meshRenderer->SetPropertyBlock(foodInstance->GetPropertyBlock());
  }
  RenderAttachments();
}

void SceneFood::RenderAttachments() {
  // The pending flag lets attachments be drawn once without waiting for the renderer to report
  // itself visible. It is cleared even if the renderer is off, but enabling sets it again.
  bool seen = meshRenderer->Enabled() && (isPendingToRender_ || meshRenderer->IsVisible());
  isPendingToRender_ = false;
  if (seen) foodInstance->RenderAttachments(Graphics(), materialType_);
}

}  // namespace Rollmira
