/*
 * Looks up the sentences and retry labels of the error screens by key, each with an English
 * default. What a class doesn't override comes back empty from ActionView, and so the template's
 * own text stays.
 */
#include "framework/parents/screens/views/ErrorViews.h"

#include "framework/texts/LocalizationUtil.h"

using MirelLocalization::LocalizationUtil;

namespace MirelStore {

std::string ErrorGenericView::GetBodyText() const {
  return LocalizationUtil::GetString("ErrorGenericView.Body.Text",
                                     "Something went wrong. Please <b>try again</b>!");
}
std::string ErrorNoInternetView::GetBodyText() const {
  return LocalizationUtil::GetString("ErrorNoInternetView.Body.Text", "Oops. No <b>internet connection</b>");
}
// The key is the one ErrorNoInternetView uses, so one translation serves both screens; the
// defaults differ by the exclamation mark.
std::string ErrorNoInternetRetryView::GetBodyText() const {
  return LocalizationUtil::GetString("ErrorNoInternetView.Body.Text", "Oops. No <b>internet connection</b>!");
}
std::string ErrorNoInternetRetryView::GetPrimaryButtonText() const {
  return LocalizationUtil::GetString("ErrorNoInternetView.PrimaryButton.Text", "Retry");
}
std::string ErrorTroubleConnectingView::GetBodyText() const {
  return LocalizationUtil::GetString("ErrorTroubleConnectingView.Body.Text",
                                     "Hmm - we're having <b>trouble connecting</b>.");
}
std::string ErrorTroubleConnectingView::GetPrimaryButtonText() const {
  return LocalizationUtil::GetString("ErrorTroubleConnectingView.PrimaryButton.Text", "Retry");
}

}  // namespace MirelStore
