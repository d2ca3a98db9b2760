#pragma once
// Loads a module: its two bundles, then its main scene.
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "framework/delivery/assets/SceneReference.h"

namespace MirelCore {
class AssetBundleReference;
}

namespace VornaletApp {

enum class ContentLoaderError { None, LoadingCancelled, NoWifi, NoInternet, UnknownError, RunOutOfDiskSpace };

// How far a module's load is: equal steps, one item after the other.
class ProgressReport {
 public:
  int Count = -1, Index = -1;
  engine::Delegate<float()> Item;  // the progress of the current step
  float TotalProgress() const;
  void Reset() { *this = ProgressReport(); }
};

class IContentLoader {
 public:
  virtual ~IContentLoader() = default;
  engine::Event<IContentLoader*> ContentLoaderWillLoadContent, ContentLoaderWillLoadMainScene,
      ContentLoaderWillUnloadContent;
  engine::Event<IContentLoader*, bool> ContentLoaderDidLoadContent, ContentLoaderDidLoadMainScene,
      ContentLoaderDidUnloadContent;  // whether it succeeded

  virtual ContentLoaderError Error() const = 0;
  virtual std::string ErrorMessage() const = 0;
  // Both run on the component.
  virtual engine::Routine Load(engine::Component* runner) = 0;
  virtual engine::Routine Unload(engine::Component* runner) = 0;
  virtual void Release() = 0;
};

class AssetBundlesContentLoader : public IContentLoader {
 public:
  // (loader, bundle, delivery adaptor)
  engine::Event<IContentLoader*, const std::string&, const std::string&> ContentLoaderAssetBundleError;

  AssetBundlesContentLoader(ProgressReport& report, std::string resourceAssetBundleName,
                            std::string sceneAssetBundleName, MirelCore::SceneReference mainScene);
  ~AssetBundlesContentLoader() override;

  ContentLoaderError Error() const override { return m_Error; }
  std::string ErrorMessage() const override { return m_ErrorMessage; }
  engine::Routine Load(engine::Component* runner) override;
  engine::Routine Unload(engine::Component* runner) override;
  void Release() override;

 private:
  using Bundle = std::shared_ptr<MirelCore::AssetBundleReference>;
  engine::Routine LoadBundle(int step, std::string name, Bundle* held);
  void Fail(ContentLoaderError error, const std::string& message, const std::string& bundle,
            const std::string& adaptor);

  ContentLoaderError m_Error = ContentLoaderError::None;
  std::string m_ErrorMessage;
  Bundle m_ResourceAssetBundle, m_SceneAssetBundle;  // retained once each
  ProgressReport& m_LoadProgressReport;
  std::string m_ResourceAssetBundleName, m_SceneAssetBundleName;
  MirelCore::SceneReference m_MainSceneReference;
};

// Whether a download can go over the network that there is.
enum class DownloadReachabilityError { None, NoWifi, NoInternet, Cancelled };
DownloadReachabilityError TestDownloadReachability();

class DownloadSettings {
 public:
  static constexpr const char* DownloadViaWiFiOnlyKey =
      "VornaletApp.Content.DownloadSettings.DownloadViaWiFiOnly";
  static bool DownloadViaWifiOnly();  // on until it is switched off
  static void SetDownloadViaWifiOnly(bool only);
};

}  // namespace VornaletApp
