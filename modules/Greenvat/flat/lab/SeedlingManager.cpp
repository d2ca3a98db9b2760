/*
 * Walks seedlings in a line behind their parent and hands them out from the front when they are
 * wanted elsewhere. Tick first sorts the followers to the front of seedlings_, then goes down the
 * line once, sending each follower to a spot close to the one before it. Who is touched drops out
 * and joins again once it is near the end of the line. The seedlings are owned here until TakeNext
 * passes them on.
 */
#include "modules/Greenvat/flat/lab/SeedlingManager.h"

#include <algorithm>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kFollowDistance = 0.95f, kStartFollowDistance = 2.4f;

void SeedlingManager::Init(const Surroundings& around, const PlantSaveData& parent, Vector2 at, int count) {
  for (int i = 0; i < count; ++i) {
    const Vector2 place = around.room.ClampToFloor(
        at + Vector2(-1 - 0.8f * static_cast<float>(i), Random::Range(-0.4f, 0.4f)), 0.4f);
    // The waits of 0, 0.3, 0.6 and so on make them set off one after the other.
    seedlings_.push_back({std::make_unique<CharacterPlant>(around, parent, place, true),
                          0.3f * static_cast<float>(i), Random::Range(1.0f, 6.0f)});
  }
}

std::vector<CharacterPlant*> SeedlingManager::Seedlings() const {
  std::vector<CharacterPlant*> all;
  for (const SeedlingInfo& info : seedlings_) all.push_back(info.seedling.get());
  return all;
}

std::unique_ptr<CharacterPlant> SeedlingManager::TakeNext() {
  if (seedlings_.empty()) return nullptr;
  // The pointer is moved out before the entry is erased, since erasing it first would destroy the
  // seedling.
  std::unique_ptr<CharacterPlant> next = std::move(seedlings_.front().seedling);
  seedlings_.erase(seedlings_.begin());
  return next;
}

void SeedlingManager::Tick(float seconds, const CharacterPlant& parent) {
  // Those who follow come before those who don't, in the order in which they joined.
  for (SeedlingInfo& info : seedlings_)
    if (info.seedling->HasTouch()) info.follows = false;
  // Stable, so followers keep their places and the loop below meets the end of the line before it
  // meets any stray.
  std::ranges::stable_partition(seedlings_, &SeedlingInfo::follows);
  const CharacterPlant* before = &parent;
  for (SeedlingInfo& info : seedlings_) {
    CharacterPlant& seedling = *info.seedling;
    const Vector2 way = seedling.position - before->position;
    info.wait -= seconds;
    if (!info.follows) {
      if (!seedling.HasTouch() && !seedling.IsInAirState() && way.Length() < kStartFollowDistance) {
        seedling.reactor.React(ReactionEnum::Jump);
        info.follows = true;
        info.wait = 1;
      }
    } else if (info.wait < 0 && !seedling.IsInAirState()) {
      // Standing almost on top of each other gives no usable direction, so a fixed one is taken
      // instead of normalizing a length near 0.
      const Vector2 direction = way.Length() > 0.01f ? way.Normalized() : Vector2(1, 0);
      const Vector2 target(before->position.x + direction.x * kFollowDistance,
                           before->GroundY() + direction.y * 0.5f);
      // Targets closer than 0.35 are ignored, so a seedling that is nearly in place stands still.
      // From 3 to the left of the one before it, the target is 0.95 to its left, 2.05 away, and it
      // sets off.
      if (Distance(target, seedling.position) > 0.35f) seedling.SetTarget(target, way.Length() > 2.5f);
    }
    // The countdown runs on while the seedling is busy, so an overdue greeting comes as soon as it
    // is free.
    if ((info.nextHello -= seconds) < 0 && !seedling.reactor.IsPlaying() && !seedling.HasTouch()) {
      info.nextHello = Random::Range(4.0f, 11.0f);
      seedling.reactor.LookAtThenReact(parent.view.Middle(),
                                       Random::Value() < 0.5f ? ReactionEnum::Hello : ReactionEnum::Jump,
                                       Random::Range(0.2f, 0.5f), 1);
    }
    seedling.Tick(seconds);
    // A stray does not move the end of the line; the next stray still measures its distance to the
    // last follower.
    if (info.follows) before = &seedling;
  }
}

}  // namespace Greenvat::Flat
