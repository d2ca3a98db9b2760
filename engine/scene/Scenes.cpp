/*
 * Keeps the scenes and carries loads and unloads across frames. LoadAsync and UnloadAsync only
 * queue a request and hand back its operation; Run closes the scenes that wait to go, then
 * prepares queued loads and opens at most one of them per call. `all` owns each scene that
 * NewScene makes, while `loaded` and `active` only point to scenes, so a closed one leaves the
 * lists but not memory.
 */
#include "engine/scene/Scenes.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneContent.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

struct PendingLoad {
  std::shared_ptr<SceneOperation> operation;
  std::shared_ptr<SceneContent> content;
  LoadMode mode;
};
struct PendingUnload {
  std::shared_ptr<SceneOperation> operation;
  Scene* scene;
};

std::vector<std::unique_ptr<Scene>> all;  // closed ones too: pointers to them stay good
std::vector<Scene*> loaded;
Scene* active = nullptr;
std::vector<PendingLoad> loads;
std::vector<PendingUnload> unloads;
Event<Scene*> onLoaded;
// Built at the first call, so finders can be added from other files' static initialisers, in
// whatever order these run.
std::vector<SceneContent::Finder>& Finders() {
  static std::vector<SceneContent::Finder> finders;
  return finders;
}

Scene* NewScene(const std::string& path) {
  auto scene = std::make_unique<Scene>();
  scene->path = path;
  // Without a slash, npos + 1 wraps to 0 and the name starts at the front. "A/Room.scene" gives
  // start 2 and end 6, so four letters: "Room".
  size_t start = path.rfind('/') + 1, end = path.rfind('.');
  scene->name = path.substr(start, end == std::string::npos || end < start ? end : end - start);
  all.push_back(std::move(scene));
  return all.back().get();
}

// Destroy takes each root out of `roots` at once, which ends the loop; hooks and memory follow in
// World::RunDestructions.
void Close(Scene* scene) {
  while (!scene->roots.empty()) Destroy(scene->roots.back());
  scene->loaded = false;
  std::erase(loaded, scene);
  if (active == scene) active = loaded.empty() ? nullptr : loaded.back();
}

// Goes from the back, so a finder added later is asked before the earlier ones.
std::shared_ptr<SceneContent> FindContent(const std::string& path) {
  for (auto finder = Finders().rbegin(); finder != Finders().rend(); ++finder)
    if (auto content = (*finder)(path)) return content;
  return nullptr;
}

void Fail(SceneOperation& operation) { operation.failed = operation.done = true; }

// The scene is there, and active if it is the only one, before its creation hooks run.
void Open(PendingLoad& load) {
  std::vector<Scene*> before = loaded;
  Scene* scene = NewScene(load.content->AssetPath());
  loaded.push_back(scene);
  Scene* formerlyActive = active;
  // Active moves on before the old scenes close; otherwise Close would make another old scene
  // active in between.
  if (load.mode == LoadMode::kSingle || !active) active = scene;
  if (load.mode == LoadMode::kSingle)
    for (Scene* old : before) Close(old);
  std::vector<SceneObject*> roots;
  try {
    // An additive load may leave another scene active, so the new one takes its place only while
    // Build runs.
    Scene* current = active;
    active = scene;  // roots are made in the active scene
    roots = load.content->Build();
    active = current;
  } catch (const std::exception& e) {
    Log::Error("The scene " + scene->path + " can't be loaded: " + e.what());
    active = formerlyActive;
    Close(scene);
    if (!active && !loaded.empty()) active = loaded.back();
    return Fail(*load.operation);
  }
  scene->loaded = true;
  Time::SceneLoaded();
  // A hook of an earlier root may have destroyed a later one.
  for (SceneObject* root : roots)
    if (!root->Destroyed()) World::Wake(*root);
  load.operation->scene = scene;
  load.operation->progress = 1;
  load.operation->done = true;
  onLoaded(scene);
}

}  // namespace

void SceneContent::AddFinder(Finder finder) {
  if (std::find(Finders().begin(), Finders().end(), finder) == Finders().end()) Finders().push_back(finder);
}

std::shared_ptr<SceneOperation> Scenes::LoadAsync(const std::string& path, LoadMode mode) {
  auto operation = std::make_shared<SceneOperation>();
  auto content = FindContent(path);
  if (content) {
    loads.push_back({operation, content, mode});
  } else {
    Log::Error("There is no scene \"" + path + "\".");
    Fail(*operation);
  }
  return operation;
}

void Scenes::Load(const std::string& path, LoadMode mode) { LoadAsync(path, mode); }

std::shared_ptr<SceneOperation> Scenes::UnloadAsync(Scene* scene) {
  auto operation = std::make_shared<SceneOperation>();
  if (scene && scene->loaded)
    unloads.push_back({operation, scene});
  else
    Fail(*operation);
  return operation;
}

bool Scenes::CanLoad(const std::string& path) { return FindContent(path) != nullptr; }

Scene* Scenes::Active() {
  // Gives a scene even when none is loaded, so World::NewAsleep can use the result unchecked.
  if (!active) active = loaded.empty() ? CreateEmpty("Empty") : loaded.back();
  return active;
}

bool Scenes::SetActive(Scene* scene) {
  if (!scene || std::find(loaded.begin(), loaded.end(), scene) == loaded.end()) return false;
  active = scene;
  return true;
}

Scene* Scenes::CreateEmpty(const std::string& name) {
  Scene* scene = NewScene(name);
  scene->loaded = true;
  loaded.push_back(scene);
  return scene;
}

const std::vector<Scene*>& Scenes::Loaded() { return loaded; }

Scene* Scenes::Find(const std::string& pathOrName) {
  for (Scene* scene : loaded)
    if (scene->path == pathOrName || scene->name == pathOrName ||
        scene->path == "Assets/" + pathOrName + ".scene")
      return scene;
  return nullptr;
}

// Held outside `loaded`, so a single load doesn't close it.
Scene* Scenes::Persistent() {
  static Scene persistent{"", "Persistent", true, {}};
  return &persistent;
}

void Scenes::Move(SceneObject& root, Scene* scene) {
  if (root.Parent() || !scene || root.GetScene() == scene) return;
  World::MoveRoot(root, scene);
}

Event<Scene*>& Scenes::OnLoaded() { return onLoaded; }

// One load at a time moves on, in the order in which they were asked for; a held one lets the others pass.
void Scenes::Run() {
  for (PendingUnload& unload : std::exchange(unloads, {})) {
    // The same scene may be queued twice; the second request finds it closed and still completes.
    if (unload.scene->loaded) Close(unload.scene);
    unload.operation->progress = 1;
    unload.operation->done = true;
  }
  for (size_t i = 0; i < loads.size(); ++i) {
    float ready = loads[i].content->Prepare();
    // Half prepared shows as 0.45 and fully prepared as 0.9; Open sets the rest.
    loads[i].operation->progress = 0.9f * ready;
    if (ready < 1) return;
    if (!loads[i].operation->allowActivation) continue;
    // Copied and taken off the list first: hooks run by Open may ask for more loads, and growing
    // the vector would move the entry.
    PendingLoad load = loads[i];
    loads.erase(loads.begin() + static_cast<long>(i));
    Open(load);
    return;
  }
}

// Destroys no objects: World::Reset empties the scenes before it calls this. `all` and the finders
// stay.
void Scenes::Reset() {
  loads.clear();
  unloads.clear();
  loaded.clear();
  active = nullptr;
  onLoaded.Clear();
}

}  // namespace engine
