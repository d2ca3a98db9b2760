#pragma once
// A liquid that sloshes in what is moved or turned, and comes to rest by and by.
#include <algorithm>

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace Greenvat {

class LiquidCondiment : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  void SetMagnitude(float magnitude) { prevMagnitude_ = std::min(magnitude, maxMagnitude); }  // stirs it

 private:
  float minSpeed = 6, maxSpeed = 12, movementMagnitudeModifier = 0.4f, directionMagnitudeModifier = 2,
        maxMagnitude = 0.6f;
  float timer_ = 0, prevMagnitude_ = 0;
  engine::Vector2 prevPosition_, prevUp_;
};

}  // namespace Greenvat
