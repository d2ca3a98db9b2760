/*
 * Finds the first allowed promotion, puts its button into the content container and slides that
 * container in. Show() starts a routine that awaits the definitions' rules in the order of the
 * settings, and only then replaces the button. A touch travels from the button's OnClick through
 * its OpenAction to the controller, which tracks it and passes the scene on to its own OpenAction.
 * Tracking and opening both read the current definition.
 */
#include "framework/parents/promo/ProductPromoController.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/pictures/canvas/SafeAreaCanvasResizer.h"

using namespace engine;
using MirelStore::StoreAnalytics;

namespace MirelProductPromo {

// --- The button

void ProductPromoButton::Fields(FieldVisitor& f) {
  f("m_Button", m_Button), f("m_AnimationCurve", m_AnimationCurve);
  f("m_AnimationDuration", m_AnimationDuration), f("m_AnimationDelay", m_AnimationDelay);
  f("m_Start", m_Start), f("m_End", m_End);
}
void ProductPromoButton::OnEnable() {
  // Keeps a button that is enabled again from opening the scene twice.
  m_Button->OnClick.Clear();
  m_Button->OnClick.Add(this, &ProductPromoButton::DispatchOpenAction);
}
void ProductPromoButton::OnDisable() { m_Button->OnClick.Clear(); }

Routine ProductPromoButton::Show(bool isAnimated, Ref<RectTransform> animated) {
  if (isAnimated) {
    // Set before the delay, so the container waits at its starting point and doesn't flash at the
    // end point.
    animated->SetAnchoredPosition(m_Start);
    co_await Seconds(m_AnimationDelay);
    for (float t = 0; t <= m_AnimationDuration; t += Time::DeltaTime()) {
      float way = Clamp01(m_AnimationCurve.Evaluate(t / m_AnimationDuration));
      animated->SetAnchoredPosition(m_Start + (m_End - m_Start) * way);
      co_await NextFrame();
    }
  }
  // The frames seldom hit the duration exactly, so the end is set outright. Without animation this
  // is the only step.
  animated->SetAnchoredPosition(m_End);
}

// --- Which one

void ProductPromoController::Show(bool isAnimated, bool triggerImpression) {
  // A missing function counts as disabled. Hide() also takes away the button of an earlier call,
  // and the routine relies on the settings having been found here.
  if (!IsEnabledFunc || !IsEnabledFunc() || !ProductPromoSettings::Instance()) return Hide();
  m_ContentContainer->Owner().SetActive(true);
  StartRoutine(RunProcessProductPromoDefinitions(isAnimated, triggerImpression));
}
void ProductPromoController::Hide() {
  RemovePromoProductButton();
  m_ContentContainer->Owner().SetActive(false);
}
void ProductPromoController::RemovePromoProductButton() {
  if (m_CurrentProductPromoButton) Destroy(m_CurrentProductPromoButton);
  m_CurrentProductPromoButton = nullptr;
}

Routine ProductPromoController::RunProcessProductPromoDefinitions(bool isAnimated, bool triggerImpression) {
  // While the rules are awaited there is no current definition, so touches on a button that is
  // still there do nothing.
  m_CurrentProductPromoDefinition = nullptr;
  Ref<ProductPromoSettings> settings = ProductPromoSettings::Instance();
  for (const Ref<IProductPromoDefinition>& definition : settings->ProductPromoDefinitions) {
    // After a match the remaining definitions are passed over without evaluating their rules.
    if (m_CurrentProductPromoDefinition || !definition) continue;
    co_await definition->RunCheckRules();
    // An allowed definition without variants shows null, and the search then goes on to the next
    // one.
    if (definition->IsAllowed())
      m_CurrentProductPromoDefinition = const_cast<ProductPromoDefinition*>(definition->Shown());
  }
  if (!m_CurrentProductPromoDefinition) {
    Hide();
    co_return;
  }
  // The old button goes only now, so it stays visible during the checks and is gone before the new
  // one is made.
  RemovePromoProductButton();
  FitToSafeArea(m_CurrentProductPromoDefinition->UseCanvasSafeArea);
  m_CurrentProductPromoButton =
      Instantiate(m_CurrentProductPromoDefinition->ButtonPrefab.Get(), &m_ContentContainer->Owner());
  Ref<IProductPromoButton> button = m_CurrentProductPromoButton->Get<IProductPromoButton>();
  if (!button) {
    Log::Warning(
        "[ Product Promo ] Promo definition button prefab is missing a component that uses "
        "IProductPromoButton. Please attach one in order to hook up the OnOpenAction.");
    co_return;
  }
  if (triggerImpression) Track(ProductPromoAnalytics::Event_ProductPromoIconImpression);
  // Set before the slide is awaited, so the button already works while it moves.
  button->OpenAction = {this, &ProductPromoController::DispatchOpenAction};
  co_await button->Show(isAnimated, m_ContentContainer);
}

void ProductPromoController::FitToSafeArea(bool useSafeArea) {
  // Only the first resizer found is used; without one the promotion's safe area choice has no
  // effect.
  auto resizers = GetAllBelow<MirelUI::SafeAreaCanvasResizer>();
  if (resizers.empty()) return;
  useSafeArea ? resizers.front()->ResizeRootToSafeArea() : resizers.front()->ResetRootToNotUseSafeArea();
  resizers.front()->SetEnabled(useSafeArea);
}

void ProductPromoController::Track(const char* event) const {
  StoreAnalytics::TrackEvent(event, {{"Product Promo", m_CurrentProductPromoDefinition->AnalyticsContext}});
}
void ProductPromoController::DispatchOpenAction() {
  if (!OpenAction || !m_CurrentProductPromoDefinition) return;
  Track(ProductPromoAnalytics::Event_ProductPromoIconClick);
  OpenAction(m_CurrentProductPromoDefinition->NavigateToScene);
}

}  // namespace MirelProductPromo
