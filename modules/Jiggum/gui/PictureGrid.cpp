/*
 * Shows pictures from files in pages of cells, and lets the user choose, turn pages and delete.
 * Lay is the one place that brings cells, arrows and dots in line with files_, page_ and
 * deleteMode_, so whatever changes these calls it afterwards. Swipe follows one finger per frame
 * and marks a touch that has moved too far to be a tap, which ChooseCell then ignores. Choices and
 * removals are reported through OnChosen and OnRemove.
 */
#include "modules/Jiggum/gui/PictureGrid.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/RawImage.h"

using namespace engine;

namespace Jiggum {

// On a screen 1000 pixels wide a touch stops being a tap beyond 30 pixels and turns the page
// beyond 120; in between it does neither.
static constexpr float kTap = 0.03f, kSwipe = 0.12f;  // shares of the screen's width

void PictureGridCell::Fields(FieldVisitor& f) {
  f("place", place), f("picture", picture), f("plus", plus), f("bin", bin);
}

void PictureGrid::Fields(FieldVisitor& f) {
  f("m_Cells", m_Cells), f("m_Left", m_Left), f("m_Right", m_Right), f("m_BinMark", m_BinMark);
  f("m_Dots", m_Dots), f("m_HasNew", m_HasNew);
  f.Operation("ChooseCell", this, &PictureGrid::ChooseCell);
  f.Operation("TurnPage", this, &PictureGrid::TurnPage);
  f.Operation("ToggleDeleteMode", this, &PictureGrid::ToggleDeleteMode);
}

void PictureGrid::Show(const std::vector<std::string>& files) {
  files_ = files;
  page_ = 0;
  deleteMode_ = hasSwiped_ = false;
  finger_ = kNone;
  Owner().SetActive(true);
  Lay();
}

void PictureGrid::ShowPicture(PictureGridCell& cell, const std::string& file) {
  std::ifstream in(file, std::ios::binary);
  std::ostringstream bytes;
  Ref<Texture> picture;
  // A file that is missing, empty or damaged leaves picture null, and the cell gets a pale blue
  // tint instead of an image.
  if (in && bytes << in.rdbuf()) try {
      picture = Texture::FromBytes(bytes.str());
    } catch (const std::runtime_error&) {
      Log::Warning("[Jiggum] " + file + " is damaged.");
    }
  cell.picture->SetTexture(picture);
  cell.picture->SetColor(picture ? Color::White() : Color(0.75f, 0.9f, 1, 1));
}

void PictureGrid::Lay() {
  // Forgets the first tap of a deletion, so after a turn of the page or a change of mode two taps
  // are needed again.
  warned_ = -1;
  for (int i = 0; i < static_cast<int>(m_Cells.size()); ++i) {
    PictureGridCell& cell = m_Cells[static_cast<size_t>(i)];
    const int picture = PictureOf(i);
    // A negative number stands for the place of a new picture. It also passes the second test, so
    // that cell is shown as well.
    const bool isNew = picture < 0, isThere = picture < static_cast<int>(files_.size());
    cell.place->Show(isThere, isThere ? 0.05f * static_cast<float>(i) : 0);
    cell.plus->SetActive(isNew);
    cell.picture->Owner().SetActive(!isNew);
    cell.bin->SetActive(deleteMode_ && !isNew);
    if (!isNew && isThere) ShowPicture(cell, files_[static_cast<size_t>(picture)]);
  }
  m_Left->SetActive(page_ > 0);
  m_Right->SetActive(page_ + 1 < PageCount());
  if (m_BinMark) m_BinMark->SetActive(deleteMode_);
  for (int i = 0; i < static_cast<int>(m_Dots.size()); ++i) {
    const Ref<SceneObject>& dot = m_Dots[static_cast<size_t>(i)];
    dot->SetActive(PageCount() > 1 && i < PageCount());
    // With more pages than dots the last dot stands for all the rest: with 5 dots, page_ 7 lights
    // the one at index 4.
    dot->Child(0).SetActive(i == std::min(page_, static_cast<int>(m_Dots.size()) - 1));
  }
}

// The one that is about to go shakes.
void PictureGrid::OnFrame() {
  time_ += Time::DeltaTime();
  Swipe();
  // Cells that aren't about to go are set to 0 in each frame, which also straightens one whose
  // warning has just been taken back.
  for (int i = 0; i < static_cast<int>(m_Cells.size()); ++i)
    m_Cells[static_cast<size_t>(i)].place->Owner().SetLocalRotation(
        Quaternion::AngleAxis(i == warned_ ? 5 * std::sin(time_ * 22) : 0, {0, 0, 1}));
}

void PictureGrid::Swipe() {
  const float width = static_cast<float>(Screen::Width());
  for (const Touch& touch : Input::Touches()) {
    if (touch.phase == TouchPhase::kBegan) {
      finger_ = touch.finger;
      swipeStart_ = touch.position;
      hasSwiped_ = false;
    }
    if (touch.finger != finger_) continue;  // another one, or one that began elsewhere
    const float way = touch.position.x - swipeStart_.x;
    // Stays set once the limit is passed, even if the finger comes back, and until the next touch
    // begins; a tap reported after the finger has lifted is thus still ignored.
    hasSwiped_ |= std::abs(way) > kTap * width;
    if (touch.phase != TouchPhase::kEnded && touch.phase != TouchPhase::kCancelled) continue;
    finger_ = kNone;
    // A move to the left leads to the next page. At either end the clamp gives the same page, and
    // nothing is laid out again.
    const int page = std::clamp(page_ + (way < 0 ? 1 : -1), 0, PageCount() - 1);
    if (touch.phase == TouchPhase::kEnded && std::abs(way) > kSwipe * width && page != page_)
      TurnPage(page - page_);
  }
}

void PictureGrid::ChooseCell(int index) {
  if (hasSwiped_) return;
  const int picture = PictureOf(index);
  if (!deleteMode_ || picture < 0) return OnChosen(picture);
  // The first tap on a picture only warns, and a second on the same cell confirms. A tap on
  // another cell moves the warning there.
  const bool confirmed = warned_ == index;
  warned_ = index;
  if (confirmed) {
    files_.erase(files_.begin() + picture);
    deleteMode_ = false;
    // Removing the last picture of a page can leave one page less, so page_ is pulled back before
    // Lay uses it.
    page_ = std::min(page_, PageCount() - 1);
    Lay();
  }
  // The number is the one the picture had before it left files_. Here just its name is taken from
  // the list; what becomes of the file is up to OnRemove.
  OnRemove(picture, confirmed);
}

void PictureGrid::TurnPage(int pages) {
  // PageCount() has to be at least 1, as std::clamp needs an upper bound that isn't below the
  // lower one.
  page_ = std::clamp(page_ + pages, 0, PageCount() - 1);
  Lay();
}

void PictureGrid::ToggleDeleteMode() {
  deleteMode_ = !deleteMode_;
  Lay();
}

}  // namespace Jiggum
