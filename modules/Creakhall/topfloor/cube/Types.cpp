/*
 * Registers the cube classes of the top floor with the engine's Types in one call, which is why
 * the headers of all of them are included here.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/topfloor/cube/Cube.h"
#include "modules/Creakhall/topfloor/cube/InflateCube.h"
#include "modules/Creakhall/topfloor/cube/JumpCube.h"
#include "modules/Creakhall/topfloor/cube/KnockCube.h"
#include "modules/Creakhall/topfloor/cube/RythmCube.h"
#include "modules/Creakhall/topfloor/cube/UnfoldCube.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<TopFloorCube, TopFloorInflateCube, TopFloorJumpCube, TopFloorUnfoldCube, TopFloorRythmCube,
             TopFloorKnockCube>();
}

}  // namespace Creakhall
