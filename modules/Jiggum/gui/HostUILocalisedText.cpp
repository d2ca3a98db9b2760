/*
 * Loads a text file in the device's language and puts it into a text field. The locale is reduced
 * to the ending of a file name, that file is tried first and the English one after it. If neither
 * is there, an error is logged and the field keeps what it had.
 */
#include "modules/Jiggum/gui/HostUILocalisedText.h"

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"

using namespace engine;

namespace Jiggum {

void HostUILocalisedText::Fields(FieldVisitor& f) {
  f("TextField", TextField), f("SourceFileBaseName", SourceFileBaseName);
}

std::string HostUILocalisedText::Extension(const std::string& identifier) {
  // The region is what follows the last dash and the language what precedes the first, so
  // "zh-Hans-CN" gives "zh" and "CN", and the result is "zh-Hans". "zh-TW" gives "zh-Hant".
  const size_t dash = identifier.rfind('-');  // "zh-Hans-CN"
  const std::string language = identifier.substr(0, identifier.find('-')),
                    region = dash == std::string::npos ? "" : identifier.substr(dash + 1);
  if (language == "pt") return language + "-" + region;
  if (language == "zh") return region == "CN" || region == "SG" ? "zh-Hans" : "zh-Hant";
  // "in" is the old code for Indonesian, which some systems still report; the files use "id".
  return language == "in" ? "id" : language;
}

// Swaps left for right and keeps the height; centred and right-aligned texts stay as they are.
static TextAnchor Mirrored(TextAnchor alignment) {
  switch (alignment) {
    case TextAnchor::kUpperLeft:
      return TextAnchor::kUpperRight;
    case TextAnchor::kMiddleLeft:
      return TextAnchor::kMiddleRight;
    case TextAnchor::kLowerLeft:
      return TextAnchor::kLowerRight;
    default:
      return alignment;
  }
}

void HostUILocalisedText::OnStart() {
  if (!TextField) TextField = Get<Text>();
  std::string extension = Extension(Device::Locale().identifier);
  const std::string wanted = SourceFileBaseName + "_" + extension;
  const auto load = [](const std::string& name) { return Resources::Load<TextAsset>("Jiggum/" + name); };
  Ref<TextAsset> text = load(wanted);
  if (!text) {
    Log::Warning("Localised resource not found [" + wanted + "], trying english version");
    // Changed along with the text, so that English shown on an Arabic device isn't mirrored below.
    extension = "en";
    text = load(SourceFileBaseName + "_en");
  }
  if (!text)
    return Log::Error("Localised resource not found, and english version not found either: " + wanted);
  if (extension == "ar") TextField->SetAlignment(Mirrored(TextField->Alignment()));
  TextField->SetText(text->Text());
}

}  // namespace Jiggum
