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

// The power of every so many samples, as the ear weighs them.
std::vector<double> Powers(const Recording& recording, int rate, int hop) {
  std::vector<double> powers(recording[0].size() / hop + 1);
  for (const std::vector<float>& channel : recording) {
    Filter head = Head(rate), ear = Ear(rate);
    for (size_t i = 0; i < channel.size(); i++) {
      double value = ear.Run(head.Run(channel[i]));
      powers[i / hop] += value * value / hop;
    }
  }
  return powers;
}

// Of each four neighbours.
std::vector<double> Blocks(const std::vector<double>& powers) {
  std::vector<double> blocks;
  for (size_t i = 0; i + 4 <= powers.size(); i++)
    blocks.push_back((powers[i] + powers[i + 1] + powers[i + 2] + powers[i + 3]) / 4);
  return blocks;
}

}  // namespace

double Loudness(const Recording& recording, int rate) {
  std::vector<double> blocks = Blocks(Powers(recording, rate, rate / 10));
  return Level(MeanAbove(blocks, Level(MeanAbove(blocks, -70)) - 10));
}

double LoudestMoment(const Recording& recording) {
  std::vector<double> powers = Powers(recording, kSampleRate, kSampleRate / 40);
  powers.resize(powers.size() + 3);  // short ones fill a tenth with silence
  std::vector<double> blocks = Blocks(powers);
  return Level(*std::max_element(blocks.begin(), blocks.end()));
}

}  // namespace synth
