/*
 * Finds a channel by its name and tells how it follows, both by the order of the Channel enum.
 */
#include "toolkit/bodies/motion/Channels.h"

namespace Toolkit {

int ChannelNamed(std::string_view name) {
  static constexpr std::string_view kNames[kChannels] = {
      "sit", "lie",   "float", "up",     "ahead", "side",  "lean", "tilt",  "turn", "squash",
      "bow", "sway",  "twist", "nod",    "cock",  "look",  "ears", "tail",  "wag",  "lift",
      "",    "swing", "",      "bend",   "",      "curl",  "",     "touch", "",     "step",
      "",    "raise", "",      "spread", "",      "smile", "shut", "open",  "sad",  "chew"};
  // Left channels have an empty name here, which is skipped, so they are never found and an empty
  // name gives -1.
  for (int i = 0; i < kChannels; ++i)
    if (!name.empty() && kNames[i] == name) return i;
  return -1;
}

ChannelFeel FeelOf(int channel) {
  // Each test covers the channels up to its limit that earlier tests left, so the order counts.
  // kFloat comes first, or the test for kSquash would catch it.
  if (channel == kFloat) return {5, 1, 0, 0};
  if (channel <= kLie) return {2.6f, 0.7f, -0.15f, 0};
  if (channel <= kSquash) return {2.6f, 0.55f, -0.35f, 0};
  if (channel <= kTwist) return {2.5f, 0.55f, -0.3f, 0.03f};
  if (channel <= kLook) return {2.4f, 0.55f, -0.3f, 0.06f};
  if (channel <= kWag) return {1.9f, 0.4f, -0.2f, 0.12f};
  if (channel <= kLeftSwing) return {2.4f, 0.5f, -0.4f, 0.05f};
  if (channel <= kLeftCurl) return {2.3f, 0.45f, -0.2f, 0.1f};
  if (channel <= kLeftTouch) return {3, 0.8f, 0, 0.04f};
  if (channel <= kLeftSpread) return {5, 0.9f, 0, 0};
  return {6, 1, 0, 0};
}

}  // namespace Toolkit
