/*
 * Looks up the text for the key when the component starts, changes its case, fills in the words
 * and hands the result to the text view. Without a key a fixed message takes the text's place.
 */
#include "framework/texts/spare/LocalizeUIText.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>

#include <stdexcept>

#include "engine/device/Device.h"
#include "engine/ui/Text.h"
#include "framework/texts/toys/Locale.h"

using namespace engine;

namespace Vorna {

void LocalizeUIText::Fields(FieldVisitor& f) {
  f("localizationKey", localizationKey);
  f("caseModifier", caseModifier);
  f("textView", textView);
  f("unlocalizedWords", unlocalizedWords);
}

void LocalizeUIText::OnStart() {
  std::string text = "Could not find localization key";
  if (!localizationKey.empty())
    text = CaseModifierExtensions::Apply(caseModifier, Locale::GetLocalizedString(localizationKey));
  // Has to follow the case change, which would otherwise alter the words as well. An empty word
  // leaves its placeholder: "{0} and {1}" with "" and "Ann" becomes "{0} and Ann".
  for (size_t i = 0; i < unlocalizedWords.size(); ++i)
    if (!unlocalizedWords[i].empty())
      text = Replace(text, "{" + std::to_string(i) + "}", unlocalizedWords[i]);
  if (!textView) textView = Get<Text>();
  textView->SetText(text);
}

std::string CaseModifierExtensions::Apply(LocalizeUIText::CaseModifier modifier, const std::string& text) {
  if (modifier == LocalizeUIText::CaseModifier::Normal) return text;
  icu::UnicodeString changed = icu::UnicodeString::fromUTF8(text);
  // ICU names locales with underscores, "tr_TR" for "tr-TR". The locale matters: in Turkish a
  // small i becomes a dotted capital.
  icu::Locale culture(Replace(Device::Locale().identifier, "-", "_").c_str());
  switch (modifier) {
    case LocalizeUIText::CaseModifier::ToUpper:
      changed.toUpper(culture);
      break;
    case LocalizeUIText::CaseModifier::ToLower:
      changed.toLower(culture);
      break;
    default:
      throw std::out_of_range("modifier");
  }
  std::string utf8;
  return changed.toUTF8String(utf8);
}

}  // namespace Vorna
