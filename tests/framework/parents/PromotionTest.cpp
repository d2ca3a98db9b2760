// Which promotion a device sees.
#include "engine/content/Resources.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "framework/parents/promo/Definitions.h"
#include "framework/parents/promo/ProductPromoFocus.h"
#include "framework/parents/promo/ProductPromoVideoPlayer.h"
#include "framework/parents/spare/OmbrelBuildResolver.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelProductPromo;

namespace {

// Checks what decides on a promotion: the variant drawn for an installation, the rules that allow
// it, what a build collects from the definitions, and how the list and its films are laid out.
// Assets are made in memory and their serialized fields filled with SetField, so loading and
// evaluating are called by hand where they matter. The drawn variant lives in the preferences and
// the locale in the device, and the fixture clears both around its tests.
struct PromotionTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    Preferences::DeleteAll();
  }
  void TearDown() override {
    Device::Reset();
    WorldTest::TearDown();
  }
  // Returns a new definition on each call, with one variant per context. Two definitions from the
  // same contexts share no object, so only the stored draw can make them show the same variant.
  static Ref<ProductPromoABDefinition> Of(std::vector<std::string> contexts) {
    auto definition = MakeAsset<ProductPromoABDefinition>();
    std::vector<Ref<ProductPromoDefinition>> variants;
    for (const std::string& context : contexts) {
      variants.push_back(MakeAsset<ProductPromoDefinition>());
      variants.back()->AnalyticsContext = context;
    }
    SetField(*definition, "m_ProductPromoDefinitions", variants);
    return definition;
  }
};

TEST_F(PromotionTest, AnInstallationAlwaysSeesTheSameVariant) {
  std::string first = Of({"a", "b", "c"})->Shown()->AnalyticsContext;
  // Three variants drawn anew each time would hardly agree 20 times in a row.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(Of({"a", "b", "c"})->Shown()->AnalyticsContext, first);
  EXPECT_EQ(Of({"d"})->Shown()->AnalyticsContext, "d") << "one that is gone is drawn anew";
  // The draw of "d" was stored in the line before, so it now wins although "a" comes first.
  EXPECT_EQ(Of({"a", "d"})->Shown()->AnalyticsContext, "d");
  EXPECT_FALSE(Of({})->Shown());
  // A stored text that can't be parsed must not keep the promotion away; a variant is shown all
  // the same.
  Preferences::SetString(ProductPromoABPrefs::ABTestingKey, "{broken");
  EXPECT_TRUE(Of({"a"})->Shown());
}

TEST_F(PromotionTest, EveryRuleHasToAllowIt) {
  auto region = MakeAsset<RegionRestrictedProductPromoRule>();
  // Uses one rule for all cases, so it sets the locale and both fields and evaluates anew before
  // it asks for the answer.
  auto allowed = [&](const char* locale, std::vector<std::string> codes, auto mode) {
    Device::Set("locale", locale);
    SetField(*region, "m_RegionCodes", codes);
    SetField(*region, "m_RegionMode", mode);
    region->EvaluateNow();
    return region->IsAllowed();
  };
  using Mode = RegionRestrictedProductPromoRule::RegionMode;
  EXPECT_TRUE(allowed("en-US", {"CA", "US"}, Mode::WhiteListed));
  EXPECT_FALSE(allowed("en-GB", {"CA", "US"}, Mode::WhiteListed));
  EXPECT_FALSE(allowed("en-US", {"CA", "US"}, Mode::BlackListed));
  EXPECT_TRUE(allowed("en-GB", {"CA", "US"}, Mode::BlackListed));
  EXPECT_FALSE(allowed("en-GB", {}, Mode::BlackListed)) << "without codes it is never allowed";
  // Pasted codes come as one text with a line break after each, the last included. OnLoaded()
  // takes them over. Locale and mode are still those of the last call, en-GB and BlackListed.
  SetField(*region, "m_RawRegionalCodes", std::string("JA\r\nGB\r\n"));
  region->OnLoaded();
  region->EvaluateNow();
  EXPECT_FALSE(region->IsAllowed()) << "pasted codes go before the list";

  auto date = MakeAsset<DateReachedProductPromoRule>();
  SetField(*date, "m_StartDate", std::string("2020-01-01"));
  auto definition = MakeAsset<ProductPromoDefinition>();
  // A start date in the past allows the promotion by itself. Adding the region rule, which still
  // forbids it from above, turns the whole answer to no.
  SetField(*definition, "m_Rules", std::vector<Ref<IProductPromoRule>>{date});
  EXPECT_TRUE(definition->CheckRules());
  SetField(*definition, "m_Rules", std::vector<Ref<IProductPromoRule>>{date, region});
  EXPECT_FALSE(definition->CheckRules());
}

