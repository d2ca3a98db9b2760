#pragma once
// One colour with a round hole: the hole closes over the old scene and opens on the new one.
#include "engine/core/Event.h"
#include "framework/play/navigation/SceneTransition.h"

namespace engine {
class AudioClip;
class Mesh;
}  // namespace engine

namespace MirelNavigation {

class CircleWipeTransition : public SceneTransition {
 public:
  void Fields(engine::FieldVisitor& f) override;
  static engine::Ref<CircleWipeTransition> Create();  // from the wipe template

  engine::Event<SceneController*, SceneTransition*> WillTransitionIn, WillTransitionOut;
  // Named after what the scene does: the one that goes out is heard when the wipe opens.
  const engine::Ref<engine::AudioClip>& AudioClipIn() const { return m_AudioClipIn; }
  const engine::Ref<engine::AudioClip>& AudioClipOut() const { return m_AudioClipOut; }
  void SetAudioClips(engine::Ref<engine::AudioClip> in, engine::Ref<engine::AudioClip> out);
  // The sound lasts as long as the wipe.
  bool ScalePitchWithDuration() const { return m_ScalePitchWithDuration; }
  void SetScalePitchWithDuration(bool scale) { m_ScalePitchWithDuration = scale; }
  float Delay() const { return m_Delay; }
  void SetDelay(float seconds) { m_Delay = seconds; }
  void SetFocus(engine::Vector2 viewportPoint) { m_Focus = viewportPoint; }  // where the circle's middle is

  // The frame with its hole, in the space of `transform`. A radius of 1 clears the screen.
  static void UpdateMesh(float from, float to, float t, const engine::SceneObject& transform,
                         const engine::Camera& camera, engine::Vector2 focus);
  static const engine::Ref<engine::Mesh>& SharedMesh();  // all wipes draw the same one

  void OnStart() override;
  engine::Routine Run() override;
  void OnSceneWillTransitionOut(SceneController* controller, SceneTransition* transition) override;
  void OnSceneDidTransitionOut(SceneController* controller, SceneTransition* transition) override;
  void OnSceneWillTransitionIn(SceneController* controller, SceneTransition* transition) override;

 private:
  void Init();
  void Draw(float from, float to, float t);
  void UpdateFill();
  void PlaySound(const engine::Ref<engine::AudioClip>& clip);
  engine::Ref<engine::AudioClip> m_AudioClipIn, m_AudioClipOut;
  engine::Ref<engine::SceneObject> m_CameraTransform, m_FillTransform;
  bool m_ScalePitchWithDuration = false;
  engine::Ref<engine::Camera> m_Camera;
  engine::Ref<engine::MeshRenderer> m_FillRenderer;
  bool m_IsInitialized = false;
  float m_Delay = 0;
  engine::Vector2 m_Focus;
};

}  // namespace MirelNavigation
