/*
 * Turns a chosen photo into a stamp and presses it into the world, again as a chain of states
 * driven by Tick(). A photo comes from Show() or from the picker, and both ways end in
 * OnImageLoaded(), which tries to read an area out of it. The search is then played, and after it
 * the chain either returns to the camera or makes a picture of the stamp. From there it alternates
 * between waiting and placing until it is hidden. The states keep only their own progress; the
 * stamp and the scene objects belong to the controller, and Forget() resets them.
 */
#include "modules/Jiggum/photo/PhotoPlacement.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/photo/BlockCode.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

// Spreads a large stamp over several frames instead of placing it in one.
static constexpr size_t kPlacementsPerStep = 64;
static constexpr int kShownSearches = 3, kPixelsACell = 40;
static constexpr float kAppears = 0.6f;
static const std::string kSearchCounter = "ShowDotty";

// --- The steps

void PhotoPlacementState::Process(Toolkit::IStateContext&) {
  time_ += Time::DeltaTime();
  Step();
}

namespace {

using Search = SearchVisualiser::State;

struct Inactive : PhotoPlacementState {};
struct SelectPhotoState : PhotoPlacementState {
  void Begin() override { hasAsked = false; }
  void Step() override {
    // Asked from Step() rather than Begin(), because with a photo from Show() the call requests
    // the next state before it returns. The flag is set before the call, so the picker opens once
    // per entry.
    if (!std::exchange(hasAsked, true)) controller_->SelectPhoto();
  }
  bool hasAsked = false;
};
struct VisualiseSearch : PhotoPlacementState {
  void Begin() override { controller_->StartSearch(); }
  void Step() override;
};
// While somebody looks for it the music is silent.
struct SearchEnds : PhotoPlacementState {
  void Begin() override;
  void End() override { Jellies::Here().radios.ForceMusic(true); }
  void Listen(Search end, JelliesAudioHubGame::Effect JelliesAudioHubGame::*sound);
  JelliesAudioHubGame::Source soundSource;
  bool searchComplete = false;
};
struct CodeFound : SearchEnds {
  void Step() override;
};
struct CodeNotFound : SearchEnds {
  void Step() override;
};
struct WaitingForPlacement : PhotoPlacementState {
  void Step() override;
  void OnPlace() override;
};
struct CreatePlacementTexture : PhotoPlacementState {
  void Step() override;
};
struct DoPlacement : PhotoPlacementState {
  void Begin() override;
  void Step() override;
  size_t next = 0;
  bool isDone = false;
};

void VisualiseSearch::Step() {
  // The outcome is known since OnImageLoaded(), but it is held back until the visualiser reports
  // Show.
  if (controller_->SearchState() != Search::Show) return;
  if (controller_->HasFound())
    controller_->GoTo<CodeFound>();
  else
    controller_->GoTo<CodeNotFound>();
}

void SearchEnds::Begin() {
  searchComplete = false;
  Jellies::Here().radios.ForceMusic(false);
}
// Called every step: keeps the searching sound going until the visualiser reaches the given end,
// then plays the closing sound once.
void SearchEnds::Listen(Search end, JelliesAudioHubGame::Effect JelliesAudioHubGame::*sound) {
  if (searchComplete) return;
  if (controller_->SearchState() != end) return Hub::KeepPlaying(&Hub::PhotoSearchingForCode, soundSource);
  searchComplete = true;
  Hub::Play(sound);
}

void CodeFound::Step() {
  // Checked before listening. When OnImageLoaded() skips the search, the visualiser was not
  // started, so if it is Hidden this goes straight on without a sound.
  if (controller_->SearchState() == Search::Hidden) return controller_->GoTo<CreatePlacementTexture>();
  Listen(Search::Found, &Hub::PhotoSearchSucceeded);
}
void CodeNotFound::Step() {
  if (controller_->SearchState() == Search::Hidden) return controller_->LeaveForCamera();
  Listen(Search::NotFound, &Hub::PhotoSearchFailed);
}

void CreatePlacementTexture::Step() {
  Hub::Play(&Hub::PlacementFrameAppears);
  controller_->CreatePlacementPicture();
  controller_->GoTo<WaitingForPlacement>();
}

void WaitingForPlacement::Step() {
  // Grows over 0.6 seconds: after 0.3 it passes 0.5, and later values are clamped to 1 in
  // ShowPlacement().
  controller_->ShowPlacement(time_ / kAppears);
  controller_->KeepToGrid();
}
// The only state that answers OnPlace(), so pressing the button again during a placement does
// nothing.
void WaitingForPlacement::OnPlace() { controller_->GoTo<DoPlacement>(); }

void DoPlacement::Begin() {
  next = 0;
  isDone = false;
  controller_->ShowStampEffect();
  Hub::Play(&Hub::PhotoPlaced);
}
void DoPlacement::Step() {
  // Takes the ranges from 0, 64, 128 and so on until PlaceSome() reports the end. isDone is
  // remembered, so nothing more is placed while the effect still plays.
  if (!isDone) isDone = controller_->PlaceSome(next, kPlacementsPerStep);
  next += kPlacementsPerStep;
  // Hides the frame during the stamping; returning to WaitingForPlacement resets the time, and the
  // stamp appears anew.
  controller_->ShowPlacement(0);
  if (isDone && !controller_->IsStampEffectPlaying()) controller_->GoTo<WaitingForPlacement>();
}

}  // namespace

