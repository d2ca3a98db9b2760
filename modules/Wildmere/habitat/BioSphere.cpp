/*
 * Judges one cell in passes and lets life follow the result. A pass measures ground and trees
 * first, because the test of a habitat only compares the stored shares. Then populations gain or
 * lose the cell, undergrowth and food grow or wither, and effects are shown. What the land answers
 * about trees and animals is kept in registers, which are dropped when the pass ends. SpawnAnimals
 * runs outside a pass, so it drops the animal register itself before it counts.
 */
#include "modules/Wildmere/habitat/BioSphere.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/effects/AnimalTrail.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/food/FoodGameObject.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/plants/SubFoilageController.h"

using namespace engine;

namespace Wildmere {

// At a random angle, so far away.
static Vector2 Around(Vector2 middle, float least, float most) {
  const Vector2 way = Heading(Random::Range(0.0f, 360.0f));
  // The distance is drawn, not the area, so with a least of 0 the points lie denser near the
  // middle.
  return middle + way * Random::Range(least, most);
}

BioSphere::BioSphere(Vector2 position, float radius, int maxFood, bool animalSphere)
    : Position(position), Radius(radius), MaxFood(maxFood), AnimalSphere(animalSphere) {}

template <class T>
const std::vector<T*>& BioSphere::Register<T>::Get(const BioSphere& cell, int mask) {
  constexpr size_t kMost = 128;
  // The exchange marks the register as fresh and tells whether it was so already; only a stale one
  // asks the land again. The mask therefore counts only for the first call after a reset.
  if (std::exchange(isFresh, true)) return found;
  found = CollisionRefObject::GetAll<T>(cell.Position, cell.Radius, mask);
  // No more than 128 are kept, so shares, densities and head counts rest on those alone.
  found.resize(std::min(found.size(), kMost));
  return found;
}

// --- What it is like

void BioSphere::MeasureGround() {
  const int version = NatureController::Instance()->GroundVersion;
  // Stores the new version and compares the old one in a single step. While the ground stays the
  // same, a pass costs nothing here and the old shares remain.
  if (std::exchange(lastGroundVersion_, version) == version) return;
  const WildmereLib::GroundStatistics ground = WildmereLib::GetGroundStatistics(Position, Radius);
  // The three shares are parts of one total: 30 water, 50 mid and 20 mountain give 0.3, 0.5 and
  // 0.2.
  const auto all = static_cast<float>(ground.water + ground.mid + ground.mountain);
  waterP_ = static_cast<float>(ground.water) / all;
  midP_ = static_cast<float>(ground.mid) / all;
  mountainP_ = static_cast<float>(ground.mountain) / all;
}

void BioSphere::MeasureTrees() {
  const int version = NatureController::Instance()->TreeVersion;
  // The stored version starts at 0, so the cell keeps its first shares, no trees and all empty,
  // until the tree version leaves 0.
  if (std::exchange(lastObjectVersion_, version) == version) return;
  // The shares are summed up below, so they have to start from nothing.
  treeShares_.fill(0);
  for (const TreeObjectInstance* tree : treeRegister_.Get(*this, CollisionMask::Tree)) {
    const int species = static_cast<int>(tree->OriginTreeBrush->BrushId);
    // The ratio of the radii, squared below, is the ratio of the areas: a crown of radius 1 in a
    // cell of radius 5 adds 0.2 * 0.2 = 0.04. Crowns that overlap each count in full, so a sum may
    // pass 1.
    const float crown = tree->MasterObject->Radius / Radius;
    // Other plants and trees with a negative BrushId are passed over. An id of 5 or more makes
    // at() throw.
    if (tree->MasterObject->Category == NatureObjectCategory::Tree && species >= 0)
      treeShares_.at(static_cast<size_t>(species)) += crown * crown;
  }
  // The BrushId is the index, so this order must agree with the ids of the brushes, and with the
  // same line in the other methods that unpack the shares.
  const auto [pineP, birchP, spruceP, alderP, oakP] = treeShares_;
  // Alder and oak are left out, so the ground under them counts as empty.
  treeP_ = pineP + birchP + spruceP;
  emptyP_ = 1 - treeP_;
}

bool BioSphere::CheckTreeDencity(Vector2 minMax) {
  // Both ends of the range count as inside. A cell without trees gives false.
  return std::ranges::any_of(treeRegister_.Get(*this, CollisionMask::Tree), [&](const auto* tree) {
    const auto density = static_cast<float>(tree->Density);
    return density >= minMax.x && density <= minMax.y;
  });
}

bool BioSphere::Evaluate(const HabitatSO& h) {
  // Shares that equal the wanted ones are enough, so a habitat that asks for 0 is content with any
  // ground.
  if (waterP_ < h.WaterPercent || midP_ < h.MidPercent || mountainP_ < h.MountainPercent) return false;
  const auto [pineP, birchP, spruceP, alderP, oakP] = treeShares_;
  // The density matters only where some tree share is wanted. A habitat that wants 0.2 birch fails
  // in a cell with 0.25 if no tree there has a density in the range; one that wants no trees never
  // asks.
  for (auto [has, wants] : {std::pair(birchP, h.BirchPercent), std::pair(pineP, h.PinePercent),
                            std::pair(spruceP, h.SprucePercent), std::pair(alderP, h.AlderPercent),
                            std::pair(oakP, h.OakPercent), std::pair(treeP_, h.TreePercent)})
    if (has < wants || (wants != 0 && !CheckTreeDencity(h.GeneralTreeDensity))) return false;
  return emptyP_ >= h.EmptyPercent;
}

void BioSphere::Evaluate(const Populations& animalPopulations, const Habitats& subFoilageHabitats) {
  // Both measurements must come before the first test of a habitat, which would otherwise see the
  // shares of an earlier pass.
  MeasureGround();
  MeasureTrees();
  if (AnimalSphere)
    for (const auto& population : animalPopulations) {
      // The list is touched only when the answer changes. This keeps a cell from being listed
      // twice and the animals from being told again in each pass.
      const bool fits = Evaluate(*population->MasterPopulation), listed = population->Lists(*this);
      if (fits && !listed) population->AddBioSphere(*this);
      if (!fits && listed) population->RemoveBioSphere(*this);
    }
  for (const Ref<SubFoilageHabitat>& habitat : subFoilageHabitats) {
    // The iterator stays valid down to the erase, because the list grows only on the branch that
    // doesn't use it again.
    const auto active = std::ranges::find(activeSubFoilageHabitats_, habitat.Get());
    const bool wasActive = active != activeSubFoilageHabitats_.end();
    if (Evaluate(*habitat)) {
      if (!wasActive) activeSubFoilageHabitats_.push_back(habitat.Get());
      // Called in each pass while the habitat fits, so the cell fills up little by little.
      Grow(*habitat);
    } else if (wasActive) {
      activeSubFoilageHabitats_.erase(active);
      Wither(*habitat);
    }
  }
  ShowWaterRings();
  ShowParticles();
  // The registers hold bare pointers to trees and animals, which may be gone by the next pass.
  animalRegister_.isFresh = treeRegister_.isFresh = false;
}

// --- What grows there

void BioSphere::Grow(const SubFoilageHabitat& habitat) {
  // Food has its own limit and delay, so it comes before the check that may end this method.
  GrowFood(habitat);
  // Some have withered by themselves.
  std::erase_if(subFoilageInstances_, [](const auto& plant) { return plant.expired(); });
  // The plants of all habitats in this cell are counted together against the limit of this one.
  if (static_cast<int>(subFoilageInstances_.size()) >= habitat.MaxSubFoilagePerBioSphere) return;
  // The chances are tried in turn. With 0.1 for rare objects and 0.2 for plates, and all lists
  // filled, a rare one comes in 10% of cases, a plate in 0.9 * 0.2 = 18%, and an ordinary object
  // in the other 72%.
  if (!habitat.RereObjects.empty() && Random::Value() < habitat.RareObjectChance)
    PlaceObject(habitat, habitat.GetRandomRareObject());
  else if (!habitat.Plates.empty() && Random::Value() < habitat.PlateChance)
    PlacePlates(habitat);
  else if (!habitat.Objects.empty())
    PlaceObject(habitat, habitat.GetRandomObject());
}

void BioSphere::GrowFood(const SubFoilageHabitat& habitat) {
  if (habitat.Foods.empty() || static_cast<int>(foodObjects_.size()) >= MaxFood ||
      Time::Now() - lastFoodSpawn_ <= habitat.FoodMinSpawnDelay)
    return;
  const Ref<FoodGameObject>& food = habitat.GetRandomFood();
  // The fixed scale of 1.5 matters only for food that stands at a tree, where it widens the gap to
  // the stem.
  const Vector2 at = GetFoilagePos(Radius - food->Radius, food->Radius, food->TreeHugger, 1.5f, habitat);
  if (at == Vector2()) return;
  const Ref<FoodGameObject> grown = SubFoilageController::Instance()->SpawnFood(food, at, *this, habitat);
  if (!grown) return;
  foodObjects_.push_back(grown);
  // Set only after a success, so food that found no place is tried again in the next pass without
  // the delay.
  lastFoodSpawn_ = Time::Now();
}
void BioSphere::RemoveFood(FoodGameObject& food) { std::erase(foodObjects_, Ref<FoodGameObject>(&food)); }

void BioSphere::PlaceObject(const SubFoilageHabitat& habitat, const Ref<SubFoilageObject>& object) {
  const float scale = Draw(object->ScaleRange);
  // The first argument is shortened by the scaled radius, so a plant away from trees lies wholly
  // inside the cell.
  const Vector2 at =
      GetFoilagePos(Radius - scale * object->Radius, object->Radius, object->TreeHugger, scale, habitat);
  if (at == Vector2()) return;
  if (const auto plant = SubFoilageController::Instance()->SpawnSubFoilage(habitat, object, at, scale, true))
    subFoilageInstances_.push_back(plant);
}

// One, and a few others on it.
void BioSphere::PlacePlates(const SubFoilageHabitat& habitat) {
  SubFoilageController& controller = *SubFoilageController::Instance();
  const Ref<SubFoilageObject>& plate = habitat.GetRandomPlate();
  const float scale = Draw(plate->ScaleRange);
  const Vector2 at =
      GetFoilagePos(Radius - scale * plate->Radius, plate->Radius, plate->TreeHugger, scale, habitat);
  if (at == Vector2()) return;
  if (const auto placed = controller.SpawnSubFoilage(habitat, plate, at, scale, false))
    subFoilageInstances_.push_back(placed);
  // The upper bound is drawn anew before each round and lies between 2 and 5, so there are two to
  // five rounds. The limit per cell was checked before the plate, so one call may pass it by up to
  // five plants.
  for (int k = 0; !habitat.Objects.empty() && k < Random::Range(2, 6); ++k) {
    const Ref<SubFoilageObject>& companion = habitat.GetRandomObject();
    // A companion that is refused still uses up its round.
    if (companion->DontAllowPlates) continue;
    const float size = Draw(companion->ScaleRange);
    // The companion stays within the plate: with scaled radii of 2 and 0.5 its middle is at most
    // 1.5 from the plate's.
    const Vector2 beside = Around(at, 0, scale * plate->Radius - size * companion->Radius);
    if (const auto placed = controller.SpawnSubFoilage(habitat, companion, beside, size, true))
      subFoilageInstances_.push_back(placed);
  }
}

Vector2 BioSphere::GetFoilagePos(float r, float radius, bool treeHugger, float scale,
                                 const SubFoilageHabitat& hab) {
  if (!treeHugger) return Around(Position, 0, r);
  const auto& trees = treeRegister_.Get(*this, CollisionMask::Tree);
  if (trees.empty()) return {};
  const TreeObjectInstance& tree = *Any(trees);
  // The plant must clear the stem: radius 0.4, scale 1.5 and a stem of 0.2 give at least 0.8 from
  // the tree's middle. Such a place may lie outside the cell.
  const float least = radius * scale + tree.MasterObject->StemRadius;
  return Around(tree.CollisionPosition, least, least + hab.TreeHugeDistance);
}

void BioSphere::Wither(const SubFoilageHabitat& habitat) {
  std::erase_if(subFoilageInstances_, [&habitat](const std::weak_ptr<SubFoilageInstance>& listed) {
    const auto plant = listed.lock();
    // Plants of other habitats stay. Those that are gone already are dropped from the list,
    // whatever habitat they had.
    if (plant && &plant->OriginHabitat != &habitat) return false;
    if (plant) plant->Die(false);
    return true;
  });
  for (const Ref<FoodGameObject>& food : foodObjects_)
    if (food->OriginHabitat == &habitat) food->KillMe();
}

// --- What can be seen of it

void BioSphere::ShowWaterRings() {
  const NatureController& nc = *NatureController::Instance();
  if (waterP_ <= 0.2f || Time::Now() - lastWaterRing_ <= 5) return;
  const Vector2 at = nc.PosSafe2D(Around(Position, 0, Radius), 2);
  // Depth is measured upwards here: with a water level of 10 the ground must lie below 8.5. If it
  // doesn't, the time isn't set, and the next pass tries another place.
  if (WildmereLib::GetDepth(at) >= nc.WaterLevel - 1.5f) return;
  Effects::MarkAtPos("WaterRingEffect", InWorld(at, nc.WaterLevel));
  lastWaterRing_ = Time::Now();
}

void BioSphere::ShowParticles() const {
  if (!AnimalSphere || NatureController::Instance()->ViewMode != NatureViewMode::ZoomView) return;
  const auto [pineP, birchP, spruceP, alderP, oakP] = treeShares_;
  // Alder alone never makes a forest, but below it helps to bring falling leaves once oak or the
  // other trees have made one.
  const bool forest = treeP_ > 0.18f || oakP > 0.1f, snow = mountainP_ > 0.4f;
  if (!forest && !snow) return;
  const Vector3 eye = CameraController::Instance()->MainCamera().Owner().Position();
  if (Distance(OnMap(eye), Position) >= 40) return;
  const Vector3 at = InWorld(Position, WildmereLib::GetDepth(Position) + 2);
  // Snow goes before forest: a cell that is both shows only snow.
  if (snow) return Effects::Fire("SnowEffect", at);
  Effects::Fire("ForestParticles", at);
  if (oakP + alderP + birchP > 0.18f) Effects::Fire("FallingLeafs", at);
}

// --- Who comes

bool BioSphere::EvaluatePopulation(const AnimalPopulationInstance& popInst) {
  const auto& animals = animalRegister_.Get(*this, CollisionMask::Animal);
  const AnimalPopulation& master = *popInst.MasterPopulation;
  // First the animals of all kinds are held against their limit, then those of this population
  // against its own.
  if (static_cast<int>(animals.size()) >= master.MaxPopulationDensity) return false;
  const auto own = std::ranges::count(animals, &popInst, &AnimalObjectInstance::PopulationInstance);
  return own < master.MaxSelfPopulationDensity;
}

void BioSphere::SpawnAnimals(AnimalPopulationInstance& popInst, const Vector3& emitPos) {
  // Animals have moved since the register was filled, so the room must be counted afresh.
  animalRegister_.isFresh = false;
  if (!AnimalSphere || !popInst.Lists(*this) || !EvaluatePopulation(popInst) || !popInst.CanSpawn()) return;
  const AnimalPopulation& master = *popInst.MasterPopulation;
  AnimalObjectInstance* animal = AnimalController::Instance()->SpawnAnimal(
      Around(Position, 0, Radius - 1), master.GetRandomAnimal(), popInst, *this, emitPos);
  if (!animal) return;
  // The place is read back from the animal, so the effects appear where it stands and not at the
  // point that was drawn.
  const Vector3 at = animal->trans->Position();
  // Polar goes before variant. An animal that could be polar but stands below the mountain level
  // may still become a variant.
  if (master.CanBePolar && WildmereLib::GetDepth(OnMap(at)) >= NatureController::Instance()->MountainLevel)
    animal->MakePolar();
  else if (master.UsesVariant && Random::Value() < master.VariantChance)
    animal->MakeVariant();
  Effects::Fire("BoomEffect", at, {.delay = 1});
  AnimalTrail::MakeTrails(emitPos, at, 1);
}

}  // namespace Wildmere
