/*
 * Keeps a line under a text by watching it: each late frame takes a snapshot of the text's look
 * and place, and the line is rebuilt only when that differs from the last one. The rebuild
 * measures the text's last line, then sizes, places and colours the image to match.
 */
#include "framework/parents/screens/texts/TextUnderline.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "framework/parents/screens/texts/TextSizeUtil.h"

using namespace engine;

namespace MirelStore {

// --- The line

void TextUnderline::Fields(FieldVisitor& f) { f("m_LineHeight", m_LineHeight), f("m_Padding", m_Padding); }

bool TextUnderline::TextUnderlineState::operator==(const TextUnderlineState& other) const {
  // Holds for squared distances, so colours and positions less than about 0.00001 apart count as
  // equal; sizes must match exactly.
  static constexpr float kNoticeable = 1e-10f;
  auto squared = [](float a, float b) { return (a - b) * (a - b); };
  const Color &a = previousTextColor, &b = other.previousTextColor;
  const Vector3 &p = position, &q = other.position;
  return text == other.text && previousFontValue == other.previousFontValue &&
         previousTextAnchor == other.previousTextAnchor && lineHeight == other.lineHeight &&
         padding == other.padding && width == other.width &&
         squared(a.r, b.r) + squared(a.g, b.g) + squared(a.b, b.b) + squared(a.a, b.a) < kNoticeable &&
         squared(p.x, q.x) + squared(p.y, q.y) + squared(p.z, q.z) < kNoticeable;
}

void TextUnderline::OnCreate() {
  m_Text = Get<Text>();
  CreateUnderlineObject();
}

void TextUnderline::CreateUnderlineObject() {
  // A graphic on the first child serves as the line, so content can bring its own; otherwise an
  // image is made.
  m_UnderlineImage = Owner().ChildCount() > 0 ? Owner().Child(0).Get<Graphic>() : nullptr;
  if (!m_UnderlineImage)
    m_UnderlineImage = RectTransform::Create("Underline", &Owner())->Owner().Add<Image>();
  m_UnderlineImage->SetRaycastTarget(false);
  m_UnderlineTransform = Ref<RectTransform>(&m_UnderlineImage->GetRectTransform());
}

void TextUnderline::OnLateFrame() {
  if (!m_Text) return;
  // Filled by position: four floats stand side by side, so a swapped pair would still compile.
  TextUnderlineState now{
      m_Text->GetText(),
      m_Text->BestFit() ? m_Text->ChosenFontSize() : static_cast<float>(m_Text->FontSize()),
      m_LineHeight,
      m_Padding,
      m_Text->GetRectTransform().Width(),
      m_Text->Alignment(),
      m_Text->GetColor(),
      Owner().Position()};
  if (now == m_PreviousState) return;
  m_PreviousState = std::move(now);
  RebuildUnderline();
}

void TextUnderline::RebuildUnderline() {
  if (!m_Text || !m_UnderlineTransform) return;
  if (m_Text->GetText().empty()) return SetRectTransformSize(*m_UnderlineTransform, {0, 0});
  float width = TextSizeUtil::GetTextWidth(*m_Text), side = ShareOf(m_Text->Alignment()).x;
  m_UnderlineTransform->SetAnchors({side, 1}, {side, 1});
  SetRectTransformSize(*m_UnderlineTransform, {width, m_LineHeight});
  // With a width of 80, a side of 0 shifts the line by 40 to the right, 0.5 by nothing and 1 by 40
  // to the left. A height of 50 and a padding of 4 put it 54 below the top.
  m_UnderlineTransform->SetAnchoredPosition(
      {(0.5f - side) * width, -(m_Text->GetRectTransform().Height() + m_Padding)});
  m_UnderlineImage->SetColor(m_Text->GetColor());
}

// The pivot splits the growth: from 100 to 140 wide with a pivot of 0.25, the left edge moves out
// by 10 and the right by 30.
void TextUnderline::SetRectTransformSize(RectTransform& rectTransform, Vector2 size) {
  Vector2 more = size - Vector2(rectTransform.Width(), rectTransform.Height()), pivot = rectTransform.Pivot();
  rectTransform.SetOffsets(rectTransform.OffsetMin() - more * pivot,
                           rectTransform.OffsetMax() + more * (Vector2(1, 1) - pivot));
}

}  // namespace MirelStore
