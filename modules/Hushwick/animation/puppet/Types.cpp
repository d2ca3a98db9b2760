/*
 * Adds the puppet, its motion and its flip-book to the engine's type registry, each under an
 * explicit name that starts with Hushwick.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/animation/puppet/Puppet.h"
#include "modules/Hushwick/animation/puppet/PuppetAnimation.h"
#include "modules/Hushwick/animation/puppet/PuppetMotion.h"

using engine::Types;

namespace Hushwick {

TYPES {
  Types::Add<Puppet>("Hushwick.Puppet");
  Types::Add<PuppetMotion>("Hushwick.PuppetMotion");
  Types::Add<PuppetAnimation>("Hushwick.PuppetAnimation");
}

}  // namespace Hushwick
