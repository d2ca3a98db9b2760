/*
 * Offers a display that is driven from outside: the owner calls ShowState and listens to the four
 * events. Progress is handed over as a function to be asked, not as a number.
 */
#pragma once
// The play and download widget: one icon a state, a main button, and the question whether a download shall
// stop.
#include "app/menu/widget/CancelButton.h"
#include "app/menu/widget/MenuModuleButton.h"
#include "app/menu/widget/MenuModuleWidgetTransition.h"

namespace VornaletBundle {

class MenuModuleWidget : public engine::Component {
 public:
  // Unknown is the value before the first ShowState, and is kept apart from Download although both
  // share an icon.
  enum class State { Unknown, Download, Queued, Downloading, Play, Error, Removal };
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

  engine::Event<> OnMainButtonPressed, OnMainButtonLongPressed, OnCancelButtonPressed, OnCancelButtonResigned;

  void ShowState(State state, bool animated);
  State CurrentState() const { return m_CurrentState; }
  void ResetIcon();
  void SetInteractionsEnabled(bool enabled);
  void ShowCancelButton();
  void HideCancelButton();
  void SetIconColor(const engine::Color& color);
  void SetAlpha(float alpha);
  void SetDownloadProgress(engine::Delegate<float()> progress);

 private:
  using Icon = engine::Ref<MenuModuleWidgetIcon>;
  // Adds the component on first use, so the widget's object needn't carry one beforehand.
  MenuModuleWidgetTransition& Transition() { return *Owner().GetOrAdd<MenuModuleWidgetTransition>(); }
  // May be unset; the colour and alpha setters skip those that are.
  Icon m_DownloadIcon, m_QueuedIcon, m_DownloadingIcon, m_PlayIcon, m_ErrorIcon, m_RemovalIcon;
  engine::Ref<CancelButton> m_CancelButton;
  engine::Ref<MenuModuleButton> m_MenuModuleButton;
  State m_CurrentState = State::Unknown;
};

}  // namespace VornaletBundle
