#pragma once
// A touched magic jelly sends light through all magic that touches it, one ring after the other. What stands
// beside a lit jelly is used.
#include <set>
#include <vector>

#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"
#include "modules/Jiggum/world/Grid.h"

namespace Jiggum {

class Realm;

class MagicManager {
 public:
  explicit MagicManager(Realm& realm) : realm_(realm) {}
  void StartMagic(Cell at);
  void StopAllMagic() { chains_.clear(); }
  void Tick(double now);
  bool IsActive() const { return !chains_.empty(); }

 private:
  struct Chain {
    std::set<Cell> active, visited;
    double lastStepTime = 0;
    int stepCount = 0;
  };
  struct Sparkle {
    Cell cell;
    double until;
  };
  bool Step(Chain& chain);
  void Light(Cell cell);
  Realm& realm_;
  std::vector<Chain> chains_;
  std::vector<Sparkle> sparkles_;  // those that are still seen
  JelliesAudioHubGame::Source magicSoundSource_;
};

}  // namespace Jiggum
