// The row of icons under a finger. The screen shows 13.33 x 10 units.
#include "app/menu/controls/WrappedScroller.h"
#include "engine/render/Renderer.h"
#include "tests/engine/scene/SetField.h"
#include "tests/framework/play/TouchTest.h"

using namespace engine;
using namespace VornaletBundle;
using MirelTouch::TouchArea;
using MirelTouch::TouchAreaObserver;

namespace {

// Drives the scroller with made-up touches and reads where its icons end up. SetUp builds the
// camera, the drag area and an item prefab, and Fill then hands over the icons, which has to
// happen before a test asks for places. Finger sends one touch event and steps once; Step runs a
// frame and then updates the scroller by hand. Positions are in world units with 0 in the middle
// of the screen, and Pixel turns them into touch coordinates.
struct ScrollerTest : TouchTest {
  void SetUp() override {
    TouchTest::SetUp();
    camera->orthographicSize = 5;
    camera->Owner().SetPosition({0, 0, -10});
    scroller = SceneObject::Create("scroller")->Add<WrappedScroller>();
    dragArea = SceneObject::Create("drag area", &scroller->Owner())->Add<TouchArea>();
    dragArea->Camera = camera;
    dragArea->Extents = {7, 2};
    Ref<TouchAreaObserver> observer = dragArea->Owner().Add<TouchAreaObserver>();
    SetField(*scroller, "m_DragTouchAreaObserver", observer);
    SetField(*scroller, "m_TetherStrength", 100.0f);
    SetField(*scroller, "m_TetherDamping", 0.2f);
    SetField(*scroller, "m_ItemPrefab", Item());
    // The scroller was enabled as soon as it was added to an active object, when it had no
    // observer yet. Going off and on makes it start again with its fields filled.
    scroller->OnDisable();
    scroller->OnEnable();  // with the observer
  }

  // With a tap area that lets touches through to the drag area.
  Ref<SceneObject> Item() {
    Ref<SceneObject> item = SceneObject::Create("item");
    // Inactive while it is put together, so its components don't start before their fields are
    // set.
    item->SetActive(false);
    Ref<IPositionable> positionable = item->Add<Positionable>();
    Ref<IScaleable> scaleable = item->Add<Scaleable>();
    Ref<TouchArea> area = item->Add<TouchArea>();
    area->Camera = camera;
    area->Extents = {0.85f, 0.85f};
    // Above the drag area, so an icon gets the touch first; as it lets touches through, a drag can
    // still begin on an icon.
    area->SetPriority(1);
    area->SetPassTouchesThrough(true);
    Ref<TouchAreaObserver> observer = item->Add<TouchAreaObserver>();
    Ref<ScrollerItem> self = item->Add<ScrollerItem>();
    SetField(*self, "m_Positionable", positionable);
    SetField(*self, "m_Scaleable", scaleable);
    SetField(*self, "m_TouchArea", area);
    SetField(*self, "m_TouchAreaObserver", observer);
    return item;
  }
  void Fill(int count, WrappingState state) {
    // Set before SetItems, which lays the row out by it.
    SetField(*scroller, "m_PreferredWrappingState", state);
    for (int i = 0; i < count; ++i) {
      icons.push_back(SceneObject::Create("icon " + std::to_string(i)));
      icons.back()->Add<MeshRenderer>()->SetSharedMesh(Mesh::Quad(1.7f, 1.7f));
    }
    scroller->SetItems(icons);
    Step(1);
  }
  void Step(int count) {
    for (int i = 0; i < count; ++i) {
      Frames(1);
      scroller->UpdateWrappedScroller();
    }
  }
  // The camera shows 10 units on 600 pixels, so a unit is 60 pixels: x = 3 gives 580.
  static Vector2 Pixel(float x) { return {400 + 60 * x, 300}; }
  void Finger(TouchPhase phase, float x) {
    InputEvents::Touch(0, phase, Pixel(x));
    Step(1);
  }
  // What is seen: icon and place.
  std::vector<std::pair<const SceneObject*, float>> Seen() const {
    std::vector<std::pair<const SceneObject*, float>> seen;
    // A copy is listed under the icon it was made from, so one icon can appear here more than
    // once.
    for (const ScrollerItem* item : scroller->VisibleItems())
      seen.emplace_back(item->OriginalContent(), item->Owner().Position().x);
    return seen;
  }
  float PlaceOf(int icon) const {
    // The icon has to be on the screen, as the answer of OnScreen is used unchecked.
    return scroller->OnScreen(icons[static_cast<size_t>(icon)].Get())->Owner().Position().x;
  }

