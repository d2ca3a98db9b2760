/*
 * Puts a patch under the blob or a toy by casting a ray to a surface, and pushes a floating blob
 * up in liquid. The shadow kinds differ in what they hand to Cast, which places, sizes and fades
 * the patch. A toy's shadow is an object of its own, made and destroyed by ToyShadowHandler.
 */
#include "modules/Periodo/effects/DropShadow.h"

#include "engine/physics3d/Physics3D.h"
#include "engine/render/Renderer.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/game/Load.h"

using namespace engine;

namespace Periodo {

void DropShadow::Fields(FieldVisitor& f) {
  f("MaxDistance", MaxDistance), f("ZOffset", ZOffset), f("ShadowDepth", shadowDepth);
  f("ShadowColor", ShadowColor), f("CollideLayers", CollideLayers), f("InvertY", InvertY);
}

void DropShadow::Cast(const Vector3& from, float width, float smallest) {
  Ref<Renderer> patch = Get<Renderer>();
  const float way = InvertY ? 1.0f : -1.0f;
  const RaycastHit3D below = Physics3D::Raycast({from, {0, way, 0}}, MaxDistance, {CollideLayers, {}});
  patch->SetEnabled(static_cast<bool>(below));
  if (!below) return;
  const float share = below.distance / MaxDistance;
  Ref<ShadowDepth> surface = below.collider->Get<ShadowDepth>();
  const float depth = surface ? surface->Depth : shadowDepth;
  Owner().SetPosition({below.point.x, below.point.y - way * 0.04f, below.point.z + ZOffset});
  // With a width of 2, a smallest of 1 and a hit at 6 of 12 units, share is 0.5, size is 1.5 and
  // the alpha is half of ShadowColor's.
  const float size = Lerp(width, smallest, share);
  Owner().SetLocalScale({size * 1.1f, size * 0.6f + depth, 1});
  patch->OwnMaterial().SetColor("_Color", ShadowColor.WithAlpha(ShadowColor.a * (1 - share)));
}

void BlobShadow::OnLateFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob) return Get<Renderer>()->SetEnabled(false);
  Cast(blob->Position(), blob->ShadowWidth, blob->ShadowWidth * 0.5f);
}

void ToyShadow::OnLateFrame() {
  if (!Toy) return;
  Bounds all{Toy->Position(), {}};
  for (const Ref<Renderer>& renderer : Toy->GetAllBelow<Renderer>()) all.Encapsulate(renderer->WorldBounds());
  const float width = all.Size().x;
  Cast({all.center.x, all.center.y, 0}, width, width * 0.5f);
}

void ToyShadowHandler::OnStart() {
  Ref<SceneObject> shadow = Make(ShadowTemplate);
  if (!shadow) return;
  shadow_ = shadow->Get<ToyShadow>();
  shadow_->Toy = &Owner();
}
void ToyShadowHandler::OnDestroy() {
  if (shadow_) Destroy(&shadow_->Owner());
}

void BlobWaterLimit::OnFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob || !blob->MainDescription->Floats) return;
  const Vector3 at = blob->Position();
  const float surface = RootPos.y + waveHeight * std::sin((progress - at.x) * _WaveLength);
  Owner().SetPosition({at.x, surface, RootPos.z});
  // The lift grows by 2 per unit of depth and stops at 4: 0.5 units under gives 1, and 2 units or
  // more give 4. The sideways force is handed back as it was.
  if (at.y < surface) blob->ApplyForce({blob->GetForce().x, std::min((surface - at.y) * 2, 4.0f)});
}

}  // namespace Periodo
