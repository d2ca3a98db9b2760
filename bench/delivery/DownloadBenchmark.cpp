// What it costs to download a bundle of 300 MB: beside the same by the curl command, and to the frames
// meanwhile.
#include <benchmark/benchmark.h>
#include <httplib.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <unistd.h>
#include <zlib.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "engine/core/Sha256.h"
#include "engine/device/Application.h"
#include "engine/net/WebRequest.h"
#include "engine/scene/Frame.h"
#include "framework/delivery/bundles/AssetBundleCache.h"
#include "framework/delivery/bundles/AssetBundleMap.h"
#include "tools/host/Host.h"

using namespace engine;
using MirelCore::AssetBundleCache;
using Clock = std::chrono::steady_clock;

namespace {

constexpr size_t kSize = 300 << 20;

// In a process of its own: what it needs doesn't count.
struct Server {
  std::string folder;
  // Goes through the pipe as raw bytes, so it holds arrays and no pointers, which would mean
  // nothing in the other process. A SHA-256 takes 64 hex digits and the closing zero, hence 65.
  struct Hello {
    char address[64];
    uint32_t crc;
    char sha256[65];
  } hello{};

  Server() {
    std::string name = (std::filesystem::temp_directory_path() / "download-XXXXXX").string();
    // mkdtemp writes the final name over the Xs, so it needs a buffer of our own to change.
    folder = mkdtemp(name.data());
    int ends[2];
    if (pipe(ends) != 0) std::abort();
    if (fork() == 0) Serve(ends[1]);
    // Waits until the other process has made the bytes, started the host and worked out both
    // checksums. None of that falls into a measured round.
    if (read(ends[0], &hello, sizeof(hello)) != sizeof(hello)) std::abort();
    Application::SetFolders(folder + "/data", folder);
  }
  // Runs in the measuring process alone, since the forked one doesn't leave Serve.
  ~Server() { std::filesystem::remove_all(folder); }

 private:
  [[noreturn]] void Serve(int answer) {
    // Ends this process along with its parent; otherwise the endless pause below would outlive the
    // benchmark.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    std::string bytes(kSize, '\0');
    // Keeps the low byte of i * i / 128: 16 gives 2, 100 gives 78. The product of the largest i
    // still fits 64 bits.
    for (size_t i = 0; i < kSize; ++i) bytes[i] = static_cast<char>(i * i >> 7);
    host::Host host;
    host.Get("/large", [&](const httplib::Request&, httplib::Response& response) {
      response.set_content_provider(kSize, "application/octet-stream",
                                    [&](size_t at, size_t length, httplib::DataSink& sink) {
                                      // Sends at most 1 MB a call; the library asks again from the
                                      // next offset.
                                      return sink.write(bytes.data() + at, std::min<size_t>(length, 1 << 20));
                                    });
    });
    host.Start();
    std::snprintf(hello.address, sizeof(hello.address), "%s/large", host.Address().c_str());
    hello.crc = static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), kSize));
    std::snprintf(hello.sha256, sizeof(hello.sha256), "%s", Sha256::Of(bytes).c_str());
    if (write(answer, &hello, sizeof(hello)) != sizeof(hello)) std::abort();
    // Staying here also keeps bytes and host alive, which the handler uses by reference.
    for (;;) pause();
  }
};

Server& TheServer() {
  static Server server;
  return server;
}

// The peak so far in MB, as Linux counts ru_maxrss in KB. It never falls, so a difference of two
// calls tells how far the peak rose between them.
long Memory() {
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  return usage.ru_maxrss / 1024;
}

void Curl(benchmark::State& state) {
  std::string command =
      "curl --silent --noproxy '*' --output '" + TheServer().folder + "/copy' " + TheServer().hello.address;
  for (auto _ : state)
    if (std::system(command.c_str()) != 0) state.SkipWithError("curl failed");
  state.SetBytesProcessed(static_cast<int64_t>(kSize) * state.iterations());
}

void Download(benchmark::State& state) {
  Server& server = TheServer();
  // Keeps a proxy out of the way, as --noproxy does for curl, so that both take the same road.
  setenv("no_proxy", "*", 1);
  MirelCore::AssetBundleMetadata bundle;
  bundle.Name = "large";
  bundle.Crc = server.hello.crc;
  bundle.VersionHash = Hash128{{1}};
  bundle.Size = kSize;
  bundle.Sha256 = server.hello.sha256;
  long before = Memory();
  double longest = 0;
  for (auto _ : state) {
    // Each round asks for the same name and hash, so a bundle kept from the round before could
    // spare it the download.
    AssetBundleCache::Clear();
    auto request = AssetBundleCache::Fetch(bundle, server.hello.address);
    while (request->KeepWaiting()) {
      // Times a frame together with the progress query, but not the sleep after it. The longest is
      // taken over all the rounds.
      auto start = Clock::now();
      Frame::Run(kFixedFrame);
      benchmark::DoNotOptimize(request->Progress());
      longest = std::max(longest, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    if (!request->Succeeded()) state.SkipWithError(request->Error().c_str());
  }
  state.SetBytesProcessed(static_cast<int64_t>(kSize) * state.iterations());
  state.counters["longest_frame_ms"] = longest;
  state.counters["more_memory_MB"] = static_cast<double>(Memory() - before);
}

// Real time, because the work is partly done elsewhere: curl is a process of its own, and the loop
// in Download mostly sleeps. CPU time would miss that.
BENCHMARK(Curl)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(Download)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
