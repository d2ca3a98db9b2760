#pragma once
// The toy's own assets by their path in its folder: "Blob/BlobIceBlock.template".
#include <string>

#include "engine/scene/World.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"

namespace Periodo {

template <class T>
engine::Ref<T> Load(const std::string& path) {
  engine::Ref<MirelCore::ResourceReference> reference =
      VornaletApp::ScopedAssetMap::GetResourceReference(path);
  if (!reference) return {};
  return MirelCore::ResourceReferenceLoader::Load<T>(reference.Get())->template Asset<T>();
}

// A copy in the current scene.
engine::Ref<engine::SceneObject> Make(const engine::Ref<engine::SceneObject>& original,
                                      engine::SceneObject* parent = nullptr);
engine::Ref<engine::SceneObject> Make(const std::string& path, engine::SceneObject* parent = nullptr);
// Under which everything of the scene lies.
engine::SceneObject* SceneRoot();

}  // namespace Periodo
