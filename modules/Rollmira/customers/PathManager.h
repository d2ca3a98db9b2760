#pragma once
// Where customers walk.
#include "engine/scene/Component.h"

namespace Rollmira {

class PathManager final : public engine::Component {
 public:
  using Path = std::vector<engine::Vector3>;  // in the world
  void Fields(engine::FieldVisitor& f) override {
    f("enterPath", enterPath), f("walkingToServingPath", walkingToServingPath);
    f("exitPath", exitPath), f("exitedPath", exitedPath), f("servingPosition", servingPosition);
  }
  Path enterPath;                   // through the door, to the fridge
  Path walkingToServingPath;        // and to the chair
  Path exitPath, exitedPath;        // back to the door; out of sight
  engine::Vector3 servingPosition;  // on the chair
};

}  // namespace Rollmira
