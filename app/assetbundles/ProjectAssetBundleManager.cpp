/*
 * Loads the bundles that ProjectInfo lists and holds a retained reference to each until they are
 * released. Loading first drops what an earlier run held, then refreshes the whole list of names,
 * then awaits the bundles in turn. Only references that loaded without an error enter the member
 * list, which is what the release walks through.
 */
#include "app/assetbundles/ProjectAssetBundleManager.h"

#include "engine/core/Log.h"
#include "framework/app/ways/ProjectInfo.h"
#include "framework/delivery/bundles/AssetBundleReference.h"
#include "framework/delivery/bundles/RefreshAssetBundlesOperation.h"

using namespace engine;
using MirelCore::AssetBundleReference;

namespace VornaletBundle {

static const std::string kTag = "[ProjectAssetBundleManager] ";

std::vector<std::string> ProjectAssetBundleManager::GetAllProjectAssetBundleNamesToLoad() {
  Ref<VornaletApp::ProjectInfo> project = VornaletApp::ProjectInfo::Instance();
  if (project) return project->AllProjectAssetBundleNames();
  Log::Error(kTag + "Could not find ProjectInfo");
  return {};
}

Routine ProjectAssetBundleManager::LoadProjectAssetBundlesAsync() {
  // Without this, a second load would add the same bundles to the list again.
  ReleaseProjectAssetBundles();
  std::vector<std::string> names = GetAllProjectAssetBundleNamesToLoad();
  if (names.empty()) {
    Log::Info(kTag + "No project asset bundles found.");
    co_return;
  }
  co_await MirelCore::RefreshAssetBundlesOperation::Start(this, names);
  for (const std::string& name : names) {
    Log::Info(kTag + "Finding or creating reference to asset bundle: " + name);
    AssetBundleReference::Pointer reference = AssetBundleReference::FindOrCreateReference(name);
    reference->Retain();
    co_await reference;
    if (!reference->Error().empty()) {
      Log::Error(kTag + "Error loading asset bundle: " + name + "\n" + reference->Error());
      // The failed reference never reaches the list, so its Retain is undone here. Bundles loaded
      // before it stay held.
      reference->Release();
      co_return;
    }
    Log::Info(kTag + "Completed finding or creating reference to asset bundle: " + name);
    Log::Info(kTag + "Loaded Project AssetBundle: " + name);
    m_LoadedProjectAssetBundles.push_back(reference);
    // Leaves a frame between one bundle and the next.
    co_await NextFrame();
  }
}

void ProjectAssetBundleManager::ReleaseProjectAssetBundles() {
  for (const auto& reference : m_LoadedProjectAssetBundles) reference->Release();
  m_LoadedProjectAssetBundles.clear();
}

}  // namespace VornaletBundle
