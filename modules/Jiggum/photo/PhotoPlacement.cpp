#include "modules/Jiggum/photo/PhotoPlacement.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/photo/BlockCode.h"
#include "modules/Jiggum/shell/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr size_t kPlacementsPerStep = 64;
static constexpr int kShownSearches = 3, kPixelsACell = 40;
static constexpr float kSeeks = 1.9f, kPuzzled = 1.2f, kAppears = 0.6f, kPlacing = 0.8f;
static const std::string kSearchCounter = "ShowDotty";

// --- The steps

void PhotoPlacementState::Process(Toolkit::IStateContext&) {
  time_ += Time::DeltaTime();
  Step();
}

namespace {

struct Inactive : PhotoPlacementState {};
struct SelectPhotoState : PhotoPlacementState {
  void Begin() override { hasAsked = false; }
  void Step() override {
    if (!std::exchange(hasAsked, true)) controller_->SelectPhoto();
  }
  bool hasAsked = false;
};
// Somebody looks all over the photo.
struct VisualiseSearch : PhotoPlacementState {
  void Begin() override;
  void Step() override;
  void End() override;
  JelliesAudioHubGame::Source sound;
  bool isKnown = false;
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

void VisualiseSearch::Begin() {
  isKnown = false;
  controller_->ShowSearch(true);
  Jellies::Instance()->ForceMusic(false);
}
void VisualiseSearch::End() {
  controller_->ShowSearch(false);
  Jellies::Instance()->ForceMusic(true);
}
void VisualiseSearch::Step() {
  const bool found = controller_->HasFound();
  controller_->MoveSearcher(time_, time_ < kSeeks);
  if (time_ < kSeeks) return Hub::KeepPlaying(&Hub::PhotoSearchingForCode, sound);
  if (!std::exchange(isKnown, true)) Hub::Play(found ? &Hub::PhotoSearchSucceeded : &Hub::PhotoSearchFailed);
  if (time_ < kSeeks + kPuzzled) return;
  if (found)
    controller_->GoTo<CreatePlacementTexture>();
  else
    controller_->LeaveForCamera();
}

void CreatePlacementTexture::Step() {
  Hub::Play(&Hub::PlacementFrameAppears);
  controller_->CreatePlacementPicture();
  controller_->GoTo<WaitingForPlacement>();
}

void WaitingForPlacement::Step() {
  controller_->ShowPlacement(time_ / kAppears);
  controller_->KeepToGrid();
}
void WaitingForPlacement::OnPlace() { controller_->GoTo<DoPlacement>(); }

void DoPlacement::Begin() {
  next = 0;
  isDone = false;
  Hub::Play(&Hub::PhotoPlaced);
}
void DoPlacement::Step() {
  if (!isDone) isDone = controller_->PlaceSome(next, kPlacementsPerStep);
  next += kPlacementsPerStep;
  controller_->ShowPlacement(0);
  if (isDone && time_ > kPlacing) controller_->GoTo<WaitingForPlacement>();
}

}  // namespace

// --- The controller

PhotoPlacementController::~PhotoPlacementController() = default;

void PhotoPlacementController::Fields(FieldVisitor& f) {
  f("m_FrameColor", m_FrameColor), f("m_Picker", m_Picker), f("m_Search", m_Search),
      f("m_Searcher", m_Searcher);
  f("m_NotFound", m_NotFound), f("m_PlaceButton", m_PlaceButton), f("m_PlacementFrame", m_PlacementFrame);
  f("m_SearchImage", m_SearchImage), f("m_Placement", m_Placement),
      f("AppearAnimationCurve", AppearAnimationCurve);
}

void PhotoPlacementController::Setup() {
  context_.controller = this;
  states_.push_back(std::make_unique<Inactive>());
  states_.push_back(std::make_unique<SelectPhotoState>());
  states_.push_back(std::make_unique<VisualiseSearch>());
  states_.push_back(std::make_unique<CreatePlacementTexture>());
  states_.push_back(std::make_unique<WaitingForPlacement>());
  states_.push_back(std::make_unique<DoPlacement>());
  std::vector<Toolkit::IState*> states;
  for (const auto& state : states_) states.push_back(state.get());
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
  GoTo<Inactive>();
  Forget();
}
void PhotoPlacementController::OnClose() { Hide(); }

void PhotoPlacementController::Forget() {
  stamp_ = nullptr;
  m_Picker->Close();
  ShowSearch(false);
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
  if (photoToPlace_) return OnPicked(std::exchange(photoToPlace_, nullptr));
  m_Picker->SelectImage({this, &PhotoPlacementController::OnPicked});
}

// They know at once when they have seen it often.
void PhotoPlacementController::OnPicked(const Ref<Texture>& photo) {
  if (!photo) return LeaveForCamera();
  AreaData area;
  const bool found = area.Read(BlockCode::Find(*photo, AreaData::kBytes));
  if (found) stamp_ = std::make_unique<Stamp>(area);
  Analytics::SendSelectedPhotoEvent(found);
  m_SearchImage->SetSprite(
      MakeAsset<Sprite>(photo, Rect(), Vector2(0.5f, 0.5f), static_cast<float>(photo->Height()) / 5));
  if (found && GameState::GetCounterValue(kSearchCounter) >= kShownSearches)
    return GoTo<CreatePlacementTexture>();
  if (found) GameState::IncrementCounter(kSearchCounter);
  GoTo<VisualiseSearch>();
}

void PhotoPlacementController::ShowSearch(bool shows) { m_Search->SetActive(shows); }

void PhotoPlacementController::MoveSearcher(float time, bool seeks) {
  const Vector2 at = seeks ? Vector2(1.8f * std::sin(time * 4.3f), 1.6f * std::cos(time * 3.1f))
                           : Vector2(0.15f * std::sin(time * 30), 0);
  m_Searcher->SetLocalPosition(Vector3(at, m_Searcher->LocalPosition().z));
  m_NotFound->SetActive(!seeks && !HasFound());
}

// --- It comes into the world

void PhotoPlacementController::CreatePlacementPicture() {
  stamp_->CollectItems();
  const Ref<Texture> picture = Jellies::Instance()->TakePictureOf(*stamp_, kPixelsACell);
  if (picture)
    m_Placement->SetSprite(
        MakeAsset<Sprite>(picture, Rect(), Vector2(0.5f, 0.5f), static_cast<float>(kPixelsACell)));
  m_PlaceButton->SetActive(true);
}

void PhotoPlacementController::ShowPlacement(float appeared) {
  const float shown = AppearAnimationCurve(Clamp01(appeared)) / GameCamera::Instance()->ZoomLevel();
  m_Placement->Owner().SetLocalScale(shown);
  m_PlacementFrame->SetActive(appeared > 0);
  m_PlacementFrame->SetLocalScale(
      {shown * static_cast<float>(stamp_->Width()), shown * static_cast<float>(stamp_->Height()), 1});
}

Vector2 PhotoPlacementController::Middle() const {
  const Vector2 at = GameCamera::Instance()->Position();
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
  return stamp_->Place(Jellies::Here(), CellOf(Middle() - half + Vector2(0.01f, 0.01f)), first, count);
}

}  // namespace Jiggum
