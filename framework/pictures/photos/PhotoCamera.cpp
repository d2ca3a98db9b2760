/*
 * TakePhoto stores the callbacks and a new target, then draws the disabled camera by hand. The
 * camera's afterDraw event leads to OnRendered, which reads the picture back and passes it on
 * through a routine.
 */
#include "framework/pictures/photos/PhotoCamera.h"

using namespace engine;

namespace MirelPhoto {

void PhotoCamera::OnCreate() {
  m_Camera = Get<engine::Camera>();
  m_Camera->SetEnabled(false);
  m_Camera->afterDraw.Add(this, &PhotoCamera::OnRendered);
}

void PhotoCamera::TakePhoto(int widthInPixels, int heightInPixels, int antiAliasing, PostRender onPostRender,
                            Complete onComplete) {
  OnPostRenderAction = std::move(onPostRender);
  OnCompleteAction = std::move(onComplete);
  RenderTarget = GetRenderTexture(widthInPixels, heightInPixels, antiAliasing);
  Render();
}

Ref<RenderTexture> PhotoCamera::GetRenderTexture(int width, int height, int antiAliasing) {
  return MakeAsset<RenderTexture>(width, height, true, antiAliasing);
}

void PhotoCamera::Render() {
  Camera().SetTarget(RenderTarget);
  Camera().Render();
}

void PhotoCamera::OnRendered(engine::Camera*) {
  // A draw without a target wasn't asked for by TakePhoto.
  if (!RenderTarget) return;
  // Comes before Read(), so that what it draws is in the photo.
  OnPostRenderAction(*RenderTarget, Owner());
  if (!OnCompleteAction) return;
  Ref<Texture> photo = RenderTarget->Read();
  photo->SetFilter(FilterMode::kTrilinear);
  Camera().SetTarget(nullptr);
  RenderTarget = nullptr;
  // Moving the callback out frees the field for another picture while this one waits its frame.
  StartRoutine(CallbackDelayed(std::exchange(OnCompleteAction, nullptr), photo));
}

Routine PhotoCamera::CallbackDelayed(Complete callback, Ref<Texture> photo) {
  co_await NextFrame();
  callback(photo);
}

}  // namespace MirelPhoto
