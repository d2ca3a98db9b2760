/*
 * Sets out the toys when the lab starts, grows another a second after a request, and sets off what
 * a plant steps on. Each mushroom and flower is kept twice: as a live object in this instance, and
 * as an entry in a static list from which the next start rebuilds it. The two are matched by index
 * alone, so whatever adds or removes a toy must change both lists at the same place. The ball is
 * not remembered and gets a new place at each start.
 */
#include "modules/Greenvat/toys/ToyManager.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr size_t kMostMushrooms = 20, kMostFlowers = 6, kLeastFlowers = 2;
static constexpr float kApart = 2, kClearMiddle = 3;

void ToyManager::Fields(FieldVisitor& f) {
  f("smallMushroom", smallMushroom), f("mediumMushroom", mediumMushroom), f("largeMushroom", largeMushroom),
      f("attachingFlower", attachingFlower), f("ball", ball);
  f("minMaxToySpawnX", minMaxToySpawnX), f("minMaxToySpawnZ", minMaxToySpawnZ);
}

void ToyManager::OnStart() {
  // These entries are already in the list, so isNew is false. Adding them again would double them
  // and change the list while it is being walked through.
  for (const MushroomInfo& info : *mushroomInfos_) AddMushroom(info.position, info.size, false);
  // One of each size is wanted: if only two Small ones are remembered, a Medium and a Large are
  // added.
  for (Size size : {Size::Small, Size::Medium, Size::Large})
    if (!std::ranges::count(*mushroomInfos_, size, &MushroomInfo::size))
      AddMushroom(GetRandomPositionOnTable(), size, true);
  for (const Vector3& position : *flowerPositions_) AddFlower(position, false);
  while (availableFlowers_.size() < kLeastFlowers) AddFlower(GetRandomPositionOnTable(), true);
  ball_ = InstantiateAt(&*ball, GetRandomPositionOnTable(), {}, &Owner())->Get<PotatoBall>();
}

// --- Where

bool ToyManager::CanSpawnAt(const Vector3& position) const {
  auto isFree = [&](const Vector3& other) { return Distance(other, position) >= kApart; };
  return std::ranges::all_of(*mushroomInfos_, isFree, &MushroomInfo::position) &&
         std::ranges::all_of(*flowerPositions_, isFree);
}

// The middle is the plant's.
Vector3 ToyManager::GetRandomPositionOnTable() const {
  Vector3 place;
  // On a crowded floor the last place tried is taken although it is too near another toy, so the
  // search ends after 20 tries.
  for (int tries = 0; tries < 20; ++tries) {
    place = {Random::Range(minMaxToySpawnX.x, minMaxToySpawnX.y), 0,
             Random::Range(minMaxToySpawnZ.x, minMaxToySpawnZ.y)};
    // Moves the place outwards on its own side: -1.5 becomes something between -14 and -3 with the
    // default range.
    if (std::abs(place.x) < kClearMiddle)
      place.x = std::copysign(Random::Range(kClearMiddle, minMaxToySpawnX.y), place.x);
    if (CanSpawnAt(place)) break;
  }
  return place;
}

bool ToyManager::IsInView(const Vector3& position) const {
  const Vector3 seen = SceneController::Instance()->GetCamera().WorldToViewport(position);
  return seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1;
}

// --- New ones

void ToyManager::Announce(const Vector3& position) const {
  // The toys set out by OnStart would otherwise all sound at once.
  if (time_ > 0.5f && IsInView(position)) Sounds().PlayEffect("labToyAppears", position);
}

void ToyManager::AddMushroom(const Vector3& position, Size size, bool isNew) {
  // Leaves before either list is touched, so they stay in step when the floor is full.
  if (instantiatedMushrooms_.size() >= kMostMushrooms) return;
  static constexpr float kSizes[] = {0.8f, 1.4f, 2.2f};
  // In the order of Size, which serves as the index here and in kSizes.
  const SceneObject* looks[] = {&*smallMushroom, &*mediumMushroom, &*largeMushroom};
  const Ref<SceneObject> object = SceneObject::Create("Mushroom", &Owner());
  object->SetPosition(position);
  object->SetRotation(Quaternion::Euler(0, Random::Range(-20.0f, 20.0f), 0));
  Instantiate(const_cast<SceneObject*>(looks[static_cast<size_t>(size)]), &*object);
  const Ref<ExplodingMushroom> made = object->Add<ExplodingMushroom>();
  made->size = size;
  made->fullSize = kSizes[static_cast<size_t>(size)];
  // A toy from the start has its full size at once. For a later one, Appear lets the mushroom's
  // own OnFrame grow it from almost nothing.
  made->Owner().SetLocalScale(made->fullSize);
  if (time_ > 0.5f) made->Appear();
  instantiatedMushrooms_.push_back(made);
  if (isNew) mushroomInfos_->push_back({position, size});
  Announce(position);
}

