#pragma once
// The world's cells, in sections that are loaded when somebody looks at them and saved when they have
// changed. Below the surface all is ground.
#include <map>
#include <memory>
#include <set>
#include <string>

#include "modules/Jiggum/objects/JellyObject.h"

namespace Jiggum {

struct Section {
  static constexpr int kSize = 32;
  std::array<int64_t, kSize * kSize> cells{};         // rows from below
  std::vector<std::unique_ptr<JellyObject>> objects;  // whose lower left cell lies in it
  bool diskDirty = false;
};

class SectionManager {
 public:
  // Keeps the sections' files in that folder. Without one nothing is kept. Inside, new sections are solid
  // jelly.
  explicit SectionManager(std::string folder, bool inside = false)
      : folder_(std::move(folder)), inside_(inside) {}
  static const CompoundType InsideBaseJellyCompoundType;
  Section& SectionAt(Cell columnRow);
  static Cell ColumnRow(Cell cell);

  Jelly JellyAt(Cell cell);
  void SetJelly(Cell cell, const Jelly& jelly);

  // What is drawn together: a change draws only its block anew.
  static constexpr int kBlock = 8;
  static Cell BlockOf(Cell cell);
  void MarkMeshDirty(Cell cell) { meshDirty_.insert(BlockOf(cell)); }
  bool TakeMeshDirty(Cell block) { return meshDirty_.erase(block) > 0; }

  template <class Visit>
  void VisitLoaded(Visit&& visit) {
    for (auto& [columnRow, section] : sections_) visit(*section);
  }
  void Save();
  // Sections come with what is looked at, and go again when all is saved and they are far away.
  void LoadSectionsIn(const engine::Rect& area);
  void ReleaseSectionsOutsideOf(const engine::Rect& area);
  size_t LoadedCount() const { return sections_.size(); }
  bool HasSaved() const;  // whether the world was played in before

 private:
  std::string FileOf(Cell columnRow) const;
  bool Read(Cell columnRow, Section& section) const;
  void PopulateWithDefaults(int row, Section& section) const;
  std::string folder_;
  bool inside_;
  std::set<Cell> meshDirty_;
  std::map<Cell, std::unique_ptr<Section>> sections_;
};

}  // namespace Jiggum
