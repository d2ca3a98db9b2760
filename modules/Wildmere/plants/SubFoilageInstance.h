#pragma once
// One plant of the undergrowth: it pops up, keeps to its ground, and withers.
#include "modules/Wildmere/land/NatureObject.h"
#include "modules/Wildmere/plants/SubFoilageHabitat.h"

namespace Wildmere {

class SubFoilageInstance final : public NatureObjectInstance {
 public:
  SubFoilageInstance(const engine::Ref<SubFoilageObject>& masterObject,
                     const SubFoilageHabitat& originHabitat, CollisionRef ref, engine::Vector2 at,
                     float scale, const Quaternion& rotation);
  void Spawn();
  void Die(bool fast);
  void UpdateDepth();  // the ground has changed
  void UpdateDepthOnGround();
  void Destroy() override;

  const engine::Ref<SubFoilageObject> MasterObject;
  const SubFoilageHabitat& OriginHabitat;

 private:
  bool GrowIn(float progress);
  bool Wait(float progress);
  bool Wither(float progress);
  void ShowScale(float scale);
  Vector3 normal_;
  Quaternion orgRot_;
  float orgScale_;
  bool unfrezzFlag_ = false, dieing_ = false;
};

}  // namespace Wildmere
