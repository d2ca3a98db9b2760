/*
 * Moves a parent's seedlings about the room as a line and later sends them into a pot. Init makes
 * them; each Tick then decides who follows, orders the line and steers those that no finger holds,
 * either behind the one ahead or away from whoever is too close. Distances for joining and keeping
 * apart come from the controller's vicinity graph. MoveSeedlingsToPot stops that steering, takes
 * over new touches and gives each seedling a flight. OnLanded removes them one by one, and the
 * last one calls back.
 */
#include "modules/Greenvat/lab/SeedlingManager.h"

#include <algorithm>
#include <array>

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

// Avoiding starts below 2 but aims for 2.2, so a plant that has stepped aside is clear of the
// limit and doesn't start again at once. Following keeps 2.6, which is beyond both.
static constexpr float kPottingDuration = 3, kStartFollowDistance = 4, kFollowDistance = 2.6f,
                       kStartAvoidDistance = 2, kAvoidDistance = 2.2f;

// The manager is registered for touches only during the flight into the pot, so only then is there
// something to undo.
SeedlingManager::~SeedlingManager() {
  if (lockInput_) TouchSystem::RemoveTouchReceiver(*this);
}

void SeedlingManager::Init(CharacterPlant& parentPlant, SceneObject& root) {
  parent_ = &parentPlant;
  root_ = &root;
  const int count = Game().numberOfSeedlings;
  for (int i = 0; i < count; ++i) {
    // They stand left and right in turn, each pair further out and each one further to negative z.
    // From the parent, the first four are at x -2.6, 2.6, -4.2, 4.2 and z -0.8, -1.3, -1.8, -2.3.
    const float side = i % 2 ? 1.0f : -1.0f;
    const Vector3 place =
        parentPlant.Movement().position +
        Vector3(side * (2.6f + 1.6f * static_cast<float>(i / 2)), 0, -0.8f - 0.5f * static_cast<float>(i));
    Ref<CharacterPlant> seedling = CharacterPlant::Make(parentPlant.Data(), place, &parentPlant);
    auto locomotion = std::make_unique<LabLocomotion>();
    locomotion->isProxied = true;
    locomotion->shouldFollowCamera = false;
    seedling->Movement().SetLocomotion(std::move(locomotion));
    seedlings_.push_back(seedling);
    seedlingInfo_.push_back({seedling});
  }
}

bool SeedlingManager::IsPlantFollowing(const CharacterPlant& plant) const {
  return std::ranges::any_of(seedlingInfo_, [&](const SeedlingInfo& info) {
    return info.isFollowing && info.seedling.Get() == &plant;
  });
}

// Height is ignored. minDist is the limit a seedling must be under, and it shrinks with each
// nearer one found; null means nobody was within it.
CharacterPlant* SeedlingManager::GetClosestSeedlingTo(const Vector3& position, float minDist) const {
  CharacterPlant* nearest = nullptr;
  for (const Ref<CharacterPlant>& seedling : seedlings_) {
    const Vector3 away = seedling->Movement().position - position;
    const float distance = Vector2(away.x, away.z).Length();
    if (distance >= minDist) continue;
    minDist = distance;
    nearest = seedling.Get();
  }
  return nearest;
}

// --- The line

static TouchLocomotion* LocomotionOf(const CharacterPlant& plant) {
  // A plant under a finger gives null, which keeps the line from steering against the child's
  // hand.
  return plant.HasTouch() ? nullptr : dynamic_cast<TouchLocomotion*>(&plant.Movement().Locomotion());
}

void SeedlingManager::Tick(float seconds) {
  if (!shouldUpdate_ || seedlings_.empty()) return;
  // Joining only sets a flag here. The vector is reordered afterwards in LineUp, since moving
  // entries during this loop would skip or repeat some.
  for (SeedlingInfo& info : seedlingInfo_) UpdateSeedling(info, seconds);
  LineUp();
  KeepApart(*parent_);
  const CharacterPlant* leader = parent_.Get();
  int place = 0;
  for (SeedlingInfo& info : seedlingInfo_) {
    if (!info.isFollowing) {
      KeepApart(*info.seedling);
      continue;
    }
    // One that has just joined still counts as a link in the line while it waits, so the next
    // seedling follows it and places stay the same.
    if (info.waits > 0) {
      KeepApart(*info.seedling);
    } else {
      Follow(info, *leader, place);
      TakeAfterParent(*info.seedling, place, seconds);
    }
    leader = info.seedling.Get();
    ++place;
  }
}

