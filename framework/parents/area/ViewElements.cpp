/*
 * Puts configuration elements on the screen. View elements ask their ConfigElement for the
 * providers they can use and copy what these give into texts, graphics and buttons. Repaint is the
 * way in: it wires the buttons, fills the parts and calls completeAction before it returns.
 * Touches travel the other way, from the button to the provider. The dropdown also keeps state
 * between calls: Repaint builds its rows and notes where the popup rests, and OpenDropdown relies
 * on both, so Repaint has to come first.
 */
#include "framework/parents/area/ViewElements.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "framework/parents/area/DataProviders.h"

using namespace engine;

namespace MirelParentsArea {

void AbstractViewElement::Bind(const Ref<Button>& button, Action action) {
  if (!button) return;
  // Without clearing first, a second Repaint would leave two listeners and one touch would act
  // twice.
  button->OnClick.Clear();
  button->OnClick.Add(std::move(action));
}

// --- Texts

void TextViewElement::Fields(FieldVisitor& f) {
  // The base class passes on m_ChildContainer; skipping this call would leave it unset, and
  // Container() would fall back to the owner.
  AbstractViewElement::Fields(f);
  f("m_Text", m_Text), f("m_SecondaryText", m_SecondaryText);
}
// The two texts are independent: each is set only if both its text object and its provider exist,
// otherwise the template's text remains.
void TextViewElement::ShowTexts() {
  Ref<IPrimaryTextDataProvider> primary = Provider<IPrimaryTextDataProvider>();
  if (m_Text && primary) m_Text->SetText(primary->PrimaryText());
  Ref<ISecondaryTextDataProvider> secondary = Provider<ISecondaryTextDataProvider>();
  if (m_SecondaryText && secondary) m_SecondaryText->SetText(secondary->SecondaryText());
}
void TextViewElement::Repaint(Action completeAction) {
  ShowTexts();
  completeAction();
}

// --- Buttons and pictures

void TextButtonViewElement::Fields(FieldVisitor& f) {
  TextViewElement::Fields(f);
  f("m_Button", m_Button);
  f("m_TextUnderlineGraphic", m_TextUnderlineGraphic);
  f("m_GraphicMultiplexer", m_GraphicMultiplexer);
}
void TextButtonViewElement::Repaint(Action completeAction) {
  if (auto color = Provider<PrimaryTextColorDataProvider>(); color && PrimaryText())
    PrimaryText()->SetColor(color->Color());
  if (auto color = Provider<ButtonHighlightColorDataProvider>(); color && m_Button) {
    // Colors() is changed as a whole set and handed back, so the colours other than the pressed
    // one keep the template's values.
    StateColors colors = m_Button->Colors();
    colors.m_PressedColor = color->Color();
    m_Button->SetColors(colors);
  }
  if (auto color = Provider<TextUnderlineColorDataProvider>(); color && m_TextUnderlineGraphic)
    m_TextUnderlineGraphic->SetColor(color->Color());
  if (m_GraphicMultiplexer && ConfigElement) ApplyGraphicOf(*ConfigElement, *m_GraphicMultiplexer);
  Bind(m_Button, {this, &TextButtonViewElement::OnClick});
  // Comes last because the base method calls completeAction, which must not run before the
  // colours, graphic and button are done.
  TextViewElement::Repaint(completeAction);
}
void TextButtonViewElement::OnClick() {
  // The provider is looked up at the touch, not kept from Repaint; without one the touch does
  // nothing.
  if (Ref<IButtonDataProvider> provider = Provider<IButtonDataProvider>()) provider->OnClick();
}

// A mesh wins when the element has both kinds. A sprite has no scale of its own here and is
// applied with 1. With neither, the multiplexer is left untouched.
void ApplyGraphicOf(const ConfigElement& element, MirelStore::GraphicMultiplexerComponent& multiplexer) {
  if (auto mesh = element.Get<MeshGraphicDataProvider>())
    multiplexer.ApplyGraphic(mesh->Graphic(), mesh->PixelsPerUnit());
  else if (auto sprite = element.Get<SpriteGraphicDataProvider>())
    multiplexer.ApplyGraphic(sprite->Graphic(), 1);
}
void GraphicViewElement::Fields(FieldVisitor& f) {
  AbstractViewElement::Fields(f);
  f("m_GraphicMultiplexer", m_GraphicMultiplexer);
}
void GraphicViewElement::Repaint(Action completeAction) {
  if (m_GraphicMultiplexer && ConfigElement) ApplyGraphicOf(*ConfigElement, *m_GraphicMultiplexer);
  completeAction();
}

// --- Toggle

void ToggleViewElement::Fields(FieldVisitor& f) {
  TextViewElement::Fields(f);
  f("m_Button", m_Button);
  f("m_CheckmarkObject", m_CheckmarkObject);
}
void ToggleViewElement::Repaint(Action completeAction) {
  Ref<IToggleDataProvider> provider = Provider<IToggleDataProvider>();
  // Without a toggle provider the label's whole object is hidden, not just left empty; a later
  // Repaint with a provider shows it again.
  if (PrimaryText()) PrimaryText()->Owner().SetActive(static_cast<bool>(provider));
  if (provider) {
    // Set before UpdateToggleState, so that a state reported during that call already reaches
    // ShowState and the checkmark is right from the start.
    provider->SetToggleStateAction = {this, &ToggleViewElement::ShowState};
    provider->UpdateToggleState();
    Bind(m_Button, {this, [provider] { provider->OnClick(); }});
  }
  TextViewElement::Repaint(completeAction);
}
void ToggleViewElement::OnFocus(bool focused) {
  if (Ref<IToggleDataProvider> provider = Provider<IToggleDataProvider>(); provider && focused)
    provider->UpdateToggleState();
}
void ToggleViewElement::ShowState(bool isOn) {
  if (m_CheckmarkObject) m_CheckmarkObject->SetActive(isOn);
}

// --- Dropdown

void DropdownListOptionComponent::Fields(FieldVisitor& f) {
  f("m_Text", m_Text), f("m_UnderlineObject", m_UnderlineObject), f("m_Button", m_Button);
}

void StringDropdownViewElement::Fields(FieldVisitor& f) {
  AbstractViewElement::Fields(f);
  f("m_SelectedPreviewText", m_SelectedPreviewText);
  f("m_PopupContainer", m_PopupContainer);
  f("m_DropdownOpenButton", m_DropdownOpenButton);
  f("m_ScrollRect", m_ScrollRect);
  f("m_ScrollRectVerticalHandle", m_ScrollRectVerticalHandle);
  f("m_PopupContainerVerticalLayout", m_PopupContainerVerticalLayout);
  f("m_DropdownListOption", m_DropdownListOption);
  f("m_ScrollRectHandleSpacing", m_ScrollRectHandleSpacing);
  f("m_ElementHeight", m_ElementHeight);
  f("m_MaxShownElements", m_MaxShownElements);
  f("m_TextColor", m_TextColor);
  f("m_HighlightedTextColor", m_HighlightedTextColor);
}

// The lower bound keeps an empty list one row high. With a maximum of 4, 0 options give 1 row, 3
// give 3, and 9 give 4 with the rest reached by scrolling.
int StringDropdownViewElement::ShownRows() const { return Clamp(m_OptionListCount, 1, m_MaxShownElements); }
// Padding plus the shown rows: with 20 of padding and rows of 70, four rows make 20 + 4 * 70 =
// 300.
float StringDropdownViewElement::PopupHeight() const {
  int padding =
      m_PopupContainerVerticalLayout ? m_PopupContainerVerticalLayout->GetPadding().Along(kVertical) : 0;
  return static_cast<float>(padding) + m_ElementHeight * static_cast<float>(ShownRows());
}
Color StringDropdownViewElement::TextColor(bool isSelected) const {
  if (isSelected) {
    auto color = Provider<DropdownSelectedTextColorDataProvider>();
    return color ? color->Color() : m_HighlightedTextColor;
  }
  auto color = Provider<PrimaryTextColorDataProvider>();
  return color ? color->Color() : m_TextColor;
}

void StringDropdownViewElement::Repaint(Action completeAction) {
  Bind(m_DropdownOpenButton, {this, &StringDropdownViewElement::OpenDropdown});
  // OpenDropdown starts from this position each time, so upward shifts don't add up from one
  // opening to the next.
  m_PopupStartingAnchoredPosition = m_PopupContainer->AnchoredPosition();
  m_OptionListCount = 0;
  if (auto provider = Provider<IStringDropdownDataProvider>()) FillList(*provider);
  bool scrolls = m_OptionListCount > m_MaxShownElements;
  m_ScrollRect->SetVertical(scrolls);
  if (m_ScrollRectVerticalHandle) {
    m_ScrollRect->SetVerticalScrollbar(scrolls ? m_ScrollRectVerticalHandle : nullptr);
    m_ScrollRectVerticalHandle->Owner().SetActive(scrolls);
    RectTransform& view = *m_ScrollRect->Viewport();
    // The viewport's right edge moves in by the spacing to make room for the handle, and back to 0
    // when nothing scrolls. The y part is kept.
    view.SetOffsetMax({scrolls ? -m_ScrollRectHandleSpacing : 0, view.OffsetMax().y});
  }
  // Must follow FillList, since the height depends on the number of options it counted.
  m_PopupContainer->SetSize(kVertical, PopupHeight());
  m_PopupContainer->Owner().SetActive(false);
  completeAction();
}

void StringDropdownViewElement::FillList(IStringDropdownDataProvider& provider) {
  const std::vector<DropdownOptionData>& options = provider.DropdownOptionList();
  DropdownOptionData selected = provider.SelectedDropdownOption();
  m_OptionListCount = static_cast<int>(options.size());
  m_SelectedPreviewText->SetText(LocalizeText(selected.m_LocalizedStringDefinition));
  m_SelectedPreviewText->SetColor(TextColor(false));
  for (size_t i = 0; i < options.size(); ++i) {
    Ref<DropdownListOptionComponent> row = Instantiate(m_DropdownListOption, &Container());
    // Matched by identifier. If no option matches the selection, no row is highlighted, though the
    // preview still shows the selected text.
    bool isSelected = options[i].m_Identifier == selected.m_Identifier;
    if (isSelected) m_SelectedRow = row;
    row->Owner().SetName("Option " + options[i].m_Identifier);
    row->m_Text->SetText(LocalizeText(options[i].m_LocalizedStringDefinition));
    row->m_Text->SetColor(TextColor(isSelected));
    // The last row gets no line: of three options, rows 0 and 1 show it and row 2 does not.
    if (row->m_UnderlineObject) row->m_UnderlineObject->SetActive(i + 1 < options.size());
    // The option is copied into the action, which runs long after this loop and its reference to
    // the provider's list are gone.
    Bind(row->m_Button, {this, [this, row, option = options[i]] { OnSelected(*row, option); }});
  }
}

void StringDropdownViewElement::OnSelected(DropdownListOptionComponent& row,
                                           const DropdownOptionData& option) {
  // The old row loses its highlight before the new one gets it. In the reverse order, choosing the
  // selected row again would leave it in the normal colour.
  if (m_SelectedRow) m_SelectedRow->m_Text->SetColor(TextColor(false));
  m_SelectedRow = &row;
  row.m_Text->SetColor(TextColor(true));
  if (auto provider = Provider<IStringDropdownDataProvider>()) provider->OnDropdownOptionClicked(option);
  ParentsAreaConfig::Current().DisableDropdownBlocker();
  m_SelectedPreviewText->SetText(LocalizeText(option.m_LocalizedStringDefinition));
  CloseDropdown();
}

// It moves up by whole rows when it would end below what is seen.
void StringDropdownViewElement::OpenDropdown() {
  const ParentsAreaConfig::Services& area = ParentsAreaConfig::Current();
  area.EnableDropdownBlocker(*this);
  m_PopupContainer->Owner().SetActive(true);
  // Back to the resting place before measuring, because the marker is converted into the popup's
  // own space and the result depends on where the popup stands.
  m_PopupContainer->SetAnchoredPosition(m_PopupStartingAnchoredPosition);
  m_ScrollRect->SetVerticalNormalizedPosition(1);
  if (!area.BottomMarkerPosition) return;
  float height = PopupHeight();
  float bottom = m_PopupContainerVerticalLayout
                     ? static_cast<float>(m_PopupContainerVerticalLayout->GetPadding().bottom)
                     : 0;
  // How far the popup reaches below the marker, counted downwards from its local origin. With the
  // marker at y -200, height 300 and bottom padding 10, the overflow is -200 + 300 + 10 = 110.
  float overflow =
      m_PopupContainer->Owner().InverseTransformPoint(area.BottomMarkerPosition()).y + height + bottom;
  if (overflow <= 0) return;
  // Continuing with rows of 70: floor((300 - 110) / 70) = 2 rows fit, so of 4 shown rows 2 are
  // missing and the popup rises by 140. A small overflow of 5 still gives 4 fitting rows and no
  // move. The lower bound of 0 stops large padding from pushing the popup down.
  float fitting = std::floor((height - overflow) / m_ElementHeight);
  float shift = std::max(0.0f, static_cast<float>(ShownRows()) - fitting);
  m_PopupContainer->SetAnchoredPosition(m_PopupStartingAnchoredPosition +
                                        Vector2(0, m_ElementHeight * shift));
}

// Only hides the popup. The blocker is handled separately, which is why OnSelected disables it
// itself.
void StringDropdownViewElement::CloseDropdown() { m_PopupContainer->Owner().SetActive(false); }

}  // namespace MirelParentsArea
