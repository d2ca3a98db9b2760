/*
 * Carries a photo from the shutter to the album through a chain of small states, which call back
 * into the controller and then ask for the next one. The order matters: the picture of the world
 * goes into the one shared texture first, then the logo and the code, and only then is it saved,
 * shown as a print and put away. Tick() drives the chain, eases the scale of the frame and passes
 * on a dismissing touch. Setup() has to run first, because Tick(), Show() and Hide() use the
 * processor it builds.
 */
#include "modules/Jiggum/photo/PhotoCapture.h"

#include <cmath>

#include "engine/core/Time.h"
#include "framework/base/system/AndroidPermissionUtil.h"
#include "framework/pictures/photos/CameraRoll.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/photo/BlockCode.h"
#include "modules/Jiggum/photo/TextureBlitter.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr int kPicture = 457;  // how many rows of a photo show the world
// Seconds spent in Flash, seconds into PutAwayPhoto until the album shakes, and the scale the
// frame eases to while closed.
static constexpr float kFlash = 0.83f, kShake = 1.15f, kHideScale = 4.05f;
static const std::string kStorage = "android.permission.WRITE_EXTERNAL_STORAGE";

// --- The steps

void PhotoCaptureState::Process(Toolkit::IStateContext&) {
  // Added before Step(), so the first Step() of a state already sees one frame's time and not 0.
  time_ += Time::DeltaTime();
  Step();
}

namespace {

// Overrides nothing, so a shutter press or a dismissal has no effect while it is current.
struct Inactive : PhotoCaptureState {};
struct WaitingForCapture : PhotoCaptureState {
  void Step() override;
  void OnCapture() override;
};
struct Capture : PhotoCaptureState {
  void Step() override;
};
struct Composite : PhotoCaptureState {
  void Begin() override { controller_->ProcessPhoto(); }
  void Step() override;
};
struct Save : PhotoCaptureState {
  void Begin() override { controller_->SavePhoto(); }
  void Step() override;
};
struct Flash : PhotoCaptureState {
  void Begin() override;
  void Step() override;
};
struct Present : PhotoCaptureState {
  void Begin() override { controller_->PresentPrint(true); }
  void Step() override;
};
struct PutAwayPhoto : PhotoCaptureState {
  void Begin() override;
  void Step() override;
  bool hasShaken = false;
};
struct WaitingForDismiss : PhotoCaptureState {
  void Begin() override { TouchInputSystem::system->Reactivate(); }
  void OnPhotoDismissed() override { controller_->GoTo<PutAwayPhoto>(); }
};

void WaitingForCapture::Step() {
  controller_->KeepToGrid();
  controller_->MoveViewFinder();
}

void WaitingForCapture::OnCapture() {
  Hub::Play(&Hub::CameraShutter);
  GameCamera& camera = *GameCamera::Instance();
  camera.StopPan();
  // The zoom is settled before Middle() is asked, since Middle() depends on Size() and that on the
  // zoom level.
  camera.SetZoomLevel(camera.TargetZoomLevel);
  camera.JumpTo(PhotoCaptureController::Middle());
  // Stays off until WaitingForDismiss begins, or until Hide() if the camera is closed before that.
  TouchInputSystem::system->Deactivate();
  controller_->GoTo<Capture>();
}

void Capture::Step() {
  controller_->CapturePicture();
  controller_->GoTo<Composite>();
}
void Composite::Step() { controller_->GoTo<Save>(); }
void Save::Step() { controller_->GoTo<Flash>(); }

void Flash::Begin() { Toolkit::FadeQuad::Instance()->FadeInWhite(true); }
void Flash::Step() {
  if (time_ >= kFlash) controller_->GoTo<Present>();
}

void Present::Step() {
  if (!controller_->IsPrintMoving()) controller_->GoTo<WaitingForDismiss>();
}

void PutAwayPhoto::Begin() {
  // Setup() makes each state once and every photo enters it again, so the flag must be reset here.
  hasShaken = false;
  controller_->PresentPrint(false);
  Hub::Play(&Hub::CameraPhotoPutAway);
}
// Into the album.
void PutAwayPhoto::Step() {
  // Leaving needs both the shake and the end of the animation. If the animation is over before
  // 1.15 seconds, the state still waits for the shake; the exchange keeps it to one shake.
  if (time_ >= kShake && !std::exchange(hasShaken, true)) Jellies::Gui()->Album().Shake();
  if (!controller_->IsPrintMoving() && hasShaken) controller_->GoTo<WaitingForCapture>();
}

}  // namespace

// --- The controller

