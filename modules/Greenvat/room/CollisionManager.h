#pragma once
// Where plants can be in a room: between its walls, on its floor, and on the shelves above that. They don't
// bump into anything else.
#include <vector>

#include "engine/core/Fields.h"
#include "modules/Greenvat/room/LabShelf.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Greenvat {

// What is below or above a place.
struct FloorInfo {
  engine::Vector3 point, normal{0, 1, 0};
  engine::Bounds bounds;  // of the whole floor or shelf
  LabShelf* shelf = nullptr;
  bool isValid = false;
  bool IsMainFloor() const { return isValid && !shelf; }
};

class CollisionManager
    : public Toolkit::SingleBehaviour<CollisionManager, Toolkit::SinglePolicy::kHolderClears> {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;

  FloorInfo GetFloorInfoOnMainFloor(const Vector3& position) const;
  FloorInfo GetFloorInfoBelowPosition(const Vector3& position) const;
  FloorInfo GetFloorInfoAbovePosition(const Vector3& position) const;
  // By half of its size. True when it had to be moved; nothing is lifted.
  bool ClampPositionToWalls(Vector3& position, const Vector3& extents) const;
  // Shelves push out who walks below them, and lift who flies there.
  Vector3 SolveShelfCollision(const Vector3& oldPos, const Vector3& newPos, bool flying) const;
  bool IsBottomShelf(const LabShelf* shelf) const;

  engine::Bounds sceneBounds{{0, 15, 0}, {16, 15, 8}};

 private:
  std::vector<engine::Ref<LabShelf>> shelfs;
};

}  // namespace Greenvat