  Ref<WrappedScroller> scroller;
  Ref<TouchArea> dragArea;
  std::vector<Ref<SceneObject>> icons;
};

TEST_F(ScrollerTest, AShortRowStandsInTheMiddle) {
  Fill(3, WrappingState::Looping);
  // Three icons at 1.8 units each take 5.4 of the 13.33, so there is nothing to loop, whatever was
  // preferred. The drag that follows must leave them in place.
  EXPECT_EQ(scroller->CurrentWrappingState(), WrappingState::Disabled);
  Finger(TouchPhase::kBegan, 0);
  Finger(TouchPhase::kMoved, 3);
  Finger(TouchPhase::kEnded, 3);
  EXPECT_NEAR(PlaceOf(1), 0, 0.001f);
  EXPECT_NEAR(PlaceOf(2), 1.8f, 0.001f);
}

TEST_F(ScrollerTest, ALongRowGoesRoundWithoutAJump) {
  Fill(13, WrappingState::Looping);  // 23.4 units
  for (float way : {10.0f, -10.0f})
    for (int drag = 0; drag < 6; ++drag) {
      Finger(TouchPhase::kBegan, -way / 2);
      for (int i = 0; i <= 80; ++i) {
        auto before = Seen();
        // Ten units in 40 moves, a quarter of a unit a frame; from then on the finger rests until
        // frame 80.
        Finger(TouchPhase::kMoved, -way / 2 + way * static_cast<float>(std::min(i, 40)) / 40);
        auto after = Seen();
        // 13.33 / 1.8 is a little over 7, so fewer icons would mean a gap in the row.
        ASSERT_GE(after.size(), 7u);
        for (const auto& [icon, place] : after) {
          if (std::fabs(place) > 6) continue;  // may just have come in
          float nearest = 100;
          // An icon may be seen twice, as itself and as a copy, so the nearest earlier place
          // counts. One that wasn't there before keeps the 100 and fails the check.
          for (const auto& [old, oldPlace] : before)
            if (old == icon) nearest = std::min(nearest, std::fabs(place - oldPlace));
          // Twice the step of the finger, and well below the 1.8 between neighbours, so a row that
          // slips by one icon is noticed.
          ASSERT_LT(nearest, 0.5f) << icon->Name() << " in frame " << i;
        }
      }
      // The finger rests: what was under it is there again.
      Finger(TouchPhase::kEnded, way / 2);
    }
}

TEST_F(ScrollerTest, WhatWasGrabbedStaysUnderTheFinger) {
  Fill(13, WrappingState::Looping);
  float grabbed = PlaceOf(4);
  Finger(TouchPhase::kBegan, grabbed);
  EXPECT_TRUE(scroller->IsGrabbed());
  for (int i = 1; i <= 20; ++i) Finger(TouchPhase::kMoved, grabbed + 0.1f * static_cast<float>(i));
  // The row follows the finger on a spring and needs some frames to catch up.
  Step(40);
  EXPECT_NEAR(PlaceOf(4), grabbed + 2, 0.01f);
  // Its area is switched off: nobody hears of the end, and the row is free all the same.
  dragArea->SetEnabled(false);
  Finger(TouchPhase::kEnded, grabbed + 2);
  Step(3);
  EXPECT_FALSE(scroller->IsGrabbed());
}

TEST_F(ScrollerTest, AStraightRowSpringsBackToItsEnds) {
  Fill(13, WrappingState::NonLooping);
  float first = PlaceOf(0);
  // The left edge of the screen plus half the width of an icon.
  EXPECT_NEAR(first, -6.667f + 0.85f, 0.01f);
  Finger(TouchPhase::kBegan, -5);
  // The finger is at 5 after 50 moves and stays there. It has gone 10 units, but the row gives way
  // by only about one.
  for (int i = 0; i < 60; ++i) Finger(TouchPhase::kMoved, std::min(-5 + 0.2f * static_cast<float>(i), 5.0f));
  EXPECT_GT(PlaceOf(0), first + 0.7f);
  EXPECT_LT(PlaceOf(0), first + 1.2f) << "about the buffer";
  Finger(TouchPhase::kEnded, 5);
  Step(90);
  EXPECT_NEAR(PlaceOf(0), first, 0.02f);
}

TEST_F(ScrollerTest, ATapOnACopySelectsTheOriginal) {
  Fill(13, WrappingState::Looping);
  SetField(*scroller, "m_SelectedItemScale", 1.2f);
  const SceneObject* tapped = nullptr;
  scroller->WasTapped.Add([&](SceneObject* content) { tapped = content; });
  // Makes sure that the tap below really lands on a copy; otherwise the test would prove nothing
  // about originals.
  ASSERT_NE(scroller->OnScreen(icons[3].Get())->Content(), icons[3].Get()) << "a copy is on the screen";
  float place = PlaceOf(3);
  Finger(TouchPhase::kBegan, place);
  Finger(TouchPhase::kEnded, place);
  EXPECT_EQ(tapped, icons[3].Get());
  // Time for the selected icon to grow from 1.7 to 2.04 units.
  Step(120);
  EXPECT_NEAR(scroller->OnScreen(icons[3].Get())->CurrentSize().x, 1.7f * 1.2f, 0.01f);
}

TEST_F(ScrollerTest, ScrollsToAnIconAndTellsWhenItIsThere) {
  Fill(13, WrappingState::Looping);
  SetField(*scroller, "m_ScrollingAnimationSpeedMultiplier", 3.0f);
  int told = 0;
  scroller->SetScrollAnimationDelayTime(0.5f);
  float before = PlaceOf(6);
  scroller->PlayScrollingAnimation(icons[6].Get(), [&] { ++told; });
  // At 60 frames a second this is 0.48 s, just short of the delay, so the row must not have moved
  // at all.
  Step(29);
  EXPECT_EQ(PlaceOf(6), before);
  Step(600);
  // The 600 frames go far beyond the arrival, so a callback that came again would be counted.
  EXPECT_EQ(told, 1);
  EXPECT_LT(std::fabs(PlaceOf(6)), std::fabs(before));
}

TEST_F(ScrollerTest, ARowThatWasHiddenBeforeItScrolledCanBeDragged) {
  Fill(13, WrappingState::Looping);
  scroller->SetScrollAnimationDelayTime(0.5f);
  scroller->PlayScrollingAnimation(icons[6].Get(), {});
  // One step into the delay, so the row is hidden while its scrolling is still to come.
  Step(1);
  scroller->Owner().SetActive(false);
  scroller->Owner().SetActive(true);
  icons.clear();
  Fill(13, WrappingState::Looping);
  float before = PlaceOf(4);
  Finger(TouchPhase::kBegan, 0);
  Finger(TouchPhase::kMoved, -2);
  Step(30);
  // The row follows the finger by its full 2 units, so the scrolling that was cut off no longer
  // holds it.
  EXPECT_NEAR(PlaceOf(4), before - 2, 0.1f);
}

TEST_F(ScrollerTest, SpringsOvershootAndSettle) {
  Ref<Positionable> dot = SceneObject::Create("dot")->Add<Positionable>();
  dot->SetTargetLocalPosition({1, 0});
  Frames(1);
  dot->UpdatePosition();
  EXPECT_NEAR(dot->LocalPosition().x, 0.14f, 1e-5f);
  Ref<Scaleable> ball = SceneObject::Create("ball")->Add<Scaleable>();
  ball->Bounce(0.125f);
  // The extremes on the way: the ball has to shrink below 0.85 and also swing past its normal size
  // before it comes to rest, which an even return to 1 would not do.
  float least = 1, most = 1;
  for (int i = 0; i < 120; ++i) {
    Frames(1);
    dot->UpdatePosition();
    ball->UpdateScale();
    least = std::min(least, ball->LocalScale().x);
    most = std::max(most, ball->LocalScale().x);
  }
  EXPECT_LT(least, 0.85f);
  EXPECT_GT(most, 1.01f);
  EXPECT_NEAR(ball->LocalScale().x, 1, 1e-3f);
  EXPECT_NEAR(dot->LocalPosition().x, 1, 1e-3f);
}

}  // namespace
