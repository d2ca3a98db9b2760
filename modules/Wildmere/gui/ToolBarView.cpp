/*
 * Scales the bars to the screen and lets their buttons come and go one after another. The derived
 * views fill the list of buttons before the shared OnCreate runs, and Show and Hide walk that list
 * with curves from GuiController. The tree bar also folds its buttons together by routines that
 * turn them a little in each frame. The food boxes belong to a view of their own, which the bar on
 * the ground borrows them from.
 */
#include "modules/Wildmere/gui/ToolBarView.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/gui/ButtonView.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/tools/CameraTool.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

void ToolBarView::Fields(FieldVisitor& f) {
  GuiElement::Fields(f);
  f("BottomBar", BottomBar);
}

// Ten of its units are as wide as the screen.
void ToolBarView::OnCreate() {
  const Camera& cam = *GuiController::Instance()->GuiCamera;
  // With a size of 5 and an aspect of 1.6 the screen is 16 units wide, and the scale becomes 16 *
  // 0.6 / 6 = 1.6.
  Owner().SetLocalScale(2 * cam.orthographicSize * cam.Aspect() * 0.6f / 6);
  GuiElement::OnCreate();
}

// The strips stay at the edge of the screen.
void ToolBarView::LateStart() {
  GuiElement::LateStart();
  if (BottomBar) BottomBar->Owner().Translate(appliedInsetOffset);
}

void ToolBarView::Show(bool reversed) {
  const GuiController& gui = *GuiController::Instance();
  if (BottomBar) BottomBar->Show();
  GuiElement::Show();
  const auto count = static_cast<float>(buttons.size());
  for (size_t i = 0; i < buttons.size(); ++i) {
    // The place in the list sets the order: five buttons give the curve 0, 0.2, 0.4, 0.6 and 0.8,
    // or 1 down to 0.2 when reversed. An empty list never gets to the division.
    const float share = static_cast<float>(i) / count;
    buttons[i]->Enable();
    if (const Ref<ButtonView> view = buttons[i]->GetBelow<ButtonView>())
      view->Show(gui.buttonIntroDuration + gui.buttonsAppearanceDuration * count *
                                               gui.buttonsAppearanceCurve(reversed ? 1 - share : share));
  }
}

void ToolBarView::Hide() {
  const GuiController& gui = *GuiController::Instance();
  if (BottomBar) BottomBar->Hide();
  GuiElement::Hide();
  const auto count = static_cast<float>(buttons.size());
  for (size_t i = 0; i < buttons.size(); ++i) {
    // The curve is read backwards here: of five buttons the first gets 1 and the last 0.2.
    const float share = static_cast<float>(i) / count;
    buttons[i]->Disable();
    if (const Ref<ButtonView> view = buttons[i]->GetBelow<ButtonView>())
      view->Hide(gui.buttonOutroDuration +
                 gui.buttonsDisappearanceDuration * count * gui.buttonsDisappearanceCurve(1 - share));
  }
}

// --- Above the land

void OverViewToolBarView::Fields(FieldVisitor& f) {
  ToolBarView::Fields(f);
  f("ZoomToolButton", ZoomToolButton), f("RaiseToolButton", RaiseToolButton),
      f("DigToolButton", DigToolButton), f("TreeToolButton", TreeToolButton),
      f("RemoveTreeToolButton", RemoveTreeToolButton);
}
void OverViewToolBarView::OnCreate() {
  buttons = {ZoomToolButton, RaiseToolButton, DigToolButton, TreeToolButton, RemoveTreeToolButton};
  ToolBarView::OnCreate();
}

// --- Species

void TreeBarView::Fields(FieldVisitor& f) {
  ToolBarView::Fields(f);
  f("SpruceButton", SpruceButton), f("BirchButton", BirchButton), f("PineButton", PineButton),
      f("AspenButton", AspenButton), f("OakButton", OakButton);
}
void TreeBarView::OnCreate() {
  buttons = {SpruceButton, BirchButton, PineButton, AspenButton, OakButton};
  ToolBarView::OnCreate();
}
void TreeBarView::LateStart() {
  ToolBarView::LateStart();
  // The bar starts unfolded in the scene; a turn of no duration folds it at once, which fits the
  // Outro that state_ begins with.
  Rotate(HIDE, 0);
}

void TreeBarView::Show(bool reversed) {
  ToolBarView::Show(reversed);
  // Turning again while it is open would add another 90 degrees to the angles.
  if (state_ != State::Outro) return;
  state_ = State::Intro;
  Rotate(SHOW, 0.75f);
}
void TreeBarView::Hide() {
  ToolBarView::Hide();
  // A second Hide must not fold it further, so the turn is made only when leaving another state.
  if (state_ != State::Outro) Rotate(HIDE, 0.5f);
  state_ = State::Outro;
}

