#pragma once
// The contract of everything that can fetch one asset bundle from one kind of source.
#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

namespace engine {
class Bundle;
}

namespace MirelCore {

// The numbers are stored in preferences, the names in the map file.
enum class AssetBundleAdaptorType {
  Unknown = 0,
  StreamingAssets = 1,  // packaged with the app
  OnDemandResources = 2,
  HostedAssetBundle = 3,
  CloudContentDelivery = 4,
  PlayAssetDelivery = 5,  // store asset packs
};

// Destroying an adaptor stops its work.
class IAssetBundleAdaptor : public engine::Waitable {
 public:
  virtual std::shared_ptr<engine::Bundle> AssetBundle()
      const = 0;  // none while working, failed, or download-only
  virtual AssetBundleAdaptorType AdaptorType() const = 0;
  virtual std::string AssetBundleName() const = 0;
  virtual std::string Error() const = 0;              // empty on success
  virtual float Progress() const = 0;                 // 0..1; -1 after most failures
  virtual bool CanSkipLowDiskSpaceCheck() const = 0;  // needs no new disk space
  bool IsDone() { return !KeepWaiting(); }
};

namespace AssetBundleAdaptorError {
inline constexpr const char* NoInternet = "MirelCore.AssetBundles.AssetBundleAdaptorError.NoInternet";
}

}  // namespace MirelCore
