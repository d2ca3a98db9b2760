#pragma once
// Bundles that are packaged with the app.
#include "framework/delivery/sources/WorkingAssetBundleAdaptor.h"

namespace MirelCore {

struct StreamingAssetsAdaptorOptions {
  std::string StreamingAssetsPath;
  std::string GetAssetBundlePath(const std::string& name) const { return StreamingAssetsPath + "/" + name; }
};

class StreamingAssetsAdaptor : public WorkingAssetBundleAdaptor {
 public:
  StreamingAssetsAdaptor(const std::string& name, const StreamingAssetsAdaptorOptions& options,
                         bool downloadOnly);
  AssetBundleAdaptorType AdaptorType() const override { return AssetBundleAdaptorType::StreamingAssets; }

 private:
  engine::Routine Work(std::string path);
};

}  // namespace MirelCore
