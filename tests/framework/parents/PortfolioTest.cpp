// Which of the makers' apps are offered, and how screens follow that.
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "framework/base/values/JsonConvert.h"
#include "framework/device/otherapps/PortfolioManager.h"
#include "framework/parents/promo/otherapps/StoreBundlesAppUtil.h"
#include "framework/parents/spare/CenteredGridLayoutGroup.h"
#include "framework/parents/spare/LayoutBalancers.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelStore;
using namespace MirelOmbrelPortfolios;

namespace {

// Checks how the list of apps is read and chosen from, and how layouts adapt when some entries are
// hidden. A small JSON text yields portfolios, and short-lived managers built on it show that a
// configured choice outlives the object that received it. The layout half puts items into rows or
// a grid and compares where they end up. The stored choice is cleared before each test of
// PortfolioTest, as it would otherwise reach the next one.
struct PortfolioTest : WorldTest {
  PortfolioTest() { PortfolioManager::ClearPlayerPrefs(); }
  // "cat" is listed twice, with a different platform each time, so a lookup that stops at the
  // first entry would miss Google Play. The second portfolio has nothing but its id, which a test
  // can change.
  static std::shared_ptr<PortfolioCollection> Collection(const char* second = "bravo") {
    std::string json = R"({"portfolios": [{"id": "alpha", "product_lines": [
        {"id": "cat", "platforms": [{"id": "ios", "available": true}]},
        {"id": "cat", "platforms": [{"id": "googleplay", "available": false}]},
        {"id": "dog", "platforms": [{"id": "googleplay", "available": true}]}]}, {"id": ")" +
                       std::string(second) + "\"}]}";
    return std::make_shared<PortfolioCollection>(
        MirelUtils::JsonConvert::DeserializeObject<PortfolioCollectionJson>(json));
  }
};

TEST_F(PortfolioTest, LinesAreIncludedAndAvailablePerPlatform) {
  auto portfolio = Collection()->GetPortfolio("alpha");
  EXPECT_TRUE(portfolio->IsProductLineIncluded("cat", "googleplay")) << "the second entry lists the platform";
  EXPECT_FALSE(portfolio->IsProductLineAvailable("cat", "googleplay"));
  EXPECT_FALSE(portfolio->IsProductLineIncluded("dog", "ios"));
  EXPECT_EQ(portfolio->GetAllAvailableProductLinesForPlatform("googleplay"), std::vector<std::string>{"dog"});
  // The collection holds two portfolios, so 0 and 1 are the valid indices; one step outside on
  // either side gives null instead of an error.
  EXPECT_FALSE(Collection()->GetPortfolioAtIndex(-1));
  EXPECT_FALSE(Collection()->GetPortfolioAtIndex(2));
}

TEST_F(PortfolioTest, TheServersChoiceHoldsWhileItCan) {
  std::string published;
  auto publish = [&](const std::string&, const std::string& value) { published = value; };
  // The manager is gone at the end of this statement, so what the later ones know about "bravo"
  // must have been stored.
  PortfolioManager("alpha", Collection(), publish).ApplyConfiguration("bravo");
  EXPECT_EQ(published, "bravo");
  EXPECT_EQ(PortfolioManager("alpha", Collection(), publish).ActiveIdentifier(), "bravo") << "also later";
  // Here the list has "alpha" and "delta" but no "bravo", so the build's own choice is active.
  EXPECT_EQ(PortfolioManager("alpha", Collection("delta"), publish).ActiveIdentifier(), "alpha");
  // The fallback didn't erase the stored choice: once the list has "bravo" again, it is still the
  // remote one.
  EXPECT_EQ(PortfolioManager("alpha", Collection(), publish).RemoteIdentifier(), "bravo");
  EXPECT_EQ(PortfolioManager("delta", Collection("delta"), publish).RemoteIdentifier(), "")
      << "a build with another choice of its own starts afresh";
}

// Three rows with a spacer between neighbours, in the order row, spacer, row, spacer, row, and two
// items to a row at first. The balancer is added last, when all of these are in place.
struct BalancerTest : WorldTest {
  Ref<SceneObject> root = SceneObject::Create("Root"), spacers[2], rows[3],
                   card = SceneObject::Create("Card");
  std::vector<Ref<SceneObject>> items;
  Ref<PortfolioRowLayoutBalancer> balancer;

  void SetUp() override {
    for (int i = 0; i < 3; ++i) {
      rows[i] = SceneObject::Create("Row", root.Get());
      rows[i]->Add<HorizontalLayoutGroup>();
      if (i < 2) spacers[i] = SceneObject::Create("Spacer", root.Get());
    }
    for (int i = 0; i < 6; ++i) items.push_back(SceneObject::Create("Item", rows[i / 2].Get()));
    balancer = root->Add<PortfolioRowLayoutBalancer>();
  }
  std::string Balanced(int shown) {
    // Hides items from the front, so the gaps arise in the top rows. With 5 shown, item 0 is off
    // and the rows hold 1, 2 and 2 before balancing.
    for (int i = 0; i < 6; ++i) items[i]->SetActive(i >= 6 - shown);
    balancer->BalanceLayout();
    std::string text;
    for (const auto& row : rows) {
      int count = 0;
      // Counts the children a row has now, because balancing may have moved items out of the row
      // they were made in.
      for (const SceneObject* child : row->Children()) count += child->IsActive();
      text += std::to_string(count);
    }
    for (const auto& spacer : spacers) text += spacer->IsActive() ? "+" : "-";
    return text;
  }
};

TEST_F(BalancerTest, RowsFillFromTheTop) {
  // Digits are the active items per row, signs the spacers. Five items fill two rows and start the
  // third, so both spacers are needed; four leave the third row empty and its spacer goes too.
  EXPECT_EQ(Balanced(5), "221++");
  EXPECT_EQ(Balanced(4), "220+-");
  EXPECT_EQ(Balanced(0), "000--");
  EXPECT_EQ(Balanced(6), "222++") << "and all of them come back";
}

TEST_F(PortfolioTest, TheLastLineOfAGridIsCentred) {
  Ref<SceneObject> object = SceneObject::Create("Grid");
  RectTransform::OfOrAdd(*object).SetSizeDelta({320, 300});
  auto grid = object->Add<MirelCrossAppNavigation::CenteredGridLayoutGroup>();
  grid->SetConstraint(GridConstraint::kFixedColumnCount);
  grid->SetConstraintCount(3);
  grid->SetChildAlignment(engine::Alignment::kUpperCenter);
  // Seven cells in three columns make lines of 0 to 2, 3 to 5, and 6 alone.
  for (int i = 0; i < 7; ++i) SceneObject::Create("Cell", object.Get())->Add<RectTransform>();
  // The layout is worked out as frames pass, so the positions mean nothing before that.
  Frames(2);
  auto middle = [&](int i) { return object->Children()[i]->Get<RectTransform>()->AnchoredPosition().x; };
  // The lone cell 6 stands under cell 1, the middle column. A full line isn't shifted: cell 3
  // stays right under cell 0.
  EXPECT_NEAR(middle(6), middle(1), 0.01f);
  EXPECT_NEAR(middle(3), middle(0), 0.01f);
}

}  // namespace
