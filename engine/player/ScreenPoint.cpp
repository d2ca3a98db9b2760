#include "engine/player/ScreenPoint.h"

#include <vector>

#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace engine {

namespace {

std::vector<ScreenPoint::Finder>& Finders() {
  static std::vector<ScreenPoint::Finder> finders;
  return finders;
}

// The middle of what the object draws; its own place when it draws nothing.
Vector3 MiddleOf(SceneObject& object) {
  auto renderers = object.GetAllBelow<Renderer>();
  if (renderers.empty()) return object.Position();
  Bounds bounds = renderers[0]->WorldBounds();
  for (const Ref<Renderer>& renderer : renderers) bounds.Encapsulate(renderer->WorldBounds());
  return bounds.center;
}

}  // namespace

void ScreenPoint::AddFinder(Finder finder) { Finders().push_back(finder); }

std::optional<Vector2> ScreenPoint::Of(SceneObject& object) {
  for (auto finder = Finders().rbegin(); finder != Finders().rend(); ++finder)
    if (auto point = (*finder)(object)) return point;
  // The camera that draws last lies on top.
  Vector3 middle = MiddleOf(object);
  const std::vector<Camera*>& cameras = Camera::All();
  for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
    bool shows = ((*camera)->cullingMask >> object.Layer() & 1) && !(*camera)->Target();
    Vector3 share = (*camera)->WorldToViewport(middle);
    if (shows && share.z > 0 && Rect{0, 0, 1, 1}.Contains(share.XY())) return (*camera)->WorldToScreen(middle).XY();
  }
  return std::nullopt;
}

}  // namespace engine
