#pragma once
// Finds out which of some bundles still have to come over the network, without touching it.
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Routine.h"

namespace MirelCore {

class RefreshAssetBundlesOperation : public engine::Waitable {
 public:
  enum class OperationState { Unknown, Running, Error, Complete };
  // One bundle a frame, on the component. Without one it ends in an error.
  static std::shared_ptr<RefreshAssetBundlesOperation> Start(engine::Component* runner,
                                                             std::vector<std::string> names);

  bool KeepWaiting() override { return m_State == OperationState::Running; }
  OperationState AssetBundleOperationState() const { return m_State; }
  const std::vector<std::string>& AssetBundlesToDownload() const { return m_AssetBundlesToDownload; }
  bool HasAssetBundlesToDownload() const { return !m_AssetBundlesToDownload.empty(); }
  // Some live in the bundle cache.
  bool HasRemovableAssetBundles() const { return m_HasRemovableAssetBundles; }

 private:
  static engine::Routine Run(std::shared_ptr<RefreshAssetBundlesOperation> self,
                             std::vector<std::string> names);
  bool IsOnDevice(const std::string& name);

  OperationState m_State = OperationState::Unknown;
  bool m_HasRemovableAssetBundles = false;
  std::vector<std::string> m_AssetBundlesToDownload;
};

}  // namespace MirelCore
