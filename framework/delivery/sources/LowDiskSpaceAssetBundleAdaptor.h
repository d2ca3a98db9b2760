#pragma once
// Ends a download with its own error when the disk runs low.
#include "framework/delivery/sources/AssetBundleAdaptor.h"

namespace MirelCore {

class LowDiskSpaceAssetBundleAdaptor : public IAssetBundleAdaptor {
 public:
  static constexpr const char* LowDiskSpaceError =
      "MirelCore.AssetBundles.LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError";
  // Set at start-up.
  static inline engine::Delegate<bool()> IsDiskSpaceLow;
  static void OnRuntimeSetCallback();  // says in the log that the first scene is there

  explicit LowDiskSpaceAssetBundleAdaptor(std::unique_ptr<IAssetBundleAdaptor> adaptor);
  ~LowDiskSpaceAssetBundleAdaptor() override;

  void Cancel();
  bool IsCancelled() const { return m_IsCancelled; }

  bool KeepWaiting() override;  // cancels when the disk has run low
  std::shared_ptr<engine::Bundle> AssetBundle() const override;
  AssetBundleAdaptorType AdaptorType() const override;
  std::string AssetBundleName() const override;
  std::string Error() const override;
  float Progress() const override;
  bool CanSkipLowDiskSpaceCheck() const override;

 private:
  std::unique_ptr<IAssetBundleAdaptor> m_Adaptor;
  bool m_IsCancelled = false;
};

}  // namespace MirelCore
