#pragma once
// The flow around the panel: grown-ups pass the gate before they see details or a store page. The banner that
// opened it hides meanwhile.
#include "framework/parents/flows/Coordinator.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationController.h"
#include "framework/parents/screens/views/ActionView.h"

namespace MirelCrossAppNavigation {

class CrossAppNavigationView : public MirelStore::ActionView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnWillAppear(bool animated) override;
  void OnEscapeButtonPressed() override;
  AppAction ProductDownloadAction;
  CrossAppNavigationController::RequestAction RequestPermissionToOpenAppDetailsAction;

 private:
  engine::Ref<CrossAppNavigationController> m_CrossAppNavigationController;
};

class CrossAppNavigationCoordinator : public MirelStore::Coordinator {
 public:
  engine::Action CloseAction, BannerHideAction, BannerShowAction;
  engine::Routine RunImpl() override;

 private:
  // Behind the gate, which opens on top of the panel.
  void RunParentalLock(engine::Action next);
  void OnProductRequestedDownload(StoreBundlesAppName appName);
  void OnProductRequestedOpenAppDetails(StoreBundlesAppName appName,
                                        CrossAppNavigationController& controller);
};

}  // namespace MirelCrossAppNavigation
