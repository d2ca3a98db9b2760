// How groups, elements and fitters share out the room.
#include <sstream>

#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/LayoutElement.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

class LayoutTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    box = Box("group", &canvas->Owner(), {0, 0, 300, 100});
  }
  Ref<LayoutElement> NewElement(float min, float preferred, float flexible) {
    auto element = RectTransform::Create("element", &box->Owner())->Owner().Add<LayoutElement>();
    element->SetMinWidth(min);
    element->SetPreferredWidth(preferred);
    element->SetFlexibleWidth(flexible);
    return element;
  }
  // "x,y widthxheight" of each child, from the group's upper left corner, y downwards.
  std::string Places() {
    Frames(1);
    std::ostringstream text;
    for (SceneObject* child : box->Owner().Children()) {
      Rect r = RectTransform::Of(child)->RectIn(box->Owner()), own = box->GetRect();
      // Both upper edges are taken from a y that points up, and their difference points down.
      // Places are rounded but sizes aren't, and the blank after each child is part of the
      // expected texts.
      text << std::round(r.x - own.x) << "," << std::round(own.YMax() - r.YMax()) << " " << r.width << "x"
           << r.height << " ";
    }
    return text.str();
  }
  Ref<RectTransform> box;
};

TEST_F(LayoutTest, ARowSharesItsWidth) {
  struct {
    const char* what;
    float width;
    bool control, expand;
    Alignment alignment;
    const char* expected;
  } cases[] = {
      {"everybody gets the least", 90, true, false, Alignment::kUpperLeft, "10,5 20x88 40,5 40x88 "},
      {"half way to what they prefer", 130, true, false, Alignment::kUpperLeft, "10,5 30x88 50,5 70x88 "},
      {"the flexible one takes the rest", 300, true, false, Alignment::kUpperLeft, "10,5 40x88 60,5 230x88 "},
      {"all share the rest", 370, true, true, Alignment::kUpperLeft, "10,5 90x88 110,5 250x88 "},
      {"sizes are left alone", 300, false, false, Alignment::kLowerRight, "130,83 100x10 240,83 50x10 "},
  };
  auto group = box->Owner().Add<HorizontalLayoutGroup>();
  // Left, right, top, bottom: 10 + 10 and the spacing take 30 of the width, and 5 + 7 leave 88 of
  // the 100 in height.
  group->SetPadding({10, 10, 5, 7});
  group->SetSpacing(10);
  // With a width of 130, 100 are left to share: the least is 60, the preferred 140, so each gets
  // half of its difference, 30 and 70. With 370, 340 are left; expanding counts the first as
  // flexible by 1 against 3, so the 200 above 140 go 50 and 150, which makes 90 and 250.
  Ref<LayoutElement> first = NewElement(20, 40, -1), second = NewElement(40, 100, 3);
  first->GetRectTransform().SetSizeDelta({100, 10});
  second->GetRectTransform().SetSizeDelta({50, 10});
  // Counts down from 4 to 0 and tests before it subtracts, so the unsigned index is never used
  // below 0. A group that controls sizes overwrites those of its children, which the last case
  // still needs.
  for (size_t i = std::size(cases); i-- > 0;) {  // the one that sets no sizes first
    const auto& c = cases[i];
    SCOPED_TRACE(c.what);
    box->SetSize(kHorizontal, c.width);
    group->SetChildControlWidth(c.control);
    group->SetChildControlHeight(c.control);
    group->SetChildForceExpandWidth(c.expand);
    group->SetChildForceExpandHeight(c.control);
    group->SetChildAlignment(c.alignment);
    EXPECT_EQ(Places(), c.expected);
  }
}

