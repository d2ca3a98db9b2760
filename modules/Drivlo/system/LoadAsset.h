#pragma once
// An asset of this toy by its path in its folder; none when there is no such.
#include "framework/mirelcore/ResourceReferenceLoader.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"

namespace Drivlo {

template <class T>
engine::Ref<T> LoadAsset(const std::string& path) {
  auto reference = VornaletApp::ScopedAssetMap::GetResourceReference(path);
  if (!reference) return {};
  return MirelCore::ResourceReferenceLoader::Load<T>(reference.Get())->template Asset<T>();
}

}  // namespace Drivlo
