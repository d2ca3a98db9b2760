#pragma once
// What lives on the ground: trees that grow where they are tended, and animals that come where they like it.
#include <array>
#include <vector>

#include "engine/core/Event.h"
#include "modules/Wildmere/Terrain.h"

namespace Wildmere {

enum class TreeCategory { Pine, Birch, Spruce, Alder, Oak, Count };
enum class AnimalCategory { Bird, Hare, Bear, Fox, Deer, Beaver, Wolf, Count };

struct Tree {
  TreeCategory category = TreeCategory::Pine;
  engine::Vector2 at;
  float size = 0.3f, wanted = 0.5f, fullGrown = 1;  // shown, and on its way there
  float falls = 0;                                  // cut: from 0 to 1
  bool isCut = false;
};

// The least shares that a place must have.
struct AnimalPopulation {
  AnimalCategory animal;
  float water, middle, mountain;
  std::array<float, static_cast<size_t>(TreeCategory::Count)> trees;  // crowns, by category
  float forest;                                                       // pine, birch and spruce together
  int mostAnimals;
};

struct Animal {
  AnimalCategory category = AnimalCategory::Hare;
  engine::Vector2 at, target, home;
  float facing = 1, time = 0, stateTime = 0, idleTime = 3, grown = 0, scare = 0;
  enum class State { Idle, Look, Move, Flee, Die } state = State::Idle;
};

class Nature {
 public:
  static constexpr size_t kMostAnimals = 36;
  static constexpr float kCellRadius = 1.7f;
  static const std::vector<AnimalPopulation>& Populations();

  const Terrain& Ground() const { return terrain_; }
  const std::vector<Tree>& Trees() const { return trees_; }
  const std::vector<Animal>& Animals() const { return animals_; }
  engine::Delegate<void(const Animal&)> OnAnimalSpawned;

  // --- Tools; each gives whether it did something.
  bool Raise(engine::Vector2 at, float strength);
  bool PlantTree(engine::Vector2 at, TreeCategory category);
  bool CutTrees(engine::Vector2 at);

  void Tick(float seconds);
  bool Fits(const AnimalPopulation& population, engine::Vector2 middle) const;

 private:
  void Scare(engine::Vector2 at);
  void TrySpawn(engine::Vector2 near);
  void Live(Animal& animal, float seconds);
  bool CanStand(const Animal& animal, engine::Vector2 point) const;
  Terrain terrain_;
  std::vector<Tree> trees_;
  std::vector<Animal> animals_;
  float plantTimer_ = 0, spawnTimer_ = 0, checkTimer_ = 0;
};

}  // namespace Wildmere
