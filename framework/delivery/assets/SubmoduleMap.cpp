/*
 * Looks up play modules in a list loaded from the resource store, by the type of their
 * configuration asset or by folder. Lookups by type share Find, which scans the list in order, so
 * the first of two equal entries wins.
 */
#include "framework/delivery/assets/SubmoduleMap.h"

#include <stdexcept>

#include "engine/content/Resources.h"

using namespace engine;

namespace MirelCore {

Ref<SubmoduleMap> SubmoduleMap::Instance() {
  Ref<SubmoduleMap> map = Resources::Load<SubmoduleMap>("SubmoduleMap");
  if (!map) throw std::logic_error("SubmoduleMap not found.");
  return map;
}

const SubmoduleMapElement& SubmoduleMap::Find(const Type& type) {
  // Stands for "not in the map": its fields are empty, so Contains gives false and the name and
  // path come back empty.
  static const SubmoduleMapElement none;
  Ref<SubmoduleMap> map = Instance();
  for (const SubmoduleMapElement& element : map->m_Elements)
    if (type.name && element.SubmoduleType == type.name) return element;
  return none;
}

bool SubmoduleMap::Contains(const Type& type) { return !Find(type).SubmoduleType.empty(); }
std::string SubmoduleMap::GetSubmoduleName(const Type& type) { return Find(type).SubmoduleName; }
std::string SubmoduleMap::GetSubmodulePath(const Type& type) { return Find(type).SubmodulePath; }

// "Content/Hush" finds a module at "Content/Hushwick", but the longer "Content/Hushwick/Scenes"
// doesn't. An empty path matches the first module.
const Type* SubmoduleMap::GetSubmoduleType(const std::string& path) {
  for (const SubmoduleMapElement& element : Instance()->m_Elements)
    if (element.SubmodulePath.starts_with(path)) return Types::Find(element.SubmoduleType);
  return nullptr;
}

std::vector<const Type*> SubmoduleMap::SubmoduleTypes() {
  std::vector<const Type*> types;
  for (const SubmoduleMapElement& element : Instance()->m_Elements)
    types.push_back(Types::Find(element.SubmoduleType));
  return types;
}

}  // namespace MirelCore
