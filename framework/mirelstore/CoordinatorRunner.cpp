/*
 * Runs tasks one after another and keeps the stack of open screens. RunNext fills the current slot
 * or the single waiting one, and the endless Run routine awaits them in turn. Opening and closing
 * screens are tasks too, made by Show, so a transition never overlaps another task of this runner.
 * BeginRunning and EndRunning bracket a stretch of work and mark the front view busy meanwhile.
 */
#include "framework/mirelstore/CoordinatorRunner.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "framework/mirelstore/RootViewController.h"

using namespace engine;

namespace MirelStore {

void CoordinatorRunner::Initialize(Ref<RootViewController> root) {
  m_Root = root;
  if (m_Root) m_Root->OnBackButtonPressedAction = {this, &CoordinatorRunner::OnEscapeButtonPressed};
  StartRoutine(Run());
}

// --- Tasks

void CoordinatorRunner::RunNext(Routine task) {
  if (m_NextTask)
    return Log::Error("[CoordinatorRunner] Cannot run coordinator/coroutine. A task is already pending.");
  if (m_CurrentTask) {
    m_NextTask = task;
    return;
  }
  m_CurrentTask = task;
  // Set here and not in Run, so that IsBusy is true at once, even before Run wakes on a later
  // frame.
  m_IsBusy = true;
  BeginRunning();
}

// The pointer is taken by value, so the routine itself owns the coordinator for as long as RunImpl
// runs.
static Routine RunToItsEnd(std::shared_ptr<Coordinator> coordinator) { co_await coordinator->RunImpl(); }
void CoordinatorRunner::RunNext(std::shared_ptr<Coordinator> coordinator) {
  RunNext(RunToItsEnd(std::move(coordinator)));
}

Routine CoordinatorRunner::Run() {
  while (true) {
    while (!m_CurrentTask) co_await NextFrame();
    while (m_CurrentTask) {
      Routine task = m_CurrentTask;
      // m_CurrentTask stays set during the wait, so a RunNext from inside the task lands in
      // m_NextTask and follows directly.
      co_await task;
      m_CurrentTask = std::exchange(m_NextTask, {});
      if (m_CurrentTask) continue;
      m_IsBusy = false;
      // Taken out before the call, so the block runs once and may itself register a new one. If it
      // starts a task, the inner loop goes on and EndRunning waits.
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
  // A task started by the block above finds the flag still set, so the same stretch isn't
  // announced twice.
  if (std::exchange(m_StartedRunning, true)) return;
  MarkTopBusy(true);
  // Tells listeners only when no screen is open. Opening a first screen fires OnStartedRunning;
  // OnStoppedRunning comes after the task that closes the last one, not after the opening.
  if (!IsOpen()) OnStartedRunning();
}

void CoordinatorRunner::EndRunning() {
  if (!std::exchange(m_StartedRunning, false)) return;
  MarkTopBusy(false);
  if (!IsOpen()) OnStoppedRunning();
}

// --- Screens

void CoordinatorRunner::OpenView(LoaderRef viewLoader, bool animated, bool keepPrevious) {
  RunNext(Show(std::move(viewLoader), animated, keepPrevious, false));
}

void CoordinatorRunner::CloseIfNotBusy(Action block, bool animateLastView) {
  // An empty block leaves an earlier one in place; a new one replaces it.
  if (block) m_InvokeActionAfterCurrentTask = block;
  RunNext(Show(nullptr, true, false, animateLastView));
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
    // The top is already popped, so this is true only if no screen remains below and none follows.
    // Only then does the backdrop leave and animateLastView count: with two screens open, a close
    // animates the upper one by animated.
    bool closeAll = !IsOpen() && !viewLoader;
    co_await Close(top, closeAll, closeAll ? animateLastView : animated);
  }
  if (!viewLoader) co_return;
  m_ViewLoaders.push_back(viewLoader);
  co_await Open(viewLoader, animated);
}

Routine CoordinatorRunner::Open(LoaderRef viewLoader, bool animated) {
  if (m_Root) co_await viewLoader->LoadView(Ref<SceneObject>(&m_Root->CanvasRoot()));
  viewLoader->OnViewDidLoad();
  if (!viewLoader->View()) {
    Log::Error("View is null for " + viewLoader->Name());
    co_return;
  }
  co_await m_Root->Appear(animated, viewLoader->View()->IsFullscreen());
  viewLoader->View()->Owner().SetActive(true);
  // The view stays busy through its transition; EndRunning releases it once no task is left.
  viewLoader->View()->IsBusy = true;
  viewLoader->OnViewWillAppear(animated);
  co_await viewLoader->View()->Appear(animated);
  viewLoader->OnViewDidAppear(animated);
}

Routine CoordinatorRunner::Close(LoaderRef viewLoader, bool closeAll, bool animated) {
  viewLoader->OnViewWillDisappear(animated);
  if (viewLoader->View()) co_await viewLoader->View()->Disappear(animated);
  if (closeAll && m_Root) co_await m_Root->Disappear(false);
  viewLoader->OnViewDidDisappear(animated);
  // Destroyed last, because OnViewDidDisappear may still use the view.
  if (viewLoader->View()) Destroy(&viewLoader->View()->Owner());
}

}  // namespace MirelStore
