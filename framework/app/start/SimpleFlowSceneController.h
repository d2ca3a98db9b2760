#pragma once
// A scene that leads to one next scene, loaded ahead.
#include "framework/play/navigation/SceneController.h"

namespace VornaletApp {

class SimpleFlowSceneController : public MirelNavigation::DelayableSceneController {
 public:
  using SceneReference = MirelCore::SceneReference;
  using Controller = MirelNavigation::SceneController;
  using Transition = MirelNavigation::SceneTransition;
  void Fields(engine::FieldVisitor& f) override;
  void OnReset() override { m_ShouldPreloadNextScene = true; }
  void OnStart() override { PreloadNextScene(); }

  const SceneReference& NextScene() const { return m_NextScene; }
  void SetNextScene(const SceneReference& scene) { m_NextScene = scene; }
  bool ShouldPreloadNextScene() const { return m_ShouldPreloadNextScene; }
  void SetShouldPreloadNextScene(bool preload) { m_ShouldPreloadNextScene = preload; }
  // Templates that are copied for each navigation; without them it fades, and shows nothing in between.
  void SetCustomLoader(engine::Ref<engine::SceneObject> loader) { m_CustomLoader = loader; }
  void SetCustomTransition(engine::Ref<engine::SceneObject> transition) { m_CustomTransition = transition; }

  virtual bool NavigateToNextScene() { return NavigateToScene(m_NextScene); }
  // False, with nothing made, when the navigator can't take it now.
  virtual bool NavigateToScene(const SceneReference& sceneReference);
  virtual void PreloadNextScene();

  void FadeMasterVolumeIn(float duration = 1);
  void FadeMasterVolumeOut(float duration = 0.5f);

 protected:
  void SetTouchAreasEnabled(bool enabled);  // all below this object

 private:
  engine::Ref<Transition> MakeTransition(bool isOut) const;
  SceneReference m_NextScene;
  bool m_ShouldPreloadNextScene = false;
  engine::Ref<engine::SceneObject> m_CustomLoader, m_CustomTransition;
};

}  // namespace VornaletApp
