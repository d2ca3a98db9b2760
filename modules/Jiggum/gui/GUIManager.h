/*
 * Holds the controls, the five modes and the processor that switches between them. Requests go to
 * the processor through RequestGUIModeSwitch, and events reach the current mode through Tell,
 * which drops them while that mode is in transition. The modes in turn call back into this class
 * to show and hide controls. Setup has to run before Tick, a request for a switch or PhotoSalt,
 * since the processor and the salt don't exist earlier.
 */
#pragma once
// All that lies over the world, and what the screen is for at the moment. Whoever wants another mode asks
// here; whoever has seen something that the modes may react to tells it here.
#include <optional>

#include "modules/Jiggum/gui/GUICamera.h"
#include "modules/Jiggum/gui/GUIModes.h"
#include "modules/Jiggum/gui/ScreenFrame.h"
#include "modules/Jiggum/gui/buttons/GameButtons.h"
#include "modules/Jiggum/gui/characters/CharacterBar.h"
#include "modules/Jiggum/gui/characters/CharacterControl.h"
#include "modules/Jiggum/gui/toolbar/DeleteItem.h"
#include "modules/Jiggum/gui/toolbar/DrawItem.h"
#include "modules/Jiggum/gui/toolbar/InventoryToggleItem.h"
#include "modules/Jiggum/inventory/Item.h"
#include "modules/Jiggum/photo/PhotoCapture.h"
#include "modules/Jiggum/photo/PhotoPlacement.h"

namespace Jiggum {

class GUIManager : public SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  // Drives the transitions: a mode that takes time to play in is released by the processor's
  // calls, not by itself.
  void Tick() override { processor_->Update(context_); }

  // False when the mode of the moment doesn't give way.
  template <class Mode>
  bool RequestGUIModeSwitch() {
    // Dereferences processor_ unchecked, so it is for use after Setup. Callers that do more after
    // a switch can test the result, as PhotoCaptureMode::OnCloseButton does.
    return processor_->RequestStateSwitch<Mode>(context_);
  }
  template <class Mode>
  bool IsIn() const {
    // False before Setup too, so the questions built on it, such as ShowsDoors and
    // GetSelectedCharacter, can be asked early.
    return processor_ && processor_->GetCurrentState<Mode>();
  }

  // --- Its parts
  GuiToolbar& Toolbar() const { return *m_Toolbar; }
  DrawItem& Pen() const { return *m_DrawItem; }
  ScreenFrame& ToolFrame() const { return *m_ToolFrame; }
  ScreenFrame& PhotoFrame() const { return *m_PhotoFrame; }
  GameHomeButton& Home() const { return *m_HomeButton; }
  GamePhotoButton& Photo() const { return *m_PhotoButton; }
  GameAlbumButton& Album() const { return *m_AlbumButton; }
  PhotoCaptureController& Capture() const { return *m_PhotoCapture; }
  PhotoPlacementController& Placement() const { return *m_PhotoPlacement; }

  // What the codes in photos are scrambled with.
  const Salt& PhotoSalt() const { return *salt_; }

  // --- What has happened
  void OnCharacterSelected(JCharacterController* character);
  void OnCameraPanStopped() { Tell(&ModeController::OnCameraPanStopped); }
  void OnRealmChanged(int realm) { Tell(&ModeController::OnRealmChanged, realm); }
  void OnCloseButton() { Tell(&ModeController::OnCloseButton); }
  void OnOpenAlbum();
  void OpenPhotoPlacementWithPhoto(const engine::Ref<engine::Texture>& photo);
  void AddInventoryItem(const Item& item);  // a new one

