#pragma once
// The kinds of things that can stand in the jelly world, and how each behaves.
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/scene/Asset.h"
#include "modules/Jiggum/jellies/Jelly.h"

namespace Jiggum {

class JObjectView;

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

enum class InventoryCategory { Blocks, HomeBuilding, Nature, Tech, Misc, PatternedBlocks };
inline constexpr size_t kCategories = 6;
enum class CollisionBehaviour { None, Blocking, Collectible, Climbable };

struct JObjectBlueprint {
  JObjectType Type = JObjectType::None;
  std::string Prefab;              // the class of its view; none for the plain one
  engine::Vector2 Size{1, 1};      // in cells
  bool BackgroundObject = false;   // stands behind the jellies
  bool DoubleRealmObject = false;  // is in both realms at once
  InventoryCategory Category = InventoryCategory::Misc;
  CollisionBehaviour ColliderBehaviour = CollisionBehaviour::None;
  // What each side does to those who touch it; such a side also stops them.
  JellyBehaviour TopBehaviour = JellyBehaviour::None, BottomBehaviour = JellyBehaviour::None,
                 LeftBehaviour = JellyBehaviour::None, RightBehaviour = JellyBehaviour::None;
  engine::Vector2 Collider;  // what those who move meet of it, standing on its foot
  bool Toggle = false;       // using it switches it on and off
  bool TriggerOnTap = true, TriggerOnMagic = true;
  std::string TriggerSound, TriggerParticles;  // an effect's name; none for most
  bool IsPrepopulated = true;                  // the inventory has it from the start

  int Width() const { return static_cast<int>(Size.x); }
  int Height() const { return static_cast<int>(Size.y); }
  std::unique_ptr<JObjectView> MakeView() const;
  void Fields(engine::FieldVisitor& f);
};

class JObjectHub : public engine::Asset {
 public:
  static const JObjectHub& Get();
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  engine::Curve PrepareDeleteCurve, TapCreateCurve;  // of a thing that was tapped, and of a new one
  engine::Curve BounceAnimCurve, DoorOpenCurve, FlagAnimCurve, RadioBounceCurve;
  float PrepareDeleteLenght = 1.2f, TapCreateLength = 3;
  const std::vector<JObjectBlueprint>& GetAllBlueprints() const { return m_Blueprints; }

 private:
  std::vector<JObjectBlueprint> m_Blueprints;
};

// None for None, and for numbers that no thing has.
const JObjectBlueprint* BlueprintForType(JObjectType type);
// The same for what a file says. The log tells of a kind that content no longer has.
const JObjectBlueprint* BlueprintForSaved(JObjectType type);

}  // namespace Jiggum
