#pragma once
// A bred plant has its parents' colours: the ones of its species are exchanged, with all their shades.
#include "modules/Greenvat/plants/PlantHub.h"

namespace engine {
class Mesh;
}

namespace Greenvat {

engine::Ref<engine::Mesh> InColors(const engine::Mesh& figure, const ColorSet& own, const ColorSet& wanted,
                                   bool hasFace = true);

}  // namespace Greenvat
