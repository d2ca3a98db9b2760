/*
 * Moves the focus along the rows of a form and shifts a content container so that the focused row
 * clears the on-screen keyboard. OnStart subscribes to the rows' focus events; a gain starts
 * MoveUp or MoveDown, a loss starts the way back unless another row has the focus by then.
 * m_ViewShiftRoutine holds the one shift that may run, since two would pull the container to
 * different places. Return is handled apart from this in OnLateFrame, which remembers the focused
 * row from one frame to the next.
 */
#include "framework/parents/forms/FormInputNavigation.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "framework/parents/forms/KeyboardUtil.h"
#include "framework/parents/screens/views/View.h"
#include "framework/parents/screens/views/ViewAnimation.h"

using namespace engine;

namespace MirelStore {

static constexpr int kRoomBelow = 140;  // for the main button
static constexpr float kPause = 0.2f;   // before the next row, and between two looks at a row that grows

void FormInputNavigation::Fields(FieldVisitor& f) {
  f("m_ShiftContentContainer", m_ShiftContentContainer);
  f("m_TopPadding", m_TopPadding);
  f("m_TransitionInDuration", m_TransitionInDuration);
  f("m_TransitionOutDuration", m_TransitionOutDuration);
  f("m_FormNavigationItems", m_FormNavigationItems);
  f("m_AdditionalUpAnimation", m_AdditionalUpAnimation);
  f("m_AdditionalDownAnimation", m_AdditionalDownAnimation);
}

void FormInputNavigation::OnStart() {
  m_View = GetAbove<View>(Inactive::kInclude);
  // A filled list is taken as it is, with its own order, alignment and padding; only an empty one
  // is replaced by the rows found below.
  if (m_FormNavigationItems.empty())
    for (const Ref<AbstractFormItem>& row : GetAllBelow<AbstractFormItem>(Inactive::kInclude))
      m_FormNavigationItems.push_back({row, KeyboardOpenAlignment::Bottom, kRoomBelow});
  for (const FormFocusItem& item : m_FormNavigationItems) {
    if (!item.FormInputItem) continue;
    item.FormInputItem->OnFocus.Add(this, &FormInputNavigation::OnFocusGained);
    item.FormInputItem->OnFocusLost.Add(this, &FormInputNavigation::OnFocusLost);
  }
}

void FormInputNavigation::OnDestroy() {
  StopAllRoutines();
  FormFocusGainedAction.Clear();
  FormFocusLostAction.Clear();
}

const FormInputNavigation::FormFocusItem* FormInputNavigation::GetFocusedFormItem() const {
  for (const FormFocusItem& item : m_FormNavigationItems)
    if (item.FormInputItem && item.FormInputItem->IsItemFocused()) return &item;
  return nullptr;
}
// The pointer leads into m_FormNavigationItems, and the routines keep it across their waits, so
// the list must not change once OnStart has filled it.
const FormInputNavigation::FormFocusItem* FormInputNavigation::ItemOf(const AbstractFormItem* row) const {
  for (const FormFocusItem& item : m_FormNavigationItems)
    if (item.FormInputItem == row) return &item;
  return nullptr;
}

// --- The next row

// A field ends its editing by itself when Return is pressed: the row that was typed into until then counts.
void FormInputNavigation::OnLateFrame() {
  bool goesOn = Input::KeyWentDown(Key::kReturn) || Input::KeyWentDown(Key::kKeypadEnter);
  Ref<AbstractFormInput> input = m_TypedInto.As<AbstractFormInput>();
  // The cast yields nothing for a drop-down, so Return does not lead on from there. The row is
  // handed over before m_TypedInto is overwritten below.
  if (goesOn && input && input->NavigateToNextItemOnEnter()) StartRoutine(GoToNextItem(m_TypedInto));
  const FormFocusItem* focused = GetFocusedFormItem();
  m_TypedInto = focused ? focused->FormInputItem : nullptr;
}

// With rows A, B and C, Return in a valid B ends B and activates C after the pause; in an invalid
// B it activates B again; in a valid C it raises FormCompletedAction and activates nothing.
Routine FormInputNavigation::GoToNextItem(Ref<AbstractFormItem> from) {
  const FormFocusItem* item = ItemOf(from.Get());
  if (!item) co_return;
  Ref<AbstractFormItem> next = from;  // what isn't right yet keeps the focus
  if (from->IsItemValid()) {
    from->ForceDeactivateItem();
    if (item == &m_FormNavigationItems.back()) {
      FormCompletedAction();
      co_return;
    }
    // The last row has returned above, so there is an entry after this one. Its row may be empty,
    // and then nothing is activated.
    next = item[1].FormInputItem;
  }
  co_await Seconds(kPause);
  if (next) next->ForceActivateItem();
}

// --- Above the keyboard

void FormInputNavigation::StartShift(Routine shift) {
  StopRoutine(m_ViewShiftRoutine);
  m_ViewShiftRoutine = StartRoutine(std::move(shift));
}

void FormInputNavigation::OnFocusGained(AbstractFormItem& row) {
  // A row that isn't typed into, such as a drop-down, brings the content back down instead.
  StartShift(row.RequiresKeyboardViewShift() ? MoveUp(Ref<AbstractFormItem>(&row)) : MoveDown());
  FormFocusGainedAction();
}

void FormInputNavigation::OnFocusLost(AbstractFormItem&) {
  // Text rows report a loss late. On a change from A to B, B has already started its own shift
  // when A's loss arrives, and moving down now would undo it.
  if (GetFocusedFormItem()) return;
  Owner().IsActive() ? StartShift(MoveDown()) : ForceContentShiftDown();
  FormFocusLostAction();
}

// Puts the content back in one step, without the glide or m_AdditionalDownAnimation, so it also
// serves an inactive owner.
void FormInputNavigation::ForceContentShiftDown() {
  StopRoutine(m_ViewShiftRoutine);
  ContentShiftAction(false);
  if (m_ShiftContentContainer) m_ShiftContentContainer->SetAnchoredPosition({0, 0});
}

// With a canvas of 800, a keyboard of 300, a top padding of 20 and Bottom with 140, the offset is
// 500 - 20 - 140 = 340. A field 600 below the container's top then asks for a shift of 260, one
// 300 below it for none.
Vector2 FormInputNavigation::TargetFor(const FormFocusItem& item, float keyboardHeight) {
  // A cast to a reference throws for any other kind of row, so only rows around a text field may
  // get here.
  const AbstractFormInput& row = dynamic_cast<const AbstractFormInput&>(*item.FormInputItem);
  const SceneObject& canvas = m_View->Canvas()->Owner();
  float free = m_View->Canvas()->GetRectTransform().Height() - keyboardHeight;
  float top = m_ShiftContentContainer->WorldCorners()[1].y;
  // Measured from the container's own top, so for a row inside it a shift already made does not
  // change the result. The division turns world units into canvas units.
  float below = (top - row.InputField()->Owner().Position().y) / canvas.LocalScale().x;
  float offset = 0;
  switch (item.Alignment) {
    case KeyboardOpenAlignment::Bottom:
      offset = free - m_TopPadding - item.Padding;
      break;
    case KeyboardOpenAlignment::Center:
      offset = m_TopPadding + (m_TopPadding + free) * 0.5f + item.Padding;
      break;
    case KeyboardOpenAlignment::Top: {
      offset = m_TopPadding + row.GetInputHeight() + item.Padding;
      Ref<Text> text = row.InputField()->TextComponent();
      int lines = text ? static_cast<int>(text->GetLayout()->Lines().size()) : 1;
      // Adds half a line: a field 120 high with 4 lines gives 15. The test also keeps a count of
      // zero out of the division.
      if (lines >= 3) offset += row.InputField()->GetRectTransform().Height() / lines * 0.5f;
      break;
    }
  }
  // What is above the keyboard already stays where it is.
  return {m_ShiftContentContainer->AnchoredPosition().x, std::max(below - offset, 0.0f)};
}

Routine FormInputNavigation::MoveUp(Ref<AbstractFormItem> row) {
  const FormFocusItem* item = ItemOf(row.Get());
  if (!item || !m_View || !m_View->Canvas() || !m_ShiftContentContainer) co_return;
  float scale = m_View->Canvas()->ScaleFactor();
  auto keyboardHeight = [scale] { return KeyboardUtil::GetVirtualKeyboardRect(scale).height; };
  while (keyboardHeight() <= 0) co_await NextFrame();
  // Listeners hear of the move only once the keyboard has a height. Until then the routine waits
  // frame by frame, and a new shift stops it.
  ContentShiftAction(true);
  do {
    // Cleared before the place is measured, so that text typed during the glide asks for another
    // round.
    row->RequestKeyboardShiftReposition = false;
    if (m_AdditionalUpAnimation) {
      m_AdditionalUpAnimation->SetDuration(m_TransitionInDuration);
      m_AdditionalUpAnimation->RunAnimation();
    }
    co_await Glide(TargetFor(*item, keyboardHeight()), m_TransitionInDuration);
    while (row && !row->RequestKeyboardShiftReposition) co_await Seconds(kPause);
  } while (row);
}

Routine FormInputNavigation::MoveDown() {
  ContentShiftAction(false);
  if (m_AdditionalDownAnimation) {
    m_AdditionalDownAnimation->SetDuration(m_TransitionOutDuration);
    m_AdditionalDownAnimation->RunAnimation();
  }
  co_await Glide({0, 0}, m_TransitionOutDuration);
}

// Each frame covers a share of what is still left, not of the whole way, so the move slows towards
// its end. For 0.25 seconds in steps of 0.05 the shares are 0, 0.2, 0.4 and so on, leaving 100, 80
// and 48 percent. A duration of zero or less jumps there at once.
Routine FormInputNavigation::Glide(Vector2 target, float seconds) {
  for (float elapsed = 0; m_ShiftContentContainer; elapsed += Time::SmoothDeltaTime()) {
    float share = seconds > 0 ? Clamp01(elapsed / seconds) : 1;
    Vector2 place = m_ShiftContentContainer->AnchoredPosition();
    m_ShiftContentContainer->SetAnchoredPosition(place + (target - place) * share);
    if (share >= 1) co_return;
    co_await NextFrame();
  }
}

}  // namespace MirelStore
