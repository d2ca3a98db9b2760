// The app's texts in the languages that a device asks for.
#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/device/Preferences.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocalizedStringReference.h"
#include "tests/engine/device/DeviceTest.h"

using namespace engine;
using namespace MirelLocalization;

namespace {

std::string Join(const std::vector<Language>& languages) {
  std::string joined;
  for (const Language& language : languages) joined += (joined.empty() ? "" : " ") + language.Identifier();
  return joined;
}

using LocalizationTest = DeviceTest;

// Each language is followed by its shorter form, as "fr-CA" by "fr", and English closes the list
// if it isn't there yet. A stored choice goes before the device's languages without replacing
// them.
TEST_F(LocalizationTest, TheStoredChoiceComesBeforeTheDevices) {
  struct Case {
    const char* stored;
    LocaleRecord device;
    std::string identifier, languages;
  };
  const char* french = R"({"localeIdentifier": "fr-CA", "preferredLanguageIdentifiers": ["fr-CA"]})";
  for (const Case& c :
       {Case{french, {"en-US", {"en-US"}}, "fr-CA", "fr-CA fr en-US en"},
        {"", {"zh-Hant-TW", {"zh-Hant-TW", "en-US"}}, "zh-Hant-TW", "zh-Hant-TW zh-Hant en-US en"},
        {"", {"English", {"English", "nl"}}, "en-US", "nl en"},
        {"{ damaged", {"de-DE", {"de-DE"}}, "de-DE", "de-DE de en"},
        {R"({"localeIdentifier": 5})", {"de-DE", {}}, "de-DE", "en"}}) {
    Preferences::SetString(LocaleProvider::PlayerPrefsKey, c.stored);
    Device::SetLocale(c.device);
    auto locale = LocaleProvider::GetLocale();
    EXPECT_EQ(locale.Identifier(), c.identifier) << c.stored;
    EXPECT_EQ(Join(locale.PreferredLanguages()), c.languages) << c.stored;
  }
}

TEST_F(LocalizationTest, EachLanguageCountsInItsWay) {
  struct Case {
    const char* language;
    std::string forms;  // for the counts below
  };
  // Each letter of the expected forms belongs to the count in the same place. In Russian 21 goes
  // with 1 and 22 with 2, but 11 and 12 take the third form, so the last digit alone is not
  // enough. French counts 0 like 1, and Arabic here has a form of its own for 2.
  constexpr int counts[] = {0, 1, 2, 5, 11, 12, 21, 22};
  // Three forms serve every language tested; Japanese uses just the first.
  LocalizedString text{"key", {"a", "b", "c"}};
  for (const Case& c : {Case{"en", "babbbbbb"},
                        {"fr", "aabbbbbb"},
                        {"ja", "aaaaaaaa"},
                        {"ru", "cabcccab"},
                        {"ar", "cabccccc"}}) {
    std::string forms;
    for (int count : counts)
      forms += text.GetPluralString(count, LocalizedString::GetPluralizationRule(Language(c.language)));
    EXPECT_EQ(forms, c.forms) << c.language;
  }
}

TEST_F(LocalizationTest, EveryLanguageHasEveryText) {
  auto read = [](const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return ParseStringTable(text.str());
  };
  auto count = [](const std::string& text, const char* part) {
    int found = 0;
    // Moving on by one character after a hit is what ends the loop; the search would otherwise
    // find the same place again and again.
    for (size_t at = 0; (at = text.find(part, at)) != std::string::npos; ++at) ++found;
    return found;
  };
  // Relative to the working directory, so the test has to run three folders below the one that
  // holds the content.
  const std::filesystem::path folder = "../../../content/texts";
  LocalizedStringDictionary english = read(folder / "en.json");
  int languages = 0;
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    if (file.path().extension() != ".json") continue;
    ++languages;
    LocalizedStringDictionary texts = read(file.path());
    // Compared before the loop below, because looking up a missing key there adds it and would
    // change the size.
    EXPECT_EQ(texts.size(), english.size()) << file.path();
    for (const auto& [key, original] : english) {
      // This ends the whole test, not just the round: the next line reads the first form, which an
      // empty text doesn't have.
      ASSERT_FALSE(texts[key].Empty()) << file.path() << " " << key;
      const std::string& text = texts[key].Values[0];
      // A tag lost or doubled in translation shows as a different number. Just the first form of
      // each text is compared.
      for (const char* tag : {"<b>", "</b>"})
        EXPECT_EQ(count(text, tag), count(original.Values[0], tag)) << text;
    }
  }
  // Without this a folder with nothing but the English file would pass.
  EXPECT_GT(languages, 20);
}

}  // namespace
