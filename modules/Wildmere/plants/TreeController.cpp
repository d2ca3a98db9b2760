#include "modules/Wildmere/plants/TreeController.h"

#include <algorithm>
#include <limits>

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/habitat/Habitat.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void NatureObject::Fields(FieldVisitor& f) {
  f("SharedMesh", SharedMesh), f("Radius", Radius), f("StemRadius", StemRadius),
      f("BirdPlacements", BirdPlacements);
}

void TreeBrush::Fields(FieldVisitor& f) {
  f("BrushId", BrushId), f("Trees", Trees), f("animalPopulation", animalPopulation),
      f("BrushRadius", BrushRadius), f("BrushDelay", BrushDelay);
  f("TreesMinMaxGrowth", TreesMinMaxGrowth), f("TreesMaxMaxGrowth", TreesMaxMaxGrowth);
}
const Ref<NatureObject>& TreeBrush::GetRandomTree() const {
  return Trees.at(static_cast<size_t>(Random::Range(0, static_cast<int>(Trees.size()))));
}

// --- One tree

static constexpr float kDegrowLimit = 0.65f, kDegrowDelay = 0.72f, kDeathLimit = 0.13f, kGrowTime = 0.12f;

TreeObjectInstance::TreeObjectInstance(const Ref<TreeBrush>& brush, const Ref<NatureObject>& kind, Vector2 at)
    : brush_(brush),
      kind_(kind),
      crown_(*this, CollisionMask::Tree, at, kind->Radius),
      stem_(*this, CollisionMask::TreeStem, at, kind->StemRadius),
      perches_(kind->BirdPlacements.size()),
      growth_(0.25f),
      maxGrowth_(Random::Range(brush->TreesMinMaxGrowth, brush->TreesMaxMaxGrowth)) {
  Positions = InWorld(at);
  StandOnGround();
  Rotation =
      Quaternion::Euler(Random::Range(-5.0f, 5.0f), Random::Range(0.0f, 360.0f), Random::Range(-5.0f, 5.0f));
  Scale = {0.01f, 0.01f, 0.01f};
}

void TreeObjectInstance::StandOnGround() { Positions.y = WildmereLib::GetDepth(OnMap(Positions)); }

float TreeObjectInstance::ViewScale() const {
  const Ref<NatureController>& nature = NatureController::Instance();
  return nature && nature->ViewMode() == NatureViewMode::ZoomView ? 0.68f : 1;
}

void TreeObjectInstance::GrowTo(float growth) {
  growth_ = Clamp(growth, 0.0f, maxGrowth_);
  Scale = {growth_, growth_, growth_};
}

bool TreeObjectInstance::Grow(float seconds) {
  if (growth_ >= maxGrowth_ || IsCut()) return false;
  growPower_ += seconds;
  isTended_ = true;
  degrowTimer_ = kDegrowDelay;
  if (growPower_ <= kGrowTime) return false;
  growth_ = maxGrowth_;
  AudioHub::Play("TreeMaxGrows", Positions);
  return true;
}

bool TreeObjectInstance::CutDown(Vector2 way) {
  if (IsCut()) return false;
  cutDuration_ = Random::Range(0.3f, 0.5f);
  standing_ = Rotation;
  lying_ = Quaternion::FromTo({0, 1, 0}, way.SqrLength() > 0 ? InWorld(way) : Vector3(1, 0, 0)) * Rotation;
  fallsTo_ = Positions + InWorld(way) * 2;
  SendBirdsOff();
  return true;
}

bool TreeObjectInstance::Fall(float seconds) {
  cutTimer_ += seconds;
  float fallen = EaseIn(Easing::kQuadratic, Clamp01(cutTimer_ / cutDuration_));
  Rotation = Slerp(standing_, lying_, fallen);
  Positions = Lerp(Positions, fallsTo_, fallen * 0.3f);
  Scale = Lerp(Scale, {0.2f, 0.2f, 0.2f}, fallen * 0.25f);
  return cutTimer_ < cutDuration_ * 1.2f;
}

