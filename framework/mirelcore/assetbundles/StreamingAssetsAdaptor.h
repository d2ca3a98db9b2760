/*
 * An adaptor for bundles that lie in a local folder, with the options that turn a bundle's name
 * into its path.
 */
#pragma once
// Bundles that are packaged with the app.
#include "engine/content/Bundle.h"
#include "framework/mirelcore/assetbundles/AssetBundleAdaptor.h"

namespace MirelCore {

// With "base" as the path, the bundle "ui" is sought at "base/ui". The adaptor's constructor
// throws when the path is empty.
struct StreamingAssetsAdaptorOptions {
  std::string StreamingAssetsPath;
  std::string GetAssetBundlePath(const std::string& name) const { return StreamingAssetsPath + "/" + name; }
};

class StreamingAssetsAdaptor : public IAssetBundleAdaptor {
 public:
  StreamingAssetsAdaptor(const std::string& name, const StreamingAssetsAdaptorOptions& options, bool downloadOnly);

  bool KeepWaiting() override;
  std::shared_ptr<engine::Bundle> AssetBundle() const override { return m_AssetBundle; }
  AssetBundleAdaptorType AdaptorType() const override { return AssetBundleAdaptorType::StreamingAssets; }
  std::string AssetBundleName() const override { return m_AssetBundleName; }
  std::string Error() const override { return m_Error; }
  float Progress() const override { return m_Progress; }
  // The bundle is opened where it lies and nothing is downloaded, so no room is needed.
  bool CanSkipLowDiskSpaceCheck() const override { return true; }

 private:
  std::string m_AssetBundleName, m_Path, m_Error;
  std::shared_ptr<engine::Bundle> m_AssetBundle;
  // Set only while the bundle is being opened; null before, after and with downloadOnly.
  std::shared_ptr<engine::Bundle::OpenRequest> m_AssetBundleCreateRequest;
  float m_Progress = 0;
};

}  // namespace MirelCore
