#pragma once
// The kinds of things that can stand in the jelly world, and how each behaves.
#include <cstdint>
#include <span>

#include "engine/core/Math.h"
#include "modules/Jiggum/jellies/Jelly.h"

namespace Jiggum {

// Numbered as in saved worlds.
enum class JObjectType : int32_t {
  None,
  Apple,
  BeanStalk,
  Bomb,
  Cactus,
  Chair,
  Clock,
  Cloud,
  CoffeePot,
  Diamond,
  Eggplant,
  Flag,
  Lamp,
  Propeller,
  Rock,
  Stub,
  Table,
  Toilet,
  Tree1,
  Tree2,
  Tree3,
  Turd,
  VerticalGirder,
  Fence,
  Window,
  Trumpet,
  Fish,
  Door,
  Flower,
  LampUpsideDown,
  Mushroom,
  Mushroom_Var,
  Bed,
  Berries_Red,
  Berries_Blue,
  Chimney,
  Cloud_Rain,
  Cloud_Snow,
  Cloud_Thunder,
  Donut,
  Fridge,
  Propeller_CameraFacing,
  Radio,
  Skeleton_Bone,
  Skeleton_BoneX,
  Skeleton_Skull,
  SteeringWheel,
  SteeringWheel_Boat,
  Stove,
  TreasureChest,
  HighGrass,
  TulipInVase,
  TV,
  Wheel,
  Window_Round,
  Fish_Big,
  GirderConnector,
  Sofa,
  Balloon,
  Shrubbery,
  Rainbow,
  DiscoBall,
  SignPost,
  TreeBranch,
  Fireworks,
  HeartFruit,
  MovingObject,
  Ladder,
  Bunting,
  Postbox,
};

std::span<const engine::EnumName> EnumNames(JObjectType);

enum class InventoryCategory { Blocks, HomeBuilding, Nature, Tech };
enum class CollisionBehaviour { None, Blocking, Collectible, Climbable };

struct JObjectBlueprint {
  JObjectType Type = JObjectType::None;
  InventoryCategory Category = InventoryCategory::HomeBuilding;
  int Width = 1, Height = 1;
  CollisionBehaviour ColliderBehaviour = CollisionBehaviour::None;
  JellyBehaviour TopBehaviour = JellyBehaviour::None;
  bool Toggle = false;             // a tap switches it on and off
  bool BackgroundObject = false;   // stands behind the jellies
  bool DoubleRealmObject = false;  // is in both realms at once
  bool MustBeFound = false;        // before the inventory has it
};

// In the order of the inventory.
std::span<const JObjectBlueprint> AllBlueprints();
const JObjectBlueprint* BlueprintForType(
    JObjectType type);  // none for None, and for numbers that no thing has

}  // namespace Jiggum