PhotoCaptureController::PhotoCaptureController() = default;
PhotoCaptureController::~PhotoCaptureController() = default;

void PhotoCaptureController::Fields(FieldVisitor& f) {
  f("m_Logo", m_Logo), f("LogoPosition", LogoPosition), f("m_LogoOffset", m_LogoOffset);
  f("m_FrameColor", m_FrameColor), f("m_Center", m_Center);
  f("m_ViewFinder", m_ViewFinder), f("m_Preview", m_Preview), f("m_PreviewImage", m_PreviewImage);
  f("m_PrintAnimation", m_PrintAnimation), f("m_TriggerVideoButton", m_TriggerVideoButton);
}

void PhotoCaptureController::Setup() {
  context_.controller = this;
  states_.push_back(std::make_unique<Inactive>());
  states_.push_back(std::make_unique<WaitingForCapture>());
  states_.push_back(std::make_unique<Capture>());
  states_.push_back(std::make_unique<Composite>());
  states_.push_back(std::make_unique<Save>());
  states_.push_back(std::make_unique<Flash>());
  states_.push_back(std::make_unique<Present>());
  states_.push_back(std::make_unique<WaitingForDismiss>());
  states_.push_back(std::make_unique<PutAwayPhoto>());
  std::vector<Toolkit::IState*> states;
  // The processor gets bare pointers while states_ keeps ownership. Inactive has to stay first, as
  // states[0] is the one it starts in.
  for (const auto& state : states_) states.push_back(state.get());
  processor_.emplace(states, *states[0], context_);
  photo_ = MakeAsset<Texture>(BlockCode::kPhoto, BlockCode::kPhoto, Color32(255, 247, 236));
  m_Preview->SetActive(false);
  scale_ = kHideScale;
  touchReceiver_ = std::make_shared<TouchReceiver>(
      GUI_OVERLAY, TouchReceiver::TouchCondition(this, &PhotoCaptureController::IsAnywhere));
  dismiss_ = std::make_unique<ButtonGesture>(touchReceiver_);
}

// Where the touch lies doesn't matter, only that the print is waiting to be dismissed.
bool PhotoCaptureController::IsAnywhere(const TiTouch&) {
  return processor_->GetCurrentState<WaitingForDismiss>() != nullptr;
}

void PhotoCaptureController::Show() {
  Jellies::Gui()->PhotoFrame().SetFrameColor(m_FrameColor);
  GoTo<WaitingForCapture>();
}
void PhotoCaptureController::Hide() {
  GoTo<Inactive>();
  m_Preview->SetActive(false);
  // Hiding may interrupt the steps between the shutter and the print, during which touches are
  // off.
  TouchInputSystem::system->Reactivate();
}
bool PhotoCaptureController::IsBusy() const {
  return !processor_->GetCurrentState<Inactive>() && !processor_->GetCurrentState<WaitingForCapture>();
}

void PhotoCaptureController::Tick() {
  const bool isOpen = !processor_->GetCurrentState<Inactive>();
  // Covers a share of the remaining way each frame. At 0.02 seconds that is a fifth, so opening
  // goes from 4.05 to 3.44 first; from 0.1 seconds on, the clamp makes it arrive at once without
  // overshooting.
  scale_ += ((isOpen ? 1 : kHideScale) - scale_) * Clamp01(10 * Time::DeltaTime());
  Owner().SetLocalScale(scale_);
  m_Center->SetActive(isOpen);
  if (dismiss_->PullReleased()) OnPhotoDismissed();
  processor_->Update(context_);
}

void PhotoCaptureController::OnPhotoDismissed() {
  Current().OnPhotoDismissed();
  if (m_TriggerVideoButton) m_TriggerVideoButton->StopTheVideo();
}

// --- The frame

Cell PhotoCaptureController::Size() {
  return GameCamera::Instance()->GetCurrentZoomLevelType() == ZoomLevelType::Medium ? Cell{14, 10}
                                                                                    : Cell{7, 5};
}

Vector2 PhotoCaptureController::Middle() {
  const Vector2 at = GameCamera::Instance()->Position();
  // An odd frame is centred on a cell, an even one on a grid corner. From (3.7, 2.2), 7x5 gives
  // (3.5, 2.5) and 14x10 gives (4, 2). Testing the width alone is enough, because both sizes are
  // odd or even in both directions.
  return Size().x % 2 ? MiddleOf(CellOf(at)) : Vector2(std::nearbyint(at.x), std::nearbyint(at.y));
}

