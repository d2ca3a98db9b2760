/*
 * Finds the template for a screen's loader, either from the view settings by the screen's type or
 * from the resource map by guid.
 */
#include "framework/parents/flows/StoreFactory.h"

#include "framework/delivery/assets/ResourceMap.h"
#include "framework/parents/flows/settings/StorePrefs.h"

namespace MirelStore {

IViewLoader::TemplateReference StoreFactory::TemplateOf(const std::type_info& view) const {
  auto other = m_ViewTypes.find(view);
  // One replacement step is followed: with A replaced by B and B by C, asking for A gives B's
  // template.
  return StorePrefs::Instance()->Views.GetViewTemplateForType(other == m_ViewTypes.end() ? view
                                                                                         : *other->second);
}

IViewLoader::TemplateReference StoreFactory::GetResourceReference(const std::string& guid) {
  if (guid.empty() || !MirelCore::ResourceMap::Contains(guid)) return nullptr;
  return engine::MakeAsset<MirelCore::ResourceReference>(guid);
}

}  // namespace MirelStore
