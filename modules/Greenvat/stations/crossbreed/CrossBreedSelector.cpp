#include "modules/Greenvat/stations/crossbreed/CrossBreedSelector.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kIntroWay = 30, kReach = 3, kBagMiddle = 2, kPoseSize = 0.37f, kAside = 0.7f,
                       kFullPull = 1.1f, kHardPull = 25;

// --- A bag

void CrossBreedSelectorBox::Fields(FieldVisitor& f) {
  f("sticker", sticker), f("poseHolder", poseHolder), f("seedSpawnPosition", seedSpawnPosition),
      f("onTouchScaleCurve", onTouchScaleCurve);
}

static bool IsWhite(const Color& color) { return (color.r + color.g + color.b) * 255 > 750; }

void CrossBreedSelectorBox::SetPlant(const PlantBlueprint& species) {
  species_ = &species;
  PlantSaveData plant;
  plant.baseType = species.type;
  plant.colorSetIndex = species.colorSetIndex;
  plant.breedAttributes = species.breedAttributes;
  _currentPose = nullptr;
  _currentPose = std::make_unique<ChartPlant>(Game().Plants(), plant, Vector2(), *poseHolder);
  _currentPose->SetScale(kPoseSize);
  const ColorSet& colors = Game().Plants().ColorsOf(species.colorSetIndex);
  borderColor_ = !IsWhite(colors.head) ? colors.head : !IsWhite(colors.body) ? colors.body : colors.leaf;
  PropertyBlock block;
  block.SetColor("_Color", borderColor_);
  sticker->Get<MeshRenderer>()->SetPropertyBlock(block);
}

void CrossBreedSelectorBox::Swing(float seconds, const Vector2& home, const Vector2& pull) {
  for (float left = seconds; left > 0 && !isHeld; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    velocity += (pull * 40 - offset * 130 - velocity * 6) * step;
    offset += velocity * step;
  }
  sinceTouch_ += seconds;
  sinceRelease += seconds;
  turn_ += (Clamp(velocity.x * 3 + offset.x * 4, -35.0f, 35.0f) - turn_) * Clamp01(seconds * 10);
  const float flat = onTouchScaleCurve(sinceTouch_);
  Owner().SetLocalPosition({home.x + offset.x, home.y + offset.y, 0});
  Owner().SetLocalEulerAngles({0, 0, turn_});
  Owner().SetLocalScale({1 + flat, 1 - flat, 1 + flat});
}

// --- The row

void CrossBreedSelector::Fields(FieldVisitor& f) {
  f("selectorBoxPrefab", selectorBoxPrefab), f("seedPrefab", seedPrefab), f("seedTarget", seedTarget),
      f("rope", rope), f("rails", rails), f("introductionCurve", introductionCurve),
      f("introDelay", introDelay), f("releaseRopDeceleration", releaseRopDeceleration);
}

void CrossBreedSelector::Setup() {
  for (const PlantBlueprint& species : Game().Plants().Plants())
    if (Game().Data().IsPlantTypeUnlocked(species.type)) _blueprints.push_back(&species);
  for (size_t i = _blueprints.size(); i > 1; --i)
    std::swap(_blueprints[i - 1],
              _blueprints[static_cast<size_t>(Random::Range(0, static_cast<int>(i))) % i]);
  CrossBreedController& station = CrossBreedController::Station();
  const int32_t own = station.currentPlant->Species().type;
  const auto partner = std::ranges::find_if(
      _blueprints, [own](const PlantBlueprint* species) { return species->type != own; });
  if (partner != _blueprints.end()) std::rotate(_blueprints.begin(), partner, _blueprints.end());
  station.SetCrossBreedPlant(_blueprints.front()->type);
  const size_t count = std::min(_blueprints.size(), static_cast<size_t>(BOXES_COUNT));
  for (size_t i = 0; i < count; ++i) {
    _selectorBoxes.push_back(Instantiate(&*selectorBoxPrefab, &Owner())->Get<CrossBreedSelectorBox>());
    _selectorBoxes.back()->SetPlant(*_blueprints[i]);
  }
  row_ = -kIntroWay;
  MoveBoxes(0);
  ShowRope();
}

float CrossBreedSelector::HomeOf(size_t box) const {
  return row_ + spacing_ * (static_cast<float>(box) - static_cast<float>(_selectorBoxes.size() - 1) / 2);
}

