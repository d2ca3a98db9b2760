/*
 * Gives each button around the world its faces and its action. HidingButton adds sliding away to
 * BaseButton, and the others build on it. Presses arrive through PerformAction, which reads the
 * current mode, realm or zoom and passes the work on to the game, the gui or the camera. The home
 * and zoom buttons pick their faces in Tick, so they follow such changes wherever these come from.
 */
#include "modules/Jiggum/gui/buttons/GameButtons.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

// --- All of them

void HidingButton::Init() {
  BaseButton::Init();
  InitSubComponent(hideLerp_);
}
void HidingButton::Setup() {
  BaseButton::Setup();
  TakePlaces();
}
void HidingButton::TakePlaces() {
  // Takes the present place as the one at rest, so it has to run while the button is not slid
  // away.
  const Vector3 place = Owner().LocalPosition();
  hideLerp_.SetPositions(place, place + away_);
}
void HidingButton::OnAspectRatioChange() {
  // The order matters: a positioner in use first puts even a hidden button at its resting place,
  // TakePlaces reads that, and the last step jumps back to the hidden or shown place without a
  // slide.
  BaseButton::OnAspectRatioChange();
  TakePlaces();
  hideLerp_.SetHidden(hideLerp_.IsHidden(), false);
}

// --- Home

float TurningFace::Tick(bool over, float speed) {
  turned_ += ((over ? 1 : 0) - turned_) * Clamp01(Time::DeltaTime() * speed);
  // The width is 1 at both ends and smallest halfway, just where ShowsBack changes, so the faces
  // swap while they are hardly seen. A quarter of the way gives about 0.71. The lower limit keeps
  // the scale from reaching zero.
  return std::max(std::abs(std::cos(turned_ * kPi)), 0.05f);
}

void GameHomeButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("m_HomeFace", m_HomeFace), f("m_BackFace", m_BackFace), f("m_CloseFace", m_CloseFace);
}

void GameHomeButton::Setup() {
  HidingButton::Setup();
  HardwareButtons::OnHardwareButtonClick().Add(this, &GameHomeButton::OnHardwareButton);
  // The game may already be inside a house when the button is set up, so the face is taken from
  // the realm.
  ChangeHomeButtonForRealm(Jellies::Here().Id == Realm::InsideRealmId);
}

void GameHomeButton::OnHardwareButton(int button) {
  if (button == HardwareButtons::Back) PerformAction();
}

void GameHomeButton::ChangeHomeButtonForRealm(bool inside) { inside_ = inside; }

void GameHomeButton::Tick() {
  BaseButton::Tick();
  const float width = turning_.Tick(closes_, 10);
  const bool closes = turning_.ShowsBack();
  m_CloseFace->SetActive(closes);
  m_HomeFace->SetActive(!closes && !inside_);
  m_BackFace->SetActive(!closes && inside_);
  for (const Ref<SceneObject>& face : {m_HomeFace, m_BackFace, m_CloseFace})
    face->SetLocalScale({width, 1, 1});
}

void GameHomeButton::PerformAction() {
  // The hardware button comes here too, so both are ignored until the game is set up.
  if (!Jellies::Instance()->IsSetUp()) return;
  Hub::Play(&Hub::BackButton);
  // Closing goes before the realm: inside a house, the first press ends what is going on and only
  // a later one leaves the house.
  if (closes_)
    Jellies::Gui()->OnCloseButton();
  else if (Jellies::Here().Id == Realm::InsideRealmId)
    Jellies::Instance()->SwitchRealm({});
  else
    Jellies::Instance()->LeaveGame();
}

// --- The zoom

void ZoomToggleButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("m_InFace", m_InFace), f("m_OutFace", m_OutFace), f("m_Face", m_Face);
  f("ShiftOffsetX", ShiftOffsetX), f("ShiftOffsetY", ShiftOffsetY);
}

void ZoomToggleButton::PerformAction() {
  GameCamera& camera = *GameCamera::Instance();
  // Any level other than Medium leads back to Medium. It is read before the target changes, so the
  // sound fits the same decision.
  const bool comesClose = camera.GetCurrentZoomLevelType() == ZoomLevelType::Medium;
  camera.TargetZoomLevel =
      GameCamera::ZoomLevelFromZoomLevelType(comesClose ? ZoomLevelType::Close : ZoomLevelType::Medium);
  Hub::Play(comesClose ? &Hub::ZoomInButton : &Hub::ZoomOutButton);
}

void ZoomToggleButton::Tick() {
  BaseButton::Tick();
  const float width =
      turning_.Tick(GameCamera::Instance()->GetCurrentZoomLevelType() == ZoomLevelType::Medium, 5);
  m_InFace->SetActive(turning_.ShowsBack());
  m_OutFace->SetActive(!turning_.ShowsBack());
  m_InFace->SetLocalScale({width, 1, 1});
  m_OutFace->SetLocalScale({width, 1, 1});
  shift_ += (target_ - shift_) * Clamp01(Time::DeltaTime() * 6);
  // Only the face is shifted, since the owner's own position belongs to the sliding. TouchedObject
  // returns the face, so the touch area goes along.
  m_Face->SetLocalPosition(Vector3(shift_));
}

// --- Photos

void GamePhotoButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("m_CameraFace", m_CameraFace), f("m_ShutterFace", m_ShutterFace);
}

void GamePhotoButton::Setup() {
  HidingButton::Setup();
  // Brings both faces in line with the mode from the start, whatever the scene had switched on.
  SetTakePhotoMode(false);
}

void GamePhotoButton::SetTakePhotoMode(bool takes) {
  takesPhoto_ = takes;
  m_ShutterFace->SetActive(takes);
  m_CameraFace->SetActive(!takes);
}

void GamePhotoButton::PerformAction() {
  // In photo mode a press takes the picture; otherwise it only asks for that mode.
  if (takesPhoto_) return Jellies::Gui()->Capture().OnCapture();
  Hub::Play(&Hub::CameraSelectButton);
  Jellies::Gui()->RequestGUIModeSwitch<PhotoCaptureMode>();
}

void GameAlbumButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("m_Places", m_Places);
}

void GameAlbumButton::PerformAction() {
  if (m_Places) return Jellies::Gui()->Placement().OnPlace();
  Jellies::Gui()->OnOpenAlbum();
  Analytics::SendPressedCameraRollEvent();
}

void GameAlbumButton::LateTick() {
  shakeTimer_ = std::max(0.0f, shakeTimer_ - Time::DeltaTime());
  // The timer runs from 1 to 0 and is both the swing's phase and its strength, so the shaking
  // fades and ends exactly upright.
  Owner().SetLocalEulerAngles({0, 0, 5 * shakeTimer_ * std::sin(25 * shakeTimer_)});
  if (!m_Places) return;
  const float pulse = 0.04f * static_cast<float>(std::sin(4 * Time::Now()));
  // Adds up to 0.04 either way to the scale that Tick writes anew each time, so the pulse also
  // goes on while the button is pressed.
  Owner().SetLocalScale(Owner().LocalScale() + Vector3(pulse, pulse, pulse));
}

}  // namespace Jiggum
