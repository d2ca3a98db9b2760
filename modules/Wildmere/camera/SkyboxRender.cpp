/*
 * Draws the sky mesh around this object for its camera, giving the material the current and next
 * sky textures and the progress between them, and hands the same centre to the moon. Without a
 * LightController it draws nothing.
 */
#include "modules/Wildmere/camera/SkyboxRender.h"

#include "engine/render/Graphics.h"
#include "modules/Wildmere/effects/Moon.h"
#include "modules/Wildmere/light/LightController.h"

using namespace engine;

namespace Wildmere {

void SkyboxRender::ForceRender() {
  const Ref<LightController>& lc = LightController::Instance();
  if (!lc) return;
  // Copied once and kept, so these values are not set on SkyboxMaterial.
  if (!mat) mat = SkyboxMaterial->Copy();
  mat->SetTexture("_MainTex", lc->CurrentSkyTexture);
  mat->SetTexture("_SecTex", lc->NextSkyTexture);
  mat->SetFloat("_Progress", lc->Progress);
  const Ref<Camera> cam = Get<Camera>();
  const Vector3 middle = Owner().Position() + Vector3(0, YOffset, 0);
  const float size = 100 * cam->farPlane;
  Graphics::DrawMesh(SkyboxMesh, Matrix4::Compose(middle, {}, {size, size, size}), mat, Owner().Layer(),
                     cam.Get());
  if (Moon::Instance()) Moon::Instance()->UpdateHolder(middle);
}

}  // namespace Wildmere
