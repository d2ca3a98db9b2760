#include "framework/parents/flows/CoordinatorRunner.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "framework/parents/flows/Coordinator.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/screens/views/RootViewController.h"

using namespace engine;

namespace MirelStore {

void CoordinatorRunner::Initialize(Ref<RootViewController> root) {
  m_Root = root;
  StartRoutine(Run());
}

// --- Tasks

void CoordinatorRunner::RunNext(Routine task) {
  if (m_NextTask)
    return Log::Error("[CoordinatorRunner] Cannot run coordinator/coroutine. A task is already pending.",
                      StoreContext::Store());
  if (m_CurrentTask) {
    m_NextTask = task;
    return;
  }
  m_CurrentTask = task;
  m_IsBusy = true;
  BeginRunning();
}

static Routine RunToItsEnd(std::shared_ptr<Coordinator> coordinator) { co_await coordinator->RunImpl(); }
void CoordinatorRunner::RunNext(std::shared_ptr<Coordinator> coordinator) {
  RunNext(RunToItsEnd(std::move(coordinator)));
}

static Routine WaitFor(Routine task) { co_await task; }
Routine CoordinatorRunner::RunAsCoroutine(Routine task) { return WaitFor(StartRoutine(std::move(task))); }
Routine CoordinatorRunner::RunAsCoroutine(std::shared_ptr<Coordinator> coordinator) {
  return RunAsCoroutine(RunToItsEnd(std::move(coordinator)));
}

Routine CoordinatorRunner::Run() {
  while (true) {
    while (!m_CurrentTask) co_await NextFrame();
    while (m_CurrentTask) {
      Routine task = m_CurrentTask;
      co_await task;
      m_CurrentTask = std::exchange(m_NextTask, {});
      if (m_CurrentTask) continue;
      m_IsBusy = false;
      Action block = std::exchange(m_InvokeActionAfterCurrentTask, {});
      block();  // may give it something new to do
    }
    EndRunning();
    co_await NextFrame();
  }
}

void CoordinatorRunner::MarkTopBusy(bool busy) {
  if (IsOpen() && m_ViewLoaders.back()->View()) m_ViewLoaders.back()->View()->IsBusy = busy;
}

void CoordinatorRunner::BeginRunning() {
  if (std::exchange(m_StartedRunning, true)) return;
  MarkTopBusy(true);
  if (!IsOpen()) OnStartedRunning();
}

void CoordinatorRunner::EndRunning() {
  if (!std::exchange(m_StartedRunning, false)) return;
  MarkTopBusy(false);
  if (!IsOpen()) OnStoppedRunning();
}

// --- Screens

void CoordinatorRunner::OpenView(LoaderRef viewLoader, bool animated, bool keepPrevious) {
  RunNext(OpenViewAsCoroutine(std::move(viewLoader), animated, keepPrevious));
}
Routine CoordinatorRunner::OpenViewAsCoroutine(LoaderRef viewLoader, bool animated, bool keepPrevious) {
  return Show(std::move(viewLoader), animated, keepPrevious, false);
}

void CoordinatorRunner::CloseIfNotBusy(Action block, bool animateLastView) {
  if (block) m_InvokeActionAfterCurrentTask = block;
  RunNext(Show(nullptr, true, false, animateLastView));
}

void CoordinatorRunner::CloseAll(Action block) {
  m_InvokeActionAfterCurrentTask = std::move(block);
  m_NextTask = {};  // would only open or close one of them
  RunNext(CloseEach());
}
Routine CoordinatorRunner::CloseEach() {
  while (IsOpen()) co_await Show(nullptr, false, false, false);
}

void CoordinatorRunner::OnEscapeButtonPressed() {
  if (IsOpen() && m_ViewLoaders.back()->View()) m_ViewLoaders.back()->View()->OnEscapeButtonPressed();
}

// Without a loader the front one closes and nothing opens.
Routine CoordinatorRunner::Show(LoaderRef viewLoader, bool animated, bool keepPrevious,
                                bool animateLastView) {
  if (IsOpen() && (!viewLoader || !keepPrevious)) {
    LoaderRef top = m_ViewLoaders.back();
    m_ViewLoaders.pop_back();
    co_await Close(top, !IsOpen() && !viewLoader, animated, animateLastView);
    if (!viewLoader && IsOpen() && m_ViewLoaders.back()->View())
      co_await m_ViewLoaders.back()->View()->Uncover(animated);
  }
  if (!viewLoader) co_return;
  m_ViewLoaders.push_back(viewLoader);
  co_await Open(viewLoader, animated);
}

// The screen below the one in front.
Ref<View> CoordinatorRunner::Covered() const {
  return m_ViewLoaders.size() > 1 ? m_ViewLoaders[m_ViewLoaders.size() - 2]->View() : nullptr;
}

Routine CoordinatorRunner::Open(LoaderRef viewLoader, bool animated) {
  co_await viewLoader->LoadView();
  viewLoader->OnViewDidLoad();
  Ref<View> view = viewLoader->View();
  if (!view) {
    co_await GiveUp(viewLoader);
    co_return;
  }
  if (m_Root) co_await m_Root->Appear(animated, view->IsFullscreen());
  if (Ref<View> covered = Covered()) co_await covered->Cover(view->HidesPrevious(), animated);
  view->Owner().SetActive(true);
  view->IsBusy = true;
  viewLoader->OnViewWillAppear(animated);
  OnViewWillAppearAction(*view);
  co_await view->Appear(animated);
  Log::Info("[CoordinatorRunner] " + viewLoader->Name() + " did appear", StoreContext::Store());
  viewLoader->OnViewDidAppear(animated);
  OnViewDidAppearAction(*view);
}

// A screen that can't be shown must not count as open: nobody could ever close it.
Routine CoordinatorRunner::GiveUp(LoaderRef viewLoader) {
  Log::Error("View is null for " + viewLoader->Name(), StoreContext::Store());
  std::erase(m_ViewLoaders, viewLoader);
  if (!IsOpen() && m_Root) co_await m_Root->Disappear(false);
  if (IsOpen() && m_ViewLoaders.back()->View()) co_await m_ViewLoaders.back()->View()->Uncover(false);
  viewLoader->OnViewDidFailAction();
}

Routine CoordinatorRunner::Close(LoaderRef viewLoader, bool closeAll, bool animated, bool animateLastView) {
  Ref<View> view = viewLoader->View();
  viewLoader->OnViewWillDisappear(animated);
  if (view) OnViewWillDisappearAction(*view);
  if (view) co_await view->Disappear(closeAll ? animateLastView : animated);
  if (closeAll && m_Root) co_await m_Root->Disappear(false);
  viewLoader->OnViewDidDisappear(animated);
  if (!view) co_return;
  OnViewDidDisappearAction(*view);
  view->Owner().SetActive(false);
  Destroy(&view->Owner());
}

}  // namespace MirelStore
