#pragma once
// Keeps the car in sight. From behind, what comes between it and the camera fades within a moment, as a whole, and
// comes back a little later: nothing flickers that only touches the line.
#include <map>
#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Camera;
class Material;
class Mesh;
class MeshTriangles;
class Renderer;
}  // namespace engine

namespace Drivlo {

class ClearView {
 public:
  // At the beginning of a frame: what was hidden is drawn, unless it is hidden anew.
  void ShowInvisibles();
  // What can't fade as a whole, or needn't, lets the car be seen through a window. For this frame.
  static void OpenWindow(const engine::SceneObject& car);
  void HideWhatBlocks(const engine::Camera& camera, const engine::SceneObject& car);
  // Every frame, after that.
  void Fade(float seconds);

 private:
  struct Part {
    engine::Ref<engine::Renderer> renderer;
    std::vector<engine::Ref<engine::Material>> materials;  // as it is otherwise
  };
  struct Thing {
    engine::Ref<engine::SceneObject> object;
    std::vector<Part> parts;
    float seen = 1, hiddenFor = 0;  // at least so many seconds
  };
  static engine::SceneObject* WholeOf(engine::SceneObject& object);
  void Hide(engine::SceneObject& whole);
  void HideWhatIsSeenBetween(const engine::Vector3& from, const engine::Vector3& to);
  static void FindParts(Thing& thing);
  void Show(const Part& part, float seen);

  std::vector<Thing> things_;
  std::map<const engine::Mesh*, std::shared_ptr<engine::MeshTriangles>>
      triangles_;  // sorting them takes long
  std::vector<engine::Ref<engine::Renderer>> invisibles_;
};

}  // namespace Drivlo
