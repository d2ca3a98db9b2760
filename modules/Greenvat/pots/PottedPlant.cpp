#include "modules/Greenvat/pots/PottedPlant.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/shell/ParticleSystemHub.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr int32_t kMostSegments = 9;  // up to the ceiling
static constexpr float kHead = 1.45f, kPokeReach = 1.5f, kPokeDelay = 0.1f, kPokeIncrease = 1.1f;
static constexpr int kPokeLevels = 10;

void PottedPlant::Fields(FieldVisitor& f) {
  f("potID", potID), f("growingPivot", growingPivot), f("bottomSegment", bottomSegment),
      f("middleSegments", middleSegments), f("segmentHeight", segmentHeight);
}

PotSaveData& PottedPlant::Save() const { return Game().Data().Pots().at(static_cast<size_t>(potID)); }

bool PottedPlant::HasReachedMaxGrowth() const { return Save().growthProgress >= kMostSegments; }

Vector2 PottedPlant::SecondsLeftToGrowNextSegment() const {
  return {static_cast<float>(Timestamp::Now() - Save().lastGrownTimestamp),
          static_cast<float>(PotSaveData::SecondsToGrowToNextLevel(Save().growthProgress))};
}

// --- Coming and going

void PottedPlant::Setup() {
  const PlantSaveData* plant = Game().Data().GetDataForPlantId(Save().plantID);
  if (!plant) return;
  Plant(*plant);
  Save().UpdateGrowthProgressBasedOnTime(Timestamp::Now(), kMostSegments);
  while (static_cast<int32_t>(SegmentCount()) < Save().growthProgress) AddNewSegment();
  topScale_ = hasTop_ ? 1 : 0;
  ApplySilhouette();
}

void PottedPlant::OnFocus(bool focused) {
  if (focused && HasPlant()) Save().UpdateGrowthProgressBasedOnTime(Timestamp::Now(), kMostSegments);
}

void PottedPlant::Plant(const PlantSaveData& plant) {
  random = RandomSource(static_cast<uint64_t>(plant.id + potID + plant.baseType));
  leaf_ = Game().Plants().ColorsOf(plant.colorSetIndex).leaf;
  pattern_ = Game().Plants().BlueprintOf(plant.baseType).pottedPattern;
  grows_.clear();
  for (const PlantSaveData::AccessoryInfo& info : plant.accessoriesInfo)
    grows_.insert(grows_.end(), static_cast<size_t>(Clamp(info.count, 0, 5)), info.accessoryId);
  if (grows_.empty()) {
    const PlantBlueprint& species = Game().Plants().BlueprintOf(plant.baseType);
    grows_ = {species.branchAccessory, species.blobAccessory, species.branchAccessory};
  }
  figure_ = std::make_unique<CharacterFigure>(Game().Plants(), plant, false, &Owner());
  _state = State::Idle;
}

void PottedPlant::PotPlantID(int32_t plantID, int32_t count) {
  RemoveCurrentPlant();
  const PlantSaveData* plant = Game().Data().GetDataForPlantId(plantID);
  if (!plant) return;
  Plant(*plant);
  Grow();
  Save().PlantNew(plantID, std::min(count, kMostSegments), Timestamp::Now());
}

void PottedPlant::RemoveCurrentPlant() {
  for (const auto& segment : segments)
    ParticleSystemHub::Play(&ParticleSystemHub::pottedPlantSegmentRemovalParticles, segment->Center(),
                            Random::Range(0.5f, 1.0f));
  segments.clear();
  figure_ = nullptr;
  hasTop_ = false;
  topScale_ = 0;
  _growTime = -1;
  _state = State::None;
}

// --- Growing

