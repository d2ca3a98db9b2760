/*
 * Reparents objects and resets their local transform, so that they sit at the parent's origin.
 */
#include "app/menu/controls/Attach.h"

using namespace engine;

namespace VornaletBundle {

static void Reset(SceneObject& object, float z) {
  object.SetLocalPosition({0, 0, z});
  object.SetLocalRotation({});
  object.SetLocalScale(1);
}

void AffixTo(SceneObject& object, SceneObject& parent) {
  object.SetParent(&parent);
  Reset(object, 0);
}

void AffixTo(MirelCore::Layer& child, MirelCore::Layer& parent) {
  parent.Add(child);
  // Keeps the local depth, read after Add so that a value set by joining the layer survives.
  Reset(child.Owner(), child.Owner().LocalPosition().z);
}

SceneObject& FindOrCreateChild(SceneObject& parent, const std::string& name) {
  Ref<SceneObject> child = parent.FindChild(name);
  return child ? *child : *SceneObject::Create(name, &parent);
}

}  // namespace VornaletBundle
