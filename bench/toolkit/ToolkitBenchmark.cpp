/*
 * Times two things that modules rely on: ticking many behaviours and writing a large save. For the
 * ticks, Open builds a fresh world of masters, and one benchmark drives them through the root
 * while the other walks the static list Root::MasterBehaviours itself. Both do the same work, so
 * the difference is the price of the root. The save prepares its bytes once and then writes them
 * to a temporary folder again and again.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "toolkit/loop/RootBehaviour.h"
#include "toolkit/saves/DataManager.h"

using namespace engine;
using namespace Toolkit;

// --- The update loop: a thousand masters with three parts each, beside the same hooks called plainly

struct Part : SubComponent {
  int ticks = 0;
  void Tick() override { ++ticks; }
};
struct Master : MasterBehaviour {
  Part parts[3];
  int ticks = 0;
  void Init() override {
    // Hands the parts to the master, through whose components TickPlainly reaches them.
    for (Part& part : parts) InitSubComponent(part);
  }
  void Tick() override { ++ticks; }
};
struct Game : RootBehaviour<Game> {};

static void Open() {
  World::Reset();
  SceneObject::Create("game")->Add<Game>();
  for (int i = 0; i < 1000; ++i) SceneObject::Create("master")->Add<Master>();
  // Runs the starts without a frame, so that the masters are set up before the first tick.
  World::RunStarts();
}

static void TickThroughRoot(benchmark::State& state) {
  Open();
  Ref<Game> game = Game::Instance();
  for (auto _ : state) game->_Tick();
  World::Reset();
}
BENCHMARK(TickThroughRoot)->Unit(benchmark::kMicrosecond);

static void TickPlainly(benchmark::State& state) {
  Open();
  for (auto _ : state)
    for (MasterBehaviour* master : Root::MasterBehaviours) {
      // One round is 4000 calls: 1000 masters and their 3000 parts.
      master->Tick();
      for (SubComponent* part : master->components) part->Tick();
    }
  World::Reset();
}
BENCHMARK(TickPlainly)->Unit(benchmark::kMicrosecond);

// --- Saving 1 MiB of what modules save: what stands where

static void WriteGarden(ByteWriter& w) {
  RandomSource random(1);
  // A record takes 4 + 12 + 16 = 32 bytes. Stopping 32 before the end keeps the last one within
  // the buffer: 1 MiB holds 32767 of them this way.
  for (int id = 0; w.bytes.size() < DataManager::bufferSize - 32; ++id) {
    w.Raw<int32_t>(id);
    for (int i = 0; i < 3; ++i) w.Raw(random.Range(-10.0f, 10.0f));
    for (int i = 0; i < 4; ++i) w.Raw<int32_t>(random.Range(0, 4));
  }
}

static void Save(benchmark::State& state) {
  std::string folder = (std::filesystem::temp_directory_path() / "save-benchmark").string();
  ByteWriter garden;
  WriteGarden(garden);
  // The copy of the prepared bytes is part of the time, the making of them is not. Real time is
  // used because waiting for the disk costs no processor time.
  for (auto _ : state)
    if (!DataManager::WriteFile(folder + "/save", [&](ByteWriter& w) { w.bytes = garden.bytes; }))
      state.SkipWithError("not saved");
  std::filesystem::remove_all(folder);
}
BENCHMARK(Save)->Unit(benchmark::kMillisecond)->UseRealTime();
