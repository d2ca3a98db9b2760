#pragma once
// Takes pictures with the camera of its object, which draws only then.
#include "engine/core/Event.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"

namespace MirelPhoto {

class PhotoCamera : public engine::Component {
 public:
  using PostRender = engine::Delegate<void(engine::RenderTexture&, engine::SceneObject&)>;
  using Complete = engine::Delegate<void(const engine::Ref<engine::Texture>&)>;
  void OnCreate() override;

  // `onPostRender` may draw over the picture; `onComplete` gets it one frame later.
  void TakePhoto(int widthInPixels, int heightInPixels, int antiAliasing, PostRender onPostRender,
                 Complete onComplete);
  void TakePhoto(int widthInPixels, int heightInPixels, PostRender onPostRender, Complete onComplete) {
    TakePhoto(widthInPixels, heightInPixels, 8, std::move(onPostRender), std::move(onComplete));
  }
  void TakePhoto(int sizeInPixels, Complete onComplete) {
    TakePhoto(sizeInPixels, sizeInPixels, nullptr, std::move(onComplete));
  }

  PostRender OnPostRenderAction;
  Complete OnCompleteAction;
  engine::Ref<engine::RenderTexture> RenderTarget;  // while a picture is taken
  engine::Camera& Camera() const { return *m_Camera; }

 protected:
  virtual void Render();
  virtual engine::Ref<engine::RenderTexture> GetRenderTexture(int width, int height, int antiAliasing);
  virtual engine::Routine CallbackDelayed(Complete callback, engine::Ref<engine::Texture> photo);

 private:
  void OnRendered(engine::Camera* camera);
  engine::Ref<engine::Camera> m_Camera;
};

}  // namespace MirelPhoto
