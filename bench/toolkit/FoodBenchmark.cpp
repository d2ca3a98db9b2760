/*
 * Times how long it takes to cut the melon's mesh in two, once in each of two directions, with the
 * mesh loaded before the timing starts.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Type.h"
#include "toolkit/food/FoodMesh.h"
#include "toolkit/food/MeshCutter.h"
#include "tools/author/ReadAsset.h"

using namespace engine;
using namespace Toolkit;

// --- Cuts through the melon, which has the most inside; run it from the project's folder

static Ref<FoodMesh> Melon() {
  // Loaded at the first call and then shared by both directions. The Ref is deliberately not
  // freed, so no destructor runs for it at exit.
  static Ref<FoodMesh>& melon = *new Ref<FoodMesh>;
  if (melon) return melon;
  Types::AddFolders();
  melon = author::ReadAsset("content/foods", "Melon.asset").As<FoodMesh>();
  melon->MakeNow();
  return melon;
}

static void Cut(benchmark::State& state, const Vector3& way) {
  Ref<FoodMesh> melon = Melon();
  MeshCutter cutter;
  // Both lists live outside the loop and are handed to each cut again.
  MeshLists above, below;
  for (auto _ : state) cutter.Cut(*melon, way, 0, CutLook::OfFood(melon->Whole(), way), above, below);
}
BENCHMARK_CAPTURE(Cut, across, Vector3(1, 0.1f, 0))->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Cut, along, Vector3(0.1f, 1, 0))->Unit(benchmark::kMillisecond);
