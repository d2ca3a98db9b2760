// Complete, but the kitchen has no place for them yet.
#include "engine/core/Type.h"
#include "modules/Simmerly/spare/FoodPointsDraw.h"
#include "modules/Simmerly/spare/LoaderParticles.h"
#include "modules/Simmerly/spare/TextureController.h"
#include "modules/Simmerly/spare/TouchStealer.h"
#include "modules/Simmerly/spare/TrailPool.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<FoodPointsDraw, TouchStealer, LoaderParticles, TrailPool, PoolableTrail, NullTrailPoolable,
             TextureController>();
}

}  // namespace Simmerly
