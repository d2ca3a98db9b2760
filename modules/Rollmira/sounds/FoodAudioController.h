#pragma once
// How food sounds: by what it is, and how large.
#include "engine/scene/Component.h"

namespace Rollmira {

class FoodInstance;

class FoodAudioController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // One at a time, wherever food bumps into something.
  void PlayCollisionEffect(const FoodInstance& food, float relativeVelocity, float delay = 0);
  void PlayCutEffects(const FoodInstance& food) const;
  void PlayFoodGrab(const FoodInstance& food) const;
  void PlayFoodPutBackInFridge(const FoodInstance& food, const engine::Vector3& position) const;
  void PlayFoodThrown(const FoodInstance& food);

  static float SizeOf(const FoodInstance& food);
  static float PanOf(const FoodInstance& food);

 private:
  float minCollisionInterval = 500;  // milliseconds
  float cuttingVolumeModifier = 1.3f;
  double collisionTime_ = -1;  // seconds
  int thrownIndex_ = 0;
};

}  // namespace Rollmira
