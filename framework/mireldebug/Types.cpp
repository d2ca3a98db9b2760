/*
 * Registers the types of the debug windows and graphs by name. All but one name begin with
 * "MirelDebug"; the inspector's begins with "MirelRuntimeInspectorBinding", so it can't be derived
 * from the namespace used here.
 */
#include "engine/core/Type.h"
#include "framework/mireldebug/FrameRateStatsWindow.h"
#include "framework/mireldebug/Graph.h"
#include "framework/mireldebug/MemoryStatsWindow.h"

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
