#pragma once
// Shown between the two transitions of a navigation.
#include "engine/scene/Component.h"
#include "framework/play/navigation/SceneTransitionObserver.h"

namespace MirelNavigation {

class LoadingIndicator : public engine::Component, public ISceneTransitionObserver {
 public:
  float LoadProgress() const;  // of the scene that the navigator is going to
  void OnSceneDidTransitionIn(SceneController*, SceneTransition*) override;  // destroys its own object
};

// Shows nothing. The navigator's default.
class EmptyLoadProgressIndicator : public LoadingIndicator {
 public:
  static engine::Ref<EmptyLoadProgressIndicator> Create();
};

}  // namespace MirelNavigation