TEST_F(PromotionTest, ABuildIsToldOfAllScenesAndOfTheWaysToTheApps) {
  auto settings = MakeAsset<ProductPromoSettings>();
  auto plain = MakeAsset<ProductPromoDefinition>();
  plain->NavigateToScene = MirelCore::SceneReference("first");
  settings->ProductPromoDefinitions = {plain, Of({"a", "b", "c"})};
  // One scene comes from the plain definition and one from each of the three variants, which makes
  // four. They keep the order of the settings, so the plain one is first.
  EXPECT_EQ(settings->CollectBuildInfo().Scenes().size(), 4u);
  EXPECT_EQ(settings->CollectBuildInfo().Scenes()[0].Guid(), "first");

  Types::AddFolders();
  Resources::Open(CONTENT "/store");
  auto build = SceneObject::Create("Build")->Add<MirelStore::OmbrelGooglePlayResolver>();
  // Without a product line there is no scheme to give, and the resolver throws rather than return
  // an empty one.
  EXPECT_THROW(build->AppScheme(), std::runtime_error);
  SetField(*build, "m_ProductLine", std::string("MirelPip-Tumbleton"));
  EXPECT_EQ(build->AppScheme(), "tumbleton");
  EXPECT_EQ(build->QuerySchemes()[1], "com.example.tumbleton");
  // The fixture's TearDown doesn't close the resources, so the test that opened them does.
  Resources::Reset();
}

// A list of three entries of 200 with gaps of 40, on a screen of 720; the first begins at 260.
TEST_F(PromotionTest, TheEntryInTheMiddleMovesToTheVeryMiddle) {
  auto screen = RectTransform::Create("screen", nullptr),
       content = RectTransform::Create("content", &screen->Owner());
  screen->SetSizeDelta({1280, 720});
  // With the pivot at the top edge, the content's y is the distance scrolled: 0 shows the
  // beginning, 240 is one entry further.
  content->SetPivot({0.5f, 1});
  std::vector<Ref<ProductPromoFocusComponent>> entries;
  for (int i = 0; i < 3; ++i) {
    auto entry = RectTransform::Create("entry", &content->Owner());
    entry->SetSizeDelta({800, 200});
    // The first entry's middle lies 360 down, which is half of 720, so it is centred at scroll 0.
    // The next ones follow every 240 (200 and a gap of 40), centred at 240 and 480.
    entry->Owner().SetLocalPosition({0, -360.0f - 240 * static_cast<float>(i), 0});
    entries.push_back(entry->Owner().Add<ProductPromoFocusComponent>());
  }
  auto scroll = screen->Owner().Add<ScrollRect>();
  auto touches = screen->Owner().Add<ProductPromoScrollViewTouchAreaObserver>();
  SetField(*touches, "m_ScrollRect", scroll);
  auto focus = screen->Owner().Add<ProductPromoFocusTouchAreaObserver>();
  SetField(*focus, "m_ScrollRect", scroll);
  SetField(*focus, "m_ContentTransform", content);
  SetField(*focus, "m_CanvasTransform", screen);
  SetField(*focus, "m_FocusComponents", entries);
  SetField(*focus, "m_FocusAnimationCurve", Curve("linear 0 1"));
  // Gives the components a frame to start, with their fields already filled.
  Frames(1);
  EXPECT_FALSE(scroll->Vertical()) << "without a finger it stands still";
  // At 160 the second entry is 80 away and the first 160, so it moves to 240; 330 is 90 from 240
  // and 150 from 480, so it goes back. An entry reaches 100 to either side of its middle, so at
  // 120 the screen's middle falls into the gap and the content stays.
  const std::pair<float, float> cases[] = {{30, 0}, {160, 240}, {330, 240}, {500, 480}, {120, 120}};
  for (const auto& [stopsAt, middle] : cases) {
    content->SetAnchoredPosition({0, stopsAt});
    // No finger moves here, so the end of scrolling is reported by hand; the 40 frames let the
    // animation run out.
    focus->OnScrollRectStopped();
    Frames(40);
    EXPECT_NEAR(content->AnchoredPosition().y, middle, 0.01f) << stopsAt;
  }
}

TEST(ProductPromoVideoPlayer, FilmsFillTheirPlaceUndistorted) {
  using Player = ProductPromoVideoPlayer;
  using Type = Player::ResizeType;
  const struct {
    Type type;
    Vector2 container;
    float scale;
    Vector2 size;
  } cases[] = {{Type::FitVertically, {1000, 400}, 1, {1700, 400}},
               {Type::FitVertically, {1000, 100}, 1, {1000, 235.294f}},
               {Type::FitVertically, {1000, 100}, 2, {500, 117.647f}},
               {Type::FitHorizontally, {1000, 400}, 1, {1000, 235.294f}}};
  for (const auto& c : cases) {
    Vector2 size = Player::SizeFor(c.type, c.container, 4.25f, c.scale);
    EXPECT_NEAR(size.x, c.size.x, 0.01f);
    EXPECT_NEAR(size.y, c.size.y, 0.01f);
  }
}

}  // namespace
