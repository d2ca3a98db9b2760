#pragma once
// Texts on their way to the screen: words that matter in colour, the app's name in its place.
#include <string>

#include "engine/core/Math.h"
#include "engine/text/Font.h"
#include "framework/texts/LocalizedStringReference.h"

namespace MirelStore {

class TextUtil {
 public:
  // In the device's language; empty for none.
  static std::string TextOf(const engine::Ref<MirelLocalization::LocalizedStringDefinition>& definition);
  // Every "#RRGGBB" and "#RRGGBBAA" becomes this colour.
  static std::string ReplaceColorInString(const std::string& text, const engine::Color& newColor);
  // Colours what stands between <b> and </b>. The tags go for languages that aren't written bold, if asked
  // to.
  static std::string ReplaceBoldInString(const std::string& text, const engine::Color& color,
                                         bool disableForUnsupportedLanguages);
  // Takes the tags away, for all languages or only for those.
  static std::string RemoveBoldInString(const std::string& text, bool onlyDisableForUnsupportedLanguages);
  static bool IsBoldSupportedForCurrentLanguage();
  // "<appname>" and "<appnameshort>" are the name of the app among the makers' others.
  static std::string InsertProductLineAppNameInString(const std::string& text);

  // Whether the language of the screens is written in letters for which they take the system's font.
  static bool NeedsPlainFont();
  static bool ReadsRightToLeft();
};

// Has no letters of the app's own: the system's are seen.
class ZeroGlyphFont {
 public:
  static engine::Ref<engine::Font> Instance();
};

}  // namespace MirelStore
