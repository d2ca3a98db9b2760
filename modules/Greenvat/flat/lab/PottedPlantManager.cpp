/*
 * Throws a line of seedlings into a pot and looks after the pots they land in. MoveSeedlingsToPot
 * takes the seedlings over from SeedlingManager and notes the target pot and the parent. Tick then
 * flies them in, and once the last has landed it plants the parent's data in the pot, with the
 * number of seedlings. Until then target_, parent_ and count_ describe that batch, which Tick
 * closes by setting count_ to 0. The meter is worked out apart from this, from the saved pot data.
 */
#include "modules/Greenvat/flat/lab/PottedPlantManager.h"

#include <algorithm>
#include <limits>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kFirstPot = -3, kPotStep = 6, kPotFloor = -2.62f, kPottingTime = 1;
static constexpr Vector2 kMeterPlace{0, -1.45f};
static constexpr Color kEarth{0.5f, 0.33f, 0.25f, 1}, kDial{1, 0.98f, 0.93f, 1}, kRim{0.95f, 0.68f, 0.25f, 1},
    kLeaf{0.35f, 0.70f, 0.41f, 1}, kPale{0.80f, 0.88f, 0.74f, 1};

PottedPlantManager::PottedPlantManager(const Surroundings& around, ApplicationDataManager& data)
    : around_(around), data_(data) {
  for (PotSaveData& save : data.Pots()) {
    // The place follows from potID and not from the order of the saves: 0 stands at x -3 and 1 at
    // x 3.
    const Vector2 at(kFirstPot + kPotStep * static_cast<float>(save.potID), kPotFloor);
    // The pot keeps a reference to save, so the saved entries must stay where they are in memory
    // as long as the pots exist.
    pots_.emplace_back(around.species, around.sounds, save, at);
    pots_.back().Setup(save.plantID ? data.GetDataForPlantId(save.plantID) : nullptr);
  }
}

PottedPlant* PottedPlantManager::At(Vector2 point) {
  auto pot = std::ranges::find_if(pots_, [&](const PottedPlant& each) { return each.IsPot(point); });
  return pot == pots_.end() ? nullptr : &*pot;
}

bool PottedPlantManager::Poke(Vector2 point) {
  return std::ranges::any_of(pots_, [&](PottedPlant& pot) { return pot.Poke(point); });
}

void PottedPlantManager::LookAt(Vector2 point) {
  for (PottedPlant& pot : pots_) pot.LookAt(point);
}

void PottedPlantManager::Notice(const std::vector<CharacterPlant*>& creatures) {
  for (PottedPlant& pot : pots_)
    for (const CharacterPlant* creature : creatures)
      if (!creature->view.IsSeedling()) pot.Notice(creature->view.Middle(), creature->velocity.Length());
}

float PottedPlantManager::MoveSeedlingsToPot(SeedlingManager& seedlings, int32_t parent, PottedPlant& pot) {
  // This points into pots_, so that vector must not be resized while seedlings are in flight.
  target_ = &pot;
  parent_ = parent;
  around_.sounds.Play("Thrown");
  float wait = 0;
  while (std::unique_ptr<CharacterPlant> seedling = seedlings.TakeNext()) {
    // The waits add up, so they set off one by one: steps of 0.3, 0.3 and 0.2 give start times of
    // -0.3, -0.6 and -0.8, and 1.8 is returned, the moment the last one lands.
    wait += Random::Range(0.2f, 0.4f);
    seedling->voice.PlayVoice(VoiceEffect::HappyEvolution, wait);
    const Vector2 from = seedling->position;
    potted_.push_back({std::move(seedling), from, -wait});
  }
  count_ = static_cast<int32_t>(potted_.size());
  return wait + kPottingTime;
}

void PottedPlantManager::Tick(float seconds) {
  for (PottedPlant& pot : pots_) pot.Tick(seconds, around_.particles);
  meter_ = Lerp(meter_, NextGrowth(), seconds * 4);
  for (PottedSeedling& potted : potted_) Fly(potted, seconds);
  // Fly pops and splashes in the call that reaches kPottingTime, so who has landed must go in this
  // same tick or it would land again in the next.
  std::erase_if(potted_, [](const PottedSeedling& potted) { return potted.time >= kPottingTime; });
  // potted_ is empty both after a batch and when there was none; count_ tells the two apart.
  if (!potted_.empty() || !count_) return;
  if (const PlantSaveData* parent = data_.GetDataForPlantId(parent_)) target_->PotPlant(*parent, count_);
  count_ = 0;
  around_.sounds.Play("New");
}

// In a high bow, head over heels.
void PottedPlantManager::Fly(PottedSeedling& potted, float seconds) {
  potted.time += seconds;
  // While time is below 0 this stays 0, so a waiting seedling is held at its starting place and
  // does not count as in the air.
  const float way = Clamp01(potted.time / kPottingTime);
  PlantView& view = potted.seedling->view;
  view.at =
      Lerp(potted.from, target_->Rim() - Vector2(0, 0.3f), way) + Vector2(0, 2.6f * std::sin(way * kPi));
  view.isInAir = way > 0;
  view.lookAt = target_->Rim();
  view.scale = potted.seedling->size * 0.95f * (1 - 0.5f * way * way);
  view.lean = 300 * way;
  view.Tick(seconds);
  potted.seedling->voice.Tick(seconds);
  if (way < 1) return;
  around_.sounds.Play("Pop", Random::Range(0.9f, 1.3f));
  around_.particles.Splash(target_->Rim(), 8, 2, kEarth);
  target_->Bounce();
}

void PottedPlantManager::Paint(PlantPainter& painter, bool areOffered) const {
  for (const PottedPlant& pot : pots_) pot.Paint(painter, areOffered);
}

// Of the plant that is closest to growing.
float PottedPlantManager::NextGrowth() const {
  int64_t least = std::numeric_limits<int64_t>::max();
  float share = 0;
  for (const PotSaveData& save : data_.Pots()) {
    if (!save.plantID) continue;
    const int64_t cost = PotSaveData::SecondsToGrowToNextLevel(save.growthProgress),
                  waited = Timestamp::Now() - save.lastGrownTimestamp;
    // The least time left wins, not the largest share: 10 waited of 60 leaves 50 and beats 900 of
    // 1000, which leaves 100, so the meter heads for 0.17. An overdue plant has less than 0 left
    // and gives a full 1; without plants the result is 0.
    if (cost - waited >= least) continue;
    least = cost - waited;
    share = Clamp01(static_cast<float>(waited) / static_cast<float>(cost));
  }
  return share;
}

// Its leaves turn green one after the other.
void PottedPlantManager::PaintMeter(PlantPainter& painter) const {
  static constexpr int kLeaves = 12;
  painter.Ball(kMeterPlace, {0.56f, 0.56f}, kRim);
  painter.Spot(kMeterPlace, {0.46f, 0.46f}, kDial);
  for (int i = 0; i < kLeaves; ++i) {
    const float share = static_cast<float>(i) / kLeaves;
    // At a meter of 0.5 the leaves 0 to 5 are green, since 5/12 lies below it and 6/12 does not.
    painter.Blade(kMeterPlace, 90 - 360 * share, 0.4f, 0.16f, meter_ > share ? kLeaf : kPale);
  }
  painter.Ball(kMeterPlace, {0.11f, 0.11f}, kRim);
}

void PottedPlantManager::PaintSeedlings(PlantPainter& painter) const {
  for (const PottedSeedling& potted : potted_) potted.seedling->Paint(painter);
}

}  // namespace Greenvat::Flat