  // Null is ruled out first; otherwise it would equal the null that GetSelectedCharacter returns
  // when nobody is led, and count as selected.
  bool IsCharacterSelected(const JCharacterController* character) const {
    return character && GetSelectedCharacter() == character;
  }
  JCharacterController* GetSelectedCharacter() const;
  // Expects a point in the space of the GUI camera, as GUICamera::PointOf and PointAt give it, and
  // not pixels. It tests the toolbar alone, not the other buttons.
  bool IsPositionInGui(engine::Vector2 guiCameraPosition) const {
    return m_Toolbar->HitTest(guiCameraPosition);
  }
  // In the other three modes no new door signs are given out, and those already up shrink away.
  bool ShowsDoors() const { return IsIn<NormalMode>() || IsIn<CharacterMode>(); }

  // --- What is shown
  void SetCharacterControls(JCharacterController* character);  // none: they go
  void SetDrawCompoundType(CompoundType type) { m_DrawItem->SetDrawCompoundType(type); }
  void ShowTool(bool selected);  // the frame around the screen
  void ReleaseDrawTool() { m_DrawItem->ReleaseTouch(); }
  void ReleaseDeleteTool() { m_DeleteItem->ReleaseTouch(); }
  void ShiftCharacterBar(bool left);
  // Unlike HideCharacterBar, this and the toggle below leave the zoom button where it is.
  void SetCharacterBarActive(bool active) { m_CharacterBar->SetActive(active); }
  void ToggleCharacterBar() { m_CharacterBar->SetActive(!m_CharacterBar->IsActive()); }
  void HideHomeButton(bool hide, bool animated) { m_HomeButton->SetHidden(hide, animated); }
  void HidePhotoButton(bool hide, bool animated) { m_PhotoButton->SetHidden(hide, animated); }
  void HideZoomButton(bool hide, bool animated) { m_ZoomToggleButton->SetHidden(hide, animated); }
  void HideCharacterBar(bool hide, bool animated);
  void HideLeftSideToolbar(bool hide, bool animated) { m_Toolbar->SetLeftSideHidden(hide, animated); }
  void HideForTutorial();

 private:
  // The two packs are deduced separately, so a value may differ in type from the parameter of the
  // event as long as it converts to it.
  template <class... A, class... B>
  void Tell(void (ModeController::*event)(A...), B... value) {
    ModeController* mode = processor_ ? processor_->GetCurrentState<ModeController>() : nullptr;
    // The call through the member pointer is virtual and reaches the override of the current mode.
    // An event that comes during a transition is lost, not kept for later.
    if (mode && mode->TakesEvents()) (mode->*event)(value...);
  }
  engine::Ref<GuiToolbar> m_Toolbar;
  engine::Ref<DrawItem> m_DrawItem;
  engine::Ref<DeleteItem> m_DeleteItem;
  engine::Ref<CharacterBar> m_CharacterBar;
  std::vector<engine::Ref<CharacterControl>> m_CharacterControls;
  engine::Ref<ScreenFrame> m_ToolFrame, m_PhotoFrame;
  engine::Ref<GameHomeButton> m_HomeButton;
  engine::Ref<ZoomToggleButton> m_ZoomToggleButton;
  engine::Ref<GamePhotoButton> m_PhotoButton;
  engine::Ref<GameAlbumButton> m_AlbumButton;
  engine::Ref<PhotoCaptureController> m_PhotoCapture;
  engine::Ref<PhotoPlacementController> m_PhotoPlacement;

  engine::Ref<engine::Texture> SaltImage;
  // Empty until Setup has read SaltImage; PhotoSalt dereferences it without a check.
  std::optional<Salt> salt_;

  // The modes live here for as long as the manager does and are entered again and again, so what
  // they keep in members outlasts a switch unless End clears it.
  NormalMode normal_;
  CharacterMode character_;
  PhotoCaptureMode capture_;
  ToolFrameMode tool_;
  PhotoPlacementMode placement_;
  GUIContext context_;
  // Declared after the modes and the context, so it is destroyed before them and its pointers to
  // the modes never outlive what they point to.
  std::optional<Toolkit::Processor> processor_;
};

}  // namespace Jiggum