// Who has just joined goes to the end.
void SeedlingManager::LineUp() {
  auto info = seedlingInfo_.begin();
  // After a rotation the next entry has slid into the current spot, so the iterator stays where it
  // is. Counting the steps beforehand stops the loop from reaching entries it has already moved.
  // With A, B, C and B just joined, the result is A, C, B.
  for (size_t left = seedlingInfo_.size(); left > 0; --left)
    if (std::exchange(info->justJoined, false))
      std::rotate(info, info + 1, seedlingInfo_.end());
    else
      ++info;
}

// Who was carried away joins again when the others come by.
void SeedlingManager::UpdateSeedling(SeedlingInfo& info, float seconds) {
  CharacterPlant& seedling = *info.seedling;
  // This may run far below zero; only a value above zero holds a seedling back.
  info.waits -= seconds;
  if (seedling.HasTouch()) {
    info.isFollowing = false;
  } else if (!info.isFollowing && seedling.Movement().state == CharacterMovement::State::Idle &&
             ShouldFollow(seedling)) {
    seedling.Reactor().React(ReactionEnum::Jump, 0, 1, true);
    info.isFollowing = info.justJoined = true;
    info.waits = 1;
  }
  // Each greeting is queued only once the last reaction is over, so they repeat with random
  // pauses.
  if (seedling.Reactor().IsReacting()) return;
  const bool isIdle = seedling.Movement().state == CharacterMovement::State::Idle;
  const float delay = Random::Range(0.2f, 0.5f), looks = Random::Range(2.0f, 5.0f);
  seedling.Reactor().LookAtThenReact(parent_->GetCenterPosition(),
                                     isIdle ? ReactionEnum::HelloJump : ReactionEnum::Hello, delay, looks,
                                     0.5f, delay + looks + 1.5f);
}

bool SeedlingManager::ShouldFollow(const CharacterPlant& seedling) const {
  const VicinityGraph::Node* node = LabController::Instance()->Vicinity().GetNodeForPlant(seedling);
  // Each node also has an edge to its own plant with distance 0, which must be left out or every
  // seedling would count as near. Being near a follower is enough, so the whole line can pick up a
  // stray, not just the parent.
  return node && std::ranges::any_of(node->edges, [&](const VicinityGraph::VicinityInfo& other) {
           return other.toPlant != &seedling && other.distance < kStartFollowDistance &&
                  (other.toPlant == parent_.Get() || IsPlantFollowing(*other.toPlant));
         });
}

void SeedlingManager::KeepApart(CharacterPlant& plant) const {
  TouchLocomotion* locomotion = LocomotionOf(plant);
  const VicinityGraph::Node* node = LabController::Instance()->Vicinity().GetNodeForPlant(plant);
  if (!locomotion || !node) return;
  Vector3 sum;
  int count = 0;
  for (const VicinityGraph::VicinityInfo& other : node->edges) {
    // The parent takes no notice of its followers, or its own line would push it along.
    const bool counts = plant.IsSeedling() || !IsPlantFollowing(*other.toPlant);
    if (other.toPlant == &plant || other.distance >= kStartAvoidDistance || !counts) continue;
    // The direction points from this plant to the other, so this is the spot 2.2 away on the near
    // side. With the other one at x = 1 and this one at 0, it is x = -1.2. Several neighbours give
    // the mean of their spots, and with none the old target is left alone.
    sum += other.toPlant->Movement().position - other.direction * kAvoidDistance;
    ++count;
  }
  if (count) locomotion->SetTarget(sum / static_cast<float>(count), {0, 0, 1}, false);
}

