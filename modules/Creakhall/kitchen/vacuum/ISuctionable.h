#pragma once
// What has a say in how the trunks treat it.
#include "engine/core/Math.h"

namespace Creakhall {

// No trunk pulls or pushes what says no.
class IKitchenVacuumable {
 public:
  virtual ~IKitchenVacuumable() = default;
  virtual bool Vacuumable() const = 0;
};

// It knows how to be sucked in: told every frame by the nozzle that has it, and switched off when it is
// through.
class ISuctionable {
 public:
  virtual ~ISuctionable() = default;
  virtual void Suction(const engine::Vector3& position, const engine::Vector3& direction) = 0;
};

}  // namespace Creakhall
