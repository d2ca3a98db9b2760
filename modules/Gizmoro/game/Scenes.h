#pragma once
// What scenes do when they come and go.
#include <vector>

#include "framework/app/start/SimpleFlowSceneController.h"

namespace engine {
class AudioSource;
}

namespace Gizmoro {

// Shows only for the length of its transitions.
class IntroSceneController : public VornaletApp::SimpleFlowSceneController {
 public:
  void OnSceneDidTransitionIn(MirelNavigation::SceneController* controller,
                              MirelNavigation::SceneTransition* transition) override;

 private:
  engine::Routine GoOn();  // as soon as the app can
};

// The music of its object sinks while the screen fades out.
class CameraAndMusicFade : public engine::Component {
 public:
  void OnStart() override;
  void OnFade(float factor);  // how far the screen is covered

 private:
  struct Music {
    engine::Ref<engine::AudioSource> source;
    float volume = 1;
  };
  std::vector<Music> audioToFade_;
};

}  // namespace Gizmoro
