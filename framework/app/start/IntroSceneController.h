/*
 * Declares the intro scene as a flow scene that also observes single touches. The animator and its
 * sound come from fields or setters, and the three touch settings share one helper that renews the
 * binding when a value really changes. The animator is hooked up once, at the start.
 */
#pragma once
// The brand's intro: a flip-book with its sound. It moves on at its end, or as soon as somebody touches the
// screen.
#include "framework/app/start/SimpleFlowSceneController.h"
#include "framework/play/touch/Touch.h"

namespace engine {
class AudioClip;
}
namespace MirelAudio {
class AudioPlayer;
}
namespace MirelMesh {
class MeshAnimator;
}

namespace VornaletApp {

class IntroSceneController : public SimpleFlowSceneController, public MirelTouch::ISingleTouchObserver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnReset() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnWillBeDestroyed() override;

  engine::Ref<MirelMesh::MeshAnimator> IntroAnimator() const { return m_IntroAnimator; }
  // Has to come before OnStart, which is where the animator gets its observer and is played; a
  // later one would get neither.
  void SetIntroAnimator(engine::Ref<MirelMesh::MeshAnimator> animator) { m_IntroAnimator = animator; }
  int BrandAudioFrame() const { return m_BrandAudioFrame; }
  void SetBrandAudioFrame(int frame);  // kept inside the animation
  void SetBrandAudio(engine::Ref<engine::AudioClip> audio) { m_BrandAudio = audio; }
  // Null until the animation has reached the brand sound's frame.
  engine::Ref<MirelAudio::AudioPlayer> BrandAudioPlayer() const { return m_BrandAudioPlayer; }

  void SetReceiveTouches(bool receive) { SetBinding(m_ReceiveTouches, receive); }
  void SetPassTouchesThrough(bool pass) { SetBinding(m_PassTouchesThrough, pass); }
  void SetTouchPriority(int priority) { SetBinding(m_TouchPriority, priority); }
  bool OnTouchBegan(MirelTouch::Touch& touch) override;  // never claims the touch

 private:
  // Stores the value before syncing, since SyncTouchBinding reads the fields. An unchanged value
  // returns early and leaves the dispatcher alone. Both arguments must have the same type, as T is
  // deduced from each.
  template <class T>
  void SetBinding(T& field, T value) {
    if (field == value) return;
    field = value;
    SyncTouchBinding();
  }
  void SyncTouchBinding();
  void RemoveTouchBinding();
  void PlayBrandAudio(MirelMesh::MeshAnimator& animator);
  void IntroStopped(MirelMesh::MeshAnimator& animator);
  engine::Routine MoveOn();

  engine::Ref<engine::AudioClip> m_BrandAudio;
  int m_BrandAudioFrame = 0;
  engine::Ref<MirelMesh::MeshAnimator> m_IntroAnimator;
  // Off by default; OnReset turns receiving on.
  bool m_ReceiveTouches = false, m_PassTouchesThrough = false;
  int m_TouchPriority = 0;
  engine::Ref<MirelAudio::AudioPlayer> m_BrandAudioPlayer;
};

}  // namespace VornaletApp