void PottedPlant::Grow() {
  const bool isBusy = _growTime >= 0 || (segments.size() > 1 && segments[1]->IsGrowing());
  if (isBusy || !HasPlant() || static_cast<int32_t>(SegmentCount()) >= kMostSegments) return;
  _state = State::Growing;
  PotSaveData& save = Save();
  save.growthProgress =
      std::min(kMostSegments, std::max(save.growthProgress, static_cast<int32_t>(SegmentCount()) + 1));
  save.lastGrownTimestamp = Timestamp::Now();
  _growTime = segments.empty() ? 0 : Random::Range(0.5f, 1.0f);
  if (!segments.empty()) {
    _endPrepareGrow = true;
    segments.front()->PrepareGrow();
  }
  Sounds().PlayEffect("plantFootstepsMedium", Owner().Position());
}

size_t PottedPlant::NextMiddleSegment() {
  const size_t kinds = middleSegments.size();
  if (pattern_.empty()) return static_cast<size_t>(random.Range(0, static_cast<int>(kinds)));
  return static_cast<size_t>(pattern_[(segments.size() - 1) % pattern_.size()]) % kinds;
}

// The bottom comes first, then the head; all others push up from between them.
void PottedPlant::AddNewSegment() {
  if (segments.size() == 1 && !hasTop_) {
    hasTop_ = true;
    topScale_ = 0;
    return;
  }
  const bool isBottom = segments.empty();
  const SceneObject& look = isBottom ? *bottomSegment : *middleSegments[NextMiddleSegment()];
  Ref<SceneObject> made = Instantiate(const_cast<SceneObject*>(&look), &Owner());
  for (const Ref<Renderer>& renderer : made->GetAllBelow<Renderer>()) {
    PropertyBlock block = renderer->GetPropertyBlock();
    block.SetColor("_Color", leaf_);
    renderer->SetPropertyBlock(block);
  }
  if (!isBottom) PopulateSegmentWithAccessories(*made);
  segments.insert(segments.begin() + (isBottom ? 0 : 1),
                  std::make_unique<PottedPlantSegment>(made, segmentHeight, random));
}

// The stem bears what the plant itself does, on most of its pieces.
void PottedPlant::PopulateSegmentWithAccessories(SceneObject& segment) {
  static constexpr float kProbability = 0.75f, kSize = 1.9f;
  for (float side : {1.0f, -1.0f}) {
    const int32_t id =
        grows_[static_cast<size_t>(random.Range(0, static_cast<int>(grows_.size()))) % grows_.size()];
    const float height = random.Range(0.25f, 0.75f) * segmentHeight;
    if (random.Range(0.0f, 1.0f) > kProbability) continue;
    const AccessoryBlueprint* accessory = Game().Plants().Accessories()->IDToBlueprint(id);
    if (!accessory || !accessory->basePrefab) continue;
    const Ref<SceneObject> grown = Instantiate(&*accessory->basePrefab, &segment);
    grown->SetLocalPosition({side * 0.2f, height, -0.2f});
    grown->SetLocalEulerAngles({0, 180, side * 52});
    grown->SetLocalScale(kSize);
  }
}

void PottedPlant::PerformGrow() {
  const size_t before = segments.size();
  AddNewSegment();
  ApplySilhouette();
  const size_t index = before == 0 ? 0 : 1;
  Sounds().PlayEffect("labPottedPlantGrow", Owner().Position());
  if (segments.size() > before) segments[index]->Grow();
  const float all = static_cast<float>(segments.size());
  for (size_t i = index + 1; i < segments.size(); ++i) {
    const float share = static_cast<float>(i - index) / std::max(1.0f, all - 1);
    segments[i]->PlayGrowReaction(share * all / 10, 1 + share);
  }
  if (std::exchange(_endPrepareGrow, false)) segments.front()->PrepareGrowEnd();
}

// It is thinner the higher it is.
void PottedPlant::ApplySilhouette() {
  for (size_t i = 0; i < segments.size(); ++i)
    segments[i]->SetScale(1.05f - 0.22f * static_cast<float>(i) / static_cast<float>(kMostSegments));
}

// --- Each frame

