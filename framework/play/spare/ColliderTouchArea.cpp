/*
 * Decides whether a screen point touches an area by its colliders or its meshes. Both tests first
 * ask the base TouchArea and need a camera, then cast a ray from the screen point; the collider
 * test goes on to flat colliders when the ray meets nothing solid.
 */
#include "framework/play/spare/ColliderTouchArea.h"

#include <algorithm>

#include "engine/physics2d/Collider2D.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/physics3d/MeshTriangles.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace MirelTouch {

bool ColliderTouchArea::HitTest(Vector2 screenPoint) const {
  if (!TouchArea::HitTest(screenPoint) || !Camera) return false;
  Ray ray = Camera->ScreenRay(screenPoint);
  auto solid = GetAllBelow<Collider3D>();
  RaycastHit3D hit;
  if (std::any_of(solid.begin(), solid.end(),
                  [&](const Ref<Collider3D>& c) { return c->Raycast(ray, 2 * Camera->farPlane, hit); }))
    return true;
  auto flat = GetAllBelow<Collider2D>();
  // Flat colliders have no depth, so the point is tested by its world x and y alone.
  Vector2 point = Camera->ScreenToWorld(screenPoint).XY();
  return std::any_of(flat.begin(), flat.end(),
                     [&](const Ref<Collider2D>& c) { return c->OverlapPoint(point); });
}

bool MeshTouchArea::HitTest(Vector2 screenPoint) const {
  if (!TouchArea::HitTest(screenPoint) || !Camera) return false;
  Ray ray = Camera->ScreenRay(screenPoint);
  for (const Ref<MeshRenderer>& renderer : GetAllBelow<MeshRenderer>()) {
    if (!renderer->SharedMesh()) continue;
    // The triangles are in the mesh's own space, so both ends of the ray are taken there.
    Matrix4 toMesh = renderer->Owner().WorldToLocal();
    MeshTriangles::Hit hit;
    if (MeshTriangles::Of(*renderer->SharedMesh())
            ->Raycast(toMesh.Point(ray.origin), toMesh.Point(ray.At(Camera->farPlane)), true, hit))
      return true;
  }
  return false;
}

}  // namespace MirelTouch
