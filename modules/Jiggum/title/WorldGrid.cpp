/*
 * Shows the saved worlds as pages of cells and turns touches into swipes, openings and deletions.
 * cells_ gives the order, and a cell's index gives its page and place; Layout passes position,
 * state and visibility on to the cells, which then animate by themselves. Tick reads the gesture:
 * a press marks a cell, a pan drops that mark and drags the pages, and a release acts on the
 * marked cell or settles the page. Changes to the page, the mode or the list have to end in
 * Layout, or the cells keep their old places.
 */
#include "modules/Jiggum/title/WorldGrid.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Jiggum/title/WorldSelect.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubWorldSelect;

// Lengths are in the grid's own units, so centres lie 3.8 apart. kSlide is in seconds, and kFlick
// is a distance per frame.
static constexpr float kCell = 3.6f, kPitch = kCell + 0.2f, kSlide = 0.24f, kFlick = 0.05f;
static constexpr int kMostDots = 17;
// How far the corner buttons stay inside the corner of the view, in world units.
static constexpr Vector2 kFromCorner{0.84f, 0.8f};

// --- Cells

void WorldGridCell::Fields(FieldVisitor& f) {
  f("m_Screenshot", m_Screenshot), f("m_TrashCan", m_TrashCan), f("m_Plus", m_Plus), f("m_Lid", m_Lid);
}

void WorldGridCell::SetState(State state) {
  // The cell for a new world can't be put into a delete state, and so it is never removed. Id has
  // to be set before this is called.
  state_ = Id == 0 ? State::Normal : state;
  m_TrashCan->SetActive(state_ != State::Normal);
}

void WorldGridCell::SetSelected(bool selected) {
  selected_ = selected;
  // The wobble is counted from here, so it starts at an angle of 0.
  selectedTime_ = Time::Now();
}

void WorldGridCell::SetTargetLocalPosition(Vector2 target, bool animated) {
  target_ = target;
  // A cell placed for the first time jumps there even when animated is asked for, as it has no
  // earlier place to slide from.
  if (std::exchange(newlyLoaded_, false) || !animated) {
    animationStartTime_ = -1;
    return Owner().SetLocalPosition(Vector3(target, Owner().LocalPosition().z));
  }
  // Starts from where the cell is now, so a slide that is cut short goes on without a jump.
  start_ = Owner().LocalPosition().XY();
  animationStartTime_ = Time::Now();
}
// Without a slide the start is -1, at least a second ago, and this is false.
bool WorldGridCell::IsScrolling() const { return Time::Now() - animationStartTime_ < kSlide; }

void WorldGridCell::Tick() {
  // The sine makes it fast at first and slow at the end: after half the time the cell has gone
  // 0.71 of the way.
  const float share = Clamp01(static_cast<float>(Time::Now() - animationStartTime_) / kSlide),
              seconds = Time::DeltaTime();
  if (animationStartTime_ >= 0)
    Owner().SetLocalPosition(
        Vector3(Lerp(start_, target_, std::sin(share * kPi / 2)), Owner().LocalPosition().z));
  // The cut at 15 degrees is reached after about 0.07 s, so the cell tips quickly, rests at the
  // side and tips back; a full swing takes about 2.1 s.
  const float wobble =
      selected_ ? Clamp(70 * static_cast<float>(std::sin(3 * (Time::Now() - selectedTime_))), -15.0f, 15.0f)
                : 0;
  Owner().SetLocalRotation(
      Slerp(Owner().LocalRotation(), Quaternion::Euler({0, 0, wobble}), Clamp01(seconds * 5)));
  // Goes a part of what is left in each frame: at 60 frames a second that is 0.15 of it.
  lid_ += ((state_ == State::DeleteConfirm ? 1 : 0) - lid_) * Clamp01(seconds * 9);
  m_Lid->SetLocalEulerAngles({0, 0, 35 * lid_});
}

void WorldGridCell::SetSeen(bool seen) {
  Owner().SetActive(seen);
  m_Plus->SetActive(Id == 0);
  m_Screenshot->Owner().SetActive(Id != 0);
  // Layout comes here in each frame of a pan, so the file is read just when the cell comes into
  // view. A picture that could not be read counts as had, and is tried again after the cell has
  // been out of view.
  if (seen == hasPicture_ || Id == 0) return;
  hasPicture_ = seen;
  if (seen)
    LoadScreenshot();
  else
    m_Screenshot->SetSprite(nullptr);
}

