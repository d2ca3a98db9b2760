#pragma once
// What lies over all scenes of a visit and outlives them: the camera of the buttons, the curtains, the white
// fade, day and night, and the panel of the night. Every way between the clinic's scenes goes through
// SwitchScene.
#include "engine/animation/Animation.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/sounds/ClinicMusic.h"

namespace Critterdoc {

class CharacterSelect_Camera;
class GUI_Element;
class GUI_Button_Home;

class GUI_Controller : public engine::Component {
 public:
  enum class TransitionType { Fade = 0, Curtain = 1, Stars = 2, Clouds = 3 };

  static inline engine::Ref<GUI_Controller> GUIController;
  static inline engine::Ref<engine::Camera> GUICamera;
  // Nothing reacts until the next scene is there.
  static void SwitchScene(const std::string& NewScene, TransitionType newTransition,
                          bool forceMusicFade = false, bool useLoader = false);

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void CleanUp();

  void SetDay() { SetShading(0); }
  void StartSpitOutSomeCharactersMate() { StartRoutine(SpitOutSomeCharactersMate()); }
  engine::Routine ResetAllTheThings();  // everybody is sick again
  // The panel of the night leaves; then its buttons lie off the screen.
  engine::Routine PutPanelAway();
  ClinicMusic& Music() const { return *music_; }

 private:
  engine::Routine SwitchSceneIE();
  engine::Routine BehindCurtain(engine::Ref<engine::Animation> curtain);
  engine::Routine BehindWhite();
  engine::Routine DoSceneSwitch();
  engine::Routine GoTo(std::string scene);
  engine::Routine FadeTheScreen(bool fadeIn);
  void StartFade(bool fadeIn);
  void ShowLoader(const engine::Ref<SpriteAnimsHelper>& loader);
  engine::Routine SpitOutSomeCharactersMate();

  bool EndOfGame();
  engine::Routine ToneDown(float waitTime);
  engine::Routine ResetFlerpShow(float waitTime);
  void PlacePanelButtons() const;
  void SetShading(float night);
  static engine::Ref<CharacterSelect_Camera> SelectCamera();

  engine::Ref<engine::SceneObject> CurtainClean, CurtainStars, CurtainClouds;  // templates
  engine::Ref<engine::Animation> curtains_[4];                                 // by transition
  engine::Ref<engine::SceneObject> WhitePlane;
  engine::Ref<engine::SpriteRenderer> FadePlane;
  engine::Ref<SpriteAnimsHelper> LoaderNoColor, LoaderColor, UseThisLoader;
  engine::Ref<engine::AudioClip> GardinOpenSound, GardinCloseSound;
  engine::Ref<engine::AudioSource> GUI_SoundSource;
  engine::Color EnviroDayColor{1, 1, 1}, EnviroNightColor{0, 0, 0};
  float ShadowDayAlpha = 0.5f, ShadowNightAlpha = 0;
  float waitFadeTime = 0.74f, fadeSpeed = 5, FinalCamPanTime = 10, WaitBeforeFade = 2;
  engine::Ref<engine::Animation> ResetFlerp;
  engine::Ref<GUI_Element> FlerpHomeButton, FlerpRestartButton;
  bool forceFinishGame = false;
  engine::Ref<GUI_Button_Home> disabledHomeButton_;

  // The switch that is under way.
  std::string newScene_ = "_CharacterSelect";
  TransitionType UseTransitionType = TransitionType::Curtain;
  CurrentLevelType levelType = CurrentLevelType::CharacterSelect;
  bool useLoader = false;
  engine::Ref<ClinicMusic> music_;
};

}  // namespace Critterdoc
