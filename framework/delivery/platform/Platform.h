#pragma once
// The app store and the environment that a build is for.
#include <span>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace MirelPlatform {

enum class Platform {
  Unknown,
  iOS,
  GooglePlay,
  Kindle,
  KindleFreeTime,
  WindowsPhone,
  WindowsStore,
  Nabi,
  AmazonTeal,
  SamsungMilk,
  GooglePlayFree,
  SmartEducation,
  tvOS,
  Bemobi,
  Thales,
  PanasonicEx,
  Hatch,
  KindleFireTV,
  Verizon,
  MacOS,
};
inline std::span<const engine::EnumName> EnumNames(Platform) {
  static constexpr engine::EnumName names[] = {
      {"Unknown", 0},        {"iOS", 1},           {"GooglePlay", 2},      {"Kindle", 3},
      {"KindleFreeTime", 4}, {"WindowsPhone", 5},  {"WindowsStore", 6},    {"Nabi", 7},
      {"AmazonTeal", 8},     {"SamsungMilk", 9},   {"GooglePlayFree", 10}, {"SmartEducation", 11},
      {"tvOS", 12},          {"Bemobi", 13},       {"Thales", 14},         {"PanasonicEx", 15},
      {"Hatch", 16},         {"KindleFireTV", 17}, {"Verizon", 18},        {"MacOS", 19}};
  return names;
}

enum class Environment { Production, Staging, Development };
inline std::span<const engine::EnumName> EnumNames(Environment) {
  static constexpr engine::EnumName names[] = {{"Production", 0}, {"Staging", 1}, {"Development", 2}};
  return names;
}

// "MIREL_GOOGLE_PLAY"; empty for platforms without a symbol.
std::string ToDefineSymbol(Platform platform);
inline std::string ToMirelUniqueString(Platform platform) { return "mirel" + engine::NameOf(platform); }

}  // namespace MirelPlatform
