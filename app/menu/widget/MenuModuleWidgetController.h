#pragma once
// Binds the widget to its module's download: shows its state, asks for it, cancels it, and starts play once
// it is there.
#include "app/menu/controls/Positionable.h"
#include "app/menu/widget/MenuModuleWidget.h"
#include "framework/base/objects/CoroutineHelper.h"
#include "framework/delivery/downloads/DownloadItem.h"

namespace VornaletBundle {

class MenuModuleWidgetController : public engine::Component {
 public:
  using DownloadItem = MirelContentDownloader::DownloadItem;
  using DownloadState = MirelContentDownloader::DownloadState;
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

  engine::Event<> PlayAction;
  engine::Event<MirelContentDownloader::DownloadError> DownloadErrorAction;

  // The first icon comes with the item's answer to a refresh.
  void Enable(DownloadItem* item);
  void Disable();
  void DoExternalPress() { OnMainButtonPressed(); }
  void SetIconColor(const engine::Color& color);
  void SetAlpha(float alpha);
  bool IsDownloading() const;
  MenuModuleWidget* PlayButtonWidget() const { return m_PlayButtonWidget.Get(); }

 private:
  void Bind();
  void Unbind();
  void OnMainButtonPressed();
  void OnMainButtonLongPressed();
  void OnCancelButtonPressed();
  void HideCancelButton();
  void OnDownloadItemRefreshed(DownloadItem* item);
  void OnDownloadItemStateChange(DownloadItem* item);
  void OnDownloadItemError(DownloadItem* item);
  void ShowDownloadState(DownloadState state);
  void ShowDownloadIcon(DownloadState state);
  void ShowError();
  engine::Routine HideErrorIconAfterDelay();
  engine::Routine ShowRefreshingIconAfterDelay();
  engine::Routine ShowDownloadingIconAfterProgress();

  engine::Ref<MenuModuleWidget> m_PlayButtonWidget;
  float m_DownloadErrorIconDelay = 3, m_DownloadProgressThreshold = 0.05f, m_DownloadRefreshingIconDelay = 1;
  engine::Ref<ScaleableBouncer> m_Bouncer;
  MirelUtils::CoroutineHelper m_Coroutines{this};
  DownloadItem* m_DownloadItem = nullptr;    // while it is bound; items live for the whole run
  DownloadItem* m_ConfiguredItem = nullptr;  // to bind again when the component is enabled again
  bool m_IsRefreshing = false;
  engine::Listening heard_;
};

}  // namespace VornaletBundle
