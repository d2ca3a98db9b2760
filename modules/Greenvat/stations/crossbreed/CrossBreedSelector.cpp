/*
 * Fills a row of bags with the unlocked species in random order and keeps it endless. Setup places
 * the boxes and hands them to the rope, which moves them from then on. Tick passes the finger on
 * to the rope, brings an end bag round to the other side when the row has run far enough, and
 * drives the seeds that the bags borrowed from the pool. A seed at the end of its rail changes the
 * station's plant.
 */
#include "modules/Greenvat/stations/crossbreed/CrossBreedSelector.h"

#include <algorithm>
#include <array>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kReach = 8, kSettles = 1.5f;
static constexpr size_t kSeeds = 5;

void CrossBreedSelector::Fields(FieldVisitor& f) {
  f("selectorBoxPrefab", selectorBoxPrefab), f("seedPrefab", seedPrefab),
      f("selectorBoxParent", selectorBoxParent), f("seedTarget", seedTarget), f("rope", rope),
      f("rails", rails), f("bottleTapAnimation", bottleTapAnimation);
}

// Wraps in both directions, so the loop counters may run on without end: of 6 species, -1 is
// number 5. There must be at least one.
const PlantBlueprint& CrossBreedSelector::SpeciesAt(int index) const {
  const int count = static_cast<int>(blueprints_.size());
  return *blueprints_[static_cast<size_t>((index % count + count) % count)];
}

// The first one that is no relative.
size_t CrossBreedSelector::ChoosePartner() const {
  // If all are relatives the index is one past the last, which SpeciesAt wraps to the first. The
  // station's currentPlant must be set by now.
  const int32_t own = CrossBreedController::Station().currentPlant->Species().type;
  return static_cast<size_t>(
      std::ranges::find_if(blueprints_, [own](const auto* species) { return species->type != own; }) -
      blueprints_.begin());
}

void CrossBreedSelector::Setup() {
  for (const PlantBlueprint& species : Game().Plants().Plants())
    if (Game().Data().IsPlantTypeUnlocked(species.type)) blueprints_.push_back(&species);
  // A shuffle from the back; % i keeps the index in range even if Range gives its upper bound.
  for (size_t i = blueprints_.size(); i > 1; --i)
    std::swap(blueprints_[i - 1],
              blueprints_[static_cast<size_t>(Random::Range(0, static_cast<int>(i))) % i]);
  const int partner = static_cast<int>(ChoosePartner());
  CrossBreedController::Station().SetCrossBreedPlant(SpeciesAt(partner).type);

  struct Row {
    float spacing, start;
  };
  static constexpr std::array kRows{Row{7, 2.1f}, Row{9, 5.4f}, Row{7, 2.1f}, Row{5, 0.25f}, Row{5, 0}};
  const int count = std::min(static_cast<int>(blueprints_.size()), BOXES_COUNT);
  // Chosen by the number of bags: 3 start at 0.25 and hang 5 apart; 4 and 5 share the last row.
  const Row& row = kRows[std::min(static_cast<size_t>(count), kRows.size() - 1)];
  // The half is a whole number: 5 * 3 = 15 for five bags, 5 * 2 = 10 for four.
  LOOP_DISTANCE = row.spacing * static_cast<float>((count + 1) / 2);
  for (int i = 0; i < count; ++i) {
    Ref<CrossBreedSelectorBox> box =
        Instantiate(&*selectorBoxPrefab, &*selectorBoxParent)->Get<CrossBreedSelectorBox>();
    box->Owner().SetLocalPosition({row.start + row.spacing * static_cast<float>(i), 0, 0});
    box->Setup(*this);
    box->SetPlant(SpeciesAt(partner + i));
    selectorBoxes_.push_back(std::move(box));
  }
  leftLoopPosition_ = {row.start - row.spacing, 0, 0};
  rightLoopPosition_ = {row.start + row.spacing * static_cast<float>(count), 0, 0};
  leftLoopInt_ = partner - 1;
  rightLoopInt_ = partner + count;
  rope->Init(selectorBoxes_, leftLoopPosition_, rightLoopPosition_);
  // The last bag goes in front, so the partner's bag has one on its left from the beginning.
  if (count > 4) LoopLeft();
}

