#pragma once
// Random numbers that can be repeated from a seed.
#include <cstdint>

#include "engine/core/Math.h"

namespace engine {

class RandomSource {
 public:
  explicit RandomSource(uint64_t seed = 0) { Seed(seed); }
  void Seed(uint64_t seed);
  uint32_t Next();
  float Value();                       // both ends included
  float Range(float low, float high);  // both ends included
  int Range(int low, int high);        // without high; low when there is no choice

 private:
  uint64_t state_ = 0;
};

// The one that everybody shares.
class Random {
 public:
  static RandomSource& Shared();
  static void Seed(uint64_t seed) { Shared().Seed(seed); }
  static float Value() { return Shared().Value(); }
  static float Range(float low, float high) { return Shared().Range(low, high); }
  static int Range(int low, int high) { return Shared().Range(low, high); }
  static Vector2 InsideCircle();
  static Vector3 InsideSphere();
  static Vector3 OnSphere();
};

}  // namespace engine
