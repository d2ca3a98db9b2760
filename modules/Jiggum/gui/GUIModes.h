/*
 * Defines the five modes and the base through which the processor drives them. The processor calls
 * Activate and Deactivate, which keep the transition flag and then call Begin or End of the mode.
 * Events arrive through virtual handlers that do nothing by default, so a mode overrides just
 * those it reacts to. Data that has to survive from an event to the next Begin travels in
 * GUIContext.
 */
#pragma once
// What the screen is for at the moment: building, a tool, leading somebody, taking photos, or putting what
// they show into the world. Each decides what is seen and what a touch does.
#include "engine/render/Texture.h"
#include "toolkit/states/Processor.h"

namespace Jiggum {

// Declared and not included: GUIManager.h includes this header, and the two would otherwise
// include each other.
class GUIManager;
class JCharacterController;

struct GUIContext : Toolkit::IStateContext {
  // Null after a deselection. It isn't owned here.
  JCharacterController* LastSelectedCharacter = nullptr;
  engine::Ref<engine::Texture> PhotoToPlace;
};

// Those that play their way in and out take no events while they do.
class ModeController : public Toolkit::IState {
 public:
  // The flag alone doesn't decide: a mode that switches immediately is never in transition,
  // whatever the flag says.
  bool IsTransitioning() override { return !ShouldTransitionImmediately() && transitioning_; }
  bool ShouldTransitionImmediately() override { return false; }
  bool IsBlocking() override { return false; }
  // Either this or Process ends the transition, and from then on TakesEvents is true.
  void ProcessTransition() override { transitioning_ = false; }
  void Activate(Toolkit::IStateContext& context) override;
  void Process(Toolkit::IStateContext&) override { transitioning_ = false; }
  void Deactivate(Toolkit::IStateContext& context) override;
  bool TakesEvents() { return !IsTransitioning(); }

  virtual void OnCharacterSelected(JCharacterController* /*character*/) {}
  virtual void OnCameraPanStopped() {}
  virtual void OnRealmChanged(int /*realm*/) {}
  virtual void OnCloseButton() {}
  virtual void OnOpenAlbumButton() {}

 protected:
  // Runs at the end of Activate, when the transition flag is already set, so an event told from
  // inside Begin doesn't reach a mode that takes time.
  virtual void Begin(GUIContext& context) = 0;
  virtual void End() = 0;
  static GUIManager& GUI();
  static void PutToolbarAway();
  static void BringToolbarBack();

 private:
  bool transitioning_ = false;
};

class NormalMode : public ModeController {
 public:
  bool ShouldTransitionImmediately() override { return true; }
  void OnCharacterSelected(JCharacterController* character) override;
  void OnOpenAlbumButton() override;

 protected:
  void Begin(GUIContext& context) override;
  void End() override;
};

class ToolFrameMode : public ModeController {
 public:
  bool ShouldTransitionImmediately() override { return true; }
  void OnCharacterSelected(JCharacterController* character) override;
  void OnCloseButton() override;

 protected:
  void Begin(GUIContext& context) override;
  void End() override;
};

// Keeps the default for ShouldTransitionImmediately, as the two photo modes do, and so is deaf to
// events until the processor has ended its transition.
class CharacterMode : public ModeController {
 public:
  void OnCharacterSelected(JCharacterController* character) override;
  void OnCameraPanStopped() override;
  void OnRealmChanged(int realm) override;
  void OnCloseButton() override;
  JCharacterController* GetSelectedCharacter() const { return selectedCharacter_; }

 protected:
  void Begin(GUIContext& context) override;
  void End() override;

 private:
  void Select(JCharacterController* character);
  // Null whenever the mode isn't running, since End selects nobody.
  JCharacterController* selectedCharacter_ = nullptr;
};

class PhotoCaptureMode : public ModeController {
 public:
  bool IsBlocking() override;  // until the photo was put away
  void OnCloseButton() override;
  void OnOpenAlbumButton() override;

 protected:
  void Begin(GUIContext& context) override;
  void End() override;
};

class PhotoPlacementMode : public ModeController {
 public:
  void OnCloseButton() override;
  void OnOpenAlbumButton() override;

 protected:
  void Begin(GUIContext& context) override;
  void End() override;

 private:
  // Written by Begin and read by End; it means nothing in between two visits.
  float previousTargetZoomLevel_ = 1;
};

}  // namespace Jiggum
