#include "tools/synth/Loudness.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace synth {
namespace {

struct Filter {
  double b0, b1, b2, a1, a2;
  double s1 = 0, s2 = 0;

  double Run(double in) {
    double out = b0 * in + s1;
    s1 = b1 * in - a1 * out + s2;
    s2 = b2 * in - a2 * out;
    return out;
  }
};

// The head lifts high sounds a little.
Filter Head(int rate) {
  double k = std::tan(std::numbers::pi * 1681.974450955533 / rate), q = 0.7071752369554196;
  double vh = std::pow(10, 3.999843853973347 / 20), vb = std::pow(vh, 0.4996667741545416);
  double a0 = 1 + k / q + k * k;
  return {(vh + vb * k / q + k * k) / a0, 2 * (k * k - vh) / a0, (vh - vb * k / q + k * k) / a0,
          2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

// The ear hears deep sounds less.
Filter Ear(int rate) {
  double k = std::tan(std::numbers::pi * 38.13547087602444 / rate), q = 0.5003270373238773;
  double a0 = 1 + k / q + k * k;
  return {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

double Level(double power) { return power > 0 ? -0.691 + 10 * std::log10(power) : -100; }

double MeanAbove(const std::vector<double>& powers, double gate) {
  double sum = 0;
  int count = 0;
  for (double power : powers)
    if (Level(power) > gate) {
      sum += power;
      count++;
    }
  return count ? sum / count : 0;
}

}  // namespace

double Loudness(const Recording& recording, int rate) {
  const int hop = rate / 10;
  std::vector<double> hops(recording[0].size() / hop + 1);
  for (const std::vector<float>& channel : recording) {
    Filter head = Head(rate), ear = Ear(rate);
    for (size_t i = 0; i < channel.size(); i++) {
      double value = ear.Run(head.Run(channel[i]));
      hops[i / hop] += value * value / hop;
    }
  }
  std::vector<double> blocks;  // of 0.4 s, overlapping
  for (size_t i = 0; i + 4 <= hops.size(); i++)
    blocks.push_back((hops[i] + hops[i + 1] + hops[i + 2] + hops[i + 3]) / 4);
  return Level(MeanAbove(blocks, Level(MeanAbove(blocks, -70)) - 10));
}

}  // namespace synth
