#include "framework/delivery/sources/StreamingAssetsAdaptor.h"

#include <stdexcept>

#include "engine/core/Log.h"

using namespace engine;

namespace MirelCore {

StreamingAssetsAdaptor::StreamingAssetsAdaptor(const std::string& name,
                                               const StreamingAssetsAdaptorOptions& options,
                                               bool downloadOnly)
    : WorkingAssetBundleAdaptor(name, downloadOnly) {
  if (name.empty()) throw std::invalid_argument("assetBundleName");
  if (options.StreamingAssetsPath.empty()) throw std::invalid_argument("options.StreamingAssetsPath");
  Start(Work(options.GetAssetBundlePath(name)));
}

Routine StreamingAssetsAdaptor::Work(std::string path) {
  if (m_DownloadOnly) {
    Log::Info("[StreamingAssetsAdaptor] Bundle loading skipped : " + m_AssetBundleName);
  } else {
    Log::Info("[StreamingAssetsAdaptor] Load asset bundle : " + m_AssetBundleName);
    co_await Open(path);
    if (!m_AssetBundle) {
      Fail("Could not load asset bundle from file: " + path);
      co_return;
    }
  }
  Finish();
}

}  // namespace MirelCore
