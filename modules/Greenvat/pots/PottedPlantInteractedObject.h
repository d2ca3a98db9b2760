#pragma once
// A plant that walks past: the pieces next to it follow it with their looks, and start when it does.
#include "modules/Greenvat/character/CharacterPlant.h"

namespace Greenvat {

class PottedPlant;
class PottedPlantSegment;

class PottedPlantInteractedObject {
 public:
  static constexpr float maxDist = 6;
  PottedPlantInteractedObject(PottedPlant& pot, PottedPlantSegment& segment, CharacterPlant& plant);
  bool Tick(float seconds);  // false: it is over
  bool Follows(const CharacterPlant& plant) const { return plant_.Get() == &plant; }

 private:
  void PropagateLookAt(const engine::Vector3& position, int levels, float weight, float seconds) const;
  PottedPlant& pot_;
  PottedPlantSegment& segment;
  engine::Ref<CharacterPlant> plant_;
  engine::Vector3 prevPos_, velocity_;
  bool unsetup_ = true;
};

}  // namespace Greenvat
