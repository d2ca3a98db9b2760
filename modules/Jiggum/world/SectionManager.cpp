#include "modules/Jiggum/world/SectionManager.h"

#include <cmath>
#include <filesystem>

#include "engine/core/Log.h"
#include "toolkit/saves/DataManager.h"

using engine::Rect;

namespace Jiggum {

static constexpr int kFileVersion = 1;

static int FloorDivide(int value, int by) { return value >= 0 ? value / by : -((by - 1 - value) / by); }
Cell SectionManager::ColumnRow(Cell cell) {
  return {FloorDivide(cell.x, Section::kSize), FloorDivide(cell.y, Section::kSize)};
}
Cell SectionManager::BlockOf(Cell cell) { return {FloorDivide(cell.x, kBlock), FloorDivide(cell.y, kBlock)}; }
static size_t IndexIn(Cell cell, Cell columnRow) {
  return static_cast<size_t>(cell.x - columnRow.x * Section::kSize +
                             (cell.y - columnRow.y * Section::kSize) * Section::kSize);
}

Section& SectionManager::SectionAt(Cell columnRow) {
  std::unique_ptr<Section>& section = sections_[columnRow];
  if (!section) {
    section = std::make_unique<Section>();
    if (!Read(columnRow, *section)) PopulateWithDefaults(columnRow.y, *section);
  }
  return *section;
}

static Rect BoundsOf(Cell columnRow) {
  static constexpr float kSize = Section::kSize;
  return {static_cast<float>(columnRow.x) * kSize, static_cast<float>(columnRow.y) * kSize, kSize, kSize};
}

void SectionManager::LoadSectionsIn(const Rect& area) {
  const Cell low = ColumnRow({static_cast<int>(std::floor(area.x)), static_cast<int>(std::floor(area.y))});
  for (Cell at = low; BoundsOf(at).x < area.XMax(); ++at.x)
    for (at.y = low.y; BoundsOf(at).y < area.YMax(); ++at.y) SectionAt(at);
}

// What has no file has nowhere to go.
void SectionManager::ReleaseSectionsOutsideOf(const Rect& area) {
  if (folder_.empty()) return;
  std::erase_if(sections_, [&](const auto& section) {
    return !section.second->diskDirty && !BoundsOf(section.first).Overlaps(area);
  });
}

const CompoundType SectionManager::InsideBaseJellyCompoundType(JellyType::Water, JellyType::Brick,
                                                               JellyType::Red);

void SectionManager::PopulateWithDefaults(int row, Section& section) const {
  if (inside_) return section.cells.fill(Jelly(InsideBaseJellyCompoundType, EveryConnection).DataAsInt64());
  static constexpr int kSurface = Left | Right | Down | DownLeft | DownRight;
  const CompoundType ground(JellyType::Grass);
  section.cells.fill(row < 0 ? Jelly(ground, EveryConnection).DataAsInt64() : 0);
  if (row != -1) return;
  for (size_t x = 0; x < Section::kSize; ++x)
    section.cells[x + Section::kSize * (Section::kSize - 1)] = Jelly(ground, kSurface).DataAsInt64();
}

Jelly SectionManager::JellyAt(Cell cell) {
  Cell columnRow = ColumnRow(cell);
  return Jelly::FromInt64(SectionAt(columnRow).cells[IndexIn(cell, columnRow)]);
}

void SectionManager::SetJelly(Cell cell, const Jelly& jelly) {
  Cell columnRow = ColumnRow(cell);
  Section& section = SectionAt(columnRow);
  section.cells[IndexIn(cell, columnRow)] = jelly.DataAsInt64();
  section.diskDirty = true;
  MarkMeshDirty(cell);
}

// --- Files

std::string SectionManager::FileOf(Cell columnRow) const {
  return folder_ + "/s_" + std::to_string(columnRow.x) + "_" + std::to_string(columnRow.y);
}

bool SectionManager::Read(Cell columnRow, Section& section) const {
  if (folder_.empty()) return false;
  try {
    std::unique_ptr<Toolkit::SavedData> saved =
        Toolkit::DataManager::ReaderFromCompressedFile(FileOf(columnRow));
    if (!saved || saved->Raw<int32_t>() != kFileVersion ||
        saved->Raw<int32_t>() != static_cast<int32_t>(section.cells.size()))
      return false;
    for (int64_t& cell : section.cells) cell = saved->Raw<int64_t>();
    saved->Raw<int32_t>();
    saved->Raw<int32_t>();  // where it lies
    for (int32_t count = saved->Raw<int32_t>(); count > 0; --count)
      if (std::unique_ptr<JellyObject> object = JellyObject::Read(*saved))
        section.objects.push_back(std::move(object));
    return true;
  } catch (const engine::ContentError&) {
    engine::Log::Error("[Jiggum] " + FileOf(columnRow) + " is damaged; its part of the world begins anew.");
    return false;
  }
}

bool SectionManager::HasSaved() const { return !folder_.empty() && std::filesystem::exists(folder_); }

void SectionManager::Save() {
  if (folder_.empty()) return;
  std::filesystem::create_directories(folder_);
  for (auto& [columnRow, section] : sections_) {
    if (!section->diskDirty) continue;
    const Cell at = columnRow;
    const Section& saved = *section;
    section->diskDirty = !Toolkit::DataManager::WriteFile(FileOf(at), [&](engine::ByteWriter& w) {
      w.Raw(int32_t{kFileVersion});
      w.Raw(static_cast<int32_t>(saved.cells.size()));
      for (int64_t cell : saved.cells) w.Raw(cell);
      w.Raw(int32_t{at.x});
      w.Raw(int32_t{at.y});
      std::vector<const JellyObject*> objects;
      for (const auto& object : saved.objects)
        if (!object->isDeleted) objects.push_back(object.get());
      w.Raw(static_cast<int32_t>(objects.size()));
      for (const JellyObject* object : objects) object->Write(w);
    });
  }
}

}  // namespace Jiggum