bool TreeObjectInstance::Update(float seconds) {
  if (IsCut()) {
    IsResting = false;
    return Fall(seconds);
  }
  if (!isTended_ && (growth_ < kDegrowLimit || Positions.y < WildmereLib::Map().waterLevel)) {
    degrowTimer_ -= seconds;
    if (degrowTimer_ <= 0 && (growth_ -= seconds) <= kDeathLimit) return false;
  }
  isTended_ = false;
  Bounce(seconds);
  return true;
}

// Up like a spring; its width comes a little later.
void TreeObjectInstance::Bounce(float seconds) {
  IsResting = std::abs(growth_ - Scale.y) < 0.004f && std::abs(speed_) < 0.03f &&
              std::abs(Scale.y - Scale.x) < 0.004f;
  if (IsResting) return;
  speed_ += ((growth_ - Scale.y) * 170 - speed_ * 9) * seconds;
  Scale.y = std::max(0.01f, Scale.y + speed_ * seconds);
  Scale.x = Scale.z = Scale.x + (growth_ * 2 - Scale.y - Scale.x) * Clamp01(seconds * 9);
}

bool TreeObjectInstance::HasAvailableBirdPlacements() const {
  return !IsCut() && std::count(perches_.begin(), perches_.end(), nullptr) > 0;
}

int TreeObjectInstance::SubscribeBirdInterest(Percher& bird) {
  const int count = static_cast<int>(perches_.size()), first = Random::Range(0, count);
  for (int i = 0; i < count && !IsCut(); ++i)
    if (Percher*& perch = perches_[static_cast<size_t>((first + i) % count)]; !perch) {
      perch = &bird;
      return (first + i) % count;
    }
  return -1;
}
void TreeObjectInstance::UnsubscribeBirdInterest(const Percher& bird) {
  std::replace(perches_.begin(), perches_.end(), const_cast<Percher*>(&bird), static_cast<Percher*>(nullptr));
}

void TreeObjectInstance::SendBirdsOff() {
  for (Percher* bird : std::vector<Percher*>(perches_))
    if (bird) bird->FlyOffTree();
}

// --- All trees

void TreeController::Fields(FieldVisitor& f) {
  f("m_TreeBrushes", m_TreeBrushes), f("m_InitialForests", m_InitialForests),
      f("m_ForestsTreeRange", m_ForestsTreeRange);
  f("m_DenseForestPercentage", m_DenseForestPercentage),
      f("m_ForestTreesInnerSpread", m_ForestTreesInnerSpread);
  f("m_ForestIterations", m_ForestIterations), f("m_ForestSpread", m_ForestSpread),
      f("m_TreeDensityRadius", m_TreeDensityRadius);
}

void TreeController::OnStart() {
  NatureController::Instance()->OnGroundChanged.Add(this, &TreeController::OnGroundChanged);
}
void TreeController::OnGroundChanged() {
  for (const auto& tree : trees_) tree->StandOnGround();
}

void TreeController::OnFrame() {
  const size_t before = trees_.size();
  std::erase_if(trees_, [&](const std::unique_ptr<TreeObjectInstance>& tree) {
    if (tree->Update(Time::DeltaTime())) return false;
    tree->SendBirdsOff();
    Count(OnMap(tree->Positions), -1);
    return true;
  });
  if (trees_.size() != before) ++NatureController::Instance()->TreeVersion;
}

void TreeController::Count(Vector2 at, int change) {
  for (TreeObjectInstance* tree :
       CollisionCircle::Owners<TreeObjectInstance>(at, m_TreeDensityRadius, CollisionMask::Tree))
    tree->Density += change;
}

TreeObjectInstance* TreeController::PlaceTree(Vector2 at, const Ref<TreeBrush>& brush,
                                              const Ref<NatureObject>& kind) {
  NatureController& nature = *NatureController::Instance();
  at = nature.PosSafe2D(at, kind->Radius);
  if (WildmereLib::GetDepth(at) < nature.WaterLevel() ||
      CollisionCircle::Any(at, kind->Radius, CollisionMask::Tree))
    return nullptr;
  Count(at, 1);
  const auto around = CollisionCircle::All(at, m_TreeDensityRadius, CollisionMask::Tree).size();
  trees_.push_back(std::make_unique<TreeObjectInstance>(brush, kind, at));
  TreeObjectInstance& tree = *trees_.back();
  tree.Density = static_cast<int>(around);
  nature.GetSegement(at).Trees.Add(tree);
  ++nature.TreeVersion;
  return &tree;
}

