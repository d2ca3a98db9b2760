#include "modules/Wildmere/habitat/BioGrid.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/food/Food.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

// At a random angle, so far away.
static Vector2 Around(Vector2 middle, float least, float most) {
  float angle = Random::Range(0.0f, 2 * kPi);
  return middle + Vector2(std::sin(angle), std::cos(angle)) * Random::Range(least, std::max(least, most));
}
template <class T>
static const T& Any(const std::vector<T>& all) {
  return all.at(static_cast<size_t>(Random::Range(0, static_cast<int>(all.size()))));
}

// --- What a cell is like

void BioSphere::Measure() {
  const NatureController& nature = *NatureController::Instance();
  if (groundVersion_ != nature.GroundVersion) {
    groundVersion_ = nature.GroundVersion;
    WildmereLib::GroundStatistics ground = WildmereLib::GetGroundStatistics(Position, Radius);
    const auto all = static_cast<float>(ground.water + ground.mid + ground.mountain);
    water_ = static_cast<float>(ground.water) / all;
    mid_ = static_cast<float>(ground.mid) / all;
    mountain_ = static_cast<float>(ground.mountain) / all;
  }
  if (treeVersion_ == nature.TreeVersion) return;
  treeVersion_ = nature.TreeVersion;
  trees_.fill(0);
  for (const TreeObjectInstance* tree :
       CollisionCircle::Owners<TreeObjectInstance>(Position, Radius, CollisionMask::Tree)) {
    const float crown = tree->MasterObject().Radius / Radius;
    trees_.at(static_cast<size_t>(tree->OriginTreeBrush().BrushId)) += crown * crown;
  }
}

bool BioSphere::CheckTreeDencity(Vector2 range) const {
  for (const TreeObjectInstance* tree :
       CollisionCircle::Owners<TreeObjectInstance>(Position, Radius, CollisionMask::Tree))
    if (static_cast<float>(tree->Density) >= range.x && static_cast<float>(tree->Density) <= range.y)
      return true;
  return false;
}

bool BioSphere::Fits(const HabitatSO& h) const {
  if (water_ < h.WaterPercent || mid_ < h.MidPercent || mountain_ < h.MountainPercent) return false;
  const auto [pine, birch, spruce, alder, oak] = trees_;
  const float forest = pine + birch + spruce;
  const std::pair<float, float> covers[] = {{birch, h.BirchPercent},   {pine, h.PinePercent},
                                            {spruce, h.SprucePercent}, {alder, h.AlderPercent},
                                            {oak, h.OakPercent},       {forest, h.TreePercent}};
  bool wantsTrees = false;
  for (auto [has, wants] : covers) {
    if (has < wants) return false;
    wantsTrees |= wants > 0;
  }
  return (!wantsTrees || CheckTreeDencity(h.GeneralTreeDensity)) && 1 - forest >= h.EmptyPercent;
}

void BioSphere::Evaluate(const Populations& populations, const Habitats& habitats, int maxFood) {
  Measure();
  if (takesAnimals_)
    for (const auto& population : populations) {
      const bool fits = Fits(*population->MasterPopulation), listed = population->Lists(*this);
      if (fits && !listed) population->AddBioSphere(*this);
      if (!fits && listed) population->RemoveBioSphere(*this);
    }
  for (const Ref<SubFoilageHabitat>& habitat : habitats) {
    const auto active = std::find(active_.begin(), active_.end(), habitat.Get());
    if (Fits(*habitat)) {
      if (active == active_.end()) active_.push_back(habitat.Get());
      GrowIn(*habitat, maxFood);
    } else if (active != active_.end()) {
      active_.erase(active);
      SubFoilageController::Instance()->Wither(*this, *habitat);
      for (const Ref<FoodGameObject>& food : foods_)
        if (food && food->OriginHabitat == habitat.Get()) food->KillMe();
    }
  }
  ShowLife();
}

// --- What grows there

