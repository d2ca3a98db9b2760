/*
 * Answers where an asset lies by looking its guid up in the resource map on each call, so a
 * changed guid takes effect at once.
 */
#include "framework/delivery/assets/ResourceReference.h"

#include "framework/delivery/assets/ResourceMap.h"

namespace MirelCore {

std::string ResourceReference::AssetBundleName() const { return ResourceMap::GetAssetBundleName(m_Guid); }
std::string ResourceReference::AssetPath() const { return ResourceMap::GetAssetPath(m_Guid); }
std::string ResourceReference::ResourcePath() const { return ResourceMap::GetResourcePath(m_Guid); }

}  // namespace MirelCore
