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
  Types::Add<TopFloorCube>("Creakhall.TopFloorCube");
  Types::Add<TopFloorInflateCube>("Creakhall.TopFloorInflateCube");
  Types::Add<TopFloorJumpCube>("Creakhall.TopFloorJumpCube");
  Types::Add<TopFloorUnfoldCube>("Creakhall.TopFloorUnfoldCube");
  Types::Add<TopFloorRythmCube>("Creakhall.TopFloorRythmCube");
  Types::Add<TopFloorKnockCube>("Creakhall.TopFloorKnockCube");
}

}  // namespace Creakhall
