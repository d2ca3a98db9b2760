/*
 * Hands out copies of template objects and takes them back for reuse. OnCreate makes one idle list
 * for each template and the object that holds what waits, so it has to run before OnStart, which
 * fills the lists through PoolObject. Leaving in GetObjectForType and coming back both find the
 * list by the object's name.
 */
#include "modules/Gizmoro/game/ObjectPool.h"

#include "engine/core/Fields.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;
using MirelNavigation::SceneObjectUtil;

namespace Gizmoro {

void ObjectPool::Fields(FieldVisitor& f) {
  f("objectTemplates", objectTemplates), f("amountToBuffer", amountToBuffer),
      f("defaultBufferAmount", defaultBufferAmount);
}

void ObjectPool::OnCreate() {
  instance_ = this;
  pooledObjects_.resize(objectTemplates.size());
  containerObject_ = SceneObjectUtil::CreateGameObject("ObjectPool");
}

void ObjectPool::OnStart() {
  for (size_t kind = 0; kind < objectTemplates.size(); ++kind) {
    // With three templates and amounts {5, 2}, the third gets defaultBufferAmount.
    int count = kind < amountToBuffer.size() ? amountToBuffer[kind] : defaultBufferAmount;
    for (int i = 0; i < count; ++i) PoolObject(*MakeOne(kind));
  }
}

int ObjectPool::KindOf(const std::string& name) const {
  for (size_t kind = 0; kind < objectTemplates.size(); ++kind)
    if (objectTemplates[kind]->Name() == name) return static_cast<int>(kind);
  return -1;
}

// Copies are known by their name.
Ref<SceneObject> ObjectPool::MakeOne(size_t kind) const {
  Ref<SceneObject> made = SceneObjectUtil::Instantiate(objectTemplates[kind]);
  // PoolObject looks the name up, so a copy under another name would be left out of its list.
  made->SetName(objectTemplates[kind]->Name());
  return made;
}

Ref<SceneObject> ObjectPool::GetObjectForType(const std::string& objectType, bool onlyPooled) {
  int kind = KindOf(objectType);
  if (kind < 0) return {};
  Objects& idle = pooledObjects_[static_cast<size_t>(kind)];
  if (idle.empty()) return onlyPooled ? Ref<SceneObject>() : MakeOne(static_cast<size_t>(kind));
  Ref<SceneObject> taken = idle.front();
  // Taken from the front while returns go to the back, which keeps the order of waiting.
  idle.erase(idle.begin());
  taken->SetParent(SceneObjectUtil::RootTransform());
  taken->SetActive(true);
  return taken;
}

void ObjectPool::PoolObject(SceneObject& object) {
  int kind = KindOf(object.Name());
  if (kind < 0) return;
  object.SetActive(false);
  object.SetParent(containerObject_.Get());
  pooledObjects_[static_cast<size_t>(kind)].push_back(&object);
}

}  // namespace Gizmoro
