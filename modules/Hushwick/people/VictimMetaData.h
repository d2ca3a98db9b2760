#pragma once
// The people of the house: who they are, how fast they walk, and the names of all that they can do.
#include <string>
#include <vector>

#include "engine/scene/Asset.h"
#include "toolkit/visit/Visit.h"

namespace Hushwick {

class VictimMetaData final : public engine::Asset {
 public:
  struct Speeds {
    float walkX, walkY, runX, runY;
  };
  void Fields(engine::FieldVisitor& f) override;
  std::vector<std::string> victimNames{"oldman", "woman", "teenager", "twins", "boy"};
  std::vector<std::string> lowMemForbiddenVictims{"twins"};

  // The wanted one, or by chance another one who may come; empty when nobody may.
  std::string Choose(const std::string& wanted, const std::string& notThis, bool lowMemory) const;

  // Loaded when it is first needed.
  static engine::Ref<VictimMetaData> Get();
  static const Speeds* SpeedsOf(const std::string& victim);
  static inline Toolkit::PerVisit<std::string> currentVictim;  // who is in the ghost's room

  static int BigScaresOf(const std::string& victim);  // how many he has

  // What each of them does everywhere, in the order in which it is needed, and what belongs to a room.
  static const std::vector<std::string>& AnimationNames();
  static const std::vector<std::string>& RoomAnimationNames(const std::string& room);
  static bool BelongsToRoom(const std::string& animation);

 private:
  static inline engine::Ref<VictimMetaData> vmdInstance_;
};

}  // namespace Hushwick
