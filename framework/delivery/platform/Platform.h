#pragma once
// The app store and the environment that a build is for.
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

enum class Environment { Production, Staging, Development };

// "MIREL_GOOGLE_PLAY"; empty for platforms without a symbol.
std::string ToDefineSymbol(Platform platform);
inline std::string ToMirelUniqueString(Platform platform) { return "mirel" + engine::NameOf(platform); }

}  // namespace MirelPlatform
