#include "app/menu/controls/Attach.h"

#include "engine/render/Renderer.h"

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
  Reset(child.Owner(), child.Owner().LocalPosition().z);
}

SceneObject& FindOrCreateChild(SceneObject& parent, const std::string& name) {
  Ref<SceneObject> child = parent.FindChild(name);
  return child ? *child : *SceneObject::Create(name, &parent);
}

Bounds CalculateRendererBounds(const SceneObject& object) {
  Bounds all{object.Position(), {}};
  bool first = true;
  for (const Ref<Renderer>& renderer : object.GetAllBelow<Renderer>()) {
    Bounds box = renderer->WorldBounds();
    if (box.Size().SqrLength() < 1e-10f) box = {renderer->Owner().Position(), {}};
    if (std::exchange(first, false)) all = box;
    else all.Encapsulate(box);
  }
  return all;
}

}  // namespace VornaletBundle
