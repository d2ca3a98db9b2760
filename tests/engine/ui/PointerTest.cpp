// What fingers do to canvases.
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

// What listeners and buttons heard, in order. Said takes it and empties it, so each check sees
// just what came since the last.
std::string said;

struct Listener : UiComponent,
                  IPointerDownHandler,
                  IPointerUpHandler,
                  IPointerClickHandler,
                  IPointerEnterHandler,
                  IPointerExitHandler {
  void Say(const char* what) { said += OwnerName() + "." + what + " "; }
  void OnPointerDown(PointerEvent&) override { Say("down"); }
  void OnPointerUp(PointerEvent&) override { Say("up"); }
  void OnPointerClick(PointerEvent&) override { Say("click"); }
  void OnPointerEnter(PointerEvent&) override { Say("enter"); }
  void OnPointerExit(PointerEvent&) override { Say("exit"); }
};

struct Dragger : UiComponent,
                 IInitializePotentialDragHandler,
                 IBeginDragHandler,
                 IDragHandler,
                 IEndDragHandler,
                 IDropHandler {
  void Say(const char* what) { said += OwnerName() + "." + what + " "; }
  void OnInitializePotentialDrag(PointerEvent&) override { Say("potential"); }
  void OnBeginDrag(PointerEvent&) override { Say("begin"); }
  void OnDrag(PointerEvent&) override { Say("drag"); }
  void OnEndDrag(PointerEvent&) override { Say("end"); }
  void OnDrop(PointerEvent&) override { Say("drop"); }
};

// Covers everything while a finger is down.
struct Blocker : Raycaster {
  // Without a held finger it reports nothing. With one, it gives its own object, and its huge sort
  // order puts that above the canvas.
  void Raycast(const PointerEvent& event, std::vector<RaycastResult>& results) override {
    if (!event.held) return;
    RaycastResult& result = results.emplace_back();
    result.object = &Owner();
    result.raycaster = this;
  }
  Camera* EventCamera() const override { return nullptr; }
  int SortOrderPriority() const override { return 10000000; }
};

class PointerTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    said.clear();
  }
  static std::string Said() { return std::exchange(said, {}); }
  Ref<Button> NewButton(const std::string& name, Rect place) {
    auto button = NewImage(name, place)->Owner().Add<Button>();
    // The name is copied into the action, which may run after the caller's string is gone.
    button->OnClick.Add(Action([name] { said += name + " "; }));
    return button;
  }
};

TEST_F(PointerTest, TheTopmostObjectFeelsTheFingerAndThoseAboveItHearOfIt) {
  auto panel = NewImage("panel", {0, 0, 400, 400});
  panel->Owner().Add<Listener>();
  NewImage("picture", {10, 10, 100, 100}, {1, 1, 1, 1}, &panel->Owner());  // has no handler of its own
  // Clear to the eye, yet it takes the finger. It's a sibling of the panel, not its child, so the
  // panel hears nothing of the tap at (250, 250).
  NewImage("cover", {200, 200, 100, 100}, {1, 1, 1, 0})->Owner().Add<Listener>();
  Tap({50, 50});
  EXPECT_EQ(Said(), "panel.enter panel.down panel.up panel.click panel.exit ");
  Tap({250, 250});
  EXPECT_EQ(Said(), "cover.enter cover.down cover.up cover.click cover.exit ");
  Press({50, 50});
  // Outside the panel: it hears the exit at once and still gets the up, as it was pressed, but no
  // click.
  Move({60, 450});
  Lift({60, 450});
  EXPECT_EQ(Said(), "panel.enter panel.down panel.exit panel.up ");
}

TEST_F(PointerTest, ADragIsNoClick) {
  auto list = NewImage("list", {0, 0, 400, 400});
  list->Owner().Add<Dragger>();
  NewImage("row", {0, 0, 400, 100}, {1, 1, 1, 1}, &list->Owner())->Owner().Add<Listener>();
  NewImage("target", {500, 0, 100, 100})->Owner().Add<Dragger>();
  Press({50, 50});
  // 5 is too little for a drag, so the row is clicked; the 20 further down are enough. The list
  // hears of a potential drag at each press because the row has no handler for it.
  Move({55, 50});
  Lift({55, 50});
  EXPECT_EQ(Said(), "row.enter row.down list.potential row.up row.click row.exit ");
  Press({50, 50});
  Move({70, 50});
  Move({550, 50});
  Lift({550, 50});
  // As the drag begins the row is let go without a click. The object below the finger gets the
  // drop before the list hears of the end.
  EXPECT_EQ(Said(),
            "row.enter row.down list.potential list.begin row.up list.drag row.exit list.drag target.drop "
            "list.end ");
}

TEST_F(PointerTest, AButtonThatMovesBelowAStillFingerIsClicked) {
  auto button = NewButton("a", {0, 0, 100, 100});
  Press({5, 50});
  // It shrinks about its middle to 25 to 75, which leaves out the finger at 5. That finger moves
  // by just 1, so the click still counts; the next one ends 200 away, and it doesn't.
  button->Owner().SetLocalScale(0.5f);  // squashed: the finger lies beside it
  Frames(1);
  Lift({6, 50});
  EXPECT_EQ(Said(), "a ");
  Press({50, 50});
  Lift({50, 250});  // thought better of it
  EXPECT_EQ(Said(), "");
}