void PhotoCaptureController::KeepToGrid() {
  GameCamera& camera = *GameCamera::Instance();
  // Pulls the view onto the grid only when it rests, so that it doesn't work against the player's
  // own panning.
  if (!Jellies::Input().IsPlayerPanning() && !camera.IsMovingSignificantly())
    camera.PanCameraTo(Middle(), 0.1f);
}

void PhotoCaptureController::MoveViewFinder() {
  // Half the frame, divided by the zoom: 7x5 at scale 1 and zoom 2 gives (1.75, 1.25). The target
  // zoom is used, so the corners head for their final places while the zoom still changes.
  const Vector2 half = CornerOf(Size()) * (scale_ / (2 * GameCamera::Instance()->TargetZoomLevel));
  for (size_t i = 0; i < m_ViewFinder.size(); ++i) {
    // Odd indices go right and the first two go up, so m_ViewFinder must keep its order. The depth
    // is left as it was.
    const Vector3 from = m_ViewFinder[i]->Position(),
                  to{half.x * (i % 2 ? 1.0f : -1.0f), half.y * (i < 2 ? 1.0f : -1.0f), from.z};
    m_ViewFinder[i]->SetPosition(Lerp(from, to, Clamp01(5 * Time::DeltaTime())));
  }
}

// --- The photo

AreaData PhotoCaptureController::AreaInFrame() const {
  // The small shift keeps a corner that rounding left just under a whole number from falling into
  // the cell before. For 7x5 around (3.5, 2.5) it is (0.01, 0.01), thus cell (0, 0).
  const Cell size = Size(), corner = CellOf(Middle() - CornerOf(size) / 2 + Vector2(0.01f, 0.01f));
  const Realm& realm = Jellies::Here();
  AreaData area(corner, size.x, size.y);
  for (int y = 0; y < size.y; ++y)
    for (int x = 0; x < size.x; ++x)
      if (const Jelly jelly = realm.jellies.JellyAtPosition(corner + Cell{x, y}))
        area.Add(corner + Cell{x, y}, jelly);
  realm.objects.VisitObjects([&](const JellyObject& object) { area.Add(object); });
  return area;
}

void PhotoCaptureController::DrawLogo() const {
  using enum ScreenshotLogoPositionSpecifier;
  if (!m_Logo || LogoPosition == Center) return;
  const int x = static_cast<int>(m_LogoOffset.x), y = static_cast<int>(m_LogoOffset.y);
  const bool isLeft = LogoPosition == TopLeft || LogoPosition == BottomLeft,
             isLow = LogoPosition == BottomLeft || LogoPosition == BottomRight;
  // The offset counts inwards from the chosen corner, with y rising from the bottom. An offset of
  // (10, 8) at BottomRight ends 10 pixels from the right edge and starts 8 above the lower one.
  TextureBlitter::Blit(*photo_, *m_Logo, isLeft ? x : BlockCode::kPhoto - m_Logo->Width() - x,
                       isLow ? y : BlockCode::kPhoto - m_Logo->Height() - y, true);
}

void PhotoCaptureController::CapturePicture() {
  // The height of the frame fills 457 rows: 91.4 a cell for 5 cells, 45.7 for 10.
  const Ref<Texture> picture =
      Jellies::Instance()->TakePicture(Middle(), static_cast<float>(Size().y), BlockCode::kPhoto, kPicture);
  // Goes to the top and leaves the rows below it untouched. Without a picture the texture keeps
  // what it held.
  if (picture) TextureBlitter::Blit(*photo_, *picture, 0, BlockCode::kPhoto - kPicture, false);
}

void PhotoCaptureController::ProcessPhoto() {
  // The logo comes first, so that it can't cover any of the code. PhotoPlacementController reads
  // with the same PhotoSalt(), which the two sides must share.
  DrawLogo();
  BlockCode::Draw(*photo_, AreaInFrame().Write(Jellies::Gui()->PhotoSalt()));
}

// It doesn't wait for the answer.
void PhotoCaptureController::SavePhoto() {
  using Permission = MirelUtils::AndroidPermissionUtil;
  if (!Permission::HasAskedForPermission(kStorage)) Permission::AskForPermission(kStorage, {});
  MirelPhoto::CameraRoll::Save(photo_);
}

void PhotoCaptureController::PresentPrint(bool presents) {
  // Only presenting needs a new sprite; putting away moves the one already shown.
  if (presents) m_PreviewImage->SetSprite(MakeAsset<Sprite>(photo_, Rect(), Vector2(0.5f, 0.5f), 100.0f));
  m_Preview->SetActive(true);
  m_PrintAnimation->Play(presents ? "Present" : "PutAway");
}

}  // namespace Jiggum
