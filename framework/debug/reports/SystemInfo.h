/*
 * Plain records that together form the app's part of a bug report, with DevUI as the outermost.
 * Each has a Fields method that hands its members to a visitor under the names they carry in the
 * output, and nested records are passed on whole. Renaming a text in Fields therefore changes the
 * report, while renaming a member alone doesn't.
 */
#pragma once
// What a bug report tells of the app, the device and the log.
#include <string>
#include <vector>

#include "framework/debug/console/ConsoleMessage.h"

namespace MirelDebug::Json {

// Default fills this by position, so members of the same type can't be swapped here without
// changing it there.
struct ProductInfo {
  std::string productName, platform, bundleIdentifier, applicationVersion;
  static ProductInfo Default();
  void Fields(engine::FieldVisitor& f) {
    f("productName", productName), f("platform", platform);
    f("bundleIdentifier", bundleIdentifier), f("applicationVersion", applicationVersion);
  }
};

// The initial values matter: Default sets only some of the members, and the others are reported as
// they stand here.
struct SystemInfo {
  std::string deviceType, deviceName, deviceModel, deviceUniqueIdentifier, operatingSystem;
  std::string deviceSystemVersion, deviceGeneration;  // of other systems
  std::string graphicsDeviceName;
  int32_t graphicsDeviceID = 0;
  std::string graphicsDeviceType, graphicsDeviceVendor;
  int32_t graphicsDeviceVendorID = 0;
  std::string graphicsDeviceVersion;
  int32_t graphicsMemorySize = 0;  // megabytes
  bool graphicsMultiThreaded = false;
  int32_t graphicsShaderLevel = 0, supportedRenderTargetCount = 1;
  bool supports2DArrayTextures = false, supports3DTextures = false, supportsAccelerometer = false;
  bool supportsAudio = false, supportsComputeShaders = false, supportsGyroscope = false;
  bool supportsImageEffects = true, supportsInstancing = false, supportsLocationService = false;
  bool supportsMotionVectors = false, supportsRawShadowDepthSampling = false, supportsRenderToCubemap = true;
  bool supportsSparseTextures = false, supportsVibration = false;

  static SystemInfo Default();
  std::string GetFields() const;  // for people: each name, and its value below it
  void Fields(engine::FieldVisitor& f);
};

// Holds only the text and the kind of a console line, copied, so the report doesn't depend on the
// console's own list afterwards.
struct ConsoleMessage {
  std::string message, logType;
  // Has to be asked for, since the constructor below would otherwise leave the type without a
  // default one.
  ConsoleMessage() = default;
  // The full name is needed, as ConsoleMessage alone means this struct here. The kind is stored as
  // its name, not as a number.
  explicit ConsoleMessage(const MirelDebug::ConsoleMessage& line)
      : message(line.Message), logType(LogTypeName(line.LogType)) {}
  void Fields(engine::FieldVisitor& f) { f("message", message), f("logType", logType); }
};

// The section "appInfo".
struct DevUI {
  // Create sets these four by position, so their order is part of its contract.
  ProductInfo productInfo;
  std::string dateTime;
  SystemInfo systemInfo;
  std::vector<ConsoleMessage> consoleMessages;
  static DevUI Create(const std::vector<MirelDebug::ConsoleMessage>& console);
  void Fields(engine::FieldVisitor& f) {
    f("productInfo", productInfo), f("dateTime", dateTime);
    f("systemInfo", systemInfo), f("consoleMessages", consoleMessages);
  }
};

}  // namespace MirelDebug::Json
