#pragma once
// Walks its object's body to where it is told, along its nose.
#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class Agent final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Speed", speed); }
  void OnStep() override;

  float speed = 14;
  engine::Vector3 destination;
};

}  // namespace Drivlo