TEST_F(PointerTest, SeveralFingersWorkAtOnce) {
  NewButton("a", {0, 0, 100, 100});
  NewButton("b", {200, 0, 100, 100});
  Press({50, 50}, 0);
  Press({250, 50}, 1);
  Lift({250, 50}, 1);
  Lift({50, 50}, 0);
  EXPECT_EQ(Said(), "b a ");
  Press({50, 50});
  // A cancelled touch ends the press but is no click.
  Touch(TouchPhase::kCancelled, {50, 50});
  EXPECT_EQ(Said(), "");
}

TEST_F(PointerTest, WhatAFingerHoldsIsForgottenWhenAnotherLeadsAway) {
  NewButton("held", {0, 0, 100, 100});
  auto leave = NewButton("leave", {200, 0, 100, 100});
  // Runs during the click of finger 1 and lets go of finger 0 too, so lifting that later clicks
  // nothing. The tap at the end shows that the button itself still works.
  leave->OnClick.Add([this] { events->LiftAll(); });
  Press({50, 50}, 0);
  Press({250, 50}, 1);
  Lift({250, 50}, 1);
  Lift({50, 50}, 0);
  EXPECT_EQ(Said(), "leave ");
  Tap({50, 50});
  EXPECT_EQ(Said(), "held ");
}

TEST_F(PointerTest, AButtonStaysSelectedUntilAPressLandsElsewhere) {
  auto a = NewButton("a", {0, 0, 100, 100}), b = NewButton("b", {200, 0, 100, 100});
  Tap({50, 50});
  EXPECT_TRUE(events->SelectedObject() == &a->Owner());
  Tap({700, 500});
  EXPECT_FALSE(events->SelectedObject());
  Tap({250, 50});
  // The selection is dropped at once, without a frame between.
  b->Owner().SetActive(false);
  EXPECT_FALSE(events->SelectedObject());
}

TEST_F(PointerTest, WhatMayNotBeTouchedIsNot) {
  auto button = NewButton("button", {0, 0, 100, 100});
  auto group = canvas->Owner().Add<CanvasGroup>();
  struct {
    const char* what;
    std::function<void(bool)> forbid;
  } cases[] = {
      {"its own switch", [&](bool on) { button->SetInteractable(!on); }},
      {"a group that isn't interactable", [&](bool on) { group->SetInteractable(!on); }},
      {"a group that lets fingers through", [&](bool on) { group->SetBlocksRaycasts(!on); }},
      {"the graphic is no target", [&](bool on) { button->TargetGraphic()->SetRaycastTarget(!on); }},
      {"the event system is off", [&](bool on) { events->SetEnabled(!on); }},
      {"the canvas has no raycaster", [&](bool on) { canvas->Get<CanvasRaycaster>()->SetEnabled(!on); }},
      {"a raycaster of a higher order",
       [&](bool on) {
         if (on)
           SceneObject::Create("blocker")->Add<Blocker>();
         else
           DestroyNow(World::Find("blocker"));
       }},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    // Each case must undo itself: the second tap proves that it did, and that the next case starts
    // from a working button.
    c.forbid(true);
    Tap({50, 50});
    EXPECT_EQ(Said(), "");
    c.forbid(false);
    Tap({50, 50});
    EXPECT_EQ(Said(), "button ");
  }
}

TEST_F(PointerTest, MasksHideFromFingersToo) {
  auto window = NewImage("window", {0, 0, 100, 100});
  window->Owner().Add<RectMask>();
  // Reaches from 50 to 250, so (150, 80) lies on it but outside the window, which ends at 100.
  auto inside = NewImage("inside", {50, 50, 200, 200}, {1, 1, 1, 1}, &window->Owner());
  inside->Owner().Add<Listener>();
  Tap({80, 80});
  EXPECT_NE(Said(), "");
  Tap({150, 80});
  EXPECT_EQ(Said(), "");
}

TEST_F(PointerTest, APressedButtonThatIsSwitchedOffForgetsIt) {
  auto button = NewButton("button", {0, 0, 100, 100});
  Press({50, 50});
  EXPECT_TRUE(button->IsPressed());
  // Time for the tint of a pressed button to fade in. Switching it off then has to undo press and
  // tint at once, since no frame runs before the checks.
  Frames(30);
  EXPECT_LT(button->TargetGraphic()->RendererColor().r, 0.9f);
  button->Owner().SetActive(false);
  button->Owner().SetActive(true);
  EXPECT_FALSE(button->IsPressed());
  EXPECT_EQ(button->TargetGraphic()->RendererColor(), Color::White());
}

TEST_F(PointerTest, ContentConnectsEventsByName) {
  auto a = NewButton("a", {0, 0, 100, 100}), b = NewButton("b", {200, 0, 100, 100});
  AuthoredCall press, hide, broken;
  press.m_Target = b.Get();
  press.m_Operation = "Press";
  hide.m_Target = &b->Owner();
  hide.m_Operation = "SetActive";
  // The number itself is left as it comes and switches b off, so this call has to follow the
  // press.
  hide.m_Argument = AuthoredArgument::kNumber;
  broken.m_Target = b.Get();
  broken.m_Operation = "Sing";
  // Authored calls run before the action added in code, hence "b a". The unknown operation is
  // logged and doesn't stop that action. Clear removes what code added but leaves these calls, so
  // the later tap says just "b".
  a->OnClick.Calls() = {press, hide, broken};
  Tap({50, 50});
  EXPECT_EQ(Said(), "b a ");
  EXPECT_FALSE(b->Owner().IsActive());
  EXPECT_EQ(Logged(), "An event calls \"Sing\", which b doesn't have.\n");
  a->OnClick.Clear();
  b->Owner().SetActive(true);
  Tap({50, 50});
  EXPECT_EQ(Said(), "b ");
}

}  // namespace
