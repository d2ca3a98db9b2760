/*
 * Renders a square picture through a short-lived copy of a camera, so the real one keeps its own
 * target. Without any camera the result is empty.
 */
#include "toolkit/pictures/Screenshot.h"

#include "engine/render/Camera.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Pictures {

Ref<Texture> TakeScreenshot(int size, const Ref<Camera>& from) {
  Ref<Camera> main = from ? from : Camera::Main();
  if (!main) return {};
  Ref<SceneObject> object = SceneObject::Create("ScreenShotCamera");
  object->SetPosition(main->Owner().Position());
  object->SetRotation(main->Owner().Rotation());
  Ref<Camera> camera = object->Add<Camera>();
  camera->CopyFrom(*main);
  // It draws when Render() is called, and not with the other cameras.
  camera->SetEnabled(false);
  Ref<RenderTexture> target = MakeAsset<RenderTexture>(size, size, true, 8);
  camera->SetTarget(target);
  camera->Render();
  Ref<Texture> picture = target->Read();
  DestroyNow(object);
  return picture;
}

}  // namespace Pictures
