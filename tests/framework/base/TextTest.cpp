// JSON, names and queries: what becomes of texts.
#include <gtest/gtest.h>

#include "framework/base/spare/RuntimeAssetPathUtil.h"
#include "framework/base/values/HttpUtility.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;
using namespace MirelUtils;

namespace {

struct App {
  std::string AppName;
  bool IsInstalled = false;
  float Share = 0.5f;
  std::vector<int> Sizes;
  int8_t Small = 0;
  // One list of fields serves both reading and writing. The names in it are those of the code; the
  // settings change them on the way.
  void Fields(FieldVisitor& f) {
    f("AppName", AppName), f("IsInstalled", IsInstalled), f("Share", Share), f("Sizes", Sizes),
        f("Small", Small);
  }
  bool operator==(const App&) const = default;
};

TEST(JsonConvertTest, WhatIsWrittenIsReadAgain) {
  using Format = JsonConvert::Formatting;
  using Settings = JsonConvert::Settings;
  // -128 is the least an int8_t can hold, and 0.1f must come out as 0.1, without the digits a
  // float adds when it is widened.
  std::map<std::string, App> apps{{"FirstApp", {"Grüße\n", true, 0.1f, {1, -2}, -128}}};
  EXPECT_EQ(
      JsonConvert::SerializeObject(apps),
      R"({"FirstApp":{"AppName":"Grüße\n","IsInstalled":true,"Share":0.1,"Sizes":[1,-2],"Small":-128}})");
  std::string renamed = JsonConvert::SerializeObject(apps, Format::None, Settings::CodeToJson);
  EXPECT_EQ(
      renamed,
      R"({"first_app":{"app_name":"Grüße\n","is_installed":true,"share":0.1,"sizes":[1,-2],"small":-128}})");
  // JsonToCode changes the names of fields but leaves the keys of a map alone. So "app_name" finds
  // AppName, while the key stays "first_app" and doesn't become "FirstApp" again.
  auto read = JsonConvert::DeserializeObject<std::map<std::string, App>>(renamed, Settings::JsonToCode);
  EXPECT_EQ(read, (std::map<std::string, App>{{"first_app", apps["FirstApp"]}}));
  EXPECT_EQ(JsonConvert::SerializeObject(std::vector<int>{7}, Format::Indented), "[\n  7\n]");
  // What the text leaves out keeps its default.
  EXPECT_EQ(JsonConvert::DeserializeObject<App>(R"({"Share": null, "Other": {}})"), App());
}

TEST(JsonConvertTest, WhatDoesNotFitIsAnError) {
  // Broken texts, wrong types and numbers out of range all throw. 128 is one more than an int8_t
  // holds, and 1.5 isn't cut down to 1.
  for (const char* text : {"", "{", "[]", "7", R"({"AppName": 5})", R"({"Sizes": 1})", R"({"Sizes": ["1"]})",
                           R"({"Small": 128})", R"({"Small": 1.5})"})
    EXPECT_THROW(JsonConvert::DeserializeObject<App>(text), std::exception) << text;
}

TEST(JsonConvertTest, NamesChangeTheirForm) {
  using Names = JsonConvertStringExtensions;
  // Each capital after the first letter gets an underscore of its own, so "ID" falls apart into
  // "i_d". An underscore that is already there stays, which doubles it in "m__name".
  const std::pair<const char*, const char*> words[] = {{"PropertyName", "property_name"},
                                                       {"userId", "user_id"},
                                                       {"ID", "i_d"},
                                                       {"Value2", "value2"},
                                                       {"m_Name", "m__name"},
                                                       {"", ""}};
  for (auto [pascal, underscored] : words) EXPECT_EQ(Names::PascalToUnderscoreCase(pascal), underscored);
  EXPECT_EQ(Names::UnderscoreWordsToPascalCase("user_id"), "UserId");
  // Empty words between, before and after underscores vanish.
  EXPECT_EQ(Names::UnderscoreWordsToPascalCase("_a__b_"), "AB");
}

TEST(HttpUtilityTest, QueriesAreTakenApartAndPutTogether) {
  // The query has a leading question mark, an "&amp;" for a plain separator, a broken escape, a
  // name in two cases, a word without "=" and a value that holds one.
  NameValueCollection query = HttpUtility::ParseQueryString("?a=1&amp;b=%C3%A9+x%zz&A=3&lonely&c=d=e");
  // Names are compared without regard to case, and values of the same name are joined by a comma.
  // A word without "=" is a value under no name.
  EXPECT_EQ(query.Get("a"), "1,3");
  EXPECT_EQ(query.Get("B"), "é x%zz");
  EXPECT_EQ(query.Get("c"), "d=e");
  EXPECT_EQ(query.Get(std::nullopt), "lonely");
  // Written out, the joined values part again and each name keeps its own case. The percent sign
  // of the broken escape becomes %25, so it survives another reading.
  EXPECT_EQ(query.ToString(), "a=1&b=%c3%a9+x%25zz&A=3&lonely&c=d%3de");
  EXPECT_EQ(query.Get("none"), std::nullopt);
  EXPECT_TRUE(HttpUtility::ParseQueryString("?").Items().empty());
}

TEST(HttpUtilityTest, TextsAreMadeSafe) {
  EXPECT_EQ(HttpUtility::UrlEncode("a b&é-_.!*()'/"), "a+b%26%c3%a9-_.!*()%27%2f");
  EXPECT_EQ(HttpUtility::JavaScriptStringEncode("a\n\"\\\x01'<é"), "a\\n\\\"\\\\\\u0001\\u0027\\u003cé");
  // A zero character, an unknown name and a lone "&" are left as they stand.
  EXPECT_EQ(HttpUtility::HtmlDecode("&lt;&#233;&#xE9;&#0;&bogus;&"), "<éé&#0;&bogus;&");
}

TEST(RuntimeAssetPathUtilTest, NamesComeFromTexts) {
  // The curly apostrophe becomes a plain one, outer spaces and other punctuation go, and inner
  // spaces turn into underscores. The limit of 4 counts characters of the result.
  EXPECT_EQ(RuntimeAssetPathUtil::GetValidNameFromText("  Cat’s Big, Day!  ", 50), "Cat's_Big_Day");
  EXPECT_EQ(RuntimeAssetPathUtil::GetValidNameFromText("  Cat’s Big, Day!  ", 4), "Cat'");
  // Dots and slashes go, so no path is left in the name. Each run of spaces gives one underscore;
  // the "é" between two runs is dropped, hence two.
  EXPECT_EQ(RuntimeAssetPathUtil::GetValidNameFromText("../../x é  y", 50), "x__y");
}

}  // namespace
