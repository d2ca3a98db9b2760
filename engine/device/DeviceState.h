#pragma once
// What was set of the device; the rest is asked of the system.
#include <optional>
#include <vector>

#include "engine/device/Device.h"

namespace engine {

struct DeviceState {
  enum class Disk { kReal, kGiven, kUnreadable };
  struct Question {
    std::string permission;
    Delegate<void(bool)> answer;
  };
  std::optional<Network> network;
  std::optional<LocaleRecord> locale;
  Disk disk = Disk::kReal;
  int64_t freeBytes = 0, totalBytes = 0;  // no total: the real one
  std::string link;
  bool grants = true;  // the answer to whoever asks for a permission
  std::vector<Question> questions;
  SystemFacts facts;
  float keyboardHeight = 0;
  StartWay startWay = StartWay::kWhole;
  bool askedSystem = false;
  bool lowMemory = false;  // to be told to whoever listens, now or later
  bool sound = true;
  std::string soundFile;
  std::vector<std::string> installedApps;
};

DeviceState& TheDevice();

}  // namespace engine