void BioSphere::GrowIn(const SubFoilageHabitat& habitat, int maxFood) {
  std::erase_if(foods_, [](const Ref<FoodGameObject>& food) { return !food; });
  if (!habitat.Foods.empty() && static_cast<int>(foods_.size()) < maxFood &&
      Time::Now() - lastFood_ > habitat.FoodMinSpawnDelay) {
    const Ref<FoodGameObject>& food = Any(habitat.Foods);
    Vector2 at;
    if (GetFoilagePos(Radius - food->Radius, food->Radius * 1.5f, food->TreeHugger, habitat, at))
      if (Ref<FoodGameObject> grown = FoodInventoryController::Instance()->SpawnFood(food, at)) {
        grown->OriginHabitat = &habitat;
        foods_.push_back(grown);
        lastFood_ = Time::Now();
      }
  }
  if (SubFoilageController::Instance()->CountOf(*this) < habitat.MaxSubFoilagePerBioSphere) Place(habitat);
}

void BioSphere::Place(const SubFoilageHabitat& habitat) {
  SubFoilageController& plants = *SubFoilageController::Instance();
  const bool isRare = !habitat.RereObjects.empty() && Random::Value() < habitat.RareObjectChance;
  const bool isPlate = !isRare && !habitat.Plates.empty() && Random::Value() < habitat.PlateChance;
  const Ref<SubFoilageObject>& kind = Any(isRare    ? habitat.RereObjects
                                          : isPlate ? habitat.Plates
                                                    : habitat.Common);
  const float scale = Random::Range(kind->ScaleRange.x, kind->ScaleRange.y), radius = scale * kind->Radius;
  Vector2 at;
  if (!GetFoilagePos(Radius - radius, radius, kind->TreeHugger, habitat, at)) return;
  if (!plants.SpawnSubFoilage(habitat, kind, *this, at, scale, !isPlate) || !isPlate) return;
  for (int i = Random::Range(2, 6); i > 0; --i) {
    const Ref<SubFoilageObject>& other = Any(habitat.Common);
    const float size = Random::Range(other->ScaleRange.x, other->ScaleRange.y);
    if (!other->DontAllowPlates)
      plants.SpawnSubFoilage(habitat, other, *this, Around(at, 0, radius - size * other->Radius), size);
  }
}

// Somewhere in the cell, or at the foot of one of its trees; false without one.
bool BioSphere::GetFoilagePos(float reach, float radius, bool treeHugger, const SubFoilageHabitat& habitat,
                              Vector2& at) const {
  at = Around(Position, 0, reach);
  if (!treeHugger) return true;
  const auto trees = CollisionCircle::Owners<TreeObjectInstance>(Position, Radius, CollisionMask::Tree);
  if (trees.empty()) return false;
  const TreeObjectInstance& tree = *Any(trees);
  const float least = radius + tree.MasterObject().StemRadius;
  at = Around(OnMap(tree.Positions), least, least + habitat.TreeHugeDistance);
  return true;
}

void BioSphere::ShowLife() {
  const NatureController& nature = *NatureController::Instance();
  if (water_ > 0.2f && Time::Now() - lastRing_ > 5) {
    Vector2 at = nature.PosSafe2D(Around(Position, 0, Radius), 2);
    if (WildmereLib::GetDepth(at) < nature.WaterLevel() - 1.5f) {
      Effects::Fire("WaterRing", InWorld(at, nature.WaterLevel() + 0.05f));
      lastRing_ = Time::Now();
    }
  }
  if (!takesAnimals_ || nature.ViewMode() == NatureViewMode::OverView) return;
  const Vector3 at = InWorld(Position, WildmereLib::GetDepth(Position) + 2);
  if (MapDistance(CameraController::Instance()->MainCamera().Owner().Position(), at) > 40) return;
  const auto [pine, birch, spruce, alder, oak] = trees_;
  if (mountain_ > 0.4f) return Effects::Fire("Snow", at + Vector3(0, 4, 0));
  if (pine + birch + spruce > 0.18f || oak > 0.1f) Effects::Fire("ForestParticles", at);
  if (oak + alder + birch > 0.18f) Effects::Fire("FallingLeafs", at + Vector3(0, 2, 0));
}

// --- Who comes

