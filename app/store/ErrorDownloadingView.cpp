/*
 * Fills a popup for a failed download: the error code selects a localised text, and one primary
 * colour tints both the bold words in it and the two graphics of the close button.
 */
#include "app/store/ErrorDownloadingView.h"

#include "engine/ui/Text.h"
#include "framework/parents/screens/texts/TextUtil.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using MirelContentDownloader::DownloadError;

namespace VornaletBundle {

void ErrorDownloadingView::Fields(FieldVisitor& f) {
  ActionView::Fields(f);
  f("m_CloseButtonUpGraphic", m_CloseButtonUpGraphic);
  f("m_CloseButtonDownGraphic", m_CloseButtonDownGraphic);
  f("m_ColorVariant1", m_ColorVariant1), f("m_ColorVariant2", m_ColorVariant2);
}

std::string ErrorDownloadingView::GetBodyText() const {
  // Each text goes by its key, with the English wording passed along as the default.
  auto text = [](const char* key, const char* english) {
    return MirelLocalization::LocalizationUtil::GetString(key, english);
  };
  // Both disk errors share one text. A connection that was missing is worded differently from one
  // lost on the way, and any error not listed gets the generic text.
  switch (Error) {
    case DownloadError::InsufficientDiskSpace:
    case DownloadError::RunOutOfDiskSpace:
      return text("DownloadErrorPopup.Error.Text.RunOutOfDiskSpace",
                  "No <b>space</b> left. Try removing some unused apps!");
    case DownloadError::NoInternet:
      return text("DownloadErrorPopup.Error.Text.NoInternet",
                  "Connect to the <b>internet</b> to download for offline play.");
    case DownloadError::NoWifi:
      return text("DownloadErrorPopup.Error.Text.NoWi-Fi",
                  "Connect to <b>WiFi</b> to download for offline play.");
    case DownloadError::LostInternet:
      return text("DownloadErrorPopup.Error.Text.LostInternet",
                  "Oh no! You lost your <b>internet</b> connection.");
    case DownloadError::LostWifi:
      return text("DownloadErrorPopup.Error.Text.LostWi-Fi", "Oh no! You lost your <b>WiFi</b> connection.");
    default:
      return text("ErrorGenericView.Body.Text", "Something went wrong. Please <b>try again</b>!");
  }
}

void ErrorDownloadingView::SetBodyText(const std::string& text) {
  // The colour is worked into the text here, so PrimaryColor must be set beforehand; a later
  // change needs the text set again.
  if (Base().BodyText)
    Base().BodyText->SetText(MirelStore::TextUtil::ReplaceBoldInString(text, PrimaryColor, true));
}

void ErrorDownloadingView::InitializeDummyValues() {
  ActionView::InitializeDummyValues();
  // Set after the base class, so that this colour wins over any it may have chosen.
  PrimaryColor = m_ColorVariant1;
}

void ErrorDownloadingView::Repaint() {
  // Either graphic may be absent from a layout and is then passed over.
  for (const Ref<Graphic>& graphic : {m_CloseButtonUpGraphic, m_CloseButtonDownGraphic})
    if (graphic) graphic->SetColor(PrimaryColor);
  ActionView::Repaint();
}

}  // namespace VornaletBundle
