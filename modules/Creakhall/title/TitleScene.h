/*
 * Holds the parts of a title screen: a TitleScene, itself a Room, steps through its states and
 * works with a logo, a camera and a pair of doors by reference. SwitchToState sets the state and
 * its clock together, so time is measured from the latest change. The scene can ask the camera
 * whether its intro is done and the door whether it is fully open. FrontDoor hands Open to two
 * leaves, which note the wish and turn nothing in the call.
 */
#pragma once
// The house from outside. The view sways with the finger, letters give way, eyes blink in a window; the play
// button opens the front door.
#include "engine/animation/Animation.h"
#include "modules/Creakhall/game/Room.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/buttons/UiAnimationCurveButton.h"
#include "toolkit/sound/AudioMarkerData.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class Logo : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void Show();
  void Outro();
  void SetActiveDebug(bool active);  // comes back with its intro

 private:
  // A wanted and a present push are kept apart, so a letter can be on its way between them; both
  // start at 0, which is no push.
  struct LogoLetter {
    engine::Ref<engine::SceneObject> letterTransform;
    float targetPushAmount = 0, currentPushAmount = 0;
  };
  void OnTouch(const Toolkit::TouchList& touches);
  float PushOf(const LogoLetter& letter) const;
  std::vector<engine::Ref<engine::SceneObject>> logoLettersTransform;
  STTouchPriorityEnum touchPriority = STTouchPriorityEnum::Prio8;
  float maxViewportTouchDist = 0.1f, pushInAmount = 0.3f;
  // Runs from 1 down to 0, the other way round from the camera's and the door's curves, so a low
  // input gives the strong answer.
  engine::Curve distAffectanceCurve = engine::Curve::Ease(1, 0);
  std::vector<LogoLetter> logoLetters_;
  engine::Ref<engine::Animation> animation_;
  engine::Ref<engine::Collider3D> touchCollider_;
  std::vector<engine::Ref<Toolkit::STTouch>> activeTouches_;
  bool allowTouches_ = true;
};

class TitleCamera : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  bool IsIntroDone() const { return isIntroDone_; }
  void Outro();

 private:
  engine::Routine Intro();
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Vector2 Drag() const;
  engine::Ref<engine::SceneObject> cameraTransform;
  engine::Curve cameraRotationCurve = engine::Curve::Ease(0, 1);
  float cameraHorizontalMaxAngle = 10, cameraVerticalMaxAngle = 5, moveToHouseTime = 1.5f;
  engine::Ref<engine::Animation> animation_;
  bool isIntroDone_ = false, isMovingToHouse_ = false;
  std::vector<engine::Ref<Toolkit::STTouch>> activeTouches_;
  engine::Quaternion initialCameraLocalRot_, smoothCameraRotation_;
  engine::Vector2 cameraRotTime_;  // pixels that fingers have pulled
};

// Somebody in a window.
class TitleEyes : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("blinkTimeRange", blinkTimeRange), f("headBobStrength", headBobStrength);
    f("headBobSpeed", headBobSpeed);
  }
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Vector2 blinkTimeRange{1, 4};
  float headBobStrength = 0.1f, headBobSpeed = 1, blinkTime_ = 0, headBobTime_ = 0;
  engine::Vector3 eyeSetPos_;
};

// The shadows under a lamp wander as it swings.
class TitleSceneHangingLight : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  engine::Ref<engine::SceneObject> ceilingLight;
  float ceilingLightAngleRef = 20;
  std::vector<engine::Ref<engine::SceneObject>> shadows;
  std::vector<engine::Vector2> shadowsTranslate;  // for each, at both ends of the swing
  std::vector<engine::Vector3> shadowsPosIni_;
};

class FrontDoorSingle : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Whatever pose the hinge has now is kept as its starting rotation, so the door must stand shut
  // and hingeTransform be set before this runs.
  void Setup() override { hingeInitRot_ = hingeTransform->LocalRotation(); }
  void Tick() override;
  // Notes the wish and moves nothing, so IsFullyOpen gives the same answer right after the call as
  // right before it.
  void Open() { open_ = true; }
  void Close() { open_ = false; }
  // An exact comparison, so the opening share has to land on 1 itself: at 0.999 or 1.01 the door
  // does not count as open.
  bool IsFullyOpen() const { return currentOpenT_ == 1; }

 private:
  engine::Ref<engine::SceneObject> hingeTransform;
  float openingTime = 1.5f, maxOpenAngle = 160, currentOpenT_ = 0;
  engine::Curve openingCurve = engine::Curve::Ease(0, 1);
  engine::Vector3 hingeAxis{0, 1, 0};
  engine::Quaternion hingeInitRot_;
  bool open_ = false;
};

class FrontDoor : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("leftDoor", leftDoor), f("rightDoor", rightDoor); }
  // Both leaves are used unchecked, so the two fields must be filled in.
  void Open() {
    leftDoor->Open();
    rightDoor->Open();
  }
  // The slower leaf decides: with one at 1 and the other at 0.8 this is still false.
  bool IsFullyOpen() const { return leftDoor->IsFullyOpen() && rightDoor->IsFullyOpen(); }

 private:
  engine::Ref<FrontDoorSingle> leftDoor, rightDoor;
};

class TitleScene : public Room {
 public:
  enum class State { FadingIn, Idle, HidingGUI, FadingOut, LoadingScene };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Unsetup() override;
  void OnAudioMarker();

  // For developers' pictures of the title.
  bool IsPlayButtonVisible() const { return playButton->Get<engine::Renderer>()->Enabled(); }
  // Switches the renderer alone and leaves the button's object active. It can be const because the
  // button is reached through a reference and is no part of the scene's own state.
  void SetPlayButtonVisibility(bool visible) const {
    playButton->Get<engine::Renderer>()->SetEnabled(visible);
  }
  bool IsTitleVisible() const { return logo->Owner().IsActive(); }
  void SetTitleVisibility(bool visible) const { logo->SetActiveDebug(visible); }

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  // Use this rather than setting state_, or timeInState_ would carry on from the state before.
  // Switching to the present state restarts the clock too.
  void SwitchToState(State state) {
    state_ = state;
    timeInState_ = 0;
  }
  void ShowGUI();
  void IdleTick();
  void StartGame();
  engine::Ref<Toolkit::UiAnimationCurveButton> playButton;
  engine::Ref<Logo> logo;
  engine::Ref<TitleCamera> titleCamera;
  engine::Ref<LevelData> lobbyLevel;
  engine::Ref<FrontDoor> frontDoor;
  engine::Ref<engine::SceneObject> doorEntrancePosition;
  engine::Ref<Toolkit::AudioMarkerData> titleMusicAudioMarkerData;
  engine::Ref<Toolkit::SAEffect> logoAppear;
  float logoAppearSoundStartTime = 0.333f, appStartSpecialTransitionOverlayTime = 1,
        logoOutroSpecialTransitionOverlayTime = 1;

  State state_ = State::FadingIn;
  float timeInState_ = 0, timeOnStartScene_ = 0;
  bool logoAppearSoundHasPlayed_ = false;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Listening heard_;
};

}  // namespace Creakhall
