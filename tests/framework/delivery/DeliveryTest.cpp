// Bundles come from a real server, and everything that can go wrong on the way.
#include "tests/framework/delivery/DeliveryTest.h"

#include <arpa/inet.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <csignal>

#include "framework/delivery/bundles/AssetBundleCache.h"
#include "framework/delivery/bundles/AssetBundleReference.h"
#include "framework/delivery/sources/CloudContentDeliveryAdaptor.h"
#include "framework/delivery/sources/DownloadRegionOperation.h"
#include "framework/delivery/sources/HostedAssetBundleHostProvider.h"
#include "framework/delivery/sources/LowDiskSpaceAssetBundleAdaptor.h"

using namespace engine;
using namespace MirelCore;
using MirelContentDownloader::DownloaderAdaptor;
using MirelContentDownloader::DownloadItem;

namespace {

// Downloads bundles from a host in the same process, which is told to be slow, to fail or to send
// damaged data, and checks states, errors, cached files and the requests that were made. A test
// publishes bundles first, adds faults, asks for a download and steps frames until it is settled.
// Reading the host's requests also empties its list, so counts start afresh from there. Hooks that
// a test puts into static members are taken out at its end.
std::string Joined(const std::vector<std::string>& lines) {
  std::string all;
  for (const std::string& line : lines) all += line + "\n";
  return all;
}

// The search goes on one character after each find, so matches may overlap: aa is found twice in
// aaa, at 0 and at 1.
size_t Count(const std::string& text, const std::string& part) {
  size_t count = 0;
  for (size_t at = 0; (at = text.find(part, at)) != std::string::npos; ++at) ++count;
  return count;
}

// Takes connections, and never answers.
struct MuteServer {
  // The port is left at 0, so the system picks a free one, and getsockname reads it back for the
  // address. Since accept isn't called, a client gets its connection from the system's queue and
  // then waits for an answer in vain.
  MuteServer() : listener(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in name{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof(name);
    bind(listener, reinterpret_cast<sockaddr*>(&name), size);
    getsockname(listener, reinterpret_cast<sockaddr*>(&name), &size);
    listen(listener, 8);
    address = "http://127.0.0.1:" + std::to_string(ntohs(name.sin_port));
  }
  ~MuteServer() { close(listener); }
  int listener;
  std::string address;
};

TEST_F(DeliveryTest, OneThatFailsHoldsUpNobody) {
  Publish({"one", "two", "three"});
  // The fault holds for one request, so the later download of the same bundle succeeds.
  host.Add(host::Fault::Parse("one=503x1"));
  host.Add({.address = "two", .seconds = 0.4f});
  DownloadItem &one = Item("one"), &two = Item("two"), &three = Item("three");
  for (DownloadItem* item : {&one, &two, &three}) item->RequestDownload();
  int frames = 0;
  float progress = 0;
  EXPECT_TRUE(Until([&] {
    ++frames;
    // Progress counts while the bundle is still loading; a finished one would otherwise meet the
    // check below without having shown anything on the way.
    progress = std::max(progress, two.State() == State::Downloading ? two.DownloadProgress() : 0);
    return three.State() == State::Complete;
  }));
  EXPECT_GT(frames, 10);
  EXPECT_GT(progress, 0.5f);
  // The slow one was asked for before the third, and is complete by the time the third is.
  EXPECT_EQ(two.State(), State::Complete);
  EXPECT_EQ(one.State(), State::Unknown);
  EXPECT_EQ(one.Error(), Error::UnknownError);
  EXPECT_EQ(Download("one"), State::Complete);
  EXPECT_EQ(Count(Joined(host.TakeRequests()), "/config/hab"), 1) << "they share the look-up of the host";
}

TEST_F(DeliveryTest, KeepsOnlyWhatIsWholeAndRight) {
  Publish({"toy"});
  // A write beyond the limit on file sizes raises this signal, which would end the test program.
  // Ignored, it lets the write fail with an error, much as on a full disk.
  std::signal(SIGXFSZ, SIG_IGN);
  for (const char* fault : {"toy=cut70x1", "toy=wrongx1", "toy=404x1", "no room"}) {
    rlimit before{}, small{};
    getrlimit(RLIMIT_FSIZE, &before);
    // Half a bundle fits. The hard limit stays as it was, because an ordinary process couldn't
    // raise it again.
    small = {kSize / 2, before.rlim_max};
    if (std::string(fault) == "no room")
      setrlimit(RLIMIT_FSIZE, &small);
    else
      host.Add(host::Fault::Parse(fault));
    EXPECT_EQ(Download("toy"), State::Unknown) << fault;
    EXPECT_EQ(Item("toy").Error(), Error::UnknownError) << fault;
    // A failed download mustn't leave a part of the file behind, which could later be taken for
    // the whole.
    EXPECT_EQ(Joined(CachedFiles()), "") << fault;
    // Has to come before the second attempt, which needs the full size.
    setrlimit(RLIMIT_FSIZE, &before);

    EXPECT_EQ(Download("toy"), State::Complete) << fault;
    ASSERT_EQ(CachedFiles().size(), 1) << fault;
    EXPECT_EQ(Read(CachedFiles()[0]), Read(folder + "/host/toy")) << fault;
    // The bundle is cancelled, released and removed from the cache, so that the next fault meets
    // an empty one and a download really takes place.
    Item("toy").CancelDownload(true);
    Item("toy").Downloadable().Release();
    AssetBundleCache::Remove("toy");
    Frames(3);
  }
}

TEST_F(DeliveryTest, ANewerVersionTakesThePlaceOfTheOld) {
  Publish({"toy"});
  ASSERT_EQ(Download("toy"), State::Complete);
  std::string old = CachedFiles().at(0);
  // Gives the old version up before the new one is published, so that nothing holds on to its
  // file.
  Item("toy").CancelDownload(true);
  Item("toy").Downloadable().Release();
  Frames(3);
  Publish({"toy"}, "2");
  // The old file is still there, but it doesn't count as cached once the map names another
  // version.
  EXPECT_FALSE(AssetBundleCache::IsAssetBundleCached("toy"));
  ASSERT_EQ(Download("toy"), State::Complete);
  // The two versions have different file names, so a single file means that the old one was
  // cleared away.
  ASSERT_EQ(CachedFiles().size(), 1);
  EXPECT_NE(CachedFiles()[0], old);
  EXPECT_EQ(Read(CachedFiles()[0]), Read(folder + "/host/toy"));
}

TEST_F(DeliveryTest, OpensFromTheCacheAndMendsIt) {
  Publish({"toy", "other"});
  ASSERT_EQ(Download("toy"), State::Complete);
  // True when the bundle opens and the asset can be loaded from it, which is more than the end of
  // the request would prove.
  auto open = [] {
    AssetBundleLoaderRequest request("toy");
    EXPECT_TRUE(Until([&] { return request.IsDone(); }));
    EXPECT_EQ(request.Error(), "");
    return request.AssetBundle() && request.AssetBundle()->Load<TextAsset>("toy");
  };
  // Forgets the requests of the first download, so that the next check sees those of opening
  // alone.
  host.TakeRequests();
  EXPECT_TRUE(open());
  EXPECT_EQ(Joined(host.TakeRequests()), "") << "it is there already";
  Frames(3);
  const std::string cached = CachedFiles().at(0);
  // Three kinds of damage: changed bytes in the middle, a whole bundle that belongs to another
  // name, and a folder in place of the file. In each case opening has to notice, fetch the bundle
  // once and put the right file back.
  const std::function<void()> kinds[] = {
      [&] {
        // Opened for reading and writing, the file isn't cut off: six bytes change and the size
        // stays the same, so a check of the size wouldn't notice.
        std::fstream file(cached, std::ios::in | std::ios::out | std::ios::binary);
        file.seekp(kSize / 2);
        file << "damage";
      },
      [&] {
        std::filesystem::copy_file(folder + "/host/other", cached,
                                   std::filesystem::copy_options::overwrite_existing);
      },
      [&] {
        std::filesystem::remove(cached);
        // With something inside it the folder can't be removed like a file; its contents have to
        // go first.
        std::filesystem::create_directories(cached + "/folder");
      }};
  for (const auto& damage : kinds) {
    damage();
    EXPECT_TRUE(open());
    EXPECT_EQ(Count(Joined(host.TakeRequests()), "/modules/toy"), 1);
    EXPECT_EQ(Read(cached), Read(folder + "/host/toy"));
    Frames(3);
  }
}

TEST_F(DeliveryTest, OpeningWaitsForADownloadThatIsUnderWay) {
  Publish({"toy"});
  host.Add({.address = "toy", .seconds = 0.2f});
  DownloadItem& toy = Item("toy");
  toy.RequestDownload();
  // Waits until some data has come, so that opening meets a download in progress.
  EXPECT_TRUE(Until([&] { return toy.DownloadProgress() > 0; }));
  AssetBundleLoaderRequest opening("toy");
  EXPECT_TRUE(Until([&] { return opening.IsDone() && toy.State() == State::Complete; }));
  EXPECT_TRUE(opening.AssetBundle()) << opening.Error();
  // A single request has served both the download and the opening.
  EXPECT_EQ(Count(Joined(host.TakeRequests()), "/modules/toy"), 1);
}

TEST_F(DeliveryTest, NoNameLeadsOutOfTheCache) {
  Publish({"toy"});
  std::ofstream(folder + "/data/precious") << "mine";
  for (const char* name : {"../toy", "..", "../../precious", "a/b", "a\\b", ".hidden", "/toy"}) {
    AssetBundleMetadata bundle = *AssetBundleMap::Instance().GetAssetBundleMetadata("toy");
    // The rest of the entry is valid, so the name alone must be the reason for the refusal. It has
    // to come before a request is sent or a path in the cache is touched.
    bundle.Name = name;
    AssetBundleMap map({Type::HostedAssetBundle}, {bundle});
    auto adaptor = map.CreateAdaptor(name, true);
    EXPECT_TRUE(Until([&] { return adaptor->IsDone(); })) << name;
    EXPECT_NE(adaptor->Error(), "") << name;
    // Removing goes through the same names, and mustn't reach the file outside the cache either.
    AssetBundleCache::Remove(name);
  }
  EXPECT_EQ(Joined(CachedFiles()), "");
  EXPECT_EQ(Read(folder + "/data/precious"), "mine");
  EXPECT_EQ(Count(Joined(host.TakeRequests()), "/modules/"), 0);
}

TEST_F(DeliveryTest, SaysWhyItCantDownload) {
  Publish({"toy"});
  static bool wifiOnly;
  DownloaderAdaptor::DownloadViaWiFiOnly = [] { return wifiOnly; };
  // 200 << 20 is 209715200 bytes, or 200 MB: the 100M of the last case lies below it and 10G
  // above.
  LowDiskSpaceAssetBundleAdaptor::IsDiskSpaceLow = [] { return Device::FreeBytes() < 200 << 20; };
  struct Case {
    const char *network, *disk;
    bool wifiOnly;
    Error before, during;
  } cases[] = {
      {"none", "10G", false, Error::NoInternet, Error::LostInternet},
      {"none", "10G", true, Error::NoWifi, Error::LostWifi},
      {"carrier", "10G", true, Error::NoWifi, Error::LostWifi},
      {"lan", "100M", false, Error::InsufficientDiskSpace, Error::RunOutOfDiskSpace},
  };
  DownloadItem& toy = Item("toy");
  // Each case is tried twice: with the obstacle there from the start, and with one that appears in
  // the middle of a download. The two are told apart by their errors, for instance NoWifi and
  // LostWifi.
  for (const Case& c : cases) {
    SCOPED_TRACE(std::string(c.network) + " " + c.disk);
    wifiOnly = c.wifiOnly;
    Device::Set("network", c.network);
    Device::Set("disk", c.disk);
    EXPECT_EQ(Download("toy"), State::Unknown);
    EXPECT_EQ(toy.Error(), c.before);

    Device::Set("network", "lan");
    Device::Set("disk", "10G");
    toy.ClearError();
    // The download is slowed down to leave time for the change of network or disk, and cut off so
    // that it can't finish in spite of it.
    host.Add({.address = "toy", .seconds = 0.5f, .times = 1});
    host.Add(host::Fault::Parse("toy=cut50x1"));
    toy.RequestDownload();
    // Some data has to be there first, or the error would be one of those from before the start.
    EXPECT_TRUE(Until([&] { return toy.DownloadProgress() > 0.1f; }));
    Device::Set("network", c.network);
    Device::Set("disk", c.disk);
    EXPECT_TRUE(Until([&] { return toy.Error() != Error::None; }));
    EXPECT_EQ(toy.Error(), c.during);

    // A lost connection goes on by itself; who freed the disk asks again.
    Device::Set("network", "lan");
    Device::Set("disk", "10G");
    if (c.during == Error::RunOutOfDiskSpace) toy.RequestDownload();
    EXPECT_TRUE(Until([&] { return toy.State() == State::Complete; }));
    toy.CancelDownload(true);
    toy.Downloadable().Release();
    AssetBundleCache::Remove("toy");
    // A fault that wasn't used up would strike in the next case.
    host.ClearFaults();
    Frames(3);
  }
  DownloaderAdaptor::DownloadViaWiFiOnly = {};
  LowDiskSpaceAssetBundleAdaptor::IsDiskSpaceLow = {};
}

TEST_F(DeliveryTest, TheDefaultHostServesWhenNobodyNamesOne) {
  using Provider = HostedAssetBundleHostProvider;
  Provider::CollectAppInfo = [](Provider::AppInfo& info) {
    info = {{"AppVersion", "3"}, {"ProductLine", "toys"}};
  };
  // The two slashes at the end of the address become one, and values that the app didn't supply
  // stay in the query as empty ones.
  EXPECT_EQ(Provider::GetRequestUrl("https://config//"),
            "https://config/config/hab?appVersion=3&locale=&platform=&bundleId=&productLine=toys");
  EXPECT_EQ(Provider::GetRequestUrl(""), "");
  Provider::CollectAppInfo = {};
  Publish({"toy", "other"});
  // The look-up of the host gets a broken answer, so the download has to fall back on the default
  // host.
  host.Add(host::Fault::Parse("/config/hab=cut50"));
  EXPECT_EQ(Download("toy"), State::Complete);
  EXPECT_NE(Logged().find("PlexaWebRequest for url https://bundles.example.com/modules/toy"),
            std::string::npos);

  // Each of these frames lasts a second.
  Frames(20, 1);  // the look-up is forgotten after 15 seconds; the next one gets no answer
  MuteServer mute;
  WebRequest::SetStandIn(mute.address);
  Item("other").RequestDownload();
  // After 28 seconds the look-up is still being waited for and no bundle has been asked for. Five
  // seconds later, at 33, it has been given up and the default host is tried.
  Frames(28, 1);
  EXPECT_EQ(Logged().find("PlexaWebRequest"), std::string::npos);
  Frames(5, 1);
  EXPECT_NE(Logged().find("PlexaWebRequest for url https://bundles.example.com/modules/other"),
            std::string::npos);
  // The silent server won't ever answer, so the download is ended by hand.
  Item("other").CancelDownload(false);
}

TEST_F(DeliveryTest, TheRegionLookUpAsksOnlyWhenItMust) {
  Publish({});
  using Region = DownloadRegion::DownloadRegionOperation;
  using Result = Region::DownloadRegion;
  static std::string deviceCode;
  Region::GetDeviceRegionCodeFunc = [] { return deviceCode; };
  // A device code of HK settles the matter without a request. In small letters it isn't
  // recognised, so the country from the service decides, and MO is restricted there. An empty
  // country counts as not restricted, while a failed or broken answer leaves the result unknown.
  struct Case {
    const char *code, *country, *fault;
    Result result;
    size_t asked;
  } cases[] = {
      {"HK", "DE", "", Result::Restricted, 0},    {"hk", "DE", "", Result::NotRestricted, 1},
      {"", "MO", "", Result::Restricted, 1},      {"", "", "", Result::NotRestricted, 1},
      {"", "DE", "json=500", Result::Unknown, 1}, {"", "DE", "json=cut50", Result::Unknown, 1},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(std::string(c.code) + " " + c.country + " " + c.fault);
    // A host of its own for each case, so that the number of requests starts at zero.
    host::Host there;
    host::AddDelivery(there, {"", c.country});
    there.Start();
    if (*c.fault) there.Add(host::Fault::Parse(c.fault));
    WebRequest::SetStandIn(there.Address());
    deviceCode = c.code;
    int told = 0;
    auto region = Region::Start(AssetBundleLoader::Instance().Get(), 0, [&told](Region&) { ++told; });
    EXPECT_TRUE(Until([&] { return !region->KeepWaiting(); }));
    EXPECT_EQ(region->Result(), c.result);
    // The callback has to come once, also when the result was known without a request.
    EXPECT_EQ(told, 1);
    EXPECT_EQ(there.TakeRequests().size(), c.asked);
  }
  Region::GetDeviceRegionCodeFunc = {};
}

TEST_F(DeliveryTest, AddressesHaveOneSlashBetweenTheirParts) {
  std::string service = CloudContentDeliveryHostProvider::GetRequestUrl("toys", "7");
  // A slash at the end of one part and one at the start of the next become one, and empty parts
  // are passed over. The service's address ends in a query, yet the path after it begins with a
  // slash as well.
  auto combine = &CloudContentDeliveryAdaptor::CombineUrl;
  EXPECT_TRUE(combine({service, "a/b", "c"}).ends_with("/buckets/7/entry_by_path/content/?path=/a/b/c"));
  EXPECT_TRUE(combine({service, "", "c"}).ends_with("?path=/c"));
  EXPECT_EQ(combine({"https://host/", "/a/", "c"}), "https://host/a/c");
  EXPECT_EQ(CloudContentDeliveryHostProvider::GetRequestUrl("toys", ""), "");
}

TEST_F(DeliveryTest, TheMapChoosesTheDelivery) {
  // Where several deliveries are possible, files that came with the app go before the hosted ones.
  // PlayAssetDelivery is chosen over the host if the bundle is there from installation; otherwise
  // the host gets it.
  struct Case {
    std::set<Type> types;
    bool installTime;
    Type chosen;
  } cases[] = {
      {{Type::StreamingAssets, Type::HostedAssetBundle}, false, Type::StreamingAssets},
      {{Type::PlayAssetDelivery, Type::HostedAssetBundle}, true, Type::PlayAssetDelivery},
      {{Type::PlayAssetDelivery, Type::HostedAssetBundle}, false, Type::HostedAssetBundle},
      {{Type::OnDemandResources}, false, Type::OnDemandResources},
  };
  for (const Case& c : cases) {
    AssetBundleMap map({}, {{"toy", {}, 0, {}, "", 0, c.types, c.installTime}});
    auto adaptor = map.CreateAdaptor("toy", false);
    EXPECT_EQ(adaptor->AdaptorType(), c.chosen);
    // An adaptor that can't deliver still has to finish, with an error, or whoever waits for it
    // would be stuck.
    EXPECT_TRUE(Until([&] { return adaptor->IsDone(); }));
    EXPECT_NE(adaptor->Error(), "") << "nothing can deliver it here";
  }
}

}  // namespace