void PottedPlant::Tick() {
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  if (!HasPlant()) return;
  if (_wateringValue >= 1) {
    _wateringValue = 0;
    Grow();
  }
  const Vector2 waits = SecondsLeftToGrowNextSegment();
  const int32_t count = static_cast<int32_t>(SegmentCount());
  if (_state == State::Idle && (waits.x > waits.y || Save().growthProgress > count)) {
    Grow();
  } else if (_state == State::Growing && _growTime >= 0) {
    if ((_growTime -= seconds) <= 0) {
      PerformGrow();
      _growTime = -1;
    }
  } else if (_state == State::Growing) {
    count >= Save().growthProgress ? void(_state = State::Idle) : Grow();
  }
  Vector3 pivot = growingPivot->Position();
  float moves = 0;
  if (_state != State::Growing) Interact();
  for (const auto& segment : segments) {
    segment->Tick(pivot, seconds);
    pivot = segment->Pivot();
    moves += segment->TakeMovement();
  }
  if (moves > 1)
    Sounds().PlayLoop("labPottedPlantMoves", _movementLoop, Owner().Position(),
                      Clamp01(moves / static_cast<float>(segments.size())));
  GrowTop(seconds);
}

void PottedPlant::GrowTop(float seconds) {
  if (!hasTop_) return;
  topScale_ = MoveTowards(topScale_, 1, seconds * 1.4f);
  static const Curve kGrow("0:0.01 0.5:1.2 0.75:0.92 1:1");
  CharacterFigure::Stance stance;
  const Vector3 pivot = segments.back()->Pivot(), up = segments.back()->Object().Up();
  stance.scale = kHead * 1.5f * kGrow(topScale_);
  stance.at = pivot + up * (kHead * kGrow(topScale_)) + Vector3(0, 0, -0.2f);
  stance.lean = -std::atan2(up.x, up.y) * kRadToDeg + 2 * std::sin(time_ * 1.3f);
  figure_->AnimateMouthReaction(topScale_ < 1 || segments.back()->TakeMovement() > 0.4f ? "MouthHappyLoop"
                                                                                        : "Idle");
  figure_->TickPotted(stance, seconds);
  figure_->Show(stance.at.z);
}

// --- Who comes near

void PottedPlant::Interact() {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!plant || segments.empty()) return;
  const Vector3 visitor = plant->GetCenterPosition(), away = visitor - Owner().Position();
  if (std::abs(away.x) > 5) return;
  float weight = 1;
  auto nearest = std::ranges::min_element(
      segments, {}, [&](const auto& segment) { return std::abs(segment->Center().y - visitor.y); });
  for (auto segment = nearest; segment != segments.end(); ++segment, weight *= 0.8f)
    (*segment)->LookAtPos(visitor, weight);
  if (figure_ && hasTop_) figure_->LookAt(visitor);
}

bool PottedPlant::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  if (HasPlant()) PokeSegmentAtPos(touch.ScreenPositionAtDepthOnPlane(Owner().Position().z));
  return false;
}

// The poke runs up and down the stem.
void PottedPlant::PokeSegmentAtPos(const Vector3& position) {
  const auto away = [&](const auto& segment) { return Distance(segment->Center().XY(), position.XY()); };
  const auto poked = std::ranges::min_element(segments, {}, away);
  if (poked == segments.end() || away(*poked) > kPokeReach) return;
  (*poked)->AnimatePoke(1, 0);
  const int start = static_cast<int>(poked - segments.begin()), count = static_cast<int>(segments.size());
  float delay = kPokeDelay;
  for (int level = 1; level <= kPokeLevels; ++level) {
    delay = (delay + kPokeDelay) * kPokeIncrease;
    const float speed = 1 + 0.5f * static_cast<float>(level) / kPokeLevels;
    for (int i : {start - level, start + level})
      if (i >= 0 && i < count) segments[static_cast<size_t>(i)]->AnimatePoke(speed, delay);
  }
}

}  // namespace Greenvat
