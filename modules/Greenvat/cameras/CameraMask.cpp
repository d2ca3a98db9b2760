/*
 * Draws chosen objects and a fading veil with a second camera on a layer of its own, over the
 * picture of the first. Create takes that layer away from the first camera, AddObjectToMask moves
 * objects onto it, and OnLateFrame keeps both cameras aligned and fades the veil. After FadeOut
 * the mask destroys itself, and OnDestroy gives the objects their layers back.
 */
#include "modules/Greenvat/cameras/CameraMask.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Greenvat {

static constexpr int kMaskLayer = 12;

Ref<CameraMask> CameraMask::Create(Camera& camera, const Ref<SceneObject>& veil, float fadeTime) {
  const Ref<CameraMask> mask = SceneObject::Create("CameraMask", &camera.Owner().Root())->Add<CameraMask>();
  mask->camera_ = &camera;
  mask->own_ = mask->Owner().Add<Camera>();
  mask->own_->CopyFrom(camera);
  // Clearing only depth keeps the first camera's picture.
  mask->own_->clearMode = ClearMode::kDepth;
  mask->own_->cullingMask = 1u << kMaskLayer;
  mask->own_->depth = camera.depth + 1;
  camera.cullingMask &= ~(1u << kMaskLayer);
  mask->veil_ = Instantiate(&*veil, &mask->Owner());
  mask->veil_->SetLayerBelow(kMaskLayer);
  mask->fadeTime_ = fadeTime;
  mask->ShowVeil();
  return mask;
}

void CameraMask::AddObjectToMask(SceneObject& object) {
  // An object added twice is noted once, or the mask layer would pass for its original one.
  if (object.Layer() != kMaskLayer) masked_.push_back({&object, object.Layer()});
  object.SetLayer(kMaskLayer);
  for (SceneObject* child : object.Children()) AddObjectToMask(*child);
}

void CameraMask::FadeOut(float fadeTime) {
  wanted_ = 0;
  fadeTime_ = fadeTime;
}

void CameraMask::ShowVeil() const {
  for (const Ref<Renderer>& renderer : veil_->GetAllBelow<Renderer>()) {
    PropertyBlock block = renderer->GetPropertyBlock();
    block.SetColor("_Color", {1, 1, 1, whiteness_});
    renderer->SetPropertyBlock(block);
  }
}

void CameraMask::OnLateFrame() {
  if (!camera_) return Destroy(&Owner());
  const SceneObject& eye = camera_->Owner();
  Owner().SetPosition(eye.Position());
  Owner().SetRotation(eye.Rotation());
  own_->fieldOfView = camera_->fieldOfView;
  veil_->SetPosition({eye.Position().x, floor, 0});
  // As a child of the mask, the veil would otherwise turn with the camera.
  veil_->SetRotation({});
  whiteness_ = MoveTowards(whiteness_, wanted_, Time::DeltaTime() / fadeTime_);
  ShowVeil();
  if (wanted_ == 0 && whiteness_ == 0) Destroy(&Owner());
}

void CameraMask::OnDestroy() {
  for (const Masked& masked : masked_)
    if (masked.object) masked.object->SetLayer(masked.layer);
}

}  // namespace Greenvat
