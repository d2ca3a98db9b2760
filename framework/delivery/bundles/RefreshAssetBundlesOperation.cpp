/*
 * Sorts bundle names into those on the device and those still to download, asking only the bundle
 * map and the cache. Start hands back the operation and the Run routine fills it in, so the list
 * is whole only when the state is Complete. Without a usable runner the state is Error and the
 * list stays empty, so an empty list alone proves nothing.
 */
#include "framework/delivery/bundles/RefreshAssetBundlesOperation.h"

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "framework/delivery/bundles/AssetBundleCache.h"
#include "framework/delivery/bundles/AssetBundleMap.h"

using namespace engine;
using AdaptorType = MirelCore::AssetBundleAdaptorType;

namespace MirelCore {

std::shared_ptr<RefreshAssetBundlesOperation> RefreshAssetBundlesOperation::Start(
    Component* runner, std::vector<std::string> names) {
  auto operation = std::make_shared<RefreshAssetBundlesOperation>();
  if (!runner || runner->Destroyed()) {
    operation->m_State = OperationState::Error;
    Log::Error("[RefreshAssetBundlesOperation] Error-> the component reference passed is null.");
    return operation;
  }
  // Running is set before the routine starts, because KeepWaiting is false in the Unknown state
  // and a waiter would go straight on.
  operation->m_State = OperationState::Running;
  runner->StartRoutine(Run(operation, std::move(names)));
  return operation;
}

Routine RefreshAssetBundlesOperation::Run(std::shared_ptr<RefreshAssetBundlesOperation> self,
                                          std::vector<std::string> names) {
  for (const std::string& name : names) {
    if (!self->IsOnDevice(name)) self->m_AssetBundlesToDownload.push_back(name);
    co_await NextFrame();
  }
  self->m_State = OperationState::Complete;
}

// Store asset packs and on-demand resources don't exist here: they are never on the device.
bool RefreshAssetBundlesOperation::IsOnDevice(const std::string& name) {
  auto types = AssetBundleMap::Instance().GetSupportedAdaptorTypes(name);
  if (types.contains(AdaptorType::StreamingAssets)) return true;
  if (!types.contains(AdaptorType::HostedAssetBundle) && !types.contains(AdaptorType::CloudContentDelivery))
    return false;
  // Set by the delivery type alone, so it is also true for a bundle that isn't cached yet.
  m_HasRemovableAssetBundles = true;
  return AssetBundleCache::IsAssetBundleCached(name);
}

}  // namespace MirelCore
