#pragma once
#include "framework/mirelcore/ResourceReferenceLoader.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"

namespace Critterdoc {

// An asset by its path in the clinic's own content; none when there is none.
template <class T>
engine::Ref<T> LoadScoped(const std::string& path) {
  auto reference = VornaletApp::ScopedAssetMap::GetResourceReference(path);
  return reference ? MirelCore::ResourceReferenceLoader::Load<T>(reference.Get())->template Asset<T>()
                   : nullptr;
}

}  // namespace Critterdoc
