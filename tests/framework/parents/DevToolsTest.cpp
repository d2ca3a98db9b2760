// What developers choose among the store's ready-made values, and how its pages write.
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "framework/parents/dev/StoreDevPages.h"
#include "framework/parents/dev/ViewCapture.h"
#include "framework/parents/dev/mocks/MockableTypeUtil.h"
#include "framework/parents/screens/views/NoticeViews.h"
#include "framework/parents/spare/OmbrelPortfolioDevDrawer.h"
#include "framework/parents/spare/StoreDevUIPopup.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelStore;

namespace {

// The places count from 0: Sun, Rain, Snow. Rain has no label, so its name is shown instead, and
// its last value makes it the preselected one.
struct Weather {
  std::string sky;
  static std::span<const Preset<Weather>> Presets() {
    // Static, because the span that is returned only points at the array.
    static constexpr Preset<Weather> presets[] = {
        {"Sun", "Sunshine", [] { return std::make_shared<Weather>(Weather{"blue"}); }},
        {"Rain", nullptr, [] { return std::make_shared<Weather>(Weather{"grey"}); }, true},
        {"Snow", "Snowfall", [] { return std::make_shared<Weather>(Weather{"white"}); }}};
    return presets;
  }
};
// Has no presets, so there is nothing to create or to choose.
struct Nothing {};

struct Day {
  Weather morning, evening;
  Nothing night;
  static std::span<const Mockable<Day>> MockableProperties() {
    // The value arrives as a void pointer, so each setter must cast to the very type whose
    // provider stands beside it; the compiler can't check this.
    static constexpr Mockable<Day> all[] = {
        {"morning", "Morning", &MockDefaultValueUtil::GetDefaultValueProvider<Weather>,
         [](Day& day, const void* value) { day.morning = *static_cast<const Weather*>(value); }},
        {"evening", "Evening", &MockDefaultValueUtil::GetDefaultValueProvider<Weather>,
         [](Day& day, const void* value) { day.evening = *static_cast<const Weather*>(value); }},
        {"night", "Night", &MockDefaultValueUtil::GetDefaultValueProvider<Nothing>,
         [](Day&, const void*) { ADD_FAILURE() << "there is nothing to choose from"; }}};
    return all;
  }
};

TEST(MockValues, ThePreselectedOneHoldsUntilAnotherIsChosen) {
  using Util = MockDefaultValueUtil;
  DefaultValueProvider& provider = Util::GetDefaultValueProvider<Weather>();
  std::string told;
  provider.OnSelectedDefaultValueChangedAction.Add([&](int index) { told += std::to_string(index); });
  Util::OnDefaultValueChanged = [&](std::type_index, int index) { told += "!" + std::to_string(index); };
  EXPECT_EQ(provider.DefaultValueLabels(), std::vector<std::string>({"Sunshine", "Rain", "Snowfall"}));
  EXPECT_EQ(Util::Create<Weather>()->sky, "grey");
  EXPECT_FALSE(Util::Create<Nothing>());
  // Made before the choice changes, to show that an open popup starts at the preselected 1 and
  // then follows to 2.
  DefaultValueProviderPopup<Weather> popup("Weather");
  EXPECT_EQ(popup.Popup().SelectedIndex(), 1);
  Util::SetDefaultValue<Weather>("Snow");
  // No preset has this name, so the choice stays at Snow.
  Util::SetDefaultValue<Weather>("Fog");
  Util::SetDefaultValue<Weather>(2);
  // The bare 2 comes from the provider's own action and each "!2" from the static function: the
  // provider reported one change, the function was called twice.
  EXPECT_EQ(told, "2!2!2") << "the same choice again is no change";
  EXPECT_EQ(popup.Popup().SelectedIndex(), 2);
  popup.Popup().SetSelectedIndex(0);
  EXPECT_EQ(Util::Create<Weather>()->sky, "white") << "it counts once it is applied";
  popup.ApplyValue();
  EXPECT_EQ(Util::Create<Weather>()->sky, "blue");
  // The providers are shared, so a choice left behind would reach the next test, which counts on
  // grey.
  Util::ResetAllDefaultValueProviders();
  EXPECT_EQ(Util::Create<Weather>()->sky, "grey");
  // The static function refers to a local string and must not be kept beyond this test.
  Util::OnDefaultValueChanged = {};
}

TEST(MockValues, EachPartHasAChoiceOfItsOwn) {
  Day day;
  MockableTypeUtil::MockValues(day);
  // The choice belongs to this one property: morning has the same type and stays grey. There is no
  // "noon", so the next call does nothing. Day itself changes only when MockValues runs again.
  MockableTypeUtil::SetMockedPropertyValue<Day>("evening", "Snow");
  MockableTypeUtil::SetMockedPropertyValue<Day>("noon", "Snow");
  MockableTypeUtil::MockValues(day);
  EXPECT_EQ(day.morning.sky + " " + day.evening.sky, "grey white");
}

TEST(StoreDevPages, JsonIsWrittenALineAValue) {
  // The comma inside the quotes must not start a new line. The second text isn't valid JSON as a
  // whole, yet it is laid out all the same.
  const std::pair<const char*, const char*> cases[] = {
      {"[1,[2,3]]", "[\n    1,\n    [\n        2,\n        3\n    ]\n]"},
      {R"({"a":"x,y","b":1},2)", "{\n    \"a\":\"x,y\",\n    \"b\":1\n},\n2"}};
  for (const auto& [json, text] : cases) EXPECT_EQ(StoreWebServicePrefsDevUI::FormatJson(json), text);
}

struct CaptureTest : WorldTest {};
TEST_F(CaptureTest, PicturesAreCalledLikeTheirScreens) {
  auto view = SceneObject::Create("Welcome View")->Add<WelcomeToAppView>();
  EXPECT_EQ(DefaultViewCapture::GetViewShotName(view), "Welcome View-WelcomeToAppView");
  EXPECT_EQ(CSVViewCapture::FileName({view, ""}), "_WelcomeView.png");
  // When object and type have the same name, it is written once.
  view->Owner().SetName("WelcomeToAppView");
  EXPECT_EQ(DefaultViewCapture::GetViewShotName(view), "WelcomeToAppView");
}

// Draws from within OnGui, where the page's controls belong. The drawer isn't owned and isn't
// checked, so it has to be set before the first frame and outlive the page.
struct PortfolioPage : Component {
  void OnGui() override { drawer->DrawDebugUI(); }
  OmbrelPortfolioDevDrawer* drawer = nullptr;
};

TEST_F(CaptureTest, APortfolioOpensSectionBySection) {
  ASSERT_TRUE(Display::Open({.headless = true}));
  StartRendering();
  StartGui();
  // Shared with the drawer, so the test can read which sections were opened.
  auto open = std::make_shared<OmbrelPortfolioDevDrawer::ExpandedSections>();
  // The second line has no id; the keys below go by position, so it gets one nevertheless.
  OmbrelPortfolioDevDrawer drawer("a", R"({"id": "a", "lines": [{"id": "x", "name": "n"}, {"name": "m"}]})",
                                  open);
  SceneObject::Create("page")->Add<PortfolioPage>()->drawer = &drawer;
  // Each section's button is one row below the last, 15 points farther to the right.
  for (float row = 0; row < 4; ++row) {
    // Heights are counted from the bottom of a screen 720 high: row 0 is touched at (40, 702), row
    // 3 at (85, 609).
    Vector2 button(40 + row * 15, 720 - 18 - row * 31);
    Frames(2);
    // Press and release fall into different frames, so that the page is drawn in between and sees
    // both. The two frames around them let a newly opened section appear before the next touch.
    InputEvents::Touch(0, TouchPhase::kBegan, button);
    Frames(1);
    InputEvents::Touch(0, TouchPhase::kEnded, button);
    Frames(2);
  }
  // A key is the parent's key with the section's name joined on, and entries of a list count from
  // 1. The second entry is listed as false: it was drawn but not opened.
  const OmbrelPortfolioDevDrawer::ExpandedSections expected{
      {"a", true}, {"alines", true}, {"alinesarray1", true}, {"alinesarray2", false}};
  EXPECT_EQ(*open, expected);
  EXPECT_EQ(Logged(), "");
  // The page points at the local drawer, so it has to go before the drawer does.
  World::Reset();
  Display::Close();
}

}  // namespace
