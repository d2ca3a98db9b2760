/*
 * Runs the life on the terrain: the tools change ground and trees at once, and Tick moves
 * everything on with time. Raising and planting may draw in an animal, while raising and cutting
 * frighten those nearby. Fits decides both who may come and who may stay. Cut trees and dying
 * animals are just marked at first; they stay in their lists until Tick has played them out and
 * erases them.
 */
#include "modules/Wildmere/Nature.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Random.h"

using namespace engine;

namespace Wildmere {

static constexpr float kPi = std::numbers::pi_v<float>;
static constexpr float kBrushRadius = 1.1f, kTreeRadius = 0.34f, kBrushDelay = 0.1f, kSpawnDelay = 1.2f;

//                                    water middle mountain   pine birch spruce alder oak   forest most
const std::vector<AnimalPopulation>& Nature::Populations() {
  // The order counts: TrySpawn goes from the top and stops at the first animal it can place, so
  // the undemanding hare comes last.
  static const std::vector<AnimalPopulation> populations = {
      {AnimalCategory::Beaver, 0.15f, 0.2f, 0, {0, 0, 0, 0.06f, 0}, 0, 4}, {AnimalCategory::Wolf, 0, 0, 0.3f, {0, 0, 0.06f, 0, 0}, 0, 4},
      {AnimalCategory::Bear, 0, 0.3f, 0, {0, 0, 0.12f, 0, 0}, 0.12f, 4},    {AnimalCategory::Deer, 0, 0.5f, 0, {0, 0, 0, 0, 0.08f}, 0, 6},
      {AnimalCategory::Fox, 0, 0.5f, 0, {0.1f, 0, 0, 0, 0}, 0.1f, 5},       {AnimalCategory::Bird, 0, 0.4f, 0, {0, 0.08f, 0, 0, 0}, 0, 8},
      {AnimalCategory::Hare, 0, 0.85f, 0, {0, 0, 0, 0, 0}, 0, 6}};
  return populations;
}

// Each number is a lower bound, so a 0 asks for nothing. A hare needs 85% middle ground and no
// trees at all.
bool Nature::Fits(const AnimalPopulation& p, Vector2 middle) const {
  Terrain::Shares ground = terrain_.SharesAround(middle, kCellRadius);
  if (ground.water < p.water || ground.middle < p.middle || ground.mountain < p.mountain) return false;
  std::array<float, static_cast<size_t>(TreeCategory::Count)> crowns{};
  // Each standing tree counts as 0.34² / 1.7² = 0.04 of the place, whatever its size. Two pines
  // give 0.08, too few for a fox, which wants 0.1; the third brings 0.12.
  for (const Tree& tree : trees_)
    if (!tree.isCut && Distance(tree.at, middle) < kCellRadius) crowns[static_cast<size_t>(tree.category)] += kTreeRadius * kTreeRadius / (kCellRadius * kCellRadius);
  for (size_t i = 0; i < crowns.size(); ++i)
    if (crowns[i] < p.trees[i]) return false;
  // Relies on pine, birch and spruce being the first three of TreeCategory.
  return crowns[0] + crowns[1] + crowns[2] >= p.forest;
}

// --- Tools

bool Nature::Raise(Vector2 at, float strength) {
  // With a margin of 0 the ground can be shaped nearly to its edge, while trees and animals keep
  // the default 0.4 away.
  if (!Terrain::IsInside(at, 0)) return false;
  terrain_.Raise(at, 1.3f, strength);
  // Scaring comes first, so an animal that this very stroke draws in does not flee from it.
  Scare(at);
  TrySpawn(at);
  return true;
}

// Trees of the kind that stand near grow; new ones are set around.
bool Nature::PlantTree(Vector2 at, TreeCategory category) {
  for (Tree& tree : trees_) {
    // Growing does not wait for plantTimer_, so each call adds 0.01. From 0.5 to a full size of 1
    // that takes about 50 calls. Full-grown trees are passed over, so each one calls TrySpawn just
    // once for its growth.
    if (tree.category != category || tree.isCut || Distance(tree.at, at) > kBrushRadius || tree.wanted >= tree.fullGrown) continue;
    tree.wanted = std::min(tree.fullGrown, tree.wanted + 0.01f);
    if (tree.wanted >= tree.fullGrown) TrySpawn(at);
  }
  if (plantTimer_ > 0) return false;
  // The new tree stands at most 1.1 - 0.34 = 0.76 away, which keeps its crown within the brush.
  // Drawing the distance evenly, not the area, sets trees closer together near the middle.
  float angle = Random::Range(0.0f, 2 * kPi), away = Random::Range(0.0f, kBrushRadius - kTreeRadius);
  Vector2 spot = at + Vector2(std::sin(angle), std::cos(angle)) * away;
  // Planting needs 0.05 above the water, and Tick drowns trees below -0.05, so a new tree survives
  // a little digging.
  if (!Terrain::IsInside(spot) || terrain_.HeightAt(spot) < 0.05f) return false;
  // Cut trees still falling count too, so their place is free only once Tick has erased them.
  for (const Tree& tree : trees_)
    if (Distance(tree.at, spot) < kTreeRadius * 1.5f) return false;
  Tree tree;
  tree.category = category, tree.at = spot, tree.fullGrown = Random::Range(0.9f, 1.1f), tree.size = 0;
  trees_.push_back(tree);
  // Set only on success, so a spot that was refused can be followed by another try on the next
  // call.
  plantTimer_ = kBrushDelay;
  TrySpawn(at);
  return true;
}

bool Nature::CutTrees(Vector2 at) {
  bool cut = false;
  for (Tree& tree : trees_)
    if (!tree.isCut && Distance(tree.at, at) < 0.7f) cut = tree.isCut = true;
  Scare(at);
  return cut;
}

void Nature::Scare(Vector2 at) {
  for (Animal& animal : animals_)
    if (Distance(animal.at, at) < 1.8f && animal.state != Animal::State::Die) {
      // The 0.1 keeps the division away from zero. An animal exactly at the point gets its own
      // place as target, and Live soon puts it back to Idle.
      Vector2 way = animal.at - at;
      animal.target = animal.at + way / std::max(0.1f, way.Length()) * 2.5f;
      animal.state = Animal::State::Flee, animal.stateTime = 0, animal.scare = 1;
    }
}

// --- Animals

void Nature::TrySpawn(Vector2 near) {
  if (spawnTimer_ > 0 || animals_.size() >= kMostAnimals) return;
  for (const AnimalPopulation& population : Populations()) {
    // Dying animals count until they are erased. If a kind is full, unsuited or passed over by
    // chance (48% with three alive), the next one gets its turn.
    auto alive = std::count_if(animals_.begin(), animals_.end(), [&](const Animal& a) { return a.category == population.animal; });
    if (alive >= population.mostAnimals || !Fits(population, near)) continue;
    // The more there are, the rarer another one.
    if (Random::Value() < 0.16f * static_cast<float>(alive)) continue;
    Animal animal;
    animal.category = population.animal, animal.home = near;
    for (int attempt = 0; attempt < 12; ++attempt) {
      animal.at = animal.target = near + Random::InsideCircle() * kCellRadius;
      if (!CanStand(animal, animal.at)) continue;
      animals_.push_back(animal);
      // The timer is set before the listeners are told. They get a reference into animals_, which
      // holds only until that list changes.
      spawnTimer_ = kSpawnDelay;
      return OnAnimalSpawned(animals_.back());
    }
  }
}

bool Nature::CanStand(const Animal& animal, Vector2 point) const {
  bool swims = animal.category == AnimalCategory::Beaver || animal.category == AnimalCategory::Bird;
  return Terrain::IsInside(point) && (swims || terrain_.HeightAt(point) > 0.03f);
}

void Nature::Live(Animal& animal, float seconds) {
  using State = Animal::State;
  animal.time += seconds, animal.stateTime += seconds;
  animal.scare = std::max(0.0f, animal.scare - seconds);
  // Grows to 1 in 0.8 seconds. When dying it shrinks by 1 a second, and Tick erases the animal
  // below 0.
  animal.grown = animal.state == State::Die ? animal.grown - seconds : std::min(1.0f, animal.grown + seconds / 0.8f);
  switch (animal.state) {
    case State::Idle:
      if (animal.stateTime < animal.idleTime) break;
      animal.stateTime = 0, animal.idleTime = Random::Range(2.0f, 5.0f);
      animal.state = Random::Value() > 0.6f ? State::Look : State::Move;
      // Measured from home and not from where it stands, so many walks do not add up to a drift.
      animal.target = animal.home + Random::InsideCircle() * (kCellRadius * 1.2f);
      break;
    case State::Look:
      if (animal.stateTime > 1.6f) animal.facing = -animal.facing, animal.state = State::Idle, animal.stateTime = 0;
      break;
    case State::Move:
    case State::Flee: {
      Vector2 way = animal.target - animal.at;
      float speed = animal.state == State::Flee ? 2.6f : 0.8f, length = way.Length();
      // The step is never longer than the way left, so the animal cannot overshoot and tremble
      // around its target.
      Vector2 next = animal.at + way / std::max(0.01f, length) * std::min(length, speed * seconds);
      if (std::abs(way.x) > 0.05f) animal.facing = way.x > 0 ? 1.0f : -1.0f;
      // The next point is tested before it is taken, so a walk or flight stops at the shore. The
      // five seconds end a way that takes too long.
      if (length < 0.05f || animal.stateTime > 5 || !CanStand(animal, next)) animal.state = State::Idle, animal.stateTime = 0;
      else animal.at = next;
      break;
    }
    case State::Die: break;
  }
}

void Nature::Tick(float seconds) {
  plantTimer_ -= seconds, spawnTimer_ -= seconds;
  for (Tree& tree : trees_) {
    // Closes a part of the gap each time, 10% at 0.02 seconds; the clamp keeps a long frame from
    // shooting past wanted.
    tree.size += (tree.wanted - tree.size) * Clamp01(seconds * 5);
    if (tree.isCut) tree.falls += seconds * 1.3f;
    else if (terrain_.HeightAt(tree.at) < -0.05f) tree.isCut = true;  // drowned
  }
  std::erase_if(trees_, [](const Tree& tree) { return tree.falls > 1.4f; });
  for (Animal& animal : animals_) Live(animal, seconds);
  std::erase_if(animals_, [](const Animal& animal) { return animal.grown < 0; });
  // Fits walks the whole grid, so this check is spread out to every two seconds.
  if ((checkTimer_ -= seconds) > 0) return;
  // The ground is tested where the animal stands, but its likings at its home, so a stroll
  // elsewhere does not count against it. Nothing leads back from Die: Live keeps it and Scare
  // skips it.
  checkTimer_ = 2;
  // Whoever doesn't like it any more, or lost the ground under his feet, leaves.
  for (Animal& animal : animals_)
    for (const AnimalPopulation& population : Populations())
      if (population.animal == animal.category && (!CanStand(animal, animal.at) || !Fits(population, animal.home))) animal.state = Animal::State::Die;
}

}  // namespace Wildmere
