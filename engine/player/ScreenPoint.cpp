/*
 * Turns an object's name into the pixel where it can be pointed at. FindOnScreen searches the
 * loaded scenes and then the persistent one; each match goes through ScreenPointOf to PlaceOf,
 * which uses the canvas if the object has a rectangle on one, and the cameras otherwise. The first
 * match with a point ends the search.
 */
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

std::optional<Vector2> PlaceOnCanvas(const RectTransform& rectangle, const Canvas& canvas) {
  auto corners = rectangle.WorldCorners();
  return RectTransform::ToScreen(canvas.EventCamera(), (corners[0] + corners[2]) * 0.5f);
}

bool IsOnScreen(const Vector2& point) {
  return Rect{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}.Contains(
      point);
}

}  // namespace

// Of the cameras that show it, the one that draws last lies on top.
std::optional<Vector2> PlaceOf(SceneObject& object) {
  const RectTransform* rectangle = RectTransform::Of(&object);
  const Canvas* canvas = Canvas::Of(object);
  if (rectangle && canvas) return PlaceOnCanvas(*rectangle, *canvas);
  std::optional<Vector2> beside;
  const Vector3 middle = MiddleOf(object);
  const std::vector<Camera*>& cameras = Camera::All();
  for (auto at = cameras.rbegin(); at != cameras.rend(); ++at) {
    const Camera& camera = **at;
    // The shift binds tighter than the &, so this tests the bit of the object's layer. A camera
    // that draws into a texture has no place on the screen.
    if (!(camera.cullingMask >> object.Layer() & 1) || camera.Target()) continue;
    const Vector3 share = camera.WorldToViewport(middle);
    // Behind the camera the projection would still give a point, but a mirrored one.
    if (share.z <= 0) continue;
    const Vector2 place = camera.WorldToScreen(middle).XY();
    if (Rect{0, 0, 1, 1}.Contains(share.XY())) return place;
    // Kept from the topmost camera that has the object in front of it, in case no viewport
    // contains the middle.
    if (!beside) beside = place;
  }
  return beside;
}

std::optional<Vector2> ScreenPointOf(SceneObject& object) {
  const std::optional<Vector2> place = PlaceOf(object);
  return place && IsOnScreen(*place) ? place : std::nullopt;
}

static bool IsCalled(const SceneObject& object, std::string_view name) {
  if (object.Name() == name) return true;
  std::string path = object.Path();
  // The slash check keeps "oom/Door" from matching "Room/Door": the character before the match
  // must be a slash.
  return name.find('/') != name.npos && path.ends_with(name) &&
         (path.size() == name.size() || path[path.size() - name.size() - 1] == '/');
}

static void Search(const std::vector<SceneObject*>& objects, std::string_view name, FoundObject& found) {
  for (SceneObject* object : objects) {
    // An inactive object is skipped together with everything below it.
    if (found.point || !object->IsActive()) continue;
    if (IsCalled(*object, name)) {
      found.point = ScreenPointOf(*object);
      // A match off the screen is kept only until one with a point turns up.
      if (found.point || !found.object) found.object = object;
    }
    Search(object->Children(), name, found);
  }
}

FoundObject FindOnScreen(std::string_view name) {
  std::vector<Scene*> scenes = Scenes::Loaded();
  scenes.push_back(Scenes::Persistent());
  FoundObject found;
  for (const std::string& called : {std::string(name), std::string(name) + "(Clone)"})
    for (const Scene* scene : scenes) Search(scene->roots, called, found);
  return found;
}

}  // namespace engine