void TreeBarView::Rotate(float sign, float rotatingTime) {
  // SHOW and HIDE differ only in sign, so each turn of 90 degrees is undone by its counterpart.
  // Birch and pine go one way, aspen and oak the other.
  auto fold = [&](const Ref<TreeButton>& button, float angle, float seconds, bool hidesIcon) {
    StartRoutine(Turn(&button->Owner(), button->pivot, {0, 1, 0}, angle, seconds,
                      hidesIcon && sign == SHOW ? button->SelectedTarget : nullptr));
  };
  fold(SpruceButton, 0, 0, false);
  fold(BirchButton, sign * 90, rotatingTime, false);
  fold(PineButton, sign * 90, rotatingTime, true);
  fold(AspenButton, sign * -90, rotatingTime, false);
  fold(OakButton, sign * -90, rotatingTime, true);
  // The whole bar tilts in three quarters of the time: 0.375 seconds when the buttons take 0.5.
  StartRoutine(Turn(&Owner(), {0, -2, 0}, {1, 0, 0}, sign * 90, 0.75f * rotatingTime, nullptr));
}

// Turns add up: whatever was begun, the bar ends as the last one left it.
Routine TreeBarView::Turn(Ref<SceneObject> object, Vector3 pivot, Vector3 axis, float angle, float duration,
                          Ref<SceneObject> icon) {
  constexpr float kIconAppears = 0.6f;
  auto show = [&icon](bool visible) {
    if (!icon) return;
    for (const Ref<Renderer>& part : icon->GetAllBelow<Renderer>()) part->SetEnabled(visible);
  };
  show(false);
  float last = 0;
  for (float step = 0; step < 1;) {
    // Without a duration the whole angle is covered in the first pass, and nothing is divided by
    // zero.
    step = duration > 0 ? step + Time::DeltaTime() / duration : 1;
    const float way = SmoothStep(0, 1, Clamp01(step));
    // Only the part gained since the last frame is turned, so turns that overlap don't overwrite
    // each other, and the parts sum up to the full angle at any frame rate. Pivot and axis are
    // converted anew each time, as the bar around the button may be turning too.
    object->RotateAround(object->TransformPoint(pivot), object->TransformDirection(axis),
                         angle * (way - last));
    last = way;
    // For a turn of 0.75 seconds this comes after 0.45. Dropping the reference makes it happen
    // once.
    if (icon && step > kIconAppears) {
      show(true);
      icon = nullptr;
    }
    co_await NextFrame();
  }
  // A Hide begun in the meantime has set Outro, which must stay.
  if (state_ == State::Intro) state_ = State::Idle;
}

// --- On the ground

void FoodBarView::Fields(FieldVisitor& f) {
  GuiElement::Fields(f);
  f("RedBerryToolButton", RedBerryToolButton), f("BlueBerryToolButton", BlueBerryToolButton),
      f("MushroomToolButton", MushroomToolButton), f("AcornToolButton", AcornToolButton),
      f("FishToolButton", FishToolButton);
}
void FoodBarView::Show() {
  GuiElement::Show();
  for (const Ref<FoodButton>& box : Boxes()) box->Enable();
}
// The boxes make room for the camera's frame.
void FoodBarView::OnFrame() {
  constexpr float kLow = 0.35f;
  GuiElement::OnFrame();
  const bool takesPhoto = dynamic_cast<CameraTool*>(ToolController::Instance()->CurrentTool().Get());
  // At 4 per second the way down or up takes a quarter of a second.
  low_ = MoveTowards(low_, takesPhoto ? 1 : 0, 4 * Time::DeltaTime());
  // The offset is taken from the current position in every frame. It doesn't pile up only as long
  // as GuiElement::OnFrame has placed the element anew before. At a scale of 1.6 the full offset
  // is 0.35 * 1.6 = 0.56.
  Owner().SetPosition(Owner().Position() -
                      Vector3(0, kLow * SmoothStep(0, 1, low_) * Owner().LossyScale().y, 0));
}
void FoodBarView::Hide() {
  GuiElement::Hide();
  for (const Ref<FoodButton>& box : Boxes()) box->Disable();
}

void ZoomInToolBarView::Fields(FieldVisitor& f) {
  ToolBarView::Fields(f);
  f("FoodBarView", FoodBarView);
}
void ZoomInToolBarView::OnCreate() {
  // The order in which they appear, which is not that of Boxes(). The references in FoodBarView
  // have to be filled by now.
  buttons = {FoodBarView->BlueBerryToolButton, FoodBarView->RedBerryToolButton, FoodBarView->AcornToolButton,
             FoodBarView->MushroomToolButton, FoodBarView->FishToolButton};
  ToolBarView::OnCreate();
}

}  // namespace Wildmere
