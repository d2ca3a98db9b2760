/*
 * Keeps a realm's cells and things in square sections, held in a map by column and row. Asking for
 * a cell loads its section from a file or fills it with the default ground, so callers never get a
 * missing one. Changes set DiskDirty, and dirty sections are written on a general save or before
 * they are released. Render makes the meshes of sections in sight and drops the others, and a
 * section can be released only after its mesh is gone.
 */
#include "modules/Jiggum/world/SectionManager.h"

#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "modules/Jiggum/jellies/JellyManager.h"
#include "toolkit/saves/DataManager.h"

using namespace engine;

namespace Jiggum {

// The upward directions are left out, as nothing lies above the surface.
static constexpr int kSurface = Left | Right | Down | DownLeft | DownRight;

const CompoundType SectionManager::InsideBaseJellyCompoundType(JellyType::Water, JellyType::Brick,
                                                               JellyType::Red);

// Rounds down below zero too, where plain division would round towards zero and put cells -1 and 1
// into the same section. With 32, -1 and -32 both give -1, and -33 gives -2.
static int FloorDivide(int value, int by) { return value >= 0 ? value / by : -((by - 1 - value) / by); }
Cell SectionManager::ColumnRowOf(Cell cell) {
  return {FloorDivide(cell.x, Section::kSize), FloorDivide(cell.y, Section::kSize)};
}
static Cell CornerCellOf(const Section& section) {
  return {section.ColumnRow.x * Section::kSize, section.ColumnRow.y * Section::kSize};
}

Section& SectionManager::SectionAtColumnRow(Cell columnRow) {
  // The section is in the map before it is read, so a repair that asks for its cells through this
  // manager gets this same section instead of loading it again. The returned reference holds until
  // the section is released.
  std::unique_ptr<Section>& section = loadedSections_[columnRow];
  if (section) return *section;
  section = std::make_unique<Section>(columnRow);
  bool wasDamaged = false;
  const auto read = [&](Toolkit::SavedData& saved) { section->Read(saved); };
  if (folder_.empty() || !Toolkit::DataManager::ReadFile(FileOf(columnRow), read, &wasDamaged))
    PopulateWithDefaults(*section);
  if (wasDamaged) UpdateSectionBoundaries(*section);
  return *section;
}

void SectionManager::PopulateWithDefaults(Section& section) const {
  std::vector<int64_t>& cells = section.Matrix.Data();
  section.Objects.clear();
  const CompoundType ground(JellyType::Grass);
  const int row = section.ColumnRow.y;
  const Jelly filled = inside_   ? Jelly(InsideBaseJellyCompoundType, EveryConnection)
                       : row < 0 ? Jelly(ground, EveryConnection)
                                 : Jelly();
  std::fill(cells.begin(), cells.end(), filled.DataAsInt64());
  // The last kSize values are the top row of the sections just below the surface, the cells at y =
  // -1.
  if (!inside_ && row == -1)
    std::fill(cells.end() - Section::kSize, cells.end(), Jelly(ground, kSurface).DataAsInt64());
  // The cells were written straight into the data, so the matrix has to be told that its mesh is
  // out of date.
  section.Matrix.MarkDirty();
}

// What lies along the border may have grown together otherwise since the backup was made.
void SectionManager::UpdateSectionBoundaries(Section& section) {
  Log::Warning("[Jiggum] Repairing corrupt section boundaries");
  JellyManager jellies(*this);
  const Cell low = CornerCellOf(section);
  for (int x = 0; x < Section::kSize; ++x)
    for (int y = 0; y < Section::kSize; ++y)
      if (x == 0 || y == 0 || x == Section::kSize - 1 || y == Section::kSize - 1)
        jellies.UpdateConnectionsAtPosition(low + Cell{x, y});
  section.DiskDirty = true;
}

// --- Cells

Jelly SectionManager::JellyAt(Cell cell) {
  const Section& section = SectionAt(cell);
  return section.Matrix.GetJelly(cell - CornerCellOf(section));
}

void SectionManager::SetJelly(Cell cell, const Jelly& jelly, JellyAnimationFlag flag,
                              int existingConnections) {
  Section& section = SectionAt(cell);
  const Cell local = cell - CornerCellOf(section);
  section.Matrix.SetJelly(local, jelly);
  section.DiskDirty = true;
  // Without a mesh nobody sees the cell, and there is nothing to animate.
  if (section.MatrixMesh && flag != JellyAnimationFlag::NONE)
    section.MatrixMesh->SetAnimationFlag(local, flag, existingConnections);
}

// --- Near and far

void SectionManager::LoadSectionsIn(const Rect& area) {
  const Cell low = ColumnRowOf(CellOf({area.x, area.y}));
  // The upper end is exclusive: an area that ends at x = 64 gives 2.0 and stops with column 1,
  // while one that ends at 65 loads column 2 as well.
  const Vector2 high{area.XMax() / Section::kSize, area.YMax() / Section::kSize};
  for (int x = low.x; static_cast<float>(x) < high.x; ++x)
    for (int y = low.y; static_cast<float>(y) < high.y; ++y) SectionAtColumnRow({x, y});
}

// What has no file has nowhere to go, and what can't be written stays until it can. That isn't tried in every
// frame.
void SectionManager::ReleaseSectionsOutsideOf(const Rect& area) {
  if (folder_.empty()) return;
  std::erase_if(loadedSections_, [&](const auto& entry) {
    Section& section = *entry.second;
    // A section with a mesh stays even outside the area, because the mesh must first be reset with
    // the drawing, which happens in Render.
    if (section.Bounds().Overlaps(area) || section.MatrixMesh) return false;
    // One refusal sets isRefused_, which also spares the remaining dirty sections the attempt in
    // this pass. It is cleared by the next Save that succeeds, for example from SaveDirtySections.
    // Unchanged sections go regardless.
    return !section.DiskDirty || (!isRefused_ && Save(section));
  });
}

void SectionManager::Render(const Rect& frustum, JellyDrawing& drawing) {
  VisitLoaded([&](Section& section) {
    if (!section.Bounds().Overlaps(frustum)) {
      if (section.MatrixMesh) section.MatrixMesh->Reset(drawing);
      section.MatrixMesh = nullptr;
      return;
    }
    if (!section.MatrixMesh)
      section.MatrixMesh = std::make_unique<JellyMatrixMesh>(section.Matrix, CornerOf(CornerCellOf(section)));
    if (section.Matrix.IsDirty()) section.MatrixMesh->UpdateMesh(section.Matrix.UnmarkDirty(), drawing);
    section.MatrixMesh->Render(frustum, drawing);
  });
}

// With an empty frustum, sections take the way of those out of sight and give up their meshes.
void SectionManager::StopRender(JellyDrawing& drawing) { Render({}, drawing); }

// --- Files

std::string SectionManager::FileOf(Cell columnRow) const {
  return folder_ + "/s_" + std::to_string(columnRow.x) + "_" + std::to_string(columnRow.y);
}

namespace {

struct SectionRecord {
  static constexpr int32_t kVersion = 1;
  int32_t version = kVersion;
  std::vector<Jelly> cells;
  Cell columnRow;
  std::vector<JellyObject::Record> things;

