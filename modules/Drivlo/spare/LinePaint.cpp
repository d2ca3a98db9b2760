/*
 * While the mouse button is held, and in the frame it goes up, a ray is sent from the camera
 * through the pointer, and what it hits within 1000 units is painted. ReadFinger has to run first,
 * since it sets both the flags and the point used for the ray.
 */
#include "modules/Drivlo/spare/LinePaint.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Drivlo {

void LinePaint::ReadFinger() {
  isDragging_ = Input::MouseHeld(0);
  isTapping_ = Input::MouseWentUp(0);
  if (isDragging_ || isTapping_) fingerPosition_ = Input::MousePosition();
}

void LinePaint::OnFrame() {
  ReadFinger();
  if (!isDragging_ && !isTapping_) return;
  RaycastHit3D hits[32];
  const int count = Physics3D::Raycast(Get<Camera>()->ScreenRay(fingerPosition_), 1000, hits);
  for (int i = 0; i < count; ++i) Paint(hits[i]);
}

// Writes into the texture of the shared material, so other objects with that material show the
// band too.
void LinePaint::Paint(const RaycastHit3D& hit) {
  constexpr int kBand = 10;
  const SceneObject& object = hit.collider->Owner();
  if (object.Name() == "ColorPicker" || object.Name() == "shape" || object.Name() == "spray") return;
  Ref<MeshRenderer> seen = object.Get<MeshRenderer>();
  if (!seen) return Log::Info("Oops!");
  Ref<Material> material = seen->SharedMaterial();
  if (!material) return Log::Info("no shared material!");
  Ref<Texture> picture = material->MainTexture();
  if (!picture) return Log::Info("no mainMaterial!");
  if (!object.Get<MeshCollider3D>()) return Log::Info("no meshCollider!");
  // Only the height of the hit counts: 0.5 on a picture 256 high gives row 128, and rows 123 to
  // 132 are painted.
  const int row = static_cast<int>(hit.uv.y * static_cast<float>(picture->Height()));
  for (int y = row - kBand / 2; y < row + kBand / 2; ++y)
    for (int x = 0; x < picture->Width(); ++x) picture->SetPixel(x, y, Color(0.5882353f, 0, 0, 1));
  picture->Apply();
}

}  // namespace Drivlo
