#pragma once
// What each part of a blob learns.
#include "modules/Creakhall/monsters/Monster.h"

namespace Creakhall {

class KitchenNodeMonster;
class KitchenToy;

struct SuctionInfo {
  engine::Vector3 position, direction;  // of the nozzle
  float suctionTime = -1, normalizedSuctionTime = 0;
};
struct PulledInfo {
  bool isPulling = false;
  float normalizedPulledTime = 0, pulledStrength = 0;  // how far its arm is stretched
  engine::Ref<KitchenToy> pulledToy;
};

class KitchenMonsterSubComponent : public MonsterSubComponent<KitchenNodeMonster> {
 public:
  virtual void OnSuctionStart(const SuctionInfo&) {}
  virtual void OnSuctionUpdate(const SuctionInfo&) {}
  virtual void OnSuctionEnd(const SuctionInfo&) {}
  virtual void OnPullStart(const PulledInfo&) {}
  virtual void OnPullUpdate(const PulledInfo&) {}
  virtual void OnPullEnd(const PulledInfo&) {}
  virtual void Reset(bool /*atBigMonster*/) {}
  virtual void OnGrabStart(KitchenToy&) {}  // somebody reaches for it, or it for somebody
  virtual void OnGrabUpdate(KitchenToy&) {}
  virtual void OnGrabEnd(KitchenToy&) {}
};

}  // namespace Creakhall
