/*
 * Builds a child object that draws the parent's mesh upside down with the shadow material, then
 * hands it the parent's current mesh and enabled state in each late frame. The start step needs a
 * parent; without one no shadow is made, and the late step returns early.
 */
#include "modules/Hushwick/animation/ShadowHandler.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Hushwick {

void ShadowHandler::Fields(FieldVisitor& f) {
  f("ShadowMat", ShadowMat), f("HorizontalSkew", HorizontalSkew);
}

void ShadowHandler::OnStart() {
  SceneObject* parent = Owner().Parent();
  if (!parent) return Log::Error("No parent object for shadow handler to copy values from!");
  figure_ = parent->Get<MeshRenderer>();
  Vector3 at = Owner().LocalPosition(), size = Owner().LocalScale();
  Owner().SetLocalPosition({0, at.y, at.z});
  Ref<SceneObject> mirrored = SceneObject::Create("meshGO", &Owner());
  // The material shifts what it draws by twice its skew, and less toward the head.
  mirrored->SetLocalPosition({-2 * HorizontalSkew / parent->LocalScale().x, at.y, at.z});
  // The negative height turns the mesh over, while width and depth keep their scale.
  mirrored->SetLocalScale({size.x, -size.y, size.z});
  shadow_ = mirrored->Add<MeshRenderer>();
  shadow_->SetSharedMaterial(ShadowMat);
  if (ShadowMat) shadow_->OwnMaterial().SetFloat("_HorizontalShift", HorizontalSkew);
}

void ShadowHandler::OnLateFrame() {
  if (!shadow_ || !figure_) return;
  shadow_->SetSharedMesh(figure_->SharedMesh());
  shadow_->SetEnabled(figure_->Enabled());
}

}  // namespace Hushwick
