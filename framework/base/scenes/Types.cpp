/*
 * Registers this folder's concrete components with the engine in a single call; their shared base
 * ScaleBehaviour is not listed, only the two classes derived from it.
 */
#include "engine/core/Type.h"
#include "framework/base/scenes/CameraManager.h"
#include "framework/base/scenes/Layer.h"
#include "framework/base/scenes/ScaleBehaviours.h"

using engine::Types;

TYPES {
  Types::Add<MirelCore::ScriptableRenderPipelineBaseCameraTracker,
             MirelCore::ScriptableRenderPipelineOverlayCameraTracker,
             MirelCore::ScriptableRenderPipelineIgnoreCameraTracker, MirelCore::Layer,
             MirelUtils::BounceScaleBehaviour, MirelUtils::PulseScaleBehaviour,
             MirelUtils::JiggleRotationBehaviour>();
}