// It learns to walk as its parent does, the sooner the nearer it is.
void SeedlingManager::TakeAfterParent(const CharacterPlant& seedling, int place, float seconds) const {
  // Below a speed of 0.1 nothing is learned, and from 0.6 on the full rate counts. At full rate
  // the first in line gains 0.2 a second, the second 0.1, and the fourth only 0.005; a cross-bred
  // parent doubles these.
  const float fast = Clamp01((seedling.Movement().NormalizedSpeed() - 0.1f) * 2),
              far = static_cast<float>(place + 1);
  const float rate =
      fast * 0.2f / far * (place >= 3 ? 0.1f : 1.0f) * (parent_->Data().isCrossBred ? 2.0f : 1.0f);
  float& value = seedling.Figure().CurveCombiner().value;
  value = MoveTowards(value, 1, seconds * rate);
}

// Behind whom it follows, and beside everybody else but those who come after it.
void SeedlingManager::Follow(SeedlingInfo& info, const CharacterPlant& leader, int place) {
  CharacterPlant& seedling = *info.seedling;
  TouchLocomotion* locomotion = LocomotionOf(seedling);
  if (!locomotion) return;
  const CharacterMovement &ahead = leader.Movement(), &own = seedling.Movement();
  Vector3 way(own.position.x - ahead.position.x, 0, own.position.z - ahead.position.z);
  // Two plants on the same spot have no direction between them, so a fixed one stands in and
  // Normalized() is not asked for a zero vector.
  way = way.SqrLength() > 1e-6f ? way.Normalized() : Vector3(0, 0, -1);
  Vector3 target = ahead.position + way * kFollowDistance;
  // The height follows a leader in the air. Once the leader is down, a seedling still in the air
  // aims one unit below the floor under it, and one on the ground keeps its own floor.
  target.y = ahead.IsInAirState() ? ahead.position.y
             : own.IsInAirState() ? seedling.Room().GetFloorInfoBelowPosition(own.position).point.y - 1
                                  : own.floorInfo.point.y;
  // In the air the depth is taken from the parent: the first two go to the side of smaller z, the
  // rest to the other.
  if (own.IsInAirState()) target.z = parent_->Movement().position.z + (place < 2 ? -1.5f : 1.5f);
  Vector3 sum;
  int count = 0;
  auto avoid = [&](const Vector3& other) {
    const Vector3 aside = target - other;
    if (aside.Length() >= kAvoidDistance) return;
    sum += other + (aside.SqrLength() > 0 ? aside.Normalized() : Vector3(0, 0, -1)) * kAvoidDistance;
    ++count;
  };
  avoid(parent_->Movement().position);
  // Entries lie in one vector, so comparing addresses compares places in the line. Those ahead are
  // avoided, and so are strays further back, but not later followers, since two neighbours would
  // then push each other in turn.
  for (const SeedlingInfo& other : seedlingInfo_)
    if (&other < &info || (&other > &info && !other.isFollowing)) avoid(other.seedling->Movement().position);
  if (count) target = sum / static_cast<float>(count);
  locomotion->SetTarget(target, {0, 0, 1}, false);
}

// --- Into a pot