bool BioSphere::HasRoomFor(const AnimalPopulationInstance& population) const {
  const auto animals = CollisionCircle::Owners<AnimalGameObject>(Position, Radius, CollisionMask::Animal);
  const auto own = std::count_if(animals.begin(), animals.end(), [&](const AnimalGameObject* animal) {
    return animal->Population == &population;
  });
  const AnimalPopulation& master = *population.MasterPopulation;
  return static_cast<int>(animals.size()) < master.MaxPopulationDensity &&
         own < master.MaxSelfPopulationDensity;
}

bool BioSphere::SpawnAnimals(AnimalPopulationInstance& population, const Vector3& from) {
  if (!takesAnimals_ || !population.Lists(*this) || !HasRoomFor(population) || !population.CanSpawn())
    return false;
  const AnimalPopulation& master = *population.MasterPopulation;
  AnimalGameObject* animal = AnimalController::Instance()->SpawnAnimal(
      Around(Position, 0, Radius - 1), Any(master.Animals), population, *this);
  if (!animal) return false;
  const Vector3 at = animal->Owner().Position();
  if (master.CanBePolar && at.y >= NatureController::Instance()->MountainLevel())
    animal->MakePolar();
  else if (Random::Value() < master.VariantChance)
    animal->MakeVariant();
  Effects::FireLater("Boom", at + Vector3(0, 1, 0), 1);
  Effects::MakeTrails(from, at, 1);
  return true;
}

// --- All cells

void BioGrid::Fields(FieldVisitor& f) {
  f("m_SphereCount", m_SphereCount), f("m_MaxFoodPerSphere", m_MaxFoodPerSphere),
      f("m_FirstAnimals", m_FirstAnimals);
  f("m_AnimalPopulations", m_AnimalPopulations), f("m_SubFoilageHabitats", m_SubFoilageHabitats);
}

void BioGrid::OnStart() {
  const float apart = NatureController::Instance()->Size() / static_cast<float>(m_SphereCount - 1),
              radius = apart / 2;
  auto add = [&](int column, int row, float shift, bool takesAnimals) {
    Vector2 at(static_cast<float>(column) * apart + shift, static_cast<float>(row) * apart + shift);
    bioSpheres_.push_back(std::make_unique<BioSphere>(at, radius, takesAnimals));
  };
  const int last = m_SphereCount - 1;
  for (int row = 0; row <= last; ++row)
    for (int column = 0; column <= last; ++column)
      add(column, row, 0, row > 0 && column > 0 && row < last && column < last);
  for (int row = 0; row < last; ++row)
    for (int column = 0; column < last; ++column) add(column, row, radius, true);
  for (const Ref<AnimalPopulation>& population : m_AnimalPopulations)
    populations_.push_back(std::make_unique<AnimalPopulationInstance>(population));
  CallAfter(0.2f, [this] { Begin(); });
}

// Nobody comes into an empty land: a few live there already.
void BioGrid::Begin() {
  for (const auto& cell : bioSpheres_) Evaluate(*cell);
  for (const auto& population : populations_)
    for (int i = 0; i < m_FirstAnimals; ++i)
      for (int tries = 0; tries < 30; ++tries) {
        BioSphere& cell = *Any(bioSpheres_);
        if (!population->Lists(cell)) continue;
        AnimalGameObject* animal = AnimalController::Instance()->SpawnAnimal(
            cell.Position, Any(population->MasterPopulation->Animals), *population, cell);
        if (!animal) continue;
        animal->BeThere();
        break;
      }
}

void BioGrid::OnFrame() {
  if (activeList_.empty())
    for (const auto& cell : bioSpheres_) activeList_.push_back(cell.get());
  std::swap(activeList_[static_cast<size_t>(Random::Range(0, static_cast<int>(activeList_.size())))],
            activeList_.back());
  Evaluate(*activeList_.back());
  activeList_.pop_back();
}

void BioGrid::SpawnAnimals(const Vector3& at, const Ref<AnimalPopulation>& wanted) {
  for (const auto& population : populations_) {
    if (population->MasterPopulation != wanted) continue;
    ++population->TreeCount;
    for (const auto& cell : bioSpheres_)
      if (cell->HitTest(OnMap(at))) cell->SpawnAnimals(*population, at);
  }
}

}  // namespace Wildmere
