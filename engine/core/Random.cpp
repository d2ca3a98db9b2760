/*
 * Each draw moves one 64-bit state forward, so a sequence depends only on the seed and the draws
 * before it, and the shapes all draw from one shared source.
 */
#include "engine/core/Random.h"

#include <ctime>

namespace engine {

void RandomSource::Seed(uint64_t seed) { state_ = seed; }

// SplitMix64, upper half.
uint32_t RandomSource::Next() {
  uint64_t z = (state_ += 0x9e3779b97f4a7c15ull);
  z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9ull;
  z = (z ^ (z >> 27)) * 0x94d049bb133111ebull;
  return static_cast<uint32_t>((z ^ (z >> 31)) >> 32);
}

float RandomSource::Value() { return static_cast<float>(Next() >> 8) / 16777215.0f; }
float RandomSource::Range(float low, float high) { return low + (high - low) * Value(); }
int RandomSource::Range(int low, int high) {
  if (high <= low) return low;
  // Taken in 64 bits, since high - low may not fit an int. With 6 choices a draw of 0x80000000
  // gives 3, the upper half of the product.
  uint64_t choices = static_cast<uint64_t>(static_cast<int64_t>(high) - low);
  return static_cast<int>(low + static_cast<int64_t>(static_cast<uint64_t>(Next()) * choices >> 32));
}

RandomSource& Random::Shared() {
  static RandomSource shared(static_cast<uint64_t>(time(nullptr)));
  return shared;
}

Vector2 Random::InsideCircle() {
  // The square root spreads points evenly over the area; a plain radius would crowd them at the
  // centre.
  float angle = Range(0.0f, 2 * kPi), radius = std::sqrt(Value());
  return {std::cos(angle) * radius, std::sin(angle) * radius};
}
Vector3 Random::OnSphere() {
  // Slices of equal height have equal surface on a sphere, so an even z gives even points.
  float z = Range(-1.0f, 1.0f), angle = Range(0.0f, 2 * kPi), r = std::sqrt(1 - z * z);
  return {r * std::cos(angle), r * std::sin(angle), z};
}
Vector3 Random::InsideSphere() {
  Vector3 way = OnSphere();
  return way * std::cbrt(Value());
}

}  // namespace engine