TEST_F(LayoutTest, AGridFillsItsLinesFromItsCorner) {
  struct {
    GridCorner corner;
    GridAxis axis;
    GridConstraint constraint;
    int count;
    Alignment alignment;
    const char* expected;
  } cases[] = {
      {GridCorner::kUpperLeft, GridAxis::kHorizontal, GridConstraint::kFixedColumnCount, 2,
       Alignment::kUpperLeft, "0,0 40x20 50,0 40x20 0,25 40x20 "},
      {GridCorner::kLowerRight, GridAxis::kHorizontal, GridConstraint::kFixedColumnCount, 2,
       Alignment::kUpperLeft, "50,25 40x20 0,25 40x20 50,0 40x20 "},
      {GridCorner::kUpperLeft, GridAxis::kVertical, GridConstraint::kFixedRowCount, 2, Alignment::kLowerRight,
       "210,55 40x20 210,80 40x20 260,55 40x20 "},
      {GridCorner::kUpperLeft, GridAxis::kHorizontal, GridConstraint::kFlexible, 1, Alignment::kMiddleCenter,
       "80,40 40x20 130,40 40x20 180,40 40x20 "},
  };
  auto grid = box->Owner().Add<GridLayoutGroup>();
  grid->SetCellSize({40, 20});
  grid->SetSpacing({10, 5});
  // Three cells of 40 x 20 in two columns take 90 x 45, which is why a start in the lower right
  // puts the first at 50,25. Aligned to the lower right of 300 x 100 the block begins at 210,55;
  // as one line it is 140 wide and begins at 80.
  for (int i = 0; i < 3; ++i) NewElement(0, 0, 0);
  for (const auto& c : cases) {
    grid->SetStartCorner(c.corner);
    grid->SetStartAxis(c.axis);
    grid->SetConstraint(c.constraint);
    grid->SetConstraintCount(c.count);
    grid->SetChildAlignment(c.alignment);
    EXPECT_EQ(Places(), c.expected);
  }
}

TEST_F(LayoutTest, AFitterFollowsWhatChangesInside) {
  auto group = box->Owner().Add<VerticalLayoutGroup>();
  group->SetSpacing(5);
  auto fitter = box->Owner().Add<ContentSizeFitter>();
  fitter->SetVerticalFit(FitMode::kPreferredSize);
  // A group in the group: its content reaches the outer one.
  auto inner = RectTransform::Create("inner", &box->Owner())->Owner().Add<VerticalLayoutGroup>();
  auto line = RectTransform::Create("line", &inner->Owner())->Owner().Add<LayoutElement>();
  line->SetPreferredHeight(30);
  auto last = NewElement(-1, -1, -1);
  last->SetPreferredHeight(20);
  Frames(1);
  // 30 + 5 + 20: the inner group passes its line's height on. A child that's switched off or
  // ignores layout takes its spacing with it, so 40 is left below, not 45.
  EXPECT_EQ(box->Height(), 55);
  line->SetPreferredHeight(40);
  Frames(1);
  EXPECT_EQ(box->Height(), 65);
  last->Owner().SetActive(false);
  Frames(1);
  EXPECT_EQ(box->Height(), 40);
  last->Owner().SetActive(true);
  last->SetIgnoreLayout(true);
  Frames(1);
  EXPECT_EQ(box->Height(), 40);
}

TEST_F(LayoutTest, TheSameFrameSeesAForcedRebuild) {
  auto group = box->Owner().Add<HorizontalLayoutGroup>();
  group->SetChildForceExpandWidth(false);
  Ref<LayoutElement> a = NewElement(-1, 30, -1), b = NewElement(-1, 50, -1);
  UiLayout::RebuildNow(*box);
  // No frame has run yet. The anchored position is that of the pivot: b begins after a's 30 and
  // its middle is 25 further.
  EXPECT_EQ(b->GetRectTransform().AnchoredPosition().x, 30 + 25);
  // A new order among siblings is enough to have the group laid out again by the next frame.
  b->Owner().SetAsFirstSibling();
  EXPECT_EQ(Places(), "0,0 50x100 50,0 30x100 ");
}

}  // namespace
