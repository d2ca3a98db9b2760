/*
 * Gathers what is known of the app, the device and the console into plain records for a bug
 * report. The Default methods fill them from Application and Device, and DevUI::Create joins them
 * with the time and the console lines. SystemInfo::Fields names each field to a visitor, and
 * GetFields uses that same list to write a text for people.
 */
#include "framework/debug/reports/SystemInfo.h"

#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/delivery/platform/PlatformSettings.h"

using namespace engine;
using MirelUtils::DateTimeUtil;

namespace MirelDebug::Json {

ProductInfo ProductInfo::Default() {
  const Application::Identity& app = Application::Who();
  // Filled by position, so this order must match the members: product name, platform, bundle
  // identifier, version. The platform is the name of the system.
  return {app.productName, Device::Facts().system, app.identifier, app.version};
}

SystemInfo SystemInfo::Default() {
  const SystemFacts& facts = Device::Facts();
  // What isn't assigned below keeps the default from its declaration, such as
  // supportedRenderTargetCount = 1.
  SystemInfo info;
  info.deviceType = NameOf(Device::Type());
  info.deviceName = facts.name;
  info.deviceModel = facts.model;
  info.deviceUniqueIdentifier = facts.identifier;
  info.operatingSystem = facts.system;
  info.graphicsDeviceName = facts.graphicsName;
  // A fixed text, not asked of the device, as is the shader level below.
  info.graphicsDeviceType = "OpenGLES2";
  info.graphicsDeviceVersion = facts.graphicsVersion;
  info.graphicsMemorySize = facts.graphicsMegabytes;
  info.graphicsShaderLevel = 20;
  info.supportsAudio = Device::SoundOn();
  return info;
}

// The one list of what is passed on: a new member must be entered here too, or it shows up in no
// output. The order here is also the order of the lines in GetFields.
void SystemInfo::Fields(FieldVisitor& f) {
  f("deviceType", deviceType), f("deviceName", deviceName), f("deviceModel", deviceModel);
  f("deviceUniqueIdentifier", deviceUniqueIdentifier), f("operatingSystem", operatingSystem);
  f("deviceSystemVersion", deviceSystemVersion), f("deviceGeneration", deviceGeneration);
  f("graphicsDeviceName", graphicsDeviceName), f("graphicsDeviceID", graphicsDeviceID);
  f("graphicsDeviceType", graphicsDeviceType), f("graphicsDeviceVendor", graphicsDeviceVendor);
  f("graphicsDeviceVendorID", graphicsDeviceVendorID), f("graphicsDeviceVersion", graphicsDeviceVersion);
  f("graphicsMemorySize", graphicsMemorySize), f("graphicsMultiThreaded", graphicsMultiThreaded);
  f("graphicsShaderLevel", graphicsShaderLevel), f("supportedRenderTargetCount", supportedRenderTargetCount);
  f("supports2DArrayTextures", supports2DArrayTextures), f("supports3DTextures", supports3DTextures);
  f("supportsAccelerometer", supportsAccelerometer), f("supportsAudio", supportsAudio);
  f("supportsComputeShaders", supportsComputeShaders), f("supportsGyroscope", supportsGyroscope);
  f("supportsImageEffects", supportsImageEffects), f("supportsInstancing", supportsInstancing);
  f("supportsLocationService", supportsLocationService), f("supportsMotionVectors", supportsMotionVectors);
  f("supportsRawShadowDepthSampling", supportsRawShadowDepthSampling);
  f("supportsRenderToCubemap", supportsRenderToCubemap);
  f("supportsSparseTextures", supportsSparseTextures), f("supportsVibration", supportsVibration);
}

namespace {
// Writes each visited field as its name with the value indented below: graphicsShaderLevel becomes
// "graphicsShaderLevel:", then a tab and 20 on the next line.
class Lines : public FieldVisitor {
 public:
  std::string text = "System Info:\n";

 protected:
  void Visit(const char* name, void* field, const FieldType& type) override {
    // Whatever is neither bool nor string is read as int32_t. That holds for the members of
    // SystemInfo now; one of another type, such as float, would need a case of its own before it
    // is listed in Fields.
    FormatValue value = type.kind == FieldKind::kBool     ? FormatValue(*static_cast<bool*>(field))
                        : type.kind == FieldKind::kString ? FormatValue(*static_cast<std::string*>(field))
                                                          : FormatValue(*static_cast<int32_t*>(field));
    text += Format("\n{0}:\n\t{1}", name, value);
  }
};
}  // namespace

std::string SystemInfo::GetFields() const {
  Lines lines;
  // Fields isn't const, as a visitor gets pointers through which it could write. So a copy is
  // visited, and this method can stay const.
  SystemInfo(*this).Fields(lines);
  return lines.text;
}

DevUI DevUI::Create(const std::vector<MirelDebug::ConsoleMessage>& console) {
  // By position again: product, time in UTC, system, and an empty list that the loop fills.
  DevUI info{
      ProductInfo::Default(), DateTimeUtil::ToString(DateTimeUtil::UtcNow()), SystemInfo::Default(), {}};
  // emplace_back calls the explicit constructor, which turns each console line into its reportable
  // form, in the same order.
  for (const MirelDebug::ConsoleMessage& line : console) info.consoleMessages.emplace_back(line);
  return info;
}

}  // namespace MirelDebug::Json
