#include "modules/Wildmere/animals/Movement.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void Movement::Fields(FieldVisitor& f) {
  f("m_WalkSpeedRange", m_WalkSpeedRange), f("m_RunSpeedRange", m_RunSpeedRange),
      f("m_RotationWalkSpeedRange", m_RotationWalkSpeedRange);
  f("m_RotationRunSpeedRange", m_RotationRunSpeedRange), f("m_WalkProbability", m_WalkProbability),
      f("m_DecelerateDistance", m_DecelerateDistance);
  f("m_NeighbourRadius", m_NeighbourRadius), f("m_MaxSpeedTilt", m_MaxSpeedTilt),
      f("m_SwimSpeed", m_SwimSpeed), f("m_SwimingDepth", m_SwimingDepth);
  f("m_WaterBorderMargin", m_WaterBorderMargin), f("m_WaterLevelMargin", m_WaterLevelMargin),
      f("m_FlockWeight", m_FlockWeight);
  f("m_FleeWeight", m_FleeWeight), f("m_BodyLength", m_BodyLength);
}

static Vector3 Flat(const Vector3& v) { return {v.x, 0, v.z}; }
static float HeadingOf(const Vector3& way) { return std::atan2(way.x, way.z) * kRadToDeg; }
static Vector3 WayOf(float heading) {
  return {std::sin(heading * kDegToRad), 0, std::cos(heading * kDegToRad)};
}

void Movement::OnStart() {
  auto draw = [](Vector2 range) { return Random::Range(range.x, range.y); };
  animal_ = Get<AnimalGameObject>();
  behaviour_ = Get<AnimalBehaviour>();
  walkSpeed_ = draw(m_WalkSpeedRange);
  runSpeed_ = draw(m_RunSpeedRange);
  walkTurn_ = draw(m_RotationWalkSpeedRange);
  runTurn_ = draw(m_RotationRunSpeedRange);
  position_ = previous_ = target_ = Owner().Position();
  altitude_ = StandingAltitude;
  angles_.y = previousHeading_ = Random::Range(0.0f, 360.0f);
  waterLevel_ = NatureController::Instance()->WaterLevel();
  surfaceAltitude_ = SwimingAltitude = waterLevel_ - animal_->Radius() * m_SwimingDepth;
  waterLevel_ -= m_WaterLevelMargin;
}

// --- Where to

void Movement::UpdateTarget(const Vector3& at) {
  target_ = NatureController::Instance()->PosSafe(at, AnimalGameObject::kCollisionRadius);
  finished_ = MapDistance(position_, target_) <= (IsFlying ? 0.1f : 0.5f);
}
void Movement::WalkTo(const Vector3& at) {
  MaxSpeed = walkSpeed_;
  UpdateTarget(at);
}
void Movement::RunTo(const Vector3& at) {
  MaxSpeed = runSpeed_;
  UpdateTarget(at);
}
void Movement::MoveTo(const Vector3& at) { Random::Value() < m_WalkProbability ? WalkTo(at) : RunTo(at); }
Vector3 Movement::Forward() const { return WayOf(angles_.y); }

void Movement::LookAt(const Vector3& at, float degrees) {
  if (Vector3 way = Flat(at - position_); way.SqrLength() > 1e-6f)
    angles_.y = MoveTowardsAngle(angles_.y, HeadingOf(way), degrees);
}
void Movement::SlideTo(const Vector3& at, float distance) {
  Vector3 next = MoveTowards(position_, at, distance);
  position_.x = next.x;
  position_.z = next.z;
  velocity_ = targetVelocity_ = {};
}

// --- The others

void Movement::UpdateNeighbours() {
  ChaseNeighbours.clear();
  FleeNeighbours.clear();
  FlockNeighbours.clear();
  auto sort = [&](Others& others, const std::vector<AnimalCategory>& kinds, AnimalGameObject& animal) {
    if (std::find(kinds.begin(), kinds.end(), animal.Category) != kinds.end())
      others.emplace_back(&animal.Mover());
  };
  auto around = AnimalController::GetAnimalsInArea(OnMap(position_), m_NeighbourRadius);
  std::sort(around.begin(), around.end(), [&](auto* a, auto* b) {
    return MapDistance(a->Owner().Position(), position_) < MapDistance(b->Owner().Position(), position_);
  });
  for (AnimalGameObject* animal : around) {
    if (animal == animal_) continue;
    sort(ChaseNeighbours, behaviour_->ChaseAnimalCategories, *animal);
    sort(FleeNeighbours, behaviour_->FleeFromAnimalCategories, *animal);
    sort(FlockNeighbours, behaviour_->FlockAnimalCategories, *animal);
  }
  if (!ChaseNeighbours.empty() && !Quarry && swimingBlend_ <= 0) Quarry = ChaseNeighbours[0];
  if (!FleeNeighbours.empty()) Prosecutor = FleeNeighbours[0];
  if (!FlockNeighbours.empty() && !Leader && !IsLeader) {
    Leader = FlockNeighbours[0];
    Leader->IsLeader = true;
  }
}