CrossBreedSelectorBox* CrossBreedSelector::NearestBox(const Vector3& place) const {
  CrossBreedSelectorBox* nearest = nullptr;
  float distance = kReach;
  for (const auto& box : _selectorBoxes) {
    const Vector3 middle = box->Owner().TransformPoint({0, -kBagMiddle, 0});
    const float away = Distance(middle.XY(), place.XY());
    if (away >= distance) continue;
    distance = away;
    nearest = box.Get();
  }
  return nearest;
}

// --- The finger

bool CrossBreedSelector::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const Vector3 at = touch.ScreenPositionAtDepthOnPlane(Owner().Position().z);
  return !_panState && !_doingIntro && CrossBreedController::Station().IsSelectingPlant() &&
         std::abs(at.y - (Owner().Position().y - kBagMiddle)) < 3.5f;
}

void CrossBreedSelector::ReceiveTouch(Toolkit::STTouch& touch) {
  const float depth = Owner().Position().z;
  _panState.Take(touch, [depth](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(depth); });
  _pressedSeedBag = NearestBox(_panState->StartTransformedPosition);
  _draggingRope = !_pressedSeedBag;
  _playedAppearSound = false;
  rowSpeed_ = 0;
  if (!_pressedSeedBag) return;
  _pressedSeedBag->isHeld = true;
  _pressedSeedBag->Squash();
  Sounds().PlayEffect("breedGrabBag", _pressedSeedBag->Owner().Position());
}

void CrossBreedSelector::FollowFinger(float seconds) {
  if (_panState->IsEnded()) return LetGo();
  if (_pressedSeedBag) return PullBag(seconds);
  if (!_draggingRope || !IsEndless()) return;
  const float way = _panState->GetTranslation().x;
  row_ += way;
  rowSpeed_ = Lerp(rowSpeed_, way / std::max(0.001f, seconds), Clamp01(seconds * 20));
}

// It gives way less and less. Drawn aside it takes the row along.
void CrossBreedSelector::PullBag(float seconds) {
  const Vector3 way = _panState->CurrentTransformedPosition - _panState->StartTransformedPosition;
  CrossBreedSelectorBox& box = *_pressedSeedBag;
  const Vector2 wanted(way.x / (1 + 0.6f * std::abs(way.x)), way.y / (1 + 0.35f * std::abs(way.y)));
  const Vector2 before = box.offset;
  box.offset = Lerp(box.offset, wanted, Clamp01(seconds * 40));
  box.velocity = (box.offset - before) * (1 / std::max(0.001f, seconds));
  if (std::abs(wanted.x) > kAside && std::abs(way.x) > std::abs(way.y) && IsEndless()) {
    _draggingRope = true;
    if (_currentSeed) _currentSeed->HideStart();
    _currentSeed = nullptr;
    box.isHeld = false;
    _pressedSeedBag = nullptr;
    return;
  }
  const float pulls = -wanted.y / kFullPull;
  if (pulls <= 0.1f) return;
  SeedOf(box).SetWeight(Clamp01(pulls));
  if (!std::exchange(_playedAppearSound, true)) Sounds().PlayEffect("breedOpenBag", box.Owner().Position());
  if (pulls <= 1) return;
  ReleaseSeed(box);
  box.isHeld = false;
  _pressedSeedBag = nullptr;
}

void CrossBreedSelector::LetGo() {
  if (_pressedSeedBag) {
    CrossBreedSelectorBox& box = *_pressedSeedBag;
    box.isHeld = false;
    const Toolkit::STTouch* touch = _panState->Touch;
    const bool isPulled =
        touch && (touch->Tapped() || (touch->VerticallySlided() && !touch->HorizontallySlided()));
    if (isPulled && box.sinceRelease > 0.5f && IsStationary())
      ReleaseSeed(box);
    else if (_currentSeed)
      _currentSeed->HideStart();
  } else if (std::abs(rowSpeed_) > kHardPull) {
    Sounds().PlayEffect("breedPullBagHard", _panState->CurrentTransformedPosition);
  }
  _currentSeed = nullptr;
  _pressedSeedBag = nullptr;
  _draggingRope = false;
  _panState.Release();
}

// --- Seeds

CrossBreedSeed& CrossBreedSelector::SeedOf(CrossBreedSelectorBox& box) {
  if (_currentSeed) return *_currentSeed;
  auto free = std::ranges::find_if(_seedPool, [](const auto& seed) { return seed->IsFree(); });
  if (free == _seedPool.end()) {
    _seedPool.push_back(std::make_unique<CrossBreedSeed>(Instantiate(&*seedPrefab, &Owner())));
    free = std::prev(_seedPool.end());
  }
  _currentSeed = free->get();
  _currentSeed->Appear(box.SeedSpawnPosition(), box.Species().type, box.BorderColor());
  return *_currentSeed;
}