TreeObjectInstance* TreeController::NearestTree(Vector2 at, bool withFreePerch) const {
  TreeObjectInstance* nearest = nullptr;
  float least = std::numeric_limits<float>::infinity();
  for (const auto& tree : trees_) {
    float away = Distance(OnMap(tree->Positions), at);
    if (away <= 1 || away >= least || tree->IsCut() || (withFreePerch && !tree->HasAvailableBirdPlacements()))
      continue;
    least = away;
    nearest = tree.get();
  }
  return nearest;
}

// --- The first forests

static Vector2 AnyStep() {
  return {static_cast<float>(Random::Range(-1, 2)), static_cast<float>(Random::Range(-1, 2))};
}

void TreeController::GenerateVegetation() {
  const float size = NatureController::Instance()->Size(),
              radius = m_TreeBrushes.back()->GetRandomTree()->Radius;
  const float apart =
      0.3f * std::sqrt(size * size * 2 * radius * radius / static_cast<float>(m_InitialForests));
  auto anywhere = [&] { return Vector2(Random::Range(0.05f, 0.95f), Random::Range(0.05f, 0.95f)) * size; };
  Vector2 at = anywhere();
  for (int i = 0; i < m_InitialForests; ++i) {
    const Ref<TreeBrush>& brush =
        m_TreeBrushes[static_cast<size_t>(Random::Range(0, static_cast<int>(m_TreeBrushes.size())))];
    at = NatureController::Instance()->PosSafe2D(
        at + AnyStep() * Random::Range(apart * m_ForestSpread, 2 * apart * m_ForestSpread), 0);
    const float trees = Random::Range(m_ForestsTreeRange.x, m_ForestsTreeRange.y);
    if (static_cast<float>(i) < m_DenseForestPercentage * static_cast<float>(m_InitialForests))
      GenerateDenseForest(at, brush, trees);
    else
      GeneratePathForest(anywhere(), brush, trees);
  }
}

// A close grid of tries, of which only those have room that keep apart.
void TreeController::GenerateDenseForest(Vector2 at, const Ref<TreeBrush>& brush, float trees) {
  const Ref<NatureObject>& kind = brush->GetRandomTree();
  const int side = static_cast<int>(kind->Radius * trees * 0.2f);
  for (int i = -side; i < side; ++i)
    for (int j = -side; j < side; ++j) {
      Vector2 loose(Random::Range(-0.5f, 0.5f) * kind->Radius, Random::Range(-0.5f, 0.5f) * kind->Radius);
      if (TreeObjectInstance* tree =
              PlaceTree(at + Vector2(static_cast<float>(i), static_cast<float>(j)) + loose, brush,
                        brush->GetRandomTree()))
        tree->GrowTo(Random::Range(brush->TreesMinMaxGrowth, brush->TreesMaxMaxGrowth));
    }
}

// Groups along a way that winds through the land.
void TreeController::GeneratePathForest(Vector2 at, const Ref<TreeBrush>& brush, float trees) {
  const NatureController& nature = *NatureController::Instance();
  for (int step = 1; step < m_ForestIterations; ++step) {
    const Ref<NatureObject>& kind = brush->GetRandomTree();
    const float inner = kind->Radius * m_ForestTreesInnerSpread;
    at = nature.PosSafe2D(at + AnyStep().Normalized() * Random::Range(inner, 2 * inner), 0);
    for (int i = 0; i < CeilToInt(trees); ++i) {
      const float angle = Random::Range(0.0f, 2 * kPi);
      Vector2 place = nature.PosSafe2DWithScatter(
          at + Vector2(std::sin(angle), std::cos(angle)) * brush->BrushRadius, kind->Radius);
      if (TreeObjectInstance* tree = PlaceTree(place, brush, kind)) tree->GrowTo(brush->TreesMaxMaxGrowth);
    }
  }
}

}  // namespace Wildmere