Vector3 Movement::Seek(const Vector3& to, bool slowsAtTarget) const {
  const Vector3 way = Flat(to - position_);
  const float away = way.Length(), left = slowsAtTarget ? MapDistance(position_, target_) : away;
  if (away <= 0) return {};
  const float ease = left < m_DecelerateDistance ? EaseOut(Easing::kQuintic, left / m_DecelerateDistance) : 1;
  return way / away * (ease * MaxSpeed * Fatigue);
}
Vector3 Movement::Evade(const Movement& other) const {
  return -Seek(other.position_ + other.velocity_.Normalized() *
                                     (Distance(position_, other.position_) / std::max(0.1f, MaxSpeed)));
}

// Where its kind goes, and not too close together. It thinks about that now and then.
Vector3 Movement::Flock() {
  if ((flockTime_ += Time::DeltaTime()) <= 2) return flockSteering_;
  flockTime_ = 0;
  Vector3 way, middle;
  float count = 0;
  for (const Ref<Movement>& other : FlockNeighbours)
    if (other) {
      way += other->velocity_;
      middle += other->position_;
      ++count;
    }
  flockPosition_ = count > 0 ? middle / count : Vector3();
  if (count > 0) flockSteering_ = way.Normalized() * 0.5f + (position_ - flockPosition_).Normalized() * 0.5f;
  return flockSteering_;
}

Vector3 Movement::AvoidWalls() const {
  if (behaviour_->State() == AnimationState::DIE) return {};
  const NatureController& nature = *NatureController::Instance();
  const Vector3 ahead = position_ + Forward() * velocity_.Length(),
                out = nature.PosSafe(ahead, AnimalGameObject::kCollisionRadius) - ahead;
  const Vector3 inwards = nature.GetClosestEdgeNormal(position_);
  return inwards * Dot(out, inwards);
}

Vector3 Movement::Steering() {
  Vector3 way = Seek(target_);
  float flock = 0, flee = 0, all = 1;
  if (flees_ || behaviour_->IgnoreNeighbours()) {
  } else if (Wander) {
    wanderAngle_ += Random::Range(-2.5f, 2.5f);
    way = Seek(position_ + (velocity_.SqrLength() > 0 ? velocity_.Normalized() : Forward()) * 2 +
               WayOf(wanderAngle_));
  } else if (Prosecutor) {
    way = Evade(*Prosecutor) * 10;
    flock = 2;
    flee = 5;
    all = 11;
  } else if (Quarry) {
    way = Seek(Quarry->position_ +
               Quarry->velocity_ * (Distance(position_, Quarry->position_) / std::max(0.1f, MaxSpeed))) *
          10;
    flock = 2;
    all = 11;
  } else if (FollowsLeader && Leader) {
    const Vector3 behind = Leader->position_ - Leader->Forward() * (5 * AnimalGameObject::kCollisionRadius);
    way = Flat(behind - position_) * (10 / 3.0f);
    flock = 5;
    all = 11;
  }
  if (flee > 0)
    for (const Ref<Movement>& enemy : FleeNeighbours)
      if (enemy) {
        way += Evade(*enemy) * (flee * m_FleeWeight);
        all += flee * m_FleeWeight;
      }
  if (flock > 0) {
    way += Flock() * (flock * m_FlockWeight);
    all += flock * m_FlockWeight;
  }
  if (PlaysWithGroup && flockPosition_.SqrLength() > 0) way = Seek(flockPosition_) * (0.25f * all);
  way = way / all;
  if (Vector3 wall = AvoidWalls(); wall.SqrLength() > 0) way = (way + wall * 10) / 11;
  return Flat(Seek(position_ + way, true));
}

// --- Around what stands there

bool Movement::Raycast(Vector2 way, float distance) const {
  const Vector2 from = OnMap(position_), to = from + way * distance;
  return !NatureController::Instance()->IsSafePos(to, 0) ||
         CollisionCircle::Meets(from, to, AnimalGameObject::kCollisionRadius,
                                AnimalController::GetCollsionFilter(IsFlying), animal_->Circle.get());
}

// The heading to a way, or past what three feelers meet: ahead, and to both sides.
float Movement::CollisionAvoidance(const Vector3& wanted) {
  const Vector2 way = OnMap(wanted).Normalized();
  if (IsFlying || finished_ || way.SqrLength() == 0) return HeadingOf(wanted);
  const float sight = Clamp(35 * speed_, 2.0f, 5.0f), wide = Clamp01((sight - 2) / 3) * 0.3f + 0.2f;
  const Vector2 right = Vector2(way.x + way.y, way.y - way.x) * wide,
                left = Vector2(way.x - way.y, way.x + way.y) * wide;
  if ((probeTime_ += Time::DeltaTime()) > 0.25f) {
    probeTime_ = 0;
    hitRight_ = Raycast(right, sight);
    hitLeft_ = Raycast(left, sight);
    hitForward_ = Raycast(way, sight);
  }
  inFrontOfWall_ = hitLeft_ && hitRight_ && hitForward_;
  Vector2 free = way;
  if (inFrontOfWall_)
    free = -way;
  else if (hitLeft_ != hitRight_)
    free = hitForward_ ? (hitLeft_ ? right : Vector2(-way.y, way.x)) : way + (hitLeft_ ? right : left);
  else if (hitForward_)
    free = right;
  return HeadingOf(InWorld(free));
}

