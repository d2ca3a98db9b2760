/*
 * Turns the pause message into a toggle that stops or restarts the clock, mutes the train and the
 * stations, and slides the panel in or out. PauseButton only posts that message, and
 * PauseController answers it. isPaused_ ties clock, sound and panel together, so a change of state
 * goes through Pause and Resume.
 */
#include "modules/Tracklet/gui/Pause.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

void PauseButton::OnButtonPressed() { Messenger<>::postMessage(MessageType::PauseGame); }

void PauseController::OnCreate() {
  pauseGUI->SetActive(false);
  Messenger<>::addListener(MessageType::PauseGame, {this, &PauseController::PauseGame});
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance())
    navigator->WillNavigateToProject.Add(this, &PauseController::Leave);
}
void PauseController::OnDestroy() {
  // The time scale is global and would stay at 0 after this component is gone.
  if (isPaused_) Time::SetTimeScale(1);
}
void PauseController::Leave(const Ref<VornaletApp::ContentInfo>&) {
  if (isPaused_) Resume();
}

void PauseController::PauseGame() { isPaused_ ? Resume() : Pause(); }

// Whistle, brakes and a burning fuse would sound until the clock goes on.
static void MuteRide(bool muted) {
  // Sources on inactive objects are included, so one switched on during the pause is silent too.
  // Both roots have to be in the scene.
  for (const char* part : {"/Train", "/Stations"})
    for (const Ref<AudioSource>& source : Utils::Find(part)->GetAllBelow<AudioSource>(Inactive::kInclude))
      source->SetMute(muted);
}

void PauseController::Pause() {
  isPaused_ = true;
  Time::SetTimeScale(0);
  MuteRide(true);
  // From the side, or from where it was on its way out.
  if (!pauseGUI->ActiveSelf())
    RectTransform::Of(pauseGUI.Get())->SetAnchoredPosition({-RectTransform::Of(&Owner())->Width(), 0});
  pauseGUI->SetActive(true);
  Slide(true);
}
void PauseController::Resume() {
  isPaused_ = false;
  Time::SetTimeScale(1);
  MuteRide(false);
  Slide(false);
}

void PauseController::Slide(bool in) {
  Tweens& tweens = Tweens::Of(*pauseGUI);
  tweens.StopAll();
  RectTransform* panel = RectTransform::Of(pauseGUI.Get());
  // Starts wherever the panel is now, so turning back halfway does not jump. With an owner 800
  // wide, closing from -200 runs from -200 to -800.
  float from = panel->AnchoredPosition().x, to = in ? 0 : -RectTransform::Of(&Owner())->Width();
  Tween slide{"slide", in ? showTime : hideTime, 0, in ? Easing::kBounce : Easing::kExponential};
  // Pause has set the time scale to 0, and a scaled tween would never move.
  slide.unscaled = true;
  if (!in) slide.completed = {this, &PauseController::DeactivatePauseGUI};
  tweens.Run(std::move(slide), {this, [panel, from, to](float share) {
                                  panel->SetAnchoredPosition({from + (to - from) * share, 0});
                                }});
}

}  // namespace Tracklet
