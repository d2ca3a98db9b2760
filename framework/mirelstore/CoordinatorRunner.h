#pragma once
// Runs flows of screens, one at a time, and keeps the stack of those that are open. One more task may wait.
#include <memory>
#include <vector>

#include "framework/mirelstore/ViewLoader.h"

namespace MirelStore {

class RootViewController;

// A flow of screens: the parental gate, the parents' area. It runs once. What it gives to screens as
// callbacks holds it alive: capture Self().
class Coordinator : public std::enable_shared_from_this<Coordinator> {
 public:
  virtual ~Coordinator() = default;
  std::string Context = "Unknown";  // where it was opened from, for analytics
  virtual engine::Routine RunImpl() = 0;
};

class CoordinatorRunner : public engine::Component {
 public:
  using LoaderRef = std::shared_ptr<ViewLoader>;
  // Around the time in which it works or shows screens.
  engine::Event<> OnStartedRunning, OnStoppedRunning;

  void Initialize(engine::Ref<RootViewController> root);
  bool IsOpen() const { return !m_ViewLoaders.empty(); }
  bool IsBusy() const { return m_IsBusy; }
  bool IsBusyOrOpen() const { return IsBusy() || IsOpen(); }

  // After the current task; refused when another one waits already.
  void RunNext(engine::Routine task);
  void RunNext(std::shared_ptr<Coordinator> coordinator);
  // In place of the one in front, or on top of it.
  void OpenView(LoaderRef viewLoader, bool animated = true, bool keepPrevious = false);
  // Closes the one in front. The block runs when nothing is left to do.
  void CloseIfNotBusy(engine::Action block = {}, bool animateLastView = false);
  void OnEscapeButtonPressed();

 private:
  engine::Routine Run();
  void BeginRunning();
  void EndRunning();
  void MarkTopBusy(bool busy);
  engine::Routine Show(LoaderRef viewLoader, bool animated, bool keepPrevious, bool animateLastView);
  engine::Routine Open(LoaderRef viewLoader, bool animated);
  engine::Routine Close(LoaderRef viewLoader, bool closeAll, bool animated);

  engine::Ref<RootViewController> m_Root;
  std::vector<LoaderRef> m_ViewLoaders;  // the front one last
  engine::Routine m_CurrentTask, m_NextTask;
  engine::Action m_InvokeActionAfterCurrentTask;
  bool m_IsBusy = false, m_StartedRunning = false;
};

}  // namespace MirelStore
