/*
 * Turns the loaded pairs of GUID and language identifier into a dictionary, then answers from it,
 * so OnLoaded has to run before a lookup can find anything. Bundle name, asset path and resource
 * path all go through Guid, which picks by the current locale at each call, so the answers can
 * change with the locale.
 */
#include "framework/texts/LocalizedResourceReference.h"

#include <algorithm>

#include "framework/delivery/assets/ResourceMap.h"

using namespace engine;
using MirelCore::ResourceMap;

namespace MirelLocalization {

void LocalizedResourceReferenceBase::OnLoaded() {
  m_Dictionary.clear();
  // Entries without a partner are dropped: three GUIDs and two identifiers give two entries. For a
  // repeated identifier the last one stays.
  for (size_t i = 0; i < std::min(m_Guids.size(), m_Identifiers.size()); ++i)
    m_Dictionary[m_Identifiers[i]] = m_Guids[i].empty() ? nullptr : MakeAsset<ResourceReference>(m_Guids[i]);
}

Ref<MirelCore::ResourceReference> LocalizedResourceReferenceBase::GetResourceReference(
    const std::string& identifier) {
  auto found = m_Dictionary.find(identifier);
  return found == m_Dictionary.end() ? nullptr : found->second;
}

Ref<MirelCore::ResourceReference> LocalizedResourceReferenceBase::GetResourceReference(const Locale& locale) {
  for (const Language& language : locale.PreferredLanguages())
    if (Ref<ResourceReference> reference = GetResourceReference(language)) return reference;
  return {};
}

std::string LocalizedResourceReferenceBase::Guid() const {
  // The cast is needed because the lookup isn't const; it changes nothing in the dictionary.
  Ref<ResourceReference> reference =
      const_cast<LocalizedResourceReferenceBase*>(this)->GetResourceReference(Locale::Current());
  return reference ? reference->Guid() : std::string();
}
std::string LocalizedResourceReferenceBase::AssetBundleName() const {
  return ResourceMap::GetAssetBundleName(Guid());
}
std::string LocalizedResourceReferenceBase::AssetPath() const { return ResourceMap::GetAssetPath(Guid()); }
std::string LocalizedResourceReferenceBase::ResourcePath() const {
  return ResourceMap::GetResourcePath(Guid());
}

}  // namespace MirelLocalization