void CrossBreedSelector::ReleaseSeed(CrossBreedSelectorBox& box) {
  SeedOf(box).FallStart();
  box.sinceRelease = 0;
  _currentSeed = nullptr;
}

void CrossBreedSelector::MoveSeeds(float seconds) {
  for (const auto& seed : _seedPool)
    if (!seed->IsFree() && seed->Tick(seconds, rails, seedTarget->Position()))
      CrossBreedController::Station().ChangeCrossBreedPlant(seed->plantType);
}

// --- Each frame

void CrossBreedSelector::Tick() {
  const float seconds = Time::DeltaTime();
  if (_doingIntro)
    PlayIntro(seconds);
  else if (_panState)
    FollowFinger(seconds);
  else
    Glide(seconds);
  const float fast = Clamp01(std::abs(rowSpeed_) / 50);
  if (fast > 0.01f)
    Sounds().PlayLoop("breedPullBag", _loopSource, Owner().Position(), fast, 0.7f + 0.6f * fast);
  LoopBoxes();
  MoveBoxes(seconds);
  ShowRope();
  MoveSeeds(seconds);
}

// They come in a bunch, and spring apart.
void CrossBreedSelector::PlayIntro(float seconds) {
  introTime_ += seconds;
  const float time = introTime_ - introDelay;
  for (size_t i = 0; i < _selectorBoxes.size(); ++i) {
    CrossBreedSelectorBox& box = *_selectorBoxes[i];
    box.isHeld = time < 0.25f;
    if (!box.isHeld) continue;
    const float place = static_cast<float>(i), middle = static_cast<float>(_selectorBoxes.size()) / 2;
    box.offset = {0.25f * place - (HomeOf(i) - HomeOf(0)), -1.6f * std::abs(place - middle) / middle};
  }
  row_ = -kIntroWay * (time < 0 ? 1 : introductionCurve(time));
  _doingIntro = time < introductionCurve.Duration();
  if (!_doingIntro) row_ = 0;
}

void CrossBreedSelector::Glide(float seconds) {
  row_ += rowSpeed_ * seconds;
  rowSpeed_ = MoveTowards(rowSpeed_, 0, releaseRopDeceleration * seconds);
}

// Who leaves at one end comes back at the other, as the next species.
void CrossBreedSelector::LoopBoxes() {
  if (_doingIntro || !IsEndless()) return;
  const int species = static_cast<int>(_blueprints.size()), boxes = static_cast<int>(_selectorBoxes.size());
  auto at = [&](int i) { return _blueprints[static_cast<size_t>(((i % species) + species) % species)]; };
  if (row_ > spacing_ / 2) {
    row_ -= spacing_;
    --first_;
    std::rotate(_selectorBoxes.begin(), std::prev(_selectorBoxes.end()), _selectorBoxes.end());
    _selectorBoxes.front()->SetPlant(*at(first_));
  } else if (row_ < -spacing_ / 2) {
    row_ += spacing_;
    ++first_;
    std::rotate(_selectorBoxes.begin(), std::next(_selectorBoxes.begin()), _selectorBoxes.end());
    _selectorBoxes.back()->SetPlant(*at(first_ + boxes - 1));
  }
}

// Neighbours draw each other along the rope.
void CrossBreedSelector::MoveBoxes(float seconds) {
  std::vector<Vector2> offsets;
  for (const auto& box : _selectorBoxes) offsets.push_back(box->offset);
  for (size_t i = 0; i < _selectorBoxes.size(); ++i) {
    const Vector2 before = i > 0 ? offsets[i - 1] : Vector2(),
                  after = i + 1 < offsets.size() ? offsets[i + 1] : Vector2();
    const float x = HomeOf(i), aside = std::min(1.0f, std::abs(x) / 6);
    _selectorBoxes[i]->Swing(seconds, {x, hangs * aside * aside}, before + after - offsets[i] * 2);
  }
}

void CrossBreedSelector::ShowRope() const {
  const float end = spacing_ * static_cast<float>(_selectorBoxes.size() + 1) / 2 + 3;
  std::vector<Vector3> points{{row_ - end, 1.2f, 0}};
  for (const auto& box : _selectorBoxes) points.push_back(box->Owner().LocalPosition());
  points.push_back({row_ + end, 1.2f, 0});
  rope->SetPositions(std::move(points));
}

}  // namespace Greenvat
