#include "modules/Gizmoro/game/Scenes.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;
using Toolkit::FadeQuad;

namespace Gizmoro {

void IntroSceneController::OnSceneDidTransitionIn(MirelNavigation::SceneController* controller,
                                                  MirelNavigation::SceneTransition* transition) {
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  StartRoutine(GoOn());
}
// The worlds have the same picture behind them: it stays as it is.
Routine IntroSceneController::GoOn() {
  FadeQuad::SkipNextFadeIn();
  while (!NavigateToNextScene()) co_await NextFrame();
}

void CameraAndMusicFade::OnStart() {
  for (const Ref<AudioSource>& source : Owner().GetAll<AudioSource>())
    audioToFade_.push_back({source, source->Volume()});
  FadeQuad::Instance()->OnFade.Add(this, &CameraAndMusicFade::OnFade);
}

// A scene's first second belongs to its own fade.
void CameraAndMusicFade::OnFade(float factor) {
  if (Time::SinceSceneLoad() <= 1) return;
  for (const Music& music : audioToFade_) music.source->SetVolume((1 - factor) * music.volume);
}

}  // namespace Gizmoro
