#pragma once
// What a scene is built from. The resource store and the open bundles give these; tests may, too.
#include <memory>
#include <string>
#include <vector>

namespace engine {

class SceneObject;

class SceneContent {
 public:
  virtual ~SceneContent() = default;
  virtual std::string AssetPath() const = 0;  // "Assets/.../Room.scene"
  // Does some work of a load and says how far it is, 0..1.
  virtual float Prepare() { return 1; }
  // Makes the root objects, asleep. Throws when the content is damaged.
  virtual std::vector<SceneObject*> Build() = 0;

  // Asked with "Content/Hushwick/Scenes/Room" or "Room"; the one added last is asked first.
  using Finder = std::shared_ptr<SceneContent> (*)(const std::string& path);
  static void AddFinder(Finder finder);
};

}  // namespace engine
