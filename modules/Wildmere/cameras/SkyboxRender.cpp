/*
 * Draws a sky mesh around the camera, blending the current sky texture into the next by the
 * light's progress, and gives the moon the same middle.
 */
#include "modules/Wildmere/cameras/SkyboxRender.h"

#include "engine/render/Graphics.h"
#include "modules/Wildmere/effects/Moon.h"
#include "modules/Wildmere/light/LightController.h"

using namespace engine;

namespace Wildmere {

void SkyboxRender::ForceRender() {
  const Ref<LightController>& lc = LightController::Instance();
  if (!lc) return;
  // A copy of its own keeps the textures and progress set below out of the shared material.
  if (!mat_) mat_ = SkyboxMaterial->Copy();
  mat_->SetTexture("_MainTex", lc->CurrentSkyTexture);
  mat_->SetTexture("_SecTex", lc->NextSkyTexture);
  mat_->SetFloat("_Progress", lc->Progress);
  const Ref<Camera> cam = Get<Camera>();
  const Vector3 middle = Owner().Position() + Vector3(0, YOffset, 0);
  const float size = 100 * cam->farPlane;
  Graphics::DrawMesh(SkyboxMesh, Matrix4::Compose(middle, {}, {size, size, size}), mat_, Owner().Layer(),
                     cam.Get());
  if (Moon::Instance()) Moon::Instance()->UpdateHolder(middle);
}

}  // namespace Wildmere
