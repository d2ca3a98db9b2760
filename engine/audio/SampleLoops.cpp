/*
 * Runs the inner loops of the mix: gain ramps, the way back from 16-bit samples, and reading at
 * places between samples. ReadBetween takes four places at a time as vectors and leaves the last
 * one to three to Between. Both work out the same cubic curve and must be changed together, or the
 * end of a run would follow another curve.
 */
#include "engine/audio/SampleLoops.h"

namespace engine {

namespace {

// Four samples at a time.
using Floats = float __attribute__((vector_size(16)));
using Ints = int32_t __attribute__((vector_size(16)));

// Copied, not read through a cast pointer, because the address need not be a multiple of 16.
Floats Load(const float* from) {
  Floats floats;
  __builtin_memcpy(&floats, from, sizeof(floats));
  return floats;
}

// Passes through at[0] at t = 0 and at[1] at t = 1. The slope at each is half the distance between
// its neighbours, so pieces meet without a kink.
float Between(const float* at, float t) {
  float slope = 0.5f * (at[1] - at[-1]);
  float third = 0.5f * (at[2] - at[-1]) + 1.5f * (at[0] - at[1]), second = at[1] - at[0] - slope - third;
  return ((third * t + second) * t + slope) * t + at[0];
}

constexpr float kPart = 1.0f / (1 << 24);
// The upper 24 of the 32 bits after the point fit a float exactly and can't make the result
// negative. Place 2.5 gives 8388608, which times kPart is 0.5.
int32_t PartOf(int64_t place) { return static_cast<int32_t>(static_cast<uint32_t>(place) >> 8); }

}  // namespace

// The last sample gets the full new gain, and the next block goes on one step later: from 0 to 1
// in four samples is 0.25, 0.5, 0.75, 1.
void AddSamples(const float* from, int count, float gainBefore, float gain, float* __restrict to) {
  float step = (gain - gainBefore) / static_cast<float>(count);
  for (int i = 0; i < count; ++i) to[i] += from[i] * (gainBefore + step * static_cast<float>(i + 1));
}

void ScaleSamples(float* samples, int count, float gainBefore, float gain) {
  float step = (gain - gainBefore) / static_cast<float>(count);
  for (int i = 0; i < count; ++i) samples[i] *= gainBefore + step * static_cast<float>(i + 1);
}

void UnpackSamples(const int16_t* from, int count, float* __restrict to) {
  for (int i = 0; i < count; ++i) to[i] = static_cast<float>(from[i]) * (1.0f / 32767);
}

// `samples` must reach from one before the lowest place to two after the highest. The step may be
// negative.
void ReadBetween(const float* samples, int64_t place, int64_t step, int count, float* out) {
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    int64_t p0 = place, p1 = p0 + step, p2 = p1 + step, p3 = p2 + step;
    place = p3 + step;
    // The four around each of four places, turned round: all first ones, all second ones ...
    Floats r0 = Load(samples + (p0 >> 32) - 1), r1 = Load(samples + (p1 >> 32) - 1);
    Floats r2 = Load(samples + (p2 >> 32) - 1), r3 = Load(samples + (p3 >> 32) - 1);
    Floats low01 = __builtin_shufflevector(r0, r1, 0, 4, 1, 5),
           high01 = __builtin_shufflevector(r0, r1, 2, 6, 3, 7);
    Floats low23 = __builtin_shufflevector(r2, r3, 0, 4, 1, 5),
           high23 = __builtin_shufflevector(r2, r3, 2, 6, 3, 7);
    Floats a = __builtin_shufflevector(low01, low23, 0, 1, 4, 5),
           b = __builtin_shufflevector(low01, low23, 2, 3, 6, 7);
    Floats c = __builtin_shufflevector(high01, high23, 0, 1, 4, 5),
           d = __builtin_shufflevector(high01, high23, 2, 3, 6, 7);
    Ints parts = {PartOf(p0), PartOf(p1), PartOf(p2), PartOf(p3)};
    Floats t = __builtin_convertvector(parts, Floats) * kPart;
    Floats slope = 0.5f * (c - a), third = 0.5f * (d - a) + 1.5f * (b - c), second = c - b - slope - third;
    Floats result = ((third * t + second) * t + slope) * t + b;
    __builtin_memcpy(out + i, &result, sizeof(result));
  }
  for (; i < count; ++i, place += step)
    out[i] = Between(samples + (place >> 32), static_cast<float>(PartOf(place)) * kPart);
}

}  // namespace engine
