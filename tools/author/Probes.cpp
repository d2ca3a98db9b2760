/*
 * Makes live objects of a class to ask about their fields: Of() keeps one a class for good, while
 * a LiveComponent frees its own at its end.
 */
#include "tools/author/Probes.h"

#include <map>

#include "engine/scene/World.h"

namespace author {

using namespace engine;

Object& Probes::Of(const Type* type) {
  static auto& probes = *new std::map<const Type*, Ref<Object>>;
  Ref<Object>& probe = probes[type];
  if (probe) return *probe;
  if (type && !type->component) return *(probe = type->make());
  // A component is added to a scene object of its own; with no type, that object itself is the
  // probe.
  SceneObject* owner = World::NewAsleep("Probe", nullptr, true);
  probe = type ? static_cast<Object*>(World::AddAsleep(*owner, *type)) : owner;
  return *probe;
}

LiveComponent::LiveComponent(const Type& type)
    : owner_(World::NewAsleep("Probe", nullptr, true)), component_(World::AddAsleep(*owner_, type)) {}

LiveComponent::~LiveComponent() { World::FreeTemplate(owner_); }

}  // namespace author
