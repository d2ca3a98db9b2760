#pragma once
// The loops that nearly all of the mixer's time goes into.
#include <cstdint>

namespace engine {

// Adds one side to another. Its loudness moves evenly from one to the other, so that no change clicks.
void AddSamples(const float* from, int count, float gainBefore, float gain, float* to);
void ScaleSamples(float* samples, int count, float gainBefore, float gain);
void UnpackSamples(const int16_t* from, int count, float* to);

// Samples at places between the given ones, on curves through the four around each. Places and steps have 32
// bits after the point.
void ReadBetween(const float* samples, int64_t place, int64_t step, int count, float* out);

}  // namespace engine
