/*
 * Keeps the residents in one list, with the current plant at its front, and lets them act on each
 * other. Tick first moves each resident, then the seedlings, and only then looks at the pairs, so
 * knocks and greetings go by the places of this frame. One clock, sinceMeeting_, is shared by the
 * whole room and spaces the greetings out.
 */
#include "modules/Greenvat/flat/lab/LabResidents.h"

#include <algorithm>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kMeetingInterval = 5, kKnockSpeed = 6;

void LabResidents::Add(const PlantSaveData& plant) {
  const CollisionManager& room = around_.room;
  // Goes by the number already here: the first stands on the right, the second on the left, and so
  // on.
  const float side = residents_.size() % 2 ? -1.0f : 1.0f;
  const Vector2 at(side * Random::Range(2.0f, 8.5f), Random::Range(room.floorNear, room.floorFar));
  residents_.push_back({std::make_unique<CharacterPlant>(around_, plant, at), Random::Range(1.0f, 6.0f)});
}

void LabResidents::MakeSeedlings(const PlantSaveData& parent, int count) {
  seedlingParent_ = parent.id;
  // seedlingParent_ has to be set before this, because SeedlingParent() searches for it. A parent
  // that isn't in the room is replaced by the current plant.
  seedlings_.Init(around_, parent, {SeedlingParent().position.x, -3.9f}, count);
}

const CharacterPlant& LabResidents::SeedlingParent() const {
  for (const Resident& resident : residents_)
    if (resident.plant->view.Data().id == seedlingParent_) return *resident.plant;
  return Current();
}

std::vector<CharacterPlant*> LabResidents::All() const {
  std::vector<CharacterPlant*> all;
  for (const Resident& resident : residents_) all.push_back(resident.plant.get());
  for (CharacterPlant* seedling : seedlings_.Seedlings()) all.push_back(seedling);
  return all;
}

CharacterPlant* LabResidents::At(Vector2 point) const {
  CharacterPlant* found = nullptr;
  for (CharacterPlant* plant : All()) {
    if (!plant->view.Contains(point)) continue;
    if (plant == &Current()) return plant;
    if (!found || plant->position.y < found->position.y) found = plant;
  }
  return found;
}

bool LabResidents::Choose(const CharacterPlant& plant) {
  auto chosen = std::ranges::find_if(
      residents_, [&](const Resident& resident) { return resident.plant.get() == &plant; });
  if (chosen == residents_.end()) return false;
  // Brings the chosen one to the front and keeps the others in order: A B C D with C chosen
  // becomes C A B D. A seedling isn't in this list, so it has already been refused above.
  std::rotate(residents_.begin(), chosen, chosen + 1);
  return true;
}

void LabResidents::Tick(float seconds, bool isCurrentAway) {
  for (Resident& resident : residents_) {
    if (isCurrentAway && resident.plant.get() == &Current()) continue;
    Wander(resident, seconds);
    resident.plant->Tick(seconds);
  }
  seedlings_.Tick(seconds, SeedlingParent());
  sinceMeeting_ += seconds;
  const std::vector<CharacterPlant*> all = All();
  // Each pair comes up twice, once in either order, since KnockOver and Meet treat the two
  // differently: one acts, the other is acted on.
  for (CharacterPlant* one : all)
    for (CharacterPlant* other : all)
      if (one != other) {
        KnockOver(*one, *other);
        Meet(*one, *other);
      }
}

void LabResidents::Wander(Resident& resident, float seconds) {
  CharacterPlant& plant = *resident.plant;
  if (plant.HasTouch() || plant.IsInAirState() || plant.reactor.IsPlaying()) return;
  if ((resident.nextWalk -= seconds) > 0) return;
  const bool isCurrent = &plant == &Current();
  // The current plant waits 8 to 14 s and goes at most 2.5 to the side; the others wait 3 to 9 s
  // and go up to 5.5.
  resident.nextWalk = Random::Range(3.0f, 9.0f) + (isCurrent ? 5 : 0);
  const float far = isCurrent ? 2.5f : 5.5f;
  plant.SetTarget({plant.position.x + Random::Range(-far, far),
                   Random::Range(around_.room.floorNear, around_.room.floorFar)});
  const size_t other = static_cast<size_t>(Random::Range(0, static_cast<int>(residents_.size())));
  plant.reactor.LookAt(residents_[other].plant->view.Middle(), 0, 1, 2);
}

void LabResidents::KnockOver(CharacterPlant& one, CharacterPlant& other) {
  if (one.GetState() != CharacterPlant::State::Jumping || one.velocity.Length() < kKnockSpeed ||
      other.HasTouch())
    return;
  const Vector2 way = other.position - one.position;
  const bool touches = std::abs(way.x) < one.view.HalfWidth() + other.view.HalfWidth() &&
                       std::abs(way.y) < one.view.Height() * 0.7f;
  if (!touches || Dot(way, one.velocity) <= 0) return;
  around_.particles.Confetti(Lerp(one.view.Middle(), other.view.Middle(), 0.5f), 9, 3, 0.7f);
  other.OnObjectImpact(one.velocity);
  // After OnObjectImpact, which needs the speed of the hit. (8, 0) becomes (-2.8, 2), about 3.4
  // long and so below kKnockSpeed, and the same hit isn't counted again.
  one.velocity = {one.velocity.x * -0.35f, one.velocity.y * 0.6f + 2};
}

// Who stands too near steps aside. Now and then two of them greet each other.
void LabResidents::Meet(CharacterPlant& one, CharacterPlant& other) {
  if (one.view.IsSeedling() || one.GetState() != CharacterPlant::State::Idle || other.IsInAirState()) return;
  const Vector2 way = other.position - one.position;
  const float near = one.view.HalfWidth() + other.view.HalfWidth();
  if (std::abs(way.x) > near * 1.6f || std::abs(way.y) > 0.45f) return;
  // With half widths that add up to 1, greeting works up to 1.6 apart, but stepping aside only
  // starts below 0.85. The current plant keeps its place.
  if (std::abs(way.x) < near * 0.85f && &one != &Current())
    one.SetTarget(one.position + Vector2(way.x > 0 ? -1.3f : 1.3f, 0.2f));
  if (sinceMeeting_ < kMeetingInterval || one.reactor.IsPlaying() || other.reactor.IsPlaying()) return;
  sinceMeeting_ = 0;
  one.reactor.LookAtThenReact(other.view.Middle(), ReactionEnum::Hello, 0, 0.5f);
  other.reactor.LookAtThenReact(one.view.Middle(), ReactionEnum::Jump, 0, 1.4f);
}

}  // namespace Greenvat::Flat
