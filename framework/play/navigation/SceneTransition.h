#pragma once
// Covers the old scene, or reveals the new one. One object serves one direction of one navigation.
#include <string>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "framework/play/navigation/SceneTransitionObserver.h"

namespace engine {
class Camera;
class Material;
class MeshRenderer;
}  // namespace engine

namespace MirelNavigation {

enum class Directions { In, Out };

class SceneTransition : public engine::Component, public ISceneTransitionObserver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnReset() override;

  int CameraDepth = 0;  // when the transition's own camera draws
  float Duration = 0;   // seconds
  int Layer = 0;        // of its own objects
  Directions Direction = Directions::In;

  virtual engine::Routine Run();                                             // a frame
  void OnSceneDidTransitionIn(SceneController*, SceneTransition*) override;  // destroys its own object

  // A copy, switched off, of the template at that path in the resource store. None when there is none.
  static engine::Ref<SceneTransition> Create(const std::string& resourcePath);

 protected:
  // What it draws is seen by its own camera alone, whatever others look at, and covers the scene's canvases,
  // too.
  void StandApart(engine::Camera& camera);
};

// Draws nothing. The navigator's default.
class EmptyTransition : public SceneTransition {
 public:
  static engine::Ref<EmptyTransition> Create();
  void OnSceneDidTransitionOut(SceneController* controller, SceneTransition*) override;
  void OnSceneWillTransitionIn(SceneController* controller, SceneTransition*) override;

 private:
  engine::Ref<SceneController> PreviousSceneController;
};

// Fades to the colour of its material and back. The app's default.
class FadeTransition : public SceneTransition {
 public:
  void Fields(engine::FieldVisitor& f) override;
  static engine::Ref<FadeTransition> Create();  // from the fade template
  // All fade to this one from now on; without opacity, to the colour of their material.
  static void SetColor(const engine::Color& color) { color_ = color; }
  void OnStart() override { Veil(); }
  engine::Routine Run() override;
  void OnSceneDidTransitionOut(SceneController* controller, SceneTransition*) override;
  void OnSceneWillTransitionIn(SceneController* controller, SceneTransition*) override;

  engine::Camera& Camera();          // made on first use
  class FadeTransitionVeil& Veil();  // made on first use

 private:
  engine::Ref<engine::Material> Material;
  engine::Ref<engine::Camera> m_Camera;
  engine::Ref<FadeTransitionVeil> m_Veil;
  static inline engine::Color color_{0, 0, 0, 0};
};

class FadeTransitionVeil : public engine::Component {
 public:
  float Duration = 0;
  float To = 0;
  float From() const { return m_From; }
  void SetFrom(float alpha);  // shows at once
  engine::MeshRenderer& Renderer();
  engine::Routine Run();

 private:
  void SetAlpha(float alpha);
  float m_From = 0;
  engine::Ref<engine::MeshRenderer> m_Renderer;
};

}  // namespace MirelNavigation