// --- The controller

PhotoPlacementController::~PhotoPlacementController() = default;

void PhotoPlacementController::Fields(FieldVisitor& f) {
  f("m_FrameColor", m_FrameColor), f("m_Picker", m_Picker), f("LoadingVisualiser", LoadingVisualiser);
  f("m_PlaceButton", m_PlaceButton), f("m_PlacementFrame", m_PlacementFrame), f("m_Placement", m_Placement);
  f("m_StampEffect", m_StampEffect), f("m_PhotoToStampEffect", m_PhotoToStampEffect);
  f("AppearAnimationCurve", AppearAnimationCurve);
  f.Operation("OnCloseButton", this, &PhotoPlacementController::OnCloseButton);
}

void PhotoPlacementController::Setup() {
  context_.controller = this;
  states_.push_back(std::make_unique<Inactive>());
  states_.push_back(std::make_unique<SelectPhotoState>());
  states_.push_back(std::make_unique<CodeFound>());
  states_.push_back(std::make_unique<CodeNotFound>());
  states_.push_back(std::make_unique<WaitingForPlacement>());
  states_.push_back(std::make_unique<DoPlacement>());
  states_.push_back(std::make_unique<VisualiseSearch>());
  states_.push_back(std::make_unique<CreatePlacementTexture>());
  std::vector<Toolkit::IState*> states;
  for (const auto& state : states_) states.push_back(state.get());
  // Inactive must be first in the list, since the processor starts in it. The pointers stay valid
  // because states_ isn't changed afterwards.
  processor_.emplace(states, *states[0], context_);
  Forget();
}

void PhotoPlacementController::Tick() { processor_->Update(context_); }

void PhotoPlacementController::Show(const Ref<Texture>& photo) {
  photoToPlace_ = photo;
  Jellies::Gui()->PhotoFrame().SetFrameColor(m_FrameColor);
  GoTo<SelectPhotoState>();
}
void PhotoPlacementController::OnOpenAlbum() { GoTo<SelectPhotoState>(); }
void PhotoPlacementController::Hide() {
  // Requested before Forget(), as the placing states use stamp_, which Forget() drops.
  GoTo<Inactive>();
  Forget();
}
void PhotoPlacementController::OnClose() { Hide(); }
void PhotoPlacementController::OnCloseButton() { Jellies::Gui()->OnCloseButton(); }

void PhotoPlacementController::Forget() {
  stamp_ = nullptr;
  image_ = nullptr;
  m_Picker->Close();
  LoadingVisualiser->Hide();
  m_StampEffect->Owner().SetActive(false);
  m_PhotoToStampEffect->Owner().SetActive(false);
  m_PlacementFrame->SetActive(false);
  m_PlaceButton->SetActive(false);
  m_Placement->SetSprite(nullptr);
}

void PhotoPlacementController::LeaveForCamera() {
  OnClose();
  Jellies::Gui()->RequestGUIModeSwitch<PhotoCaptureMode>();
}

// --- A photo is chosen

