#pragma once
// The world's cells, in sections that are loaded when somebody looks at them and saved when they have changed. Below the
// surface all is ground.
#include <map>
#include <memory>
#include <string>

#include "modules/Jiggum/jellies/Jelly.h"

namespace Jiggum {

struct Section {
  static constexpr int kSize = 32;
  std::array<int64_t, kSize * kSize> cells{};  // rows from below
  bool diskDirty = false, meshDirty = true;
};

class SectionManager {
 public:
  // Keeps the sections' files in that folder. Without one nothing is kept. Inside, new sections are solid jelly.
  explicit SectionManager(std::string folder, bool inside = false) : folder_(std::move(folder)), inside_(inside) {}
  static const CompoundType InsideBaseJellyCompoundType;
  Section& SectionAt(Cell columnRow);
  static Cell ColumnRow(Cell cell);

  Jelly JellyAt(Cell cell);
  void SetJelly(Cell cell, const Jelly& jelly);
  void MarkMeshDirty(Cell cell) { SectionAt(ColumnRow(cell)).meshDirty = true; }
  void Save();
  bool HasSaved() const;  // whether the world was played in before

 private:
  std::string FileOf(Cell columnRow) const;
  bool Read(Cell columnRow, Section& section) const;
  void PopulateWithDefaults(int row, Section& section) const;
  std::string folder_;
  bool inside_;
  std::map<Cell, std::unique_ptr<Section>> sections_;
};

}  // namespace Jiggum
