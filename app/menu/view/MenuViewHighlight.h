#pragma once
// The focused module's preview. It comes in through a circle that opens from the module's icon, while the one
// before is covered from the same point and darkens.
#include <memory>
#include <string>

#include "app/menu/controls/Positionable.h"
#include "app/menu/effects/CircularBlockerMeshGenerator.h"
#include "app/menu/widget/MenuModuleWidgetController.h"
#include "engine/core/Event.h"
#include "framework/play/sounds/AudioSet.h"

namespace engine {
class AudioClip;
class Graphic;
class MeshRenderer;
}  // namespace engine

namespace VornaletBundle {

class VideoPlayerController;

class MenuViewHighlight : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;

  engine::Event<> OnShutdown;

  void Initialize(const engine::Color& backgroundColor, engine::Ref<engine::AudioClip> music,
                  MirelContentDownloader::DownloadItem* download);
  // From a point of the screen, on an engine layer and camera depth of its own.
  void TransitionIn(float duration, engine::Vector2 viewportFocus, int layer, float drawOrder);
  void TransitionOut(float duration, engine::Vector2 viewportFocus, int layer, float drawOrder);
  void DoReselect();
  void Shutdown();
  void OnMenuVisibilityChanged(bool isVisible);
  MenuModuleWidgetController* PlayButtonController() const { return m_PlayButtonController.Get(); }

 private:
  void Begin(float duration, engine::Vector2 viewportFocus, int layer, float drawOrder, bool out);
  engine::Routine Run(float duration, bool out);
  void ShowProgress(float progress, bool out);
  void RestartEffects();
  void OnPlay();
  CircularBlockerMeshGenerator& Blocker();

  engine::Ref<engine::Camera> m_HighlightCamera;
  engine::Ref<engine::MeshRenderer> m_BlockerMeshRenderer;
  engine::Ref<engine::Graphic> m_IconBackgroundPanel, m_FadePanel;
  engine::Ref<MenuModuleWidgetController> m_PlayButtonController;
  engine::Ref<ScaleableBouncer> m_PlayButtonBouncer, m_LogoBouncer;
  engine::Ref<MirelAudio::AudioSetElement> m_MusicAudioSetElement;
  engine::Ref<MirelAudio::AudioSetElementCollection> m_PlayAudioSetElementCollection;
  engine::Ref<VideoPlayerController> m_VideoPlayerController;  // of a preview with a video
  std::unique_ptr<CircularBlockerMeshGenerator> m_BlockerMeshGenerator;
  engine::Routine m_Transition;  // goes on where it was when the menu was hidden meanwhile
  bool m_GoesOut = false;
  engine::Listening heard_;
};

}  // namespace VornaletBundle
