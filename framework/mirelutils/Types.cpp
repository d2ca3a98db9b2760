/*
 * Registers the scale and rotation behaviours, depth groups, object pool, gradients and shake
 * detector with the engine's type list.
 */
#include "engine/core/Type.h"
#include "framework/mirelutils/DepthGroup.h"
#include "framework/mirelutils/GameObjectPool.h"
#include "framework/mirelutils/Gradient.h"
#include "framework/mirelutils/ScaleBehaviours.h"
#include "framework/mirelutils/ShakeDetector.h"
#include "framework/mirelutils/SkyGradient.h"

using engine::Types;

// The text is the qualified class name with a dot for the colons. A group and its elements, or a
// pool and its pooled object, are separate types and need a line each, even where they share a
// header.
TYPES {
  Types::Add<MirelUtils::BounceScaleBehaviour>("MirelUtils.BounceScaleBehaviour");
  Types::Add<MirelUtils::PulseScaleBehaviour>("MirelUtils.PulseScaleBehaviour");
  Types::Add<MirelUtils::JiggleRotationBehaviour>("MirelUtils.JiggleRotationBehaviour");
  Types::Add<MirelUtils::DepthGroup>("MirelUtils.DepthGroup");
  Types::Add<MirelUtils::DepthGroupElement>("MirelUtils.DepthGroupElement");
  Types::Add<MirelUtils::GameObjectPool>("MirelUtils.GameObjectPool");
  Types::Add<MirelUtils::SimplePooledObject>("MirelUtils.SimplePooledObject");
  Types::Add<MirelUtils::Gradient>("MirelUtils.Gradient");
  Types::Add<MirelUtils::SkyGradient>("MirelUtils.SkyGradient");
  Types::Add<MirelUtils::ShakeDetector>("MirelUtils.ShakeDetector");
}
