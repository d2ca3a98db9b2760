#include "engine/core/Type.h"
#include "framework/base/scenes/CameraManager.h"
#include "framework/base/scenes/DepthGroup.h"
#include "framework/base/scenes/Gradient.h"
#include "framework/base/scenes/Layer.h"
#include "framework/base/scenes/ScaleBehaviours.h"
#include "framework/base/scenes/SkyGradient.h"

using engine::Types;

TYPES {
  Types::Add<MirelCore::ScriptableRenderPipelineBaseCameraTracker,
             MirelCore::ScriptableRenderPipelineOverlayCameraTracker,
             MirelCore::ScriptableRenderPipelineIgnoreCameraTracker, MirelCore::Layer,
             MirelUtils::BounceScaleBehaviour, MirelUtils::PulseScaleBehaviour,
             MirelUtils::JiggleRotationBehaviour, MirelUtils::DepthGroup, MirelUtils::DepthGroupElement,
             MirelUtils::Gradient, MirelUtils::SkyGradient>();
}
