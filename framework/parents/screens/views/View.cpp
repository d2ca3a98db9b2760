/*
 * The base that screens share. Each step of coming and going is passed on to the listeners found
 * below the view at that moment, so those added later are heard too. Repaint lets listeners and
 * portfolio components write first, then corrects the fonts, and then reports that it is done.
 * Pages belong to the listeners, and the view maps one running index onto them.
 */
#include "framework/parents/screens/views/View.h"

#include "engine/core/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/parents/screens/texts/TextUtil.h"
#include "framework/parents/screens/views/TransitionUtil.h"
#include "framework/parents/screens/views/ViewListener.h"
#include "framework/texts/Locale.h"

using namespace engine;

namespace MirelStore {

void View::Fields(FieldVisitor& f) {
  f("m_Canvas", m_Canvas);
  f("m_Group", m_Group);
  f("m_IsFullscreen", m_IsFullscreen);
  f("m_HidesPrevious", m_HidesPrevious);
  f("m_PauseBackgroundContent", m_PauseBackgroundContent);
}

Ref<Canvas> View::Canvas() {
  if (!m_Canvas) m_Canvas = engine::Canvas::Of(Owner());
  return m_Canvas;
}
Ref<CanvasGroup> View::Group() {
  // Adds a group where the object has none, which is why callers use the result without a check.
  if (!m_Group) m_Group = Owner().GetOrAdd<CanvasGroup>();
  return m_Group;
}
RectTransform* View::RectTransform() const { return engine::RectTransform::Of(&Owner()); }

void View::OnEscapeButtonPressed() {
  if (EscapeButtonCallsBackAction) DispatchBackAction();
}

Routine View::Appear(bool) { co_return; }
Routine View::Disappear(bool) { co_return; }

Routine View::Cover(bool hides, bool animated) {
  // Taps stop before the fade begins, and also when the screen stays visible under the next one.
  Group()->SetBlocksRaycasts(false);
  if (hides && Group()->Alpha() > 0) co_await TransitionUtil::FadeOut(*this, animated);
}
Routine View::Uncover(bool animated) {
  Group()->SetBlocksRaycasts(true);
  // Alpha tells whether Cover had hidden the screen; one that stayed visible has nothing to fade.
  if (Group()->Alpha() < 1) co_await TransitionUtil::FadeIn(*this, animated);
}

// --- Those who listen

std::vector<Ref<IViewListener>> View::Listeners() const { return GetAllBelow<IViewListener>(); }

void View::OnWillAppear(bool animated) {
  for (const Ref<IViewListener>& listener : Listeners()) listener->OnViewWillAppear(*this, animated);
}
void View::OnDidAppear(bool animated) {
  for (const Ref<IViewListener>& listener : Listeners()) listener->OnViewDidAppear(*this, animated);
}
void View::OnWillDisappear(bool animated) {
  for (const Ref<IViewListener>& listener : Listeners()) listener->OnViewWillDisappear(*this, animated);
}
void View::OnDidDisappear(bool animated) {
  for (const Ref<IViewListener>& listener : Listeners()) listener->OnViewDidDisappear(*this, animated);
}

void View::Repaint() {
  std::vector<Ref<IViewListener>> listeners = Listeners();
  for (const Ref<IViewListener>& listener : listeners)
    if (listener) listener->OnViewRepaint(*this);
  for (const auto& component : GetAllBelow<AbstractPortfolioComponent>(Inactive::kInclude))
    component->UpdateContent();
  // Has to follow the writers above, so that texts they have just made or changed get the right
  // font as well.
  ApplyFontStyleFix();
  for (const Ref<IViewListener>& listener : listeners)
    if (listener) listener->OnViewRepaintCompleted(*this);
}

// --- Fonts: the app's own lacks many letters, and bold ones look clumsy in some scripts.

void View::ApplyFontStyleFix() {
  if (!TextUtil::NeedsPlainFont()) {
    // Gives back what was saved, skipping texts that are gone. Emptying the map lets a later
    // change of language save afresh.
    for (auto& [key, style] : m_StyledTexts) {
      if (!style.text) continue;
      style.text->SetFont(style.font);
      style.text->SetStyle(style.fontStyle);
    }
    m_StyledTexts.clear();
    return;
  }
  for (const Ref<Text>& text : GetAllBelow<Text>(Inactive::kInclude)) {
    // Another text may stand where one was that is gone.
    TextStyle& before = m_StyledTexts[text.Get()];
    // Saved the first time only. On the next repaint the text already wears the plain font, and
    // saving that would lose its own.
    if (!before.text) before = {text, text->GetFont(), text->Style()};
    text->SetFont(ZeroGlyphFont::Instance());
    text->SetStyle(FontStyle::kNormal);
  }
}

// --- Pages

void View::InitializeDummyValues() {
  for (const Ref<IViewListener>& listener : Listeners()) listener->OnInitializeDummyValues(*this);
}

int View::NumberOfPages() const {
  // The view itself counts as a page: listeners with 2 and 3 pages make 6, numbered 0 to 5.
  int pages = 1;
  for (const Ref<IViewListener>& listener : Listeners()) pages += listener->GetNumberOfPages();
  return pages;
}

// With listeners of 2 and 3 pages, index 4 starts as page 3; the first listener takes 2 off, and
// the second shows its page 1. An index below 1 puts each listener that has pages on its first.
// One past the end shows nothing new.
Routine View::ShowPage(int pageIndex) {
  int page = pageIndex - 1;
  for (const Ref<IViewListener>& listener : Listeners()) {
    int pages = listener->GetNumberOfPages();
    if (pages <= 0) continue;
    if (pageIndex < 1) {
      listener->OnShowPage(*this, 0);
      continue;
    }
    if (page < pages) {
      listener->OnShowPage(*this, page);
      break;
    }
    page -= pages;
  }
  co_return;
}

}  // namespace MirelStore