  template <class File>
  void Exchange(File& f) {
    f(version);
    // Checked before the rest is read, since the fields below are laid out for this version only.
    if (version != kVersion) throw ContentError("it is of an unknown version");
    f(cells), f(columnRow), f(things);
  }
};

}  // namespace

void Section::Read(Toolkit::SavedData& saved) {
  SectionRecord record;
  Toolkit::LoadingFile{saved}(record);
  // The cells are copied into the matrix without further checks, so a different count than kSize
  // times kSize would leave cells unset or write past the end.
  if (record.cells.size() != Matrix.Data().size()) throw ContentError("it is of an unknown size");
  std::ranges::transform(record.cells, Matrix.Data().begin(), &Jelly::DataAsInt64);
  Objects.clear();
  for (const JellyObject::Record& thing : record.things)
    if (std::unique_ptr<JellyObject> object = JellyObject::From(thing)) Objects.push_back(std::move(object));
}

void Section::Write(ByteWriter& w) const {
  SectionRecord record{.columnRow = ColumnRow};
  for (const int64_t cell : Matrix.Data()) record.cells.push_back(Jelly::FromInt64(cell));
  for (const auto& object : Objects)
    if (!object->isDeleted) record.things.push_back(object->Saved());
  Toolkit::SavingFile{w}(record);
}

bool SectionManager::HasSaved() const { return !folder_.empty() && Files::Exists(folder_); }

bool SectionManager::Save(Section& section) {
  const bool isWritten =
      Toolkit::DataManager::WriteFile(FileOf(section.ColumnRow), [&](ByteWriter& w) { section.Write(w); });
  // A failed write leaves the section dirty, so its changes are kept in memory for a later
  // attempt.
  section.DiskDirty = isRefused_ = !isWritten;
  return isWritten;
}

bool SectionManager::SaveDirtySections() {
  bool isWhole = true;
  if (folder_.empty()) return isWhole;
  VisitLoaded([&](Section& section) {
    // A refusal doesn't end the round: every dirty section is tried, and the result tells whether
    // all of them were written.
    if (section.DiskDirty) isWhole &= Save(section);
  });
  return isWhole;
}

}  // namespace Jiggum
