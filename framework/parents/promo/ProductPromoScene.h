#pragma once
// The scene about the makers' other apps, and what lies in it.
#include "engine/ui/Button.h"
#include "framework/parents/promo/Definitions.h"
#include "framework/parents/screens/widgets/Media.h"
#include "framework/play/navigation/SceneController.h"

namespace MirelProductPromo {

class ProductPromoSceneController;

// Parts of the scene that follow its coming and going. The last one comes when the scene itself is gone
// already: it may use nothing of it.
class IProductPromoSceneControllerListener {
 public:
  virtual ~IProductPromoSceneControllerListener() = default;
  virtual void SetProductPromoBackButtonController(engine::Ref<ProductPromoSceneController>) {}
  virtual void OnSceneWillTransitionIn() {}
  virtual void OnSceneWillTransitionOut() {}
  // What to do once the next scene is reached; may be nothing.
  virtual engine::Action OnDidNavigateToNextScene() { return {}; }
};

class ProductPromoSceneController : public MirelNavigation::SceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnSceneWillTransitionIn(SceneController* controller, MirelNavigation::SceneTransition*) override;
  void OnSceneWillTransitionOut(SceneController* controller, MirelNavigation::SceneTransition*) override;
  void DispatchBackButtonAction(bool fastTransition);

 private:
  void OnBackButtonClicked() { DispatchBackButtonAction(false); }
  static void DidNavigateAwayFromProductPromo(SceneController* next);
  static inline std::vector<engine::Action> s_Afterwards;
  std::string m_Context;
  engine::Ref<engine::Button> m_BackButton;
};

class BackgroundPageAudioComponent : public MirelStore::ViewAudioComponent,
                                     public IProductPromoSceneControllerListener {
 public:
  void OnCreate() override {}
  void OnSceneWillTransitionIn() override { PlayAudio(); }
  void OnSceneWillTransitionOut() override { FadeOut(); }
};

// Of all buttons with a clip only one is heard.
class SoloAudioPlayerComponent : public engine::Component {
 public:
  void PlayAudioClip(const engine::Ref<engine::AudioClip>& audioClip);

 private:
  engine::Ref<MirelAudio::AudioPlayer> m_AudioPlayer;
  engine::Ref<engine::AudioClip> m_AudioClip;
};
class SoloAudioClipComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnClick();
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::AudioClip> m_AudioClip;
  engine::Ref<SoloAudioPlayerComponent> m_SoloAudioPlayerComponent;
  engine::Listening heard_;
};

// A web page, behind the gate.
class ParentGateURLLinkComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void DispatchButton();
  std::string m_URL, m_Context;
  engine::Ref<engine::Button> m_Button;
};

}  // namespace MirelProductPromo
