#pragma once
// Making, copying, finding and destroying objects.
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// Counts as destroyed from now on; its hooks run and its memory goes at the end of the frame. Takes scene
// objects (with everything below them), components and assets. Harmless for none.
void Destroy(Object* object);
template <class T>
void Destroy(const Ref<T>& object) {
  Destroy(object.Target());
}
void DestroyAfter(Object* object, float seconds);
// Hooks run before it returns.
void DestroyNow(Object* object);
template <class T>
void DestroyNow(const Ref<T>& object) {
  DestroyNow(object.Target());
}

// A copy of a template or of a live object: its stored fields and everything below it, references inside it
// pointing into the copy. Creation hooks have run when it returns.
Ref<SceneObject> Instantiate(SceneObject* original, SceneObject* parent = nullptr,
                             KeepPose keep = KeepPose::kLocal);
Ref<SceneObject> InstantiateAt(SceneObject* original, const Vector3& position, const Quaternion& rotation,
                               SceneObject* parent = nullptr);
// The copy of a component's whole object; gives the component that corresponds.
Ref<Component> InstantiateComponent(Component* original, SceneObject* parent = nullptr);
template <class T>
Ref<T> Instantiate(const Ref<T>& original, SceneObject* parent = nullptr) {
  if constexpr (std::is_same_v<T, SceneObject>)
    return Instantiate(&*original, parent);
  else
    return InstantiateComponent(dynamic_cast<Component*>(&*original), parent).template As<T>();
}

class World {
 public:
  // "Lamp" anywhere, or "Room/Lamp" from a root; active objects only.
  static Ref<SceneObject> Find(std::string_view path);
  static Ref<SceneObject> FindWithTag(std::string_view tag);
  static std::vector<Ref<SceneObject>> FindAllWithTag(std::string_view tag);
  template <class T>
  static Ref<T> FindFirst(Inactive inactive = Inactive::kSkip) {
    std::vector<void*> found;
    Collect(inactive, &detail::Cast<T>, found, true);
    return found.empty() ? Ref<T>() : Ref<T>(static_cast<T*>(found[0]));
  }
  template <class T>
  static std::vector<Ref<T>> FindAll(Inactive inactive = Inactive::kSkip) {
    std::vector<void*> found;
    Collect(inactive, &detail::Cast<T>, found, false);
    std::vector<Ref<T>> result;
    for (void* f : found) result.emplace_back(static_cast<T*>(f));
    return result;
  }

  // Survives scene changes from now on (the whole tree that it is in).
  static void KeepForever(SceneObject& object);
  static void MoveRoot(SceneObject& root, Scene* scene);

  // --- For the content loader: a tree that sleeps until it is woken.
  static SceneObject* NewAsleep(const std::string& name, SceneObject* parent, bool isTemplate);
  static Component* AddAsleep(SceneObject& object, const Type& type);
  static void SetActiveAsleep(SceneObject& object, bool active) { object.activeSelf_ = active; }
  static void SetEnabledAsleep(Component& component, bool enabled) { component.enabled_ = enabled; }
  static void Wake(SceneObject& root);
  static void FreeTemplate(SceneObject* root);

  // --- For the frame loop.
  static void RunStarts();
  static void RunHook(Hook hook);
  static std::vector<Ref<Component>> WithHook(Hook hook);  // who would be called, in order
  static void RunDestructions();
  static void RunTimers();
  static void SendPause(bool paused);
  static void SendFocus(bool focused);
  static void Quit();  // every quit hook, then everything is destroyed
  static bool Quitting();
  static void Reset();  // a fresh, empty world, for tests

 private:
  friend class SceneObject;
  friend class Component;
  friend void Destroy(Object*);
  friend void DestroyNow(Object*);
  friend Ref<SceneObject> Instantiate(SceneObject*, SceneObject*, KeepPose);
  friend Ref<SceneObject> InstantiateAt(SceneObject*, const Vector3&, const Quaternion&, SceneObject*);
  static void Collect(Inactive inactive, void* (*cast)(Object*), std::vector<void*>& found, bool onlyFirst);
  static void Activate(SceneObject& object);
  static void Deactivate(SceneObject& object);
  static void UpdateActive(SceneObject& object);
  static void EnableComponent(Component& component);
  static void DisableComponent(Component& component);
  static void MarkDestroyed(SceneObject& object, bool destroyed);
  static void RunDestroyHooks(SceneObject& object);
  static void RunDestroyHooks(Object& object);
  static bool Doom(Object* object);
  static void RunDestroyHooks(Component& component);
  static void Detach(SceneObject& object);
  static void Free(Object* object);
  static SceneObject* Copy(SceneObject* original, SceneObject* parent);  // asleep
  static SceneObject* CopyTree(SceneObject& original, SceneObject* parent, class CopyMap& map);
};

}  // namespace engine
