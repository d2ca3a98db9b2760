/*
 * Registers the three camera trackers, for base, overlay and ignored cameras, under their C++
 * names with a dot in place of the colons.
 */
#include "engine/core/Type.h"
#include "framework/mirelcore/cameras/CameraManager.h"

using engine::Types;

TYPES {
  Types::Add<MirelCore::ScriptableRenderPipelineBaseCameraTracker>(
      "MirelCore.ScriptableRenderPipelineBaseCameraTracker");
  Types::Add<MirelCore::ScriptableRenderPipelineOverlayCameraTracker>(
      "MirelCore.ScriptableRenderPipelineOverlayCameraTracker");
  Types::Add<MirelCore::ScriptableRenderPipelineIgnoreCameraTracker>(
      "MirelCore.ScriptableRenderPipelineIgnoreCameraTracker");
}
