#pragma once
// Friends who show what can become of a doll: dressed by chance, each busy with something of its own.
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "framework/play/touch/TouchArea.h"
#include "modules/Facelet/doll/AnimControl.h"
#include "modules/Facelet/doll/StartCharacters.h"
#include "toolkit/visit/Visit.h"

namespace Facelet {

// Idles whenever the doll has nothing to do. All dolls draw from one bag, which is filled again when it is
// empty; its last act comes last.
class AnimateCharacterStartMenu : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  Animation3D::Entry Draw() const;
  static inline Toolkit::PerVisit<std::vector<size_t>> idleAnimations_;  // places in the catalogue's set
  engine::Ref<AnimControl> animControl_;
  float timeToNextIdle_ = 0;
};

// Dresses the dolls, no two alike. A touch on its hidden button dresses them anew; then the
// first one shows the last character of the table.
class LoadCharacter_StartMenu : public engine::Component, public MirelTouch::ITouchAreaObserver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnEnable() override;
  void OnTouchUp(MirelTouch::TouchArea& area, MirelTouch::Touch& touch) override;
  void HiddenButtonClicked();

 private:
  engine::Routine LoadCharacters(bool showcase);
  StartCharacter TakeCharacter(bool showcase);
  engine::Ref<StartCharacters> table;
  engine::Ref<FacePieces> facePieces;
  engine::Ref<engine::AudioClip> sound;  // of the hidden button
  std::vector<engine::Ref<engine::SceneObject>> dolls;
  std::vector<StartCharacter> characters;  // that nobody wears yet
  engine::Routine loading_;
};

// Keeps something heavy out of the frame in which it would have come.
class PrefabDelayedActivator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_PrefabToDisplay", m_PrefabToDisplay); }
  void OnStart() override { StartRoutine(ActivateAfterFrame()); }

 private:
  engine::Routine ActivateAfterFrame();
  engine::Ref<engine::SceneObject> m_PrefabToDisplay;
};

// Sways where it stands. Where the processor does the drawing it rests: all of the screen would move, always.
class CameraMovement : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  float m_MoveAmplitude = 0.05f, m_MoveFrequency = 0.5f;
  float m_RotationAmplitude = 0.5f, m_RotationFrequency = 0.4f;  // degrees
  engine::Vector3 initialPosition_, initialRotation_;
};

}  // namespace Facelet
