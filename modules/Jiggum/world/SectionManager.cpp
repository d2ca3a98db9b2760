#include "modules/Jiggum/world/SectionManager.h"

#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "modules/Jiggum/jellies/JellyManager.h"
#include "toolkit/saves/DataManager.h"

using namespace engine;

namespace Jiggum {

static constexpr int kFileVersion = 1, kSurface = Left | Right | Down | DownLeft | DownRight;

const CompoundType SectionManager::InsideBaseJellyCompoundType(JellyType::Water, JellyType::Brick,
                                                               JellyType::Red);

static int FloorDivide(int value, int by) { return value >= 0 ? value / by : -((by - 1 - value) / by); }
Cell SectionManager::ColumnRowOf(Cell cell) {
  return {FloorDivide(cell.x, Section::kSize), FloorDivide(cell.y, Section::kSize)};
}
static Cell CornerCellOf(const Section& section) {
  return {section.ColumnRow.x * Section::kSize, section.ColumnRow.y * Section::kSize};
}

Section& SectionManager::SectionAtColumnRow(Cell columnRow) {
  std::unique_ptr<Section>& section = loadedSections_[columnRow];
  if (section) return *section;
  section = std::make_unique<Section>(columnRow);
  bool wasDamaged = false;
  const auto read = [&](Toolkit::SavedData& saved) { Read(*section, saved); };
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
  if (!inside_ && row == -1)
    std::fill(cells.end() - Section::kSize, cells.end(), Jelly(ground, kSurface).DataAsInt64());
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
  if (section.MatrixMesh && flag != JellyAnimationFlag::NONE)
    section.MatrixMesh->SetAnimationFlag(local, flag, existingConnections);
}

// --- Near and far

void SectionManager::LoadSectionsIn(const Rect& area) {
  const Cell low = ColumnRowOf(CellOf({area.x, area.y}));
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
    if (section.Bounds().Overlaps(area) || section.MatrixMesh) return false;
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

void SectionManager::StopRender(JellyDrawing& drawing) { Render({}, drawing); }

// --- Files

std::string SectionManager::FileOf(Cell columnRow) const {
  return folder_ + "/s_" + std::to_string(columnRow.x) + "_" + std::to_string(columnRow.y);
}

void SectionManager::Read(Section& section, Toolkit::SavedData& saved) {
  std::vector<int64_t>& cells = section.Matrix.Data();
  section.Objects.clear();
  if (saved.Raw<int32_t>() != kFileVersion || saved.Raw<int32_t>() != static_cast<int32_t>(cells.size()))
    throw ContentError("it is of an unknown version");
  for (int64_t& cell : cells) cell = Jelly::FromFile(saved.Raw<int64_t>()).DataAsInt64();
  saved.Raw<int32_t>();
  saved.Raw<int32_t>();  // where it lies
  for (int32_t count = saved.Raw<int32_t>(); count > 0; --count)
    if (std::unique_ptr<JellyObject> object = JellyObject::Read(saved))
      section.Objects.push_back(std::move(object));
}

bool SectionManager::HasSaved() const { return !folder_.empty() && Files::Exists(folder_); }

bool SectionManager::Save(Section& section) {
  const bool isWritten = Toolkit::DataManager::WriteFile(FileOf(section.ColumnRow), [&](ByteWriter& w) {
    w.Raw(int32_t{kFileVersion});
    w.Raw(static_cast<int32_t>(section.Matrix.Data().size()));
    for (int64_t cell : section.Matrix.Data()) w.Raw(cell);
    w.Raw(int32_t{section.ColumnRow.x});
    w.Raw(int32_t{section.ColumnRow.y});
    std::vector<const JellyObject*> objects;
    for (const auto& object : section.Objects)
      if (!object->isDeleted) objects.push_back(object.get());
    w.Raw(static_cast<int32_t>(objects.size()));
    for (const JellyObject* object : objects) object->Write(w);
  });
  section.DiskDirty = isRefused_ = !isWritten;
  return isWritten;
}

bool SectionManager::SaveDirtySections() {
  bool isWhole = true;
  if (folder_.empty()) return isWhole;
  VisitLoaded([&](Section& section) {
    if (section.DiskDirty) isWhole &= Save(section);
  });
  return isWhole;
}

}  // namespace Jiggum
