#include "modules/Jiggum/objects/JObjectBlueprint.h"

#include <algorithm>

namespace Jiggum {

std::span<const JObjectBlueprint> AllBlueprints() {
  using T = JObjectType;
  using enum InventoryCategory;
  using C = CollisionBehaviour;
  using J = JellyBehaviour;
  static const JObjectBlueprint all[] = {
      {T::Door, HomeBuilding, 1, 2, C::None, J::None, false, true, true},
      {T::Ladder, HomeBuilding, 1, 3, C::Climbable, J::None, false, true},
      {T::Bed, HomeBuilding, 2, 1, C::None, J::Bouncy},
      {T::Lamp, HomeBuilding, 1, 2, C::None, J::None, true, true},
      {T::Clock, HomeBuilding, 1, 1, C::None, J::None, false, true},
      {T::TreasureChest, HomeBuilding, 1, 1, C::None, J::None, true},
      {T::Chair, HomeBuilding, 1, 1},
      {T::Table, HomeBuilding, 2, 1, C::Blocking},
      {T::Sofa, HomeBuilding, 2, 1, C::None, J::Bouncy},
      {T::Fridge, HomeBuilding, 1, 2, C::None, J::None, true},
      {T::Toilet, HomeBuilding, 1, 1},
      {T::Window, HomeBuilding, 1, 1, C::None, J::None, true, true},
      {T::Flag, HomeBuilding, 1, 2, C::None, J::None, true, true},
      {T::Donut, HomeBuilding, 1, 1, C::Collectible, J::None, false, false, false, true},
      {T::Tree1, Nature, 2, 3, C::None, J::None, false, true},
      {T::Tree2, Nature, 2, 3, C::None, J::None, false, true},
      {T::Flower, Nature, 1, 1},
      {T::HighGrass, Nature, 1, 1},
      {T::Rainbow, Nature, 4, 2, C::None, J::None, false, true, false, true},
      {T::Cloud_Rain, Nature, 2, 2, C::None, J::None, true},
      {T::Fish, Nature, 1, 1},
      {T::Mushroom, Nature, 1, 1, C::None, J::SuperBouncy},
      {T::Cactus, Nature, 1, 2, C::Blocking},
      {T::Cloud, Nature, 2, 1, C::Blocking, J::None, false, false, false, true},
      {T::Rock, Nature, 1, 1, C::Blocking},
      {T::Apple, Nature, 1, 1, C::Collectible, J::None, false, false, false, true},
      {T::HeartFruit, Nature, 1, 1, C::Collectible, J::None, false, false, false, true},
      {T::Balloon, Nature, 1, 2, C::None, J::None, false, false, false, true},
      {T::Bomb, Tech, 1, 1},
      {T::Fireworks, Tech, 1, 1},
      {T::MovingObject, Tech, 1, 1},
      {T::Radio, Tech, 1, 1, C::None, J::None, true},
      {T::Trumpet, Tech, 1, 1},
      {T::SteeringWheel, Tech, 1, 1},
      {T::Wheel, Tech, 1, 1, C::None, J::None, true},
      {T::VerticalGirder, Tech, 1, 2, C::Blocking},
      {T::Propeller, Tech, 1, 1, C::None, J::None, true},
      {T::TV, Tech, 1, 1, C::None, J::None, true},
      {T::DiscoBall, Tech, 1, 1, C::None, J::None, true, false, false, true},
  };
  return all;
}

const JObjectBlueprint* BlueprintForType(JObjectType type) {
  const std::span<const JObjectBlueprint> all = AllBlueprints();
  const auto found = std::find_if(all.begin(), all.end(), [&](const JObjectBlueprint& blueprint) { return blueprint.Type == type; });
  return found == all.end() ? nullptr : &*found;
}

}  // namespace Jiggum
