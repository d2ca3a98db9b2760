/*
 * Moves a ball by its own small simulation. Each Tick either drags it towards the finger or lets
 * it roll under gravity, then keeps it inside the room, and only after that places, squashes and
 * tilts the scene object. The state that counts is position_, the ball's centre, while the
 * object's origin lies one radius below it. Impacts with floor, walls, can and plants end in
 * BounceOff, which restarts the squash and may play a sound.
 */
#include "modules/Greenvat/toys/PotatoBall.h"

#include <algorithm>

#include "engine/animation/Curve.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/lab/LabController.h"
#include "toolkit/bodies/LivingBody.h"

using namespace engine;

namespace Greenvat {

static constexpr float kRadius = 0.85f, kGravity = 24, kWall = 7.5f;

void PotatoBall::OnCreate() {
  // With no meshes set, at throws whatever the index, so the list needs at least one entry.
  const size_t look = static_cast<size_t>(Random::Range(0, static_cast<int>(meshes.size())));
  Instantiate(&*meshes.at(look), Owner().FindChild("Look").Get())->Add<Toolkit::LivingBody>();
}

void PotatoBall::OnDestroy() {
  panState_.Release();
  UpdateManagedBehaviour::OnDestroy();
}

bool PotatoBall::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  // While one finger holds the ball, a second one is refused. The ray may miss the ball by a fifth
  // of its radius, up to 1.02 from the centre.
  return !panState_ && Toolkit::DistanceToRay(position_, touch.ToRay()) < kRadius * 1.2f;
}

void PotatoBall::ReceiveTouch(Toolkit::STTouch& touch) {
  draggingTime_ = 0;
  // The depth is captured once at the grab, so every later finger position is converted at that
  // same depth.
  const float depth = position_.z;
  panState_.Take(touch, [depth](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(depth); });
  Sounds().PlayEffect("plantPickUp", position_);
}

void PotatoBall::Tick() {
  static const Curve kPickup("0:1 0.1:1.25 0.22:0.95 0.35:1.1"),
      kBounce("0:0 0.07:-0.3 0.17:0.2 0.28:-0.1 0.4:0");
  const float seconds = Time::DeltaTime();
  // The first Tick takes over where the object was put. From then on the object follows position_,
  // and moving it from elsewhere is overwritten. This precedes the check for a zero step, so the
  // ball is placed even then.
  if (!std::exchange(isPlaced_, true)) position_ = Owner().Position() + Vector3(0, kRadius, 0);
  if (seconds <= 0) return;
  sinceSound_ += seconds;
  bounceTime_ += seconds;
  detectCollisionsCooldown_ -= seconds;
  if (panState_)
    Drag(seconds);
  else
    Roll(seconds);
  HitWalls();
  // An impact at speed 5 gives an intensity of 0.5. At the curve's lowest point of -0.3 the height
  // becomes 0.85, and the 2 - scale below widens the ball to 1.15.
  const float scale =
      panState_ ? kPickup(draggingTime_) : 1 + kBounce(bounceTime_) * std::min(1.0f, bounceIntensity_);
  // Rolling one radius to the side adds about 57 degrees. The sine below turns this into a rocking
  // of at most 16 degrees, not a full spin.
  turn_ -= velocity_.x * seconds / kRadius * kRadToDeg;
  Owner().SetPosition(position_ - Vector3(0, kRadius, 0));
  Owner().SetLocalScale({2 - scale, scale, 2 - scale});
  Owner().SetLocalEulerAngles({0, 0, 16 * std::sin(turn_ * kDegToRad)});
  const FloorInfo floor = CollisionManager::Instance()->GetFloorInfoBelowPosition(position_);
  shadow_.Tick(Owner(), {2.4f, 1, 1.6f}, floor.point.y);
}

// It is drawn to the finger, and may be thrown.
void PotatoBall::Drag(float seconds) {
  draggingTime_ += seconds;
  Vector3 target = panState_->CurrentTransformedPosition;
  target.y = std::max(kRadius, target.y);
  // The wanted speed is 16 times the distance to the finger, and the velocity is blended towards
  // it. It is kept on release, and that is what throws the ball.
  velocity_ = Lerp(velocity_, (target - position_) * 16, Clamp01(14 * seconds));
  position_ += velocity_ * seconds;
  WatchedByPlant(seconds);
  if (!panState_->IsEnded()) return;
  panState_.Release();
  // Roll skips can and plants for this long, so a ball let go beside a plant is not kicked at
  // once.
  detectCollisionsCooldown_ = 0.15f;
  lookAtBallWeight_ = 0;
}

void PotatoBall::WatchedByPlant(float seconds) {
  CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!plant) return;
  // The weight needs one second to rise to its limit of 0.5. Drag puts it back to 0 on release.
  lookAtBallWeight_ = MoveTowards(lookAtBallWeight_, 0.5f, 0.5f * seconds);
  // From 2 close by to 5 at a distance of ten or more; at 4 it is 3.2.
  const float stop = 2 + 3 * Clamp01(Distance(position_, plant->Movement().position) / 10);
  plant->Reactor().LookAtThenReact(position_, ReactionEnum::None, 0, 50, lookAtBallWeight_, stop);
}

