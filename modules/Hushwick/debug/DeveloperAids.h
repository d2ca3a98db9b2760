#pragma once
// For developers: the object "Developer" of the game's scene has these; it sleeps until somebody wakes it.
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

// Two buttons that step through the people: who comes next, and who lives in the room that somebody leaves
// for good.
class ForceVictimDebug : public engine::Component {
 public:
  // Empty: as chance will have it.
  static inline std::string currentForceVictim, nextForceVictim;
  void OnEnable() override;
  void OnGui() override;

 private:
  int currentVictimIndex_ = 0, nextVictimIndex_ = 0;
};

// Who listens to what, in the log.
class PrintContentsOfEventBus : public engine::Component {
 public:
  void OnCreate() override { Bus::PrintContentsOfEventBus(); }
};

}  // namespace Hushwick
