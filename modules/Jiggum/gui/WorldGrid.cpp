/*
 * Lays out one page of saved worlds at a time and turns taps into choices or removals. Show takes
 * over the list and starts at the first page. Whatever changes the page, the delete mode or the
 * list of worlds ends in Lay, which sets up all cells, arrows and dots anew from that state.
 * Removal takes two taps on the same cell, with warned_ remembering the first.
 */
#include "modules/Jiggum/gui/WorldGrid.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/ui/RawImage.h"

using namespace engine;

namespace Jiggum {

void WorldGridCell::Fields(FieldVisitor& f) { f("place", place), f("picture", picture), f("plus", plus), f("bin", bin); }

void WorldGrid::Fields(FieldVisitor& f) {
  f("m_Cells", m_Cells), f("m_Left", m_Left), f("m_Right", m_Right), f("m_BinMark", m_BinMark), f("m_Dots", m_Dots);
  f.Operation("ChooseCell", this, &WorldGrid::ChooseCell);
  f.Operation("TurnPage", this, &WorldGrid::TurnPage);
  f.Operation("ToggleDeleteMode", this, &WorldGrid::ToggleDeleteMode);
}

void WorldGrid::Show(const WorldList& worlds) {
  list_ = worlds;
  worlds_ = list_.ListWorlds();
  page_ = 0, deleteMode_ = false;
  Owner().SetActive(true);
  Lay();
}

void WorldGrid::ShowPicture(WorldGridCell& cell, int64_t world) {
  std::ifstream file(list_.WorldScreenshotPath(world), std::ios::binary);
  std::ostringstream bytes;
  Ref<Texture> picture;
  // A file that is missing or empty fails here without a word and leaves the picture null. Only
  // bytes that cannot be read as a picture are logged.
  if (file && bytes << file.rdbuf()) try {
      picture = Texture::FromBytes(bytes.str());
    } catch (const std::runtime_error&) {
      Log::Warning("[Jiggum] The picture of the world " + std::to_string(world) + " is damaged.");
    }
  cell.picture->SetTexture(picture);
  // Without a picture the cell becomes a plain pale blue area.
  cell.picture->SetColor(picture ? Color::White() : Color(0.75f, 0.9f, 1, 1));
}

void WorldGrid::Lay() {
  // Cells stand for other worlds after a new layout, so a warning must not outlive it.
  warned_ = -1;
  for (int i = 0; i < static_cast<int>(m_Cells.size()); ++i) {
    WorldGridCell& cell = m_Cells[static_cast<size_t>(i)];
    const int world = WorldOf(i);
    // On the first page cell 0 gives -1, which counts as new and as there, so that place shows
    // even with no worlds. On the second page cell 0 is world 5.
    const bool isNew = world < 0, isThere = world < static_cast<int>(worlds_.size());
    cell.place->Show(isThere, isThere ? 0.05f * static_cast<float>(i) : 0);
    cell.plus->SetActive(isNew);
    cell.picture->Owner().SetActive(!isNew);
    cell.bin->SetActive(deleteMode_ && !isNew);
    if (!isNew && isThere) ShowPicture(cell, worlds_[static_cast<size_t>(world)]);
  }
  m_Left->SetActive(page_ > 0), m_Right->SetActive(page_ + 1 < PageCount());
  m_BinMark->SetActive(deleteMode_);
  for (int i = 0; i < static_cast<int>(m_Dots.size()); ++i) {
    const Ref<SceneObject>& dot = m_Dots[static_cast<size_t>(i)];
    dot->SetActive(PageCount() > 1 && i < PageCount());
    // With more pages than dots, the last dot stands for all the pages beyond: with 4 dots, page 6
    // marks dot 3.
    dot->Child(0).SetActive(i == std::min(page_, static_cast<int>(m_Dots.size()) - 1));
  }
}

// The one that is about to go shakes.
void WorldGrid::OnFrame() {
  time_ += Time::DeltaTime();
  for (int i = 0; i < static_cast<int>(m_Cells.size()); ++i)
    m_Cells[static_cast<size_t>(i)].place->Owner().SetLocalRotation(Quaternion::AngleAxis(i == warned_ ? 5 * std::sin(time_ * 22) : 0, {0, 0, 1}));
}

void WorldGrid::ChooseCell(int index) {
  const int world = WorldOf(index);
  if (world < 0) return OnChosen(kNewWorld);
  if (!deleteMode_) return OnChosen(worlds_[static_cast<size_t>(world)]);
  // The first tap only sets warned_. A tap on another cell moves the warning there, and a second
  // tap on the same one confirms.
  const bool confirmed = warned_ == index;
  warned_ = index;
  if (confirmed) {
    list_.RemoveWorld(worlds_[static_cast<size_t>(world)]);
    worlds_.erase(worlds_.begin() + world);
    deleteMode_ = false;
    // The last page may have gone: with 6 worlds there are two pages, with 5 only one, so page 1
    // falls back to 0.
    page_ = std::min(page_, PageCount() - 1);
    Lay();
  }
  OnRemove(confirmed);
}

void WorldGrid::TurnPage(int pages) {
  page_ = std::clamp(page_ + pages, 0, PageCount() - 1);
  Lay();
}

void WorldGrid::ToggleDeleteMode() {
  deleteMode_ = !deleteMode_;
  Lay();
}

}  // namespace Jiggum
