/*
 * Makes the effect classes known to engine::Types, each under a fixed "Creakhall." name; class and
 * string stand side by side here, so whoever renames one must look after the other.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/effects/JiggleBone.h"
#include "modules/Creakhall/effects/ShadowManager.h"
#include "modules/Creakhall/effects/StickyParticles.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<ShadowManager>("Creakhall.ShadowManager");
  Types::Add<SimpleShadow>("Creakhall.SimpleShadow");
  Types::Add<StickyParticles>("Creakhall.StickyParticles");
  Types::Add<StickyOnShurikenCollision>("Creakhall.StickyOnShurikenCollision");
  Types::Add<JiggleBone>("Creakhall.JiggleBone");
  Types::Add<Rotate>("Creakhall.Rotate");
  Types::Add<Blinking>("Creakhall.Blinking");
}

}  // namespace Creakhall