void ToyManager::AddFlower(const Vector3& position, bool isNew) {
  if (availableFlowers_.size() >= kMostFlowers) return;
  const Ref<SceneObject> object = SceneObject::Create("Flower", &Owner());
  object->SetPosition(position);
  const Ref<AttachingFlower> made = object->Add<AttachingFlower>();
  made->Setup(attachingFlower);
  if (time_ > 0.5f) made->Appear();
  availableFlowers_.push_back(made);
  if (isNew) flowerPositions_->push_back(position);
  Announce(position);
}

void ToyManager::AddToyFromWetness(const Vector3& position) {
  // While one growth is waiting, further requests are dropped, not queued.
  if (nextToySpawnDelay_ > 0) return;
  nextToySpawnPosition_ = position;
  nextToySpawnDelay_ = 1;
}

void ToyManager::OnFrame() {
  time_ += Time::DeltaTime();
  // Passes just once for each request. With 0.01 left, a frame of 0.016 takes the delay to -0.006
  // and goes on; the next frame stops at the first condition.
  if (nextToySpawnDelay_ <= 0 || (nextToySpawnDelay_ -= Time::DeltaTime()) > 0) return;
  // Checked now rather than at the request, as the place may have been taken since. If so, nothing
  // grows and the request is gone.
  if (!CanSpawnAt(nextToySpawnPosition_)) return;
  if (Random::Value() < 0.8f)
    AddMushroom(nextToySpawnPosition_, Size::Small, true);
  else
    AddFlower(nextToySpawnPosition_, true);
}

// --- Steps

void ToyManager::OnCharacterFootstep(const Vector3& position, CharacterPlant& character) {
  if (!IsInView(position)) return;
  // Takes the first in the list within reach, not the nearest. A mushroom goes before a flower,
  // and one step sets off one toy at most.
  const auto burst = std::ranges::find_if(instantiatedMushrooms_,
                                          [&](const auto& toy) { return toy->CheckForTrigger(position); });
  if (burst != instantiatedMushrooms_.end()) {
    (*burst)->ExplosionBoost(character);
    Destroy(&(*burst)->Owner());
    // The index comes from burst, so the remembered entry has to go first: erasing the live one
    // makes burst invalid.
    mushroomInfos_->erase(mushroomInfos_->begin() + (burst - instantiatedMushrooms_.begin()));
    instantiatedMushrooms_.erase(burst);
    return;
  }
  const auto picked = std::ranges::find_if(availableFlowers_,
                                           [&](const auto& toy) { return toy->CheckForTrigger(position); });
  if (picked == availableFlowers_.end()) return;
  (*picked)->TryAttachToPlant(character);
  // Same order as for mushrooms. The flower's object is not destroyed, only taken off this list,
  // so nobody else can pick it here.
  flowerPositions_->erase(flowerPositions_->begin() + (picked - availableFlowers_.begin()));
  availableFlowers_.erase(picked);
  ParticleSystemHub::Play(&ParticleSystemHub::floorParticleSystem, position);
}

std::optional<Vector3> ToyManager::GetClosestToy(const Vector3& position, float minDist) const {
  std::optional<Vector3> nearest;
  // Each nearer toy shrinks minDist for those after it. With a reach of 5, a mushroom at 3 rules
  // out a flower at 4. If nothing is within reach, the result stays empty.
  auto consider = [&](const Vector3& place) {
    const float distance = Distance(place, position);
    if (distance >= minDist) return;
    minDist = distance;
    nearest = place;
  };
  for (const auto& toy : instantiatedMushrooms_) consider(toy->Owner().Position());
  for (const auto& toy : availableFlowers_) consider(toy->Owner().Position());
  if (ball_) consider(ball_->Owner().Position());
  return nearest;
}

}  // namespace Greenvat
