#pragma once
// The cells and things of a realm, in sections: they are loaded or made when somebody comes near, and saved
// when they have changed. Outside all is ground below the surface, inside all is solid.
#include <map>
#include <memory>
#include <string>

#include "modules/Jiggum/objects/JellyObject.h"
#include "modules/Jiggum/render/JellyMatrixMesh.h"
#include "modules/Jiggum/world/Grid.h"
#include "toolkit/saves/DataManager.h"

namespace Jiggum {

struct Section {
  static constexpr int kSize = 32;
  explicit Section(Cell at) : ColumnRow(at) {}
  const Cell ColumnRow;
  JellyMatrix Matrix{kSize, kSize};
  std::vector<std::unique_ptr<JellyObject>> Objects;  // whose lower left cell lies in it
  std::unique_ptr<JellyMatrixMesh> MatrixMesh;        // while it is seen
  bool DiskDirty = false;
  void Read(Toolkit::SavedData& saved);
  void Write(engine::ByteWriter& w) const;
  engine::Rect Bounds() const {
    return {static_cast<float>(ColumnRow.x * kSize), static_cast<float>(ColumnRow.y * kSize), kSize, kSize};
  }
};

class SectionManager {
 public:
  // Keeps the sections' files in that folder. Without one nothing is kept.
  explicit SectionManager(std::string folder, bool inside = false)
      : folder_(std::move(folder)), inside_(inside) {}
  static const CompoundType InsideBaseJellyCompoundType;

  Section& SectionAt(Cell cell) { return SectionAtColumnRow(ColumnRowOf(cell)); }
  static Cell ColumnRowOf(Cell cell);
  Jelly JellyAt(Cell cell);
  void SetJelly(Cell cell, const Jelly& jelly, JellyAnimationFlag flag = JellyAnimationFlag::NONE,
                int existingConnections = 0);

  template <class Visit>
  void VisitLoaded(Visit&& visit) {
    for (auto& [columnRow, section] : loadedSections_) visit(*section);
  }
  void LoadSectionsIn(const engine::Rect& area);
  void ReleaseSectionsOutsideOf(const engine::Rect& area);  // what has changed is saved before
  bool SaveDirtySections();                                 // false when the disk refuses one; it stays dirty
  void Render(const engine::Rect& frustum, JellyDrawing& drawing);
  void StopRender(JellyDrawing& drawing);
  // Where something behind the world may be seen, in blocks.
  template <class Visit>
  void VisitHollow(const engine::Rect& view, const Visit& visit) {
    const auto visitSeen = [&](const engine::Rect& block) {
      if (block.Overlaps(view)) visit(block);
    };
    VisitLoaded([&](const Section& section) {
      section.MatrixMesh ? section.MatrixMesh->VisitHollow(visitSeen) : visitSeen(section.Bounds());
    });
  }
  size_t LoadedCount() const { return loadedSections_.size(); }
  bool HasSaved() const;  // whether the world was played in before

 private:
  Section& SectionAtColumnRow(Cell columnRow);
  std::string FileOf(Cell columnRow) const;
  void PopulateWithDefaults(Section& section) const;
  void UpdateSectionBoundaries(Section& section);
  bool Save(Section& section);  // false when the disk refuses
  std::string folder_;
  bool inside_;
  std::map<Cell, std::unique_ptr<Section>> loadedSections_;
  bool isRefused_ = false;  // by the disk, when it was tried last
};

}  // namespace Jiggum