void PotatoBall::Roll(float seconds) {
  velocity_.y -= kGravity * seconds;
  const Vector3 before = position_;
  position_ += velocity_ * seconds;
  // The floor is looked up from the place before the step. From the new one, a fast ball could
  // already be below the surface that it should land on.
  const FloorInfo floor = CollisionManager::Instance()->GetFloorInfoBelowPosition(before);
  if (position_.y - kRadius < floor.point.y) {
    const float speed = -velocity_.y;
    position_.y = floor.point.y + kRadius;
    // Above a speed of 2 it rebounds with 55 percent: 10 becomes 5.5, then about 3 and 1.7, and
    // the next landing ends the bouncing. Sideways speed fades while it touches the floor.
    velocity_ = {velocity_.x * (1 - Clamp01(1.2f * seconds)), speed > 2 ? speed * 0.55f : 0,
                 velocity_.z * (1 - Clamp01(1.2f * seconds))};
    if (speed > 2) BounceOff(speed, 0.5f);
    // Landing on anything but the main floor lets the volley go on.
    if (floor.IsMainFloor()) volley_ = 0;
  }
  if (detectCollisionsCooldown_ > 0) return;
  HitCan(LabController::Instance()->Can());
  for (const Ref<CharacterPlant>& plant : LabController::Instance()->AllPlants()) {
    const Bounds bounds = plant->GetBounds();
    const Vector3 min = bounds.Min(), max = bounds.Max();
    // The point of the plant's box nearest to the ball's centre. If the centre is inside the box,
    // the distance is 0 and counts as a hit.
    const Vector3 nearest(Clamp(position_.x, min.x, max.x), Clamp(position_.y, min.y, max.y),
                          Clamp(position_.z, min.z, max.z));
    if (Distance(nearest, position_) < kRadius) return HitPlant(*plant);
  }
}

void PotatoBall::HitWalls() {
  const Bounds& room = CollisionManager::Instance()->sceneBounds;
  const Vector3 min = room.Min(), max = room.Max(), free = position_;
  // There is no lower limit for y here, since the floor is handled by Roll. Towards the front the
  // limit is a fixed 2, not the edge of the room.
  position_ = {Clamp(position_.x, min.x + kRadius, max.x - kRadius), std::min(position_.y, max.y - kRadius),
               Clamp(position_.z, min.z + kRadius, 2 - kRadius)};
  if (position_ == free) return;
  if (position_.x != free.x) velocity_.x *= -0.6f;
  if (position_.y != free.y) velocity_.y *= -0.6f;
  if (position_.z != free.z) velocity_.z *= -0.6f;
  if (velocity_.Length() > 2 && !panState_) BounceOff(velocity_.Length(), 0.5f);
}

// On its shelf, or while somebody carries it.
void PotatoBall::HitCan(const WateringCan& can) {
  const Vector3 way = position_ - can.Owner().TransformPoint({0, 1.2f, 0}), away = way.Normalized();
  // Only the part of the velocity that points at the can. A ball already moving away gives 0 or
  // less and is left alone, so one touch does not count twice.
  const float speed = -Dot(velocity_, away);
  if (speed <= 0 || way.Length() > WateringCan::kRadius + kRadius) return;
  // An approach at 5 turns into 3 away from the can; motion along its side is unchanged.
  velocity_ += away * (1.6f * speed);
  if (speed > 2) BounceOff(speed, 1);
}

// Who runs kicks it. From a wall it comes back.
void PotatoBall::HitPlant(CharacterPlant& plant) {
  const Bounds& room = CollisionManager::Instance()->sceneBounds;
  const float fast = Clamp01(plant.Movement().NormalizedSpeed()), speed = velocity_.Length();
  const Vector3 before = velocity_;
  const Vector3 away = (position_ - plant.GetCenterPosition()).Normalized();
  // Within half a unit of touching a side wall, the ball is sent back into the room at a fixed
  // slant, wherever the plant stands.
  if (position_.x > room.Max().x - kRadius - 0.5f) {
    velocity_ = {-kWall, kWall, 0};
  } else if (position_.x < room.Min().x + kRadius + 0.5f) {
    velocity_ = {kWall, kWall, 0};
  } else {
    // A standing plant sends it off at 4 and fairly flat, one at full speed at 20 and steeper.
    velocity_ = Vector3(away.x, 0.7f * fast + 0.2f, away.z).Normalized() * (4 + 16 * fast);
  }
  // Without this pause the overlapping boxes would hit again on the next Tick and raise the volley
  // each time.
  detectCollisionsCooldown_ = 0.35f;
  ++volley_;
  plant.OnObjectImpact(volley_);
  plant.OnCollision(Owner(), before);
  ParticleSystemHub::Play(&ParticleSystemHub::floorParticleSystem, position_,
                          std::max(fast, Clamp(speed / 20, 0.15f, 1.0f)));
  BounceOff(8, 1.1f);
}

void PotatoBall::BounceOff(float speed, float volume) {
  bounceIntensity_ = speed / 10;
  bounceTime_ = 0;
  // The squash restarts with each bounce, but sounds keep at least 0.07 seconds between them.
  if (sinceSound_ < 0.07f) return;
  sinceSound_ = 0;
  Sounds().PlayEffect("labToyCollision", position_, volume * Clamp(speed / 10, 0.2f, 1.0f));
}

}  // namespace Greenvat
