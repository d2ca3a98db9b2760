/*
 * Notices that differ from a plain ActionView in their words alone: each brings its own body
 * sentence, and those that offer another try also label the main button.
 */
#pragma once
// What the flows say when something doesn't work.
#include "framework/parents/screens/views/ActionView.h"

namespace MirelStore {

class ErrorGenericView : public ActionView {
 protected:
  std::string GetBodyText() const override;
};

class ErrorNoInternetView : public ActionView {
 protected:
  std::string GetBodyText() const override;
};

class ErrorNoInternetRetryView : public ActionView {
 protected:
  std::string GetBodyText() const override;
  std::string GetPrimaryButtonText() const override;
};

class ErrorTroubleConnectingView : public ActionView {
 protected:
  std::string GetBodyText() const override;
  std::string GetPrimaryButtonText() const override;
};

}  // namespace MirelStore
