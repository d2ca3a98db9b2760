#pragma once
// Turns the whole mix down while it is too loud, and slowly up again. Nothing leaves it above the limit.
#include "engine/audio/MixBuffer.h"

namespace engine {

class Limiter {
 public:
  void Process(MixBuffer& sound, int count);

 private:
  float gain_ = 1;
};

}  // namespace engine
