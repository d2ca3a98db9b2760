#pragma once
// An asset of this module by its path in its folder; none when there is no such.
#include "framework/mirelcore/ResourceReferenceLoader.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"

namespace Gizmoro {

template <class T>
engine::Ref<T> LoadAsset(const std::string& path) {
  auto reference = VornaletApp::ScopedAssetMap::GetResourceReference(path);
  if (!reference) return {};
  auto request = MirelCore::ResourceReferenceLoader::Load<T>(reference.Get());
  return request->template Asset<T>();
}

}  // namespace Gizmoro