// --- The finger

bool CrossBreedSelector::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const Vector3 at = touch.ScreenPositionAtDepthOnPlane(Owner().Position().z);
  return !panState_ && !rope->DoingIntro() && CrossBreedController::Station().IsSelectingPlant() &&
         std::abs(at.y - Owner().Position().y) < kReach;
}

void CrossBreedSelector::ReceiveTouch(Toolkit::STTouch& touch) {
  const float depth = Owner().Position().z;
  panState_.Take(touch, [depth](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(depth); });
  rope->OnTouchStart(*panState_);
}

// --- Each frame

void CrossBreedSelector::Tick() {
  const float seconds = Time::DeltaTime();
  if (!rope->DoingIntro()) sinceIntro_ += seconds;
  if (panState_) {
    sinceIntro_ = kSettles;
    if (panState_->IsEnded()) {
      rope->OnTouchEnd(&*panState_, false);
      // Only after OnTouchEnd, which still reads it.
      panState_.Release();
    } else {
      rope->OnTouchUpdate(*panState_);
    }
  }
  for (const auto& box : selectorBoxes_) box->Tick(seconds);
  LoopBoxes();
  MoveSeeds(seconds);
}

// Who leaves at one end comes back at the other, as the next species.
void CrossBreedSelector::LoopBoxes() {
  // The rope knows a held bag by its index, which a loop would shift.
  if (sinceIntro_ < kSettles || selectorBoxes_.size() < 4 || rope->HoldsBag()) return;
  if (selectorBoxes_.back()->Owner().Position().x > LOOP_DISTANCE)
    LoopLeft();
  else if (selectorBoxes_.front()->Owner().Position().x < -LOOP_DISTANCE)
    LoopRight();
}

// Both counters step down together, so the species that leaves on the right is the next to come in
// there: with bags 0 to 4 they are -1 and 5, then -2 and 4. The place that the bag leaves becomes
// the entry on the right.
void CrossBreedSelector::LoopLeft() {
  std::rotate(selectorBoxes_.begin(), std::prev(selectorBoxes_.end()), selectorBoxes_.end());
  selectorBoxes_.front()->SetPlant(SpeciesAt(leftLoopInt_--));
  --rightLoopInt_;
  rightLoopPosition_ = rope->LoopLeft(leftLoopPosition_);
  leftLoopPosition_.x -= BOX_DISTANCE;
}

void CrossBreedSelector::LoopRight() {
  std::rotate(selectorBoxes_.begin(), std::next(selectorBoxes_.begin()), selectorBoxes_.end());
  selectorBoxes_.back()->SetPlant(SpeciesAt(rightLoopInt_++));
  ++leftLoopInt_;
  leftLoopPosition_ = rope->LoopRight(rightLoopPosition_);
  rightLoopPosition_.x += BOX_DISTANCE;
}

// --- Seeds

CrossBreedSeed& CrossBreedSelector::GetSeed() {
  const auto make = [this] {
    seedPool_.push_back(Instantiate(&*seedPrefab, &Owner())->Get<CrossBreedSeed>());
  };
  while (seedPool_.size() < kSeeds) make();
  // A seed counts as free until Appear is called, so the caller must do that before asking for
  // another.
  const auto free = std::ranges::find_if(seedPool_, [](const auto& seed) { return seed->IsFree(); });
  if (free != seedPool_.end()) return **free;
  make();
  return *seedPool_.back();
}

void CrossBreedSelector::MoveSeeds(float seconds) {
  for (const Ref<CrossBreedSeed>& seed : seedPool_) {
    if (seed->IsFree()) continue;
    const CrossBreedSeed::Event event = seed->Tick(seconds, rails, seedTarget->Position());
    if (event == CrossBreedSeed::Event::ReachesBottle)
      CrossBreedController::Station().ChangeCrossBreedPlant(seed->plantType);
    if (event == CrossBreedSeed::Event::TapsBottle)
      for (const Ref<Animation>& part : bottleTapAnimation) {
        // Rewound first, so that a second seed soon after the first starts it afresh.
        part->Rewind("BottleTap");
        part->Play("BottleTap");
      }
  }
}

}  // namespace Greenvat
