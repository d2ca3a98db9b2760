#include "modules/Jiggum/jellies/MagicManager.h"

#include <algorithm>

namespace Jiggum {

static constexpr size_t kMostChains = 3;
static constexpr int kMostSteps = 14;
static constexpr double kStepDelay = 0.25;

// The chain that has come farthest makes room for a fourth.
void MagicManager::StartMagic(Cell at) {
  if (chains_.size() == kMostChains)
    chains_.erase(std::max_element(chains_.begin(), chains_.end(),
                                   [](const Chain& a, const Chain& b) { return a.stepCount < b.stepCount; }));
  chains_.push_back({{at}, {at}});
  OnLight(at);
}

void MagicManager::Tick(double now) {
  std::erase_if(chains_, [&](Chain& chain) {
    if (now - chain.lastStepTime <= kStepDelay) return false;
    chain.lastStepTime = now;
    return !Step(chain);
  });
}

// False when it has ended.
bool MagicManager::Step(Chain& chain) {
  std::set<Cell> next;
  for (const Cell& lit : chain.active)
    for (JellyConnection side : {Left, Up, Right, Down}) {
      Cell cell = lit + OffsetFromConnection(side);
      if (jellies_.JellyAt(cell).IsMagic() && chain.visited.insert(cell).second) next.insert(cell);
    }
  chain.active = std::move(next);
  for (const Cell& cell : chain.active) OnLight(cell);
  return !chain.active.empty() && ++chain.stepCount <= kMostSteps;
}

}  // namespace Jiggum
