/*
 * Keeps two named scene objects that serve as contexts for log lines, each made when first asked
 * for and kept across scenes. Init asks for both and registers them with the debug console, if
 * there is one.
 */
#include "framework/parents/flows/services/StoreContext.h"

#include "engine/scene/World.h"
#include "framework/debug/overlay/DevUI.h"

using namespace engine;

namespace MirelStore {

static Object* Group(Ref<SceneObject>& group, const char* name) {
  // While the app quits no new object is made, so callers must expect null.
  if (!group && !World::Quitting()) {
    group = SceneObject::Create(name);
    World::KeepForever(*group);
  }
  return group ? &*group : nullptr;
}

Object* StoreContext::Store() {
  static Ref<SceneObject> group;
  return Group(group, "MirelStore");
}
Object* StoreContext::Analytics() {
  static Ref<SceneObject> group;
  return Group(group, "MirelStoreAnalytics");
}

void StoreContext::Init() {
  Ref<MirelDebug::DevUI> devUI = MirelDebug::DevUI::Instance();
  for (Object* group : {Analytics(), Store()})
    if (devUI && group) devUI->AddConsoleMessageGroup(group->Name(), group);
}

}  // namespace MirelStore
