#pragma once
// A touched magic jelly sends light through all magic that touches it, one ring after the other.
#include <set>
#include <vector>

#include "modules/Jiggum/jellies/JellyManager.h"

namespace Jiggum {

class MagicManager {
 public:
  explicit MagicManager(JellyManager& jellies) : jellies_(jellies) {}
  engine::Delegate<void(Cell)> OnLight;
  void StartMagic(Cell at);
  void Tick(double now);
  bool IsActive() const { return !chains_.empty(); }

 private:
  struct Chain {
    std::set<Cell> active, visited;
    double lastStepTime = 0;
    int stepCount = 0;
  };
  bool Step(Chain& chain);
  JellyManager& jellies_;
  std::vector<Chain> chains_;
};

}  // namespace Jiggum
