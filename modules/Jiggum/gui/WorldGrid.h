#pragma once
// The saved worlds as pictures, six to a page. The first place is for a new one. Where the bin is open, a tap warns and a
// second one removes a world.
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "modules/Jiggum/world/WorldList.h"
#include "toolkit/pictures/Popup.h"

namespace engine {
class RawImage;
}

namespace Jiggum {

struct WorldGridCell {
  engine::Ref<Pictures::Popup> place;
  engine::Ref<engine::RawImage> picture;
  engine::Ref<engine::SceneObject> plus, bin;
  void Fields(engine::FieldVisitor& f);
};

class WorldGrid : public engine::Component {
 public:
  static constexpr int64_t kNewWorld = 0;
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  engine::Delegate<void(int64_t)> OnChosen;  // a world, or kNewWorld
  engine::Delegate<void(bool)> OnRemove;     // false: it was only the warning
  void Show(const WorldList& worlds);
  void Hide() { Owner().SetActive(false); }
  bool IsShown() const { return Owner().IsActive(); }

  void ChooseCell(int index);
  void TurnPage(int pages);
  void ToggleDeleteMode();

 private:
  enum class State { Normal, Delete, DeleteConfirm };
  static constexpr int kWorldsPerPage = 6;
  int PageCount() const { return (static_cast<int>(worlds_.size()) + kWorldsPerPage) / kWorldsPerPage; }
  int WorldOf(int cell) const { return page_ * kWorldsPerPage + cell - 1; }  // -1 is a new one
  void Lay();
  void ShowPicture(WorldGridCell& cell, int64_t world);

  std::vector<WorldGridCell> m_Cells;
  engine::Ref<engine::SceneObject> m_Left, m_Right, m_BinMark;
  std::vector<engine::Ref<engine::SceneObject>> m_Dots;  // a dot a page; a mark within shows the one that is seen
  WorldList list_{""};
  std::vector<int64_t> worlds_;
  int page_ = 0, warned_ = -1;  // the cell that would be removed by one more tap
  bool deleteMode_ = false;
  float time_ = 0;
};

}  // namespace Jiggum