void Movement::Turn() {
  if (behaviour_->IsSleeping() || targetVelocity_.SqrLength() < 1e-6f) return;
  const float heading = CollisionAvoidance(targetVelocity_);
  const float rate =
      Lerp(walkTurn_, runTurn_, (speed_ - walkSpeed_) / std::max(0.1f, runSpeed_ - walkSpeed_));
  angles_.y = MoveTowardsAngle(angles_.y, heading,
                               Time::DeltaTime() * rate * (inFrontOfWall_ ? 1 : Clamp(speed_, 0.35f, 1.5f)));
}

Vector3 Movement::SolveCollisions(const Vector3& at) {
  Vector2 free = OnMap(at);
  constexpr float kRadius = AnimalGameObject::kCollisionRadius;
  if (!IsFlying)
    for (CollisionCircle* circle :
         CollisionCircle::All(free, kRadius, AnimalController::GetCollsionFilter(false))) {
      auto* other = dynamic_cast<AnimalGameObject*>(&circle->Owner());
      if (other == animal_ || (other && other->Category == AnimalCategory::Bird)) continue;
      if (other) behaviour_->OnCollision(*other);
      free = circle->At() + (free - circle->At()).Normalized() * (circle->Radius() + kRadius);
    }
  return InWorld(NatureController::Instance()->PosSafe2D(free, kRadius), at.y);
}

// --- A step

void Movement::Move() {
  velocity_ = MoveTowards(velocity_, targetVelocity_, 30 * Time::DeltaTime());
  const float slope = swimingBlend_ > 0 ? 1 : std::cos(angles_.x * 0.5f * kDegToRad);
  const float nearTarget =
      Clamp01(MapDistance(target_, position_) / (2 * AnimalGameObject::kCollisionRadius));
  position_ =
      SolveCollisions(position_ + Forward() * (velocity_.Length() * slope * nearTarget * Time::DeltaTime()));
  if (!finished_) finished_ = MapDistance(position_, target_) <= 0.5f;
}

void Movement::StandOnGround() {
  ground_ = WildmereLib::GetDepth(OnMap(position_));
  altitude_ = engine::MoveTowards(altitude_, StandingAltitude, 2.5f * Time::DeltaTime());
  if (IsFlying) {
    position_.y = std::max(ground_, waterLevel_) + altitude_;
    return;
  }
  swimingBlend_ = Clamp01(1 - (ground_ - waterLevel_ + m_WaterBorderMargin));
  position_.y = Lerp(ground_, std::max(ground_, SwimingAltitude), swimingBlend_);
}

// With the slope, and into bends.
void Movement::Lean() {
  const float slope = IsFlying ? 0
                               : Lerp(WildmereLib::GetAngle(OnMap(position_), m_BodyLength, angles_.y),
                                      SwimingAngle, swimingBlend_);
  angles_.x = MoveTowardsAngle(angles_.x, slope, 100 * Time::DeltaTime());
  const float bend =
      swimingBlend_ > 0 ? 0
                        : -Clamp(turnSpeed_ / 90, -1.0f, 1.0f) * m_MaxSpeedTilt * Clamp01(speed_ / runSpeed_);
  // Across a slope it leans half with the ground; who lies there lies flat on it.
  const float across = IsFlying || swimingBlend_ > 0
                           ? 0
                           : -WildmereLib::GetAngle(OnMap(position_), m_BodyLength, angles_.y + 90) *
                                 (behaviour_->IsSleeping() ? 1 : 0.5f);
  angles_.z = MoveTowardsAngle(angles_.z, bend + across, 40 * Time::DeltaTime());
}

void Movement::OnFrame() {
  if ((neighbourTime_ += Time::DeltaTime()) >= 2) {
    neighbourTime_ = 0;
    UpdateNeighbours();
  }
  targetVelocity_ = finished_ ? engine::MoveTowards(targetVelocity_, {}, 10 * Time::DeltaTime()) : Steering();
  Turn();
  const int ground = NatureController::Instance()->GroundVersion;
  if (!finished_ || velocity_.SqrLength() > 0) Move();
  if (!finished_ || speed_ > 0 || IsFlying || swimingBlend_ > 0 || ground != groundVersion_) StandOnGround();
  groundVersion_ = ground;
  Lean();
  Owner().SetPosition(position_);
  Owner().SetEulerAngles(angles_);
  if (animal_->Circle) animal_->Circle->Move(OnMap(position_));
}

// What it really moved.
void Movement::OnLateFrame() {
  const float seconds = std::max(1e-4f, Time::DeltaTime());
  speed_ = MapDistance(position_, previous_) / seconds;
  turnSpeed_ = DeltaAngle(previousHeading_, angles_.y) / seconds;
  previous_ = position_;
  previousHeading_ = angles_.y;
  flees_ = false;
}

}  // namespace Wildmere
