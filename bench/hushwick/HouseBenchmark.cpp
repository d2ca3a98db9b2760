// The haunted house without drawing: played twice, with and without the part that counts.
#include <benchmark/benchmark.h>

#include <chrono>

#include "tests/modules/Hushwick/play/House.h"

static double SecondsOf(benchmark::State& state, const std::string& script) {
  House play;
  auto start = std::chrono::steady_clock::now();
  std::string log = play.Run(House::kMenu + House::kIn + script);
  if (play.exitCode != 0) state.SkipWithError(log.c_str());
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

static const std::string kToNursery = "press Ghost\nmove DoorToNursery 0.5\nwait 0.2\nlift\nwait 6\n";

// The ghost and somebody who strolls through the room.
static void RoomFrame(benchmark::State& state) {
  for (auto _ : state)
    state.SetIterationTime((SecondsOf(state, kToNursery + "wait 100") - SecondsOf(state, kToNursery)) / 6000);
}
BENCHMARK(RoomFrame)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

// Its scene, who lives there, and the first seconds of his flip-books.
static void OpenedRoom(benchmark::State& state) {
  for (auto _ : state) state.SetIterationTime(SecondsOf(state, kToNursery) - SecondsOf(state, "wait 6.7"));
}
BENCHMARK(OpenedRoom)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);
