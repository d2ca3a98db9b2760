#include "engine/player/ScreenPoint.h"

#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace engine {

namespace {

// The middle of what the object draws; its own place when it draws nothing.
Vector3 MiddleOf(const SceneObject& object) {
  std::optional<Bounds> bounds;
  for (const Ref<Renderer>& renderer : object.GetAllBelow<Renderer>()) {
    Bounds each = renderer->WorldBounds();
    if (each.extents == Vector3()) continue;  // sparks that don't fly now
    if (bounds)
      bounds->Encapsulate(each);
    else
      bounds = each;
  }
  return bounds ? bounds->center : object.Position();
}

std::optional<Vector2> IfOnScreen(const Vector2& point) {
  Rect screen{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
  return screen.Contains(point) ? std::optional(point) : std::nullopt;
}

}  // namespace

std::optional<Vector2> ScreenPointOf(SceneObject& object) {
  const RectTransform* rectangle = RectTransform::Of(&object);
  const Canvas* canvas = Canvas::Of(object);
  if (rectangle && canvas) {
    auto corners = rectangle->WorldCorners();
    return IfOnScreen(RectTransform::ToScreen(canvas->EventCamera(), (corners[0] + corners[2]) * 0.5f));
  }
  // The camera that draws last lies on top.
  Vector3 middle = MiddleOf(object);
  const std::vector<Camera*>& cameras = Camera::All();
  for (auto at = cameras.rbegin(); at != cameras.rend(); ++at) {
    const Camera& camera = **at;
    if (!(camera.cullingMask >> object.Layer() & 1) || camera.Target()) continue;
    Vector3 share = camera.WorldToViewport(middle);
    if (share.z > 0 && Rect{0, 0, 1, 1}.Contains(share.XY()))
      return IfOnScreen(camera.WorldToScreen(middle).XY());
  }
  return std::nullopt;
}

static bool IsCalled(const SceneObject& object, std::string_view name) {
  if (object.Name() == name) return true;
  std::string path = object.Path();
  return name.find('/') != name.npos && path.ends_with(name) &&
         (path.size() == name.size() || path[path.size() - name.size() - 1] == '/');
}

static std::optional<Vector2> Search(const std::vector<SceneObject*>& objects, std::string_view name,
                                     bool& exists) {
  for (SceneObject* object : objects) {
    if (!object->IsActive()) continue;
    if (IsCalled(*object, name)) {
      exists = true;
      if (auto point = ScreenPointOf(*object)) return point;
    }
    if (auto point = Search(object->Children(), name, exists)) return point;
  }
  return std::nullopt;
}

std::optional<Vector2> ScreenPointOf(std::string_view name, bool& exists) {
  exists = false;
  std::vector<Scene*> scenes = Scenes::Loaded();
  scenes.push_back(Scenes::Persistent());
  for (const Scene* scene : scenes)
    if (auto point = Search(scene->roots, name, exists)) return point;
  return std::nullopt;
}

}  // namespace engine
