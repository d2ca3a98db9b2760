/*
 * Moves, recolours or swaps small parts of a screen in answer to focus, drags and switches. The
 * header slides between two places as its form gains and loses focus. The drag handler settles at
 * the start of a drag whether to hand it on, and the later steps follow that choice. The toggle
 * parts bring their look in line with the state they are told.
 */
#include "framework/parents/spare/SmallWidgets.h"

#include <cmath>

#include "engine/ui/RectTransform.h"
#include "framework/parents/forms/FormInputNavigation.h"
#include "framework/parents/screens/widgets/StoreEaseUtils.h"

using namespace engine;

namespace MirelStore {

void CollapsibleHeader::Fields(FieldVisitor& f) {
  f("m_FormNavigation", m_FormNavigation);
  f("m_AnimationDurationSeconds", m_AnimationDurationSeconds);
}

void CollapsibleHeader::OnStart() {
  // Taken before any slide, since both ends of the movement are worked out from it.
  m_InitialPosition = RectTransform::OfOrAdd(Owner()).AnchoredPosition();
  if (!m_FormNavigation) return;
  m_FormNavigation->FormFocusGainedAction.Add(this, &CollapsibleHeader::CollapseHeader);
  m_FormNavigation->FormFocusLostAction.Add(this, &CollapsibleHeader::ExpandHeader);
}

void CollapsibleHeader::SlideTo(Vector2 place) {
  // A slide still under way is stopped first, or two routines would pull the header to different
  // places.
  StopAnimation();
  Ref<RectTransform> rectangle(&RectTransform::OfOrAdd(Owner()));
  m_Animation = StartRoutine(
      StoreEaseUtils::LinearAnchorTransitionRoutine(rectangle, place, m_AnimationDurationSeconds));
}

void CollapsibleHeader::CollapseHeader() {
  // Moves up by the size, not from the current place: with a size delta of 120 the target y is
  // 120, even halfway through a slide.
  SlideTo({m_InitialPosition.x, RectTransform::OfOrAdd(Owner()).SizeDelta().y});
}

void CollapsibleHeader::ExpandHeader() { SlideTo(m_InitialPosition); }

void PassThroughDragHandler::Fields(FieldVisitor& f) {
  f("m_ScrollRects", m_ScrollRects);
  f("m_AllowVerticalPass", m_AllowVerticalPass), f("m_AllowHorizontalPass", m_AllowHorizontalPass);
}

void PassThroughDragHandler::OnInitializePotentialDrag(PointerEvent& event) {
  // Goes to the lists for every drag, as the direction isn't known until the drag begins.
  for (const Ref<ScrollRect>& scroll : m_ScrollRects)
    if (scroll) scroll->OnInitializePotentialDrag(event);
}

void PassThroughDragHandler::OnBeginDrag(PointerEvent& event) {
  float across = std::abs(event.delta.x), up = std::abs(event.delta.y);
  // The larger movement decides: a delta of (3, -8) is vertical. An exact diagonal is neither, so
  // it isn't passed on.
  m_ShouldPassDrag = (m_AllowHorizontalPass && across > up) || (m_AllowVerticalPass && up > across);
  if (!m_ShouldPassDrag) return;
  for (const Ref<ScrollRect>& scroll : m_ScrollRects)
    if (scroll) scroll->OnBeginDrag(event);
}

void PassThroughDragHandler::OnDrag(PointerEvent& event) {
  if (!m_ShouldPassDrag) return;
  for (const Ref<ScrollRect>& scroll : m_ScrollRects)
    if (scroll) scroll->OnDrag(event);
}

void PassThroughDragHandler::OnEndDrag(PointerEvent& event) {
  // Clears the flag as it reads it, so the lists get an end only for a drag whose beginning they
  // got.
  if (!std::exchange(m_ShouldPassDrag, false)) return;
  for (const Ref<ScrollRect>& scroll : m_ScrollRects)
    if (scroll) scroll->OnEndDrag(event);
}

void SetGraphicColorOnToggleValueChanged::Fields(FieldVisitor& f) {
  f("m_Graphic", m_Graphic), f("m_OffColor", m_OffColor), f("m_OnColor", m_OnColor);
  f.Operation("OnToggleValueChanged", this, &SetGraphicColorOnToggleValueChanged::OnToggleValueChanged);
}

void SetGraphicColorOnToggleValueChanged::OnStart() {
  // The event reports only changes, so the colour for the state at the start has to be set here.
  if (Ref<Toggle> toggle = Get<Toggle>()) OnToggleValueChanged(toggle->IsOn());
}

void SetGraphicColorOnToggleValueChanged::OnToggleValueChanged(bool isOn) {
  if (m_Graphic) m_Graphic->SetColor(isOn ? m_OnColor : m_OffColor);
}

void TextSwapToggle::Fields(FieldVisitor& f) {
  f("m_OffTextGraphic", m_OffTextGraphic), f("m_OnTextGraphic", m_OnTextGraphic);
}

void TextSwapToggle::OnCreate() {
  m_Toggle = Get<Toggle>();
  if (m_Toggle) heard_.To(m_Toggle->OnValueChanged, this, &TextSwapToggle::OnValueChanged);
}

void TextSwapToggle::OnDestroy() { OnValueChangedAction = {}; }

void TextSwapToggle::SetText(const std::string& text) {
  for (const Ref<Text>& graphic : {m_OffTextGraphic, m_OnTextGraphic})
    if (graphic) graphic->SetText(text);
}

void TextSwapToggle::OnValueChanged(bool isOn) {
  if (m_OffTextGraphic) m_OffTextGraphic->Owner().SetActive(!isOn);
  if (m_OnTextGraphic) m_OnTextGraphic->Owner().SetActive(isOn);
  // Called after the texts have been swapped, so listeners find the new one showing.
  OnValueChangedAction(*this);
}

}  // namespace MirelStore
