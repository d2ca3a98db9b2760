/*
 * Turns the command line into an Options value and prints the help for it. Parse() walks the words
 * once; an option that needs a value takes the next word. Bad input throws with a message fit for
 * the user.
 */
#include "engine/player/Options.h"

#include <cstdio>
#include <stdexcept>

#include "engine/device/Device.h"

namespace engine {

namespace {

constexpr int kLargestSide = 8192;

void ReadSize(const std::string& text, Options& options) {
  char rest = 0;
  // The %c catches anything after the height: "1280x720" reads 2 items and is good, "1280x720p"
  // reads 3 and "1280" only 1, so both are refused.
  bool good = std::sscanf(text.c_str(), "%dx%d%c", &options.width, &options.height, &rest) == 2;
  if (!good || options.width < 1 || options.height < 1 || options.width > kLargestSide ||
      options.height > kLargestSide)
    throw std::invalid_argument("\"" + text + "\" is no size. It looks like 1280x720.");
}

std::pair<std::string, std::string> ReadSetting(const std::string& text) {
  // The first sign divides: "a=b=c" gives the key a and the value "b=c". The value may be empty,
  // the key may not.
  size_t equals = text.find('=');
  if (equals == std::string::npos || equals == 0)
    throw std::invalid_argument("\"" + text + "\" is no setting. It looks like network=none.");
  return {text.substr(0, equals), text.substr(equals + 1)};
}

}  // namespace

// A repeated option overrides the earlier one, except --set, whose pairs pile up in order.
Options Options::Parse(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    std::string name = arguments[i];
    // Moves i on to the value, so the loop doesn't take it for an option next. Call it once per
    // option.
    auto value = [&]() -> std::string {
      if (++i >= count) throw std::invalid_argument(name + " needs a value.");
      return arguments[i];
    };
    if (name == "--headless")
      options.headless = true;
    else if (name == "--full-screen")
      options.fullScreen = true;
    else if (name == "--help")
      options.help = true;
    else if (name == "--size")
      ReadSize(value(), options);
    else if (name == "--data")
      options.data = value();
    else if (name == "--content")
      options.content = value();
    else if (name == "--services")
      options.services = value();
    else if (name == "--play")
      options.script = value();
    else if (name == "--after-line")  // of a script that started the app again
      options.scriptLine = std::stoi(value());
    else if (name == "--scene")
      options.scene = value();
    else if (name == "--")  // the rest is for the app
      break;
    else if (name == "--set")
      options.settings.push_back(ReadSetting(value()));
    else
      throw std::invalid_argument("There is no option \"" + name + "\". --help lists them.");
  }
  return options;
}

// The last lines come from Device, which describes the keys for --set; they aren't checked here.
std::string Options::Help() {
  return "  --size 1280x720    of the window, or of the picture without one; else as large as fits\n"
         "  --full-screen      Alt+F4 ends it, or whatever the desktop has for that\n"
         "  --headless         without a window; frames are 1/60 s long and run as fast as they can\n"
         "  --data FOLDER      where preferences, saves and caches live; an empty one is a new installation\n"
         "  --play FILE        plays a script\n"
         "  --scene NAME       begins there, like store/dev/Screens\n"
         "  --content FOLDER   another one than that beside the program\n"
         "  --services ADDRESS a web server that stands in for all others, like http://127.0.0.1:8000\n"
         "  --set KEY=VALUE    what the device reports:\n" +
         Device::Help();
}

}  // namespace engine
