/*
 * Lays a quad over a camera's finished picture: the fade calls start tweens, each tween step sets
 * the level and the draw flag, and the after-draw event draws while that flag is set.
 */
#include "modules/Wildmere/cameras/CameraFade.h"

#include "engine/render/Graphics.h"
#include "modules/Wildmere/motion/DovideTween.h"

using namespace engine;

namespace Wildmere {

void CameraFade::Start() {
  // Whichever comes first, OnStart or an early ShowFade, does the work; a second pass would hook
  // the camera twice.
  if (std::exchange(started_, true)) return;
  fadeMaterial = fadeMaterial->Copy();
  Get<Camera>()->afterDraw.Add(this, &CameraFade::OnDrawn);
  SetAlpha(0.5f);
}

void CameraFade::SetAlpha(float alpha) { fadeMaterial->SetMainColor({alpha, alpha, alpha, alpha}); }

void CameraFade::ShowFade() {
  Start();
  draw_ = true;
  SetAlpha(1.5f);
}
void CameraFade::StartFadeIn(float duration) {
  DovideTween::Start({this, &CameraFade::InUpdate}, duration, FadeInCurve, 0.0f);
}
void CameraFade::StartFadeOut(float duration) {
  DovideTween::Start({this, &CameraFade::OutUpdate}, duration, FadeOutCurve, 0.0f);
}
bool CameraFade::InUpdate(float progress) {
  draw_ = true;
  SetAlpha(0.5f + 0.5f * progress);
  return false;
}
bool CameraFade::OutUpdate(float progress) {
  SetAlpha(0.5f + 0.5f * (1 - progress));
  // At progress 1 the level is back at 0.5, which shows nothing, so the drawing can stop.
  draw_ = progress != 1;
  return false;
}

// Over the land and the controls.
void CameraFade::OnDrawn(Camera* cam) {
  if (!draw_) return;
  const auto width = static_cast<float>(cam->PixelWidth()), height = static_cast<float>(cam->PixelHeight());
  if (!quad_ || quad_->GetBounds().Size().x != width || quad_->GetBounds().Size().y != height)
    quad_ = Mesh::Quad(width, height, {0, 0});
  Graphics::DrawNowInPixels(quad_, fadeMaterial);
}

}  // namespace Wildmere
