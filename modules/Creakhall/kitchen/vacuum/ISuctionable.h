#pragma once
// What knows how to be sucked in: told every frame by the nozzle that has it, and switched off when it is
// through.
#include "engine/core/Math.h"

namespace Creakhall {

class ISuctionable {
 public:
  virtual ~ISuctionable() = default;
  virtual void Suction(const engine::Vector3& position, const engine::Vector3& direction) = 0;
};

}  // namespace Creakhall
