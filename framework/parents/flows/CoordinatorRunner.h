#pragma once
// Runs flows of screens, one at a time, and keeps the stack of those that are open. One more task may wait.
#include <memory>
#include <vector>

#include "framework/parents/screens/views/ViewLoader.h"

namespace MirelStore {

class Coordinator;
class RootViewController;

class CoordinatorRunner : public engine::Component {
 public:
  using LoaderRef = std::shared_ptr<IViewLoader>;
  // Around the time in which it works or shows screens.
  engine::Event<> OnStartedRunning, OnStoppedRunning;
  engine::Event<View&> OnViewWillAppearAction, OnViewDidAppearAction, OnViewWillDisappearAction,
      OnViewDidDisappearAction;

  void Initialize(engine::Ref<RootViewController> root);
  bool IsOpen() const { return !m_ViewLoaders.empty(); }
  bool IsBusy() const { return m_IsBusy; }
  bool IsBusyOrOpen() const { return IsBusy() || IsOpen(); }

  // After the current task; refused when another one waits already.
  void RunNext(engine::Routine task);
  void RunNext(std::shared_ptr<Coordinator> coordinator);
  // At once, for a flow that waits for another one: co_await runner.RunAsCoroutine(other);
  engine::Routine RunAsCoroutine(engine::Routine task);
  engine::Routine RunAsCoroutine(std::shared_ptr<Coordinator> coordinator);

  // In place of the one in front, or on top of it.
  void OpenView(LoaderRef viewLoader, bool animated = true, bool keepPrevious = false);
  // For a flow that goes on once the screen has appeared.
  engine::Routine OpenViewAsCoroutine(LoaderRef viewLoader, bool animated = true, bool keepPrevious = false);
  // Closes the one in front. The block runs when nothing is left to do.
  void CloseIfNotBusy(engine::Action block = {}, bool animateLastView = false);
  // Closes all of them, when the current task has ended. The block takes the place of one that still waits.
  void CloseAll(engine::Action block);
  void OnEscapeButtonPressed();

 private:
  engine::Routine Run();
  void BeginRunning();
  void EndRunning();
  void MarkTopBusy(bool busy);
  engine::Routine Show(LoaderRef viewLoader, bool animated, bool keepPrevious, bool animateLastView);
  engine::Routine Open(LoaderRef viewLoader, bool animated);
  engine::Routine GiveUp(LoaderRef viewLoader);
  engine::Routine CloseEach();
  engine::Ref<View> Covered() const;
  engine::Routine Close(LoaderRef viewLoader, bool closeAll, bool animated, bool animateLastView);

  engine::Ref<RootViewController> m_Root;
  std::vector<LoaderRef> m_ViewLoaders;  // the front one last
  engine::Routine m_CurrentTask, m_NextTask;
  engine::Action m_InvokeActionAfterCurrentTask;
  bool m_IsBusy = false, m_StartedRunning = false;
};

}  // namespace MirelStore
