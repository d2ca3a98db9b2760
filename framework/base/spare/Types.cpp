#include "engine/core/Type.h"
#include "framework/base/spare/DepthGroup.h"
#include "framework/base/spare/GameObjectPool.h"
#include "framework/base/spare/Gradient.h"
#include "framework/base/spare/PathBody.h"
#include "framework/base/spare/ShakeDetector.h"
#include "framework/base/spare/SkyGradient.h"
#include "framework/base/spare/SplinePathFlattener.h"

using engine::Types;

TYPES {
  Types::Add<MirelPaths::PathBody, MirelPaths::PathBodyTangent, MirelPaths::SplinePathFlattener>();
  Types::Add<MirelUtils::GameObjectPool, MirelUtils::SimplePooledObject, MirelUtils::ShakeDetector>();
  Types::Add<MirelUtils::DepthGroup, MirelUtils::DepthGroupElement, MirelUtils::Gradient,
             MirelUtils::SkyGradient>();
}
