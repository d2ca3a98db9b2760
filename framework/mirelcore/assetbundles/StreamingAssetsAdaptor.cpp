/*
 * Opens a packaged bundle in the background and reports how far it is. The constructor starts the
 * request, and the owner then calls KeepWaiting until it returns false; only that call moves the
 * result, the progress and the error along.
 */
#include "framework/mirelcore/assetbundles/StreamingAssetsAdaptor.h"

#include <stdexcept>

#include "engine/core/Log.h"

using namespace engine;

namespace MirelCore {

StreamingAssetsAdaptor::StreamingAssetsAdaptor(const std::string& name, const StreamingAssetsAdaptorOptions& options,
                                               bool downloadOnly)
    : m_AssetBundleName(name), m_Path(options.GetAssetBundlePath(name)) {
  if (name.empty()) throw std::invalid_argument("assetBundleName");
  if (options.StreamingAssetsPath.empty()) throw std::invalid_argument("options.StreamingAssetsPath");
  if (downloadOnly) {
    Log::Info("[StreamingAssetsAdaptor] Bundle loading skipped : " + name);
    // Finished without a bundle and without an error, so a null bundle alone doesn't mean failure.
    m_Progress = 1;
    return;
  }
  Log::Info("[StreamingAssetsAdaptor] Load asset bundle : " + name);
  m_AssetBundleCreateRequest = Bundle::OpenAsync(m_Path);
}

bool StreamingAssetsAdaptor::KeepWaiting() {
  // Also the way out once the request was dropped below, so the outcome is settled only once.
  if (!m_AssetBundleCreateRequest) return false;
  m_Progress = m_AssetBundleCreateRequest->progress;
  if (m_AssetBundleCreateRequest->KeepWaiting()) return true;
  m_AssetBundle = m_AssetBundleCreateRequest->bundle;
  m_AssetBundleCreateRequest.reset();
  // -1 marks a failure, and m_Error then says which path it was.
  m_Progress = m_AssetBundle ? 1 : -1;
  if (!m_AssetBundle) m_Error = "Could not load asset bundle from file: " + m_Path;
  return false;
}

}  // namespace MirelCore
