#pragma once
// One side of the world, the open one or the one behind the doors, and all that goes on there.
#include "modules/Jiggum/jellies/CrumbleManager.h"
#include "modules/Jiggum/jellies/MagicManager.h"
#include "modules/Jiggum/objects/ObjectManager.h"

namespace Jiggum {

class Realm {
 public:
  static constexpr int kOutside = 1, kInside = 2;
  Realm(int id, const std::string& worldFolder, OrderManager& orders)
      : Id(id),
        sections(worldFolder.empty() ? "" : worldFolder + "/r_" + std::to_string(id) + "/sections",
                 id == kInside),
        jellies(sections),
        magic(jellies),
        collisions(jellies),
        crumbles(jellies, orders, id),
        objects(sections, jellies, collisions, orders, id) {}
  Realm(const Realm&) = delete;

  const int Id;
  SectionManager sections;
  JellyManager jellies;
  MagicManager magic;
  CollisionSystem collisions;
  CrumbleManager crumbles;
  ObjectManager objects;
};

}  // namespace Jiggum
