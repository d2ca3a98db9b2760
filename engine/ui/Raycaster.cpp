/*
 * Keeps the list of enabled raycasters and turns what a canvas finds under a point into results. A
 * canvas without an event camera also ranks itself by its sorting order and its root's place among
 * all canvases; with a camera it leaves both at the lowest value.
 */
#include "engine/ui/Raycaster.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/Graphic.h"

namespace engine {

static std::vector<Raycaster*> raycasters;

void Raycaster::OnEnable() { raycasters.push_back(this); }
void Raycaster::OnDisable() { std::erase(raycasters, this); }
const std::vector<Raycaster*>& Raycaster::All() { return raycasters; }

void CanvasRaycaster::Raycast(const PointerEvent& event, std::vector<RaycastResult>& results) {
  Ref<Canvas> canvas = Get<Canvas>();
  if (!canvas || !canvas->IsActiveAndEnabled()) return;
  const Camera* camera = canvas->EventCamera();
  for (const CanvasTree::Hit& hit : canvas->Tree().HitsAt(event.position, *canvas)) {
    RaycastResult& result = results.emplace_back();
    result.object = &hit.graphic->Owner();
    result.raycaster = this;
    result.screenPosition = event.position;
    // Without a camera there is nothing to measure from, so all hits are equally near.
    result.distance = camera ? Distance(camera->ScreenRay(event.position).origin, hit.world) : 0;
    // The list may already hold the hits of other raycasters, and the index counts on through
    // them: after three of those, the first one here gets 3.
    result.index = static_cast<int>(results.size()) - 1;
    result.depth = hit.depth;
    result.sortingOrder = canvas->SortingOrder();
    result.worldPosition = hit.world;
    result.worldNormal = -hit.graphic->Owner().Forward();
  }
}

Camera* CanvasRaycaster::EventCamera() const {
  Ref<Canvas> canvas = Get<Canvas>();
  return canvas ? canvas->EventCamera() : nullptr;
}

int CanvasRaycaster::SortOrderPriority() const {
  Ref<Canvas> canvas = Get<Canvas>();
  return canvas && !canvas->EventCamera() ? canvas->SortingOrder() : Raycaster::SortOrderPriority();
}

int CanvasRaycaster::RenderOrderPriority() const {
  Ref<Canvas> canvas = Get<Canvas>();
  if (!canvas || canvas->EventCamera()) return Raycaster::RenderOrderPriority();
  const std::vector<Canvas*>& all = Canvas::All();
  // Nested canvases share the number of their root. A root that isn't in the list would get the
  // list's length, which is above all others.
  return static_cast<int>(std::find(all.begin(), all.end(), &canvas->Root()) - all.begin());
}

}  // namespace engine
