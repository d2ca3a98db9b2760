#include "modules/Facelet/FacePart.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "framework/mirelnavigation/SceneObjectUtil.h"
#include "modules/Facelet/BodyPart.h"

using namespace engine;

namespace Facelet {

Ref<FacePart> FacePart::Make(const Ref<Texture>& picture, const Ref<Material>& material, bool flipped) {
  Ref<SceneObject> object = MirelNavigation::SceneObjectUtil::CreateGameObject(picture->Name());
  Ref<MeshRenderer> renderer = object->Add<MeshRenderer>();
  renderer->SetSharedMaterial(material);
  renderer->OwnMaterial().SetMainTexture(picture);
  renderer->SetSharedMesh(MakeAsset<Mesh>());
  Ref<FacePart> part = object->Add<FacePart>();
  part->picture_ = picture;
  part->flipped_ = flipped;
  return part;
}

float FacePart::Size() const { return Is("Eyebrow") ? 0.42f : Is("Eye") ? 0.5f : Is("Nose") ? 0.42f : 0.66f; }

bool FacePart::Place(BodyPart& head, const Ray& ray) {
  RaycastHit3D hit;
  if (!head.Hit(ray, hit)) return false;
  // The crown and the neck are no place for a face.
  if (hit.uv.y < 0.16f || hit.uv.y > 0.86f) return false;
  Owner().SetParent(&head.Owner());
  Owner().SetPosition(hit.point);
  Owner().SetRotation(Quaternion::LookRotation(-hit.normal, head.Owner().Up()));
  Hug(head);
  return true;
}

void FacePart::Hug(const BodyPart& head) {
  constexpr int kCells = 10;
  constexpr float kLift = 0.012f;
  Mesh& mesh = *Get<MeshRenderer>()->SharedMesh();
  mesh.Clear();
  float high = Size(), wide = high * static_cast<float>(picture_->Width()) / static_cast<float>(picture_->Height());
  for (int row = 0; row <= kCells; ++row)
    for (int column = 0; column <= kCells; ++column) {
      float u = static_cast<float>(column) / kCells, v = static_cast<float>(row) / kCells;
      Vector3 flat{(u - 0.5f) * wide, (v - 0.5f) * high, 0};
      RaycastHit3D hit;
      Vector3 from = Owner().TransformPoint(flat - Vector3(0, 0, 1));
      if (head.Hit({from, Owner().Forward()}, hit)) flat.z = Owner().InverseTransformPoint(hit.point).z;
      mesh.positions.push_back(flat - Vector3(0, 0, kLift));
      mesh.uv.push_back({flipped_ ? 1 - u : u, v});
    }
  for (uint32_t row = 0; row < kCells; ++row)
    for (uint32_t column = 0; column < kCells; ++column) {
      uint32_t a = row * (kCells + 1) + column, c = a + kCells + 1;
      mesh.triangles[0].insert(mesh.triangles[0].end(), {a, c, a + 1, a + 1, c, c + 1});
    }
  mesh.RecalculateBounds();
  mesh.Changed();
}

void FacePart::SetOrder(int order) { Get<MeshRenderer>()->SetSortingOrder(order); }

// Eyes close and widen, mouths stretch and open.
void FacePart::OnFrame() {
  bool eye = Is("Eye"), mouth = Is("Mouth");
  Vector2 wanted{1, 1};
  if (eye && expression_ == Expression::Blink) wanted = {1.05f, 0.08f};
  else if (eye && expression_ == Expression::Happy) wanted = {1.05f, 0.55f};
  else if (eye && expression_ == Expression::Disappointed) wanted = {1, 0.7f};
  else if (eye && expression_ == Expression::Surprised) wanted = {1.15f, 1.25f};
  else if (mouth && expression_ == Expression::Happy) wanted = {1.3f, 1.25f};
  else if (mouth && expression_ == Expression::Pleased) wanted = {1.2f, 0.9f};
  else if (mouth && expression_ == Expression::Surprised) wanted = {0.7f, 1.5f};
  else if (mouth && expression_ == Expression::Disappointed) wanted = {0.8f, 0.7f};
  else if (Is("Eyebrow") && expression_ != Expression::Neutral && expression_ != Expression::Blink) wanted = {1, 1.2f};
  shape_ = Lerp(shape_, wanted, 22 * Time::DeltaTime());
  Owner().SetLocalScale({shape_.x, shape_.y, 1});
}

}  // namespace Facelet
