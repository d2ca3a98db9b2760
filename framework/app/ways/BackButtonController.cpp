/*
 * Polls the back key each frame and, depending on the navigator's state, sends the app to the
 * background, returns to the project or does nothing.
 */
#include "framework/app/ways/BackButtonController.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "framework/app/ways/ProjectInfo.h"
#include "framework/app/ways/ProjectNavigator.h"

using namespace engine;

namespace VornaletApp {

void BackButtonController::Fields(FieldVisitor& f) { f("m_ShouldEnable", m_ShouldEnable); }

void BackButtonController::SetShouldEnable(bool enable) {
  // Only a change from off to on notes the frame; repeating true doesn't block the key again. If a
  // press in frame 120 makes a module give the key back, OnFrame ignores it in 120 and listens
  // from 121.
  if (enable && !m_ShouldEnable) m_EnabledInFrame = Time::FrameCount();
  m_ShouldEnable = enable;
}

void BackButtonController::LeaveKeyToModule(bool leave) {
  if (Ref<BackButtonController> keys = Instance()) keys->SetShouldEnable(!leave);
}

void BackButtonController::MoveAppToBackground() { Application::MoveToBackground(); }

// A press that made a module give the key back is used up.
void BackButtonController::OnFrame() {
  if (!m_ShouldEnable || m_EnabledInFrame == Time::FrameCount() || !Input::KeyWentDown(Key::kEscape)) return;
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  if (!navigator) return;
  if (navigator->State() == ProjectNavigatorState::Project && ProjectInfo::Instance() &&
      ProjectOptions::IsStandalone())
    return MoveAppToBackground();
  // In other states the press has no effect.
  bool isAway = navigator->State() == ProjectNavigatorState::Content ||
                navigator->State() == ProjectNavigatorState::Error;
  if (isAway && navigator->IsReady()) navigator->TryNavigateToProject();
}

}  // namespace VornaletApp
