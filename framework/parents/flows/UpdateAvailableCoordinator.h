#pragma once
// Tells parents of a new version of the app, once a version.
#include "framework/parents/flows/Coordinator.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/AppInfoUtil.h"
#include "framework/parents/screens/views/NoticeViews.h"

namespace MirelStore {

class UpdateAvailableCoordinator : public Coordinator {
 public:
  // The notice is about to be shown; there is nothing to show; it was closed.
  engine::Action ImpressionAction, ExitAction, CloseAction;
  bool ShowActivityIndicator = false;  // while the server is asked
  static std::string UpdateAvailableUrl();
  engine::Routine RunImpl() override;

 protected:
  virtual void OnExit() { ExitAction(); }
  virtual void OnImpression() { ImpressionAction(); }
  virtual void OnClose() { CloseAction(); }
  virtual void OnUpdateApp();
  virtual std::shared_ptr<IViewLoader> CreateActivityIndicator();
  virtual std::shared_ptr<IViewLoader> CreateUpdateAvailableViewLoader(engine::Action closeAction,
                                                                       engine::Action updateAppAction);

 private:
  engine::Routine Prompt();
  static engine::Routine TellAtTitle(IConfigModel::Operation operation, std::string context);
  bool IsWorthTelling(const Version& announced);
  void Close();
  void Update();
  bool m_WasUpdateAvailableClicked = false;
};

}  // namespace MirelStore
