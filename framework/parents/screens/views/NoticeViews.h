#pragma once
// Small screens that tell parents something.
#include "framework/parents/screens/views/ActionView.h"

namespace MirelStore {

class WelcomeToAppView : public ActionView {};
class UpdateAvailableView : public ActionView {};
class BundlesLaunchInfoView : public ActionView {};
class ProgressiveDisclosureAllItemsAlreadyAddedView : public ActionView {};

// Its sentence counts: the template's text has a form a number.
class CountingActionView : public ActionView {
 protected:
  void ApplyLocalization() override;
  virtual int Count() const = 0;  // below 0: the sentence stays as it is
};

class ProgressiveDisclosureMoreInfoView : public CountingActionView {
 public:
  int ContentCount = 3;

 protected:
  int Count() const override { return ContentCount; }
};

}  // namespace MirelStore
