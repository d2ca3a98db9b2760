/*
 * Adapts texts and layout elements to each other: a common font size for several texts, cutting
 * with dots, widths taken from a text, padding by font size and sizes by language. Where layout
 * has to settle first, a repaint, an event or enabling starts a routine that waits for a frame or
 * its end, then measures, then sets. The routine is kept in a member, so that a further request is
 * either skipped while it is under way or stops it and starts anew. The two equalizers share
 * FittingSize(), which measures without altering the text.
 */
#include "framework/parents/spare/TextFitting.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Text.h"
#include "engine/ui/RectTransform.h"
#include "framework/parents/screens/texts/TextSizeUtil.h"
#include "framework/parents/screens/views/ViewListener.h"

using namespace engine;
using MirelLocalization::Locale;

namespace MirelStore {

static Vector2 SizeOf(const Text& text) {
  return {text.GetRectTransform().Width(), text.GetRectTransform().Height()};
}

// Lays the text out in its present rectangle with best fit on, using a local copy of its settings,
// and reads off the size. With limits 12 and 26 a result of 30 becomes 26. minSize must not be
// above maxSize, or std::clamp is undefined.
static float FittingSize(const Text& text, int minSize, int maxSize) {
  TextSettings settings = text.SettingsFor(SizeOf(text));
  settings.bestFit = true;
  settings.minSize = minSize, settings.maxSize = maxSize;
  return std::clamp(Layout(text.GetText(), settings)->FontSize(), static_cast<float>(minSize),
                    static_cast<float>(maxSize));
}

// --- TextSizeFitter

void TextSizeFitter::Add(Ref<Text> value) {
  if (!value) return;
  // Taken out before it is put in, so a text added twice still calls Invalidate() once for each
  // change; the search below likewise keeps it listed once.
  value->GeometryDirtied.Remove(this, &TextSizeFitter::Invalidate);
  value->GeometryDirtied.Add(this, &TextSizeFitter::Invalidate);
  if (std::ranges::find(m_Values, value) == m_Values.end()) m_Values.push_back(value);
  Invalidate();
}
void TextSizeFitter::Add(const std::vector<Ref<Text>>& values) {
  for (const Ref<Text>& value : values) Add(value);
}
void TextSizeFitter::Remove(Ref<Text> value) {
  if (!value) return;
  value->GeometryDirtied.Remove(this, &TextSizeFitter::Invalidate);
  std::erase(m_Values, value);
  Invalidate();
}
void TextSizeFitter::Clear() {
  m_Values.clear();
  Invalidate();
}

// m_Pending doubles as the flag: while it is set, further calls do nothing, so ten changes in a
// frame lead to one fit.
void TextSizeFitter::Invalidate() {
  if (!m_Pending && Owner().IsActive()) m_Pending = StartRoutine(ApplyAsync());
}
Routine TextSizeFitter::ApplyAsync() {
  co_await NextFrame();
  Apply();
}

void TextSizeFitter::Apply() {
  // Empty references go first, because the loops below dereference each entry.
  std::erase(m_Values, nullptr);
  // Spans the limits of all the texts: 10 to 20 and 14 to 30 are both tried from 10 to 30. The
  // start values give way to the first text.
  int largest = 0, smallest = std::numeric_limits<int>::max();
  for (const Ref<Text>& text : m_Values) {
    largest = std::max(largest, text->BestFitMaxSize());
    smallest = std::min(smallest, text->BestFitMinSize());
  }
  float common = std::numeric_limits<float>::max();
  // The text with the least room decides. Results of 24.7 and 18.9 give 18 once the cast below has
  // dropped the fraction, and rounding up could overflow the tighter one.
  for (const Ref<Text>& text : m_Values) common = std::min(common, FittingSize(*text, smallest, largest));
  for (const Ref<Text>& text : m_Values) {
    // With best fit left on, a text would go on choosing a size of its own.
    text->SetBestFit(false);
    text->SetFontSize(static_cast<int>(common));
    text->RebuildNow();
  }
  m_Pending = {};  // only now: the sizes that were just set ask for no new fit
}

// --- ViewEqualTextResizerComponent

void ViewEqualTextResizerComponent::Fields(FieldVisitor& f) {
  f("m_MinimumFontSize", m_MinimumFontSize), f("m_MaximumFontSize", m_MaximumFontSize);
  f("m_HasMaxWidth", m_HasMaxWidth), f("m_MaxWidth", m_MaxWidth);
  f("m_TextElements", m_TextElements);
}

void ViewEqualTextResizerComponent::OnCreate() {
  ViewListener::Of(*this).ViewRepaintImpl = {this, [this](View&) { RunResizeTextFields(); }};
}

void ViewEqualTextResizerComponent::RunResizeTextFields() {
  // Noted once, before LimitWidth() first changes the element. Read again later, they could be the
  // limited values, and the original widths could not be restored.
  if (Ref<LayoutElement> element = Get<LayoutElement>(); element && !HasInitialized) {
    StartPreferredWidth = element->PreferredWidth();
    StartFlexibleWidth = element->FlexibleWidth();
  }
  HasInitialized = true;
  if (Owner().IsActive() && !m_Resizing.Running()) m_Resizing = StartRoutine(Resize());
}

// Entries without a text are left out, so callers may dereference m_Text. The pointers lead into
// m_TextElements and hold only while its vectors stay unchanged, which is why Resize() collects
// them anew after a wait.
std::vector<TextElementData*> ViewEqualTextResizerComponent::AllData() {
  std::vector<TextElementData*> all;
  for (TextElement& element : m_TextElements)
    for (TextElementData& data : element.m_TextElementData)
      if (data.m_Text) all.push_back(&data);
  return all;
}

void ViewEqualTextResizerComponent::LimitWidth() {
  Ref<LayoutElement> element = Get<LayoutElement>();
  RectTransform* rectangle = RectTransform::Of(&Owner());
  if (!m_HasMaxWidth || !element || !rectangle) return;
  // With a limit of 300, a width of 420 gives a preferred width of 300 and a flexible one of 0, so
  // that the layout doesn't stretch it again; at 280 both start values return.
  bool tooWide = rectangle->SizeDelta().x > m_MaxWidth;
  element->SetPreferredWidth(tooWide ? m_MaxWidth : StartPreferredWidth);
  element->SetFlexibleWidth(tooWide ? 0 : StartFlexibleWidth);
}

Routine ViewEqualTextResizerComponent::Resize() {
  co_await NextFrame();
  LimitWidth();
  // Gives the layout time to take over the width set by LimitWidth(), as the texts are measured in
  // their rectangles below.
  co_await EndOfFrame();
  float common = static_cast<float>(m_MaximumFontSize);
  // An inactive text isn't measured but counts with its present size: active ones that fit at 22
  // and an inactive one at 18 give 18.
  for (const TextElementData* data : AllData())
    common = std::min(common, data->m_Text->Owner().IsActive()
                                  ? FittingSize(*data->m_Text, m_MinimumFontSize, m_MaximumFontSize)
                                  : static_cast<float>(data->m_Text->FontSize()));
  for (const TextElementData* data : AllData()) {
    data->m_Text->SetBestFit(false);
    // The fraction goes before the offset is added: 18.6 with an offset of -2 gives 16.
    data->m_Text->SetFontSize(static_cast<int>(common) + data->m_FontSizeOffset);
  }
  // The heights read below depend on the new font sizes, so the layout has to run once more first.
  co_await EndOfFrame();
  for (const TextElementData* data : AllData())
    if (data->m_StrikeoutLine)
      data->m_StrikeoutLine->SetPadding(-data->m_Text->GetRectTransform().SizeDelta().y / 2);
}

// --- TruncateTextWithEllipsis

void TruncateTextWithEllipsis::OnCreate() {
  ViewListener::Of(*this).ViewRepaintImpl = {this, [this](View&) { Run(); }};
}
void TruncateTextWithEllipsis::Run() {
  if (Owner().IsActive() && !m_Running.Running()) m_Running = StartRoutine(Impl());
}
Routine TruncateTextWithEllipsis::Impl() {
  co_await EndOfFrame();
  if (Ref<Text> text = Get<Text>()) text->SetText(Truncate(*text));
}

std::string TruncateTextWithEllipsis::Truncate(const Text& text) {
  Vector2 size = SizeOf(text);
  // A text that may overflow sideways doesn't wrap, so its width decides; one that wraps is judged
  // by its height.
  bool isLine = text.HorizontalOverflow() == HorizontalWrap::kOverflow;
  if (isLine ? text.PreferredWidth() <= size.x : text.PreferredHeight() <= size.y) return text.GetText();
  // Works in code points, so that pop_back() takes a whole one and never leaves half a UTF-8
  // sequence.
  std::u32string kept = Utf32(text.GetText());
  // Measured with the dots already added: if "Sett..." is the longest that fits, "Settings" loses
  // four characters. The loop stops at one character, even if that one is still too wide.
  auto fits = [&](const std::string& shown) {
    return isLine ? TextSizeUtil::GetTextWidth(shown, text, size) <= size.x
                  : TextSizeUtil::GetTextHeight(shown, text, size) <= size.y;
  };
  while (kept.size() > 1 && !fits(Utf8(kept) + "...")) kept.pop_back();
  return Utf8(kept) + "...";
}

// --- Widths

void TextMinMaxConstraint::Fields(FieldVisitor& f) {
  f("m_MinWidth", m_MinWidth), f("m_MaxWidth", m_MaxWidth), f("m_TextField", m_TextField);
}
void TextMinMaxConstraint::OnEnable() {
  if (!m_TextField) m_TextField = Get<Text>();
  if (!m_TextField) return;
  RectTransform& rectangle = RectTransform::OfOrAdd(Owner());
  float width = m_TextField->PreferredWidth();
  // With limits of 100 and 300, a text 80 wide gives 100, one of 200 stays and one of 450 gives
  // 300.
  width = width < m_MinWidth ? m_MinWidth : std::min(width, m_MaxWidth);
  rectangle.SetSizeDelta({width, rectangle.SizeDelta().y});
}

void MatchLayoutElementWidthToTextWidthComponent::OnCreate() {
  ViewListener::Of(*this).ViewRepaintImpl = {this, [this](View&) {
                                               // A new repaint restarts the wait, so the width is
                                               // read a frame after the latest one.
                                               StopRoutine(m_Matching);
                                               m_Matching = StartRoutine(Match());
                                             }};
}
Routine MatchLayoutElementWidthToTextWidthComponent::Match() {
  Ref<LayoutElement> element = Get<LayoutElement>();
  if (!m_Text || !element) co_return;
  co_await NextFrame();
  element->SetPreferredWidth(m_Text->PreferredWidth());
}

void SetMinWidthToPreferredWidth::OnFrame() {
  Ref<LayoutElement> element = Get<LayoutElement>();
  RectTransform* rectangle = RectTransform::Of(&Owner());
  if (element && rectangle) element->SetMinWidth(UiLayout::PreferredSize(*rectangle, kHorizontal));
}

void FigmaToHostTextfieldComponent::Fields(FieldVisitor& f) {
  f("m_Text", m_Text), f("m_LayoutElement", m_LayoutElement);
  f("m_FontSizeToPaddingList", m_FontSizeToPaddingList);
}

void FigmaToHostTextfieldComponent::OnEnable() {
  if (!m_Text) m_Text = Get<Text>();
  if (!m_LayoutElement) m_LayoutElement = Get<LayoutElement>();
  if (m_Text) heard_.To(m_Text->LayoutDirtied, this, &FigmaToHostTextfieldComponent::OnDirtyLayout);
  if (m_LayoutElement) m_LayoutElement->SetEnabled(true);
  // Called directly because the text as it stands may raise no event after enabling.
  OnDirtyLayout();
}

void FigmaToHostTextfieldComponent::OnDisable() { heard_.End(); }

void FigmaToHostTextfieldComponent::OnDirtyLayout() {
  StopRoutine(m_Adjustment);
  m_Adjustment = StartRoutine(AdjustTextboxPadding());
}

Routine FigmaToHostTextfieldComponent::AdjustTextboxPadding() {
  if (!m_Text || !m_LayoutElement || m_FontSizeToPaddingList.empty()) co_return;
  // On a tie the entry listed first wins: size 28 is 2 away from both 30 and 26, and in the
  // default list 30 comes first. The list can't be empty here, or the end iterator would be
  // dereferenced. The entry is copied, so a list changed during the wait does no harm.
  FontSizeToPadding nearest = *std::ranges::min_element(
      m_FontSizeToPaddingList, {}, [size = m_Text->FontSize()](const FontSizeToPadding& entry) {
        return std::abs(size - entry.fontSize);
      });
  co_await NextFrame();
  // Spacing comes first, since the preferred height depends on it. The padding counts above and
  // below: a text 50 high with a padding of 5 asks for 60.
  m_Text->SetLineSpacing(nearest.lineSpacing);
  m_LayoutElement->SetPreferredHeight(m_Text->PreferredHeight() + 2.0f * nearest.textboxPadding);
}

void LocalizedFontSize::Fields(FieldVisitor& f) {
  f("m_DefaultSize", m_DefaultSize);
  f("m_TextFields", m_TextFields);
  f("m_LanguageOverrides", m_LanguageOverrides);
}

void LocalizedFontSize::OnEnable() {
  for (const Ref<Text>& text : m_TextFields)
    if (text) text->SetBestFit(false);
  // Ends an earlier subscription, so that enabling again leaves just one.
  heard_.End();
  heard_.To(Locale::OnLocaleDidChange(), this, &LocalizedFontSize::OnLocaleDidChange);
}

void LocalizedFontSize::OnDisable() { heard_.End(); }

// The first entry for the current language wins, so a second one for it has no effect; without a
// match the default size holds.
int LocalizedFontSize::GetFontSize() const {
  for (const LanguageOverride& entry : m_LanguageOverrides)
    if (entry.m_LanguageKey == Locale::Current().LanguageKey()) return entry.m_FontSize;
  return m_DefaultSize;
}

void LocalizedFontSize::UpdateFontSizes() {
  for (const Ref<Text>& text : m_TextFields)
    if (text) text->SetFontSize(GetFontSize());
}

}  // namespace MirelStore
