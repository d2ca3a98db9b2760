/*
 * Leads from a screen's class to the template that shows it. The settings list classes by name;
 * the first lookup resolves those names to types and stores the guids in a map that later lookups
 * reuse. A guid becomes a reference only if the resource map knows it.
 */
#include "framework/parents/flows/settings/StoreViewsPrefs.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Type.h"
#include "framework/delivery/assets/ResourceMap.h"
#include "framework/parents/flows/services/StoreContext.h"

using namespace engine;
using MirelCore::ResourceMap;
using MirelCore::ResourceReference;

namespace MirelStore {

const StoreViewsPrefs::Guids& StoreViewsPrefs::ViewResourceGuidDict() {
  // An empty map counts as not built yet. If no row resolves, each call goes through the rows and
  // warns again.
  if (!m_ViewResourceGuidDict.empty()) return m_ViewResourceGuidDict;
  // When two rows name the same class the first one stays, since emplace doesn't overwrite.
  for (const ViewReference& row : m_ViewReferences) {
    if (const Type* type = Types::Find(row.m_AssemblyQualifiedName))
      m_ViewResourceGuidDict.emplace(*type->info, row.m_ResourceGuid);
    else
      Log::Warning(Format("Could not find type for name {0}", row.m_AssemblyQualifiedName),
                   StoreContext::Store());
  }
  return m_ViewResourceGuidDict;
}

std::string StoreViewsPrefs::GuidOf(const std::type_info& view) {
  const Guids& guids = ViewResourceGuidDict();
  auto found = guids.find(view);
  return found == guids.end() ? std::string() : found->second;
}

Ref<ResourceReference> StoreViewsPrefs::GetViewTemplateForType(const std::type_info& view) {
  if (!ViewResourceGuidDict().contains(view)) return nullptr;
  std::string guid = GuidOf(view);
  if (!guid.empty() && ResourceMap::Contains(guid)) return MakeAsset<ResourceReference>(guid);
  // An empty guid means that the class is listed without a template; otherwise the guid is set but
  // the resource map lacks it.
  Log::Error(Format(guid.empty() ? "The store's settings have no template for {0}."
                                 : "The template of {0} is missing in the resource map.",
                    ClassName(view)),
             StoreContext::Store());
  return nullptr;
}

}  // namespace MirelStore
