#pragma once
#include "engine/device/Screen.h"
#include "engine/render/Material.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"

namespace Critterdoc {

// An asset by its path in the clinic's own content; none when there is none.
template <class T>
engine::Ref<T> LoadScoped(const std::string& path) {
  auto reference = VornaletApp::ScopedAssetMap::GetResourceReference(path);
  return reference ? MirelCore::ResourceReferenceLoader::Load<T>(reference.Get())->template Asset<T>()
                   : nullptr;
}

// Large screens have finer ones: "Wall_HD.mat" beside "Wall.mat".
inline engine::Ref<engine::Material> LoadForScreen(std::string name) {
  constexpr int kLargeScreen = 1024;
  if (engine::Screen::Height() > kLargeScreen) name += "_HD";
  return LoadScoped<engine::Material>(name + ".mat");
}

}  // namespace Critterdoc
