#pragma once
// What the device tells about itself. All of it can be set, so that every branch of play can be run:
//   Device::Set("network", "none");        // or on the command line: --set network=none
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace engine {

enum class Network : int32_t { kNone = 0, kCarrier = 1, kLocal = 2 };
enum class DeviceType : int32_t { kUnknown = 0, kHandheld = 1, kConsole = 2, kDesktop = 3 };

// How much of the way to the menu the app shows. Only scripts take the shorter ones.
enum class StartWay : uint8_t { kWhole, kTitle, kMenu };

struct LocaleRecord {
  std::string identifier;              // "fr-CA"
  std::vector<std::string> preferred;  // languages, the best first
};

struct SystemFacts {
  std::string model, name, manufacturer, system, systemVersion, identifier;  // the identifier stays for good
  std::string graphicsName, graphicsVersion;
  int memoryMegabytes = 0, graphicsMegabytes = 0, cores = 0, maxTextureSize = 0;
};

class Device {
 public:
  // Throws std::invalid_argument, saying what is wrong and what would be right.
  static void Set(const std::string& key, const std::string& value);
  static std::string Help();  // a line a key

  // Everywhere: the left mouse button is a finger.
  static DeviceType Type() { return DeviceType::kHandheld; }

  static engine::Network Network();
  static LocaleRecord Locale();
  static void SetLocale(LocaleRecord locale);

  // Bytes of the app's own storage, or of the shared one. Throws std::runtime_error when they can't be read.
  static int64_t FreeBytes(bool external = false);
  static int64_t TotalBytes(bool external = false);

  // The address that opened the app or brought it back; empty when there was none.
  static const std::string& OpeningLink();
  static void SetOpeningLink(const std::string& link);

  // "android.permission.CAMERA". The answer comes in a later frame.
  static bool IsGranted(const std::string& permission);
  static bool WasAsked(const std::string& permission);
  static void Ask(const std::string& permission, Delegate<void(bool)> answer);

  static engine::StartWay StartWay();

  // Pixels that an on-screen keyboard covers, from the bottom, while something is typed. 0: there is none.
  static float KeyboardHeight();

  static SystemFacts& Facts();
  static int64_t FreeMemory();  // bytes
  static bool LacksMemory();    // programs wait for memory, and hardly any is free
  static bool SoundOn();        // whether there is a sound device to use
  // Identifiers of other apps; a computer knows of none, so they are set.
  static const std::vector<std::string>& InstalledApps();
  static const std::string& SoundFile();  // a WAV file that gets all that is played; empty: none
  static void Reset();
};

}  // namespace engine
