#include "modules/Greenvat/runchamber/RunSimmulator.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/shell/GameManager.h"

using namespace engine;

namespace Greenvat {

SceneObject& Lane::Play(const Vector3& header) {
  const Vector3 away = Owner().Child(_child).Position() - header;
  if (Vector2(away.x, away.z).Length() < 1) _child = (_child + 1) % Owner().ChildCount();
  return Owner().Child(_child);
}

Routine RunSimmulator::Run() {
  co_await NextFrame();
  ApplicationDataManager& data = Game().Data();
  const int32_t id = data.GetOrCreatePlantIDForType(Game().CurrentPlant().baseType);
  const Ref<Lane> lane = Owner().Get<Lane>();
  _target = lane->Play(Owner().Position()).Position();
  _plant = CharacterPlant::Make(*data.GetDataForPlantId(id), _target);
  _plant->isOutside = isOutside;
  _plant->Movement().SetLocomotion(std::make_unique<FollowPositionLocomotion>(!isOutside));
  while (true) {
    co_await NextFrame();
    const Vector3 waypoint = lane->Play(_plant->Movement().position).Position();
    _target = MoveTowards(_target, waypoint, maxSpeed * Time::DeltaTime());
    dynamic_cast<FollowPositionLocomotion&>(_plant->Movement().Locomotion()).SetTarget(_target);
  }
}

}  // namespace Greenvat
