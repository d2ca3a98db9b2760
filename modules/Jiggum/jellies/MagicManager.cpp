/*
 * Runs up to three chains of light through connected magic jellies. StartMagic lights the first
 * cell, and Tick moves each chain on by a ring once its delay is over and drops it when Step says
 * that it has ended.
 */
#include "modules/Jiggum/jellies/MagicManager.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/world/Realm.h"

namespace Jiggum {

static constexpr size_t kMostChains = 3;
static constexpr int kMostSteps = 14;
static constexpr double kStepDelay = 0.25;
static constexpr float kSparkle = 0.7f;

// The chain that has come farthest makes room for a fourth.
void MagicManager::StartMagic(Cell at) {
  if (chains_.size() == kMostChains)
    chains_.erase(std::max_element(chains_.begin(), chains_.end(),
                                   [](const Chain& a, const Chain& b) { return a.stepCount < b.stepCount; }));
  // The start counts as visited, so the light can't come back to it.
  chains_.push_back({{at}, {at}});
  Light(at);
}

void MagicManager::Tick(double now) {
  if (!chains_.empty())
    JelliesAudioHubGame::KeepPlaying(&JelliesAudioHubGame::MagicJellyLoop, magicSoundSource_);
  // Before the chains step, so that a cell whose sparkle has just run out can sparkle again.
  std::erase_if(sparkles_, [&](const Sparkle& sparkle) { return sparkle.until < now; });
  std::erase_if(chains_, [&](Chain& chain) {
    if (now - chain.lastStepTime <= kStepDelay) return false;
    chain.lastStepTime = now;
    return !Step(chain);
  });
}

// Two chains in one cell give one sparkle.
void MagicManager::Light(Cell cell) {
  const auto sparkles = [&](const Sparkle& sparkle) { return sparkle.cell == cell; };
  if (std::none_of(sparkles_.begin(), sparkles_.end(), sparkles)) {
    sparkles_.push_back({cell, engine::Time::Now() + kSparkle});
    JelliesParticleHub::Fire("MagicJelly", MiddleOf(cell));
  }
  // Happens even when the sparkle was there already.
  for (JellyConnection side : {Up, Down, Left, Right})
    realm_.MagicTriggerObjectAt(cell + OffsetFromConnection(side));
}

// False when it has ended.
bool MagicManager::Step(Chain& chain) {
  std::set<Cell> next;
  for (const Cell& lit : chain.active)
    for (JellyConnection side : {Left, Up, Right, Down}) {
      const Cell cell = lit + OffsetFromConnection(side);
      // insert tells whether the cell is new to this chain; without that, light would run back and
      // forth.
      if (realm_.jellies.JellyAtPosition(cell).IsMagic() && chain.visited.insert(cell).second)
        next.insert(cell);
    }
  chain.active = std::move(next);
  for (const Cell& cell : chain.active) Light(cell);
  // The ring is lit before the count is checked, so up to 15 rings follow the start.
  return !chain.active.empty() && ++chain.stepCount <= kMostSteps;
}

}  // namespace Jiggum
