/*
 * Builds the list of downloads before the first scene starts. It hooks up the Wi-Fi setting,
 * creates one item for each supported piece of content, and then schedules a refresh of them all.
 * Items are filed under the submodule name, which is also how they are looked up later.
 */
#include "app/contentdownloader/VornaletDownloaderSetup.h"

#include "engine/core/Log.h"
#include "engine/player/Startup.h"
#include "framework/app/toys/ContentInfo.h"
#include "framework/app/toys/ContentLoader.h"
#include "framework/app/ways/ProjectInfo.h"
#include "framework/delivery/downloads/AssetBundleDownloadable.h"
#include "framework/delivery/downloads/Downloader.h"

using namespace engine;
using MirelContentDownloader::AssetBundleDownloadable;
using MirelContentDownloader::Downloader;

namespace VornaletBundle {

void VornaletDownloaderSetup::AddStartup() {
  Startup::Add(Stage::kBeforeFirstScene, &VornaletDownloaderSetup::OnLoad);
}

void VornaletDownloaderSetup::OnLoad() {
  // Hands over an address, not the setting's present value.
  MirelContentDownloader::DownloaderAdaptor::DownloadViaWiFiOnly =
      &VornaletApp::DownloadSettings::DownloadViaWifiOnly;
  AddContentToDownloader();
  Downloader::Instance()->RefreshAllAfterDelay(5);
}

// A module that is an app of its own has nothing to download.
void VornaletDownloaderSetup::AddContentToDownloader() {
  Ref<VornaletApp::BundleProjectOptions> options =
      VornaletApp::ProjectOptions::CurrentProjectOptions().As<VornaletApp::BundleProjectOptions>();
  // Other kinds of project options get no items, though OnLoad still schedules the refresh.
  if (!options) return;
  for (const Ref<VornaletApp::ContentInfo>& content : options->AllContentInfo()) {
    // The cast also yields null for a null entry, which is then logged with an empty name; the
    // loop goes on either way.
    if (auto* bundles = dynamic_cast<VornaletApp::AssetBundlesContentInfo*>(content.Get()))
      Downloader::Instance()->CreateDownloadItem(std::make_unique<AssetBundleDownloadable>(
          bundles->SubmoduleName(),
          std::vector<std::string>{bundles->ResourceAssetBundleName(), bundles->SceneAssetBundleName()}));
    else
      Log::Error("Content not supported for download " +
                 (content ? content->SubmoduleName() : std::string()));
  }
}

MirelContentDownloader::DownloadItem* VornaletDownloaderSetup::GetDownloadItem(
    const VornaletApp::ContentInfo& contentInfo) {
  return Downloader::Instance()->GetDownloadItem(contentInfo.SubmoduleName());
}

}  // namespace VornaletBundle
