/*
 * Sends a plant round the waypoints in an endless routine: each frame Lane picks the waypoint,
 * target_ moves towards it, and the plant follows target_.
 */
#include "modules/Greenvat/runchamber/RunSimmulator.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/game/GameManager.h"

using namespace engine;

namespace Greenvat {

SceneObject& Lane::Play(const Vector3& header) {
  const Vector3 away = Owner().Child(child_).Position() - header;
  // Height doesn't count. A call moves on by one child at most, and the last leads back to the
  // first, so there must be at least one.
  if (Vector2(away.x, away.z).Length() < 1) child_ = (child_ + 1) % Owner().ChildCount();
  return Owner().Child(child_);
}

Routine RunSimmulator::Run() {
  co_await NextFrame();
  ApplicationDataManager& data = Game().Data();
  // Asked by base type, so a cross-breed is represented by its plain species.
  const int32_t id = data.GetOrCreatePlantIDForType(Game().CurrentPlant().baseType);
  const Ref<Lane> lane = Owner().Get<Lane>();
  target_ = lane->Play(Owner().Position()).Position();
  plant_ = CharacterPlant::Make(*data.GetDataForPlantId(id), target_);
  plant_->isOutside = isOutside;
  plant_->Movement().SetLocomotion(std::make_unique<FollowPositionLocomotion>(!isOutside));
  while (true) {
    co_await NextFrame();
    const Vector3 waypoint = lane->Play(plant_->Movement().position).Position();
    target_ = MoveTowards(target_, waypoint, maxSpeed * Time::DeltaTime());
    dynamic_cast<FollowPositionLocomotion&>(plant_->Movement().Locomotion()).SetTarget(target_);
  }
}

}  // namespace Greenvat
