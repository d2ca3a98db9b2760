/*
 * Makes, wakes, copies, finds and destroys scene objects and their components. Objects are made
 * asleep and filled first; Wake then sets the active flags and runs the hooks, and EnableComponent
 * enters a component in the lists that RunHook and RunStarts work through. Destroying has two
 * steps: Doom makes an object count as destroyed and queues it in `doomed`, and RunDestructions
 * later runs the hooks still owed and frees the memory. Raw pointers to doomed objects therefore
 * stay good until that call.
 */
#include "engine/scene/World.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/Unused.h"
#include "engine/scene/HookList.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Timers.h"

namespace engine {

namespace {

HookList frameHooks(0, &Component::OnFrame), lateHooks(1, &Component::OnLateFrame),
    stepHooks(2, &Component::OnStep), guiHooks(3, &Component::OnGui);
// Refs, so a component destroyed before its start reads as none in RunStarts.
std::vector<Ref<Component>> startsOwed;
std::vector<Object*> doomed;  // destroyed; their memory goes at the end of the frame
bool quitting = false;

HookList& ListOf(Hook hook) {
  return hook == kHookFrame       ? frameHooks
         : hook == kHookLateFrame ? lateHooks
         : hook == kHookStep      ? stepHooks
                                  : guiHooks;
}

// An exception from a hook is reported and ends here, so the walk over the tree that called it
// goes on with the next component.
void Guarded(Component& component, void (Component::*hook)()) {
  try {
    (component.*hook)();
  } catch (...) {
    ReportException(&component);
  }
}

void LeaveHookLists(Component& component) {
  for (HookList* list : {&frameHooks, &lateHooks, &stepHooks, &guiHooks}) list->Remove(component);
}

}  // namespace

// --- Making

SceneObject* World::NewAsleep(const std::string& name, SceneObject* parent, bool isTemplate) {
  auto made = new SceneObject;
  static const Type type{&typeid(SceneObject), nullptr, nullptr, 0, false, "SceneObject"};
  made->type_ = &type;
  made->SetName(name);
  made->template_ = isTemplate;
  made->parent_ = parent;
  // A child takes its parent's layer and no scene of its own. A template without a parent enters
  // no scene, so searches through the scenes don't meet it and it has to be given to FreeTemplate.
  if (parent) {
    made->layer_ = parent->layer_;
    parent->children_.push_back(made);
  } else if (!isTemplate) {
    made->scene_ = Scenes::Active();
    made->scene_->roots.push_back(made);
  }
  return made;
}

Component* World::AddAsleep(SceneObject& object, const Type& type) {
  // Checked before anything is made, so a refused type leaves the object as it was.
  if (!type.make || !type.component)
    throw std::invalid_argument(ClassName(*type.info) + " can't be attached to an object.");
  auto made = static_cast<Component*>(type.make());
  made->type_ = &type;
  made->owner_ = &object;
  made->SetName(object.Name());
  object.components_.push_back(made);
  return made;
}

void World::Wake(SceneObject& root) { UpdateActive(root); }

// --- Activity: first the flags of the whole tree, then the hooks, parents first. A hook may switch things
// off again, so each flag is looked at once more before the next hook.

void World::UpdateActive(SceneObject& object) {
  // A template is never active, whatever its own switch says, so its components get no creation
  // hooks.
  bool active = object.activeSelf_ && !object.template_ && (!object.parent_ || object.parent_->active_);
  if (active == object.active_) return;
  // Goes down only through children that are switched on themselves; a child that is off keeps its
  // whole branch inactive.
  auto mark = [](SceneObject& at, bool on, auto&& self) -> void {
    at.active_ = on;
    for (SceneObject* child : at.children_)
      if (child->activeSelf_) self(*child, on, self);
  };
  mark(object, active, mark);
  if (active)
    Activate(object);
  else
    Deactivate(object);
}

void World::Activate(SceneObject& object) {
  // By index with the size read anew, because a hook may add components and so move the vector's
  // entries.
  for (size_t i = 0; i < object.components_.size() && object.active_; ++i) {
    Component& component = *object.components_[i];
    if (component.Destroyed()) continue;
    // Set before the call and never cleared, so OnCreate runs once however often the object is
    // switched off and on.
    if (!component.created_) {
      component.created_ = true;
      Guarded(component, &Component::OnCreate);
    }
    // Looked at again because OnCreate may have disabled or destroyed the component, or switched
    // its object off.
    if (object.active_ && component.enabled_ && !component.running_ && !component.Destroyed())
      EnableComponent(component);
  }
  for (size_t i = 0; i < object.children_.size() && object.active_;) {
    SceneObject* child = object.children_[i];
    if (child->active_) Activate(*child);
    if (i < object.children_.size() && object.children_[i] == child)
      ++i;  // one may have left: the next is in its place
  }
}

void World::Deactivate(SceneObject& object) {
  for (size_t i = 0; i < object.components_.size(); ++i) {
    Component& component = *object.components_[i];
    if (component.running_) DisableComponent(component);
    // Also for a component that isn't running: DisableComponent leaves routines alone, so a
    // disabled one may still have some.
    Routines::StopAll(component);
  }
  for (size_t i = 0; i < object.children_.size(); ++i)
    if (!object.children_[i]->active_) Deactivate(*object.children_[i]);
}

void World::EnableComponent(Component& component) {
  component.running_ = true;
  // A set of bits, one for each hook list; the component joins just the lists whose bit its type
  // has.
  uint8_t hooks = component.GetType().hooks;
  if (hooks & kHookFrame) frameHooks.Add(component);
  if (hooks & kHookLateFrame) lateHooks.Add(component);
  if (hooks & kHookStep) stepHooks.Add(component);
  if (hooks & kHookGui) guiHooks.Add(component);
  // One that is switched off and on before its start is entered twice; RunStarts passes over the
  // second entry because started_ is set by then.
  if (!component.started_) startsOwed.push_back(Ref<Component>(&component));
  Guarded(component, &Component::OnEnable);
}

void World::DisableComponent(Component& component) {
  component.running_ = false;
  LeaveHookLists(component);
  Guarded(component, &Component::OnDisable);
}

void World::RunStarts() {
  // The size is read anew, so components enabled by an OnStart hook get their own start in this
  // same pass.
  for (size_t i = 0; i < startsOwed.size(); ++i) {
    Component* component = startsOwed[i].Get();
    // One that isn't running is dropped here; EnableComponent enters it again when it comes back.
    if (!component || component->started_ || !component->running_) continue;
    component->started_ = true;
    Guarded(*component, &Component::OnStart);
  }
  startsOwed.clear();
}

void World::RunHook(Hook hook) { ListOf(hook).Run(); }
std::vector<Ref<Component>> World::WithHook(Hook hook) { return ListOf(hook).Started(); }
void World::RunTimers() { Timers::Run(); }

// --- Copying

class CopyMap : public ReferenceMap {
 public:
  // The links live in the originals, so they must go with the map, also when copying throws; a
  // later copy would otherwise find stale twins.
  ~CopyMap() override {
    for (Object* original : originals_) original->GetLife()->copy = nullptr;
  }
  void Add(Object& original, Object& copy) {
    original.GetLife()->copy = &copy;
    originals_.push_back(&original);
  }
  // A reference to something outside the copied tree has no twin and comes back unchanged, as does
  // null.
  Object* Map(Object* original) override {
    return original && original->GetLife()->copy ? original->GetLife()->copy : original;
  }
  const std::vector<Object*>& Originals() const { return originals_; }

