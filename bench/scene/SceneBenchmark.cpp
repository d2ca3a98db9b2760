// What objects, copies and routines cost, each beside the least that the same work can cost.
#include <benchmark/benchmark.h>

#include "engine/core/Fields.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"

using namespace engine;

namespace {

constexpr int kObjects = 10000, kRoutines = 10000;

// Its hook does next to nothing, so that a frame's time shows the cost of reaching it. The target
// gives copies a reference to carry over.
struct Mover : Component {
  void Fields(FieldVisitor& f) override { f("speed", speed), f("target", target); }
  void OnFrame() override { way += speed; }
  float speed = 1, way = 0;
  Ref<SceneObject> target;
};

// Has no frame hook.
struct Label : Component {
  void Fields(FieldVisitor& f) override { f("text", text), f("size", size); }
  std::string text = "label";
  int size = 3;
};

// Half of the objects have something to do in a frame.
std::vector<Mover*> Fill() {
  World::Reset();
  std::vector<Mover*> movers;
  for (int i = 0; i < kObjects; ++i) {
    auto object = SceneObject::Create("object");
    object->Add<Label>();
    // Every second object gets a Mover, 5000 in all. The plain pointers hold until World::Reset,
    // so callers reset after their loop.
    if (i % 2) movers.push_back(object->Add<Mover>().Get());
  }
  // Two frames go by before the timing, so that what new objects need at first is not measured.
  Frame::Run(kFixedFrame, 2);
  return movers;
}

void FrameOver10000Objects(benchmark::State& state) {
  Fill();
  for (auto _ : state) Frame::Run(kFixedFrame);
  World::Reset();
}
BENCHMARK(FrameOver10000Objects);

// The floor for the benchmark above: the same 5000 hooks, still called virtually through
// Component, without the frame around them.
void PlainCallsOfTheSameHooks(benchmark::State& state) {
  std::vector<Mover*> movers = Fill();
  for (auto _ : state)
    for (Component* mover : movers) mover->OnFrame();
  World::Reset();
}
BENCHMARK(PlainCallsOfTheSameHooks);

// 20 objects with two components each, in a row of four deep branches.
Ref<SceneObject> MakeByHand() {
  auto root = SceneObject::Create("root");
  SceneObject* parent = root.Get();
  for (int i = 0; i < 20; ++i) {
    SceneObject* object = i == 0 ? root.Get() : SceneObject::Create("part", parent).Get();
    object->Add<Label>()->text = "label";
    object->Add<Mover>()->target = root;
    // After every fifth object the next one hangs on the root again: 1 to 5 form a chain, then 6
    // to 10, 11 to 15 and 16 to 19.
    parent = i % 5 == 0 ? root.Get() : object;
  }
  return root;
}

void CopyOf20Objects(benchmark::State& state) {
  World::Reset();
  auto original = MakeByHand();
  // The original sleeps, so its own hooks stay out of the way. Each copy is woken in the loop,
  // since the objects made by hand are awake from the start.
  original->SetActive(false);
  Frame::Run(kFixedFrame);
  for (auto _ : state) {
    auto copy = Instantiate(original);
    copy->SetActive(true);
    // Destroyed at once rather than at a frame's end, as no frame runs here and the copies would
    // pile up.
    DestroyNow(copy);
  }
  World::Reset();
}
BENCHMARK(CopyOf20Objects);

void TheSame20ObjectsByHand(benchmark::State& state) {
  World::Reset();
  for (auto _ : state) DestroyNow(MakeByHand());
  World::Reset();
}
BENCHMARK(TheSame20ObjectsByHand);

// A million seconds are more than 11 days, so no routine wakes while the benchmark runs.
Routine WaitLong() { co_await Seconds(1e6f); }

void FrameWith10000WaitingRoutines(benchmark::State& state) {
  World::Reset();
  // A Label has no frame hook, which leaves the waiting routines as the frame's main work.
  auto host = SceneObject::Create("host")->Add<Label>();
  for (int i = 0; i < kRoutines; ++i) host->StartRoutine(WaitLong());
  for (auto _ : state) Frame::Run(kFixedFrame);
  World::Reset();
}
BENCHMARK(FrameWith10000WaitingRoutines);

}  // namespace
