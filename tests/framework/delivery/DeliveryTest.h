/*
 * Gives a test an installation that has its settings and a bundle map but no bundles, and a host
 * folder from which web requests fetch them. SetUp has to run first, because it makes the
 * temporary folder and starts the host. Publish then writes the packs and a store whose map
 * describes them, and Item, Until and Download drive the downloader frame by frame. Whatever is
 * written lies below the one folder, which TearDown deletes after the engine's shared state has
 * been reset.
 */
#pragma once
// An installation without its bundles, and a host that has them.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/net/WebRequest.h"
#include "framework/delivery/bundles/AssetBundleMap.h"
#include "framework/delivery/downloads/AssetBundleDownloadable.h"
#include "framework/delivery/downloads/Downloader.h"
#include "tests/engine/scene/WorldTest.h"
#include "tools/author/PackWriter.h"
#include "tools/host/services/Delivery.h"

class DeliveryTest : public WorldTest {
 protected:
  using Type = MirelCore::AssetBundleAdaptorType;
  using State = MirelContentDownloader::DownloadState;
  using Error = MirelContentDownloader::DownloadError;
  static constexpr size_t kSize = 400000;

  void SetUp() override {
    WorldTest::SetUp();
    engine::Types::AddFolders();
    // Being static, the count outlives each fixture: the third test starts three hours ahead of
    // the clock, 10,800,000 ms.
    static int64_t hours = 0;  // whatever the last test has found out is out of date
    engine::Clock::SetStart(engine::Clock::UtcMilliseconds() + ++hours * 3600 * 1000);
    std::string name = (std::filesystem::temp_directory_path() / "delivery-XXXXXX").string();
    // mkdtemp writes over the six X in place, so name must be a writable string of its own.
    folder = mkdtemp(name.data());
    std::filesystem::create_directories(folder + "/host");
    engine::Application::SetFolders(folder + "/data", folder);
    engine::Device::Set("network", "lan");
    engine::Device::Set("disk", "10G");
    host::AddDelivery(host, {folder + "/host"});
    host.Start();
    engine::WebRequest::SetStandIn(host.Address());
    engine::WebRequest::SetFrameWait(engine::kFixedFrame);
  }
  // The frames run while the host's address and the frame wait still hold. The folder goes last,
  // once Resources and the map read from it are reset.
  void TearDown() override {
    Frames(3);  // what was found is held until the next frame
    engine::WebRequest::SetFrameWait(0);
    engine::WebRequest::SetStandIn("");
    engine::Resources::Reset();
    MirelCore::AssetBundleMap::Reset();
    engine::Device::Reset();
    engine::Clock::UseSystem();
    WorldTest::TearDown();
    std::filesystem::remove_all(folder);
  }

  // Puts bundles onto the host, and an app beside them that knows these versions.
  void Publish(const std::vector<std::string>& names, const std::string& version = "1",
               std::set<Type> types = {Type::HostedAssetBundle}) {
    using namespace MirelCore;
    // Each call writes a new map that lists just the names given here, so a later call replaces
    // the list of an earlier one.
    std::vector<AssetBundleMetadata> bundles;
    for (const std::string& name : names) {
      author::PackWriter pack;
      std::string bytes(kSize, 'x');
      // As many bytes are replaced as the version has, so the size stays at kSize. Version "12"
      // gives "12xxx…": two versions differ in content, not in the length of the payload.
      bytes.replace(0, version.size(), version);
      pack.Add({author::HashOf(name), name + ".bytes", engine::PackEntry::Kind::kFile}, bytes,
               author::PackWriter::Squeeze::kNo);
      pack.Write(folder + "/host/" + name);
      // Taken from the finished file, so that size and hashes in the map are those of what the
      // host serves.
      engine::Bundle::Stamp stamp = engine::Bundle::StampOf(folder + "/host/" + name);
      bundles.push_back({name, stamp.hash, stamp.crc,
                         AssetBundleMetadata::GetVersionHash(stamp.hash, stamp.crc), "modules", stamp.size,
                         types, false, stamp.sha256});
    }
    author::PackWriter store;
    store.Add({author::HashOf("map"), AssetBundleMap::FileName, engine::PackEntry::Kind::kFile},
              AssetBundleMap(types, bundles).ToJsonString());
    AddSettings(store);
    store.Write(folder + "/store");
    engine::Resources::Reset();
    // A failure here leaves Publish only; the test that called it goes on.
    ASSERT_TRUE(engine::Resources::Open(folder + "/store"));
    AssetBundleMap::Reset();
  }

  static MirelContentDownloader::DownloadItem& Item(const std::string& name) {
    using namespace MirelContentDownloader;
    return Downloader::Instance()->CreateDownloadItem(
        std::make_unique<AssetBundleDownloadable>(name, std::vector{name}));
  }
  template <class F>
  static bool Until(F done) {
    // Real time, since SetUp has shifted the engine's clock.
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!done() && std::chrono::steady_clock::now() < end) Frames(1);
    // Asks once more, so a condition met in the very last frame still counts. It also means that
    // done is called again after it has held, and must bear that.
    return done();
  }
  static State Download(const std::string& name) {
    MirelContentDownloader::DownloadItem& item = Item(name);
    item.ClearError();
    item.RequestDownload();
    // Complete and Unknown both end the wait. When another state is returned, the 20 seconds ran
    // out first.
    Until([&] { return item.State() == State::Complete || item.State() == State::Unknown; });
    return item.State();
  }

  std::vector<std::string> CachedFiles() const {
    std::vector<std::string> files;
    // With an error code, a cache folder that doesn't exist gives an empty list instead of an
    // exception.
    std::error_code none;
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(engine::Application::Where().cache, none))
      if (file.is_regular_file()) files.push_back(file.path());
    return files;
  }
  // A file that can't be opened reads as an empty string.
  static std::string Read(const std::string& file) {
    std::ostringstream text;
    text << std::ifstream(file, std::ios::binary).rdbuf();
    return text.str();
  }

  std::string folder;
  host::Host host;

 private:
  // The real ones, which say where everything is.
  static void AddSettings(author::PackWriter& store) {
    // From the test program two levels up, then down: /x/bin/tests leads to /x/content/store.
    engine::PackFile real(std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() /
                          "content/store");
    real.Check();
    // Just the generated settings are taken over, so the map in the new store is the one that
    // Publish writes.
    for (const engine::PackEntry& entry : real.Entries())
      if (entry.path.ends_with("_Generated.asset")) store.Add(entry, real.Read(entry));
  }
};
