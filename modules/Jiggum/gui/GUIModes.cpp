/*
 * Carries out what happens when a mode begins, ends or hears an event. Begin and End work as
 * pairs: what Begin hides, shows or switches in the input, End largely puts back, so that the next
 * mode starts from a known state. A handler doesn't change the mode itself but asks GUIManager for
 * the switch, and the processor may refuse it.
 */
#include "modules/Jiggum/gui/GUIModes.h"

#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

// --- All of them

GUIManager& ModeController::GUI() { return *Jellies::Gui(); }

// The cast relies on the processor being run with a GUIContext, which GUIManager does by passing
// its context_ everywhere.
void ModeController::Activate(Toolkit::IStateContext& context) {
  transitioning_ = !ShouldTransitionImmediately();
  Begin(static_cast<GUIContext&>(context));
}
void ModeController::Deactivate(Toolkit::IStateContext&) {
  // Set again for the way out, so a mode that takes time hears no events while it leaves either.
  transitioning_ = !ShouldTransitionImmediately();
  End();
}

void ModeController::PutToolbarAway() {
  GuiToolbar& toolbar = GUI().Toolbar();
  toolbar.SetActive(false);
  // Hiding waits until the deselection is done. By then BringToolbarBack may have made the toolbar
  // active again, and without the check this late call would hide it in the new mode.
  toolbar.DeselectWithCompletion([&toolbar] {
    if (!toolbar.IsActive()) toolbar.SetHidden(true, true);
  });
}
void ModeController::BringToolbarBack() {
  // Set active first: that is what a completion still pending from PutToolbarAway looks at.
  GUI().Toolbar().SetActive(true);
  GUI().Toolbar().SetHidden(false, true);
}

// --- Building

void NormalMode::Begin(GUIContext&) {
  GUI().Album().SetHidden(true, true);
  GUI().Home().SetCloseMode(false);
}
// The home button serves as the close button in all modes but this one, so it is switched here
// once and not in each of the others.
void NormalMode::End() { GUI().Home().SetCloseMode(true); }
void NormalMode::OnCharacterSelected(JCharacterController* character) {
  if (character) GUI().RequestGUIModeSwitch<CharacterMode>();
}
void NormalMode::OnOpenAlbumButton() { GUI().RequestGUIModeSwitch<PhotoPlacementMode>(); }

// --- A tool

void ToolFrameMode::Begin(GUIContext&) { GUI().ToolFrame().Show(); }
void ToolFrameMode::End() { GUI().ToolFrame().Hide(); }
void ToolFrameMode::OnCharacterSelected(JCharacterController* character) {
  if (character) GUI().RequestGUIModeSwitch<CharacterMode>();
}
void ToolFrameMode::OnCloseButton() {
  // The switch comes before the default item is selected, so that the frame has been asked to go
  // first.
  GUI().RequestGUIModeSwitch<NormalMode>();
  GUI().Toolbar().SelectDefaultItem();
}

// --- Somebody is led

void CharacterMode::Select(JCharacterController* character) {
  // Null clears the selection and takes the controls away, but leaves the camera alone; End stops
  // the following itself.
  selectedCharacter_ = character;
  if (character) {
    GameCamera::Instance()->SetFollowedObject(character, {0, 1});
    Jellies::ViewOf(character->Id())->SetSelected();
  }
  GUI().SetCharacterControls(character);
}

void CharacterMode::Begin(GUIContext& context) {
  Select(context.LastSelectedCharacter);
  GUI().HidePhotoButton(true, true);
  PutToolbarAway();
  Jellies::Input().SetMode(WorldInputMode::CharacterControl);
}

void CharacterMode::End() {
  Select(nullptr);
  GameCamera::Instance()->StopFollowing();
  // In the tutorial the photo button was hidden by HideForTutorial and has to stay so.
  if (!Jellies::Tutorial()->IsInTutorial()) GUI().HidePhotoButton(false, true);
  BringToolbarBack();
  Jellies::Input().SetMode(WorldInputMode::Normal);
}

