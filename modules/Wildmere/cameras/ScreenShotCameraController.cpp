/*
 * Takes a square photo through a camera of its own, which copies another camera's view.
 * TakeScreenShot empties LastScreenShot and starts Capture, which needs two frame ends: at the
 * first the view and focus are set, at the second the drawn picture is blitted, read, stamped and
 * saved. LastScreenShot stays empty until the picture is read.
 */
#include "modules/Wildmere/cameras/ScreenShotCameraController.h"

#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/render/Graphics.h"
#include "framework/pictures/photos/CameraRoll.h"
#include "modules/Wildmere/land/TextureController.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Wildmere {

void ScreenShotCameraController::Fields(FieldVisitor& f) {
  f("CopyCamera", CopyCamera), f("BlitMaterial", BlitMaterial), f("dofTarget", dofTarget),
      f("RealFocalPoint", RealFocalPoint), f("HighresPhoto", HighresPhoto);
}

void ScreenShotCameraController::OnStart() {
  size_ = Screen::Height();
  // With HighresPhoto the camera draws at double size and the blit brings it down, for example
  // from 1536 to 768.
  const int side = Passes(HighresPhoto) ? 2 * size_ : size_;
  Get<Camera>()->SetTarget(MakeAsset<RenderTexture>(side, side));
  // A screen height of 1536 or more takes the largest logo, 768 to 1535 the middle one, less the
  // smallest.
  const char* tier = size_ > 1535 ? "1536" : size_ > 767 ? "768" : "640";
  logo_ = Toolkit::Visit::Load<Texture>("Textures/Logo/wildmerelogo_" + std::string(tier) + ".svg");
}

void ScreenShotCameraController::TakeScreenShot(const Ref<SceneObject>& target) {
  LastScreenShot = nullptr;
  StartRoutine(Capture(target));
}

// A little closer, and from a little higher up.
void ScreenShotCameraController::CopyView() const {
  constexpr float kCloser = 0.65f, kLower = -0.15f;
  Camera& cam = *Get<Camera>();
  Owner().SetPosition(CopyCamera->Owner().Position());
  Owner().SetRotation(CopyCamera->Owner().Rotation());
  cam.nearPlane = CopyCamera->nearPlane;
  cam.farPlane = CopyCamera->farPlane;
  // A view of 54 degrees narrows to 35.1. The shift comes after the projection, so near and far
  // things move down alike, by 7.5 percent of the picture's height.
  cam.SetProjectionMatrix(
      Matrix4::Translate({0, kLower, 0}) *
      Matrix4::Perspective(CopyCamera->fieldOfView * kCloser, 1, cam.nearPlane, cam.farPlane));
}

void ScreenShotCameraController::Focus(const Ref<SceneObject>& target) const {
  if (target)
    dofTarget->SetPosition(target->Position());
  else
    dofTarget->SetLocalPosition({0, 0, RealFocalPoint});
  // This needs CopyView to have run, since the focus is measured in the copied view.
  const Vector3 seen = Get<Camera>()->WorldToViewport(dofTarget->Position());
  BlitMaterial->SetVector("_Focus", Vector4(seen.x, seen.y, 0, 0));
}

Routine ScreenShotCameraController::Capture(Ref<SceneObject> target) {
  co_await EndOfFrame();
  CopyView();
  Focus(target);
  // The land draws itself anew in each frame: the camera looks on while the next one is drawn.
  const Ref<Camera> cam = Get<Camera>();
  cam->SetEnabled(true);
  co_await EndOfFrame();
  cam->SetEnabled(false);
  const Ref<RenderTexture> photo = MakeAsset<RenderTexture>(size_, size_, false);
  Graphics::Blit(cam->Target(), photo, BlitMaterial);
  LastScreenShot = photo->Read();
  Log::Info("picture taken");
  // Stamped before saving, so that the album's picture has the logo too.
  StampLogo();
  MirelPhoto::CameraRoll::Save(LastScreenShot);
}

// Into the lower right corner.
void ScreenShotCameraController::StampLogo() const {
  if (!logo_) return;
  const int left = size_ - logo_->Width();
  for (int y = 0; y < logo_->Height(); ++y)
    for (int x = 0; x < logo_->Width(); ++x) {
      // The logo's alpha sets the mix, and the result is made opaque again.
      const Color stamp = logo_->Pixel(x, y), below = LastScreenShot->Pixel(left + x, y);
      LastScreenShot->SetPixel(left + x, y, Lerp(below, stamp, stamp.a).WithAlpha(1));
    }
  LastScreenShot->Apply();
}

}  // namespace Wildmere
