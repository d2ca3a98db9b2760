#pragma once
// Scenes: loaded beside each other, each with its own root objects.
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/scene/SceneObject.h"

namespace engine {

struct Scene {
  std::string path;  // "Assets/Content/Hushwick/Scenes/Room.scene"
  std::string name;  // "Room"
  bool loaded = false;
  std::vector<SceneObject*> roots;
};

enum class LoadMode { kSingle, kAdditive };

// The progress of a scene load or an unload. A held load stays at 0.9 until it is allowed to activate.
class SceneOperation : public Waitable {
 public:
  float Progress() const { return progress; }
  bool Done() const { return done; }
  bool KeepWaiting() override { return !done; }
  void SetAllowActivation(bool allow) { allowActivation = allow; }

  bool allowActivation = true;
  bool done = false;
  bool failed = false;  // no such scene, or its content is damaged; said in the log
  float progress = 0;
  Scene* scene = nullptr;  // known once it is done
};

class Scenes {
 public:
  // `path` is "Content/Hushwick/Scenes/Room" (no "Assets/", no ending) or a bare name, "Room". Completes in a
  // later frame; its objects' creation hooks run just before `done` is set.
  static std::shared_ptr<SceneOperation> LoadAsync(const std::string& path, LoadMode mode);
  // Completes at the end of the frame.
  static void Load(const std::string& path, LoadMode mode = LoadMode::kSingle);
  static std::shared_ptr<SceneOperation> UnloadAsync(Scene* scene);
  static bool CanLoad(const std::string& path);

  static Scene* Active();
  static bool SetActive(Scene* scene);
  static Scene* CreateEmpty(const std::string& name);
  static const std::vector<Scene*>& Loaded();  // in order of loading, without the persistent one
  static Scene* Find(const std::string& pathOrName);
  static Scene* Persistent();  // where objects live that survive scene changes
  static void Move(SceneObject& root, Scene* scene);

  static Event<Scene*>& OnLoaded();

  static void Run();  // for the frame loop: goes on with loads and unloads
  static void Reset();
};

}  // namespace engine
