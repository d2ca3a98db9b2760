/*
 * Create hangs a new object below the camera's and adds the flash to it. Its start runs Flash(),
 * which puts up a white sheet, fades it, calls back and destroys the object together with the
 * sheet.
 */
#include "framework/pictures/spare/PhotoFlash.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "framework/base/curves/Easing.h"

using namespace engine;

namespace MirelPhoto {

static constexpr float kWhiteSeconds = 0.05f, kFadeSeconds = 0.5f;

Ref<PhotoFlash> PhotoFlash::Create(const Ref<engine::Camera>& camera, float camZ, Action completeCallback) {
  Ref<SceneObject> object = SceneObject::Create("PhotoFlash", &camera->Owner());
  object->SetLocalPosition({0, 0, camZ});
  Ref<PhotoFlash> flash = object->Add<PhotoFlash>();
  flash->SetCamera(camera);
  flash->OnComplete = std::move(completeCallback);
  return flash;
}

Ref<Camera> PhotoFlash::Camera() const { return m_Camera ? m_Camera : engine::Camera::Main(); }

// A new one for each flash, since Flash() changes its colour.
Ref<Material> PhotoFlash::CreateMaterial() { return MakeAsset<Material>("Mirel/Transparent Color"); }

// A square that fills the view at the flash's distance.
Ref<Material> PhotoFlash::AddSheet() {
  Ref<MeshRenderer> sheet = SceneObject::Create("Quad", &Owner())->Add<MeshRenderer>();
  sheet->SetSharedMesh(Mesh::Quad());
  sheet->SetSharedMaterial(CreateMaterial());
  // The local z serves as the distance because Create puts the object directly below the camera's.
  float distance = Owner().LocalPosition().z;
  Vector3 corner = Camera()->ViewportToWorld({1, 1, distance});
  Vector3 middle = Camera()->ViewportToWorld({0.5f, 0.5f, distance});
  Vector3 half = Owner().InverseTransformVector(corner - middle);
  // From the middle to the corner is half the view, hence the doubling: a half of 3 by 2 gives a
  // sheet of 6 by 4.
  sheet->Owner().SetLocalScale({2 * half.x, 2 * half.y, 1});
  return sheet->SharedMaterial();
}

// On real time: the picture may be taken while play stands still.
Routine PhotoFlash::Flash() {
  Ref<Material> material = AddSheet();
  m_State = PhotoFlashState::White;
  material->SetMainColor(Color::White());
  co_await UnscaledSeconds(kWhiteSeconds);
  m_State = PhotoFlashState::Fade;
  for (float elapsed = 0; elapsed < kFadeSeconds; co_await NextFrame()) {
    // Added before the colour is set, so the last pass reaches the full time and leaves the sheet
    // quite clear.
    elapsed += Time::UnscaledDeltaTime();
    material->SetMainColor({1, 1, 1, MirelEasing::Cubic::EaseIn(1, 0, Clamp01(elapsed / kFadeSeconds))});
  }
  m_State = PhotoFlashState::Complete;
  // Called while the flash still exists and its state is already Complete.
  OnComplete();
  Destroy(&Owner());
}

}  // namespace MirelPhoto
