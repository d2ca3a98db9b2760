/*
 * Declares the scene in which a camera hops between a title and a grid of worlds. The root owns
 * the touch system, the controller, the motor and the hardware buttons by value, so they live
 * exactly as long as it does. Changes of screen go through Controller(), while music and new
 * worlds stay with the root.
 */
#pragma once
// The root of the scene with all worlds and the title above them.
#include "engine/audio/AudioSource.h"
#include "modules/Jiggum/game/GameState.h"
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/gui/buttons/HardwareButtons.h"
#include "modules/Jiggum/render/JelliesRenderer.h"
#include "modules/Jiggum/saves/FilePaths.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"
#include "modules/Jiggum/title/StartScreen.h"
#include "modules/Jiggum/title/WorldGrid.h"
#include "modules/Jiggum/touch/TouchInputSystem.h"

namespace Jiggum {

class PremadeWorld;

// Hops from the grid to the title and back.
class WorldSelectCamera : public SingleMasterBehaviour<WorldSelectCamera> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float MoveToTarget(const engine::SceneObject& target);  // how long it takes
  void FastMoveToTarget(const engine::SceneObject& target);

 private:
  engine::Routine Move(engine::Vector2 to);
  engine::Curve MoveCurve, JumpCurve;
  // FadeDuration is declared further down, which works because member initialisers see the whole
  // class.
  float moveDuration = FadeDuration;
  static constexpr float FadeDuration = 0.82f;
};

class PlayButton : public SingleMasterBehaviour<PlayButton> {
 public:
  void Init() override { StartRoutine(PressItself()); }
  void Setup() override;
  void Tick() override;
  void SetHidden(bool hidden) { hidden_ = hidden; }
  void SetScale(float scale) { scale_ = {scale, scale, scale}; }  // at rest

 private:
  bool IsTouchedBy(const TiTouch& touch);
  engine::Routine PressItself();  // once, soon after the scene has come
  void Press();
  Sphere sphere_;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  // A gesture signs on with its receiver when built and off when destroyed, so dropping this
  // pointer is enough to stop it.
  std::unique_ptr<ButtonGesture> button_;
  engine::Vector3 scale_{1, 1, 1};
  bool hidden_ = false;
};

// Where other toys may be shown one day.
class CrossPromo : public SingleMasterBehaviour<CrossPromo> {
 public:
  void Init() override;
  void Show();
  void Hide();
};

class WorldSelectController : public SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateSetup() override;

  void GotoWorldSelect();
  void GotoStartScreen();
  void GotoGame(float fadeTime);
  void Leave();  // to the menu
  bool IsInTransition() const { return inTransitions_; }

 private:
  void FastGotoWorldSelect();
  engine::Routine ActivateControls(float delay);
  void OnHardwareButtonClicked(int button);
  engine::Routine ShowGrid();
  engine::Routine ShowTitle();
  engine::Routine FadeToGame(float fadeTime);
  engine::Routine FadeHome();
  engine::Ref<engine::SceneObject> StartScreenTransform, WorldGridTransform;
  engine::Ref<WorldGrid> m_WorldGrid;
  engine::Ref<StartScreen> m_StartScreen;
  std::vector<engine::Ref<engine::SceneObject>> m_HiddenOnFirstRun;
  // A new controller counts as being on the title, with no change of screen under way.
  bool inTransitions_ = false, inStartScreen_ = true, goesToGame_ = false;
};

class WorldSelect : public RootBehaviour<WorldSelect> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Tick() override;
  void OnPause(bool paused) override;

  WorldSelectController& Controller() { return controller_; }
  void EnterNewWorld(float fadeTime);
  void PlayMusicIfEnabled();
  void StartMusicFadeOut(float fadeTime);
  // One flag for the whole program: it outlives the scene object and keeps its value until
  // somebody writes it again.
  static inline bool FromWorld = false;  // somebody has come back from one

 private:
  int64_t CreateNewWorld();
  // A caller has to test for 0 before it uses the result as a world.
  int64_t CopyPremadeWorld() const;  // 0 when there is none
  // Being const, it can't move a counter on in this object, so whose turn it is has to follow from
  // state kept elsewhere.
  const PremadeWorld* GetNextPremadeWorld() const;
  // Declared before the other value members, so it is destroyed after them.
  TouchInputSystem touchInputSystem_;
  WorldSelectController controller_;
  RepeatTimeMotor repeatTimeMotor_;
  HardwareButtons hardwareButtons_;
  engine::Ref<engine::AudioSource> m_Music;
  engine::Ref<PremadeWorld> m_TutorialWorld;
  std::vector<engine::Ref<PremadeWorld>> m_PremadeWorlds;  // in turn
  float musicVolume = 0.3f, musicFadeTime_ = -1;
  double musicFadeTimestamp_ = 0;
};

}  // namespace Jiggum
