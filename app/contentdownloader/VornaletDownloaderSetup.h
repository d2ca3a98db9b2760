#pragma once
// Registers a download for each play module, so that the menu can show which ones are on the device.
namespace MirelContentDownloader {
class DownloadItem;
}
namespace VornaletApp {
class ContentInfo;
}

namespace VornaletBundle {

class VornaletDownloaderSetup {
 public:
  static void AddStartup();
  static void OnLoad();
  static void AddContentToDownloader();
  static MirelContentDownloader::DownloadItem* GetDownloadItem(const VornaletApp::ContentInfo& contentInfo);
};

}  // namespace VornaletBundle