void PhotoPlacementController::SelectPhoto() {
  // The exchange uses the given photo up, so the next visit to this state opens the picker.
  if (photoToPlace_) return OnImageLoaded(std::exchange(photoToPlace_, nullptr));
  m_Picker->SelectImage(*this);
}

// They know at once when they have seen it often.
void PhotoPlacementController::OnImageLoaded(const Ref<Texture>& image) {
  AreaData area;
  const bool found = area.Read(BlockCode::Find(*image, AreaData::kBytes), Jellies::Gui()->PhotoSalt());
  if (found) stamp_ = std::make_unique<Stamp>(area);
  image_ = image;
  Analytics::SendSelectedPhotoEvent(found);
  // Only searches with a find are counted. Starting from 0, the first three raise the counter to 3
  // and are shown; the fourth goes directly to CodeFound.
  if (found && GameState::GetCounterValue(kSearchCounter) >= kShownSearches) return GoTo<CodeFound>();
  if (found) GameState::IncrementCounter(kSearchCounter);
  GoTo<VisualiseSearch>();
}

void PhotoPlacementController::StartSearch() {
  // Hands the image over, so the controller doesn't hold on to it.
  LoadingVisualiser->Search(std::exchange(image_, nullptr), HasFound());
}

// --- It comes into the world

void PhotoPlacementController::CreatePlacementPicture() {
  stamp_->CollectItems();
  // The same 40 serves as the sprite's pixels per unit, so a cell of the stamp is one unit wide:
  // 7x5 cells make 280x200 pixels and again 7x5 units.
  const Ref<Texture> picture = Jellies::Instance()->TakePictureOf(*stamp_, kPixelsACell);
  if (picture)
    m_Placement->SetSprite(
        MakeAsset<Sprite>(picture, Rect(), Vector2(0.5f, 0.5f), static_cast<float>(kPixelsACell)));
  m_PlaceButton->SetActive(true);
  if (GameState::GetCounterValue(kSearchCounter) > kShownSearches) return;
  m_PhotoToStampEffect->Owner().SetActive(true);
  m_PhotoToStampEffect->Play();
}

void PhotoPlacementController::ShowStampEffect() {
  m_StampEffect->Owner().SetActive(true);
  // Rewound first, because the same effect plays for each placement.
  m_StampEffect->Rewind();
  m_StampEffect->Play();
}

void PhotoPlacementController::ShowPlacement(float appeared) {
  // Divided by the zoom. With a curve value of 1 and zoom 2 the picture is scaled by 0.5 and the
  // frame of a 7x5 stamp by 3.5x2.5; only the frame needs the cell counts, as the sprite already
  // has its size.
  const float shown = AppearAnimationCurve(Clamp01(appeared)) / GameCamera::Instance()->ZoomLevel();
  m_Placement->Owner().SetLocalScale(shown);
  m_PlacementFrame->SetActive(appeared > 0);
  m_PlacementFrame->SetLocalScale(
      {shown * static_cast<float>(stamp_->Width()), shown * static_cast<float>(stamp_->Height()), 1});
}

Vector2 PhotoPlacementController::Middle() const {
  const Vector2 at = GameCamera::Instance()->Position();
  // Each axis is decided alone, since a stamp may be odd one way and even the other. A 7x4 stamp
  // at (3.7, 2.2) is centred on (3.5, 2).
  return {stamp_->Width() % 2 ? std::floor(at.x) + 0.5f : std::nearbyint(at.x),
          stamp_->Height() % 2 ? std::floor(at.y) + 0.5f : std::nearbyint(at.y)};
}

void PhotoPlacementController::KeepToGrid() {
  GameCamera& camera = *GameCamera::Instance();
  if (!Jellies::Input().IsPlayerPanning() && !camera.IsMovingSignificantly())
    camera.PanCameraTo(Middle(), 0.1f);
}

bool PhotoPlacementController::PlaceSome(size_t first, size_t count) {
  const Vector2 half = CornerOf({stamp_->Width(), stamp_->Height()}) / 2;
  // Starts from the same Middle() the view is drawn to, so the stamp lands where its picture is
  // shown. For 7x4 around (3.5, 2) the corner is cell (0, 0); the 0.01 guards against rounding
  // down into the cell before.
  return stamp_->Place(Jellies::Here(), CellOf(Middle() - half + Vector2(0.01f, 0.01f)), first, count);
}

}  // namespace Jiggum
