/*
 * Shows heap figures and offers two tests: releasing unused resources, and holding textures on
 * purpose. DrawContent takes one snapshot per pass, so its rows agree with each other. The release
 * runs as a routine, and m_UnloadingOp is both what it waits for and the mark that it is under
 * way.
 */
#include "framework/debug/windows/MemoryStatsWindow.h"

#include <malloc.h>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/debug/overlay/DebugUtils.h"

using namespace engine;

namespace MirelDebug {

namespace {

// Bytes. There is one heap: nothing is kept by a runtime of its own.
struct Profiler {
  int64_t allocated = 0, reserved = 0, unreserved = 0, usedHeap = 0;
  static Profiler Now() {
    struct mallinfo2 heap = mallinfo2();
    auto bytes = [](size_t size) { return static_cast<int64_t>(size); };
    // Blocks mapped on their own are not part of the arena, so they are added. With an arena of
    // 100, 70 of it in use, and 50 mapped, this gives 120 allocated, 150 reserved, 30 unreserved
    // and 70 used heap.
    return {bytes(heap.uordblks + heap.hblkhd), bytes(heap.arena + heap.hblkhd), bytes(heap.fordblks),
            bytes(heap.uordblks)};
  }
};

void DrawStat(const std::string& label, int64_t numBytes) {
  Gui::BeginHorizontal();
  Gui::Label(label, {.width = 120});
  Gui::Label(DebugUtils::ByteFormat(numBytes));
  Gui::EndHorizontal();
}

}  // namespace

void MemoryStatsWindow::DrawContent() {
  Profiler now = Profiler::Now();
  DrawStat("Total Allocated", now.allocated);
  DrawStat("Total Reserved", now.reserved);
  DrawStat("Total Unreserved", now.unreserved);
  DrawStat("Used Heap Size", now.usedHeap);
  DrawStat("Mono Heap Size", 0);
  DrawStat("Mono Used Size", 0);
  // Only this button is disabled during a release; the old value comes back for those below.
  const bool enabled = std::exchange(Gui::enabled, Gui::enabled && !m_UnloadingOp);
  if (Gui::Button("UnloadUnusedAssets")) StartRoutine(UnloadUnusedAssets());
  Gui::enabled = enabled;
  DrawTestMemory();
}

void MemoryStatsWindow::DrawTestMemory() {
  constexpr int kSide = 1024;
  Gui::BeginVertical(&Gui::Skin().box);
  // Counts one byte a pixel: three textures show as 3,145,728 bytes.
  DrawStat("Test Memory (approx)", static_cast<int64_t>(m_MemoryTestBuffer.size()) * kSide * kSide);
  Gui::BeginHorizontal();
  if (Gui::Button("Allocate")) m_MemoryTestBuffer.push_back(MakeAsset<Texture>(kSide, kSide));
  if (Gui::Button("Release")) m_MemoryTestBuffer.clear();
  Gui::EndHorizontal();
  Gui::EndVertical();
}

Routine MemoryStatsWindow::UnloadUnusedAssets() {
  Log::Info(Format("UnloadUnusedAssets: start: {0}", DebugUtils::ByteFormat(Profiler::Now().allocated)));
  m_UnloadingOp = Resources::ReleaseUnused();
  co_await m_UnloadingOp;
  // Clearing it makes the button usable again.
  m_UnloadingOp = nullptr;
  Log::Info(Format("UnloadUnusedAssets: complete: {0}", DebugUtils::ByteFormat(Profiler::Now().allocated)));
}

}  // namespace MirelDebug