// Null means that nobody is selected any more and ends the mode. The same character again only
// gets a greeting, and another one takes over without a switch of mode, so Begin and End don't
// run.
void CharacterMode::OnCharacterSelected(JCharacterController* character) {
  if (!character)
    GUI().RequestGUIModeSwitch<NormalMode>();
  else if (character == selectedCharacter_)
    Jellies::ViewOf(character->Id())->SayHello();
  else
    Select(character);
}
void CharacterMode::OnCameraPanStopped() { GUI().RequestGUIModeSwitch<NormalMode>(); }
void CharacterMode::OnRealmChanged(int realm) {
  // The view has gone to a realm where the led character isn't. When the character went there as
  // well, the realms are equal and the mode goes on.
  if (selectedCharacter_ && selectedCharacter_->Data().CurrentRealm != realm)
    GUI().RequestGUIModeSwitch<NormalMode>();
}
void CharacterMode::OnCloseButton() {
  GUI().RequestGUIModeSwitch<NormalMode>();
  GUI().Toolbar().SelectDefaultItem();
}

// --- Photos are taken

void PhotoCaptureMode::Begin(GUIContext&) {
  GUI().PhotoFrame().Show();
  GUI().Photo().SetTakePhotoMode(true);
  GUI().Capture().Show();
  // End doesn't hide the album button again; NormalMode::Begin does, so it stays when the album is
  // opened from here.
  GUI().Album().SetHidden(false, true);
  PutToolbarAway();
  GUI().HideCharacterBar(true, true);
  Jellies::Input().SetMode(WorldInputMode::OnlyPan);
}
void PhotoCaptureMode::End() {
  GUI().PhotoFrame().Hide();
  GUI().Photo().SetTakePhotoMode(false);
  GUI().Capture().Hide();
  BringToolbarBack();
  GUI().HideCharacterBar(false, true);
  Jellies::Input().SetMode(WorldInputMode::Normal);
}
bool PhotoCaptureMode::IsBlocking() { return GUI().Capture().IsBusy(); }
void PhotoCaptureMode::OnCloseButton() {
  // While the capture is busy the switch can be refused, and then the toolbar must be left as it
  // is.
  if (GUI().RequestGUIModeSwitch<NormalMode>()) GUI().Toolbar().SelectDefaultItem();
}
void PhotoCaptureMode::OnOpenAlbumButton() { GUI().RequestGUIModeSwitch<PhotoPlacementMode>(); }

// --- What a photo holds comes into the world

void PhotoPlacementMode::Begin(GUIContext& context) {
  GUI().PhotoFrame().Show();
  GUI().HidePhotoButton(true, true);
  // Taken out of the context, so a photo is shown once: a later visit through the album button
  // finds null there.
  GUI().Placement().Show(std::exchange(context.PhotoToPlace, nullptr));
  PutToolbarAway();
  GUI().HideCharacterBar(true, true);
  GUI().HideZoomButton(true, true);
  GameCamera& camera = *GameCamera::Instance();
  // Kept for End, which gives the camera its former target back.
  previousTargetZoomLevel_ = camera.TargetZoomLevel;
  camera.TargetZoomLevel = GameCamera::ZoomLevelFromZoomLevelType(ZoomLevelType::Medium);
  Jellies::Input().SetMode(WorldInputMode::OnlyPan);
}
void PhotoPlacementMode::End() {
  GUI().PhotoFrame().Hide();
  GUI().Photo().SetTakePhotoMode(false);
  GUI().HidePhotoButton(false, true);
  GUI().Placement().Hide();
  BringToolbarBack();
  GUI().HideCharacterBar(false, true);
  GUI().HideZoomButton(false, true);
  Jellies::Input().SetMode(WorldInputMode::Normal);
  GameCamera::Instance()->TargetZoomLevel = previousTargetZoomLevel_;
}
void PhotoPlacementMode::OnCloseButton() {
  // Placement hears of the closing before the switch, thus before End hides it.
  GUI().Placement().OnClose();
  GUI().RequestGUIModeSwitch<NormalMode>();
}
// Already in the right mode, so this closes the current photo and opens the album without a
// switch.
void PhotoPlacementMode::OnOpenAlbumButton() {
  GUI().Placement().OnClose();
  GUI().Placement().OnOpenAlbum();
}

}  // namespace Jiggum