void WorldGridCell::LoadScreenshot() {
  const std::string file = FilePaths::WorldScreenshotPath(Id);
  std::ifstream in(file, std::ios::binary);
  std::ostringstream bytes;
  // A missing file is no error; the cell stays without a picture. An empty one ends here too,
  // since inserting no characters makes the stream fail.
  if (!in || !(bytes << in.rdbuf())) return;
  try {
    const Ref<Texture> picture = Texture::FromBytes(bytes.str());
    // Pixels to a unit, chosen so that the picture is 3.2 wide whatever its resolution: 640 pixels
    // give 200.
    m_Screenshot->SetSprite(MakeAsset<Sprite>(picture, Rect(), Vector2(0.5f, 0.5f),
                                              static_cast<float>(picture->Width()) / (kCell - 0.4f)));
  } catch (const std::runtime_error&) {
    // The world itself stays in the grid and can still be opened.
    Log::Warning("[Jiggum] " + file + " is damaged.");
  }
}

// --- The grid

void WorldGrid::Fields(FieldVisitor& f) {
  f("m_CellTemplate", m_CellTemplate), f("m_Cells", m_Cells), f("m_DotTemplate", m_DotTemplate);
  f("m_MoreTemplate", m_MoreTemplate);
  f("m_Dots", m_Dots), f("m_DeleteModeButton", m_DeleteModeButton), f("m_HomeButton", m_HomeButton),
      f("m_LeftPageButton", m_LeftPageButton);
  f("m_RightPageButton", m_RightPageButton), f("sizeCurve", sizeCurve);
  f("m_Friends", m_Friends);
}

void WorldGrid::Setup() {
  touchReceiver_ = std::make_shared<TouchReceiver>(WORLD, TouchReceiver::TouchCondition(), false);
  panTapGesture_ = std::make_unique<PanTapGesture>(touchReceiver_, 10.0f);
  // Before Show, whose Layout needs screenWidth_. There are no cells yet, so it lays out none
  // itself.
  OnAspectRatioChange();
  Show();
}

void WorldGrid::OnAspectRatioChange() {
  const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  Owner().SetLocalScale(sizeCurve(aspect));
  // The view's width in the grid's own units, which is why the scale is set first. With a size of
  // 5, an aspect of 1.6 and a scale of 0.8 it is 16 / 0.8 = 20.
  screenWidth_ = 2 * Camera::Main()->orthographicSize * aspect / Owner().LocalScale().x;
  PlaceCornerButtons();
  if (!cells_.empty()) Layout(false);
}

// Where they are seen when the view is on the grid.
void WorldGrid::PlaceCornerButtons() {
  // A view of 16 by 10 gives 7.16 and 4.2, before the notch offsets are added.
  const Vector2 corner = ScreenAlign::Frustum(*Camera::Main()).Size() / 2 - kFromCorner;
  const float y = corner.y + GuiNotchPositioner::Instance()->GetOffsetTop(),
              z = m_HomeButton->Owner().Position().z;
  m_HomeButton->Owner().SetPosition({-corner.x + GuiNotchPositioner::Instance()->GetOffsetLeft(), y, z});
  m_DeleteModeButton->Owner().SetPosition(
      {corner.x + GuiNotchPositioner::Instance()->GetOffsetRight(), y, z});
}

void WorldGrid::Show() {
  const auto add = [this](int64_t id) {
    const Ref<WorldGridCell> cell = InstantiateMaster<WorldGridCell>(m_CellTemplate, &*m_Cells);
    cell->Id = id;
    cell->Owner().SetName("World" + std::to_string(cells_.size()));
    cells_.push_back(cell);
  };
  // This cell comes first and is never deleted, so cells_[0] exists whenever Tick asks for it, and
  // there is at least one page.
  add(0);
  for (const WorldMetadata& world : SavedWorlds::ListWorlds()) add(world.Id);
  Layout(false);
  LayoutDots();
}

int WorldGrid::PageCount() const {
  // Rounds up: 6 cells make one page, 7 make two.
  return (static_cast<int>(cells_.size()) + kWorldsPerPage - 1) / kWorldsPerPage;
}

Vector2 WorldGrid::PositionOf(int index) const {
  // Three to a row, the first three above. Index 7 has place 1: the middle of the upper row, one
  // screen width to the right while page 0 is shown.
  const int place = index % kWorldsPerPage;
  return {kPitch * static_cast<float>(place % 3 - 1) + panOffset_ +
              screenWidth_ * static_cast<float>(PageOf(index) - page_),
          kPitch * (place < 3 ? 0.5f : -0.5f)};
}

