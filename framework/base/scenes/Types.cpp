#include "engine/core/Type.h"
#include "framework/base/scenes/CameraManager.h"
#include "framework/base/scenes/DepthGroup.h"
#include "framework/base/scenes/Gradient.h"
#include "framework/base/scenes/Layer.h"
#include "framework/base/scenes/ScaleBehaviours.h"
#include "framework/base/scenes/SkyGradient.h"

using engine::Types;

TYPES {
  Types::Add<MirelCore::ScriptableRenderPipelineBaseCameraTracker>(
      "MirelCore.ScriptableRenderPipelineBaseCameraTracker");
  Types::Add<MirelCore::ScriptableRenderPipelineOverlayCameraTracker>(
      "MirelCore.ScriptableRenderPipelineOverlayCameraTracker");
  Types::Add<MirelCore::ScriptableRenderPipelineIgnoreCameraTracker>(
      "MirelCore.ScriptableRenderPipelineIgnoreCameraTracker");
  Types::Add<MirelCore::Layer>("MirelCore.Layer");
  Types::Add<MirelUtils::BounceScaleBehaviour>("MirelUtils.BounceScaleBehaviour");
  Types::Add<MirelUtils::PulseScaleBehaviour>("MirelUtils.PulseScaleBehaviour");
  Types::Add<MirelUtils::JiggleRotationBehaviour>("MirelUtils.JiggleRotationBehaviour");
  Types::Add<MirelUtils::DepthGroup>("MirelUtils.DepthGroup");
  Types::Add<MirelUtils::DepthGroupElement>("MirelUtils.DepthGroupElement");
  Types::Add<MirelUtils::Gradient>("MirelUtils.Gradient");
  Types::Add<MirelUtils::SkyGradient>("MirelUtils.SkyGradient");
}
