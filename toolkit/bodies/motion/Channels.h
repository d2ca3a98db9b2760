#pragma once
// What a motion may say of a body. Of a pair, the right one comes first and the left one follows.
#include <array>
#include <string_view>

namespace Toolkit {

enum Channel : int {
  // The whole; the first three go from 0 to 1. Floating feet hang, and the game moves the figure.
  kSit,
  kLie,
  kFloat,
  kUp,
  kAhead,
  kSide,
  kLean,
  kTilt,
  kTurn,
  kSquash,
  // Spine and head
  kBow,
  kSway,
  kTwist,
  kNod,
  kCock,
  kLook,
  kEars,
  kTail,
  kWag,
  // Arms: 0 hangs, 180 is up
  kLift,
  kLeftLift,
  kSwing,
  kLeftSwing,
  kBend,
  kLeftBend,
  kCurl,
  kLeftCurl,
  kTouch,
  kLeftTouch,
  // Feet
  kStep,
  kLeftStep,
  kRaise,
  kLeftRaise,
  kSpread,
  kLeftSpread,
  // Face, up to 100
  kSmile,
  kShut,
  kOpen,
  kSad,
  kChew,
  kChannels
};
inline constexpr int kFaceChannels = kChannels - kSmile;

using ChannelValues = std::array<float, kChannels>;

inline bool IsPair(int channel) { return channel >= kLift && channel <= kLeftSpread; }
int ChannelNamed(std::string_view name);  // -1: none

// How quickly a channel follows, how much it swings beyond, how far it draws back first, and how late it is.
struct ChannelFeel {
  float speed, damp, draw, late;
};
ChannelFeel FeelOf(int channel);

}  // namespace Toolkit