float SeedlingManager::MoveSeedlingsToPot(SceneObject& pot, const Action& potted) {
  static constexpr std::array kAngles{72.0f, 216.0f, 144.0f, 0.0f, 288.0f};
  // At least one seedling is needed here, and at most five, because kAngles has five entries and
  // at() throws beyond them.
  Sounds().PlayEffect("plantThrown", seedlings_.front()->Movement().position);
  Sounds().PlayEffect("labPlantingJingle");
  potted_ = potted;
  shouldUpdate_ = false;
  lockInput_ = true;
  TouchSystem::AddTouchReceiver(*this);
  Toolkit::RoradeVoriz::Instance()->ReleaseAll();
  float delay = 0;
  for (size_t i = 0; i < seedlings_.size(); ++i) {
    // Delays add up, so they leave one after the other, 0.2 to 0.5 seconds apart.
    delay += Random::Range(0.2f, 0.5f);
    MoveSeedlingToPot(*seedlings_[i], pot, delay, kAngles.at(i) * kDegToRad);
  }
  const float away = std::abs(pot.Position().x - parent_->Movement().position.x);
  // The value after 4.3 falls with the parent's distance, from 0.5 at 3 or less to 0.1 at 7 or
  // more. From 10 on the parent looks without a reaction.
  parent_->Reactor().LookAtThenReact(pot.Position() + Vector3(0, 3, -5),
                                     away < 10 ? ReactionEnum::StationLike : ReactionEnum::None, 0, 4.3f,
                                     0.5f - 0.4f * Clamp01((away - 3) * 0.25f), 10);
  // Cleared at take-off rather than on landing, so a later Init makes no seedlings even if the
  // flight was never finished.
  Game().numberOfSeedlings = 0;
  // The last delay, the flight time and a small margin. Two seedlings with delays of 0.3 and 0.4
  // give 0.7 + 3 + 0.5 + 0.2 = 4.4 seconds.
  return delay + kPottingDuration + 0.5f + 0.1f * static_cast<float>(seedlings_.size());
}

// Each in an arc of its own.
void SeedlingManager::MoveSeedlingToPot(CharacterPlant& seedling, SceneObject& pot, float delay,
                                        float angle) {
  const Vector3 from = seedling.Movement().position, to = pot.Position() + Vector3(0, 1, 0);
  const Vector3 aside = Vector3(std::sin(angle), 0, std::cos(angle)) * Random::Range(2.4f, 3.3f);
  const Ref<Toolkit::RudizazevaSpline> path =
      SceneObject::Create("PottingPath", root_.Get())->Add<Toolkit::RudizazevaSpline>();
  const Vector3 top = to + aside + Vector3(0, 5, -2);
  // The path rises from the start, swings out above the pot on the seedling's own side, comes back
  // over the middle and drops in. The angle differs for each seedling, which keeps the arcs apart.
  path->SetPoints({from, from + Vector3(0, 4, -1), top - aside * 0.6f, top, top + aside * 0.3f,
                   to + Vector3(0, 4, -0.4f), to});
  seedling.Voice().PlayVoice(VoiceEffect::HappyEvolution, delay);
  CutsceneSubSet step;
  step.delay = delay;
  step.walkingTime = kPottingDuration;
  step.spline = path;
  // Full size for most of the way, then down to a fifth at the end, so it seems to vanish into the
  // pot.
  step.splineToScaleCurve = Curve("0:1 0.8:1 1:0.2");
  step.lookAt = &pot;
  step.lookAtWeight = 0.8f;
  step.lookAtOffset = {0, 4, -3};
  auto flight = std::make_unique<CutSceneLocomotion>(std::make_unique<LocomotionIdle>(),
                                                     std::vector<CutsceneSubSet>{step});
  flight->canFly = true;
  flight->shouldCollide = false;
  const Ref<CharacterPlant> who = &seedling;
  flight->OnComplete = [this, who, path] {
    Destroy(&path->Owner());
    OnLanded(*who);
  };
  seedling.Movement().SetLocomotion(std::move(flight));
}

void SeedlingManager::OnLanded(CharacterPlant& seedling) {
  Sounds().PlayEffect("labSeedlingPotted", seedling.Movement().position);
  // It leaves both plant lists before its object is destroyed, so nothing that walks them meets a
  // dead plant. seedlingInfo_ still has its entry until the last landing, which does no harm to
  // Tick because shouldUpdate_ is off.
  std::erase(seedlings_, Ref<CharacterPlant>(&seedling));
  LabController::Instance()->Forget(seedling);
  Destroy(&seedling.Owner());
  if (!seedlings_.empty()) return;
  seedlingInfo_.clear();
  lockInput_ = false;
  TouchSystem::RemoveTouchReceiver(*this);
  Sounds().PlayEffect("labPottedPlantAppears");
  // Called last, when the lists are empty and touches are free again, so the callback finds the
  // manager at rest.
  potted_();
}

}  // namespace Greenvat
