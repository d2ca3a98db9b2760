#pragma once
// The worlds that were built, six to a page, the newest first; before them a tile for a new one.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Pictures {
class Popup;
}

namespace Gizmoro {

class LevelButton;

class GridManager : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  void LoadPage(bool forward);
  void NextPage() { LoadPage(true); }
  void PreviousPage() { LoadPage(false); }
  void ToggleDeleteMode();
  void DeleteFile(LevelButton& tile);
  void SelectLevel(const std::string& file);  // empty: a new world
  bool CanSelectLevel() const { return !isScrolling_ && !leaves_; }

 private:
  static constexpr int kTiles = 6;
  struct Page {
    engine::Ref<engine::SceneObject> object;
    std::vector<engine::Ref<LevelButton>> tiles;
  };
  int FirstOf(int page) const { return page * kTiles; }
  bool HasPage(int page) const { return page >= 0 && FirstOf(page) < static_cast<int>(files_.size()); }
  void Fit();
  Page MakePage(int number);
  engine::Ref<LevelButton> AddTile(Page& page, int slot, const std::string& file);
  engine::Routine MoveToCenter(Page incoming, bool forward);
  engine::Routine LoadImages(std::vector<engine::Ref<LevelButton>> tiles);
  void ReloadFiles();
  void SetDeleteMode(bool active);
  void Refresh();

  engine::Ref<engine::SceneObject> tile, newTile, dot, dots;
  engine::Ref<Pictures::Popup> nextButton, previousButton, deleteButton, deleteCancelButton;
  std::vector<std::string> files_;  // the first is empty: the tile for a new world
  Page page_;
  int currentPage_ = 0;
  bool isScrolling_ = false, deleteModeActive_ = false, leaves_ = false;
};

}  // namespace Gizmoro
