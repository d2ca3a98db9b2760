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

const PlantBlueprint& CrossBreedSelector::SpeciesAt(int index) const {
  const int count = static_cast<int>(_blueprints.size());
  return *_blueprints[static_cast<size_t>((index % count + count) % count)];
}

// The first one that is no relative.
size_t CrossBreedSelector::ChoosePartner() const {
  const int32_t own = CrossBreedController::Station().currentPlant->Species().type;
  return static_cast<size_t>(
      std::ranges::find_if(_blueprints, [own](const auto* species) { return species->type != own; }) -
      _blueprints.begin());
}

void CrossBreedSelector::Setup() {
  for (const PlantBlueprint& species : Game().Plants().Plants())
    if (Game().Data().IsPlantTypeUnlocked(species.type)) _blueprints.push_back(&species);
  for (size_t i = _blueprints.size(); i > 1; --i)
    std::swap(_blueprints[i - 1],
              _blueprints[static_cast<size_t>(Random::Range(0, static_cast<int>(i))) % i]);
  const int partner = static_cast<int>(ChoosePartner());
  CrossBreedController::Station().SetCrossBreedPlant(SpeciesAt(partner).type);

  struct Row {
    float spacing, start;
  };
  static constexpr std::array kRows{Row{7, 2.1f}, Row{9, 5.4f}, Row{7, 2.1f}, Row{5, 0.25f}, Row{5, 0}};
  const int count = std::min(static_cast<int>(_blueprints.size()), BOXES_COUNT);
  const Row& row = kRows[std::min(static_cast<size_t>(count), kRows.size() - 1)];
  LOOP_DISTANCE = row.spacing * static_cast<float>((count + 1) / 2);
  for (int i = 0; i < count; ++i) {
    Ref<CrossBreedSelectorBox> box =
        Instantiate(&*selectorBoxPrefab, &*selectorBoxParent)->Get<CrossBreedSelectorBox>();
    box->Owner().SetLocalPosition({row.start + row.spacing * static_cast<float>(i), 0, 0});
    box->Setup(*this);
    box->SetPlant(SpeciesAt(partner + i));
    _selectorBoxes.push_back(std::move(box));
  }
  _leftLoopPosition = {row.start - row.spacing, 0, 0};
  _rightLoopPosition = {row.start + row.spacing * static_cast<float>(count), 0, 0};
  _leftLoopInt = partner - 1;
  _rightLoopInt = partner + count;
  rope->Init(_selectorBoxes, _leftLoopPosition, _rightLoopPosition);
  if (count > 4) LoopLeft();
}

// --- The finger

bool CrossBreedSelector::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const Vector3 at = touch.ScreenPositionAtDepthOnPlane(Owner().Position().z);
  return !_panState && !rope->DoingIntro() && CrossBreedController::Station().IsSelectingPlant() &&
         std::abs(at.y - Owner().Position().y) < kReach;
}

void CrossBreedSelector::ReceiveTouch(Toolkit::STTouch& touch) {
  const float depth = Owner().Position().z;
  _panState.Take(touch, [depth](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(depth); });
  rope->OnTouchStart(*_panState);
}

// --- Each frame

void CrossBreedSelector::Tick() {
  const float seconds = Time::DeltaTime();
  if (!rope->DoingIntro()) sinceIntro_ += seconds;
  if (_panState) {
    sinceIntro_ = kSettles;
    if (_panState->IsEnded()) {
      rope->OnTouchEnd(&*_panState, false);
      _panState.Release();
    } else {
      rope->OnTouchUpdate(*_panState);
    }
  }
  for (const auto& box : _selectorBoxes) box->Tick(seconds);
  LoopBoxes();
  MoveSeeds(seconds);
}

// Who leaves at one end comes back at the other, as the next species.
void CrossBreedSelector::LoopBoxes() {
  if (sinceIntro_ < kSettles || _selectorBoxes.size() < 4) return;
  if (_selectorBoxes.back()->Owner().Position().x > LOOP_DISTANCE)
    LoopLeft();
  else if (_selectorBoxes.front()->Owner().Position().x < -LOOP_DISTANCE)
    LoopRight();
}

void CrossBreedSelector::LoopLeft() {
  std::rotate(_selectorBoxes.begin(), std::prev(_selectorBoxes.end()), _selectorBoxes.end());
  _selectorBoxes.front()->SetPlant(SpeciesAt(_leftLoopInt--));
  --_rightLoopInt;
  _rightLoopPosition = rope->LoopLeft(_leftLoopPosition);
  _leftLoopPosition.x -= BOX_DISTANCE;
}

void CrossBreedSelector::LoopRight() {
  std::rotate(_selectorBoxes.begin(), std::next(_selectorBoxes.begin()), _selectorBoxes.end());
  _selectorBoxes.back()->SetPlant(SpeciesAt(_rightLoopInt++));
  ++_leftLoopInt;
  _leftLoopPosition = rope->LoopRight(_rightLoopPosition);
  _rightLoopPosition.x += BOX_DISTANCE;
}

// --- Seeds

CrossBreedSeed& CrossBreedSelector::GetSeed() {
  const auto make = [this] {
    _seedPool.push_back(Instantiate(&*seedPrefab, &Owner())->Get<CrossBreedSeed>());
  };
  while (_seedPool.size() < kSeeds) make();
  const auto free = std::ranges::find_if(_seedPool, [](const auto& seed) { return seed->IsFree(); });
  if (free != _seedPool.end()) return **free;
  make();
  return *_seedPool.back();
}

void CrossBreedSelector::MoveSeeds(float seconds) {
  for (const Ref<CrossBreedSeed>& seed : _seedPool) {
    if (seed->IsFree()) continue;
    const CrossBreedSeed::Event event = seed->Tick(seconds, rails, seedTarget->Position());
    if (event == CrossBreedSeed::Event::ReachesBottle)
      CrossBreedController::Station().ChangeCrossBreedPlant(seed->plantType);
    if (event == CrossBreedSeed::Event::TapsBottle)
      for (const Ref<Animation>& part : bottleTapAnimation) {
        part->Rewind("BottleTap");
        part->Play("BottleTap");
      }
  }
}

}  // namespace Greenvat
