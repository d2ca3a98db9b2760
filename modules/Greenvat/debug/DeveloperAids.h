#pragma once
// For developers: the panel "Greenvat" among those that the overlay shows with "Debug GUI".
#include <string>

#include "engine/scene/Component.h"

namespace Greenvat {

class CharacterPlant;

// At most 200 joints of a plant, from its root on: where each is, how it is turned, its size, and where it points
// when it jiggles; in its parent's space or in the world.
std::string DebugStringsForTransformsAndJiggleBones(const CharacterPlant& plant, bool local, bool position,
                                                    bool rotation, bool scale, bool jiggle);

class DeveloperAids : public engine::Component {
 public:
  void OnStart() override;

 private:
  // What has grown meanwhile is seen at once. Saves made from now on lie ahead of the clock: start over afterwards.
  void MoveOnByADay();
  void LogJoints();
  void SetAlwaysFart(bool always);
  void SetAlwaysSpit(bool always);
};

}  // namespace Greenvat