// Neighbouring pages are seen while they slide. A second row leaves no room for the friends on the meadow.
void WorldGrid::Layout(bool animated) {
  m_Friends->SetActive(cells_.size() <= kWorldsPerPage / 2);
  for (int i = 0; i < static_cast<int>(cells_.size()); ++i) {
    WorldGridCell& cell = *cells_[static_cast<size_t>(i)];
    cell.SetTargetLocalPosition(PositionOf(i), animated);
    // This also takes back a DeleteConfirm, so a pan or a turned page means that the world has to
    // be tapped twice again.
    cell.SetState(deleteMode_ ? WorldGridCell::State::Delete : WorldGridCell::State::Normal);
    // Pictures are thus held for three pages at most, 18 cells.
    cell.SetSeen(std::abs(PageOf(i) - page_) <= 1);
  }
}

void WorldGrid::LayoutDots() {
  // A single page needs no dots. Twenty pages get 18: 17 for pages and a last one, made from
  // m_MoreTemplate, that stands for all the others.
  const int pages = PageCount(), count = pages == 1 ? 0 : std::min(pages, kMostDots + 1);
  while (static_cast<int>(dots_.size()) < count)
    dots_.push_back(
        Instantiate(static_cast<int>(dots_.size()) < kMostDots ? m_DotTemplate : m_MoreTemplate, &*m_Dots));
  // Dots are made once and then kept; those beyond count are switched off.
  for (int i = 0; i < static_cast<int>(dots_.size()); ++i) {
    SceneObject& dot = *dots_[static_cast<size_t>(i)];
    dot.SetActive(i < count);
    // Centred on the middle: three dots stand at -0.5, 0 and 0.5.
    dot.SetLocalPosition({0.5f * (static_cast<float>(i) - static_cast<float>(count - 1) / 2), 0, 0});
    dot.Child(0).SetActive(i == std::min(page_, kMostDots));
  }
}

void WorldGrid::TurnPage(int pages) {
  // At either end the page stays and no sound is played, but the Layout below still slides a
  // dragged page back.
  const int page = Clamp(page_ + pages, 0, PageCount() - 1);
  if (page != page_) Hub::Play(&Hub::NextPage);
  page_ = page;
  LayoutDots();
  Layout(true);
}

// --- Fingers

void WorldGrid::Activate() {
  active_ = true;
  touchReceiver_->Enable();
}
void WorldGrid::Deactivate() {
  active_ = false;
  // Ends a touch under way before the receiver is disabled, so no cell stays marked. The page and
  // the delete mode are kept.
  LetGo();
  touchReceiver_->Disable();
  panOffset_ = 0;
  Layout(false);
}

void WorldGrid::Tick() {
  const bool isAtRest = !cells_[0]->IsScrolling() && !panTapGesture_->PullIsPanning();
  m_LeftPageButton->SetActive(active_ && isAtRest && page_ > 0);
  m_RightPageButton->SetActive(active_ && isAtRest && page_ + 1 < PageCount());
  if (cells_[0]->IsScrolling() && panTapGesture_->HasTouch()) return LetGo();  // else any world is opened
  if (panTapGesture_->PullTapPressed()) OnPress();
  if (panTapGesture_->PullIsPanning()) {
    const float scale = Owner().LocalScale().x;
    const auto at = [&](Vector2 screen) {
      return Camera::Main()->ScreenToWorld({screen.x, screen.y, 0}).x / scale;
    };
    // Once the finger pans, its release must not open the cell it started on.
    if (panOverCell_) panOverCell_->SetSelected(false);
    panOverCell_ = nullptr;
    const float x = at(panTapGesture_->PullRawPanPositions());
    // Follows the movement per frame by 0.7 of the difference, so one odd frame doesn't decide: a
    // steady 0.1 is seen as 0.07, then 0.091.
    panSpeed_ += (x - at(panTapGesture_->PullRawPreviousPanPosition()) - panSpeed_) * 0.7f;
    // Measured from where the pan began rather than summed up, so no error gathers.
    panOffset_ = x - at(panTapGesture_->PullRawPanStartPositions());
    Layout(false);
  } else if (panTapGesture_->PullReleased()) {
    OnRelease();
  }
}

void WorldGrid::LetGo() {
  panTapGesture_->Release();
  if (panOverCell_) panOverCell_->SetSelected(false);
  panOverCell_ = nullptr;
}

void WorldGrid::OnPress() {
  panSpeed_ = 0;
  const Vector2 screen = panTapGesture_->PullRawPanPositions(),
                at = Camera::Main()->ScreenToWorld({screen.x, screen.y, 0}).XY();
  for (const Ref<WorldGridCell>& cell : cells_) {
    // Tested in the cell's own coordinates, so the grid's scale and a wobbling cell need no care.
    // Between cells is a gap of 0.2 where nothing is hit.
    const Vector2 way = cell->Owner().InverseTransformPoint(Vector3(at)).XY();
    if (std::abs(way.x) < kCell / 2 && std::abs(way.y) < kCell / 2) panOverCell_ = cell;
  }
  if (panOverCell_) panOverCell_->SetSelected(true);
}

