/*
 * Registers the components of these windows and one configuration type from the reports with the
 * engine's type list; one of them is given its full name explicitly.
 */
#include "engine/core/Type.h"
#include "framework/debug/reports/BacktraceClientFactory.h"
#include "framework/debug/windows/FrameRateStatsWindow.h"
#include "framework/debug/windows/Graph.h"
#include "framework/debug/windows/MemoryStatsWindow.h"

using engine::Types;

namespace MirelDebug {

TYPES {
  Types::Add<FrameRateStatsWindow, FramesPerSecond, Graph, LowDiskSpaceWindow, MemoryStatsWindow>();
  Types::Add<MirelRuntimeInspectorDevUI>("MirelRuntimeInspectorBinding.MirelRuntimeInspectorDevUI");
  Types::Add<MirelBacktrace::MirelBacktraceConfig>();
}

}  // namespace MirelDebug
