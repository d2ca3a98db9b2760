/*
 * Finds what stands between camera and car, and fades it out and in again by way of its materials.
 * A frame starts with ShowInvisibles, then HideWhatBlocks marks things through Hide, and Fade
 * moves them on and lets go of those fully seen again. The order matters: FindParts takes in
 * enabled renderers only, so those switched off for the last frame must be on again before.
 * things_ carries the state from frame to frame, invisibles_ only until the next ShowInvisibles.
 */
#include "modules/Drivlo/cameras/ClearView.h"

#include <algorithm>
#include <utility>

#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/MeshTriangles.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Drivlo {

// --- What is in the way

void ClearView::ShowInvisibles() {
  // The list is emptied as it is read, so a renderer is switched on once for each time it was
  // switched off here.
  for (const Ref<Renderer>& part : std::exchange(invisibles_, {}))
    if (part) part->SetEnabled(true);
  GlobalProperties().SetVector("_Window", {});  // closed
}

void ClearView::OpenWindow(const SceneObject& car) {
  constexpr float kWidth = 3;
  const Vector3 middle = car.TransformPoint({0, 1.5f, 0});
  GlobalProperties().SetVector("_Window", {middle, kWidth});
}

void ClearView::HideWhatBlocks(const Camera& camera, const SceneObject& car) {
  // Not down to its wheels: what it stands on stays.
  const Vector3 here = camera.Owner().Position(), there = car.TransformPoint({0, 1.5f, 0}),
                way = there - here;
  // The middle line is cast from both ends, and four more rays start at the corners of the near
  // plane, so that something covering only part of the view is found too.
  std::vector<Ray> rays = {{here, way.Normalized()}, {there, -way.Normalized()}};
  for (const Vector2& corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
    const Vector3 from = camera.ViewportToWorld({corner.x, corner.y, camera.nearPlane});
    rays.push_back({from, (there - from).Normalized()});
  }
  for (const Ray& ray : rays) {
    RaycastHit3D hits[32];
    const int count = Physics3D::Raycast(ray, way.Length(), hits, {kDefaultQueryLayers, false});
    for (int i = 0; i < count; ++i)
      if (SceneObject* whole = WholeOf(hits[i].collider->Owner())) Hide(*whole);
  }
  // The second point lies higher and a little behind, for what hides the car's upper part only.
  for (const Vector3& to : {there, car.TransformPoint({0, 3.6f, -0.6f})}) HideWhatIsSeenBetween(here, to);
}

// Gates and crowns of trees have no colliders where they are seen.
void ClearView::HideWhatIsSeenBetween(const Vector3& from, const Vector3& to) {
  const Ray ray{from, (to - from).Normalized()};
  const float way = Distance(from, to);
  for (Renderer* renderer : Renderer::All()) {
    auto* part = dynamic_cast<MeshRenderer*>(renderer);
    float near = 0;
    // The cheap test against the box comes first. The ray has no end, so boxes farther away than
    // the car are dropped by distance.
    if (!part || !part->SharedMesh() || !part->WorldBounds().Raycast(ray, near) || near > way) continue;
    SceneObject* whole = WholeOf(part->Owner());
    if (!whole) continue;
    const Matrix4 toMesh = part->Owner().WorldToLocal();
    std::shared_ptr<MeshTriangles>& triangles = triangles_[part->SharedMesh().Get()];
    triangles = MeshTriangles::Of(*part->SharedMesh());
    MeshTriangles::Hit hit;
    // Both ends are brought into the mesh's own space, so the triangles needn't be moved into the
    // world.
    if (triangles->Raycast(toMesh.Point(from), toMesh.Point(to), false, hit)) Hide(*whole);
  }
}

// Houses and trees go with all that they are made of. None for what always stays.
SceneObject* ClearView::WholeOf(SceneObject& object) {
  // Climbs to the object right below a TopLevelContainer, or to the root. A door in a house in
  // such a container gives the house, unless one of the objects passed has a tag that keeps it.
  for (SceneObject* at = &object;; at = at->Parent()) {
    if (at->HasTag("Player") || at->HasTag("NoHiding")) return nullptr;
    if (!at->Parent() || at->Parent()->HasTag("TopLevelContainer")) return at;
  }
}

void ClearView::Hide(SceneObject& whole) {
  constexpr float kStaysHidden = 0.35f;
  // A thing already fading keeps its entry and goes on from where it is; only its time starts
  // anew.
  auto known = std::ranges::find(things_, &whole, [](const Thing& thing) { return thing.object.Get(); });
  Thing& thing = known == things_.end() ? things_.emplace_back() : *known;
  thing.object = &whole;
  thing.hiddenFor = kStaysHidden;
}

// --- How it goes

void ClearView::Fade(float seconds) {
  constexpr float kGoes = 0.2f, kComes = 0.4f;
  for (Thing& thing : things_) {
    if (!thing.object) continue;
    // Read before the time is taken off. A thing blocking for a single frame fades out in 0.2
    // seconds, stays away until 0.35 have passed, and needs 0.4 to come back.
    const bool hides = thing.hiddenFor > 0;
    thing.hiddenFor -= seconds;
    thing.seen = MoveTowards(thing.seen, hides ? 0 : 1, seconds / (hides ? kGoes : kComes));
    // Before Show, because a part's shared materials must be noted before Show gives it its own.
    FindParts(thing);
    for (const Part& part : thing.parts)
      if (part.renderer) Show(part, thing.seen);
  }
  // After Show has run with 1 and put the materials back; dropped earlier, a thing would stay half
  // faded.
  std::erase_if(things_, [](const Thing& thing) { return !thing.object || thing.seen >= 1; });
}

// Each time: lamps go on. Confetti and smoke stay.
void ClearView::FindParts(Thing& thing) {
  for (const Ref<Renderer>& found : thing.object->GetAllBelow<Renderer>())
    if (found->Enabled() && !dynamic_cast<ParticleSystem*>(found.Get()) &&
        std::ranges::find(thing.parts, found, &Part::renderer) == thing.parts.end())
      thing.parts.push_back({found, found->SharedMaterials()});
}

void ClearView::Show(const Part& part, float seen) {
  Renderer& renderer = *part.renderer;
  // A renderer that is off already isn't listed, so ShowInvisibles won't switch on what something
  // else had switched off.
  if (seen <= 0 && renderer.Enabled()) {
    renderer.SetEnabled(false);
    invisibles_.push_back(part.renderer);
  }
  PropertyBlock look = renderer.GetPropertyBlock();
  if (seen < 1)
    look.SetFloat("_Seen", seen);
  else
    look.Remove(PropertyOf("_Seen"));
  renderer.SetPropertyBlock(look);
  const Ref<Material> first = part.materials.empty() ? nullptr : part.materials[0];
  // A first material that knows _Seen fades by the property alone and needs no copies.
  if (first && first->HasProperty("_Seen")) return;
  if (seen >= 1) return renderer.SetSharedMaterials(part.materials);
  // Works on the renderer's own materials, so others sharing them don't fade along. At least slot
  // 0 is handled, even with an empty list.
  for (int i = 0; i < std::max(static_cast<int>(part.materials.size()), 1); ++i) {
    Material& material = renderer.OwnMaterial(i);
    if (material.GetShader() == Shader::Find("Lit")) material.SetShader(Shader::Find("Drivlo Fading"));
    if (!material.HasProperty("_Seen"))  // soft shadows
      material.SetMainColor(material.MainColor().WithAlpha(seen));
  }
}

}  // namespace Drivlo
