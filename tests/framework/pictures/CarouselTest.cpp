// Carousels under a finger: rows and columns of cards of 100 x 100, 20 apart, in a view of 400 x 400.
#include "engine/ui/ContentSizeFitter.h"
#include "framework/pictures/carousel/Carousel.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;
using namespace MirelUICarousel;

namespace {

// Drags rows and columns of cards with simulated touches and checks where they come to rest. A
// test changes the shared settings first, then Make() builds view, content and carousel from them,
// and Drag() plays a finger and waits. Place() and Seen() measure along the reading direction, so
// the same numbers hold for rows and columns. The cards stand 120 apart, their size and a gap, and
// most expected positions are multiples or halves of that.
enum class Fruit { None, Apple, Pear, Plum, Fig, Lime, Kiwi, Date };
using FruitCard = CarouselCardFor<Fruit>;
// Plum has the value 3, so "this app" is the third card, index 2.
struct FruitRow : CarouselHorizontal {
  int GetThisApp() const override { return static_cast<int>(Fruit::Plum); }
};
struct FruitColumn : CarouselVertical {
  int GetThisApp() const override { return static_cast<int>(Fruit::Plum); }
};
// Put on a card's template, it keeps the card out of the carousel.
struct Picky : Component, ICarouselCardEligibility {
  bool IsEligible() override { return false; }
};

struct CarouselTest : UiTest {
  void SetUp() override {
    UiTest::SetUp();
    settings = MakeAsset<CarouselSettings>();
    settings->CardWidth = settings->CardHeight = 100;
    settings->CardScale = 1;
    settings->CardSpacing = 20;
    settings->SnappingSmoothTime = 0.1f;
    settings->SnappingDistanceThreshold = 0.5f;
    settings->SnappingTimeOutDuration = 3;
    settings->VelocityThreshold = 50;
    settings->CenterCurrentApp = true;
  }
  // Adds to the templates already in the settings rather than replacing them. A second call
  // therefore has to clear the list first, or pass 0 to build from what is there.
  void Make(int cardCount, bool isRow = true) {
    for (int i = 1; i <= cardCount; ++i) {
      auto card = RectTransform::Create("card " + std::to_string(i), nullptr)->Owner().Add<FruitCard>();
      // Counting starts at 1 because 0 is None; the enumeration has names for seven cards.
      SetField(*card, "m_CarouselCardContext", static_cast<Fruit>(i));
      settings->CarouselCards.push_back(card);
    }
    row = isRow;
    Ref<Image> view = NewImage("view", {0, 0, 400, 400});
    if (isRow)
      carousel = view->Owner().Add<FruitRow>();
    else
      carousel = view->Owner().Add<FruitColumn>();
    Ref<RectTransform> content = RectTransform::Create("content", &view->Owner());
    // Anchors and pivot at the top left make the content begin where the view does, for a row as
    // for a column.
    content->SetAnchors({0, 1}, {0, 1});
    content->SetPivot({0, 1});
    content->SetAnchoredPosition({0, 0});
    Ref<HorizontalOrVerticalLayoutGroup> group;
    if (isRow)
      group = content->Owner().Add<HorizontalLayoutGroup>();
    else
      group = content->Owner().Add<VerticalLayoutGroup>();
    auto fitter = content->Owner().Add<ContentSizeFitter>();
    fitter->SetHorizontalFit(FitMode::kPreferredSize);
    fitter->SetVerticalFit(FitMode::kPreferredSize);
    carousel->SetContent(content);
    // The fields are filled before the first frames pass, as the carousel needs settings and group
    // when it starts.
    SetField(*carousel, "m_CarouselSettings", settings);
    SetField(*carousel, "m_LayoutGroup", group);
    Frames(3);
  }
  // Of a card, from the view's start to the card's middle, as one reads.
  float Place(size_t card) const {
    Vector3 at = carousel->CarouselCardsInstances().at(card)->Owner().Position();
    // World y grows upwards but a column is read downwards, so it is turned round within the
    // view's 400.
    return row ? at.x : 400 - at.y;
  }
  // The cards that are seen, from the start.
  std::string Seen() const {
    // Sorted by position, so the names come in reading order. A card counts if its middle is less
    // than half a card outside the view. Two cards on the same spot would share a key and show up
    // as one missing name.
    std::map<float, std::string> seen;
    for (size_t i = 0; i < carousel->CarouselCardsInstances().size(); ++i)
      if (Place(i) > -50 && Place(i) < 450) seen[Place(i)] = std::to_string(i + 1);
    std::string names;
    for (const auto& [place, name] : seen) names += name;
    return names;
  }
  // Drags the cards so far towards their start, in ten frames, and lets them come to rest.
  void Drag(float way, int restFrames = 200) {
    auto at = [&](float share) {
      // The way is spread evenly around the middle: 300 goes from 350 to 50 in a row. Even 390
      // stays inside the view, from 395 to 5.
      return row ? Vector2(200 - way * (share - 0.5f), 200) : Vector2(200, 200 + way * (share - 0.5f));
    };
    Press(at(0));
    for (int i = 1; i <= 10; ++i) Move(at(static_cast<float>(i) / 10));
    Lift(at(1));
    Frames(restFrames);
  }
  Ref<CarouselSettings> settings;
  Ref<CarouselBase> carousel;
  bool row = true;
};

struct BothWays : CarouselTest, testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(RowAndColumn, BothWays, testing::Bool());

TEST_P(BothWays, GoesRoundWithoutAnEnd) {
  Make(7, GetParam());
  EXPECT_TRUE(carousel->HasBeenInitialized());
  EXPECT_NEAR(Place(2), 200, 0.1f) << "this app's card";
  // Nothing is reset between the drags, so twelve rounds each way carry the cards several times
  // past both ends of the list.
  for (float way : {60.0f, -60.0f, 300.0f, -390.0f})
    for (int round = 0; round < 12; ++round) {
      Drag(way);
      ASSERT_FALSE(carousel->IsSnapping());
      std::string seen = Seen();
      ASSERT_GE(seen.size(), 3u) << "after " << round << " drags by " << way;
      size_t middle = 0;
      for (size_t i = 0; i < 7; ++i)
        if (std::fabs(Place(i) - 200) < std::fabs(Place(middle) - 200)) middle = i;
      ASSERT_NEAR(Place(middle), 200, 0.1f);
      // The neighbour is taken modulo 7, so the first card must follow the last at the usual
      // distance of 120.
      ASSERT_NEAR(Place((middle + 1) % 7), 320, 0.1f);
    }
}

TEST_P(BothWays, StaysWithinItsEnds) {
  settings->ShouldLoop = false;
  settings->SnappingPointResolver = SnappingPointResolverType::StartingEdgeCard;
  Make(7, GetParam());
  // The middles stand at 50, 170, 290 and 410; the fourth is cut by the view's edge but still
  // counts, the fifth at 530 doesn't.
  EXPECT_EQ(Seen(), "1234");
  EXPECT_NEAR(Place(0), 50, 0.1f);
  settings->VelocityThreshold = 10000;  // without coasting
  // With a threshold this high the finger's speed doesn't matter. A way of 50 out of 120 is
  // already enough to go on to the next card.
  Drag(50);
  EXPECT_NEAR(Place(1), 50, 0.1f) << "on to the next";
  settings->VelocityThreshold = 50;
  for (int i = 0; i < 5; ++i) Drag(350);
  // Seven cards take 820, so the content can move by 420, which is three and a half steps. At the
  // end the edge decides and not the snapping, or the last card would stop short of it or leave a
  // gap.
  EXPECT_NEAR(Place(6), 350, 0.1f) << "the last card ends with the view";
  for (int i = 0; i < 5; ++i) Drag(-350);
  EXPECT_NEAR(Place(0), 50, 0.1f);

  // A finger pulls it a little beyond.
  for (float most : {0.0f, 40.0f}) {
    // The finger goes 150 past the start. With 0 the card must not move at all; with 40 it follows
    // by 10 to 40, and once let go it returns to 50.
    settings->MaxNonLoopingOutOfBoundsDistance = most;
    Press({200, 200});
    for (int i = 1; i <= 15; ++i)
      Move(row ? Vector2(200 + 10.0f * static_cast<float>(i), 200)
               : Vector2(200, 200 - 10.0f * static_cast<float>(i)));
    EXPECT_GE(Place(0), 50 + most / 4);
    EXPECT_LE(Place(0), 50 + most);
    Lift(row ? Vector2(350, 200) : Vector2(200, 50));
    Frames(200);
    EXPECT_NEAR(Place(0), 50, 0.1f);
  }
}

TEST_P(BothWays, IsNeverStuck) {
  for (bool loops : {true, false})
    for (int count : {0, 1, 2})
      for (auto type : {SnappingPointResolverType::CenterCard, SnappingPointResolverType::CenterBetweenCards,
                        SnappingPointResolverType::StartingEdgeCard}) {
        settings->ShouldLoop = loops;
        settings->SnappingPointResolver = type;
        // Make() appends, so the cards of the last combination have to go before the next is
        // built.
        settings->CarouselCards.clear();
        settings->IsAutoScrollEnabled = true;  // with no time between two steps
        Make(count, GetParam());
        for (float way : {350.0f, 350.0f, 350.0f, -350.0f, -350.0f, -350.0f, -350.0f}) {
          Drag(way);
          // Even two cards need only 220 of 400, so none may ever leave the view or cover another,
          // however it is dragged.
          ASSERT_EQ(Seen().size(), static_cast<size_t>(count))
              << count << " cards, " << NameOf(type) << ", loops: " << loops;
        }
        DestroyNow(&carousel->Owner());
      }
}

TEST_F(CarouselTest, CardsWithoutASizeDontHang) {
  // Without width and gap the step from card to card is 0, which a loop that advances by steps
  // would never get past. Reaching the end of the test is the main thing checked.
  settings->CardWidth = settings->CardSpacing = 0;
  Make(3);
  Drag(350);
  Drag(-350);
  EXPECT_EQ(carousel->CarouselCardsInstances().size(), 3u);
}

TEST_F(CarouselTest, TwoCardsCanShareTheMiddle) {
  settings->SnappingPointResolver = SnappingPointResolverType::CenterBetweenCards;
  Make(7);
  Drag(70);
  float nearest = 1000;
  for (size_t i = 0; i < 7; ++i) nearest = std::min(nearest, std::fabs(Place(i) - 200));
  // The view's middle lies between two cards, each half a step of 120 away.
  EXPECT_NEAR(nearest, 60, 0.1f);
}

TEST_F(CarouselTest, SpringsBackFromBeyondAnEnd) {
  settings->ShouldLoop = false;
  settings->MaxNonLoopingOutOfBoundsDistance = 100;
  settings->UseBounceEffect = true;
  settings->BounceStrength = 200;
  settings->BounceDamping = 0.15f;
  settings->BounceVelocityThreshold = 10;
  settings->CenterCurrentApp = false;
  Make(7);
  Drag(-390);
  Drag(-390);
  // Only one frame passes after lifting, so the position is read while the cards are still beyond
  // the end; at rest the first would be at 50.
  Drag(-390, 1);
  float pulled = Place(0);
  EXPECT_GT(pulled, 60);
  Frames(200);
  EXPECT_NEAR(Place(0), 50, 0.1f);
}

TEST_F(CarouselTest, MovesOnByItselfUntilAFingerHoldsIt) {
  settings->AutoScrollInterval = 1;
  settings->AutoScrollTransitionTime = 0.1f;
  settings->IsAutoScrollEnabled = true;
  Make(7);
  // Long enough for one step by itself, from index 2 to index 3, and too short for a second.
  Frames(120);
  EXPECT_NEAR(Place(3), 200, 0.6f);
  Press({200, 200});
  Move({180, 200});
  Move({150, 200});
  // The finger isn't lifted. Card 3 has followed it by up to 50 and must still be there after 200
  // frames, more than the first step took.
  Frames(200);
  EXPECT_LT(Place(3), 200);
  EXPECT_GT(Place(3), 150);
}

TEST_F(CarouselTest, FewCardsStandStill) {
  settings->MinCardsToEnableScrolling = 4;
  settings->ShouldLoop = false;
  settings->CardAlignmentWhenNotScrollable = Alignment::kMiddleCenter;
  // This first carousel only serves to fill the list of templates. It is destroyed, the list is
  // spoilt with two ineligible cards and a null, and Make(0) builds the real one from it.
  Make(5);
  DestroyNow(&carousel->Owner());
  settings->CarouselCards[0]->Owner().Add<Picky>();
  settings->CarouselCards[1]->Owner().Add<Picky>();
  settings->CarouselCards.push_back(nullptr);
  Make(0);
  // Of six entries two are refused and the null is skipped. Three cards are left, fewer than the
  // four needed for scrolling.
  EXPECT_EQ(carousel->CarouselCardsInstances().size(), 3u);
  EXPECT_FALSE(carousel->Enabled() || carousel->HasBeenInitialized());
  // The content takes the view's full width so that the alignment can work: three cards need 340,
  // which puts the second one at 200.
  EXPECT_EQ(carousel->Content()->Width(), 400);
  EXPECT_NEAR(Place(1), 200, 0.1f);
  Drag(100);
  EXPECT_NEAR(Place(1), 200, 0.1f);
}

TEST_F(CarouselTest, CardsThatAreAllSeenDoNotGoRound) {
  settings->CardAlignmentWhenNotScrollable = Alignment::kMiddleCenter;
  // Three cards take 340 of 400 and are all in view. Going round is left switched on here, yet the
  // carousel turns itself off, as a card can't be at both ends at once.
  Make(3);
  EXPECT_FALSE(carousel->Enabled());
  Drag(100);
  EXPECT_NEAR(Place(1), 200, 0.1f);
}

}  // namespace
