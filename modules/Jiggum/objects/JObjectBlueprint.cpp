#include "modules/Jiggum/objects/JObjectBlueprint.h"

#include <algorithm>
#include <vector>

namespace Jiggum {

namespace {

enum Trait : int { kPlain = 0, kToggle = 1, kBehind = 2, kBothRealms = 4, kToFind = 8 };

struct Kind {
  JObjectType type;
  int width = 1, height = 1, traits = kPlain;
  CollisionBehaviour collider = CollisionBehaviour::None;
  JellyBehaviour top = JellyBehaviour::None;
};

using T = JObjectType;
using C = CollisionBehaviour;
using J = JellyBehaviour;

constexpr Kind kHome[] = {
    {T::Door, 1, 2, kBehind | kBothRealms},
    {T::Window, 1, 1, kToggle | kBehind},
    {T::Bed, 2, 1, kPlain, C::None, J::Bouncy},
    {T::Sofa, 2, 1, kPlain, C::None, J::Bouncy},
    {T::Ladder, 1, 3, kBehind, C::Climbable},
    {T::Chair},
    {T::Table, 2, 1, kPlain, C::Blocking},
    {T::Lamp, 1, 2, kToggle | kBehind},
    {T::Fridge, 1, 2, kToggle},
    {T::Stove, 1, 1, kToggle},
    {T::CoffeePot},
    {T::Toilet},
    {T::Clock, 1, 1, kBehind},
    {T::TreasureChest, 1, 1, kToggle},
    {T::TulipInVase},
    {T::Window_Round, 1, 1, kToggle | kBehind},
    {T::LampUpsideDown, 1, 1, kToggle | kBehind},
    {T::Chimney, 1, 1, kToggle},
    {T::Fence, 1, 1, kBehind},
    {T::Postbox, 1, 1, kToggle},
    {T::SignPost, 1, 1, kToggle},
    {T::Flag, 1, 2, kToggle | kBehind},
    {T::Bunting, 2, 1, kBehind},
    {T::Donut, 1, 1, kToFind, C::Collectible},
};
constexpr Kind kNature[] = {
    {T::Tree1, 2, 3, kBehind},
    {T::Flower},
    {T::Mushroom, 1, 1, kPlain, C::None, J::SuperBouncy},
    {T::Tree2, 2, 3, kBehind},
    {T::Shrubbery},
    {T::HighGrass},
    {T::Tree3, 2, 3, kBehind},
    {T::Cactus, 1, 2, kPlain, C::Blocking},
    {T::Rock, 1, 1, kPlain, C::Blocking},
    {T::Stub, 1, 1, kPlain, C::Blocking},
    {T::TreeBranch, 1, 1, kBehind},
    {T::BeanStalk, 1, 3, kBehind | kToFind, C::Climbable},
    {T::Mushroom_Var, 1, 1, kToFind, C::None, J::Bouncy},
    {T::Cloud, 2, 1, kToFind, C::Blocking},
    {T::Cloud_Rain, 2, 1, kToFind, C::Blocking},
    {T::Cloud_Snow, 2, 1, kToFind, C::Blocking},
    {T::Cloud_Thunder, 2, 1, kToFind, C::Blocking},
    {T::Rainbow, 4, 2, kBehind | kToFind},
    {T::Balloon, 1, 2, kToFind},
    {T::Apple, 1, 1, kToFind, C::Collectible},
    {T::Eggplant, 1, 1, kToFind, C::Collectible},
    {T::Berries_Red, 1, 1, kToFind, C::Collectible},
    {T::Berries_Blue, 1, 1, kToFind, C::Collectible},
    {T::HeartFruit, 1, 1, kToFind, C::Collectible},
    {T::Diamond, 1, 1, kToFind, C::Collectible},
    {T::Fish, 1, 1, kToFind},
    {T::Fish_Big, 2, 1, kToFind},
    {T::Skeleton_Bone, 1, 1, kToFind},
    {T::Skeleton_BoneX, 1, 1, kToFind},
    {T::Skeleton_Skull, 1, 1, kToFind},
    {T::Turd, 1, 1, kToFind},
};
constexpr Kind kTech[] = {
    {T::Bomb},
    {T::Fireworks},
    {T::MovingObject},
    {T::Radio, 1, 1, kToggle},
    {T::Propeller, 1, 1, kToggle},
    {T::Propeller_CameraFacing, 1, 1, kToggle},
    {T::Wheel, 1, 1, kToggle},
    {T::SteeringWheel},
    {T::SteeringWheel_Boat},
    {T::TV, 1, 1, kToggle},
    {T::VerticalGirder, 1, 1, kPlain, C::Blocking},
    {T::GirderConnector, 1, 1, kPlain, C::Blocking},
    {T::Trumpet, 1, 1, kToFind},
    {T::DiscoBall, 1, 1, kToggle | kToFind},
};

void Add(std::vector<JObjectBlueprint>& all, InventoryCategory category, std::span<const Kind> kinds) {
  for (const Kind& k : kinds)
    all.push_back({k.type, category, k.width, k.height, k.collider, k.top, (k.traits & kToggle) != 0,
                   (k.traits & kBehind) != 0, (k.traits & kBothRealms) != 0, (k.traits & kToFind) != 0});
}

}  // namespace

std::span<const engine::EnumName> EnumNames(JObjectType) {
  static constexpr engine::EnumName names[] = {
      {"None", 0},
      {"Apple", 1},
      {"BeanStalk", 2},
      {"Bomb", 3},
      {"Cactus", 4},
      {"Chair", 5},
      {"Clock", 6},
      {"Cloud", 7},
      {"CoffeePot", 8},
      {"Diamond", 9},
      {"Eggplant", 10},
      {"Flag", 11},
      {"Lamp", 12},
      {"Propeller", 13},
      {"Rock", 14},
      {"Stub", 15},
      {"Table", 16},
      {"Toilet", 17},
      {"Tree1", 18},
      {"Tree2", 19},
      {"Tree3", 20},
      {"Turd", 21},
      {"VerticalGirder", 22},
      {"Fence", 23},
      {"Window", 24},
      {"Trumpet", 25},
      {"Fish", 26},
      {"Door", 27},
      {"Flower", 28},
      {"LampUpsideDown", 29},
      {"Mushroom", 30},
      {"Mushroom_Var", 31},
      {"Bed", 32},
      {"Berries_Red", 33},
      {"Berries_Blue", 34},
      {"Chimney", 35},
      {"Cloud_Rain", 36},
      {"Cloud_Snow", 37},
      {"Cloud_Thunder", 38},
      {"Donut", 39},
      {"Fridge", 40},
      {"Propeller_CameraFacing", 41},
      {"Radio", 42},
      {"Skeleton_Bone", 43},
      {"Skeleton_BoneX", 44},
      {"Skeleton_Skull", 45},
      {"SteeringWheel", 46},
      {"SteeringWheel_Boat", 47},
      {"Stove", 48},
      {"TreasureChest", 49},
      {"HighGrass", 50},
      {"TulipInVase", 51},
      {"TV", 52},
      {"Wheel", 53},
      {"Window_Round", 54},
      {"Fish_Big", 55},
      {"GirderConnector", 56},
      {"Sofa", 57},
      {"Balloon", 58},
      {"Shrubbery", 59},
      {"Rainbow", 60},
      {"DiscoBall", 61},
      {"SignPost", 62},
      {"TreeBranch", 63},
      {"Fireworks", 64},
      {"HeartFruit", 65},
      {"MovingObject", 66},
      {"Ladder", 67},
      {"Bunting", 68},
      {"Postbox", 69},
  };
  return names;
}

std::span<const JObjectBlueprint> AllBlueprints() {
  static const std::vector<JObjectBlueprint> all = [] {
    std::vector<JObjectBlueprint> blueprints;
    Add(blueprints, InventoryCategory::HomeBuilding, kHome);
    Add(blueprints, InventoryCategory::Nature, kNature);
    Add(blueprints, InventoryCategory::Tech, kTech);
    return blueprints;
  }();
  return all;
}

const JObjectBlueprint* BlueprintForType(JObjectType type) {
  const std::span<const JObjectBlueprint> all = AllBlueprints();
  const auto found = std::find_if(all.begin(), all.end(),
                                  [&](const JObjectBlueprint& blueprint) { return blueprint.Type == type; });
  return found == all.end() ? nullptr : &*found;
}

}  // namespace Jiggum
