#pragma once
// The driver of one scene, on its only root object: everything that belongs to the scene lies below it.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "framework/delivery/assets/SceneReference.h"
#include "framework/play/navigation/SceneTransitionObserver.h"

namespace MirelNavigation {

class LoadingIndicator;

class SceneController : public engine::Component, public ISceneTransitionObserver {
 public:
  // The scene that it was registered for; set by the navigator.
  MirelCore::SceneReference Scene;
  engine::SceneObject& Content() const { return Owner(); }

  virtual bool IsReady() { return true; }
  void OnCreate() override { RegisterWithSceneNavigator(); }  // overrides call it
  virtual void OnWillBeDestroyed() {}
  void RegisterWithSceneNavigator();
};

class IDelayableSceneController {
 public:
  virtual ~IDelayableSceneController() = default;
  virtual void AddIsReadyCheck(engine::Delegate<bool()> check) = 0;
  virtual void RemoveIsReadyCheck(const engine::Delegate<bool()>& check) = 0;
};

// Holds the incoming transition back until its readiness checks have passed, and gives the callbacks as
// events.
class DelayableSceneController : public SceneController, public IDelayableSceneController {
 public:
  using TransitionEvent = engine::Event<SceneController*, SceneTransition*>;
  TransitionEvent WillTransitionOut, DidTransitionOut, WillTransitionIn, DidTransitionIn;

  // True once every check has passed; the checks are then forgotten.
  bool IsReady() override;
  void AddIsReadyCheck(engine::Delegate<bool()> check) override {
    m_IsReadyChecks.push_back(std::move(check));
  }
  void RemoveIsReadyCheck(const engine::Delegate<bool()>& check) override;

  void OnSceneWillTransitionOut(SceneController* c, SceneTransition* t) override { WillTransitionOut(c, t); }
  void OnSceneDidTransitionOut(SceneController* c, SceneTransition* t) override { DidTransitionOut(c, t); }
  void OnSceneWillTransitionIn(SceneController* c, SceneTransition* t) override { WillTransitionIn(c, t); }
  void OnSceneDidTransitionIn(SceneController* c, SceneTransition* t) override { DidTransitionIn(c, t); }

  // False, with the given objects left alone, when the navigator can't take it now.
  static bool NavigateToScene(const MirelCore::SceneReference& scene, SceneTransition* transitionOut,
                              SceneTransition* transitionIn, LoadingIndicator* progressIndicator,
                              bool unloadCurrentScene);

 private:
  std::vector<engine::Delegate<bool()>> m_IsReadyChecks;
};

// A scene that can stand still while something covers it.
class IPausableSceneController {
 public:
  virtual ~IPausableSceneController() = default;
  virtual bool IsPaused() const = 0;
  virtual void SetPaused(bool paused) = 0;
};

}  // namespace MirelNavigation
