/*
 * Tells the app's BackButtonController whether the toy takes the back key, and passes a press to
 * the last enabled BackKey. The toy has the key while a BackKey is enabled or KeepForToy holds it.
 */
#include "toolkit/visit/BackKey.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "framework/app/ways/BackButtonController.h"

using namespace engine;
using VornaletApp::BackButtonController;

namespace Toolkit {

static bool isKept = false;
static int64_t usedInFrame = -1;  // one press never closes two things

void BackKey::KeepForToy(bool keep) {
  isKept = keep;
  BackButtonController::LeaveKeyToModule(keep || !Instances().empty());
}

void BackKey::OnEnable() {
  MultiBehaviour::OnEnable();
  BackButtonController::LeaveKeyToModule(true);
}
void BackKey::OnDisable() {
  MultiBehaviour::OnDisable();
  if (Instances().empty() && !isKept) BackButtonController::LeaveKeyToModule(false);
}

void BackKey::OnFrame() {
  if (Instances().back() != this || !Input::KeyWentDown(Key::kEscape)) return;
  // If onBack disables this one, another becomes the last within the same frame; the frame number
  // keeps it from taking the same press.
  if (std::exchange(usedInFrame, Time::FrameCount()) != Time::FrameCount()) onBack();
}

}  // namespace Toolkit
