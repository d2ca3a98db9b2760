#pragma once
// Eyes that blink now and then, sometimes twice.
#include <cstdint>

#include "engine/render/SkinnedMeshRenderer.h"

namespace Toolkit {

class Blinks {
 public:
  Blinks() = default;
  Blinks(engine::Ref<engine::SkinnedMeshRenderer> skin, int shape, uint32_t seed);
  // Leaves the eyes alone while a clip or code closes them.
  void Tick(float seconds);

 private:
  float Chance();
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  int shape_ = -1;
  uint32_t seed_ = 1;
  float wait_ = 1, written_ = 0;
};

}  // namespace Toolkit
