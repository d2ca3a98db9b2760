#include "engine/core/Type.h"
#include "framework/debug/windows/FrameRateStatsWindow.h"
#include "framework/debug/windows/Graph.h"
#include "framework/debug/windows/MemoryStatsWindow.h"

using engine::Types;

TYPES {
  using namespace MirelDebug;
  Types::Add<FrameRateStatsWindow>("MirelDebug.FrameRateStatsWindow");
  Types::Add<FramesPerSecond>("MirelDebug.FramesPerSecond");
  Types::Add<Graph>("MirelDebug.Graph");
  Types::Add<LowDiskSpaceWindow>("MirelDebug.LowDiskSpaceWindow");
  Types::Add<MemoryStatsWindow>("MirelDebug.MemoryStatsWindow");
  Types::Add<MirelRuntimeInspectorDevUI>("MirelRuntimeInspectorBinding.MirelRuntimeInspectorDevUI");
}
