// The values that tests, play scripts and the command line give the device.
#include <algorithm>
#include <cctype>
#include <ctime>
#include <stdexcept>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/DeviceState.h"
#include "engine/device/Quality.h"
#include "engine/device/Screen.h"

namespace engine {

namespace {

// Gives false when the value isn't one of the setting's.
struct Setting {
  const char* key;
  // Shown by Help and in the error for a refused value, so it has to list what apply takes.
  const char* values;
  bool (*apply)(const std::string& value);
};

template <class T>
struct Choice {
  const char* name;
  T value;
};

// Compares exactly, capitals included. Whatever apply returns is dropped: a matching name is a
// success, and an unknown one leaves everything unchanged.
template <class T, class A, size_t N>
bool Choose(const std::string& value, const Choice<T> (&choices)[N], A apply) {
  for (const Choice<T>& choice : choices)
    if (value == choice.name) return apply(choice.value), true;
  return false;
}

// The comparison also refuses NaN, which is not >= 0.
bool Number(const std::string& value, double& number) { return ParseFloat(value, number) && number >= 0; }

// With the field as a template argument, each count gets a plain function that fits into the
// table.
template <int SystemFacts::*kFact>
bool SetCount(const std::string& value) {
  int64_t number = 0;
  // Checked while still 64 bits wide; the cast to int below would cut off larger numbers.
  if (!ParseInt(value, number) || number < 0 || number > INT32_MAX) return false;
  // Facts() asks the system first if nobody has yet, so the number written here stays.
  Device::Facts().*kFact = static_cast<int>(number);
  return true;
}

bool SetNetwork(const std::string& value) {
  static constexpr Choice<Network> choices[] = {
      {"none", Network::kNone}, {"carrier", Network::kCarrier}, {"lan", Network::kLocal}};
  return Choose(value, choices, [](Network network) { TheDevice().network = network; });
}

bool AllOf(std::string_view text, int (*test)(int)) {
  // The ctype functions are defined only for unsigned char values and EOF, hence the parameter
  // type; the limit of 128 keeps letters of other encodings out. An empty text passes.
  return std::all_of(text.begin(), text.end(), [test](unsigned char c) { return c < 128 && test(c); });
}

// "pt", "pt-BR" or "zh-Hant-TW".
bool IsLanguage(const std::string& text) {
  std::vector<std::string> parts = Split(text, '-');
  if (parts[0].size() < 2 || parts[0].size() > 3 || !AllOf(parts[0], &islower)) return false;
  size_t next = 1;
  // Script and country are both optional, but only in this order. For "zh-Hant-TW" next goes from
  // 1 to 2 for the script and to 3 for the country, which is the number of parts. In "pt-br"
  // nothing matches "br", so next stays 1 of 2 and the text is refused.
  if (next < parts.size() && parts[next].size() == 4 && isupper(parts[next][0]) &&
      AllOf(&parts[next][1], &islower))
    ++next;
  if (next < parts.size() && parts[next].size() == 2 && AllOf(parts[next], &isupper)) ++next;
  return next == parts.size();
}

bool SetLocale(const std::string& value) {
  std::vector<std::string> languages = Split(value, ',');
  for (const std::string& language : languages)
    if (!IsLanguage(language)) return false;
  // Only reached when every language is well formed, so a bad list changes nothing. The first one
  // also becomes the locale itself.
  Device::SetLocale({languages[0], languages});
  return true;
}

// "300M", "2G" or plain bytes.
bool ParseBytes(std::string text, int64_t& bytes) {
  int shift = 0;
  if (text.ends_with('K')) shift = 10;
  if (text.ends_with('M')) shift = 20;
  if (text.ends_with('G')) shift = 30;
  if (shift) text.pop_back();
  // The bound is shifted down so that the shift below can't overflow: with G at most 8589934591 is
  // taken. "2G" becomes 2 << 30, or 2147483648.
  if (!ParseInt(text, bytes) || bytes < 0 || bytes > INT64_MAX >> shift) return false;
  bytes <<= shift;
  return true;
}

bool SetDisk(const std::string& value) {
  DeviceState& device = TheDevice();
  if (value == "unreadable") return device.disk = DeviceState::Disk::kUnreadable, true;
  std::vector<std::string> parts = Split(value, '/');
  int64_t free = 0, total = 0;
  if (parts.size() > 2 || !ParseBytes(parts[0], free)) return false;
  // A total smaller than the free bytes is refused. Nothing has been stored up to here, so a bad
  // value leaves the earlier disk in place.
  if (parts.size() == 2 && (!ParseBytes(parts[1], total) || total < free)) return false;
  device.disk = DeviceState::Disk::kGiven;
  device.freeBytes = free;
  device.totalBytes = total;
  return true;
}

bool SetDpi(const std::string& value) {
  double dpi = 0;
  if (!Number(value, dpi)) return false;
  Screen::SetDpi(static_cast<float>(dpi));
  return true;
}

bool SetLink(const std::string& value) { return Device::SetOpeningLink(value), true; }

// Local time, or UTC with a Z at the end.
bool SetClock(const std::string& value) {
  for (const char* form : {"%Y-%m-%dT%H:%M:%S", "%Y-%m-%dT%H:%M", "%Y-%m-%d"}) {
    // Fresh for each form, because a strptime that fails halfway may have filled in some fields
    // already.
    tm time{};
    const char* end = strptime(value.c_str(), form, &time);
    // The form has to use up the text except for a Z. "2024-12-24T18:30" fails the first form for
    // want of seconds and fits the second; a date alone means midnight.
    if (!end || (*end != '\0' && std::string_view(end) != "Z")) continue;
    // Makes mktime find out by itself whether summer time holds on that day.
    time.tm_isdst = -1;
    // After the test above, anything left at end is the Z, so it chooses UTC. Seconds become
    // milliseconds, in 64 bits.
    Clock::SetStart(static_cast<int64_t>(*end ? timegm(&time) : mktime(&time)) * 1000);
    return true;
  }
  return false;
}

bool SetSeed(const std::string& value) {
  int64_t seed = 0;
  if (!ParseInt(value, seed)) return false;
  // Negative seeds are allowed and wrap around: -1 becomes the largest 64-bit number.
  Random::Seed(static_cast<uint64_t>(seed));
  return true;
}

bool SetQuality(const std::string& value) {
  int64_t level = 0;
  // What isn't a whole number is tried as the name of a level; a number has to be an index into
  // Levels().
  if (!ParseInt(value, level)) return Quality::SetLevel(std::string_view(value));
  if (level < 0 || level >= static_cast<int64_t>(Quality::Levels().size())) return false;
  Quality::SetLevel(static_cast<int>(level));
  return true;
}

bool SetSound(const std::string& value) {
  static constexpr Choice<bool> choices[] = {{"on", true}, {"off", false}};
  // A file name leaves the on/off choice as it was; the two are stored apart.
  if (value.ends_with(".wav")) return TheDevice().soundFile = value, true;
  return Choose(value, choices, [](bool on) { TheDevice().sound = on; });
}

bool SetSafeArea(const std::string& value) {
  std::vector<std::string> parts = Split(value, ',');
  double sides[4];
  if (parts.size() != 4) return false;
  for (int i = 0; i < 4; ++i)
    if (!Number(parts[i], sides[i])) return false;
  // All four sides are parsed before any is handed over, so a bad one leaves the old insets.
  Screen::SetInsets(sides[0], sides[1], sides[2], sides[3]);
  return true;
}

bool SetOrientation(const std::string& value) {
  using O = ScreenOrientation;
  static constexpr Choice<O> choices[] = {{"landscape", O::kLandscapeLeft},
                                          {"landscape-right", O::kLandscapeRight},
                                          {"portrait", O::kPortrait},
                                          {"portrait-upside-down", O::kPortraitUpsideDown}};
  return Choose(value, choices, &Screen::SetHeld);
}

bool SetKeyboard(const std::string& value) {
  double height = 0;
  if (!Number(value, height)) return false;
  TheDevice().keyboardHeight = static_cast<float>(height);
  return true;
}

bool SetStart(const std::string& value) {
  static constexpr Choice<StartWay> choices[] = {
      {"whole", StartWay::kWhole}, {"title", StartWay::kTitle}, {"menu", StartWay::kMenu}};
  return Choose(value, choices, [](StartWay way) { TheDevice().startWay = way; });
}

bool SetPermissions(const std::string& value) {
  static constexpr Choice<bool> choices[] = {{"granted", true}, {"refused", false}};
  return Choose(value, choices, [](bool grants) { TheDevice().grants = grants; });
}

bool SetMemory(const std::string& value) {
  // Only raises the flag, which TellLowMemory picks up in the input phase. The assignment yields
  // true, so the value counts as taken.
  if (value == "low") return TheDevice().lowMemory = true;
  // The graphics memory doesn't follow: it was worked out from the real amount when the system was
  // asked.
  return SetCount<&SystemFacts::memoryMegabytes>(value);
}

bool SetModel(const std::string& value) { return Device::Facts().model = value, true; }
bool SetApps(const std::string& value) {
  // An empty value clears the list.
  TheDevice().installedApps = value.empty() ? std::vector<std::string>() : Split(value, ',');
  return true;
}
// A name set before the display opens also keeps Facts() from asking the driver, so the graphics
// version and the texture size stay as they are.
bool SetGraphics(const std::string& value) { return Device::Facts().graphicsName = value, true; }

// Set looks keys up here and Help prints them in this order, so a new setting needs just its
// function and a line here.
constexpr Setting kSettings[] = {
    {"network", "none, carrier or lan", &SetNetwork},
    {"locale", "languages like fr-CA,en-US, the best first", &SetLocale},
    {"disk", "free bytes, or free/total: 300M, 2G/32G; or unreadable", &SetDisk},
    {"dpi", "dots per inch; 0 for unknown", &SetDpi},
    {"link", "the address that opens the app", &SetLink},
    {"clock", "a time like 2024-12-24T18:30:00, with a Z for UTC", &SetClock},
    {"seed", "a whole number, for the same random numbers each time", &SetSeed},
    {"quality", "the name or number of a quality level", &SetQuality},
    {"sound", "on, off, or a file like sound.wav that gets all that is played", &SetSound},
    {"safearea", "pixels kept free: left,bottom,right,top", &SetSafeArea},
    {"orientation", "landscape, landscape-right, portrait or portrait-upside-down", &SetOrientation},
    {"keyboard", "pixels that an on-screen keyboard covers while something is typed; 0: none", &SetKeyboard},
    {"start", "whole, title (without the first greeting) or menu (at once)", &SetStart},
    {"permissions", "granted or refused: the user's answer to each question", &SetPermissions},
    {"memory", "megabytes; or low, as when the system runs short of it", &SetMemory},
    {"cores", "a whole number", &SetCount<&SystemFacts::cores>},
    {"model", "the device's model name", &SetModel},
    {"apps", "identifiers of other apps that are installed, with commas", &SetApps},
    {"gpu", "the name of the graphics processor", &SetGraphics},
};

}  // namespace

void Device::Set(const std::string& key, const std::string& value) {
  for (const Setting& setting : kSettings) {
    if (key != setting.key) continue;
    if (setting.apply(value)) return;
    // The value was refused by its own function, so the message can name exactly what this key
    // takes.
    throw std::invalid_argument("\"" + value + "\" is no value for " + key + ". It takes " + setting.values +
                                ".");
  }
  throw std::invalid_argument("There is no setting \"" + key + "\". There are:\n" + Help());
}

std::string Device::Help() {
  std::string help;
  for (const Setting& setting : kSettings) {
    std::string key = std::string(setting.key) + "=";
    // Pads the keys into a column: "orientation=" has 12 characters and gets one space. A key with
    // more than 12 characters before the equals sign would be cut off.
    key.resize(13, ' ');
    help += "    " + key + setting.values + "\n";
  }
  return help;
}

}  // namespace engine