void WorldGrid::OnRelease() {
  // The mark is emptied first, because PerformAction may destroy the cell.
  if (const Ref<WorldGridCell> cell = std::exchange(panOverCell_, nullptr)) {
    cell->SetSelected(false);
    return PerformAction(*cell);
  }
  // Has to be 0 before the Layout that follows, or the cells would slide to places still shifted
  // by the pan.
  const float offset = std::exchange(panOffset_, 0.0f);
  // A pull to the right brings the page before. In a width of 20 it has to be longer than 6, or
  // shorter but still moving faster than kFlick the same way.
  if (offset > 0.3f * screenWidth_ || (offset > 0 && panSpeed_ > kFlick))
    TurnPage(-1);
  else if (offset < -0.3f * screenWidth_ || (offset < 0 && panSpeed_ < -kFlick))
    TurnPage(1);
  else
    Layout(true);
}

void WorldGrid::PerformAction(WorldGridCell& cell) {
  if (cell.CurrentState() == WorldGridCell::State::DeleteConfirm) {
    Hub::Play(&Hub::DeleteWorld);
    // The cell is gone after this call and must not be touched again.
    return DeleteCell(cell);
  }
  if (cell.CurrentState() == WorldGridCell::State::Delete) {
    Hub::Play(&Hub::DeleteWarning);
    return cell.SetState(WorldGridCell::State::DeleteConfirm);
  }
  const float fadeTime = Hub::Play(&Hub::SelectWorld);
  if (cell.Id == 0) return WorldSelect::Instance()->EnterNewWorld(fadeTime);
  // Has to come before GotoGame, which leaves the scene.
  GameState::PrepareLoadWorld(cell.Id);
  WorldSelect::Instance()->Controller().GotoGame(fadeTime);
}

void WorldGrid::DeleteCell(WorldGridCell& cell) {
  Analytics::SendDeletedWorldEvent();
  SavedWorlds::RemoveWorld(cell.Id);
  // Out of the list before it is destroyed, so that no Layout meets it. It is compared by address,
  // not by Id.
  std::erase_if(cells_, [&](const Ref<WorldGridCell>& other) { return &*other == &cell; });
  engine::Destroy(&cell.Owner());
  // If the seventh cell goes while the second page is shown, one page is left and page_ becomes 0.
  page_ = std::min(page_, PageCount() - 1);
  LayoutDots();
  // This toggles rather than switches off: it relies on delete mode being on, as it is when
  // PerformAction calls.
  ToggleDeleteMode(false);
}

void WorldGrid::ToggleDeleteMode(bool playSound) {
  deleteMode_ = !deleteMode_;
  if (playSound) Hub::Play(deleteMode_ ? &Hub::ToggleDeleteOn : &Hub::ToggleDeleteOff);
  Layout(!playSound);  // after a deletion the others close the gap
}

// --- Its buttons

void WorldPageButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("m_WorldGrid", m_WorldGrid), f("m_Direction", m_Direction);
}
void WorldPageButton::SetActive(bool active) {
  // Switching off just sets the mark: Tick shrinks the button first and then deactivates it.
  active_ = active;
  if (active) Owner().SetActive(true);
}
void WorldPageButton::Tick() {
  if (active_) return BaseButton::Tick();
  // At 60 frames a second a quarter goes in each frame, so from full size it is below 0.3 after
  // five.
  Owner().SetLocalScale(Owner().LocalScale() * (1 - Clamp01(15 * Time::DeltaTime())));
  if (Owner().LocalScale().x < 0.3f) Owner().SetActive(false);
}
void WorldPageButton::PerformAction() { m_WorldGrid->TurnPage(m_Direction); }

void DeleteModeToggleButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("m_WorldGrid", m_WorldGrid), f("m_Lid", m_Lid);
}
void DeleteModeToggleButton::PerformAction() { m_WorldGrid->ToggleDeleteMode(true); }
void DeleteModeToggleButton::Tick() {
  BaseButton::Tick();
  // Reads the mode in each frame, so the lid also closes when a deletion ends the mode without
  // this button.
  open_ += ((m_WorldGrid->IsInDeleteMode() ? 1 : 0) - open_) * Clamp01(Time::DeltaTime() * 8);
  m_Lid->SetLocalEulerAngles({0, 0, 35 * open_});
}

void WorldGridHomeButton::PerformAction() { WorldSelect::Instance()->Controller().Leave(); }

}  // namespace Jiggum