 private:
  std::vector<Object*> originals_;
};

// Makes the objects and components and notes each pair in the map, but copies no component fields
// yet; Copy does that once the whole tree exists.
SceneObject* World::CopyTree(SceneObject& original, SceneObject* parent, CopyMap& map) {
  SceneObject* copy = NewAsleep(original.Name(), parent, parent && parent->template_);
  map.Add(original, *copy);
  copy->activeSelf_ = original.activeSelf_;
  copy->layer_ = original.layer_;
  copy->tag_ = original.tag_;
  copy->position_ = original.position_;
  copy->rotation_ = original.rotation_;
  copy->scale_ = original.scale_;
  copy->components_.reserve(original.components_.size());
  copy->children_.reserve(original.children_.size());
  for (Component* component : original.components_) {
    // Left out, so positions in the copy's component list can be lower than in the original's;
    // InstantiateComponent allows for this.
    if (component->Destroyed()) continue;
    Component* twin = AddAsleep(*copy, component->GetType());
    twin->enabled_ = component->enabled_;
    map.Add(*component, *twin);
  }
  for (SceneObject* child : original.children_) CopyTree(*child, copy, map);
  return copy;
}

SceneObject* World::Copy(SceneObject* original, SceneObject* parent) {
  if (!original || original->Destroyed()) throw MissingReference("There is nothing to make a copy of.");
  CopyMap map;
  SceneObject* copy = CopyTree(*original, parent, map);
  copy->SetName(original->Name() + "(Clone)");
  // Only now does each original have its twin, so a reference from the first object to the last
  // one can be turned to the copy.
  for (Object* from : map.Originals()) {
    auto component = dynamic_cast<Component*>(from);
    if (!component) continue;
    auto twin = static_cast<Component*>(from->GetLife()->copy);
    CopyFields(*component, *twin, &map);
  }
  // A pass of its own, so that an OnLoaded hook finds the fields of the other copied components
  // already filled.
  for (Object* from : map.Originals())
    if (dynamic_cast<Component*>(from))
      Guarded(*static_cast<Component*>(from->GetLife()->copy), &Component::OnLoaded);
  return copy;
}

// The pose is set before Wake, so creation hooks already see the object in its final place.
Ref<SceneObject> Instantiate(SceneObject* original, SceneObject* parent, KeepPose keep) {
  SceneObject* copy = World::Copy(original, parent);
  if (keep == KeepPose::kWorld && parent) {
    copy->SetPosition(original->Position());
    copy->SetRotation(original->Rotation());
  }
  World::Wake(*copy);
  return copy;
}

Ref<SceneObject> InstantiateAt(SceneObject* original, const Vector3& position, const Quaternion& rotation,
                               SceneObject* parent) {
  // Placed before its creation hooks run: they may look where they are.
  SceneObject* copy = World::Copy(original, parent);
  copy->SetPosition(position);
  copy->SetRotation(rotation);
  World::Wake(*copy);
  return copy;
}

Ref<Component> InstantiateComponent(Component* original, SceneObject* parent) {
  if (!original || original->Destroyed()) throw MissingReference("There is nothing to make a copy of.");
  const std::vector<Component*>& all = original->Owner().Components();
  size_t index = 0;
  for (Component* component : all) {
    if (component == original) break;
    // Counts only live components, as CopyTree copies only those. For A, a destroyed B and then C,
    // the index of C is 1, its place in the copy.
    index += !component->Destroyed();
  }
  return Instantiate(&original->Owner(), parent)->Components()[index];
}

// --- Destroying: counts as destroyed at once; hooks see their own tree whole once more, then the memory
// goes.

static void SetLife(Object& object, bool alive) { object.GetLife()->object = alive ? &object : nullptr; }

// Works both ways: with false it brings a doomed tree back for its last hooks, with true it ends
// it again. dying_ is set either way and stays, which keeps Doom from queueing a part of the tree
// meanwhile.
void World::MarkDestroyed(SceneObject& object, bool destroyed) {
  object.dying_ = true;
  for (Component* component : object.components_) {
    if (component->ended_ && !destroyed) continue;  // one that went before its object
    SetLife(*component, !destroyed);
    if (!destroyed) continue;
    LeaveHookLists(*component);
    Routines::StopAll(*component);
  }
  SetLife(object, !destroyed);
  for (SceneObject* child : object.children_) MarkDestroyed(*child, destroyed);
}

void World::Detach(SceneObject& object) {
  std::erase(object.Siblings(), &object);
  if (!object.parent_) object.scene_ = nullptr;
}

// ended_ lets this run once, though DestroyNow and RunDestructions both come here. OnDisable goes
// before OnDestroy, and a component that was never created gets no OnDestroy.
void World::RunDestroyHooks(Component& component) {
  if (component.ended_) return;
  if (component.running_) DisableComponent(component);
  component.ended_ = true;
  if (component.created_) Guarded(component, &Component::OnDestroy);
}

void World::RunDestroyHooks(SceneObject& object) {
  // Cleared first, so an Activate that is still walking this object stops at its next check.
  object.active_ = false;
  for (size_t i = 0; i < object.components_.size(); ++i) RunDestroyHooks(*object.components_[i]);
  for (size_t i = 0; i < object.children_.size(); ++i) RunDestroyHooks(*object.children_[i]);
}

// The hooks see their own tree whole once more.
void World::RunDestroyHooks(Object& object) {
  if (auto tree = dynamic_cast<SceneObject*>(&object)) {
    if (tree->template_) return;
    MarkDestroyed(*tree, false);
    RunDestroyHooks(*tree);
    // Hooks may have started routines or joined hook lists again; marking the tree a second time
    // takes them out.
    MarkDestroyed(*tree, true);
  } else if (auto component = dynamic_cast<Component*>(&object)) {
    SetLife(object, true);
    RunDestroyHooks(*component);
    SetLife(object, false);
  }
}

// A tree frees its children and components itself. A component that goes alone must leave its
// owner's list first, or the owner would delete it again later.
void World::Free(Object* object) {
  if (auto tree = dynamic_cast<SceneObject*>(object)) {
    for (SceneObject* child : tree->children_) Free(child);
    for (Component* component : tree->components_) delete component;
  } else if (auto component = dynamic_cast<Component*>(object)) {
    std::erase(component->owner_->components_, component);
  }
  delete object;
}

// Queues an object at most once and tells whether it did so now. A second entry would make
// RunDestructions free the same memory twice.
bool World::Doom(Object* object) {
  if (!object || object->Destroyed()) return false;
  if (auto tree = dynamic_cast<SceneObject*>(object)) {
    if (tree->dying_) return false;  // goes with the tree that it is in
    Detach(*tree);
    MarkDestroyed(*tree, true);
  } else if (auto component = dynamic_cast<Component*>(object)) {
    // Destroyed() alone isn't enough: while destroy hooks run, the object counts as alive again,
    // and a hook may ask to destroy it.
    if (component->owner_->dying_ || component->doomed_) return false;
    component->doomed_ = true;
    LeaveHookLists(*component);
    Routines::StopAll(*component);
  }
  SetLife(*object, false);
  doomed.push_back(object);
  return true;
}

void Destroy(Object* object) { World::Doom(object); }

// Only the hooks are brought forward. The object stays in `doomed`, and its memory goes with the
// next RunDestructions.
void DestroyNow(Object* object) {
  if (!World::Doom(object)) return;
  World::RunDestroyHooks(*object);
  if (auto tree = dynamic_cast<SceneObject*>(object)) World::MarkDestroyed(*tree, true);
}

void DestroyAfter(Object* object, float seconds) {
  // The action holds a plain pointer, but the timer is owned by the same object and makes no call
  // once that is gone.
  if (object && !object->Destroyed())
    Timers::Add(*object, seconds, Action([object] { Destroy(object); }), "Destroy", 0);
}

void World::FreeTemplate(SceneObject* root) { Doom(root); }

void World::RunDestructions() {
  // Hooks may doom more objects; these join the end of the list and get their hooks in this pass.
  // No memory is freed until the loop is over, so a hook can still reach other doomed objects.
  for (size_t i = 0; i < doomed.size(); ++i) RunDestroyHooks(*doomed[i]);
  std::vector<Object*> free;
  // Swapped out, so that whatever is doomed during freeing waits for the next call instead of
  // changing the list in use.
  free.swap(doomed);
  for (Object* object : free) Free(object);
  UnusedAssets::Free();
}

// --- Finding

void World::Collect(Inactive inactive, void* (*cast)(Object*), std::vector<void*>& found, bool onlyFirst) {
  auto search = [&](const Scene& scene) {
    for (size_t i = 0; i < scene.roots.size() && !(onlyFirst && !found.empty()); ++i)
      scene.roots[i]->Collect(SceneObject::kBelow, inactive, cast, found, onlyFirst);
  };
  // Loaded scenes come first, in their order, so FindFirst gives an object of the persistent scene
  // only if they have none.
  for (Scene* scene : Scenes::Loaded()) search(*scene);
  search(*Scenes::Persistent());
}

// Walks over copies of the lists, so `f` may add, move or destroy objects. An inactive object
// hides its whole branch.
template <class F>
static void ForEachActive(const F& f) {
  auto visit = [&](SceneObject* object, auto&& self) -> void {
    if (!object->IsActive()) return;
    f(*object);
    for (SceneObject* child : std::vector<SceneObject*>(object->Children())) self(child, self);
  };
  auto scenes = Scenes::Loaded();
  scenes.push_back(Scenes::Persistent());
  for (Scene* scene : scenes)
    for (SceneObject* root : std::vector<SceneObject*>(scene->roots)) visit(root, visit);
}

Ref<SceneObject> World::Find(std::string_view path) {
  if (!path.empty() && path[0] == '/') path.remove_prefix(1);
  // "/Room/Lamp" loses its leading slash, then `first` is "Room" and "Lamp" is looked for below
  // it. If one "Room" has no active "Lamp", the next object of that name is tried.
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  Ref<SceneObject> found;
  ForEachActive([&](SceneObject& object) {
    if (found || object.Name() != first) return;
    if (slash == std::string_view::npos)
      found = &object;
    else if (Ref<SceneObject> below = object.FindChild(path.substr(slash + 1)); below && below->IsActive())
      found = below;
  });
  return found;
}

std::vector<Ref<SceneObject>> World::FindAllWithTag(std::string_view tag) {
  std::vector<Ref<SceneObject>> found;
  ForEachActive([&](SceneObject& object) {
    if (object.HasTag(tag)) found.push_back(&object);
  });
  return found;
}

Ref<SceneObject> World::FindWithTag(std::string_view tag) {
  auto all = FindAllWithTag(tag);
  return all.empty() ? Ref<SceneObject>() : all[0];
}

// Needs an object without a parent and a scene that isn't null; Scenes::Move checks both. Children
// need no change, since only roots carry a scene.
void World::MoveRoot(SceneObject& root, Scene* scene) {
  std::erase(root.Siblings(), &root);
  root.scene_ = scene;
  scene->roots.push_back(&root);
}

void World::KeepForever(SceneObject& object) { Scenes::Move(object.Root(), Scenes::Persistent()); }

// --- The life of the app

template <class F>
static void TellAll(const F& hook) {
  // Gathered before the first call; a component destroyed by an earlier hook then reads as none
  // and is passed over.
  std::vector<Ref<Component>> all = World::FindAll<Component>();
  for (const Ref<Component>& component : all) {
    if (!component) continue;
    try {
      hook(*component);
    } catch (...) {
      ReportException(component.Get());
    }
  }
}

void World::SendPause(bool paused) {
  TellAll([&](Component& c) { c.OnPause(paused); });
}
void World::SendFocus(bool focused) {
  TellAll([&](Component& c) { c.OnFocus(focused); });
}

bool World::Quitting() { return quitting; }

void World::Quit() {
  quitting = true;
  TellAll([](Component& c) { c.OnQuit(); });
  Reset();
  // Reset clears the flag, so it is set once more; Quitting() is thus true during the quit and
  // destroy hooks and afterwards.
  quitting = true;
}

void World::Reset() {
  // Destroying may make new things; a few rounds take them along.
  for (int round = 0; round < 4; ++round) {
    // Asked for anew each round, since a destroy hook that makes an object may also bring a new
    // scene into being through Scenes::Active.
    auto scenes = Scenes::Loaded();
    scenes.push_back(Scenes::Persistent());
    for (Scene* scene : scenes)
      while (!scene->roots.empty()) Doom(scene->roots.back());
    RunDestructions();
  }
  startsOwed.clear();
  Routines::Clear();
  Timers::Reset();
  // Comes after the rounds above: it only forgets the scenes, so roots still in them would no
  // longer be found.
  Scenes::Reset();
  quitting = false;
}

}  // namespace engine
