/*
 * Fills the banner container, the banner and the figure at the end of the page. Each Repaint reads
 * its settings from data providers, does without those that are absent, and reports through its
 * complete action, which ParentsAreaView counts while it builds. The banner reports late, because
 * its width depends on a finished layout. The figure stays at work after its Repaint: scrolling
 * decides whether it hides, and a routine moves it.
 */
#include "framework/parents/area/HomeModules.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "framework/parents/area/DataProviders.h"

using namespace engine;

namespace MirelParentsArea {

// --- Banners

void HomeBannerModule::Repaint(Action completeAction) {
  if (m_BannerObjects.empty())
    for (SceneObject* child : Container().Children()) m_BannerObjects.emplace_back(child);
  std::vector<Ref<SceneObject>> highest;
  int priority = 0;
  // One pass keeps the banners of the highest priority so far: a higher one empties the list, an
  // equal one joins it, a lower one is skipped. Priorities 1, 3, 3 leave the two with 3.
  for (const Ref<SceneObject>& banner : m_BannerObjects) {
    banner->SetActive(false);
    auto view = banner->Get<BannerViewElement>();
    auto provider =
        view && view->ConfigElement ? view->ConfigElement->Get<BannerPriorityDataProvider>() : nullptr;
    // The test for an empty list lets a first banner with a negative priority in, though priority
    // starts at 0.
    if (!provider || (!highest.empty() && provider->Priority() < priority)) continue;
    if (provider->Priority() > priority) highest.clear();
    priority = provider->Priority();
    highest.push_back(banner);
  }
  // Banners without a priority take part only when no banner has one; then all of them share the
  // draw.
  const std::vector<Ref<SceneObject>>& candidates = highest.empty() ? m_BannerObjects : highest;
  if (!candidates.empty()) candidates[Random::Range(0, static_cast<int>(candidates.size()))]->SetActive(true);
  completeAction();
}

void BannerViewElement::Fields(FieldVisitor& f) {
  TextButtonViewElement::Fields(f);
  f("m_Background", m_Background), f("m_SecondaryText", m_SecondaryText);
  f("m_TextRectTransform", m_TextRectTransform);
  f("m_MaxWidthContainerRectTransform", m_MaxWidthContainerRectTransform);
  f("m_PseudoTextBoxLayoutElement", m_PseudoTextBoxLayoutElement);
}

void BannerViewElement::Repaint(Action completeAction) {
  if (auto color = Provider<ColorDataProvider>(); color && m_Background)
    m_Background->SetColor(color->Color());
  if (auto color = Provider<SecondaryTextColorDataProvider>(); color && m_SecondaryText)
    m_SecondaryText->SetColor(color->Color());
  // The base gets an empty action, so that only FitTexts reports. Handing it completeAction too
  // could count this banner twice in the view's m_Pending.
  TextButtonViewElement::Repaint({});
  StartRoutine(FitTexts(completeAction));
}

Routine BannerViewElement::FitTexts(Action completeAction) {
  co_await EndOfFrame();
  // Read at the end of the frame, when the widths are known: a text of 200 in a room of 400 gets
  // 300. If one of the three is unset the width stays as it is, but completion is still reported.
  if (m_PseudoTextBoxLayoutElement && m_TextRectTransform && m_MaxWidthContainerRectTransform)
    m_PseudoTextBoxLayoutElement->SetPreferredWidth(
        Lerp(m_TextRectTransform->Width(), m_MaxWidthContainerRectTransform->Width(), 0.5f));
  completeAction();
}

// --- Who looks up

void CharacterPopUpModule::Repaint(Action completeAction) {
  if (auto group = Container().Get<LayoutGroup>()) {
    auto provider = Provider<CharacterPopUpDataProvider>();
    LayoutAlignment alignment = provider ? provider->m_LayoutAlignment : LayoutAlignment::Center;
    int room = provider ? provider->m_Padding : 0;
    Padding padding;
    // CenterRight stays centred and pads on the left, which moves the middle to the right by half
    // the padding: 40 moves it by 20. CenterLeft mirrors this.
    if (alignment == LayoutAlignment::Left || alignment == LayoutAlignment::CenterRight) padding.left = room;
    if (alignment == LayoutAlignment::Right || alignment == LayoutAlignment::CenterLeft) padding.right = room;
    group->SetPadding(padding);
    group->SetChildAlignment(alignment == LayoutAlignment::Left    ? Alignment::kMiddleLeft
                             : alignment == LayoutAlignment::Right ? Alignment::kMiddleRight
                                                                   : Alignment::kMiddleCenter);
  }
  completeAction();
}

void CharacterPopUpViewElement::Fields(FieldVisitor& f) {
  AbstractViewElement::Fields(f);
  f("m_CharacterTransform", m_CharacterTransform);
  f("m_GraphicMultiplexerComponent", m_GraphicMultiplexerComponent);
  f("m_AnimationDuration", m_AnimationDuration);
}

void CharacterPopUpViewElement::Repaint(Action completeAction) {
  if (m_GraphicMultiplexerComponent && ConfigElement)
    ApplyGraphicOf(*ConfigElement, *m_GraphicMultiplexerComponent);
  // SetHiding ignores a state it already has. Clearing the flag first makes it act, so the figure
  // begins hidden, without a slide.
  m_IsHiding = false;
  SetHiding(true, false);
  m_ScrollRect = GetAbove<ScrollRect>(Inactive::kInclude);
  if (m_ScrollRect) m_ScrollRect->OnValueChanged.Add(this, &CharacterPopUpViewElement::OnScrolled);
  completeAction();
}

void CharacterPopUpViewElement::OnScrolled(Vector2) {
  static constexpr float kShowOffset = 350;
  // Only the height follows the marker. The service is empty once the area has closed, and then
  // the figure keeps its place.
  if (const auto& marker = ParentsAreaConfig::Current().BottomMarkerPosition) {
    Vector3 place = Owner().Position();
    Owner().SetPosition({place.x, marker().y, place.z});
  }
  const Ref<RectTransform> content = m_ScrollRect->Content();
  const Ref<RectTransform> viewport = m_ScrollRect->Viewport();
  const RectTransform& view = viewport ? *viewport : m_ScrollRect->GetRectTransform();
  // What still lies below the visible part: content 2000 high, scrolled by 900 in a view of 800,
  // leaves 300. That is under the default 350, so the figure shows.
  float remaining = content->Height() - content->AnchoredPosition().y - view.Height();
  auto offset = Provider<OffsetDataProvider>();
  SetHiding((offset ? offset->Offset() : kShowOffset) < remaining, true);
}

void CharacterPopUpViewElement::SetHiding(bool hides, bool animated) {
  if (m_IsHiding == hides) return;
  m_IsHiding = hides;
  // The earlier slide must end first, or two routines would move the same transform.
  StopRoutine(m_Slide);
  float y = hides ? -2 * m_CharacterTransform->Height() : 0;
  if (animated)
    m_Slide = StartRoutine(SlideTo(y));
  else
    m_CharacterTransform->SetAnchoredPosition({m_CharacterTransform->AnchoredPosition().x, y});
}

// Starts from where the figure is, so a slide that turns round midway does not jump. The last line
// sets the exact target, which the loop can fall short of; a duration of 0 skips the loop and goes
// there at once.
Routine CharacterPopUpViewElement::SlideTo(float y) {
  Vector2 from = m_CharacterTransform->AnchoredPosition();
  for (float elapsed = 0; elapsed < m_AnimationDuration; elapsed += Time::DeltaTime()) {
    m_CharacterTransform->SetAnchoredPosition({from.x, Lerp(from.y, y, elapsed / m_AnimationDuration)});
    co_await NextFrame();
  }
  m_CharacterTransform->SetAnchoredPosition({from.x, y});
}

}  // namespace MirelParentsArea
