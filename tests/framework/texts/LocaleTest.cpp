// Texts in the best language there is, and lines that fit.
#include "engine/ui/Text.h"
#include "framework/texts/spare/LocalizeUIText.h"
#include "framework/texts/toys/Locale.h"
#include "tests/engine/device/DeviceTest.h"

using namespace engine;
using namespace Vorna;

namespace {

class LocaleTest : public DeviceTest {
 protected:
  void SetUp() override {
    DeviceTest::SetUp();
    LocaleService::RuntimeInitialization();
  }
  // Texts and the device's wishes both have to be in place before the language is chosen, so the
  // update comes last. The device's own locale stays "en-US" in each test, which shows that the
  // list of preferred languages decides.
  static LocaleService& With(LocaleService::Localizations texts,
                             std::vector<std::string> preferred = {"en"}) {
    LocaleService& service = LocaleService::Instance();
    service.SetLocalizations(std::move(texts));
    Device::SetLocale({"en-US", std::move(preferred)});
    service.UpdatePreferredLanguage();
    return service;
  }
};

TEST_F(LocaleTest, TheBestLanguageWithTextsIsChosen) {
  struct Case {
    std::vector<std::string> preferred, languages;
    std::string chosen;
  };
  // A region can lead to the script written there (zh-TW to zh-Hant-TW), and the old code "in"
  // stands for "id". For "pt-BR" the plain "pt" wins over "en", because the first wish counts more
  // than the second. If nothing matches, the answer is "en", even where English has no texts.
  for (const Case& c : {Case{{"zh-TW"}, {"en", "zh-Hant-TW"}, "zh-Hant-TW"},
                        {{"in-ID"}, {"en", "id"}, "id"},
                        {{"pt-BR", "en-US"}, {"pt", "en"}, "pt"},
                        {{"fr"}, {"de"}, "en"}}) {
    LocaleService::Localizations texts;
    // Looking a language up creates it with an empty table, and that is enough for it to be
    // chosen.
    for (const std::string& language : c.languages) texts[language];
    EXPECT_EQ(With(texts, c.preferred).GetCurrentLanguage(), c.chosen);
  }
}

TEST_F(LocaleTest, AMissingTextComesInEnglishOrAsTheDefault) {
  With({{"en", {{"rose", "Rose"}, {"oak", "Oak"}}},
        {"fr", {{"rose", "la rose"}, {"oak", ""}}},
        {"latin", {{"oak", "Quercus"}}}},
       {"fr-CA"});
  EXPECT_EQ(Locale::GetLocalizedString("rose"), "la rose");
  EXPECT_EQ(Locale::GetLocalizedString("oak"), "Oak");
  // A key that no language knows comes back as it is, unless the caller gives a default.
  EXPECT_EQ(Locale::GetLocalizedString("fern"), "fern");
  EXPECT_EQ(Locale::GetLocalizedString("fern", ""), "");
  // The third argument asks for one language whatever the current one is. Its order is that
  // language, then English, then the default: "rose" in "klingon" gives "Rose", not the French
  // text.
  EXPECT_EQ(Locale::GetLocalizedString("oak", "No name", "latin"), "Quercus");
  EXPECT_EQ(Locale::GetLocalizedString("fern", "No name", "latin"), "No name");
  EXPECT_EQ(Locale::GetLocalizedString("rose", "No name", "klingon"), "Rose");
  // There are no texts for "en-GB", so its shorter form "en" serves.
  Locale::SetOverrideLanguage("en-GB");
  EXPECT_EQ(Locale::GetLocalizedString("rose"), "Rose");
  // An override without any texts is not kept, and the device's wish, "fr-CA", leads to "fr"
  // again.
  Locale::SetOverrideLanguage("klingon");
  EXPECT_EQ(Locale::GetLanguage(), "fr");
  LocaleService::Instance().Setup();  // there is no file here
  EXPECT_NE(Logged().find("texts can't be read"), std::string::npos);
  // The failed reading also ended the use of the texts set above: "rose" is found neither in
  // French nor in English and comes back as its key.
  EXPECT_EQ(Locale::GetLocalizedString("rose"), "rose");
}

TEST_F(LocaleTest, ArabicIsReadFromTheRight) {
  With({{"ar", {{"key", "אב 12"}}}}, {"ar-EG"});
  EXPECT_TRUE(Locale::IsCurrentLanguageRTL());
  // The right-to-left mark goes in front of the text, so that a renderer that follows Unicode's
  // rules lays out the whole line from the right, digits included.
  EXPECT_EQ(Locale::GetLocalizedString("key"), "\u200fאב 12");
}

TEST_F(LocaleTest, TheFileIsReadWholeOrNotAtAll) {
  std::string longText(200, 'x');
  // The length 17 has to be given, as the zeros would otherwise end the string. Counts take four
  // bytes, lowest first, and each string follows its length. That of the long text needs two bytes
  // with seven bits each: 0x48 + 1 * 128 = 200.
  std::string file("\1\0\0\0\2fr\1\0\0\0\3key\xc8\1", 17);
  EXPECT_EQ(LocaleService::ReadBinaryLocalization(file + longText),
            (LocaleService::Localizations{{"fr", {{"key", longText}}}}));
  // Each cut falls in another place: before the first count, after the length of "fr", after that
  // of "key", between the two bytes of the long length, and within the text itself.
  for (size_t length : {0, 5, 12, 16, 100})
    EXPECT_THROW(LocaleService::ReadBinaryLocalization((file + longText).substr(0, length)),
                 std::runtime_error)
        << length;
  EXPECT_THROW(LocaleService::ReadBinaryLocalization("\1\0\0\0\xff\xff\xff\xff\xff\xff"), std::runtime_error);
}

TEST_F(LocaleTest, ACanvasTextIsFilledFromItsKey) {
  With({{"en", {{"key", "{0} or {1} i"}}}});
  auto text = SceneObject::Create("Label")->Add<Text>();
  auto localize = text->Owner().Add<LocalizeUIText>();
  localize->localizationKey = "key";
  localize->caseModifier = LocalizeUIText::CaseModifier::ToUpper;
  localize->unlocalizedWords = {"a", "b"};
  Frames(1);
  // Capitals are made before the words are filled in, so "or" and "i" change while "a" and "b"
  // stay small.
  EXPECT_EQ(text->GetText(), "a OR b I");
  localize->localizationKey = "";
  // The component has started already, so the new key is taken up by calling this by hand.
  localize->OnStart();
  EXPECT_EQ(text->GetText(), "Could not find localization key");
}

// --- Fitting

class TextFittingTest : public LocaleTest {
 protected:
  // In pixels at the size 32.
  float Width(const std::string& text) {
    // The small extra keeps rounding from pushing a text out of its own width.
    return TextFitting::CalculateTextDimensions(text, font, 32).x + 0.01f;
  }
  std::string Break(const std::string& text, float width, bool isRTL = false) {
    return TextFitting::LineBrokenTextWithFontSizeAndWidth(text, font, 32, width, isRTL);
  }
  Ref<Font> font = Font::Default();
};

TEST_F(TextFittingTest, LinesBreakAtBlanksElseInsideWords) {
  EXPECT_EQ(Break("one two", Width("one two")), "one two");
  EXPECT_EQ(Break("one two three", Width("one two")), "one two\nthree");
  // From the right, lines are filled starting at the end of the text: the last two words make the
  // first line and "one" is left over. Read from the left, "one two" would have come first.
  EXPECT_EQ(Break("one two three", Width("two three"), true), "two three\none");
  EXPECT_EQ(Break("nnnnn", Width("nn")), "nn\nnn\nn");
  EXPECT_EQ(Break("nnnnn", Width("nn"), true), "nn\nnn\nn");
  EXPECT_EQ(Break("Wi", Width("i")), "\ni");  // a letter wider than the line is lost
  // Breaks that are already in the text stay, the empty line between them too.
  EXPECT_EQ(Break("one\n\ntwo", 1000), "one\n\ntwo");
}

TEST_F(TextFittingTest, TheBestSizeFillsTheRectangle) {
  struct Case {
    Vector2 rect, limits;
    float size;
  };
  // Height of a line for each unit of font size, so 40 * lineHeight is one line at size 40. The 2
  // pixels on top leave room for rounding.
  float lineHeight = static_cast<float>(font->LineHeight()) / 16;
  for (const Case& c : {Case{{1000, 40 * lineHeight + 2}, {8, 60}, 40},  // as high as the rectangle
                        {{1000, 40 * lineHeight + 2}, {8, 20}, 20},      // the upper limit
                        {{1000, 10}, {30, 60}, 30},                      // the lower one
                        {{1000, 400}, {2, 9}, 9}}) {
    // The width of 1000 is ample for one word, so height and limits decide. A height of 10 would
    // ask for less than 30, but the lower limit wins and the text may stick out.
    EXPECT_NEAR(TextFitting::BestFitFontSizeForText("Hello", font, c.limits, c.rect), c.size, 1);
    EXPECT_EQ(Logged(), "");
  }
}

}  // namespace
