/*
 * Sets up the modes of the screen and turns what happens in the game into events for the current
 * one. Data that a mode needs when it begins goes into the shared context first, and the event or
 * the request for a switch follows. The rest passes showing and hiding on to the controls.
 */
#include "modules/Jiggum/gui/GUIManager.h"

#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/inventory/Inventory.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

void GUIManager::Fields(FieldVisitor& f) {
  f("m_Toolbar", m_Toolbar), f("m_DrawItem", m_DrawItem), f("m_DeleteItem", m_DeleteItem);
  f("m_CharacterBar", m_CharacterBar), f("m_CharacterControls", m_CharacterControls);
  f("m_ToolFrame", m_ToolFrame), f("m_PhotoFrame", m_PhotoFrame), f("m_HomeButton", m_HomeButton);
  f("m_ZoomToggleButton", m_ZoomToggleButton), f("m_PhotoButton", m_PhotoButton);
  f("m_AlbumButton", m_AlbumButton), f("m_PhotoCapture", m_PhotoCapture);
  f("m_PhotoPlacement", m_PhotoPlacement), f("SaltImage", SaltImage);
}

void GUIManager::Setup() {
  salt_ = Salt::FromImage(*SaltImage);
  // The processor gets pointers to the mode members of this object and starts from normal_. Until
  // this has run, IsIn answers false and Tell does nothing.
  processor_.emplace(std::vector<Toolkit::IState*>{&normal_, &character_, &capture_, &tool_, &placement_},
                     normal_, context_);
}

void GUIManager::OnCharacterSelected(JCharacterController* character) {
  // Stored before the event goes out, because the event can lead to CharacterMode, whose Begin
  // reads the character from the context.
  context_.LastSelectedCharacter = character;
  if (character) Jellies::Tutorial()->SetInteractedWithCharacter();
  Tell(&ModeController::OnCharacterSelected, character);
}

JCharacterController* GUIManager::GetSelectedCharacter() const {
  // Asks for the mode first, so outside CharacterMode the answer is null.
  return IsIn<CharacterMode>() ? character_.GetSelectedCharacter() : nullptr;
}

void GUIManager::OnOpenAlbum() {
  Hub::Play(&Hub::CameraSelectButton);
  Tell(&ModeController::OnOpenAlbumButton);
}

void GUIManager::OpenPhotoPlacementWithPhoto(const Ref<Texture>& photo) {
  // Has to be in the context before the request: PhotoPlacementMode::Begin takes it from there.
  context_.PhotoToPlace = photo;
  RequestGUIModeSwitch<PhotoPlacementMode>();
}

void GUIManager::AddInventoryItem(const Item& item) {
  m_Toolbar->Toggle().PlayNewItemEffect();
  m_Toolbar->ItsInventory().AddInventoryItem(item);
}

void GUIManager::SetCharacterControls(JCharacterController* character) {
  for (const Ref<CharacterControl>& control : m_CharacterControls) {
    control->SetActive(character != nullptr);
    control->SetCharacterController(character);
  }
}

void GUIManager::ShowTool(bool selected) {
  // May be called before Setup has made the processor; RequestGUIModeSwitch itself doesn't check
  // for that.
  if (!processor_) return;
  if (selected)
    RequestGUIModeSwitch<ToolFrameMode>();
  else
    RequestGUIModeSwitch<NormalMode>();
}

// The zoom button takes its place meanwhile.
void GUIManager::HideCharacterBar(bool hide, bool animated) {
  // Both have to change together, or the zoom button would be left at the place that belongs to
  // the other state of the bar.
  m_CharacterBar->SetHidden(hide, animated);
  m_ZoomToggleButton->ShiftY(hide);
}

void GUIManager::ShiftCharacterBar(bool left) {
  m_CharacterBar->Shift(left);
  m_ZoomToggleButton->Shift(left);
}

// Everything goes at once, without animation. CharacterMode::End leaves the photo button hidden as
// long as the tutorial runs.
void GUIManager::HideForTutorial() {
  HideHomeButton(true, false);
  HidePhotoButton(true, false);
  HideLeftSideToolbar(true, false);
  HideCharacterBar(true, false);
  HideZoomButton(true, false);
}

}  // namespace Jiggum
